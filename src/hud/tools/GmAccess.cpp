/*
 * Gives the static strings of GmAccess their values from compile-time macros.
 */
#include "hud/tools/GmAccess.h"

std::string GmAccess::password = GM_PASSWORD;
std::string GmAccess::otherPassword = GM_OTHER_PASSWORD;
std::string GmAccess::otherServer = GM_OTHER_SERVER;
std::string GmAccess::timestamp = GM_TIMESTAMP;
