/*
 * Builds coloured triangle meshes in chained calls. The top of a stack of places gives the matrix
 * and the limb for each new shape. Hard shapes pass through Face, one flat polygon at a time;
 * round bodies go through Skin to Soft, which shares corners between triangles; Meadow writes its
 * grid itself. Corners stay in the model's space until FinishLimbs takes those of named limbs back
 * to their joints. One row of random numbers and the measures of the last Block are shared, so the
 * order of calls matters; FinishLimbs gives the limbs away and must come last.
 */
#include "engine/models/Solids.h"

// A linear congruential generator that wraps at 32 bits. The low eight bits, which repeat soonest,
// are dropped, and the 24 left fit a float exactly, so the result stays below 1. Face takes one
// number for its tone, so one more face changes the colours of those after it.
float Solids::Chance() {
  random = random * 1664525u + 1013904223u;
  return static_cast<float>(random >> 8) / static_cast<float>(1 << 24);
}

Solids& Solids::At(Vector3 foot, float degrees, float scale) {
  // The first place stays, with the trunk as its limb, so earlier places have no say in where this
  // stands.
  places.resize(1);
  return Push(foot, degrees, scale);
}

Solids& Solids::Push(Vector3 foot, float degrees, float scale) {
  // The new place is complete before push_back may move the vector, so last is still valid when it
  // is read.
  const Place& last = places.back();
  places.push_back(
      {last.matrix * Matrix::Placed(foot, Quaternion::AngleAxis(degrees, {0, 1, 0}), {scale, scale, scale}),
       last.limb});
  return *this;
}

Solids& Solids::Bend(Vector3 joint, Vector3 degrees) {
  const Place& last = places.back();
  places.push_back({last.matrix * Matrix::Placed(joint, Quaternion::Euler(degrees), {1, 1, 1}), last.limb});
  return *this;
}

// Without KeepLimbs a joint only bends the place, and what follows goes into the mesh in force.
// With it the joint opens a limb of its own, and the place points to that limb until Back.
Solids& Solids::Joint(const char* name, Vector3 joint, Vector3 degrees) {
  Bend(joint, pose ? degrees + pose(name) : degrees);
  if (!keepsLimbs) return *this;
  Place& place = places.back();
  const std::string& parent = limbs[place.limb].path;
  // The parent's index is stored before the place is pointed at the new limb. Limbs are only
  // appended, so a parent comes before its children.
  limbs.push_back({parent.empty() ? name : parent + "/" + name, place.matrix, place.limb});
  place.limb = limbs.size() - 1;
  return *this;
}

// Takes the directions of the place without its scale and turns them round. Given to Joint as
// degrees, the result cancels the turns so far; what the pose adds comes on top.
Vector3 Solids::Upright() const {
  const Matrix& place = places.back().matrix;
  return Quaternion::LookRotation(place.z, place.y).Inverse().ToEuler();
}

Solids& Solids::Back() {
  // The first place is never taken away, since the shapes read places.back().
  if (places.size() > 1) places.pop_back();
  return *this;
}

void Solids::Face(std::initializer_list<Vector3> corners, Color color) {
  Face(corners.begin(), static_cast<int>(corners.size()), color);
}

// Wants at least three corners of a flat, convex polygon. Their order sets where the normal
// points: Ground goes from -x, -z to +z and then to +x, and its normal points up.
void Solids::Face(const Vector3* corners, int count, Color color) {
  Mesh* mesh = limbs[places.back().limb].mesh.get();
  auto first = static_cast<int>(mesh->vertices.size());
  const Matrix& place = places.back().matrix;
  for (int i = 0; i < count; ++i) mesh->vertices.push_back(place * corners[i]);
  const Vector3* v = mesh->vertices.data() + first;
  Vector3 normal = (v[1] - v[0]).Cross(v[2] - v[0]).Normalized();
  // The foot of a wall lies in the shade of what surrounds it.
  float tone = Between(0.965f, 1.025f);
  float low = v[0].y, high = v[0].y;
  for (int i = 1; i < count; ++i) {
    low = std::min(low, v[i].y);
    high = std::max(high, v[i].y);
  }
  // Small faces have one colour, which draws faster.
  bool isEven = high - low < 0.45f;
  for (int i = 0; i < count; ++i) {
    float height = isEven ? (low + high) / 2 : v[i].y;
    // A wall from 0 to 2 gets 0.80 at its foot and 1 at its top. One from 0 to 0.36 counts as
    // even: its height is 0.18 throughout, which gives about 0.85.
    float shade = normal.y < 0.5f ? 0.80f + 0.20f * Clamp01(height / 0.7f) : 1;
    // A darkened colour is as solid as before.
    mesh->colors.push_back({color.r * tone * shade, color.g * tone * shade, color.b * tone * shade, 1});
    mesh->normals.push_back(normal);
  }
  // A fan round the first corner: four corners give two triangles, eight give six.
  for (int i = 2; i < count; ++i) {
    mesh->triangles.insert(mesh->triangles.end(), {first, first + i - 1, first + i});
  }
}

