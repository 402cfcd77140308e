#include "ui/BackKey.h"

REGISTER_COMPONENT(PopupWithin)
