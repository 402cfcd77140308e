/*
 * Shows a row for each well and turns taps into wishes. The panel fills all the rows when it is
 * shown and again when the day's counts change. Each row keeps the lock, the free wishes and the
 * cost from its last refresh, and its taps act on these, so they match what the player sees.
 */
#include "features/minigames/well/WishingWellPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/minigames/well/WishingWellManager.h"
#include "player/GoldPrices.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(WishingWellPanelItem)
REGISTER_COMPONENT(WishingWellPanel)

using Well = WishingWellManager;

void WishingWellPanelItem::Init(int wellId) {
  id = wellId;
  RefreshUI();
}

void WishingWellPanelItem::RefreshUI() {
  unLock = Well::IsItemUnLock(id);
  haveFreeCount = Well::GetFreeCount() > 0;
  const int resource = Well::GetResourceType(id);
  Icon->SetSprite(RewardIds::GetResourceIconByType(resource));
  Icon->SetGrey(!unLock);
  LabName->SetText(RewardIds::GetCommonItemName(resource));
  LabReward->SetText(unLock ? Concat('+', NumberUtils::GetNumberFormatComma(Well::GetReward(id))) : "");
  Lock->SetActive(!unLock);
  const std::vector<int> levels = Parameters::Ints("ResUnlock");
  // Levels are listed by well from place 0, so well 2 reads levels[1]. A well beyond the list has
  // no text.
  const bool isTold = id <= std::ssize(levels);
  LabLock->SetText(isTold ? Text::Format(Language::GetLang("buildingList_tip_1"), levels[id - 1]) : "");
  BtnFree->SetActive(unLock && haveFreeCount);
  BtnUseGold->SetActive(unLock && !haveFreeCount);
  cost = Well::GetCost(id);
  LabCost->SetText(NumberUtils::GetNumberFormatComma(cost));
}

// A locked well only tells the text of its lock label. The wish holds the well's number rather
// than the row, so it can run later without it.
void WishingWellPanelItem::ItemClick() {
  if (!unLock) return UIManager::ShowLog(LabLock->Text());
  auto wish = [well = id] { Well::instance().Request(well); };
  haveFreeCount ? wish() : GoldPrices::SpendGold(wish, cost);
}

void WishingWellPanelItem::CardClick() {
  if (!unLock) return ItemClick();
  if (!haveFreeCount) return;
  // Goes through the button's own handler, which leads to the same wish as a tap there.
  auto* button = BtnFree->Get<Collider>();
  button->onClick(button, button);
}

void WishingWellPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_DAY_COUNT_UPDATE}, &WishingWellPanel::RefreshCount);
}

void WishingWellPanel::OnShow(const Args&) {
  RefreshCount();
}

void WishingWellPanel::RefreshCount() {
  LabCount->SetText(Text::Format(Language::GetLang("wishing_panel_3"), Well::GetFreeCount()));
  // Wells count from 1, so the first row is well 1.
  for (int i = 0; i < std::ssize(items); ++i) items[i]->Init(i + 1);
}

void WishingWellPanel::BtnInfoClick() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang("2011300"), Language::GetLang("wishing_panel_4"));
}
