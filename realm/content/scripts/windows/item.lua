-- What one thing is and what it is good for; the game opens it when an item's icon is tapped.

import("UIAtlasImage")

local WIDTH, TILE = 360, 76

-- Columns of the item's row, and the texts that name them.
local powers = { { "attack", 1001 }, { "defence", 1002 }, { "health", 1003 }, { "hit", 1004 }, { "dodge", 1005 }, { "crit", 1006 } }

local function powersOf(item)
  local texts = {}
  for _, power in ipairs(powers) do
    local value = LuaUtil.getInt(item.config, power[1])
    if value > 0 then texts[#texts + 1] = ("%s +%d"):format(LanUtil.getValue(power[2]), value) end
  end
  return table.concat(texts, "　")
end

local function build(body, request)
  local content = ui.node(body, "content", 0, 0)

  local function show(again)
    local item = again.data
    ui.clear(content)
    local left, top = -WIDTH / 2, 76
    local slot = ui.picture(content, ui.slots[item.color], left + TILE / 2, top - TILE / 2, TILE)
    local icon = ui.node(slot.Node, "icon", 0, 0):Add(UIAtlasImage)
    icon.enable = false
    icon:setSize(64, 64)
    icon.Url = item.url
    ui.text(content, ui.quality(item.name, item.color), left + 92, top - 22, { size = 20, pivot = Pivot.Left })
    local kind = item.type_name or ""
    if item.use_lvl > 1 then kind = ("%s　%d級可用"):format(kind, item.use_lvl) end
    ui.text(content, kind, left + 92, top - 50, { size = 16, color = ui.faint, pivot = Pivot.Left })
    local words = ui.text(content, item.des, left, top - 92, { size = 16, pivot = Pivot.TopLeft, width = WIDTH })
    ui.text(content, powersOf(item), left, top - 100 - words.Height, { size = 16, color = ui.jade, pivot = Pivot.TopLeft })
  end
  show(request)
  return show
end

return { width = WIDTH, height = 152, side = -1, build = build }
