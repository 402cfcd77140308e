// The lords of the player's kingdom, as rankings list them:
//
//   for (const Lord& lord : Lord::All(player)) Add(lord, lord.isPlayer ? own : lord.Luck(97) * 20);
//   PutInOrder(places, &Place::score, &Place::set_rank);
#pragma once

#include <algorithm>
#include <functional>

#include "data/tables/Cells.h"
#include "standin/alliance/Alliances.h"
#include "standin/rules/ItemRules.h"

struct Lord {
  Alliances::Member member;
  Alliances::Record alliance;  // empty for who is in none
  bool isPlayer = false;

  int64_t Luck(int64_t below) const { return member.uid() * 7919 % below; }  // the same each time

  // By their alliances; then those who are in none.
  static std::vector<Lord> All(Player& player);
};

// The highest first; each is told its place, from 1 on.
template<class Places, class Score, class SetPlace>
void PutInOrder(Places& places, Score score, SetPlace setPlace) {
  std::ranges::stable_sort(places, std::greater(), score);
  int number = 0;
  for (auto& place : places) (place.*setPlace)(++number);
}

// What a table of rewards promises to a place, by those of its rows that are meant. Place 0 is none.
template<class Table, class IsMeant>
Amounts PrizeOf(int place, IsMeant&& isMeant) {
  for (const typename Table::Item& row : ServerTable<Table>().dict) {
    const std::vector<int> places = NumberList(row.Rank);
    if (!isMeant(row) || places.empty() || place < places.front() || place > places.back()) continue;
    return RewardOf(row.Reward);
  }
  return {};
}
