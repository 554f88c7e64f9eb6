-- The last things said, above the stick. A tap opens the chat.

local LINES, WIDTH, LINE, EDGE = 3, 360, 24, 6

return function(corner)
  local strip = ui.picture(corner, "bg_002_chat", 16, 240, WIDTH, LINES * LINE + 2 * EDGE, Pivot.BottomLeft)
  local texts = {}
  for i = 1, LINES do
    local text = ui.text(strip.Node, "", 0, 0, { size = 16, width = WIDTH - 24 })
    text.Overflow, text.MaxLines, text.Height = LabelOverflow.ClampContent, 1, LINE
    ui.place(text, Pivot.Left, 12, EDGE + (i - 0.5) * LINE)
    texts[i] = text
  end
  ui.press(strip.Node, function() windows.toggle("CHAT") end)
  strip.ResizesCollider = true

  -- The newest is the lowest.
  chats.watch(strip.Node, function()
    local count = math.min(LINES, #chats.lines)
    for i, text in ipairs(texts) do text.Text = i <= count and chats.showAll(chats.lines[#chats.lines + 1 - i]) or "" end
    strip.Height = count * LINE + 2 * EDGE
    strip.Node.Active = count > 0
  end)
end
