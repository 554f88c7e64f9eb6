-- What things are good for, from which level on, and for whom.

import("PlayerData")

local config = require("tables")

goods = {}

-- Columns of a thing's row, the texts that name them, and their units. Only life counts in points.
local powers = {
  { "attack", 1002, "%" }, { "defence", 1003, "%" }, { "health", 1001, "" }, { "hit", 1005, "%" }, { "dodge", 1006, "%" }, { "crit", 1007, "%" },
}

local people = { "燈俠", "花伶" }

-- What no table knows is good for nothing.
local function row(id) return config("entry_item")[tonumber(id)] or {} end

function goods.isKnown(id) return row(id).name ~= nil end
function goods.name(id) return row(id).name or "沒人認得的東西" end

-- What it is, in a few words.
function goods.about(id)
  local descriptions = ConfigManager.getInstance():getMiniJson("entry_descript")
  return LuaUtil.getString(descriptions, id .. ".descript") or row(id).type_name or ""
end

-- From 0 to 6; any other number counts as 0.
function goods.quality(number) return number >= 0 and number <= 6 and number or 0 end

local function heals(item) return (item.effect or 0) ~= 0 end

-- What it does for whoever wears or eats it; an empty text for what does neither.
function goods.powers(id)
  local item, texts = row(id), {}
  if heals(item) then return ("恢復%s %d"):format(LanUtil.getValue(1001), item.propert1) end
  for _, power in ipairs(powers) do
    local value = item[power[1]]
    if value then texts[#texts + 1] = ("%s +%d%s"):format(LanUtil.getValue(power[2]), value, power[3]) end
  end
  return table.concat(texts, "　")
end

-- Who can use it, for those things that not everybody can.
function goods.users(id)
  local item, texts = row(id), {}
  if (item.need_level or 1) > 1 then texts[#texts + 1] = item.need_level .. "級可用" end
  texts[#texts + 1] = people[item.need_career]
  return table.concat(texts, "　")
end

-- Why the role can't wear it; nil if it can.
function goods.misfit(id)
  local item = row(id)
  if people[item.need_career] and item.need_career ~= hero.gender then return ("這是給%s用的"):format(people[item.need_career]) end
  if (item.need_level or 1) > hero.level then return ("升到%d級才能用"):format(item.need_level) end
end

-- Why it would do nothing now; nil if it would.
function goods.obstacle(id)
  return goods.misfit(id) or heals(row(id)) and hero.hp >= hero.maxHp and "氣血是滿的，先留著吧"
    or row(id).leads_to == PlayerData.getInstance().data.scene_id and "你已經在鎮上了，先留著吧" or nil
end

return goods
