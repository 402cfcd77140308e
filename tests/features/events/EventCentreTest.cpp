// The event centre over the ends of rounds. The test moves the clock.
#include "engine/widgets/Label.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "features/events/center/PopUpActivityDesc.h"
#include "features/events/pass/BattlePassUI.h"
#include "standin/Commands.h"
#include "standin/Events.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

const PanelSample centre{ActivityCenter()};
const PanelSample rules{ActivityRules(ActivityVO_Client{"Fair", "Rules", "Be kind."})};

constexpr int kWest = ActivityManager::WEST_OVERLORD_1, kPass = ActivityManager::BATTLE_PASS;

// The clock stands still unless a test moves it, so the end of a round comes exactly when it is
// wanted. A round is known by its start: when StartOf changes, the next one has come.
class EventCentreTest : public CityOnScreenTest {
 protected:
  EventCentreTest() {
    // The managers start before the login, so that they hear what it brings.
    Start<ActivityManager, BattlePassManager>();
    LogInAnew();
    Clock::Freeze(server.Now());
    Pass(0);
  }
  void Command(const std::string& text) {
    server.WithPlayer([&](Player& player) { return ::Command::Run(player, text); });
  }
  // Zero stands for an event that the client doesn't know.
  int StartOf(int id) const {
    const ActivityPointer event = events.GetActivityByEventID(id);
    return event ? event->startTime : 0;
  }
  // The event runs from now on, and its round is known.
  void Run(int id, int seconds) {
    Command(Concat("event ", id, " 0 ", seconds));
    // The start can be compared with the present because the clock is frozen; the two seconds
    // after it put the test just inside the round.
    ASSERT_TRUE(Shows([&] { return StartOf(id) == server.Now(); }));
    Pass(2);
    Frames();
  }
  static void Frames() {
    // Three seconds of frames in little more than 60 milliseconds. The short sleeps give answers
    // real time to arrive, which stepping alone wouldn't.
    for (int i = 0; i < 60; ++i) {
      FrameLoop::Step(0.05f);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  // Compares the whole text of each label in the centre, so it finds the words of a page as well
  // as names in the list. With the centre closed it is false.
  static bool IsListed(const char* name) {
    BaseUI* panel = UIManager::instance().GetUI(UIConst::activityMainPanel);
    return panel && std::ranges::any_of(panel->object->AllInChildren<Label>(),
                                        [name](Label* label) { return label->Text() == name; });
  }
  int64_t CountAsked(int opcode) { return std::ranges::count(server.Seen(), opcode); }

  ActivityManager& events = ActivityManager::instance();
};

TEST_F(EventCentreTest, APageShowsTheNextRoundOnceItsOwnIsOver) {
  Run(kPass, 600);
  UIManager::Open(ActivityCenter{kPass});
  server.WithPlayer([](Player& player) { player.Give(Player::Gold, 100'000); });
  BattlePassManager& manager = BattlePassManager::instance();
  ASSERT_TRUE(Shows([&] { return manager.Pass() && manager.Pass()->startTime == StartOf(kPass); }));
  // Level 3 makes the change visible: the next round starts at 1 again.
  manager.ReqBuyBattlePass(3);
  ASSERT_TRUE(Shows([&] { return manager.Pass()->currentLevel == 3; }));
  UIManager::instance().OpenUI(UIConst::battlePassBuyLevel);
  ASSERT_TRUE(Shows([] { return UIManager::instance().Opening(UIConst::battlePassBuyLevel); }));
  // Made while the round runs and called after its end, when it must do nothing.
  auto buy = ActivityManager::DuringRound(kPass, [&] { manager.ReqBuyBattlePass(0); });

  const int first = StartOf(kPass);
  const int64_t asked = CountAsked(ProtoDef::GET_ACTIVITY_BASICINFO);
  Heard();
  // With the two seconds from Run this is 602, just past the end at 600.
  Pass(600);
  SceneObject::FindOfType<BattlePassUI>()->object->Call("ClickReward");
  EXPECT_TRUE(Shows([&] { return StartOf(kPass) != first && manager.Pass()->currentLevel == 1; }));
  EXPECT_EQ(std::ranges::count(Heard(), "MSG_NET_STATUSERROR"), 0) << "it tells that the event has ended";
  buy();
  Frames();
  EXPECT_EQ(CountAsked(ProtoDef::GET_ACTIVITY_BASICINFO), asked + 1) << "for all events";
  EXPECT_EQ(manager.Pass()->currentLevel, 1) << "what was meant for the last round isn't bought in this one";
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::battlePassBuyLevel));
  EXPECT_TRUE(IsListed("Level 1"));
}

// The list that it gives tells nothing new then.
TEST_F(EventCentreTest, AServerThatIsBehindIsAskedOnceMore) {
  Run(kPass, 600);
  UIManager::Open(ActivityCenter{kPass});
  const int first = StartOf(kPass);
  const int64_t asked = CountAsked(ProtoDef::GET_ACTIVITY_BASICINFO);
  // The server is at second 597 of 600, but the client is set four ahead, to 601, and takes the
  // round for finished.
  server.Advance(595);
  TimeUtils::SetServerTime(static_cast<int>(server.Now()) + 4);
  Frames();
  // One request in 60 frames: the client doesn't repeat it while the answer stays the same.
  EXPECT_EQ(CountAsked(ProtoDef::GET_ACTIVITY_BASICINFO), asked + 1);
  EXPECT_EQ(StartOf(kPass), first);
  // Now the server is at 602 and has a new round to tell of.
  server.Advance(5);
  TimeUtils::SetServerTime(static_cast<int>(server.Now()) + 4);
  EXPECT_TRUE(Shows([&] { return StartOf(kPass) != first; }));
}

TEST_F(EventCentreTest, WhoLooksAtAnEventThatIsOverComesBackToTheList) {
  Run(kWest, 600);
  UIManager::Open(ActivityCenter{kWest});
  Frames();
  ASSERT_FALSE(IsListed("Battle pass"));
  // The server's real list without the one event, so nothing else changes for the client.
  pb::GetActivityBasicInfoResp others =
      server.WithPlayer([](Player& player) { return TimedEvent::List(player); });
  auto& infos = *others.mutable_baseinfos();
  infos.erase(std::ranges::find(infos, kWest, &pb::ActivityBasicInfo::activityid));
  server.Push(ProtoDef::PUSH_ACTIVITY_BASIC_LIST, others);
  EXPECT_TRUE(Shows([&] { return IsListed("Battle pass") && !IsListed("Lord of the west"); }));
}

TEST_F(EventCentreTest, ADayBeginsForTheWorldAndForEachEvent) {
  constexpr int kDay = 86400;
  Hear({ActivityManager::MSG_NEW_DAY});
  // Long enough to have a second day.
  Run(kWest, 5 * kDay);
  Heard();
  // Seconds to the next midnight in UTC.
  const auto midnight = static_cast<int>(kDay - server.Now() % kDay);
  Pass(midnight + 5);
  Frames();
  // Reading empties what was heard, so the number is kept before the next frames.
  const size_t atMidnight = Heard().size();
  EXPECT_GE(atMidnight, 1u);
  Frames();
  EXPECT_TRUE(Heard().empty()) << "once";
  // Both leaps make a day and 4 seconds. If midnight is 36000 away, they are 36005 and 50399,
  // together 86404. Run had already used 2, so the event is 6 seconds into its second day.
  Pass(kDay - midnight - 5 + 4);
  Frames();
  EXPECT_FALSE(Heard().empty()) << "its second day, at the hour of its start";
}

}  // namespace
