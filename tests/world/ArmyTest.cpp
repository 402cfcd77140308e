// Troops as small soldiers: how they line up, which way they look, and how they fight.
#include <chrono>

#include "data/bundles/AssetLoader.h"
#include "proto/WorldMsg.pb.h"
#include "tests/PackedBundles.h"
#include "tests/player/PlayerFixture.h"
#include "world/armies/ArmyQueue.h"
#include "world/armies/MarchHeading.h"

namespace {

// These tests check how troops are drawn and moved: the lines a column forms, the direction
// figures face, the places soldiers fight from, and a march shown over a panel. Each test puts one
// object into made, drives it with frames of fixed length and compares positions, names or counts.
// Packed bundles and the layout folder are set up in the constructor, since Make and the sprites
// read from them. The destructor destroys whatever made holds at the end, so a test builds a
// single object.
class ArmyTest : public PlayerTest {
 protected:
  ArmyTest() {
    UsePackedBundles();
    Layout::ReadFrom(Folders::Source() + "/src");
  }
  ~ArmyTest() override {
    if (made) made->DestroyNow();
  }

  template<class T>
  T& Make(const char* layout) {
    made = Layout::Create(layout, nullptr);
    return *made->Get<T>();
  }
  static TroopColumn::Troops Troops(std::initializer_list<std::pair<int, int>> entries) {
    TroopColumn::Troops troops;
    for (auto [type, count] : entries) {
      pb::WorldMarchThumbnail* entry = troops.Add();
      entry->set_type(type);
      entry->set_num(count);
    }
    return troops;
  }
  // The time is summed in floats, so the run covers at least the seconds asked for and may take
  // one frame more than the division gives.
  static void Run(float seconds) {
    for (float time = 0; time < seconds; time += 0.05f) FrameLoop::Step(0.05f);
  }

