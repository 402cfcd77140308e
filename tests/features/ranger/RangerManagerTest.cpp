// The ranger as the server tells of him, and what the tables say of his growth.
#include "features/ranger/RangerManager.h"

#include "features/ranger/equipment/RangerEquipmentTipsPanel.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "proto/RangerMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

// Group 1 has part 1 at levels 0 to 2 and part 2 at level 0; group 2 has part 1 at levels 0 and 1.
// The fight values differ between the levels so that the sums below show which row was counted.
constexpr char kEquipment[] =
    "Id\tGroup\tParts\tLevel\tFightValue\tName\n"
    "10\t1\t1\t0\t5\t0\n11\t1\t1\t1\t50\t0\n12\t1\t1\t2\t70\t0\n20\t1\t2\t0\t5\t0\n"
    "30\t2\t1\t0\t5\t0\n31\t2\t1\t1\t60\t0\n";

// Feeds the manager with messages as the server would send them, over tables small enough to
// reckon by hand. The expected numbers in the tests all come from the rows loaded here, so a
// changed row changes them too.
class RangerManagerTest : public PlayerTest {
 protected:
  RangerManagerTest() {
    LoadTables({{"ConfRanger",
                 "Id\tStar\tUnlock\tFightPower\tRes\tModel\n1\t1\t0\t1000\tfigure\trider\n"
                 "2\t2\t3\t2000\tfigure\trider\n"},
                {"ConfRangerLevel", "Id\tExp\tFightPower\n1\t100\t1\n2\t200\t2\n3\t400\t3\n4\t800\t4\n"},
                {"ConfRangerSkillLevel",
                 "Id\tType\tLevel\tMaxLevel\tUnlock\tSkillExp\tFightPower\n101\t100\t1\t2\t1\t1000\t10\n"
                 "102\t100\t2\t2\t2\t3000\t20\n103\t100\t3\t2\t2\t0\t30\n"
                 "201\t200\t1\t2\t4\t1000\t10\n301\t300\t1\t2\t3\t1000\t10\n"},
                {"ConfRangerSkillStar", "Id\tFightValue\n0\t0\n1\t300\n"},
                {"ConfRangerEquipmentGroup", "Id\n1\n2\n"},
                {"ConfRangerEquipment", kEquipment},
                {"ConfParameter", "Id\tValue\nRangerUpgradeItem\t8,7\n"},
                {"ConfItem", "Id\tEffectBuff\n7\t0,10\n8\t0,1000\n9\t\n"},
                {"ConfEffectBuff", "Id\tValueType\tType\n1050600\t10000\t1050600\n"}});
    Start<UserBuff, UserResource, RangerManager>();
    Hear({MsgDef::MSG_RANGER_EQUIP_HAS_CHANGE, MsgDef::MSG_RANGER_SKILL_UPGRADE,
          MsgDef::MSG_RANGER_EXP_UPDATE});
  }

  static pb::RangerEquipInfo Piece(int64_t id, int model, bool isWorn) {
    pb::RangerEquipInfo piece;
    piece.set_equipid(id);
    piece.set_modelid(model);
    piece.set_flag(isWorn);
    return piece;
  }
  static pb::RangerSkillInfo Skill(int group, int id, int star) {
    pb::RangerSkillInfo skill;
    skill.set_skillgroupid(group);
    skill.set_skillid(id);
    skill.set_star(star);
    return skill;
  }
  // Level 2 with 50 experience, the first star, two skills and four pieces. Pieces 1 and 2 share
  // group 1, part 1, where only the first is worn; piece 3 is the same part in group 2. Piece 4
  // says it is worn, but its model 99 has no row in the table.
  static pb::RangerBaseInfo Ranger() {
    pb::RangerBaseInfo ranger;
    ranger.set_levelmodelid(2);
    ranger.set_currexp(50);
    ranger.set_starlevelmodelid(1);
    *ranger.add_skilllist() = Skill(100, 101, 1);
    *ranger.add_skilllist() = Skill(300, 301, 0);
    for (auto& piece : {Piece(1, 11, true), Piece(2, 12, false), Piece(3, 30, false), Piece(4, 99, true)}) {
      *ranger.add_equipalllist() = piece;
    }
    return ranger;
  }
  // Goes through all groups and parts, so a piece that stayed worn in another group would show up
  // too.
  std::vector<int64_t> Worn() {
    std::vector<int64_t> worn;
    for (auto& [group, parts] : ranger.GetRangerEquips()) {
      for (auto& [part, data] : parts) {
        for (const RangerPiece& piece : data.equipInfos) {
          if (piece->flag()) worn.push_back(piece->equipid());
        }
      }
    }
    return worn;
  }
  // The id of the piece that stands for a part, or -1 when there is none. The part must be known
  // to the manager, as its data is dereferenced.
  int64_t ShownAt(int group, int part) {
    return RangerManager::GetRangerEquipsEquipInfo(*ranger.GetRangerEquipsDataByOrderAddParts(group, part))
        ->equipid();
  }

