// How the buildings of the player's alliance come and go at the game server, and what its warehouse keeps.
#include "net/ProtoDef.h"
#include "proto/Report.pb.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/rules/TroopRules.h"
#include "standin/world/Depot.h"
#include "standin/world/Lands.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "standin/world/Sites.h"

#include <gtest/gtest.h>

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

constexpr int kFort = 1220100, kFlag = 1220200, kFarm = 1220300, kDepot = 1220700, kFood = 1000001;

// Each test starts at the same moment, in alliance 9002 and with 100,000 soldiers of one kind, so
// whatever stands on the alliance's land was built by the test itself.
class AllianceLandTest : public testing::Test {
 protected:
  AllianceLandTest() {
    player.now = 1'700'000'000;
    player.Begin();
    // Once soldier isn't zero it keeps its value, so this takes the first id of the table.
    for (const auto& [id, troop] : TroopRules::Get().troops) soldier = soldier ? soldier : id;
    player.Give(soldier, 100'000);
    constexpr int kWithoutBuildings = 9002;
    Command::Run(player, "alliance " + std::to_string(kWithoutBuildings) + " 60");
    Due::Run(player);
  }
  // Asks for a fitting place first and orders the building there. A Refusal passes through to the
  // caller, which the tests rely on. What comes back is a copy of the point as it was at that
  // moment; call Now with its place to see how the building has changed since.
  Point Build(int kind) {
    const pb::BuildPositionResp place = Lands::PlaceFor(player, kind);
    pb::WorldAllianceBuildingReq order;
    order.set_buildid(kind);
    order.set_x(place.point().x());
    order.set_y(place.point().y());
    Lands::Build(player, order);
    return Now(place.point());
  }
  // Where the map has nothing, this gives a default message instead of failing, so a test can also
  // ask about a place that was torn down.
  Point Now(const pb::PointMsg& place) {
    return WorldMapRules::At(player, player.state.serverid(), place.x(), place.y()).value_or(Point());
  }
  // Returns the last march in the list, so it counts on Marches::Send adding the new one at the
  // end. The reference shows the march as it changes, and adding further marches doesn't move it,
  // but it must not be used once the march has been taken off the list.
  March& Send(const Point& target, int type, int soldiers, int food = 0) {
    pb::WorldMarchReq order;
    *order.mutable_targetpoint() = target.point();
    order.set_marchtype(static_cast<pb::WorldMarchReq::MarchType>(type));
    // An army or a load of nothing is left out of the order altogether, rather than sent with a
    // count of zero.
    if (soldiers > 0) {
      order.add_army()->set_armyid(soldier);
      order.mutable_army(0)->set_armynum(soldiers);
    }
    if (food > 0) {
      order.mutable_reward()->add_itemlist()->set_itemid(kFood);
      order.mutable_reward()->mutable_itemlist(0)->set_itemcount(food);
    }
    Marches::Send(player, order);
    return *player.state.mutable_marchs()->mutable_marchs()->rbegin();
  }
  // Takes a moment, not a duration, and runs what is due once after the jump. PassMinutes goes in
  // steps of 60 seconds instead, so that things which happen minute by minute get their turns.
  void Pass(int64_t until) {
    player.now = until;
    Due::Run(player);
  }
  void PassMinutes(int count) {
    for (int i = 0; i < count; ++i) Pass(player.now + 60);
  }

  Player player;
  int soldier = 0;
};

TEST_F(AllianceLandTest, AFortGrowsUnderItsGarrisonAndOpensTheLand) {
  const Point fort = Build(kFort);
  EXPECT_EQ(fort.level(), 0);
  EXPECT_THROW(Build(kFort), Refusal) << "there is one for each";
  pb::WorldAllianceBuildingReq flag;
  flag.set_buildid(kFlag);
  EXPECT_THROW(Lands::Build(player, flag), Refusal) << "the fort comes first";

  March& march = Send(fort, March::ALLIANCE_BUILDING, 1000);
  Pass(march.endtime());
  EXPECT_EQ(march.marchstate(), March::ENCAMPING);
  PassMinutes(2);
  // The player's own march is one of the three, so two members have come within two minutes.
  EXPECT_EQ(Sites::Garrison(player, Now(fort.point())).size(), 3u) << "members come to help";
  const int64_t ends = Now(fort.point()).flushtime();
  EXPECT_GT(ends, player.now);
  // The division rounds down, so one minute is added to get past the end: with 150 seconds left it
  // gives 2 + 1 minutes, which is 180 seconds.
  PassMinutes(static_cast<int>((ends - player.now) / 60) + 1);
  EXPECT_EQ(Now(fort.point()).level(), 1);
  EXPECT_EQ(Build(kFlag).level(), 0);

  Command::Run(player, "grow");
  const Point farm = Build(kFarm);
  // The farm was ordered after the first "grow", so it needs this one to be complete; otherwise
  // the march sent there would build instead of gather.
  Command::Run(player, "grow");
  Marches::CallBack(player, [&] {
    pb::WorldMarchSpeedUp call;
    call.set_marchid(march.marchid());
    call.mutable_speedup()->set_itemid(1040005);
    return call;
  }());
  // The end is read only now, after the call back, so that the clock goes to the end of the way
  // home and not to the arrival at the fort.
  Pass(march.endtime());
  March& gatherer = Send(farm, March::ALLIANCE_BUILDING, 1000);
  Pass(gatherer.endtime());
  ASSERT_EQ(gatherer.marchstate(), March::GATHERING) << "whoever comes to a complete field gathers there";
  const int64_t food = player.Count(kFood);
  PassMinutes(10);
  Lands::TearDown(player, farm.point().x(), farm.point().y());
  EXPECT_EQ(gatherer.marchstate(), March::RETURNING) << "the field is gone";
  // The march has turned round, so its end is read again, and the food is counted once it is home.
  Pass(gatherer.endtime());
  EXPECT_GT(player.Count(kFood), food);

  Lands::TearDown(player, fort.point().x(), fort.point().y());
  EXPECT_EQ(Now(fort.point()).pointtype(), Point::NONE);
  EXPECT_EQ(Build(kFort).level(), 0) << "another can be built";
}

// The leader is the first of the garrison. His march has a teamid of 0, while the others carry the
// id of the march that leads them.
TEST_F(AllianceLandTest, AnOfficerChoosesWhoLeadsAGarrisonAndWhoLeaves) {
  const Point fort = Build(kFort);
  March& own = Send(fort, March::ALLIANCE_BUILDING, 1000);
  Pass(own.endtime());
  PassMinutes(2);
  // Asks the map anew at each call, since fort is a copy from before anyone arrived.
  auto garrison = [&] { return Sites::Garrison(player, Now(fort.point())); };
  EXPECT_EQ(garrison().front().marchid(), own.marchid());
  const int64_t other = garrison().back().marchid();
  Sites::SetLeader(player, fort.point().x(), fort.point().y(), other);
  // A round of due work comes between the choice and the checks, so the choice has to outlast it.
  PassMinutes(1);
  EXPECT_EQ(garrison().front().marchid(), other);
  EXPECT_EQ(own.teamid(), other);
  Sites::SetLeader(player, fort.point().x(), fort.point().y(), own.marchid());
  EXPECT_EQ(own.teamid(), 0) << "he leads again";
  const size_t before = garrison().size();
  Sites::Dismiss(player, other);
  EXPECT_EQ(garrison().size(), before - 1);
  EXPECT_EQ(garrison().front().marchid(), own.marchid());
  // The march has left the garrison, so it can't be sent away a second time.
  EXPECT_THROW(Sites::Dismiss(player, other), Refusal);
}

TEST_F(AllianceLandTest, ANewBuildingDrivesNobodyAway) {
  // Adds up the points of the map's grids from 30 before to 30 beyond the player's city in both
  // directions. The new building has to lie within that stretch, or it wouldn't be counted.
  auto count = [this] {
    size_t points = 0;
    for (int x = -30; x <= 30; x += WorldMapRules::kGrid) {
      for (int y = -30; y <= 30; y += WorldMapRules::kGrid) {
        points +=
            WorldMapRules::Grid(player, player.state.serverid(), player.state.x() + x, player.state.y() + y)
                .size();
      }
    }
    return points;
  };
  Command::Run(player, "alliance 9001 60");
  const size_t before = count();
  // A neighbour, a field and a monster are beside this place.
  pb::WorldAllianceBuildingReq flag;
  // The place is given by hand, as PlaceFor would be free to choose one without neighbours. Had
  // the building pushed one of them off the map, the count would stay at before instead of rising
  // by one.
  flag.set_buildid(kFlag);
  flag.set_x(354);
  flag.set_y(410);
  Lands::Build(player, flag);
  EXPECT_EQ(count(), before + 1);
  Lands::TearDown(player, flag.x(), flag.y());
  EXPECT_EQ(count(), before);
}

TEST_F(AllianceLandTest, TheWarehouseGivesBackWhatItWasGiven) {
  Build(kFort);
  Command::Run(player, "grow");
  const Point depot = Build(kDepot);
  EXPECT_THROW(Send(depot, March::WAREHOUSE_STORE, 0, 5000), Refusal) << "it isn't built yet";
  Command::Run(player, "grow");
  const int64_t food = player.Count(kFood);
  EXPECT_THROW(Send(depot, March::WAREHOUSE_STORE, 0, 10'000'000), Refusal);
  // Reads the first good in the warehouse, so it may be called only while something is stored.
  auto stored = [&] { return Depot::Stored(player).itemlist(0).itemcount(); };

  // A pointer, as it is later set to a second march, which a reference can't do.
  March* march = &Send(depot, March::WAREHOUSE_STORE, 0, 5000);
  // The food leaves the city when the march sets out, not when it arrives.
  EXPECT_EQ(player.Count(kFood), food - 5000);
  Pass(march->endtime());
  EXPECT_EQ(stored(), 5000);
  // The first end was the arrival at the warehouse, this one is the return. Nothing may come back
  // with it, or the food would count twice.
  Pass(march->endtime());
  EXPECT_EQ(player.Count(kFood), food - 5000);

  EXPECT_THROW(Send(depot, March::WAREHOUSE_FETCH, 0, 6000), Refusal);
  march = &Send(depot, March::WAREHOUSE_FETCH, 0, 2000);
  Pass(march->endtime());
  Pass(march->endtime());
  // Of the 5000 given, 2000 are home again: the city is 3000 short, and those 3000 are still in
  // the warehouse.
  EXPECT_EQ(player.Count(kFood), food - 3000);
  EXPECT_EQ(stored(), 3000);

  Alliances::Leave(player);
  // The result isn't used: the land is looked at once while the player belongs to no alliance,
  // before he joins the next.
  Lands::Buildings(player);
  Command::Run(player, "alliance 9001 10");
  // The last 3000 have come home too, so he has what he had before the first march.
  EXPECT_EQ(player.Count(kFood), food) << "nothing stays behind";
}

}  // namespace
