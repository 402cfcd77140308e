/*
 * Shows what a gathering, trade, visit or caravan has brought, with a card for each mail. GoodsOf
 * turns the four kinds of report into one Goods, from which HeightOf reckons the room and Show
 * draws the lines. HeightOf has to come first: it gives 0 for a mail without a report, which keeps
 * that mail off the list, and Show relies on this.
 */
#include "features/mail/views/MailGoodsPanel.h"

#include <algorithm>

#include "core/text/NameAndLevel.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/RewardIds.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/alliance/market/MarketInfoPanel.h"
#include "player/Rewards.h"
#include "proto/MailMsg.pb.h"
#include "ui/PlayerText.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(MailGoodsLine)
REGISTER_COMPONENT(MailGoodsItem)
REGISTER_COMPONENT(MailGoodsPanel)

namespace {

// What a mail tells of, whatever its kind.
struct Goods {
  sintint items;
  std::vector<int> merchants{};
  bool hasPlace = false;
  int x = 0, y = 0;

  // Has to count exactly what Show adds: the items above 0, as Ordered keeps them, and every
  // merchant. Otherwise the card's height wouldn't fit its lines.
  int Lines() const {
    const auto some = std::ranges::count_if(items, [](const auto& item) { return item.second > 0; });
    return static_cast<int>(some + std::ssize(merchants));
  }
};

// Serves each report that has an x and y of its own. The reward is passed separately because its
// field isn't called the same in all of them.
template<class Report>
Goods At(const Report& report, const pb::RewardMsg& reward) {
  return {Rewards::GetRewardMsgToDictionary(reward), {}, true, report.x(), report.y()};
}

// The rewards of all places are merged into one, and hasPlace stays false because no single place
// would be right. A place with a marketid below 1 adds its reward but no merchant, and a merchant
// met twice gets two lines.
Goods OfTrip(const pb::WorldMarketDetailResp& trip) {
  std::vector<pb::RewardMsg> rewards;
  Goods goods;
  for (const pb::MarketDetail& place : trip.details()) {
    rewards.push_back(place.reward());
    if (place.marketid() > 0) goods.merchants.push_back(place.marketid());
  }
  goods.items = Rewards::GetRewardMsgToDictionary(Rewards::RewardMsgMerge(rewards));
  return goods;
}

// None when the mail lacks its report.
std::optional<Goods> GoodsOf(const pb::UserMailMsg& mail) {
  std::optional<Goods> goods;
  // There is no else, so the last report found would win. A mail should carry just one, as NameOf
  // asks in a different order.
  if (mail.has_reportgather()) goods = At(mail.reportgather(), mail.reportgather().rewards());
  if (mail.has_trade()) goods = At(mail.trade(), mail.trade().reward());
  if (mail.has_visitnpc()) goods = At(mail.visitnpc(), mail.visitnpc().reward());
  if (mail.has_marketresp()) goods = OfTrip(mail.marketresp());
  return goods;
}

std::string NameOf(const pb::UserMailMsg& mail) {
  if (mail.has_trade()) return AsWritten(mail.trade().sender().name());
  if (mail.has_visitnpc()) {
    auto* npc = ConfigLoader::Row<ConfMapNpc>(mail.visitnpc().npcid());
    return npc ? Language::GetLang(npc->Name) : "";
  }
  if (mail.has_marketresp()) return Language::GetLang("mail_trades");
  // What remains is a gathering. A field that the table lacks gives an empty name.
  auto* field = ConfigLoader::Row<ConfMapResource>(mail.reportgather().resid());
  return field ? NameAndLevel(Language::GetLang(field->Name), field->Level) : "";
}

// Resources first.
std::vector<std::pair<int, int>> Ordered(const sintint& items) {
  std::vector<std::pair<int, int>> ordered;
  for (auto [id, count] : items) {
    if (count > 0) ordered.emplace_back(id, count);
  }
  // The first half of the key is false for resources, and false sorts before true. Within both
  // groups the ids ascend.
  std::ranges::stable_sort(ordered, {}, [](const std::pair<int, int>& item) {
    return std::pair(RewardIds::GetRewardTypeByID(item.first) != RewardIds::RewardType::RESOURCE, item.first);
  });
  return ordered;
}

}  // namespace

void MailGoodsLine::ShowItem(int id, int64_t count) {
  RewardIds::SetIconByID(id, *icon);
  text->SetText(Text::Format(Language::GetLang("mail_rescollect_1"), RewardIds::GetCommonItemName(id),
                             NumberUtils::GetNumberFormatComma(count)));
}

void MailGoodsLine::ShowMerchant(int id) {
  auto* merchant = ConfigLoader::Row<ConfBuildingMatket>(id);
  if (!merchant) Log::Error("???");
  // A merchant that the table lacks still gets a line, with a fixed icon and no name, so that the
  // count in Lines holds.
  icon->SetSprite(std::string(merchant ? merchant->Icon : "PVE_icon_tips"));
  text->SetText(
      Text::Format(Language::GetLang("market_25"), merchant ? Language::GetLang(merchant->Name) : ""));
}

int MailGoodsItem::HeightOf(const UserMailMsg& mail) {
  constexpr int kHead = 76, kLine = 52, kPerLine = 2, kButton = 66;
  const auto goods = GoodsOf(mail.Msg());
  if (!goods) return 0;
  // Rounded up to full rows of two: 5 lines need (5 + 1) / 2 = 3 rows, which makes a caravan's
  // card 76 + 3 * 52 + 66 + 8 = 306 high.
  const int lines = (goods->Lines() + kPerLine - 1) / kPerLine;
  return kHead + lines * kLine + (mail.Msg().has_marketresp() ? kButton : 0) + kGap;
}

void MailGoodsItem::Show(const UserMailMsg& mail) {
  const pb::UserMailMsg& message = mail.Msg();
  // Read without a check, since a mail that has no goods got the height 0 and so no card.
  const Goods goods = *GoodsOf(message);
  LabName->SetText(NameOf(message));
  LabPos->SetActive(goods.hasPlace);
  LabPos->Show(goods.x, goods.y);
  LabTime->SetText(TimeUtils::GetTimeSeconds_LocalZone_Des(mail.sendTime));
  UIGrid->Clear();
  for (auto [id, count] : Ordered(goods.items)) UIGrid->AddItem<MailGoodsLine>(false)->ShowItem(id, count);
  for (int id : goods.merchants) UIGrid->AddItem<MailGoodsLine>(false)->ShowMerchant(id);
  UIGrid->Reposition();
  Button->SetActive(message.has_marketresp());
}

void MailGoodsItem::OpenTrade() {
  // The mail is looked up by the card's present row, and the index is checked before that.
  if (IsIndexExit()) UIManager::Open(MarketTrip{m_datas.At<MailCardRow>(m_index).mail->Msg().marketresp()});
}
