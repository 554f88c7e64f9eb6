-- The classes that many scripts use. One that a single script needs is imported there.
for _, name in ipairs({ "ConfigManager", "GlobalVar", "LanUtil", "LuaManager", "LuaUtil", "MsgUtil", "ProtolBuffer" }) do
  import(name)
end

-- Whole numbers beyond 2^53 come as objects, so that ids stay exact. To reckon with, this gives nearly the same number.
function number(value)
  return type(value) == "number" and value or tonumber(tostring(value)) or 0
end
