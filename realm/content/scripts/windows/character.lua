-- Who the role is: how it looks, its powers, its money. The player may turn it.

import("DataUtils") import("ModelPlayer") import("UrlManager")

local WIDTH, HEIGHT, ROW = 488, 424, 36
local LIST, RIM = 240, 8 -- the width of the list, on the right, and of the picture's frame

-- How large a person is before the window's camera, and how far its feet are below the middle.
local SIZE, FEET = 242, 265

-- The names of attributes are texts, from this id up. The first attribute is the most life, which stands beside the life.
local NAMES, FIRST, LAST = 1000, 2, 13

local MONEY = { { "銅錢", 105001 }, { "靈玉", 102001 }, { "綁定靈玉", 103001 }, { "榮譽", 104001 } }

local function rows()
  local list = { { "戰力", hero.force }, { "氣血", hero.hp .. " / " .. hero.maxHp } }
  for type = FIRST, LAST do
    local value = hero.attribute(type)
    if value > 0 then list[#list + 1] = { LanUtil.getValue(NAMES + type), ("+%d%%"):format(value) } end
  end
  for _, money in ipairs(MONEY) do
    list[#list + 1] = { money[1], DataUtils.ToMoneyForm(hero.money(money[2])) }
  end
  return list
end

-- The role, which the player may turn. The function it gives dresses it anew if it wears something else.
local function portrait(body, x, y)
  local model, look, worn = ModelPlayer(), hero.portrait()
  local width, height = WIDTH - LIST - 12, HEIGHT
  ui.picture(body, "dikuang5", x, y, width, height)
  width, height = width - 2 * RIM, height - 2 * RIM

  -- What is broader than the picture, such as wings, ends at its frame.
  local panel = ui.node(body, "portrait", x, y):Add(Panel)
  panel.QueueMode = PanelQueue.StartAt
  panel.IsClipping, panel.ClipRegion = true, Vector4(0, 0, width, height)
  UICreate.createSimpleBg(panel.Node, UrlManager.GetImagesPath("roleWindow/figure.jpg"), 0, 0, width, height)
  model:init(panel.Node, Vector3(0, 0, 0), Vector3(0, 180, 0), look, nil, SIZE, 1)
  model:setPosition(0, -FEET, 0)
  model:setRotEnable(true, 0, 0)
  return function()
    local next, wears = hero.portrait()
    if wears == worn or not model.FinishLoad then return end
    worn = wears
    model:updateBody(next)
  end
end

local function build(body)
  local top, left = HEIGHT / 2, WIDTH / 2 - LIST
  local dress = portrait(body, (left - WIDTH / 2) / 2 - 6, 0)
  local name = ui.text(body, hero.name, left, top - 16, { size = 24, pivot = Pivot.Left })
  local level = ui.text(body, "", left, top - 46, { color = ui.faint, pivot = Pivot.Left })
  local experience = ui.bar(body, "progressBar_bg2", "progressBar_fg6", left, top - 74, LIST, 16)
  local share = ui.text(body, "", left + LIST / 2, top - 74, { size = 14, outline = true })

  local paper = ui.picture(body, "dikuang2", left + LIST / 2, -50, LIST, HEIGHT - 100)
  local list = ui.node(paper.Node, "rows", 0, 0)

  hero.watch(body, function()
    dress()
    name.Text = hero.name
    level.Text = ("%d級　%s"):format(hero.level, hero.gender == 1 and "燈俠" or "花伶")
    experience(hero.progress())
    share.Text = math.floor(hero.progress() * 100) .. "%"

    ui.clear(list)
    local all = rows()
    local step = math.min(ROW, (HEIGHT - 132) / #all) -- all that a role may have still fits
    for i, row in ipairs(all) do
      local y = HEIGHT / 2 - 66 - (i - 0.5) * step
      ui.text(list, row[1], 20 - LIST / 2, y, { color = ui.brown, pivot = Pivot.Left })
      ui.text(list, tostring(row[2]), LIST / 2 - 20, y, { color = ui.ink, pivot = Pivot.Right })
    end
  end)
end

return { title = "人物", width = WIDTH, height = HEIGHT, side = -1, build = build }
