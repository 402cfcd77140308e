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
//   NetworkService.GameClientSend(11, {}, function(success, packet) print(packet._Status) end)
//   AudioManager.PlayEffect("ui_click")
//   Application.OpenURL("https://...")
//
// A feature opens its own classes where they are written, see engine/script/ScriptClass.h. Scripts count on
// these names, whoever brings them:
//
//   components, found with Find("Name"):  BaseUI, BaseUIBuilding, BuildingFunctionPanel, BuildingTips,
//     BundleRequire, CityAni_Guid, CityCameraController, HomeMap, LuaBehaviour, LuaPanel, MainPanel,
//     NoviceGuidPanel, RenderQueueEdit, UIBlurBg, UIButtonClick
//   managers, Name.instance():  AnalyticsAttr, AudioManager, CityManager, ConfigLoader, LuaManager,
//   NoviceGuid,
//     SDKManager, UIManager, UserMission, UserPurchase, VornSDK, WildShootingManager
//   functions, constants and records:  AssetLoader, BaseBuilding, BuildingType, CompentTool, GameUtils,
//   Language,
//     LuaNet, NetworkService, Packet, S2CLoginInfo, UIDataInfo, UILayType, UIPopType, UIType
//   and a table of functions in the place of an IActivityTemplate, the page of an event
#pragma once

class Script;

struct ScriptClasses {
  static void Open(Script& script);
};
