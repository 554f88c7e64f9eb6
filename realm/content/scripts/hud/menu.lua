-- The upper right: where one is, what time it is there and what one owns, and below it the icons that open windows.

import("RedTipsConfig") import("TopRightPanel")

local config = require("tables")

local WIDTH, EDGE, ICON, GAP = 352, 12, 22, 16

-- From the right.
local MONEY = { 102001, 105001 }

local function purse(plate)
  local kinds = {}
  for i, kind in ipairs(MONEY) do
    kinds[i] = { icon = ui.picture(plate, "money_" .. kind, 0, -16, ICON), amount = ui.text(plate, "", 0, -16, { size = 16, pivot = Pivot.Right }) }
  end
  hero.watch(plate, function()
    local x = -EDGE
    for i, kind in ipairs(MONEY) do
      local money = kinds[i]
      money.amount.Text = kind == 105001 and ui.short(hero.money(kind)) or tostring(hero.money(kind))
      money.amount.Node.LocalPosition = Vector3(x, -16)
      x = x - money.amount.PrintedSize.x - 4 - ICON / 2
      money.icon.Node.LocalPosition = Vector3(x, -16)
      x = x - ICON / 2 - GAP
    end
  end)
end

local function plate(corner)
  local plate = ui.picture(corner, "heidi", -16, -12, WIDTH, 32, Pivot.TopRight)
  local place = ui.text(plate.Node, "", EDGE - WIDTH, -16, { size = 18, pivot = Pivot.Left })
  local clock = ui.text(plate.Node, "", 0, -16, { size = 16, color = ui.gold, pivot = Pivot.Left })

  local function showClock()
    if not plate.Node:Exists() then return end
    clock.Text = os.date("%H:%M")
    clock.Node.LocalPosition = Vector3(2 * EDGE - WIDTH + place.PrintedSize.x, -16)
  end
  local function showPlace()
    if not plate.Node:Exists() then return end
    local map = config("scene")[PlayerData.getInstance().data.scene_id]
    place.Text = map and map.name or ""
    showClock()
  end
  showPlace()
  MsgUtil.addEventListener("MapShowEvent", showPlace)
  LuaUtil.addFrameTimer("hudClock", 30, 0, showClock)
  purse(plate.Node)
end

-- The icons are the game's; which of them have something new is told by their dots.
local function icons(corner)
  local node = ui.node(corner, "icons", 68, -112)
  node.LocalScale = Vector3(0.85, 0.85, 1)
  local panel, dots = TopRightPanel(node), {}

  local function showDot(name)
    if dots[name] and node:Exists() then panel:onShowheidRedDot(dots[name], RedTipsConfig.getInstance():getState(name) > 0) end
  end
  for id, icon in pairs(config("topRightIcon")) do
    dots[icon.fun_str] = id
    showDot(icon.fun_str)
  end
  MsgUtil.addEventListener("TopRightDotUpdate", showDot)

  local function refresh()
    if node:Exists() then panel:updateIcon() end
  end
  MsgUtil.addEventListener("lvlUp", refresh)
  MsgUtil.addEventListener("MapShowEvent", refresh)
end

return function(corner)
  plate(corner)
  icons(corner)
end
