// The smithy as it is played: pieces are forged, collected in the city, worn, strengthened and melted.
#include "core/GameUtils.h"
#include "features/equipment/EquipmentPanel.h"
#include "features/equipment/GemPopups.h"
#include "features/equipment/UserEquipment.h"
#include "features/hero/UserGeneral.h"
#include "tests/city/CityOnScreen.h"

namespace {

constexpr int kSettlersBoots = 1131040, kSettlersHat = 1131010, kSteel = 1043102;

// Each test plays against the server's player and the city on the screen: taps go in, and Shows
// waits until the answer can be seen. What a tap causes is therefore awaited and not checked
// straight after it.
class EquipmentPanelsTest : public CityOnScreenTest {
 protected:
  EquipmentPanelsTest() {
    UserGeneral::instance();
    UserEquipment::instance();
    // The pushes repeat the player's state after the level and the smithy have been changed in it,
    // so the server's side and the game's agree before a panel opens.
    server.WithPlayer([](Player& player) {
      player.state.mutable_general()->set_level(8);
      player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, player.state.general());
      for (auto& piece : player.state.equipmentlist().userequipmentlist())
        player.Push(ProtoDef::PUSH_USEREQUIPMENT, piece);
      // It stands where the store was.
      pb::UserBuildingMsg& smithy = player.Building(kSmithy);
      smithy.set_itemid(1011001);
      player.Push(ProtoDef::PUSH_USERBUILDING_MSG, smithy);
    });
    // A constructor can't use ASSERT, which returns from the function, so a failure here is noted
    // and the test runs on.
    EXPECT_TRUE(Shows([&] { return city.GetBuildingLevel(BuildingType::BLACKSMITH) == 1; }));
  }
  // Waits until the panel is really there before handing out the pointer. The pointer is of use
  // only while the panel is open, so tests call this again after closing it.
  static EquipmentPanel* Open() {
    UIManager::instance().OpenUI(UIConst::equipmentPanel);
    EXPECT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::equipmentPanel); }));
    return UIManager::instance().Get<EquipmentPanel>(UIConst::equipmentPanel);
  }
  static SceneObject* Below(Component* panel, const char* name) {
    return GameUtils::GetTranformChildByName(panel->object, name);
  }
  static bool IsOpen(const UIDataInfo& info) { return UIManager::instance().GetUI(info); }

  // The id of the building in the player's city, not the kind of building, which is the item id
  // set above.
  static constexpr int64_t kSmithy = 7;
  UserEquipment& owner = UserEquipment::instance();
};

TEST_F(EquipmentPanelsTest, WhatIsForgedIsCollectedInTheCityAndWorn) {
  Open();
  Taps({"EquipmentPanel/equipGrid/1/4", "EquipmentPanel/Btnbuild"});
  // Starting to forge closes the panel by itself, so both are awaited together.
  ASSERT_TRUE(Shows([&] { return owner.IsForging() && !IsOpen(UIConst::equipmentPanel); }));
  const UserQueueMsg* queue = queues.GetQueueByType(UserQueue::EQUIP);
  EXPECT_EQ(queue->GetState(), UserQueueMsg::QueueState::PROCESSING);

  // One at a time: every free place shows what goes on.
  auto* panel = Open();
  Taps({"EquipmentPanel/equipGrid/1/2"});
  EXPECT_TRUE(Below(panel, "building")->IsActive());
  panel->CloseSelf();

  // An hour is longer than the boots take. The queue then stands at END but isn't removed: the
  // piece has still to be collected, and until then it counts as being forged.
  Pass(3600);
  EXPECT_EQ(queue->GetState(), UserQueueMsg::QueueState::END);
  panel = Open();
  Taps({"EquipmentPanel/equipGrid/1/4"});
  EXPECT_TRUE(Below(panel, "forged")->IsActive());
  EXPECT_FALSE(Below(panel, "build")->IsActive()) << "it isn't forged again";
  panel->CloseSelf();
  // Tapping the smithy collects the piece. Only this opens the success panel and ends the forging.
  Taps({At(city.Building(kSmithy))});
  ASSERT_TRUE(Shows([] { return IsOpen(UIConst::equipmentForgingSuccessPanel); }));
  EXPECT_FALSE(owner.IsForging());
  // The button on the success panel puts the boots on at once, without a way back through the
  // equipment panel.
  Taps({"EquipmentForgingSuccessPanel/btn_name"});
  EXPECT_TRUE(Shows([&] { return owner.GetGroupPos(1, 4)->state == EquipmentPiece::Worn; }));
  EXPECT_EQ(owner.GetGroupPos(1, 4)->itemId, kSettlersBoots);
}

