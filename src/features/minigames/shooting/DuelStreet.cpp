/*
 * Builds a street out of meshes made in code and keeps one weed rolling across it. OnCreate makes
 * one child object for each part: the sky and the sun come straight from rings of coloured points,
 * the rest from builder functions that Built runs on a fresh Solids. Builders nest through Push
 * and Back, which set a local frame, so a house is written around its own origin and placed by its
 * caller. OnFrame moves the weed that OnCreate has stored, so it needs OnCreate to have run. A
 * second component gives its own object the mesh of a bullet.
 */
#include "features/minigames/shooting/DuelStreet.h"

#include <cmath>
#include <functional>

#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Solids.h"
#include "engine/scene/Time.h"

using namespace paint;

REGISTER_COMPONENT(DuelStreet)
REGISTER_COMPONENT(DuelBullet)

namespace {

constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}

// Lower numbers belong further back. The gaps leave room for layers in between, as the road takes
// with Earth + 1.
enum Order { Sky = -300, Sun = -290, Mountains = -200, Earth = -100, Town = 0 };

// Rings of as many points, each joined with the one before it.
std::shared_ptr<Mesh> Joined(size_t rings, int sides,
                             const std::function<void(Mesh& mesh, size_t ring, float angle)>& addPoint) {
  // addPoint has to add exactly one vertex per call, because the triangles find their corners by
  // counting: ring * sides + side.
  auto mesh = std::make_shared<Mesh>();
  for (size_t ring = 0; ring < rings; ++ring) {
    for (int side = 0; side < sides; ++side) {
      addPoint(*mesh, ring, static_cast<float>(side) * 2 * kPi / static_cast<float>(sides));
      // The first ring has none before it to be joined with.
      if (ring == 0) continue;
      // The modulo closes the ring. With 24 sides, ring 1 and side 23 give here 47 and next 24, so
      // the two triangles are 23, 47, 24 and 23, 24, 0.
      const int here = static_cast<int>(ring) * sides + side,
                next = static_cast<int>(ring) * sides + (side + 1) % sides;
      mesh->triangles.insert(mesh->triangles.end(),
                             {here - sides, here, next, here - sides, next, next - sides});
    }
  }
  return mesh;
}

// ---- the sky: a ring of colours all round, from the haze at the ground up

constexpr struct {
  // Height as a share of the distance: at kFar 300, an up of 0.5 lies 150 high.
  float up;
  Color color;
} kSky[] = {{-0.2f, Rgb(0xF2B27A)}, {0.02f, Rgb(0xFFD9A0)}, {0.1f, Rgb(0xFFC486)},
            {0.25f, Rgb(0xF49A76)}, {0.5f, Rgb(0xB96F86)},  {1.2f, Rgb(0x5C4C7C)}};

std::shared_ptr<Mesh> SkyRing() {
  constexpr float kFar = 300;
  return Joined(std::size(kSky), 24, [](Mesh& mesh, size_t ring, float angle) {
    mesh.vertices.push_back({kFar * std::sin(angle), kFar * kSky[ring].up, kFar * std::cos(angle)});
    mesh.colors.push_back(kSky[ring].color);
  });
}

// A disc with a wide glow, low over the end of the street.
std::shared_ptr<Mesh> SettingSun() {
  static constexpr struct {
    float radius;
    Color color;
  } kRings[] = {{0, Rgb(0xFFF6DC)},
                {11, Rgb(0xFFF0C4)},
                {11.6f, Color::Rgb(0xFFE6A0, 0.55f)},
                {60, Color::Rgb(0xFFC880, 0)}};
  // The 32 points of the first ring all fall on the centre, which fills the disc like a fan. The
  // short step from 11 to 11.6 softens its edge, and the long one to 60 fades the glow to nothing.
  return Joined(std::size(kRings), 32, [](Mesh& mesh, size_t ring, float angle) {
    const float radius = kRings[ring].radius;
    mesh.vertices.push_back({radius * std::cos(angle), radius * std::sin(angle), 0});
    mesh.colors.push_back(kRings[ring].color);
  });
}

