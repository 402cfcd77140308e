// The settings as the player uses them, against the game server.
#include "core/GameUtils.h"
#include "core/settings/GameSetting.h"
#include "core/settings/LocalDataManager.h"
#include "engine/device/Display.h"
#include "features/hero/UserGeneral.h"
#include "hud/settings/GameLanguageSettingPanel.h"
#include "hud/settings/RoleManagerPanel.h"
#include "hud/settings/SwitchListPanel.h"
#include "net/NetworkService.h"
#include "tests/city/PlayedCity.h"
#include "tests/ui/UiFixture.h"
#include "ui/dialogs/ConfirmPanel.h"

namespace {

// The tests derive from PlayedCityTest and not from UiFixture, so this opens Tap to them. No
// Finger is ever created.
struct Finger : UiFixture {
  using UiFixture::Tap;
};

class SettingsPanelsTest : public PlayedCityTest {
 protected:
  SettingsPanelsTest() {
    // Layouts known from before are dropped first, so that the panels are built from the ones in
    // the source folder.
    Layout::ForgetAll();
    Layout::ReadFrom(Folders::Source() + "/src");
    Start<GameSetting, UserGeneral>();
  }
  // Opens the panel and waits until it exists, then half a second more, so that it has settled
  // before something is tapped. T has to be the class that belongs to info.
  template<class T>
  T* Open(UIDataInfo& info) {
    ui.OpenUI(info);
    StepUntil([&] { return ui.GetUI(info) != nullptr; });
    FrameLoop::Step(0.5f);
    return ui.Get<T>(info);
  }
  // The tests name a switch by its index in this list: on the common panel 0 is the music and 3
  // the frame rate.
  static std::vector<Toggle*> Switches(const BaseUI& panel) { return panel.object->AllInChildren<Toggle>(); }
  static std::vector<bool> Values(const BaseUI& panel) {
    std::vector<bool> values;
    for (Toggle* one : Switches(panel)) values.push_back(one->Value());
    return values;
  }
  int Asked(int opcode) { return static_cast<int>(std::ranges::count(server.Seen(), opcode)); }

