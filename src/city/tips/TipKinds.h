// The tips of buildings that have more to offer than their own construction.
//
// A feature that is housed in a building has its own: a class like these, its layout, and beside it
//
//   const TipKind tip{"Tip_Market", [](const BaseBuilding& building) { return building.IsType(...); }};
#pragma once

#include "city/tips/BuildingTips.h"
#include "engine/widgets/Image.h"
#include "net/Packet.h"

struct TipKind {
  TipKind(const char* layout, bool (*fits)(const BaseBuilding& building));
};

// The name of the layout whose tip a building gets; empty for none.
std::string TipFor(const BaseBuilding& building);

// Camps: idle, training, or with troops ready to march.
class Tip_ArmyBuilding : public BuildingTips {
  COMPONENT(Tip_ArmyBuilding, BuildingTips, IconTrain, armyIcon, armyIconTips)
 protected:
  void SecUpdate() override;

 private:
  Image* IconTrain = nullptr;  // what is being trained
  Image* armyIcon = nullptr;   // what is ready
  SceneObject* armyIconTips = nullptr;
};

// Farms and the like: a bubble while there is something to collect, yellow when they can hold no more.
class Tip_ResBuilding : public BuildingTips {
  COMPONENT(Tip_ResBuilding, BuildingTips, resIcon, resIconBack, resIconTips)
 protected:
  void SecUpdate() override;

 private:
  Image *resIcon = nullptr, *resIconBack = nullptr;
  SceneObject* resIconTips = nullptr;
};

// The hospital: wounded who wait, healing, and healed troops.
class Tip_Heal : public BuildingTips {
  COMPONENT(Tip_Heal, BuildingTips, iconHealGa, HaveWoundedArmyTips, GetHealArmyTips)
 protected:
  void SecUpdate() override;

 private:
  SceneObject *iconHealGa = nullptr, *HaveWoundedArmyTips = nullptr, *GetHealArmyTips = nullptr;
  Ref<SceneObject> hostipalingEffect;
};

// Calls when the wall can be repaired.
class Tip_Wall : public BuildingTips {
  COMPONENT(Tip_Wall, BuildingTips, iconWallRepair)
 protected:
  void SecUpdate() override;

 private:
  SceneObject* iconWallRepair = nullptr;
};

// Calls while nothing is researched.
class Tip_Science : public BuildingTips {
  COMPONENT(Tip_Science, BuildingTips, iconScienceGa, iconResearch)
 protected:
  void SecUpdate() override;

 private:
  SceneObject* iconScienceGa = nullptr;
  Image* iconResearch = nullptr;  // what is being researched
};

// Ruins to build up: one button, and the work it starts.
class Tip_RestoreBuilding : public BuildingTips {
  COMPONENT(Tip_RestoreBuilding, BuildingTips, btn, RestoreBuilding)
 protected:
  void SecUpdate() override;
  bool ShowsQueue() const override { return true; }

 private:
  void RestoreBuilding();
  SceneObject* btn = nullptr;
};

// Buildings that were lost to others, to win back.
class Tip_RecaptureBuilding : public BuildingTips {
  COMPONENT(Tip_RecaptureBuilding, BuildingTips, btn, btn1, btn2, GetButton, RecaptureBuilding)
 public:
  SceneObject* GetButton() const;  // the one that this building has

 protected:
  void SecUpdate() override;
  bool ShowsQueue() const override { return true; }

 private:
  void RecaptureBuilding();
  SceneObject* btn = nullptr;
  SceneObject *btn1 = nullptr, *btn2 = nullptr;  // the two camps that are fought for in the tutorial
};

// A den of bandits in the city.
class Tip_DestroyMonsterBuilding : public BuildingTips {
  COMPONENT(Tip_DestroyMonsterBuilding, BuildingTips, equipment, DestroyMonsterBuilding)
 protected:
  void SecUpdate() override;

 private:
  void DestroyMonsterBuilding();
  SceneObject* equipment = nullptr;
};

// A monster of the shooting game that wanders beside the city.
class Tip_Monster : public BuildingTips {
  COMPONENT(Tip_Monster, BuildingTips, bubble, icon, OpenWildShootingPanel)
 public:
  void Init(SceneObject* target, const Value& building) override;

 private:
  void OpenWildShootingPanel();
  SceneObject* bubble = nullptr;
  Image* icon = nullptr;
};
