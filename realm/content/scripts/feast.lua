-- Somebody has lit the first lantern of the night. The one in its hands comes with the state that the server lays on it; the others
-- follow here, over the river, for everybody who is in the town.

import("AudioManager") import("OperateAlert") import("ThingUtil") import("UrlManager")

local LIT = 104 -- the state
local RIVER = { 47, -1, 41.3 }
local STEPS = 20 * 30 -- until the last one is out of sight
local WORDS = 5 -- seconds that the line about it stays

local flocks = {} -- one for each who has lit a lantern: the node of its lanterns, and the timer that ends it

local function finish(flock)
  LuaUtil.removeFrameTimer(flock.timer)
  if flock.node:Exists() then flock.node:Destroy() end
end

local function finishAll()
  for _, flock in ipairs(flocks) do finish(flock) end
  flocks = {}
end

local function nameOf(id)
  if id == hero.id then return "你" end
  local player = ThingUtil.instance:getThingById(id)
  return player and player.data.nickname or "有人"
end

local function begin(lighter)
  local isFirst = #flocks == 0
  OperateAlert.show(lighter .. (isFirst and "點亮了今晚的第一盞河燈" or "也點亮了一盞河燈"), "shijiandi", OperateAlert.TOP_POS, WORDS)
  if isFirst then AudioManager.play("feast") end
  local flock = { node = Node("feast") }
  flock.node.LocalPosition = Vector3(RIVER[1], RIVER[2], RIVER[3])
  UICreate.createEffect(flock.node, UrlManager.ModelPath("feast", "effects/fight"))
  flock.timer = LuaUtil.addFrameTimer("feast", STEPS, 1, function() finish(table.remove(flocks, 1)) end)
  table.insert(flocks, flock)
end

message.hear(80400203, function(news)
  for _, state in ipairs(news.id_list) do
    if state.type == LIT then begin(nameOf(news.fighter_id)) end
  end
end)

table.insert(endings, finishAll)
