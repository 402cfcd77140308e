// What players pay for or are given, and what comes of it: in their city, and in fights.
#include "data/tables/PlayerTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/MailMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/mail/Battles.h"
#include "standin/rules/TroopRules.h"
#include "standin/world/Guests.h"
#include "standin/world/Lands.h"
#include "standin/world/Map.h"
#include "standin/world/Raids.h"

#include <gtest/gtest.h>

namespace {

constexpr int kAttack = 1050220, kProduction = 1050140, kGathering = 1050200, kSoldier = 1020101;

// The city stands at a fixed place, and the state is brought up to date before a test reads its
// first value. Pass(0) is used throughout to let a change take effect without moving the clock.
class BuffsTest : public testing::Test {
 protected:
  BuffsTest() {
    player.now = 1'700'000'000;
    player.Begin();
    player.state.set_x(WorldMapRules::kFirstHomeX);
    player.state.set_y(WorldMapRules::kFirstHomeY);
    Pass(0);
  }
  // Twice, as what depends on something else follows a moment later.
  void Pass(int seconds) {
    player.now += seconds;
    Due::Run(player);
    Due::Run(player);
  }
  // A buff that isn't listed counts as 0, so tests can compare before and after without asking
  // whether it was there.
  int64_t Value(int buff) const {
    for (const pb::BuffMsg& one : player.state.bufflist().bufflist()) {
      if (one.buffid() == buff) return one.val();
    }
    return 0;
  }
  // Applies the effect directly, so the player needs no such item. It lasts 7200 seconds, which is
  // why the case below is over after 7201.
  void Use(int effect) {
    ItemEffects::Find(effect)(player, {.value = 7200, .count = 1, .chosen = 0});
    Pass(0);
  }

