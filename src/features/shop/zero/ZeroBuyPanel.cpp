/*
 * Shows the packs and the recharge rewards of the zero-price offer under tabs. OnShow builds a tab
 * for each pack and adds the recharge tab at the end; a click stores the tab in
 * ZeroBuyManager::count, and Refresh reads it from there to fill one of the two views. Purchases
 * and claims go out through the manager, whose messages lead back to Refresh. The panel keeps no
 * state of the offer itself, so what it shows follows ZeroBuyVO.
 */
#include "features/shop/zero/ZeroBuyPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/shop/zero/ZeroBuyManager.h"
#include "player/GoldPrices.h"
#include "player/Rewards.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(ZeroBuyPanel)

namespace {

std::string Comma(int64_t number) {
  return NumberUtils::GetNumberFormatComma(number);
}

// "1000000,500": the gold is the second number.
int64_t CostOf(const ConfPurchaseReturn::Item& row) {
  // "1000000,500" gives 500; a cost with fewer than two numbers gives 0.
  const std::vector<int> cost = NumberList(row.Cost);
  return cost.size() > 1 ? cost[1] : 0;
}

}  // namespace

void ZeroBuyPanel::OnCreate() {
  // The grid is given the address of `rewards`, so ListRewards refills that same vector and then
  // calls RefreshData.
  loopGrid->CreateScrollView<StoreRow>(&rewards);
  RefreshOn({MsgDef::MSG_ZERO_BUY_OPEN_UI, MsgDef::MSG_ZERO_BUY_GET_HERO, MsgDef::MSG_ZERO_BUY_GET_REWARD},
            &ZeroBuyPanel::Refresh);
  RefreshOn({MsgDef::MSG_LOAD_ACTIVITYLIST}, &ZeroBuyPanel::ShowRound);
  // What was recharged meanwhile counts.
  Listen(MsgDef::MSG_USERPURCHASE_UPDATE, &ZeroBuyPanel::OnPurchase);
}

void ZeroBuyPanel::OnDestroy() {
  // The manager outlives the panel, so the tab is put back to the first one here. When the game
  // shuts down the manager may have gone first.
  if (!ZeroBuyManager::IsDestroyed()) ZeroBuyManager::instance().count = 0;
  BasePanel::OnDestroy();
}

void ZeroBuyPanel::OnPurchase(const Message&) {
  // A hidden panel does not ask.
  if (object->IsActive()) ZeroBuyManager::instance().SendOpenUI();
}

void ZeroBuyPanel::OnShow(const Args&) {
  ZeroBuyManager& offer = ZeroBuyManager::instance();
  offers.clear();
  std::vector<BaseTabNewData> tabs;
  for (const ConfPurchaseReturn::Item& row : ConfigLoader::Get<ConfPurchaseReturn>().dict) {
    // These are addresses of the table's own rows, so the table must stay as it is while the panel
    // uses them.
    offers.push_back(&row);
    tabs.push_back({Language::GetLang(row.name)});
  }
  tabs.push_back({Language::GetLang("has_prepaid")});
  ShowRound();
  // With three packs the tabs run from 0 to 3, and offers.size() is the recharge tab. A remembered
  // tab beyond that is brought back to 3.
  baseTab->InitTab(
      "", Language::GetLang("zero_buy_1"), tabs, std::min<int>(offer.count, offers.size()),
      [this](int tab) { ShowTab(tab); }, [this] { CloseSelf(); });
}

void ZeroBuyPanel::ShowRound() {
  const ActivityManager& events = ActivityManager::instance();
  const auto id = static_cast<int>(ZeroBuyManager::instance().ZeroBuyVO.actid());
  // An id of 0 names no round, as before the first answer, and must not close the panel.
  if (id != 0 && events.IsGone(id)) return CloseSelf();
  const ActivityPointer event = events.GetActivityByEventID(id);
  timeLabel->SetActive(event != nullptr);
  if (event) timeLabel->InitEndTime(event->endTime, Language::GetLang("zero_buy_2"));
}

void ZeroBuyPanel::ShowTab(int tab) {
  // Has to come before Refresh, which reads the tab from the manager.
  ZeroBuyManager::instance().count = tab;
  Refresh();
  loopGrid->ResetToBegin();
}

