#include "ui/TapBeside.h"

#include "ui/BaseUI.h"

REGISTER_COMPONENT(TapBeside)

void TapBeside::OnEnable() {
  Get<Collider>()->onClick.Add(this, &TapBeside::OnTapped);
}

void TapBeside::OnTapped(Collider*) {
  auto* panel = object->InParents<BaseUI>();
  if (!panel || !panel->object->IsActive()) {
    object->Destroy();
  } else if (!panel->info || panel->info->backCloseUI) {
    panel->CloseSelf();
  }
}
