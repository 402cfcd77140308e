/*
 * Lists the statue slots, each with its building and the level that it needs, and opens the slot
 * that is clicked. OnShow empties the grid and builds it anew, so the levels are those at the time
 * of opening.
 */
#include "features/statues/StatueBuildingPanel.h"

#include "city/CityManager.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/hero/GeneralSkinBuffPanel.h"
#include "features/statues/StatueMainPanel.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(StatueBuildingPanel)
REGISTER_COMPONENT(StatueBuildingItem)

void StatueBuildingPanel::OnShow(const Args&) {
  Title1->InitTitle("", Language::GetLang("statue_text_5"), [this] { CloseSelfAndParents(); });
  grid->Clear();
  for (const StatueManager::Slot* slot : StatueManager::Slots()) {
    grid->AddItem<StatueBuildingItem>(false)->InitData(*slot);
  }
  ShowFromStart(*grid);
}

void StatueBuildingPanel::BtnBuffClick() {
  GeneralSkinBuffPanel::OpenUI(Language::GetLang("statue_text_8"), Language::GetLang("statue_text_9"),
                               {BuffDef::OriginType::STATUE});
}

void StatueBuildingPanel::StatueTips() {
  ConfirmPanel::OpenConfirmPanel(nullptr, Language::GetLang("statue_text_10"),
                                 Language::GetLang("statue_text_11"));
}

void StatueBuildingItem::InitData(const StatueManager::Slot& slot) {
  // Only the address is kept, and ItemClick reads the Id through it later, so the slot must
  // outlive the item.
  buildingItem = &slot;
  if (auto* row = CityManager::GetBuildDataByType(slot.BuildingType)) {
    buildingName->SetText(Language::GetLang(row->Name));
  }
  // The Id of a slot is also the building level that it needs: slot 5 is reached at level 5 and
  // above, and the text below shows the same number.
  const bool isReached = CityManager::instance().GetBuildingLevel(slot.BuildingType) >= slot.Id;
  needLevel->SetText(
      Text::Format(Language::GetLang(isReached ? "statue_text_7" : "statue_needs_level"), slot.Id));
  iconGray->SetSprite(StatueManager::GetStatueIconByType(StatueManager::TypeOf(slot)));
  statueName->SetText(Language::GetLang("statue_text_6"));
}

void StatueBuildingItem::ItemClick() {
  UIManager::Open(StatueSlots{.slot = buildingItem->Id});
}
