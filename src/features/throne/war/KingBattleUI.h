// The event page of the war for the throne: who holds the throne and its towers, and for how long. While only
// the towers are fought for it leads to the chests that they bring.
#pragma once

#include "features/events/ActivityTemplate.h"
#include "player/widgets/WorldPointIcon.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/widgets/TimeCompent.h"

class KingBattleUIItem : public Component {
  COMPONENT(KingBattleUIItem, Component, icon, nameLabel, occupyLbale, stateLabel, Go)
 public:
  void Init(const pb::KingBuildStateInfo& building);
  void SecUpdate();

 private:
  void Go();
  bool IsThrone() const;
  std::string StateText() const;

  WorldPointIcon* icon = nullptr;
  Label *nameLabel = nullptr, *occupyLbale = nullptr, *stateLabel = nullptr;
  pb::KingBuildStateInfo res;
};

class KingBattleUI : public ActivityTemplate {
  COMPONENT(KingBattleUI, ActivityTemplate, titleLabel, desLabel, stateLabel, activityTimeCommon, throneGo,
            throne, itemList, rewardBtn, chestBtn, kingBtn, ShowRank, ShowReward, ShowChests, NameKing)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void OnRecvKingBattleOpenUI(const Message& message);
  void OnPhase();
  void ShowRank();
  void ShowReward();
  void ShowChests();
  void NameKing();

  Label *titleLabel = nullptr, *desLabel = nullptr, *stateLabel = nullptr;
  TimeCompent* activityTimeCommon = nullptr;
  SceneObject *throneGo = nullptr, *rewardBtn = nullptr, *chestBtn = nullptr;
  SceneObject* kingBtn = nullptr;  // for the leader who has won
  KingBattleUIItem* throne = nullptr;
  std::vector<KingBattleUIItem*> itemList;  // of the towers
};
