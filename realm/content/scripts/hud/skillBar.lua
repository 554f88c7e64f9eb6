-- The lower right: the role's skills, the plain blow in the corner and the others in an arc around it. They can't be used
-- yet; a tap tells what a skill is about.

local X, Y, FIRST, OTHERS = -80, 80, 96, 68

-- The arc: its radius, and the degrees of its first place and between two. The last skill lies outside of it.
local RADIUS, START, STEP, OUTER = 124, 192, -39, 206

-- Steps of a thirtieth of a second for which the words stay.
local TIME_TO_READ = 90

local NOT_YET = 102913

local dim = Vector4(0.6, 0.58, 0.56, 1)

local function place(number)
  if number == 1 then return X, Y, FIRST end
  local radius = number < 6 and RADIUS or OUTER
  local angle = math.rad(START + (number < 6 and number - 2 or 1.5) * STEP)
  return X + radius * math.cos(angle), Y + radius * math.sin(angle), OTHERS
end

-- A plate for a few words; the function it gives shows some.
local function tip(corner)
  local plate = ui.picture(corner, "bg_002_chat", -16, 336, 344, 84, Pivot.BottomRight)
  local name = ui.text(plate.Node, "", -328, 60, { color = ui.gold, pivot = Pivot.Left })
  ui.text(plate.Node, LanUtil.getValue(NOT_YET), -16, 60, { size = 16, color = ui.faint, pivot = Pivot.Right })
  local words = ui.text(plate.Node, "", -328, 42, { size = 16, pivot = Pivot.TopLeft, width = 312 })
  plate.Node.Active = false
  local timer
  return function(title, text)
    name.Text, words.Text, plate.Node.Active = title, text, true
    if timer then LuaUtil.removeFrameTimer(timer) end
    timer = LuaUtil.addFrameTimer("skillTip", TIME_TO_READ, 1, function() plate.Node.Active = false end)
  end
end

return function(corner)
  local node = ui.node(corner, "skills", 0, 0)
  local tell, shown = tip(corner), nil

  hero.watch(node, function()
    local skills, count = hero.skills()
    if shown == count then return end
    shown = count
    ui.clear(node)
    for number, skill in pairs(skills) do
      local x, y, size = place(number)
      local slot = ui.picture(node, "skill_bg", x, y, size)
      ui.picture(slot.Node, skill.skill_icon, 0, 0, size - 8).Color = dim
      ui.press(slot.Node, function() tell(skill.name, skill.des) end)
    end
  end)
end
