// How a march fills itself, and what it amounts to.
#include "world/panels/march/MarchForce.h"

#include "features/hero/UserHero.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "tests/player/PlayerFixture.h"
#include "world/marches/WorldMapMarch.h"

namespace {

// Logs a player in with chosen troops and bonuses, lets MarchForce pick from them and checks the
// numbers that come out. At() builds the login reply from a Home, sends it and then musters the
// force anew, which must come after the login because the rows are made from the player's troops.
// The tests then fill, clear or restore the force and read its rows, count, power, speed and load.
// The tables are small enough for the results to be worked out by hand.
class MarchForceTest : public PlayerTest {
 protected:
  MarchForceTest() {
    LoadTables({{"ConfArmy",
                 "Id\tArmyType\tLevel\tFightValue\tLoad\tMarchSpeed\tOrder\n1\t1\t10\t2.5\t20\t45\t9\n"
                 "2\t2\t9\t2\t10\t30\t8\n3\t3\t8\t1\t10\t50\t7\n4\t4\t8\t1\t5\t50\t6\n"},
                {"ConfEffectBuff",
                 "Id\tValueType\tType\n10\t1\t1050010\n20\t2\t1050210\n30\t2\t1050260\n40\t1\t1050310\n"},
                {"ConfHero",
                 "Id\tQuality\tArmyType\tEffectBuff_1\tEffectBuff_2\tEffectBuff_3\n"
                 "7\t2\t1\t1050450:10\t1050450:5 1050260:100\t1050450:1000\n"},
                {"ConfHeroLevel", "Id\tTroop\n1\t100\n"},
                {"ConfMapResource", "Id\tResource\tLoad\n5\t1000001\t1\n"}});
    Start<UserResource, UserBuff, UserHero, WorldMapMarch>();
  }

  struct Home {
    std::vector<int> troops;
    int size = 1000, marches = 1;
    bool hasHero = false;
  };
  void At(const Home& home) {
    pb::LoginResponseMsg reply;
    // Army ids start at 1 as in ConfArmy, so the place in troops picks the row: troops[2] is army
    // 3, of level 8.
    for (size_t i = 0; i < home.troops.size(); ++i) {
      pb::UserArmyMsg& army = *reply.mutable_armylist()->add_armylist();
      army.set_armyid(static_cast<int>(i) + 1);
      army.set_freecount(home.troops[i]);
    }
    auto buff = [&](int id, int value) {
      pb::BuffMsg& one = *reply.mutable_bufflist()->add_bufflist();
      one.set_buffid(id);
      one.set_val(value);
    };
    buff(10, home.size);
    // The bonuses count in ten-thousandths: 1000 lifts the slowest speed from 30 to 33, and 5000
    // lifts a load of 20 to 30.
    buff(20, 1000);
    buff(30, 5000);
    buff(40, home.marches);
    if (home.hasHero) {
      pb::UserHeroMsg& hero = *reply.mutable_userherolist()->add_userherolist();
      hero.set_heroid(7);
      hero.set_level(1);
      hero.set_herostar(2);
    }
    Login(reply);
    force.Muster(nullptr);
  }
  std::vector<int64_t> Chosen() const {
    std::vector<int64_t> chosen;
    for (auto& row : force.rows) chosen.push_back(row.num);
    return chosen;
  }
  using Troops = std::vector<int64_t>;
  MarchForce force;
};

TEST_F(MarchForceTest, FillsFromTheHighestTierOrEvenly) {
  At({.troops = {300, 500, 400, 100}});
  force.QuickSelect();
  // Levels 10 and 9 take 300 and 500 of the 1000 places. The 200 left are split between the two
  // armies of level 8, 100 each.
  EXPECT_EQ(Chosen(), (Troops{300, 500, 100, 100})) << "the tier that doesn't fit is shared out";
  EXPECT_EQ(force.Power(), 750 + 1000 + 200);
  EXPECT_EQ(force.Speed(2), 33) << "of the slowest, with the bonus";

  At({.troops = {300, 500, 400, 100}, .size = 5000});
  force.QuickSelect();
  EXPECT_EQ(Chosen(), (Troops{300, 500, 400, 100}));

  At({.troops = {0, 0, 5000, 100}});
  force.QuickSelect();
  // Armies with no troops get no row, hence two numbers. An even split would be 500 each, but the
  // second has 100, so the first takes up the rest.
  EXPECT_EQ(Chosen(), (Troops{900, 100})) << "the march is full";

  At({.troops = {300, 300, 300}, .marches = 2});
  force.Average();
  EXPECT_EQ(Chosen(), (Troops{150, 150, 150})) << "as many stay for the other march";
  At({.troops = {100, 100, 100}, .size = 50});
  force.Average();
  // 50 can't be split evenly by three, so the sum is checked and not the rows.
  EXPECT_EQ(force.Count(), 50);

  force.Set(force.rows[0], 100);
  EXPECT_EQ(force.Count(), 50) << "no more than fit in beside the others";
  force.Clear();
  // An empty force still has a speed of 1, so times can be worked out from it.
  EXPECT_EQ(force.Speed(2), 1);
}

TEST_F(MarchForceTest, TakesWhatAFieldNeeds) {
  At({.troops = {300, 500}});
  pb::WorldPointMsg field;
  field.set_pointtype(pb::WorldPointMsg::RESOURCE);
  field.set_resourceid(5);
  field.set_amount(1000);
  force.Muster(&field);
  force.QuickSelect();
  // With its bonus one soldier carries 30: 33 would take 990, so 34 go. Load() then stops at the
  // field's 1000 instead of telling 1020.
  EXPECT_EQ(Chosen(), (Troops{34, 0}));
  EXPECT_EQ(force.Load(), 1000) << "the whole field";
}

TEST_F(MarchForceTest, HeroesLeadMoreAndFormationsShrink) {
  At({.troops = {2000}, .hasHero = true});
  force.QuickSelect();
  // Level 1 gives 100. The first two stars give 10 and 5; the 1000 of the third isn't his yet.
  EXPECT_EQ(force.Capacity(), 1000 + 100 + 15) << "by his level and two stars";

  pb::CampTemplate saved;
  force.Write(saved);
  EXPECT_EQ(saved.armys(0).armynum(), 1115);
  // The formation now claims to be twice as large as the march may be, so its 1115 soldiers shrink
  // to 1115 * 1115 / 2230 = 557, rounded down.
  saved.set_armycount(2230);
  force.Clear();
  force.Apply(saved);
  EXPECT_TRUE(force.heroes[0]);
  EXPECT_EQ(force.Count(), 557 + 40) << "half of it, and a few more while there is room";

  force.QuickSelect();
  EXPECT_FALSE(force.DropHeroes());
  pb::UserHeroMsg gone;
  gone.set_heroid(7);
  gone.set_level(1);
  gone.set_march(true);
  Receive(ProtoDef::PUSH_USERHEROMSG, gone);
  EXPECT_TRUE(force.DropHeroes()) << "he leads another march";
  // Without him there is room for 1000 again, so the 115 he had added must leave with him.
  EXPECT_EQ(force.Count(), 1000);
}

}  // namespace
