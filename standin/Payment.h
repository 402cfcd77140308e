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

// Gold that was recharged while the zero-price offer runs.
void CountForZeroOffer(Player& player, int64_t gold);
