-- What one thing is and what it is good for; the game opens it when an item's icon is tapped.

import("UIAtlasImage")

local WIDTH, TILE = 360, 76

local function build(body, request)
  local content = ui.node(body, "content", 0, 0)

  local function show(again)
    local item = again.data
    ui.clear(content)
    local left, top, quality = -WIDTH / 2, 76, goods.quality(item.color)
    local slot = ui.picture(content, ui.slots[quality], left + TILE / 2, top - TILE / 2, TILE)
    local icon = ui.node(slot.Node, "icon", 0, 0):Add(UIAtlasImage)
    icon.enable = false
    icon:setSize(64, 64)
    icon.Url = item.url
    ui.text(content, ui.quality(goods.name(item.id), quality), left + 92, top - 22, { size = 20, pivot = Pivot.Left })
    local kind = ui.text(content, item.type_name or "", left + 92, top - 50, { size = 16, color = ui.faint, pivot = Pivot.Left })
    local users = { size = 16, color = goods.misfit(item.id) and ui.foe or ui.faint, pivot = Pivot.Left }
    ui.text(content, goods.users(item.id), left + 108 + kind.Width, top - 50, users)
    local words = ui.text(content, goods.about(item.id), left, top - 92, { size = 16, pivot = Pivot.TopLeft, width = WIDTH })
    ui.text(content, goods.powers(item.id), left, top - 100 - words.Height, { size = 16, color = ui.jade, pivot = Pivot.TopLeft })
  end
  show(request)
  return show
end

return { width = WIDTH, height = 152, side = -1, build = build }