// A net of points, ring by ring.
void Solids::Soft(const Vector3* points, int rings, int sides, const Ring* colors, const Color* under) {
  Mesh* mesh = limbs[places.back().limb].mesh.get();
  const auto first = static_cast<int>(mesh->vertices.size());
  const Matrix& place = places.back().matrix;
  // Light wraps round what is soft, and a little more of it falls on the front: on faces.
  constexpr Vector3 kWrapped{0, 0.5f, -0.4f};
  for (int ring = 0; ring < rings; ++ring) {
    const int low = std::max(ring - 1, 0), high = std::min(ring + 1, rings - 1);
    for (int i = 0; i < sides; ++i) {
      const int before = (i + sides - 1) % sides, after = (i + 1) % sides;
      // The normal comes from the neighbours along the body and round it, so light runs smoothly
      // over the triangles. The first and last ring stand in for the neighbour that they lack.
      const Vector3 along = points[high * sides + i] - points[low * sides + i];
      const Vector3 round = points[ring * sides + before] - points[ring * sides + after];
      Vector3 normal = along.Cross(round).Normalized();
      if (normal == Vector3()) {  // the tip
        // The points of a closed ring are one, so the cross product is zero. The line to the tip
        // from the middle of the ring next to it is used instead; two points half a turn apart
        // give that middle.
        const int inner = ring == 0 ? 1 : ring - 1;
        normal = (points[ring * sides] - (points[inner * sides] + points[inner * sides + sides / 2]) / 2)
                     .Normalized();
      }
      mesh->vertices.push_back(place * points[ring * sides + i]);
      normal = place.Turn(normal).Normalized();
      mesh->normals.push_back((normal + kWrapped).Normalized());
      // Under is mixed in by the normal before light is wrapped round it: nothing at a normal.y of
      // -0.0625 and above, all of it at -0.6875 and below.
      const Color& color = colors[ring].color;
      mesh->colors.push_back(
          (under ? Lerp(color, *under, Clamp01(-1.6f * normal.y - 0.1f)) : color).WithAlpha(1));
    }
  }
  for (int ring = 0; ring + 1 < rings; ++ring) {
    for (int i = 0; i < sides; ++i) {
      const int next = (i + 1) % sides, low = first + ring * sides, high = low + sides;
      // This triangle has two corners on the lower ring, the other one two on the upper. Where
      // that ring is closed to a point, the triangle would have no area and is left out.
      if (colors[ring].wide > 0)
        mesh->triangles.insert(mesh->triangles.end(), {low + next, high + i, low + i});
      if (colors[ring + 1].wide > 0)
        mesh->triangles.insert(mesh->triangles.end(), {low + next, high + next, high + i});
    }
  }
}

