-- What the player carries, as the server tells it. pack.watch(node, show) calls show now and after each change.

import("Log") import("RedTipsConfig") import("SequenceUtil")

local changes = require("changes")

local BAG = 1

pack = { capacity = 40 }

local piles = {} -- by the pile's id
local isKnown -- all that the role had when it came
local tell, watch = changes()
pack.watch = watch

-- The answer lists all piles; those that aren't there any more are in no list.
function pack.ask()
  piles, isKnown = {}, nil
  message.send(11400101, { pack_type = BAG })
end

-- Something new lights the bag's red dot, until the bag has shown it.
function pack.mark(isNew) RedTipsConfig.getInstance():setState("pack_new", isNew and 1 or 0) end

local function put(pile)
  if not goods.isKnown(pile.entry_id) then return Log.Warn("there is no item " .. pile.entry_id) end
  local known = piles[pile.id]
  if isKnown and pile.amount > (known and known.amount or 0) then pack.mark(true) end
  pile.color = goods.quality(pile.color)
  piles[pile.id] = pile
end

message.hear(51400101, function(news)
  for _, pile in ipairs(news.updates) do
    if pile.pack_type == BAG then put(pile) end
  end
  isKnown = true
  for _, gone in ipairs(news.dels) do piles[gone.id] = nil end
  tell()
end)

-- All piles: the better things first, and things of a kind side by side.
function pack.list()
  local list = {}
  for _, pile in pairs(piles) do list[#list + 1] = pile end
  table.sort(list, function(a, b)
    if a.color ~= b.color then return a.color > b.color end
    return a.id < b.id
  end)
  return list
end

-- SequenceUtil.BODY for what the role wears, which stays listed, or PACK.
function pack.where(pile)
  return pile.equ_place > 0 and SequenceUtil.BODY or SequenceUtil.PACK
end

function pack.use(pile)
  message.send(11400107, { pack_type = BAG, itemid = pile.id, count = 1 })
end

return pack
