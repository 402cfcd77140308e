/*
 * Shows the recharge events of the store: lists of goals, and a series of days with a free and a
 * paid part each. The goal pages share RechargeGoalsPage::Lines, which walks through the server's
 * records, has Describe fill in the text and goods, and picks the button by state. The page of
 * days pairs the records of both parts and scrolls to the day that can be claimed. Buttons are
 * bound to the round that was open when they were made.
 */
#include "features/shop/store/pages/RechargeEventPages.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/events/ActivityManager.h"
#include "features/shop/store/StorePage.h"
#include "player/Rewards.h"
#include "sdk/StorePrices.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(RechargeGoalsPage)
REGISTER_COMPONENT(PurchaseRebate1)
REGISTER_COMPONENT(PurchaseRebate2)
REGISTER_COMPONENT(PurchaseSmall)
REGISTER_COMPONENT(PurchaseContinuousItem)
REGISTER_COMPONENT(PurchaseContinuous)

namespace {

// 0 has no name here: for a goal it leads to the recharge button, for a day it means that its time
// is still to come. Done is 2.
enum State : int { Missed = -1, Claimable = 1, Done };

const PurchaseTab tabs[]{PurchaseTab({.type = REBATE_1,
                                      .order = 50,
                                      .page = "PurchaseRebate1",
                                      .isListed = UserPurchase::ShowRebate1,
                                      .marquee = "purchasehorselight_rebate_1",
                                      .hasRules = true}),
                         PurchaseTab({.type = REBATE_2,
                                      .order = 60,
                                      .page = "PurchaseRebate2",
                                      .isListed = UserPurchase::ShowRebate2,
                                      .marquee = "purchasehorselight_rebate_2",
                                      .hasRules = true}),
                         PurchaseTab({.type = CONTINUOUS,
                                      .order = 70,
                                      .page = "PurchaseContinuous",
                                      .isListed = UserPurchase::ShowContinuous,
                                      .marquee = "purchasehorselight_continuous",
                                      .hasRules = true}),
                         PurchaseTab({.type = SMALL,
                                      .order = 80,
                                      .page = "PurchaseSmall",
                                      .isListed = UserPurchase::ShowSmall,
                                      .marquee = "purchasehorselight_small",
                                      .hasRules = true})};

int EndOf(UserPurchase::EventType type) {
  const ActivityManager& events = ActivityManager::instance();
  const ActivityPointer event = events.GetActivityByEventID(events.GetActivityOpen(type));
  // 0 when no event of this type is open.
  return event ? event->endTime : 0;
}

// What a button does, unless the event has ended meanwhile.
std::function<void()> WhileOpen(UserPurchase::EventType event, std::function<void()> action) {
  // The id of the round is taken now, when the button is made, and not at the tap, so a button
  // left over from one round isn't tied to the next.
  return ActivityManager::DuringRound(ActivityManager::instance().GetActivityOpen(event), std::move(action));
}

std::function<void()> Claiming(PurchaseType type, UserPurchase::EventType event, int id) {
  // Captures plain numbers, so the button doesn't depend on a record that an update may replace.
  return WhileOpen(event, [type, id] { UserPurchase::instance().GetPurchaseReward(type, id); });
}

std::string Comma(int64_t number) {
  return NumberUtils::GetNumberFormatComma(number);
}

}  // namespace

// ---- goals

std::vector<StoreLine> RechargeGoalsPage::Lines() const {
  std::vector<StoreLine> lines;
  const UserPurchase::Records* records = UserPurchase::instance().RecordsOf(event);
  if (!records) {
    // Missing records are worth a log entry only while the event is open; without an event an
    // empty page is normal.
    const int open = ActivityManager::instance().GetActivityOpen(event);
    if (open) Log::Error("小额充值-充值活动数据不包含", open);
    return lines;
  }
  for (const auto& [id, record] : *records) {
    StoreLine line{.id = id};
    // A record whose id isn't in the table is skipped, as there is nothing to show for it.
    if (!Describe(record, line)) continue;
    if (record.state() == Done) {
      line.Tell(Language::GetLang("reward_panel_2"));
    } else if (record.state() == Claimable) {
      line.Claim(Language::GetLang("general_upgrade_panel_5"), Claiming(type, event, id));
    } else {
      // The page to open is built now and copied into the button; toGold decides whether it is
      // opened for Gold or with 0.
      line.Buy(Language::GetLang("purchase_pay"),
               WhileOpen(event, [page = RechargePage{toGold ? Gold : 0}] { UIManager::Open(page); }));
    }
    lines.push_back(std::move(line));
  }
  SortById(lines);
  return lines;
}

int RechargeGoalsPage::EndTime() const {
  return EndOf(event);
}

bool PurchaseRebate1::Describe(const pb::RechargeActData& record, StoreLine& line) const {
  auto* row = ConfigLoader::Row<ConfPurchaseTarget>(record.id());
  if (!row) return false;
  line.picture = "gift_recharge";
  line.title = Text::Format(Language::GetLang("purchase_rebate_2"), StorePrices::GetPrice(row->TargetPrice));
  // Counts up to the row's Count, so 1 of 3 reads "1/3".
  line.note = Text::Format(Language::GetLang("purchase_rebate_3"), Concat(record.num(), "/", row->Count));
  line.goods = Rewards::GetRewardMsgToDictionary(row->Reward);
  return true;
}

bool PurchaseRebate2::Describe(const pb::RechargeActData& record, StoreLine& line) const {
  auto* row = ConfigLoader::Row<ConfPurchaseTotal>(record.id());
  if (!row) return false;
  line.picture = "gold_pack_2";
  line.title = Text::Format(Language::GetLang("purchase_small_1"), Comma(row->TargetGold));
  // Capped at the target, so 700 towards a goal of 500 shows as 500 of 500.
  line.note = PartOf(std::min(record.num(), row->TargetGold), row->TargetGold);
  line.goods = Rewards::GetRewardMsgToDictionary(row->Reward);
  return true;
}

