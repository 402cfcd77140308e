// Short names for what signs are made of.
#pragma once

#include "engine/theme/ThemeIcons.h"

namespace sign {

// In each pair the first colour is the lighter one and becomes SignColor's top, the second its
// bottom.
constexpr SignColor kPale{0xfbf0d2, 0xd0b682};   // signs of the interface, paper
constexpr SignColor kGold{0xffe08a, 0xc88a2c};   // valuables
constexpr SignColor kSteel{0xe8eef2, 0x8796a2};  // arms and tools
constexpr SignColor kIron{0x9aa6b0, 0x4c565e};
constexpr SignColor kCoal{0x6c5f57, 0x2c2420};
constexpr SignColor kWood{0xd89a5c, 0x84502a};
constexpr SignColor kLeather{0xc08048, 0x6e3e20};
constexpr SignColor kRed{0xf08a6a, 0xa83a2a};
constexpr SignColor kGreen{0xb4d878, 0x55823a};
constexpr SignColor kBlue{0x9accf0, 0x3c6ea4};
constexpr SignColor kPurple{0xe0b0f8, 0x7c3cb0};
constexpr SignColor kStone{0xd8d8d2, 0x84847e};
constexpr SignColor kBone{0xf8f0dc, 0xc4b08c};

inline Shape Dot(float x, float y, float radius) {
  return Shape::Circle({x, y}, radius);
}
// x and y name the lower left corner, not the centre, as y points upwards: Box(-15, -3, 30, 6) is
// centred on (0, 0).
inline Shape Box(float x, float y, float width, float height, float radius = 0) {
  return Shape::Box({x, y, width, height}, radius);
}
// The points are the middle of the stroke, which therefore reaches beyond them.
inline Shape Path(std::initializer_list<Vector2> points, float width = 6) {
  return Shape::Line(points, width);
}
inline Shape Area(std::vector<Vector2> points) {
  return Shape::Polygon(std::move(points));
}
inline Shape Oval(float x, float y, float halfWidth, float halfHeight) {
  std::vector<Vector2> points;
  // Twenty corners, 18 degrees apart, close the full 360. The fifth step, at 90 degrees, gives the
  // top at y + halfHeight. Both sizes are halves, so an oval is twice as wide and high as its
  // arguments.
  for (int i = 0; i < 20; ++i) {
    float angle = static_cast<float>(i) * 18 * kDegree;
    points.push_back({x + halfWidth * std::cos(angle), y + halfHeight * std::sin(angle)});
  }
  return Area(std::move(points));
}
// A smooth outline through these points.
Shape Curve(const std::vector<Vector2>& points);

// These shapes are centred roughly on (0, 0), so callers scale them first and then move them into
// place.
Shape Shield();
Shape Person(float x, float y, float size);
Shape HorseHead();
Shape Digit(int digit);  // 10 units wide and 16 high, around (0, 0)
Shape Hat();

}  // namespace sign
