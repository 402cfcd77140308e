/*
 * Collects the buttons that RingButtons objects register as they are constructed, and keeps them
 * sorted by group for All and Find to read.
 */
#include "city/ring/RingButtons.h"

#include <algorithm>

#include "ui/UIManager.h"

namespace {

struct Registered {
  RingButtons::Group group;
  RingButton button;
};
// A local static is built on first use, so global RingButtons in other files can register in any
// order of start-up.
std::vector<Registered>& Table() {
  static std::vector<Registered> buttons;
  return buttons;
}

}  // namespace

RingButtons::RingButtons(std::initializer_list<RingButton> buttons, Group group) {
  for (const RingButton& button : buttons) {
    // A second button of the same name is still added, but Find returns the first.
    if (Find(button.name)) Log::Error("the ring has two buttons ", button.name);
    Table().push_back({group, button});
  }
  // Stable, so buttons of one group keep the order they were added in.
  std::stable_sort(Table().begin(), Table().end(), [](auto& a, auto& b) { return a.group < b.group; });
}

// The pointers lead into the table; constructing another RingButtons may move the entries, so
// don't keep them across that.
std::vector<const RingButton*> RingButtons::All() {
  std::vector<const RingButton*> all;
  for (const Registered& entry : Table()) all.push_back(&entry.button);
  return all;
}

const RingButton* RingButtons::Find(std::string_view name) {
  for (const Registered& entry : Table()) {
    if (entry.button.name == name) return &entry.button;
  }
  return nullptr;
}

bool RingButton::IsOffered(const RingState& state) const {
  return (!panel || UIManager::HasPanel(*panel)) && isOffered(state);
}
