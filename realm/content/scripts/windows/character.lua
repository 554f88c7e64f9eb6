-- Who the role is: its picture, its powers, its money.

local WIDTH = 416

-- The names of attributes are texts, from this id up.
local NAMES = 1000

local function row(parent, caption, value, y)
  ui.text(parent, caption, 16 - WIDTH / 2, y, { size = 18, color = ui.brown, pivot = Pivot.Left })
  return ui.text(parent, value or "", WIDTH / 2 - 16, y, { size = 18, color = ui.ink, pivot = Pivot.Right })
end

local function build(body)
  ui.picture(body, "head_kuang", -152, 150, 108)
  ui.picture(body, hero.gender == 1 and "head_man" or "head_woman", -152, 150, 90)
  local name = ui.text(body, "", -80, 176, { size = 24, pivot = Pivot.Left })
  local level = ui.text(body, "", -80, 146, { size = 18, color = ui.faint, pivot = Pivot.Left })
  local experience = ui.bar(body, "progressBar_bg2", "progressBar_fg6", -80, 118, 288, 16)
  local share = ui.text(body, "", 64, 118, { size = 12, outline = true })

  local paper = ui.picture(body, "dikuang2", 0, -74, WIDTH, 320)
  local list = ui.node(paper.Node, "attributes", 0, 0)

  hero.watch(body, function()
    name.Text = hero.name
    level.Text = ("%d級　%s"):format(hero.level, hero.gender == 1 and "刀客" or "符師")
    experience(hero.progress())
    share.Text = ("%d%%"):format(math.floor(hero.progress() * 100))

    ui.clear(list)
    local lines = { { "戰力", hero.force }, { "氣血", hero.hp .. " / " .. hero.maxHp } }
    for type, value in pairs(hero.attributes) do
      if type ~= 1 then lines[#lines + 1] = { LanUtil.getValue(NAMES + type), value } end
    end
    lines[#lines + 1] = { "銅錢", hero.money.copper or 0 }
    lines[#lines + 1] = { "靈玉", hero.money.diamond or 0 }
    lines[#lines + 1] = { "榮譽", hero.money.honor or 0 }
    for i, line in ipairs(lines) do row(list, line[1], tostring(line[2]), 168 - i * 36) end
  end)
end

return { title = "角色", width = 480, height = 560, x = -256, build = build }
