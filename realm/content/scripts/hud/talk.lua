-- The last things said, above the stick. A tap opens the chat. After a while of silence they fade.

local SAID, WIDTH, SIZE, LINE, EDGE = 3, 344, 16, 24, 6

-- A long one goes on in a second line, which is nearer than the next thing said.
local SECOND = 18

-- Steps of a thirtieth of a second; how much is then left to be seen, and how many seconds the fading takes.
local SILENCE, FAINT, FADE = 240, 0.4, 0.5

return function(corner)
  local strip = ui.picture(corner, "heidi", 16, 244, WIDTH, SAID * LINE + 2 * EDGE, Pivot.BottomLeft)
  strip.Node.Name = "talk"
  local texts = {}
  for i = 1, SAID do
    local text = ui.text(strip.Node, "", 0, 0, { size = SIZE, width = WIDTH - 24 })
    text.Overflow, text.MaxLines, text.Height, text.EndsInDots = LabelOverflow.ClampContent, 2, LINE + SECOND, true
    text.Pivot = Pivot.TopLeft
    texts[i] = text
  end
  ui.press(strip.Node, function() windows.toggle("CHAT") end)
  strip.ResizesCollider = true

  local function fade(alpha, time)
    if not strip:Exists() then return end
    TweenAlpha.Start(strip.Node, time, alpha)
    for _, text in ipairs(texts) do
      TweenAlpha.Start(text.Node, time, alpha)
      for _, face in pairs(LuaUtil.createLuaTable(text.Node.Children)) do TweenAlpha.Start(face, time, alpha) end
    end
  end

  local timer
  local function wake()
    fade(1, 0.1)
    if timer then LuaUtil.removeFrameTimer(timer) end
    timer = LuaUtil.addFrameTimer("talk", SILENCE, 1, function() fade(FAINT, FADE) end)
  end
  EventListener.Get(strip.Node).Hovered = function(_, isOver)
    if isOver then wake() end
  end

  -- The newest is the lowest.
  chats.watch(strip.Node, function()
    local top = EDGE
    for i, text in ipairs(texts) do
      local line = chats.lines[#chats.lines + 1 - i]
      chats.write(text, line and chats.showAll(line) or "")
      if line then top = top + LINE + (text.LineCount - 1) * SECOND end
      text.Node.LocalPosition = Vector3(12, top - (LINE - SIZE) / 2)
    end
    strip.Height = top + EDGE
    strip.Node.Active = #chats.lines > 0
    wake()
  end)
end
