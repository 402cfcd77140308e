/*
 * Fills the grid with the given rewards, without sound or animation.
 */
#include "player/rewards/RewardPreviewPanel.h"

REGISTER_COMPONENT(RewardPreviewPanel)

void RewardPreviewPanel::Show(const RewardPreview& preview) {
  GetRewardPanelItem::Fill(*ItemGrid, preview.rewards);
}
