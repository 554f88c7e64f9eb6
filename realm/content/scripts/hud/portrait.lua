-- The upper left: who one is, and how one fares. A tap opens the role's window.

import("MyUISettings") import("PlayerPanel")

-- Buffs stand below the plate, six of them at most.
local BUFFS, GAP = 6, 36

-- What the server has laid on the role.
local function buffs(parent)
  local signs = {}
  for i = 1, BUFFS do
    local disc = ui.picture(parent, "skill_bg", 120 + GAP * (i - 1), -88, 30)
    signs[i] = { disc = disc.Node, icon = UICreate.createUISprite(disc.Node, "3101", 0, 0, nil, MyUISettings.atlas3) }
    signs[i].icon:SetSize(26, 26)
  end

  local function show()
    if not parent:Exists() then return end
    for i, sign in ipairs(signs) do
      local buff = PlayerData.getInstance().data:getShownBuff(i - 1)
      sign.disc.Active = buff ~= nil
      if buff then sign.icon.SpriteName = buff.sid end
    end
  end
  show()
  MsgUtil.addEventListener("updatBuffData", show)
end

hero.picture = 0

return function(corner)
  local panel = PlayerPanel(corner)
  local plate = ui.picture(panel:getContent(), "hud_role", 16, -12, nil, nil, Pivot.TopLeft)
  local node = ui.node(plate.Node, "content", 0, 0)

  panel.headImage = ui.head(node, hero.id, hero.gender, hero.picture, 48, -48, 84)
  ui.picture(node, "lvl_bg", 82, -78, 32)
  local level = ui.text(node, "", 82, -78, { size = 16, color = ui.gold })
  local name = ui.text(node, "", 106, -30, { size = 18, pivot = Pivot.Left })
  name.Overflow, name.MaxLines = LabelOverflow.ShrinkContent, 1
  name.Width, name.Height = 120, 24
  local force = ui.text(node, "", 308, -30, { size = 16, color = ui.gold, pivot = Pivot.Right })

  local life = ui.bar(node, "progressBar_bg2", "progressBar_fg4", 104, -53, 204, 18)
  local lifeText = ui.text(node, "", 206, -53, { size = 14, outline = true })

  hero.watch(node, function()
    name.Text, level.Text = hero.name, tostring(hero.level)
    force.Text = "戰力 " .. ui.short(hero.force)
    lifeText.Text = hero.hp .. " / " .. hero.maxHp
    life(hero.maxHp > 0 and hero.hp / hero.maxHp or 0)
  end)
  buffs(node)

  -- The picture server has a new one. The others hear of it by its number, and so does the role itself.
  MsgUtil.addEventListener("headIconUpdate", function() message.send(11407016, { picture_id = os.time() }) end)
  message.hear(51407016, function(news)
    if news.id ~= hero.id then return end
    hero.picture = news.picture
    if node:Exists() then panel.headImage:setHeadIconId(tostring(hero.id)) end
  end)

  ui.press(plate.Node, function() windows.toggle("role") end)
end
