/*
 * Works out from the time where each soldier of a line is and which picture shows it, and draws
 * the line as one set of triangles. SetSoldiers gives the places and ChangeSprite the sheet, which
 * may arrive frames later; without both, Draw does nothing. attackSince steers the rest: negative
 * means marching or standing, otherwise Way tells how far the soldiers have run from their rest to
 * their targets, and at 1 they strike. The choice of pictures by heading is here too.
 */
#include "world/armies/WorldMapArmySprite.h"

#include "data/bundles/AssetLoader.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "world/armies/MarchHeading.h"

REGISTER_COMPONENT(WorldMapArmySprite)

namespace {

constexpr float kRun = 2;                                // seconds to the places where they fight
constexpr float kWalkSeconds = 0.72f, kBlowSeconds = 1;  // of one round
constexpr double kStandsAfter = 0.15;                    // seconds without having moved
constexpr float kNearby = 0.05f;

// The soldier in the middle goes to the middle, the next ones beside it.
constexpr int kPointOfSlot[WorldMapArmySprite::kSlots] = {6, 4, 8, 2, 10, 0, 5, 7, 3, 9, 1, 11};

}  // namespace

// ---- headings

int MarchHeading::Sector(Vector3 dir) {
  // dir has to be of length 1, since its z is taken as the cosine; the clamp catches rounding.
  // (0.71, 0, 0.71) gives 45 degrees, between 22.5 and 67.5, so sector 2, or 8 if x is negative.
  constexpr float kEighth = kPi / 8;
  const float angle = std::acos(std::clamp(dir.z, -1.0f, 1.0f));
  const bool isLeft = dir.x < 0;
  if (angle < kEighth) return 1;
  if (angle < 3 * kEighth) return isLeft ? 8 : 2;
  if (angle < 5 * kEighth) return isLeft ? 7 : 3;
  if (angle < 7 * kEighth) return isLeft ? 6 : 4;
  return 5;
}

MarchHeading MarchHeading::Of(int sector) {
  // The pictures are one step round from the map: sector 1 shows picture 2. Sectors 5 to 7 borrow
  // pictures of the other side: 6 becomes 7, then 10 - 7 = 3, mirrored.
  const int turned = sector >= 8 ? 1 : sector + 1;
  return turned > 5 ? MarchHeading{10 - turned, true} : MarchHeading{turned, false};
}

// ---- what they look like

void WorldMapArmySprite::SetSoldiers(std::span<const Place> places) {
  soldiers.clear();
  for (const Place& place : places) {
    soldiers.push_back(
        {std::clamp(place.slot, 1, kSlots), {place.at.x, 0, place.at.y}, {}, Random::Shared().Float()});
  }
  // New soldiers have no targets yet, so a fight that was going on ends here.
  Reset();
}

void WorldMapArmySprite::ChangeSprite(const std::string& controllerName, int direction, bool flipX) {
  dirN = std::clamp(direction, 1, FigureSheet::kDirections);
  isMirrored = flipX;
  if (controllerName == wantedName) return;
  wantedName = controllerName;
  auto take = [self = Ref<WorldMapArmySprite>(this),
               controllerName](const std::shared_ptr<const SoldierSheet>& loaded) {
    std::string unused = controllerName;
    // An answer counts if its name is still wanted. unused ends up as the name to give back: that
    // of the replaced sheet, empty if there was none, or the new name when it isn't taken.
    const bool isWanted = self && self->wantedName == controllerName;
    if (isWanted && loaded) {
      std::swap(self->curControllerName, unused);  // the look before
      self->sheet = loaded;
    } else if (isWanted) {
      self->wantedName = self->curControllerName;  // it may be there another time
    }
    if (!unused.empty()) AssetLoader::UnloadAsset(unused);
  };
  SoldierSheet::Load(controllerName, take);
}

void WorldMapArmySprite::OnDestroy() {
  // An answer still to come then finds itself unwanted and gives its load back.
  wantedName.clear();
  if (!curControllerName.empty()) AssetLoader::UnloadAsset(curControllerName);
}

// ---- what they do

double WorldMapArmySprite::Clock() const {
  return clockBefore + (Time::Now() - clockSince) * speed;
}

void WorldMapArmySprite::SetSpeed(float playSpeed) {
  // Takes in the time so far at the old speed, so it comes before the other two. After 4 seconds
  // at speed 1 and one more at 2 the clock shows 6; without this it would jump to 10.
  clockBefore = Clock();
  clockSince = Time::Now();
  speed = playSpeed;
}

void WorldMapArmySprite::Attack(std::span<const Vector3, kSlots> points, bool isRandom) {
  attackSince = Time::Now();
  SetSortingOrder(0);
  for (Soldier& soldier : soldiers) {
    // Slots 1 to 6 take even points and 7 to 12 odd ones, so a second line fills the gaps of the
    // first on their arc.
    soldier.target = points[kPointOfSlot[soldier.slot - 1]];
    if (!isRandom) continue;
    const float angle = random.Float() * 2 * kPi;
    soldier.target += Vector3(std::cos(angle), 0, std::sin(angle)) * kNearby;
  }
}

