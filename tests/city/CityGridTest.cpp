/*
 * Checks how the city's ground is shared out: which cells are free, where a new building finds
 * room, what a tap meets and which roads belong together. The tests fill the grid through a login
 * and then ask the manager. Darkness comes from the static hook CityGrid::isInBlack, which a test
 * may replace halfway and which the fixture clears at the end. The search for room is a routine
 * that can take several frames, so its answer has to be waited for by stepping the frame loop.
 */
#include "city/CityGrid.h"

#include "tests/city/CityFixture.h"

namespace {

class CityGridTest : public CityTest {
 protected:
  // Where free ground of this size is found, and after how many waits.
  std::string Find(Cell cell, int size) {
    std::string answer;
    // The routine's first part runs at once, so an answer can be there before the first frame,
    // which counts as 0 waits.
    city.StartRoutine(city.FindPutDown(cell.x, cell.y, size, size, [&](int id, bool found) {
      Cell place = MapUtil::GetPointByPointId(id);
      answer = Concat(found ? "" : "none ", place.x, ',', place.y);
    }));
    int waits = 0;
    // The limit of 20 ends the loop if no answer comes.
    for (; answer.empty() && waits < 20; ++waits) FrameLoop::Step(0.02f);
    return Concat(answer, " after ", waits);
  }
};

TEST_F(CityGridTest, PlacesArePacked) {
  // Both coordinates are shifted by 60 before they are packed, x in the upper half: 10 becomes 70
  // and 20 becomes 80. That keeps cells a little below zero, such as -1, positive.
  EXPECT_EQ(MapUtil::GetPointId(10, 20), (70 << 16) + 80);
  for (Cell cell : {Cell{1, 1}, Cell{60, 60}, Cell{-1, 0}, Cell{10, 20}}) {
    EXPECT_EQ(MapUtil::GetPointByPointId(MapUtil::GetPointId(cell)), cell);
  }
  // Halves go to the even neighbour: 2.5 becomes 2, but 3.5 becomes 4.
  EXPECT_EQ(MapUtil::CellAt({2.5f, 0, 3.5f}), (Cell{2, 4}));
}

TEST_F(CityGridTest, AGroundIsFreeOnlyInsideTheCityAndOnItsOwnCells) {
  LoginWith({At(5, kFarm, 10, 10)});
  struct Case {
    int x, y, size;
    int64_t id;
    bool isFree;
  };
  // Cells run from 1 to 60: size 3 at 58 ends on 60 and fits, at 59 it would end on 61. The farm
  // covers 10 to 12, so 8 to 10 touches it and 7 to 9 doesn't. An id lets a building overlap its
  // own cells, as in a move by one.
  for (const Case& one : {Case{58, 58, 3, 0, true}, Case{59, 58, 3, 0, false}, Case{0, 5, 3, 0, false},
                          Case{10, 10, 3, 0, false}, Case{10, 10, 3, 5, true}, Case{11, 12, 3, 5, true},
                          Case{8, 8, 3, 0, false}, Case{7, 10, 3, 0, true}, Case{30, 30, 2, 0, false}}) {
    CityGrid::isInBlack = [](int x, int y) { return x == 31 && y == 31; };
    EXPECT_EQ(city.CanPutDown(one.x, one.y, one.size, one.size, one.id), one.isFree) << one.x << ',' << one.y;
  }
}

TEST_F(CityGridTest, FreeGroundIsSoughtInRings) {
  EXPECT_EQ(Find({20, 20}, 3), "20,20 after 0");
  LoginWith({At(5, kFarm, 20, 20)});
  // The farm covers 20 to 22, so size 3 first fits at a distance of three cells, here at the
  // corner 20 + 3, 20 - 3.
  EXPECT_EQ(Find({20, 20}, 3), "23,17 after 0");
  EXPECT_EQ(Find({20, 22}, 1), "21,23 after 0");
  CityGrid::isInBlack = [](int x, int y) { return std::abs(x - 20) < 7 && std::abs(y - 20) < 7; };
  // Six rings are dark, so the seventh gives the answer, one frame later. The search is spread
  // over frames, and the whole city takes 11.
  EXPECT_EQ(Find({20, 20}, 1), "27,13 after 1");
  CityGrid::isInBlack = [](int, int) { return true; };
  // Without any room the callback gets the starting cell back, with found as false.
  EXPECT_EQ(Find({20, 20}, 1), "none 20,20 after 11");
}

TEST_F(CityGridTest, GroundThatSuitsIsTakenBeforeNearerGround) {
  auto find = [&](int x) {
    // 0 can mean "no answer yet", because as a place it would be cell -60,-60, far outside the
    // city.
    int place = 0;
    city.StartRoutine(city.FindPutDown(
        30, 30, 2, 2, [&](int id, bool found) { place = found ? id : -1; },
        [x](Cell start) { return start.x == x; }));
    for (int i = 0; i < 20 && place == 0; ++i) FrameLoop::Step(0.02f);
    return MapUtil::GetPointByPointId(place).x;
  };
  EXPECT_EQ(find(33), 33);
  // No ground starts at x = 0, so the condition can't be met and the search falls back on the
  // nearest room.
  EXPECT_EQ(find(0), find(30)) << "where none suits, the nearest is taken";
}

TEST_F(CityGridTest, ATapFindsWhatIsThereOrNextToIt) {
  LoginWith({At(5, kFarm, 10, 10), At(6, 201, 20, 10)});
  // 12.4 rounds to 12, the farm's last cell. 13 is one cell beside it and still counts, unless the
  // second argument is 1; 14 is too far.
  EXPECT_EQ(city.GetBuildingByPoint({12.4f, 0, 12.4f}), &Building(5));
  EXPECT_EQ(city.GetBuildingByPoint({13, 0, 13}), &Building(5));
  EXPECT_EQ(city.GetBuildingByPoint({13, 0, 13}, 1), nullptr);
  EXPECT_EQ(city.GetBuildingByPoint({14, 0, 12}), nullptr);
  CityGrid::isInBlack = [](int, int) { return true; };
  EXPECT_EQ(city.GetBuildingByPoint({11, 0, 11}), nullptr);
  // The gate covers 20 and 21, so this tap is beside it as well as in the dark.
  EXPECT_EQ(city.GetBuildingByPoint({22, 0, 11}), &Building(6)) << "the gate alone can be found in the dark";
}

TEST_F(CityGridTest, RoadsKnowTheirNeighbours) {
  auto ids = [](const std::vector<BaseBuilding*>& pieces) {
    std::string text;
    for (BaseBuilding* piece : pieces) text += Concat(piece->id);
    return text;
  };
  LoginWith({At(2, kRoad, 10, 10), At(3, kRoad, 11, 10), At(4, kRoad, 9, 10), At(5, kRoad, 10, 11),
             At(6, kRoad, 10, 12), At(7, kFarm, 12, 10)});
  // Two lines cross in piece 2, and both hold two other pieces. The one along x wins the tie; the
  // farm at its end is no part of it.
  EXPECT_EQ(ids(city.GetWalls(Building(2))), "34");
  using enum CityGrid::NeighourType;
  EXPECT_EQ(city.GetNeighourWalls(Building(2)), (std::vector{Up, Down, Right}));
  Building(3).DelBuilding(true);
  // Without piece 3 the line along x has one other piece left, so the longer one along y is taken.
  EXPECT_EQ(ids(city.GetWalls(Building(2))), "56");
  EXPECT_TRUE(city.GetWalls(Building(7)).empty());
}

}  // namespace
