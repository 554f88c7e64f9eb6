-- What somebody in the town has to say to whoever comes up to them, and what they want of the role.

-- Whoever has fought for him may show more of it.
local TRAINER, LEARNT = 10014, 1004
local INVITATION = "流螢在小洲練扇，正缺對手。陪她比一炷香？"

local WIDTH, BUTTON = 528, 112

-- World units within which one can talk, and steps between two looks.
local EARSHOT, PAUSE = 5, 10

local function isFar(id)
  local other, role = ThingUtil.instance:getThingById(id), GlobalVar.player
  if not other then return true end -- on another map
  if not role then return false end
  local a, b = other.currentPoint, role.currentPoint
  return (a.x - b.x) ^ 2 + (a.y - b.y) ^ 2 > EARSHOT ^ 2
end

local function build(body, request)
  local people = ConfigManager.getInstance():getMiniJson("entry_npc")

  -- What somebody says who wants nothing. After some tasks that is another thing than before.
  local function smallTalk(id)
    local task = LuaUtil.getInt(people, id .. ".after")
    return LuaUtil.getString(people, id .. (task ~= 0 and tasks.isOver(task) and ".later" or ".descript")) or ""
  end

  local content = ui.node(body, "content", 0, 0)
  local id = request.data

  local function show()
    ui.clear(content)
    local words, caption, act = tasks.talk(id)
    local buttons = {}
    if caption then buttons[1] = { caption, act } end
    if id == TRAINER and tasks.isOver(LEARNT) then
      buttons[#buttons + 1] = { "比試", match.begin }
      words = words or INVITATION
    end
    ui.picture(content, "head_" .. (LuaUtil.getString(people, id .. ".pic_path") or ""), -222, 0)
    ui.text(content, LuaUtil.getString(people, id .. ".name") or "", -164, 32, { size = 24, color = ui.gold, pivot = Pivot.Left })
    local room = WIDTH - 100 - (#buttons > 0 and BUTTON + 16 or 0)
    ui.text(content, words or smallTalk(id), -164, 8, { size = 20, pivot = Pivot.TopLeft, width = room })
    for i, button in ipairs(buttons) do
      local y = (#buttons - 1) * 28 - (i - 1) * 56
      local made = ui.button(content, button[1], (WIDTH - BUTTON) / 2, y, BUTTON, button[2])
      made.Node.Name = i == 1 and caption and "answer" or "match"
      if i > 1 then made.styleName = "Button1" end -- the first is what the role has come for
    end
  end

  -- Who has said all goes on with the next thing, or lets the role go.
  local hadTask = tasks.talk(id) ~= nil
  tasks.watch(content, function()
    local hasTask = tasks.talk(id) ~= nil
    if hadTask and not hasTask then windows.close("NPC_TALK") else show() end
    hadTask = hasTask
  end)

  local timer
  timer = LuaUtil.addFrameTimer("farewell", PAUSE, 0, function()
    if not content:Exists() then LuaUtil.removeFrameTimer(timer)
    elseif isFar(id) then windows.close("NPC_TALK") end
  end)

  return function(again)
    id = again.data
    hadTask = tasks.talk(id) ~= nil
    show()
  end
end

return { width = WIDTH, height = 96, foot = 120, build = build }
