// The page of the statues on which gems for battle are smelted into what they were made of.
#pragma once

#include <map>

#include "player/widgets/BuffCommon.h"
#include "player/widgets/ItemNameAndDes.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BaseBar.h"

class StatueMainPanelPage2 : public Component {
  COMPONENT(StatueMainPanelPage2, Component, GridStatue, HaveStatue, NoStatue, GridItemCommon, NameAndDes,
            GridBuff, Bar, BtnAllClick, BtnSmeltClick)
 public:
  using Gems = std::map<int, int>;  // how many, by row of ConfGem
  // What the page needs of the player's gems, which the game doesn't have yet. Who builds them puts the calls
  // of their manager where these are called, and deletes these and IsOffered.
  inline static std::function<Gems()> canSmelt;  // battle gems that are in no equipment
  inline static std::function<void(const Gems&)> smelt;
  static bool IsOffered() { return canSmelt && smelt; }

  void Init() { RefreshLeft(); }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnRecvLeftClick(const Message& message);
  void OnRecvGemUpdate(const Message&) { RefreshLeft(); }
  void RefreshLeft();
  void RefreshRight();
  void RefreshBottom();
  void Choose(int gem, int count);
  void BtnAllClick();
  void BtnSmeltClick();

  UIGrid_SLG* GridStatue = nullptr;
  SceneObject *HaveStatue = nullptr, *NoStatue = nullptr;
  UIGrid_SLG* GridItemCommon = nullptr;  // what comes back
  ItemNameAndDes* NameAndDes = nullptr;
  UIGrid_SLG* GridBuff = nullptr;
  BaseBar* Bar = nullptr;

  int showGem = 0;
  Gems owned, mySelect;
  std::map<int, Ref<class StatueMainPanel2Item>> leftItem;
  bool btnAllClickParam = false;  // all are chosen: the next press chooses none
};

class StatueMainPanel2Item : public Component {
  COMPONENT(StatueMainPanel2Item, Component, Icon, LabNum, ItemClick)
 public:
  void Init(int gem, int max);
  void SetSelect(int select);

 private:
  void ItemClick();

  ItemCommon* Icon = nullptr;
  Label* LabNum = nullptr;
  int statueId = 0;  // the gem
  int max = 0;
};
