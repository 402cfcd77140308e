/*
 * Draws the table of gifts and plays a draw on it. A tap on the draw button raises Block and asks
 * UranaiManager; the answer is turned into a path of slots by PathOf, Walk moves the light along
 * it, and UranaiSlot::Win shows the prize and hands control back. While Block is active the panel
 * neither closes nor redraws its slots on a table update, so each way out of a draw has to lower
 * it again. The history panel uses the same slots with their draw numbers, and UranaiResPanel
 * shows what recharging and daily missions bring in coins.
 */
#include "features/minigames/oracle/UranaiPanel.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/PopUpActivityDesc.h"
#include "features/quests/panels/MissionPanel.h"
#include "hud/HudEntry.h"
#include "player/UserResource.h"
#include "player/rewards/ResFly.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(UranaiSlot)
REGISTER_COMPONENT(UranaiPanel)
REGISTER_COMPONENT(UranaiHistoryPanel)
REGISTER_COMPONENT(UranaiResPanel)

namespace {

UranaiManager& Oracle() {
  return UranaiManager::instance();
}

std::string Comma(int64_t number) {
  return NumberUtils::GetNumberFormatComma(number);
}

// The messages in changedBy match what isShown and badge read: the list of events, the claim
// state, the daily points, the coins and, through the table, the price of the next draw. If either
// of them comes to depend on something else, its message belongs here too.
const HudEntry entry{{.name = "BtnUranai",
                      .place = HudPlace::Events,
                      .order = 60,
                      .icon = "event_oracle",
                      .caption = "uranai_entry",
                      .open = [] { Oracle().OpenUI(); },
                      .isShown = UranaiManager::IsUranaiOpen,
                      .badge = [] { return int64_t{Oracle().IsShowBigRedPoint()}; },
                      .isDot = true,
                      .daily = PurchaseEveryDayTip::URANAI,
                      .changedBy = {MsgDef::MSG_LOAD_ACTIVITYLIST, MsgDef::MSG_URANAI_DAILY_STATE_UPDATE,
                                    MsgDef::MSG_DAILYQUEST_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE,
                                    UranaiManager::MSG_URANAI_TABLE_UPDATE}}};

}  // namespace

// ---- a slot

void UranaiSlot::Show(int newSlot) {
  slot = newSlot;
  const UranaiManager::Gift gift = Oracle().GiftAt(slot);
  icon->object->SetActive(gift != nullptr);
  if (gift) icon->InitItem(gift->ItemID.begin()->first, gift->ItemID.begin()->second);
  // Puts the icon back in its place in case a FlyIn was cut short on the way.
  icon->object->SetLocalPosition({});
  // The lookup with at relies on GiftAt, which gives a gift only when RewardInfo has an entry for
  // the slot.
  taken->SetActive(gift && Oracle().RewardInfo.at(slot).drawnum() > 0);
  number->SetText("");
  SetLight(false);
}

void UranaiSlot::ShowNumber() {
  const auto* gift = Oracle().RewardInfo.TryGetValue(slot);
  // Show empties the number, so this has to be called after it. A gift still on the table gets no
  // number.
  number->SetText(gift && gift->drawnum() > 0 ? Comma(gift->drawnum()) : "");
}

void UranaiSlot::Win(Action then) {
  constexpr float kFlash = 0.11f;
  AudioManager::instance().PlayEffect("U_086");
  Sequence()
      .Append(Tween::Alpha(light, 0.2f, kFlash))
      .Append(Tween::Alpha(light, 1, kFlash))
      .Loops(3)
      .OnComplete([self = Ref<UranaiSlot>(this), then = std::move(then)] {
        // If the slot is gone by now, the callback is not run either.
        if (!self) return;
        self->SetLight(false);
        self->taken->SetActive(true);
        ResFly::AddFlyItems(
            {{.from = self->icon->object, .targetID = self->icon->itemKey, .num = self->icon->itemValue}});
        then();
      })
      .Play();
}

void UranaiSlot::FlyIn(const SceneObject& from) {
  constexpr float kSeconds = 0.3f;
  icon->object->SetActive(true);
  // The start is given in world space, because the source lies elsewhere in the scene; the flight
  // then ends at the local origin, the same place that Show gives the icon.
  icon->object->SetPosition(from.Position());
  Tween::MoveLocal(icon->object, {0, 0}, kSeconds).Play();
}

// ---- the table

void UranaiPanel::OnCreate() {
  // These messages touch only coins, price and daily state, so they leave the slots alone and may
  // arrive while the light walks.
  RefreshOn(
      {MsgDef::MSG_DAILYQUEST_UPDATE, MsgDef::MSG_URANAI_DAILY_STATE_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE},
      &UranaiPanel::RefreshRight);
  RefreshOn({MsgDef::MSG_LOAD_ACTIVITYLIST}, &UranaiPanel::ShowRound);
  Listen(UranaiManager::MSG_URANAI_TABLE_UPDATE, &UranaiPanel::OnTable);
  Listen(MsgDef::MSG_URANAI_SET_GIFT_SUCCESS, &UranaiPanel::OnRecvSetGiftSuccess);
}

