-- What was said in each channel, and a field to join in.

local LONGEST = 40
local WIDTH, HEIGHT = 464, 424

local function build(body)
  local top = HEIGHT / 2
  local list = ui.scroll(body, -WIDTH / 2, top - 60, WIDTH - 24, HEIGHT - 124)
  local field = ui.input(body, "說點什麼…", -56, 22 - top, WIDTH - 112, LONGEST)
  local channel, showChannel

  local function show()
    ui.clear(list.node)
    local y = 0
    for _, line in ipairs(chats.lines) do
      if line.type == channel.type then
        local text = ui.text(list.node, chats.show(line), 0, y, { pivot = Pivot.TopLeft, width = WIDTH - 24 })
        y = y - text.Height - 8
      end
    end
    list.refresh()
    list.toEnd()
  end

  local function say()
    if field.Value:find("%S") then chats.say(channel.type, field.Value) end
    field.Value = ""
  end
  field.Submitted = say
  local send = ui.button(body, "發送", WIDTH / 2 - 52, 22 - top, 104, say)

  local function choose(wanted)
    channel = wanted
    field.Node.Active, send.Node.Active = not wanted.isSilent, not wanted.isSilent
    showChannel(wanted)
    show()
  end

  local options = {}
  for i, each in ipairs(chats.channels) do options[i] = { each.name, each } end
  showChannel = ui.choice(body, options, -4 - WIDTH / 2, top - 22, 104, choose)
  choose(chats.channels[1])
  chats.watch(body, show)
end

return { title = "聊天", width = WIDTH, height = HEIGHT, side = -1, build = build }
