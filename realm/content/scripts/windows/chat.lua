-- What was said in each channel, and a field to join in.

local LONGEST = 40
local WIDTH, HEIGHT = 480, 320

local function build(body)
  local list = ui.scroll(body, -WIDTH / 2, 132, WIDTH, HEIGHT)
  local field = ui.input(body, "說點什麼…", -56, -228, WIDTH - 112, LONGEST)
  local send, tabs, channel = nil, {}, nil

  local function show()
    ui.clear(list.node)
    local y = 0
    for _, line in ipairs(chats.lines) do
      if line.type == channel.type then
        local text = ui.text(list.node, chats.show(line), 0, y, { size = 18, pivot = Pivot.TopLeft, width = WIDTH })
        y = y - text.Height - 8
      end
    end
    list.refresh()
    list.toEnd()
  end

  local function choose(wanted)
    channel = wanted
    for _, tab in ipairs(tabs) do tab.sprite.SpriteName = tab.channel == wanted and "tab_normal" or "tab_selected" end
    field.Node.Active, send.Node.Active = not wanted.isSilent, not wanted.isSilent
    show()
  end

  local function say()
    if field.Value:match("%S") then chats.say(channel.type, field.Value) end
    field.Value = ""
  end

  send = ui.button(body, "發送", WIDTH / 2 - 52, -228, 104, say)
  field.Submitted = say
  for i, each in ipairs(chats.channels) do
    local tab = ui.picture(body, "tab_selected", (i - 1) * 120 + 56 - WIDTH / 2, 164, 112, 44)
    ui.text(tab.Node, each.name, 0, 1, { size = 18 })
    ui.press(tab.Node, function() choose(each) end)
    tabs[i] = { sprite = tab, channel = each }
  end
  choose(chats.channels[1])
  chats.watch(body, show)
end

return { title = "聊天", width = 544, height = 560, x = -336, build = build }
