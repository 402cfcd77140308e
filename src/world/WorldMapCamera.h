// The camera of the world map, and what fingers do there: a drag moves the view, a pinch zooms, a tap tells
// what is on a tile.
//
//   if (auto* camera = WorldMapCamera::Instance.Get()) camera->QuickLocatePoint(x, y, kingdom);
//
// The view's middle is the focus. It stays in the player's kingdom and in those beside it that are open. The
// map's diagonal runs across the screen.
#pragma once

#include "engine/drawing/Camera.h"
#include "engine/input/Gestures.h"
#include "engine/input/Physics.h"
#include "engine/motion/Tween.h"
#include "world/GridClickInfo.h"
#include "world/WorldMapTerrain.h"
#include "world/terrain/WorldTargetPos.h"
#include "world/terrain/WorldView.h"

class WorldMapCamera : public Component, public GestureListener {
  COMPONENT(WorldMapCamera, Component, maxSize, minSize, GuidTap)
 public:
  inline static Ref<WorldMapCamera> Instance;  // while the world map is on the screen

  Camera* worldCamera = nullptr;
  // How far it is zoomed out: 0 to 1, beyond that during a pinch.
  float CameraSize() const { return (worldCamera->orthographicSize - minSize) / (maxSize - minSize); }
  WorldView View() const { return WorldView::Of(*worldCamera); }
  Vector2Int GetFocusPoint() const;  // the world tile in the middle
  Vector3 GetFocusPosition() const { return focusPoint; }
  static Vector2Int GetViewMaxDistance();

  // Jump to a tile of a kingdom, 0 being the player's own, or to the middle of the city that begins there. A
  // kingdom that isn't open is ignored. The panel of an army, which the camera follows, closes.
  void QuickLocatePoint(float x, float y, int serverId);
  void QuickLocateCity(float x, float y, int serverId);
  void QuickLocate(float worldX, float worldY);
  void LocateMyCity();
  // The same as a short flight.
  void LocatePosByAnim(float x, float y, int serverId);
  void LocateMyCityByAnim();
  void FlyTo(Vector3 place);
  // Goes with troops, so that the panel over them lies clear of the main screen.
  void Accompany(Vector3 place);
  bool IsFlying() const { return flight.IsPlaying(); }

  // For panels that let the player drag the map below them.
  void ProcDrag(Vector2 deltaMove);
  void ProcDragEnd();
  void UpdateCameraPosition(float x, float y);  // leaves the focus
  void UpdateCameraPositionOffset(float offsetX, float offsetY);
  // Holds a point inside the kingdoms that are open. True when it may lie where it is.
  bool CanDragUnlimited(Vector3& point) const;
  void ResetPosSize();

  // Taps
  GridClickInfo gridInfo;   // what the last one found
  bool IsUseSkill = false;  // a skill of the throne's war looks for its target
  void GuidTap();           // the tutorial's, in the middle of the screen
  void UpdateTargetPrefab();
  Vector2 OffsetByK(int k) const;  // the place of the point that was touched last
  void ChangeTargetPosPrefabPos(int x, int y) { Mark(worldTargetPos, x, y, 1, kAroundHouse); }
  void ChangeTargetPosPrefabPosByTwo(int x, int y) { Mark(worldTargetPos, x, y, 2); }
  void ChangeTargetPosPrefabPosByFour(int x, int y) { Mark(worldTargetPos, x, y, 4); }
  void ChangeTargetPosByMonsterPrefabPos(int x, int y) { Mark(worldTargetPosByMonster, x, y, 1); }
  void ResetTargetEffect() {
    if (worldTargetPos) worldTargetPos->ReplayAnim();
  }
  void HideTargetMarks();
  Ref<WorldTargetPos> worldTargetPos, worldTargetPosByMonster, worldTargetPosByUseSkill;

  std::vector<const ClassInfo*> Companions() const override { return {&Camera::StaticClass()}; }

 protected:
  void OnCreate() override;
  void OnEnable() override { Gestures::Add(this, this); }
  void OnStart() override;
  void OnLateFrame() override;
  void OnDestroy() override;

  void OnTap(const TapGesture& tap) override;
  void OnDrag(const DragGesture& drag) override;
  void OnPinch(const PinchGesture& pinch) override;
  void OnFingerDown(Vector2) override { needAutoMove = false; }

 private:
  void Jump(float x, float y, int serverId, float half);
  void SetFocus(Vector3 focus, Vector3 rig);
  static void LeaveArmy();
  std::optional<Vector3> GroundAt(Vector2 screen) const;
  void DragGhost(Vector2 finger);
  void EndPinch();

  void TouchTile(const RayHit& touched, Vector2 finger);
  bool TouchArmy();
  void TouchPoint(const pb::WorldPointMsg& point);
  void TouchResource(const pb::WorldPointMsg& point);
  // Around a square of tiles. What stands on a single one would hide a mark that is no wider.
  static constexpr float kAroundHouse = 2.1f;
  static void Mark(WorldTargetPos* mark, int x, int y, int side, float wider = 1);

  Ref<SceneObject> cameraTr;                // moves over the ground; the camera looks at its place
  float maxSize = 18, minSize = 10;         // after a gesture
  float maxSize_ani = 23, minSize_ani = 5;  // during a pinch

  Vector3 focusPoint;
  Vector2Int cameraPoint{-1, -1};  // the tile and the size for which the ground was shown last
  int shownSize = -1;
  bool wasFlying = false;

  bool needAutoMove = false;  // it glides on after a fling
  float touchMoveSpeed = 0;
  Vector2 touchMoveDir;
  double dragOnPressTs = -1;  // when the view was last dragged

  bool dragMovingPoint = false;  // this drag moves a ghost
  int scrolledFrame = -1;        // when the map last moved on below the ghost
  Vector3 pinchHitPoint, pinchCenterPoint;
  TweenHandle pinchTween, flight;

  Ref<SceneObject> hit;  // what the last tap touched
};
