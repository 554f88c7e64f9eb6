-- Who the role is: its picture, its powers, its money.

local WIDTH, HEIGHT, ROW = 416, 424, 36

-- The names of attributes are texts, from this id up. The first attribute is the most life, which stands beside the life.
local NAMES, FIRST, LAST = 1000, 2, 12

local MONEY = { { "銅錢", 105001 }, { "靈玉", 102001 }, { "綁定靈玉", 103001 }, { "榮譽", 104001 } }

local function rows()
  local list = { { "戰力", hero.force }, { "氣血", hero.hp .. " / " .. hero.maxHp } }
  for type = FIRST, LAST do
    local value = hero.attribute(type)
    if value > 0 then list[#list + 1] = { LanUtil.getValue(NAMES + type), value } end
  end
  for _, money in ipairs(MONEY) do
    list[#list + 1] = { money[1], hero.money(money[2]) }
  end
  return list
end

local function build(body)
  local top, left = HEIGHT / 2, -WIDTH / 2
  ui.picture(body, "head_kuang", left + 52, top - 52, 104)
  ui.head(body, hero.id, hero.gender, hero.picture, left + 52, top - 52, 88)
  local name = ui.text(body, hero.name, left + 120, top - 24, { size = 24, pivot = Pivot.Left })
  local level = ui.text(body, "", left + 120, top - 54, { color = ui.faint, pivot = Pivot.Left })
  local experience = ui.bar(body, "progressBar_bg2", "progressBar_fg6", left + 120, top - 82, WIDTH - 120, 16)
  local share = ui.text(body, "", 60, top - 82, { size = 12, outline = true })

  local paper = ui.picture(body, "dikuang2", 0, -60, WIDTH, HEIGHT - 120)
  local list = ui.node(paper.Node, "rows", 0, 0)

  hero.watch(body, function()
    name.Text = hero.name
    level.Text = ("%d級　%s"):format(hero.level, hero.gender == 1 and "刀客" or "符師")
    experience(hero.progress())
    share.Text = math.floor(hero.progress() * 100) .. "%"

    ui.clear(list)
    for i, row in ipairs(rows()) do
      local y = HEIGHT / 2 - 56 - i * ROW
      ui.text(list, row[1], left + 24, y, { color = ui.brown, pivot = Pivot.Left })
      ui.text(list, tostring(row[2]), -left - 24, y, { color = ui.ink, pivot = Pivot.Right })
    end
  end)
end

return { title = "角色", width = WIDTH, height = HEIGHT, side = -1, build = build }
