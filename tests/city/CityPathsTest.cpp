#include "city/view/CityPaths.h"

#include "tests/city/CityFixture.h"

namespace {

using CityPathsTest = CityTest;

TEST_F(CityPathsTest, EachHouseHasAWayToTheStreetThatGoesRoundTheOthers) {
  // The second farm stands between the first one's door and the street.
  LoginWith({At(2, kFarm, 20, 20), At(3, kFarm, 25, 18), At(4, kRoad, 40, 30), At(5, kTree, 50, 50),
             At(6, kFarm, 40, 33)});
  CityPaths paths;
  paths.Find(city);
  ASSERT_EQ(paths.Yards().size(), 3u) << "a tree is no house";
  for (const CityPaths::Yard& yard : paths.Yards()) {
    ASSERT_TRUE(paths.IsWay(yard.door)) << yard.start.x;
    // From the door on along the way, never back: it ends at a road.
    std::vector<Cell> cells{yard.door};
    bool isThere = false;
    for (size_t i = 0; i < cells.size() && !isThere; ++i) {
      isThere = !paths.IsWorn(cells[i]);
      for (Cell step : CityPaths::kSteps) {
        const Cell next = cells[i] + step;
        if (paths.IsWay(next) && std::find(cells.begin(), cells.end(), next) == cells.end())
          cells.push_back(next);
      }
    }
    EXPECT_TRUE(isThere) << yard.start.x;
  }
  EXPECT_TRUE(paths.IsTaken({26, 19}));
  EXPECT_TRUE(paths.IsFree({10, 50}));

  // While a house is carried around, its ground is free.
  Building(3).Moving = true;
  paths.Find(city);
  EXPECT_FALSE(paths.IsTaken({26, 19}));
}

}  // namespace