  Player player;
};

// Each case reads the value, begins, expects exactly so much more, ends, and expects the old value
// back. All share one player, so what a case left behind would be part of the next one's start.
TEST_F(BuffsTest, WhatIsGivenCountsUntilItIsOver) {
  struct Case {
    const char* name;
    int buff;
    int64_t more;
    std::function<void()> begin, end;
  };
  // The line and the state are captured by copy, since the inner functions run long after these
  // calls have returned.
  auto command = [this](const char* line) { return [this, line] { Command::Run(player, line); }; };
  auto subscribe = [this](int state) {
    return [this, state] {
      player.state.mutable_exchangedatainfo()->mutable_subscriptioninfo()->set_state(state);
    };
  };
  // The low rank is the starting point, to which the case of the rank also returns.
  Command::Run(player, "alliance 9001 10");
  for (const Case& one : std::initializer_list<Case>{
           {"a subscription", kProduction, 1000, subscribe(1), subscribe(-1)},
           {"a city buff", kAttack, 1000, [this] { Use(kAttack); }, [this] { Pass(7201); }},
           {"a rank", kAttack, 150, command("alliance 9001 60"), command("alliance 9001 10")},
           {"a tower", 1050240, 1000, command("throne towers; throne take 2"), command("throne pause")},
           {"the crown", kAttack, 1000, command("throne crown"),
            [this] { player.state.mutable_loginkingactinfo()->clear_owneroffical(); }}}) {
    Pass(0);
    const int64_t before = Value(one.buff);
    one.begin();
    Pass(0);
    EXPECT_EQ(Value(one.buff), before + one.more) << one.name;
    // Throws away what was pushed so far, so that only the messages about the end are looked at
    // below.
    player.TakePushes();
    one.end();
    Pass(0);
    EXPECT_EQ(Value(one.buff), before) << one.name;
    bool isTold = false;
    for (const auto& [opcode, body] : player.TakePushes()) {
      pb::BuffList told;
      if (opcode != ProtoDef::PUSH_BUFF_LIST_MSG || !told.ParseFromString(body)) continue;
      // The last list pushed decides. The buff must still be in it, once, although it is over: if
      // it were just left out, the client would go on showing the old value.
      isTold = std::ranges::count(told.bufflist(), one.buff, &pb::BuffMsg::buffid) == 1;
    }
    EXPECT_TRUE(isTold) << one.name << ": the client keeps what it isn't told of";
  }
}

TEST_F(BuffsTest, TheAlliancesLandStrengthensWhoLivesThere) {
  Command::Run(player, "alliance 9001 10");
  Pass(0);
  const int64_t before = Value(kGathering);
  const auto buildings = Lands::Buildings(player);
  const auto fort = std::ranges::find(buildings, Lands::Own(player), &pb::PushAllianceBuild::aid);
  ASSERT_NE(fort, buildings.end());
  // If the city stood on the alliance's land already, moving it beside the fort would show no
  // difference.
  ASSERT_FALSE(Lands::IsOwnLand(player, player.state.x(), player.state.y()));
  player.state.set_x(fort->x() + 3);
  player.state.set_y(fort->y());
  Pass(0);
  EXPECT_GT(Value(kGathering), before);
}

TEST_F(BuffsTest, EnergyComesBackSooner) {
  const pb::EnergyMsg& energy = player.state.energylist().energylist(0);
  const int before = energy.energyrestore();
  for (const ConfPlayerTalent::Item& row : ServerTable<ConfPlayerTalent>().dict) {
    if (!ToAmounts(row.EffectBuff).empty() && ToAmounts(row.EffectBuff)[0].first == Buffs::EnergyTime) {
      // Clears what an earlier matching row added, so the player ends up with one talent, that of
      // the last row that matches.
      player.state.mutable_talentlist()->clear_generaltalent();
      pb::GeneralTalentMsg& talent = *player.state.mutable_talentlist()->add_generaltalent();
      talent.set_talentgroupid(row.Type);
      talent.set_talentlevel(row.Level);
    }
  }
  Pass(0);
  // Ten per cent faster means the time is divided by 1.1, so 330 seconds would become 300. The 1
  // allows for rounding to whole seconds.
  EXPECT_NEAR(energy.energyrestore(), before / 1.1, 1);
}

TEST_F(BuffsTest, SoldiersEatAndLessWithTheCitysBuff) {
  constexpr int kFood = 1000001, kHour = 3600;
  player.Give(kSoldier, 1'000'000);
  auto eaten = [&] {
    const int64_t before = player.Count(kFood);
    Pass(kHour);
    return before - player.Count(kFood);
  };
  EXPECT_EQ(eaten(), 0) << "while he is away";
  // Marks him as present from now on; the hour before passed without it and cost nothing.
  player.hereSince = player.now;
  const int64_t plain = eaten();
  EXPECT_GT(plain, 10'000);
  Use(Buffs::Upkeep);
  // Makes sure the stores don't run out during the hour, which would make the soldiers seem to eat
  // less.
  player.Give(kFood, 100'000);
  EXPECT_NEAR(static_cast<double>(eaten()), static_cast<double>(plain) / 1.3, 2);
}

TEST_F(BuffsTest, SoldiersAreAsStrongAsTheReportSays) {
  Battles::Units soldiers;
  *soldiers.Add() = Battles::Unit(kSoldier, 1000, 0, 0);
  auto strength = [&] { return Battles::Strength(player, Battles::Own(player, soldiers, {})); };
  const double before = strength(), plain = TroopRules::PowerOf(kSoldier, 1000);
  Use(kAttack);
  // The buff's 1000 are a tenth, and they apply to the soldiers' plain power. The difference is
  // compared, as other buffs may already be part of before.
  EXPECT_NEAR(strength(), before + plain / 10, 0.01);
  const pb::WorldPointMsg city = *WorldMapRules::At(player, 1, player.state.x(), player.state.y());
  pb::WorldPointMsg other = city;
  other.mutable_owner()->set_uid(77);
  other.mutable_owner()->set_buildlevel(9);
  // The defenders are made up from the point and the strength asked for, so counting their
  // strength again has to lead back to about 50000.
  EXPECT_NEAR(Battles::Strength(player, Battles::Defenders(other, 50000)), 50000, 200);
}

TEST_F(BuffsTest, WhoeverIsAtHomeDefendsTheCity) {
  auto holds = [this](double foes) { return Raids::Defend(player, foes).isHeld; };
  double foes = 1;
  while (holds(foes)) foes *= 1.1;
  EXPECT_FALSE(holds(foes * 1.5));
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist()) {
    // Each idle hero replaces the one before, so the last of them stands on the wall.
    if (hero.state() == 0) player.state.mutable_userwall()->set_hero1(hero.heroid());
  }
  EXPECT_TRUE(holds(foes)) << "a hero is on the wall";
  while (holds(foes)) foes *= 1.1;
  Command::Run(player, "alliance 9001");
  ASSERT_FALSE(Guests::Of(player).empty());
  const int64_t before = Guests::Of(player)[0].totalarmy();
  const Raids::Stand stand = Raids::Defend(player, foes);
  EXPECT_TRUE(stand.isHeld) << "allies have come";
  // One defender is the player, the others are his guests.
  EXPECT_EQ(std::ssize(stand.defenders), 1 + Guests::Of(player).size());
  // Defend isn't a mere forecast: the guests' losses are taken from their armies, so the number
  // was read before it.
  EXPECT_LT(Guests::Of(player)[0].totalarmy(), before);
}

TEST_F(BuffsTest, TheWarehouseKeepsItsGoods) {
  constexpr int kFood = 1000001, kWood = 1000002;
  // No soldiers are left to meet the raid, so the goods are really at stake.
  player.state.mutable_armylist()->clear_armylist();
  player.Give(kWood, 1'000'000);
  const int64_t isSafe = Buffs::More(player, 0, Buffs::Protected, kFood);
  ASSERT_GT(isSafe, 0);
  // Brings the food to exactly the protected amount, giving a negative number if there is too
  // much. The raid may then take none of it, while the wood lies far above its limit.
  player.Give(kFood, isSafe - player.Count(kFood));
  const int64_t wood = player.Count(kWood);
  Pass(3);  // the next enemy is a strong one
  Command::Run(player, "attack");
  Pass(61);
  EXPECT_EQ(player.Count(kFood), isSafe);
  EXPECT_LT(player.Count(kWood), wood);
}

}  // namespace
