/*
 * Turns a pack from the server into what the player is shown, by reading the table that belongs to
 * its type. Of picks the table, From looks up the row by the pack's id, and a small function for
 * each table fills in the offer. A type without a case or an id without a row gives none; the
 * store's lists then leave the pack out and Buy does nothing.
 */
#include "features/shop/store/StoreOffer.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/PurchaseTables.h"
#include "engine/text/Text.h"
#include "player/Rewards.h"

namespace {

// An id below 1 stands for no reward and gives an empty set.
sintint Reward(int id) {
  return id > 0 ? Rewards::GetRewardMsgToDictionary(id) : sintint();
}

// The last row counts.
sintint AllianceReward(int pack) {
  // A pack without a row gets nothing. A later row whose Reward is 0 also empties what an earlier
  // one gave.
  sintint goods;
  for (const ConfPurchaseBundleAlliance::Item& row : ConfigLoader::Get<ConfPurchaseBundleAlliance>().dict) {
    if (row.BundleId == pack) goods = Reward(row.Reward);
  }
  return goods;
}

// Works for the tables that share these column names. The values go by position, so they must keep
// the order of the fields in StoreOffer.
template<class Row>
StoreOffer Bundle(const Row& row) {
  return {Language::GetLang(row.Name),
          std::string(row.Banner),
          row.Price,
          row.Discount,
          row.Gold,
          Reward(row.Reward),
          std::string(row.IconBundle),
          std::string(row.Character)};
}

// None for a row that is missing.
template<class Table>
std::optional<StoreOffer> From(int id, StoreOffer (*read)(const typename Table::Item& row)) {
  // The reader is a plain function pointer, so the functions passed in can't capture anything.
  auto* row = ConfigLoader::Row<Table>(id);
  return row ? std::optional(read(*row)) : std::nullopt;
}

}  // namespace

std::optional<StoreOffer> StoreOffer::Of(const pb::ExchangeMsg& pack) {
  switch (pack.type()) {
    case Specials:
    case RECOMMEND:
      return From<ConfPurchaseBundle>(pack.id(), [](auto& row) {
        StoreOffer offer = Bundle(row);
        // Only packs from this table can bring something for the alliance, so the field stays
        // empty elsewhere.
        offer.forAlliance = AllianceReward(row.Id);
        return offer;
      });
    case FIRSTRECHARGE:
    case BUILDINGQUEUE:
      return From<ConfPurchaseFirst>(pack.id(), [](auto& row) { return Bundle(row); });
    // These packs bring nothing but gold, and 0 as the discount means that no tag is shown.
    case Gold:
      return From<ConfPurchaseGold>(pack.id(), [](auto& row) {
        return StoreOffer{
            Language::GetLang(row.Name), std::string(row.Icon), row.Price, 0, row.GoldReward, {}, {}};
      });
    // The goods are those of the daily reward; the gold is kept apart from them.
    case MonthCard:
      return From<ConfPurchaseMonthCard>(pack.id(), [](auto& row) {
        return StoreOffer{Language::GetLang(row.name),
                          std::string(row.icon),
                          row.Price,
                          0,
                          row.GoldReward,
                          Reward(row.DailyReward),
                          {}};
      });
    case TESCO:
      return From<ConfPurchaseDaily>(pack.id(), [](auto& row) {
        return StoreOffer{Language::GetLang(row.name),
                          "gift_daily",
                          row.Price,
                          row.Discount,
                          row.Gold,
                          Reward(row.Reward),
                          {}};
      });
    case OPTIONAL:
      // The picture follows from Type: 1 gives chest_00, 2 gives chest_02 and 3 gives chest_04.
      // The goods are left empty, so a page has to add them itself.
      return From<ConfPurchaseOptional>(pack.id(), [](auto& row) {
        return StoreOffer{Language::GetLang(row.name),
                          Concat("chest_0", 2 * (row.Type - 1)),
                          row.Price,
                          row.Discount,
                          row.Gold,
                          {},
                          {}};
      });
    default:
      return std::nullopt;
  }
}

sintint StoreOffer::GoldAndGoods() const {
  sintint all;
  // Without gold there is no entry at all, rather than one with the amount 0.
  if (gold > 0) all[RewardIds::GOLD] = gold;
  all.Add(goods);
  return all;
}

std::string StoreOffer::Left(int limit, int bought) {
  // A limit below 1 means none. With a limit of 3 and 1 bought the text says 2; with 4 bought it
  // says 0, not -1.
  if (limit < 1) return "";
  return Text::Format(Language::GetLang("purchasebundle_limitedpurchase"), std::max(limit - bought, 0));
}