Solids& Solids::Skin(std::span<const Ring> rings, int sides, const Color* under) {
  const auto count = static_cast<int>(rings.size());
  std::vector<Vector3> points;
  points.reserve(static_cast<size_t>(count * sides));
  // Colour is not compared, so two equal rings of different colours still cut the skin.
  auto isEdge = [&](int ring) {
    const Ring &one = rings[ring], &other = rings[ring + 1];
    return one.at == other.at && one.wide == other.wide && one.deep == other.deep;
  };
  for (int ring = 0; ring < count; ++ring) {
    // Rings at one place stand alike, whatever comes before and after each of them.
    int low = ring, high = ring;
    while (low > 0 && rings[low].at == rings[ring].at) --low;
    while (high + 1 < count && rings[high].at == rings[ring].at) ++high;
    const Vector3 along = rings[high].at - rings[low].at;
    // With no direction to go by, as when the rings all lie at one place, the path counts as
    // upright.
    const Vector3 line = along == Vector3() ? Vector3(0, 1, 0) : along.Normalized();
    // The x axis without its part along the path. Its length is 0.6 where line.x is 0.8; nearer to
    // x it would shrink to nothing and give no direction.
    Vector3 wide = Vector3(1, 0, 0) - line * line.x;
    // Across a path that runs along x, wide is high; all of such a path alike, or its rings would twist.
    wide = wide.Length() > 0.6f ? wide.Normalized() : Vector3(0, 0, 1).Cross(line).Normalized();
    const Vector3 deep = wide.Cross(line);
    for (int i = 0; i < sides; ++i) {
      // Half a step of turn puts a flat side to the front, not a corner: four sides have their
      // corners at 45, 135, 225 and 315 degrees.
      const float angle = (static_cast<float>(i) + 0.5f) * 2 * kPi / static_cast<float>(sides);
      const float side = std::sin(angle);
      // Whole division gives one fold for every four sides: two for ten sides, none below four.
      const float fold = 1 + rings[ring].folds * std::sin(angle * static_cast<float>(sides / 4));
      points.push_back(rings[ring].at - wide * (side * rings[ring].wide * fold) -
                       deep * (std::cos(angle) * rings[ring].deep * fold) +
                       line * (rings[ring].lift * (side * side - 0.5f)));
    }
  }
  // Of two equal rings one ends a piece and the other starts the next, so they share no normals. A
  // piece of one ring, as the middle of three equal ones, has no surface and is passed over.
  for (int from = 0; from < count;) {
    int to = from + 1;
    while (to < count && !isEdge(to - 1)) ++to;
    if (to - from > 1) Soft(points.data() + from * sides, to - from, sides, rings.data() + from, under);
    from = to;
  }
  return *this;
}

Solids& Solids::Egg(Vector3 middle, Vector3 radius, Color color, int sides) {
  Ring rings[9];
  // More sides bring more rings, at even angles from pole to pole; nine is what the array holds.
  const int count = sides > 9 ? 9 : sides > 6 ? 7 : 5;
  for (int i = 0; i < count; ++i) {
    const float up = -std::cos(kPi * static_cast<float>(i) / static_cast<float>(count - 1));
    // The ends are set to exactly 0, which rounding in the root might miss, because Soft asks
    // whether wide is above 0.
    const float size = i == 0 || i == count - 1 ? 0 : std::sqrt(1 - up * up);
    rings[i] = {middle + Vector3(0, up * radius.y, 0), radius.x * size, radius.z * size, color};
  }
  return Skin(std::span(rings, static_cast<size_t>(count)), sides);
}

// Comes after the shapes that it colours. Corners are taken back into the place's own units first.
// At half the radius the colour has 0.75 squared, about 0.56, of its strength.
Solids& Solids::Stain(Vector3 middle, float radius, Color color, float strength) {
  Mesh& mesh = *limbs[places.back().limb].mesh;
  const Matrix back = places.back().matrix.Inverse();
  for (size_t i = 0; i < mesh.vertices.size(); ++i) {
    const float part = (back * mesh.vertices[i] - middle).Length() / radius;
    if (part < 1)
      mesh.colors[i] = Lerp(mesh.colors[i], color, strength * (1 - part * part) * (1 - part * part));
  }
  return *this;
}

Solids& Solids::Bar(Vector3 from, Vector3 to, float radius, Color color, float top, int sides) {
  // The doubled rings cut the bar into a cap, a side and a cap, which keeps the rims sharp. With
  // top 0 the last three rings are equal and the end cap falls away.
  const Ring foot{from, radius, radius, color}, end{to, radius * top, radius * top, color};
  const Ring closedFoot{from, 0, 0, color}, closedEnd{to, 0, 0, color};
  return Skin({closedFoot, foot, foot, end, end, closedEnd}, sides);
}

