/*
 * Builds the larger shapes that several signs share, from the short helpers of the header. The
 * outlines go through Curve, which turns a few points into a dense polygon, while the others join
 * or clip circles, boxes and strokes. The results carry no colour, so callers can scale, move and
 * cut them before drawing.
 */
#include "engine/theme/signs/SignShapes.h"

namespace sign {

Shape Curve(const std::vector<Vector2>& points) {
  constexpr int kSteps = 4;
  std::vector<Vector2> smooth;
  size_t count = points.size();
  for (size_t i = 0; i < count; ++i) {
    // The curve is a closed Catmull-Rom spline, so neighbours wrap around: with four points and i
    // = 0 these are points 3, 0, 1 and 2. Adding count before taking 1 away keeps the unsigned
    // index from running below zero.
    Vector2 a = points[(i + count - 1) % count], b = points[i], c = points[(i + 1) % count],
            d = points[(i + 2) % count];
    // The step at t = 0 gives b itself, so the outline passes through each given point, and t = 1
    // is left to the next round. Between points it can bulge: for a square with corners at 8 and
    // -8, the middle of a side lies at 10.
    for (int step = 0; step < kSteps; ++step) {
      float t = static_cast<float>(step) / kSteps;
      smooth.push_back((b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
                        (b * 3 - a - c * 3 + d) * (t * t * t)) *
                       0.5f);
    }
  }
  return Area(std::move(smooth));
}

Shape Shield() {
  // The two circles meet in a tip at about y = -21.5, just inside the box, which only flattens the
  // top at 17 and trims the sides.
  return Dot(-12, 6, 30) & Dot(12, 6, 30) & Box(-17, -22, 34, 39, 3);
}

Shape Person(float x, float y, float size) {
  // The box cuts the shoulders' circle off at y = -18. Scaling comes before moving, so x and y are
  // not scaled.
  Shape body = (Dot(0, -15, 15) & Box(-20, -18, 40, 20)) | Dot(0, 8, 8.5f);
  return body.Scaled(size).Moved({x, y});
}

Shape HorseHead() {
  return Curve({{-4, 18},
                {-1, 13},
                {6, 9},
                {13, 1},
                {18, -5},
                {16, -10},
                {10, -9},
                {5, -5},
                {4, -11},
                {8, -19},
                {-15, -19},
                {-14, -8},
                {-11, 4},
                {-7, 11}});
}

// Takes a single digit. Anything outside 0 to 8 ends in the default and is drawn as a 9.
Shape Digit(int digit) {
  switch (digit) {
    case 0:
      return Oval(0, 0, 4.6f, 7).Edge(3.6f);
    case 1:
      return Path({{-3, 4}, {1, 7}, {1, -7}}, 3.6f) | Path({{-3, -7}, {5, -7}}, 3.6f);
    case 2:
      return Path({{-4, 4.5f}, {-1, 7}, {3, 6}, {4, 3}, {-4, -7}, {5, -7}}, 3.6f);
    case 3:
      return Path({{-4, 7}, {4, 7}, {0, 1}, {4, -1}, {4, -5}, {0, -7}, {-4, -6}}, 3.6f);
    case 4:
      return Path({{2, -7}, {2, 7}, {-5, -2}, {5, -2}}, 3.6f);
    case 5:
      return Path({{4, 7}, {-3, 7}, {-3.5f, 1}, {2, 1}, {4, -2}, {3, -6}, {-4, -7}}, 3.6f);
    case 6:
      return Dot(0, -3, 4.2f).Edge(3.6f) | Path({{2, 7}, {-2, 4}, {-4, -2}}, 3.6f);
    case 7:
      return Path({{-4, 7}, {4, 7}, {-1, -7}}, 3.6f);
    case 8:
      return Dot(0, 3.8f, 3.2f).Edge(3.4f) | Dot(0, -3.6f, 3.8f).Edge(3.4f);
    default:
      return Dot(0, 3, 4.2f).Edge(3.6f) | Path({{-2, -7}, {2, -4}, {4, 2}}, 3.6f);
  }
}

Shape Hat() {
  return Curve({{-20, -3},
                {-15, -7},
                {0, -10},
                {15, -7},
                {20, -3},
                {17, -1},
                {10, -3},
                {9, 8},
                {6, 13},
                {0, 10},
                {-6, 13},
                {-9, 8},
                {-10, -3},
                {-17, -1}});
}

}  // namespace sign