  Ref<SceneObject> made;
};

TEST_F(ArmyTest, TroopsLineUpByKindAndNumber) {
  auto& column = Make<TroopColumn>("TroopColumn");
  using Groups = std::vector<int>;
  // The counts sit on both sides of each step: 1999 still gives group 0 and 2000 gives group 2,
  // while from 10000 on there are two lines.
  for (auto& [count, groups] : std::vector<std::pair<int, Groups>>{{1, {0}},
                                                                   {1999, {0}},
                                                                   {2000, {2}},
                                                                   {9999, {2}},
                                                                   {10000, {0, 1}},
                                                                   {49999, {0, 1}},
                                                                   {50000, {2, 3}}}) {
    column.SetTroops(Troops({{1, count}}), 0);
    Groups shown;
    for (auto& line : column.Lines()) shown.push_back(line.group);
    EXPECT_EQ(shown, groups) << count;
  }
  // Riders keep more room, and lines of one kind stand closer than those of two.
  column.SetTroops(Troops({{1, 10000}, {2, 5}, {3, 10000}, {1, 5}}), 0);
  // Six lines come out: two for 10000 of kind 1, one for kind 2, two for kind 3, and one for the
  // last 5, which aren't joined to the first entry of their kind. The five gaps lie between
  // neighbours, and z falls from line to line.
  const std::vector<float> steps{0.2f, 0.3f, 0.4f, 0.4f, 0.4f};
  ASSERT_EQ(column.Lines().size(), 6u);
  for (size_t i = 0; i < steps.size(); ++i) {
    const float before = column.Lines()[i].sprite->object->LocalPosition().z,
                after = column.Lines()[i + 1].sprite->object->LocalPosition().z;
    EXPECT_NEAR(before - after, steps[i] * TroopColumn::kSpread, 1e-4f) << i;
  }
  // What the server may send all the same.
  column.SetTroops(Troops({{0, 5}, {9, 5}, {-3, 5}, {4, -5}}), 0);
  EXPECT_EQ(column.Lines().size(), 1u);
  TroopColumn::Troops many;
  // Taken alone, each entry would give two lines, as 50000 does above, so a hundred are asked for
  // and eight are kept.
  for (int i = 0; i < 50; ++i) *many.Add() = Troops({{1, 60000}})[0];
  column.SetTroops(many, 0);
  EXPECT_EQ(column.Lines().size(), 8u);
  column.Attack(true, {}, true);
}

TEST_F(ArmyTest, FiguresLookWhereTheyGo) {
  struct Case {
    float degrees;  // from +z towards +x
    int sector, direction;
    bool isMirrored;
  };
  // A sector is 45 degrees wide around its middle, so 22 still belongs to sector 1 and 23 to
  // sector 2. Sectors 5 to 7 reuse the directions of 3, 2 and 1, mirrored.
  for (auto [degrees, sector, direction, isMirrored] :
       {Case{0, 1, 2, false}, Case{45, 2, 3, false}, Case{90, 3, 4, false}, Case{135, 4, 5, false},
        Case{180, 5, 4, true}, Case{225, 6, 3, true}, Case{270, 7, 2, true}, Case{315, 8, 1, false},
        Case{22, 1, 2, false}, Case{23, 2, 3, false}, Case{-23, 8, 1, false}}) {
    const float angle = degrees * kDegree;
    EXPECT_EQ(MarchHeading::Sector({std::sin(angle), 0, std::cos(angle)}), sector) << degrees;
    const MarchHeading heading = MarchHeading::Of(sector);
    EXPECT_EQ(heading.direction, direction) << degrees;
    EXPECT_EQ(heading.isMirrored, isMirrored) << degrees;
  }
}

TEST_F(ArmyTest, EachSoldierFightsAtHisPlace) {
  made = SceneObject::Create("line");
  auto* line = made->Add<WorldMapArmySprite>();
  // The number in a place decides which point its soldier goes to, not his index: 6 leads to point
  // 0, 12 to point 11 and 1 to point 6. The x of each point is its index, which tells them apart.
  const WorldMapArmySprite::Place places[] = {{6, {1, 0}}, {12, {-1, 0}}, {1, {}}};
  line->SetSoldiers(places);
  const std::vector<Vector3> atRest = line->SoldierPositions();
  Vector3 points[WorldMapArmySprite::kSlots];
  for (int i = 0; i < WorldMapArmySprite::kSlots; ++i) points[i] = Vector3(static_cast<float>(i), 0, 5);

  line->Attack(points, false);
  Run(1);
  EXPECT_GT(line->SoldierPositions()[0].z, 0.5f);
  Run(1.1f);
  EXPECT_EQ(line->SoldierPositions(), (std::vector<Vector3>{points[0], points[11], points[6]}));
  line->Reset();
  EXPECT_EQ(line->SoldierPositions(), atRest);
  line->Attack(points, true);
  Run(2.1f);
  // With the flag set, the soldier ends 0.05 away from his point instead of on it.
  EXPECT_NEAR((line->SoldierPositions()[0] - points[0]).Length(), 0.05f, 1e-4f);
}

TEST_F(ArmyTest, SoldiersKeepTheirLookUntilTheNextIsThere) {
  made = SceneObject::Create("line");
  auto* line = made->Add<WorldMapArmySprite>();
  // Sheets are read beside the game, which takes longer on a busy machine.
  auto becomes = [&](const char* wanted, std::string_view expected) {
    line->ChangeSprite(wanted, 3, false);
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    // At least 50 rounds run even if the name fits already. Otherwise the Army99 case, which
    // expects the old look to stay, would pass before a load had its chance.
    for (int i = 0; i < 50 || line->ControllerName() != expected; ++i) {
      if (std::chrono::steady_clock::now() > end) return false;
      AssetLoader::UpdateBundle();
      FrameLoop::Step(0.02f);
    }
    return true;
  };
  EXPECT_TRUE(becomes("Army1_walk", "Army1_walk"));
  EXPECT_TRUE(becomes("Army99_walk", "Army1_walk"));
  EXPECT_TRUE(becomes("Army8_walk", "Army8_walk"));
}

TEST_F(ArmyTest, TroopsMarchOverAPanelAndFight) {
  auto& queue = Make<ArmyQueue>("ArmyQueue");
  int ends = 0;
  const Vector2 from{100, 300}, to{1100, 300};
  queue.Show(from, to, Troops({{1, 500}, {2, 500}}), [&] { ++ends; });
  auto place = [&] { return made->InChildren<Camera>()->WorldToScreen(made->Child("troop")->Position()); };
  EXPECT_NEAR(place().x, 100, 1);
  Run(2.1f);
  // The target is at 1100, so they halt 200 pixels before it.
  EXPECT_NEAR(place().x, 900, 1) << "they stop short of the target";
  EXPECT_NEAR(place().y, 300, 1);
  Run(4.8f);
  EXPECT_EQ(ends, 0);
  // 6.9 seconds have passed without an end; by 12.9 it must have been called, and just once.
  Run(6);
  EXPECT_EQ(ends, 1);
}

}  // namespace
