-- The client's benchmark measures these against its own code: the same work, under the names of its buttons.

import("Node")
import("SkinnedRenderer")

local often, lessOften = 200000, 20000

function Test()
  local node = Node("Test")
  for _ = 1, often do
    local _ = node.Position
    node.Position = Vector3(1, 1, 1)
  end
  node:Destroy()
end

function Test2(node)
  for _ = 1, often do node.LocalEuler = node.LocalEuler + Vector3(0, 1, 0) end
end

function Test3()
  local sum = 0
  for i = 1, often do sum = sum + Vector3(i, i, i).x end
  return sum
end

local function make(count, equip)
  local holder = Node("made")
  for _ = 1, count do equip(Node("New Game Object", holder)) end
  holder:Destroy()
end

function Test4() make(often, function() end) end

function Test5()
  make(lessOften, function(node) node:Add(SkinnedRenderer).CastsShadow = false end)
end
