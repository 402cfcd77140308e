/*
 * Stamps the time at each enabling and passes a tap on to the panel's CloseSelf once enough time
 * has gone by.
 */
#include "ui/TapBeside.h"

#include "engine/scene/Time.h"
#include "ui/BaseUI.h"

REGISTER_COMPONENT(TapBeside)

namespace {
constexpr double kHurry = 0.3, kReads = 1;  // seconds
}

void TapBeside::OnEnable() {
  shownAt = Time::UnscaledNow();
  Get<Collider>()->onClick.Add(this, &TapBeside::OnTapped);
}

void TapBeside::OnTapped(Collider*) {
  auto* panel = object->InParents<BaseUI>();
  const bool isWindow = panel && panel->info && !panel->info->backPNGName.empty();
  if (Time::UnscaledNow() - shownAt < (isWindow ? kReads : kHurry)) return;
  // With no panel above it, or only a hidden one, the tapped object removes just itself.
  if (!panel || !panel->object->IsActive()) {
    object->Destroy();
  } else if (!panel->info || panel->info->backCloseUI) {
    panel->CloseSelf();
  }
}
