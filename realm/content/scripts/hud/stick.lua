-- The lower left: the stick by which the role is walked. It is faint until it is held.

import("Joystick")

return function(corner)
  local stick = ui.node(ui.node(corner, "stick", 140, 136), "joystick", 0, 0):Add(Joystick)
  local function show(isHeld)
    if not stick:Exists() then return end
    stick.gui.Alpha, stick.joySkill.Alpha = isHeld and 1 or 0.5, isHeld and 1 or 0.7
  end
  stick.onClick = function(_, isHeld)
    show(isHeld)
    guard.wait()
    if isHeld and GlobalVar.hooking then hunt.stop() end -- a touch is enough
  end
  LuaUtil.addFrameTimer("stick", 2, 1, function() show(false) end) -- its pictures come with its first step
end