TEST_F(EquipmentPanelsTest, StrengtheningShowsItsPriceAndFollowsThePiece) {
  // The record is shared and is changed in place, so this pointer sees the new item id when the
  // server answers. Had the record been replaced, the wait below would never end well.
  const PieceRecord hat = owner.GetGroupPos(1, 1);
  ASSERT_EQ(hat->itemId, kSettlersHat);
  auto* panel = Open();
  Taps({"EquipmentPanel/btnUpdate", "EquipmentStrengthenPanel/btn_update"});
  ASSERT_TRUE(Shows([&] { return hat->itemId == kSettlersHat + 1; }));
  // The panel below had the old item chosen. Its choice must move on to the new id, or it would
  // point to an item the player no longer has.
  EXPECT_EQ(panel->Selected()->Id, kSettlersHat + 1);

  // With the steel gone the price can't be paid, and the open panel must notice that by itself
  // within a frame.
  TakeAway({kSteel});
  FrameLoop::Step(0.05f);
  auto* button = Below(UIManager::instance().GetUI(UIConst::equipmentStrengthenPanel), "btn_update");
  EXPECT_FALSE(button->Get<Button>()->IsUsable());
}

TEST_F(EquipmentPanelsTest, MarkedPiecesAreMeltedIntoWhatTheyCost) {
  // Three pieces at first. One is put on, which leaves two on offer, and after the melting the
  // count must be one.
  auto count = [&] { return owner.GetCountByGroup(2); };
  ASSERT_EQ(count(), 3);
  owner.Equip_UpBody(owner.GetGroupPos(2, 1)->equipId);
  ASSERT_TRUE(Shows([&] { return owner.GetGroupPos(2, 1)->state == EquipmentPiece::Worn; }));
  auto* panel = Open();
  Taps({"EquipmentPanel/GridTab/1"});
  auto* page = panel->object->InChildren<EquipmentMetingPanel>();
  ASSERT_TRUE(page);
  EXPECT_EQ(page->object->AllInChildren<EquipmentMetingGridItem>().size(), 2u)
      << "what is worn isn't offered";
  Taps({"EquipmentPanel/MetingPanel/equipGrid/1"});
  // The amounts expected afterwards, worked out before the melting: what the page promises plus
  // what is owned now. Read later, the owned amount would already contain the goods.
  std::map<int, int64_t> returned;
  for (ItemCommon* icon : Below(page, "metingEquipTable")->AllInChildren<ItemCommon>())
    returned[icon->itemKey] = icon->itemValue + owned.GetItemAmout(icon->itemKey);
  // The map is sorted by key, so this finds the lowest item id above 1040000. Only that one is
  // followed to the end.
  const auto leather = std::ranges::find_if(returned, [](auto& one) { return one.first > 1040000; });
  ASSERT_NE(leather, returned.end());
  Taps({"EquipmentPanel/MetingPanel/btnMelt", "ConfirmPanel/BtnFree"});
  ASSERT_TRUE(Shows([&] { return count() == 1; }));
  // The goods are awaited apart from the pieces, as the two need not change in the same frame.
  EXPECT_TRUE(Shows([&] { return owned.GetItemAmout(leather->first) == leather->second; }));
}

TEST_F(EquipmentPanelsTest, AGemIsFollowedUpToItsHighestLevel) {
  constexpr int kRuby = 1200101;
  const int bestRuby = UserEquipment::GetMaxLevelGem(kRuby);
  UIManager::Open(GemToRaise{kRuby});
  ASSERT_TRUE(Shows([] { return IsOpen(UIConst::GemUpgradePanel); }));
  // Looks the panel up on each call, so it must not be called once the panel has closed.
  auto next = [] {
    return Below(UIManager::instance().GetUI(UIConst::GemUpgradePanel), "ItemCommon2")
        ->Get<ItemCommon>()
        ->itemKey;
  };
  EXPECT_EQ(next(), kRuby + 1);
  // The message carries the gem that was raised, not what it became. After best - 2 the player has
  // best - 1, and the next is the best. After best - 1 there is no next, so the panel closes.
  MsgDef::MSG_GEM_UPGRADE.Send(bestRuby - 2);
  EXPECT_EQ(next(), bestRuby);
  MsgDef::MSG_GEM_UPGRADE.Send(bestRuby - 1);
  EXPECT_TRUE(Shows([] { return !IsOpen(UIConst::GemUpgradePanel); }));
}

TEST_F(EquipmentPanelsTest, ANewGemCanGoWhereTheGemPanelStands) {
  auto buttonText = [](std::optional<GemCreateSuccessPanel::Socket> socket) {
    // The panel asks this function which socket is chosen. It is set before the panel opens and
    // cleared afterwards, so that one case, or a later test, doesn't see the socket of another.
    GemCreateSuccessPanel::chosenSocket = [=] { return socket; };
    UIManager::Open(CreatedGem{1200101});
    EXPECT_TRUE(Shows([] { return IsOpen(UIConst::GemCreateSuccessPanel); }));
    GemCreateSuccessPanel::chosenSocket = nullptr;
    return Below(UIManager::instance().GetUI(UIConst::GemCreateSuccessPanel), "LabText")
        ->InChildren<Label>()
        ->Text();
  };
  EXPECT_EQ(buttonText(std::nullopt), Language::GetLang("button_confirm"));
  // The second number is the gem in the socket. With 0 the socket is empty, with a gem in it the
  // button has another text, and with no socket chosen it only confirms.
  EXPECT_EQ(buttonText({{1, 0}}), Language::GetLang("gem_panel_12"));
  EXPECT_EQ(buttonText({{1, 1200201}}), Language::GetLang("gem_panel_13"));
}

}  // namespace
