/*
 * Lists what an action lacks and buys it all for gold. Show keeps the request and fills the grid,
 * first with resources and then with items. BtnGoldClick leaves the payment to SpendGold, whose
 * callback orders the goods, runs the action and closes the panel.
 */
#include "player/dialogs/ResourceLackPanel.h"

#include "core/text/NumberUtils.h"
#include "data/RewardIds.h"
#include "engine/widgets/ScrollView.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"

REGISTER_COMPONENT(ResourceLackItem)
REGISTER_COMPONENT(ResourceLackPanel)

void ResourceLackItem::Init(int id, int64_t count) {
  ItemCommonNode->InitItem(id, -1);
  LabCount->SetText(NumberUtils::GetNumberFormatComma(count));
}

void ResourceLackPanel::Show(const LackForAction& lack) {
  shown = lack;
  Grid->Clear();
  for (auto& [id, count] : shown.resources) Grid->AddItem<ResourceLackItem>()->Init(id, count);
  for (auto [id, count] : shown.items) {
    // Entries of other types get no row, but the purchase below is given the whole map.
    if (RewardIds::GetRewardTypeByID(id) == RewardIds::RewardType::ITEM) {
      Grid->AddItem<ResourceLackItem>()->Init(id, count);
    }
  }
  if (auto* view = Grid->object->InParents<ScrollView>()) view->ResetPosition();
  LabGold->SetText(NumberUtils::GetNumberFormatComma(shown.gold));
}

// Without the gold, or when the player changes his mind, nothing is bought and the dialog stays.
void ResourceLackPanel::BtnGoldClick() {
  // The callback has its own copy of the request, so purchase and action still work if the panel
  // is gone by then. The purchase is requested first, as the action needs what it brings.
  GoldPrices::SpendGold(
      [panel = Ref<ResourceLackPanel>(this), lack = shown] {
        UserResource::instance().ResourceBuyRequest(lack.resources, lack.items);
        if (lack.action) lack.action();
        if (panel) panel->CloseSelf();
      },
      shown.gold);
}
