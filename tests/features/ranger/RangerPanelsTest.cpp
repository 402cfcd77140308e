// The ranger's panels, with the game's own tables and layouts.
#include <gtest/gtest.h>

#include "core/MsgDef.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "features/ranger/RangerMainPanel.h"
#include "features/ranger/RangerManager.h"
#include "features/ranger/RangerOriginPanel.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/UserResource.h"
#include "proto/RangerMsg.pb.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "tests/data/TableFixture.h"
#include "ui/UIManager.h"

namespace {

// Bread and feast give experience for levels; the badge is what a star costs.
constexpr int kBread = 1043201, kFeast = 1043202, kBadge = 1043231;

// Plays without a server: the tests themselves hand the answers to the dispatcher, so nothing
// changes between two steps unless a test sends it.
class RangerPanelsTest : public testing::Test {
 protected:
  RangerPanelsTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadGameTables();
    UseLanguage(LanguageType::EN);
    ui.CreateBaseUI();
    RangerManager::instance();
    UserResource::instance();
    // The managers get a frame to start in, so that they hear the messages the tests send.
    Frames(1);
  }
  ~RangerPanelsTest() override {
    ui.CleartAllUI();
    Frames(1);
  }

  // A frame lasts 0.05 seconds, so 20 of them make a second. The test of holding counts on that.
  static void Frames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.05f);
  }
  // The message goes through its serialized form and the dispatcher like one from the net, and a
  // frame passes before the test looks at the result.
  static void Receive(int opcode, const google::protobuf::Message& message) {
    GameBase::Packet packet;
    packet.PacketCmdID = static_cast<int16_t>(opcode);
    packet.data = GameBase::Bytes(message.SerializeAsString());
    Dispatcher::Send(Packet(opcode), packet);
    Frames(1);
  }
  // Tells of one item only. Others keep their counts, so several calls add up to a bag.
  static void Own(int item, int count) {
    pb::UserItemList items;
    items.add_itemlist()->set_itemid(item);
    items.mutable_itemlist(0)->set_itemcount(count);
    Receive(ProtoDef::PUSH_USERITEMS_MSG, items);
  }
  static pb::RangerBaseInfo Ranger(int level, int star, int64_t exp = 0) {
    pb::RangerBaseInfo ranger;
    ranger.set_levelmodelid(level);
    ranger.set_starlevelmodelid(star);
    ranger.set_currexp(exp);
    return ranger;
  }
  template<class Page>
  Page* Open() {
    ui.OpenUI(UIConst::RangerMainPanel);
    Frames(10);
    // The page may still be hidden behind another one, so inactive objects are searched too; the
    // tests show it afterwards.
    return ui.GetUI(UIConst::RangerMainPanel)->object->InChildren<Page>(true);
  }
  template<class T>
  static T* Named(Component* page, std::string_view name) {
    for (T* found : page->object->AllInChildren<T>(true)) {
      if (found->Name() == name) return found;
    }
    return nullptr;
  }
  // Gives the first label in the named widget. If the widget or label is missing, the text says
  // so, and the comparison fails with a readable reason instead of a crash.
  static std::string TextOf(Component* page, std::string_view name) {
    auto* found = Named<Widget>(page, name);
    auto* label = found ? found->object->InChildren<Label>(true) : nullptr;
    return label ? label->Text() : "nothing is named " + std::string(name);
  }

  UIManager& ui = UIManager::instance();
};

