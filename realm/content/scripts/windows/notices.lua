-- The board by the landing stage: what the people of the town have to say, and where it is. A notice leads there.

import("WorldMapUtil")

local config = require("tables")

local WIDTH, HEIGHT = 592, 432
local PAPER, GAP = 100, 8

-- A person to talk to, among the kinds of targets.
local PERSON = 257

local function go(notice)
  windows.close("task")
  WorldMapUtil.forceMoveTo(notice.scene, notice.x, notice.y, notice.person or 0, notice.person and PERSON or 0)
end

local function paper(parent, notice, y)
  local sheet = ui.picture(parent, "dikuang2", WIDTH / 2, y, WIDTH, PAPER)
  local left = 24 - WIDTH / 2
  ui.text(sheet.Node, notice.title, left, 26, { size = 20, color = ui.ink, pivot = Pivot.Left })
  ui.text(sheet.Node, notice.text, left, 8, { size = 16, color = ui.brown, pivot = Pivot.TopLeft, width = WIDTH - 184 })
  local button = ui.button(sheet.Node, "前往", WIDTH / 2 - 72, 0, 96, function() go(notice) end)
  ui.draggable(sheet.Node)
  ui.draggable(button.Node)
  WidgetBounds.FitCollider(sheet.Node)
end

local function build(body)
  local list = ui.scroll(body, -WIDTH / 2, 176, WIDTH, HEIGHT)
  for i, notice in ipairs(config("board")) do paper(list.node, notice, -(i - 0.5) * (PAPER + GAP)) end
  list.refresh()
end

return { title = "告示", width = 656, height = 560, build = build }
