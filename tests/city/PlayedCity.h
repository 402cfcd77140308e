// The city as it is played: against the game server, over a real connection.
#pragma once

#include "standin/GameServer.h"
#include "standin/GameTables.h"
#include "tests/city/CityFixture.h"
#include "tests/net/FarEnd.h"

class PlayedCityTest : public PlayerTest {
 protected:
  // Hear comes before Start so that events of the login aren't missed, and the buildings have to
  // arrive before the castle can be looked up. The clock runs, since the answers come over a real
  // connection.
  PlayedCityTest() {
    LoadGameTables();
    Clock::Unfreeze();
    Hear({MsgDef::MSG_NET_STATUSERROR, MsgDef::MSG_BUILD_MOVEREBACK, MsgDef::MSG_BUILD_NEW});
    Start<CityManager, UserResource, UserQueue, UserBuff, GameSocketClient>();
    PlayOn(server, server.Now());
    EXPECT_TRUE(StepUntil([&] { return !city.MyAllBuildings().empty(); }));
    castle = city.GetMaxBuildByType(BuildingType::CASTLE);
  }

  bool Hears(std::string_view event) {
    return StepUntil([&] { return std::ranges::count(Heard(), event) > 0; });
  }
  static int ItemThatDoes(BuffDef::Type effect) {
    // The comma keeps effect 12 from matching a text that starts with 120. The first match in the
    // table is taken, and 0 means there is none.
    for (const ConfItem::Item& item : ConfigLoader::Get<ConfItem>().dict) {
      if (item.EffectBuff.starts_with(Concat(effect, ','))) return item.Id;
    }
    return 0;
  }
  // The player has none of them any more.
  void TakeAway(const std::vector<int>& items) {
    server.WithPlayer([&](Player& player) {
      for (int id : items) player.Give(id, -player.Count(id));
    });
    EXPECT_TRUE(StepUntil(
        [&] { return std::ranges::all_of(items, [&](int id) { return owned.GetItemAmout(id) == 0; }); }));
  }
  void Pass(int seconds) {
    // Both clocks are moved: the server's goes ahead and the game's is then set to it, as it would
    // lag behind otherwise.
    server.Advance(seconds);
    TimeUtils::SetServerTime(static_cast<int>(server.Now()));
  }
  // The city here and at the server are the same.
  void ExpectSameCity() {
    auto there = server.WithPlayer([](Player& player) { return player.state.buildinglist(); });
    // With equal sizes and each of the server's buildings found here, there can't be one here that
    // the server lacks.
    EXPECT_EQ(static_cast<int>(city.MyAllBuildings().size()), there.buildinglist_size());
    for (const pb::UserBuildingMsg& building : there.buildinglist()) {
      BaseBuilding* here = city.Building(building.id());
      ASSERT_TRUE(here) << building.id();
      EXPECT_EQ(here->buildingConfigID, building.itemid());
      EXPECT_EQ(here->pos, MapUtil::GetPointId(building.x(), building.y()));
      EXPECT_EQ(static_cast<int>(here->state), building.state());
      // Looks the building up by its cell too, so that a cell left pointing to the wrong building
      // after a move shows.
      EXPECT_EQ(city.BuildingAt(here->StartPos()), here->id);
    }
  }

  GameServer server;
  CityManager& city = CityManager::instance();
  UserResource& owned = UserResource::instance();
  UserQueue& queues = UserQueue::instance();
  Ref<BaseBuilding> castle;
};
