-- The lower left: the stick by which the role is walked.

import("Joystick")

return function(corner)
  ui.node(ui.node(corner, "stick", 140, 136), "joystick", 0, 0):Add(Joystick)
end