Solids& Solids::Block(Vector3 foot, Vector3 size, Color color, float top) {
  // Patch reads these measures in the place then in force, so details go on before the place
  // changes or another Block is built.
  wallFoot = foot;
  wallSize = size;
  wallTop = top;
  patches = 0;
  float x = size.x / 2, z = size.z / 2, h = size.y;
  auto low = [&](float sx, float sz) { return foot + Vector3(sx * x, 0, sz * z); };
  auto high = [&](float sx, float sz) { return foot + Vector3(sx * x * top, h, sz * z * top); };
  Face({low(-1, -1), high(-1, -1), high(1, -1), low(1, -1)}, color);
  Face({low(1, -1), high(1, -1), high(1, 1), low(1, 1)}, color);
  Face({low(1, 1), high(1, 1), high(-1, 1), low(-1, 1)}, color);
  Face({low(-1, 1), high(-1, 1), high(-1, -1), low(-1, -1)}, color);
  if (top > 0) Face({high(-1, -1), high(-1, 1), high(1, 1), high(1, -1)}, color);
  return *this;
}

// With top 0 a quad would have two corners in one point, so triangles run to the tip and no lid is
// made. The underside stays open, and the measures of the last Block are left alone.
Solids& Solids::Round(Vector3 foot, float radius, float height, Color color, float top, int sides) {
  std::vector<Vector3> rim;
  auto point = [&](int i, float r, float y) {
    float angle = (static_cast<float>(i) + 0.5f) * 2 * kPi / static_cast<float>(sides);
    return foot + Vector3(-std::sin(angle) * r, y, -std::cos(angle) * r);
  };
  for (int i = 0; i < sides; ++i) {
    Vector3 a = point(i, radius, 0), b = point(i + 1, radius, 0);
    if (top > 0) {
      Face({b, point(i + 1, radius * top, height), point(i, radius * top, height), a}, color);
      rim.push_back(point(i, radius * top, height));
    } else {
      Face({b, foot + Vector3(0, height, 0), a}, color);
    }
  }
  if (top > 0) {
    Face(rim.data(), sides, color);
  }
  return *this;
}

Solids& Solids::Dome(Vector3 foot, float radius, Color color, float height, int sides) {
  constexpr int kRings = 3;
  auto point = [&](int i, int ring) {
    float angle = (static_cast<float>(i) + 0.5f) * 2 * kPi / static_cast<float>(sides);
    // The rings stand at 0, 30 and 60 degrees, with 1, 0.87 and 0.5 of the radius; triangles to
    // the tip close the last band.
    float up = static_cast<float>(ring) / kRings * kPi / 2;
    float r = radius * std::cos(up);
    return foot + Vector3(-std::sin(angle) * r, radius * height * std::sin(up), -std::cos(angle) * r);
  };
  for (int ring = 0; ring < kRings; ++ring) {
    for (int i = 0; i < sides; ++i) {
      if (ring + 1 < kRings) {
        Face({point(i + 1, ring), point(i + 1, ring + 1), point(i, ring + 1), point(i, ring)}, color);
      } else {
        Face({point(i + 1, ring), foot + Vector3(0, radius * height, 0), point(i, ring)}, color);
      }
    }
  }
  return *this;
}

Solids& Solids::Ball(Vector3 middle, Vector3 radius, Color color, int sides) {
  // Rings from the bottom to the top, with a point at either end.
  constexpr float kHeights[] = {-0.55f, 0.25f, 0.80f};
  // A ring is turned by half a step against the one below, so its points lie over the middles of
  // the edges there and the bands are made of triangles.
  auto point = [&](int i, int ring) {
    float angle =
        (static_cast<float>(i) + 0.5f * static_cast<float>(ring)) * 2 * kPi / static_cast<float>(sides);
    float up = kHeights[ring], r = std::sqrt(1 - up * up);
    return middle + Vector3(-std::sin(angle) * r, up, -std::cos(angle) * r).Scaled(radius);
  };
  Vector3 bottom = middle - Vector3(0, radius.y, 0), top = middle + Vector3(0, radius.y, 0);
  for (int i = 0; i < sides; ++i) {
    Face({point(i, 0), bottom, point(i + 1, 0)}, color);
    for (int ring = 0; ring < 2; ++ring) {
      Face({point(i + 1, ring), point(i, ring + 1), point(i, ring)}, color);
      Face({point(i + 1, ring), point(i + 1, ring + 1), point(i, ring + 1)}, color);
    }
    Face({point(i + 1, 2), top, point(i, 2)}, color);
  }
  return *this;
}

