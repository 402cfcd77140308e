/*
 * Gives the button its look from the sprite of its cost icon. OnEnable finds the icon and the cost
 * area, and OnLateFrame compares on each run but touches the button only when gold starts or stops
 * being the cost.
 */
#include "ui/widgets/CostButton.h"

#include <algorithm>

REGISTER_COMPONENT(CostButton)

void CostButton::OnEnable() {
  for (Image* image : object->AllInChildren<Image>(true)) {
    if (image->object != object && !icon) icon = image;
  }
  costs = object->Descendant("Column/Content");
  OnLateFrame();  // it is drawn before its first one
}

void CostButton::OnLateFrame() {
  // What costs nothing has its name in the middle.
  if (costs) {
    costs->SetActive(std::ranges::any_of(costs->Children(), &SceneObject::IsActiveSelf));
  }
  bool costsGold = icon && icon->object->IsActiveSelf() &&
                   (icon->SpriteName() == "icon_res_gold" || icon->SpriteName() == "ICON__0072");
  if (costsGold == isGold) return;
  isGold = costsGold;
  std::string sprite = isGold ? "button_gold" : "button_confirm";
  auto* button = Get<Button>();
  if (isGold) ownLookTime = button->lookTime;
  // Gold raises a look time of 0.3 to 1 and keeps a longer one; afterwards the layout's own comes
  // back.
  button->lookTime = isGold ? std::max(ownLookTime, 1.0f) : ownLookTime;
  button->SetSprites(sprite, sprite + "_pressed", "button_disabled");
}
