-- The configuration tables that the scripts keep for everybody, the client included. The others are the client's own, and
-- are read by paths: LuaUtil.getInt(ConfigManager.getInstance():getMiniJson("entry_skill"), "3101.place").

local cjson = require("cjson")

local tables = {}

-- The files are JSON, whose keys are always texts; rows are looked up by number.
local function withNumbers(value)
  if value == cjson.null then return nil end
  if type(value) ~= "table" then return value end
  local result = {}
  for key, item in pairs(value) do result[tonumber(key) or key] = withNumbers(item) end
  return result
end

-- A table by its file's name; nil when there is none.
return function(name)
  if tables[name] == nil then
    local text = ConfigManager.getInstance():getFileContent(name)
    tables[name] = text ~= "" and withNumbers(cjson.decode(text)) or false
  end
  return tables[name] or nil
end
