// The panels about statues, with the game's own tables and layouts.
#include <gtest/gtest.h>

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "features/statues/StatueBuildingPanel.h"
#include "features/statues/StatueMainPanel.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "tests/data/TableFixture.h"
#include "ui/UIManager.h"

namespace {

// Runs the real panels without a server. The tables, layouts and language are loaded before the UI
// is created, since the panels take their contents from them.
class StatuePanelsTest : public testing::Test {
 protected:
  StatuePanelsTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadGameTables();
    UseLanguage(LanguageType::EN);
    ui.CreateBaseUI();
    Frames(1);
  }
  // The UI manager outlives each test, so panels are cleared here, with one more frame to finish
  // the work.
  ~StatuePanelsTest() override {
    ui.CleartAllUI();
    Frames(1);
  }

  // Each frame lasts 0.05 seconds, so the 30 frames in Open give a panel 1.5 seconds to settle.
  static void Frames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.05f);
  }
  SceneObject* Open(int slot, StatueSlots::Page page = StatueSlots::Slots) {
    UIManager::Open(StatueSlots{page, slot});
    Frames(30);
    return ui.GetUI(UIConst::StatueMainPanel)->object;
  }
  // Takes the first match. A miss is recorded as a failure and gives null without stopping the
  // test; TextOf turns that into an empty text.
  template<class T>
  static T* Named(SceneObject* below, std::string_view name) {
    for (T* found : below->AllInChildren<T>()) {
      if (found->Name() == name) return found;
    }
    ADD_FAILURE() << "nothing shown is named " << name;
    return nullptr;
  }
  static std::string TextOf(SceneObject* below, std::string_view name) {
    auto* label = Named<Label>(below, name);
    return label ? label->Text() : "";
  }

  UIManager& ui = UIManager::instance();
};

TEST_F(StatuePanelsTest, TheChosenSlotStandsFirstAndTheFirstOfAKindChosenByHand) {
  const auto slots = StatueManager::Slots(3);
  // The test uses slots[2] and slots[3], so there must be at least four.
  ASSERT_GT(slots.size(), 3u);
  SceneObject* panel = Open(slots[2]->Id);
  auto toggles = panel->AllInChildren<Toggle>();
  ASSERT_GE(toggles.size(), 4u);
  // Toggles count from 0 and kinds from 1: kind 3 has toggles[2], and toggles[0] below stands for
  // kind 1.
  EXPECT_TRUE(toggles[2]->Value());
  auto nameOf = [](const StatueManager::Slot& slot) {
    return Language::GetLang(CityManager::GetBuildDataByType(slot.BuildingType)->Name);
  };
  EXPECT_EQ(TextOf(panel, "buildingName"), nameOf(*slots[2]));
  EXPECT_EQ(panel->AllInChildren<StatueSelectBuilding>().size(), slots.size());

  // The list starts at the chosen slots[2] and goes on from there, so its second entry is slots[3]
  // and not slots[0].
  panel->AllInChildren<StatueSelectBuilding>()[1]->StatueClick();
  EXPECT_EQ(TextOf(panel, "buildingName"), nameOf(*slots[3]));

  toggles[0]->SetValue(true);
  EXPECT_EQ(TextOf(panel, "buildingName"), nameOf(*StatueManager::Slots(1)[0]));
}

TEST_F(StatuePanelsTest, ADrawingShowsItsOwnCostAndAStatueThatOfItsNextLevel) {
  SceneObject* panel = Open(StatueManager::Slots(1)[0]->Id);
  auto* detail = panel->InChildren<StatueItemDetail>();
  ASSERT_TRUE(detail);
  const int id = NumberList(StatueManager::Slots(1)[0]->WallDecorGroup)[0];
  EXPECT_TRUE(Named<Button>(detail->object, "BtnActive"));
  int marked = 0;
  // Not each cell holds an icon, so those without one are passed over. Exactly one of the others
  // may be marked as selected.
  for (auto* cell : panel->AllInChildren<StatueBuildingPart>()) {
    auto* icon = cell->object->InChildren<ItemCommon>();
    if (icon && icon->object->Descendant("SelImg")->IsActive()) ++marked;
  }
  EXPECT_EQ(marked, 1);

  // Follows the ids upwards until one is missing. With ids 5, 6 and 7 but no 8 it stops at 7,
  // which therefore has no next level.
  int last = id;
  while (ConfigLoader::Get<ConfWallDecor>().dict.contains(last + 1)) ++last;
  // Sends the selection directly as a message, so levels can be shown that the player doesn't own.
  MsgDef::MSG_STATUE_MAIN_PANEL1_STATUE_SELECT.Send(id);
  EXPECT_TRUE(Named<Button>(detail->object, "BtnUpgrate")->IsUsable());
  MsgDef::MSG_STATUE_MAIN_PANEL1_STATUE_SELECT.Send(last);
  EXPECT_FALSE(Named<Button>(detail->object, "BtnUpgrate")->IsUsable()) << "there is no next level";
}

}  // namespace
