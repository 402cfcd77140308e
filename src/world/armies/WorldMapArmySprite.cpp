#include "world/armies/WorldMapArmySprite.h"

#include "data/bundles/AssetLoader.h"
#include "engine/models/FigureSheet.h"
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
  const int turned = sector >= 8 ? 1 : sector + 1;
  return turned > 5 ? MarchHeading{10 - turned, true} : MarchHeading{turned, false};
}

// ---- what they look like

void WorldMapArmySprite::SetSoldiers(std::span<const Place> places) {
  soldiers.clear();
  Random chance(places.size());
  for (const Place& place : places) {
    soldiers.push_back({std::clamp(place.slot, 1, kSlots), {place.at.x, 0, place.at.y}, {}, chance.Float()});
  }
  Reset();
}

void WorldMapArmySprite::ChangeSprite(const std::string& controllerName, int direction, bool flipX) {
  dirN = std::clamp(direction, 1, FigureSheet::kDirections);
  isMirrored = flipX;
  if (controllerName == wantedName) return;
  wantedName = controllerName;
  auto take = [self = Ref<WorldMapArmySprite>(this), controllerName](const std::shared_ptr<Texture>& loaded) {
    if (!self || self->wantedName != controllerName || !loaded)
      return AssetLoader::UnloadAsset(controllerName);
    if (!self->curControllerName.empty()) AssetLoader::UnloadAsset(self->curControllerName);
    self->curControllerName = controllerName;
    self->sheet = loaded;
  };
  AssetLoader::LoadAsset<Texture>(controllerName, take, true);
}

void WorldMapArmySprite::OnDestroy() {
  wantedName.clear();
  if (!curControllerName.empty()) AssetLoader::UnloadAsset(curControllerName);
}

// ---- what they do

double WorldMapArmySprite::Clock() const {
  return clockBefore + (Time::Now() - clockSince) * speed;
}

void WorldMapArmySprite::SetSpeed(float playSpeed) {
  clockBefore = Clock();
  clockSince = Time::Now();
  speed = playSpeed;
}

void WorldMapArmySprite::Attack(std::span<const Vector3, kSlots> points, bool isRandom) {
  attackSince = Time::Now();
  SetSortingOrder(0);
  for (Soldier& soldier : soldiers) {
    soldier.target = points[kPointOfSlot[soldier.slot - 1]];
    if (!isRandom) continue;
    const float angle = random.Float() * 2 * kPi;
    soldier.target += Vector3(std::cos(angle), 0, std::sin(angle)) * kNearby;
  }
}

void WorldMapArmySprite::FightInPlace() {
  attackSince = Time::Now() - kRun;
  SetSortingOrder(0);
  for (Soldier& soldier : soldiers) soldier.target = object->ToWorld(soldier.rest);
}

void WorldMapArmySprite::Reset() {
  attackSince = -1;
  SetSortingOrder(kOnTheWay);
}

float WorldMapArmySprite::Way() const {
  return attackSince < 0
             ? 0
             : Apply(Ease::OutQuad, Clamp01(static_cast<float>(Time::Now() - attackSince) / kRun));
}

std::vector<Vector3> WorldMapArmySprite::SoldierPositions() const {
  std::vector<Vector3> positions;
  const float way = Way();
  for (const Soldier& soldier : soldiers) {
    positions.push_back(Lerp(object->ToWorld(soldier.rest), soldier.target, way));
    if (way <= 0) positions.back() = object->ToWorld(soldier.rest);
  }
  return positions;
}

bool WorldMapArmySprite::IsMoving() {
  if (object->PlacementVersion() != seenPlacement) {
    seenPlacement = object->PlacementVersion();
    movedAt = Time::Now();
  }
  return Time::Now() - movedAt < kStandsAfter;
}

int WorldMapArmySprite::StepOf(const Soldier& soldier, float way, bool isMoving) const {
  auto step = [&](double seconds, float round, int count) {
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
  if (!sheet || soldiers.empty() || size <= 0 || color.a <= 0) return;
  const float pixels = painter.PixelsPerUnit() * size / FigureSheet::kPixelsPerUnit;  // for one of the sheet
  const float width = static_cast<float>(sheet->Width()) / FigureSheet::kColumns * pixels;
  const float height = static_cast<float>(sheet->Height()) / FigureSheet::kRows * pixels;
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
    for (; place > 0 && feet[order[place - 1]].y < feet[i].y; --place) order[place] = order[place - 1];
    order[place] = i;
  }
  const Vector2 screen = painter.camera.PixelSize();
  if (high.x + width < 0 || high.y + height < 0 || low.x - width > screen.x || low.y - height > screen.y)
    return;

  Vertex vertices[4 * kSlots];
  int triangles[6 * kSlots];
  for (int i = 0; i < count; ++i) {
    const Soldier& soldier = soldiers[order[i]];
    const FigureSheet::Place picture = FigureSheet::At(dirN - 1, StepOf(soldier, way, isMoving));
    const Vector2 foot = feet[order[i]];
    const float left = foot.x - width / 2, bottom = foot.y - height * FigureSheet::kFoot;
    float u0 = static_cast<float>(picture.column) / FigureSheet::kColumns,
          u1 = u0 + 1.0f / FigureSheet::kColumns;
    const float v0 = static_cast<float>(picture.row) / FigureSheet::kRows,
                v1 = v0 + 1.0f / FigureSheet::kRows;
    if (isMirrored) std::swap(u0, u1);
    Vertex* corner = &vertices[4 * i];
    corner[0] = {{left, bottom}, {u0, v1}, color};
    corner[1] = {{left, bottom + height}, {u0, v0}, color};
    corner[2] = {{left + width, bottom + height}, {u1, v0}, color};
    corner[3] = {{left + width, bottom}, {u1, v1}, color};
    int* index = &triangles[6 * i];
    for (int corners : {0, 1, 2, 0, 2, 3}) *index++ = 4 * i + corners;
  }
  painter.canvas.Triangles(sheet, {vertices, static_cast<size_t>(4 * count)},
                           {triangles, static_cast<size_t>(6 * count)});
}
