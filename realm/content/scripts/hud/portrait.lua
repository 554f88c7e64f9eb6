-- The upper left: who one is, and how one fares. A tap opens the role's window.

return function(corner)
  local plate = ui.picture(corner, "hud_role", 12, -8, nil, nil, Pivot.TopLeft)
  local node = ui.node(plate.Node, "content", 0, 0)

  ui.picture(node, hero.gender == 1 and "head_man" or "head_woman", 48, -48)
  ui.picture(node, "lvl_bg", 82, -78, 32)
  local level = ui.text(node, "", 82, -78, { size = 16, color = ui.gold })
  local name = ui.text(node, "", 106, -28, { size = 18, pivot = Pivot.Left })
  local force = ui.text(node, "", 264, -28, { size = 14, color = ui.gold, pivot = Pivot.Right })

  local life = ui.bar(node, "progressBar_bg2", "progressBar_fg4", 104, -47, 164, 14)
  local experience = ui.bar(node, "progressBar_bg2", "progressBar_fg6", 104, -61, 156, 8)
  local lifeText = ui.text(node, "", 186, -47, { size = 12, outline = true })

  hero.watch(node, function()
    name.Text, level.Text = hero.name, tostring(hero.level)
    force.Text = "戰力 " .. hero.force
    lifeText.Text = hero.hp .. " / " .. hero.maxHp
    life(hero.maxHp > 0 and hero.hp / hero.maxHp or 0)
    experience(hero.progress())
  end)

  ui.press(plate.Node, function() windows.toggle("role") end)
end
