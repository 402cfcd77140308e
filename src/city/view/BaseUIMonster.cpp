/*
 * Keeps a wandering figure with a tip for each monster of the shooting game. CityMonsters hides
 * the old views on news of the game and places the current monsters again, one a frame, reusing
 * the view that belongs to the same point. Each BaseUIMonster builds its figure by asset name,
 * fetches a tip from the pool and then walks from target to target, where the end of one tween
 * starts the next. The figure's own component turns the way on the ground into a direction on the
 * screen.
 */
#include "city/view/BaseUIMonster.h"

#include <cmath>

#include "core/MsgDef.h"
#include "data/bundles/FigureAsset.h"
#include "engine/motion/Animator.h"
#include "engine/values/Random.h"
#include "features/minigames/shooting/WildShootingManager.h"
#include "features/tutorial/NoviceGuid.h"

REGISTER_COMPONENT(WildShootingMonsterWalk)
REGISTER_COMPONENT(BaseUIMonster)
REGISTER_COMPONENT(CityMonsters)

// ---- the figure

std::optional<WildShootingMonsterWalk::WildShootingWalkState> WildShootingMonsterWalk::StateOf(float x,
                                                                                               float z) {
  constexpr float kSide = 0.8660254f;  // the cosine of 30 degrees
  // The screen's axes lie diagonally over the ground: right is z - x and up is -z - x, each
  // divided by the length times the root of 2 to stay within -1 and 1. For a way of -3, 4 that
  // gives right 0.99 and up -0.14, so centerRight. A length of 0 would divide by zero and is
  // caught.
  const float length = std::hypot(x, z) * std::sqrt(2.0f);
  const float right = length > 0 ? (z - x) / length : 0, up = length > 0 ? (-z - x) / length : 0;
  if (up == 0) return std::nullopt;
  if (right >= kSide) return centerRight;
  if (right <= -kSide) return centerLeft;
  // Straight up counts as topRight, while straight down has a state of its own.
  if (up > 0) return right >= 0 ? topRight : topLeft;
  return right > 0 ? bottomRight : right < 0 ? bottomLeft : bottom;
}

void WildShootingMonsterWalk::PlayWalk(WildShootingWalkState state) {
  // Indexed by the enum, so the two orders have to change together. The extra eighth makes up for
  // the diagonal view: topRight is 1, plus 1, times 45, which is 90 degrees.
  constexpr int kEighths[] = {0, 7, 1, 6, 2, 5, 3, 4};  // of a turn, clockwise from the top
  if (!object->IsActive() || state < top || state > bottom) return;
  object->SetLocalEuler({0, 45.0f * static_cast<float>(kEighths[state] + 1), 0});
  if (auto* animator = object->InChildren<Animator>()) animator->Play("walk");
}

// ---- one monster

void BaseUIMonster::InitData(MonsterBuilding& monster, SceneObject* buildingParent) {
  baseData = &monster;
  object->SetParent(buildingParent);
  InitModel();
}

void BaseUIMonster::InitModel() {
  auto* row = baseData->MonsterData();
  const std::string name(row ? row->Icon : "");
  // The asset's name tells whether the look has changed. With the same name the figure and its
  // present position stay; otherwise the view jumps to the monster's cell and gets a new figure.
  if (!model || model->object->Name() != name) {
    const Cell cell = MapUtil::GetPointByPointId(baseData->pos);
    object->SetLocalPosition({static_cast<float>(cell.x), 0, static_cast<float>(cell.y)});
    if (model) model->object->DestroyNow();
    constexpr float kScale = 1.5f;
    SceneObject* figure = FigureAsset::Place(name, object);
    // Without a figure there is no tip and no new walk either.
    if (!figure) return;
    figure->SetLocalScale({kScale, kScale, kScale});
    model = figure->GetOrAdd<WildShootingMonsterWalk>();
  }
  ShowTip();
  RandomOnceWalk();
  // Comes after the walk has begun, because PlayWalk ignores a figure that is inactive: a new one
  // gets its direction before the tutorial may hide it.
  ROLEGUIDUpdate({});
}

void BaseUIMonster::OnEnable() {
  Listen(MsgDef::ROLEGUIDCHANGE, &BaseUIMonster::ROLEGUIDUpdate);
}

void BaseUIMonster::OnDisable() {
  Unlisten(MsgDef::ROLEGUIDCHANGE, &BaseUIMonster::ROLEGUIDUpdate);
}

