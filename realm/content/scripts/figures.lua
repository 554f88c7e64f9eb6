-- What the game doesn't draw by itself of those who stand on a map: their names, life bars and titles, the ring around the chosen
-- one, and what players wear. It asks for a table for each of them, and calls its functions:
--
--   setPlayer, once, before there is anything to ask; initData with the record; loadBodyComplete with each new body;
--   then whatever changes; clearRes when the body goes, and dispose at the end.

for _, name in ipairs({
  "AnKind", "ContainerUtil", "FaQiObject", "GameWorld", "ModuleConfig", "Mount", "Pet", "PlayerData", "RoleDefine", "SchedulePanel", "Spoor",
  "Title", "Weapon", "Wing",
}) do import(name) end

-- ---- everybody

local Figure = {}
Figure.__index = Figure

-- Those that have a name.
local named = setmetatable({}, { __mode = "k" })

function Figure:setPlayer(player) self.player = player end
function Figure:initData(record) self.record = record end

function Figure:loadBodyComplete()
  self:initTitle()
end

-- How high the name hangs over the ground: over the body's head, if it tells where that is; a way out has a gate above it. Whoever is
-- small for a while has it where it will be again.
local function headHeight(player, kind)
  if kind == AnKind.EXIT then return 1.3 end
  local top = player.avatar and ContainerUtil.findBoneTransform(player.avatar, "HC")
  return top and (top.Position.y - player.gRoot.Position.y) / player.now_scale.y + 0.2 or 2.1
end

function Figure:initHeadContainer(height)
  local player = self.player
  local head = player.headContainer
  if not head or not head:Exists() then
    head = Node("head", player.gRoot)
    player.headContainer = head
  end
  head.LocalPosition = Vector3(0, height or headHeight(player, self.record.kind), 0)
  head.Rotation = GameWorld.main_cameraRoot2.Rotation
  return head
end

local WICKED = 3 -- who has done so much wrong may be fought by everybody

-- People of the town are gold, players light, foes red, and the wicked among the players, too.
local function nameColor(record)
  if record.kind == AnKind.NPC or record.kind == AnKind.EXIT or record.monster_type == AnKind.AI_COLLECT then return ui.gold end
  local isPlayer = record.kind == AnKind.USER or record.kind == AnKind.PLAYER
  if record.kind == AnKind.MONSTER or isPlayer and record.pk_value >= WICKED then return ui.foe end
  return ui.light
end

function Figure:initTitle()
  if self.player.titleText then -- goods bring their name along
    self.name = self.player.titleText
    named[self] = true
    return
  end
  local head = self:initHeadContainer()
  if not self.name then
    self.name = ui.text(head, "", 0, 10, { size = 19, outline = true })
    named[self] = true
  end
  self:refreshName()
end

function Figure:refreshName()
  if not self.name or self.name == self.player.titleText then return end
  self.name.Text, self.name.Color = self.record.nickname or "", nameColor(self.record)
end

-- Life is only shown while it is less than whole, and not where the HUD shows it large.
function Figure:updateLife(life, most)
  if not self.name then return end
  life, most = number(life), number(most)
  self.isHurt = life > 0 and life < most
  if self.isHurt and not self.bar then
    self.plate = ui.node(self.player.headContainer, "life", -36, -8)
    self.bar = ui.bar(self.plate, "progressBar_bg2", self.record.kind == AnKind.MONSTER and "progressBar_fg4" or "progressBar_fg2", 0, 0, 72, 8)
  end
  if self.isHurt then self.bar(life / most) end
  self:showLife()
end

function Figure:showLife()
  if self.plate then self.plate.Active = self.isHurt and hud.foe ~= self.record.roleId end
end

-- Whoever shows it tells the life next.
function Figure:setHpBarState(isShown)
  self.isHurt = self.isHurt and isShown
  self:showLife()
end

-- The ring around the chosen one hangs on its body, like an effect; it needs a number of its own among those.
local CHOSEN = 20

-- What is there to be gathered has none: it glints.
local function ringOf(record)
  if record.monster_type == AnKind.AI_COLLECT then return end
  return record.kind == AnKind.MONSTER and "chosen_foe" or "chosen"
end

function Figure:setSelect(isSelected)
  self.player:addHangerEffect(CHOSEN, isSelected and ringOf(self.record) or nil)
