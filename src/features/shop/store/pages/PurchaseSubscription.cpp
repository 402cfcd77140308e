/*
 * Sells the subscription and hands out its gift. What the server last told about it, kept in
 * UserPurchase, gives two numbers, the state of the subscription and that of the gift, and
 * ShowButtons derives all buttons from them. Gift, buffs and price come from Parameters. Buying
 * may take a detour: a guest is sent to bind an account, the order waits in whenBound, and OnBound
 * resumes it.
 */
#include "features/shop/store/pages/PurchaseSubscription.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/device/Device.h"
#include "engine/text/Text.h"
#include "player/SwitchServerData.h"
#include "player/widgets/BuffCommon.h"
#include "sdk/SDKManager.h"
#include "sdk/StorePrices.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/waiting/ButtonRequests.h"

REGISTER_COMPONENT(PurchaseSubscription)

namespace {

// Unavailable and NotHere share the gray button, while Restorable brings the one for recovery.
enum State : int { Subscribed = 1, Open = -1, Unavailable = -2, NotHere = -3, Restorable = -4 };
constexpr int kClaimable = 1, kClaimed = 2;

const PurchaseTab tab{{.type = SUBSCRIPTION,
                       .order = 130,
                       .page = "PurchaseSubscription",
                       .isListed =
                           [] {
                             constexpr int kSubscriptions = 4;
                             return UserPurchase::instance().IsShowSubscription() &&
                                    SwitchServerData::instance().GetSwitchBool(kSubscriptions);
                           },
                       .marquee = "purchasehorselight_sub"}};

// Until the server has answered, the subscription counts as open, so the page offers it for sale.
int StateNow() {
  const auto& told = UserPurchase::instance().subscriptionInfoResp;
  return told ? told->state() : Open;
}

int AwardNow() {
  const auto& told = UserPurchase::instance().subscriptionInfoResp;
  // 0 is neither claimable nor claimed, so the gift can't be taken before the server has answered.
  return told ? told->awardstate() : 0;
}

}  // namespace

void PurchaseSubscription::OnCreate() {
  RefreshOn({MsgDef::MSG_USERPURCHASE_UPDATE}, &PurchaseSubscription::GetDatas);
  Listen(MsgDef::MSG_SDK_BIND_SUCCEED, &PurchaseSubscription::OnBound);
}

void PurchaseSubscription::Show(int) {
  ReportOpened();
  whenBound = {};  // who has left meanwhile taps again
  SetActive(true);
  GetDatas();
}

void PurchaseSubscription::GetDatas() {
  ShowGoods(*loopGrid_daily, Parameters::Int("SubscriptionReward", 0));
  effectGrid->Clear();
  for (const std::vector<int>& numbers : NumberLists(Parameters::Text("SubscriptionBuff"))) {
    // Entries that aren't exactly a pair are skipped, which makes both indexes valid.
    if (numbers.size() == 2) effectGrid->AddItem<BuffCommon>(false)->Init(numbers[0], numbers[1]);
  }
  effectGrid->Reposition();
  const std::string price = StorePrices::GetPrice(Parameters::Int("SubscriptionPrice", 0));
  subscriptionDes->SetText(Text::Format(Language::GetLang("purchase_subscription_des"),
                                        Parameters::Int("SubscriptionFree", 0), price));
  ShowButtons();
}

void PurchaseSubscription::ShowButtons() {
  const int state = StateNow();
  btn_getrewad->SetUsable(state == Subscribed && AwardNow() == kClaimable);
  labGet->SetText(Language::GetLang(AwardNow() == kClaimed ? "reward_panel_2" : "general_upgrade_panel_5"));
  // A subscriber still sees this button, but unusable and with another caption. In the state
  // Restorable it is hidden, and btn_recover takes its place.
  btn_buy->SetActive(state == Subscribed || state == Open);
  btn_buy->SetUsable(state != Subscribed);
  labBuy->SetText(Language::GetLang(state == Subscribed ? "purchase_subscriptioned" : "store_subscribe"));
  btn_recover->SetActive(state == Restorable);
  btngray->SetActive(state == Unavailable || state == NotHere);
}

// A guest binds an account first, so that the subscription can't get lost.
void PurchaseSubscription::Buy() {
  SDKManager& phone = SDKManager::instance();
  const int price = Parameters::Int("SubscriptionPrice", 0);
  // A price of 0 is also what a missing parameter gives, and nothing is ordered for it.
  if (StateNow() == Subscribed || price == 0) return;
  // Drops an order that still waits from an earlier tap, so that at most one is pending.
  whenBound = {};
  if (phone.accountType == "0") {
    whenBound = ButtonRequests::Of([this] { Buy(); });  // a second tap waits for that order, too
    return phone.SDKUserProfile();
  }
  UserPurchase::instance().BuyTmpPurchaseData(SUBSCRIPTION, SUBSCRIPTION, price);
}

void PurchaseSubscription::OnBound(const Message&) {
  // Emptied before the call, because Buy sets whenBound itself, and so that a later binding
  // doesn't order again.
  const Action buy = std::exchange(whenBound, {});
  // If the page has been hidden meanwhile, the order is dropped rather than placed unseen.
  if (buy && object->IsActive()) buy();
}

void PurchaseSubscription::GetReward() {
  if (AwardNow() == kClaimable) UserPurchase::instance().GetPurchaseReward(SUBSCRIPTION, SUBSCRIPTION);
}

void PurchaseSubscription::ShowSubscriptionRoles() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang("purchase_type_8"),
                                     Language::GetLang("purchase_subscription_roles"));
}

void PurchaseSubscription::GrayClick() {
  // On iOS a tap on the gray button stays without an answer.
  if (Device::ThisPlatform() != Device::Platform::Ios) UIManager::Tell("purchase_subscription_error1");
}
