// Lists that scroll show whole lines: these move apart a little to fill the view, and the list comes to rest
// at the beginning of one.
#pragma once

#include <algorithm>
#include <cmath>

class ScrollView;
class SceneObject;

namespace WholeLines {

// How far lines of this length, the gap included, move apart so that whole ones fill the view.
inline float Apart(float view, float length, float gap, int count) {
  constexpr float kMost = 0.15f;  // of a line's length
  view += 0.1f;                   // lines that fill it already are left as they are
  const float own = length - gap, whole = std::floor((view + gap) / length);
  if (whole <= 0 || static_cast<float>(count) <= whole) return 0;
  // Closer together one more may fit.
  const float apart =
      (whole + 1) * own <= view ? (view - own) / whole - length : (view + gap) / whole - length;
  return apart < length * kMost ? apart : 0;
}

// The same for lines that lie below each other in a list, when a scroll view holds it.
float Apart(const SceneObject& list, float length, float gap, int count);

// Leads the view's content to the beginning of a line, when the player lets it go.
void Settle(ScrollView& view);

}  // namespace WholeLines
