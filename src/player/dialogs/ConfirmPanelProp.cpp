/*
 * Asks whether to spend an item on a march and offers gold if the player has too few. Show stores
 * the action and the id of the march; OnMarch compares that id with each march the server reports
 * and closes the dialog once this one is no longer marching.
 */
#include "player/dialogs/ConfirmPanelProp.h"

#include "core/MsgDef.h"
#include "engine/text/Text.h"
#include "net/Ask.h"
#include "player/UserResource.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(ConfirmPanelProp)

void ConfirmPanelProp::Show(const MarchItemToSpend& cost) {
  confirmAction = cost.action;
  Ask(cost.title, Markup(cost.message));
  CostLabel->SetText(Text::Grouped(cost.count));
  auto* item = UserResource::GetItemData(cost.item);
  if (item) CostIcon->SetSprite(std::string(item->Icon));
  marchId = cost.marchId;
  // Too few counts as none: with 2 of 3 the gold button appears. So it does for an item that isn't
  // in the table, with a price of 0.
  bool isOwned = item && UserResource::instance().GetItemAmout(item->Id) >= cost.count;
  BtnUse->SetActive(isOwned);
  BtnCostGlod->SetActive(!isOwned);
  PriceLabel->SetText(Text::Grouped(item ? item->Price : 0));
}

void ConfirmPanelProp::OnCreate() {
  for (auto event : {MsgDef::MSG_SERVER_PUSH_MARCH, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH}) {
    WhileShown::Listen(this, event, &ConfirmPanelProp::OnMarch);
  }
}

void ConfirmPanelProp::OnMarch(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_MARCH.In(message);
  if (march && march->marchid() == marchId && march->marchstate() != pb::WorldMarchResp::MARCHING)
    CloseSelf();
}
