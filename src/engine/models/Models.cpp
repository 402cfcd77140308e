/*
 * Turns a name into a mesh or a whole object. The letters of the name choose a registered family,
 * its last number the grade and all of it the seed, and the family's builder then fills a Solids.
 * Solid keeps the joined mesh until it has long been unused, while Template keeps a complete
 * object for good, with shadow, limbs and building parts, which Create copies. Families have to be
 * added before a name is first asked for, since what was made from a name is not made again when
 * its family arrives later.
 */
#include "engine/models/Models.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <map>

#include "engine/drawing/Effects.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/models/Motions.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SpareTime.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"

REGISTER_COMPONENT(Model)

using namespace paint;

namespace {

// Below the solids, which have 0.
constexpr int kGroundOrder = -100, kFlatOrder = -90, kShadowOrder = -80;

// Made at the first call, so families can be added while other globals are still being set up. The
// keys are views into the rows, which is why the rows and their words must last.
std::map<std::string_view, const Models::Family*>& Families() {
  static auto* families = new std::map<std::string_view, const Models::Family*>;
  return *families;
}

// "building_castle_3" becomes "buildingcastle". A family's word is looked for in this, so it must
// be in small letters without digits or underscores, or it is not found.
std::string Letters(std::string_view name) {
  std::string letters;
  for (char c : name) {
    if (std::isalpha(static_cast<unsigned char>(c))) letters += static_cast<char>(std::tolower(c));
  }
  return letters;
}

// A word that is not vague beats a vague one even if it is shorter; between two of the same sort
// the longer wins, and at equal length the first in the order of the map. Null if no word fits.
const Models::Family* FamilyOf(std::string_view name) {
  std::string letters = Letters(name);
  const Models::Family* best = nullptr;
  for (auto& [word, family] : Families()) {
    if (letters.find(word) == std::string::npos) continue;
    if (!best || (best->isVague && !family->isVague) ||
        (best->isVague == family->isVague && word.size() > best->word.size())) {
      best = family;
    }
  }
  return best;
}

// 1 to 5, growing over the first levels and over all thirty.
int GradeOf(std::string_view name) {
  // The last digit anywhere in the name, so letters may follow the number.
  size_t end = name.find_last_of("0123456789");
  if (end == std::string_view::npos) return 1;
  // Goes back over at most three more digits; four in all cannot overflow the level.
  size_t begin = end;
  while (begin > 0 && std::isdigit(static_cast<unsigned char>(name[begin - 1])) && end - begin < 3) --begin;
  int level = 0;
  for (size_t i = begin; i <= end; ++i) level = level * 10 + (name[i] - '0');
  // Keeps the last two digits of longer numbers: 1203 is level 3. 100 itself stays, and 200 gives
  // 0, which counts as 1 below.
  if (level > 100) level %= 100;
  // Level 1 gives 1, 2 and 3 give 2, 4 to 8 give 3, 9 to 19 give 4, and from 20 on it is 5. Level
  // 10, for one: 0.82 * 3.32 = 2.72, rounded to 3, plus 1.
  return std::clamp(1 + static_cast<int>(std::lround(0.82 * std::log2(std::max(level, 1)))), 1, 5);
}

// Worked out here and not by std::hash, whose values may differ between libraries, so that a name
// gets the same look everywhere. The multiplication may wrap around.
uint32_t SeedOf(std::string_view name) {
  uint32_t seed = 2166136261u;
  for (char c : name) seed = (seed ^ static_cast<unsigned char>(c)) * 16777619u;
  return seed;
}

// For names that nothing is known about.
void Neutral(Solids& s, uint32_t seed) {
  constexpr Color kRoofs[] = {Tile, Slate, Teal, Plum, Color::Rgb(0xE08A3C)};
  // Roof, height and wall are taken from separate parts of the seed, which gives 5 * 4 * 2 looks.
  // Seed 47: 47 % 5 = 2 is Teal, 9 % 4 = 1 makes it 0.9 high, 2 % 2 = 0 is Cream.
  Color roof = kRoofs[seed % 5];
  float height = 0.8f + 0.1f * static_cast<float>(seed / 5 % 4);
  s.House({0, 0, 0.1f}, {1.9f, height, 1.5f}, seed / 20 % 2 ? Plaster : Cream, roof, 0.8f);
  s.Block({0, 0, -0.72f}, {0.7f, 0.7f, 0.2f}, Plank)
      .Door(0, 0.4f, 0.55f, DarkWood)
      .Chimney({0.55f, height + 0.25f, 0.4f}, 0.6f);
}

// Poles and planks around what is being built.
std::shared_ptr<Mesh> Scaffold(Vector2 cells) {
  Solids s;
  // The poles stand just inside the cells: for 2 by 2 at 0.92 from the middle and 1.5 high. The
  // shorter side sets the height.
  float x = cells.x * 0.46f, z = cells.y * 0.46f, height = 0.6f + std::min(cells.x, cells.y) * 0.45f;
  for (float sx : {-1.0f, 1.0f}) {
    for (float sz : {-1.0f, 1.0f}) s.Block({x * sx, 0, z * sz}, {0.1f, height, 0.1f}, Plank);
  }
  for (float part : {0.5f, 0.92f}) {
    for (float side : {-1.0f, 1.0f}) {
      s.Block({0, height * part, z * side}, {2 * x, 0.07f, 0.16f}, Straw);
      s.Block({x * side, height * part, 0}, {0.16f, 0.07f, 2 * z}, Straw);
    }
  }
  return s.Crates({x * 0.6f, 0, -z * 0.9f}).Finish();
}

SceneObject* AddSolid(SceneObject* parent, const std::string& name, std::shared_ptr<Mesh> mesh,
                      int order = 0) {
  SceneObject* object = SceneObject::Create(name, parent);
  auto* renderer = object->Add<MeshRenderer>();
  renderer->SetMesh(std::move(mesh));
  renderer->SetSortingOrder(order);
  return object;
}

// Builds the limbs anew at each call, so unlike the shared mesh of Solid these may be changed by
// the caller.
std::vector<Solids::Limb> LimbsOf(const Models::Family& family, std::string_view name, float scale) {
  Solids s(SeedOf(name));
  s.KeepLimbs();
  s.At({}, 0, scale);
  family.build(s, GradeOf(name), name);
  return s.FinishLimbs();
}

Mesh::Box BoundsOf(const std::vector<Solids::Limb>& limbs) {
  Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
  for (const Solids::Limb& limb : limbs) {
    for (Vector3 vertex : limb.mesh->vertices) {
      // Each limb has its points in its own space; its place brings them into that of the model.
      const Vector3 point = limb.place * vertex;
      low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
      high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
    }
  }
  return {(low + high) * 0.5f, (high - low) * 0.5f};
}

// A child for each limb, and the motions that it can make.
void AddLimbs(SceneObject* solid, const std::vector<Solids::Limb>& limbs, const Models::Family& family) {
  // Runs parallel to the limbs, with the solid itself as limb 0. A parent must come before its
  // children in the list, or its joint is not there yet.
  std::vector<SceneObject*> joints{solid};
  for (size_t i = 1; i < limbs.size(); ++i) {
    const Solids::Limb& limb = limbs[i];
    // Places are given in the space of the model, but a joint hangs on its parent: a limb at
    // height 1.5 on a parent at 1 gets 0.5.
    const Matrix place = limbs[limb.parent].place.Inverse() * limb.place;
    // The last part of the path; without a slash, rfind gives npos, which plus 1 is 0, so the
    // whole path is the name.
    SceneObject* joint = AddSolid(joints[limb.parent], limb.path.substr(limb.path.rfind('/') + 1), limb.mesh);
    // One length stands for all three axes, so limbs must be scaled evenly.
    const float scale = place.x.Length();
    joint->SetLocalPosition(place.origin);
    joint->SetLocalRotation(Quaternion::LookRotation(place.z, place.y));
    joint->SetLocalScale({scale, scale, scale});
    joints.push_back(joint);
  }
  solid->Add<Animator>()->SetStates(motions::For(limbs, family.motions));
  // Comes last, when the joints and the Animator are there to be found.
  if (family.finish) family.finish(*solid);
}

void AddLevelBoard(SceneObject* root, Vector2 cells) {
  SceneObject* grade = SceneObject::Create("grade", root);
  // At the front edge of the cells, since models look towards -z.
  grade->SetLocalPosition({0, 0.35f, -cells.y / 2});
  struct Part {
    const char* name;
    Vector2 offset, size;
    const char* sprite;
  };
  constexpr Part kParts[] = {{"muban", {0, -0.03f}, {1.1f, 0.82f}, "level_board"},
                             {"zhong", {0, 0.05f}, {0.36f, 0.5f}, ""},
                             {"zuo", {-0.14f, 0.05f}, {0.32f, 0.45f}, ""},
                             {"you", {0.14f, 0.05f}, {0.32f, 0.45f}, ""},
                             {"up", {0.78f, 0.12f}, {0.56f, 0.63f}, "level_up"}};
  // Rising orders put each part over those before it, and the board itself at the back.
  int order = 1;
  for (const Part& part : kParts) {
    SceneObject* object = SceneObject::Create(part.name, grade);
    auto* sprite = object->Add<SpriteRenderer>();
    sprite->facesCamera = true;
    sprite->offset = part.offset;
    sprite->size = part.size;
    sprite->SetSprite(part.sprite);
    sprite->SetSortingOrder(order++);
    object->SetActive(false);  // until the building's view has its level
  }
}

void AddBuildingParts(SceneObject* root, const Models::Family* family, Vector2 cells) {
  AddSolid(root, "building", Scaffold(cells))->SetActive(false);
  AddSolid(root, "feixu", Models::Solid("ruin"))->SetActive(false);
  AddLevelBoard(root, cells);
  if (!family || family->word != "farm") return;
  // The harvest that lies ready: half a store, and a full one.
  for (int i = 1; i <= 2; ++i) {
    // The first heap lies at the left and the second beside it, so both can be shown together.
    float side = i == 1 ? -0.9f : -0.2f;
    Solids s(static_cast<uint32_t>(i));
    s.Ball({side, 0.3f, -1.2f}, {0.3f, 0.28f, 0.26f}, Straw, 6).Crates({side + 0.3f, 0, -1.35f}, 0.7f);
    AddSolid(root, Concat("building_farm_0", i), s.Finish())->SetActive(false);
  }
}

// Buildings are made to fill their cells, whatever their builders' own measures.
float ScaleToFit(Vector3 half, Vector2 cells) {
  // The tighter side decides, so the proportions stay. The measures are halves, so 0.5 would fill
  // the cells exactly and 0.485 leaves a small gap: a half width of 2 on 2 cells is scaled to
  // 0.97. The 0.1 guards against dividing by zero.
  return std::min(cells.x / std::max(half.x, 0.1f), cells.y / std::max(half.z, 0.1f)) * 0.485f;
}
void Fit(Mesh& mesh, float scale) {
  for (Vector3& vertex : mesh.vertices) vertex = vertex * scale;
  mesh.ShapeChanged();
}

// What stands still in the yard, horses for one, becomes a part of the house.
void Join(Mesh& house, const Solids::Limb& limb) {
  // Taken before the points are added, since the limb counts its corners from 0: on a house of 100
  // points its corner 3 becomes 103.
  const auto first = static_cast<int>(house.vertices.size());
  for (Vector3 vertex : limb.mesh->vertices) house.vertices.push_back(limb.place * vertex);
  // Normals are turned but not moved, and brought back to length 1 in case the place also scales.
  for (Vector3 normal : limb.mesh->normals) house.normals.push_back(limb.place.Turn(normal).Normalized());
  house.colors.insert(house.colors.end(), limb.mesh->colors.begin(), limb.mesh->colors.end());
  for (int corner : limb.mesh->triangles) house.triangles.push_back(first + corner);
}

// Flags wave and chimneys smoke: the limbs of a building.
void AddLife(SceneObject* solid, const Models::Family& family, std::string_view name) {
  // Built at scale 1, because the result is fitted to the cells below.
  std::vector<Solids::Limb> limbs = LimbsOf(family, name, 1);
  // With nothing but the house itself, the mesh that the solid already has will do.
  if (limbs.size() < 2) return;
  std::erase_if(limbs, [&](const Solids::Limb& limb) {
    // The house has an empty path and must stay, as the others are joined to it. Places are in the
    // space of the model, so flags and smoke keep theirs though the indices of the parents no
    // longer hold after the removal.
    const bool isStill = !limb.path.empty() && limb.path != "flag" && limb.path != "smoke";
    if (isStill) Join(*limbs[0].mesh, limb);
    return isStill;
  });
  // Measured after joining, so that what stands in the yard stays within the cells too. Fit also
  // tells the mesh that its shape changed, which Join leaves to it.
  const float scale = ScaleToFit(BoundsOf(limbs).half, family.cells);
  Fit(*limbs[0].mesh, scale);
  solid->Get<MeshRenderer>()->SetMesh(limbs[0].mesh);
  for (size_t i = 1; i < limbs.size(); ++i) {
    const Solids::Limb& limb = limbs[i];
    const bool isFlag = limb.path == "flag";
    SceneObject* part = isFlag ? SceneObject::Create("flag", solid) : Effects::Create(limb.path, solid);
    // The mesh of the house was scaled by Fit, so what hangs on it must move by the same factor.
    part->SetLocalPosition(limb.place.origin * scale);
    if (!isFlag) continue;
    part->SetLocalRotation(Quaternion::LookRotation(limb.place.z, limb.place.y));
    auto* cloth = part->Add<ClothRenderer>();
    // The cloth replaces the mesh of the limb, so its size has to include both the limb's own
    // scale and that of the fitting.
    const Vector3 half = limb.mesh->Bounds().half * (limb.place.x.Length() * scale);
    cloth->size = {half.x * 2, half.y * 2};
    cloth->cloth = limb.mesh->colors[0];
  }
}

struct KnownSolid {
  std::shared_ptr<Mesh> mesh;
  double lastAsked;
};
std::map<std::string, KnownSolid, std::less<>>& KnownSolids() {
  static auto* solids = new std::map<std::string, KnownSolid, std::less<>>;
  return *solids;
}

// Most are made for one picture of them, and then stand nowhere.
const bool isForgetting = SpareTime::Add([] {
  constexpr double kKeptFor = 120, kEvery = 10;  // seconds
  // From 0, so the first sweep is not held back; after that, one runs every ten seconds at most.
  static double next = 0;
  const double now = Time::UnscaledNow();
  if (now < next) return false;
  next = now + kEvery;
  std::erase_if(KnownSolids(), [now](const auto& entry) {
    // A count of 1 means that only this map holds the mesh, so nothing that is shown loses its
    // solid.
    return entry.second.mesh.use_count() == 1 && now - entry.second.lastAsked > kKeptFor;
  });
  return false;
});

}  // namespace

