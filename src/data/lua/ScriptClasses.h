// What scripts reach besides scene objects and components (see engine/script/Script.h):
//
//   AssetLoader.LoadAsset("HelpRow", function(template) ... end, true)
//   AssetLoader.UnloadAsset("HelpRow")
//   Language.GetLang("gamesetting_help", {name = "Bob"})
//   ConfigLoader.Get("ConfItem", 1040033).Icon                           -- nil for a row that isn't there
//   UIManager.OpenUI("HelpPanel", ...)
//   UIManager.CloseUI("HelpPanel")
//   Dispatcher.Add("MSGP_11", OnRoles)
//   Dispatcher.Remove("MSGP_11", OnRoles)
//   Dispatcher.Send("MSG_LOG_UIMSG", "a tip", 0)
//   LuaNet.Send(11, {})
//   LuaNet.Read(packet).roles[1].player.name
//   Application.OpenURL("https://...")
#pragma once

class Script;

struct ScriptClasses {
  static void Open(Script& script);
};
