/*
 * Compares a price in energy with what the player has, colours the price accordingly, and offers
 * the shop when it is too high.
 */
#include "world/panels/HuntingEnergy.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/shop/QuickShopPanel.h"
#include "player/UserEnergy.h"
#include "ui/dialogs/ConfirmPanel.h"

void HuntingEnergy::Show(Label& label, float cost) {
  label.SetText(Text::Number(cost));
  label.SetColor(HasEnough(cost) ? Theme::kText : Theme::kWarning);
}

bool HuntingEnergy::HasEnough(float cost) {
  // Having exactly the price is enough.
  return cost <= static_cast<float>(UserEnergy::instance().CurPveEnergy());
}

// Returns true at once, without waiting for the answer to the dialog, so the caller must give up
// its action then.
bool HuntingEnergy::IsShort(float cost, std::function<void()> onLeave) {
  if (HasEnough(cost)) return false;
  // The action is moved into the callback, since the dialog outlives this call; it runs after the
  // shop has been asked to open.
  auto shop = [onLeave = std::move(onLeave)] {
    QuickShop::OpenForLord(QuickShop::PLAYERENERGY);
    if (onLeave) onLeave();
  };
  ConfirmPanel::OpenConfirmPanel(shop, Language::GetLang("corfirm_1"), Language::GetLang("monster_des2"),
                                 Language::GetLang("monster_goto_shop_btn"));
  return true;
}
