/*
 * Puts the three texts of an ActivityRules into the popup's title and its two labels.
 */
#include "features/events/center/PopUpActivityDesc.h"

REGISTER_COMPONENT(PopUpActivityDesc)

void PopUpActivityDesc::Show(const ActivityRules& rules) {
  popup->SetTitle(rules.title);
  lblSubTitle->SetText(rules.subTitle);
  lblContent->SetText(rules.text);
}
