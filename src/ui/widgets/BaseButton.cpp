/*
 * Recolours the labels' outlines on enabling, on disabling and whenever the button's usability
 * changes.
 */
#include "ui/widgets/BaseButton.h"

REGISTER_COMPONENT(BaseButton)

void BaseButton::OnEnable() {
  button->onUsableChanged = [self = Ref<BaseButton>(this)](bool) {
    if (self) self->SetLabelOutlineColor();
  };
  // All zeros means not set. The first label's colour is read before SetLabelOutlineColor can
  // overwrite it with the disabled one.
  if (labelOutlineColorEnable == Color{0, 0, 0, 0} && !labels.empty()) {
    labelOutlineColorEnable = labels[0]->Outline();
  }
  SetLabelOutlineColor();
}

void BaseButton::SetLabelOutlineColor() {
  const Color& color = button->IsUsable() ? labelOutlineColorEnable : labelOutlineColorDisable;
  for (Label* label : labels) label->SetOutline(color);
}
