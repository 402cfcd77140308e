#include "player/rewards/GetRewardPanelItem.h"

#include "data/RewardIds.h"
#include "engine/widgets/ScrollView.h"

REGISTER_COMPONENT(GetRewardPanelItem)

void GetRewardPanelItem::Init(int id, int count) {
  ItemCommonPrefab->InitItem(id, count);
  LabName->SetText(RewardIds::GetCommonItemName(id));
}

void GetRewardPanelItem::Fill(UIGrid_SLG& grid, const sintint& rewards) {
  grid.Clear();
  for (auto [id, count] : rewards) {
    if (count >= 1) grid.AddItem<GetRewardPanelItem>(false)->Init(id, count);
  }
  grid.Reposition();
  if (auto* view = grid.object->InParents<ScrollView>()) view->ResetPosition();
}
