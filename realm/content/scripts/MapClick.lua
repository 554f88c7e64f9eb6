-- Taps, the wheel and two fingers on the map. The client makes the layer that takes them and calls init once for it.

import("EventListener")
import("Input")

MapClick = {}

-- Degrees of view for a turn of the wheel, and pixels between two fingers for a degree.
local turnStep, pinchStep = 2.5, 12

local function zoom(isNearer, step)
  GlobalVar.gameWorld:getCameraViewHandle():ChangeFielofView(isNearer, step, true)
end

local function distance(a, b)
  return math.sqrt((a.x - b.x) ^ 2 + (a.y - b.y) ^ 2)
end

local pinch -- the second finger, and where both were

local function follow()
  local fingers = LuaUtil.createLuaTable(Input.Touches)
  if #fingers ~= 2 then
    pinch = nil
    return
  end
  local finger, a, b = fingers[2].Finger, fingers[1].Position, fingers[2].Position
  if pinch and pinch.finger == finger then
    local isNearer = GlobalVar.gameWorld:getCameraViewHandle():isEnlarge(pinch.a, pinch.b, a, b)
    zoom(isNearer, math.abs(distance(a, b) - distance(pinch.a, pinch.b)) / pinchStep)
  end
  pinch = { finger = finger, a = a, b = b }
end

function MapClick.init()
  local listener = EventListener.Get(GlobalVar.mapClickCollider.Node)
  listener.Clicked = function() GlobalVar.gameWorld:onClick() end
  listener.Scrolled = function(_, turns) zoom(turns > 0, math.abs(turns) * turnStep) end
  listener.Dragged = follow
end
