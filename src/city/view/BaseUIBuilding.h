// The view of one building: what stands there, the player's hand on it, and the tips that float above it.
//
// It hears the events of its building and draws what they say. Buildings that the player is about to place
// have one too.
#pragma once

#include "city/tips/BuildingTips.h"
#include "city/view/BuildingModel.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"

class BaseUIBuilding : public BuildingModel {
  COMPONENT(BaseUIBuilding, BuildingModel)
 public:
  void InitData(BaseBuilding& building, SceneObject* buildingParent);
  void DelBuilding();

  void Select(bool isSel);
  void ShowFuntionBtns();  // the ring of its functions

  // In the air while it is dragged.
  void ShowMovingSeq();
  void HideMovingSeq();

  void ShowTip();  // the one that fits the building now
  // None when it went back to its pool, where others may have taken it.
  BuildingTips* tipUI() const { return tip && tip->Target3D() == object ? tip.Get() : nullptr; }

  // A lasting effect on the building, from the pool. Its size is a share of the ground's.
  SceneObject* AddEffect(const std::string& key, float share);
  static void FitEffect(SceneObject& effect, int gridX, int gridY, float share);
  Ref<SceneObject> zZEffect, yieldEffect;  // nothing to do; production boosted

 protected:
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  // What the building tells.
  void Click();
  void MoveStart(Vector3 targetPoint);
  void Move(Vector3 targetPoint);
  void MoveEnd(bool reBack);
  void UpdatePos();
  void ResetPos();
  void MovingPosSet();
  void UpdateBuildingByServer(const UserBuildingMsg& msg);
  void Refresh();

  void TipVisableChange(const Message& message);
  void ROLEGUIDUpdate(const Message& message);
  void RoadUpdatePos(const Message& message);
  void ChangeCastleSkin(const Message& message);
  void OnCityTimeChange(const Message& message);
  Routine IeShowLight();

  bool IsPlacing() const { return baseData->state == BuildingState::OnBuilding; }
  Cell CellBelow(Vector3 middle) const;
  bool HasRoomAt(Cell cell) const;
  void Mark(bool hasRoom);
  void Bounce();
  void Glide();
  bool CollectResource();
  bool ServeQueue();
  void ShowUpdateSuccess();
  void ShowRemoval(const char* parameter, const char* effect);
  void RemoveTipUI();

  bool isSelected = false;
  Ref<BuildingTips> tip;
  std::string tipKey;  // its layout
  Vector3 moveChaJu;   // from the finger to the building's middle
  TweenHandle moveingSeq;
  bool isLifted = false;
  double clickSendMsgTime = 0;  // until then a tap asks the server for nothing
};