void BaseUIMonster::ROLEGUIDUpdate(const Message&) {
  const auto* step = NoviceGuid::Current();
  if (model) model->object->SetActive(!step || step->gradeVisible != 0);
}

void BaseUIMonster::ShowTip() {
  // Our tip is set up again for the new monster; one that the pool has passed on is left alone and
  // another is fetched.
  if (tipUI && tipUI->Target3D() == object) return tipUI->Init(object, baseData.Get());
  BaseItem_3D::GetItem<BuildingTips>(
      "Tip_Monster",
      [view = Ref<BaseUIMonster>(this)](BuildingTips* item) {
        if (!view) return item->InPool();
        view->tipUI = item;
        item->Init(view->object, view->baseData.Get());
      },
      false);
}

// Whole numbers in a strip of land behind the city.
Vector3 BaseUIMonster::NextTarget(Vector3 start) {
  constexpr int kLowX = 30, kLowZ = 90, kSize = 10;
  Random& chance = Random::Shared();
  const Vector3 target(static_cast<float>(chance.Int(kLowX, kLowX + kSize + 1)), 0,
                       static_cast<float>(chance.Int(kLowZ, kLowZ + kSize + 1)));
  if (target.x != start.x || target.z != start.z) return target;
  // Used when the start itself was drawn, as the walk would then have no direction and take no
  // time. Both coordinates move by half the strip and wrap round: 35 becomes 30, 30 becomes 35,
  // and 40 becomes 35.
  auto aside = [](float at, float low) { return std::fmod(at - low + kSize / 2, float{kSize}) + low; };
  return {aside(target.x, kLowX), 0, aside(target.z, kLowZ)};
}

void BaseUIMonster::RandomOnceWalk() {
  constexpr float kSpeed = 0.7f;
  if (!model) return;
  const Vector3 start = object->LocalPosition(), target = NextTarget(start), way = target - start;
  if (auto state = WildShootingMonsterWalk::StateOf(way.x, way.z)) model->PlayWalk(*state);
  // InitModel can call this in the middle of a walk, and two tweens would pull at the same object.
  walk.Kill();
  // Dividing by the speed keeps the pace equal on short and long ways: 7 units take 10 seconds.
  walk = Tween::MoveLocal(object, target, std::hypot(way.x, way.z) / kSpeed)
             .With(Ease::Linear)
             .OnComplete([this] { RandomOnceWalk(); })
             .Play();
}

void BaseUIMonster::Hide() {
  if (tipUI && tipUI->Target3D() == object) tipUI->InPool();
  tipUI = nullptr;
  object->SetActive(false);
}

// ---- all of them

void CityMonsters::OnStart() {
  Listen(MsgDef::MSG_WILD_SHOOTING_INFO_UPGRADE, &CityMonsters::MonsterData);
  MonsterData({});
}

BuildingTips* CityMonsters::TipOf(const MonsterBuilding& monster) {
  auto* all = SceneObject::FindOfType<CityMonsters>();
  const BaseUIMonster* view = all ? all->views.ValueOr(monster.pos, nullptr) : nullptr;
  return view ? view->Tip() : nullptr;
}

void CityMonsters::MonsterData(const Message&) {
  // Returns before anything is hidden, so the present views stay as they are.
  if (!WildShootingManager::ShowWildShootingPanel()) return;
  for (const Ref<BaseUIMonster>& view : views.Values()) {
    if (view) view->Hide();
  }
  // A placing that is still under way is stopped first, so that two don't work on the same views.
  placing.Stop();
  placing = StartRoutine(PlaceAll());
}

// One a frame: their figures are built now, and the city has come up in the same frame.
Routine CityMonsters::PlaceAll() {
  std::vector<int> places;
  // Only the keys are copied, since the game's monsters may change between frames. Each one is
  // looked up again below, and those that are gone are skipped; their views stay hidden.
  for (auto& [place, monster] : WildShootingManager::instance().CityMonster()) places.push_back(place);
  for (const int place : places) {
    const auto& all = WildShootingManager::instance().CityMonster();
    const auto found = all.find(place);
    if (found == all.end()) continue;
    Ref<BaseUIMonster>& view = views[place];
    if (!view) view = SceneObject::Create(std::to_string(place), object)->Add<BaseUIMonster>();
    view->object->SetActive(true);
    view->InitData(*found->second, object);
    co_await NextFrame();
  }
}
