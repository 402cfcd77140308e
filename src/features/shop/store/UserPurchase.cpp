/*
 * Holds what the server tells of the store and leads a purchase from the tap to the goods. Packs
 * are kept by id and event records by event; after a change a message goes out, which pages and
 * buttons hear. Buying asks for an order under a fresh talk id, OnOrder hands the order to the
 * phone's payment, and OnPayResponseRecv shows the goods and asks for the packs again. Claims are
 * marked here as soon as the server has granted them, without waiting for new data.
 */
#include "features/shop/store/UserPurchase.h"

#include "core/AfterLogin.h"
#include "core/GameUtils.h"
#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "engine/input/Input.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "features/events/ActivityManager.h"
#include "features/hero/UserGeneral.h"
#include "features/shop/store/StoreOffer.h"
#include "features/tutorial/NoviceGuid.h"
#include "net/Ask.h"
#include "net/GameSocketClient.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/Rewards.h"
#include "player/SwitchServerData.h"
#include "proto/CommonMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "proto/PaymentMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManageMessager.h"

REGISTER_COMPONENT(UserPurchase)
SCRIPT_CLASS(UserPurchase, instance, BuyTmpPurchaseData, GetItemByPurchase, GetPurchaseByType,
             GetPurchaseReward, GetRedPoint, IsMonthCardCanGetReward, IsActivityOpen, ShowSmall, ShowRebate1,
             ShowRebate2, ShowContinuous, ShowOptainal, ShowCostGold, IsShowSubscription, GetDesGold,
             Purchase_DailySpe_RewardState, Purchase_Optional_HasFreeBoxCanGet)

namespace {

enum Switch : int { Payments = 2, Store = 12 };

// What the player gets flies to the counters on the main screen.
bool AreCountersShown() {
  // The main panel can be open beneath the loading screen, where nobody would see the goods fly.
  const UIManager& ui = UIManager::instance();
  return ui.Opening(UIConst::mainPanel) && !ui.Opening(UIConst::loadingScenePanel);
}

}  // namespace

void UserPurchase::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserPurchase::OnLoginRecv);
  // The reply to GetPurchaseInfo replaces all packs, while the push after it only adds or changes
  // those it names.
  Listen(Packet(ProtoDef::GetPurchaseInfo), &UserPurchase::OnInfoRecv);
  Listen(Packet(ProtoDef::PUSH_EXCHARGE_BUY), &UserPurchase::OnSingleInfoRecv);
  Listen(Packet(ProtoDef::KESHOV_PAY), &UserPurchase::OnOrder);
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &UserPurchase::OnLoginPush);
  Listen(Packet(ProtoDef::PUSH_PAYRESPONSE), &UserPurchase::OnPayResponseRecv);
  Listen(Packet(ProtoDef::PayPurchase), &UserPurchase::OnPayPurchaseRecv);
  Listen(Packet(ProtoDef::PURCHASE_DAILY_REWARDINFO), &UserPurchase::OnDailyReward);
  Listen(Packet(ProtoDef::PURCHASE_SUBSCIPTION_INFO), &UserPurchase::OnSubscription);
  Listen(Packet(ProtoDef::PUSH_SUBSCRIPTION_INFO), &UserPurchase::OnSubscription);
  Listen(Packet(ProtoDef::PUSH_RECHARGE_ACTION), &UserPurchase::OnRecvPushRechargeAction);
  Listen(Packet(ProtoDef::PUSH_PURCHASE_NEW), &UserPurchase::OnRecvPushPurchaseNew);
  // OnLoginRecv stores the event records without a message of their own, so this one is asked for
  // here.
  AfterLogin::Tell(this, MsgDef::MSG_RECHARGE_ACTION_UPDATE);

  SdkHooks& phone = SDKManager::instance().hooks;
  // The store is read when the hook is called, so it gives the order of that moment and not the
  // one at the start.
  phone.orderInProgress = [] {
    const UserPurchase& store = instance();
    return SdkHooks::Order{store.curChaseType, store.curChaseId, store.curOderid, store.curTalkId};
  };
  phone.isFirstCharge = [](int id) {
    // An id that isn't known counts as no first charge.
    const Pack pack = instance().Find(id);
    return pack && pack->firstcharge();
  };
}

void UserPurchase::ClearData() {
  // Stays true until OnLoginPush; goods that arrive before that are kept for a window.
  isLoggingIn = true;
  UserPurchaseDic.clear();
  RechargeActionDic.clear();
  // An order reply that comes after this finds no talk id and isn't paid. The list of shown orders
  // is kept on purpose of none of this: it outlives the data here.
  unpaid.clear();
  Purchase_DailySpe_RewardState = 0;
  Purchase_Optional_HasFreeBoxCanGet = true;
  FirstExchangeInfo = nullptr;
  subscriptionInfoResp = nullptr;
}

