-- What the people of the town want of the role, as the server tells it: one task at a time, each leading to the next.
-- tasks.watch(node, show) calls show now and after each change.

for _, name in ipairs({
  "AnKind", "ArriveActionVo", "HookControl", "Log", "PlayerData", "TaskConfig", "ThingUtil", "WorldMapUtil",
}) do import(name) end

local changes = require("changes")
local config = require("tables")

-- How far a task has come.
local OPEN, TAKEN, DONE, CLOSED = TaskConfig.ACCEPT, TaskConfig.ACCEPTED, TaskConfig.DELIVER, TaskConfig.UNACCEPT

-- What is to be done, and the kinds of targets that the role can be sent to.
local TALK, KILL = TaskConfig.CONDITION_TALK, TaskConfig.CONDITION_KILL
local PERSON, MONSTER, NOBODY = 257, 261, 262

-- Whoever has to grow first finds enough to do with these.
local PRACTICE = 20013

-- What the line says when nobody wants anything any more.
local FREE, MORE = "燈都點上了，看看{告示}", "澤裡還有好東西，阿木那兒也能找人比試。"

tasks = {}

local now -- { id, state, count }; nil when there is nothing left to do
local told = {} -- the tasks whose hint has been given
local isTold = false -- the server has said how far the role is
local tell, watch = changes()
tasks.watch = watch

local function row() return now and config("entry_task")[now.id] end

-- Taken, and nothing done for it yet.
local function isFresh() return now.state == DONE and row().cond.type == TALK or now.state == TAKEN and now.count == 0 end

-- Whoever takes a task back gives the next.
local function giver()
  for _, task in pairs(config("entry_task")) do
    if task.next == now.id then return task.npc end
  end
end

local function take(news)
  if not config("entry_task")[news.entry_id] then return Log.Warn("there is no task " .. news.entry_id) end
  -- Word of the next one follows at once.
  if news.finish == 0 and config("entry_task")[news.entry_id].next ~= 0 then return end
  now = news.finish ~= 0 and { id = news.entry_id, state = news.finish, count = news.require_count } or nil
  if now and isFresh() and not told[now.id] then
    told[now.id] = true
    chats.note(row().hint)
  end
end

local function changed()
  isTold = true
  ThingUtil.instance:updateNpcTaskState()
  tell()
end

message.hear(51400321, function(news)
  now = nil
  for _, task in ipairs(news.task_list) do take(task) end
  changed()
end)

message.hear(81400323, function(news)
  local hadPrey = tasks.prey() ~= nil
  for _, task in ipairs(news.state_list) do take(task) end
  if hadPrey and not tasks.prey() then guard.finish() end
  changed()
end)

table.insert(endings, function() now, told, isTold = nil, {}, false end)

-- ---- what to do next

-- The person who is waiting for the role; nil while there is something to do elsewhere.
local function person()
  if not now or now.state == CLOSED then return end
  if now.state == OPEN then return giver() end
  if now.state == DONE then return row().npc end
end

local function nameOf(id) return LuaUtil.getString(ConfigManager.getInstance():getMiniJson("entry_npc"), id .. ".name") end

-- One line, with what it is about in braces, and how much of it is done.
function tasks.goal()
  local aim, rest = match.goal()
  if aim then return aim, rest end
  if not now then return isTold and FREE or nil end
  local task = row()
  if now.state == CLOSED then return ("升到{%d級}"):format(task.level) end
  if now.state == OPEN or now.state == DONE and task.cond.type ~= TALK then return ("去找{%s}"):format(nameOf(person())) end
  return task.goal, task.cond.count > 1 and ("%d/%d"):format(now.count, task.cond.count) or nil
end

-- How, until it has begun.
function tasks.hint()
  if not now then return MORE end
  return isFresh() and row().hint or ""
end

-- The braces as colour.
function tasks.paint(text, color) return (text:gsub("{(.-)}", "[" .. color .. "]%1[-]")) end

