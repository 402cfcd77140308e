/*
 * Collects the buttons that HudEntry objects announce into one list, sorted as they come in, so
 * that All() can hand it out as it is.
 */
#include "hud/HudEntry.h"

#include <algorithm>
#include <tuple>

#include "engine/values/Log.h"

namespace {

// Made at the first call, so entries in other files can register during static initialization, in
// whatever order that runs.
std::vector<HudButton>& Table() {
  static std::vector<HudButton> buttons;
  return buttons;
}

}  // namespace

HudEntry::HudEntry(HudButton button) {
  if (std::ranges::count(Table(), button.name, &HudButton::name) > 0) {
    Log::Error("the main screen has two buttons ", button.name);
  }
  // The name settles ties, so the order on screen doesn't depend on which file registered first.
  auto place = [](const HudButton& one) { return std::tie(one.place, one.order, one.name); };
  auto next = std::find_if(Table().begin(), Table().end(),
                           [&](const HudButton& other) { return place(button) < place(other); });
  Table().insert(next, std::move(button));
}

const std::vector<HudButton>& HudEntry::All() {
  return Table();
}
