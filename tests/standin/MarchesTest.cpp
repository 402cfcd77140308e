// The game server's marches: what they cost, what they bring, and what the map shows of them.
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "proto/MailMsg.pb.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/requests/Moves.h"
#include "standin/requests/Statistics.h"
#include "standin/requests/Wall.h"
#include "standin/rules/TroopRules.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "standin/world/Search.h"
#include "standin/world/Travellers.h"

#include <gtest/gtest.h>

#include <tuple>

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

// Fixture whose tests send marches for one player and then move his clock by hand. Nothing happens
// between two calls of Pass, so a test can stop at the very second before or after an event and
// read the result from player.state.
class MarchesTest : public testing::Test {
 protected:
  MarchesTest() {
    player.now = 1'700'000'000;
    player.Begin();
    // Takes the first troop id that the rules list and keeps it: once soldier is not 0, the later
    // ids are passed over. All orders of these tests use this one kind of soldier.
    for (const auto& [id, troop] : TroopRules::Get().troops) soldier = soldier ? soldier : id;
    // 5'000'000 covers the largest army sent at once, 4'000'000, with enough left at home for a
    // second order.
    player.Give(soldier, 5'000'000);
    Due::Run(player);
  }

  // The nearest to the city of those that fit.
  template<class Test>
  Point Find(Test&& fits) {
    // Walks outwards in square rings, in steps of 10 tiles. Nearness is therefore counted in
    // rings: within one ring the first match wins, even if another lies a few tiles closer.
    const int x = player.state.x(), y = player.state.y();
    for (int reach = 0; reach < 20; ++reach) {
      for (int dx = -reach; dx <= reach; ++dx) {
        for (int dy = -reach; dy <= reach; ++dy) {
          // Skips the inside of the square, which smaller rings have covered. At reach 2 there are
          // 25 pairs of dx and dy, but only the 16 on the rim are looked at.
          if (std::max(std::abs(dx), std::abs(dy)) != reach) continue;
          for (const Point& point : WorldMapRules::Grid(player, 1, x + dx * 10, y + dy * 10)) {
            if (fits(point)) return point;
          }
        }
      }
    }
    // Marks the test as failed but doesn't end it, so the caller goes on with an empty point. The
    // last ring has reach 19, that is 190 tiles from the city.
    ADD_FAILURE() << "there is no such point";
    return {};
  }
  // A point with a march id is already someone's target or camp, so only points with id 0 count
  // here. Tests that want a held point pass their own condition.
  Point Find(Point::WorldPointType type) {
    return Find([=](const Point& point) { return point.pointtype() == type && point.marchid() == 0; });
  }

  // Builds the request without sending it, so that a test can add a hero, a team or goods first.
  // With 0 soldiers the army list stays empty, as scouts and caravans need it. A negative number
  // does go in, for the test of refused orders.
  pb::WorldMarchReq Order(const Point& target, int type, int64_t soldiers) const {
    pb::WorldMarchReq order;
    *order.mutable_targetpoint() = target.point();
    // The type comes in as a plain int so that a test can also pass a number that no errand has,
    // such as 30.
    order.set_marchtype(static_cast<pb::WorldMarchReq::MarchType>(type));
    if (soldiers != 0) {
      order.add_army()->set_armyid(soldier);
      order.mutable_army(0)->set_armynum(soldiers);
    }
    return order;
  }
  // Returns the march itself, not a copy: after each Pass the reference shows the new state and
  // the new times. It counts on the newest march being last in the list, and must not be used once
  // the march is home and has left the list.
  March& Send(const Point& target, int type, int64_t soldiers) {
    Marches::Send(player, Order(target, type, soldiers));
    return *player.state.mutable_marchs()->mutable_marchs()->rbegin();
  }
  // Takes a point in time, not a duration, so callers add to player.now themselves. The clock has
  // to be set first, because Due::Run does what is due by then.
  void Pass(int64_t until) {
    player.now = until;
    Due::Run(player);
  }
  // Adds up those at home, those on a march and the wounded. A soldier who passes from one of
  // these counts to another doesn't change the sum, so a drop means that soldiers are lost.
  int64_t All() {
    const pb::UserArmyMsg& army = player.Army(soldier);
    return army.freecount() + army.march() + army.wounded();
  }

  Player player;
  int soldier = 0;
};

// The same way is measured before and after the guide step is set, so the first comparison shows
// that the step alone shortens it. The march actually sent must then take 6 to 14 seconds.
TEST_F(MarchesTest, TheFirstHuntIsAsShortAsItIsSaidToBe) {
  const Point monster = Find(Point::MONSTER);
  const double way = Marches::WayTo(player, monster).one;
  player.state.set_guidestep(1);
  const double first = Marches::WayTo(player, monster).one;
  EXPECT_LT(first, way);
  const March& march = Send(monster, March::ATTACK_MONSTER, 100);
  EXPECT_GT(march.totaltime(), 5);
  EXPECT_LT(march.totaltime(), 15);
}

