// The ranger's equipment as it is played: a piece is made, worn in place of another, and that one is melted.
#include "core/GameUtils.h"
#include "features/ranger/RangerMainPanel.h"
#include "features/ranger/equipment/RangerEquipPanel.h"
#include "proto/RangerMsg.pb.h"
#include "tests/city/CityOnScreen.h"

namespace {

// Scout and Sharpshooter are group numbers, Coat is a part number within a group, and the last one
// is a row key in ConfRangerEquipment.
constexpr int kScout = 1, kSharpshooter = 4, kCoat = 2, kCoatOfScout = 1731021;

class RangerEquipmentTest : public CityOnScreenTest {
 protected:
  // The panel isn't opened directly: the manager asks for the ranger's main info and opens the
  // equipment once the answer is there. Equipment is looked up by group and part later on, so it
  // has to be known first. When the panel doesn't come up this returns null, which ends the test
  // at its ASSERT.
  static Component* Open() {
    RangerManager& ranger = RangerManager::instance();
    ranger.RangerMainInfoRequest({&ranger, RangerMainPanel::OpenEquipment});
    EXPECT_TRUE(Shows([] { return Panel(); }));
    return Panel();
  }
  static BaseUI* Panel() { return UIManager::instance().GetUI(UIConst::rangerEquipPanel); }
  // In the card of the first set.
  static SceneObject* Named(std::string_view name) {
    // InChildren gives the first match, so names that recur in other cards can't be mistaken for
    // these.
    return GameUtils::GetTranformChildByName(Panel()->object->InChildren<RangerEquipGrop>()->object, name);
  }
  static std::string TextOf(std::string_view name) { return Named(name)->InChildren<Label>()->Text(); }
  static RangerPiece Coat(int group) {
    // The record shown for the coat of that group. The lookup is dereferenced unchecked, so the
    // main info must have arrived before.
    return RangerManager::GetRangerEquipsEquipInfo(
        *RangerManager::instance().GetRangerEquipsDataByOrderAddParts(group, kCoat));
  }
};

TEST_F(RangerEquipmentTest, APieceIsMadeAndWornInPlaceOfAnother) {
  ASSERT_TRUE(Open());
  EXPECT_EQ(TextOf("title"), "Sharpshooter (0/6)");
  // Part 2 is the coat. Level 3 is looked at while no piece exists, so there is a tip in place of
  // the upgrade button; level 0 is then chosen for the making.
  Taps({"RangerEquipPanel/parts/2", "RangerEquipPanel/levels/3"});
  EXPECT_EQ(TextOf("tip"), Language::GetLang("ranger_equip_tips_19")) << "it isn't even made";
  EXPECT_FALSE(Named("upgradeGo")->IsActive());
  Taps({"RangerEquipPanel/levels/0", "RangerEquipPanel/btnMake"});
  ASSERT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::rangerEquipmentTipsPanel); }));
  EXPECT_EQ(TextOf("title"), "Sharpshooter (1/6)");
  // Change is offered instead of wear because another group's piece already covers this part.
  EXPECT_TRUE(Named("btnChange")->IsActive()) << "the scout's coat is worn";
  EXPECT_FALSE(Named("btnWear")->IsActive());

  Taps({"RangerEquipmentTipsPanel/btnLabel"});
  ASSERT_TRUE(Shows([] { return Coat(kSharpshooter)->flag(); }));
  // Both coats are part 2, and one piece is worn for a part, so putting on the new one takes off
  // the scout's.
  EXPECT_FALSE(Coat(kScout)->flag());

  // The page opens with the first piece marked, which is the coat.
  Taps({"RangerEquipPanel/GridTab/1"});
  std::map<int, int64_t> returned;
  auto* table = GameUtils::GetTranformChildByName(Panel()->object, "metingEquipTable");
  // What the table promises for melting, as item to count.
  for (ItemCommon* icon : table->AllInChildren<ItemCommon>()) returned[icon->itemKey] = icon->itemValue;
  EXPECT_EQ(returned.size(), 3u) << "what levels 0 and 1 have cost";
  auto* row = ConfigLoader::Get<ConfRangerEquipment>().dict.TryGetValue(kCoatOfScout);
  // The row holds the cost of a single level while the table adds up two, hence at least and not
  // equal. An item missing from the table reads as 0 and fails here.
  for (auto [item, count] : row->CostItem) EXPECT_GE(returned[item], count);
  Taps({"RangerEquipPanel/btnMelt", "ConfirmPanel/BtnFree"});
  // A negative id marks the placeholder for a part without a piece.
  EXPECT_TRUE(Shows([] { return Coat(kScout)->equipid() < 0; }));
  EXPECT_TRUE(Shows([] { return Panel()->object->AllInChildren<EquipmentMetingGridItem>().size() == 3; }));
}

}  // namespace
