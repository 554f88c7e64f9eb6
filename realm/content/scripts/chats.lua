-- What was said, by whom and where. chats.watch(node, show) calls show now and with every new message.

for _, name in ipairs({
  "AudioClipCompressor", "BandMode", "ChatInfoVO", "ChatUtil", "FilterText", "LuaList", "Microphone", "OperateAlert", "PlayerData", "TipsData",
}) do import(name) end

local changes = require("changes")
local config = require("tables")

local MOST = 100
local RATE, LONGEST = 8000, 15 -- of recorded voices: samples a second, and seconds
local SPOKEN = 2

chats = {
  lines = {},
  isUnread = false, -- somebody has spoken to the role alone
  channels = {
    { type = 1, name = "世界", color = "62B5F0" },
    { type = 2, name = "附近", color = "8FD6B4" },
    { type = 3, name = "密語", color = "D79BF2", isPrivate = true }, -- with chats.partner
    { type = 4, name = "系統", color = "F0D18A", isSilent = true }, -- only the game speaks there
  },
}

local tell, watch = changes()
chats.watch = watch

local function add(line)
  table.insert(chats.lines, line)
  if #chats.lines > MOST then table.remove(chats.lines, 1) end
  tell()
end

message.hear(80200001, function(said)
  local isOwn = said.player_id == hero.id
  if said.chat_type == 3 and not isOwn then
    chats.partner, chats.isUnread = { id = said.player_id, name = said.name }, true
  end
  add({
    type = said.chat_type, name = said.name, text = said.msg, speaker = not isOwn and said.player_id or nil,
    voice = said.sound ~= 0 and said.vcontent or nil, seconds = said.voice_len,
  })
end)

-- ---- showing

-- Brackets are markup, and players may not colour what they say.
local function plain(text)
  local filter = FilterText.GetInstance()
  if filter:IsInvalid(text, false, 1) then text = filter:GetFilterStr(text, 1) end
  return (text:gsub("%[", "［"):gsub("%]", "］"))
end

-- They may link to places, windows and teams.
local actions = { flyTo = true, openWin = true, jointTeam = true }

local function words(text)
  local result, from = "", 1
  while true do
    local first, last, link, caption = text:find("%[url=([%w_,%-]+)%](.-)%[/url%]", from)
    if not first then return result .. plain(text:sub(from)) end
    result = result .. plain(text:sub(from, first - 1))
    if actions[link:match("^%a+")] then
      result = result .. ("[8FD6B4][url=%s]%s[/url][-]"):format(link, plain(caption))
    else
      result = result .. plain(text:sub(first, last))
    end
    from = last + 1
  end
end

-- A line with its markup.
function chats.show(line)
  local name = line.name and line.name ~= "" and "[B9DDF0]" .. plain(line.name) .. "[-]：" or ""
  if line.voice then return ("%s[8FD6B4]（語音 %d 秒，點一下收聽）[-]"):format(name, line.seconds) end
  local text = line.isOwn and line.text or words(line.text)
  return name .. (line.type == 4 and "[F0D18A]" .. text .. "[-]" or text)
end

-- The same with its channel in front.
function chats.showAll(line)
  for _, channel in ipairs(chats.channels) do
    if channel.type == line.type then return ("[%s]%s[-] %s"):format(channel.color, channel.name, chats.show(line)) end
  end
  return chats.show(line)
end

-- Puts a text with its faces into a label, in place of the old ones.
function chats.write(label, text)
  ui.clear(label.Node)
  label.Text = ChatUtil.ParseStr(label.Node, text, label)
end

-- A flight costs a scroll: nobody spends one by a tap.
local function confirm(map, fly)
  local question, place = TipsData(), config("scene")[map]
  if not place then return OperateAlert.show("沒人認得去那裡的路") end
  question.des = ("用一張歸鎮符，飛到%s？"):format(place.name)
  question.onOkClick = fly
  windows.open("TIPS", question)
end

-- A tap on a line listens to a voice or follows the link under the finger; elsewhere it answers, and tells so.
function chats.tap(line, label)
  local info = ChatInfoVO()
  info.channel = line.type
  if line.voice then
    info.type, info.voice_id, info.voice_len = SPOKEN, line.voice, line.seconds
  else
    local link = ChatUtil.getChatUrlByLabel(label)
    if link == "" then
      if line.speaker then chats.partner = { id = line.speaker, name = line.name } end
      return line.speaker ~= nil
    end
    info.content = "[url=" .. link .. "]"
    local map = tonumber(link:match("^flyTo,(%d+)"))
    if map then return confirm(map, function() ChatUtil.chatItemClick(label.Node, info) end) end
  end
  ChatUtil.chatItemClick(label.Node, info)
end

-- ---- speaking

local function receiver(type)
  return type == 3 and chats.partner and chats.partner.id or 0
end

function chats.say(type, text)
  message.send(10200001, { chat_type = type, msg = text, to_id = receiver(type) })
end

-- Where the role stands, for others to come.
function chats.place()
  local role = PlayerData.getInstance().data
  local map = config("scene")[role.scene_id]
  return ("[url=flyTo,%d,%d,%d,0,0,False]%s[/url]"):format(role.scene_id, role.px, role.py, map and map.name or "這裡")
end

local spoken -- what waits for the server to keep it

function chats.listen()
  return Microphone.Start(RATE, LONGEST)
end

-- Sends what was said since; false when it was too short.
function chats.speak(type)
  local clip = Microphone.Stop()
  local shortest = LuaUtil.getInt(ConfigManager.getInstance():getMiniJson("common"), "chat_voice_short.value")
  if not clip or clip.Duration * 1000 < shortest then return false end
  spoken = { chat_type = type, sound = 1, voice_len = math.ceil(clip.Duration), to_id = receiver(type) }
  PlayerData.getInstance().chatData.voice = AudioClipCompressor.CompressAudioClip(clip, BandMode.Narrow, 1)
  MsgUtil.callFunc("on_save_voice", LuaList(LuaList.LIST_STR, { tostring(spoken.voice_len), "1" }))
  return true
end

message.hear(50200002, function(kept)
  if not spoken then return end
  spoken.vcontent = kept.tab
  message.send(10200001, spoken)
  spoken = nil
end)

-- A word of the game's own.
function chats.note(text)
  add({ type = 4, text = text, isOwn = true })
end

return chats
