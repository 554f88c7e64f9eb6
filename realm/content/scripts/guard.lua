-- Who strikes the role, and what it does about them while no hand is on the game: it strikes back, goes on with all who are after it,
-- and leaves them when it is badly hurt. Its skills it uses only when the player has left the fights to it.

for _, name in ipairs({ "AnKind", "ArriveActionVo", "HookControl", "Input", "PlayerData", "SchedulePanel", "ThingUtil", "WorldMapUtil" }) do import(name) end

local config = require("tables")

local LOOK = 6 -- steps between two looks around
local HAND = 150 -- steps after a touch for which the player leads
local AWAY, APART = 16, 10 -- units from the nearest lair, and from others, at which nobody comes
local WAYS = 36 -- directions in which such a place is looked for

guard = {}

-- Shares of its life at which the role leaves even those who bite it, and at which it begins no fight until it is well.
local DIRE, HURT, WELL = 0.3, 0.5, 0.9
local CRITICAL = 2 -- times as much as otherwise a blow may take

local biters = {} -- by their ids, those who have struck the role
local led = 0 -- steps for which the player still leads
local presses = 0 -- of mouse and fingers, at the last look
local isTrusted = false -- the player has left the fights to the role
local way -- the last step of the way out of reach
local isSpent, isFinished = false, false

message.hear(80400202, function(blow)
  if blow.attacker_type ~= AnKind.AI_MONSTER then return end
  for _, hit in ipairs(blow.fight_info) do
    if hit.object_id == hero.id then biters[blow.attacker_id] = true end
  end
end)

local function apart(a, x, y) return math.sqrt((a.x - x) ^ 2 + (a.y - y) ^ 2) end

-- Those who have struck the role and are still near, the nearest first.
function guard.biters()
  local found, at = {}, GlobalVar.player.currentPoint
  for id in pairs(biters) do
    local thing = ThingUtil.instance:getThingById(id)
    local far = thing and not thing.data.isDead and apart(at, thing.currentPoint.x, thing.currentPoint.y)
    if far and far <= HookControl.MONSTER_RANGE then found[#found + 1] = { thing = thing, far = far } else biters[id] = nil end
  end
  table.sort(found, function(a, b) return a.far < b.far end)
  return found
end

-- The share of its life that the next blow may take.
local function threat(foes)
  local monsters, worst = ConfigManager.getInstance():getMiniJson("entry_monster"), 0
  for _, foe in ipairs(foes) do worst = math.max(worst, LuaUtil.getInt(monsters, foe.thing.data.cid .. ".slam")) end
  return CRITICAL * worst / 100
end

-- Whether the role has to get well before it fights on; the answer stays the same until it is.
function guard.isSpent()
  local life, foes = hero.hp / hero.maxHp, guard.biters()
  isSpent = life < (#foes > 0 and math.max(DIRE, threat(foes)) or isSpent and WELL or HURT)
  return isSpent
end

function guard.strike(thing)
  isFinished = false
  HookControl.Instance.IsPlain = not isTrusted
  HookControl.Instance:setCurTarget(thing.data.roleId)
  HookControl.Instance:Start(HookControl.SinglePass)
end

local function lairs() return config("scene")[PlayerData.getInstance().data.scene_id].monster or {} end

local function nearestLair(at)
  local found, least = nil, AWAY
  for _, lair in pairs(lairs()) do
    local far = apart(at, lair.posX, lair.posY)
    if far < least then found, least = lair, far end
  end
  return found
end

local function isLonely(goal, left)
  for _, lair in pairs(lairs()) do
    if lair ~= left and apart(goal, lair.posX, lair.posY) < APART then return false end
  end
  return true
end

local function lengthOf(points)
  local length = 0
  for i = 2, #points do length = length + apart(points[i], points[i - 1].x, points[i - 1].y) end
  return length
end

local function wayTo(goal) return LuaUtil.createLuaTable(WorldMapUtil.getPath(GlobalVar.player.currentPoint, goal)) end

-- Places out of reach of those who live in a lair.
local function havensOf(lair)
  local found = {}
  for i = 1, WAYS do
    local angle = 2 * math.pi * i / WAYS
    local points = wayTo(Vector2(lair.posX + (AWAY + 1) * math.cos(angle), lair.posY + (AWAY + 1) * math.sin(angle)))
    local stop = points[#points] -- where there is no floor the way ends beside it
    if stop and apart(stop, lair.posX, lair.posY) > AWAY and isLonely(stop, lair) then found[#found + 1] = stop end
  end
  return found
end

local havens = {} -- by their lairs

local function refuge(lair)
  if not havens[lair] or #havens[lair] == 0 then havens[lair] = havensOf(lair) end
  local nearest, least = nil, math.huge
  for _, haven in ipairs(havens[lair]) do
    local points = wayTo(haven)
    local length = lengthOf(points)
    if #points > 0 and length < least then nearest, least = haven, length end
  end
  return nearest
end

-- Has the role leave; false when nobody can reach it, or it can't get away.
function guard.leave()
  local player = GlobalVar.player
  if way and player.isMove and player.ActionVo == way then return true end
  local lair = nearestLair(player.currentPoint)
  local goal = lair and refuge(lair)
  if not goal then return false end
  player.fightControl:cancelFight(true)
  way = ArriveActionVo()
  player:moveTo(goal, way)
  if not player.isMove then return false end -- somebody has thrown or stunned it
  biters = {} -- it turns only on those who follow it
  return true
end

-- The player leads, and chooses the skills.
function guard.wait()
  led, isTrusted, isFinished = HAND, false, false
  HookControl.Instance.IsPlain = true
end

-- The player has the role fight for what is to be done, skills and all, until the next time that it is led.
function guard.trust() led, isTrusted = 0, true end

-- What the role was to do here is done: whoever still comes isn't worth a fight.
function guard.finish() isFinished = isTrusted end

answers.onMapClick = guard.wait

-- Whatever the role does, by itself or not, ends: the player wants something else now.
function guard.release()
  local player = GlobalVar.player
  HookControl.Instance:Stop(true)
  player.fightControl:cancelFight(false)
  player:cancelCollect()
  PlayerData.getInstance().lastSelectedId = 0 -- what it has just let go of counts again
end

-- Whether the role is at something.
function guard.isBusy()
  local player = GlobalVar.player
  return player.isMove or player.ShiftBe or player.fightControl.isFighting or SchedulePanel.instance or HookControl.Instance.FightHook
end

-- Windows count, too.
local function isTouched()
  local before = presses
  presses = Input.Presses
  return presses ~= before or #Input.Touches > 0
end

local timer
local function look()
  led = isTouched() and not isTrusted and HAND or math.max(0, led - LOOK)
  local player, hook = GlobalVar.player, HookControl.Instance
  if led > 0 or not player or player.data.isDead or GlobalVar.isMapLoading or not GlobalVar.canAttack or GlobalVar.hooking then return end
  local foes = guard.biters()
  if #foes == 0 then return end
  isFinished = isFinished and not tasks.prey()
  if (isFinished or guard.isSpent()) and (hook.FightHook or not player.isMove) then
    hook:Stop(true)
    if guard.leave() then return end
  end
  if not guard.isBusy() then guard.strike(foes[1].thing) end
end

table.insert(beginnings, function()
  if timer then LuaUtil.removeFrameTimer(timer) end
  timer = LuaUtil.addFrameTimer("guard", LOOK, 0, look)
end)

table.insert(endings, function() biters, led, way, isTrusted, isSpent, isFinished = {}, 0, nil, false, false, false end)

return guard
