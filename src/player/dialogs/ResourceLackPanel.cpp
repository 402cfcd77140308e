#include "player/dialogs/ResourceLackPanel.h"

#include "core/text/NumberUtils.h"
#include "engine/widgets/ScrollView.h"
#include "player/UserResource.h"

REGISTER_COMPONENT(ResourceLackItem)
REGISTER_COMPONENT(ResourceLackPanel)

void ResourceLackItem::Init(int id, int64_t count) {
  ItemCommonNode->InitItem(id, -1);
  LabCount->SetText(NumberUtils::GetNumberFormatComma(count));
}

void ResourceLackPanel::OnShow(const Args& args) {
  action = args[0].Or(Action());
  resData = args[1].Or(sintlong());
  itemData = args[2].Or(sintint());
  costGold = args[3].ToInt();
  Grid->Clear();
  for (auto& [id, count] : resData) Grid->AddItem<ResourceLackItem>()->Init(id, count);
  for (auto [id, count] : itemData) {
    if (RewardIds::GetRewardTypeByID(id) == RewardIds::RewardType::ITEM) {
      Grid->AddItem<ResourceLackItem>()->Init(id, count);
    }
  }
  if (auto* view = Grid->object->InParents<ScrollView>()) view->ResetPosition();
  LabGold->SetText(NumberUtils::GetNumberFormatComma(costGold));
}

// Without the gold, or when the player changes his mind, nothing is bought and the dialog stays.
void ResourceLackPanel::BtnGoldClick() {
  UserResource::SpendGold(
      [panel = Ref<ResourceLackPanel>(this), resources = resData, items = itemData, then = action] {
        UserResource::instance().ResourceBuyRequest(resources, items);
        if (then) then();
        if (panel) panel->CloseSelf();
      },
      costGold);
}