end

-- Heights are told in pixels of the map, 30 to a unit.
function Figure:setHeightPos(height)
  local body = self.player.avatar
  if body then body.LocalPosition = Vector3(0, height / 30, 0) end
end

-- ---- players

local User = setmetatable({}, { __index = Figure })
User.__index = User

-- What floats beside a player: its kind, and the field of the look that names it.
local FLOATING = {
  jingLing = { type = FaQiObject.JIN_LING, look = "jingling" },
  jingLing2 = { type = FaQiObject.SHOU_HU, look = "shjl" },
  fabao = { type = FaQiObject.FA_BAO, look = "fabao" },
}

local WALK = 1 -- the last action in which the head is up

-- The height of the name over somebody who stands: it holds, too, while one bends down, or gets out of the saddle.
function User:keepHeight()
  if self.height and self.player.curAction > WALK then self:initHeadContainer(self.height) end
  self.height = self.player.headContainer.LocalPosition.y
end

function User:loadBodyComplete()
  self:initWeapons()
  self:initWing()
  if not self.record.IsUI then -- a picture of a role has neither a name nor company
    self:initTitle()
    self:keepHeight()
    self:updateTitle()
    self:updateMount()
    self:updateSpoor()
    self:updatePet()
    for place in pairs(FLOATING) do self:updateFloating(place) end
  end
  self.player:loadAllComplete()
end

function User:updateTitle()
  local player, titles = self.player, self.record.titles
  if not player.headContainer then return end
  if not player.title then
    player.title = Title(player.headContainer)
    player.title:setLocation(0, 24)
  end
  player.title:setData(titles)
  self.title = player.title
end

-- Takes off what is worn of a kind, and puts on what the look names. Each piece hangs on a bone.
function User:put(kind, piece)
  local old = self.player[kind]
  if old then
    old:clearCallBack()
    old:dispose()
  end
  self.player[kind] = piece
  if not piece then return end
  piece.effectType = self.player.effectType
  piece:init()
end

local HOLDS = { "Bone028", "Bone026" } -- on the back, and in the hand

-- Whoever sits for a picture shows what it has.
function User:hold()
  local player = self.player
  return player.avatar and player.avatar:FindDeep(self.record.IsUI and HOLDS[2] or HOLDS[player.weaponState])
end

function User:initWeapons()
  local id = self.record.style.shenbin
  local hand = id ~= 0 and self:hold()
  self:put("weapon", hand and Weapon(id, RoleDefine.TYPE_WEAPON, hand) or nil)
end

-- It is drawn, or put back.
function User:onWeaponInit()
  local player = self.player
  local blade = player.weapon and player.weapon.gameObject
  local hold = self:hold()
  if blade and hold then
    blade:SetParent(hold)
    blade.LocalPosition, blade.LocalEuler = Vector3(0, 0, 0), Vector3(0, 0, 0)
  end
end

function User:initWing()
  local player, id = self.player, self.record.style.wings
  local back = id ~= 0 and player.avatar and player.avatar:FindDeep("Bip001 Spine")
  self:put("wing", back and Wing(id, back, player.animationControl) or nil)
end

function User:updateMount()
  local style = self.record.style
  self:rideMount(style.mount ~= 0 and style.is_horse == 1 and not self.record.isDead, true)
end

-- Nobody lies in the saddle; whoever rises sits up again.
User.PlayDeadEffect, User.revive = User.updateMount, User.updateMount

message.hear(80400121, function(news)
  local player = ThingUtil.instance:getReadyThing(news.role_id)
  local record = player and player.data
  if not record or record.kind ~= AnKind.USER and record.kind ~= AnKind.PLAYER then return end
  record.style.is_horse, record.spd = news.is_horse, news.speed / 100
  player:updateMount()
end)

function User:rideMount(isUp)
  local player, id = self.player, self.record.style.mount
  if not player.avatar then return end
  if not isUp then
    self:put("mount", nil)
    if player:getRideState() == 1 then
      player.animationControl:removeMount()
      player:setRideState(0)
      player:forceUpdate(player.curAction, true, -1, 0, false)
      self:initHeadContainer(self.height)
    end
    return
  end
  if player.mount and player.mount.mountId == id then return end
  local mount = Mount(id, RoleDefine.TYPE_MOUNT, player.gRoot, player.animationControl)
  mount:addClickCallBack(self, function()
    player.animationControl:SetMount(mount.gameObject)
    player:setRideState(1)
    self:initHeadContainer() -- the rider sits higher than it stood
  end)
  self:put("mount", mount)
