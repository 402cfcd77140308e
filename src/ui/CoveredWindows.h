// Windows that have lost their point while others may lie over them: a question, an offer, a list to choose
// from.
#pragma once

#include <functional>

#include "ui/UIDataInfo.h"

namespace CoveredWindows {

// Closes those that are shown, and all windows over them. False when none is. The chat stays, and so do
// notices and what tells of the connection.
bool Close(const std::function<bool(const UIDataInfo&)>& isOne);

}  // namespace CoveredWindows
