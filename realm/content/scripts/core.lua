-- The module through which the client speaks with the scripts. These functions are global: it calls them by name.

local config = require("tables")

-- What the client asks, by the first argument of call_lua_func. Modules add their own.
answers = { config = config }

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
  local modules = { "message", "view", "MapClick", "hero", "pack", "chats", "ui", "window", "settings", "hud" }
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

-- What the interface wants to know from the server and isn't told unasked.
function initGetInfo()
  pack.ask()
end

-- Play has ended: functions that clear what their module keeps for the player.
endings = {}

function clearLua()
  for _, finish in ipairs(endings) do finish() end
end

-- A window is a table with the fields that the client reads (windowName, layer, isModel, showBlackMask, isFullSizeWin,
-- offsetDepth, contentPanel). It may have functions: setDepth, refresh for a request that comes while it is open, and close.
-- Its panel's node goes with it.

function doShowWin(window, request)
  if window.refresh then window:refresh(request) end
end

function closeWin(window)
  if window.close then window:close() end
  if window.contentPanel then window.contentPanel.Node:Destroy() end
end