void UserPurchase::TellChange() {
  Dispatcher::Send(MsgDef::MSG_USERPURCHASE_UPDATE);
}

// ---- packs

Pack UserPurchase::Find(int id) const {
  // Gives null for an unknown id, without making an entry as the index operator would.
  auto* pack = UserPurchaseDic.TryGetValue(id);
  return pack ? *pack : nullptr;
}

int UserPurchase::EndTime(const pb::ExchangeMsg& pack) {
  // A pack with an event id of 1 or more ends with its event, whatever its own finish time says.
  // If the event is unknown or not open, the end is 0.
  if (pack.eventid() < 1) return pack.finishtime();
  const ActivityManager& events = ActivityManager::instance();
  const ActivityPointer event = events.GetActivityByEventID(pack.eventid());
  return event && events.IsActivityOpen(pack.eventid()) ? event->endTime : 0;
}

bool UserPurchase::ReCommendDisplay(const pb::ExchangeMsg& pack) {
  if (IsSoldOut(pack) || pack.state() == 2) return false;
  const int end = EndTime(pack);
  // An end of 0 has two meanings. A pack of its own with no finish time never ends and is shown;
  // for a pack of an event it means that the event isn't running, so it is hidden.
  if (end < 1) return pack.eventid() < 1;
  return end >= TimeUtils::GetCurrentTimeSec();
}

void UserPurchase::Put(const pb::ExchangeMsg& told) {
  if (told.type() == FIRSTRECHARGE) {
    // There is one first recharge at a time, and the new one may have another id, so the old entry
    // is removed by its own id. The field and the dictionary share one object, so a change of
    // state through either is seen in both.
    if (FirstExchangeInfo) UserPurchaseDic.erase(FirstExchangeInfo->id());
    FirstExchangeInfo = std::make_shared<pb::ExchangeMsg>(told);
    UserPurchaseDic[told.id()] = FirstExchangeInfo;
    return Dispatcher::Send(MsgDef::MSG_FIRSTCHAGE_UPDATE);
  }
  // The index operator makes an empty entry for a new id, which is how a new pack is told from a
  // known one below.
  Pack& known = UserPurchaseDic[told.id()];
  // Who shows it sees the change.
  known ? known->CopyFrom(told) : void(known = std::make_shared<pb::ExchangeMsg>(told));
}

void UserPurchase::SetPurchaseData(const pb::ExchangePanelInfo& told) {
  // All packs are put in place before the one message, so listeners don't see half of the list.
  for (const pb::ExchangeMsg& pack : told.exchangelist()) Put(pack);
  TellChange();
}

void UserPurchase::GetPurchaseData() {
  // The store asks on opening, after a payment and from its rows; while one request is waiting,
  // another would bring nothing new.
  if (GameSocketClient::instance().ContainCMD(ProtoDef::GetPurchaseInfo)) return;
  NetworkService::GameClientSend(ProtoDef::GetPurchaseInfo, pb::PaymentReq());
}

void UserPurchase::OnInfoRecv(const Message& message) {
  const auto told = GameBase::Packet::Read<pb::ExchangePanelInfo>(message);
  // The reply is the whole list, so packs it doesn't name are gone. The first recharge is reset
  // too, or it would remain after its entry had been cleared.
  UserPurchaseDic.clear();
  FirstExchangeInfo = nullptr;
  SetPurchaseData(told);
}

void UserPurchase::OnSingleInfoRecv(const Message& message) {
  SetPurchaseData(GameBase::Packet::Read<pb::ExchangePanelInfo>(message));
}

void UserPurchase::OnLoginRecv(const Message& message) {
  auto* reply = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!reply) return;
  const pb::ExchangeDataInfo& told = reply->exchangedatainfo();
  // Parts that the reply leaves out keep their present values.
  if (told.has_tescoawardstate()) Purchase_DailySpe_RewardState = told.tescoawardstate().param();
  if (told.has_subscriptioninfo()) {
    subscriptionInfoResp = std::make_shared<pb::SubscriptionInfoResp>(told.subscriptioninfo());
  }
  RechargeActionDic.clear();
  // The records come before the packs, because SetPurchaseData sends its message at once and
  // listeners may read both.
  TakeRecords(told.rechargeactdatainfos());
  SetPurchaseData(told.exchangepanelinfo());
}

void UserPurchase::OnDailyReward(const Message& message) {
  Purchase_DailySpe_RewardState = GameBase::Packet::Read<pb::Int32Resp>(message).param();
  TellChange();
}

