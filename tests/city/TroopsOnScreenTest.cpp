// Troops as the player sees and touches them: wounded, healed, upgraded.
#include "core/GameUtils.h"
#include "core/time/TimeUtils.h"
#include "data/RewardIds.h"
#include "player/UserQueue.h"
#include "standin/requests/Hospital.h"
#include "tests/city/CityOnScreen.h"

namespace {

class TroopsOnScreenTest : public CityOnScreenTest {
 protected:
  void Become(BaseBuilding* building, int level) {
    server.WithPlayer([&](Player& player) {
      pb::UserBuildingMsg& there = player.Building(building->id);
      // Dividing by 100 drops the level in the last two digits, and the new one is added: 1010401
      // with level 5 becomes 1010405.
      there.set_itemid(building->buildingConfigID / 100 * 100 + level);
      player.Push(ProtoDef::PUSH_USERBUILDING_MSG, there);
    });
    EXPECT_TRUE(Shows([&] { return building->level == level; }));
  }
};

TEST_F(TroopsOnScreenTest, TheWoundedAreHealedWithTimeAndWithGold) {
  BaseBuilding* hospital = city.GetMaxBuildByType(BuildingType::HOSPITAL);
  ASSERT_EQ(hospital->level, 0) << "a ruin";
  Become(hospital, 1);
  // Copied out of the map, which is emptied once the healing starts.
  const auto [soldier, wounded] = *owned.GetWoundedArmy().begin();
  const int64_t before = owned.Armys().at(soldier).freeCount;
  Taps({"HaveWoundedArmyTips", "HospitalPanel/BtnHeal"});
  ASSERT_TRUE(Shows([&] { return owned.GetWoundedArmy().empty(); }));
  EXPECT_EQ(UIManager::instance().GetUI(UIConst::hospitalPanel), nullptr);
  Pass(600);
  Taps({"GetHealArmyTips"});
  EXPECT_TRUE(Shows([&] { return owned.Armys().at(soldier).freeCount == before + wounded; }));

  // Half of the training cost of 20 food: 105 food heal ten, and all more of them cost gold.
  server.WithPlayer([&](Player& player) {
    player.Army(soldier).set_wounded(30);
    player.Push(ProtoDef::PUSH_USERARMYSMSG, player.state.armylist());
    // Gives or takes the difference, so that exactly 105 food remain. At 10 food a head ten cost
    // 100, and an eleventh would need 110.
    player.Give(RewardIds::FOOD, 105 - player.Count(RewardIds::FOOD));
  });
  ASSERT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::FOOD) == 105; }));
  const int64_t gold = owned.GetResourceByType(RewardIds::GOLD);
  auto shown = [](const char* label) {
    return GameUtils::GetTranformChildByName(SceneObject::Find("HospitalPanel"), label)
        ->InChildren<Label>()
        ->Text();
  };
  Taps({At(hospital), "BtnHeal"});
  EXPECT_EQ(shown("LabSelect"), "10");
  // With nobody chosen the button has to answer with a message instead of starting to heal.
  Play("type HospitalPanel/Bar/Input 0\nwait 0.5");
  Taps({"HospitalPanel/BtnHeal"});
  EXPECT_EQ(OpenedPanel::Of(UIConst::uiLogPanel)[0].ToText(), Language::GetLang("hospital_5"));
  Taps({"HospitalPanel/BtnSelect"});
  EXPECT_EQ(shown("LabSelect"), "30");
  // Read before the tap, since the label may show another number once the list is empty.
  const int64_t price = std::stoll(shown("LabGold"));
  Taps({"HospitalPanel/BtnInstant", "\"OK\""});
  EXPECT_TRUE(Shows([&] { return owned.GetWoundedArmy().empty(); }));
  EXPECT_EQ(owned.Armys().at(soldier).freeCount, before + wounded + 30);
  EXPECT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::GOLD) == gold - price; })) << price;
  EXPECT_EQ(shown("LabSelect"), "0") << "the panel stays, and its list is empty";

  // They take a twentieth of their training time to the second, and half of the cost comes back if it stops.
  server.WithPlayer([&](Player& player) {
    player.Army(soldier).set_wounded(140);
    player.Push(ProtoDef::PUSH_USERARMYSMSG, player.state.armylist());
    // Comes on top of what is left, so at least 1400 are there: 140 wounded at 10 food each.
    for (int resource : {RewardIds::FOOD, RewardIds::WOOD}) player.Give(resource, 1400);
  });
  ASSERT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::FOOD) >= 1400; }));
  Taps({"HospitalPanel/BtnSelect"});
  EXPECT_EQ(shown("LabSelect"), "140");
  const int64_t food = owned.GetResourceByType(RewardIds::FOOD);
  // Multiplies before dividing, or whole numbers would lose the rest: a training time of 15 gives
  // 105 seconds, while 15 / 20 first would give 0.
  const int seconds = ConfigLoader::Get<ConfArmy>().dict.TryGetValue(soldier)->TrainTime * 140 / 20;
  EXPECT_EQ(shown("LabTime"), TimeUtils::GetDDHHMMSS(seconds));
  Taps({"HospitalPanel/BtnHeal"});
  ASSERT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::FOOD) == food - 1400; }));
  UserQueue& queues = UserQueue::instance();
  queues.CancelRequest(queues.GetUserQueueMsgByBaseBuilding(hospital)->qid);
  // Half of the 1400 paid comes back, and the 140 count as wounded again.
  EXPECT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::FOOD) == food - 700; }));
  EXPECT_EQ(owned.GetWoundedArmy().ValueOr(soldier, 0), 140);

  server.WithPlayer([&](Player& player) {
    // Of the 100 offered just the 60 that still find a bed are taken, and after that none.
    EXPECT_EQ(Hospital::Take(player, player.Army(soldier), 100), 60) << "of its 200 beds 140 are taken";
    EXPECT_EQ(Hospital::Take(player, player.Army(soldier), 100), 0);
  });
}

