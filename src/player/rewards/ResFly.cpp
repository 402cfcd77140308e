/*
 * Moves pooled icons from where something was gained to the counter registered for its type. Fly
 * sends up to ten icons for one gain through the scene, while AddFlyItems sends one icon per entry
 * above the panels; both start each icon with Init and schedule a pulse of the counter. StartFly
 * lets the icon rise or scatter a frame later, FlyTo takes it to the counter, or turns it into a
 * trail of light for Power, and InPool makes it available again. The pool and the counters are
 * static, so all callers share them.
 */
#include "player/rewards/ResFly.h"

#include "core/time/CoroutineTool.h"
#include "data/RewardIds.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "engine/drawing/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/values/Random.h"
#include "player/rewards/ResTarget.h"
#include "player/rewards/UIResFlyPanel.h"
#include "ui/UIManager.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(ResFlyItem)

namespace {

// Matches an icon without delay: 0.2 + 0.4 + 0.2 seconds above the panels, or 0.8 in the scene,
// and then 0.3 to the counter.
constexpr float kPulseAfter = 1.1f;
constexpr char kCollect[] = "effect_collect_1", kTrail[] = "effect_colletTrail_1";
constexpr Vector3 kTripled{3, 3, 3};

// Where a place that one camera shows lies for another one.
Vector3 AsSeen(Vector3 place, int fromLayer, int toLayer) {
  // Both cameras share the screen, so the screen position is the link between their worlds; depth
  // is dropped on the way.
  Vector3 seen = Camera::OfLayer(fromLayer)->WorldToScreen(place);
  return Camera::OfLayer(toLayer)->ScreenToWorld({seen.x, seen.y, 0});
}

void Pulse(SceneObject* target, int times) {
  Sequence()
      .Append(Tween::Scale(target, 1.2f, 0.04f))
      .Append(Tween::Scale(target, 0.8f, 0.08f))
      .Append(Tween::Scale(target, 1, 0.04f))
      .Loops(times)
      .Play();
}

}  // namespace

int FlyData::FlyType() const {
  if (flyType != 0) return flyType;
  return RewardIds::GetRewardTypeByID(targetID) == RewardIds::RewardType::ARMY ? ResFly::Power : ResFly::Item;
}

int ResFly::GetResNum(int64_t num) {
  // Rounds up, so 1 gives one icon and 250 gives three; 1000 or more gives ten, and zero or less
  // gives none.
  return static_cast<int>(std::clamp<int64_t>((num + 99) / 100, 0, 10));
}

// Takes the icon that has rested longest and skips those destroyed while idle. Only an empty pool
// leads to a new copy. The result is null if the asset can't be loaded, so callers check it.
ResFlyItem* ResFly::TakeItem() {
  while (!idle.empty()) {
    ResFlyItem* item = idle.front();
    idle.pop_front();
    if (item) return item;
  }
  ResFlyItem* item = nullptr;
  AssetLoader::LoadAsset<SceneObject>(
      "ResFlyItem",
      [&](SceneObject* stored) {
        if (!stored) return;
        SceneObject* copy = stored->Copy(UIManager::instance()._3DParent());
        copy->GetOrAdd<BundleRequire>()->Init("ResFlyItem");
        item = copy->Get<ResFlyItem>();
      },
      false);
  return item;
}

void ResFly::PulseLater(SceneObject* target, int times) {
  // The counter may be gone when the delay ends, hence the reference that is checked again.
  CoroutineTool::DoActionDelay(kPulseAfter, [counter = Ref<SceneObject>(target), times] {
    if (counter) Pulse(counter, times);
  });
}

void ResFly::Fly(int type, int64_t flyNum, SceneObject* from, int targetID, int64_t num) {
  SceneObject* target = targets[type];
  if (!target || !from) return;
  int count = GetResNum(flyNum);
  for (int i = 0; i < count; ++i) {
    ResFlyItem* item = TakeItem();
    // The starts are spread over half a second: four icons get delays of 0, 0.125, 0.25 and 0.375.
    if (item)
      item->Init(from, target, type, 0.5f * static_cast<float>(i) / static_cast<float>(count), targetID, num,
                 false);
  }
  PulseLater(target, 3);
}

void ResFly::AddFlyItems(const std::vector<FlyData>& flyDatas) {
  SceneObject* last = nullptr;
  for (size_t i = 0; i < flyDatas.size(); ++i) {
    const FlyData& data = flyDatas[i];
    if (!data.from) continue;
    // Overwritten by each entry that has a source, so the pulse after the loop goes to the counter
    // of the last one.
    last = targets[data.FlyType()];
    ResFlyItem* item = last ? TakeItem() : nullptr;
    // The whole batch shares 0.3 seconds: three entries get delays of 0, 0.1 and 0.2.
    float delay = 0.3f / static_cast<float>(flyDatas.size()) * static_cast<float>(i);
    if (item) item->Init(data.from, last, data.FlyType(), delay, data.targetID, data.num, true);
  }
  if (last) PulseLater(last, 2);
}

bool ResFly::IsOverPanels() {
  auto* panel = UIManager::instance().GetUI(UIConst::UIResFlyPanel);
  return panel && panel->object->InChildren<ResFlyItem>();
}

