// The chests of the battle pass: what they hold, how they open, and the prizes for opening many.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "features/events/pass/BattlePassManager.h"
#include "player/rewards/GetRewardPanelItem.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

class BattlePassBoxItem : public Component {
  COMPONENT(BattlePassBoxItem, Component, icon, lblPoint, effect, OnClickBox)
 public:
  void SetData(const BattlePassTimesVO& milestone, bool canGet);

 private:
  void OnClickBox();
  Image* icon = nullptr;
  Label* lblPoint = nullptr;
  SceneObject* effect = nullptr;
  BattlePassTimesVO vo;
  bool canGet = false;
};

// A chest that opens over the panel, with what was in it.
class BattlePassReward : public Component {
  COMPONENT(BattlePassReward, Component, chestSprite, rays, grid, buttons, OnClose)
 public:
  void Show(const pb::RewardMsg& newRewards);

 private:
  void OpenBoxHandler();
  void OnClose();  // once it is open

  Image* chestSprite = nullptr;
  SceneObject *rays = nullptr, *buttons = nullptr;
  UIGrid_SLG* grid = nullptr;
  pb::RewardMsg rewards;
  TweenHandle opening;
  bool canReturn = true;
};

class BattlePassChestBox : public BasePanel {
  COMPONENT(BattlePassChestBox, BasePanel, lblOpenBoxTimes, lblChestCount, lblKeyCount, boxitems, slider,
            openReward, btnOne, btnTen, OnClickOne, OnClickTen, OnClickBoxes, OnClickKey, OnClickInfo)
 public:
  void OnShow(const Args&) override { Refresh(); }

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void SetChestBoxList(const BattlePassVO& pass);
  void OpenBox(const Message& message);
  void OnClickOne();  // without a key
  void OnClickTen();  // with one
  void OnClickBoxes();
  void OnClickKey();
  void OnClickInfo();

  Label* lblOpenBoxTimes = nullptr;
  std::vector<Label*> lblChestCount, lblKeyCount;  // in the panel, and beside an open chest
  std::vector<BattlePassBoxItem*> boxitems;
  ProgressBar* slider = nullptr;  // from the first milestone to the last, which stand at equal distances
  BattlePassReward* openReward = nullptr;
  std::vector<Button*> btnOne, btnTen;  // likewise
};

class BattlePassBoxRewardInfo : public BasePanel {
  COMPONENT(BattlePassBoxRewardInfo, BasePanel, bigReward, commonReward)
 public:
  void OnShow(const Args&) override;

 private:
  UIGrid_SLG *bigReward = nullptr, *commonReward = nullptr;  // with a key, and without
};

// Chests or keys have run out.
struct MissingPassItem {
  static constexpr UIDataInfo& panel = UIConst::battlePassBuyKey;
  int id = BattlePassVO::BOX_ITEM_ID;
};

class BattlePassBuyKey : public PanelWith<MissingPassItem> {
  COMPONENT(BattlePassBuyKey, PanelWith<MissingPassItem>, popup, item, lblDesc, lblExchange, OnExchange)
 protected:
  void Show(const MissingPassItem& missing) override;

 private:
  void OnExchange();
  BasePopup* popup = nullptr;
  ItemCommon* item = nullptr;
  Label *lblDesc = nullptr, *lblExchange = nullptr;
  int itemId = 0;
};
