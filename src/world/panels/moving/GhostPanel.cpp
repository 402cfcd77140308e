#include "world/panels/moving/GhostPanel.h"

#include "data/Language.h"
#include "hud/HudButtons.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GhostPanel)

namespace {

// The buttons of the events would lie over those of the panel.
void ShowEvents(bool value) {
  BaseUI* main = UIManager::instance().GetUI(UIConst::mainPanel);
  if (auto* buttons = main ? main->Get<HudButtons>() : nullptr) buttons->ShowEvents(value);
}

}  // namespace

void GhostPanel::GoWith(WorldGhost* placed) {
  ghost = placed;
  Init(placed->Anchor(), nullptr);
  ShowEvents(false);
}

void GhostPanel::OnDisable() {
  BasePanel_3D::OnDisable();
  ShowEvents(true);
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

void GhostPanel::OnCancelBtnClick() {
  if (ghost) ghost->Hide();
  CloseSelf();
}
