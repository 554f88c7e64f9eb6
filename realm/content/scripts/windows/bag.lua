-- What the player carries, as tiles; a tap on one tells what it is.

import("UIAtlasImage") import("ToolVO")

local config = require("tables")

local COLUMNS, ROWS, TILE, GAP = 5, 8, 76, 8
local STEP = TILE + GAP
local WIDTH = COLUMNS * STEP - GAP

-- By the thing's colour, 0 to 6.
local frames = { [0] = "toolBaseBg", "wpk_01", "wpk_02", "wpk_03", "wpk_04", "wpk_06", "wpk_06" }
local colors = { [0] = "F4E6C6", "7ED98A", "7CC4F2", "D79BF2", "F5B65B", "F28A7C", "F28A7C" }

local function tile(parent, pile, x, y, tap)
  local slot = ui.picture(parent, frames[pile and pile.color or 0], x, y, TILE)
  if not pile then return end
  local icon = ui.node(slot.Node, "icon", 0, 0):Add(UIAtlasImage)
  icon:setSize(64, 64)
  icon.Url = ToolVO(tostring(pile.entry_id), 1, 0).url
  if pile.amount > 1 then
    ui.text(slot.Node, tostring(pile.amount), TILE / 2 - 6, 6 - TILE / 2, { size = 16, pivot = Pivot.BottomRight, outline = true })
  end
  ui.press(slot.Node, tap)
  ui.draggable(slot.Node)
end

local function build(body)
  local descriptions = ConfigManager.getInstance():getMiniJson("entry_descript")
  local left, top = -WIDTH / 2, 196
  local tiles = ui.scroll(body, left, top, WIDTH, 5 * STEP - GAP)

  local name = ui.text(body, "", left, -240, { size = 20, pivot = Pivot.Left })
  local about = ui.text(body, "", left, -262, { size = 16, color = ui.faint, pivot = Pivot.TopLeft, width = WIDTH - 120 })
  local use, chosen
  use = ui.button(body, "使用", WIDTH / 2 - 52, -262, 104, function() pack.use(chosen) end)

  local function choose(pile)
    chosen = pile
    local row = pile and config("entry_item")[pile.entry_id]
    name.Text = row and ("[%s]%s[-]"):format(colors[pile.color], row.name) or ""
    about.Text = row and (LuaUtil.getString(descriptions, pile.entry_id .. ".descript") or row.type_name) or ""
    use.Node.Active = row ~= nil and row.can_use == 1 and row.is_equip ~= 1
  end

  pack.watch(body, function()
    ui.clear(tiles.node)
    local piles = pack.list()
    for i = 1, COLUMNS * ROWS do
      local column, line = (i - 1) % COLUMNS, math.floor((i - 1) / COLUMNS)
      local pile = piles[i]
      tile(tiles.node, pile, column * STEP + TILE / 2, -line * STEP - TILE / 2, function() choose(pile) end)
    end
    tiles.refresh()
    choose(piles[1])
  end)
end

return { title = "行囊", width = 480, height = 640, x = 256, build = build }
