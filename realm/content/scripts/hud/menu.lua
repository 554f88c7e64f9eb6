-- The upper right: where one is and what time it is there, and the way to the windows.

local config = require("tables")

local buttons = {
  { icon = "icon_setting", window = "SETTING" },
  { icon = "icon_task", window = "task" },
  { icon = "icon_role", window = "role" },
  { icon = "icon_bag", window = "pack" },
}

local SIZE, GAP, EDGE = 52, 8, 16

return function(corner)
  local plate = ui.picture(corner, "hud_target", -12, -8, 216, 40, Pivot.TopRight)
  local place = ui.text(plate.Node, "", -200, -20, { size = 18, pivot = Pivot.Left })
  local clock = ui.text(plate.Node, "", -16, -20, { size = 16, color = ui.gold, pivot = Pivot.Right })

  local function showPlace()
    local map = config("scene")[PlayerData.getInstance().data.scene_id]
    place.Text = map and map.name or ""
  end
  showPlace()
  MsgUtil.addEventListener("MapShowEvent", showPlace)

  local function showClock() clock.Text = os.date("%H:%M") end
  showClock()
  LuaUtil.addFrameTimer("hudClock", 30, 0, showClock)

  for i, button in ipairs(buttons) do
    local x = -EDGE - SIZE / 2 - (i - 1) * (SIZE + GAP)
    local icon = ui.picture(corner, button.icon, x, -84, SIZE)
    ui.press(icon.Node, function() windows.toggle(button.window) end)
  end
end
