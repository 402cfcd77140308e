/*
 * Chooses what a march looks like, brings it into sight, turns it and lets it fight. SetArmy takes
 * the troops or a single line of carts, scouts or outlaws, adds a ranger in front of troops, and
 * hides the parts by a scale of zero unless the march returns. ShowArmies then reveals at most one
 * part a call, with index as its place in the column. The ranger is no part of the column, so
 * orders go to both, and in RotateArmy the column comes first because it works out the sector.
 */
#include "world/armies/WorldMapMarchArmy.h"

#include "engine/models/Solids.h"
#include "features/ranger/RangerManager.h"
#include "proto/WorldMsg.pb.h"
#include "world/armies/MarchHeading.h"
#include "world/armies/WorldMapMarchHero.h"
#include "world/marches/FootPrint.h"

REGISTER_COMPONENT(WorldMapArmyRanger)
REGISTER_COMPONENT(WorldMapMarchArmy)

namespace {

using March = pb::WorldMarchResp;

constexpr float kBehindRanger = -0.6f;  // of the first line, before it is spread
constexpr int kEmptyCarts = 5, kLadenCarts = 6, kScouts = 7, kOutlaws = 8;

// Where they fight is moved by so much, by the direction of the way from 1 to 8: to the right and ahead.
constexpr Vector2 kShiftAtTile[] = {{0.38f, 0}, {0.38f, 0}, {0.16f, 0},      {},
                                    {},         {},         {-0.08f, -0.1f}, {0.04f, -0.16f}};
constexpr Vector2 kShiftAtCity[] = {{0.38f, -0.31f}, {-0.3f, -0.21f}, {0.37f, -0.15f},  {0.16f, 0},
                                    {0.16f, 0},      {0.38f, 0},      {-0.07f, -0.15f}, {0.2f, -0.43f}};

void SetSize(const WorldMapArmySprite& part, float size) {
  part.object->SetLocalScale({size, size, size});
}

bool IsHidden(const WorldMapArmySprite& part) {
  return part.object->LocalScale() == Vector3();
}

}  // namespace

// ---- the ranger

void WorldMapArmyRanger::SetData(int rangerStarId, bool display) {
  SetActive(display);
  if (!display) return;
  // Just remembered here; the sheet is asked for in Turn, which therefore has to come after.
  model = RangerManager::GetRangerModel(rangerStarId);
  constexpr Place kAlone[] = {{1, {}}};
  SetSoldiers(kAlone);
}

void WorldMapArmyRanger::Turn(int sector) {
  const MarchHeading heading = MarchHeading::Of(sector);
  ChangeSprite(model, heading.direction, heading.isMirrored);
}

// ---- who marches

// What stands for the march in place of its troops; 0: the troops themselves.
int WorldMapMarchArmy::LookOfMarch() const {
  const March& march = res->Resp();
  const int type = march.type(), state = res->MarchState();
  const bool isOut = state == March::MARCHING, isBack = state == March::RETURNING;
  if (type == March::RALLY_BOSS_ATTACK) return kOutlaws;
  if (type == March::WAREHOUSE_FETCH || type == March::WAREHOUSE_STORE || type == March::ALLIANCE_MARKETER) {
    return kLadenCarts;
  }
  // A gathering march that returns with strokes other than 0 or 1 falls through to its troops.
  if (type == March::GATHER_RESOURCE) {
    if (isOut || (isBack && march.strokes() == 0)) return kEmptyCarts;
    if (isBack && march.strokes() == 1) return kLadenCarts;
  }
  if (type == March::ALLIANCE_TRADE && (isOut || isBack)) return isOut ? kLadenCarts : kEmptyCarts;
  return 0;
}

void WorldMapMarchArmy::SetArmy() {
  const March& march = res->Resp();
  const int look = LookOfMarch(), rangerId = march.owner().rangerstarid();
  bool hasRanger = look == 0 && RangerManager::HasRanger(rangerId);
  if (look == 0) column->SetTroops(march.thumbnail(), hasRanger ? kBehindRanger : 0);
  // If SetTroops could make no line, scouts take their place, so that FitBody has a first line to
  // measure; the ranger is then left out.
  if (look != 0 || column->Lines().empty()) {
    column->SetLook(look != 0 ? look : kScouts);
    hasRanger = false;
  }
  ranger->SetData(rangerId, hasRanger);
  // On the way out they come into sight one by one.
  const bool isBack = res->MarchState() == March::RETURNING;
  if (hasRanger) SetSize(*ranger, isBack ? 1 : 0);
  for (const TroopColumn::ArmyData& line : column->Lines())
    SetSize(*line.sprite, isBack ? TroopColumn::kLineSize : 0);
  FitBody();
}

