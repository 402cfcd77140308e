-- Runs functions later, by the game's clock.

local M = {}
local waiting = {}
local clock = 0

function M.After(seconds, action)
  table.insert(waiting, {due = clock + seconds, action = action})
end

function M.Run(now)
  clock = now
  for i = #waiting, 1, -1 do
    if waiting[i].due <= now then
      table.remove(waiting, i).action()
    end
  end
end

return M
