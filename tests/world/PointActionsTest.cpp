// What is offered at a tile of the world map, by what stands there and whose it is.
#include "features/alliance/NewAllianceManager.h"
#include "player/PlayerInfo.h"
#include "world/panels/PointActions.h"

#include "city/CityManager.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/KingBattleManager.h"
#include "player/SwitchServerData.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "tests/player/InAlliance.h"
#include "tests/player/PlayerFixture.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

namespace {

using Point = pb::WorldPointMsg;
using March = pb::WorldMarchResp;

// Each test logs a player in with chosen buildings, builds map points by hand and compares the
// actions offered there as one string. At joins the action names with spaces, so a case checks
// which actions are offered and also their order. Points and tile share the place 20, 30, which is
// also where the march of the last test stands.
class PointActionsTest : public PlayerTest {
 protected:
  static constexpr int kOwn = 7, kOther = 8, kMe = 5, kMyAlliance = 3;

  PointActionsTest() {
    // RallyMinLevel 5 is the bound between the two foreign cities below: at level 5 Mass isn't
    // offered, at level 6 it is. The two building rows are what LoginWith can name; an id without
    // a row here has no type or level to go by.
    LoadTables(
        {{"ConfParameter", "Id\tValue\nRallyMinLevel\t5\n"},
         {"ConfBuilding", "Id\tBuildingType\tLevel\tGridX\tGridY\n12\t12\t1\t2\t2\n14\t14\t1\t2\t2\n"}});
    Start<WorldMap, WorldMapMarch, CityManager, UserGeneral, KingBattleManager, SwitchServerData>();
  }

  // One number serves as id, table row and both coordinates of a building, so 12 and 14 land on
  // different tiles. Calling it again within a test replaces the player's buildings for the checks
  // that follow.
  static void LoginWith(std::initializer_list<int> buildings) {
    pb::LoginResponseMsg reply;
    reply.set_serverid(kOwn);
    reply.set_gameuid(kMe);
    OpenSwitch(reply, 17);
    for (int building : buildings) {
      pb::UserBuildingMsg& record = *reply.mutable_buildinglist()->add_buildinglist();
      record.set_id(building);
      record.set_itemid(building);
      record.set_x(building);
      record.set_y(building);
    }
    Login(reply);
    BeInAlliance(kMyAlliance);
  }

