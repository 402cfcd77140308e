/*
 * Opens the finger at a target that a feature names, and checks in each frame whether it has to
 * go.
 */
#include "features/tutorial/GuidePanel.h"

#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "features/tutorial/NoviceGuid.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GuidePanel)

void GuidePanel::ShowGuid(SceneObject* target, bool stays) {
  if (target && NoviceGuid::IsCanShowGuidPanel()) UIManager::Open(Hint{target, stays});
}

bool GuidePanel::PointsIntoScene() {
  const auto* panel = UIManager::instance().Get<GuidePanel>(UIConst::guidePanel);
  return panel && panel->object->IsActive() && panel->pointer->Holds() &&
         !panel->pointer->Target()->InParents<BaseUI>();
}

void GuidePanel::Show(const Hint& hint) {
  constexpr float kSeconds = 1.6f;
  // A passing hint does not displace a lasting one whose target is still there; a lasting one
  // replaces either.
  if (permanent && !hint.stays && pointer->Holds()) return;
  permanent = hint.stays;
  time_display = kSeconds;
  pointer->Follow(hint.target);
}

void GuidePanel::OnFrame() {
  PanelWith::OnFrame();
  if (!permanent) time_display -= Time::Frame();
  // A lasting hint ends with a touch, a passing one after its 1.6 seconds, and both once the
  // target is gone or hidden.
  const bool isOver = permanent ? Input::TouchCount() > 0 : time_display < 0;
  if (!isOver && pointer->Holds()) return;
  permanent = false;
  CloseSelf();
}
