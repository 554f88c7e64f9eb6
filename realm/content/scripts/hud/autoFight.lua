-- The switch above the skills: the role fights and gathers by itself until the player takes over.

import("HookControl")

return function(corner)
  local node = ui.node(corner, "auto", -48, 274)
  local plate = ui.picture(node, "auto_off", 0, 0, 69)
  local function show() plate.SpriteName = GlobalVar.hooking and "auto_on" or "auto_off" end
  ui.press(node, function()
    guide.know("auto")
    if not GlobalVar.hooking then return HookControl.Instance:Start(0) end
    guard.wait()
    hunt.stop()
  end)
  MsgUtil.addEventListener("HOOK_STATE_CHANGE", show)
  show()
end
