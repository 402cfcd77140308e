#include "ui/BackKey.h"

REGISTER_COMPONENT(PopupWithin)
REGISTER_COMPONENT(BackArrow)