TEST_F(MarchesTest, AHuntEndsAtHomeWithItsReward) {
  const Point monster = Find(Point::MONSTER);
  const int64_t before = All(), energy = player.state.energylist().energylist(0).actionenergy();
  March& march = Send(monster, March::ATTACK_MONSTER, 4'000'000);
  EXPECT_EQ(player.Army(soldier).march(), 4'000'000);
  EXPECT_LT(player.state.energylist().energylist(0).actionenergy(), energy);
  EXPECT_EQ(march.marchstate(), March::MARCHING);
  // Drops what the sending itself has pushed, so that the opcodes gathered below belong to the
  // arrival.
  player.TakePushes();

  // The end time of a march under way is its arrival. When it turns round, the same field gets the
  // time of its homecoming, which is why the test passes march.endtime() twice.
  Pass(march.endtime());
  EXPECT_EQ(march.marchstate(), March::RETURNING);
  EXPECT_FALSE(WorldMapRules::At(player, 1, monster.point().x(), monster.point().y()));
  EXPECT_EQ(Statistics::Battles(player).attackwin(), 1);
  EXPECT_GT(Statistics::Battles(player).killarmy(), 0);
  std::vector<int> told;
  for (auto& [opcode, body] : player.TakePushes()) told.push_back(opcode);
  // Each of these must have been pushed at least once. Their order and number are left open, and
  // so are other pushes.
  for (int opcode :
       std::initializer_list<int>{ProtoDef::PUSH_WORLDPOINTMSG, ProtoDef::PUSH_CHANGEWORLDMARCHRESP,
                                  ProtoDef::PUSH_WORLDMARCHRESP, ProtoDef::PUSH_USERARMYSMSG}) {
    EXPECT_EQ(std::ranges::count(told, opcode) > 0, true) << opcode;
  }

  // Counted after the fight but before the homecoming: the reward is added when the army is back,
  // not when it wins.
  int64_t items = 0, then = 0;
  for (auto& item : player.state.items().itemlist()) items += item.itemcount();
  Pass(march.endtime());
  for (auto& item : player.state.items().itemlist()) then += item.itemcount();
  EXPECT_GT(then, items);
  EXPECT_TRUE(player.state.marchs().marchs().empty());
  EXPECT_EQ(player.Army(soldier).march(), 0);
  // Losses are allowed, but less than a tenth. Of 5'000'000 soldiers more than 4'500'000 must be
  // left, the wounded included.
  EXPECT_LE(All(), before);
  EXPECT_GT(All(), before * 9 / 10);
  Pass(player.now + 3 * 3600);
  EXPECT_TRUE(WorldMapRules::At(player, 1, monster.point().x(), monster.point().y())) << "it comes back";
}

TEST_F(MarchesTest, TheSearchLeadsToTheNearestThatNobodyHuntsYet) {
  // Asks as a client would and then looks up the point on the map. value() throws if the search
  // has named a place where nothing stands.
  auto search = [this] {
    pb::WorldSearchReq wanted;
    wanted.set_type(1);
    wanted.set_level(1);
    const pb::WorldSearchResp found = SearchMap(player, wanted);
    EXPECT_EQ(found.result(), 1);
    return WorldMapRules::At(player, 1, found.x(), found.y()).value();
  };
  // The straight distance from the city, which is finer than the rings that Find walks in.
  auto distance = [this](const Point& point) {
    return std::hypot(point.point().x() - player.state.x(), point.point().y() - player.state.y());
  };
  const Point first = search();
  Send(first, March::ATTACK_MONSTER, 100);
  const Point second = search();
  EXPECT_NE(second.pointid(), first.pointid());
  EXPECT_LE(distance(first), distance(second));
  // Find serves as a plain walk here: the condition stays false, and so keeps it going, until a
  // point lies more than 60 away. On the way each other monster of the same kind is checked to be
  // no nearer than the second find. The first is left out because it is hunted by now.
  Find([&](const Point& point) {  // through all
    const bool isOther = point.pointid() != first.pointid() && point.monsterid() == first.monsterid();
    if (isOther) EXPECT_GE(distance(point), distance(second));
    return distance(point) > 60;
  });
}

