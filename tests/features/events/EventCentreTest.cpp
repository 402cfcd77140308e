#include "engine/widgets/Label.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "features/events/center/PopUpActivityDesc.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

const PanelSample centre{ActivityCenter()};
const PanelSample rules{ActivityRules(ActivityVO_Client{"Fair", "Rules", "Be kind."})};

class EventCentreTest : public CityOnScreenTest {
 protected:
  void Command(const char* text) {
    server.WithPlayer([text](Player& player) { return ::Command::Run(player, text); });
  }
  void Pass(int seconds) {
    server.Advance(seconds);
    TimeUtils::SetServerTime(static_cast<int>(server.Now()));
  }
  static bool IsListed(const char* name) {
    BaseUI* panel = UIManager::instance().GetUI(UIConst::activityMainPanel);
    return panel && std::ranges::any_of(panel->object->AllInChildren<Label>(),
                                        [name](Label* label) { return label->Text() == name; });
  }
};

TEST_F(EventCentreTest, AnEventThatEndsWhileItIsShownLeavesTheList) {
  Command("event 1400002 0 4; event 1400005 0 9000");
  const ActivityManager& events = ActivityManager::instance();
  // Both windows have been told.
  ASSERT_TRUE(Shows([&] {
    const ActivityPointer last = events.GetActivityByEventID(1400005);
    return last && last->endTime - last->startTime == 9000;
  }));
  ActivityCenter::Enter();
  ASSERT_TRUE(Shows([&] { return IsListed("Lord of the west") && IsListed("Battle pass"); }));
  Pass(5);
  EXPECT_TRUE(Shows([&] { return !IsListed("Lord of the west"); }));
  EXPECT_TRUE(ActivityManager::instance().IsDirty());
}

// The throne war is announced anew while the clock still shows the end of its last round.
TEST_F(EventCentreTest, AnEventThatIsAnnouncedAnewStaysWhileAnotherPageIsOpen) {
  Command("event 1400002 0 4; event 1400005 0 9000");
  const ActivityManager& events = ActivityManager::instance();
  auto startOf = [&](int id) {
    const ActivityPointer event = events.GetActivityByEventID(id);
    return event ? event->startTime : 0;
  };
  const int first = startOf(1400002);
  ASSERT_TRUE(Shows([&] { return startOf(1400002) != first; }));
  ActivityCenter::Enter();
  ASSERT_TRUE(Shows([&] { return IsListed("Lord of the west"); }));
  MsgDef::MSG_ACTIVITY_CALENDAR_INDEX.Send(events.GetActivityByEventID(1400005));
  const int second = startOf(1400002);
  Command("event 1400002 600 9000");
  ASSERT_TRUE(Shows([&] { return startOf(1400002) > second; }));
  Pass(5);
  for (int i = 0; i < 60; ++i) FrameLoop::Step(0.05f);
  EXPECT_GT(startOf(1400002), second);
}

}  // namespace
