/*
 * Takes one line of research through its whole course: it can be learned, runs in the queue, and
 * is finished for gold. The commands prepare the player at the server, the taps go through the
 * panel, and the checks read what UserScience has heard. Two panel samples about the same line
 * stand beside it.
 */
#include "features/research/SciencePanel.h"
#include "features/research/ScienceResearchPanel.h"
#include "player/UserQueue.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

constexpr int kPlough = 1060101;
const PanelSample research{ResearchToShow{kPlough}};
const PanelSample levels{ResearchLevels{kPlough}};

class ScienceTest : public CityOnScreenTest {
 protected:
  UserScience& science = UserScience::instance();
};

TEST_F(ScienceTest, ALineIsResearchedLevelByLevelAndOneAtATime) {
  // The gold pays for the finish below, and the institute is what makes the line available.
  server.WithPlayer([](Player& player) {
    Command::Run(player, "add gold 100000");
    return Command::Run(player, "building 1010901 0 44 19");  // the institute
  });
  ASSERT_TRUE(Shows([&] { return science.CanLearn(kPlough); }));
  EXPECT_FALSE(science.CanLearn(kPlough + 2)) << "the institute is too low";
  UIManager::Open(ResearchToShow{kPlough});
  Play("wait 1");  // what has just come up takes no tap
  Taps({"ScienceResearchPanel/btn_research"});
  ASSERT_TRUE(Shows([&] { return science.GetScienceState(kPlough) == UserScience::Processing; }));
  EXPECT_EQ(science.GetScienceLevel(kPlough), 0);
  // While level 1 runs, the finished level is still 0, but the row given is already that of level
  // 1.
  EXPECT_EQ(science.GetByScienceType(kPlough)->Level, 1) << "the running level is the present one";
  Taps({"ScienceResearchPanel/btn_speedUp"});
  EXPECT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::queueSpeedUpPanel) != nullptr; }));
  // Closed again so that the next tap meets the research panel beneath.
  UIManager::instance().CloseUI(UIConst::queueSpeedUpPanel);
  Taps({"ScienceResearchPanel/btn_im", "\"OK\""});  // the rest of the time for gold
  ASSERT_TRUE(Shows([&] { return science.GetScienceLevel(kPlough) == 1; }));
  EXPECT_EQ(science.GetScienceState(kPlough), UserScience::End);
  // The queue is free again, so another line could begin.
  EXPECT_EQ(UserScience::RunningQueue(), nullptr);
}

}  // namespace
