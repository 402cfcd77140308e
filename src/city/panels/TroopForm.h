// What the camp's pages share: the form for a number of troops, and the view of what the camp works on.
#pragma once

#include "data/tables/PlayerTables.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/ProgressBar.h"
#include "player/UserQueueMsg.h"
#include "player/widgets/CostResItem.h"
#include "ui/widgets/BaseBar.h"

// How many, what they cost, and the two ways to pay: with time, or at once for gold.
class TroopForm : public Component {
  COMPONENT(TroopForm, Component, resTable, resPrefab, baseBar, label_gold, label_time, btn_train_im,
            btn_train, Training, TrainingImmediately)
 public:
  struct Order {
    const ConfArmy::Item* army;  // whose buffs count
    sintint cost;                // of one
    int64_t seconds;             // for one, before buffs
    std::function<void(int count, bool immediately)> send;
  };
  // The number begins with the wanted one, or the most; shown anew for the same troops, it stays what the
  // player has made it. Without any troops the form can't be sent.
  void Init(Order newOrder, int64_t most, int64_t wanted = 0);

  // The most that a camp takes at a time.
  static int64_t MostAtOnce(int armyType);
  // The cost after the player's buffs.
  static sintint CostOfOne(const sintint& cost);

 private:
  void OnAmount(int64_t count);
  void Training();
  void TrainingImmediately();

  Grid* resTable = nullptr;
  CostResItem* resPrefab = nullptr;
  BaseBar* baseBar = nullptr;
  Label *label_gold = nullptr, *label_time = nullptr;
  Button *btn_train_im = nullptr, *btn_train = nullptr;

  Order order{};
  int64_t maxArmyNum = 0;
  int curArmyNum = 0;
  int64_t trainImCostGold = 0;  // -1: can't be had for gold
};

// What the camp works on, and the ways to shorten and to stop it.
class TroopProgress : public Component {
  COMPONENT(TroopProgress, Component, training_des, training_slider, training_slider_label,
            training_btn_speed, training_gold, BtnCancelClick, BtnSpeedUpClick, BtnSpeedUpGoldClick)
 public:
  void Show(UserQueueMsg* working);  // hidden without one
  void SecUpdate();

 private:
  void BtnCancelClick();
  void BtnSpeedUpClick();
  void BtnSpeedUpGoldClick();

  Label* training_des = nullptr;
  ProgressBar* training_slider = nullptr;
  Label* training_slider_label = nullptr;
  Button* training_btn_speed = nullptr;
  Label* training_gold = nullptr;

  Ref<UserQueueMsg> queue;
};