void Mesas(Solids& s) {
  constexpr struct {
    float degrees, away, width, height;
  } kMesas[] = {{-24, 190, 60, 30}, {-9, 230, 34, 22},  {19, 200, 46, 36},   {33, 170, 60, 20},
                {58, 190, 80, 30},  {95, 180, 60, 24},  {130, 190, 70, 34},  {168, 190, 60, 26},
                {-50, 180, 70, 24}, {-88, 190, 60, 32}, {-125, 190, 80, 22}, {-158, 190, 50, 34}};
  for (const auto& mesa : kMesas) {
    // Degrees count from +z, the end of the street, towards +x: 19 degrees at 200 away stands near
    // x 65, z 189.
    const float around = mesa.degrees * kPi / 180;
    const Vector3 foot{mesa.away * std::sin(around), -2, mesa.away * std::cos(around)};
    // Distance pales the rock: 170 away takes 0.71 of the second colour, 230 takes 0.96.
    const Color rock = Lerp(Rgb(0xC9705A), Rgb(0xE2A07E), mesa.away / 240);
    // Two stages, whose 0.45 and 0.55 add up to the full height. The upper one is narrower and
    // starts where the lower one ends.
    s.Round(foot, mesa.width * 0.72f, mesa.height * 0.45f, rock, 0.72f, 9);
    s.Round(foot + Vector3{0, mesa.height * 0.45f, 0}, mesa.width * 0.45f, mesa.height * 0.55f,
            Lerp(rock, Rgb(0xB05A50), 0.4f), 0.9f, 9);
  }
}

// ---- the ground

void Ground(Solids& s) {
  s.Meadow({0, 0, 10}, 150, 150, 75, Rgb(0xD9A468), Rgb(0xC58E56));
}

// What wheels and boots have worn, in strips that grow thin towards their sides.
void Road(Solids& s) {
  constexpr float kStep = 0.5f;
  // Steps of a half are exact in floating point, so the strips meet without drifting apart.
  for (float z = -34; z < 60; z += kStep) {
    // The width swings between 0.32 and 0.52, while both ruts share one sway and so stay 3 apart.
    const float width = 0.42f + 0.1f * std::sin(z * 0.37f);
    for (float x : {-1.5f, 1.5f})
      s.Ground({x + 0.16f * std::sin(z * 0.2f), 0, z}, width, kStep, Rgb(0xBF8850));
  }
}

// ---- the houses; their fronts look towards -z

struct Front {
  float width, height;
  Color wall, trim, sign;
  // Counts those of the ground floor. The door takes one more bay, and an upper floor has a window
  // above every bay.
  int windows;
  bool hasUpperFloor = false, isGabled = false;
};

void Porch(Solids& s, const Front& f) {
  constexpr float kDeep = 1.9f, kStep = 0.28f, kRoof = 2.85f;
  s.Block({0, 0, -kDeep / 2}, {f.width, kStep, kDeep}, Plank);
  s.Block({0, 0, -kDeep - 0.22f}, {1.6f, 0.14f, 0.44f}, Timber);
  // At least two, or posts - 1 below could be zero. A front 7 wide gets 3 + 1 = 4 posts, at about
  // -3.35, -1.12, 1.12 and 3.35.
  const int posts = std::max(2, static_cast<int>(f.width / 2.2f) + 1);
  for (int i = 0; i < posts; ++i) {
    const float x = (f.width - 0.3f) * (static_cast<float>(i) / static_cast<float>(posts - 1) - 0.5f);
    s.Block({x, kStep, -kDeep + 0.14f}, {0.14f, kRoof - kStep, 0.14f}, f.trim);
    if (i > 0) {
      const float before =
          (f.width - 0.3f) * (static_cast<float>(i - 1) / static_cast<float>(posts - 1) - 0.5f);
      const float middle = (x + before) / 2;
      // A rail whose middle lies within 1 of the centre is left out, to keep the way from the step
      // open. On a front 7 wide that is the rail between -1.12 and 1.12.
      if (std::abs(middle) > 1) s.Block({middle, 1.05f, -kDeep + 0.14f}, {x - before, 0.09f, 0.07f}, f.trim);
    }
  }
  s.Block({0, kRoof, -kDeep / 2 - 0.08f}, {f.width + 0.2f, 0.13f, kDeep + 0.2f}, f.trim);
}