Solids& Solids::Gable(Vector3 foot, Vector3 size, Color roof, Color wall, float eaves) {
  // The drop carries the slope on beyond the wall: with h 1, z 0.5 and eaves 0.15 the roof ends
  // 0.3 below the foot. The depth must not be 0.
  float x = size.x / 2, z = size.z / 2, h = size.y, drop = h / z * eaves;
  auto at = [&](float px, float py, float pz) { return foot + Vector3(px, py, pz); };
  Face({at(x, 0, -z), at(x, h, 0), at(x, 0, z)}, wall);
  Face({at(-x, 0, z), at(-x, h, 0), at(-x, 0, -z)}, wall);
  float ex = x + eaves, ez = z + eaves;
  Vector3 ridgeL = at(-ex, h, 0), ridgeR = at(ex, h, 0);
  Face({at(-ex, -drop, -ez), ridgeL, ridgeR, at(ex, -drop, -ez)}, roof);
  Face({at(ex, -drop, ez), ridgeR, ridgeL, at(-ex, -drop, ez)}, roof);
  return *this;
}

Solids& Solids::Hip(Vector3 foot, Vector3 size, Color roof, float ridge, float eaves) {
  float x = size.x / 2 + eaves, z = size.z / 2 + eaves, r = size.x / 2 * ridge;
  auto low = [&](float sx, float sz) { return foot + Vector3(sx * x, 0, sz * z); };
  Vector3 left = foot + Vector3(-r, size.y, 0), right = foot + Vector3(r, size.y, 0);
  // Without a ridge left and right are one point. Face takes its normal from the first three
  // corners and would get none from such a quad, so these sides become triangles.
  if (r > 0) {
    Face({low(-1, -1), left, right, low(1, -1)}, roof);
    Face({low(1, 1), right, left, low(-1, 1)}, roof);
  } else {
    Face({low(-1, -1), left, low(1, -1)}, roof);
    Face({low(1, 1), left, low(-1, 1)}, roof);
  }
  Face({low(1, -1), right, low(1, 1)}, roof);
  Face({low(-1, 1), left, low(-1, -1)}, roof);
  return *this;
}

Solids& Solids::Patch(int sides, float x, float y, float width, float height, Color color) {
  ++patches;
  for (int side = 0; side < 4; ++side) {
    // Bit 0 is Front, 1 Right, 2 BackSide and 3 Left, which is the order of both tables below.
    if (!(sides & (1 << side))) continue;
    // Along the wall, and out of it; walls that end narrower lean inwards. Later details lie on earlier ones.
    static constexpr Vector3 kAlong[] = {{1, 0, 0}, {0, 0, 1}, {-1, 0, 0}, {0, 0, -1}};
    static constexpr Vector3 kOut[] = {{0, 0, -1}, {1, 0, 0}, {0, 0, 1}, {-1, 0, 0}};
    // A call lies 0.006 further out than the one before, so surfaces do not fall together: the
    // third on a wall 1 deep lies 0.518 from the middle.
    float half = (side % 2 == 0 ? wallSize.z : wallSize.x) / 2 + 0.006f * static_cast<float>(patches);
    auto at = [&](float px, float py) {
      // With a top of 0.8 the wall stands at 0.9 of its distance halfway up. The test avoids a
      // division by 0 for a Block without height.
      float lean = 1 - (1 - wallTop) * (wallSize.y > 0 ? py / wallSize.y : 0);
      return wallFoot + kAlong[side] * px + kOut[side] * (half * lean) + Vector3(0, py, 0);
    };
    float left = x - width / 2, right = x + width / 2;
    Face({at(left, y), at(left, y + height), at(right, y + height), at(right, y)}, color);
  }
  return *this;
}

Solids& Solids::Windows(int sides, int count, float y, float width, float height, Color color) {
  for (int side = 0; side < 4; ++side) {
    if (!(sides & (1 << side))) continue;
    float length = side % 2 == 0 ? wallSize.x : wallSize.z;
    for (int i = 0; i < count; ++i) {
      // The middles of equal shares: two windows on a length of 2 stand at -0.5 and 0.5.
      float x = length * ((static_cast<float>(i) + 0.5f) / static_cast<float>(count) - 0.5f);
      // The frame goes first, so the pane lies in front of it.
      Patch(1 << side, x, y - 0.05f, width + 0.1f, height + 0.1f, paint::White);
      Patch(1 << side, x, y, width, height, color);
    }
  }
  return *this;
}

Solids& Solids::Door(float x, float width, float height, Color color) {
  Patch(Front, x, 0, width + 0.14f, height + 0.07f, paint::DarkWood);
  return Patch(Front, x, 0, width, height, color);
}