// What the reports say of soldiers and goods is what became of them.
TEST_F(MarchesTest, WhatCameDueWhileNobodyPlayedIsDoneAtOnce) {
  const int64_t before = All();
  // The returned reference isn't kept, since the march will have left the list by the time of the
  // checks.
  Send(Find(Point::MONSTER), March::ATTACK_MONSTER, 100'000);
  constexpr int kDay = 86400;
  // One single run has to handle both the arrival and the homecoming, though the second only
  // becomes due through the first.
  Pass(player.now + kDay);
  EXPECT_TRUE(player.state.marchs().marchs().empty()) << "out and home again";
  EXPECT_GT(All(), before / 2);
}

TEST_F(MarchesTest, WhoeverStaysSomewhereCanBeDrivenAway) {
  // The opposite of what Find(type) looks for: here a march must be on the point.
  auto isHeld = [](Point::WorldPointType type) {
    return [=](const Point& point) { return point.pointtype() == type && point.marchid() != 0; };
  };
  for (auto [type, errand, state] : {std::tuple(Point::RESOURCE, March::GATHER_RESOURCE, March::GATHERING),
                                     {Point::ENCAMPMENT, March::ENCAMPMENT, March::ENCAMPING}}) {
    const Point held = Find(isHeld(type));
    // Makes sure that a stranger holds the place, otherwise the change of owner checked below
    // would prove nothing.
    ASSERT_NE(held.owner().uid(), player.state.gameuid());
    // Keeps the id instead of the reference and looks the march up again after the fight, since a
    // beaten army might no longer be in the list.
    const int64_t id = Send(held, errand, 500'000).marchid();
    // He may have gone by then.
    Pass(Marches::Find(player, id)->endtime());
    ASSERT_TRUE(Marches::Find(player, id));
    EXPECT_EQ(Marches::Find(player, id)->marchstate(), state);
    const auto now = WorldMapRules::At(player, held.k(), held.point().x(), held.point().y());
    ASSERT_TRUE(now);
    EXPECT_EQ(now->owner().uid(), player.state.gameuid());
  }
}

TEST_F(MarchesTest, EachErrandEndsInItsReport) {
  // The highest id marks the latest mail, wherever it is in the list. The lambda returns a copy,
  // so the report stays as it was while more mails arrive. There must be at least one mail.
  auto newest = [this] {
    const auto& mails = player.Kept<pb::UserMailList>().maillist();
    return *std::ranges::max_element(mails, {}, &pb::UserMailMsg::id);
  };
  // Reads the report at the moment of arrival, while the army still has its way home before it.
  auto send = [&](const Point& target, int type, int64_t soldiers) {
    March& march = Send(target, type, soldiers);
    Pass(march.endtime());
    return newest();
  };
  // Goes from event to event until no march is left. A gatherer who has settled is waited for by
  // gatherendtime, all others by endtime. A gathering thus takes three rounds: arrival, full bags,
  // home. The march is fetched anew each round because the last one may have removed it.
  auto comeHome = [this] {
    while (!player.state.marchs().marchs().empty()) {
      const March& march = player.state.marchs().marchs(0);
      Pass(march.marchstate() == March::GATHERING ? march.gatherendtime() : march.endtime());
    }
  };
  // The parts of a report must add up: the total of losses is made of three kinds, the total of
  // kills of army and heroes.
  auto checkSums = [](const pb::DBReportJoiner& joiner) {
    const pb::DBReportSummary& sum = joiner.summary();
    EXPECT_EQ(sum.totalnum(), sum.totalnumb() + sum.totalhospital() + sum.totaldead());
    EXPECT_EQ(sum.totalkilled(), sum.totalkillarmy() + sum.totalkillhero());
  };

  int64_t before = player.Army(soldier).freecount();
  const pb::UserMailMsg hunt = send(Find(Point::MONSTER), March::ATTACK_MONSTER, 4'000'000);
  EXPECT_EQ(hunt.mailtype(), 200);
  checkSums(hunt.pvereportmsgs().attacker().joiners(0));
  comeHome();
  const pb::DBReportSummary& fallen = hunt.pvereportmsgs().attacker().joiners(0).summary();
  // Once all are home, just those in hospital and the dead are missing. If a report names 1'000
  // and 200 of them, the free count is 1'200 lower. Those under totalnumb are back at once.
  EXPECT_EQ(player.Army(soldier).freecount(), before - fallen.totalhospital() - fallen.totaldead());

  Due::Run(player);
  // The own city can't be raided, and neither can one whose shield still lasts, so both are left
  // out.
  const Point city = Find([&](const Point& point) {
    return point.pointtype() == Point::PLAYER_CITY && point.owner().uid() != player.state.gameuid() &&
           point.shieldtime() <= player.now;
  });
  const int64_t food = player.Count(1000001);
  const pb::UserMailMsg raid = send(city, March::BATTLE, 4'000'000);
  const pb::DBReportFight& fight = raid.pvereportmsgs();
  EXPECT_EQ(raid.mailtype(), 101);
  EXPECT_EQ(fight.result(), 2);
  const pb::DBReportJoiner &own = fight.attacker().joiners(0), &foe = fight.defender().joiners(0);
  checkSums(own);
  checkSums(foe);
  // What one side has killed is what the other has lost to hospital and death. The numb aren't
  // counted as kills.
  EXPECT_EQ(own.summary().totalkilled(), foe.summary().totalhospital() + foe.summary().totaldead());
  EXPECT_EQ(foe.summary().totalkilled(), own.summary().totalhospital() + own.summary().totaldead());
  comeHome();
  // The loot named in the report is credited in full at the homecoming, so food is compared only
  // after comeHome.
  EXPECT_EQ(player.Count(1000001), food + own.reward().reward().itemlist(0).itemcount());

  const pb::UserMailMsg scouting = send(city, March::SCOUT, 0);
  EXPECT_EQ(scouting.mailtype(), 102);
  EXPECT_NE(scouting.reportid(), 0);
  comeHome();

  const Point field = Find(Point::RESOURCE);
  // Uses Send and not the lambda, because this report is written later than the arrival. It is
  // read when the march is over.
  Send(field, March::GATHER_RESOURCE, 1000);
  comeHome();
  const pb::UserMailMsg gathered = newest();
  ASSERT_EQ(gathered.mailtype(), 201);
  EXPECT_EQ(gathered.reportgather().x(), field.point().x());
  EXPECT_GT(gathered.reportgather().rewards().itemlist(0).itemcount(), 0);
}

TEST_F(MarchesTest, AHeroLeadsOneMarchAtATime) {
  // A reference into the player's state, so hero.march() below shows the current value each time.
  const pb::UserHeroMsg& hero = player.state.userherolist().userherolist(0);
  pb::WorldMarchReq order = Order(Find(Point::MONSTER), March::ATTACK_MONSTER, 4'000'000);
  order.add_hero(hero.heroid());
  Marches::Send(player, order);
  Due::Run(player);
  EXPECT_TRUE(hero.march());
  // One soldier is surely still at home, so the refusal can only be due to the hero, who is
  // already on his way.
  order.mutable_army(0)->set_armynum(1);
  EXPECT_THROW(Marches::Send(player, order), Refusal);
  // The first of these two is the arrival, the second the homecoming; the end time is read anew in
  // between.
  Pass(player.state.marchs().marchs(0).endtime());
  Pass(player.state.marchs().marchs(0).endtime());
  Due::Run(player);
  EXPECT_FALSE(hero.march());
}

TEST_F(MarchesTest, ARallyWaitsForFriendsBeforeItMarches) {
  const Point camp = Find(Point::RALLY_BOSS);
  pb::WorldMarchReq order = Order(camp, March::RALLY_BOSS, 1000);
  order.set_rallybossid(camp.rallybossidlist(0));
  EXPECT_THROW(Marches::Send(player, order), Refusal) << "without an alliance";
  Alliances::Enter(player, *Alliances::Find(player, 9001), Alliances::R1);
  Marches::Send(player, order);
  March& march = *player.state.mutable_marchs()->mutable_marchs(0);
  EXPECT_EQ(march.marchstate(), March::RALLY_ASSEMBLED);
  // A rally waits 300 seconds: after 299 it must still stand, and the one second added below makes
  // it leave.
  Pass(player.now + 299);
  EXPECT_EQ(march.marchstate(), March::RALLY_ASSEMBLED);
  // Moves the city while the rally is waiting. The march must set out from the new place, not from
  // the one it was ordered at.
  player.state.set_x(player.state.x() + 2);
  Marches::FindHome(player);
  Pass(player.now + 1);
  EXPECT_EQ(march.marchstate(), March::MARCHING);
  EXPECT_EQ(march.startpoint().x(), player.state.x()) << "the city has moved meanwhile";
  Pass(march.endtime());
  EXPECT_EQ(march.marchstate(), March::RETURNING);
  EXPECT_EQ(march.strokes(), 1) << "alone they would have lost";
  Pass(march.endtime());
  EXPECT_TRUE(player.state.marchs().marchs().empty());
}

TEST_F(MarchesTest, ASuperRallyTakesInFriendsOnItsWay) {
  Alliances::Enter(player, *Alliances::Find(player, 9001), Alliances::R1);
  // The target has to be far away, more than 30 tiles along x, so that friends have time to catch
  // up. The check of totaltime() below confirms that the way takes over two minutes.
  const Point city = Find([&](const Point& point) {
    return point.pointtype() == Point::PLAYER_CITY && point.shieldtime() <= player.now &&
           point.owner().aid() != 9001 && std::abs(point.point().x() - player.state.x()) > 30;
  });
  // The ordinary rally comes first as the counterexample: its team must not grow on the way, while
  // that of the super rally must.
  for (bool isSuper : {false, true}) {
    pb::WorldMarchReq order = Order(city, March::ALLIANCE_RALLY_BATTLE, 1'000'000);
    order.set_rallytype(isSuper);
    Marches::Send(player, order);
    // The last in the list is the new one. In the second round the first rally is still there, one
    // second short of its target.
    const March& march = *player.state.marchs().marchs().rbegin();
    Pass(march.rallyendtime());
    ASSERT_EQ(march.marchstate(), March::MARCHING);
    ASSERT_GT(march.totaltime(), 120);
    // The team at the moment of departure. More than one means that friends have joined while it
    // was waiting.
    const auto gathered = Lookout::Team(player, march.marchid()).size();
    EXPECT_GT(gathered, 1u);
    // Stops one second before the arrival, while the team is still on its way and can be counted.
    Pass(march.endtime() - 1);
    const auto arriving = Lookout::Team(player, march.marchid()).size();
    EXPECT_EQ(arriving > gathered, isSuper) << arriving;
  }
}

TEST_F(MarchesTest, WhoCatchesUpWithASuperRallyFightsInIt) {
  Alliances::Enter(player, *Alliances::Find(player, 9001), Alliances::R1);
  // Looks for a super rally of the own alliance. A team id of 0 picks the march that leads the
  // rally and not one that has joined it. The result is a copy, so it keeps its times when the
  // clock moves on.
  auto find = [this](March::MarchState state) -> std::optional<March> {
    for (const March& march : Lookout::All(player)) {
      const bool isOwn = march.allianceid() == 9001 && march.teamid() == 0;
      if (isOwn && march.rallytype() == 1 && march.marchstate() == state) return march;
    }
    return std::nullopt;
  };
  // Others start their rallies in their own time, so the test looks once a minute, for an hour at
  // most.
  for (int i = 0; i < 60 && !find(March::RALLY_ASSEMBLED); ++i) Pass(player.now + 60);
  const auto rally = find(March::RALLY_ASSEMBLED);
  ASSERT_TRUE(rally);
  // One second before the rally leaves, the player's soldiers can't reach the meeting place in
  // time and have to follow it.
  Pass(rally->rallyendtime() - 1);
  const auto city = WorldMapRules::At(player, 1, rally->startpoint().x(), rally->startpoint().y());
  ASSERT_TRUE(city);
  pb::WorldMarchReq order = Order(*city, March::ALLIANCE_RALLY_ASSEMBLY, 10);
  // A rally is joined by the id of its leading march. The target of the order is the city where
  // the rally gathers, not the one it attacks.
  order.set_teamid(rally->marchid());
  Marches::Send(player, order);
  const March& march = *player.state.marchs().marchs().rbegin();
  // The first end time is when they catch up. The march goes on in the state MARCHING with a new
  // end time, which is the arrival at the enemy.
  Pass(march.endtime());
  ASSERT_EQ(march.marchstate(), March::MARCHING);
  Pass(march.endtime());
  EXPECT_EQ(Statistics::Battles(player).attackwin(), 1) << "ten soldiers alone would have lost";
}

TEST_F(MarchesTest, AGathererStaysUntilHisBagsAreFullOrHeIsCalled) {
  const Point field = Find(Point::RESOURCE);
  // Both rounds use the same field, so the second finds less in it than the first did. That is why
  // the amount is read anew in each round.
  for (bool isCalled : {false, true}) {
    March& march = Send(field, March::GATHER_RESOURCE, 1000);
    Pass(march.endtime());
    ASSERT_EQ(march.marchstate(), March::GATHERING);
    const auto there = WorldMapRules::At(player, 1, field.point().x(), field.point().y());
    ASSERT_TRUE(there);
    EXPECT_EQ(there->owner().uid(), player.state.gameuid());
    // The time until the bags are full, in seconds. The second round calls him back after half of
    // it.
    const int64_t whole = march.gatherendtime() - march.gatherstarttime();
    if (isCalled) {
      Pass(player.now + whole / 2);
      pb::WorldMarchSpeedUp call;
      call.set_marchid(march.marchid());
      call.mutable_speedup()->set_itemid(1040005);
      // The request offers to pay with gold, which must be left untouched.
      call.mutable_speedup()->set_ispurchase(true);
      const int64_t gold = player.Count(Player::Gold);
      Marches::CallBack(player, call);
      EXPECT_EQ(player.Count(Player::Gold), gold) << "who stays somewhere comes for nothing";
    } else {
      Pass(march.gatherendtime());
    }
    ASSERT_EQ(march.marchstate(), March::RETURNING);
    const int gathered = march.resourcecount();
    // The speed is per hour: at 7200 an hour, 100 seconds bring 200, and half that time brings
    // 100. The margin of 2 is for rounding.
    EXPECT_NEAR(gathered, march.gatherspeed() * (isCalled ? whole / 2 : whole) / 3600, 2);
    const auto left = WorldMapRules::At(player, 1, field.point().x(), field.point().y());
    // What he carries is exactly what the field has lost. A field that has been emptied may be
    // gone from the map and then counts as 0.
    EXPECT_EQ(there->amount() - (left ? left->amount() : 0), gathered);
    Pass(march.endtime());
    EXPECT_TRUE(player.state.marchs().marchs().empty());
  }
}

TEST_F(MarchesTest, AMarchIsSpedUpAndCalledBackWhereItIs) {
  March& march = Send(Find(Point::RESOURCE), March::SCOUT, 0);
  const int whole = march.totaltime();
  ASSERT_GT(whole, 8);
  // Moves the clock without running what is due: the march is halfway and nothing has happened
  // yet.
  player.now += whole / 2;
  pb::WorldMarchSpeedUp request;
  request.set_marchid(march.marchid());
  request.mutable_speedup()->set_itemid(1040007);
  request.mutable_speedup()->set_amount(1);
  const int64_t items = player.Count(1040007);
  Marches::SpeedUp(player, request);
  EXPECT_EQ(player.Count(1040007), items - 1);
  // The item halves the time that is left. Of 40 seconds 20 are over, and the other 20 become 10,
  // a quarter of the whole.
  EXPECT_NEAR(march.endtime() - player.now, whole / 4, 1);

  request.mutable_speedup()->set_itemid(1040005);
  request.mutable_speedpointmsg()->set_x(5);  // isn't on its way
  request.mutable_speedpointmsg()->set_y(5);
  Marches::CallBack(player, request);
  EXPECT_EQ(march.marchstate(), March::RETURNING);
  // The way back takes as long as the way out has taken so far, here half of the whole, and isn't
  // shortened by the item used before.
  EXPECT_NEAR(march.endtime() - player.now, whole / 2, 2);
  // The turning point is worked out by the server; the point that the client names is not taken
  // over.
  EXPECT_NE(march.speeduppointmsg().x(), 5);
  // A march that is already returning can't be called back again.
  EXPECT_THROW(Marches::CallBack(player, request), Refusal);
}

TEST_F(MarchesTest, OrdersThatCantBeCarriedOutCostNothing) {
  const Point monster = Find(Point::MONSTER), own = WorldMapRules::OwnCity(player);
  Point outside = monster;
  outside.mutable_point()->set_x(-1);
  // In turn: no soldiers, more than he has, a negative number, an errand that doesn't suit the
  // target, the own city, a place off the map and an unknown type.
  for (const pb::WorldMarchReq& order :
       {Order(monster, March::ATTACK_MONSTER, 0), Order(monster, March::ATTACK_MONSTER, 1'000'000'000),
        Order(monster, March::ATTACK_MONSTER, -5), Order(monster, March::GATHER_RESOURCE, 10),
        Order(own, March::BATTLE, 10), Order(outside, March::ENCAMPMENT, 10), Order(monster, 30, 10)}) {
    // Comparing the whole state as bytes shows any change, also one in a field that nobody thought
    // of checking.
    const std::string before = player.state.SerializeAsString();
    EXPECT_THROW(Marches::Send(player, order), Refusal) << order.ShortDebugString();
    EXPECT_EQ(player.state.SerializeAsString(), before);
  }
}

TEST_F(MarchesTest, GoodsReachAnAllyOrComeBack) {
  constexpr int kFood = 1000001, kSmallMarket = 1011401;
  const Point ally = Find([](const Point& point) { return point.owner().aid() == 9001; });
  player.state.mutable_buildinglist()->add_buildinglist()->set_itemid(kSmallMarket);
  Due::Run(player);
  // A caravan has goods instead of soldiers, so the order is made with 0 of them.
  auto trade = [&](int amount) {
    pb::WorldMarchReq order = Order(ally, March::ALLIANCE_TRADE, 0);
    order.mutable_reward()->add_itemlist()->set_itemid(kFood);
    order.mutable_reward()->mutable_itemlist(0)->set_itemcount(amount);
    Marches::Send(player, order);
  };
  EXPECT_THROW(trade(400), Refusal) << "a stranger";
  Alliances::Enter(player, *Alliances::Find(player, 9001), Alliances::R1);
  const int64_t food = player.Count(kFood);
  // Nothing may be taken for a refused amount, hence the check of the food after the loop.
  for (int wrong : {-400, 0, 10001}) EXPECT_THROW(trade(wrong), Refusal);
  EXPECT_EQ(player.Count(kFood), food);
  // The recalled caravan goes first because it brings its 400 back. The second round then starts
  // from the same amount of food, and both can be compared with it.
  for (bool isCalled : {true, false}) {
    trade(400);
    March& march = *player.state.mutable_marchs()->mutable_marchs(0);
    EXPECT_EQ(player.Count(kFood), food - 400);
    pb::WorldMarchSpeedUp call;
    call.set_marchid(march.marchid());
    call.mutable_speedup()->set_itemid(1040005);
    isCalled ? Marches::CallBack(player, call) : Pass(march.endtime());
    ASSERT_EQ(march.marchstate(), March::RETURNING);
    Pass(march.endtime());
    EXPECT_EQ(player.Count(kFood), food - (isCalled ? 0 : 400));
  }
}

TEST_F(MarchesTest, TheCityMovesToFreeLandAlone) {
  constexpr int kAnywhere = 1042402, kToAlliance = 1042501;
  const Point monster = Find(Point::MONSTER), before = WorldMapRules::OwnCity(player);
  // Goes through the handler registered for the opcode, with the request as bytes, the way a
  // client's message would.
  auto move = [&](int item, int x, int y) {
    pb::WorldPointMoveReq request;
    request.mutable_costreq()->set_itemid(item);
    request.mutable_point()->set_x(x);
    request.mutable_point()->set_y(y);
    (*Requests::Find(ProtoDef::WORLDMAP_POINT_MOVE))(player, request.SerializeAsString());
  };
  const int64_t items = player.Count(kAnywhere);
  const int x = monster.point().x(), y = monster.point().y();
  EXPECT_THROW(move(kAnywhere, x - 1, y), Refusal) << "a monster stands on its second tile";
  for (int out : {-1, 1199, 5000}) EXPECT_THROW(move(kAnywhere, out, y), Refusal);
  EXPECT_THROW(move(kAnywhere, 599, 585), Refusal) << "the throne's land";
  const auto place = WorldMapRules::FreeNear(player, x, y, 2);
  ASSERT_TRUE(place);
  EXPECT_THROW(move(kToAlliance, place->x(), place->y()), Refusal) << "he has no alliance";
  // None of the refused moves above has used up an item.
  EXPECT_EQ(player.Count(kAnywhere), items);

  // Puts an army on its way home before the city moves, to see that its destination moves too.
  March& march = Send(monster, March::ATTACK_MONSTER, 4'000'000);
  Pass(march.endtime());
  ASSERT_EQ(march.marchstate(), March::RETURNING);
  move(kAnywhere, place->x(), place->y());
  EXPECT_EQ(player.Count(kAnywhere), items - 1);
  EXPECT_EQ(march.targetpoint().x(), place->x()) << "the army finds its way home";
  EXPECT_EQ(march.startpoint().x(), monster.point().x()) << "from where it is";
  EXPECT_FALSE(WorldMapRules::At(player, 1, before.point().x(), before.point().y()));
  const auto now = WorldMapRules::At(player, 1, place->x(), place->y());
  ASSERT_TRUE(now);
  EXPECT_EQ(now->owner().uid(), player.state.gameuid());
}

TEST_F(MarchesTest, AWallThatHasBurntDownIsMendedElsewhere) {
  // The player counts as present from now on.
  player.hereSince = player.now;
  const Point before = WorldMapRules::OwnCity(player);
  const int whole = player.state.userwall().health();
  ASSERT_GT(whole, 0);
  Wall::SetOnFire(player, 3600, whole);
  player.TakePushes();
  // By now the wall has burnt down and the city stands somewhere else.
  Pass(player.now + 61);
  EXPECT_NE(WorldMapRules::OwnCity(player).pointid(), before.pointid());
  // Another minute, in which the mended wall must not burn down again.
  Pass(player.now + 61);
  int told = 0;
  for (const auto& [opcode, body] : player.TakePushes()) {
    pb::UserWallMsg wall;
    // Adds up the flag over all pushes of the wall. The sum must be 1: the client is told of the
    // fall once, though the stored flag is back to 0 by the end.
    if (opcode == ProtoDef::PUSH_USERWALL_MSG && wall.ParseFromString(body)) told += wall.destoy();
  }
  EXPECT_EQ(told, 1);
  EXPECT_GE(player.state.userwall().health(), whole);
  EXPECT_EQ(player.state.userwall().destoy(), 0);
}

TEST_F(MarchesTest, ABeginnerWhoHasToMoveFindsWhatHeCanHunt) {
  for (int i = 0; i < 20; ++i) {
    // Each round starts from where the last one has put the city, so twenty different searches are
    // made and not one repeated.
    ASSERT_TRUE(Moves::ToAnywhere(player));
    const Point monster = Find([](const Point& point) { return point.monsterid() == 1230001; });
    EXPECT_LT(std::abs(monster.point().x() - player.state.x()), 40);
    EXPECT_LT(std::abs(monster.point().y() - player.state.y()), 40);
  }
}

TEST_F(MarchesTest, WhoeverAttacksACityThatHasMovedFindsNobody) {
  ASSERT_EQ(Command::Run(player, "attack"), "ok");
  // The city leaves while the attackers are still on their way, and they arrive at a place where
  // it no longer is.
  player.now += 10;
  const int64_t food = player.Count(1000001);
  ASSERT_TRUE(Moves::ToAnywhere(player));
  Pass(player.now + 61);
  EXPECT_TRUE(player.Kept<pb::AllianceCampHistoriesResp>().histories().empty());
  EXPECT_GE(player.Count(1000001), food);
}

TEST_F(MarchesTest, ACaravanKeepsItsGoodsWhenTheCityMoves) {
  Alliances::Enter(player, *Alliances::Find(player, 9001), Alliances::R1);
  Command::Run(player, "building 1011403 0 25 19");
  Due::Run(player);
  player.TakePushes();
  auto ask = [this](int opcode, const google::protobuf::Message& request) {
    return (*Requests::Find(opcode))(player, request.SerializeAsString());
  };
  // The reply isn't used: the list of members comes as a push, which the loop below picks out.
  ask(ProtoDef::MARKET_GET_MEMBER, pb::EmptyReq());
  pb::WorldMarketDepartReq order;
  for (const auto& [opcode, body] : player.TakePushes()) {
    pb::AllianceMemberListResp list;
    if (opcode != ProtoDef::PUSH_MARKET_GET_MEMBER || !list.ParseFromString(body)) continue;
    constexpr int kRobbed = 11, kDay = 86400;
    for (const pb::AllianceMember& place : list.members()) {
      // Takes two places and leaves out those where the caravan would be robbed that day.
      // 1'700'000'000 / 86400 is day 19675, which leaves 7 when divided by 11, so places whose x
      // leaves 4 are skipped.
      if (order.points_size() == 2 || (place.info().x() + player.now / kDay) % kRobbed == 0) continue;
      order.add_points()->set_x(place.info().x());
      order.mutable_points()->rbegin()->set_y(place.info().y());
    }
  }
  ASSERT_EQ(order.points_size(), 2);
  ask(ProtoDef::MARKET_TRADE, order);
  const March& caravan = player.state.marchs().marchs(0);
  // For a caravan this field holds the length of the whole round in seconds, so start time plus
  // gatherspeed() is the homecoming. The end time is just the arrival at the first place.
  const int planned = caravan.gatherspeed();
  EXPECT_GT(caravan.gatherstarttime() + planned, caravan.endtime()) << "it goes on from the first place";
  ASSERT_TRUE(Moves::ToAnywhere(player));
  EXPECT_NE(caravan.gatherspeed(), planned);
  // Worked out again after the move, because the way home has another length now.
  const int64_t home = caravan.gatherstarttime() + caravan.gatherspeed();
  // One second early the caravan must still be out, with both stops behind it and goods from each.
  Pass(home - 1);
  ASSERT_EQ(player.state.marchs().marchs_size(), 1);
  for (const pb::MarketDetail& stop : player.Kept<pb::WorldMarketDetailResp>().details()) {
    EXPECT_EQ(stop.state(), 1) << "visited";
    EXPECT_GT(stop.reward().itemlist(0).itemcount(), 0);
  }
  Pass(home);
  EXPECT_TRUE(player.state.marchs().marchs().empty()) << "when the market said";
}

// Others' rallies march past each other all the time.
TEST_F(MarchesTest, NobodyRalliesAgainstAShield) {
  Alliances::Enter(player, *Alliances::Find(player, 9001), Alliances::R1);
  int rallies = 0;
  for (int minute = 0; minute < 20; ++minute) {
    player.now += 60;
    for (const March& march : Lookout::All(player)) {
      if (march.type() != March::ALLIANCE_RALLY_BATTLE) continue;
      // Counted so that the test can't pass merely because there was no rally to look at.
      ++rallies;
      EXPECT_LE(march.targetpointinfo().shieldtime(), player.now) << march.targetpointinfo().owner().name();
    }
  }
  EXPECT_GT(rallies, 0);
}

TEST_F(MarchesTest, OthersAreAlwaysUnderWay) {
  const int x = player.state.x(), y = player.state.y();
  // A sum over all twenty looks, not the largest of them. More than 100 means over five travellers
  // a look on average.
  size_t most = 0;
  for (int i = 0; i < 20; ++i) {
    player.now += 17;
    for (const March& march : Travellers::Near(player, 1, x, y)) {
      ++most;
      EXPECT_NE(march.owneruid(), player.state.gameuid());
      EXPECT_TRUE(Travellers::Find(player, march.marchid()));
      // Those who gather or camp have arrived, so their end time may be past. All others must be
      // between start and end.
      if (march.marchstate() != March::GATHERING && march.marchstate() != March::ENCAMPING) {
        EXPECT_GT(march.endtime(), player.now);
        EXPECT_LE(march.starttime(), player.now);
      }
    }
  }
  EXPECT_GT(most, 100u);
}

}  // namespace
