-- The role fights and gathers by itself. For the task at hand it stays where those live whom the task counts, or where that grows,
-- and strikes back at others when they attack it; once the task is done and nothing is left lying about it goes out of reach and ends.
-- Without one it goes round the map, and says where the task waits. Wherever it is hurt it steps back, and comes again when it is well.

for _, name in ipairs({ "AnKind", "HookControl", "OperateAlert", "PlayerData", "ThingUtil", "WorldMapUtil" }) do import(name) end

local config = require("tables")

local LOOK = 10 -- steps between two looks around
local HOME = 3 -- units from their place at which the role waits for more of them
local AWAY = 16 -- units from there at which it is left in peace
local BORED = 6 -- looks without anything to do
local NOBODY = 262 -- the kind of a walk to a mere place

hunt = {}

local prey, timer -- what counts, and where it lives or grows
local idle = 0

-- The way on which it had sent the role ends with it.
function hunt.stop()
  HookControl.Instance:Stop(true)
  local player = GlobalVar.player
  if not player then return end
  player:clearAction()
  player:stopMove(true, false)
end

local function say(text) OperateAlert.show(text, "shijiandi", OperateAlert.TOP_POS, 3) end

local function remind()
  if tasks.current() then say("這裡沒有差事要辦了，" .. tasks.paint(tasks.goal(), "F0D18A") .. "。") end
end

local function finish()
  if timer then LuaUtil.removeFrameTimer(timer) end
  prey, timer, idle = nil, nil, 0
end

local function isWithin(range, x, y)
  local at = GlobalVar.player.currentPoint
  return (x - at.x) ^ 2 + (y - at.y) ^ 2 <= range ^ 2
end

-- What only gives experience comes again and again: without a task that wants it the role leaves it alone.
local function spare()
  local kinds, plants = {}, ConfigManager.getInstance():getMiniJson("entry_collect")
  for _, bed in ipairs(config("scene")[PlayerData.getInstance().data.scene_id].collect or {}) do
    if LuaUtil.getInt(plants, bed.id .. ".gives") == 0 then kinds[#kinds + 1] = bed.id end
  end
  HookControl.Instance:Spare(table.concat(kinds, ","))
end

local function isNear(kinds)
  return HookControl.Instance:findNearestThing({ AnKind.MONSTER }, true, HookControl.MONSTER_RANGE, kinds, true, true) ~= nil
end

local function go(x, y) WorldMapUtil.forceMoveTo(PlayerData.getInstance().data.scene_id, x, y, 0, NOBODY) end

-- From one bed to the next, past who lives there and lets it.
local function gather(kinds)
  if GlobalVar.player.isMove or isNear(kinds) then return end
  local bed = table.remove(prey.beds, 1)
  prey.beds[#prey.beds + 1] = bed
  go(bed.posX, bed.posY)
end

-- Where those live who count it waits for them.
local function stay(kinds, isBitten)
  local player = GlobalVar.player
  -- On its way to their place it turns on whoever bites it.
  if isBitten and player.isMove and not player.ActionVo then return player:stopMove(true, false) end
  if not player.isMove and not isWithin(HOME, prey.x, prey.y) and not isNear(kinds) then go(prey.x, prey.y) end
end

-- Not every map has something for it.
local function wander()
  idle = (guard.isBusy() or #ThingUtil.instance.dropItemIDList > 0 or isNear()) and 0 or idle + 1
  if idle < BORED then return end
  say("這裡沒有可打的，也沒有可採的。")
  hunt.stop()
end

-- Has only those count who are wanted, and those who bite.
local function choose(biters, isWanted)
  if not prey.kind then return spare() end
  local kinds = isWanted and { prey.bed or prey.kind } or {}
  for _, foe in ipairs(biters) do kinds[#kinds + 1] = foe.thing.data.cid end
  HookControl.Instance:setMonsterTarget(table.concat(kinds, ","))
  return kinds
end

local function look()
  if not GlobalVar.player or GlobalVar.isMapLoading or not GlobalVar.canAttack then return end
  local hook, biters = HookControl.Instance, guard.biters()
  local isBitten, isWanted = #biters > 0, not prey.kind or tasks.prey() == prey.kind
  local isDone, isThere = not isWanted and #ThingUtil.instance.dropItemIDList == 0, prey.x and isWithin(AWAY, prey.x, prey.y)
  if isDone and not isThere and not isBitten then
    remind()
    return hunt.stop()
  end
  hook.Rests = (isDone and isThere or guard.isSpent()) and (guard.leave() or not isBitten)
  if hook.Rests then return end
  local kinds = choose(biters, isWanted)
  if not prey.kind then wander() elseif prey.x then stay(kinds, isBitten) else gather(kinds) end
end

MsgUtil.addEventListener("HOOK_STATE_CHANGE", function()
  if not GlobalVar.hooking then return finish() end
  if timer then return end
  guard.trust()
  local kind, x, y = tasks.prey()
  local beds = kind and not x and tasks.beds() or {}
  prey = (x or #beds > 0) and { kind = kind, x = x, y = y, beds = beds, bed = beds[1] and beds[1].id } or {}
  timer = LuaUtil.addFrameTimer("hunt", LOOK, 0, look)
  if prey.kind then HookControl.Instance:clearHookPoint() else remind() end
  choose({}, true)
end)

table.insert(endings, finish)
