/*
 * Checks two helpers of the city view on small layouts: where the next piece of a road is
 * proposed, and which cells the fog covers and how densely.
 */
#include "city/view/BlackGridMesh.h"
#include "city/view/NextRoad.h"
#include "tests/city/CityFixture.h"

namespace {

using CityViewTest = CityTest;

TEST_F(CityViewTest, ARoadGoesOnInTheDirectionOfItsPieces) {
  LoginWith({At(1, kRoad, 10, 10), At(2, kRoad, 10, 11), At(3, kRoad, 10, 12), At(4, kFarm, 10, 13),
             At(5, kRoad, 30, 30)});
  NextRoad road;
  // A lone piece gives no direction, and the cell one further in x is proposed.
  EXPECT_EQ(road.After(Building(5)), (Cell{31, 30}));
  EXPECT_EQ(road.After(Building(2)), (Cell{11, 11})) << "both ends are taken";
  EXPECT_EQ(road.After(Building(1)), (Cell{10, 9}));
  EXPECT_EQ(road.After(Building(3)), (Cell{11, 12})) << "around the farm";
}

TEST_F(CityViewTest, FogThinsOutAtTheEdgeOfAnOpenArea) {
  SceneObject* object = SceneObject::Create("fog");
  auto* fog = object->Add<BlackGridMesh>();
  fog->SetAllData(false);
  // The index is row times 60 plus column, and steps of two still open the cells between. Rows and
  // columns 10 to 19 are thus clear, and as the fog begins at cell 1 they are the cells 11 to 20;
  // 10 and 21 stay dark.
  for (int row = 10; row < 20; row += 2) {
    for (int column = 10; column < 20; column += 2) fog->SetData(row * 60 + column, true);
  }
  EXPECT_FALSE(fog->IsInBlack(11, 11));  // the fog begins at cell (1, 1)
  EXPECT_FALSE(fog->IsInBlack(20, 20));
  EXPECT_TRUE(fog->IsInBlack(10, 11));
  EXPECT_TRUE(fog->IsInBlack(21, 20));
  EXPECT_EQ(fog->GetAlpha(15, 15), 0);
  EXPECT_EQ(fog->GetAlpha(5, 5), 210);
  const int edge = fog->GetAlpha(10, 15);
  EXPECT_TRUE(edge > 0 && edge < 210) << edge;
  for (int x : {-1, 0, 61, 62}) EXPECT_TRUE(fog->IsInBlack(x, 15)) << x;
  object->DestroyNow();
}

}  // namespace
