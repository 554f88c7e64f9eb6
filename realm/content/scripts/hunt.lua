-- The role fights and gathers by itself for the task at hand: it stays where those live whom the task counts, or where that grows,
-- strikes back at others when they attack it, steps back when it is hurt, and once the task is done and nothing is left lying about
-- it goes out of reach and ends.

import("AnKind") import("HookControl") import("PlayerData") import("ThingUtil") import("WorldMapUtil")

local config = require("tables")

local LOOK = 10 -- steps between two looks around
local HOME = 3 -- units from their place at which the role waits for more of them
local AWAY = 16 -- units from there at which it is left in peace
local HURT, WELL = 0.5, 0.9 -- shares of its life at which it leaves and comes back
local DIRE = 0.3 -- the share at which it leaves even those who bite it
local NOBODY = 262 -- the kind of a walk to a mere place

hunt = {}

local prey, timer -- what counts, and where it lives or grows
local biters = {} -- by their ids, those who have struck the role
local isResting = false

-- The way on which it had sent the role ends with it.
function hunt.stop()
  HookControl.Instance:Stop(true)
  local player = GlobalVar.player
  if not player then return end
  player:clearAction()
  player:stopMove(true, false)
end

local function finish()
  if timer then LuaUtil.removeFrameTimer(timer) end
  prey, timer, biters, isResting = nil, nil, {}, false
end

message.hear(80400202, function(blow)
  if not prey or blow.attacker_type ~= AnKind.AI_MONSTER then return end
  for _, hit in ipairs(blow.fight_info) do
    if hit.object_id == hero.id then biters[blow.attacker_id] = true end
  end
end)

local function isWithin(range, x, y)
  local at = GlobalVar.player.currentPoint
  return (x - at.x) ^ 2 + (y - at.y) ^ 2 <= range ^ 2
end

-- The kinds to fight: the one that counts, and those that attack the role.
local function foes(wanted)
  local kinds = { wanted }
  for id in pairs(biters) do
    local thing = ThingUtil.instance:getThingById(id)
    local at = thing and not thing.data.isDead and thing.currentPoint
    if at and isWithin(HookControl.MONSTER_RANGE, at.x, at.y) then kinds[#kinds + 1] = thing.data.cid else biters[id] = nil end
  end
  return kinds
end

local function go(x, y) WorldMapUtil.forceMoveTo(PlayerData.getInstance().data.scene_id, x, y, 0, NOBODY) end

-- On the way out it is safer everywhere.
local function rest()
  HookControl.Instance:setMonsterTarget("")
  biters = {} -- it turns only on those who follow it
  local player, isAway = GlobalVar.player, not isWithin(AWAY, prey.x, prey.y)
  if isAway and player.isMove then return player:stopMove(true, false) end
  if isAway or player.isMove then return end
  local _, exit = next(config("scene")[PlayerData.getInstance().data.scene_id].exits)
  if exit then go(exit.x, exit.y) end
end

-- From one bed to the next, past who lives there and lets it.
local function gather()
  local beds, player, hook = prey.beds, GlobalVar.player, HookControl.Instance
  if #beds == 0 then return end
  local kinds = foes(tostring(beds[1].id))
  hook:setMonsterTarget(table.concat(kinds, ","))
  if player.isMove or hook:findNearestThing({ AnKind.MONSTER }, true, HookControl.MONSTER_RANGE, kinds, true, true) then return end
  local bed = table.remove(beds, 1)
  beds[#beds + 1] = bed
  go(bed.posX, bed.posY)
end

-- It steps back between two fights. Where others keep coming it doesn't wait for the last of them; a boss is alone.
local function isSpent(isThere)
  local life = hero.hp / hero.maxHp
  if next(biters) then return isThere and not prey.isBoss and life < DIRE end
  return life < (isResting and WELL or HURT)
end

local function look()
  if not GlobalVar.player or GlobalVar.isMapLoading then return end
  local hook, isWanted = HookControl.Instance, tasks.prey() == prey.kind
  local kinds = prey.x and foes(isWanted and tostring(prey.kind) or nil) or {}
  local isThere = prey.x and isWithin(AWAY, prey.x, prey.y)
  local isDone = not isWanted and #ThingUtil.instance.dropItemIDList == 0
  if isDone and not isThere and #kinds == 0 then return hunt.stop() end
  if not prey.x then return gather() end
  isResting = isDone and isThere or isSpent(isThere)
  if isResting then return rest() end
  hook:setMonsterTarget(table.concat(kinds, ","))
  local player = GlobalVar.player
  -- On its way to their place it turns on whoever bites it.
  if next(biters) and player.isMove and not player.ActionVo then return player:stopMove(true, false) end
  if player.isMove or isWithin(HOME, prey.x, prey.y) then return end
  if hook:findNearestThing({ AnKind.MONSTER }, true, HookControl.MONSTER_RANGE, kinds, true, true) then return end
  go(prey.x, prey.y)
end

MsgUtil.addEventListener("HOOK_STATE_CHANGE", function()
  if not GlobalVar.hooking then return finish() end
  local kind, x, y = tasks.prey()
  if timer or not kind then return end
  local monsters = ConfigManager.getInstance():getMiniJson("entry_monster")
  prey = { kind = kind, x = x, y = y, beds = tasks.beds(), isBoss = LuaUtil.getInt(monsters, kind .. ".life_num") > 1 }
  timer = LuaUtil.addFrameTimer("hunt", LOOK, 0, look)
  if x or #prey.beds > 0 then HookControl.Instance:clearHookPoint() end
  if x then HookControl.Instance:setMonsterTarget(tostring(kind)) end
end)

table.insert(endings, finish)
