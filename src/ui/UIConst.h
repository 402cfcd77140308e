// The descriptor of every panel. `UIManager` opens panels by these, and tells them apart by identity. A new
// one is a row in Panels.inc, and one in PanelFlags.inc if it isn't a plain popup.
#pragma once

#include <span>

#include "ui/UIDataInfo.h"

struct UIConst {
#define PANEL(field, name) static UIDataInfo field;
#include "ui/Panels.inc"
#undef PANEL

  static std::span<UIDataInfo* const> All();
};