bool Models::Add(const Family* rows, size_t count) {
  for (size_t i = 0; i < count; ++i) {
    // A word that is already there keeps its first row; the second is only logged.
    if (!Families().emplace(rows[i].word, &rows[i]).second) Log::Error("there are two models ", rows[i].word);
  }
  return true;
}

bool Models::IsKnown(std::string_view name) {
  return FamilyOf(name) != nullptr;
}

// An unknown name counts as a building, so its template also gets the scaffold, the ruin and the
// level board.
Models::Kind Models::KindOf(std::string_view name) {
  const Family* family = FamilyOf(name);
  return family ? family->kind : Kind::Building;
}

Vector2 Models::Footprint(std::string_view name) {
  const Family* family = FamilyOf(name);
  return family ? family->cells : Vector2{2, 2};
}

// Reads up to the first character that is no digit: in "wall_2_5", 5 gives 2 and 7 gives 5. A
// minus sign counts as part of the number. If it is too large for an int, or begin lies past the
// end, the result is 0.
int Models::NumberAt(std::string_view name, size_t begin) {
  int number = 0;
  if (begin < name.size()) std::from_chars(name.data() + begin, name.data() + name.size(), number);
  return number;
}

// Uses the place and seed of the given Solids and leaves out the family's scale and the fitting to
// cells. An unknown name adds nothing, where Solid would give the neutral house.
void Models::Make(Solids& solids, std::string_view name) {
  if (const Family* family = FamilyOf(name)) family->build(solids, GradeOf(name), name);
}

