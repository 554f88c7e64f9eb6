-- Asks whether the player really wants to go, and where to.

local choices = {
  { "再待一會", function() windows.close("QUITTIPS") end },
  { "返回登入", function() LuaUtil.senSDKexit(false) end },
  { "離開遊戲", function() LuaUtil.senSDKexit(true) end },
}

local function build(body)
  ui.text(body, "夜還長，真的要走了嗎？", 0, 32, { size = 20 })
  for i, choice in ipairs(choices) do
    local button = ui.button(body, choice[1], (i - 2) * 144, -28, 136, choice[2])
    if i > 1 then button.styleName = "Button1" end -- nobody shall leave by mistake
  end
end

return { title = "離開", width = 424, height = 104, build = build }
