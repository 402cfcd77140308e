/*
 * Sets its object active or inactive once, on creation, by the state of a server switch.
 */
#include "player/ActiveBySwitch.h"

#include "player/SwitchServerData.h"

REGISTER_COMPONENT(ActiveBySwitch)

void ActiveBySwitch::OnCreate() {
  if (switchID > 0) object->SetActive(SwitchServerData::instance().GetSwitchBool(switchID));
}
