#include "world/panels/moving/GhostPanel.h"

#include "data/Language.h"

REGISTER_COMPONENT(GhostPanel)

void GhostPanel::OnShow(const Args& args) {
  ghost = args[1].As<WorldGhost>();
  BasePanel_3D::OnShow(args);
}

void GhostPanel::OnFrame() {
  BasePanel_3D::OnFrame();
  if (!ghost) return;
  const bool isFree = !IsBlocked();
  for (Button* button : sureBtn) button->SetUsable(isFree);
  objection->SetActive(!isFree);
  if (!isFree) reason->SetText(Language::GetLang(ghost->IsTaken() ? "moving_taken" : "moving_outside"));
}

void GhostPanel::OnCancelBtnClick() {
  if (ghost) ghost->Hide();
  CloseSelf();
}