end

function User:updateSpoor()
  local id = self.record.style.foot
  if id == 0 and not self.spoor then return end
  self.spoor = self.spoor or Spoor(self.player.gRoot)
  self.spoor.IsShow = self.player.showFoot and id ~= 0
  self.spoor:change(id)
end

function User:showSpoor(isWalking)
  if self.spoor then self.spoor:setSpoorState(isWalking) end
end

-- Sends away who follows in a place, and calls another one. Whoever is there already stays, whatever becomes of its master's body.
function User:call(place, id, make)
  local player, here = self.player, self.company[place] or 0
  if id == here then return end
  if player[place] then player[place]:dispose() end
  self.company[place], player[place] = id, nil
  if id == 0 then return end
  local follower = make()
  follower:setData(self.record)
  player[place] = follower
end

function User:updatePet() self:call("pet", self.record.style.pet, Pet) end

function User:updateFloating(place)
  if not self.player.avatar then return end -- it comes with the body
  local kind = FLOATING[place]
  self:call(place, self.record.style[kind.look], function()
    local companion = FaQiObject()
    companion.type = kind.type
    return companion
  end)
end

function User:updateJingLing() self:updateFloating("jingLing") end
function User:updateJingLing2() self:updateFloating("jingLing2") end
function User:updateFabao() self:updateFloating("fabao") end

function User:leaveAlone()
  self:call("pet", 0)
  for place in pairs(FLOATING) do self:call(place, 0) end
end

-- Whoever isn't shown takes along what it wore and rode, and its company.
function User:doWhileHideShield()
  self:leaveAlone()
  self:rideMount(false)
  self:clearRes()
  if self.spoor then self.spoor.IsShow = false end -- until there is a body again
end

function User:clearRes()
  for _, kind in ipairs({ "weapon", "wing", "mount" }) do self:put(kind, nil) end
end

function User:startCollect(id) self.player:startCollect(id) end

function User:dispose()
  if self.spoor then self.spoor:dispose() end
  self:leaveAlone()
end

-- ---- names that would cover one another

-- Steps between two looks, and pixels that names have to stay apart: those that walk meet between two looks. To come back takes more.
local STEPS, GAP, MORE = 5, 4, 8

-- Looks for which a name that went stays away: in a crowd they would come and go all the time.
local REST = 12

-- Who comes first, whatever the distance; in pictures of the world nothing is this far away.
local FAR = 1000

local CORNERS = { "topLeft", "topMiddle", "topRight", "bottomLeft", "bottomMiddle", "bottomRight" }

local timer

local function isMarked(figure)
  return figure.record.kind == AnKind.NPC and answers.getNpcTaskState(figure.record.roleId) ~= 0
end

-- Whom you have come to see, yourself, the foe you have chosen, the people of the town, then everybody else, at last those who are a name
-- alone. A name that is shown keeps its place.
local function rank(figure)
  local record, player = figure.record, figure.player
  local isChosen = record.roleId == PlayerData.getInstance().selectedId
  if player == GlobalVar.player then return 1 end
  if isChosen and record.kind ~= AnKind.MONSTER or isMarked(figure) then return 0 end
  if isChosen then return 2 end
  if record.kind == AnKind.NPC then return 3 end
  local isSeen = player.avatar or not player.headContainer
  return (isSeen and 4 or 6) + (figure.isShown and 0 or 1)
end

-- Half the width of a title, which may be wider than the name below it.
local TITLE = 58

-- Pixels a letter has to be high: farther away names are specks that nobody can read.
local READABLE = 11

-- What the names over a head cover on the screen. Over those of people hang titles and marks, below those of the hurt their life.
local function area(figure, eye)
  local name = figure.name
  local half = math.max(name.Width / 2, figure.isHurt and 36 or 0, figure.title and not figure.title.isEmpty and TITLE or 0)
  local foot = figure.isHurt and 16 or 8
  local top = figure.player.headContainer and figure.record.kind ~= AnKind.MONSTER and 40 or 8
  local from = eye:ToScreen(name.Node:ToWorld(Vector3(-half, -foot)))
  local to = eye:ToScreen(name.Node:ToWorld(Vector3(half, top)))
  local place = rank(figure)
  return { figure = figure, left = from.x, low = from.y, right = to.x, high = to.y, isFirst = place == 0, order = place * FAR + from.z,
    letter = name.FontSize * (to.y - from.y) / (top + foot) }
