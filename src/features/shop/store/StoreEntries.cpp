// The store's buttons on the main screen: the store itself, the pack that it recommends, and the events.
#include "core/MsgDef.h"
#include "core/time/BriefTime.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PurchaseTables.h"
#include "features/events/ActivityManager.h"
#include "features/shop/store/PurchasePanel.h"
#include "hud/AssistantHint.h"
#include "hud/HudEntry.h"
#include "ui/UIManager.h"

namespace {

using Daily = PurchaseEveryDayTip;

// Tabs that aren't listed are left out, so the badge doesn't promise something that the player
// can't find in the store.
int64_t Waiting() {
  int64_t all = 0;
  for (const PurchaseTab::Kind& tab : PurchaseTab::All()) {
    if (tab.isListed()) all += UserPurchase::instance().GetRedPoint(tab.type);
  }
  return all;
}

// Where something can be had first.
void OpenStore() {
  const UserPurchase& store = UserPurchase::instance();
  // An open first recharge goes before all else, whether or not there is something to claim.
  if (store.HasOpen(FIRSTRECHARGE)) return UIManager::Open(StorePage{.type = FIRSTRECHARGE});
  // The first type in this order with a count above 0 is opened. With nothing under TESCO, 1 under
  // MonthCard and 2 under FOUND, the store opens at MonthCard: the size of the count doesn't
  // matter.
  for (PurchaseType type : {TESCO, MonthCard, FOUND, SUBSCRIPTION}) {
    if (store.GetRedPoint(type) > 0) return UIManager::Open(StorePage{.type = type});
  }
  // A page of type 0 leaves the choice to BestTab in the panel.
  UIManager::Open(StorePage{});
}

// The badge adds up claims of many kinds, which change with different messages. A tab with a new
// kind of claim needs its message in this list, or the number goes stale.
const HudEntry store{{.name = "BtnPurchase",
                      .place = HudPlace::Events,
                      .order = 20,
                      .icon = "store",
                      .caption = "purchase_store",
                      .open = OpenStore,
                      .isShown = UserPurchase::IsStoreOpen,
                      .badge = Waiting,
                      .changedBy = {MsgDef::MSG_USERPURCHASE_UPDATE, MsgDef::MSG_RECHARGE_ACTION_UPDATE,
                                    MsgDef::MSG_PURCHASE_OPTIONAL_GET_FREE_BOX, MsgDef::MSG_CONSUME_MESSAGE,
                                    MsgDef::MSG_CONSUME_UPDATE_POINT, MsgDef::MSG_LOAD_ACTIVITYLIST}}};

// ---- the month card

bool IsMonthCardReady() {
  return UserPurchase::instance().IsMonthCardCanGetReward();
}

// The index of the row is ignored, as there is one row at most.
AssistantRow LookAtMonthCard(int) {
  AssistantRow row{.name = Language::GetLang("purchase_type_3")};
  row.state = Language::GetLang("assistant_panel_11");
  row.button = {.caption = Language::GetLang("assistant_panel_4"),
                .press = [] { UIManager::Open(StorePage{.type = MonthCard}); },
                .closesList = true};
  return row;
}

// The bool becomes the number of rows: 1 while the reward can be claimed, otherwise 0. The bubble
// asks the same question, so the two agree, and its empty text stands for no bubble.
const AssistantHint monthCard{{
    .firstRow = 7020,
    .count = []() -> int { return IsMonthCardReady(); },
    .look = LookAtMonthCard,
    .bubbleRank = 3,
    .bubble = [] { return IsMonthCardReady() ? Language::GetLang("assistant_bubble_14") : ""; },
}};

// ---- the recommended pack

Pack Recommended() {
  // Finds the pack with the lowest Order among those that may be shown. Orders 30, 10, 20 give 30
  // first, then 10 replaces it and 20 is passed over. Of two equal orders the one met first stays.
  Pack first;
  int order = 0;
  for (const auto& [id, pack] : UserPurchase::instance().UserPurchaseDic) {
    // A pack without a row in the table is passed over, so whoever gets a pack from here can read
    // its row without checking again.
    auto* row = pack->type() == RECOMMEND && UserPurchase::ReCommendDisplay(*pack)
                    ? ConfigLoader::Row<ConfPurchaseBundle>(id)
                    : nullptr;
    if (!row || (first && row->Order >= order)) continue;
    first = pack;
    order = row->Order;
  }
  return first;
}

std::string TimeOrName() {
  const Pack pack = Recommended();
  if (!pack) return "";
  // A pack without an end has 0 here, which makes the difference negative and leads to the name.
  // With an end at 1000 and the time at 940, the text is made from 60 seconds; in the very second
  // of the end it is the name again.
  const int left = UserPurchase::EndTime(*pack) - TimeUtils::GetCurrentTimeSec();
  if (left >= 1) return BriefTime(left);
  return Language::GetLang(ConfigLoader::Row<ConfPurchaseBundle>(pack->id())->Name);
}

// The button asks for the same pack as its text does, so while it is shown there is a pack to take
// the time or name from.
const HudEntry recommended{{.name = "BtnPurchaseNew",
                            .place = HudPlace::Events,
                            .order = 30,
                            .icon = "cornucopia",
                            .caption = "purchase_type_14",
                            .open = [] { UIManager::Open(StorePage{.type = RECOMMEND}); },
                            .isShown = [] { return UserPurchase::IsStoreOpen() && Recommended(); },
                            .daily = Daily::PURCHASE_NEW,
                            .currentText = TimeOrName,
                            .changedBy = {MsgDef::MSG_USERPURCHASE_UPDATE}}};

// ---- events

template<PurchaseType type>
void OpenPage() {
  // The event may end while its button is still on the screen. Without this check the store would
  // open at whichever tab BestTab prefers, and the player wouldn't learn why.
  if (PurchaseTab::Of(type)->isListed()) return UIManager::Open(StorePage{.type = type});
  UIManager::Tell("400");  // the event is over
}

// These buttons differ only in their type and looks. The type is a template parameter, so the
// functions below know it without capturing anything. It must be one that has a tab, since the
// result of Of isn't checked.
template<PurchaseType type>
HudButton Event(std::string_view name, int order, std::string_view icon, std::string_view caption,
                Daily::Type daily) {
  return {.name = name,
          .place = HudPlace::Events,
          .order = order,
          .icon = icon,
          .caption = caption,
          .open = OpenPage<type>,
          .isShown = [] { return PurchaseTab::Of(type)->isListed(); },
          .badge = [] { return int64_t{UserPurchase::instance().GetRedPoint(type)}; },
          .daily = daily,
          .changedBy = {MsgDef::MSG_LOAD_ACTIVITYLIST, MsgDef::MSG_RECHARGE_ACTION_UPDATE,
                        MsgDef::MSG_CONSUME_MESSAGE, MsgDef::MSG_CONSUME_UPDATE_POINT,
                        MsgDef::MSG_PURCHASE_OPTIONAL_GET_FREE_BOX}};
}

// The order numbers are what places the buttons; the sequence in this array doesn't follow them.
const HudEntry events[]{
    HudEntry(Event<COST_GOLD>("BtnRebateCostGold", 46, "golden_ingot", "purchase_type_99",
                              Daily::REBATE_COST_GOLD)),
    HudEntry(Event<OPTIONAL>("BtnPurchaseOptainal", 45, "item_crate", "purchase_type_16",
                             Daily::PURCHASE_OPTAINAL)),
    HudEntry(Event<REBATE_1>("BtnRebate1", 40, "purse", "purchase_type_12", Daily::REBATE_1)),
    HudEntry(Event<REBATE_2>("BtnRebate2", 41, "gold_pack_4", "purchase_type_11", Daily::REBATE_2)),
    HudEntry(Event<SMALL>("BtnSmall", 42, "item_coin", "purchase_type_10", Daily::SMALL)),
    HudEntry(Event<CONTINUOUS>("BtnContinuous", 43, "ladder", "purchase_type_13", Daily::CONTINUOUS))};

}  // namespace
