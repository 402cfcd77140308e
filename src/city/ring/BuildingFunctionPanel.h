// The ring of functions that opens over a tapped building.
#pragma once

#include "city/ring/RingButtons.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "ui/pinned/BasePanel_3D.h"

class BuildingFunctionPanel : public BasePanel_3D {
  COMPONENT(BuildingFunctionPanel, BasePanel_3D, MoveNode, BtnNode, nameTr, LabName, LabLevel, Shadows)
 public:
  // The building's view, and the building.
  void OnShow(const Args& args) override;

  BaseBuilding* Data() const { return data; }
  UserQueueMsg* CurQueue() const { return curQueue; }
  int64_t CostGold() const { return costGold; }          // to finish what is being done
  static int BoostItemOf(const BaseBuilding& building);  // that boosts its production; 0: none does
  int BoostGold() const { return data ? data->level * 2 : 0; }
  Button* ButtonOf(std::string_view name) const;  // none while it isn't offered
  // Whether a ring is open over another building. What floats here then makes room for it.
  static bool IsBeside(const BaseBuilding* building);
  static bool IsOver(const BaseBuilding* building);             // it is open here
  static constexpr std::string_view kMoved = "MSG_RING_MOVED";  // to another building, or away
  // Whether a button lies within the rectangle between two points of the flat interface.
  bool IsInWidget(const SceneObject& lb, const SceneObject& rt) const;

  int TrainArmyID = 0, TrainArmyNum = 0;  // what the training panel is to begin with

 protected:
  void OnCreate() override;
  void OnDestroy() override;
  void SecUpdate() override { RefreshUI(); }

 private:
  void InitBuilding(BaseBuilding* building);
  void RefreshUI();
  void ShowAmounts();
  void RefresBtnPos();
  void ChangeButtonVisible();
  void Press(const RingButton& button);

  SceneObject *MoveNode = nullptr, *BtnNode = nullptr, *nameTr = nullptr;
  Label *LabName = nullptr, *LabLevel = nullptr;
  std::vector<SceneObject*> Shadows;

  inline static Ref<BuildingFunctionPanel> current;
  Ref<BaseBuilding> data;
  Ref<UserQueueMsg> curQueue;
  int64_t costGold = 0;
  std::vector<SceneObject*> shown;  // the buttons as last laid out
};
