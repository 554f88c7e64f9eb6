-- What the game itself has to say, most of it in the chat.

local config = require("tables")

table.insert(beginnings, function() chats.note("今晚是燈會，願你一路有光。") end)

message.hear(81400101, function(news)
  for _, award in ipairs(news.adds) do
    local row = config("entry_item")[award.entry_id]
    if row then chats.note(("得到 %s × %s"):format(row.name, award.count)) end
  end
end)

message.hear(81407010, function(news)
  if news.player_id ~= hero.id then return end
  chats.note(("你升到了%d級"):format(news.level))
end)

-- The server says why it ends the connection. Coming back would only end the other one's.
local ELSEWHERE = 1
message.hear(50999999, function(news)
  if news.drop_reason == ELSEWHERE then MsgUtil.callFunc("connectError", "有人在別處用你的用戶名登入了。\n點【重連】會回到登入畫面。") end
end)
