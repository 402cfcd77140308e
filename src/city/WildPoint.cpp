/*
 * Registers the marker component; its header holds all of its behaviour.
 */
#include "city/WildPoint.h"

REGISTER_COMPONENT(WildPoint)
