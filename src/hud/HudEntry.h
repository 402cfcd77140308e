// A feature's button on the main screen, told by the feature itself, in one of its own files:
//
//   const HudEntry bag{{.name = "BtnBag",
//                       .icon = "bag",
//                       .caption = "bag_title",
//                       .open = [] { UIManager::instance().OpenUI(UIConst::bagPanel); },
//                       .badge = [] { return UserResource::instance().CountNewItems(); },
//                       .isInTotal = true,
//                       .changedBy = {MsgDef::MSG_USERITEM_UPDATE}}};
//
// The functions are asked when the main screen appears and after the messages in `changedBy`, once a frame
// at most, so that they may count.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "hud/PurchaseEveryDayTip.h"

enum class HudPlace {
  Pane,      // at the bottom right; the player can fold it away
  Events,    // packs and events that are running
  Warnings,  // what needs the player now, such as an attack
  Map,       // on the world map only
  Header,    // the lord's own: "GeneralIcon" or "BtnVip", which stand there already
};

struct HudButton {
  std::string_view name;  // of its object, by which the guide and scripts find it
  HudPlace place = HudPlace::Pane;
  int order = 0;                // within its place, the lowest first
  std::string_view icon;        // its sprite
  std::string_view caption;     // the text's key
  void (*open)() = nullptr;     // a tap
  bool (*isShown)() = nullptr;  // none: always

  int64_t (*badge)() = nullptr;  // how many things wait there; shown from 1 on
  bool isDot = false;            // the badge is a dot without a number
  // Has a dot each day until it was opened, and then as long as something waits there.
  std::optional<PurchaseEveryDayTip::Type> daily = {};
  // The screen's edge flashes while it is shown, and a horn sounds for a moment.
  bool isAlarm = false;
  bool isInTotal = false;        // counts for the one badge that the folded pane shows
  int64_t (*total)() = nullptr;  // what it counts there, if not the same

  // For those that change while they are shown: an event's picture, the time that is left. Asked once a
  // second too, and taken in place of `icon` and `caption`.
  std::string (*currentIcon)() = nullptr;
  std::string (*currentText)() = nullptr;

  bool (*isCalling)() = nullptr;  // glows, for a player who has yet to find what it leads to

  std::vector<std::string_view> changedBy;

  int64_t InTotal() const { return !isInTotal ? 0 : total ? total() : badge ? badge() : 0; }
};

class HudEntry {
 public:
  explicit HudEntry(HudButton button);
  // Of all features, by place and order.
  static const std::vector<HudButton>& All();
};
