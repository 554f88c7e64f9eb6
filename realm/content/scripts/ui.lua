-- The few pieces that the interface is built of. Sizes are interface units; a place counts from its parent, x to the right
-- and y up, and is the middle of the piece unless a pivot says otherwise. What is made later lies above.
--
--   local plate = ui.picture(parent, "dikuang5", 0, 0, 320, 120)
--   ui.text(plate.Node, "河燈", 0, 36, { size = 24, color = ui.gold })
--   ui.button(plate.Node, "點燈", 0, -24, 136, function() print("lit") end)

for _, name in ipairs({
  "AudioUtil", "BoxCollider", "DragContents", "DragPanel", "EventListener", "InputField", "LabelOverflow", "Node", "Panel", "PanelQueue",
  "Pivot", "PressScale", "ScrollBar", "TweenAlpha", "UICreate", "WidgetBounds",
}) do import(name) end

ui = {}

local function rgb(hex)
  return Vector4(tonumber(hex:sub(1, 2), 16) / 255, tonumber(hex:sub(3, 4), 16) / 255, tonumber(hex:sub(5, 6), 16) / 255, 1)
end

ui.light, ui.gold, ui.jade, ui.faint = rgb("F4E6C6"), rgb("F0D18A"), rgb("8FD6B4"), rgb("B7A58A") -- on lacquer
ui.ink, ui.brown = rgb("3A2A20"), rgb("7A5B44") -- on paper
ui.foe = rgb("FF9A80") -- names over heads
ui.dark = rgb("1D1210") -- outlines

-- By the quality of things, 0 to 6: the frame of the tile, and the name in its colour.
ui.slots = { [0] = "toolBaseBg", "wpk_01", "wpk_02", "wpk_03", "wpk_04", "wpk_06", "wpk_06" }
local qualities = { [0] = "F4E6C6", "7ED98A", "7CC4F2", "D79BF2", "F5B65B", "F28A7C", "F28A7C" }
function ui.quality(name, quality) return ("[%s]%s[-]"):format(qualities[quality], name) end

function ui.node(parent, name, x, y)
  local node = Node(name, parent)
  node.LocalPosition = Vector3(x, y)
  return node
end

-- A sprite of the shared atlases, in its own size unless told another. Frames keep their corners.
function ui.picture(parent, name, x, y, width, height, pivot)
  local sprite = UICreate.createUISprite(parent, name, x, y)
  if width then sprite:SetSize(width, height or width) end
  if pivot then ui.place(sprite, pivot, x, y) end
  return sprite
end

-- Puts a point of a widget, such as its top left, to a place.
function ui.place(widget, pivot, x, y)
  widget.Pivot = pivot
  widget.Node.LocalPosition = Vector3(x, y)
end

-- A player's head: the one that everybody begins with, and above it a picture that the player has chosen. The server numbers
-- those; 0 stands for none.
function ui.head(parent, id, gender, picture, x, y, size)
  ui.picture(parent, gender == 1 and "head_man" or "head_woman", x, y, size)
  local image = UICreate.createImage(parent, "", x, y, size, size)
  image.isCircle = true
  if picture ~= 0 then image:setHeadIconId(tostring(id)) end
  return image
end

-- A number that has to fit.
function ui.short(number)
  return number < 10000 and tostring(number) or math.floor(number / 10000) .. LanUtil.getValue(44)
end

-- A text. look may have: size, color, pivot, width (lines wrap there), outline (for texts on the world).
function ui.text(parent, text, x, y, look)
  look = look or {}
  local label = UICreate.createLabel(parent, text, x, y, look.width or 0, 0, look.size or 18)
  label.Color = look.color or ui.light
  if look.width then label.Overflow = LabelOverflow.ResizeHeight end
  if look.outline then UICreate.addlabelOutline(label, ui.dark) end
  ui.place(label, look.pivot or Pivot.Center, x, y)
  return label
end

-- Has a node, with everything on it, answer to a tap.
function ui.press(node, action)
  WidgetBounds.FitCollider(node, true)
  node:GetOrAdd(PressScale)
  EventListener.Get(node).Clicked = function()
    AudioUtil.playClickBtnSound()
    action()
  end
end

function ui.button(parent, caption, x, y, width, action)
  local button = UICreate.createButton(parent, caption, x, y, width, 48, 20)
  button.onClick = function() action() end
  return button
