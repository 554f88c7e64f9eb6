-- What was said in each channel, and a field to join in, with faces, places and voices.

import("ChatUtil") import("OperateAlert")

local LONGEST, MOST = 40, 100 -- letters of a message, and lines in sight
local WIDTH, HEIGHT = 464, 460
local FACES, TILE = 8, 44 -- in a row, and their distance
local LIST, GAP = HEIGHT - 176, 8 -- the height of what was said, and between two lines

-- Where somebody has spoken last.
local function lastUsed()
  for i = #chats.lines, 1, -1 do
    for _, channel in ipairs(chats.channels) do
      if channel.type == chats.lines[i].type and not channel.isSilent then return channel end
    end
  end
  return chats.channels[1]
end

local function build(body)
  local top = HEIGHT / 2
  local list = ui.scroll(body, -WIDTH / 2, top - 60, WIDTH - 24, LIST)
  local field = ui.input(body, "說點什麼…", -56, 22 - top, WIDTH - 112, LONGEST)
  local tools = ui.node(body, "tools", 0, 74 - top)
  local channel, choose, faces
  local reader -- who alone is to read what the field holds

  local y, heights = 0, {}

  local function add(line)
    if line.type ~= channel.type then return end
    local text = ui.text(list.node, "", 0, y, { pivot = Pivot.TopLeft, width = WIDTH - 24 })
    chats.write(text, chats.show(line))
    WidgetBounds.FitCollider(text.Node)
    ui.draggable(text.Node)
    EventListener.Get(text.Node).Clicked = function()
      if chats.tap(line, text) then choose(chats.channels[3]) end
    end
    heights[#heights + 1] = text.Height
    y = y - text.Height - GAP
  end

  -- As high as the last ones that fit in whole.
  local function goToEnd()
    local room, high = faces.Node.Active and LIST - faces.Height or LIST, -GAP
    for i = #heights, 1, -1 do
      if high + GAP + heights[i] > room then break end
      high = high + GAP + heights[i]
    end
    local isAll = -y - GAP <= room
    list.resize(isAll and room or high)
    list.refresh()
    list.toEnd()
  end

  local function show()
    ui.clear(list.node)
    y, heights = 0, {}
    for _, line in ipairs(chats.lines) do add(line) end
    goToEnd()
  end

  -- What is there already stays, since somebody may be about to tap it.
  local function follow()
    local line = chats.lines[#chats.lines]
    if not line or line.type ~= channel.type then return end
    if #heights >= MOST then return show() end
    add(line)
    goToEnd()
  end

  local function isReady()
    if not channel.isPrivate or chats.partner then return true end
    OperateAlert.show("想對誰說？先點一下他說過的話")
  end

  -- What has nobody to go to yet stays.
  local function say()
    if field.Value:find("%S") then
      if not isReady() then return end
      chats.say(channel.type, field.Value)
    end
    field.Value = ""
  end
  field.Submitted = say
  local send = ui.button(body, "發送", WIDTH / 2 - 52, 22 - top, 104, say)

  -- All faces. The last lines stay above them.
  local codes = LuaUtil.createLuaTable(ChatUtil.chatSpriteArray)
  local rows = math.ceil(#codes / FACES)
  faces = ui.picture(body, "dikuang5", 0, 104 - top, FACES * TILE + 24, rows * TILE + 24, Pivot.Bottom)
  local function showFaces(isShown)
    faces.Node.Active = isShown
    goToEnd()
  end
  for i, code in ipairs(codes) do
    local column, row = (i - 1) % FACES, math.floor((i - 1) / FACES)
    local face = ui.picture(faces.Node, "chatEmoticon" .. code:sub(2), (column - (FACES - 1) / 2) * TILE, 12 + (rows - row - 0.5) * TILE)
    ui.press(face.Node, function()
      field.Value = field.Value .. code
      showFaces(false)
    end)
  end
  ui.button(tools, "表情", 52 - WIDTH / 2, 0, 104, function() showFaces(not faces.Node.Active) end).styleName = "Button1"
  ui.button(tools, "位置", 164 - WIDTH / 2, 0, 104, function() if isReady() then chats.say(channel.type, chats.place()) end end).styleName = "Button1"

  -- Speaks as long as it's held.
  local voice = ui.picture(tools, "buttonListNormal", WIDTH / 2 - 116, 0, 232, 44)
  voice.Node.Name = "voice"
  local caption = ui.text(voice.Node, "按住說話", 0, 1)
  WidgetBounds.FitCollider(voice.Node)
  EventListener.Get(voice.Node).Pressed = function(_, isPressed)
    if isPressed then
      if not isReady() then return end
      if not chats.listen() then return OperateAlert.show("找不到麥克風，先打字吧") end
      voice.SpriteName, caption.Text = "buttonListSelected", "放開送出"
    elseif caption.Text == "放開送出" then
      voice.SpriteName, caption.Text = "buttonListNormal", "按住說話"
      if not chats.speak(channel.type) then OperateAlert.show("說話時間太短") end
    end
    caption.Color = caption.Text == "放開送出" and ui.ink or ui.light
  end

  local options, showChannel, dot = {}
  for i, each in ipairs(chats.channels) do options[i] = { each.name, each } end

  -- Somebody has spoken to the role alone, and it hasn't looked yet.
  local function mark()
    if channel.isPrivate then chats.isUnread = false end
    dot.Node.Active = chats.isUnread
  end

  -- What was written to one person is for nobody else.
  local function address(wanted)
    local partner = wanted.isPrivate and chats.partner or nil
    local isLeft = channel and channel.isPrivate and not wanted.isPrivate
    if isLeft or reader and reader.id ~= partner.id then field.Value = "" end
    reader = partner
    field.Placeholder = partner and ("對%s說…"):format(partner.name) or "說點什麼…"
  end

  function choose(wanted)
    address(wanted)
    channel = wanted
    for _, part in ipairs({ field.Node, send.Node, tools }) do part.Active = not wanted.isSilent end
    showFaces(false)
    showChannel(wanted)
    show()
    mark()
  end
  local tabs
  showChannel, tabs = ui.choice(body, options, -4 - WIDTH / 2, top - 22, 104, function(wanted) choose(wanted) end)
  dot = ui.picture(tabs[3].sprite.Node, "red_Dot", 44, 14)
  chats.watch(body, function()
    if not channel then return choose(lastUsed()) end
    if reader and field.IsBegun then chats.partner = reader end -- others who whisper meanwhile have to wait
    address(channel)
    follow()
    mark()
  end)
end

return { title = "聊天", width = WIDTH, height = HEIGHT, side = -1, build = build }
