-- The module through which the client speaks with the scripts. These functions are global: it calls them by name.

local config = require("tables")

-- What the client asks, by the first argument of call_lua_func. Modules add their own.
answers = {
  config = config,
  version = LuaUtil.getResourceVersion,
  ClickNPC = function(id) windows.open("NPC_TALK", id) end,
  PlayDeadEffect = function()
    if NewBieUtil.IsGuiding() then guide.stop() end
    windows.open("RESURGENCE")
  end,
}

-- Values that the client reads by name, such as the role's rank.
values = { vipData = { VipLevel = 0 } }

function call_lua_func(name, ...)
  local answer = answers[name]
  if answer then return answer(...) end
end

function getLuaData(name)
  return values[name]
end

-- The modules that run from the start, in their order.
function preload()
  local modules = {
    "message", "view", "MapClick", "hero", "pack", "goods", "chats", "news", "tasks", "guard", "hunt", "ui", "figures", "window", "settings", "guide",
    "match", "feast", "hud",
  }
  for _, name in ipairs(modules) do LuaManager.instance:addPreLoaded(name) end
end

-- Once the modules have run, and again whenever the game asks for a fresh start: functions to call then.
beginnings = {}

function initModule()
  for _, begin in ipairs(beginnings) do begin() end
end

-- The screen's corners are in their places, now and after each change of the window. The role's record is there, the world
-- isn't yet.
function initMainPanel()
  hud.build()
end

-- What isn't told unasked: the role's powers, skills and money, and what it carries.
function initGetInfo()
  message.send(11407000)
  pack.ask()
end

-- The role has entered again. Much may have happened while the connection was lost.
MsgUtil.addEventListener("userInfoComplete", function()
  if GlobalVar.reconnect == 1 then initGetInfo() end
end)

-- Play has ended: functions that clear what their module keeps for the player.
endings = {}

function clearLua()
  for _, finish in ipairs(endings) do finish() end
end

-- The server owes an answer to each heartbeat, so the game notices when it hangs. On a lost connection nobody would hear.
local PULSE = 120 -- steps
local pulse
table.insert(beginnings, function()
  if pulse then LuaUtil.removeFrameTimer(pulse) end
  pulse = LuaUtil.addFrameTimer("heartbeat", PULSE, 0, function()
    if GlobalVar.reconnect ~= 1 then message.send(10999999, { msec = LuaUtil.getMiniTime() }) end
  end)
end)

-- A cell of a list: a table of its own that takes its functions from the template with which the list was made. These are
-- builShowItem, setData, onPlayerSoundClick and dispose, as far as the cell needs them; self.node is where it builds.
function buildListCell(node, template)
  return setmetatable({ node = node }, { __index = template })
end

-- Somebody asks for a window that is open.
function doShowWin(window, request)
  if window.ask then window.ask(request) end
end

function closeWin(window)
  AudioManager.play("win_close")
  if window.contentPanel:Exists() then window.contentPanel.Node:Destroy() end -- the scene may have gone before
end
