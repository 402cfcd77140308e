#include "world/panels/moving/GhostPanel.h"

#include "data/Language.h"

REGISTER_COMPONENT(GhostPanel)

void GhostPanel::GoWith(WorldGhost* placed) {
  ghost = placed;
  Init(placed->Anchor(), nullptr);
}

void GhostPanel::OnFrame() {
  BasePanel_3D::OnFrame();
  if (!ghost) return;
  const bool isFree = !IsBlocked();
  for (Button* button : sureBtn) button->SetUsable(isFree);
  objection->SetActive(!isFree);
  if (isFree) return;
  reason->SetText(Language::GetLang(ghost->IsTaken()         ? "moving_taken"
                                    : ghost->IsOnBlackLand() ? "moving_black"
                                                             : "moving_outside"));
}

void GhostPanel::CloseSelf() {
  if (ghost) ghost->Hide();
  BasePanel_3D::CloseSelf();
}
