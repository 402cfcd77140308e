/*
 * Fills the row and keeps the action, whose presence decides whether the button is shown.
 */
#include "player/widgets/PreContionItem.h"

REGISTER_COMPONENT(PreContionItem)

void PreContionItem::Init(const std::string& curvalue, const std::string& iconName, Action goTo) {
  icon->SetSprite(iconName);
  contionLabel->SetText(curvalue);
  GoTo = std::move(goTo);
  if (goButton) goButton->SetActive(GoTo != nullptr);
}
