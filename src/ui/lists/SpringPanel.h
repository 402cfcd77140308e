// Moves a scrolled panel to a place over several frames: with a spring, or speeding up and slowing down.
//
// It always ends exactly on its target. A finger on the list holds it, and a drag ends it without notice.
#pragma once

#include <functional>

#include "engine/widgets/ScrollView.h"

class SpringPanel : public Component {
  COMPONENT(SpringPanel, Component)
 public:
  // The target is the panel's own position. Whoever wants to hear of the arrival sets `onFinished` on the
  // result; it runs once.
  static SpringPanel* Begin(SceneObject* panel, Vector3 target, float strength);
  static SpringPanel* Begin(SceneObject* panel, Vector3 target, float speed, float startDuration,
                            float finishDuration);
  static SpringPanel* Stop(SceneObject* panel);  // counts as arrived
  static void Cancel(const SceneObject* panel);  // doesn't
  // The panel is placed anew by this step, and its target lies that much further on.
  static void Carry(const SceneObject* panel, Vector3 step);

  float strength = 10;
  std::function<void()> onFinished;

 protected:
  void OnFrame() override;

 private:
  enum class SpringMoveType { Drag, Smooth };
  static SpringPanel* Prepare(SceneObject* panel, Vector3 target, SpringMoveType type);
  void AdvanceTowardsPosition();
  void MoveByStepCurve();
  void FollowLayout();
  void MoveTo(Vector3 position);
  void Finish();

  SpringMoveType moveType = SpringMoveType::Drag;
  Vector3 start, target;
  Vector3 home;  // where the window stands, however far it is scrolled
  float speed = 1, startDuration = 2, constantSpeedDuration = 0, finishDuration = 2;
  float passed = 0;  // since the last step that moved, or since the start
};
