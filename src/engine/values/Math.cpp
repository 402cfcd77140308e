/*
 * Holds the longer calculations on rotations, colours and matrices. Angles enter and leave in
 * degrees, and kDegree converts them. In a product of quaternions the right factor turns first,
 * which Euler relies on.
 */
#include "engine/values/Math.h"

#include <charconv>

#include "engine/values/Matrix.h"

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
  // Half the angle, because a point is multiplied by the quaternion twice: 90 degrees about y
  // gives (0, 0.707, 0, 0.707).
  Vector3 n = axis.Normalized() * std::sin(degrees * kDegree / 2);
  return {n.x, n.y, n.z, std::cos(degrees * kDegree / 2)};
}

Quaternion Quaternion::Euler(Vector3 degrees) {
  return AngleAxis(degrees.y, {0, 1, 0}) * AngleAxis(degrees.x, {1, 0, 0}) * AngleAxis(degrees.z, {0, 0, 1});
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
  Vector3 f = forward.Normalized();
  if (f == Vector3()) return {};
  Vector3 r = up.Cross(f).Normalized();
  // Forward runs along up, so the cross product vanishes and gives no sideways direction.
  if (r == Vector3()) r = Vector3(1, 0, 0);
  Vector3 u = f.Cross(r);
  // r, u and f are the columns of a rotation matrix, whose trace is 4w² - 1. So s below is 4w:
  // without any turn the trace is 3, s is 4 and w is 1.
  float trace = r.x + u.y + f.z;
  if (trace > 0) {
    float s = std::sqrt(trace + 1) * 2;
    return {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
  }
  // Here w may be near 0, so the largest of x, y and z is worked out first and the others are
  // divided by it. A half turn about y gives s = 4 and y = 1.
  if (r.x > u.y && r.x > f.z) {
    float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
    return {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
  }
  if (u.y > f.z) {
    float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
    return {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
  }
  float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
  return {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float t) {
  float dot = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
  // A quaternion and its negative are the same rotation; flipping one takes the shorter way.
  if (dot < 0) {
    b = {-b.x, -b.y, -b.z, -b.w};
    dot = -dot;
  }
  float fromPart = 1 - t;
  float toPart = t;
  // Closer together than this, sin(angle) nears 0, so the plain blend stays and is only brought to
  // unit length below.
  if (dot < 0.9995f) {
    float angle = std::acos(dot);
    fromPart = std::sin(fromPart * angle) / std::sin(angle);
    toPart = std::sin(toPart * angle) / std::sin(angle);
  }
  Quaternion q{a.x * fromPart + b.x * toPart, a.y * fromPart + b.y * toPart, a.z * fromPart + b.z * toPart,
               a.w * fromPart + b.w * toPart};
  float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
  return {q.x / length, q.y / length, q.z / length, q.w / length};
}

Vector3 Quaternion::ToEuler() const {
  float sinX = 2 * (w * x - y * z);
  Vector3 degrees;
  // Looking straight up or down, y and z turn about the same line, so y takes the whole turn and z
  // is 0.
  if (std::abs(sinX) > 0.99999f) {
    degrees = {std::copysign(90.0f, sinX), 2 * std::atan2(y, w) / kDegree, 0};
  } else {
    degrees = {std::asin(sinX) / kDegree, std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) / kDegree,
               std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) / kDegree};
  }
  // Brings -90 to 270, while a tiny negative from rounding becomes 0 and not almost 360.
  auto positive = [](float angle) { return angle < -1e-4f ? angle + 360 : std::max(angle, 0.0f); };
  return {positive(degrees.x), positive(degrees.y), positive(degrees.z)};
}

Quaternion Quaternion::operator*(const Quaternion& o) const {
  return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
          w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vector3 Quaternion::operator*(Vector3 point) const {
  Vector3 q{x, y, z};
  Vector3 t = q.Cross(point) * 2;
  return point + t * w + q.Cross(t);
}

Color Color::Parse(std::string_view text, Color fallback) {
  if (!text.empty() && text[0] == '#') text.remove_prefix(1);
  if (text.size() != 6 && text.size() != 8) return fallback;
  uint32_t value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
  // Parsing stops at the first character that is no hex digit, so "12345G" ends early and is
  // refused.
  if (error != std::errc() || end != text.data() + text.size()) return fallback;
  return text.size() == 6 ? Rgb(value) : Rgb(value >> 8, (value & 255) / 255.0f);
}

Matrix Matrix::Inverse() const {
  float determinant = x.Dot(y.Cross(z));
  // With a determinant of 0 the whole inverse becomes zeros, not infinities.
  float f = determinant != 0 ? 1 / determinant : 0;
  Vector3 a = y.Cross(z) * f, b = z.Cross(x) * f, c = x.Cross(y) * f;
  Matrix inverse{{a.x, b.x, c.x}, {a.y, b.y, c.y}, {a.z, b.z, c.z}, {}};
  // Turn ignores the origin, so it can be used before the origin is set.
  inverse.origin = -inverse.Turn(origin);
  return inverse;
}
