/*
 * Fills the inherited rename dialog with the ranger's names and hands the chosen name to
 * RangerManager. Once the request is granted, the manager stores the name and sends
 * MSG_RANGER_NAME_UPDATE, which leads back to OnName here.
 */
#include "features/ranger/RangerChangeNamePanel.h"

#include "core/MsgDef.h"
#include "features/ranger/RangerManager.h"
#include "proto/RangerMsg.pb.h"

REGISTER_COMPONENT(RangerChangeNamePanel)

void RangerChangeNamePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_RANGER_NAME_UPDATE}, &RangerChangeNamePanel::OnName);
}

void RangerChangeNamePanel::OnName() {
  Follow(RangerManager::instance().RangerBaseInfo().name());
}

void RangerChangeNamePanel::OnShow(const Args&) {
  const RangerManager& ranger = RangerManager::instance();
  // The first name is the one to display, which falls back to a default text while the stored one
  // is empty; the second is the stored one as it is.
  Begin(ITEM_ID, ranger.GetRangerName(), ranger.RangerBaseInfo().name());
}

void RangerChangeNamePanel::Rename(const std::string& name, bool isForGold) {
  RangerManager::instance().RangerChangeNameRequest(name, ITEM_ID, isForGold, {});
}
