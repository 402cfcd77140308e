// Shortens a queue: with the player's speed-ups, for gold, or for free when little is left. It closes by
// itself once the queue is done.
//
//   UIManager::Open(QueueToSpeedUp{queue, [] { ... }});   // the action runs once it is done
#pragma once

#include "player/speedup/SpeedUps.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BaseBar.h"

namespace pb {
class ExchangeMsg;
}

class QueueSpeedUpPanelItem : public LoopGridItem<SpeedUpItemData> {
  COMPONENT(QueueSpeedUpPanelItem, LoopGridItem<SpeedUpItemData>, ItemCommon, Click)
 public:
  void Click();

 protected:
  void Show(const SpeedUpItemData& newItem) override;

 private:
  class ItemCommon* ItemCommon = nullptr;
  SpeedUpItemData item;
};

struct QueueToSpeedUp {
  static constexpr UIDataInfo& panel = UIConst::queueSpeedUpPanel;
  Ref<UserQueueMsg> queue;  // UserQueue's own, which changes while the panel shows it
  Action done = {};
};

class QueueSpeedUpPanel : public PanelWith<QueueToSpeedUp> {
  COMPONENT(QueueSpeedUpPanel, PanelWith<QueueToSpeedUp>, SliderTime, LabTime, Bar, LabDes, LoopGrid,
            HaveItem, NoItem, LabGold, BtnUse, LabBtnUse, topPurchase, Icon, LabBundleContent, LabBundleName,
            LabBundleCost, LabBundleTime, BtnInstantClick, BtnUseClick, BtnBundleClick)
 public:
  void BtnInstantClick();
  void BtnUseClick();
  void BtnBundleClick();
  void Select(const SpeedUpItemData& item);
  bool IsSelected(const SpeedUpItemData& item) const { return useItem == item; }

 protected:
  void Show(const QueueToSpeedUp& wanted) override;
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void OnQueueUpdate();
  void RefreshUI();
  void RefreshBar(int wanted = 0);  // 0: the count that wastes the least
  void RefreshBundle();
  void UpdateBundleTime();
  void Send();

  ProgressBar* SliderTime = nullptr;
  Label* LabTime = nullptr;
  BaseBar* Bar = nullptr;
  Label* LabDes = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  SceneObject* HaveItem = nullptr;
  SceneObject* NoItem = nullptr;
  Label* LabGold = nullptr;
  Button* BtnUse = nullptr;
  Label* LabBtnUse = nullptr;
  SceneObject* topPurchase = nullptr;
  Image* Icon = nullptr;
  Label* LabBundleContent = nullptr;
  Label* LabBundleName = nullptr;
  Label* LabBundleCost = nullptr;
  Label* LabBundleTime = nullptr;

  Ref<UserQueueMsg> queue;
  Action SuccessCallBack;
  std::vector<SpeedUpItemData> loopData;
  SpeedUpItemData useItem;
  int useItemCount = 1;
  bool isFree = false;
  std::shared_ptr<const pb::ExchangeMsg> bundle;  // on offer; none when there is none
};
