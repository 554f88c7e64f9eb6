-- The board by the landing stage: what the people of the town have to say. A tap on a notice leads to where it is about.

import("DragList") import("WorldMapUtil")

local config = require("tables")

local WIDTH, HEIGHT = 560, 412
local PAPER, GAP = 96, 8

-- A person to talk to, among the kinds of targets.
local PERSON = 257

-- A notice on the list: the game makes a table from this for each cell, and gives it a node with the cell's middle.
local notice = {}

function notice:builShowItem()
  local width = WIDTH - 24
  local left = 24 - width / 2
  ui.picture(self.node, "dikuang2", 0, 0, width, PAPER)
  self.title = ui.text(self.node, "", left, 22, { size = 20, color = ui.ink, pivot = Pivot.Left })
  self.text = ui.text(self.node, "", left, 4, { size = 16, color = ui.brown, pivot = Pivot.TopLeft })
  ui.picture(self.node, "task_btn_icon2", width / 2 - 44, 0)
end

function notice:setData(data)
  self.data = data
  self.title.Text, self.text.Text = data.title, data.text
end

function notice:onPlayerSoundClick()
  local to = self.data
  windows.close("task")
  if to.person or to.scene ~= PlayerData.getInstance().data.scene_id then
    WorldMapUtil.forceMoveTo(to.scene, to.x, to.y, to.person or 0, to.person and PERSON or 0)
  else
    GlobalVar.gameWorld:moveTo(to.x, to.y)
  end
end

local function build(body)
  local cell = PAPER + GAP
  -- Seen from the middle of the first cell, where the list has its own place.
  local list = DragList(body, Vector4(0, (PAPER - HEIGHT) / 2, WIDTH - 24, HEIGHT), DragList.Horizontal, "notices")
  list:setCellByLua("notice", notice, cell, WIDTH - 24, 1, 4)
  list:setLocation(-12, (HEIGHT - PAPER) / 2)
  list:setBarLocation(WIDTH / 2 - 8, HEIGHT / 2, 0)
  list:setBarVisible(true)
  list.depth = 0 -- the window gives it its own
  list:setLuaArrayData(ui.array(config("board")))
end

return { title = "告示", width = WIDTH, height = HEIGHT, side = -1, build = build }
