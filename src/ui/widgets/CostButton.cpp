#include "ui/widgets/CostButton.h"

REGISTER_COMPONENT(CostButton)

void CostButton::OnEnable() {
  for (Image* image : object->AllInChildren<Image>(true)) {
    if (image->object != object && !icon) icon = image;
  }
  OnLateFrame();  // it is drawn before its first one
}

void CostButton::OnLateFrame() {
  bool costsGold = icon && icon->object->IsActiveSelf() &&
                   (icon->SpriteName() == "icon_res_gold" || icon->SpriteName() == "ICON__0072");
  if (costsGold == isGold) return;
  isGold = costsGold;
  std::string sprite = isGold ? "button_gold" : "button_confirm";
  Get<Button>()->SetSprites(sprite, sprite + "_pressed", "button_disabled");
}
