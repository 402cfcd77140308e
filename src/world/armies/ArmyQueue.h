// Troops that march over a panel, from one point of the screen towards another, and fight there.
//
//   queue->SetActive(true);
//   queue->Show(from, to, troops, [this] { ShowResult(); });
//
// A camera of its own draws them above the panel.
#pragma once

#include "engine/motion/Tween.h"
#include "world/armies/TroopColumn.h"

class Camera;

class ArmyQueue : public Component {
  COMPONENT(ArmyQueue, Component, armyCamera, troop, army, duration)
 public:
  static constexpr float TOTAL_ATTACK_TIME = 5;  // seconds

  // Points are pixels of the screen. A scene that still plays begins anew, without its call.
  void Show(Vector2 startPoint, Vector2 endPoint, const TroopColumn::Troops& troops,
            std::function<void()> callBack);

 private:
  Vector3 GroundAt(Vector2 screen) const;
  void Attack();
  void EndAttack();

  Camera* armyCamera = nullptr;
  SceneObject* troop = nullptr;  // walks and carries the column
  TroopColumn* army = nullptr;
  float duration = 2;  // of the way

  TweenHandle step;
  std::function<void()> callBack;
};
