/*
 * Registers the component whose fields hold the bar's parts.
 */
#include "city/tips/TipCommonQueue.h"

REGISTER_COMPONENT(TipCommonQueue)
