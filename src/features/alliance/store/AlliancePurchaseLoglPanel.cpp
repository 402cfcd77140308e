/*
 * Turns a shop log reply into a list of text lines, newest first. Each entry carries isStock,
 * because its wording, like the panel's title, differs between purchases and additions to the
 * stock.
 */
#include "features/alliance/store/AlliancePurchaseLoglPanel.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(AlliancePurchaseLogItem)
REGISTER_COMPONENT(AlliancePurchaseLoglPanel)

void AlliancePurchaseLogItem::Show(const AlliancePurchaseLogItemData& data) {
  LabTime->SetText(TimeUtils::GetTimeSecondsDes(data.log.time()));
  LabContent->SetText(
      Text::Format(Language::GetLang(data.isStock ? "AllianceStorePanel_3" : "AllianceStorePanel_2"),
                   data.log.name(), RewardIds::GetCommonItemName(data.log.itemid()), data.log.num()));
}

void AlliancePurchaseLoglPanel::Show(const AllianceShopLog& shown) {
  loopData.clear();
  for (const pb::AllianceShopLog& log : shown.reply->shoplog()) loopData.push_back({shown.isStock, log});
  // Entries with the same time keep the order in which the reply gave them.
  std::ranges::stable_sort(loopData, std::greater(), [](const auto& data) { return data.log.time(); });
  basePopup->SetTitle(
      Language::GetLang(shown.isStock ? "alliance_store_panel_1" : "alliance_label_purchase_log"));
  // The grid draws from loopData, so it is reset after the list has been filled and sorted.
  LoopGrid->ResetToBegin();
  LabNo->SetActive(loopData.empty());
}
