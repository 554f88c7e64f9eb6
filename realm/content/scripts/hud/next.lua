-- The upper right, below the icons: what to do next, and how until it has begun. A tap on the line leads there.

local WIDTH, HEIGHT, EDGE = 352, 44, 16
local ONE_LINE = 24
local LOOK = 15 -- steps between two looks at who is there

return function(corner)
  local line = ui.picture(corner, "heidi", -16, -132, WIDTH, HEIGHT, Pivot.TopRight)
  line.Node.Name, line.ResizesCollider = "taskLine", true
  local text = ui.text(line.Node, "", EDGE - WIDTH, -HEIGHT / 2, { size = 18, pivot = Pivot.Left })
  local count = ui.text(line.Node, "", -46, -HEIGHT / 2, { size = 18, pivot = Pivot.Right })
  ui.picture(line.Node, "task_btn_icon2", -24, -HEIGHT / 2, 30)
  local hint = ui.text(line.Node, "", EDGE - WIDTH, 4 - HEIGHT, { size = 15, color = ui.faint, pivot = Pivot.TopLeft, width = WIDTH - 2 * EDGE })
  ui.press(line.Node, tasks.go)

  local said

  local function advice()
    if match.goal() then return "" end
    if tasks.isEarly() then return "都倒下了，等一等就會回來。" end
    if tasks.isHurt() then return tasks.isSettingOut() and "傷得不輕，歇好了就去。" or "傷得不輕，先歇一歇。" end
    if tasks.isInSight() then return "看見了。再點一下就動手。" end
    return tasks.hint()
  end

  local function show()
    local goal, done = tasks.goal()
    line.Node.Active = goal ~= nil
    text.Text, count.Text = goal and tasks.paint(goal, "F0D18A") or "", done or ""
    if advice() ~= said then
      said = advice()
      hint.Text = said
      -- Rather a sentence a line than a last word alone.
      if hint.Height > ONE_LINE then hint.Text = said:gsub("。(.)", "。\n%1") end
    end
    line.Height = HEIGHT + (hint.Text ~= "" and hint.Height + 6 or 0)
  end
  tasks.watch(line.Node, show)
  match.watch(line.Node, show)
  LuaUtil.addFrameTimer("next", LOOK, 0, function()
    if line:Exists() and not GlobalVar.isMapLoading then show() end
  end)
end
