/*
 * Registers the panel so that it can be created by name.
 */
#include "player/rewards/UIResFlyPanel.h"

REGISTER_COMPONENT(UIResFlyPanel)
