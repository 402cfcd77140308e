-- The first script to run. The game calls these functions by name.

local timer = require "frameworks.timer"

function Update(now)
  timer.Run(now)
end

-- The entries of the settings screen. The last three are asked for only while no web address is set for them.
function GameSettingPanel_SDKPresentFAQView()
  UIManager.OpenUI("HelpPanel", "start")
end

function GameSettingPanel_Community()
  UIManager.OpenUI("HelpPanel", "community")
end

function GameSettingPanel_TermOfService()
  UIManager.OpenUI("HelpPanel", "rules")
end

function GameSettingPanel_PrivacyPolicy()
  UIManager.OpenUI("HelpPanel", "privacy")
end
