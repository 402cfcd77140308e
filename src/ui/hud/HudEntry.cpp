/*
 * Keeps the registered buttons sorted by place, order and name, whatever order their static
 * objects are constructed in.
 */
#include "ui/hud/HudEntry.h"

#include <algorithm>
#include <tuple>

namespace {

std::vector<HudButton>& Table() {
  // Created on first use, so it exists even for a registration during another file's static
  // initialization.
  static std::vector<HudButton> buttons;
  return buttons;
}

}  // namespace

HudEntry::HudEntry(HudButton button) {
  auto place = [](const HudButton& one) { return std::tie(one.place, one.order, one.name); };
  auto next = std::find_if(Table().begin(), Table().end(),
                           [&](const HudButton& other) { return place(button) < place(other); });
  Table().insert(next, std::move(button));
}

const std::vector<HudButton>& HudEntry::All() {
  return Table();
}
