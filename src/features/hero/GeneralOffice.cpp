/*
 * Shows the icon of a lord's office and, on a tap, opens the panel about that office with the lord
 * last given.
 */
#include "features/hero/GeneralOffice.h"

#include "data/ConfigLoader.h"
#include "data/tables/EventWarTables.h"
#include "features/throne/hall/KingBattleOfficialInfoPanel.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GeneralOffice)

void GeneralOffice::Show(int office, const pb::SimpleUserProfileResp& holder) {
  auto* row = ConfigLoader::Row<ConfEventKingBattleOfficial>(office);
  SetActive(row != nullptr);
  if (!row) return;
  IconMyOfficial->SetSprite(std::string(row->Icon));
  // Kept for the tap; an unknown office returns before this.
  shown = office;
  lord = holder;
}

void GeneralOffice::BtnMyOfficialClick() {
  UIManager::Open(KingdomOffice{.id = shown, .holder = lord});
}
