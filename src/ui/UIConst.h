// The descriptor of every panel. `UIManager` opens panels by these, and tells them apart by identity. A new
// one is a row in Panels.inc, and one in PanelFlags.inc if it isn't a plain popup.
#pragma once

#include <span>

#include "ui/UIDataInfo.h"

class BaseBuilding;
class MonsterBuilding;
struct GridClickInfo;
struct MarchArmyDetailParam;
namespace pb {
class AllianceCampHistoriesResp;
class VipPointRewardMsg;
class WorldMarchReq;
class WorldMarchResp;
}  // namespace pb

// A panel that is opened with one thing to show.
template<class Thing>
struct PanelAbout : UIDataInfo {
  explicit PanelAbout(UIDataInfo info) : UIDataInfo(std::move(info)) {}
};

struct UIConst {
  template<class... Thing>
  struct Of {
    using Type = UIDataInfo;
  };
  template<class Thing>
  struct Of<Thing> {
    using Type = PanelAbout<Thing>;
  };
#define PANEL(field, name, ...) static Of<__VA_ARGS__>::Type field;
#include "ui/Panels.inc"
#undef PANEL

  static std::span<UIDataInfo* const> All();
};