void UranaiPanel::OnShow(const Args&) {
  event = ActivityManager::instance().GetActivityOpen(UranaiManager::EVENT_TYPE);
  ShowRound();
  // A stopped Walk no longer reaches the code that lowers Block, so Block is lowered by hand right
  // after.
  StopRoutines();  // of a draw that was being shown
  Block->SetActive(false);
  // UranaiGiftPanel takes this as the number of gifts that must be chosen before its button can be
  // used.
  Oracle().GiftCount = static_cast<int>(Items.size());
  RefreshLeft();
  RefreshRight();
}

void UranaiPanel::ShowRound() {
  const ActivityPointer window = ActivityManager::instance().GetActivityByEventID(event);
  // While a draw is being shown CloseSelf does nothing, which is why Walk calls ShowRound once
  // more at its end.
  if (event != 0 && ActivityManager::instance().IsGone(event)) return CloseSelf();
  LabTime->SetText(window ? window->durationDesc() : "");
}

void UranaiPanel::CloseSelf() {
  if (!Block->IsActive()) BasePanel::CloseSelf();
}

void UranaiPanel::RefreshLeft() {
  for (int slot = 0; slot < std::ssize(Items); ++slot) Items[slot]->Show(slot);
}

void UranaiPanel::RefreshRight() {
  const int cost = Oracle().GetGetGiftCost();
  const int64_t coins = UserResource::instance().GetResourceByType(RewardIds::URANAI);
  IsSetGift->SetActive(Oracle().IsSetGift());
  IsNotSetGift->SetActive(!Oracle().IsSetGift());
  // The two buttons exclude each other: with a price of 30, 30 coins offer the draw and 29 offer
  // the way to more coins.
  BtnGetGift->SetActive(coins >= cost);
  BtnRes->SetActive(coins < cost);
  LabCost->SetText(Comma(cost));
  LabCoins->SetText(Comma(coins));
  Red->SetActive(Oracle().GetDailyState() == UranaiManager::Claimable);
}

// A draw that is being shown comes to its end first.
void UranaiPanel::OnTable(const Message&) {
  if (Block->IsActive()) return;
  RefreshLeft();
  RefreshRight();
}

void UranaiPanel::OnRecvSetGiftSuccess(const Message&) {
  // The slots have to be filled before the flight, since FlyIn only hides and moves the icons that
  // Show has set.
  RefreshLeft();
  RefreshRight();
  StartRoutine(FlyIn());
}

Routine UranaiPanel::FlyIn() {
  constexpr float kBetween = 0.15f;
  // All are hidden first, or the later gifts would lie in their places before their turn to fly. A
  // flight takes 0.3 seconds and the next starts after 0.15, so neighbours overlap.
  for (UranaiSlot* item : Items) item->Hide();
  for (UranaiSlot* item : Items) {
    // The member IsSetGift is a scene object and serves here as the starting point; the question
    // of the same name belongs to UranaiManager.
    item->FlyIn(*IsSetGift);
    co_await Seconds(kBetween);
  }
}

std::vector<int> UranaiPanel::PathOf(std::vector<int> alive, int last, int won) {
  // Slots from the last one on sort before those below it, each part ascending. Alive 0, 2, 5, 7
  // with last 4 become 5, 7, 0, 2; with last -1 the order is simply ascending.
  std::ranges::sort(alive, {}, [last](int slot) { return std::pair(slot < last, slot); });
  // With one gift left there is nothing to walk around, so the light goes straight to it. The path
  // has at least one slot in either case, and Walk relies on that when it reads the last.
  if (alive.size() < 2) return {won};
  std::vector<int> path = alive;
  path.insert(path.end(), alive.begin(), alive.end());
  const auto end = std::ranges::find(alive, won);
  // The third round stops at the prize, which is included by the + 1. In the order 5, 7, 0, 2 with
  // 7 won, the path is two full rounds of four and then 5, 7: ten steps.
  path.insert(path.end(), alive.begin(), end == alive.end() ? end : end + 1);
  return path;
}

void UranaiPanel::BtnGetGiftClick() {
  // Raised before the request goes out, so that a second tap cannot ask for another draw and the
  // table update in the answer does not show the result early.
  Block->SetActive(true);
  // Both are read before the request, because the answer overwrites the table: afterwards the last
  // gift would be the new one, and the prize would be missing from the slots to walk.
  auto won = [this, last = Oracle().GetLastGift(),
              alive = Oracle().GetAliveGift()](const pb::DivinationDarwInfoResp& draw) {
    const bool isLast = !Oracle().IsSetGift();
    // Only the right side is redrawn here; RefreshLeft would mark the prize as taken before the
    // light gets there.
    RefreshRight();
    StartRoutine(Walk(PathOf(alive, last, draw.rewardindex()), isLast));
  };
  // When the draw is refused no walk follows, so Block is lowered here.
  Oracle().GetGiftRequest({this, won, [this](int) { Block->SetActive(false); }});
}

