-- What the player carries, as tiles; a tap on one tells what it is.

import("OperateAlert") import("UIAtlasImage") import("ToolVO")

local config = require("tables")

-- A chosen tile has a frame around it, for which the list needs an edge.
local COLUMNS, TILE, GAP, SHOWN, EDGE = 5, 76, 8, 4, 4
local STEP = TILE + GAP
local WIDTH = COLUMNS * STEP - GAP
local FOOT = 116 -- below the tiles, for the chosen thing
local HEIGHT = SHOWN * STEP - GAP + FOOT

local function place(number)
  local line = math.floor((number - 1) / COLUMNS)
  return (number - 1 - line * COLUMNS) * STEP + TILE / 2 + EDGE, -line * STEP - TILE / 2 - EDGE
end

local function isWorn(pile) return pack.where(pile) == SequenceUtil.BODY end

-- What the button does with it. Nobody puts on a fox: who comes along is used, and sent away.
local function deed(pile, row)
  if row.is_equip ~= 1 then return isWorn(pile) and "收起" or "使用" end
  return isWorn(pile) and "卸下" or "裝備"
end

local function fill(slot, pile)
  slot.SpriteName = ui.slots[pile.color]
  local icon = ui.node(slot.Node, "icon", 0, 0):Add(UIAtlasImage)
  icon.enable = false -- the tile takes the tap
  icon:setSize(64, 64)
  icon.Url = ToolVO(tostring(pile.entry_id), 1, 0).url
  if isWorn(pile) then
    ui.picture(slot.Node, "heidi", 0, 16 - TILE / 2, TILE - 8, 20)
    local isGear = config("entry_item")[pile.entry_id].is_equip == 1
    ui.text(slot.Node, isGear and "穿戴中" or "使用中", 0, 16 - TILE / 2, { size = 14, color = ui.jade })
  elseif pile.amount > 1 then
    ui.text(slot.Node, tostring(pile.amount), TILE / 2 - 8, 6 - TILE / 2, { size = 16, pivot = Pivot.BottomRight, outline = true })
  end
end

-- What the role could wear and doesn't comes first, or else the first thing.
local function firstNew(piles)
  for i, pile in ipairs(piles) do
    if not isWorn(pile) and config("entry_item")[pile.entry_id].is_equip == 1 and not goods.misfit(pile.entry_id) then return i end
  end
  return 1
end

local function build(body)
  local left, low = -12 - WIDTH / 2, FOOT - 16 - HEIGHT / 2
  local tiles = ui.scroll(body, left - EDGE, HEIGHT / 2 + EDGE, WIDTH + 2 * EDGE, HEIGHT - FOOT + 2 * EDGE)
  local name = ui.text(body, "", left, low - 14, { size = 20, pivot = Pivot.Left })
  local users = ui.text(body, "", left, low - 14, { size = 16, pivot = Pivot.Left })
  local powers = ui.text(body, "", left, low - 40, { size = 16, color = ui.jade, pivot = Pivot.Left })
  local about = ui.text(body, "", left, 0, { size = 16, color = ui.faint, pivot = Pivot.TopLeft, width = WIDTH - 128 })
  local chosen, mark
  local isFresh = true -- nothing has been chosen yet

  -- Why the chosen thing can't be used now; nil if it can. What is worn can always be taken off.
  local function obstacle() return chosen and not isWorn(chosen) and goods.obstacle(chosen.entry_id) or nil end

  local use = ui.button(body, "使用", WIDTH / 2 - 64, low - 48, 104, function()
    local why = obstacle()
    if why then OperateAlert.show(why) else pack.use(chosen) end
  end)
  use.Node.Name = "wear"
  hero.watch(use.Node, function() use:setBtnGray(obstacle() ~= nil) end)

  local function choose(pile, x, y)
    chosen, isFresh = pile, isFresh and not pile
    local row = pile and config("entry_item")[pile.entry_id]
    name.Text = row and ui.quality(row.name, pile.color) or ""
    about.Text = row and goods.about(pile.entry_id) or ""
    users.Text, powers.Text = row and goods.users(pile.entry_id) or "", row and goods.powers(pile.entry_id) or ""
    users.Color = row and goods.misfit(pile.entry_id) and ui.foe or ui.faint
    users.Node.LocalPosition = Vector3(left + name.Width + 14, low - 14)
    about.Node.LocalPosition = Vector3(left, low - (powers.Text == "" and 30 or 56))
    use.Node.Active = row ~= nil and row.can_use == 1
    if row then use:setText(deed(pile, row)) end
    use:setBtnGray(obstacle() ~= nil)
    mark.Node.Active = pile ~= nil
    mark.Node.LocalPosition = Vector3(x, y)
  end

  pack.watch(body, function()
    pack.mark(false)
    ui.clear(tiles.node)
    local piles = pack.list()
    -- What is used up leaves nothing chosen: clicks that still come were meant for it.
    local number = isFresh and firstNew(piles) or 0
    for i = 1, math.max(pack.capacity, #piles) do
      local pile, x, y = piles[i], place(i)
      local slot = ui.picture(tiles.node, "toolBaseBg", x, y, TILE)
      if pile then
        fill(slot, pile)
        ui.press(slot.Node, function() choose(pile, x, y) end)
        ui.draggable(slot.Node)
        if chosen and chosen.id == pile.id then number = i end
      end
    end
    mark = ui.picture(tiles.node, "tool_select", 0, 0, TILE + 2 * EDGE)
    mark.Depth = 2
    choose(piles[number], place(number))
    tiles.refresh()
  end)
end

return { title = "行囊", width = WIDTH + 24, height = HEIGHT, side = 1, build = build }
