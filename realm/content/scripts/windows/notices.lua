-- The task at hand, and below it the board by the landing stage: what the people of the town have to say. A tap on either leads to
-- where it is about.

import("DragList") import("WorldMapUtil")

local config = require("tables")

local WIDTH, HEIGHT = 504, 308
local TASK = 116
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
  guard.release()
  if to.foe then return tasks.seek(to.foe) end
  if to.person or to.scene ~= PlayerData.getInstance().data.scene_id then
    WorldMapUtil.forceMoveTo(to.scene, to.x, to.y, to.person or 0, to.person and PERSON or 0)
  else
    GlobalVar.gameWorld:moveTo(to.x, to.y)
  end
end

-- What is to be done, how, and what it is worth.
local function addTask(body, y)
  local card = ui.picture(body, "dikuang5", -12, y, WIDTH - 24, TASK)
  local left = 36 - WIDTH / 2
  local name = ui.text(card.Node, "", left, 34, { size = 20, color = ui.gold, pivot = Pivot.Left })
  local goal = ui.text(card.Node, "", left, 6, { size = 18, pivot = Pivot.Left })
  local worth = ui.text(card.Node, "", left, -18, { size = 16, color = ui.faint, pivot = Pivot.TopLeft })
  local go = ui.button(card.Node, "前往", WIDTH / 2 - 84, 20, 104, function()
    windows.close("task")
    tasks.go()
  end)

  tasks.watch(card.Node, function()
    local task, aim, count = tasks.current(), tasks.goal()
    go.Node.Active = task ~= nil
    name.Text = task and "[7EC8B0]" .. task.kind .. "[-]　" .. task.name or "燈都點上了"
    goal.Text = task and tasks.paint(aim, "F0D18A") .. (count and "　" .. count or "") or "四處走走，看看今晚的燈。"
    worth.Text = task and task.worth or ""
  end)
end

-- Some have had their day once a task is done.
local function current()
  local list = {}
  for _, each in ipairs(config("board")) do
    if not each.till or not tasks.isOver(each.till) then list[#list + 1] = each end
  end
  return list
end

local function build(body)
  local cell = PAPER + GAP
  addTask(body, (HEIGHT + GAP) / 2)
  -- Seen from the middle of the first cell, where the list has its own place.
  local list = DragList(body, Vector4(0, (PAPER - HEIGHT) / 2, WIDTH - 24, HEIGHT), DragList.Horizontal, "notices")
  list:setCellByLua("notice", notice, cell, WIDTH - 24, 1, 3)
  list:setLocation(-12, (HEIGHT - PAPER - TASK - GAP) / 2)
  list:setBarLocation(WIDTH / 2 - 8, (HEIGHT - TASK - GAP) / 2, 0)
  list:setBarVisible(true)
  list.depth = 0 -- the window gives it its own
  list:setLuaArrayData(ui.array(current()))
end

return { title = "告示", width = WIDTH, height = HEIGHT + TASK + GAP, side = -1, build = build }
