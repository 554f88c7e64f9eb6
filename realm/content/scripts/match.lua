-- The match on the islet: for as long as a stick of incense burns, the role and a rival show what they can. The game plays it; here
-- it is begun and told, and the role brought back.

import("CommonEnterTestUtil") import("MingRenFight") import("OperateAlert") import("PlayerData")

local changes = require("changes")

match = {}

local MARSH, RING = 10002, { x = 20, y = 21 }
local TOWN, GATE = 10001, { x = 102, y = 32 }
local ISLET = 7 -- world units around the ring
local WAY, BY_MATCH = 10400111, 1 -- the request, and a kind of way that leads nowhere else

local SECOND = 30 -- steps
local GREETING, INCENSE, READING = 3, 15, 3.5 -- seconds

local current
local second, timer -- since they have met on the islet
local before -- the role's experience, until the end has been told
local tell, watch = changes()
match.watch = watch

-- Long enough to be read.
local function say(text) OperateAlert.show(text, "shijiandi", OperateAlert.TOP_POS, READING) end

local function travel(scene, place)
  message.send(WAY, { scene_id = scene, pixel_x = place.x, pixel_y = place.y, type = BY_MATCH })
end

-- What is said now would be lost on the way.
local function leave()
  before = before or hero.exp
  travel(TOWN, GATE)
end

-- Nobody comes here but for a match.
local function isOnIslet()
  local role = PlayerData.getInstance().data
  return role.scene_id == MARSH and (role.px - RING.x) ^ 2 + (role.py - RING.y) ^ 2 <= ISLET ^ 2
end

local function finish()
  if timer then LuaUtil.removeFrameTimer(timer) end
  if current then current:dispose() end
  current, second, timer = nil, nil, nil
  tell()
end

local function count()
  second = second + 1
  if second == GREETING then say("開始！香燒完就停手。") end
  tell()
end

-- What the task's line says meanwhile; nil without a match.
function match.goal()
  if not second then return end
  if second < GREETING then return "{流螢}向你行禮……" end
  return "和{流螢}比試，香還剩", ("%d 息"):format(math.max(0, GREETING + INCENSE - second))
end

function match.isOn() return current ~= nil end

function match.begin()
  if current or not CommonEnterTestUtil.canEnterTest(true, true) then return end
  windows.close("NPC_TALK")
  GlobalVar.player:RequestrideMount(false) -- the server hears of no blow, so it wouldn't know that the role has got off
  current = MingRenFight()
  current:autoFight()
  travel(MARSH, RING)
end

-- On any other map there is none. The game would put the role in the ring as soon as that is shown.
MsgUtil.addEventListener("mapLoaded", function()
  if current and PlayerData.getInstance().data.scene_id ~= MARSH then finish() end
end)

-- It begins anew with each look at the marsh, also after a lost connection.
MsgUtil.addEventListener("MapShowEvent", function()
  if not current and isOnIslet() then return leave() end -- the connection was lost until after the end, or play has begun anew
  if before then say(hero.exp > before and "香燒完了，平手！她的步法，你記住了幾步。" or "香燒完了，平手！") end
  before = nil
  if not current then return end
  if timer then LuaUtil.removeFrameTimer(timer) end
  second, timer = 0, LuaUtil.addFrameTimer("match", SECOND, 0, count)
  say("招式自己會出，你看就好。")
  tell()
end)

message.hear(80400001, function(news)
  if news.proto_num ~= WAY or second then return end
  before = nil
  finish()
end)

MsgUtil.addEventListener("fightOver", function()
  if not current then return end
  finish()
  leave()
end)

table.insert(endings, function()
  before = nil
  finish()
end)

return match