void Store(Solids& s, const Front& f) {
  constexpr float kDeep = 6, kSill = 1.2f;
  s.Block({0, 0, kDeep / 2}, {f.width, f.height, kDeep}, f.wall).Beams(f.trim, 0.16f);
  const float part = f.width / static_cast<float>(f.windows + 1);
  for (int i = 0; i <= f.windows; ++i) {
    const float x = part * (static_cast<float>(i) + 0.5f) - f.width / 2;
    // Whole division: 2 windows make bays 0 to 2 with the door in the middle one, 3 windows make
    // bays 0 to 3 with the door in bay 2, beside the middle.
    const bool isDoor = i == f.windows / 2;
    if (isDoor) {
      s.Patch(Solids::Front, x, 0.28f, 1.3f, 2.3f, f.trim)
          .Patch(Solids::Front, x, 0.28f, 1.04f, 2.16f, DarkWood);
    } else {
      s.Patch(Solids::Front, x, kSill - 0.1f, 1.3f, 1.5f, f.trim)
          .Patch(Solids::Front, x, kSill, 1.06f, 1.3f, Lamp);
      s.Patch(Solids::Front, x, kSill, 0.07f, 1.3f, f.trim)
          .Patch(Solids::Front, x, kSill + 0.6f, 1.06f, 0.07f, f.trim);
    }
    if (!f.hasUpperFloor) continue;
    s.Patch(Solids::Front, x, 3.9f, 1.2f, 1.5f, f.trim)
        .Patch(Solids::Front, x, 4, 0.96f, 1.3f, isDoor ? Lamp : Glass);
    s.Patch(Solids::Front, x, 4, 0.07f, 1.3f, f.trim);
  }
  // These belong to the walls of the house itself, so they come before the next block is added.
  s.Patch(Solids::Left | Solids::Right, 0, kSill, 1, 1.2f, Glass);
  if (f.isGabled) {
    // The quarter turn swaps the sides, which is why depth comes first and width last in the size.
    // The gable then faces the street.
    s.Push({0, f.height, kDeep / 2}, 90)
        .Gable({}, {kDeep, f.width * 0.42f, f.width}, Rgb(0x8A4E3A), f.wall, 0.4f)
        .Back();
  } else {
    // A front that makes the house look larger than it is.
    s.Block({0, f.height, 0.14f}, {f.width, 1.5f, 0.28f}, f.wall);
    // Heights count from the foot of the block just added, not from the ground: the sign runs from
    // 0.25 to 1.2 on a front 1.5 high.
    s.Patch(Solids::Front | Solids::BackSide, 0, 0.25f, f.width * 0.74f, 0.95f, f.sign);
    s.Patch(Solids::Front, 0, 0.5f, f.width * 0.5f, 0.16f, Cream)
        .Patch(Solids::Front, 0, 0.8f, f.width * 0.36f, 0.12f, Cream);
    s.Block({0, f.height + 1.5f, 0.14f}, {f.width + 0.4f, 0.2f, 0.5f}, f.trim);
    // Starts at z 0.45, behind the false front, and at 1.1 stays lower than its 1.5, so the street
    // doesn't see this roof.
    s.Gable({0, f.height, kDeep / 2 + 0.2f}, {f.width, 1.1f, kDeep - 0.5f}, Rgb(0x7C4A3A), f.wall, 0.2f);
  }
  Porch(s, f);
}

void Church(Solids& s) {
  s.Block({0, 0, 5}, {6.4f, 4.2f, 8}, Cream);
  s.Patch(Solids::Left | Solids::Right, -2, 1.4f, 0.8f, 1.9f, Lamp)
      .Patch(Solids::Left | Solids::Right, 2, 1.4f, 0.8f, 1.9f, Lamp);
  s.Push({0, 4.2f, 5}, 90).Gable({}, {8, 2.8f, 6.4f}, Slate, Cream, 0.35f).Back();
  // The tower reaches back to z 1.8 while the nave begins at 1, so the two overlap and leave no
  // gap.
  s.Block({0, 0, 0.6f}, {2.6f, 8, 2.4f}, White);
  s.Patch(Solids::Front, 0, 0, 1.4f, 2.5f, Timber).Patch(Solids::Front, 0, 3.6f, 0.8f, 1.4f, Lamp);
  s.Patch(Solids::AllSides, 0, 6.3f, 1.2f, 1.2f, DarkWood);
  s.Hip({0, 8, 0.6f}, {2.6f, 3.4f, 2.4f}, Slate, 0, 0.25f);
  // The cross starts at 11.2, a little below the tip of the spire at 8 + 3.4 = 11.4, so that it
  // doesn't float.
  s.Block({0, 11.2f, 0.6f}, {0.12f, 1.2f, 0.12f}, Gold).Block({0, 11.8f, 0.6f}, {0.62f, 0.12f, 0.12f}, Gold);
}

void WaterTower(Solids& s) {
  for (float x : {-1.1f, 1.1f}) {
    for (float z : {-1.1f, 1.1f}) s.Block({x, 0, z}, {0.22f, 5, 0.22f}, Timber);
  }
  s.Block({0, 2.4f, 0}, {2.5f, 0.16f, 2.5f}, Timber).Block({0, 5, 0}, {3.1f, 0.2f, 3.1f}, Timber);
  // The heights stack up: legs to 5, platform to 5.2, tank to 7.6, where the roof begins. Changing
  // one means shifting those above it.
  s.Round({0, 5.2f, 0}, 1.5f, 2.4f, Plank, 0.95f, 12)
      .Round({0, 5.8f, 0}, 1.54f, 0.12f, Iron, 1, 12)
      .Round({0, 6.8f, 0}, 1.5f, 0.12f, Iron, 1, 12);
  s.Cone({0, 7.6f, 0}, 1.75f, 1, Rgb(0x8A4E3A), 12);
}