  RangerManager& ranger = RangerManager::instance();
};

TEST_F(RangerManagerTest, EquipmentIsFoundByGroupAndPart) {
  Receive(ProtoDef::RANGER_GET_MAIN_INFO, Ranger());
  // Level 2 gives 2, the star 1000, skill 101 gives 10 and its star 300, skill 301 gives 10 and
  // piece 1 gives 50. Piece 2 isn't worn and piece 4 has no row, so neither adds anything.
  EXPECT_EQ(ranger.GetRangerPower(), 2 + 1000 + 10 + 300 + 10 + 50) << "only what is worn counts";
  EXPECT_EQ(ShownAt(1, 1), 1) << "the worn one stands before a better one";
  EXPECT_EQ(ShownAt(1, 2), -1);
  // Pieces 2 and 3: what is worn can't be melted.
  EXPECT_EQ(ranger.GetEquipMeltingInfos().size(), 2u);

  // Kept over the next message, to show that a change puts a new record in place and leaves the
  // one others hold untouched.
  const RangerPiece held = ranger.GetEquipMeltingInfos()[1];
  // Piece 3 belongs to group 2, yet it takes off piece 1 of group 1, since both are part 1. With
  // nothing worn in group 1, its level 2 piece now stands before its level 1 piece.
  Receive(ProtoDef::RANGER_EQUIP_ONLINE, Piece(3, 30, true));
  EXPECT_EQ(Worn(), std::vector<int64_t>{3}) << "one for a part, of whichever group";
  EXPECT_EQ(ShownAt(1, 1), 2) << "the best of those that aren't worn";
  EXPECT_FALSE(held->flag()) << "records stay as they were";
  Receive(ProtoDef::RANGER_EQUIP_UPGRADE, Piece(3, 31, true));
  // The piece went from model 30 to 31, so 60 stands where piece 1 gave 50.
  EXPECT_EQ(ranger.GetRangerPower(), 2 + 1000 + 10 + 300 + 10 + 60);
  Receive(ProtoDef::RANGER_EQUIP_ONLINE, Piece(3, 31, false));
  EXPECT_FALSE(ranger.RangerEquipPartHasOnLine(1));

  // Emptied so that what is found below was opened by the making alone.
  OpenedPanel::opened.clear();
  Receive(ProtoDef::RANGER_EQUIP_MAKE, Piece(9, 20, false));
  EXPECT_EQ(ShownAt(1, 2), 9);
  const auto made = OpenedPanel::With<FinishedRangerPiece>();
  ASSERT_TRUE(made && made->isNew);
  EXPECT_EQ(made->piece->equipid(), 9);

  Login({});
  // A login forgets the pieces of the former state, so lookups give null until the main info comes
  // again.
  EXPECT_EQ(ranger.GetRangerEquipsDataByOrderAddParts(1, 1), nullptr) << "until the server tells anew";
  EXPECT_TRUE(ranger.GetRangerEquipsDataByOrder(1).empty());
}

// An updated skill is taken out and added at the end. Group 100 was at index 0 and is found at
// index 1 after its update. The group tells which entry is replaced: 302 takes the place of 301,
// while group 200 is new and makes the list longer.
TEST_F(RangerManagerTest, AChangedSkillComesLast) {
  Receive(ProtoDef::RANGER_GET_MAIN_INFO, Ranger());
  OpenedPanel::opened.clear();
  Receive(ProtoDef::RANGER_SKILL_LEVEL_UPGRADE, Skill(100, 101, 1));
  EXPECT_TRUE(OpenedPanel::Of(UIConst::uiLogPanel).empty()) << "only experience was added";
  EXPECT_EQ(ranger.RangerBaseInfo().skilllist(1).skillgroupid(), 100);
  Receive(ProtoDef::RANGER_SKILL_LEVEL_UPGRADE, Skill(300, 302, 0));
  EXPECT_FALSE(OpenedPanel::Of(UIConst::uiLogPanel).empty());
  EXPECT_EQ(ranger.GetSkillInfo(301), nullptr);
  EXPECT_TRUE(ranger.GetSkillInfo(302));
  Receive(ProtoDef::RANGER_SKILL_LEVEL_UPGRADE, Skill(200, 201, 0));
  EXPECT_EQ(ranger.RangerBaseInfo().skilllist_size(), 3);
}

