#include "features/ranger/RangerChangeNamePanel.h"

#include "core/text/NumberUtils.h"
#include "engine/text/Text.h"
#include "features/ranger/RangerManager.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "proto/RangerMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(RangerChangeNamePanel)

void RangerChangeNamePanel::OnShow(const Args&) {
  Input->SetText(RangerManager::instance().GetRangerName());
  isItem = UserResource::instance().GetItemAmout(ITEM_ID) > 0;
  auto* item = UserResource::GetItemData(ITEM_ID);
  price = item ? item->Price : 0;
  BtnItem->SetActive(isItem);
  BtnGold->SetActive(!isItem);
  LabItem->SetText("1");
  ItemCommon->InitItem(ITEM_ID, -1);
  LabGold->SetText(NumberUtils::GetNumberFormatComma(price));
}

void RangerChangeNamePanel::BtnClick() {
  constexpr int kShortest = 3, kLongest = 14;
  const std::string& name = Input->Text();
  const int length = Text::Length(name);
  const char* fault = length < kShortest || length > kLongest                     ? "general_panel_25"
                      : name.starts_with(' ') || name.ends_with(' ')              ? "general_panel_26"
                      : name.find_first_of("/\\") != std::string::npos            ? "general_panel_27"
                      : name == RangerManager::instance().RangerBaseInfo().name() ? "general_panel_28"
                                                                                  : nullptr;
  if (fault) return UIManager::Tell(fault);
  auto rename = [panel = Ref<RangerChangeNamePanel>(this)] {
    if (panel) panel->Rename();
  };
  if (!isItem) return GoldPrices::SpendGold(rename, price);
  const sintint cost{{ITEM_ID, 1}};
  GoldPrices::SpendResourceAndItem(rename, nullptr, &cost);
}

void RangerChangeNamePanel::Rename() {
  RangerManager::instance().RangerChangeNameRequest(Input->Text(), ITEM_ID, !isItem,
                                                    [panel = Ref<RangerChangeNamePanel>(this)] {
                                                      if (panel) panel->CloseSelf();
                                                    });
}
