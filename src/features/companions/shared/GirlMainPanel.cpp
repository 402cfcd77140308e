#include "features/companions/shared/GirlMainPanel.h"

REGISTER_COMPONENT(GirlMainPanel)

void GirlMainPanel::OnEnable() {
  BasePanel::OnEnable();
  shown = this;
}

void GirlMainPanel::OnDisable() {
  if (shown == this) shown = nullptr;
  BasePanel::OnDisable();
}
