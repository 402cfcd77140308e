/*
 * Checks a typed name and has it paid for before the derived panel's Rename gets it. Begin must
 * run first: it sets the old name, the price and whether an item pays, all of which BtnClick
 * relies on.
 */
#include "player/dialogs/RenamePanel.h"

#include "core/text/NumberUtils.h"
#include "engine/text/Text.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(RenamePanel)

void RenamePanel::Begin(int itemId, const std::string& text, const std::string& name) {
  item = itemId;
  oldName = name;
  Input->SetText(text);
  isItem = UserResource::instance().GetItemAmout(item) > 0;
  auto* row = UserResource::GetItemData(item);
  price = row ? row->Price : 0;
  BtnItem->SetActive(isItem);
  BtnGold->SetActive(!isItem);
  LabGold->SetText(NumberUtils::GetNumberFormatComma(price));
  // IsOptional lets a panel do without these two, so they can be null.
  if (LabItem) LabItem->SetText("1");
  if (ItemCommon) ItemCommon->InitItem(item, -1);
}

void RenamePanel::BtnClick() {
  const std::string& name = Input->Text();
  const int length = Text::Length(name);
  // The first fault found is the one told. Unless Longest is overridden, 3 to 12 characters pass.
  const char* fault = !oldName.empty() && name == oldName              ? "general_panel_28"
                      : length < kShortest || length > Longest()       ? "general_panel_25"
                      : name.starts_with(' ') || name.ends_with(' ')   ? "general_panel_26"
                      : name.find_first_of("/\\") != std::string::npos ? "general_panel_27"
                                                                       : nullptr;
  if (fault) return UIManager::Tell(fault);
  // What is typed counts once the price has been agreed to.
  auto rename = [panel = Ref<RenamePanel>(this)] {
    // Does nothing if the panel has closed meanwhile. The flag tells how it was paid for, as
    // decided in Begin.
    if (panel) panel->Rename(panel->Input->Text(), !panel->isItem);
  };
  if (!isItem) return GoldPrices::SpendGold(rename, price);
  const sintint cost{{item, 1}};
  GoldPrices::SpendResourceAndItem(rename, nullptr, &cost);
}
