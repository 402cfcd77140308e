/*
 * Builds the descriptors at start-up from two included tables: a row in the panel table gives
 * field and name, a row in the flags table gives what differs from the defaults.
 */
#include "ui/UIConst.h"

namespace {

using enum UIType;
using enum UILayType;
using enum UIPopType;

// These defaults aren't those of UIDataInfo: a row left out here means a blurred background, a
// Window and a working back key, where a bare UIDataInfo has none of them.
struct Flags {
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
  bool staysInScene = false;
  bool forMembers = false;
  bool hasMusic = false;
};

// Panels without a row of their own fall back to this primary template, so to the plain defaults.
template<auto& panel>
constexpr Flags kFlags;
#define FLAGS(field, ...) \
  template<>              \
  constexpr Flags kFlags<UIConst::field>{__VA_ARGS__};
#include "ui/PanelFlags.inc"
#undef FLAGS

UIDataInfo Describe(const char* name, const Flags& flags) {
  UIDataInfo info(name, flags.canback, flags.type);
  info.UI_LayType = flags.layer;
  info.backPNGName = flags.back;
  info.popType = flags.pop;
  info.backCloseUI = flags.backCloseUI;
  info.canDestory = flags.canDestory;
  info.alwaysExist = flags.alwaysExist;
  info.staysInScene = flags.staysInScene;
  info.forMembers = flags.forMembers;
  info.hasMusic = flags.hasMusic;
  info.CanDragMap = flags.canDragMap;
  info.Exclusive = flags.exclusive;
  return info;
}

}  // namespace

#define PANEL(field, name, ...) \
  decltype(UIConst::field) UIConst::field{Describe(name, kFlags<UIConst::field>)};
#include "ui/Panels.inc"
#undef PANEL

// Holds addresses, not copies, because descriptors are compared by identity.
std::span<UIDataInfo* const> UIConst::All() {
  static UIDataInfo* const all[] = {
#define PANEL(field, name, ...) &field,
#include "ui/Panels.inc"
#undef PANEL
  };
  return all;
}