// A finger finds the whole column.
void WorldMapMarchArmy::FitBody() {
  constexpr float kWide = 2.2f, kHigh = 1, kEnds = 1.4f;
  const float middle = GetHeroPosZ({});
  const float front = ranger->HasRanger() ? 0 : column->Lines().front().sprite->object->LocalPosition().z;
  body->center = {0, kHigh / 2, middle};
  // Twice the way from the front to the middle, plus the ends: a ranger at 0 and a last line at
  // -2.4 give a middle of -1.2 and a length of 3.8.
  body->size = {kWide, kHigh, 2 * std::abs(front - middle) + kEnds};
}

void WorldMapMarchArmy::RotateArmy(Vector3 dir) {
  column->Turn(dir);
  ranger->Turn(column->Sector());
}

void WorldMapMarchArmy::SpeedChange(float speed) {
  column->SetSpeed(speed);
  ranger->SetSpeed(speed);
}

// ---- leaving the start

bool WorldMapMarchArmy::HasSetOut(const SceneObject& part) const {
  constexpr float kFar = 0.03f;  // squared
  const Vector3 way = part.Position() - footprint->Start();
  // Distance alone isn't enough: a line that still trails 0.96 behind the start is far from it
  // too, but its product with the direction is negative. The limit of 0.03 is a length of about
  // 0.17.
  return way.Dot(way) > kFar && way.Dot(footprint->Direction()) > 0;
}

void WorldMapMarchArmy::ShowArmies(WorldMapMarchHero* badge) {
  column->SetFlag(Lerp(footprint->footprint->startColor, paint::Cream, 0.2f));  // friend or foe, as its line
  if (ranger->HasRanger() && IsHidden(*ranger)) {
    // The ranger goes first and ends the call, so the first line appears in a later one.
    if (index == 0 || HasSetOut(*ranger->object)) SetSize(*ranger, 1);
    return;
  }
  const std::vector<TroopColumn::ArmyData>& lines = column->Lines();
  if (index >= lines.size()) return;
  const WorldMapArmySprite& line = *lines[index].sprite;
  // The first line needn't have set out; a later one holds index where it is until it has.
  if (index > 0 && !HasSetOut(*line.object)) return;
  if (IsHidden(line)) {
    SetSize(line, TroopColumn::kLineSize);
    const int last = static_cast<int>(lines.size()) - 1;
    // The badge comes with the line after armyIndex, or with the last one if there is none:
    // armyIndex 1 and two lines give min(2, 1) = 1, the second line.
    if (armyIndex >= 0 && std::min(armyIndex + 1, last) == static_cast<int>(index)) {
      badge->object->SetLocalScale({1, 1, 1});
    }
  }
  ++index;
}

// ---- the fight

void WorldMapMarchArmy::ArmyAttack() {
  // Lines that ShowArmies hasn't reached yet would otherwise fight unseen.
  for (const TroopColumn::ArmyData& line : column->Lines()) SetSize(*line.sprite, TroopColumn::kLineSize);
  const bool isWide = res->Resp().targetpointinfo().width() > 1;
  column->Attack(isWide, (isWide ? kShiftAtCity : kShiftAtTile)[column->Sector() - 1], true);
  if (!ranger->HasRanger()) return;
  SetSize(*ranger, 1);
  ranger->FightInPlace();
}

void WorldMapMarchArmy::StopAttack(std::function<void()> callback) {
  // The ranger's own fight ends just before the caller's callback, which must not be empty:
  // calling an empty std::function throws.
  WorldMapMarchArmyBase::StopAttack([this, callback = std::move(callback)] {
    ranger->Reset();
    callback();
  });
}

float WorldMapMarchArmy::GetHeroPosZ(Vector3 place) const {
  const std::vector<TroopColumn::ArmyData>& lines = column->Lines();
  if (lines.empty()) return place.z;
  const float first = lines.front().sprite->object->LocalPosition().z,
              last = lines.back().sprite->object->LocalPosition().z;
  if (lines.size() == 1 && !ranger->HasRanger()) return last;
  // Halfway between the front and the last line, where a ranger is the front at 0. Lines at 0 and
  // -0.96 give -0.48.
  return (last + (ranger->HasRanger() ? 0 : first)) / 2;
}
