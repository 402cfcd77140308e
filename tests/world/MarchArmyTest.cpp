// Marches as the player sees them on the map: who marches, how they set out, and how a fight ends.
#include "data/bundles/AssetLoader.h"
#include "proto/WorldMsg.pb.h"
#include "tests/PackedBundles.h"
#include "tests/world/WorldFixture.h"
#include "world/armies/WorldMapMarchArmy.h"
#include "world/armies/WorldMapMarchHero.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/marches/WorldMapMarch.h"
#include "world/points/WorldMapPoints.h"

namespace {

using March = pb::WorldMarchResp;

// Feeds march and map point messages through Receive(), as if a server had pushed them, and then
// reads what the scene shows. The constructor loads small tables, starts the march managers and
// keeps the camera's focus tile in place, where both Attackers() and Monster() aim. Send() turns a
// message into the army on its line, and Run() moves the server clock and the frames together. The
// tests push first, run next and look last, because columns, badges and fights need frames to
// unfold.
class MarchArmyTest : public WorldSceneTest {
 protected:
  static constexpr int64_t kId = 77;

  MarchArmyTest() {
    UsePackedBundles();
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadTables({{"ConfServerList", "Id\tPos\n7\t5,5\n8\t6,5\n9\t5,6\n10\t6,6\n"},
                {"ConfMapMonster", "Id\tModel\n1\tmonster_1\n"},
                {"ConfRanger", "Id\tModel\n3\tWesternRanger_3\n"},
                {"ConfHero", "Id\tIcon\tQuality\n1\thero_1\t2\n2\thero_2\t9\n"}});
    Start<WorldMapMarch, WorldMapFootManager>();
    place = TheCamera().GetFocusPoint();
  }

  // Ten seconds along +x, to a target of one tile in the middle of the screen.
  March Attackers() const {
    March march;
    march.set_marchid(kId);
    march.set_type(March::ATTACK_MONSTER);
    march.set_marchstate(March::MARCHING);
    march.mutable_owner()->set_k(kOwn);
    march.set_starttime(TimeUtils::GetCurrentTimeSec());
    march.set_endtime(march.starttime() + 10);
    march.set_totaltime(10);
    // The first pair spells out its type, which lets the second be a bare brace list. Both hold
    // pointers into march, so the loop fills the message itself. From place.x - 10 to place.x in
    // ten seconds makes one tile a second.
    for (auto [point, x] :
         {std::pair(march.mutable_startpoint(), place.x - 10), {march.mutable_targetpoint(), place.x}}) {
      point->set_x(x);
      point->set_y(place.y);
      point->set_width(1);
      point->set_height(1);
    }
    auto* troops = march.add_thumbnail();
    troops->set_type(1);
    troops->set_num(20000);
    return march;
  }
  // Null stands for a march without a line, which ASSERT_TRUE turns into a failed test instead of
  // a crash.
  static WorldMapMarchArmy* Send(const March& march) {
    Receive(ProtoDef::PUSH_WORLDMARCHRESP, march);
    FootPrint* line = WorldMapFootManager::instance().GetFootPrint(march.marchid());
    return line ? line->object->InChildren<WorldMapMarchArmy>() : nullptr;
  }
  // With NONE as its type the same message tells that the tile has been emptied; it has to name
  // the same coordinates and kingdom as the monster did.
  pb::WorldPointMsg Monster(pb::WorldPointMsg::WorldPointType type) const {
    pb::WorldPointMsg point;
    point.set_pointtype(type);
    point.set_monsterid(1);
    point.set_width(1);
    point.set_height(1);
    point.mutable_point()->set_x(place.x);
    point.mutable_point()->set_y(place.y);
    point.mutable_point()->set_k(kOwn);
    return point;
  }
  bool Lives() const { return Terrain().GetGridInfo(place.x, place.y).pointMsg != nullptr; }
  // SetTime() takes whole seconds, so passed gathers the fractions across calls. Run(0.1f) is
  // exactly one frame; ten of them leave passed a hair under 1, and the clock ticks with the
  // eleventh.
  void Run(float seconds) {
    for (float time = 0; time < seconds; time += 0.1f) {
      passed += 0.1;
      SetTime(kNow + static_cast<int>(passed));
      FrameLoop::Step(0.1f);
    }
  }

