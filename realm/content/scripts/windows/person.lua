-- What somebody in the town has to say to whoever comes up to them.

local function build(body, request)
  local people = ConfigManager.getInstance():getMiniJson("entry_npc")
  local head
  local name = ui.text(body, "", -164, 30, { size = 24, color = ui.gold, pivot = Pivot.Left })
  local words = ui.text(body, "", -164, 4, { size = 20, pivot = Pivot.TopLeft, width = 428 })

  local function show(again)
    if head then head.Node:Destroy() end
    head = ui.picture(body, "head_" .. (LuaUtil.getString(people, again.data .. ".pic_path") or ""), -222, 0)
    name.Text = LuaUtil.getString(people, again.data .. ".name") or ""
    words.Text = LuaUtil.getString(people, again.data .. ".descript") or ""
  end
  show(request)
  return show
end

return { width = 528, height = 88, y = -240, build = build }
