// The page on which gems for battle are smelted into what they were made of.
#pragma once

#include "player/widgets/ItemCard.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BaseBar.h"

// A stack of gems, of which so many are chosen.
struct GemToSmelt {
  int gem, owned;
  int chosen = 0;
};

class GemSmelting : public Component {
  COMPONENT(GemSmelting, Component, HaveGem, NoGem, GridGem, Card, Bar, GridItemCommon, BtnAllClick,
            BtnSmeltClick)
 public:
  void Init();
  void Show(int row);  // beside the list, where the player says how many
  int Shown() const { return shown; }

 protected:
  void OnCreate() override;

 private:
  void Choose(int count);
  void RefreshReturns();
  void BtnAllClick();
  void BtnSmeltClick();

  SceneObject *HaveGem = nullptr, *NoGem = nullptr;
  UILoopGrid* GridGem = nullptr;
  ItemCard* Card = nullptr;
  BaseBar* Bar = nullptr;
  UIGrid_SLG* GridItemCommon = nullptr;  // what comes back

  std::vector<GemToSmelt> gems;  // the best first
  int shown = 0;                 // the row
  bool isAllChosen = false;      // the next press chooses none
};

class GemSmeltingItem : public LoopGridItem<GemToSmelt> {
  COMPONENT(GemSmeltingItem, LoopGridItem<GemToSmelt>, Frame, Icon, LabNum, ItemClick)
 protected:
  void Show(const GemToSmelt& gem) override;

 private:
  void ItemClick() { handleUI<GemSmelting>()->Show(m_index); }

  Image* Frame = nullptr;
  ItemCommon* Icon = nullptr;
  Label* LabNum = nullptr;
};