Solids& Solids::Beams(Color color, float width) {
  for (int side = 0; side < 4; ++side) {
    float length = side % 2 == 0 ? wallSize.x : wallSize.z;
    // Two posts and a beam, which end 0.04 below the wall's upper edge. Four sides take twelve
    // calls of Patch, so the next detail lies 13 times 0.006, or 0.078, out.
    Patch(1 << side, -length / 2 + width / 2, 0, width, wallSize.y - 0.04f, color);
    Patch(1 << side, length / 2 - width / 2, 0, width, wallSize.y - 0.04f, color);
    Patch(1 << side, 0, wallSize.y - width - 0.04f, length, width, color);
  }
  return *this;
}

Solids& Solids::House(Vector3 foot, Vector3 size, Color wall, Color roof, float roofHeight) {
  Block(foot, size, wall).Beams(paint::Timber, 0.08f);
  Windows(Left | Right, 1, size.y * 0.4f, 0.28f, size.y * 0.32f, paint::Glass);
  // Gable does not touch the measures of the walls, so a Door can still follow a House.
  return Gable(foot + Vector3(0, size.y, 0), {size.x, roofHeight, size.z}, roof, wall);
}

Solids& Solids::Chimney(Vector3 foot, float height) {
  return Block(foot, {0.24f, height, 0.24f}, paint::Brick)
      .Block(foot + Vector3(0, height, 0), {0.32f, 0.08f, 0.32f}, paint::DarkStone);
}

Solids& Solids::Battlements(Vector3 foot, Vector3 size, Color color, int perSide) {
  float x = size.x / 2, z = size.z / 2, thick = std::min(size.x, size.z) * 0.14f;
  for (int i = 0; i < perSide; ++i) {
    // Runs from -1 to 1; a single block stands in the middle, which avoids a division by 0.
    float t = perSide > 1 ? 2.0f * static_cast<float>(i) / static_cast<float>(perSide - 1) - 1 : 0;
    float px = t * (x - thick / 2), pz = t * (z - thick / 2);
    Block(foot + Vector3(px, 0, -z + thick / 2), {thick * 1.3f, size.y, thick}, color);
    Block(foot + Vector3(px, 0, z - thick / 2), {thick * 1.3f, size.y, thick}, color);
    // The rows in front and behind already hold the corners: three per side make eight blocks, not
    // twelve.
    if (i == 0 || i == perSide - 1) continue;
    Block(foot + Vector3(-x + thick / 2, 0, pz), {thick, size.y, thick * 1.3f}, color);
    Block(foot + Vector3(x - thick / 2, 0, pz), {thick, size.y, thick * 1.3f}, color);
  }
  return *this;
}

Solids& Solids::Tower(Vector3 foot, float radius, float height, Color wall, Color roof) {
  // Each part starts where the one below ends: with radius 1 and height 3 the tip is at 3 + 0.35 +
  // 2 = 5.35.
  Round(foot, radius, height, wall, 0.92f);
  Round(foot + Vector3(0, height, 0), radius * 1.18f, radius * 0.35f, wall);
  return Cone(foot + Vector3(0, height + radius * 0.35f, 0), radius * 1.3f, radius * 2, roof);
}

Solids& Solids::Steps(Vector3 foot, Vector3 size, Color color, int count) {
  float rise = size.y / static_cast<float>(count), deep = size.z / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    // The steps share one back, so a middle moves back by half of the depth lost: a depth of 3 in
    // three steps gives 3, 2 and 1, with middles at 0, 0.5 and 1.
    float depth = size.z - deep * static_cast<float>(i);
    Block(foot + Vector3(0, rise * static_cast<float>(i), (size.z - depth) / 2), {size.x, rise, depth},
          color);
  }
  return *this;
}

Solids& Solids::Plinth(Vector3 foot, Vector3 size, Color color, int count) {
  float rise = size.y / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    // A step draws in by its own height on all sides: 2 wide and 0.4 high in two steps gives
    // widths of 2 and 1.6. The size must exceed what the top step loses.
    float narrower = 2 * rise * static_cast<float>(i);
    Block(foot + Vector3(0, rise * static_cast<float>(i), 0), {size.x - narrower, rise, size.z - narrower},
          color);
  }
  return *this;
}

