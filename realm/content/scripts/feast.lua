-- Somebody has lit the first lantern of the night. The one in its hands comes with the state that the server lays on it; the others
-- follow here, over the river, for everybody who is in the town.

import("AudioManager") import("OperateAlert") import("ThingUtil") import("UrlManager")

local LIT = 104 -- the state
local RIVER = { 47, -1, 41.3 }
local STEPS = 20 * 30 -- until the last one is out of sight
local WORDS = 5 -- seconds that the line about it stays

local flock, timer

local function finish()
  if timer then LuaUtil.removeFrameTimer(timer) end
  if flock and flock:Exists() then flock:Destroy() end
  flock, timer = nil, nil
end

local function nameOf(id)
  if id == hero.id then return "你" end
  local player = ThingUtil.instance:getThingById(id)
  return player and player.data.nickname or "有人"
end

local function begin(lighter)
  finish()
  OperateAlert.show(lighter .. "點亮了今晚的第一盞河燈", "shijiandi", OperateAlert.TOP_POS, WORDS)
  flock = Node("feast")
  flock.LocalPosition = Vector3(RIVER[1], RIVER[2], RIVER[3])
  UICreate.createEffect(flock, UrlManager.ModelPath("feast", "effects/fight"))
  AudioManager.play("feast")
  timer = LuaUtil.addFrameTimer("feast", STEPS, 1, finish)
end

message.hear(80400203, function(news)
  for _, state in ipairs(news.id_list) do
    if state.type == LIT then begin(nameOf(news.fighter_id)) end
  end
end)

table.insert(endings, finish)
