-- The lower right: the role's skills, the plain blow in the corner and the others in an arc around it.

-- Places by the skill's own column "place".
local places = {
  { -76, 76, 92 }, { -196, 52, 68 }, { -178, 128, 68 }, { -120, 182, 68 }, { -44, 196, 68 },
}

return function(corner)
  local node = ui.node(corner, "skills", 0, 0)
  local shown

  hero.watch(node, function()
    if shown == hero.skills then return end
    shown = hero.skills
    ui.clear(node)
    local rows = ConfigManager.getInstance():getMiniJson("entry_skill")
    for _, skill in ipairs(hero.skills) do
      local place = places[LuaUtil.getInt(rows, skill.skill_gid .. ".place")]
      if place then
        local x, y, size = place[1], place[2], place[3]
        ui.picture(node, "skill_bg", x, y, size)
        ui.picture(node, LuaUtil.getString(rows, skill.skill_gid .. ".pic_path"), x, y, size - 8)
      end
    end
  end)
end
