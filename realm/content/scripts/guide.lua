-- The guide for newcomers: when a button matters for the first time, the screen darkens but for it, and somebody says what it is
-- good for. Whoever doesn't press it for ten seconds is spared that.

for _, name in ipairs({
  "AnKind", "ContainerUtil", "HookControl", "ModuleConfig", "NewBieUtil", "NewBieVo", "NewBieWindow", "PlayerData",
}) do import(name) end

local config = require("tables")

local REEDLING, FOX, TOWN = 20011, 20013, 10001

-- Steps of a thirtieth of a second between two looks around, and since the last blow by or against the role: slow foes take four
-- seconds from one to the next.
local LOOK, PEACE = 10, 200

guide = {}

local learnt = {}
local calm, isBusy = PEACE, false

local function sees(kind, distance)
  return HookControl.Instance:findNearestThing({ AnKind.MONSTER }, true, distance, { tostring(kind) }, true, true) ~= nil
end

-- Whether the interface was hidden when the role came in: then it has never been here. Nobody else needs a guide.
local hasFlown

local function style() return PlayerData.getInstance().data.style end

-- Who has found out alone how to hold a weapon would only put it away again.
local function isUnarmed() return style().shenbin == 0 end

-- In the order in which they come; the first that is due is shown.
local steps = {
  { "go", function() return hasFlown and tasks.isAt(1001) end },
  { "pack", function() return tasks.isAt(1004) and isUnarmed() and PlayerData.getInstance().data.scene_id == TOWN end },
  { "wear", function() return learnt.pack and isUnarmed() end, inWindow = true },
  { "blow", function() return tasks.isAt(1004) and sees(REEDLING, 5) end },
  { "skill", function() return tasks.isAt(1004, 1) and sees(REEDLING, 8) end },
  { "ride", function() return style().mount ~= 0 and style().is_horse == 0 end },
  { "auto", function() return tasks.isAt(1007) and sees(FOX, 12) end },
  { "look", function() return style().pet ~= 0 end },
}

-- Who has found a button alone isn't taught it.
function guide.know(name) learnt[name] = true end

-- Who keeps a finger on a button is left alone.
function guide.wait() isBusy = true end

local function finish(name)
  learnt[name] = true
  NewBieUtil.GuideOver()
end

-- The map goes away, and the button with it, or somebody attacks: another time, then.
function guide.stop()
  NewBieWindow.getInstance():hide()
  NewBieUtil.GuideOver()
end

local function begin(step, target, plan)
  local name = step[1]
  -- The others close all windows, which here would take the button along.
  if step.inWindow then NewBieUtil.curGuideFun = name else NewBieUtil.GuideStart(name) end
  local show = NewBieVo()
  show.shapeType, show.des, show.descIndex, show.isSendServer = 1, plan.des, 1, true
  show.overCall = function() finish(name) end
  NewBieWindow.getInstance():show(show, 0, target)
end

local function isFree(step)
  if GlobalVar.isMapLoading or match.isOn() or calm < PEACE then return false end
  if GlobalVar.hooking or HookControl.Instance.FightHook then return false end -- who has taken the hands off isn't taught, and a press would stop the role
  return step.inWindow or ModuleConfig.instance:theTotelOpenNumber() == 0
end

message.hear(80400202, function(blow)
  if blow.attacker_id == hero.id then isBusy = true end
  for _, hit in ipairs(blow.fight_info) do
    if hit.object_id == hero.id then isBusy = true end
  end
end)

local function look()
  calm, isBusy = isBusy and 0 or calm + LOOK, false
  if not GlobalVar.player then return end
  if NewBieUtil.IsGuiding() then
    if GlobalVar.isMapLoading or calm == 0 then guide.stop() end
    return
  end
  local isHidden = not ContainerUtil.getConainer("mainUI").ActiveInTree
  if hasFlown == nil then hasFlown = isHidden end
  if isHidden then return end
  for _, step in ipairs(steps) do
    if not learnt[step[1]] and (learnt.go or step[1] == "go") and step[2]() and isFree(step) then
      local plan = config("guide")[step[1]]
      local target = ContainerUtil.getConainer(plan.target)
      if target and target.ActiveInTree then return begin(step, target, plan) end
    end
  end
end

-- What a role has learnt on another day.
message.hear(81401707, function(news) learnt[news.name] = true end)

local timer
table.insert(beginnings, function()
  if timer then LuaUtil.removeFrameTimer(timer) end
  timer = LuaUtil.addFrameTimer("guide", LOOK, 0, look)
end)

return guide