-- What a task is worth: experience and things, without those for the other sex.
local function worth(award)
  local parts = { "經驗 " .. award.exp }
  for _, item in ipairs(award.items) do
    local thing = config("entry_item")[item[1]]
    if thing and ((thing.need_career or 0) == 0 or thing.need_career == hero.gender) then
      parts[#parts + 1] = item[2] > 1 and thing.name .. " × " .. item[2] or thing.name
    end
  end
  return table.concat(parts, "　")
end

-- The task at hand, for whoever wants to tell all of it.
function tasks.current()
  local task = row()
  return task and { name = task.name, kind = TaskConfig.getTypeName(task.task_type), worth = worth(task.award) }
end

-- Whether the role has taken a task and not yet brought it back, and has done that much of it.
function tasks.isAt(id, count)
  return now ~= nil and now.id == id and (now.state == TAKEN or now.state == DONE) and now.count >= (count or 0)
end

-- Whether a task is behind the role.
function tasks.isOver(id) return not now or now.id > id end

-- ---- the way there

local function findPerson(id)
  for scene, place in pairs(config("scene")) do
    local at = place.npcs and place.npcs[id]
    if at then return scene, at.x, at.y end
  end
end

local function findMonster(id)
  for scene, place in pairs(config("scene")) do
    local at = place.monster and place.monster[id]
    if at then return scene, at.posX, at.posY end
  end
end

-- Whether something grows on a plant, or is it.
local function grows(id, plant)
  return plant == id or LuaUtil.getInt(ConfigManager.getInstance():getMiniJson("entry_collect"), plant .. ".gives") == id
end

-- What something grows on, and where that is: on this map, if it does.
local function findPlant(id)
  local here, found, at = PlayerData.getInstance().data.scene_id, nil, nil
  for scene, place in pairs(config("scene")) do
    for _, bed in ipairs(place.collect or {}) do
      if grows(id, bed.id) then
        if not found or tonumber(scene) == here then found, at = scene, bed end
        break
      end
    end
  end
  return found, at.posX, at.posY, at.id
end

-- Units short of a place at which the role stops: whoever stood on a small thing would hide it.
local BESIDE = 2

-- Foes are to be seen first, between the buttons, but not to bite yet.
local LEAST, SPARE = 4, 1.3

local function sight(kind)
  return math.max(LEAST, SPARE + LuaUtil.getInt(ConfigManager.getInstance():getMiniJson("entry_monster"), kind .. ".sees"))
end

-- Around the place of monsters, what counts as there.
local NEARBY = 12

local LOOK, RECOVERY = 1, 10 -- steps between two looks for foes on the way, and at its wounds

-- What has to be fought or gathered.
local function target() return now.state == CLOSED and { type = KILL, id = PRACTICE } or row().cond end

-- What the role can see to by itself on this map: the kind, and where monsters live that have to be fought.
function tasks.prey()
  if not now or person() then return end
  local aim = target()
  if aim.type ~= KILL then return aim.id end
  local scene, x, y = findMonster(aim.id)
  if tonumber(scene) == PlayerData.getInstance().data.scene_id then return aim.id, x, y end
end

-- The places on this map where something grows that has to be gathered.
function tasks.beds()
  local beds = {}
  if not now or person() or target().type == KILL then return beds end
  for _, bed in ipairs(config("scene")[PlayerData.getInstance().data.scene_id].collect or {}) do
    if grows(target().id, bed.id) then beds[#beds + 1] = bed end
  end
  return beds
end

local function findFoe(kind, range)
  return HookControl.Instance:findNearestThing({ AnKind.MONSTER }, true, range, { tostring(kind) }, true, true)
end

-- Whether the role stands where those live who have to be fought, and all of them are down.
function tasks.isEarly()
  local kind, x, y = tasks.prey()
  local at = x and GlobalVar.player and GlobalVar.player.currentPoint
  return at and (x - at.x) ^ 2 + (y - at.y) ^ 2 < NEARBY ^ 2 and not findFoe(kind, 2 * NEARBY)
end

-- Gives the last step of the way, which the role has for its errand once it is on the map.
local function goNear(scene, x, y)
  local stop, player = ArriveActionVo(), GlobalVar.player
  stop.range = BESIDE
  if tonumber(scene) == PlayerData.getInstance().data.scene_id then
    player:moveTo(Vector2(x, y), stop)
    return stop
  end
  WorldMapUtil.forceMoveTo(scene, x, y, 0, NOBODY)
  local step = player.ActionVo
  while step and step.next do step = step.next end
  if step then step.next = stop end
  return stop
end

local timer -- of what follows a press on the line

local function forget()
  if timer then LuaUtil.removeFrameTimer(timer) end
  timer = nil
end

table.insert(endings, forget)

local function leadsTo(step, last)
  while step and step ~= last do step = step.next end
  return step ~= nil
end

local function approach(kind)
  local last = goNear(findMonster(kind))
  timer = LuaUtil.addFrameTimer("approach", LOOK, 0, function()
    if GlobalVar.reconnect == 1 then return end -- it goes on afterwards
    local player = GlobalVar.player
    if not player or not leadsTo(player.ActionVo, last) then return forget() end -- it has arrived, or the player wants something else
    if player.ActionVo ~= last or not findFoe(kind, sight(kind)) then return end
    forget()
    player:stopMove(true, false)
    player:arriveTarget()
  end)
end

-- Leads to where monsters of a kind live, until one is in sight; to fight them is left to the player.
function tasks.seek(kind)
  forget()
  approach(kind)
end

-- Whether the role has a fight before it, and isn't well enough.
function tasks.isHurt()
  local _, isHere = tasks.prey()
  return isHere and GlobalVar.player and guard.isSpent()
end

-- Whether a press is still to be heeded.
function tasks.isSettingOut() return timer ~= nil end

-- Whom a press would strike now.
local function inSight(kind) return findFoe(kind, sight(kind) + 2) end

function tasks.isInSight()
  local kind, x = tasks.prey()
  return x and GlobalVar.player and not GlobalVar.hooking and not guard.isBusy() and inSight(kind) ~= nil
end

local setOut

-- Hurt, it waits until it is well, and sets out then.
local function recover()
  timer = LuaUtil.addFrameTimer("recover", RECOVERY, 0, function()
    if GlobalVar.player and guard.isSpent() then return end
    forget()
    if GlobalVar.player then setOut() end
  end)
end

function setOut()
  local whom = person()
  if whom then
    local scene, x, y = findPerson(whom)
    return WorldMapUtil.forceMoveTo(scene, x, y, whom, PERSON)
  end
  local aim = target()
  if aim.type == KILL then
    if tasks.isHurt() then return recover() end
    local foe = inSight(aim.id)
    if foe then guard.strike(foe) else approach(aim.id) end
    return
  end
  local scene, x, y, plant = findPlant(aim.id)
  local nearest = findFoe(plant, 2 * NEARBY)
  if nearest then x, y = math.floor(nearest.currentPoint.x + 0.5), math.floor(nearest.currentPoint.y + 0.5) end
  -- What is wanted for itself is to be seen first, too.
  if plant ~= aim.id then return WorldMapUtil.forceMoveTo(scene, x, y, plant, MONSTER) end
  local beside = findFoe(plant, BESIDE + 1)
  if beside then GlobalVar.player:moveTo(beside, ArriveActionVo.Lua_getActionVO(beside)) else goNear(scene, x, y) end
end

function tasks.go()
  if match.goal() then return end
  if not now then return windows.toggle("task") end
  forget()
  guard.release()
  guard.trust()
  if not GlobalVar.player.ShiftBe then return setOut() end
  -- As soon as it has come down.
  timer = LuaUtil.addFrameTimer("setOut", 1, 0, function()
    if GlobalVar.player and not GlobalVar.player.ShiftBe then tasks.go() end
  end)
end

-- ---- talking

-- What somebody has to say about the task at hand, the caption of a button, and what it does; nil when it isn't theirs.
function tasks.talk(id)
  if not now then return end
  if now.state == CLOSED and giver() == id then return ("先去逛逛，%d級再來找我。流螢也正缺人比試。"):format(row().level) end
  if person() ~= id then return end
  local task = now.id
  if now.state == OPEN then return row().accept[1].words, "接受", function() message.send(11400323, { entry_id = task }) end end
  return row().deliver[1].words, "完成", function() message.send(11400322, { entry_id = task }) end
end

-- Marks over heads: 1 to take a task, 2 to bring it back, 3 while it is under way.
answers.getNpcTaskState = function(id)
  if not now then return 0 end
  if person() == id then return now.state == OPEN and 1 or 2 end
  return now.state == TAKEN and row().npc == id and 3 or 0
end

return tasks
