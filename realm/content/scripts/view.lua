-- The server tells of the players in view; the client takes each of them as a table, whose lists count from 0.

import("AudioManager")
import("PlayerData")

local config = require("tables")

-- Water and reeds are heard where they are. The client ends these sounds when it leaves the map.
MsgUtil.addEventListener("MapShowEvent", function()
  local map = config("scene")[PlayerData.getInstance().data.scene_id]
  for _, sound in ipairs(map and map.scence_sound or {}) do AudioManager.play(sound, 0) end
end)

local function from0(list)
  local result = {}
  for i, item in ipairs(list) do result[i - 1] = item end
  return result
end

message.hear(80400102, function(view)
  for _, player in ipairs(view.player_list) do
    player.titles, player.state_list = from0(player.titles), from0(player.state_list)
    MsgUtil.callFunc("addUser", player)
  end
end)
