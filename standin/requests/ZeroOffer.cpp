// The zero-price offer: packs for gold that comes back after some days, and rewards for gold recharged.
#include "data/tables/PurchaseTables.h"
#include "net/ProtoDef.h"
#include "standin/Events.h"
#include "standin/Payment.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/mail/Mails.h"
#include "standin/rules/ItemRules.h"

namespace {

constexpr int kEvent = 1401001;
// Begins at 1, so an entry whose state was never set, which reads as 0, counts as neither.
enum State : int { Bought = 1, Returned };
void EndRound(Player& player);
const TimedEvent event{{.id = kEvent, .over = EndRound}};

pb::ZeroBuyOpenUiResp& Offer(Player& player) {
  return player.Kept<pb::ZeroBuyOpenUiResp>();
}
// What was bought in earlier rounds, and is still to be returned.
pb::ZeroBuyOpenUiResp& Owed(Player& player) {
  return player.Kept<pb::ZeroBuyOpenUiResp>("owed");
}

// Takes the number after the first comma: "7,500" costs 500. Without a comma the cost is 0. Buying
// and returning both use it, so the same row gives back what it took.
int64_t CostOf(const ConfPurchaseReturn::Item& row) {
  const size_t comma = row.Cost.find(',');
  return comma == row.Cost.npos ? 0 : std::atoll(std::string(row.Cost.substr(comma + 1)).c_str());
}

// A reward waits if its row belongs to this event, enough gold was recharged and its id isn't
// among the charges, which are the rewards already claimed.
bool IsWaiting(const pb::ZeroBuyOpenUiResp& offer, const ConfPurchaseTotal::Item& row) {
  return row.EventId == kEvent && offer.chargetotal() >= row.TargetGold &&
         std::ranges::count(offer.charges(), row.Id, &pb::ZeroBuyChargeItem::id) == 0;
}

// Whether a reward waits there.
void TellDot(Player& player) {
  const auto& rows = ServerTable<ConfPurchaseTotal>().dict;
  pb::ZeroRedPointResp dot;
  dot.set_redpoint(std::ranges::any_of(rows, [&](const auto& row) { return IsWaiting(Offer(player), row); }));
  player.Push(ProtoDef::ZEROBUY_REDPOINT_PUSH, dot);
}
const Greeting greeting{TellDot};

void EndRound(Player& player) {
  // Takes the round out and leaves an empty one, so purchases, recharged gold and claims begin
  // anew.
  const pb::ZeroBuyOpenUiResp past = std::exchange(Offer(player), {});
  for (const pb::ZeroBuyBuyItem& item : past.buyitems()) {
    // Packs whose gold hasn't come back move to the owed ones, where the due job still finds them.
    // The returned ones are dropped.
    if (item.state() == Bought) *Owed(player).add_buyitems() = item;
  }
  Amounts left;
  for (const auto& row : ServerTable<ConfPurchaseTotal>().dict) {
    // Has to ask the past round, as the current offer is empty by now.
    if (IsWaiting(past, row)) AddTo(left, RewardOf(row.Reward));
  }
  Mails::SendRewards(player, kEvent, left);
  TellDot(player);
}

pb::ZeroBuyOpenUiResp Show(Player& player, const pb::EmptyReq&) {
  // Set at each showing, because the end of a round clears it with the rest.
  Offer(player).set_actid(kEvent);
  return Offer(player);
}

pb::Int32Req Buy(Player& player, const pb::Int32Req& request) {
  auto* row = ServerTable<ConfPurchaseReturn>().dict.TryGetValue(request.param());
  if (!row || !TimedEvent::IsOpen(player, kEvent)) throw Refusal("no such offer");
  for (const pb::ZeroBuyBuyItem& item : Offer(player).buyitems()) {
    // A pack whose gold has come back still counts as bought, so it can't be had twice in one
    // round.
    if (item.id() == row->Id) throw Refusal("it is bought once only");
  }
  player.Pay({{Player::Gold, CostOf(*row)}});
  if (const Amounts* goods = RewardRules::Get().rewards.Find(row->Reward)) player.Give(*goods);
  pb::ZeroBuyBuyItem& item = *Offer(player).add_buyitems();
  item.set_id(row->Id);
  item.set_state(Bought);
  item.set_buytime(Player::Moment(player.now));
  // The gold is due ReturnTime seconds after the purchase, even if the event ends earlier.
  item.set_returntime(Player::Moment(player.now + row->ReturnTime));
  return request;
}

pb::Int32Req Claim(Player& player, const pb::Int32Req& request) {
  auto* row = ServerTable<ConfPurchaseTotal>().dict.TryGetValue(request.param());
  if (!row || !IsWaiting(Offer(player), *row)) throw Refusal("nothing waits there");
  // From here on IsWaiting is false for this row, which bars a second claim and lets TellDot below
  // report what is left.
  Offer(player).add_charges()->set_id(row->Id);
  if (const Amounts* goods = RewardRules::Get().rewards.Find(row->Reward)) player.Give(*goods);
  TellDot(player);
  return request;
}

const Requests requests{{ProtoDef::ZERO_BUY_OPEN_UI, Show},
                        {ProtoDef::ZERO_BUY_GET_HERO, Buy},
                        {ProtoDef::ZERO_BUY_GET_REWARD, Claim}};

const Due due{[](Player& player) {
  // Goes through both lists without asking whether the event is open, since owed gold outlives the
  // round.
  for (pb::ZeroBuyOpenUiResp* offer : {&Offer(player), &Owed(player)}) {
    for (pb::ZeroBuyBuyItem& item : *offer->mutable_buyitems()) {
      if (item.state() != Bought || item.returntime() > player.now) continue;
      // The state is what keeps the gold from being given again at the next run.
      item.set_state(Returned);
      if (auto* row = ServerTable<ConfPurchaseReturn>().dict.TryGetValue(item.id())) {
        player.Give(Player::Gold, CostOf(*row));
      }
    }
  }
}};

}  // namespace

// Gold recharged outside the event doesn't count. The dot is told each time, as the sum may have
// passed a target: 900 and 200 more reach one at 1000.
void CountForZeroOffer(Player& player, int64_t gold) {
  if (!TimedEvent::IsOpen(player, kEvent)) return;
  Offer(player).set_chargetotal(Offer(player).chargetotal() + gold);
  TellDot(player);
}
