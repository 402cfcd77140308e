/*
 * Turns a name into an effect: a row of particle layers, how long it lasts and whether it goes on.
 * The table joins a few layer shapes with colours through In, so rows can share a shape. Create
 * copies what Template holds; Template builds it at the first request for a name, with Find
 * choosing the row, and keeps it for the rest of the program.
 */
#include "engine/drawing/Effects.h"

#include <cctype>
#include <map>

#include "engine/drawing/MeshRenderer.h"

namespace {

using Layer = ParticleLayer;
// kEmber has an opacity of 0, so whatever ends in it fades out while it turns red; kDust and
// kSmoke are see-through from the start.
constexpr Color kWhite,
    kGold = Color::Rgb(0xFFD25A), kFire = Color::Rgb(0xFFA23C), kEmber = Color::Rgb(0xE2452C, 0),
    kDust = Color::Rgb(0xE3CDA0, 0.8f), kSmoke = Color::Rgb(0x8E8A92, 0.5f), kBlue = Color::Rgb(0x8FD8FF),
    kGreen = Color::Rgb(0x9BE07A), kLime = Color::Rgb(0xF0FF9A), kRed = Color::Rgb(0xE0463E),
    kLeaf = Color::Rgb(0x6FA84A), kStone = Color::Rgb(0xA9A093), kViolet = Color::Rgb(0xB48CFF),
    kPink = Color::Rgb(0xF7A3B6);

// picture, burst, rate, life, radius, speed, rise, gravity, size, end size, spin
constexpr Layer kSparkle{Layer::Spark, 6, 12, 0.8f, 0.8f, 0, 0.6f, 0, 0.42f, 0, 0.2f};
constexpr Layer kRays{Layer::Spark, 26, 14, 1.2f, 1.3f, 0, 2, 0, 0.55f, 0, 0.3f};
constexpr Layer kRising{Layer::Spark, 0, 9, 1.3f, 1.3f, 0, 1.6f, 0, 0.95f, 0.2f, 0};
constexpr Layer kWide{Layer::Spark, 0, 3, 1.4f, 2.6f, 0, 0.8f, 0, 0.5f, 0, 0};
constexpr Layer kTrail{Layer::Spark, 0, 40, 0.5f, 0.08f, 0, 0, 0, 0.35f, 0, 0};
constexpr Layer kFountain{Layer::Spark, 22, 0, 1, 0.3f, 2.2f, 1.6f, 2, 0.5f, 0, 0.5f};
constexpr Layer kPuff{Layer::Dot, 18, 0, 0.8f, 0.5f, 1.5f, 0.2f, 0, 0.5f, 1.1f, 0};
constexpr Layer kCloud{Layer::Dot, 0, 7, 1.1f, 0.9f, 0, 0.5f, 0, 0.4f, 0.9f, 0};
constexpr Layer kChimney{Layer::Dot, 0, 5, 1.8f, 0.12f, 0, 0.9f, 0, 0.35f, 1, 0};
constexpr Layer kBubbles{Layer::Dot, 0, 0.9f, 2.2f, 0.1f, 0, 0.5f, 0, 0.18f, 0.45f, 0};
constexpr Layer kFlames{Layer::Dot, 0, 26, 0.7f, 0.55f, 0, 1.5f, 0, 0.65f, 0.1f, 0};
constexpr Layer kBlast{Layer::Dot, 16, 0, 0.7f, 0.15f, 2.2f, 0.3f, 0, 0.5f, 1.2f, 0};
constexpr Layer kFlash{Layer::Spark, 5, 0, 0.16f, 0.02f, 0.6f, 0, 0, 0.5f, 0.9f, 0};
constexpr Layer kPowder{Layer::Dot, 9, 0, 1, 0.05f, 0.35f, 0.25f, 0, 0.14f, 0.5f, 0};
// One ring, standing still, that grows from 0.5 to 4.5 in its life of 0.6; the smaller end size of
// kClosing and kLifting makes theirs shrink instead.
constexpr Layer kWave{Layer::Ring, 1, 0, 0.6f, 0, 0, 0, 0, 0.5f, 4.5f, 0};
constexpr Layer kCalm{Layer::Ring, 0, 1, 1.6f, 0, 0, 0, 0, 1, 3, 0};
constexpr Layer kClosing{Layer::Ring, 0, 1.2f, 1, 0, 0, 0, 0, 2.4f, 0.9f, 0};
constexpr Layer kLifting{Layer::Ring, 0, 4, 0.8f, 0, 0, 1.6f, 0, 2.6f, 0.4f, 0};
constexpr Layer kPieces{Layer::Square, 16, 0, 0.9f, 0.4f, 1.6f, 2.6f, 7, 0.24f, 0.12f, 1.5f};
constexpr Layer kEmbers{Layer::Square, 0, 14, 0.6f, 0.1f, 1, 1.8f, 5, 0.1f, 0, 0};
constexpr Layer kPetals{Layer::Petal, 8, 14, 2, 1, 0, 0.9f, 1.1f, 0.17f, 0.13f, 0.5f};
constexpr Layer kCoins{Layer::Dot, 14, 0, 1.1f, 0.2f, 1.3f, 3.2f, 6, 0.3f, 0.26f, 0};

// The layer comes as a copy, so the shape itself stays as it is for the other rows.
constexpr Layer In(Layer layer, Color color, Color endColor) {
  layer.color = color;
  layer.endColor = endColor;
  return layer;
}
// Fades away in its own colour.
constexpr Layer In(const Layer& layer, Color color) {
  // Only the opacity changes, down to 0. The coins name kGold twice instead, so they stay solid to
  // their end.
  return In(layer, color, color.WithAlpha(0));
}

// The first row whose word is in the name counts. Its time, and whether it goes on by itself.
constexpr EffectInfo kEffects[] = {
    {"burst", 1, false, {In(kPuff, kDust), In(kWave, kWhite)}},
    {"smoke", 3, true, {In(kChimney, kSmoke)}},
    {"sparkle", 2, true, {In(kSparkle, kGold)}},
    {"coins", 1.2f, false, {In(kCoins, kGold, kGold), In(kSparkle, kGold)}},
    {"trail", 1.5f, true, {In(kTrail, kGold)}},
    {"collect", 1, false, {In(kCoins, kGold, kGold)}},
    // The city
    {"settle", 1, false, {In(kPuff, kDust), In(kWave, kWhite)}},
    {"upgrade", 2, false, {In(kRays, kGold), In(kWave, kGold)}},
    {"speedup", 2, true, {In(kRising, kLime)}},
    {"notinwork", 3, true, {In(kBubbles, kWhite)}},
    {"tech", 2, true, {In(kSparkle, kBlue)}},
    {"hospital", 2, true, {In(kSparkle, kGreen)}},
    {"blacksmith", 2, true, {In(kEmbers, kFire, kEmber), In(kChimney, kSmoke)}},
    {"tree", 1.2f, false, {In(kPieces, kLeaf), In(kPuff, kDust)}},
    {"rock", 1.2f, false, {In(kPieces, kStone), In(kPuff, kDust)}},
    // The world
    {"shield", 4, true, {In(kWide, kBlue)}},
    {"fire", 3, true, {In(kFlames, kFire, kEmber), In(kChimney, kSmoke)}},
    {"channeling", 1.2f, true, {In(kLifting, kBlue), In(kSparkle, kBlue)}},
    {"disable", 3, true, {In(kCalm, kViolet)}},
    {"impact", 1, true, {In(kFlames, kFire, kEmber), In(kPuff, kDust)}},
    {"cannon", 1, false, {In(kBlast, kFire, kSmoke.WithAlpha(0)), In(kWave, kFire)}},
    {"target", 1.5f, true, {In(kClosing, kRed)}},
    // Panels and games
    {"box", 1.5f, false, {In(kFountain, kGold), In(kWave, kGold)}},
    {"card", 1.2f, false, {In(kSparkle, kWhite), In(kWave, kGold)}},
    {"rose", 2, false, {In(kPetals, kRed), In(kPetals, kPink)}},
    {"muzzle", 0.6f, false, {In(kFlash, kGold, kEmber), In(kPowder, kSmoke)}},
    {"blood", 0.8f, false, {In(kPieces, kRed)}},
    {"headshot", 1, false, {In(kPieces, kRed), In(kWave, kGold)}},
    {"critial", 1, false, {In(kSparkle, kGold), In(kWave, kFire)}},
    {"building", 2, true, {In(kCloud, kDust)}},
};
constexpr EffectInfo kUnknown{"", 2, false, {In(kSparkle, kGold)}};

// A dome of light, clear in the middle and bright at its foot.
std::shared_ptr<Mesh> ShieldDome() {
  // Six rows of 20 points from the foot to the top, 120 in all, with 200 triangles between them.
  // No normals are given, so Mesh leaves the colours unlit and keeps the triangles that face away,
  // which shows the far wall through the near one.
  auto mesh = std::make_shared<Mesh>();
  constexpr int kSides = 20, kRings = 5;
  for (int ring = 0; ring <= kRings; ++ring) {
    float up = static_cast<float>(ring) / kRings * kPi / 2;
    for (int side = 0; side < kSides; ++side) {
      float around = static_cast<float>(side) * 2 * kPi / kSides;
      mesh->vertices.push_back({3.2f * std::cos(up) * std::cos(around), 3.2f * std::sin(up),
                                3.2f * std::cos(up) * std::sin(around)});
      // From 0.32 at the foot, where the sine is 0, down to 0.10 at the top.
      mesh->colors.push_back(kBlue.WithAlpha(0.10f + 0.22f * (1 - std::sin(up))));
      // The lowest ring has none below it to be joined to.
      if (ring == 0) continue;
      // The modulo closes the ring: at ring 1, side 19 is point 39 and its next is 20, not 40.
      int above = ring * kSides + side, next = ring * kSides + (side + 1) % kSides;
      mesh->triangles.insert(mesh->triangles.end(),
                             {above - kSides, above, next, above - kSides, next, next - kSides});
    }
  }
  mesh->ShapeChanged();
  return mesh;
}

}  // namespace

