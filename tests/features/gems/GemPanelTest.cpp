// Gems as they are played with: set, taken out, made, raised and smelted.
#include "data/RewardIds.h"
#include "features/gems/GemPanel.h"

#include "core/GameUtils.h"
#include "data/tables/EquipmentTables.h"
#include "engine/text/Text.h"
#include "features/equipment/GemPopups.h"
#include "features/equipment/UserEquipment.h"
#include "features/hero/UserGeneral.h"
#include "tests/city/CityOnScreen.h"

namespace {

// The gems of a drawing follow it by level: kGarnet + 1 is the garnet of level 1, kGarnet + 2 that
// of level 2.
constexpr int kRuby = 1200100, kGarnet = 1200400;  // drawings for the first socket; the first is in use
// Part of the price of making a gem; taking it away blocks the button for that.
constexpr int kUncutGem = 1043120;

// Gives each test a player whose equipment, general and gems have been told to the client, and a
// finished piece of battle equipment to set gems in. The helpers open the gem panel and read from
// it what a player would see.
class GemPanelTest : public CityOnScreenTest {
 protected:
  GemPanelTest() {
    // Both have to exist before the server pushes, or they would miss the messages. The gems come
    // with the login message, so that one is sent again too.
    UserGeneral::instance();
    UserEquipment::instance();
    server.WithPlayer([](Player& player) {
      for (auto& piece : player.state.equipmentlist().userequipmentlist())
        player.Push(ProtoDef::PUSH_USEREQUIPMENT, piece);
      player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, player.state.general());
      player.Push(ProtoDef::PUSH_LOGIN_PUSH, player.Kept<pb::LoginPushMsg>());
    });
    EXPECT_TRUE(Shows([&] { return owner.UserEquipments.size() > 3 && !owner.UserGems.empty(); }));
    for (const PieceRecord& one : owner.GetCompleteEquipment()) {
      // The last finished battle piece wins. If there were none, piece would stay empty, and the
      // tests that use it could not run.
      if (one->ConfigData()->Type == UserEquipment::BATTLE) piece = one;
    }
  }
  // With 0 as the equipment the panel opens without a piece, as the tests of smelting and of the
  // catalogue do.
  SceneObject* Open(int64_t equipId, int tag) {
    UIManager::Open(GemSockets{equipId, tag});
    EXPECT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::GemPanel); }));
    // One more frame lets the panel fill its lists before a test looks for children in them.
    FrameLoop::Step(0.05f);
    return UIManager::instance().GetUI(UIConst::GemPanel)->object;
  }
  static SceneObject* Named(SceneObject* below, const char* name) {
    return GameUtils::GetTranformChildByName(below, name);
  }
  // The cell of what is chosen.
  static std::string Chosen(SceneObject* panel, const char* list) {
    // The chosen cell is known by its visible mark. An empty string means that none is marked.
    for (auto* cell : Named(panel, list)->AllInChildren<GemChoiceItem>()) {
      if (Named(cell->object, "Mark")->IsActive()) return cell->Name();
    }
    return "";
  }
  static std::string Toast() { return OpenedPanel::Of(UIConst::uiLogPanel)[0].ToText(); }

  UserEquipment& owner = UserEquipment::instance();
  PieceRecord piece;
};