TEST_F(RangerManagerTest, ExperienceCarriesOverSeveralLevels) {
  Receive(ProtoDef::RANGER_LEVEL_UPGRADE, Ranger());
  struct {
    int64_t exp;
    int level;
    float bar;
    const char* text;
  } const cases[] = {{50, 2, 0.25f, "50 / 200"},
                     {200, 3, 0, "0 / 400"},
                     {300, 3, 0.25f, "100 / 400"},
                     {1600, 4, 1, "1,000 / ∞"}};
  for (auto& c : cases) {
    // Starting at level 2, which takes 200, then 400 at level 3. With 300, 200 are used up and 100
    // of 400 remain, a quarter of the bar. With 1600, 600 are used up and 1000 remain at level 4,
    // the last row, where the bar is full and there is no limit.
    const auto reached = RangerManager::GetRangerExp(2, c.exp);
    EXPECT_EQ(reached.realLevel, c.level);
    EXPECT_FLOAT_EQ(reached.sliderValue, c.bar);
    EXPECT_EQ(reached.sliderText, c.text);
  }
  EXPECT_EQ(ranger.GetNeedExpToLevel(2), 0);
  // The ranger has 50 of the 200 for level 2, so 150 are missing there, and level 3 takes 400
  // more. A level he already has needs 0.
  EXPECT_EQ(ranger.GetNeedExpToLevel(4), 150 + 400);
  // The order is that of the parameter, 8 before 7, and the worth is the second number of the
  // item's EffectBuff.
  EXPECT_EQ(RangerManager::GetLevelUpgradeItems(), (sintint{{8, 1000}, {7, 10}}));
  // Star 2 unlocks at level 3. Beyond that no row is left, and the answer is an empty one with
  // star 0.
  EXPECT_EQ(RangerManager::GetNextStar(2).level, 3);
  EXPECT_EQ(RangerManager::GetNextStar(3).star, 0);
  // Skill 301 unlocks at 3 and 201 at 4, so the lower id doesn't win. Rows 102 and 103 unlock at 2
  // but are higher levels of a skill, and don't count as a next one. At level 4 nothing lies ahead
  // any more.
  EXPECT_EQ(RangerManager::GetNextSkill(1)->Id, 301) << "the one that unlocks first";
  EXPECT_EQ(RangerManager::GetNextSkill(4), nullptr);
  const auto& skills = ConfigLoader::Get<ConfRangerSkillLevel>().dict;
  EXPECT_EQ(RangerManager::GetNextSkillLevel(skills.at(101)), &skills.at(102));
  // Row 103 exists, but 102 has reached its MaxLevel of 2.
  EXPECT_EQ(RangerManager::GetNextSkillLevel(skills.at(102)), nullptr) << "only an artifact goes further";
}

TEST_F(RangerManagerTest, ItemsAreChosenForALevel) {
  const sintint worth{{9, 1000}, {8, 100}, {7, 10}};
  pb::UserItemList items;
  for (auto [id, count] : {std::pair(9, 3), {8, 5}, {7, 2}}) {
    pb::ItemSpecMsg& item = *items.add_itemlist();
    item.set_itemid(id);
    item.set_itemcount(count);
  }
  Receive(ProtoDef::PUSH_USERITEMS_MSG, items);
  // 3 of 1000, 5 of 100 and 2 of 10.
  EXPECT_EQ(RangerManager::OwnedExp(worth), 3520);
  // After one 1000 and two 100s, 34 are missing, and the two 10s give just 20. So a third 100 is
  // taken and the 10s stay in: 1320 in all. For 1210 the items fit exactly, and for 9999
  // everything owned is taken.
  EXPECT_EQ(RangerManager::ChooseExpItems(worth, 1234), (sintint{{9, 1}, {8, 3}, {7, 2}}))
      << "10s are too few";
  EXPECT_EQ(RangerManager::ChooseExpItems(worth, 1210), (sintint{{9, 1}, {8, 2}, {7, 1}}));
  EXPECT_EQ(RangerManager::ChooseExpItems(worth, 9999), (sintint{{9, 3}, {8, 5}, {7, 2}}));
}

TEST_F(RangerManagerTest, BuffsSparePartOfASkillsExperience) {
  pb::BuffList buffs;
  buffs.add_bufflist()->set_buffid(1050600);
  buffs.mutable_bufflist(0)->set_val(2000);
  Receive(ProtoDef::PUSH_BUFF_LIST_MSG, buffs);
  // The buff's 2000 of 10000 take off a fifth, so the 1000 of row 101 become 800.
  EXPECT_EQ(RangerManager::GetNeedExpToSkillLevel(2, 1, 0, 101), 800);
  // Level 1 needs 800 and level 2 needs 2400. The 1500 already gained cover the first, but what is
  // left over isn't counted towards the second.
  EXPECT_EQ(RangerManager::GetNeedExpToSkillLevel(3, 1, 1500, 101), 2400);
  const auto bar = RangerManager::GetRangerSkillExp(101, 800);
  // The bar is a share of the table's 1000, while the text shows the need after the buff.
  EXPECT_FLOAT_EQ(bar.barValue, 0.8f);
  EXPECT_EQ(bar.barText, "800/800");
}

}  // namespace
