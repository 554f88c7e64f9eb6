-- The lower right: the plain blow in the corner, and the role's other skills around it. A skill acts when the finger goes down;
-- as long as it stays there the blow goes on.

for _, name in ipairs({ "AnKind", "HookControl", "SkillConst", "SkillItem", "ThingUtil" }) do import(name) end

-- The corner's place, and the ring around it: distance and degrees, by the skills' places on the bar.
local X, Y = -78, 86
local ring = { [2] = { 112, 199 }, [3] = { 112, 157.7 }, [4] = { 112, 116.4 }, [5] = { 112, 75.1 }, [6] = { 174, 137 }, [7] = { 174, 178.3 } }
local FIRST, OTHERS = 1.1, 0.75

local NEXT = 8 -- units to a foe to whom the role goes on by itself
local SUITS = 0 -- a target that may be attacked

local function place(number)
  if number == 1 then return X, Y, FIRST end
  local distance, angle = ring[number][1], math.rad(ring[number][2])
  return X + distance * math.cos(angle), Y + distance * math.sin(angle), OTHERS
end

-- Whom the skill is for: the selected one, unless it can't be attacked. 0 has the role find somebody.
local function target()
  local id = PlayerData.getInstance().selectedId
  local thing = id ~= 0 and ThingUtil.instance:getThingById(id)
  local record = thing and thing.anData
  return record and HookControl.Instance:isTargetSuitEx(record, false, false) == SUITS and id or 0
end

local function isNear() return HookControl.Instance:findNearestThing({ AnKind.MONSTER }, false, NEXT, nil, true, false) ~= nil end

-- The plain blow waits for its turn, all others go first. A press sends the role to whoever is in sight; the blow that goes on leads it
-- no further than to the next one.
local function use(skill, isPress)
  local player = GlobalVar.player
  if not player then return end
  guard.wait()
  player.fightControl:useSkill(skill, target(), false, skill == SkillConst.getBaseSkill(), isPress or isNear())
end

return function(corner)
  local node = ui.node(corner, "skills", 0, 0)
  local buttons = {}

  local function add(number, skill)
    local x, y, scale = place(number)
    local button = ui.node(node, "skill" .. number, x, y):Add(SkillItem)
    button.Node.LocalScale = Vector3(scale, scale, 1)
    button.index, button.skillID, button.skillSp, button.skillSize = number, skill.id, skill.skill_icon, 84
    button.onClick = function()
      guide.know(number == 1 and "blow" or "skill")
      use(button.skillID, true)
    end
    buttons[number] = button

    -- What isn't learned yet can't be used, but a tap tells what it will do.
    button.Node:GetOrAdd(BoxCollider).Size = Vector3(84, 84)
    EventListener.Get(button.Node).Clicked = function()
      local record = SkillDataCenter.instance:getSkillData(button.skillID)
      if not record.isOpen then windows.open("SKILL_TIPS", record) end
    end
  end

  hero.watch(node, function()
    for number, skill in pairs(hero.skills()) do
      local button = buttons[number]
      if not button then
        add(number, skill)
      else
        if button.skillID ~= skill.id then button:SetSkillID(skill.id, skill.skill_icon) end
        button:updateState()
      end
    end
  end)

  MsgUtil.addEventListener("SKILL_COOLDOWN", function(skill)
    for _, button in pairs(buttons) do
      if button.skillID == skill and button.Node:Exists() then button:SetCDTime() end
    end
  end)

  LuaUtil.addFrameTimer("heldSkill", 1, 0, function()
    for _, button in pairs(buttons) do
      if button.Node:Exists() and button.isHeld then
        guide.wait()
        use(button.skillID, false)
      end
    end
  end)
end
