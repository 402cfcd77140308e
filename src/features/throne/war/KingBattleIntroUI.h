// What the war for the throne is about and what it brings, with the alliances that matter and the player's
// own points. It is shown while the war isn't fought.
#pragma once

#include "features/alliance/AllianceFlag.h"
#include "features/events/ActivityTemplate.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/TimeCompent.h"

// An alliance, and for how long it has held the throne.
class KingBattleAlliance : public Component {
  COMPONENT(KingBattleAlliance, Component, flag, nameLabel, time)
 public:
  void Show(const pb::KingCityAllianceInfo& alliance);
  void Count(int seconds, bool isHolding);  // how long it has held the throne

 private:
  AllianceFlag* flag = nullptr;
  Label* nameLabel = nullptr;
  TimeCompent* time = nullptr;
};

class KingBattleIntroUI : public ActivityIntroTemplate {
  COMPONENT(KingBattleIntroUI, ActivityIntroTemplate, lblTitle, lblSubTitle, lblDesc, activityTimeCommon,
            loopGrid, leftalliance, myalliancescore, zhanjualliancescore, myscorelabel, ShowRank, ShowReward,
            GoToCenter)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;

 private:
  void OnRecvInfoMsg(const Message& message);
  void OnRecvRankInfoMsg(const Message& message);
  void OnPhase();
  void ShowScore(int64_t score);
  void ShowRank();
  void ShowReward();
  void GoToCenter();

  Label *lblTitle = nullptr, *lblSubTitle = nullptr, *lblDesc = nullptr, *myscorelabel = nullptr;
  TimeCompent* activityTimeCommon = nullptr;
  UIGrid_SLG* loopGrid = nullptr;
  // Who holds the throne, the player's, and who has held it longest.
  KingBattleAlliance *leftalliance = nullptr, *myalliancescore = nullptr, *zhanjualliancescore = nullptr;
  int64_t myScore = 0;  // the highest that the server has told
};
