-- The upper middle: the life of whoever the role fights that is more than a common beast, and of a player it has chosen.

for _, name in ipairs({ "AnKind", "ThingUtil" }) do import(name) end

local WIDTH, HEAD = 420, 48

-- Steps between two looks.
local PAUSE = 6

-- Only somebody in sight, and alive.
local function chosen()
  local id = PlayerData.getInstance().selectedId
  local thing = id ~= 0 and ThingUtil.instance:getThingById(id)
  local record = thing and thing.data
  if record and (record.kind == AnKind.USER or record.kind == AnKind.MONSTER and record.isBoss) and number(record.hp) > 0 then return record end
end

-- The number of a player's picture; nothing for monsters.
local function pictureOf(record) return record.kind == AnKind.USER and record.picture or nil end

return function(corner)
  local node = ui.node(corner, "boss", 0, 0)
  local name = ui.text(node, "", 0, -28, { size = 18, outline = true })
  local life = ui.bar(node, "progressBar_bg2", "progressBar_fg4", -WIDTH / 2, -52, WIDTH, 16)
  local shown, picture, head

  -- Players have a face.
  local function show(record)
    if head then head:Destroy() end
    head = nil
    shown, picture = record.roleId, pictureOf(record)
    name.Text, name.Color = record.nickname, picture and ui.light or ui.foe
    if not picture then return end
    head = ui.node(node, "head", -WIDTH / 2 - HEAD / 2 - 8, -44)
    ui.picture(head, "head_kuang", 0, 0, HEAD + 6)
    ui.head(head, shown, record.gender, picture, 0, 0, HEAD)
  end

  local function look()
    if not node:Exists() then return end
    local record = chosen()
    node.Active = record ~= nil
    hud.foe = record and record.roleId -- its name and life needn't be shown twice
    if not record then return end
    if record.roleId ~= shown or pictureOf(record) ~= picture then show(record) end
    life(number(record.hp) / math.max(1, number(record.maxHp)))
  end
  look()
  LuaUtil.addFrameTimer("boss", PAUSE, 0, look)
end
