-- What was said, by whom and where. chats.watch(node, show) calls show now and with every new message.

local changes = require("changes")

local MOST = 100

chats = {
  lines = {},
  channels = {
    { type = 1, name = "世界", color = "F0D18A" },
    { type = 2, name = "附近", color = "8FD6B4" },
    { type = 4, name = "系統", color = "F08A6C", isSilent = true }, -- only the game speaks there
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
  add({ type = said.chat_type, name = said.name, text = said.msg })
end)

-- Brackets are markup, and players may not colour, or link, what they say.
local function plain(text)
  return (text:gsub("%[", "［"):gsub("%]", "］"))
end

function chats.say(type, text)
  message.send(10200001, { chat_type = type, msg = text })
end

-- A word of the game's own.
function chats.note(text)
  add({ type = 4, text = text })
end

-- A line with its markup.
function chats.show(line)
  return (line.name and "[B9DDF0]" .. plain(line.name) .. "[-]：" or "") .. plain(line.text)
end

-- The same with its channel in front.
function chats.showAll(line)
  for _, channel in ipairs(chats.channels) do
    if channel.type == line.type then return ("[%s]%s[-] %s"):format(channel.color, channel.name, chats.show(line)) end
  end
  return chats.show(line)
end

return chats
