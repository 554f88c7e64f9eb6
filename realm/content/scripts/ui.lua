-- The few pieces that the interface is built of. Sizes are interface units; a place counts from its parent, x to the right
-- and y up, and is the middle of the piece unless a pivot says otherwise. What is made later lies above.
--
--   local plate = ui.picture(parent, "dikuang5", 0, 0, 320, 120)
--   ui.text(plate.Node, "河燈", 0, 36, { size = 24, color = ui.gold })
--   ui.button(plate.Node, "點燈", 0, -24, 136, function() print("lit") end)

for _, name in ipairs({
  "BoxCollider", "DragContents", "DragPanel", "EventListener", "InputField", "Label", "LabelEffect", "LabelOverflow", "MyUISettings",
  "Node", "Panel", "PanelQueue", "Pivot", "PressScale", "ScrollBar", "Sprite", "SpriteKind", "TweenAlpha", "WidgetBounds",
}) do import(name) end

ui = {}

local function rgb(hex)
  return Vector4(tonumber(hex:sub(1, 2), 16) / 255, tonumber(hex:sub(3, 4), 16) / 255, tonumber(hex:sub(5, 6), 16) / 255, 1)
end

ui.rgb = rgb
ui.light, ui.gold, ui.faint = rgb("F4E6C6"), rgb("F0D18A"), rgb("B7A58A") -- on lacquer
ui.ink, ui.brown = rgb("3A2A20"), rgb("7A5B44") -- on paper
ui.dark, ui.gray = rgb("1D1210"), Vector4(0, 1, 1, 1) -- outlines; a tint that shows pictures in grey

function ui.node(parent, name, x, y)
  local node = Node(name, parent)
  node.LocalPosition = Vector3(x, y)
  return node
end

local function atlasOf(sprite)
  for _, atlas in ipairs({ MyUISettings.atlas1, MyUISettings.atlas2, MyUISettings.atlas3 }) do
    if atlas:Get(sprite) then return atlas end
  end
end

-- A sprite of the shared atlases, in its own size unless told another. Frames keep their corners.
function ui.picture(parent, name, x, y, width, height, pivot)
  local sprite = ui.node(parent, name, x, y):Add(Sprite)
  sprite.Atlas, sprite.SpriteName = atlasOf(name), name
  sprite:MakePixelPerfect()
  if pivot then
    sprite.Pivot = pivot
    sprite.Node.LocalPosition = Vector3(x, y)
  end
  if width then sprite:SetSize(width, height or width) end
  if sprite.Shown and sprite.Shown.HasBorder then sprite.Kind = SpriteKind.Sliced end
  return sprite
end

-- A text. look may have: size, color, pivot, width (lines wrap there), outline (for texts on the world).
function ui.text(parent, text, x, y, look)
  look = look or {}
  local label = ui.node(parent, "text", x, y):Add(Label)
  label.Font, label.FontSize, label.Color = MyUISettings.HeitiFont, look.size or 18, look.color or ui.light
  if look.width then
    label.Overflow = LabelOverflow.ResizeHeight
    label.Width = look.width
  end
  if look.outline then label.Effect, label.EffectColor = LabelEffect.Outline, ui.dark end
  label.Text = text
  label.Pivot = look.pivot or Pivot.Center
  label.Node.LocalPosition = Vector3(x, y)
  return label
end

-- Has a node, with all that can be seen of it, answer to a tap.
function ui.press(node, action)
  WidgetBounds.FitCollider(node)
  node:GetOrAdd(PressScale)
  EventListener.Get(node).Clicked = function() action() end
end

function ui.button(parent, caption, x, y, width, action, skin)
  local button = ui.picture(parent, skin or "Button_defaultImage", x, y, width, 48)
  ui.text(button.Node, caption, 0, 1, { size = 20, color = ui.ink })
  ui.press(button.Node, action)
  return button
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
  bar.Background = ui.picture(parent, "ScrollBar_verticalBGImage", x + width + 12, y - height / 2, 6, height)
  bar.Foreground = ui.picture(parent, "ScrollBar_thumbVertical_defaultImage", x + width + 12, y, 6, 48)
  bar.Panel, drag.Vertical = drag, bar

  return {
    node = panel.Node,
    refresh = function() drag:Refresh() end, -- the content has changed
    toEnd = function() bar.Value = 1 end,
  }
end

-- Lets a thing in such an area be dragged by, too.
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
  field.Label = ui.text(back.Node, "", 14 - width / 2, 0, { pivot = Pivot.Left })
  field.Placeholder, field.CharacterLimit = hint, limit
  WidgetBounds.FitCollider(back.Node)
  return field
end

return ui
