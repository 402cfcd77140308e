/*
 * Builds and animates the reward lines that several panels share. Fill must run before Celebrate,
 * which animates whatever lines the grid then holds.
 */
#include "player/rewards/GetRewardPanelItem.h"

#include "core/AudioManager.h"
#include "data/RewardIds.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/ScrollView.h"

REGISTER_COMPONENT(GetRewardPanelItem)

void GetRewardPanelItem::Init(int id, int count) {
  ItemCommonPrefab->InitItem(id, count);
  LabName->SetText(RewardIds::GetCommonItemName(id));
}

void GetRewardPanelItem::Fill(UIGrid_SLG& grid, const sintint& rewards) {
  grid.Clear();
  for (auto [id, count] : rewards) {
    // Counts of zero or less get no line.
    if (count >= 1) grid.AddItem<GetRewardPanelItem>(false)->Init(id, count);
  }
  grid.Reposition();
  if (auto* view = grid.object->InParents<ScrollView>()) view->ResetPosition();
}

void GetRewardPanelItem::Celebrate(const UIGrid_SLG& grid) {
  if (!grid.ChildList().empty()) AudioManager::instance().PlayEffect(AudioManager::recieveReward);
  // Each line starts a tenth of a second after the one before: 0.15, 0.25, 0.35 and so on.
  float delay = 0.15f;
  for (SceneObject* line : grid.ChildList()) {
    auto* widget = line->Get<Widget>();
    SceneObject* icon = line->Get<GetRewardPanelItem>()->ItemCommonPrefab->object;
    // Set before the sequence plays, so that a line stays invisible during its pause.
    widget->SetAlpha(0);
    icon->SetLocalScale({0.7f, 0.7f, 0.7f});
    Sequence()
        .Pause(delay)
        .Append(Tween::Alpha(widget, 1, 0.08f))
        .Append(Tween::Scale(icon, 1.08f, 0.1f))
        .Append(Tween::Scale(icon, 1, 0.08f))
        .Play();
    delay += 0.1f;
  }
}
