// A shop that sells so many of each good a day. `Record` is the message that keeps what was bought.
#pragma once

#include <algorithm>

#include "standin/Amounts.h"
#include "standin/Player.h"
#include "standin/Rules.h"

// Sells the rows of a table, each up to its MaxNum a day. Buy counts against the record from
// Today, which is emptied once its refresh time has come, so player.now must be current before
// either is called.
template<class Table, class Record>
struct LimitedShop {
  static Record& Today(Player& player) {
    Record& record = player.Kept<Record>();
    if (record.nextrefreshtime() <= player.now) {
      constexpr int kDay = 86400;
      record.clear_pair();
      // The next midnight in UTC: at 100000 the day is 1, which gives 2 * 86400 = 172800.
      record.set_nextrefreshtime(Player::Moment((player.now / kDay + 1) * kDay));
    }
    return record;
  }

  static pb::RewardMsg Buy(Player& player, const pb::ItemSpecMsg& order) {
    auto* row = ServerTable<Table>().dict.TryGetValue(order.itemid());
    if (!row || order.itemcount() < 1) throw Refusal("nobody sells this");
    auto& all = *Today(player).mutable_pair();
    auto known = std::ranges::find(all, row->Id, &pb::ItemSpecMsg::itemid);
    const int before = known == all.end() ? 0 : known->itemcount();
    if (order.itemcount() > row->MaxNum - before) throw Refusal("he has bought all of these");
    // Pay throws when he has too little, so it comes before the record changes.
    player.Pay(ToAmounts(row->Price), order.itemcount());
    pb::ItemSpecMsg& bought = known == all.end() ? *all.Add() : *known;
    bought.set_itemid(row->Id);
    bought.set_itemcount(before + order.itemcount());
    return player.Reward({{row->ItemId, row->Num}}, order.itemcount());
  }
};
