// Explains what the player has tapped. What it can be chosen from there is explained beside it.
#pragma once

#include "player/tips/TipCard.h"
#include "ui/BaseUI.h"

class ItemTipsPanel : public BasePanel {
  COMPONENT(ItemTipsPanel, BasePanel, card, beside)
 public:
  // What was tapped, its id and its count; or a piece of equipment and all that the player has.
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void ShowBeside(const TipCard::Explanation& explain);

  TipCard *card = nullptr, *beside = nullptr;
};

// Tells what is in a chest.
class ItemChestTipsPanel : public BasePanel {
  COMPONENT(ItemChestTipsPanel, BasePanel, card)
 public:
  // The chest's reward, the keys of its name and description, its sprite and how many there are.
  void OnShow(const Args& args) override;

 private:
  TipCard* card = nullptr;
};
