-- The foot of the screen: how far the role is on its way to the next level, and its power when that changes.

import("ExpPanel")

-- Steps of a thirtieth of a second: how long the power counts, and how long it is then still shown.
local COUNT, SHOWN = 20, 45

-- The new power over the middle of the screen's foot, counting up from the old one.
local function power(corner)
  local node = ui.node(corner, "power", 0, 62) -- below the warning of a blow
  local item = UICreate.createZhanliItem(node, 0, 0, 1, 0, 1)
  local known, from, step = hero.force, hero.force, 0
  node.Active = false

  local timer
  local function count()
    step = step + 1
    item:setValue(math.floor(from + (known - from) * math.min(1, step / COUNT)))
    if step < COUNT + SHOWN then return end
    node.Active = false
    LuaUtil.removeFrameTimer(timer)
    timer = nil
  end

  hero.watch(node, function()
    if hero.force == known then return end
    from, known, step = known, hero.force, 0
    node.Active = true
    timer = timer or LuaUtil.addFrameTimer("power", 1, 0, count)
  end)
end

return function(corner)
  local experience = ExpPanel(corner)
  experience:resize()
  MsgUtil.addEventListener("Window_resize", function()
    if corner:Exists() then experience:resize() end
  end)
  power(corner)
end
