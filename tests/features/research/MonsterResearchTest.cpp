// The monster research, as its testers open it.
#include "features/research/monsters/MonsterResearchPanel.h"

#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "standin/requests/Missions.h"
#include "tests/city/CityOnScreen.h"

namespace {

class MonsterResearchTest : public CityOnScreenTest {
 protected:
  MonsterResearchTest() {
    Start<MonsterResearchData>();
    Open();
  }
  // The panel isn't opened from here but by the answer to the request, so the data has to be
  // started first. On a second call the panel is already open and the wait ends at once, which is
  // why the test waits for the mission's state itself.
  void Open() {
    NetworkService::GameClientSend(ProtoDef::MONSTER_RESEARCH, pb::EmptyReq());
    EXPECT_TRUE(Shows([] { return UIManager::instance().Opening(UIConst::MonsterResearchPanel); }));
  }
  static const MonsterResearchData& Research() { return MonsterResearchData::instance(); }
};

TEST_F(MonsterResearchTest, AKilledMonsterLeavesItsGift) {
  // The second task is read below, so there must be one.
  ASSERT_GT(Research().monsterReseachTasks.size(), 1u);
  // The kill is counted at the server alone; the client learns of it by asking again.
  server.WithPlayer([](Player& player) { Missions::Count(player, Missions::Hunt, Research().curMonsterID); });
  Open();
  ASSERT_TRUE(Shows([] { return Research().monsterReseachTasks[0].missionState != 0; }));
  EXPECT_EQ(Research().monsterReseachTasks[1].missionState, MonsterResearchTaskData::ToKill);
  EXPECT_GT(Research().missionData.currexp(), 0);
  const auto cells = UIManager::instance()
                         .GetUI(UIConst::MonsterResearchPanel)
                         ->object->AllInChildren<MonsterResearchItem>();
  EXPECT_EQ(cells.size(), Research().monsterReseachTasks.size());
}

}  // namespace
