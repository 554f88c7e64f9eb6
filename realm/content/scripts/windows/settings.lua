-- How the world is drawn: what a slow machine can do without. The choices are kept, and hold from the next start on too.

import("Quality") import("StoredSettings")

local rows = {
  { key = "shadows", caption = "陰影", options = { { "關", 0 }, { "簡單", 1 }, { "柔和", 2 } },
    get = function() return Quality.Shadows end, set = function(value) Quality.Shadows = value end },
  { key = "resolution", caption = "清晰度", options = { { "省電", 50 }, { "普通", 75 }, { "清晰", 100 } },
    get = function() return Quality.Resolution * 100 end, set = function(value) Quality.Resolution = value / 100 end },
  { key = "smooth", caption = "平滑邊緣", options = { { "關", 0 }, { "開", 1 } },
    get = function() return Quality.IsSmooth and 1 or 0 end, set = function(value) Quality.IsSmooth = value == 1 end },
}

for _, row in ipairs(rows) do
  if StoredSettings.Has(row.key) then row.set(StoredSettings.Int(row.key)) end
end

local function build(body)
  for i, row in ipairs(rows) do
    local y = 166 - i * 64
    ui.text(body, row.caption, -232, y, { size = 20, pivot = Pivot.Left })
    local show
    show = ui.choice(body, row.options, -104, y, 104, function(value)
      row.set(value)
      StoredSettings.Set(row.key, value)
      StoredSettings.Flush()
      show(value)
    end)
    show(row.get())
  end
  ui.button(body, "離開", 0, -96, 136, function() windows.open("QUITTIPS") end)
end

return { title = "設置", width = 464, height = 248, build = build }
