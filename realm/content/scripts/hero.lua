-- The player's own role, as the interface shows it. It starts from the record with which the role entered and follows the
-- server's messages. hero.watch(node, show) calls show now and after each change.

import("PlayerData")

local changes = require("changes")
local config = require("tables")

hero = { name = "", level = 1, exp = 0, hp = 0, maxHp = 0, force = 0, attributes = {}, money = {}, skills = {} }

local tell, watch = changes()
hero.watch = watch

local MAX_HP = 1 -- among the attributes

function hero.enter()
  local data = PlayerData.getInstance().data
  hero.id, hero.name, hero.level, hero.exp, hero.gender = data.roleId, data.nickname, data.lvl, data.exp, data.gender
  hero.hp, hero.maxHp, hero.force = data.hp, data.maxHp, data.force
  tell()
end

-- How far the role is on the way to its next level, from 0 to 1.
function hero.progress()
  local levels = config("entry_exp") or {}
  local next, before = levels[hero.level], levels[hero.level - 1]
  if not next then return 1 end
  return (hero.exp - (before and before.total_exp or 0)) / next.exp
end

local function hear(id, take)
  message.hear(id, function(news)
    take(news)
    tell()
  end)
end

hear(81407001, function(news)
  local property = news.player_property
  hero.hp, hero.force, hero.attributes = property.blood, property.force, {}
  for _, attribute in ipairs(property.attrs) do hero.attributes[attribute.type] = attribute.value end
  hero.maxHp = hero.attributes[MAX_HP] or hero.maxHp
end)

hear(80400110, function(news)
  if news.id == hero.id then hero.hp, hero.maxHp = news.blood, news.max_blood end
end)

hear(81407010, function(news)
  if news.player_id == hero.id then hero.level = news.level end
end)

hear(81407003, function(news) hero.exp = news.exp end)
hear(81407000, function(news) hero.money = news end)
hear(81407002, function(news) hero.skills = news.skill_list end)

return hero