end

local function isCovered(one, others)
  local gap = GAP + (one.figure.isShown and 0 or MORE)
  for _, other in ipairs(others) do
    if one.left - gap < other.right and other.left - gap < one.right and one.low - gap < other.high and other.low - gap < one.high then
      return true
    end
  end
  return false
end

local function isRested(figure)
  figure.rest = math.max(0, (figure.rest or 0) - 1)
  return figure.rest == 0
end

-- What stands around the world lets it shine through.
local function hudAreas()
  local areas = {}
  for _, corner in ipairs(CORNERS) do
    for _, part in ipairs(LuaUtil.createLuaTable(hud.corners[corner].Children)) do
      local place = WidgetBounds.OnScreen(part)
      if place.z > place.x then areas[#areas + 1] = { left = place.x, low = place.y, right = place.z, high = place.w } end
    end
  end
  return areas
end

-- The bar over what the role gathers, with its caption; nothing without one.
local function barArea(eye)
  local bar = SchedulePanel.instance
  if not bar then return end
  local from, to = eye:ToScreen(bar.content:ToWorld(Vector3(-105, -15))), eye:ToScreen(bar.content:ToWorld(Vector3(105, 45)))
  return { left = from.x, low = from.y, right = to.x, high = to.y }
end

-- The own name also makes room for whom the role talks to, and for the bar over what it gathers. In films it isn't shown.
local function hasOwnName()
  return ContainerUtil.getConainer("mainUI").ActiveInTree and SchedulePanel.instance == nil and not ModuleConfig.instance:isShowing("NPC_TALK")
end

-- Where one name covers another, a monster's life is seen all the same.
function Figure:show(isShown, isBelowHud)
  if self.isShown and not isShown then self.rest = REST end
  self.isShown = isShown
  local head = self.player.headContainer
  if not head then
    self.name.Node.Active = isShown
  elseif self.record.kind == AnKind.MONSTER then
    head.Active = not isBelowHud
    self.name.Node.Active = isShown and hud.foe ~= self.record.roleId
  else
    head.Active = isShown
  end
  self:showLife()
end

local function sortOut()
  local eye = GameWorld.main_camera
  if not GlobalVar.player or not eye or not eye:Exists() then return end
  local areas, shown, covered = {}, { barArea(eye) }, hudAreas()
  for figure in pairs(named) do
    if figure.name:Exists() then areas[#areas + 1] = area(figure, eye) else named[figure] = nil end
  end
  table.sort(areas, function(a, b) return a.order < b.order end)
  for _, one in ipairs(areas) do
    local isOwn = one.figure.player == GlobalVar.player
    local isBelowHud = not isOwn and isCovered(one, covered)
    local isShown = not isBelowHud and (one.isFirst or one.letter > READABLE and isRested(one.figure) and not isCovered(one, shown))
      and (not isOwn or hasOwnName())
    if isMarked(one.figure) then one.high = 2 * one.high - one.low end -- the mark floats over name and title
    if isShown then shown[#shown + 1] = one end
    one.figure:show(isShown, isBelowHud)
  end
end

table.insert(beginnings, function()
  if timer then LuaUtil.removeFrameTimer(timer) end
  timer = LuaUtil.addFrameTimer("names", STEPS, 0, sortOut)
end)

-- ---- who follows a player: nobody asks for its name or its life

local Companion = { setPlayer = Figure.setPlayer }
Companion.__index = Companion

function Companion:loadBodyComplete() self:HideStyle() end

-- Some maps hide finery.
function Companion:HideStyle()
  local body = self.player.avatar
  if body then body.Active = self.player.showStyle end
end

function Companion:setHeightPos(height)
  local body = self.player.avatar
  if body then body.LocalPosition = Vector3(0, height, 0) end
end

-- ----

local kinds = { ThingPlayer = Figure, UserPlayer = User, Pet = Companion }

function genPlayerTable(kind)
  return setmetatable({ company = {} }, kinds[kind])
end
