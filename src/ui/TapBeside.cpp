#include "ui/TapBeside.h"

#include "engine/scene/Time.h"
#include "ui/BaseUI.h"

REGISTER_COMPONENT(TapBeside)

namespace {
constexpr double kHurry = 0.3;  // seconds
}

void TapBeside::OnEnable() {
  shownAt = Time::UnscaledNow();
  Get<Collider>()->onClick.Add(this, &TapBeside::OnTapped);
}

void TapBeside::OnTapped(Collider*) {
  if (Time::UnscaledNow() - shownAt < kHurry) return;
  auto* panel = object->InParents<BaseUI>();
  if (!panel || !panel->object->IsActive()) {
    object->Destroy();
  } else if (!panel->info || panel->info->backCloseUI) {
    panel->CloseSelf();
  }
}
