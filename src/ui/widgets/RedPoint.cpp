/*
 * Shows, writes and sizes a badge in one call, and hides it for 0 or less.
 */
#include "ui/widgets/RedPoint.h"

REGISTER_COMPONENT(RedPoint)

namespace {
constexpr int kSmallest = 28, kAround = 14;
}

void RedPoint::SetNumber(int number) {
  object->SetActive(number > 0);
  if (!lblNumber) return;
  lblNumber->SetText(std::to_string(number));
  if (auto* badge = Get<Widget>()) {
    int digits = static_cast<int>(lblNumber->Text().size());
    // At font size 20, two digits give 14 + 24 = 38; one gives 26, raised to 28.
    badge->SetSize(std::max(kSmallest, kAround + digits * lblNumber->FontSize() * 3 / 5), kSmallest);
  }
}