void ZeroBuyPanel::Refresh() {
  const auto tab = static_cast<size_t>(ZeroBuyManager::instance().count);
  const bool isOffer = tab < offers.size();
  upTab->SetActive(isOffer);
  loopGrid->object->Parent()->SetActive(!isOffer);
  isOffer ? ShowOffer(*offers[tab]) : ListRewards();
}

void ZeroBuyPanel::ShowOffer(const ConfPurchaseReturn::Item& row) {
  constexpr int kDay = 86400;
  ShowGoods(*grid, row.Reward);
  // The pictures count from 1: tab 0 shows large_gold_pack_1.
  bg_hero->SetSprite(Concat("large_gold_pack_", ZeroBuyManager::instance().count + 1));
  const std::string name = Language::GetLang(row.name);
  nameLable->SetText(name);
  // ReturnTime is in seconds and is cut to whole days: 604800 gives 7, 100000 gives 1.
  heroDesLabel->SetText(
      Text::Format(Language::GetLang(row.Desc), name, Comma(CostOf(row)), row.ReturnTime / kDay));
  const int state = ZeroBuyManager::instance().StateOf(row.Id);
  heroBtn->SetActive(state == 0);
  cost->SetText(Comma(CostOf(row)));
  boughtLabel->SetActive(state != 0);
  boughtLabel->SetText(Language::GetLang(state == 2 ? "mainCity_return" : "mainCity_buyed"));
}

// Those still to be had come first.
void ZeroBuyPanel::ListRewards() {
  const ZeroBuyManager& offer = ZeroBuyManager::instance();
  const int64_t recharged = offer.ZeroBuyVO.chargetotal();
  rewards.clear();
  for (const ConfPurchaseTotal::Item& row : ConfigLoader::Get<ConfPurchaseTotal>().dict) {
    // The table holds rewards of other rounds too.
    if (row.EventId != offer.ZeroBuyVO.actid()) continue;
    StoreLine line{.id = row.Id,
                   .picture = "gold_pack_2",
                   .title = Text::Format(Language::GetLang("zero_buy_8"), Comma(row.TargetGold)),
                   .note = PartOf(std::min<int64_t>(recharged, row.TargetGold), row.TargetGold),
                   .goods = Rewards::GetRewardMsgToDictionary(row.Reward)};
    // Short of the target the button leads to the recharge panel; from the target on, the line is
    // either marked as claimed or offers the claim.
    if (recharged < row.TargetGold) {
      line.Buy(Language::GetLang("purchase_pay"),
               [] { UIManager::instance().OpenUI(UIConst::RechargePanel); });
    } else if (offer.IsClaimed(row.Id)) {
      line.Tell(Language::GetLang("reward_panel_2"));
    } else {
      line.Claim(Language::GetLang("general_upgrade_panel_5"),
                 [id = row.Id] { ZeroBuyManager::instance().SendGetReward(id); });
    }
    rewards.push_back(std::move(line));
  }
  // Stable, so both halves keep the table's order: with rows 1, 2, 3 and 1 claimed, the list reads
  // 2, 3, 1.
  std::ranges::stable_partition(rewards, [&](const StoreLine& line) { return !offer.IsClaimed(line.id); });
  loopGrid->RefreshData();
}

void ZeroBuyPanel::BtnSendBuyHero() {
  const auto tab = static_cast<size_t>(ZeroBuyManager::instance().count);
  // The recharge tab has no pack to buy.
  if (tab >= offers.size()) return;
  const auto event = static_cast<int>(ZeroBuyManager::instance().ZeroBuyVO.actid());
  // The id is copied, so a purchase that runs later does not depend on the tab shown by then.
  auto buy = [id = offers[tab]->Id] { ZeroBuyManager::instance().SendBuyHero(id); };
  GoldPrices::SpendGold(ActivityManager::DuringRound(event, buy), CostOf(*offers[tab]));
}

void ZeroBuyPanel::OnClickExplain() {
  const auto event = static_cast<int>(ZeroBuyManager::instance().ZeroBuyVO.actid());
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang("zero_buy_1"),
                                     ActivityManager::GetEventDescByEventId(event));
}
