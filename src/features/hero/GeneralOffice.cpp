#include "features/hero/GeneralOffice.h"

#include "data/ConfigLoader.h"
#include "data/tables/EventWarTables.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GeneralOffice)

void GeneralOffice::Show(int office, const pb::SimpleUserProfileResp& holder) {
  auto* row = ConfigLoader::Row<ConfEventKingBattleOfficial>(office);
  SetActive(row != nullptr);
  if (!row) return;
  IconMyOfficial->SetSprite(std::string(row->Icon));
  Get<Button>()->SetUsable(UIManager::HasPanel(UIConst::KingBattleOfficialInfoPanel));
  shown = {office, holder};
}

void GeneralOffice::BtnMyOfficialClick() {
  UIManager::instance().OpenUI(UIConst::KingBattleOfficialInfoPanel, shown);
}