end

-- Buttons side by side, one of which is chosen. Each of the options is { caption, value }; the function it gives shows the
-- chosen one, and the buttons are { sprite, text, value }.
function ui.choice(parent, options, x, y, width, choose)
  local tabs = {}
  for i, option in ipairs(options) do
    local tab = ui.picture(parent, "buttonListNormal", x + (i - 0.5) * (width + 8), y, width, 44)
    tabs[i] = { sprite = tab, text = ui.text(tab.Node, option[1], 0, 1), value = option[2] }
    ui.press(tab.Node, function() choose(option[2]) end)
  end
  return function(value)
    for _, tab in ipairs(tabs) do
      local isChosen = tab.value == value
      tab.sprite.SpriteName = isChosen and "buttonListSelected" or "buttonListNormal"
      tab.text.Color = isChosen and ui.ink or ui.light
    end
  end, tabs
end

-- A bar in its groove; the function it gives shows a share from 0 to 1.
function ui.bar(parent, groove, filling, x, y, width, height)
  ui.picture(parent, groove, x, y, width, height, Pivot.Left)
  local bar = ui.picture(parent, filling, x + 1, y, width - 2, height - 2, Pivot.Left)
  return function(share)
    local length = math.floor((width - 2) * math.min(1, math.max(0, share)) + 0.5)
    bar.Enabled = length > 0
    bar.Width = length
  end
end

-- A clipped area whose content can be dragged up and down, with a bar at its right. What it shows hangs on its node, whose
-- 0, 0 is the top left.
function ui.scroll(parent, x, y, width, height)
  local panel = ui.node(parent, "list", x, y):Add(Panel)
  panel.QueueMode = PanelQueue.StartAt
  panel.IsClipping, panel.ClipRegion = true, Vector4(width / 2, -height / 2, width, height)
  local drag = panel.Node:Add(DragPanel)
  drag.Scale, drag.DisableDragIfFits = Vector2(0, 1), true

  -- Takes the drags beside and between the things in it.
  local ground = ui.node(parent, "ground", x + width / 2, y - height / 2):Add(BoxCollider)
  ground.Size = Vector3(width, height)
  ground.Node:Add(DragContents).Panel = drag

  local bar = ui.node(parent, "bar", 0, 0):Add(ScrollBar)
  bar.Background = ui.picture(parent, "hdt_02di", x + width + 16, y - height / 2, 14, height)
  bar.Foreground = ui.picture(parent, "hdt_01", x + width + 16, y, 14, 48)
  bar.Panel, drag.Vertical = drag, bar

  return {
    node = panel.Node,
    toEnd = function() bar.Value = 1 end,

    -- Makes it higher or lower; its top stays.
    resize = function(high)
      panel.ClipRegion = Vector4(width / 2, -high / 2, width, high)
      ground.Size, ground.Node.LocalPosition = Vector3(width, high), Vector3(x + width / 2, y - high / 2)
      bar.Background.Height, bar.Background.Node.LocalPosition = high, Vector3(x + width + 16, y - high / 2)
    end,

    -- The content has changed.
    refresh = function()
      drag:Refresh()
      bar.Background.Node.Active, bar.Foreground.Node.Active = not drag.Fits, not drag.Fits
    end,
  }
end

-- A list as the game's own lists take it, for DragList's setLuaArrayData.
function ui.array(items)
  return { getSize = function() return #items end, getItem = function(_, number) return items[number] end }
end

-- Lets a thing in a scrolled area be dragged by, too.
function ui.draggable(node)
  node:GetOrAdd(DragContents)
end

function ui.clear(node)
  for _, child in ipairs(LuaUtil.createLuaTable(node.Children)) do child:Destroy() end
end

-- A field to write in.
function ui.input(parent, hint, x, y, width, limit)
  local back = ui.picture(parent, "chatInput", x, y, width, 44)
  local field = back.Node:Add(InputField)
  local text = ui.text(back.Node, "", 0, 0, { width = width - 28 })
  text.Overflow, text.Height = LabelOverflow.ClampContent, 24
  ui.place(text, Pivot.Left, 14 - width / 2, 0)
  field.Label = text
  field.Placeholder, field.CharacterLimit = hint, limit
  WidgetBounds.FitCollider(back.Node)
  return field
end

return ui
