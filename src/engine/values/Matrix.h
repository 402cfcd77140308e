// A placement in space: three axes and an origin.
#pragma once

#include "engine/values/Math.h"

struct Matrix {
  Vector3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

  static Matrix Placed(Vector3 position, const Quaternion& rotation, Vector3 scale) {
    // Spares the three rotations when nothing is turned.
    if (rotation == Quaternion()) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    return {rotation * Vector3(scale.x, 0, 0), rotation * Vector3(0, scale.y, 0),
            rotation * Vector3(0, 0, scale.z), position};
  }
  // For directions: the origin is left out, while operator* below adds it for points.
  constexpr Vector3 Turn(Vector3 v) const { return x * v.x + y * v.y + z * v.z; }
  constexpr Vector3 operator*(Vector3 point) const { return Turn(point) + origin; }
  constexpr Matrix operator*(const Matrix& o) const {
    // The right matrix applies first, so its axes are only turned, but its origin is moved as a
    // point.
    return {Turn(o.x), Turn(o.y), Turn(o.z), *this * o.origin};
  }
  // A flattened axis (scale 0) inverts to 0.
  Matrix Inverse() const;
};