Solids& Solids::Ground(Vector3 middle, float width, float depth, Color color) {
  float x = width / 2, z = depth / 2;
  Face({middle + Vector3(-x, 0, -z), middle + Vector3(-x, 0, z), middle + Vector3(x, 0, z),
        middle + Vector3(x, 0, -z)},
       color);
  std::vector<Color>& colors = limbs[places.back().limb].mesh->colors;
  // Face has just added these four colours with alpha 1; here they get the alpha that was asked
  // for.
  for (size_t corner = colors.size() - 4; corner < colors.size(); ++corner) colors[corner].a = color.a;
  return *this;
}

Solids& Solids::Meadow(Vector3 middle, float width, float depth, int cells, Color one, Color other) {
  Mesh* mesh = limbs[places.back().limb].mesh.get();
  auto first = static_cast<int>(mesh->vertices.size());
  // Neighbouring cells share corners, so the random colours blend. Four cells each way take 25
  // corners and 32 triangles. Cells must be at least 1, as it is a divisor.
  int row = cells + 1;
  for (int i = 0; i < row * row; ++i) {
    float x = static_cast<float>(i % row) / static_cast<float>(cells) - 0.5f;
    float z = static_cast<float>(i / row) / static_cast<float>(cells) - 0.5f;
    mesh->vertices.push_back(places.back().matrix * (middle + Vector3(x * width, 0, z * depth)));
    // Not turned by the place, so this wants a level one.
    mesh->normals.push_back({0, 1, 0});
    mesh->colors.push_back(Lerp(one, other, Chance()));
  }
  for (int z = 0; z < cells; ++z) {
    for (int x = 0; x < cells; ++x) {
      int corner = first + z * row + x;
      mesh->triangles.insert(mesh->triangles.end(), {corner, corner + row, corner + row + 1,  //
                                                     corner, corner + row + 1, corner + 1});
    }
  }
  return *this;
}

Solids& Solids::Rows(Vector3 middle, float width, float depth, int count, Color soil, Color crop,
                     float height) {
  Ground(middle + Vector3(0, 0.015f, 0), width, depth, soil);
  float step = depth / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    float z = -depth / 2 + step * (static_cast<float>(i) + 0.5f);
    float tall = height * Between(0.85f, 1.15f);
    Block(middle + Vector3(0, 0.015f, z), {width * 0.92f, tall, step * 0.62f}, crop, 0.86f);
  }
  return *this;
}

Solids& Solids::Water(Vector3 middle, float radius, int sides) {
  // Each disc starts on top of the one below, at 0, 0.03 and 0.04. The last reaches about 0.73 of
  // the radius from the middle, so it stays inside the shore.
  Round(middle, radius * 1.14f, 0.03f, paint::Sand, 0.97f, sides);
  Round(middle + Vector3(0, 0.03f, 0), radius, 0.01f, paint::Lake, 1, sides);
  return Round(middle + Vector3(-radius * 0.2f, 0.04f, radius * 0.2f), radius * 0.45f, 0.005f,
               Color::Rgb(0x8FD4E8), 1, sides);
}

Solids& Solids::Tree(Vector3 foot, float size) {
  Color leaf = Lerp(paint::Leaf, Color::Rgb(0xA9C250), Chance() * 0.6f);
  Round(foot, size * 0.09f, size * 0.45f, paint::Timber, 0.8f, 5);
  // The crown reaches from 0.34 to 1.10 of the size and so hides the top of the trunk at 0.45.
  Ball(foot + Vector3(0, size * 0.72f, 0), {size * 0.36f, size * 0.38f, size * 0.36f}, leaf, 6);
  return *this;
}

Solids& Solids::Pine(Vector3 foot, float size) {
  Color leaf = Lerp(paint::DarkLeaf, paint::Leaf, Chance() * 0.35f);
  Round(foot, size * 0.07f, size * 0.22f, paint::Timber, 1, 5);
  // The cones overlap from 0.48 to 0.68 of the size, and the upper one ends at the full size.
  Cone(foot + Vector3(0, size * 0.18f, 0), size * 0.32f, size * 0.5f, leaf, 6);
  return Cone(foot + Vector3(0, size * 0.48f, 0), size * 0.24f, size * 0.52f, leaf * 1.08f, 6);
}

