/*
 * Feeds the city manager logins, replies and pushes as the server would send them, and checks what
 * becomes of its buildings, their ground and the messages to the views. Receive delivers one
 * server message, Hear chooses the client messages to listen for, and Heard returns those that
 * came since it was last asked. Refs show whether a building object lived on or was deleted. The
 * later tests turn from single buildings to what the tables, buffs and queues say about them.
 */
#include "city/CityManager.h"

#include "data/RewardIds.h"
#include "tests/city/CityFixture.h"

namespace {

class CityManagerTest : public CityTest {};

TEST_F(CityManagerTest, ALoginTellsTheWholeCity) {
  LoginWith({At(2, 102, 20, 20), At(3, kFarm, 10, 10), At(4, 9999, 1, 1)});
  EXPECT_EQ(city.MyAllBuildings().size(), 2u) << "no table knows the third";
  Ref<BaseBuilding> farm = &Building(3);
  EXPECT_TRUE(dynamic_cast<ResourceBuilding*>(farm.Get()));
  Ref<BaseBuilding> castle = &Building(2);
  // The second login lists farm 3 at another place and leaves out the castle. The farm's object is
  // kept and moved, the castle's is deleted.
  LoginWith({At(3, kFarm, 30, 30)});
  EXPECT_TRUE(farm) << "panels that tell of it stay open";
  EXPECT_FALSE(castle);
  // The ground has to follow: the old cells are free again and the new ones taken.
  EXPECT_TRUE(city.CanPutDown(10, 10, 3, 3, 0) && !city.CanPutDown(30, 30, 3, 3, 0));
}

TEST_F(CityManagerTest, TheViewSeesTheOldBuildingBeforeTheNewOne) {
  LoginWith({At(2, 102, 20, 20)});
  BaseBuilding& castle = Building(2);
  std::string seen;
  // When the handler runs, the position is already the new one but the row is still the old one,
  // so a view can compare the two levels.
  castle.BuildUpdateByServer.Add(&city, [&](const UserBuildingMsg& msg) {
    seen = Concat(castle.buildingConfigID, " at ", castle.StartPos().x, " becomes ", msg.itemId);
  });
  Hear({MsgDef::MSG_CASTE_UPDATE, MsgDef::MSG_BUILD_UPDATEBYSERVER});
  Receive(ProtoDef::BUILDING_UPGRADE, At(2, 102, 20, 20, OP::UPGRADE));
  // The beginning of an upgrade changes no level, so there is no castle message yet. Asking here
  // also empties the list for the next check.
  EXPECT_EQ(Heard(), (std::vector<std::string>{"MSG_BUILD_UPDATEBYSERVER"}));
  Receive(ProtoDef::PUSH_USERBUILDING_MSG, At(2, 103, 30, 20, OP::UPGRADE_COMPLETE));
  EXPECT_EQ(seen, "102 at 30 becomes 103");
  EXPECT_EQ(Heard(), (std::vector<std::string>{"MSG_CASTE_UPDATE", "MSG_BUILD_UPDATEBYSERVER"}));
  EXPECT_EQ(castle.level, 3);
  // The castle is four cells wide: 20 to 23 is free after the move, 30 to 33 is taken.
  EXPECT_TRUE(city.CanPutDown(20, 20, 4, 4, 0) && !city.CanPutDown(30, 20, 4, 4, 0));
}

TEST_F(CityManagerTest, ACancelledConstructionIsGone) {
  // The reply to a build order is what creates the object; a push for an unknown id does not, as
  // the end of this test shows.
  Receive(ProtoDef::BUILDING_BUILD, At(7, kRoad, 5, 5, OP::BUILD));
  Ref<BaseBuilding> road = &Building(7);
  Hear({MsgDef::MSG_ROAD_UPDATEPOS, MsgDef::MSG_BUILD_UPDATEBYSERVER});
  Receive(ProtoDef::PUSH_USERBUILDING_MSG, At(7, kRoad, 5, 5, OP::BUILD_CANCEL));
  EXPECT_EQ(Heard(), (std::vector<std::string>{"MSG_ROAD_UPDATEPOS", "MSG_BUILD_UPDATEBYSERVER"}));
  // The Ref turns null by itself, so the object has been deleted and not just taken from the list.
  EXPECT_EQ(road, nullptr);
  EXPECT_EQ(city.Building(7), nullptr);
  EXPECT_TRUE(city.CanPutDown(5, 5, 1, 1, 0));
  Receive(ProtoDef::PUSH_USERBUILDING_MSG, At(7, kRoad, 5, 5));
  EXPECT_EQ(city.Building(7), nullptr) << "pushes create nothing";
}

TEST_F(CityManagerTest, ABuildingThatIsDraggedLeavesItsGround) {
  LoginWith({At(3, kFarm, 10, 10)});
  BaseBuilding& farm = Building(3);
  // Lifting the farm frees its cells at once, so that it can be put down across its old place.
  farm.MoveStart({11.5f, 0, 11.5f});
  EXPECT_TRUE(farm.Moving && city.CanPutDown(10, 10, 3, 3, 0));
  farm.pos_Moving = MapUtil::GetPointId(20, 20);
  farm.MoveEnd(false);
  // The server's answer settles the move. The position is the starting cell plus half the size: 20
  // + 3 / 2 = 21.5.
  Receive(ProtoDef::BUILDING_MOVE, At(3, kFarm, 20, 20));
  EXPECT_EQ(farm.GetPos(), Vector3(21.5f, 0.02f, 21.5f));
  EXPECT_TRUE(city.CanPutDown(10, 10, 3, 3, 0) && !city.CanPutDown(20, 20, 3, 3, 0));

  // This is measured from the place where the farm was lifted, cell 10, with a margin of half a
  // cell: 9.6 is inside and 9.4 outside.
  EXPECT_TRUE(farm.IsPointInMovingBuilding({10 - 0.4f, 0, 10}));
  EXPECT_FALSE(farm.IsPointInMovingBuilding({10 - 0.6f, 0, 10}));
  // The farm now covers 20 to 22, so a single cell at 22 meets it and one at 23 doesn't.
  EXPECT_TRUE(farm.IsOverlap(22, 22, 1) && !farm.IsOverlap(23, 22, 1));
}

TEST_F(CityManagerTest, ProductionWaitsToBeCollected) {
  pb::UserBuildingMsg boosted = At(4, kFarm, 20, 20);
  boosted.set_effecttime(kNow + 100);
  // The value counts in ten thousandths: 5000 adds a half, and the effect lasts until kNow + 100,
  // beyond the 90 seconds below.
  boosted.set_effectvalue(5000);
  LoginWith({At(3, kFarm, 10, 10), boosted});
  SetTime(kNow + 90);
  std::string collected;
  for (int64_t id : {3, 4}) {
    Building(id).ReapResource.Add(&city, [&](int64_t amount) { collected += Concat(amount, ' '); });
  }
  UserResource::instance().GetResSingleType(4);
  UserResource::instance().GetResType(RewardIds::FOOD);
  UserResource::instance().GetResType(RewardIds::WOOD);
  // Farm 3 has 90 after 90 seconds, farm 4 has 90 * 1.5 = 135. The first call asks farm 4 alone,
  // the second both farms, and wood finds no building. Asking doesn't empty a farm, so 135 comes
  // twice.
  EXPECT_EQ(collected, "135 90 135 ");
  SetTime(kNow + 5000);
  // 5000 seconds would give 5000, but the farm is full at 1000.
  EXPECT_EQ(static_cast<ResourceBuilding&>(Building(3)).CurrentResource(), 1000);
}

TEST_F(CityManagerTest, TheTablesSayWhatComesNext) {
  LoginWith({At(2, 102, 20, 20), At(3, kFarm, 10, 10), At(4, kFarm, 14, 10), At(5, kCamp, 30, 30)});
  // Both farms have level 1; the first one wins the tie.
  EXPECT_EQ(city.GetMaxBuildByType(BuildingType::FARMLAND), &Building(3));
  EXPECT_EQ(city.GetMinBuildByType(), &Building(3));
  // Castle 3 asks for 1502 and 401. The camp stands, so farm 2 alone is lacking, until the push
  // further down raises farm 3.
  EXPECT_EQ(city.GetPreBuildingListById(102), (std::vector<int>{1502}));
  // Castles 1 and 2 allow two farms, which are built; a third needs castle 3.
  EXPECT_EQ(city.GetNeedCastleLevelByType(BuildingType::FARMLAND), 3);
  EXPECT_EQ(city.GetBuildingListRedPoint(1), 0);
  EXPECT_EQ(city.GetBuildingListTabById(2801), 1);
  EXPECT_TRUE(city.IsBuildingShowUpgradeArrow(1501) && city.IsBuildingShowLevelBoard(1501));
  EXPECT_FALSE(city.IsBuildingShowUpgradeArrow(102) || city.IsBuildingShowUpgradeArrow(1503) ||
               city.IsBuildingShowLevelBoard(kCamp));
  // Two armies are of the camp's type, but the second is unlocked at level 3, so a camp of level 1
  // unlocks 1020001.
  EXPECT_EQ(city.GetBuildTrainArmys(&Building(5)).size(), 2u);
  EXPECT_EQ(city.GetBuildingUnlockArmyName(*Building(5).BuildData())->Id, 1020001);

  Receive(ProtoDef::PUSH_USERBUILDING_MSG, At(3, 1502, 10, 10, OP::UPGRADE_COMPLETE));
  EXPECT_TRUE(city.GetPreBuildingListById(102).empty());
  CityGrid::isInBlack = [](int x, int) { return x == 20; };
  // The castle stands at x = 20, in the dark, where GetCastleLevel doesn't count it but
  // GetBuildingLevel does.
  EXPECT_EQ(city.GetCastleLevel(), 0);
  EXPECT_EQ(city.GetBuildingLevel(BuildingType::CASTLE), 2);

  pb::BuffList buffs;
  for (auto [id, value] : {std::pair{1, 2500}, std::pair{2, 100}}) {
    buffs.add_bufflist()->set_buffid(id);
    // The entry added in the line before is the last one, which rbegin reaches.
    buffs.mutable_bufflist()->rbegin()->set_val(value);
  }
  Receive(ProtoDef::PUSH_BUFF_LIST_MSG, buffs);
  // Buff 1 takes off 2500 of 10000, a quarter, and buff 2 a flat 100. Food: 1000 - 250 - 100 =
  // 650. Wood: 100 - 25 - 100 would be negative and stops at 0.
  EXPECT_EQ(CityManager::GetBuildingCostResource({{RewardIds::FOOD, 1000}, {RewardIds::WOOD, 100}}),
            (sintint{{RewardIds::FOOD, 650}, {RewardIds::WOOD, 0}}));
}

TEST_F(CityManagerTest, EachKindOfBuildingHasItsQueue) {
  LoginWith({At(2, 102, 20, 20), At(5, kCamp, 30, 30)});
  auto push = [](int id, int type, int64_t target) {
    pb::UserQueueMsg queue;
    queue.set_qid(id);
    queue.set_type(type);
    queue.set_targetid(target);
    queue.set_finishtime(kNow + 10);
    Receive(ProtoDef::PUSH_QUEUE_MSG, queue);
  };
  UserQueue& queues = UserQueue::instance();
  // A training queue names the army as its target and not the camp, so the camp is found through
  // its kind.
  push(31, UserQueue::MOB_TRAINING, 1020002);
  EXPECT_EQ(queues.GetUserQueueMsgByBaseBuilding(&Building(5))->qid, 31);
  // A builder's queue names the building itself, and it goes before the training.
  push(11, UserQueue::BUILDING, 5);
  EXPECT_EQ(queues.GetUserQueueMsgByBaseBuilding(&Building(5))->qid, 11);
  EXPECT_EQ(queues.GetUserQueueMsgByBaseBuilding(&Building(2)), nullptr);

  int updates = 0;
  Building(5).DataUpdate.Add(&city, [&] { ++updates; });
  // Even an empty army message makes the camp tell its listeners, exactly once.
  Receive(ProtoDef::PUSH_USERARMYMSG, pb::UserArmyMsg());
  EXPECT_EQ(updates, 1) << "a camp follows its troops";
}

}  // namespace