  // The kingdom goes into the tile and not into the point, so the same point can be asked about
  // from home and from abroad. A null point stands for empty ground.
  static std::string At(const std::shared_ptr<Point>& point, int kingdom = kOwn) {
    std::string names;
    GridClickInfo tile;
    tile.pointMsg = point;
    tile.k = kingdom;
    tile.x = 20;
    tile.y = 30;
    for (const PointAction* action : PointActions::At(tile)) {
      // The first three characters of a name are cut off before joining. A name shorter than that
      // would make substr throw, and the test would fail there.
      names += Concat(names.empty() ? "" : " ", action->name.substr(3));
    }
    return names;
  }
  // The alliance lands in one of two places. Without an owner it is the point's own alliance id,
  // as for flags and depots; with an owner it is the alliance of that player, as for cities and
  // camps.
  static std::shared_ptr<Point> Make(int type, int owner = 0, int alliance = 0, int level = 0) {
    auto point = std::make_shared<Point>();
    point->set_pointtype(static_cast<Point::WorldPointType>(type));
    point->set_k(kOwn);
    point->mutable_point()->set_x(20);
    point->mutable_point()->set_y(30);
    point->set_level(level);
    if (owner == 0) {
      point->set_allianceid(alliance);
      return point;
    }
    point->mutable_owner()->set_uid(owner);
    point->mutable_owner()->set_aid(alliance);
    return point;
  }
};

TEST_F(PointActionsTest, GoByKindAndOwner) {
  LoginWith({12, 14});
  auto friendly = Make(Point::PLAYER_CITY, 9, kMyAlliance);
  // This flag alone separates the two cities of the same alliance below: with it Reinforce is
  // offered, without it just Transport.
  friendly->set_alliancebuild(1);
  // The column own is what kingdom 7 offers, other what the same point offers when the tile is in
  // kingdom 8. Abroad the cities and fields keep their details and lose what would send troops.
  const struct {
    std::shared_ptr<Point> point;
    const char *own, *other;
  } cases[] = {
      {nullptr, "MoveCity Quarter", ""},
      {Make(Point::PLAYER_CITY, kMe), "MyDetail IntoCity BuffCity", "LordDetail"},
      {friendly, "LordDetail Reinforce Transport", "LordDetail"},
      {Make(Point::PLAYER_CITY, 9, kMyAlliance), "LordDetail Transport", "LordDetail"},
      {Make(Point::PLAYER_CITY, 9, 4, 5), "LordDetail Act Spy", "LordDetail"},
      {Make(Point::PLAYER_CITY, 9, 4, 6), "LordDetail Mass Spy Act", "LordDetail"},
      {Make(Point::MONSTER), "", ""},
      {Make(Point::ENCAMPMENT, 9, 4), "Spy Quarter", ""},
      {Make(Point::RESOURCE), "Explain Gather", "Explain"},
      {Make(Point::RESOURCE, 9, 4), "Explain Occupy LordDetail Spy", "Explain"},
      {Make(Point::RALLY_BOSS), "Explain Mass", "Explain"},
      {Make(Point::ALLIANCE_FLAG, 0, kMyAlliance), "Explain Build TroopsDetail", "Explain"},
      {Make(Point::ALLIANCE_FLAG, 0, 4), "Explain Spy Mass", "Explain"},
      {Make(Point::ALLIANCE_RESOURCE_ORE, 0, kMyAlliance, 1), "Explain Gather", "Explain"},
      {Make(Point::ALLIANCE_DEPOT, 0, kMyAlliance, 1), "Explain WarehouseSave TroopsDetail", "Explain"},
      {Make(Point::ALLIANCE_HOSPITAL, 0, kMyAlliance, 1), "Explain", "Explain"},
      {Make(Point::THRONE), "ThroneTime", "ThroneTime"},
  };
  for (auto& one : cases) {
    // Empty ground has no message to read a type from, so it is reported as 0 when a case fails.
    const int type = one.point ? one.point->pointtype() : 0;
    EXPECT_EQ(At(one.point), one.own) << type;
    EXPECT_EQ(At(one.point, kOther), one.other) << type;
  }

  // With neither building, the level 6 city offers the same as the level 5 one did, so passing
  // RallyMinLevel isn't enough for Mass. The foreign flag loses Mass as well.
  LoginWith({});
  EXPECT_EQ(At(Make(Point::PLAYER_CITY, 9, 4, 6)), "LordDetail Act Spy") << "no horn tower";
  EXPECT_EQ(At(Make(Point::PLAYER_CITY, 9, kMyAlliance)), "LordDetail") << "no market";
  EXPECT_EQ(At(Make(Point::ALLIANCE_FLAG, 0, 4)), "Explain Spy");
}

TEST_F(PointActionsTest, OfTowersGoByTheThroneWar) {
  // Both towers have no owner; held differs by belonging to alliance 4, which isn't the player's,
  // and that is what adds Spy.
  auto free = Make(Point::DARKNESS), held = Make(Point::DARKNESS, 0, 4);
  LoginWith({12});
  EXPECT_EQ(At(free), "Ranking Mass");
  EXPECT_EQ(At(held), "Spy Mass Ranking");
  pb::LoginKingActInfo battle;
  // The big battle swaps Ranking for TowerDetail and moves it to the front. From the other kingdom
  // Mass drops out although the building is there.
  battle.set_actstate(static_cast<int>(KingBattleManager::KingBattleState::BigBattle));
  Receive(ProtoDef::PUSH_KINGINFO, battle);
  EXPECT_EQ(At(free), "TowerDetail Mass");
  EXPECT_EQ(At(held), "TowerDetail Mass Spy");
  EXPECT_EQ(At(held, kOther), "Spy TowerDetail");
  LoginWith({});
  // The battle is told again after the second login, so the last check differs from the one at
  // home above by the missing building.
  Receive(ProtoDef::PUSH_KINGINFO, battle);
  EXPECT_EQ(At(held), "Spy TowerDetail");
}

// Troops of the player's that stand somewhere can be called back from there.
TEST_F(PointActionsTest, FollowTheOwnMarches) {
  LoginWith({12});
  March march;
  march.set_marchid(70);
  march.set_owneruid(kMe);
  march.set_allianceid(kMyAlliance);
  march.set_marchstate(March::ENCAMPING);
  // The march is the player's own, is encamped and targets 20, 30, the tile that At asks about.
  march.set_type(March::ALLIANCE_BUILDING);
  march.mutable_targetpoint()->set_x(20);
  march.mutable_targetpoint()->set_y(30);
  Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, march);
  auto flag = Make(Point::ALLIANCE_FLAG, 0, kMyAlliance);
  // The flag names the march by its id. With it Build gives way to Back; the same flag without a
  // march is among the cases of the first test.
  flag->set_marchid(70);
  EXPECT_EQ(At(flag), "Explain Back TroopsDetail");
  // The field carries no march id, so what ties it to march 70 is the march's target. Gather then
  // becomes Back and GatherDetail.
  auto field = Make(Point::ALLIANCE_RESOURCE_ORE, 0, kMyAlliance, 1);
  EXPECT_EQ(At(field), "Explain Back GatherDetail");
}

}  // namespace