// Sets everything anew, because a pooled icon still carries the state of its last flight.
void ResFlyItem::Init(SceneObject* from, SceneObject* target, int type, float newDelay, int targetID,
                      int64_t num, bool overPanels) {
  to = target;
  mResType = type;
  delay = newDelay;
  SetActive(true);
  bool isSign = type >= RewardIds::FOOD && type <= RewardIds::ORE;
  if (isSign) {
    res->SetSprite(RewardIds::GetResourceIconByType(type));
  } else {
    item->InitItem(targetID, num);
  }
  if (overPanels) {
    // Opened first, so that the panel can be found and become the icon's parent.
    UIManager::instance().OpenUI(UIConst::UIResFlyPanel);
    auto* panel = UIManager::instance().Get<UIResFlyPanel>(UIConst::UIResFlyPanel);
    StandOver(from, LayerUI, panel ? panel->object : UIManager::instance()._2DParent());
    // Has to follow StandOver, which sets the scale to 1; the icon then grows from nothing.
    object->SetLocalScale({0, 0, 0});
    if (panel) panel->ReSetItemDepth();
  } else {
    StandOver(from, Layer3DUI, UIManager::instance()._3DParent());
  }
  // Both pictures stay hidden until StartFly shows the right one in the next frame.
  res->SetActive(false);
  item->SetActive(false);
  StartRoutine(StartFly(delay, overPanels));
}

void ResFlyItem::StandOver(SceneObject* from, int layer, SceneObject* parent) {
  object->SetParent(parent);
  object->MoveLast();
  object->SetLayer(layer, true);
  object->SetLocalScale({1, 1, 1});
  // The source may be drawn by another camera, so its place is converted to the icon's new layer.
  object->SetPosition(AsSeen(from->Position(), from->Layer(), layer));
}

Routine ResFlyItem::StartFly(float wait, bool overPanels) {
  co_await NextFrame();
  // Above a window too that has opened together with the flight, such as the next offer after a purchase.
  if (overPanels) UIManager::instance().OpenUI(UIConst::UIResFlyPanel);
  bool isSign = mResType >= RewardIds::FOOD && mResType <= RewardIds::ORE;
  (isSign ? res->object : item->object)->SetActive(true);
  Vector3 place = object->LocalPosition();
  if (overPanels) {
    // Later icons tend to rise higher: a wait of 0 gives exactly 10, a wait of 0.2 gives 30 to
    // 110.
    float jump = Random::Shared().Float(wait * 100, wait * 500) + 10;
    Sequence()
        .Pause(wait * 0.5f)
        .Append(Tween::Scale(object, 1.2f, 0.2f))
        .Append(Tween::Scale(object, 1, 0.4f))
        .Append(Tween::MoveLocal(object, place + Vector3{0, jump, 0}, 0.2f))
        .Call([this] { FlyTo(); })
        .Play();
  } else {
    Vector3 scattered{static_cast<float>(Random::Shared().Int(-250, 250)),
                      static_cast<float>(Random::Shared().Int(-20, 300)), 0};
    Tween::MoveLocal(object, place + scattered, 0.8f)
        .Delay(wait * 0.5f)
        .OnComplete([this] { FlyTo(); })
        .Play();
  }
}

void ResFlyItem::FlyTo() {
  // The counter can disappear while the icon is still rising.
  if (!to) return InPool();
  if (mResType == ResFly::Power) return FlyAsTroops(object->Position());
  Vector3 goal = AsSeen(to->Position(), to->Layer(), object->Layer());
  Tween::Scale(object, 1, 0.3f).Delay(delay).Play();
  Tween::Move(object, {goal.x, goal.y, 0}, 0.3f).Delay(delay).OnComplete([this] { InPool(); }).Play();
}

// A trail of light in the scene, which the counter answers with its own.
void ResFlyItem::FlyAsTroops(Vector3 place) {
  Vector3 start = Camera::OfLayer(object->Layer())->WorldToScreen(place);
  Vector3 end = Camera::OfLayer(to->Layer())->WorldToScreen(to->Position());
  if (SceneObject* burst = EffectManage::GetItem_ScreePos(kCollect, start)) burst->SetLocalScale(kTripled);
  SceneObject* trail = EffectManage::GetItem_ScreePos(kTrail, start);
  Camera* scene = Camera::Main();
  // The icon is free from here on and may soon serve another flight, so the trail's callback
  // captures its own references instead of this item.
  InPool();
  if (!trail || !scene) return;
  Vector3 aim = scene->ScreenToWorld({end.x, end.y, scene->object->Position().z});
  trail->SetLocalScale(kTripled);
  Tween::LookAt(trail, aim, 0.1f).Play();
  Tween::Move(trail, aim, 0.3f)
      .OnComplete([trail = Ref<SceneObject>(trail), counter = to] {
        if (trail) trail->Get<EffectItem>()->InPool(kTrail);
        auto* target = counter ? counter->InParents<ResTarget>() : nullptr;
        if (target) target->PlayArrival();
      })
      .Play();
}

void ResFlyItem::InPool() {
  // Leftover tweens would otherwise go on moving the icon during its next flight.
  Tween::KillAll(object);
  SetActive(false);
  ResFly::idle.emplace_back(this);
}
