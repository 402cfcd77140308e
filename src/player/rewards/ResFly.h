// Small icons fly from where something was gained to the counter that shows it, which then pulses.
//
//   ResFly::Fly(RewardIds::FOOD, amount, farm->object);              // from a thing in the scene
//   ResFly::AddFlyItems({{.from = icon, .targetID = id, .num = n}}); // from panels
//
// Counters are ResTarget; the newest one of a type is flown to. Without one nothing flies.
#pragma once

#include <deque>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "player/widgets/ItemCommon.h"

struct FlyData {
  int flyType = 0;  // a resource, ResFly::Power or ResFly::Item; 0: Power for troops, Item for all else
  Ref<SceneObject> from{};
  int targetID = -1;  // what the icon shows
  int64_t num = -1;

  int FlyType() const;
};

class ResFly {
 public:
  // Besides the resources' ids.
  static constexpr int Power = 2000000, Item = 2000001;

  static void InTargetPool(int type, SceneObject* target) { targets[type] = target; }
  // One icon for every hundred, ten at most.
  static int GetResNum(int64_t num);
  static void Fly(int type, int64_t flyNum, SceneObject* from, int targetID = -1, int64_t num = -1);
  static void AddFlyItems(const std::vector<FlyData>& flyDatas);
  static bool IsOverPanels();  // whether any still fly above them

 private:
  friend class ResFlyItem;
  static class ResFlyItem* TakeItem();
  static void PulseLater(SceneObject* target, int times);

  inline static std::unordered_map<int, Ref<SceneObject>> targets;
  inline static std::deque<Ref<ResFlyItem>> idle;  // used again in this order
};

// One icon in flight.
class ResFlyItem : public Component {
  COMPONENT(ResFlyItem, Component, res, item)
 public:
  // With `overPanels` it starts above the panels, otherwise in the scene.
  void Init(SceneObject* from, SceneObject* target, int type, float delay, int targetID, int64_t num,
            bool overPanels);
  void FlyTo();
  void InPool();

 private:
  void StandOver(SceneObject* from, int layer, SceneObject* parent);
  Routine StartFly(float delay, bool overPanels);
  void FlyAsTroops(Vector3 place);

  Image* res = nullptr;        // food, wood, stone and ore show only their sign
  ItemCommon* item = nullptr;  // all else shows its icon
  Ref<SceneObject> to;
  int mResType = 0;
  float delay = 0;
};
