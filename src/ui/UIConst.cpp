#include "ui/UIConst.h"

namespace {

using enum UIType;
using enum UILayType;
using enum UIPopType;

struct Row {
  const char* name;
  UIType type = UIType::_2D;
  UILayType layer = UILayType::GAME;
  const char* back = "uibg_blur";
  UIPopType pop = UIPopType::Window;
  bool canback = true;
  bool backCloseUI = true;
  bool canDestory = true;
  bool alwaysExist = false;
  bool canDragMap = false;
  int exclusive = 0;

  operator UIDataInfo() const {
    UIDataInfo info(name, canback, type);
    info.UI_LayType = layer;
    info.backPNGName = back;
    info.popType = pop;
    info.backCloseUI = backCloseUI;
    info.canDestory = canDestory;
    info.alwaysExist = alwaysExist;
    info.CanDragMap = canDragMap;
    info.Exclusive = exclusive;
    return info;
  }
};

}  // namespace

#define PANEL(field, ...) UIDataInfo UIConst::field = Row{.name = __VA_ARGS__};
#include "ui/Panels.inc"
#undef PANEL

std::span<UIDataInfo* const> UIConst::All() {
  static UIDataInfo* const all[] = {
#define PANEL(field, ...) &field,
#include "ui/Panels.inc"
#undef PANEL
  };
  return all;
}
