// The rewards for damage to the called bosses, which the player claims one by one.
#pragma once

#include "engine/widgets/Button.h"
#include "features/events/boss/BossDamage.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"

// Declares the list of damage rewards: a row for one tier, a board that works with whichever
// BossDamage it is given, and two panels that differ in the manager they take it from. The board
// has to be shown before it can claim or repaint, since both go through the pointer that Show
// sets.
class BossDamageRewardItem : public LoopGridItem<BossDamageTier> {
  COMPONENT(BossDamageRewardItem, LoopGridItem<BossDamageTier>, damageLabel, receiveBtn, btnLabel, stateLabel,
            rewardGrid, ClickReceive)
 protected:
  void Show(const BossDamageTier& tier) override;

 private:
  void ClickReceive();
  Label *damageLabel = nullptr, *btnLabel = nullptr, *stateLabel = nullptr;
  Button* receiveBtn = nullptr;
  UIGrid_SLG* rewardGrid = nullptr;
};

class BossDamageBoard : public Component {
  COMPONENT(BossDamageBoard, Component, scoreLabel, grid)
 public:
  void Show(BossDamage& newDamage);  // asks for its present state
  void Claim(const BossDamageTier& tier);

 private:
  // Repaints from what BossDamage holds and asks the server for nothing.
  void UpdateList();
  void AskAgain();

  BossDamage* damage = nullptr;  // of a manager, which outlives every panel
  Label* scoreLabel = nullptr;
  UILoopGrid* grid = nullptr;
};

class BossDamageRewardUI : public BasePanel {
  COMPONENT(BossDamageRewardUI, BasePanel, board)
 public:
  void OnShow(const Args& args) override;

 protected:
  // Protected, because the derived panel fills the same board from another manager.
  BossDamageBoard* board = nullptr;
};

class NewbieBossDamageRewardUI : public BossDamageRewardUI {
  COMPONENT(NewbieBossDamageRewardUI, BossDamageRewardUI)
 public:
  void OnShow(const Args& args) override;
};