TEST_F(RangerPanelsTest, AStarTakesItsMaterialAndALevel) {
  Receive(ProtoDef::RANGER_GET_MAIN_INFO, Ranger(6, 2));
  Own(kBadge, 1234);
  auto* page = Open<RangerMainPanelPanel2>();
  RangerMainPanel::instance->ShowPanel2();
  Frames(10);
  auto* upgrade = Named<Button>(page, "BtnUpgrade");
  ASSERT_TRUE(upgrade);
  // There are plenty of badges, 1234 for 20, so it is the level alone, 6 instead of 10, that keeps
  // the button from use.
  EXPECT_EQ(TextOf(page, "LabCost"), "1,234/20");
  EXPECT_EQ(TextOf(page, "LabLimit"), "Needs ranger level 10");
  EXPECT_FALSE(upgrade->IsUsable());

  Receive(ProtoDef::RANGER_STAR_UPGRADE, Ranger(10, 2));
  // The page is filled anew by hand after a star message. A change in the items, as below, reaches
  // it by itself.
  page->Init();
  EXPECT_TRUE(upgrade->IsUsable());
  Own(kBadge, 19);
  EXPECT_FALSE(upgrade->IsUsable()) << "too few badges";

  Receive(ProtoDef::RANGER_STAR_UPGRADE, Ranger(30, 5));
  page->Init();
  // No further star follows the fifth, so there is no price and the button stays unusable,
  // whatever the level.
  EXPECT_EQ(TextOf(page, "LabCost"), "19/∞");
  EXPECT_FALSE(upgrade->IsUsable());
}

TEST_F(RangerPanelsTest, AnItemIsUsedFasterTheLongerItIsHeld) {
  Receive(ProtoDef::RANGER_GET_MAIN_INFO, Ranger(1, 1, 50));
  Own(kBread, 4);
  Own(kFeast, 0);
  auto* page = Open<RangerMainPanelPanel3>();
  RangerMainPanel::instance->ShowPanel3();
  Frames(10);
  auto cells = page->object->AllInChildren<RangerMainPanelPanel3Item>();
  ASSERT_EQ(cells.size(), 2u);
  auto* touch = cells[0]->Get<Collider>();
  // The first 100 of experience at once, the next ones after 0.45 and 0.4 seconds.
  touch->onPress(touch, touch);
  Frames(2);
  // 50 and 100 make 150. Level 1 takes 100, which leaves 50 of the 120 for level 2.
  EXPECT_EQ(TextOf(page, "SliderExp"), "50 / 120");
  EXPECT_EQ(TextOf(page, "LabLevel"), "2");
  Frames(9);
  // Eleven frames, 0.55 seconds, are past the first wait of 0.45. The second bread brings 250 in
  // all; less 100 and 120, that leaves 30 of 140.
  EXPECT_EQ(TextOf(page, "SliderExp"), "30 / 140");
  // The answer sets the base from 50 to 60, while what the hold has used so far is still added on
  // top. With the third bread that makes 360, which is exactly 100, 120 and 140, so level 4 begins
  // at 0.
  Receive(ProtoDef::RANGER_LEVEL_UPGRADE, Ranger(1, 1, 60));
  Frames(8);
  EXPECT_EQ(TextOf(page, "SliderExp"), "0 / 170") << "an answer in between doesn't end it";
  touch->onCancel(touch, touch);
  Frames(1);
  // Cancelling drops the 300 that were only shown, and the server's 60 at level 1 are back.
  EXPECT_EQ(TextOf(page, "SliderExp"), "60 / 100") << "the touch was taken away, so nothing is used";

  // Press, release and click come in the order of a real touch, as the cell acts on more than the
  // click.
  auto tap = [](Collider* cell) {
    cell->onPress(cell, cell);
    cell->onRelease(cell, cell);
    cell->onClick(cell, cell);
    Frames(3);
  };
  Own(kBread, 1);
  // One bread is left, so the tap uses it. The count of 0 comes only afterwards and must not make
  // that same tap ask for more.
  tap(touch);
  Own(kBread, 0);
  EXPECT_FALSE(ui.Opening(UIConst::RangerOriginPanel)) << "it used the last one up";
  // There was no feast from the start, so this tap opens the panel of sources.
  tap(cells[1]->Get<Collider>());
  ASSERT_TRUE(ui.Opening(UIConst::RangerOriginPanel)) << "tells where there are more";
  EXPECT_EQ(ui.GetUI(UIConst::RangerOriginPanel)->object->AllInChildren<RangerOriginPanelItem>().size(), 4u);
}

}  // namespace
