// The war for the throne as the game server leads it.
#include "standin/throne/Throne.h"

#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/rules/TroopRules.h"
#include "standin/world/Exiles.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"

#include <gtest/gtest.h>

namespace {

using March = pb::WorldMarchResp;

class ThroneTest : public testing::Test {
 protected:
  // The home at (560, 560) lies 38 points from the throne at (598, 598) on each axis, near enough
  // for a rally to arrive while the battle lasts. The clock is set before Begin, so the run
  // doesn't depend on the machine's time.
  ThroneTest() {
    player.now = 1'700'000'000;
    player.Begin();
    player.state.set_x(560);
    player.state.set_y(560);
    Alliances::Enter(player, *Alliances::Known(9002), Alliances::R4);
    Due::Run(player);
  }
  void Pass(int64_t until) {
    player.now = until;
    Due::Run(player);
  }
  // Looks the throne's point up anew and returns a copy, so each call shows it as it stands at
  // that moment.
  pb::WorldPointMsg At() { return *WorldMapRules::At(player, player.state.serverid(), 598, 598); }

  Player player;
};

TEST_F(ThroneTest, ARallyTakesTheThroneAndItsAllianceProvidesTheKing) {
  EXPECT_GT(At().shieldtime(), player.now);
  EXPECT_NE(At().allianceid(), 9002);
  Command::Run(player, "throne battle");
  EXPECT_LE(At().shieldtime(), player.now);

  const int soldier = TroopRules::Get().troops.begin()->first;
  player.Give(soldier, 100'000);
  pb::WorldMarchReq order;
  *order.mutable_targetpoint() = At().point();
  order.set_marchtype(pb::WorldMarchReq::KING_CITY_LEADER_MARCH);
  order.add_army()->set_armyid(soldier);
  order.mutable_army(0)->set_armynum(100'000);
  Marches::Send(player, order);
  // A reference into the player's state: after each Pass it shows the march as it has become. The
  // march therefore has to stay in the list until the last check of it.
  const March& march = player.state.marchs().marchs(0);
  Pass(march.rallyendtime());
  ASSERT_EQ(march.marchstate(), March::MARCHING);
  // endtime is read only now, when the rally has set out and it means the arrival.
  Pass(march.endtime());
  ASSERT_EQ(Throne::Now(player), Throne::BigBattle) << "they have come too late";
  EXPECT_EQ(march.marchstate(), March::ENCAMPING);
  EXPECT_EQ(At().allianceid(), 9002);
  EXPECT_EQ(At().marchid(), march.marchid());

  // Throne::End belongs to the phase that is running, so the same call leads first out of the
  // battle into the naming of the king and then past that.
  Pass(Throne::End(player));
  EXPECT_EQ(march.marchstate(), March::RETURNING);
  EXPECT_EQ(Throne::Now(player), Throne::KingSetting);
  Pass(Throne::End(player));
  EXPECT_EQ(Throne::Kingdom(player).kinginfo().kinginfo().uid(), player.state.gameuid())
      << "the leader has named who fought for the throne";
  EXPECT_EQ(player.state.loginkingactinfo().owneroffical(), Throne::kKing);
}

TEST_F(ThroneTest, TheKingReachesWhoeverLivesOnTheMap) {
  Command::Run(player, "throne crown");
  auto use = [&](int skill, int64_t uid, const std::string& name) {
    pb::KingSkillUseReq request;
    request.set_skillid(skill);
    request.set_targetuid(uid);
    request.set_targetname(name);
    (*Requests::Find(ProtoDef::KING_BATTLE_USE_SKILL))(player, request.SerializeAsString());
  };
  constexpr int kExile = 1681004, kManhunt = 1681005;
  pb::WorldPointMsg city;
  // Goes from grid to grid along y = 900 until one holds a city with an owner; with several in a
  // grid the last one is kept.
  for (int x = 900; !city.has_owner(); x += WorldMapRules::kGrid) {
    for (const auto& point : WorldMapRules::Grid(player, player.state.serverid(), x, 900)) {
      if (point.pointtype() == pb::WorldPointMsg::PLAYER_CITY) city = point;
    }
  }
  // Caught by hand and not with EXPECT_THROW, because the status of the refusal matters too.
  try {
    use(kManhunt, 0, "Nobody at all");
    ADD_FAILURE() << "somebody was found";
  } catch (const Refusal& refusal) {
    EXPECT_NE(refusal.status, Refusal::General) << "the player isn't told that the name is wrong";
  }
  use(kManhunt, 0, city.owner().name());

  const int64_t treasure = Throne::Kingdom(player).kingdomcoin();
  // The king can't exile himself, and a refused skill must cost the treasury nothing.
  EXPECT_THROW(use(kExile, player.state.gameuid(), ""), Refusal);
  EXPECT_EQ(Throne::Kingdom(player).kingdomcoin(), treasure);
  use(kExile, city.owner().uid(), "");
  EXPECT_FALSE(WorldMapRules::At(player, player.state.serverid(), city.point().x(), city.point().y()));
  // Sends the exile on three times: each time he has to be found at his new place, and the old one
  // has to be empty afterwards.
  for (int times = 1; times <= 3; ++times) {
    const pb::WorldPointMsg* exile = Exiles::Find(player, city.owner().uid());
    ASSERT_TRUE(exile);
    // A copy, because the old place is still asked about after Exiles::Send has moved him.
    const pb::PointMsg place = exile->point();
    const auto now = WorldMapRules::At(player, player.state.serverid(), place.x(), place.y());
    ASSERT_TRUE(now) << times;
    EXPECT_EQ(now->owner().uid(), city.owner().uid()) << "he lives elsewhere now";
    Exiles::Send(player, *now, 3600);
    EXPECT_FALSE(WorldMapRules::At(player, player.state.serverid(), place.x(), place.y()));
  }

  // Whoever is on his way to the king's own city goes home.
  constexpr int kAmnesty = 1681003;
  player.state.set_x(WorldMapRules::kFirstHomeX);  // where he has neighbours
  player.state.set_y(WorldMapRules::kFirstHomeY);
  Command::Run(player, "attack");
  auto isAttacked = [&] {
    return std::ranges::any_of(Lookout::All(player), [&](const March& march) {
      return march.type() == March::BATTLE && march.marchstate() == March::MARCHING &&
             march.targetpointinfo().owner().uid() == player.state.gameuid();
    });
  };
  // Without an attack under way the check after the amnesty would prove nothing.
  ASSERT_TRUE(isAttacked());
  use(kAmnesty, player.state.gameuid(), "");
  EXPECT_FALSE(isAttacked());
}

TEST_F(ThroneTest, TheKingCanGiveHimselfAChest) {
  Command::Run(player, "throne crown");
  auto count = [&] {
    int64_t items = 0;
    for (const auto& item : player.state.items().itemlist()) items += item.itemcount();
    return items;
  };
  const int64_t before = count();
  pb::LongPairMsg gift;
  gift.set_id(player.Kept<pb::KingdomBoxInfoResp>().infolist(0).id());
  gift.set_val(player.state.gameuid());
  (*Requests::Find(ProtoDef::KING_BATTLE_ALLOCATION_BOX))(player, gift.SerializeAsString());
  EXPECT_GT(count(), before);
}

TEST_F(ThroneTest, NobodyHasTwoOffices) {
  const std::vector<Throne::Person> members = Throne::MembersOf(player, 9001);
  ASSERT_GT(members.size(), 4u);
  // The second king is taken from people who may hold an office since the first crowning. If one
  // person had two of the four offices, held would be 4 and people only 3.
  for (size_t king : {0, 2}) {
    pb::KingInfo crowned;
    *crowned.mutable_kinginfo() = members[king].profile;
    Throne::Crown(player, crowned);
    std::set<int64_t> people;
    int held = 0;
    for (const auto& office : player.Kept<pb::KingdomOfficialInfoResp>().officiallist()) {
      if (!office.has_player()) continue;
      ++held;
      people.insert(office.player().uid());
    }
    EXPECT_EQ(held, 4);
    EXPECT_EQ(people.size(), 4u);
  }
}

TEST_F(ThroneTest, AfterALongAbsenceEverythingHasTakenItsCourse) {
  // 181'700 seconds pass in one step, so a single Due::Run must lead the throne through whatever
  // lies between; Begin and End then have to enclose the present.
  Pass(player.now + 50 * 3600 + 1700);
  EXPECT_EQ(Throne::Now(player), Throne::SmallBattle);
  EXPECT_LE(Throne::Begin(player), player.now);
  EXPECT_GT(Throne::End(player), player.now);
}

}  // namespace