void UserPurchase::OnSubscription(const Message& message) {
  // A new object takes the place of the old one, so whoever still holds the old one doesn't see it
  // change.
  subscriptionInfoResp =
      std::make_shared<pb::SubscriptionInfoResp>(GameBase::Packet::Read<pb::SubscriptionInfoResp>(message));
  TellChange();
}

void UserPurchase::TakeRecords(const pb::RechargeActDataInfos& told) {
  for (const pb::RechargeActDataInfo& event : told.rechargeactdatainfo()) {
    // Records are merged: one with a known id is replaced, and those that aren't named stay.
    Records& records = RechargeActionDic[event.actid()];
    for (const pb::RechargeActData& record : event.actdata()) records[record.id()] = record;
  }
}

void UserPurchase::OnRecvPushRechargeAction(const Message& message) {
  TakeRecords(GameBase::Packet::Read<pb::RechargeActDataInfos>(message));
  Dispatcher::Send(MsgDef::MSG_RECHARGE_ACTION_UPDATE);
}

void UserPurchase::OnRecvPushPurchaseNew(const Message& message) {
  constexpr int kQuiet = 1;
  const auto told = GameBase::Packet::Read<pb::PushBundleInfo>(message);
  // The pack must be known before it is offered, since the offer carries only its id.
  Put(told.exchangeinfo());
  // The offer is held back while the store is closed, during the tutorial, or when the server
  // marks the pack as quiet. The pack itself is listed in any case.
  if (IsStoreOpen() && told.type() != kQuiet && !NoviceGuid::IsRunning())
    OfferLater(told.exchangeinfo().id());
  TellChange();
}

// ---- a purchase

void UserPurchase::Buy(const pb::ExchangeMsg& pack) {
  const auto offer = StoreOffer::Of(pack);
  // A price of 0 belongs to what is earned by recharging, so there is nothing to pay and no order
  // is made.
  if (offer && offer->price > 0) BuyTmpPurchaseData(pack.type(), pack.id(), offer->price);
}

void UserPurchase::BuyTmpPurchaseData(int payType, int chaseid, int productid) {
  SDKManager& phone = SDKManager::instance();
  const std::string product = std::to_string(productid);
  curChaseId = chaseid;
  curChaseType = payType;
  // The talk id ties the server's reply to this very tap, even if the same pack is bought twice.
  curTalkId = GameUtils::CreateRandomPurchaseId(std::to_string(PlayerInfo::Uid()));
  // The product is captured by value, because the report of a failure runs after this method has
  // returned.
  auto report = [&phone, product](bool isSent, const char* cause) {
    phone.AnalyticsSendPayment(0, 0, product, "", "click_purchase", isSent, cause);
  };
  // With payments switched off the player is told so, and no order is asked for.
  if (!SwitchServerData::instance().GetSwitchBool(Payments)) {
    report(false, "switch_close");
    return UIManager::Tell("switch_close");
  }
  pb::GetOrderIdReq request;
  request.set_purchaseid(chaseid);
  request.set_productid(product);
  request.set_type(payType);
  request.set_talkid(curTalkId);
  report(true, "");
  Log::Info("getorder");
  // It must be entered before the request goes out, or OnOrder would take the reply for a
  // repetition.
  unpaid.insert(curTalkId);
  // Nothing is done on success here, because OnOrder listens to the same packet.
  Ask(
      this, ProtoDef::KESHOV_PAY, request, [] {}, [report](int) { report(false, "getorderFail"); });
}

// An order is paid once, however often the server tells of it, and only if the player has asked for it. A
// late repetition may come in place of the next order's reply, so each is known by its own talk id.
void UserPurchase::OnOrder(const Message& message) {
  const auto order = GameBase::Packet::Read<pb::GetOrderIdResp>(message);
  SDKManager& phone = SDKManager::instance();
  // Erasing checks and marks in one step: the first reply removes 1 entry and goes on, a
  // repetition removes 0 and is only reported.
  if (unpaid.erase(order.talkid()) == 0) {
    return phone.AnalyticsSendPayment(0, 0, order.productid(), order.orderid(), "turn_paymentpage", 0,
                                      "talkRepeat");
  }
  curOderid = order.orderid();
  // The order is noted under its talk id before the payment starts, so it can be found while the
  // payment runs.
  phone.orderDic[order.talkid()] = order.orderid();
  const pb::UserGeneralMsg& lord = UserGeneral::instance().UserGeneralMsg();
  // Both ways to pay take the same arguments, so only the method is chosen here.
  const auto pay = order.type() == SUBSCRIPTION ? &SDKManager::SDKRchargeBySubs : &SDKManager::SDKRcharge;
  (phone.*pay)(std::to_string(PlayerInfo::Kingdom()), std::to_string(PlayerInfo::Uid()), lord.name(),
               std::to_string(lord.level()), std::to_string(lord.viplevel()), order.productid(),
               order.orderid(), phone.GetRemarkJson(order));
  // Offers with something to choose tell the server what was chosen.
  kOrdered.Send(order);
  Log::Info("getorderSuccessAndCallPay");
}

