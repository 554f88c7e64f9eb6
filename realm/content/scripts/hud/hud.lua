-- What stands around the world while the player is in it. Each part hangs on a corner of the screen, which the game moves
-- when the window changes; a part that needs more room or less hears "Window_resize" itself.

import("ContainerUtil") import("MainPanel")

local parts = {
  { "topLeft", require("portrait") },
  { "topMiddle", require("boss") },
  { "topRight", require("menu") },
  { "topRight", require("next") },
  { "bottomLeft", require("stick") },
  { "bottomLeft", require("talk") },
  { "bottomRight", require("skillBar") },
  { "bottomRight", require("autoFight") },
  { "bottomRight", require("ride") },
  { "bottomMiddle", require("growth") },
}

hud = {}

local scene

-- The game asks for it with every change of the window; once for each visit to the world is enough.
function hud.build()
  if scene and scene:Exists() then return end
  scene = ContainerUtil.getConainer("mainUI")
  hud.corners = MainPanel()
  GlobalVar.mainPanel = hud.corners
  for _, part in ipairs(parts) do
    local corner, build = part[1], part[2]
    hud.corners[corner] = ContainerUtil.getConainer(corner)
    build(hud.corners[corner])
  end
end

return hud
