-- The classes that many scripts use. One that a single script needs is imported there.
for _, name in ipairs({ "ConfigManager", "GlobalVar", "LanUtil", "LuaManager", "LuaUtil", "MsgUtil", "ProtolBuffer" }) do
  import(name)
end