void Cactus(Solids& s, Vector3 foot, float size) {
  // The turn comes from the place, so the plants differ without chance: x -13 gives -520 degrees,
  // the same as -160.
  s.Push(foot, 40 * foot.x, size);
  s.Round({}, 0.22f, 2.2f, DarkLeaf, 0.85f, 8).Dome({0, 2.2f, 0}, 0.19f, DarkLeaf);
  s.Bar({0, 1, 0}, {0.65f, 1.1f, 0}, 0.13f, DarkLeaf)
      .Bar({0.65f, 1.05f, 0}, {0.65f, 1.8f, 0}, 0.13f, DarkLeaf);
  s.Bar({0, 0.7f, 0}, {-0.6f, 0.8f, 0}, 0.12f, DarkLeaf)
      .Bar({-0.6f, 0.76f, 0}, {-0.6f, 1.35f, 0}, 0.12f, DarkLeaf);
  s.Back();
}

void Trough(Solids& s, Vector3 foot) {
  s.Push(foot, 90);
  s.Block({0, 0, 0}, {2, 0.55f, 0.7f}, Plank).Patch(Solids::AllSides, 0, 0.3f, 1.9f, 0.06f, Iron);
  // The water is 0.16 smaller than the box each way, which leaves a rim of 0.08 all round.
  s.Block({0, 0.55f, 0}, {1.84f, 0.02f, 0.54f}, Lake);
  for (float x : {-1.5f, 1.5f}) s.Block({x, 0, -0.7f}, {0.12f, 1.1f, 0.12f}, Timber);
  s.Block({0, 1, -0.7f}, {3.2f, 0.1f, 0.1f}, Timber);
  s.Back();
}

void Houses(Solids& s) {
  constexpr float kFronts = 7.6f;  // from the middle of the street
  const struct {
    // The middle of the house along the street. Neighbours need more than half of both widths
    // between them: the first two on the left end at -14 and begin at -12.5.
    float z;
    Front front;
  } kLeft[] = {{-17, {6, 3.6f, Rgb(0xC98C5C), Timber, Teal, 2}},
               {-9, {7, 6.2f, Rgb(0xD9A15E), DarkWood, Rgb(0x9C3B32), 2, true}},
               {-0.4f, {7.6f, 3.9f, Rgb(0x8FA6A0), Cream, Slate, 3}},
               {8.6f, {8, 6.4f, Rgb(0xC4694A), Cream, Rgb(0x5A2E2A), 4, true}},
               {17.4f, {6.4f, 3.6f, Rgb(0xE0C090), Timber, Rgb(0x3F6F5A), 2}},
               {25.4f, {6.6f, 3.8f, Rgb(0xA87A5A), DarkWood, Rgb(0x9C3B32), 2, false, true}}},
    kRight[] = {{-16, {7, 3.8f, Rgb(0xB59070), DarkWood, Rgb(0x5A4A7A), 2, false, true}},
                {-7.6f, {7, 3.7f, Rgb(0xE3C79A), Timber, Rgb(0x3F6FA0), 2}},
                {0.8f, {7.4f, 6.3f, Rgb(0xA9B48A), Cream, Rgb(0x6A3A2A), 3, true}},
                {9.4f, {6.8f, 3.7f, Rgb(0xD08A62), DarkWood, Rgb(0x2E5A54), 2}},
                {17.8f, {7.4f, 6.2f, Rgb(0xDAB68A), Timber, Rgb(0x9C3B32), 2, true}},
                {26.4f, {6.4f, 3.6f, Rgb(0x9AA3AE), Cream, Rgb(0x7A5A2A), 2}}};
  for (const auto& house : kLeft) {
    // Fronts look towards -z in their own frame, so the two sides turn opposite ways to face each
    // other. Each Push needs its Back, or the next house would be placed within this one's frame.
    s.Push({-kFronts, 0, house.z}, -90);
    Store(s, house.front);
    s.Back();
  }
  for (const auto& house : kRight) {
    s.Push({kFronts, 0, house.z}, 90);
    Store(s, house.front);
    s.Back();
  }
  s.Push({0.5f, 0, 46}, 0, 1.25f);
  Church(s);
  s.Back().Push({12, 0, 35}, 20);
  WaterTower(s);
  s.Back();
}

