// Points, rotations, colours and rectangles. Single precision, as the scene uses it.
// The view is left-handed: x to the right, y up, z away from the viewer; the ground is y = 0.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>
#include <string_view>

constexpr float kPi = 3.14159265358979f;
// Multiply degrees by this to get radians, divide radians by it to get degrees.
constexpr float kDegree = kPi / 180.0f;

struct Vector2 {
  float x = 0, y = 0;

  constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vector2 operator-() const { return {-x, -y}; }
  constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
  constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
  constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
  // Exact, with no tolerance for rounding.
  constexpr bool operator==(const Vector2&) const = default;
  // hypot avoids the overflow that squaring large numbers could cause.
  float Length() const { return std::hypot(x, y); }
};

struct Vector3 {
  float x = 0, y = 0, z = 0;

  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  // Implicit in both directions, so either vector can be passed for the other; z starts at 0 here
  // and is dropped on the way back.
  constexpr Vector3(Vector2 v) : x(v.x), y(v.y) {}
  constexpr operator Vector2() const { return {x, y}; }

  constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  constexpr Vector3 operator-() const { return {-x, -y, -z}; }
  constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
  constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
  constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
  constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
  constexpr bool operator==(const Vector3&) const = default;
  float Length() const { return std::sqrt(Dot(*this)); }
  Vector3 Normalized() const {
    float length = Length();
    // Too short to have a direction: gives exactly zero, which LookRotation tests for, and avoids
    // dividing by 0.
    return length > 1e-6f ? *this / length : Vector3();
  }
  constexpr float Dot(Vector3 o) const { return x * o.x + y * o.y + z * o.z; }
  // x cross y gives z, and swapping the two flips the sign.
  constexpr Vector3 Cross(Vector3 o) const {
    return {y * o.z - z * o.y, z * o.x - x * o.z, x * o.y - y * o.x};
  }
  // Multiplies part by part, as for a scale that differs by axis.
  constexpr Vector3 Scaled(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; }
};

template<class T>
constexpr T Lerp(const T& from, const T& to, float t) {
  // t isn't clamped: from 10 to 20, 1.5 gives 25.
  return from + (to - from) * t;
}

inline float Clamp01(float value) {
  // A NaN fails the comparison and so becomes 0.
  return value > 0 ? std::min(value, 1.0f) : 0.0f;
}

// A rotation. Euler angles are in degrees and apply in the order z, x, y.
struct Quaternion {
  // The axis times the sine of half the angle, then its cosine in w. The default turns nothing.
  float x = 0, y = 0, z = 0, w = 1;

  static Quaternion Euler(Vector3 degrees);
  static Quaternion AngleAxis(float degrees, Vector3 axis);
  static Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});
  static Quaternion Slerp(Quaternion from, Quaternion to, float t);

  Vector3 ToEuler() const;
  // Flipping the axis undoes the turn only at unit length; nothing is divided here.
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion operator*(const Quaternion& o) const;
  Vector3 operator*(Vector3 point) const;
  // Compares the parts, so q and -q differ although they turn alike.
  bool operator==(const Quaternion&) const = default;
};

struct Color {
  // Opaque white by default. Channels run from 0 to 1, but the operators don't clamp, so sums may
  // pass 1 and differences may go below 0.
  float r = 1, g = 1, b = 1, a = 1;

  // "#RRGGBB", "RRGGBB" or with two more digits for alpha; anything else gives the fallback.
  static Color Parse(std::string_view text, Color fallback);
  // Bits above the lowest 24 are ignored: 0xFF8000 gives 1, 0.502, 0.
  static constexpr Color Rgb(uint32_t rgb, float alpha = 1) {
    return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
  }

  constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  // Scales alpha along with the colour; WithAlpha can set it again afterwards.
  constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
  constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
  constexpr Color operator-(const Color& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr bool operator==(const Color&) const = default;
};

// An axis-parallel rectangle by its lower left corner, y up.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  constexpr float Right() const { return x + width; }
  constexpr float Top() const { return y + height; }
  constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  // The left and bottom edges belong to the rectangle, the right and top ones don't, so a point on
  // the border of two neighbours is in one of them only. With x = 0 and width 10, 0 is inside and
  // 10 is not.
  constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
  // Rectangles that merely touch don't overlap.
  constexpr bool Overlaps(const Rect& o) const {
    return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top();
  }
  constexpr bool operator==(const Rect&) const = default;
};
