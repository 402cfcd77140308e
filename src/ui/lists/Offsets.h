// Where the lines of a list lie one after another, and which line lies at a distance.
//
// Lines past the end count with the common length.
#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

class Offsets {
 public:
  // All lines alike.
  void Set(int newCount, float newLength) {
    count = newCount;
    length = std::max(newLength, 1.0f);
    ends.clear();
  }
  // Each line as `lengthOf(line)` tells.
  template<class F>
  void Set(int newCount, float newLength, F&& lengthOf) {
    Set(newCount, newLength);
    ends.reserve(count);
    double end = 0;
    for (int line = 0; line < count; ++line) ends.push_back(end += lengthOf(line));
  }

  int Count() const { return count; }
  double Total() const { return Start(count); }
  double Start(int line) const {
    if (line <= 0 || ends.empty()) return std::max(line, 0) * static_cast<double>(length);
    int known = std::min(line, count);
    return ends[known - 1] + (line - known) * static_cast<double>(length);
  }
  double Length(int line) const { return Start(line + 1) - Start(line); }

  // The line there; one that ends exactly there still counts.
  int At(double distance) const {
    if (distance <= 0) return 0;
    auto known = std::lower_bound(ends.begin(), ends.end(), distance);
    if (known != ends.end()) return static_cast<int>(known - ends.begin());
    return static_cast<int>(ends.size() + std::ceil((distance - (ends.empty() ? 0 : ends.back())) / length)) -
           1;
  }
  // How many lines from this one on fill a view.
  int Filling(int line, double view) const { return At(Start(line) + view) - line + 1; }

 private:
  int count = 0;
  float length = 1;
  std::vector<double> ends;  // none while all are alike
};