std::vector<StoreLine> PurchaseSmall::Lines() const {
  auto lines = PurchaseRebate2::Lines();
  if (lines.empty()) return lines;
  // The lines are already sorted by id, so the one that stays is the first by id.
  lines.resize(1);
  // Neither the pointer nor at() can fail here: the line was built from these very records a
  // moment ago, provided that the page's event is SmallType. The number replaces the capped note
  // of the base and is shown in full.
  const int recharged = UserPurchase::instance().RecordsOf(UserPurchase::SmallType)->at(lines[0].id).num();
  lines[0].note = Text::Format(Language::GetLang("purchase_small_2"), Comma(recharged));
  return lines;
}

// ---- day by day

void PurchaseContinuousItem::Show(const ContinuousDay& row) {
  Day->SetText(Text::Format(Language::GetLang("store_day"), row.day));
  free->Show(row.free);
  paid->Show(row.paid);
}

void PurchaseContinuous::OnCreate() {
  // The list reads days through this address, so Refresh refills the vector in place.
  list->CreateScrollView<PurchaseContinuousItem>(&days);
  RefreshOn({MsgDef::MSG_RECHARGE_ACTION_UPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST},
            &PurchaseContinuous::Refresh);
}

void PurchaseContinuous::Show(int) {
  SetActive(true);
  // Forgets the day last moved to, so each opening scrolls to the current one again.
  today = {};
  // Has to come before Refresh, which ends by moving to today; afterwards it would undo that move.
  list->ResetToBegin();
  Refresh();
}

// Once for each day, also for one that begins while the page is open.
void PurchaseContinuous::MoveToToday() {
  constexpr int kStrength = 8;
  // Today is the first day whose free part can be claimed. Once that is taken there is no such
  // day, and the list stays where it is.
  const auto now = std::ranges::find(days, StoreLine::Claiming, [](auto& day) { return day.free.kind; });
  if (now == days.end()) return;
  // The end of the event is part of the key, so day 3 of another round counts as a new day.
  const std::pair day(EndOf(UserPurchase::ContinuousType), now->day);
  // Stores the new key and compares it with the old one. A refresh on day 3 after a purchase finds
  // the same pair and leaves the list alone; when day 4 can be claimed, the pair differs and the
  // list moves.
  if (std::exchange(today, day) == day) return;
  list->MoveToIndex(static_cast<int>(now - days.begin()), kStrength);
}

namespace {

StoreLine FreePart(const ConfPurchaseSeries::Item& row, int state) {
  StoreLine line{.id = row.Id,
                 .title = Language::GetLang("store_free"),
                 .goods = Rewards::GetRewardMsgToDictionary(row.Reward)};
  // The claim is set first and stays for Claimable; the lines below replace it for the other
  // states. MoveToToday relies on that, as it looks for a part of this kind.
  line.Claim(Language::GetLang("general_upgrade_panel_5"),
             Claiming(CONTINUOUS, UserPurchase::ContinuousType, row.Id));
  if (state == Missed) line.Tell(Language::GetLang("store_missed"));
  if (state == 0) line.Tell(Language::GetLang("store_later"));
  if (state == Done) line.Tell(Language::GetLang("reward_panel_2"));
  return line;
}

StoreLine PaidPart(const ConfPurchaseSeries::Item& row, int state) {
  // Holds the row by reference until the tap, so the row must belong to the config table and not
  // be a temporary.
  const auto buy = [&row] { UserPurchase::instance().BuyTmpPurchaseData(CONTINUOUS, row.Id, row.Price); };
  StoreLine line{.id = row.Id,
                 .title = Text::Format(Language::GetLang("store_paid"), row.Gold),
                 .goods = Rewards::GetRewardMsgToDictionary(row.Reward)};
  // Unlike the free part, there is no case for Missed: a past day can still be bought while the
  // event is open.
  line.Buy(StorePrices::GetPrice(row.Price), WhileOpen(UserPurchase::ContinuousType, buy));
  if (state == 0) line.Tell(Language::GetLang("store_later"));
  if (state == Done) line.Tell(Language::GetLang("mainCity_buyed"));
  return line;
}

}  // namespace

// Only days that are known whole, and none after one that isn't.
void PurchaseContinuous::Refresh() {
  const UserPurchase::Records* records = UserPurchase::instance().RecordsOf(UserPurchase::ContinuousType);
  // Without records, what was drawn before stays.
  if (!records) return;
  LabTime->InitEndTime(EndOf(UserPurchase::ContinuousType), Language::GetLang("purchase_rebate_4"));
  days.clear();
  for (const auto& [day, parts] : UserPurchase::GetPurchaseContinuousData()) {
    auto* free = records->TryGetValue(parts.freeId);
    auto* paid = records->TryGetValue(parts.paidId);
    // Days must run 1, 2, 3 without a gap, so that day n sits at index n - 1: with 1, 2 and 4 the
    // loop stops at 4, since 3 is expected. The test also guards the two pointers used below.
    if (day != static_cast<int>(days.size()) + 1 || !free || !paid) break;
    days.push_back({day, FreePart(*ConfigLoader::Row<ConfPurchaseSeries>(parts.freeId), free->state()),
                    PaidPart(*ConfigLoader::Row<ConfPurchaseSeries>(parts.paidId), paid->state())});
  }
  list->RefreshData();
  // Comes after RefreshData, because the index it moves to belongs to the new days.
  MoveToToday();
}
