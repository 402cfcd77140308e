/*
 * Checks the table of a building's levels in two halves: first the texts that BaseInfoData gathers
 * from config tables, then how BaseInfoList lays such rows out and scrolls to the present level.
 * The second half fills its data by hand and so doesn't depend on what the tables hold.
 */
#include "city/BaseInfoData.h"
#include "tests/data/TableFixture.h"
#include "tests/ui/UiFixture.h"
#include "ui/widgets/BaseInfoList.h"

namespace {

class InfoListTest : public UiFixture {
 protected:
  InfoListTest() {
    LoadTables({{"ConfBuilding",
                 "Id\tBuildingType\tLevel\tFightValue\tEffectBuff\tOutput\n"
                 "1\t5\t1\t1500\t7:10 8:20\t\n"
                 "2\t5\t2\t2500\t7:11 8:21\t\n"
                 "3\t9\t0\t0\t\t1,0,0\n"
                 "4\t9\t1\t50\t\t1,1200,5000\n"},
                {"ConfEffectBuff", "Id\tValueType\n7\t1\n8\t100\n"},
                {"ConfArmy", "Id\tArmyType\tUnLockLimit\tName\n1\t2\t2\trider\n"}});
  }
};

TEST_F(InfoListTest, ColumnsComeFromTheTables) {
  using Texts = std::vector<std::string>;
  BaseInfoData camp = BaseInfoData::InitBuilding(5);
  EXPECT_EQ(camp[0].size(), 4u);
  // Buff 7 has value type 1 and shows as a plain 10, buff 8 has 100 and shows as 20%. The third
  // text is the soldier unlocked at that level, empty here as the rider needs level 2, and the
  // last is FightValue with a thousands separator.
  EXPECT_EQ(camp[1], (Texts{"10", "20%", "", "1,500"}));
  EXPECT_EQ(camp[2], (Texts{"11", "21%", "rider", "2,500"}));
  // Of the output 1,1200,5000 the first number isn't shown. The row of level 0 adds no entry of
  // its own: the size of 2 is the heading and level 1.
  BaseInfoData farm = BaseInfoData::InitBuilding(9);
  EXPECT_EQ(farm.size(), 2u);
  EXPECT_EQ(farm[1], (Texts{"1,200", "5,000", "50"}));
}

TEST_F(InfoListTest, ThePresentLevelIsMarkedAndInSight) {
  auto* outer = Show<Widget>(
      "<Widget width='922' height='300'><InfoTable name='page' dock='fill' active='false'/></Widget>");
  auto* list = outer->object->InChildren<BaseInfoList>(true);
  auto* view = outer->object->InChildren<ScrollView>(true);
  BaseInfoData data;
  data[0] = {"a", "b", "c", "d"};
  for (int level = 1; level <= 30; ++level) data[level] = {"1", "2", "3", "4"};
  outer->object->Child("page")->SetActive(true);  // and filled in the same call
  for (int current : {30, 20, 1}) {
    list->Init(data, current, 922, false);
    // Settles the layout; the bounds read below would otherwise be those from before Init.
    Widget::ArrangePending();
    auto rows = outer->object->AllInChildren<BaseInfoListItem>();
    ASSERT_EQ(rows.size(), 30u);
    Rect row = Widget::Bounds(rows[current - 1]->object, view->object);
    Panel::Region window = view->View().FinalClipRegion();
    EXPECT_LE(row.Top(), window.center.y + window.size.y / 2 + 1) << current;
    EXPECT_GE(row.y, window.center.y - window.size.y / 2 - 1) << current;
    if (current == 30) {
      EXPECT_NEAR(row.y, window.center.y - window.size.y / 2, 1) << "the list's end";
    }
    EXPECT_EQ(rows[current - 1]->object->Child("TrCur")->IsActive(), true);
    // Four texts and one more column for the level make five: 922 / 5 = 184, rounded down.
    EXPECT_EQ(rows[0]->object->AllInChildren<Label>()[0]->Width(), 184);
  }
  // The watch tower's wide column stands between two narrow ones.
  for (int level = 0; level <= 30; ++level) data[level].resize(2);
  list->Init(data, 1, 922, true);
  auto cells = outer->object->AllInChildren<BaseInfoListItem>()[0]->object->AllInChildren<Label>();
  ASSERT_EQ(cells.size(), 3u);
  EXPECT_EQ(cells[0]->object->LocalPosition().x, -411);
  EXPECT_EQ(cells[1]->Width(), 726);
}

}  // namespace