TEST_F(GemPanelTest, GemsAreSetReplacedAndTakenOut) {
  SceneObject* panel = Open(piece->equipId, 4);
  EXPECT_EQ(Chosen(panel, "Maps"), "0") << "without a gem in the socket a drawing";
  // The bag shows this list from its end: cell 0 stands for back(), as the gem that lands in the
  // socket proves.
  const int best = owner.GetUserGemByTypeAndTag(UserEquipment::BATTLE, 1).back();
  Taps({"GemPanel/Gems/0"});
  // A gem from the bag is chosen and the socket is empty, so there is nothing to remove yet.
  EXPECT_FALSE(Named(panel, "BtnRemove")->IsActive());
  Taps({"GemPanel/BtnEquip"});
  ASSERT_TRUE(Shows([&] { return piece->gems[0] == best; }));
  EXPECT_TRUE(Shows([&] { return Named(panel, "BtnRemove")->IsActive(); })) << "the gem there is chosen now";

  const int other = owner.GetUserGemByTypeAndTag(UserEquipment::BATTLE, 1).front();
  // UserGems counts only what is in the bag. It is read while best sits in the socket, so its
  // return must raise the count by exactly one.
  const int before = owner.UserGems[best];
  Taps({"GemPanel/Gems/2"});
  EXPECT_TRUE(Named(panel, "BtnReplace")->IsActive());
  // Setting a gem in a used socket exchanges the two in one step, with no removal before it.
  owner.GemPutOnOrOffRequest(piece->equipId, other, true);
  ASSERT_TRUE(Shows([&] { return piece->gems[0] == other && owner.UserGems[best] == before + 1; }));
  Taps({"GemPanel/BtnRemove"});
  // 0 stands for an empty socket.
  EXPECT_TRUE(Shows([&] { return piece->gems[0] == 0; }));
  EXPECT_TRUE(Shows([&] { return Named(panel, "BtnEquip")->IsActive(); }))
      << "it is still chosen, in the bag";

  // Looks for the first ruby that asks for more than condition 1, starting at level 1. If kRuby +
  // 1 and + 2 ask for 1 and kRuby + 3 for more, it stops at the third. Such a gem must exist, as
  // at() throws on an unknown id.
  int tooGood = kRuby + 1;
  while (ConfigLoader::Get<ConfGem>().dict.at(tooGood).Condition <= 1) ++tooGood;
  owner.GemPutOnOrOffRequest(piece->equipId, tooGood, true);
  // The message is checked without a wait, so the client itself must refuse, before any answer
  // from the server.
  EXPECT_EQ(Toast(), Text::Format(Language::GetLang("equipment_tip_1"), 4));
}

TEST_F(GemPanelTest, ADrawingIsPutToUseThenGemsAreMadeAndRaised) {
  SceneObject* panel = Open(piece->equipId, 1);
  // The test needs a drawing that isn't in use; with an active one the button tapped below would
  // not be offered.
  ASSERT_FALSE(owner.IsGemMapActive(kGarnet));
  auto* page = panel->InChildren<GemInlay>();
  page->Choose({GemChoice::Map, kGarnet, 0});
  EXPECT_FALSE(Named(panel, "BtnCreate")->IsActive());
  Taps({"GemPanel/BtnActive"});
  ASSERT_TRUE(Shows([&] { return owner.IsGemMapActive(kGarnet); }));
  // The drawing stays chosen when it becomes active, so the next tap makes a gem from it.
  EXPECT_TRUE(page->IsChosen({GemChoice::Map, kGarnet, 0}));

  // Reads 0 if there is no such gem in the bag yet.
  const int before = owner.UserGems[kGarnet + 1];
  Taps({"GemPanel/BtnCreate"});
  ASSERT_TRUE(Shows([&] { return owner.UserGems[kGarnet + 1] == before + 1; }));
  TakeAway({kUncutGem});
  FrameLoop::Step(0.05f);
  EXPECT_FALSE(Named(panel, "BtnCreate")->Get<Button>()->IsUsable()) << "each part of the price counts";

  page->Choose({GemChoice::InBag, kGarnet + 1, 0});
  owner.GemUpgradeRequest(kGarnet + 1, 0);
  // The raised gem has another id, one higher. The choice has to move from kGarnet + 1 to kGarnet
  // + 2, or the page would point at a gem that is gone.
  EXPECT_TRUE(Shows([&] { return page->IsChosen({GemChoice::InBag, kGarnet + 2, 0}); })) << "follows the gem";
}

TEST_F(GemPanelTest, AGemThatWasRaisedUnheardIsNotRaisedAgain) {
  const int gem = owner.GetUserGemByTypeAndTag(UserEquipment::BATTLE, 1).front();
  UIManager::Open(GemToRaise{gem});
  auto isOpen = [] { return UIManager::instance().GetUI(UIConst::GemUpgradePanel) != nullptr; };
  ASSERT_TRUE(Shows(isOpen));
  // Sends the login message again with the given number of these gems missing, as if they had been
  // raised elsewhere. The greeting is a copy, so what the server keeps doesn't change, and
  // logIn(1) takes one from the full count.
  auto logIn = [&](int raised) {
    server.WithPlayer([&](Player& player) {
      auto greeting = player.Kept<pb::LoginPushMsg>();
      for (auto& held : *greeting.mutable_gemlist()) {
        if (held.itemid() == gem) held.set_itemaount(held.itemaount() - raised);
      }
      player.Push(ProtoDef::PUSH_LOGIN_PUSH, greeting);
    });
  };
  const int before = owner.UserGems[gem];
  // Without this the wait below would be met at once by the old count, and nothing would prove
  // that the login was heard.
  owner.UserGems[gem] = 0;  // until the login has told them
  logIn(0);
  ASSERT_TRUE(Shows([&] { return owner.UserGems[gem] == before; }));
  // The same count as before is no reason to close the panel; one gem fewer, as told next, is.
  EXPECT_TRUE(isOpen());
  logIn(1);
  EXPECT_TRUE(Shows([&] { return !isOpen(); }));
}

