// The bag as it is played: with its own panels, against the game server.
#include "data/RewardIds.h"
#include "features/equipment/EquipmentTip.h"
#include "player/bag/BagPanel.h"

#include "data/tables/EquipmentTables.h"
#include "player/bag/BoxOpenPanel.h"
#include "player/bag/ItemComposePanel.h"
#include "player/bag/UseFromBag.h"
#include "player/tips/ItemTips.h"
#include "player/tips/ItemTipsPanel.h"
#include "proto/GeneralMsg.pb.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "tests/city/PlayedCity.h"

namespace {

constexpr int kFood = 1041101, kKeyBox = 1043003, kKey = 1043010, kChoiceBox = 1043004, kWood = 1041202;
constexpr int kPiece = 1043020, kMap = 1043021, kLeather = 1043101;

class BagTest : public PlayedCityTest {
 protected:
  // Layouts are read from the source folder, so the tests work with the real panels, and the
  // language is fixed because labels are compared as text.
  BagTest() {
    Layout::ForgetAll();
    Layout::ReadFrom(Folders::Source() + "/src");
    UseLanguage(LanguageType::EN);
    NuvraSettings::clientVersion = "1.0.0";
  }

  template<class Panel>
  Panel* Shown(const UIDataInfo& info) {
    // A panel may take some frames to appear. The extra frame afterwards lets it settle before a
    // test reads it; the result is null if it didn't come, which callers check.
    StepUntil([&] { return ui.Get<Panel>(info) != nullptr; });
    FrameLoop::Step(0);
    return ui.Get<Panel>(info);
  }
  BagPanel* OpenBag() {
    ui.OpenUI(UIConst::bagPanel);
    return Shown<BagPanel>(UIConst::bagPanel);
  }
  void Set(int id, int count) {
    // Give takes a difference, negative to take away: from 9 to 10 it gives 1, from 5 to 0 it
    // gives -5. The wait that follows matters, because the client learns the new count from the
    // server.
    server.WithPlayer([&](Player& player) { player.Give(id, count - player.Count(id)); });
    EXPECT_TRUE(OwnsSoon(id, count));
  }
  bool OwnsSoon(int id, int count) {
    return StepUntil([&] { return owned.GetItemAmout(id) == count; });
  }
  // Gives the text of the last part with this name that has a label in it, or "none", so a missing
  // label fails a comparison instead of crashing the test.
  static std::string TextOf(const Component& parent, std::string_view name) {
    std::string text = "none";
    parent.object->Walk(false, [&](const SceneObject& part) {
      auto* label = part.Name() == name ? part.InChildren<Label>() : nullptr;
      if (label) text = label->Text();
    });
    return text;
  }
  static int Rows(const TipCard& card) {
    return card.object->InChildren<ScrollView>(true)->object->Child("rows")->ChildCount();
  }
  UIManager& ui = UIManager::instance();
};

TEST_F(BagTest, AfterTheLastOfAnItemTheNextIsSelected) {
  BagPanel* bag = OpenBag();
  ASSERT_TRUE(bag);
  bag->object->InChildren<TabBar>()->SetTab(2);
  ASSERT_TRUE(bag->IsSelected(kFood));
  bag->MaxNum();
  bag->UseItem();
  ASSERT_TRUE(OwnsSoon(kFood, 0));
  FrameLoop::Step(0);
  // With the food used up its entry is gone. The selection, the name shown and the amount bar all
  // have to move on to the next item, the bar back to 1.
  EXPECT_TRUE(bag->IsSelected(kFood + 1));
  EXPECT_EQ(TextOf(*bag, "selItemName"), RewardIds::GetItemNameById(kFood + 1));
  EXPECT_EQ(bag->object->InChildren<BaseBar>()->GetValue(), 1);

  Set(kWood, 9);
  EXPECT_EQ(BagPanel::CountNew(), 0) << "what is gained under the player's eyes isn't new";
  bag->CloseSelf();
  Set(kWood, 10);
  // Gained while the bag was closed, the wood counts as new under 2 and not under 1. Opening the
  // bag once clears it.
  EXPECT_EQ(BagPanel::CountNew(2), 1);
  EXPECT_EQ(BagPanel::CountNew(1), 0);
  OpenBag()->CloseSelf();
  EXPECT_EQ(BagPanel::CountNew(), 0);
}

TEST_F(BagTest, SomeItemsCantBeUsedNow) {
  // One short: five pieces make a map, as the test of combining shows.
  Set(kPiece, 4);
  for (auto [item, reason] :
       {std::pair(1042501, "general_panel_35"), {1040005, "bag_tip_3"}, {kPiece, "mainCity_tips_1"}}) {
    toasts.clear();
    UseFromBag::Use(item, 1);
    EXPECT_EQ(toasts, std::vector{Language::GetLang(reason)}) << item;
  }
  // The client owns none now, so the request must not even leave. The count below covers the three
  // refused items as well.
  TakeAway({kFood});
  UseFromBag::Use(kFood, 1);
  const std::vector<int> asked = server.Seen();
  EXPECT_EQ(std::ranges::count(asked, ProtoDef::C2S_ITEM_USE), 0);
}

TEST_F(BagTest, EachBoxTakesAKey) {
  Set(kKey, 0);
  UseFromBag::Use(kKeyBox, 1);
  auto* panel = Shown<BoxOpenPanel>(UIConst::BoxOpenPanel);
  ASSERT_TRUE(panel);
  // Without a key the confirmation opens nothing, and the panel stays with another label on its
  // button.
  panel->ConfirmOpenBox();
  EXPECT_TRUE(ui.GetUI(UIConst::BoxOpenPanel)) << "it stays for the keys to come";
  EXPECT_EQ(TextOf(*panel, "label_btn"), Language::GetLang("girl_panel_38"));

  Set(kKey, 2);
  FrameLoop::Step(0);
  auto* bar = panel->object->InChildren<BaseBar>();
  // Five boxes are there but two keys, so the bar stops at 2. Confirming then uses two of each: 5
  // - 2 = 3 boxes and no keys are left.
  bar->SetValue(5);
  EXPECT_EQ(bar->GetValue(), 2);
  panel->ConfirmOpenBox();
  EXPECT_TRUE(OwnsSoon(kKeyBox, 3));
  EXPECT_TRUE(OwnsSoon(kKey, 0));
  EXPECT_FALSE(ui.GetUI(UIConst::BoxOpenPanel));
}

TEST_F(BagTest, ThePlayerTakesWhatHeChoosesFromABox) {
  UseFromBag::Use(kChoiceBox, 3);
  auto* panel = Shown<UserSelItemOpenPanel>(UIConst::UserSelItemOpenPanel);
  ASSERT_TRUE(panel);
  const int before = owned.GetItemAmout(kWood);
  panel->Select(kWood);
  panel->ConfirmOpenBox();
  // Three boxes were opened at five wood each, which leaves two of the five boxes.
  EXPECT_TRUE(OwnsSoon(kWood, before + 3 * 5));
  EXPECT_TRUE(OwnsSoon(kChoiceBox, 2));

  UseFromBag::Use(kChoiceBox, 2);
  ASSERT_TRUE(Shown<UserSelItemOpenPanel>(UIConst::UserSelItemOpenPanel));
  // The boxes vanish on the server while the panel is open, and it has to close by itself.
  Set(kChoiceBox, 0);
  EXPECT_TRUE(StepUntil([&] { return !ui.GetUI(UIConst::UserSelItemOpenPanel); })) << "nothing left to open";
}

TEST_F(BagTest, ItemsAreCombinedAsOftenAsTheMaterialsLast) {
  Set(kPiece, 12);
  UseFromBag::Use(kPiece, 1);
  auto* panel = Shown<ItemComposePanel>(UIConst::ItemComposePanel);
  ASSERT_TRUE(panel);
  // Nine is more than the pieces allow: 12 / 5 gives 2 maps, and 12 - 2 * 5 = 2 pieces remain.
  panel->object->InChildren<BaseBar>()->SetValue(9);
  const int maps = owned.GetItemAmout(kMap);
  panel->Compose();
  EXPECT_TRUE(OwnsSoon(kMap, maps + 2));
  EXPECT_TRUE(OwnsSoon(kPiece, 2));
  EXPECT_TRUE(StepUntil([&] { return !ui.GetUI(UIConst::ItemComposePanel); }));
}

TEST_F(BagTest, ATipExplainsWhatAnItemCanBecomeBesideIt) {
  UIManager::Open(ThingTip{kLeather});
  auto* panel = Shown<ItemTipsPanel>(UIConst::ItemTipsPanel);
  ASSERT_TRUE(panel);
  std::vector<TipChoice*> choices = panel->object->AllInChildren<TipChoice>();
  ASSERT_GE(choices.size(), 2u);
  for (TipChoice* choice : {choices[0], choices[1]}) {
    choice->Click();
    // Half a second passes in five frames before the positions are compared.
    for (int i = 0; i < 5; ++i) FrameLoop::Step(0.1f);
    auto cards = panel->object->AllInChildren<TipCard>();
    // Still two after the second choice: its card takes the place of the first choice's. The pair
    // stands evenly about the centre, so the x of one is the negative of the other's.
    ASSERT_EQ(cards.size(), 2u);
    EXPECT_EQ(cards[1]->Icon().itemKey, choice->icon->itemKey);
    EXPECT_EQ(cards[0]->object->LocalPosition().x, -cards[1]->object->LocalPosition().x);
  }
}

TEST_F(BagTest, ACardNeedsNoPanel) {
  auto* card = Layout::Create("TipCard", ui._2DParent())->Get<TipCard>();
  // An artifact tells when it is ready again.
  ItemTips::Explain(*card, ConfigLoader::Get<ConfArtifact>().dict.begin()->Id);
  const std::string plain = TextOf(*card, "text");
  card->SetReadyAt(TimeUtils::ServerTime() + 100);
  EXPECT_TRUE(TextOf(*card, "text").starts_with(plain + " Ready in "));
  // A time that is just reached counts as ready, and the addition disappears.
  card->SetReadyAt(TimeUtils::ServerTime());
  EXPECT_EQ(TextOf(*card, "text"), plain);

  // The same gem twice: its lines, the sum of what they do, and the piece's own effect with the set's.
  pb::UserEquipmentMsg piece;
  piece.set_itemid(1131011);
  piece.set_part1(1200101);
  piece.set_part3(1200101);
  EquipmentTip::Explain(*card, piece, {});
  // Ten rows in all. Both gem places hold the same id, and each still gets a line of its own.
  EXPECT_EQ(Rows(*card), 1 + 2 + 1 + 1 + 1 + 1 + 3);
  // No panel owns this card, so closing the panels wouldn't remove it.
  card->object->DestroyNow();
}

}  // namespace
