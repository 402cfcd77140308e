/*
 * Checks how a bare id leads to a kind, a name, a description, a quality and an icon. The fixture
 * loads a few small tables and picks English, then the tests ask RewardIds, which finds the table
 * by the leading digits and the texts through ConfLanguage. Ids without a row must give plain
 * defaults and no failure.
 */
#include "data/RewardIds.h"

#include "engine/widgets/Image.h"
#include "tests/data/TableFixture.h"

namespace {

class RewardIdsTest : public testing::Test {
 protected:
  RewardIdsTest() {
    // Name and description columns hold keys of ConfLanguage, not texts: food has the name key 1,
    // which gives Food. Columns are parted by tabs and rows by line ends, with the column names in
    // the first row.
    LoadTables({{"ConfProperty", "Id\tName\tDesc\tIcon\tQuality\n1000001\t1\t2\tfood\t3\n"},
                {"ConfItem",
                 "Id\tName\tDescription\tParam\tIcon\tQuality\n"
                 "1040001\t3\t4\t1500\tbox\t4\n1040002\t5\t4\t1,2000\tbox\t0\n"},
                {"ConfGem", "Id\tName\tQuality\n1200001\t1\t2\n"},
                {"ConfPlayerSkin", "Id\tName\tDesc\tSkinType\n1620001\t1\t2\t7\n1620002\t1\t2\t8\n"},
                {"ConfPlayerSkinGroup", "Id\tQuality\n7\t5\n"},
                {"ConfArmy", "Id\tName\tDesc\n1020001\tarmy\tarmies\n"},
                {"ConfLanguage",
                 "Id\tEN\n1\tFood\n2\tTo eat\n3\tBox of {0}\n4\tGives {0}\n5\t{0} of {1}\n"
                 "army\tRider\narmies\tRides\n"}});
    UseLanguage(LanguageType::EN);
  }
};

TEST_F(RewardIdsTest, TheFirstThreeDigitsTellWhereAnIdIsDescribed) {
  struct Case {
    int id;
    int kind;
    const char *name, *description;
    int quality;
  };
  // An id of three digits has kind 0, while 1000 already has kind 100. The Param 1,2000 is split
  // at its comma and fills {0} of {1} as 1 of 2,000. A gem has no description column, so its name
  // serves for both. Skin 1620001 takes quality 5 from group 7, while group 8 has no row and
  // leaves 1. A quality of 0 in the table stays 0.
  for (const Case& one : std::initializer_list<Case>{{999, 0, "", "", 1},
                                                     {1000, 100, "", "", 1},
                                                     {1000001, 100, "Food", "To eat", 3},
                                                     {1000009, 100, "", "", 1},
                                                     {1020001, 102, "Rider", "Rides", 1},
                                                     {1040001, 104, "Box of 1,500", "Gives 1,500", 4},
                                                     {1040002, 104, "1 of 2,000", "Gives 1", 0},
                                                     {1200001, 120, "Food", "Food", 2},
                                                     {1620001, 162, "Food", "To eat", 5},
                                                     {1620002, 162, "Food", "To eat", 1},
                                                     {1780001, 178, "", "", 1}}) {
    // Names the id in each failure, as all cases share the same checks.
    SCOPED_TRACE(one.id);
    EXPECT_EQ(static_cast<int>(RewardIds::GetRewardTypeByID(one.id)), one.kind);
    EXPECT_EQ(RewardIds::GetCommonItemName(one.id), one.name);
    EXPECT_EQ(RewardIds::GetCommonItemDes(one.id), one.description);
    EXPECT_EQ(RewardIds::GetQualityByCommonID(one.id), one.quality);
  }
}

TEST_F(RewardIdsTest, QualitiesHaveFramesAndColours) {
  EXPECT_EQ(RewardIds::GetItemBgNameByQuality(5), "props_red");
  EXPECT_EQ(RewardIds::GetItemHexColorByQuality(0), "[d0d0d0]");
  EXPECT_EQ(RewardIds::GetItemColorByQuality(0), Color::Rgb(0xd0d0d0));
  // Outside the known qualities the frame name is built from the number, while the colour text is
  // empty and the colour fully clear.
  EXPECT_EQ(RewardIds::GetItemBgNameByQuality(-1), "bg_-1");
  EXPECT_EQ(RewardIds::GetItemHexColorByQuality(6), "");
  EXPECT_EQ(RewardIds::GetItemColorByQuality(6), (Color{0, 0, 0, 0}));
}

TEST_F(RewardIdsTest, OnlyItemsAndResourcesHaveIcons) {
  Image& icon = *SceneObject::Create("icon")->Add<Image>();
  RewardIds::SetIconByID(1000001, icon);
  EXPECT_EQ(icon.SpriteName(), "food");
  RewardIds::SetIconByID(1040001, icon);
  // An army id has no icon and leaves the picture alone, so the box set just before must still
  // show.
  RewardIds::SetIconByID(1020001, icon);
  EXPECT_EQ(icon.SpriteName(), "box");
  // The fixture doesn't remove scene objects, so the test destroys its own.
  icon.object->DestroyNow();
}

}  // namespace