Routine UranaiPanel::Walk(std::vector<int> path, bool isLast) {
  constexpr float kStep = 0.2f;
  for (int at : path) {
    AudioManager::instance().PlayEffect("U_085");
    // Goes through all slots, so that the one lit in the step before goes dark.
    for (int slot = 0; slot < std::ssize(Items); ++slot) Items[slot]->SetLight(slot == at);
    co_await Seconds(kStep);
  }
  // A slot that this panel does not have cannot be played, so the draw ends here without a show.
  if (path.back() < 0 || path.back() >= std::ssize(Items)) {
    Block->SetActive(false);
    co_return;
  }
  Items[path.back()]->Win([this, isLast] {
    // Has to come before ShowRound, whose CloseSelf is ignored as long as Block is active.
    Block->SetActive(false);
    ShowRound();  // which may have ended meanwhile
    // ShowRound may just have closed the panel, and then the question about new gifts must not
    // appear.
    if (!isLast || !object->IsActive()) return;
    ConfirmPanel::OpenConfirmPanel(
        [self = Ref<UranaiPanel>(this)] {
          if (self) self->BtnSetGiftClick();
        },
        Language::GetLang("corfirm_1"), Language::GetLang("uranai_16"), Language::GetLang("uranai_5"));
  });
}

void UranaiPanel::BtnSetGiftClick() {
  UIManager::instance().OpenUI(UIConst::UranaiGiftPanel);
}

void UranaiPanel::BtnHistoryClick() {
  UIManager::instance().OpenUI(UIConst::UranaiHistoryPanel);
}

void UranaiPanel::BtnResClick() {
  // Opened only after the answer, since the panel shows TotalRechargeGoldNum, which this request
  // brings up to date.
  Oracle().GetResInfoRequest({this, [] { UIManager::instance().OpenUI(UIConst::UranaiResPanel); }});
}

void UranaiPanel::OpenDesPanel() {
  ActivityRules rules;
  rules.title = Language::GetLang("uranai_1");
  rules.subTitle = Language::GetLang("common.activity.infotitle");
  rules.text = Language::GetLang("uranai_17");
  UIManager::Open(rules);
}

// ---- what was drawn

void UranaiHistoryPanel::OnShow(const Args&) {
  for (int slot = 0; slot < std::ssize(Items); ++slot) {
    Items[slot]->Show(slot);
    // Has to follow Show, which clears the number.
    Items[slot]->ShowNumber();
  }
}

// ---- where coins come from

void UranaiResPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_URANAI_DAILY_STATE_UPDATE, MsgDef::MSG_DAILYQUEST_UPDATE}, &UranaiResPanel::Refresh);
}

void UranaiResPanel::OnShow(const Args&) {
  Refresh();
}

void UranaiResPanel::Refresh() {
  const std::vector<int> recharge = Parameters::Ints("FreeDrawConditionPurchase"),
                         daily = Parameters::Ints("FreeDrawConditionDaily");
  // Both lists hold a condition first and the coins for it second. If either is too short, the
  // panel keeps what it showed before.
  if (recharge.size() < 2 || daily.size() < 2) return;
  const int gold = Oracle().TotalRechargeGoldNum;
  Title1->SetText(Text::Format(Language::GetLang("uranai_13"), Comma(recharge[0]), Comma(recharge[1])));
  ItemCommon1->InitItem(RewardIds::URANAI, recharge[1]);
  LabTarget1->SetText(Text::Format(Language::GetLang("uranai_14"), Comma(gold)));
  LabGet1->SetText(Text::Format(Language::GetLang("alliance_gift_16_2"),
                                Comma(recharge[0] > 0 ? gold / recharge[0] * recharge[1] : 0)));
  ItemCommon2->InitItem(RewardIds::URANAI, daily[1]);
  LabTarget2->SetText(
      Text::Format(Language::GetLang("uranai_15"), UserMission::instance().TotalDailyPoint, daily[0]));
  const UranaiManager::DailyState state = Oracle().GetDailyState();
  BtnGo->SetActive(state == UranaiManager::Working);
  BtnGet->SetActive(state != UranaiManager::Working);
  if (state == UranaiManager::Working) return;
  // Once claimed, the button stays in sight but cannot be used. The answer to a claim sends the
  // daily state message, which brings the panel back through Refresh to this point.
  BtnGet->SetUsable(state == UranaiManager::Claimable);
  BtnGet->object->InChildren<Label>()->SetText(
      Language::GetLang(state == UranaiManager::Claimed ? "reward_panel_2" : "general_upgrade_panel_5"));
}

void UranaiResPanel::BtnRechargeClick() {
  CloseSelf();
  UIManager::instance().OpenUI(UIConst::RechargePanel);
}

void UranaiResPanel::BtnGoClick() {
  CloseSelfAndParents();
  UIManager::Open(MissionsToShow{MissionTab::Daily});
}
