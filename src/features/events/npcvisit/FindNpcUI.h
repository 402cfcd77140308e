// The event of those who are lost on the world map: each visit brings points, and points open chests and
// buffs.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/widgets/ProgressBar.h"
#include "features/events/ActivityTemplate.h"
#include "proto/WorldMsg.pb.h"
#include "ui/lists/PooledLayouts.h"

class FindNpcBoxItem : public Component {
  COMPONENT(FindNpcBoxItem, Component, scoreLabel, boxIcon, buffIcon, effact, burst, OnClickOpenBox)
 public:
  // ShowBoxes takes the server's number as the state unchanged, so 0, 1 and 2 must keep their
  // meaning.
  enum State : int { Closed, Ready, Opened };
  void Init(const ConfEventNpc::Item& newRow, const ActivityPointer& newEvent, int newState);

 private:
  // A RewardType other than 1 is treated as a buff. Needs curValue, so Init has to come first.
  bool IsBox() const { return curValue->RewardType == 1; }
  void OnClickOpenBox();

  Label* scoreLabel = nullptr;
  Image *boxIcon = nullptr, *buffIcon = nullptr;
  SceneObject* effact = nullptr;  // behind what can be opened
  Particles* burst = nullptr;
  const ConfEventNpc::Item* curValue = nullptr;
  ActivityPointer vo;
  // Kept from the last answer; a click does not change it, the next ShowBoxes does.
  int state = Closed;
};

class FindNpcUI : public ActivityTemplate {
  COMPONENT(FindNpcUI, ActivityTemplate, curProgressLabel, timeLabel, desLabel, boxs, bar, OnClickReward)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;
  // Called by the page itself too: at the end of Show and after a chest was opened.
  void AskAgain() override;

 private:
  void OnRecvVisitNpcOpenUI(const Message& message);
  void OnRecvVisitNpcOpenBox(const Message&);
  // Clears and rebuilds all items, so pointers to them do not last past an answer.
  void ShowBoxes(const pb::NpcVisitActivityUIResp& told);
  void OnClickReward();

  Label *curProgressLabel = nullptr, *timeLabel = nullptr, *desLabel = nullptr;
  UIGrid_SLG* boxs = nullptr;
  ProgressBar* bar = nullptr;
};
