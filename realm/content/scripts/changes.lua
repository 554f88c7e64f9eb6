-- Lets parts of the interface follow something that changes: changes() gives a function that calls all listeners, and one
-- that adds a listener as long as its node lives.
--
--   local tell, watch = changes()
--   watch(label.Node, function() label.Text = hero.name end) -- also called right away

return function()
  local listeners = {}

  local function tell()
    for i = #listeners, 1, -1 do
      local listener = listeners[i]
      if listener.node:Exists() then listener.call() else table.remove(listeners, i) end
    end
  end

  local function watch(node, call)
    listeners[#listeners + 1] = { node = node, call = call }
    call()
  end

  return tell, watch
end
