// A gift for each of the first seven days on which the player comes.
#include "net/ProtoDef.h"
#include "proto/ActivityMsg.pb.h"
#include "standin/Requests.h"

namespace {

// Hands out a list of seven gifts, one at a time. The beginning writes the list and sets when the
// first is due; the due check then turns the earliest gift from NONE to CAN, and Take turns it to
// GOT and sets the next date. Since a gift waits until it is taken, days on which the player stays
// away cost him none.
constexpr int kDay = 86400, kFirstAfter = 60;  // seconds

using Gifts = pb::GetSevenLoginInfoResp;

// When the next gift comes.
pb::DayCountMsg& Next(Player& player) {
  constexpr int kCount = 1000;
  for (pb::DayCountMsg& count : *player.state.mutable_daycounts()) {
    // The type marks this entry among the player's day counts; its value is a moment and not a
    // count.
    if (count.type() == kCount) return count;
  }
  pb::DayCountMsg& count = *player.state.add_daycounts();
  count.set_type(kCount);
  return count;
}

const Beginning beginning{"seven days", [](Player& player) {
                            constexpr std::pair<int, int> kGifts[] = {
                                {1000000, 50}, {1040102, 5}, {1041101, 10}, {1000000, 100},
                                {1041801, 10}, {1041852, 1}, {1000000, 500}};
                            for (auto [item, count] : kGifts) {
                              Gifts& gifts = player.Kept<Gifts>();
                              pb::SevenLoginInfo& gift = *gifts.add_infos();
                              // The size already includes the gift just added, so the days run
                              // from 1 to 7.
                              gift.set_day(gifts.infos_size());
                              gift.set_itemid(item);
                              gift.set_itemnum(count);
                            }
                            Next(player).set_value(player.now + kFirstAfter);
                          }};

pb::SevenLoginInfo* First(Player& player, pb::SevenLoginInfo::Status state) {
  for (pb::SevenLoginInfo& gift : *player.Kept<Gifts>().mutable_infos()) {
    if (gift.state() == state) return &gift;
  }
  return nullptr;
}

const Due due{[](Player& player) {
  if (First(player, pb::SevenLoginInfo::CAN) || player.now < Next(player).value()) return;
  pb::SevenLoginInfo* gift = First(player, pb::SevenLoginInfo::NONE);
  if (!gift) return;
  gift->set_state(pb::SevenLoginInfo::CAN);
  player.Push(ProtoDef::PUSH_SEVENDAYLOGININFO, player.Kept<Gifts>());
}};

Gifts Info(Player& player, const pb::GetSevenLoginInfoReq&) {
  return player.Kept<Gifts>();
}

pb::GetSevenLoginRewardResp Take(Player& player, const pb::GetSevenLoginRewardReq&) {
  pb::SevenLoginInfo* gift = First(player, pb::SevenLoginInfo::CAN);
  if (!gift) throw Refusal("the next gift comes tomorrow");
  gift->set_state(pb::SevenLoginInfo::GOT);
  // Goes on to the start of the next day: 200000 / 86400 is 2, so the gift comes at 3 * 86400 =
  // 259200.
  Next(player).set_value((player.now / kDay + 1) * kDay);
  pb::GetSevenLoginRewardResp reply;
  *reply.mutable_reward() = player.Reward({{gift->itemid(), gift->itemnum()}});
  return reply;
}

const Requests requests{{ProtoDef::GETSEVENLOGININFOREQ, Info}, {ProtoDef::GETSEVENLOGINREWARDREQ, Take}};

}  // namespace
