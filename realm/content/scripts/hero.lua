-- The player's own role, as the interface shows it: hero.level and the other names below read its record, which the game
-- keeps. hero.watch(node, show) calls show now and after each change.

import("AnKind") import("PlayerData") import("SkillDataCenter") import("UsData")

local changes = require("changes")
local config = require("tables")

local names = {
  id = "roleId", name = "nickname", level = "lvl", exp = "exp", gender = "gender", hp = "hp", maxHp = "maxHp", force = "force",
}

local function record()
  return PlayerData.getInstance().data
end

hero = setmetatable({}, { __index = function(_, key)
  local value = names[key] and record()[names[key]]
  if key == "id" or key == "name" then return value end
  return value and number(value)
end })

local tell, watch = changes()
hero.watch = watch

-- How it looks, as the record of a picture of it: what it wears, and nothing of where it is or what it does. The second value is
-- another text for each dress.
function hero.portrait()
  local role, look, worn, names = record(), UsData(), {}, {}
  look.gender, look.category, look.kind, look.IsUI = role.gender, "roles", AnKind.USER, true
  look.hp, look.maxHp = 1, 1
  for i, piece in ipairs({ "shenbin", "wings", "fashion", "equip_cloth", "ares" }) do
    worn[piece] = role.style and role.style[piece] or 0
    names[i] = worn[piece]
  end
  look:setStyle(worn)
  look:setAresStyle()
  return look, table.concat(names, " ")
end

-- How far the role is on the way to its next level, from 0 to 1.
function hero.progress()
  local levels = config("entry_exp") or {}
  local next, before = levels[hero.level], levels[hero.level - 1]
  if not next then return 1 end
  return math.max(0, math.min(1, (hero.exp - (before and before.total_exp or 0)) / next.exp))
end

-- An attribute by its number; 0 for one that the role hasn't.
function hero.attribute(type)
  return number(record():getProperty(type))
end

-- How much the role has of a kind of money, which is an item's id.
function hero.money(kind)
  return number(record().moneyData:getMoneyNum(kind))
end

-- The skills that the role has learned, by their places on the bar, and the one that it learns next.
function hero.skills()
  local skills, next = {}, nil
  for id in pairs(config("entry_skill_lv")[hero.gender] or {}) do
    local skill = SkillDataCenter.instance:getSkillData(id)
    local isKnown = skill and skill.IsKnown -- any other has no place on the bar
    if isKnown and skill.isOpen then skills[skill.uiIndex] = skill
    elseif isKnown and (not next or skill.need_lvl < next.need_lvl) then next = skill end
  end
  if next then skills[next.uiIndex] = next end
  return skills
end

for _, event in ipairs({ "updateRoleInfo", "updateRoleHp", "ExpUpdate", "lvlUp", "Equip_cloth_Update" }) do
  MsgUtil.addEventListener(event, tell)
end

message.hear(81407002, tell)

return hero
