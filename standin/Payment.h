// The store tells the game server that an order is paid.
#pragma once

#include <string>

#include "standin/Player.h"

// Gives the player what he bought. The price, in dollars, counts for the events.
void FinishPayment(Player& player, const std::string& order, double price);

// Notes that the player has the box of a VIP level, and returns what it holds.
Amounts SellVipBox(Player& player, int id);

// The bank's locked plans open with the first payment.
void OpenBankPlans(Player& player);

// A chest for the buyer's alliance, from which each member can take a share.
void GiveToAlliance(Player& player);

// Gold that was recharged while the zero-price offer runs.
void CountForZeroOffer(Player& player, int64_t gold);

// What a feature sells for money besides the packs of the store: `sell` does it, for the id that was ordered,
// and returns the goods that come with it.
class Sale {
 public:
  using Function = Amounts (*)(Player& player, int id);
  Sale(int kind, Function sell);
  static Function Find(int kind);
};

// Hears of each payment, in the gold that it is worth.
class Recharged {
 public:
  explicit Recharged(void (*function)(Player&, int gold));
  static void Tell(Player& player, int gold);
};
