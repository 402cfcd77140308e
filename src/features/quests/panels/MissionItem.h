// A quest's row: what to do, how far it is, what it gives, and the way there or the claim.
#pragma once

#include "features/quests/UserMission.h"
#include "player/widgets/RewardAmount.h"
#include "ui/lists/UILoopGrid.h"

class MissionItem : public Component {
  COMPONENT(MissionItem, Component, icon, mis_Name, mis_Des, btnGo, btnGet, btn_geted, rewardTable,
            RecieveData, Goto)
 public:
  void Init(const UserMission::Quest& quest);  // nothing changes for one without a row
  void RecieveData();
  void Goto();
  bool IsOptional(std::string_view field) const override { return field == "icon"; }

  // The buttons that the guide points at.
  SceneObject *btnGo = nullptr, *btnGet = nullptr;

 private:
  Image* icon = nullptr;
  Label *mis_Name = nullptr, *mis_Des = nullptr;
  SceneObject* btn_geted = nullptr;
  UITable_SLG* rewardTable = nullptr;
  UserMission::Quest mQuest;
};

// A row of a list of quests.
class MissionCell : public LoopGridItem<UserMission::Quest> {
  COMPONENT(MissionCell, LoopGridItem<UserMission::Quest>, missionItem)
 public:
  static int64_t KeyOf(const UserMission::Quest& quest) { return quest->id; }
  MissionItem* missionItem = nullptr;

 protected:
  void Show(const UserMission::Quest& quest) override { missionItem->Init(quest); }
};
