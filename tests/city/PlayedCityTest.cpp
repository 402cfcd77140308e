/*
 * Plays a city against the game server and checks that both end up agreeing. A test sends a
 * request through the managers, waits with StepUntil until the answer has changed the game's own
 * state, and then compares amounts noted before the request with those after it. SpoilNext makes
 * the server refuse a request or lose its answer, and WithPlayer reads or changes the player at
 * the server behind the game's back. Values may arrive in separate messages, so they are waited
 * for one at a time.
 */
#include "data/RewardIds.h"
#include "data/tables/ShopTables.h"
#include "features/events/ActivityManager.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "player/RoleData.h"
#include "proto/CommonMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "tests/city/PlayedCity.h"

namespace {

// The login may still ask for something behind it.
bool HasSeen(GameServer& server, int opcode) {
  const std::vector<int> seen = server.Seen();
  return std::ranges::find(seen, opcode) != seen.end();
}

TEST_F(PlayedCityTest, TheCastleIsRaisedAndTheBuilderHurried) {
  const int64_t food = owned.GetResourceByType(RewardIds::FOOD);
  const auto* next = CityManager::GetNextDataById(castle->buildingConfigID);
  city.BuildingUpgradeRequest(castle->id, false);
  ASSERT_TRUE(StepUntil([&] { return castle->state == BuildingState::UPGRADING; }));
  EXPECT_FALSE(queues.HaveFreeBuildingQueue());
  Ref<UserQueueMsg> builder = queues.GetUserQueueMsgByBaseBuilding(castle);
  ASSERT_TRUE(builder);
  ASSERT_TRUE(StepUntil([&] { return owned.GetResourceByType(RewardIds::FOOD) < food; }));
  EXPECT_EQ(owned.GetResourceByType(RewardIds::FOOD),
            food - CityManager::GetBuildingCostResource(next->CostResource).ValueOr(RewardIds::FOOD, 0));

  city.BuildingUpgradeRequest(city.GetMaxBuildByType(BuildingType::GATE)->id, false);
  EXPECT_TRUE(Hears("MSG_NET_STATUSERROR")) << "no builder is free";

  // Both are noted before the request, as the gold is spent and the job over once it is answered.
  const int64_t gold = owned.GetResourceByType(RewardIds::GOLD), price = builder->GetCost();
  queues.SpeedUpRequestByGold(builder->qid);
  ASSERT_TRUE(StepUntil([&] { return castle->buildingConfigID == next->Id; }));
  EXPECT_TRUE(StepUntil([&] { return owned.GetResourceByType(RewardIds::GOLD) == gold - price; }))
      << "the price told is the price taken: " << price;
  EXPECT_TRUE(StepUntil([&] { return queues.HaveFreeBuildingQueue(); }));
  ExpectSameCity();
}

TEST_F(PlayedCityTest, SoldiersAreTrainedAndFoodIsCollected) {
  BaseBuilding* camp = city.GetMaxBuildByType(BuildingType::MOB_CAMP);
  ASSERT_TRUE(camp);
  const int soldier = CityManager::GetBuildTrainArmys(camp)[0]->Id;
  const int64_t before = owned.Armys().at(soldier).freeCount;
  owned.TrainArmy(soldier, 50, false);
  ASSERT_TRUE(StepUntil([&] { return owned.Armys().at(soldier).training == 50; }));
  ASSERT_TRUE(StepUntil([&] { return queues.GetUserQueueMsgByBaseBuilding(camp) != nullptr; }));
  UserQueueMsg& queue = *queues.GetUserQueueMsgByBaseBuilding(camp);
  // GetEndTime is used as the seconds left, not as a time of day: with 30 left the clocks go 31
  // ahead. The state checked next follows from the clock alone, as nothing is received in between.
  Pass(queue.GetEndTime() + 1);  // the second that has begun
  EXPECT_EQ(queue.GetState(), UserQueueMsg::QueueState::END);
  // Ended training doesn't yet make free soldiers: they are counted as such once they have been
  // fetched.
  owned.GetTrainArmy(soldier);
  ASSERT_TRUE(StepUntil([&] { return owned.Armys().at(soldier).freeCount == before + 50; }));

  int64_t reaped = 0;
  auto* farm = dynamic_cast<ResourceBuilding*>(city.GetMaxBuildByType(BuildingType::FARMLAND));
  ASSERT_TRUE(farm);
  // The farm's yield isn't known beforehand, so the amount it reports is added up and compared
  // with the rise in food.
  farm->ReapResource.Add(&city, [&](int64_t amount) { reaped += amount; });
  const int64_t food = owned.GetResourceByType(RewardIds::FOOD);
  owned.GetResSingleType(farm->id);
  ASSERT_TRUE(StepUntil([&] { return owned.GetResourceByType(RewardIds::FOOD) > food; }));
  EXPECT_EQ(owned.GetResourceByType(RewardIds::FOOD), food + reaped);
  EXPECT_TRUE(StepUntil([&] { return farm->CurrentResource() == 0; }));
}

TEST_F(PlayedCityTest, EachItemShowsWhatItGave) {
  const int food = ItemThatDoes(BuffDef::PROMPTLY_ADD_FOOD),
            box = ItemThatDoes(BuffDef::MARKETER_RANDOM_ITEM);
  NuvraSettings::clientVersion = "1.0.0";
  // The second use waits for the answer to the first. Two items give one toast and one reward
  // window, so neither is shown twice nor swallowed by the other.
  owned.UseItem(box, 1);
  owned.UseItem(food, 1);
  ASSERT_TRUE(StepUntil([&] { return !toasts.empty(); }));
  EXPECT_EQ(toasts.size(), 1u);
  EXPECT_EQ(OpenedPanel::Of(UIConst::getRewardWindowPanel).size(), 1u);
  // Asked from the server and not reckoned as one less, since the box may have held the same item.
  const int64_t left = server.WithPlayer([&](Player& player) { return player.Count(food); });
  EXPECT_TRUE(StepUntil([&] { return owned.GetItemAmout(food) == left; }));
}

// Items are used one after another. The answer that one waits for never comes once its connection is gone.
TEST_F(PlayedCityTest, ALostRequestHoldsNothingUpAfterANewLogin) {
  const int food = ItemThatDoes(BuffDef::PROMPTLY_ADD_FOOD);
  NuvraSettings::clientVersion = "1.0.0";
  // The server still carries the request out and just its answer stays away, which leaves the next
  // use of an item waiting.
  server.SpoilNext(ProtoDef::C2S_ITEM_USE, {.lost = true});
  owned.UseItem(food, 1);
  ASSERT_TRUE(StepUntil([&] { return HasSeen(server, ProtoDef::C2S_ITEM_USE); }));

  GameSocketClient& connection = GameSocketClient::instance();
  connection.ReLogin("another player");
  connection.connectLogin = true;
  connection.Connect("127.0.0.1", server.Port(), "account", 1);
  Hear({MsgDef::MSG_LOGIN_SUCCESS_DATA});
  ASSERT_TRUE(Hears(MsgDef::MSG_LOGIN_SUCCESS_DATA));
  // Counted after the new login, whose data replace the stock known before.
  const int before = owned.GetItemAmout(food);
  owned.UseItem(food, 1);
  EXPECT_TRUE(StepUntil([&] { return owned.GetItemAmout(food) == before - 1; }));
}

TEST_F(PlayedCityTest, ARefusedMoveIsTakenBackAlone) {
  BaseBuilding* farm = city.GetMaxBuildByType(BuildingType::FARMLAND);
  const int from = farm->pos, camp = city.GetMaxBuildByType(BuildingType::MOB_CAMP)->pos;
  // Just the next move is refused, the farm's; the castle's, sent straight after, goes through.
  // Once the castle stands in its new place the refusal has come in as well, so the farm must be
  // back.
  server.SpoilNext(ProtoDef::BUILDING_MOVE, {.status = 1});
  farm->MoveStart({});
  city.BuildingMoveRequest(farm->id, MapUtil::GetPointId(2, 2));
  city.BuildingMoveRequest(castle->id, MapUtil::GetPointId(6, 2));
  ASSERT_TRUE(StepUntil([&] { return castle->pos == MapUtil::GetPointId(6, 2); }));
  EXPECT_EQ(farm->pos, from);
  EXPECT_NE(castle->pos, camp);
  ExpectSameCity();
}

TEST_F(PlayedCityTest, AfterALostConnectionTheCityIsTheServers) {
  Ref<BaseBuilding> farm = city.GetMaxBuildByType(BuildingType::FARMLAND);
  const int64_t id = farm->id;
  server.SpoilNext(ProtoDef::BUILDING_MOVE, {.lost = true});
  farm->MoveStart({});
  city.BuildingMoveRequest(id, MapUtil::GetPointId(2, 2));
  ASSERT_TRUE(StepUntil([&] { return HasSeen(server, ProtoDef::BUILDING_MOVE); }));
  // Changed at the server without a push, so the game learns of it through the login that follows
  // the dropped connection. Just x is set, hence the castle appears at (6, 28) with its old y.
  server.WithPlayer([&](Player& player) { player.Building(castle->id).set_x(6); });
  server.DropConnections();
  ASSERT_TRUE(StepUntil([&] { return castle->pos == MapUtil::GetPointId(6, 28); }));
  // The move was carried out though its answer was lost, so the farm stands where it was sent and
  // not where it came from.
  ASSERT_TRUE(StepUntil([&] { return city.Building(id)->pos == MapUtil::GetPointId(2, 2); }));
  EXPECT_TRUE(farm) << "panels that tell of it stay open";
  ExpectSameCity();

  const auto* row = CityManager::GetBuildDataByType(BuildingType::FARMLAND);
  BaseBuilding placed(row->Id);
  placed.pos = MapUtil::GetPointId(2, 50);
  city.BuildingBuildRequest(placed);
  EXPECT_TRUE(Hears("MSG_BUILD_NEW"));
  ExpectSameCity();
}

TEST_F(PlayedCityTest, ADeedWithoutAnAnswerIsDoneOnce) {
  const int food = ItemThatDoes(BuffDef::PROMPTLY_ADD_FOOD);
  const int soldier = CityManager::GetBuildTrainArmys(city.GetMaxBuildByType(BuildingType::MOB_CAMP))[0]->Id;
  // A kind the player has none of may be missing from the map and counts as 0.
  auto soldiers = [&]() -> int64_t {
    const UserArmyMsg* army = owned.Armys().TryGetValue(soldier);
    return army ? army->freeCount : 0;
  };
  auto foods = [&]() -> int64_t { return owned.GetItemAmout(food); };
  auto level = [&]() -> int64_t { return castle->level; };
  const auto& sales = ConfigLoader::Get<ConfShopQuick>().dict;
  const auto sale = std::ranges::find(sales, food, &ConfShopQuick::Item::ItemId);
  ASSERT_NE(sale, sales.end());
  NuvraSettings::clientVersion = "1.0.0";
  struct Deed {
    int opcode;
    std::function<void()> act;
    std::function<int64_t()> held;
    int64_t change;
  };
  // In TrainArmy and BuildingUpgradeRequest, true asks for the result at once, without a queue, so
  // no time has to pass before the change shows.
  for (const Deed& deed : std::vector<Deed>{
           {ProtoDef::C2S_BUILDING_TRAINARMY, [&] { owned.TrainArmy(soldier, 20, true); }, soldiers, 20},
           {ProtoDef::CS_DELARMYS, [&] { owned.DelArmy(soldier, 10); }, soldiers, -10},
           {ProtoDef::C2S_ITEM_BUY, [&] { owned.BuyItem(sale->Id, false, 0); }, foods, sale->Num},
           {ProtoDef::C2S_ITEM_USE, [&] { owned.UseItem(food, 1); }, foods, -1},
           {ProtoDef::BUILDING_UPGRADE, [&] { city.BuildingUpgradeRequest(castle->id, true); }, level, 1}}) {
    SCOPED_TRACE(deed.opcode);
    // Taken anew for each deed, as they build on one another: buying adds to the food that the
    // next deed takes from.
    const int64_t before = deed.held();
    server.SpoilNext(deed.opcode, {.lost = true, .isLast = true});
    deed.act();
    EXPECT_TRUE(StepUntil([&] { return deed.held() == before + deed.change; })) << "the login tells";
    ASSERT_TRUE(StepUntil([&] { return !GameSocketClient::instance().ContainCMD(deed.opcode); }));
    bool isAnswered = false;  // what was on its way before this has arrived
    // An unrelated request sent last: when its answer is in, a second copy of the deed sent
    // earlier would have reached the server too. The count below would then be 2, as each opcode
    // belongs to one deed.
    NetworkService::GameClientSend(ProtoDef::RoleList, pb::EmptyReq(),
                                   [&](bool, const auto&) { isAnswered = true; });
    ASSERT_TRUE(StepUntil([&] { return isAnswered; }));
    EXPECT_EQ(std::ranges::count(server.Seen(), deed.opcode), 1);
    EXPECT_EQ(deed.held(), before + deed.change);
  }
  EXPECT_EQ(std::ranges::count(Heard(), std::string_view(MsgDef::MSG_NET_STATUSERROR)), 0)
      << "nothing was refused";
}

TEST_F(PlayedCityTest, TheGiftForBeingOnlineComesInItsTime) {
  Start<ActivityManager, DayCount>();
  Hear({MsgDef::MSG_ONLINE_REWARD_GET, MsgDef::MSG_DAY_COUNT_UPDATE});
  ActivityManager& gifts = ActivityManager::instance();
  gifts.OnlineRewardRequest();
  EXPECT_TRUE(Hears("MSG_NET_STATUSERROR")) << "it isn't there yet";
  // Ten minutes later the same request is granted, and the time of the next gift then lies ahead
  // again.
  Pass(600);
  gifts.OnlineRewardRequest();
  EXPECT_TRUE(Hears(MsgDef::MSG_ONLINE_REWARD_GET));
  EXPECT_TRUE(StepUntil([] { return ActivityManager::OnlineRewardTime() > TimeUtils::GetCurrentTimeSec(); }));
}

TEST_F(PlayedCityTest, BuffsAreToldByWhereTheyComeFrom) {
  auto ask = [&](BuffDef::OriginType origin) {
    std::optional<pb::BuffList> told;
    UserBuff& buffs = UserBuff::instance();
    buffs.GetBuffListRequest({origin}, {&buffs, [&](const pb::BuffList& list) { told = list; }});
    EXPECT_TRUE(StepUntil([&] { return told.has_value(); }));
    return told.value_or(pb::BuffList());
  };
  const int statues = ask(BuffDef::OriginType::STATUE).bufflist_size();
  EXPECT_GT(statues, 0);
  EXPECT_GT(ask(BuffDef::OriginType::BUILDING).bufflist_size(), statues);
  EXPECT_GT(ask(BuffDef::OriginType::BEAUTY).bufflist_size(), 0);
}

TEST_F(PlayedCityTest, BanditsYieldTheirDenToEnoughPower) {
  BaseBuilding* den = nullptr;
  for (const auto& [id, building] : city.MyAllBuildings()) {
    if (building->BuildData()->Model == "bandit_den") den = building.get();
  }
  ASSERT_TRUE(den);
  // Copied while the den still exists, since the pointer may not be used once the building is
  // gone.
  const int64_t id = den->id;
  // Goes without a hero first, because the led troop clears the den and leaves nothing to attack.
  // The same 99 soldiers fail alone and win with the hero; params(0) tells 0 or 1, and items come
  // with the win.
  for (bool isLed : {false, true}) {
    pb::WorldMarchReq order;
    if (isLed) order.add_hero(1030001);
    order.set_marchtype(pb::WorldMarchReq::DESTORY_MONSTER);
    order.set_ydbuildingid(id);
    pb::ArmyMsg& army = *order.add_army();
    army.set_armyid(1020101);
    army.set_armynum(99);
    std::optional<pb::MultiInt32Resp> result;
    Ask(&city, ProtoDef::C2S_MONSTER_BUILDING_DESTROY, order, [&](const auto& reply) { result = reply; });
    ASSERT_TRUE(StepUntil([&] { return result.has_value(); }));
    EXPECT_EQ(result->params(0), isLed);
    EXPECT_EQ(result->itemlist_size() > 0, isLed);
  }
  EXPECT_TRUE(StepUntil([&] { return !city.Building(id); }));
}

}  // namespace
