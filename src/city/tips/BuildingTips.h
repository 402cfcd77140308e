// What floats over a building: the work that goes on there, and what the player can do with a tap.
//
// The building's view takes one from the pool by the name of its layout; see BaseUIBuilding. It reads
// everything anew once a second, and at once when its building changes. Other kinds of buildings have their
// own, in TipKinds.h.
#pragma once

#include "city/BaseBuilding.h"
#include "city/tips/TipCommonQueue.h"
#include "engine/motion/Tween.h"
#include "player/UserQueueMsg.h"
#include "ui/pinned/BaseItem_3D.h"

class BuildingTips : public BaseItem_3D {
  COMPONENT(BuildingTips, BaseItem_3D, commonQueue, GetResourceOrArmy, GetHealArmy, BtnWoundedArmyClick,
            OpenResearch, OpenWallPanel)
 public:
  // The target is the building's view.
  void Init(SceneObject* target, const Value& building) override;
  void InPool() override;
  BaseUIBuilding* View() const { return mUIBase; }
  // The bubble that finishes the building's work, or asks for help with it; none while there is neither.
  SceneObject* Offer() const;

  // Collects what the building has made.
  void GetResourceOrArmy();
  void GetHealArmy();

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void SecUpdate() override;

  virtual bool ShowsQueue() const { return m_BaseBuild && m_BaseBuild->level > 0; }

  bool IsWorking() const { return IsIn(UserQueueMsg::QueueState::PROCESSING); }
  bool IsDone() const { return IsIn(UserQueueMsg::QueueState::END); }
  int Level() const { return m_BaseBuild ? m_BaseBuild->level : 0; }
  // An icon that trembles for attention while it is shown.
  void Call(SceneObject* icon, bool isShown);

  TipCommonQueue* commonQueue = nullptr;
  Ref<BaseBuilding> m_BaseBuild;
  Ref<BaseUIBuilding> mUIBase;
  Ref<UserQueueMsg> m_QueueMsg;  // the building's work; none when nothing goes on

 private:
  void DataUpdate() { SecUpdate(); }
  void ReapResource(int64_t amount);
  void ShowQueue();
  void showFreeOrHelp();
  bool IsIn(UserQueueMsg::QueueState state) const { return m_QueueMsg && m_QueueMsg->GetState() == state; }

  void BtnFreeClick();
  void BtnAllianceHelpRequestClick();
  void BtnWoundedArmyClick();
  void OpenResearch();
  void OpenWallPanel();

  TweenHandle resSeq;
};
