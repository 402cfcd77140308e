/*
 * Lets the player choose how many items to use and hands the number to the caller. Show keeps the
 * request, since the bar's callback, Max and Use read it later.
 */
#include "player/dialogs/ConfirmUseItemToResPanel.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/UserItem.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ConfirmUseItemToResPanel)

void ConfirmUseItemToResPanel::Show(const ItemsToUse& wanted) {
  shown = wanted;
  basePopup->SetTitle(shown.title);
  baseBar->Init(1, shown.most, shown.chosen, [this](int64_t value) { SelItemNum(value); });
}

void ConfirmUseItemToResPanel::SelItemNum(int64_t value) {
  // Made just for its texts: it carries the chosen count, so the tips describe what that many
  // items give.
  UserItem item{shown.item, static_cast<int>(value)};
  label_des->SetText(Concat(Text::Format(Language::GetLang("resourceShop_tips_3"), item.GetItemName(), value),
                            "\n", item.GetItemUseFutureTips(item.ItemAmout)));
}

void ConfirmUseItemToResPanel::Max() {
  baseBar->SetValue(shown.most);
}

void ConfirmUseItemToResPanel::Use() {
  if (shown.use) shown.use(static_cast<int>(baseBar->GetValue()));
  CloseSelf();
}
