// A march on the map: the line from its start to its target, and the troops at the place where they are now.
//
// An army attaches by standing below `troop`, which moves along the line in step with the server's clock: it
// needs no look at the way itself. WorldMapMarch::GetMarchArmy puts it there out of its pool, and from then
// on this line tells it what to do (WorldMapMarchArmyBase.h). The layout of the army, "WorldMapMarchArmy" or
// "WorldMapMarchArmySkin", has a WorldMapMarchArmyBase on its outermost object. The badge over the army is
// part of this line's layout, FootPrint.xml.
#pragma once

#include <functional>
#include <memory>

#include "engine/drawing/SceneRenderers.h"
#include "engine/motion/Tween.h"
#include "world/marches/MarchTiming.h"
#include "world/marches/WorldMapMarchVO.h"

class WorldMapMarchArmyBase;
class WorldMapMarchHero;

class FootPrint : public Component {
  COMPONENT(FootPrint, Component, troop, footprint, hero)
 public:
  // Also when its march has entered another state.
  void Show(std::shared_ptr<WorldMapMarchVO> res);
  const std::shared_ptr<WorldMapMarchVO>& March() const { return marchResp; }

  SceneObject* troop = nullptr;
  LineRenderer* footprint = nullptr;
  WorldMapMarchHero* hero = nullptr;
  Ref<WorldMapMarchArmyBase> marchArmy;

  // In the scene.
  Vector3 Start() const { return start; }
  Vector3 End() const { return end; }
  Vector3 Direction() const { return dir; }
  Vector3 CurrentPos() const { return troop->LocalPosition(); }
  float Speed() const { return speed; }  // 1 to 3: how much faster than it set out
  bool InScreenRect(Vector3 worldPos) const;

  void SetFollowCamera(bool isFollow) { followCamera = isFollow; }
  void setWalkingAnimation() { DrawArmys(); }

  // The fight at the target.
  bool IsNeedAttacking() const { return object->IsActive() && marchResp->IsAttacking(); }
  bool IsAttacking() const { return isAttacking; }
  void PlayAttack();
  void StopAttack(std::function<void()> callback);

  // Gives the army back. To be called before the line is destroyed.
  void ReleaseArmy();

 protected:
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  void DrawLine();
  void UpdatePrintColor();
  bool IsSetGreen() const;
  bool IsSetRed() const;
  void LoadArmySkin();
  void DrawArmys();
  void StopSound();
  void Follow() const;

  void UpdatePositionAndDuration();
  void TweenPosition(int now);
  bool HasLostTheClock();
  void OnComplete();
  bool IsFightSeen() const;
  std::vector<Vector3> GetBlackLand() const;
  // Where the troops stop: short of what they attack.
  Vector3 Goal() const;

  void OnArmyPanelOpened(const Message& message);
  void OnArmyPanelClosed(const Message& message);

  std::shared_ptr<WorldMapMarchVO> marchResp;
  Vector3 start, end, dir;
  float distance = 0;
  bool isInited = false;  // the army walks, and goes on from where it is
  int endTime = 0;        // for which the motion was worked out
  double clockAhead = 0;  // the server's, of the time that frames have counted
  float speed = 1;
  bool endsInFight = false;
  bool isAttacking = false;
  bool followCamera = false;  // the army's panel is open
  TweenHandle footTween;
};
