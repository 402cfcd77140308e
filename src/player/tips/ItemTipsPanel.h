// Explains what the player has tapped. What it can be chosen from there is explained beside it.
#pragma once

#include "player/tips/TipCard.h"
#include "ui/PanelWith.h"

struct ThingTip {
  static constexpr UIDataInfo& panel = UIConst::ItemTipsPanel;
  int id = 0;                         // an item, a hero, a resource ...
  TipCard::Explanation explain = {};  // in place of what is known of the id
};

class ItemTipsPanel : public PanelWith<ThingTip> {
  COMPONENT(ItemTipsPanel, PanelWith<ThingTip>, card, beside)
 protected:
  void Show(const ThingTip& thing) override;
  void OnCreate() override;

 private:
  void ShowBeside(const TipCard::Explanation& explain);

  TipCard *card = nullptr, *beside = nullptr;
};

struct ChestTip {
  static constexpr UIDataInfo& panel = UIConst::ItemChestTipsPanel;
  int reward = 0;
  std::string name, description;  // text keys
  std::string icon;
  int count = 0;
};

// Tells what is in a chest.
class ItemChestTipsPanel : public PanelWith<ChestTip> {
  COMPONENT(ItemChestTipsPanel, PanelWith<ChestTip>, card)
 protected:
  void Show(const ChestTip& chest) override;

 private:
  TipCard* card = nullptr;
};
