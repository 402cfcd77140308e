/*
 * Builds flat strips of mesh along a closed border. `Of` cuts the corners into runs; for each run
 * `Ribbon` lays five rows of points around every corner, one point per stripe, and `Join` links
 * each row to the one before. The straight sides come from the same link, between the last row of
 * one corner and the first of the next.
 */
#include "world/territory/BorderRibbon.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kRound = 0.45f;  // radius of the corners; sides are one tile long at least
constexpr int kArc = 4;          // parts of a corner
constexpr size_t kCornersInPiece = 16;

// Across the border, inwards.
struct Stripe {
  float in;
  Color color;
};
constexpr Color kShade{0.12f, 0.12f, 0.14f, 0.55f}, kLine{1, 1, 1, 1}, kLight{1, 1, 1, 0.5f};
// Depths have to rise, since `Join` links neighbours and the last one counts as the full depth.
constexpr Stripe kStripes[] = {{0, kShade.WithAlpha(0)}, {0.03f, kShade},     {0.06f, kShade},
                               {0.08f, kLine},           {0.27f, kLine},      {0.31f, kLight},
                               {0.8f, {1, 1, 1, 0.22f}}, {1.8f, {1, 1, 1, 0}}};
constexpr int kWidth = std::size(kStripes);

Vector2 ToVector(Vector2Int point) {
  return {static_cast<float>(point.x), static_cast<float>(point.y)};
}
Vector2 Direction(Vector2Int from, Vector2Int to) {
  const auto sign = [](int way) { return static_cast<float>((way > 0) - (way < 0)); };
  return {sign(to.x - from.x), sign(to.y - from.y)};
}
// Into the land.
Vector2 RightOf(Vector2 way) {
  return {way.y, -way.x};
}

class Ribbon {
 public:
  explicit Ribbon(const WorldMapATGrid::Border& border) : border(border) {
    // A spit of land is too narrow for all of the light.
    for (size_t i = 0; i < border.size(); ++i) {
      if (!IsSpit(i)) continue;
      const Vector2 side = ToVector(At(i + 1)) - ToVector(At(i));
      // Light from either side may reach the middle at most: a spit one tile wide limits it to
      // 0.5, for the whole border.
      deepest = std::min(deepest, (std::abs(side.x) + std::abs(side.y)) / 2);
    }
  }

  std::shared_ptr<Mesh> Piece(size_t from, size_t to) const {
    auto mesh = std::make_shared<Mesh>();
    // Both ends are included, so neighbouring pieces share a corner and leave no gap. 20 corners
    // give 0 to 16 and 16 to 20, where 20 wraps round to 0.
    for (size_t i = from; i <= to; ++i) AddCorner(*mesh, i);
    mesh->ShapeChanged();
    return mesh;
  }

 private:
  Vector2Int At(size_t i) const { return border[i % border.size()]; }
  bool TurnsRight(size_t i) const {
    // Adding the size first keeps the unsigned index from running below 0 at corner 0.
    const size_t before = i + border.size() - 1;
    return Direction(At(i), At(i + 1)) == RightOf(Direction(At(before), At(i)));
  }
  bool IsSpit(size_t i) const { return TurnsRight(i) && TurnsRight(i + 1); }

  void AddCorner(Mesh& mesh, size_t i) const {
    const Vector2 in1 = RightOf(Direction(At(i + border.size() - 1), At(i))),
                  in2 = RightOf(Direction(At(i), At(i + 1)));
    const bool isOutward = TurnsRight(i);
    const Vector2 center = ToVector(At(i)) + (in1 + in2) * (isOutward ? kRound : -kRound);
    for (int part = 0; part <= kArc; ++part) {
      const float angle = kPi / 2 * static_cast<float>(part) / kArc;
      const Vector2 in = in1 * std::cos(angle) + in2 * std::sin(angle);
      for (const Stripe& stripe : kStripes) {
        const float depth = std::min(stripe.in, deepest);
        // An outward corner curves around a center inside the land, so its radius shrinks with
        // depth. From `kRound` on none is left and all five rows meet in one point: depth 0.8 lies
        // 0.8 from both sides. An inward corner curves around a center outside the land, and its
        // radius grows.
        const Vector2 point = !isOutward       ? center + in * (kRound + depth)
                              : depth < kRound ? center - in * (kRound - depth)
                                               : center + (in1 + in2) * (depth - kRound);
        mesh.vertices.push_back({point.x, 0, point.y});
        mesh.colors.push_back(stripe.color);
      }
      Join(mesh);
    }
  }

  // The last two rows of points.
  static void Join(Mesh& mesh) {
    const int row = static_cast<int>(mesh.vertices.size()) - kWidth, before = row - kWidth;
    if (before < 0) return;
    for (int i = 0; i + 1 < kWidth; ++i) {
      mesh.triangles.insert(mesh.triangles.end(),
                            {before + i, row + i, row + i + 1, before + i, row + i + 1, before + i + 1});
    }
  }

  const WorldMapATGrid::Border& border;
  float deepest = kStripes[kWidth - 1].in;
};

}  // namespace

std::vector<std::shared_ptr<Mesh>> BorderRibbon::Of(const WorldMapATGrid::Border& border) {
  std::vector<std::shared_ptr<Mesh>> pieces;
  const Ribbon ribbon(border);
  for (size_t from = 0; from < border.size(); from += kCornersInPiece) {
    pieces.push_back(ribbon.Piece(from, std::min(from + kCornersInPiece, border.size())));
  }
  return pieces;
}
