// A solid or a surface made of coloured triangles.
//
// One sun lights every scene. What a mesh looks like from one direction (which triangles face the viewer, and
// how light they are) is worked out once and kept, so drawing it again only moves its points.
#pragma once

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/values/Matrix.h"

class Mesh {
 public:
  std::vector<Vector3> vertices;
  // One a vertex, or none at all: such a mesh is drawn in its own colours, without light and from both sides.
  std::vector<Vector3> normals;
  std::vector<Vector2> uv;     // may be empty
  std::vector<Color> colors;   // may be empty: white
  std::vector<int> triangles;  // three vertices each, clockwise seen from outside

  // To be called after writing the lists above: colours alone are the cheaper change.
  void ShapeChanged();
  void ColorsChanged();
  // Another one after each change, and no two meshes have the same.
  uint64_t Edition() const { return std::max(shapeVersion, colorVersion); }

  struct Box {
    Vector3 center, half;
  };
  const Box& Bounds() const;

  // The visible part from one direction: points to move, their lit colours, and triangles between them.
  struct View {
    std::vector<int> points;
    std::vector<Color> colors;
    std::vector<int> triangles;
  };
  // For an object placed like this and a viewer who looks along `forward`.
  const View& SeenAlong(const Matrix& placement, Vector3 forward) const;
  // The same with what faces away, for who tells it apart himself.
  const View& SeenAllRound(const Matrix& placement) const;

  // How light a surface is, by its direction in the world.
  static Color LightOn(Vector3 normal);

 private:
  struct Directions {
    Vector3 facing, axes[3];  // in the mesh's own space; facing nowhere: all round
    bool IsNear(const Directions& other) const;
  };
  struct Known {
    Directions directions;
    uint64_t shape = 0, colors = 0;
    View view;
  };
  static Directions AxesOf(const Matrix& placement);
  const View& Seen(const Directions& from) const;
  void Choose(const Directions& from, View& view) const;
  void Light(const Directions& from, View& view) const;

  mutable Box bounds;
  mutable bool hasBounds = false;
  inline static std::atomic<uint64_t> lastVersion = 0;  // of all meshes; other threads make some
  uint64_t shapeVersion = ++lastVersion, colorVersion = shapeVersion;
  mutable std::vector<std::unique_ptr<Known>> known;  // a few; figures turn, buildings don't
  mutable size_t oldest = 0;
};
