-- Taps on the map. The client makes the layer that takes them and calls init once for it.

import("GlobalVar")
import("EventListener")

MapClick = {}

function MapClick.init()
  local layer = GlobalVar.mapClickCollider.Node
  EventListener.Get(layer).Clicked = function() GlobalVar.gameWorld:onClick() end
end