TEST_F(GemPanelTest, GemsAreSmeltedIntoAllThatTheyWereMadeOf) {
  SceneObject* panel = Open(0, 0);
  panel->InChildren<BaseTabNew>()->SetTab(1);
  auto* page = panel->InChildren<GemSmelting>();
  ASSERT_TRUE(page);
  page->object->Call("BtnSmeltClick");
  EXPECT_EQ(Toast(), Language::GetLang("gem_panel_30")) << "nothing is chosen";

  const std::vector<int> gems = owner.GetUserGemCanSmelt();
  const int best = gems.back();
  ASSERT_EQ(ConfigLoader::Get<ConfGem>().dict.at(best).Level, 1);
  // Cells count from the end of the list: cell 1 is the last but one, which is why second is taken
  // from size() - 2. The bag needs at least two kinds of gems for this.
  page->Show(1);
  const int second = gems[gems.size() - 2], count = owner.UserGems[second];
  // The bar goes up to all gems of this kind, so none may be left after smelting.
  page->object->InChildren<BaseBar>()->SetValue(count);
  int64_t expected = 0;
  // Walks down from the gem to level 1, whose ids lie next to each other, and adds up the cost of
  // each level. Two gems of level 3 with costs of 30, 20 and 10 would give back 2 * 60 = 120.
  for (int level = ConfigLoader::Get<ConfGem>().dict.at(second).Level, part = second; level > 0;
       --level, --part) {
    for (auto [what, amount] : ConfigLoader::Get<ConfGem>().dict.at(part).CostResource)
      expected += count * amount;
  }
  auto* returned = Named(page->object, "GridItemCommon");
  ASSERT_EQ(returned->AllInChildren<ItemCommon>().size(), 2u) << "a resource and an item";
  EXPECT_EQ(returned->InChildren<ItemCommon>()->itemValue, expected);

  // Taken before the taps, so that the gain can be compared with the amount that was shown.
  const int64_t had = owned.GetResourceByType(RewardIds::GEMEXP);
  Taps({"GemPanel/BtnSmelt", "ConfirmPanel/BtnFree"});
  ASSERT_TRUE(Shows([&] { return owner.UserGems[second] == 0; }));
  EXPECT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::GEMEXP) == had + expected; }));
  EXPECT_TRUE(Shows([&] { return returned->AllInChildren<ItemCommon>().empty(); })) << "the choice is gone";

  // The button works as a switch: the first click chooses all gems, the second drops the choice
  // again.
  page->object->Call("BtnAllClick");
  EXPECT_FALSE(returned->AllInChildren<ItemCommon>().empty());
  page->object->Call("BtnAllClick");
  EXPECT_TRUE(returned->AllInChildren<ItemCommon>().empty());
}

TEST_F(GemPanelTest, TheCatalogueUnfoldsItsGroups) {
  SceneObject* panel = Open(0, 0);
  panel->InChildren<BaseTabNew>()->SetTab(2);
  auto* page = panel->InChildren<Catalogue>();
  ASSERT_TRUE(page);
  FrameLoop::Step(0.05f);
  // At the start only the first group is unfolded, so only its icons exist.
  const size_t first = UserEquipment::GetGemByGemGroup(1).size();
  EXPECT_EQ(page->object->AllInChildren<CatalogueIcon>().size(), first);
  // The index counts from 0, so this unfolds group 2. The first group stays open: with 10 and 8
  // gems there would be 18 icons.
  page->Fold(1);
  ASSERT_TRUE(Shows([&] {
    return page->object->AllInChildren<CatalogueIcon>().size() ==
           first + UserEquipment::GetGemByGemGroup(2).size();
  }));
  // The icons stand in the order of the groups, so the last one belongs to the last gem of group
  // 2.
  page->object->AllInChildren<CatalogueIcon>().back()->object->Call("Click");
  EXPECT_EQ(page->Selected(), UserEquipment::GetGemByGemGroup(2).back());
}

}  // namespace
