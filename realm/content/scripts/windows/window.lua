-- The windows of the scripts. Each is a file that gives a table, and is read when its window is first opened:
--
--   return {
--     title = "行囊",                                       -- may be left out
--     width = 412, height = 480,                            -- the room for its content
--     side = 1,                                             -- right of the role, or left of it with -1; or
--     foot = 120,                                           -- the height of its middle above the screen's lower edge
--     build = function(body, request) ... end,              -- body is a node in the middle of that room
--   }
--
-- build may give a function, which is called with each further request for the window while it is open.
--
-- The game opens and closes them by their module names, as do windows.toggle("pack"), windows.open and windows.close.

for _, name in ipairs({ "AudioManager", "ContainerUtil", "Easing", "MainWinUtil", "MapConfig", "TweenScale", "WinParam" }) do import(name) end

windows = {}

-- File, module name.
local files = {
  { "bag", "pack" }, { "item", "PACK_DETAIL" }, { "character", "role" }, { "notices", "task" }, { "chat", "CHAT" },
  { "person", "NPC_TALK" }, { "settings", "SETTING" }, { "quit", "QUITTIPS" },
}
for _, window in ipairs(files) do LuaUtil.addLuaWindow(window[1], window[2]) end

local function ask(module, action, data)
  LuaUtil.senEvent("WIN_SHOW_HIDE", LuaUtil.getWinParam(module, 0, action, data))
end

function windows.toggle(module, data) ask(module, WinParam.ACTION_AUTO, data) end
function windows.open(module, data) ask(module, WinParam.ACTION_OPEN, data) end
function windows.close(module) ask(module, WinParam.ACTION_CLOSE) end

-- The frame's margins. A title needs more room.
local SIDE, EDGE, TITLE = 32, 32, 80

-- From the middle to where the windows beside the role end, on the narrowest screen; on the right the cross sticks out.
local REACH, CROSS = 624, 20

-- The height below the icons in the upper right, whose names stay readable.
local TOP = 228

-- The module of the window that is open on each side.
local beside = {}

-- One window a side: the next one takes its place. Whoever looks at something else has done talking.
local function clear(module, side)
  windows.close("NPC_TALK")
  local other = beside[side]
  beside[side] = module
  if other and other ~= module then windows.close(other) end
end

-- Gives the window's panel, and the node for its content.
local function frame(module, plan)
  local top = plan.title and TITLE or EDGE
  local width, height = plan.width + 2 * SIDE, plan.height + top + EDGE
  local x = plan.side and plan.side * (REACH - width / 2) - (plan.side > 0 and CROSS or 0) or 0
  local y = plan.foot and plan.foot - MapConfig.V_height / 2 or math.min(-20, TOP - height / 2)
  local panel = ui.node(ContainerUtil.getConainer("window"), module, x, y):Add(Panel)
  local back = ui.picture(panel.Node, "defaultBaseboard2", 0, 0, width, height)
  WidgetBounds.FitCollider(back.Node) -- what lies behind can't be pressed through it
  if plan.title then
    ui.text(panel.Node, plan.title, 0, height / 2 - 32, { size = 28, color = ui.gold, outline = true }).Spacing = Vector2(10, 0)
    ui.picture(panel.Node, "split_bg", 0, height / 2 - 57, plan.width, 4)
  end
  local cross = ui.picture(panel.Node, "closeBtn", width / 2 - 10, height / 2 - 10)
  cross.Node.Name = "cross"
  ui.press(cross.Node, function() windows.close(module) end)

  panel.Alpha = 0
  TweenAlpha.Start(panel.Node, 0.16, 1)
  panel.Node.LocalScale = Vector3(0.96, 0.96, 1)
  TweenScale.Start(panel.Node, 0.16, Vector3(1, 1, 1)).Easing = Easing.EaseOut
  return panel, ui.node(panel.Node, "body", 0, (EDGE - top) / 2)
end

-- The game calls this for every window that it opens.
function buildWindowContent(window, request)
  local plan = require(window.luaFile)
  if plan.side and plan.title then clear(window.luaWin, plan.side) end
  local panel, body = frame(window.luaWin, plan)
  local isBuilt, again = pcall(plan.build, body, request)
  if not isBuilt then
    panel.Node:Destroy()
    error(again, 0)
  end
  LuaUtil.showWindow({
    windowName = window.luaWin,
    layer = MainWinUtil.NORMAL_WINDOW_LAYER,
    isModel = false, showBlackMask = false, isFullSizeWin = false,
    offsetDepth = 10,
    contentPanel = panel,
    ask = again,
  }, request)
  AudioManager.play("win_open")
end

return windows
