-- Sends and hears the server's messages as plain tables, by the message's number.
--
--   message.hear(80200001, function(chat) print(chat.name, chat.msg) end)
--   message.send(10200001, { chat_type = 1, msg = "hello" })

local pb = require("pb")

message = {}

function message.send(id, fields)
  ProtolBuffer.msgid = id
  ProtolBuffer.data = fields and pb.encode(id, fields)
  LuaUtil.sendSocket()
end

local heard = 0
answers.luaEvent_count = function() return heard end

function message.hear(id, handler)
  heard = heard + 1
  LuaUtil.addLuaMsg(id, function(packet) handler(pb.decode(id, packet.data)) end)
end
