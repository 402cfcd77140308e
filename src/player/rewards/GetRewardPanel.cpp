/*
 * Lays the rewards out in a grid only to get a starting place for each icon, then hands all
 * flights to ResFly together.
 */
#include "player/rewards/GetRewardPanel.h"

#include "player/rewards/ResFly.h"

REGISTER_COMPONENT(GetRewardPanel)

void GetRewardPanel::Show(const FlyingRewards& won) {
  GetRewardPanelItem::Fill(*ItemGrid, won.rewards);
  Widget::ArrangePending();  // the flight starts from where the icons stand
  std::vector<FlyData> flights;
  for (SceneObject* line : ItemGrid->ChildList()) {
    const ItemCommon& icon = *line->Get<GetRewardPanelItem>()->ItemCommonPrefab;
    flights.push_back({.from = icon.object, .targetID = icon.itemKey, .num = icon.itemValue});
  }
  ResFly::AddFlyItems(flights);
  // AddFlyItems has already read the icons' places.
  CloseSelf();
}
