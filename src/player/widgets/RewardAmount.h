// A small reward within a row: its icon, and how much of it.
//
//   <UITable_SLG field="rewards"><RewardAmount/></UITable_SLG>
//
//   RewardAmount::Fill(*rewards, rewardId);
#pragma once

#include <string>
#include <string_view>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/lists/PooledLayouts.h"

class RewardAmount : public Component {
  COMPONENT(RewardAmount, Component, icon, amount)
 public:
  void Init(int id, const std::string& text);
  void InitSprite(const std::string& sprite, const std::string& text);

  // What a row of ConfReward gives, in place of what the table has shown.
  static void Fill(UITable_SLG& table, int rewardId, bool isShort = true);  // "12K" for 12000
  // An item's tag as the player's language writes it: "2d" is "2j" in French, and "2.5K" is "2,5K".
  static std::string Written(std::string_view tag);

 private:
  Image* icon = nullptr;
  Label* amount = nullptr;
};
