// The alliance's shop: what members buy from the stock, and what managers add to it.
#include <algorithm>

#include "data/tables/ShopTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"

namespace {

// Store is where members buy for themselves. The handlers below treat any other value as Stock,
// the side on which managers spend the alliance's honour.
enum ShopType { Stock = 1, Store = 2 };

pb::GetAllianceShopResp& Kept(Player& player) {
  return player.Kept<pb::GetAllianceShopResp>();
}

// Restocks are among the purchases, with numbers below 0.
google::protobuf::RepeatedPtrField<pb::AllianceShopLog>& Log(Player& player) {
  return *player.Kept<pb::GetAllianceShopLogResp>().mutable_shoplog();
}

void Note(Player& player, const std::string& who, int itemId, int64_t number) {
  constexpr int kMost = 60;
  // The oldest entry is at the front and makes room before the new one is added, so the log stays
  // at 60 at most.
  if (Log(player).size() == kMost) Log(player).DeleteSubrange(0, 1);
  pb::AllianceShopLog& entry = *Log(player).Add();
  entry.set_time(static_cast<int32_t>(player.now));
  entry.set_name(who);
  entry.set_itemid(itemId);
  entry.set_num(number);
}

pb::GetAllianceShopResp List(Player& player, const pb::GetAllianceShopReq& request) {
  pb::GetAllianceShopResp reply;
  reply.set_honnor(Alliances::Own(player).honnor());
  if (request.shoptype() == Store) *reply.mutable_itemlist() = Kept(player).itemlist();
  return reply;
}

// The id is that of the shop's row, not of the item it sells. A good that is missing is added with
// a count of 0, so callers have an entry to work with in any case.
pb::ItemLongSpecMsg& StockOf(Player& player, int id) {
  for (pb::ItemLongSpecMsg& good : *Kept(player).mutable_itemlist()) {
    if (good.itemid() == id) return good;
  }
  pb::ItemLongSpecMsg& good = *Kept(player).add_itemlist();
  good.set_itemid(id);
  return good;
}

void Tell(Player& player, std::initializer_list<int> changes) {
  pb::MultiInt32Resp told;
  for (int change : changes) told.add_params(change);
  player.Push(ProtoDef::PUSH_ALLIANCE_INFO_MODIFIED, told);
}

void NoteEvent(Player& player, int type, int shopId, int64_t count) {
  pb::AllianceEventLog event;
  event.set_type(type);
  event.set_whoname(player.state.general().name());
  event.set_shopitemid(shopId);
  event.set_shopnum(static_cast<int32_t>(count));
  Alliances::Note(player, std::move(event));
}

pb::BuyAllianceShopResp Buy(Player& player, const pb::BuyAllianceShopReq& request) {
  const auto* row = ServerTable<ConfShopAlliance>().dict.TryGetValue(request.itemmsg().itemid());
  const int64_t count = request.itemmsg().itemcount();
  // Everything below multiplies a price by the count or adds it to the stock, so it has to be at
  // least 1.
  if (!row || count < 1) throw Refusal("there is no such good");
  if (Alliances::Own(player).level() < row->Unlock) throw Refusal("the alliance's level is too low");
  pb::ItemLongSpecMsg& good = StockOf(player, row->Id);
  enum { StoreChanged = 4, StockChanged = 6 };
  enum { Stocked = 3, Bought = 6 };  // in the alliance's log
  const std::string me = player.state.general().name();
  if (request.shoptype() == Store) {
    if (good.itemcount() < count) throw Refusal("there is too little in stock");
    // The stock goes down after the payment, so if Pay throws, the goods are still there.
    player.Pay(ToAmounts(row->PricePlayer), count);
    player.Give(row->ItemId, count);
    good.set_itemcount(good.itemcount() - count);
    Note(player, me, row->ItemId, count);
    NoteEvent(player, Bought, row->Id, count);
    Tell(player, {StoreChanged});
  } else {
    Alliances::NeedManager(player);
    // The first entry of the price is the one that counts, and an empty price means free. At 50
    // honour each, three goods cost 150.
    const int64_t price = row->PriceAlliance.empty() ? 0 : (*row->PriceAlliance.begin()).second * count;
    Alliances::Record& own = Alliances::Own(player);
    if (own.honnor() < price) throw Refusal("the alliance has too little honour");
    own.set_honnor(own.honnor() - price);
    good.set_itemcount(good.itemcount() + count);
    // The minus sign marks a restock, and GetLog tells the two kinds apart by it.
    Note(player, me, row->ItemId, -count);
    NoteEvent(player, Stocked, row->Id, count);
    Tell(player, {StoreChanged, StockChanged});
  }
  return {};
}

pb::GetAllianceShopLogResp GetLog(Player& player, const pb::GetAllianceShopLogReq& request) {
  Alliances::Own(player);
  pb::GetAllianceShopLogResp reply;
  for (const pb::AllianceShopLog& entry : Log(player)) {
    // Store gets the entries above 0 and Stock the others. A restock of 5 is kept as -5 and told
    // as 5; the sign is dropped from the copy, so the kept log isn't changed.
    if ((request.shoptype() == Store) != (entry.num() > 0)) continue;
    pb::AllianceShopLog& told = *reply.add_shoplog();
    told = entry;
    told.set_num(std::abs(entry.num()));
  }
  return reply;
}

void Begin(Player& player) {
  Kept(player).Clear();
  Log(player).Clear();
  for (const ConfShopAlliance::Item& row : ServerTable<ConfShopAlliance>().dict) {
    // The starting stock lies between 14 and 20 and depends on the row alone: Id 10 gives 20 - 3 =
    // 17. Goods above the alliance's level get no entry yet.
    if (row.Unlock <= Alliances::Own(player).level()) StockOf(player, row.Id).set_itemcount(20 - row.Id % 7);
  }
}

const AllianceBeginning beginning{Begin};
const Requests requests{
    {ProtoDef::ALLIANCE_OBTAIN_STORE_ITEM_LIST, List},
    {ProtoDef::ALLIANCE_BUY_STORE_ITEM, Buy},
    {ProtoDef::ALLIANCE_OBTAIN_STORE_LOG_LIST, GetLog},
};

}  // namespace
