-- The windows of the scripts. Each is a file that gives a table, and is read when its window is first opened:
--
--   return {
--     title = "行囊", width = 480, height = 560, x = 240,  -- x and y: its middle, from the screen's
--     build = function(body, request) ... end,               -- body: a node in the middle of the window
--     refresh = function(request) ... end,                   -- optional: somebody asks for the window while it is open
--   }
--
-- The game opens and closes them by their module names, as do windows.toggle("pack"), windows.open and windows.close.

for _, name in ipairs({ "ContainerUtil", "Easing", "MainWinUtil", "TweenScale", "WinParam" }) do import(name) end

windows = {}

-- File, module name.
for _, window in ipairs({ { "bag", "pack" }, { "character", "role" }, { "notices", "task" }, { "chat", "CHAT" }, { "settings", "SETTING" } }) do
  LuaUtil.addLuaWindow(window[1], window[2])
end

local function ask(module, action, data)
  LuaUtil.senEvent("WIN_SHOW_HIDE", LuaUtil.getWinParam(module, 0, action, data))
end

function windows.toggle(module, data) ask(module, WinParam.ACTION_AUTO, data) end
function windows.open(module, data) ask(module, WinParam.ACTION_OPEN, data) end
function windows.close(module) ask(module, WinParam.ACTION_CLOSE) end

local function frame(module, plan)
  local panel = ui.node(ContainerUtil.getConainer("window"), module, plan.x or 0, plan.y or 0):Add(Panel)
  local back = ui.picture(panel.Node, "defaultBaseboard2", 0, 0, plan.width, plan.height)
  WidgetBounds.FitCollider(back.Node) -- what lies behind can't be pressed through it
  local top = plan.height / 2
  ui.text(panel.Node, plan.title, 0, top - 32, { size = 24, color = ui.gold })
  ui.picture(panel.Node, "split_bg", 0, top - 56, plan.width - 64, 4)
  local cross = ui.picture(panel.Node, "closeBtn", plan.width / 2 - 24, top - 24, 48)
  ui.press(cross.Node, function() windows.close(module) end)

  panel.Alpha = 0
  TweenAlpha.Start(panel.Node, 0.16, 1)
  panel.Node.LocalScale = Vector3(0.96, 0.96, 1)
  TweenScale.Start(panel.Node, 0.16, Vector3(1, 1, 1)).Easing = Easing.EaseOut
  return panel
end

-- The game calls this for every window that it opens.
function buildWindowContent(window, request)
  local plan = require(window.luaFile)
  local panel = frame(window.luaWin, plan)
  local isBuilt, fault = pcall(plan.build, ui.node(panel.Node, "body", 0, 0), request)
  if not isBuilt then
    panel.Node:Destroy()
    error(fault, 0)
  end
  LuaUtil.showWindow({
    windowName = window.luaWin,
    layer = MainWinUtil.NORMAL_WINDOW_LAYER,
    isModel = false, showBlackMask = false, isFullSizeWin = false,
    offsetDepth = 10,
    contentPanel = panel,
    refresh = plan.refresh and function(_, again) plan.refresh(again) end,
    close = plan.close,
  }, request)
end

return windows
