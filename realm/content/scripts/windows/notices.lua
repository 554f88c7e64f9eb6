-- The board by the landing stage: what the people of the town have to say. A tap on a notice leads to where it is about.

import("WorldMapUtil")

local config = require("tables")

local WIDTH, HEIGHT = 560, 424
local PAPER, GAP = 96, 8

-- A person to talk to, among the kinds of targets.
local PERSON = 257

local function go(notice)
  windows.close("task")
  WorldMapUtil.forceMoveTo(notice.scene, notice.x, notice.y, notice.person or 0, notice.person and PERSON or 0)
end

local function paper(parent, notice, y)
  local width = WIDTH - 16
  local sheet = ui.picture(parent, "dikuang2", width / 2, y, width, PAPER)
  local left = 24 - width / 2
  ui.text(sheet.Node, notice.title, left, 24, { size = 20, color = ui.ink, pivot = Pivot.Left })
  ui.text(sheet.Node, notice.text, left, 6, { size = 16, color = ui.brown, pivot = Pivot.TopLeft, width = width - 128 })
  ui.picture(sheet.Node, "task_btn_icon2", width / 2 - 44, 0)
  ui.press(sheet.Node, function() go(notice) end)
  ui.draggable(sheet.Node)
end

local function build(body)
  local list = ui.scroll(body, -WIDTH / 2, HEIGHT / 2, WIDTH - 16, HEIGHT)
  for i, notice in ipairs(config("board")) do paper(list.node, notice, PAPER / 2 - i * PAPER - (i - 1) * GAP) end
  list.refresh()
end

return { title = "告示", width = WIDTH, height = HEIGHT, build = build }
