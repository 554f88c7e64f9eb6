-- The last things said, above the stick. A tap opens the chat.

local LINES, WIDTH, HEIGHT = 3, 360, 84

return function(corner)
  local strip = ui.picture(corner, "bg_002_chat", 16, 240, WIDTH, HEIGHT, Pivot.BottomLeft)
  local texts = {}
  for i = 1, LINES do
    local text = ui.text(strip.Node, "", 12, HEIGHT - 18 - (i - 1) * 24, { size = 16, pivot = Pivot.Left })
    text.Overflow = LabelOverflow.ClampContent
    text.MaxLines = 1
    text:SetSize(WIDTH - 24, 20)
    texts[i] = text
  end

  chats.watch(strip.Node, function()
    for i, text in ipairs(texts) do
      local line = chats.lines[#chats.lines - LINES + i]
      text.Text = line and chats.showAll(line) or ""
    end
    strip.Node.Active = #chats.lines > 0
  end)
  ui.press(strip.Node, function() windows.toggle("CHAT") end)
end
