// The red dot of packs and events that shows until the player has opened the entry on that day. An entry has
// one by naming its type (HudButton::daily); its badge then tells what keeps the dot afterwards.
#pragma once

class PurchaseEveryDayTip {
 public:
  enum Type : int {
    CMD,
    URANAI,
    PURCHASE_NEW,
    REBATE_1,
    REBATE_2,
    SMALL,
    PURCHASE_OPTAINAL,
    CONTINUOUS,
    REBATE_COST_GOLD,
    SEVEN_REWARD,
    CONSUME,
    ZERO_BUY,
  };
  static bool HaveClick(Type type);  // today, by this player
  static void RedClick(Type type);   // "MSG_MAIN_HIDE_RED" tells it
};