  UIManager& ui = UIManager::instance();
  GameSetting& settings = GameSetting::instance();
};

TEST_F(SettingsPanelsTest, OptionsHoldAtOnceAndLast) {
  LocalDataManager::ClearData();
  auto* panel = Open<GameCommonSettingPanel>(UIConst::GameCommonSettingPanel);
  EXPECT_EQ(Values(*panel), (std::vector{true, true, true, true, true, false}));
  EXPECT_TRUE(settings.Priorityselection()) << "the shown value is the one that holds";
  Hear({MsgDef::MSG_MUSIC_SETTING_CHANGE, MsgDef::MSG_SOUND_SETTING_CHANGE});
  Heard();
  // Both switches start as true. Turning off 3 raises the frame rate from 30 to 60, and the next
  // tap brings 30 back. Only the music has a message here, so just one is heard.
  for (int i : {0, 3}) Finger::Tap(Switches(*panel)[i]->object);
  EXPECT_FALSE(settings.Music());
  EXPECT_EQ(Display::FrameRate(), 60);
  EXPECT_EQ(Heard(), std::vector<std::string>{std::string(MsgDef::MSG_MUSIC_SETTING_CHANGE)});
  Finger::Tap(Switches(*panel)[3]->object);
  EXPECT_EQ(Display::FrameRate(), 30);
  ui.CloseUI(UIConst::GameCommonSettingPanel);
  FrameLoop::Step(0.1f);
  panel = Open<GameCommonSettingPanel>(UIConst::GameCommonSettingPanel);
  // The reopened panel shows what was stored: the music is off, and switch 3 is on again after its
  // two taps.
  EXPECT_EQ(Values(*panel), (std::vector{false, true, true, true, true, false}));
}

TEST_F(SettingsPanelsTest, NotificationsLiveAtTheServer) {
  Open<GamePushSettingPanel>(UIConst::GamePushSettingPanel);
  ui.CloseUI(UIConst::GamePushSettingPanel);
  FrameLoop::Step(0.1f);
  EXPECT_EQ(Asked(ProtoDef::FBTOKEN_ON_OFF), 0) << "nobody has told what the player wants";

  // The server's answer to this message brings the player's choices. Until then IsPushKnown is
  // false, and closing the panel sends nothing.
  NetworkService::GameClientSend(ProtoDef::LOGIN_SUCCESSFUL, pb::LoginFBtoken());
  ASSERT_TRUE(StepUntil([&] { return settings.IsPushKnown(); }));
  auto* panel = Open<GamePushSettingPanel>(UIConst::GamePushSettingPanel);
  EXPECT_EQ(Values(*panel), std::vector(7, true));
  Finger::Tap(Switches(*panel)[1]->object);
  ui.CloseUI(UIConst::GamePushSettingPanel);
  // The panel was closed twice in this test, but only the second closing, with known values, leads
  // to a request.
  ASSERT_TRUE(StepUntil([&] { return Asked(ProtoDef::FBTOKEN_ON_OFF) == 1; }));
  auto kept = server.WithPlayer([](Player& player) { return player.Kept<pb::FBtokenOnOff>(); });
  EXPECT_TRUE(kept.scout());
  // One tap on switch 1 is expected to leave these four off together, while scout has a switch of
  // its own and stays on.
  EXPECT_FALSE(kept.battle() || kept.chat() || kept.mass() || kept.active());
}

TEST_F(SettingsPanelsTest, LanguageChangesAtOnce) {
  // Starts from English, so that the choice below is a real change. The lord's panel is opened
  // first and so lies behind the settings.
  UseLanguage(LanguageType::EN);
  auto* lord = Open<BasePanel>(UIConst::generalSelfPanel);
  auto* panel = Open<GameLanguageSettingPanel>(UIConst::GameLanguageSettingPanel);
  // The row is named after the number of its language, the same 1 that is stored below.
  Finger::Tap(GameUtils::GetTranformChildByName(panel->object, "1")->InChildren<Toggle>()->object);
  toasts.clear();
  // Calls the handler by its name, beginning at the panel's object, in place of a tap on the
  // button.
  panel->object->CallUpwards("SureChangeLanage");
  EXPECT_EQ(Language::instance().Type(), LanguageType::CN);
  EXPECT_EQ(LocalDataManager::GetInt("LanguageType"), 1);
  EXPECT_EQ(LocalDataManager::GetCurInt("LanguageType"), 1);
  // The toast is in the new language already, so the switch must happen before its text is looked
  // up.
  EXPECT_EQ(toasts, std::vector<std::string>{"语言切换成功"});
  // The labels of open panels are written anew with the next frame, not within the call.
  FrameLoop::Step(0.05f);
  const auto labels = lord->object->AllInChildren<Label>();
  const std::string motto = Language::GetLang("general_panel_15");
  EXPECT_TRUE(std::ranges::any_of(labels, [&](Label* label) { return label->Text() == motto; }))
      << "what the panel behind has written changes too";
}

TEST_F(SettingsPanelsTest, RolesAreListedByRankAndBoundedByTheKingdom) {
  auto* panel = Open<RoleManagerPanel>(UIConst::roleManagerPanel);
  // Waits for the server's own list with its single role. If it came later, it would replace the
  // one made up below.
  ASSERT_TRUE(StepUntil([&] { return settings.RoleList.size() == 1; }));
  auto role = [](int level, int kingdom, int64_t uid) {
    pb::RoleCountOfServer entry;
    entry.mutable_player()->set_buildlevel(level);
    entry.mutable_player()->set_uid(uid);
    entry.mutable_player()->set_name(std::to_string(uid));
    entry.mutable_server()->set_serverid(kingdom);
    return entry;
  };
  pb::RoleChangeResp reply;
  const int64_t mine = UserGeneral::instance().GameUid;
  // 3 << 31 is 6442450944. The two ids differ by more than 32 bits hold, and the difference cut to
  // an int would be negative, so a comparison that narrows it would turn the order round.
  for (auto& one : {role(3, 1, mine), role(5, 1, 7), role(3, 2, 8), role(3, 1, mine + (int64_t{3} << 31))}) {
    *reply.add_roles() = one;
  }
  Receive(ProtoDef::RoleList, reply);
  std::vector<int64_t> order;
  for (auto& one : settings.RoleList) order.push_back(one.player().uid());
  // The higher level comes first, so 7 leads with level 5. Among those of level 3 the higher
  // kingdom leads, which is 8 in kingdom 2, and within one kingdom the larger uid.
  EXPECT_EQ(order, (std::vector<int64_t>{7, 8, mine + (int64_t{3} << 31), mine}));
  auto cells = panel->object->AllInChildren<RoleManagerItem>();
  ASSERT_EQ(cells.size(), 5u) << "with the place for a new one";
  Hear({MsgDef::MSG_ROLE_CHANGE, MsgDef::MSG_ROLE_CREATE});
  Heard();
  // The fourth cell is the player's own role, the last in the order above.
  Finger::Tap(cells[3]->object);
  EXPECT_EQ(Heard(), std::vector<std::string>()) << "he plays already";

  auto* list = Open<ServerListPanel>(UIConst::serverListPanel);
  ASSERT_TRUE(StepUntil([&] { return list->object->AllInChildren<ServerListItem>().size() == 10; }));
  auto kingdoms = list->object->AllInChildren<ServerListItem>();
  toasts.clear();
  // Three of the four roles live in kingdom 1, and it takes no more: a toast says so and nothing
  // is sent. Kingdom 2 has one role and still has room.
  Finger::Tap(kingdoms[0]->object->InChildren<Button>()->object);
  EXPECT_EQ(toasts, std::vector{Language::GetLang("server_role_max")});
  EXPECT_EQ(Heard(), std::vector<std::string>());
  Finger::Tap(kingdoms[1]->object->InChildren<Button>()->object);
  EXPECT_EQ(Heard(), std::vector<std::string>()) << "a new character stays for good";
  // The choice of a kingdom only opens the question; the message goes out when it is confirmed.
  UIManager::instance().Get<ConfirmPanel>(UIConst::confirmPanel)->BtnConfirmClick();
  EXPECT_EQ(Heard(), std::vector<std::string>{std::string(MsgDef::MSG_ROLE_CREATE)});
}

TEST_F(SettingsPanelsTest, TheServerKeepsEachRole) {
  // Returns role and kingdom as one number, the kingdom in the last digit, so a single comparison
  // checks both, and dividing by 10 gives the role back.
  auto enter = [&](const char* account, bool isNew, int64_t role) {
    pb::LoginReq login;
    login.set_uuid(account);
    login.set_isnew(isNew);
    login.set_serverid(2);
    login.set_gameuid(role);
    return server.WithPlayer([&](Player& player) {
      // Static, so that all calls share one Roles. A fresh one would know nothing of the accounts
      // that entered before.
      static Roles roles{{}};
      roles.Enter(player, login);
      return player.state.gameuid() * 10 + player.state.serverid();
    });
  };
  const int64_t first = enter("player", false, 0), second = enter("player", true, 0);
  // 11 is one role further (10) and one kingdom further (1).
  EXPECT_EQ(second, first + 11);
  EXPECT_EQ(enter("player", false, 0), second) << "the one played last";
  EXPECT_EQ(enter("player", false, first / 10), first);
  // The other account gets the same number as the first, so a role's id is unique only within its
  // account.
  EXPECT_EQ(enter("other", false, 0), first) << "a new account";
  // Asks once more after the other account has entered, which must not have touched this one's
  // roles.
  EXPECT_EQ(enter("player", false, second / 10), second);
}

}  // namespace
