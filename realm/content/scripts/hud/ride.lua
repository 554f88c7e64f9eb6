-- The switch beside the one for fighting: whoever has a mount gets on and off. The game asks for the same when the role draws its
-- weapon, or the player sweeps up or down over the ground.

import("OperateAlert") import("PlayerData")

-- Whoever gets on in the middle of a fight means to get away.
local function ride(isUp)
  if isUp == 1 then
    if match.isOn() then return OperateAlert.show("比試的時候不能騎乘。") end
    guard.wait()
    if not GlobalVar.hooking then guard.release() end
  end
  message.send(11400406, { is_up = isUp })
end

MsgUtil.addEventListener("DownUpMount", ride)

return function(corner)
  local node = ui.node(corner, "ride", -122, 274)
  local plate = ui.picture(node, "ride_off1", 0, 0, 69)
  local function style() return PlayerData.getInstance().data.style end
  ui.press(node, function()
    guide.know("ride")
    ride(1 - style().is_horse)
  end)

  local function show()
    if not node:Exists() then return end
    local mount = style().mount
    node.Active = mount ~= 0
    if mount ~= 0 then plate.SpriteName = (style().is_horse == 1 and "ride_on" or "ride_off") .. mount end
  end
  hero.watch(node, show)
  message.hear(80400120, show)
  message.hear(80400121, show)
end
