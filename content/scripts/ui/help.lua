-- Answers to common questions, and the towns of the account, which the support asks for.

local timer = require "frameworks.timer"

local ROLE_LIST = 11
local TOPICS = {"start", "community", "rules", "privacy"}

local M = {}

local function ShowTowns(packet)
  local names = {}
  for _, role in ipairs(LuaNet.Read(packet).roles) do
    table.insert(names, role.player.name .. " (" .. role.server.name .. ")")
  end
  M.towns:GetComponent("Label").text = Language.GetLang("help_towns") .. " " .. table.concat(names, ", ")
end

function M:Awake()
  for _, topic in ipairs(TOPICS) do
    self.module:OnClick(self[topic], self.Choose, topic)
  end
  self.module:OnClick(self.close, function() UIManager.CloseUI("HelpPanel") end)
end

function M:OnShow(parameters)
  self:Choose(nil, parameters[1] or TOPICS[1])
  self.towns:GetComponent("Label").text = ""
  Dispatcher.Add("MSGP_" .. ROLE_LIST, ShowTowns)
  LuaNet.Send(ROLE_LIST, {})
  timer.After(10, function()
    if IsAlive(self.towns) and self.towns:GetComponent("Label").text == "" then
      self.towns:GetComponent("Label").text = Language.GetLang("help_no_answer")
    end
  end)
end

function M:OnDisable()
  Dispatcher.Remove("MSGP_" .. ROLE_LIST, ShowTowns)
end

-- Tapped, or asked for by the game.
function M:Choose(_, topic)
  for _, other in ipairs(TOPICS) do
    self[other]:GetComponent("Image").sprite = other == topic and "tab_on" or "tab_off"
  end
  self.answer:GetComponent("Label").text = Language.GetLang("help_" .. topic .. "_text")
end

return M
