/*
 * Runs small Lua scripts inside the engine and checks what passes between them and C++. The
 * fixture serves script texts as asset bundles, which the update brings in before LuaManager or a
 * LuaBehaviour can load them by name. Tests then step frames, send messages or touch the screen,
 * and read the outcome back from Lua globals with Eval. The Lua environment is one for the whole
 * process, so globals such as log and module carry over from script to test.
 */
#include <gmock/gmock.h>

#include <sstream>

#include "engine/input/Input.h"
#include "engine/values/Clock.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/UiRoot.h"
#include "net/Packet.h"
#include "proto/LoginMsg.pb.h"
#include "scripts/LuaBehaviour.h"
#include "scripts/LuaManager.h"
#include "scripts/ScriptMessages.h"
#include "tests/data/BundleFixture.h"

using testing::ElementsAre;

namespace {

struct LuaTest : BundleFixture {
  // Scripts by the keys of their assets.
  void ServeScripts(const std::map<std::string, std::string>& scripts) {
    // A key such as "ui@row" gives the bundle "scripts_ui@row" with an asset named "row", the part
    // after the last '@'. Without an '@', rfind gives npos, and adding 1 wraps to 0, which takes
    // the whole key.
    for (auto& [key, text] : scripts) {
      Serve("scripts_" + key, {{std::string_view(key).substr(key.rfind('@') + 1), Kind::Text, text}});
      // Relies on Serve having just added its entry at the end of the list.
      manifest.bundleLibList.back().assets = {key};
    }
    ServeManifest();
    EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  }
  // Puts "return" before the text, so it takes an expression; statements have to be wrapped in a
  // function that is called at once.
  static Value Eval(const std::string& text) { return LuaManager::Env().Run("return " + text, "test")[0]; }
  static void Frames(int count) {
    // The condition is never met, so the count alone ends the run.
    RunUntil([] { return false; }, count);
  }
  LuaBehaviour* Behaviour(const std::string& script) {
    SceneObject* object = SceneObject::Create("driven");
    // The object stays inactive until the script and its injections are set, because Awake, which
    // needs both, runs on activation.
    object->SetActive(false);
    // The part is a grandchild, so the injection has to be found below the direct children.
    SceneObject::Create("part", SceneObject::Create("middle", object));
    auto* behaviour = object->Add<LuaBehaviour>();
    behaviour->mLuaScript = script;
    behaviour->mInjections = "part";
    object->SetActive(true);
    return behaviour;
  }
};

}  // namespace

TEST_F(LuaTest, TheMainModuleRunsOnceAndIsCalledEachFrame) {
  ServeScripts(
      {{"frameworks@luamain", "runs = (runs or 0) + 1; require 'Ui.Tools'; function Update(t) now = t end"},
       {"ui@tools", "tools = true"}});
  int completed = 0;
  struct Listener {
    int& completed;
    void OnComplete(const Message&) { ++completed; }
  } listener{completed};
  Dispatcher::Add(MsgDef::MSG_LOAD_LUA_COMPLETE, &listener, &Listener::OnComplete);
  LuaManager& lua = LuaManager::instance();
  Frames(2);
  // Frames alone don't start the main module; its counter is still nil.
  EXPECT_TRUE(Eval("runs").IsNone());
  SceneObject::Create("scene")->Add<LuaInitComponent>();
  lua.LoadLua();
  lua.LoadLua();
  // Both calls of LoadLua send the message, while the module's own counter stays at 1.
  EXPECT_EQ(completed, 2);
  EXPECT_EQ(Eval("runs").ToInt(), 1);
  EXPECT_TRUE(Eval("tools").ToBool());
  Frames(1);
  EXPECT_FLOAT_EQ(Eval("now").ToDouble(), Time::Now());
  // The dispatcher holds the address of a local object, so it has to be removed before the test
  // returns.
  Dispatcher::Remove(MsgDef::MSG_LOAD_LUA_COMPLETE, &listener, &Listener::OnComplete);
}