TEST_F(TroopsOnScreenTest, TroopsAreUpgradedToTheBestKind) {
  BaseBuilding* camp = city.GetMaxBuildByType(BuildingType::MOB_CAMP);
  // The camp is raised first, since the upgrade below goes to the third kind of its list.
  Become(camp, 5);
  const auto kinds = CityManager::GetBuildTrainArmys(camp);
  const int recruit = kinds[0]->Id, best = kinds[2]->Id;
  const int64_t before = owned.Armys().at(recruit).freeCount;
  const int64_t stone = owned.GetResourceByType(RewardIds::STONE);
  Taps({At(camp), "BtnTraining", Concat('"', Language::GetLang(kinds[0]->Name), '"'), "btnUpdate"});
  Play("type UpdateArmyGa/baseBar/Input 40\nwait 0.5");
  // A change in the stock while the panel is open must leave the typed 40 alone; the training
  // count below shows whether it did.
  server.WithPlayer([](Player& player) { player.Give(RewardIds::FOOD, 1); });
  Play("wait 0.5");
  Taps({"UpdateArmyGa/btn_train"});
  ASSERT_TRUE(Shows([&] { return owned.Armys().at(best).training == 40; }));
  EXPECT_EQ(owned.Armys().at(recruit).freeCount, before - 40);
  EXPECT_TRUE(Shows([&] {
    return owned.GetResourceByType(RewardIds::STONE) ==
           stone - 40 * kinds[2]->TrainCost.ValueOr(RewardIds::STONE, 0);
  })) << "recruits cost none of it";
  UIManager::instance().CloseUI(UIConst::trainingArmyPanel);
  // An hour is enough for the 40 to finish, and they count as free after the sign over the camp
  // has been tapped.
  Pass(3600);
  Taps({"armyIconTips"});
  EXPECT_TRUE(Shows([&] { return owned.Armys().at(best).freeCount == 40; }));
  Play("wait 0.5");  // the sign over the camp has only just gone

  Taps({At(camp), "BtnTraining", Concat('"', Language::GetLang(kinds[0]->Name), '"'), "btnUpdate",
        "UpdateArmyGa/btn_train_im", "\"OK\""});
  // No number is typed this time, and the remaining recruits change together: from 100, 60 were
  // left, and with the 40 from before that makes 100 again.
  EXPECT_TRUE(Shows([&] { return owned.Armys().at(best).freeCount == before; })) << "all the others";
}

}  // namespace