  Vector2Int place;
  double passed = 0;
};

TEST_F(MarchArmyTest, WhoMarchesFollowsFromTheMarch) {
  struct Case {
    int type, state, strokes, look;
  };
  int64_t id = 100;
  // Strokes count for gatherers on their way back: with 0 they keep look 5, with 1 they get 6,
  // while on the way out 1 changes nothing. Trade runs the other way round, 6 going out and 5
  // returning.
  for (auto [type, state, strokes, look] :
       {Case{March::BATTLE, March::MARCHING, 0, 1}, Case{March::GATHER_RESOURCE, March::MARCHING, 1, 5},
        Case{March::GATHER_RESOURCE, March::RETURNING, 0, 5},
        Case{March::GATHER_RESOURCE, March::RETURNING, 1, 6},
        Case{March::ALLIANCE_TRADE, March::MARCHING, 0, 6},
        Case{March::ALLIANCE_TRADE, March::RETURNING, 0, 5},
        Case{March::ALLIANCE_MARKETER, March::RETURNING, 0, 6},
        Case{March::WAREHOUSE_STORE, March::MARCHING, 0, 6},
        Case{March::RALLY_BOSS_ATTACK, March::MARCHING, 0, 8}}) {
    March march = Attackers();
    march.set_marchid(++id);
    march.set_type(static_cast<March::MarchType>(type));
    march.set_marchstate(static_cast<March::MarchState>(state));
    march.set_strokes(strokes);
    WorldMapMarchArmy* army = Send(march);
    ASSERT_TRUE(army);
    EXPECT_EQ(army->Column().Lines()[0].look, look) << type << " in state " << state;
    // Look 1 walks in two lines although the message has a single thumbnail; the other looks make
    // do with one.
    EXPECT_EQ(army->Column().Lines().size(), look == 1 ? 2u : 1u);
  }
  March scouts = Attackers();
  scouts.clear_thumbnail();
  EXPECT_EQ(Send(scouts)->Column().Lines()[0].look, 7);
}

TEST_F(MarchArmyTest, TheColumnLeavesItsStartLineByLine) {
  March march = Attackers();
  march.mutable_owner()->set_rangerstarid(3);
  march.add_heroes(1);
  WorldMapMarchArmy* army = Send(march);
  ASSERT_TRUE(army);
  auto* badge = army->footprint->hero;
  // Counts what has grown to a visible size: the ranger and two lines make the 3 that the loop
  // below waits for.
  auto shown = [&] {
    int count = army->object->InChildren<WorldMapArmyRanger>()->object->LocalScale().x > 0 ? 1 : 0;
    for (auto& line : army->Column().Lines()) count += line.sprite->object->LocalScale().x > 0;
    return count;
  };
  EXPECT_LT(shown(), 3);
  EXPECT_EQ(badge->object->LocalScale(), Vector3());
  // One frame at a time, so two parts appearing together would be caught. The limit of 9 seconds
  // ends the loop if a part never shows, and lies before the march's arrival at 10.
  for (int before = shown(); before < 3;) {
    Run(0.1f);
    ASSERT_LT(passed, 9);
    ASSERT_LE(shown(), before + 1) << "one at a time";
    before = shown();
  }
  EXPECT_NE(badge->object->LocalScale(), Vector3());

  // Aims at the last line rather than the first, going from the world to the screen and back along
  // a ray, the way a touch is resolved.
  const Vector3 tail = army->Column().Lines().back().sprite->object->Position();
  const Vector2 finger = TheCamera().worldCamera->WorldToScreen(tail);
  const auto hit = Physics::Raycast(TheCamera().worldCamera->ScreenRay(finger), LayerMask(LayerWorldItem));
  ASSERT_TRUE(hit) << "a finger finds the whole column";
  EXPECT_EQ(WorldMapFootManager::OfArmy(hit->object), army->footprint);
}

TEST_F(MarchArmyTest, AMonsterDiesWhenItsFightHasBeenSeen) {
  WorldMapPoints::instance().LoadWorldOnePoint(Monster(pb::WorldPointMsg::MONSTER));
  March march = Attackers();
  WorldMapMarchArmy* army = Send(march);
  ASSERT_TRUE(army);
  Run(9);
  Receive(ProtoDef::PUSH_WORLDPOINTMSG, Monster(pb::WorldPointMsg::NONE));
  EXPECT_TRUE(Lives()) << "the army isn't there yet";
  double from = 0;
  // The assignment inside the assertion leaves in from the time of the frame in which the fight
  // began, to be measured against below.
  while (!army->IsAttacking()) {
    Run(0.1f);
    ASSERT_LT(from = passed, 15);
  }
  while (Lives()) {
    Run(0.1f);
    ASSERT_LT(passed, from + 15);
  }
  EXPECT_GE(passed - from, WorldMapMarchArmyBase::TOTAL_ATTACK_TIME);
  Run(1);
  EXPECT_FALSE(WorldMapFootManager::instance().HasAttackingNow(place.x, place.y));
  // The army is still read after its fight, so it has to be switched off and not destroyed.
  EXPECT_FALSE(army->object->IsActive()) << "it waits for the next march";
}

TEST_F(MarchArmyTest, WhoComesTooLateTakesNoOtherMonsterAway) {
  WorldMapPoints::instance().LoadWorldOnePoint(Monster(pb::WorldPointMsg::MONSTER));
  ASSERT_TRUE(Send(Attackers()));
  March late = Attackers();
  late.set_marchid(kId + 1);
  late.set_endtime(late.starttime() + 60);
  ASSERT_TRUE(Send(late));
  Run(9);
  Receive(ProtoDef::PUSH_WORLDPOINTMSG, Monster(pb::WorldPointMsg::NONE));
  // Now 30 seconds have gone: the first army's fight is over, while the late one, due at 60, is
  // still walking.
  Run(21);
  EXPECT_FALSE(Lives());
  Receive(ProtoDef::PUSH_WORLDPOINTMSG, Monster(pb::WorldPointMsg::MONSTER));
  // The late march ends after a new monster has taken the tile; clearing the tile at that moment
  // would remove the wrong one.
  late.set_marchstate(March::ARRIVED_HOME);
  Send(late);
  EXPECT_TRUE(Lives());
}

TEST_F(MarchArmyTest, TheBadgeShowsOneHeroAfterTheOther) {
  March march = Attackers();
  march.add_heroes(1);
  march.add_heroes(2);
  march.add_heroes(999);  // nobody
  ASSERT_TRUE(Send(march));
  FootPrint* line = WorldMapFootManager::instance().GetFootPrint(kId);
  // Captures line by reference, so pointing line at another march below makes the same lambda read
  // that march's badge.
  auto face = [&] {
    for (auto* picture : line->hero->object->AllInChildren<SpriteRenderer>()) {
      if (picture->Sprite().starts_with("march_")) return picture->Sprite();
    }
    return std::string();
  };
  EXPECT_EQ(face(), "march_hero_1");
  Run(4);
  EXPECT_EQ(face(), "march_hero_2");
  Run(3);
  EXPECT_EQ(face(), "march_hero_1");
  // Who calls allies together shows a sign instead.
  march.set_marchid(kId + 1);
  march.set_type(March::RALLY_BOSS);
  ASSERT_TRUE(Send(march));
  line = WorldMapFootManager::instance().GetFootPrint(kId + 1);
  EXPECT_EQ(face(), "");
}

}  // namespace
