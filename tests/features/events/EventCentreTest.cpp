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

class EventCentreTest : public CityOnScreenTest {};

TEST_F(EventCentreTest, AnEventThatEndsWhileItIsShownLeavesTheList) {
  auto command = [this](const char* text) {
    server.WithPlayer([text](Player& player) { return Command::Run(player, text); });
  };
  command("event 1400002 0 4; event 1400005 0 9000");
  const ActivityManager& events = ActivityManager::instance();
  // Both windows have been told.
  ASSERT_TRUE(Shows([&] {
    const ActivityPointer last = events.GetActivityByEventID(1400005);
    return last && last->endTime - last->startTime == 9000;
  }));
  ActivityCenter::Enter();
  auto shows = [](const char* name) {
    BaseUI* panel = UIManager::instance().GetUI(UIConst::activityMainPanel);
    return panel && std::ranges::any_of(panel->object->AllInChildren<Label>(),
                                        [name](Label* label) { return label->Text() == name; });
  };
  ASSERT_TRUE(Shows([&] { return shows("Lord of the west") && shows("Battle pass"); }));
  server.Advance(5);
  TimeUtils::SetServerTime(static_cast<int>(server.Now()));
  EXPECT_TRUE(Shows([&] { return !shows("Lord of the west"); }));
  EXPECT_TRUE(ActivityManager::instance().IsDirty());
}

}  // namespace
