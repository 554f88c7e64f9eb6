-- The scripts' side of the bridge; runs before any script. `game` holds the functions that the game lends, and takes the ones
-- that the game asks for.
--
-- The game can't raise an error through its own frames: it answers `failed` and a text, and the error is raised here.

local game = ...
local failed, find = game.failed, game.find
local error, setmetatable, type, tostring = error, setmetatable, type, tostring
local assert, compile, select, concat, unpack = assert, load, select, table.concat, unpack

-- For tables that inherit: their fields can't be had without running scripts.
function game.get(table, key) return table[key] end
function game.set(table, key, value) table[key] = value end

-- Calling it makes room on the stack, or fails where native code would end the program.
game.room = compile("do return end local _" .. (", _"):rep(100))

---- classes

local about = game.about

-- The place in the script that has led here.
local function where()
  local level, place = 1
  repeat
    level = level + 1
    place = about(level, "Sl")
  until not place or place.short_src ~= "bridge"
  return place and place.short_src .. ":" .. place.currentline .. ": " or ""
end

local function single(native)
  return function(...)
    local result, fault = native(...)
    if result == failed then error(fault, 2) end
    return result
  end
end

local function check(result, ...)
  if result == failed then error((...), 2) end
  return result, ...
end

-- For functions with more than one result.
local function several(native)
  return function(...) return check(native(...)) end
end

local item, count = single(game.item), single(game.count)

-- Fills a metatable with what scripts see of a class, or of its objects. A member is looked up when first named.
local function show(meta, class, name, isStatic)
  local values, getters, setters = {}, {}, {}
  meta.__metatable = name -- for scripts in its place: they could call what the game's collector calls

  local function learn(key)
    local kind, first, second = find(class, isStatic, key)
    if kind == "method" then values[key] = single(first)
    elseif kind == "methods" then values[key] = several(first)
    elseif kind == "value" then values[key] = first
    elseif kind == "property" then getters[key], setters[key] = first, second
    else error(name .. " has no member " .. tostring(key), 3) end
  end

  function meta.__index(self, key)
    local get = getters[key]
    if get then
      local value, fault = get(self)
      if value == failed then error(fault, 2) end
      return value
    end
    local value = values[key]
    if value ~= nil then return value end
    if setters[key] then error(name .. "." .. key .. " can only be set", 2) end
    if type(key) == "number" and not isStatic then return item(self, key) end
    learn(key)
    return self[key]
  end

  function meta.__newindex(self, key, value)
    local set = setters[key]
    if set then
      local result, fault = set(self, value)
      if result == failed then error(fault, 2) end
      return
    end
    if getters[key] or values[key] ~= nil then
      game.warn(where() .. name .. "." .. key .. " can't be set")
      return
    end
    learn(key)
    self[key] = value
  end

  return meta
end

function game.objects(meta, class, name, text)
  meta.__tostring, meta.__len = single(text), count
  return show(meta, class, name, false)
end

function game.class(class, name, construct)
  local meta = show({}, class, name, true)
  if construct then meta.__call = single(construct) end
  function meta.__tostring() return name end
  return setmetatable({}, meta)
end

-- Numbers hold whole values up to 2^53; larger ones are objects that reckon, compare and print like numbers.
function game.long(meta, less, reckon, text)
  reckon = single(reckon)
  for name, sign in pairs({ add = "+", sub = "-", mul = "*", div = "/", mod = "%" }) do
    meta["__" .. name] = function(a, b) return reckon(sign, a, b) end
  end
  function meta.__unm(a) return reckon("-", 0, a) end
  meta.__metatable = "number"
  meta.__lt = single(less)
  function meta.__le(a, b) return not (b < a) end
  meta.__tostring = single(text)
  function meta.__concat(a, b) return tostring(a) .. tostring(b) end
end

local format = string.format

-- The system's own takes no large number where it wants a whole one.
local function formatLong(text, ...)
  local values, at = { ... }, 0
  text = text:gsub("%%([^%a%%]*)([%a%%])", function(options, kind)
    if kind == "%" then return end
    at = at + 1
    if type(values[at]) ~= "userdata" then return end
    if kind == "d" or kind == "i" or kind == "u" then
      values[at] = tostring(values[at])
      return "%" .. options:gsub("[0+ ]*", "", 1) .. "s"
    elseif kind ~= "s" then values[at] = values[at] / 1 end
  end)
  return format(text, unpack(values, 1, select("#", ...)))
end

function string.format(text, ...)
  for i = 1, select("#", ...) do
    if type((select(i, ...))) == "userdata" then return formatLong(text, ...) end
  end
  return format(text, ...)
end

---- points, sizes, rotations and colours

local axes = { "x", "y", "z", "w" }
local vector = {}
game.vector = vector

local function each(a, b, combine)
  local result = {}
  for i = 1, 4 do
    local axis = axes[i]
    local left = type(a) == "number" and a or a[axis]
    local right = type(b) == "number" and b or b[axis]
    if left == nil or right == nil then break end
    result[axis] = combine(left, right)
  end
  return setmetatable(result, vector)
end

function vector.__add(a, b) return each(a, b, function(x, y) return x + y end) end
function vector.__sub(a, b) return each(a, b, function(x, y) return x - y end) end
function vector.__mul(a, b) return each(a, b, function(x, y) return x * y end) end
function vector.__eq(a, b) return a.x == b.x and a.y == b.y and a.z == b.z and a.w == b.w end
function vector.__tostring(a)
  local parts = {}
  for i = 1, 4 do parts[i] = a[axes[i]] and tostring(a[axes[i]]) end
  return "(" .. concat(parts, ", ") .. ")"
end

function Vector2(x, y) return setmetatable({ x = x or 0, y = y or 0 }, vector) end
function Vector3(x, y, z) return setmetatable({ x = x or 0, y = y or 0, z = z or 0 }, vector) end
function Vector4(x, y, z, w) return setmetatable({ x = x or 0, y = y or 0, z = z or 0, w = w or 0 }, vector) end

---- files

-- All scripts share one flat name space, whether they are run by the game or required by one another. A file runs once.
local results, read = {}, single(game.read)

local function run(file)
  if results[file] ~= nil then return true end
  local text = read(file)
  if not text then return false end
  results[file] = true -- before it runs, since it may lead to itself
  local result = assert(compile(text, "@" .. file, "t"))(file)
  if result ~= nil then results[file] = result end
  return true
end

game.run = run

local fileOf, library = single(game.file), require

function require(name)
  local file = fileOf(name)
  if run(file) then return results[file] end
  return library(name)
end

function print(...)
  local parts = { ... }
  for i = 1, select("#", ...) do parts[i] = tostring(parts[i]) end
  game.print(concat(parts, "\t"))
end

import = single(game.import)

package.preload.pb = function()
  return { encode = single(game.encode), decode = single(game.decode) }
end