TEST_F(LuaTest, AFailingScriptIsToldOnceAndTheGameGoesOn) {
  ServeScripts({{"frameworks@luamain", "function Update(now) error('at ' .. now) end"}});
  LogLines log;
  LuaManager::instance().LoadLua();
  Frames(5);
  // The error text contains the time and so can differ between the five frames; it still has to be
  // logged once, with script name and line.
  EXPECT_EQ(log.Count("frameworks.luamain:1: at "), 1);
  EXPECT_EQ(log.Count("stack traceback"), 1);
  size_t lines = log.lines.size();
  LuaManager::Call("NoSuchFunction");
  EXPECT_EQ(log.lines.size(), lines);
}

TEST_F(LuaTest, AScriptDrivesItsObject) {
  // "log or {}" keeps the entries when a reload runs the script again. Sum adds 100 if it is
  // called with another self than the module, so 3 proves both the list and the self.
  ServeScripts({{"ui@row", R"(
    log = log or {}
    local M = {}
    for _, name in ipairs {"Awake", "OnEnable", "Start", "Update", "LateUpdate", "OnDisable", "OnDestroy", "Init",
                           "OnReload", "OnDataChange", "OnAnimationEvent"} do
      M[name] = function(self, a, b)
        table.insert(log, name .. (type(a) == "string" and " " .. a or "") .. (b and " " .. b or ""))
      end
    end
    function M:Sum(list) sum = list[1] + list[2] + (self == module and 0 or 100) end
    module = M
    return M)"}});
  LuaBehaviour* row = Behaviour("ui/row.lua");
  // Empties the log after reading it, so each check sees just the calls since the last one.
  auto log = [] {
    std::string text = Eval("table.concat(log, ',')").ToText();
    Eval("(function() log = {} end)()");
    return text;
  };
  EXPECT_EQ(log(), "Awake,OnEnable");
  EXPECT_TRUE(Eval("module.part:GetName() == 'part' and module.gameObject == module.module.object").ToBool());
  Frames(2);
  EXPECT_EQ(log(), "Start,Update,LateUpdate,Update,LateUpdate");
  row->SetData("count", 5);
  // A call by name on the scene object reaches the script's function as well.
  row->object->Call("OnAnimationEvent", {"hit"});
  EXPECT_EQ(log(), "OnDataChange count 5,OnAnimationEvent hit");
  EXPECT_EQ(Eval("module.count").ToInt(), 5);
  row->ExecuteLuaFunction("Sum", Args{1, 2});
  EXPECT_EQ(Eval("sum").ToInt(), 3);
  // The name works without ".lua" too. A reload gives the script OnDestroy, Awake and Init, but no
  // OnDisable, OnEnable or second Start.
  row->LuaFileChange("", "ui/row");
  Frames(1);
  EXPECT_EQ(log(), "OnReload,OnDestroy,Awake,Init,Update,LateUpdate");
  row->object->DestroyNow();
  EXPECT_EQ(log(), "OnDisable,OnDestroy");

  LogLines warnings;
  Behaviour("ui/none.lua")->ExecuteLuaFunction("Sum", {});
  EXPECT_THAT(warnings.lines, ElementsAre("LuaBehaviour载入lua脚本错误:ui/none.lua object:driven",
                                          "Not Found Match Function In LuaBehaviour"));
}

TEST_F(LuaTest, ScriptsHearTapsAndLongPresses) {
  // Note adds a "?" when self isn't the module. The handler for nil must leave no trace, so
  // "nothing" doesn't appear in the expected log.
  ServeScripts({{"ui@row", R"(
    log = ""
    local M = {}
    local function Note(self, told, data) log = log .. data .. (self == M and "" or "?") .. " " end
    function M:Awake()
      self.module:OnClick(self.part, Note, "click")
      self.module:OnClick(self.part, Note, "click")
      self.module:OnButtonClick(self.part, Note, "button")
      self.module:OnToggleClick(self.gameObject, function(value) log = log .. tostring(value) .. " " end)
      self.module:OnLongPressBegin(self.part, Note, "long")
      self.module:OnLongPressEnd(self.part, Note, "over")
      self.module:OnClick(nil, Note, "nothing")
    end
    return M)"}});
  // The length of a press is measured on the frozen clock, so only Advance makes it longer.
  Clock::Freeze(1'700'000'000);
  UiRoot& root = UiRoot::Create("UI", LayerUI, 10);
  LuaBehaviour* row = Behaviour("ui/row");
  row->object->SetParent(root.object);
  row->object->SetLayer(LayerUI, true);
  SceneObject* part = row->object->Descendant("middle/part");
  part->GetOrAdd<Widget>()->SetSize(100, 100);
  Vector2 center = root.GetCamera().WorldToScreen({0, 0, 0});
  Frames(1);
  // No Toggle is added in this test; it is there because the script's Awake asked for
  // OnToggleClick.
  row->object->Get<Toggle>()->SetValue(true);
  // One press stays below the limit for a long press and one goes beyond it. The long one still
  // counts as a click on release, and both registrations of the same click handler are called.
  for (auto pressed : {400, 600}) {
    Input::FingerDown(0, center);
    Frames(1);
    Clock::Advance(std::chrono::milliseconds(pressed));
    Frames(2);
    Input::FingerUp(0, center);
    Frames(2);
  }
  EXPECT_EQ(Eval("log").ToText(), "true click click button long click click button over ");
  Clock::Unfreeze();
}

TEST_F(LuaTest, ScriptsLearnThatARequestWasRefused) {
  // Scripts see the packet's fields with a leading underscore.
  LuaManager::Env().Run(R"(
    Dispatcher.Add("MSGP_", function(packet) seen = packet._PacketCmdID .. " " .. packet._Status end)
  )",
                        "test");
  GameBase::Packet packet;
  packet.PacketCmdID = 11;
  packet.Status = 1003;
  Dispatcher::Send("MSGP_", packet);
  EXPECT_EQ(Eval("seen").ToText(), "11 1003");
}

TEST_F(LuaTest, MessagesAreTables) {
  pb::RoleChangeResp sent;
  pb::RoleCountOfServer& role = *sent.add_roles();
  role.mutable_server()->set_name("North");
  // Too large for 32 bits, so a narrowing on the way to Lua or back would show.
  role.mutable_player()->set_uid(9'000'000'000);
  Script& script = LuaManager::Env();
  ScriptTable table = ScriptMessages::ToTable(script, sent);
  script.Globals().Set("message", table);
  EXPECT_EQ(Eval("message.roles[1].player.uid").Or<int64_t>(0), 9'000'000'000);
  // An unset message is nil in the table, while an unset string is the empty string.
  EXPECT_TRUE(Eval("message.roles[1].server.king == nil").ToBool());
  EXPECT_EQ(Eval("message.roles[1].server.ip").ToText(), "");
  pb::RoleChangeResp read;
  ScriptMessages::Fill(read, table);
  // Equal bytes also show that Fill doesn't set fields that were absent in the message.
  EXPECT_EQ(read.SerializeAsString(), sent.SerializeAsString());
  EXPECT_THROW(ScriptMessages::Fill(read, Eval("{army = 1}").Or(ScriptTable())), ScriptError);
}

TEST_F(LuaTest, DownloadedScriptsFindTheClassesTheyCountOn) {
  std::istringstream names(
      "AssetLoader AudioManager BaseBuilding BaseUIBuilding BuildingType CityAni_Guid "
      "CityCameraController CityManager CompentTool ConfigLoader VornSDK GameUtils HomeMap "
      "Language LuaManager LuaNet MainPanel NetworkService NoviceGuid S2CLoginInfo SDKManager "
      "AnalyticsAttr UIDataInfo UILayType UIManager UIPopType UIType UserMission UserPurchase "
      "WildShootingManager");
  for (std::string name; names >> name;) EXPECT_FALSE(Eval(name).IsNone()) << name;
  // The fallback of Or differs from the expected number, so a result of another type fails the
  // check.
  EXPECT_EQ(Eval("UserPurchase.instance():GetRedPoint(4)").Or(-1), 0);
  EXPECT_EQ(Eval("UserPurchase.GetDesGold(1000, 300)").Or(0), 2000);
  EXPECT_EQ(Eval("NoviceGuid.IsRunning()").ToBool(), false);
}
