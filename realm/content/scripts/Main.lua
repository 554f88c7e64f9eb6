-- The first function that the client calls, before it loads the module core.
function Main()
  print("Scripts begin on " .. jit.version)
end
