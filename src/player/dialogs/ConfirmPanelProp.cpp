#include "player/dialogs/ConfirmPanelProp.h"

#include "core/MsgDef.h"
#include "net/Ask.h"
#include "player/UserResource.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ConfirmPanelProp)

void ConfirmPanelProp::OpenConfirmPanelProp(Action action, const std::string& title, const std::string& des,
                                            int costNum, const ConfItem::Item& item,
                                            const pb::WorldMarchResp& res) {
  UIManager::instance().OpenUI(UIConst::confirmPanelProp,
                               {std::move(action), title, des, costNum, &item, res.marchid()});
}

void ConfirmPanelProp::OnShow(const Args& args) {
  confirmAction = args[0].Or(Action());
  Ask(args[1].ToText(), Markup(args[2].ToText()));
  int64_t needed = args[3].ToInt();
  CostLabel->SetText(std::to_string(needed));
  auto* item = args[4].Or<const ConfItem::Item*>(nullptr);
  if (item) CostIcon->SetSprite(std::string(item->Icon));
  marchId = args[5].ToInt();
  bool isOwned = item && UserResource::instance().GetItemAmout(item->Id) >= needed;
  BtnUse->SetActive(isOwned);
  BtnCostGlod->SetActive(!isOwned);
  PriceLabel->SetText(std::to_string(item ? item->Price : 0));
}

void ConfirmPanelProp::OnEnable() {
  QuestionPanel::OnEnable();
  for (auto event : {MsgDef::MSG_SERVER_PUSH_MARCH, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH}) {
    Listen(event, &ConfirmPanelProp::OnMarch);
  }
}

void ConfirmPanelProp::OnDisable() {
  for (auto event : {MsgDef::MSG_SERVER_PUSH_MARCH, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH}) {
    Unlisten(std::string(event), &ConfirmPanelProp::OnMarch);
  }
}

void ConfirmPanelProp::OnMarch(const Message& message) {
  auto* march = message.data.As<pb::WorldMarchResp>();
  if (march && march->marchid() == marchId && march->marchstate() != pb::WorldMarchResp::MARCHING)
    CloseSelf();
}