Solids& Solids::Rock(Vector3 foot, float size, Color color) {
  float width = size * Between(0.85f, 1.1f);
  Push(foot, Between(0, 90));
  Round({}, width * 0.5f, size * 0.34f, color, Between(0.72f, 0.85f), 6);
  Round({0, size * 0.34f, 0}, width * 0.39f, size * 0.2f, color * 1.06f, 0.5f, 6);
  return Back();
}

Solids& Solids::Tent(Vector3 foot, float size, Color cloth) {
  float x = size * 0.5f, z = size * 0.45f, h = size * 0.72f;
  auto at = [&](float px, float py, float pz) { return foot + Vector3(px, py, pz); };
  // The ridge runs from front to back; the entrance is the dark gap in front.
  Face({at(-x, 0, z), at(0, h, z), at(0, h, -z), at(-x, 0, -z)}, cloth);
  Face({at(x, 0, -z), at(0, h, -z), at(0, h, z), at(x, 0, z)}, cloth * 0.97f);
  Face({at(-x, 0, -z), at(0, h, -z), at(x, 0, -z)}, cloth * 0.9f);
  Face({at(x, 0, z), at(0, h, z), at(-x, 0, z)}, cloth * 0.9f);
  // Lies 0.01 in front of the cloth, as two faces in one plane would flicker.
  Face({at(-x * 0.42f, 0, -z - 0.01f), at(0, h * 0.72f, -z - 0.01f), at(x * 0.42f, 0, -z - 0.01f)},
       paint::DarkWood);
  return *this;
}

// The cloth's middle is half its width from the joint, so its edge lies at the joint and the limb
// turns about the pole.
Solids& Solids::Flag(Vector3 foot, float height, Color cloth) {
  Block(foot, {0.07f, height, 0.07f}, paint::DarkWood);
  // A thin wedge, so that it shows from every side.
  return Joint("flag", foot + Vector3(0.03f, height * 0.66f, 0))
      .Block({height * 0.2f, 0, 0}, {height * 0.4f, height * 0.3f, 0.05f}, cloth)
      .Back();
}

Solids& Solids::Fence(Vector3 from, Vector3 to, Color color) {
  Vector3 way = to - from;
  float length = way.Length();
  // A turn about y carries x towards -z, hence the sign: a way along +z gives -90 degrees. The
  // turn is only vertical, so both ends should stand equally high.
  float degrees = std::atan2(-way.z, way.x) / kDegree;
  Push(from, degrees);
  Block({length / 2, 0.16f, 0}, {length, 0.07f, 0.05f}, color);
  // A length of 2 gives three posts, 1 apart. At least two are set, so the division below is never
  // by 0.
  int posts = std::max(2, static_cast<int>(length / 0.7f) + 1);
  for (int i = 0; i < posts; ++i) {
    Block({length * static_cast<float>(i) / static_cast<float>(posts - 1), 0, 0}, {0.09f, 0.34f, 0.09f},
          color);
  }
  return Back();
}

Solids& Solids::Barrel(Vector3 foot, float size) {
  return Round(foot, 0.15f * size, 0.36f * size, paint::Plank, 1, 6);
}

Solids& Solids::Crates(Vector3 foot, float size) {
  // Beams has to follow at once, while the large crate is still the last Block.
  Block(foot, {0.4f * size, 0.36f * size, 0.4f * size}, paint::Plank).Beams(paint::Timber, 0.05f * size);
  return Push(foot + Vector3(0.42f * size, 0, 0.1f * size), 20)
      .Block({}, {0.3f * size, 0.28f * size, 0.3f * size}, paint::Straw)
      .Back();
}

// Without KeepLimbs the trunk holds the whole model. With it this returns the trunk alone, and the
// other limbs are dropped.
std::shared_ptr<Mesh> Solids::Finish() {
  return FinishLimbs()[0].mesh;
}

std::vector<Solids::Limb> Solids::FinishLimbs() {
  for (Limb& limb : limbs) {
    if (!limb.path.empty()) {
      // The place leads from the limb to the model, so its inverse brings the corners home.
      // Normals are made unit length again, as a scaled place would change it. The trunk has no
      // path and stays as it is.
      const Matrix back = limb.place.Inverse();
      for (Vector3& vertex : limb.mesh->vertices) vertex = back * vertex;
      for (Vector3& normal : limb.mesh->normals) normal = back.Turn(normal).Normalized();
    }
    limb.mesh->ShapeChanged();
  }
  // Leaves no limbs behind, so there is no mesh to build on afterwards.
  return std::move(limbs);
}
