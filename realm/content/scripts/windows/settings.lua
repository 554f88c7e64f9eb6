-- How loud the game is, and how the world is drawn: what a slow machine can do without. The choices are kept, and hold from
-- the next start on too. The role's picture is chosen here as well.

import("AudioManager") import("PlayerData") import("Quality") import("SettingWindow") import("StoredSettings") import("ThingUtil")

local WIDTH, HEIGHT, ROW = 464, 456, 50

local HIDE_OTHERS = 2 -- one of the player's switches

local player = PlayerData.getInstance()

-- From 0 to 100.
local volumes = { { key = "musicVolume", caption = "音樂" }, { key = "effectVolume", caption = "音效" } }

local looks = {
  { key = "shadows", caption = "陰影", options = { { "關", 0 }, { "簡單", 1 }, { "柔和", 2 } },
    get = function() return Quality.Shadows end, set = function(value) Quality.Shadows = value end },
  { caption = "清晰度", options = { { "省電", -1 }, { "普通", 1 }, { "清晰", 3 } },
    get = function() return player.qualityLevel end, set = function(value) player.qualityLevel = value end },
  { key = "smooth", caption = "平滑邊緣", options = { { "關", 0 }, { "開", 1 } },
    get = function() return Quality.IsSmooth and 1 or 0 end, set = function(value) Quality.IsSmooth = value == 1 end },
  { caption = "其他玩家", options = { { "顯示", 0 }, { "隱藏", 1 } },
    get = function() return player:getSettingState(HIDE_OTHERS) and 1 or 0 end,
    set = function(value)
      player:setSettingState(HIDE_OTHERS, value == 1)
      ThingUtil.instance:updateShieldState()
    end },
  { caption = "顯示人數", options = { { "8", 8 }, { "20", 20 }, { "50", 50 } },
    get = function() return player.limitPlayer end,
    set = function(value)
      player.limitPlayer = value
      ThingUtil.instance:updateShieldState()
    end },
}

for _, look in ipairs(looks) do
  if look.key and StoredSettings.Has(look.key) then look.set(StoredSettings.Int(look.key)) end
end

local function slider(body, volume, y)
  UICreate.createSlider(body, 64, y, 312, 10, player[volume.key] / 100).Changed = function(value)
    player[volume.key] = math.floor(value * 100 + 0.5)
    AudioManager.resetMosicVolumn()
  end
end

local function choice(body, look, y)
  local show
  show = ui.choice(body, look.options, -104, y, 104, function(value)
    look.set(value)
    if look.key then
      StoredSettings.Set(look.key, value)
      StoredSettings.Flush()
    end
    show(value)
  end)
  show(look.get())
end

local function build(body)
  local y = (HEIGHT + ROW) / 2
  local function row(setting, add)
    y = y - ROW
    ui.text(body, setting.caption, -WIDTH / 2, y, { size = 20, pivot = Pivot.Left })
    add(body, setting, y)
  end
  for _, volume in ipairs(volumes) do row(volume, slider) end
  for _, look in ipairs(looks) do row(look, choice) end
  row({ caption = "頭像" }, function(_, _, at)
    ui.button(body, "選擇圖片", -24, at, 152, function() MsgUtil.callFunc("openAblum") end)
  end)

  local keeper = body:Add(SettingWindow)
  ui.button(body, "清理快取", -84, y - ROW - 8, 136, function() keeper:onClean() end).styleName = "Button1"
  ui.button(body, "離開", 84, y - ROW - 8, 136, function() windows.open("QUITTIPS") end).styleName = "Button1"
end

return { title = "設定", width = WIDTH, height = HEIGHT, side = -1, build = build }
