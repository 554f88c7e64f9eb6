-- Lets parts of the interface follow something that changes: changes() gives a function that calls all listeners, and one
-- that adds a listener as long as its node lives.
--
--   local tell, watch = changes()
--   watch(label.Node, function() label.Text = hero.name end) -- also called right away

return function()
  local listeners = {}

  local function forget()
    for i = #listeners, 1, -1 do
      if not listeners[i].node:Exists() then table.remove(listeners, i) end
    end
  end

  local function tell()
    forget()
    for _, listener in ipairs(listeners) do listener.call() end
  end

  local function watch(node, call)
    forget()
    listeners[#listeners + 1] = { node = node, call = call }
    call()
  end

  return tell, watch
end
