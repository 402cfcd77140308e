// The page of the throne war's first round: the player's points with their chests, and the towers.
#pragma once

#include <memory>

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ProgressBar.h"
#include "features/events/ActivityTemplate.h"
#include "features/events/littlewar/LittleWarItem.h"
#include "features/events/littlewar/LittleWarManager.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/TimeCompent.h"

// One chest of the bar. It knows its tier from the last Init and decides on a click whether to
// preview, claim or do nothing.
class LittleWarBox : public Component {
  COMPONENT(LittleWarBox, Component, icon, label, effect, burst, OnClick)
 public:
  // Must be called again whenever the score or the claimed chests change, since the box does not
  // listen for either.
  void Init(int newNumber, const LittleWarManager::Tier& newTier, int64_t score);

 private:
  void OnClick();
  void PlayEfc();
  Image* icon = nullptr;
  Label* label = nullptr;
  SceneObject *effect = nullptr, *burst = nullptr;
  int number = 0;  // from 1
  LittleWarManager::Tier tier{};
  // As of the last Init; a click relies on it and does not compare scores again.
  bool isReached = false;
};

// Joins the chests and towers on one page. Widgets that depend on the round follow res, while the
// event's own timer and the item list are set in Show.
class LittleWarUI : public ActivityTemplate {
  COMPONENT(LittleWarUI, ActivityTemplate, activityTimeCommon, startTimeLabel, integralLabel, bar, boxes,
            towerGa, itemGrid, OnBtnAllianceAwardClick, OnRulesBtnClick, OnFortressesBtnClick)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override { UpdateTime(); }
  void AskAgain() override;

 private:
  void OnPhase();
  void LoadLittleWar(const Message& message);
  void OnRecvBoxState(const Message& message);
  // Claimed chests are bits of role data, so any push of it may change how a chest looks.
  void OnRoleData(const Message&) { UpdateBox(); }
  void UpdateBox();
  void UpdateTime();
  void OnBtnAllianceAwardClick();
  void OnRulesBtnClick();
  void OnFortressesBtnClick();

  TimeCompent* activityTimeCommon = nullptr;  // until the event begins, or ends
  Label *startTimeLabel = nullptr, *integralLabel = nullptr;
  ProgressBar* bar = nullptr;
  std::vector<LittleWarBox*> boxes;
  std::vector<LittleWarItem*> towerGa;
  UIGrid_SLG* itemGrid = nullptr;
  // Null until the first answer, so whatever reads it must check. The shared_ptr also lets this
  // header do with a mere declaration of the message type.
  std::shared_ptr<const pb::KingWarActivityUIResp> res;
};
