// The monsters of the shooting game beside the city.
#include "city/view/BaseUIMonster.h"
#include "features/minigames/shooting/WildShootingManager.h"
#include "tests/city/CityOnScreen.h"

namespace {

using Walk = WildShootingMonsterWalk;

TEST(MonsterWalkTest, FiguresFaceWhereTheyGo) {
  struct {
    float x, z;
    std::optional<Walk::WildShootingWalkState> state;
  } cases[] = {{1, 0, Walk::bottomLeft},   {0, 1, Walk::bottomRight}, {-1, 0, Walk::topRight},
               {0, -1, Walk::topLeft},     {1, 1, Walk::bottom},      {-1, -1, Walk::topRight},
               {-4, 5, Walk::centerRight}, {5, -4, Walk::centerLeft}, {0, 0, std::nullopt}};
  for (auto& [x, z, state] : cases) EXPECT_EQ(Walk::StateOf(x, z), state) << x << ", " << z;
}

TEST_F(CityOnScreenTest, MonstersWanderBesideTheCity) {
  auto& shooting = WildShootingManager::instance();
  server.DropConnections();  // the manager hears of them with the next login
  ASSERT_TRUE(Shows([&] { return shooting.CityMonster().size() == 2; }));
  auto place = [&] { return SceneObject::FindOfType<BaseUIMonster>()->object->LocalPosition(); };
  ASSERT_TRUE(Shows([] { return SceneObject::FindOfType<BaseUIMonster>() != nullptr; }));
  const Vector3 start = place();
  Play("wait 3");
  EXPECT_NE(place().x, start.x + place().z - start.z);
  EXPECT_GE(place().z, 90);
  EXPECT_LE(place().z, 100);

  // The server waits to be asked for the third.
  Pass(601);
  EXPECT_TRUE(Shows([&] { return shooting.CityMonster().size() == 3; }));
}

}  // namespace