const EffectInfo& Effects::Find(std::string_view name) {
  // Only letters count, and in lower case: "Fire_02" becomes "fire". A word in the table must be
  // written the same way, without digits or spaces, to be found.
  std::string letters;
  for (char c : name) {
    if (std::isalpha(static_cast<unsigned char>(c))) letters += static_cast<char>(std::tolower(c));
  }
  // The order decides when a name holds two words: "building_upgrade" finds the row of "upgrade",
  // which stands before "building".
  for (const EffectInfo& info : kEffects) {
    if (letters.find(info.word) != std::string::npos) return info;
  }
  return kUnknown;
}

SceneObject* Effects::Template(std::string_view name) {
  // Never deleted, so it can still be used while other statics are destroyed. The std::less<> lets
  // it be searched with a string_view without making a string.
  static auto* templates = new std::map<std::string, SceneObject*, std::less<>>;
  if (auto found = templates->find(name); found != templates->end()) return found->second;
  SceneObject* root = SceneObject::CreateTemplate(std::string(name));
  root->Add<Particles>()->SetEffect(std::string(name));
  // Asks for the row, not the name: "Shield_2" gets the dome too, but "shield_burst" finds "burst"
  // first and gets none.
  if (Find(name).word == "shield") root->Add<MeshRenderer>()->SetMesh(ShieldDome());
  return templates->emplace(name, root).first->second;
}

SceneObject* Effects::Create(std::string_view name, SceneObject* parent) {
  return Template(name)->Copy(parent);
}
