#include "features/alliance/store/AlliancePurchaseLoglPanel.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/UserResource.h"

REGISTER_COMPONENT(AlliancePurchaseLogItem)
REGISTER_COMPONENT(AlliancePurchaseLoglPanel)

void AlliancePurchaseLogItem::Show(const AlliancePurchaseLogItemData& data) {
  LabTime->SetText(TimeUtils::GetTimeSecondsDes(data.log.time()));
  LabContent->SetText(
      Text::Format(Language::GetLang(data.Type == 1 ? "AllianceStorePanel_2" : "AllianceStorePanel_3"),
                   data.log.name(), UserResource::GetCommonItemName(data.log.itemid()), data.log.num()));
}

void AlliancePurchaseLoglPanel::OnShow(const Args& args) {
  const auto type = static_cast<int>(args[0].ToInt());
  auto* reply = args[1].As<std::shared_ptr<pb::GetAllianceShopLogResp>>();
  loopData.clear();
  if (reply) {
    for (const pb::AllianceShopLog& log : (*reply)->shoplog()) loopData.push_back({type, log});
  }
  std::ranges::stable_sort(loopData, std::greater(), [](const auto& data) { return data.log.time(); });
  basePopup->InitPopup(
      Language::GetLang(type == 1 ? "alliance_label_purchase_log" : "alliance_store_panel_1"),
      [this] { CloseSelf(); });
  LoopGrid->ResetToBegin();
  LabNo->SetActive(loopData.empty());
}
