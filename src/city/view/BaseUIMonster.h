// A monster of the shooting game that wanders beside the city, under the tip that opens the game.
#pragma once

#include <optional>

#include "city/BuildingKinds.h"
#include "city/tips/BuildingTips.h"

// On a monster's figure. The directions are those of the screen, as the city is seen.
class WildShootingMonsterWalk : public Component {
  COMPONENT(WildShootingMonsterWalk, Component)
 public:
  enum WildShootingWalkState {
    top,
    topLeft,
    topRight,
    centerLeft,
    centerRight,
    bottomLeft,
    bottomRight,
    bottom
  };
  void PlayWalk(WildShootingWalkState state);
  // For a way over the ground; none while it leads nowhere.
  static std::optional<WildShootingWalkState> StateOf(float x, float z);
};

class BaseUIMonster : public Component {
  COMPONENT(BaseUIMonster, Component)
 public:
  // Again with another monster: it goes on walking if it looks the same, else it begins on its own cell.
  void InitData(MonsterBuilding& monster, SceneObject* buildingParent);
  bool IsSameId(int id) const { return baseData && baseData->monsterId == id; }
  void Hide();
  BuildingTips* Tip() const { return tipUI; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void ROLEGUIDUpdate(const Message& message);  // it walks on unseen while the tutorial hides it
  void InitModel();
  void ShowTip();
  void RandomOnceWalk();
  static Vector3 NextTarget(Vector3 start);

  Ref<MonsterBuilding> baseData;
  Ref<WildShootingMonsterWalk> model;  // named after its asset
  TweenHandle walk;
  Ref<BuildingTips> tipUI;
};

// All of them, while the city is on the screen.
class CityMonsters : public Component {
  COMPONENT(CityMonsters, Component)
 public:
  // The sign over a monster; none while the city isn't shown.
  static BuildingTips* TipOf(const MonsterBuilding& monster);

 protected:
  void OnStart() override;

 private:
  void MonsterData(const Message& message);
  Routine PlaceAll();
  OrderedMap<int, Ref<BaseUIMonster>> views;  // by the point ids of their monsters
  RoutineHandle placing;
};