void WorldMapArmySprite::FightInPlace() {
  // Counted as begun kRun ago, so Way is 1 at once and they strike where they stand.
  attackSince = Time::Now() - kRun;
  SetSortingOrder(0);
  for (Soldier& soldier : soldiers) soldier.target = object->ToWorld(soldier.rest);
}

void WorldMapArmySprite::Reset() {
  attackSince = -1;
  SetSortingOrder(kOnTheWay);
}

float WorldMapArmySprite::Way() const {
  if (attackSince < 0) return 0;
  // Fast at first and slower at the end: after 1 of the 2 seconds they have covered 0.75 of the
  // way.
  return Apply(Ease::OutQuad, Clamp01(static_cast<float>(Time::Now() - attackSince) / kRun));
}

std::vector<Vector3> WorldMapArmySprite::SoldierPositions() const {
  std::vector<Vector3> positions;
  const float way = Way();
  for (const Soldier& soldier : soldiers) {
    const Vector3 rest = object->ToWorld(soldier.rest);
    positions.push_back(way > 0 ? Lerp(rest, soldier.target, way) : rest);
  }
  return positions;
}

bool WorldMapArmySprite::IsMoving() {
  // The time allowed after a move keeps the legs going over frames in which the object happens to
  // rest.
  if (object->PlacementVersion() != seenPlacement) {
    seenPlacement = object->PlacementVersion();
    movedAt = Time::Now();
  }
  return Time::Now() - movedAt < kStandsAfter;
}

int WorldMapArmySprite::StepOf(const Soldier& soldier, float way, bool isMoving) const {
  auto step = [&](double seconds, float round, int count) {
    // The fraction of the round picks the step: 2.5 rounds and a phase of 0.25 leave 0.75, which
    // is step 6 of a count of 8.
    const double rounds = seconds / round + soldier.phase;
    return std::min(static_cast<int>((rounds - std::floor(rounds)) * count), count - 1);
  };
  if (attackSince >= 0 && way >= 1) {
    return FigureSheet::kAttack + step(Time::Now(), kBlowSeconds, FigureSheet::kAttackSteps);
  }
  if (!isMoving && attackSince < 0) return FigureSheet::kStand;
  return FigureSheet::kWalk + step(Clock(), kWalkSeconds, FigureSheet::kWalkSteps);
}

void WorldMapArmySprite::Draw(Painter& painter) {
  const Matrix& world = object->World();
  const float size = world.y.Length() * figureSize;
  // A scale of zero ends here, which is how WorldMapMarchArmy hides a line.
  if (!sheet || soldiers.empty() || size <= 0 || color.a <= 0) return;
  const float unit = painter.PixelsPerUnit() * size;
  const bool isMoving = IsMoving();
  const float way = Way();

  Vector2 feet[kSlots];
  int order[kSlots];  // the farthest first
  const int count = std::min(static_cast<int>(soldiers.size()), kSlots);
  Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (int i = 0; i < count; ++i) {
    const Vector3 rest = world * soldiers[i].rest;
    feet[i] = painter.ToPixels(way > 0 ? Lerp(rest, soldiers[i].target, way) : rest);
    low = {std::min(low.x, feet[i].x), std::min(low.y, feet[i].y)};
    high = {std::max(high.x, feet[i].x), std::max(high.y, feet[i].y)};
    int place = i;
    // Sorts by insertion while the feet are found: heights of 10, 30 and 20 give the order 1, 2,
    // 0, so nearer soldiers are drawn over farther ones.
    for (; place > 0 && feet[order[place - 1]].y < feet[i].y; --place) order[place] = order[place - 1];
    order[place] = i;
  }
  constexpr float kReach = 2;  // of a figure, in its units
  const Vector2 screen = painter.camera.PixelSize();
  const float reach = kReach * unit;
  if (high.x < -reach || high.y < -reach || low.x > screen.x + reach || low.y > screen.y + reach) return;

  Vertex vertices[4 * kSlots];
  int triangles[6 * kSlots];
  for (int i = 0; i < count; ++i) {
    const Soldier& soldier = soldiers[order[i]];
    const auto& [uv, place] = sheet->At(dirN - 1, StepOf(soldier, way, isMoving));
    const Vector2 foot = feet[order[i]];
    // Mirrored about the foot: a place from -0.2 to 0.3 becomes -0.3 to 0.2, and u0 and u1 change
    // sides to match.
    const float left = foot.x + (isMirrored ? -place.Right() : place.x) * unit,
                right = left + place.width * unit;
    const float bottom = foot.y + place.y * unit, top = bottom + place.height * unit;
    const float u0 = isMirrored ? uv.Right() : uv.x, u1 = isMirrored ? uv.x : uv.Right();
    Vertex* corner = &vertices[4 * i];
    corner[0] = {{left, bottom}, {u0, uv.Top()}, color};
    corner[1] = {{left, top}, {u0, uv.y}, color};
    corner[2] = {{right, top}, {u1, uv.y}, color};
    corner[3] = {{right, bottom}, {u1, uv.Top()}, color};
    int* index = &triangles[6 * i];
    for (int corners : {0, 1, 2, 0, 2, 3}) *index++ = 4 * i + corners;
  }
  painter.canvas.Triangles(sheet->For(unit), {vertices, static_cast<size_t>(4 * count)},
                           {triangles, static_cast<size_t>(6 * count)});
}
