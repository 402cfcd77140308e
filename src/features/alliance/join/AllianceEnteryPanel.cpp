/*
 * Shows a fixed flag and offers two ways on: founding closes this panel before the creation form
 * opens, while joining only asks the manager for the list of alliances.
 */
#include "features/alliance/join/AllianceEnteryPanel.h"

#include "features/alliance/NewAllianceManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceEnteryPanel)

void AllianceEnteryPanel::OnShow(const Args&) {
  flag->SetData("0|3|3|1", true);
}

void AllianceEnteryPanel::OnCreateButtonClick() {
  CloseSelf();
  UIManager::instance().OpenUI(UIConst::AllianceCreationPanel);
}

void AllianceEnteryPanel::OnJoinButtonClick() {
  NewAllianceManager::instance().GetAllianceJoinListRequest();
}