// The reference points into the map, from which an unused mesh is dropped after two minutes
// without a call. Whoever needs it for longer must copy the pointer. A dropped solid is built
// again from the same seed and grade.
const std::shared_ptr<Mesh>& Models::Solid(std::string_view name) {
  auto& solids = KnownSolids();
  if (auto found = solids.find(name); found != solids.end()) {
    found->second.lastAsked = Time::UnscaledNow();
    return found->second.mesh;
  }
  Solids s(SeedOf(name));
  const Family* family = FamilyOf(name);
  if (family) {
    s.At({}, 0, family->scale);
    family->build(s, GradeOf(name), name);
  } else {
    Neutral(s, SeedOf(name));
  }
  std::shared_ptr<Mesh> solid = s.Finish();
  if (family && family->kind == Kind::Building) Fit(*solid, ScaleToFit(solid->Bounds().half, family->cells));
  return solids.emplace(name, KnownSolid{std::move(solid), Time::UnscaledNow()}).first->second.mesh;
}

SceneObject* Models::Template(std::string_view name) {
  static auto* templates = new std::map<std::string, SceneObject*, std::less<>>;
  if (auto found = templates->find(name); found != templates->end()) return found->second;
  const Family* family = FamilyOf(name);
  const Kind kind = KindOf(name);
  Vector2 cells = Footprint(name);
  SceneObject* root = SceneObject::CreateTemplate("Model");
  // Only a known family can be a figure, so the pointer is not null here.
  const std::vector<Solids::Limb> limbs =
      kind == Kind::Figure ? LimbsOf(*family, name, family->scale) : std::vector<Solids::Limb>();
  if (kind != Kind::Ground && kind != Kind::Flat) {
    auto* shadow = SceneObject::Create("shadow", root)->Add<ShadowRenderer>();
    if (kind == Kind::Figure) {  // it turns and moves
      const Mesh::Box bounds = BoundsOf(limbs);
      // From half measures: 2.5 makes the soft shadow a quarter wider than the figure.
      shadow->size = {bounds.half.x * 2.5f, bounds.half.z * 2.5f};
      shadow->object->SetLocalPosition({bounds.center.x, 0, bounds.center.z});
    } else {
      const Shadow& cast = ShadowOf(name);
      shadow->picture = cast.picture;
      shadow->size = cast.size;
      shadow->offset = cast.offset;
      shadow->alpha = 0.34f;
    }
    shadow->SetSortingOrder(kShadowOrder);
  }
  int order = kind == Kind::Ground ? kGroundOrder : kind == Kind::Flat ? kFlatOrder : 0;
  // Figures start from their first limb and get the others as children; everything else stands as
  // one joined mesh.
  const std::shared_ptr<Mesh>& mesh = limbs.empty() ? Solid(name) : limbs[0].mesh;
  SceneObject* solid = AddSolid(root, std::string(name), mesh, order);
  if (!limbs.empty()) AddLimbs(solid, limbs, *family);
  if (kind == Kind::Building) {
    if (family) AddLife(solid, *family, name);
    AddBuildingParts(root, family, cells);
  }
  return templates->emplace(name, root).first->second;
}

SceneObject* Models::Create(std::string_view name, SceneObject* parent) {
  return Template(name)->Copy(parent);
}

// The new name is taken by value, so OnCreate can pass the member itself. An empty name stays
// empty in `model`, and the object's own name is used instead.
void Model::SetModel(std::string name) {
  if (shown && name == model) return;
  if (shown) shown->DestroyNow();
  model = std::move(name);
  shown = Models::Create(model.empty() ? object->Name() : model, object);
}

void Model::OnCreate() {
  // SetModel may have been called before this, and what it showed is then kept.
  if (!shown) SetModel(model);
}