void UserPurchase::OnLoginPush(const Message&) {
  isLoggingIn = false;
}

void UserPurchase::OnPayResponseRecv(const Message& message) {
  constexpr size_t kRemembered = 50;
  const auto paid = GameBase::Packet::Read<pb::PayResponseMsg>(message);
  // A payment without an order id can't be recognised, so its goods are shown each time.
  const bool isKnown = !paid.orderid().empty() && std::ranges::count(shownOrders, paid.orderid()) > 0;
  if (!isKnown) {
    shownOrders.push_back(paid.orderid());
    // With the 51st order the oldest is forgotten, which keeps the search short.
    if (shownOrders.size() > kRemembered) shownOrders.erase(shownOrders.begin());
    const pb::RewardMsg goods = Rewards::RewardMsgMerge({paid.reward(), paid.otherreward()});
    if (!isLoggingIn && AreCountersShown()) {
      Rewards::ShowRewardMsg(goods);
    } else {  // he doesn't wait for them any more, so they are shown until he has seen them
      UIManageMessager::instance().EqueueMainUI([goods] { Rewards::ShowRewardWindow(goods); });
    }
  }
  Input::WatchOn();  // a hurried player pays neither twice nor for the next pack in this place
  // This and what follows also run for a repeated payment: only the goods are held back, while the
  // packs are asked for again.
  UIManager::instance().CloseUI(UIConst::purchaseRecommendItemPanel);
  GetPurchaseData();
}

// ---- claims

void UserPurchase::GetPurchaseReward(int type, int id) {
  pb::Key2ValueInt32 request;
  request.set_key(type);
  request.set_value(id);
  // The claim is marked only in the reply, so a refused one leaves the state as it was.
  Ask(this, ProtoDef::RECHARGE_GET_REWARD, request, [this, type, id](const auto& reward) {
    Rewards::ShowRewardMsg(reward);
    OnClaimed(type, id);
  });
}

void UserPurchase::OnClaimed(int type, int id) {
  constexpr int kClaimed = 2;
  static const std::map<int, EventType> events{
      {SMALL, SmallType}, {REBATE_2, Rebate2Type}, {REBATE_1, Rebate1Type}, {CONTINUOUS, ContinuousType}};
  // Rewards of these events aren't packs: their state is in the records of whichever event of that
  // type is open. Without records there is nothing to mark, and no message goes out.
  if (auto event = events.find(type); event != events.end()) {
    auto* records = RechargeActionDic.TryGetValue(ActivityManager::instance().GetActivityOpen(event->second));
    if (!records || records->empty()) return;
    // For SMALL the id is ignored and the first record is marked: with records 3 and 4, a claim
    // with id 7 marks 3.
    const int record = type == SMALL ? records->begin()->first : id;
    if (auto* found = records->TryGetValue(record)) found->set_state(kClaimed);
    return Dispatcher::Send(MsgDef::MSG_RECHARGE_ACTION_UPDATE);
  }
  if (type == OPTIONAL) {
    // Id 0 is the free box. For another id the flag stays, but the message goes out all the same.
    if (id == 0) Purchase_Optional_HasFreeBoxCanGet = false;
    return MsgDef::MSG_PURCHASE_OPTIONAL_GET_FREE_BOX.Send(false);
  }
  // What remains is kept on the pack itself. State 2 is also what makes ReCommendDisplay hide a
  // pack.
  if (const Pack pack = Find(id)) pack->set_state(kClaimed);
  if (type == SUBSCRIPTION && subscriptionInfoResp) {
    // A changed copy replaces the old object, as in OnSubscription.
    auto changed = std::make_shared<pb::SubscriptionInfoResp>(*subscriptionInfoResp);
    changed->set_awardstate(kClaimed);
    subscriptionInfoResp = std::move(changed);
    UIManager::Tell("reward_get_success");
  }
  // Id 0 is the daily reward, which has no pack and so keeps its state in a field of its own.
  if (type == TESCO && id == 0) {
    Purchase_DailySpe_RewardState = kClaimed;
    UIManager::Tell("mission_rewardsucess");
  }
  TellChange();
}
