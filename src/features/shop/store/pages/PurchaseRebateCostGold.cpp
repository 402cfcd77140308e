/*
 * Lists the goals of the running event for spent gold, each with its progress and one button.
 * Lines joins two sources: the config table gives target and reward, while the event's costInfo
 * gives the amount spent and the state. The state decides whether a line reports, claims or leads
 * to the recharge page. News about the event makes the page build its lines again.
 */
#include "features/shop/store/pages/PurchaseRebateCostGold.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PurchaseTables.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/spending/ConsumeManager.h"
#include "features/shop/store/StorePage.h"
#include "player/Rewards.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(PurchaseRebateCostGold)

namespace {

const PurchaseTab tab{{.type = COST_GOLD,
                       .order = 90,
                       .page = "PurchaseRebateCostGold",
                       .isListed = UserPurchase::ShowCostGold,
                       .marquee = "purchasehorselight_rebate_cost_gold",
                       .hasRules = true}};

// Empty while no such event runs, so both callers test it.
ConsumeManager::Record RunningEvent() {
  return ConsumeManager::instance().GetConsumeByEventType(UserPurchase::RebateCostGold);
}

}  // namespace

void PurchaseRebateCostGold::OnCreate() {
  StoreListPage::OnCreate();
  RefreshOn({MsgDef::MSG_CONSUME_UPDATE_POINT, MsgDef::MSG_CONSUME_MESSAGE},
            &PurchaseRebateCostGold::Refresh);
}

int PurchaseRebateCostGold::EndTime() const {
  const ConsumeManager::Record event = RunningEvent();
  return event ? event->endTime : 0;
}

std::vector<StoreLine> PurchaseRebateCostGold::Lines() const {
  std::vector<StoreLine> lines;
  // A StoreLine doesn't carry the state from the server, so it is kept here by id for the sorting
  // at the end.
  std::map<int, int> states;
  const ConsumeManager::Record event = RunningEvent();
  if (!event) return lines;
  for (const ConfPurchaseTotal::Item& row : ConfigLoader::Get<ConfPurchaseTotal>().dict) {
    if (row.EventId != event->id) continue;
    auto told = std::ranges::find(event->costInfo.datainfos(), row.Id, &pb::DataInfo::id);
    // A goal that the server hasn't mentioned gets an empty message and is still listed, as one
    // not yet begun.
    const pb::DataInfo goal = told == event->costInfo.datainfos().end() ? pb::DataInfo() : *told;
    auto comma = [](int number) { return NumberUtils::GetNumberFormatComma(number); };
    StoreLine line{.id = row.Id,
                   .picture = "gold_pack_3",
                   .title = Text::Format(Language::GetLang("purchase_rebate_6"), comma(row.TargetGold)),
                   .note = PartOf(std::min(goal.num(), row.TargetGold), row.TargetGold),
                   .goods = Rewards::GetRewardMsgToDictionary(row.Reward)};
    if (goal.state() == ConsumePointVO::Claimed) {
      line.Tell(Language::GetLang("reward_panel_2"));
    } else if (goal.state() == ConsumePointVO::Claimable) {
      // Holds copies of the ids, as the tap comes long after row and event have gone out of scope.
      auto claim = [id = row.Id, event = event->id] {
        ConsumeManager::instance().ReqConsumeReward(id, event);
      };
      line.Claim(Language::GetLang("general_upgrade_panel_5"),
                 ActivityManager::DuringRound(event->id, claim));
    } else {
      line.Buy(Language::GetLang("purchase_pay"),
               ActivityManager::DuringRound(event->id, [] { UIManager::Open(RechargePage{Gold}); }));
    }
    states[row.Id] = goal.state();
    lines.push_back(std::move(line));
  }
  // Ascending by the number of the state, with table order kept among equals: goals 1, 2 and 3 in
  // states 2, 0 and 0 come out as 2, 3, 1.
  std::ranges::stable_sort(lines, {}, [&](const StoreLine& line) { return states[line.id]; });
  return lines;
}
