// The city's two builders. The first one stays; the second one is hired for a time, for an item or for gold.
// Opened when somebody needs a builder and none is free.
#pragma once

#include "city/BaseBuilding.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "player/UserQueueMsg.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"

// The two ways to pay for the second builder. One of them shows: the item, if the player has one.
class BuilderHire : public Component {
  COMPONENT(BuilderHire, Component, BtnHireItem, BtnHireGold, LabHireGoldCost, HireItemCommon,
            BtnHireItemClick, BtnHireGoldClick)
 public:
  void Refresh();
  static int HireTime(int left);  // of how long a hire this is left, in seconds

 private:
  void BtnHireItemClick();
  void BtnHireGoldClick();

  SceneObject *BtnHireItem = nullptr, *BtnHireGold = nullptr;
  Label* LabHireGoldCost = nullptr;
  ItemCommon* HireItemCommon = nullptr;
  int itemId = 0, goldCost = 0;
};

// One builder: what he works on, and what the player can do about it.
class BuildingWorkerItem : public Component {
  COMPONENT(BuildingWorkerItem, Component, Icon, IconNoBuilding, LabDes, Slider, LabTime, BtnQueue,
            LabBtnQueue, Hire, Lock, BtnQueueClick)
 public:
  void Show(UserQueueMsg* builder);
  bool IsOptional(std::string_view field) const override { return field == "Hire" || field == "Lock"; }

 private:
  enum class State { Help, SpeedUp, Free, Idle, None };
  State StateOf(const UserQueueMsg* builder) const;
  void ShowBar();
  void BtnQueueClick();

  Image* Icon = nullptr;
  SceneObject* IconNoBuilding = nullptr;  // while he is idle
  Label* LabDes = nullptr;
  ProgressBar* Slider = nullptr;
  Label* LabTime = nullptr;
  SceneObject* BtnQueue = nullptr;
  Label* LabBtnQueue = nullptr;
  BuilderHire* Hire = nullptr;  // only the second one has to be hired
  SceneObject* Lock = nullptr;

  Ref<UserQueueMsg> userQueueMsg;
  State state = State::None;
};

// What the player wanted a builder for: to work on a building, to build one of a type, or neither.
struct BuilderWanted {
  static constexpr UIDataInfo& panel = UIConst::buildingWorkerPanel;
  static BuilderWanted From(const Args&) { return {}; }  // the hammer of the main screen
  Ref<BaseBuilding> building;
  int buildingType = 0;
};

class BuildingWorkerPanel : public PanelWith<BuilderWanted> {
  COMPONENT(BuildingWorkerPanel, PanelWith, workers, TrNo, BtnGoClick, BtnRechargeClick)
 protected:
  void Show(const BuilderWanted& what) override;
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void BtnGoClick();  // to what the player wanted
  void BtnRechargeClick();

  std::vector<BuildingWorkerItem*> workers;
  SceneObject* TrNo = nullptr;  // offers the second builder for good

  BuilderWanted wanted;
};

// Asks to hire the second builder for longer, since he would leave before the job is done.
struct LongJob {
  static constexpr UIDataInfo& panel = UIConst::BuildingWorkerRenewPanel;
  int seconds = 0;
};

class BuildingWorkerRenewPanel : public PanelWith<LongJob> {
  COMPONENT(BuildingWorkerRenewPanel, PanelWith, LabDes, Hire)
 protected:
  void Show(const LongJob& job) override;
  void OnCreate() override;
  void SecUpdate() override;

 private:
  Label* LabDes = nullptr;
  BuilderHire* Hire = nullptr;
  int needTime = 0;
};
