-- The match on the islet: for as long as a stick of incense burns, the role and a rival show what they can. The game plays it; here
-- it is begun, and the role brought back.

import("CommonEnterTestUtil") import("MingRenFight") import("OperateAlert")

match = {}

local MARSH, RING = 10002, { x = 20, y = 21 }
local TOWN, GATE = 10001, { x = 102, y = 32 }
local BY_MATCH = 1 -- a way that leads nowhere else

local current

local function travel(scene, place)
  message.send(10400111, { scene_id = scene, pixel_x = place.x, pixel_y = place.y, type = BY_MATCH })
end

function match.isOn() return current ~= nil end

function match.begin()
  if current or not CommonEnterTestUtil.canEnterTest(true, true) then return end
  windows.close("NPC_TALK")
  current = MingRenFight()
  current:autoFight()
  travel(MARSH, RING)
  OperateAlert.show("看她出招，也看你的。香燒完就分手。")
end

MsgUtil.addEventListener("fightOver", function()
  if not current then return end
  current:dispose()
  current = nil
  OperateAlert.show("香燒完了，這一場平手！")
  travel(TOWN, GATE)
end)

table.insert(endings, function()
  if current then current:dispose() end
  current = nil
end)

return match
