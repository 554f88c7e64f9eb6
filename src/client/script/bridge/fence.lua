-- What scripts can reach of Lua itself; runs first in every state. Scripts come over the network, so nothing here leads to the
-- machine: no files, no programs, no native or compiled code. And the native code that stays trusts what it is told, up to
-- writing past its memory's end, so it is told only what it can bear.

local game = ...
local isDeep, size = game.isDeep, game.size
local error, getmetatable, next, tonumber, type = error, getmetatable, next, tonumber, type
local abs, min = math.abs, math.min

---- the system's modules

-- Scripts that need one which is missing fail where they ask for it.
for _, name in ipairs({ "bit", "cjson", "cjson.safe", "lpeg" }) do
  if not pcall(require, name) then game.print("The scripts' module " .. name .. " is missing") end
end

-- A number such as 1LL makes the system load "ffi" by itself and offer it to all; once loaded, it stays away. The system goes on
-- using the tables of these two functions, not the functions.
local hasNative, native = pcall(require, "ffi")
game.native = hasNative and { debug.getfenv(native.metatype), debug.getfenv(native.gc) }

-- Of all parts the compiler has the most to get wrong, and it speeds up little of what scripts do here.
jit.off()
game.about = debug.getinfo

local allowed = {
  _G = [[_G _VERSION assert bit cjson collectgarbage coroutine debug error gcinfo getfenv getmetatable ipairs jit load loadstring lpeg math
    module next os package pairs pcall rawequal rawget rawlen rawset require select setfenv setmetatable string table tonumber tostring
    type unpack xpcall]],
  bit = "arshift band bnot bor bswap bxor lshift rol ror rshift tobit tohex",
  coroutine = "create isyieldable resume running status wrap yield",
  debug = "traceback",
  jit = "arch os version version_num",
  math = [[abs acos asin atan atan2 ceil cos cosh deg exp floor fmod frexp huge ldexp log log10 max min mod modf pi pow rad random
    randomseed sin sinh sqrt tan tanh]],
  os = "clock date difftime time",
  package = "loaded loaders preload seeall",
  string = "byte char find format gmatch gsub len lower match rep reverse sub upper",
  table = "concat foreach foreachi getn insert maxn move pack remove sort unpack",
  lpeg = "B C Carg Cb Cc Cf Cg Cmt Cp Cs Ct P R S V locale match setmaxstack type version",
  cjson = [[_NAME _VERSION decode decode_invalid_numbers decode_max_depth encode encode_invalid_numbers encode_keep_buffer encode_max_depth
    encode_number_precision encode_sparse_array new null]],
}
allowed["cjson.safe"] = allowed.cjson

-- The tables also serve the system's own functions, so they are cleared, not replaced.
local loaded = package.loaded
for name, library in pairs(loaded) do
  local members = allowed[name] and " " .. allowed[name]:gsub("%s+", " ") .. " "
  if not members then loaded[name] = nil
  else
    for member in pairs(library) do
      if not members:find(" " .. member .. " ", 1, true) then library[member] = nil end
    end
  end
end
for name in pairs(package.preload) do package.preload[name] = nil end
loaded.cjson_safe = loaded["cjson.safe"]
package.loaders = { package.loaders[1] } -- finds what scripts preload; the others look for files
package.path, package.cpath = "", ""
function jit.on() end
jit.off, jit.flush = jit.on, jit.on

---- Lua

local compile = load
function load(chunk, name, _, ...) return compile(chunk, name, "t", ...) end
function loadstring(text, name) return compile(text, name, "t") end

-- A native object's metatable holds what frees it, also while it is in use.
function _G.getmetatable(value)
  local kind = type(value)
  if kind == "table" or kind == "string" then return getmetatable(value) end
end

-- The system's own don't notice the end of the scripts' stack; a function of Lua does.
for _, name in ipairs({ "pcall", "xpcall" }) do
  local protect = _G[name]
  _G[name] = function(...) return protect(...) end
end

-- For what calls scripts from native code: the program's stack has an end, too.
local function watch(call)
  return function(...)
    if isDeep() then error("scripts call each other without end", 2) end
    return call(...)
  end
end

for library, names in pairs({ _G = "load module require", string = "format gsub", table = "sort", coroutine = "resume" }) do
  for name in names:gmatch("%a+") do loaded[library][name] = watch(loaded[library][name]) end
end

local wrap = coroutine.wrap
function coroutine.wrap(work) return watch(wrap(work)) end

---- lpeg, which reckons in 32 bits

local lpeg = loaded.lpeg
if lpeg then
  local largest, highest, repeats, nesting = 2 ^ 23, 2 ^ 16, 1000, 5000

  -- A number stands for as many letters.
  local function check(pattern)
    local kind = type(pattern)
    if kind == "userdata" and size(pattern) > largest or kind == "number" and not (abs(pattern) <= highest) then
      error("this pattern is too large", 3)
    end
  end

  local function bound(place, names)
    for name in names:gmatch("%S+") do
      local make = place[name]
      place[name] = function(a, b)
        check(a)
        check(b)
        return make(a, b)
      end
    end
  end

  bound(lpeg, "B C Cf Cg Cmt Cs Ct P")
  local operators = getmetatable(lpeg.P(1))
  bound(operators, "__add __div __len __mul __pow __sub __unm")

  local power, match, setmaxstack = operators.__pow, watch(lpeg.match), lpeg.setmaxstack
  function operators.__pow(pattern, count)
    if abs(tonumber(count) or 0) > repeats then error("a pattern can be repeated " .. repeats .. " times", 2) end
    return power(pattern, count)
  end
  function lpeg.match(pattern, ...)
    check(pattern)
    return match(pattern, ...)
  end
  function lpeg.setmaxstack(count) return setmaxstack(min(count, nesting)) end
end

---- cjson, which ends the program when a text grows beyond 32 bits

local longest, deepest = 2 ^ 27, 1000

-- No less than a value's text will have.
local function length(value, depth)
  local kind = type(value)
  if kind == "string" then return 6 * #value + 3 end
  if kind ~= "table" or depth == 0 then return 32 end
  local sum = 2
  for key, item in next, value do
    sum = sum + length(key, 0) + length(item, depth - 1)
    if sum > longest then break end
  end
  return sum
end

local function guard(json, fail)
  local encode, sparse, new = json.encode, json.encode_sparse_array, json.new
  function json.encode(...)
    if length((...), deepest) > longest then return fail("this is too long for a text") end
    return encode(...)
  end
  -- A list's gaps are written, too: ten for each item at the most. A ratio of 0 would allow any number.
  function json.encode_sparse_array(convert, ratio, safe)
    return sparse(convert, ratio and (ratio < 1 and 10 or min(ratio, 10)), safe and min(safe, 10))
  end
  for _, name in ipairs({ "encode_max_depth", "decode_max_depth" }) do
    local set = json[name]
    json[name] = function(depth) return set(depth and min(depth, deepest)) end
  end
  function json.new() return guard(new(), fail) end
  return json
end

if loaded.cjson then guard(loaded.cjson, error) end
if loaded.cjson_safe then guard(loaded.cjson_safe, function(fault) return nil, fault end) end