void Things(Solids& s) {
  Trough(s, {-5, 0, 3.4f});
  Trough(s, {5, 0, 11.4f});
  s.Barrel({5.1f, 0, 4.9f}, 2.2f)
      .Barrel({5.2f, 0, 5.9f}, 2)
      .Crates({-5.1f, 0, 13}, 2.1f)
      .Barrel({-5, 0, -4.7f}, 2.2f);
  s.Crates({5, 0, -3.6f}, 2).Barrel({-5.1f, 0, 21}, 2.2f).Crates({5.1f, 0, 22}, 2);
  for (const Vector3 foot :
       {Vector3{-13, 0, 40}, {9, 0, 48}, {-24, 0, 60}, {22, 0, 62}, {-9, 0, 58}, {-10, 0, -34}, {8, 0, -38}})
    Cactus(s, foot, 1.6f);
}

void Weed(Solids& s) {
  s.Ball({}, {0.3f, 0.3f, 0.3f}, Rgb(0xB58A50), 7);
  for (int i = 0; i < 26; ++i) {
    // Braces evaluate their values from left to right, so the draws keep a fixed order.
    const Vector3 out = Vector3{s.Between(-1, 1), s.Between(-1, 1), s.Between(-1, 1)}.Normalized();
    s.Bar(out * 0.22f, out * 0.44f + Vector3{s.Between(-0.1f, 0.1f), s.Between(-0.1f, 0.1f), 0}, 0.02f,
          Rgb(0x9A7240), 0.5f, 4);
  }
}

// Along z, on its tail.
void Bullet(Solids& s) {
  constexpr Color kBrass = Color::Rgb(0xD9A441), kLead = Color::Rgb(0xA9A6B0);
  // The parts below are stacked along y; this lays them along z.
  s.Bend({}, {90, 0, 0});
  // Brass and lead meet at the origin. The lead narrows to 0.042 * 0.86 = 0.036, the radius of the
  // dome that closes it.
  s.Round({0, -0.09f, 0}, 0.042f, 0.09f, kBrass, 1, 12).Round({0, 0, 0}, 0.042f, 0.05f, kLead, 0.86f, 12);
  s.Dome({0, 0.05f, 0}, 0.036f, kLead, 1.6f, 12);
  s.Back();
}

std::shared_ptr<Mesh> Built(void (*build)(Solids&)) {
  Solids s(3);
  build(s);
  return s.Finish();
}

}  // namespace

// The part becomes a child of this object. What is returned is the child, for callers that place
// it or keep it.
SceneObject* DuelStreet::Add(const char* name, std::shared_ptr<Mesh> mesh, int order) {
  auto* renderer = SceneObject::Create(name, object)->Add<MeshRenderer>();
  renderer->SetMesh(std::move(mesh));
  renderer->SetSortingOrder(order);
  return renderer->object;
}

void DuelStreet::OnCreate() {
  Add("sky", SkyRing(), Sky);
  // Nearer than the sky's 300 and beyond the furthest mesa at 230, which matches the sorting
  // order.
  Add("sun", SettingSun(), Sun)->SetLocalPosition({-30, 26, 280});
  Add("mesas", Built(Mesas), Mountains);
  Add("ground", Built(Ground), Earth);
  Add("road", Built(Road), Earth + 1);
  Add("houses", Built(Houses), Town);
  Add("things", Built(Things), Town);
  weed = Add("weed", Built(Weed), Town);
}

// It hops, driven by the wind, and comes back after a while.
void DuelStreet::OnFrame() {
  constexpr float kFrom = -16, kWay = 46, kSpeed = 2.3f, kRadius = 0.42f;
  // Wraps after 46 units, which at 2.3 a second is a crossing of 20 seconds from x -16 to x 30.
  rolled = std::fmod(rolled + kSpeed * Time::Frame(), kWay);
  const float hop = std::abs(std::sin(rolled * 0.9f)) * 0.35f;
  // The slant takes z from 13 to about 18.5. On the left it passes the line of the fronts near z
  // 14, between the house that ends at 12.6 and the one that begins at 14.2, so moving those
  // houses affects this path.
  weed->SetLocalPosition({kFrom + rolled, kRadius + hop, 13 + 0.12f * rolled});
  // Distance over radius is the angle in radians, so the weed turns as far as it travels. The
  // minus sign makes it roll towards +x.
  weed->SetLocalEuler({0, 0, -rolled / kRadius * 180 / kPi});
}

void DuelBullet::OnCreate() {
  object->Add<MeshRenderer>()->SetMesh(Built(Bullet));
}
