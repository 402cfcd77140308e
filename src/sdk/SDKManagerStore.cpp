// Payments and prices of the store.
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PurchaseTables.h"
#include "data/tables/ShopTables.h"
#include "engine/values/Log.h"
#include "proto/PaymentMsg.pb.h"
#include "sdk/SDKManager.h"
#include "sdk/nuvra/JObjectEx.h"
#include "sdk/nuvra/NuvraManager.h"
#include "sdk/nuvra/NuvraSettings.h"

namespace {

// The count in OnFrame is strict: at 300 seconds the list is still kept, at 301 it goes.
constexpr int kPriceListSeconds = 300;
constexpr int kBoxSlots = 5;

std::string RewardText(int reward) {
  // A reward without a row gives an empty text, so the purchase is described all the same.
  auto* row = ConfigLoader::Row<ConfReward>(reward);
  return std::string(row ? row->Reward : "");
}

// What a purchase holds. Nothing is told of one whose row is missing.
template<class Table>
void Describe(SDKParamRemark& remark, int id) {
  auto* row = ConfigLoader::Row<Table>(id);
  if (!row) return;
  remark.purchase_real_type = std::to_string(row->TrackType);
  remark.purchase_content = RewardText(row->Reward);
  // Decided at compile time: tables without a Gold column compile too, and purchase_gold stays as
  // it was.
  if constexpr (requires { row->Gold; }) remark.purchase_gold = std::to_string(row->Gold);
}

void DescribeGold(SDKParamRemark& remark, int id) {
  auto* row = ConfigLoader::Row<ConfPurchaseGold>(id);
  if (!row) return;
  remark.purchase_real_type = std::to_string(row->TrackType);
  // The first charge counts double: a GoldReward of 500 is told as "1000", later as "500". The
  // hook is asked when the text is built. Widening before the multiplication keeps a large reward
  // from overflowing.
  remark.purchase_gold =
      std::to_string(int64_t{row->GoldReward} * (SDKManager::hooks.isFirstCharge(id) ? 2 : 1));
}

void DescribeCard(SDKParamRemark& remark, int id) {
  auto* row = ConfigLoader::Row<ConfPurchaseMonthCard>(id);
  if (!row) return;
  remark.purchase_real_type = std::to_string(row->TrackType);
  // The gold at once, then the daily reward: 300 gold with the reward text "5,10" becomes
  // "300|5,10". The gold is also told on its own below.
  remark.purchase_content = Concat(row->GoldReward, "|", RewardText(row->DailyReward));
  remark.purchase_gold = std::to_string(row->GoldReward);
}

// The purchase's id isn't used: what the box holds is the player's choice, asked of the hook slot
// by slot from 0 to 4. Slots without a row are skipped, and the type told is that of the last slot
// found.
void DescribeBox(SDKParamRemark& remark, int) {
  for (int slot = 0; slot < kBoxSlots; ++slot) {
    auto* row = ConfigLoader::Row<ConfPurchaseOptionalShop>(SDKManager::hooks.chosenForBox(slot));
    if (!row) continue;
    remark.purchase_real_type = std::to_string(row->Type);
    for (auto [item, count] : row->ItemID) {
      remark.purchase_content += Concat(item, ",", count, slot < kBoxSlots - 1 ? "|" : "");
    }
  }
}

struct Remark {
  int type;  // of the purchase
  void (*describe)(SDKParamRemark& remark, int id);
};
// The purchase types and who describes them. A new type needs a row here, or its remark holds only
// the general fields. Types 14 and 15 read the same tables as 1 and 7; types 6 and 9 have no table
// and tell only a fixed real type.
constexpr Remark kRemarks[] = {
    {1, &Describe<ConfPurchaseBundle>},
    {2, &DescribeGold},
    {3, &DescribeCard},
    {4, &Describe<ConfPurchaseDaily>},
    {5, &Describe<ConfVipBundle>},
    {6, [](SDKParamRemark& remark, int) { remark.purchase_real_type = "9"; }},
    {7, &Describe<ConfPurchaseFirst>},
    {9, [](SDKParamRemark& remark, int) { remark.purchase_real_type = "16"; }},
    {10, &Describe<ConfPurchaseTotal>},
    {13, &Describe<ConfPurchaseSeries>},
    {14, &Describe<ConfPurchaseBundle>},
    {15, &Describe<ConfPurchaseFirst>},
    {16, &DescribeBox},
};

}  // namespace

std::string SDKManager::BeginPurchase(const std::string& serverId, const std::string& roleId,
                                      const std::string& roleLevel, const std::string& vipLevel,
                                      const std::string& productId, const std::string& orderId,
                                      const char* cause) {
  // `productId` is a row id in text form. One that isn't a number is looked up as 0.
  auto* row = ConfigLoader::Row<ConfPurchase>(Text::Parse<int>(productId).value_or(0));
  if (!row) {
    Log::Error("there is no product ", productId, " to buy");
    return "";
  }
  // Besides reporting the step, this remembers order, row id and price for the later steps of
  // AnalyticsSendPayment. The step counts as passed, and the cause tells only which of the two
  // ways of buying was taken.
  AnalyticsSendPayment(0, row->US, productId, orderId, "turn_paymentpage", 1, cause);
  // Two ids change places here: the store's own id from the row goes out as productId, and the row
  // id that the caller gave goes out as productName.
  return JObjectEx::ToText({{"amount", JObjectEx::Number(row->US)},
                            {"productId", row->ProductId},
                            {"productName", productId},
                            {"serverId", serverId},
                            {"roleId", roleId},
                            {"roleLevel", roleLevel},
                            {"vipLevel", vipLevel},
                            {"orderInfo", orderId}});
}

void SDKManager::SDKRcharge(const std::string& serverId, const std::string& roleId,
                            const std::string& /*roleName*/, const std::string& roleLevel,
                            const std::string& vipLevel, const std::string& productId,
                            const std::string& orderId, const std::string& /*remark*/) {
  // BeginPurchase comes before the account SDK is asked, so the order is already remembered when
  // later steps report it. The role's name and the remark aren't passed on.
  auto purchase = BeginPurchase(serverId, roleId, roleLevel, vipLevel, productId, orderId, "Rcharge");
  if (auto* sdk = NuvraManager::Instance()) sdk->SdkPurchase(purchase);
}

void SDKManager::SDKRchargeBySubs(const std::string& serverId, const std::string& roleId,
                                  const std::string& /*roleName*/, const std::string& roleLevel,
                                  const std::string& vipLevel, const std::string& productId,
                                  const std::string& orderId, const std::string& /*remark*/) {
  auto purchase = BeginPurchase(serverId, roleId, roleLevel, vipLevel, productId, orderId, "RchargeBySubs");
  // Differs from SDKRcharge only here and in the cause that analytics get.
  if (auto* sdk = NuvraManager::Instance()) sdk->SdkSubscribe(purchase);
}

std::string SDKManager::GetRemarkJson(const pb::GetOrderIdResp& res) const {
  const int id = res.purchaseid();
  SDKParamRemark remark;
  remark.castle_level = std::to_string(hooks.castleLevel());
  remark.game_account_id = std::to_string(analyticsAttr().cpAccountId);
  remark.game_version = NuvraSettings::clientVersion;
  remark.purchase_id = std::to_string(id);
  remark.purchase_type = std::to_string(res.type());
  remark.order_id = res.orderid();
  // The fields above are the same for every purchase; the row for the order's type adds the
  // contents. The id is looked up in that type's own table, so the same number can mean different
  // goods under different types.
  for (const Remark& known : kRemarks) {
    if (known.type == res.type()) known.describe(remark, id);
  }
  return ToJson(remark);
}

void SDKManager::TrackPayment(const std::string& eventId, const Json& message) {
  // The publisher's message needn't name the game's order, so it is taken from the hook at the
  // moment the result arrives. The order in progress must not be cleared before this runs.
  const SdkHooks::Order order = hooks.orderInProgress();
  StartPay payment;
  payment.TalkId = order.talkId;
  payment.Oderid = order.orderId;
  payment.GiftId = order.id;
  payment.GiftType = order.type;
  Json event = payment;
  // Adds the message's fields to those of the order. Where both have a key, the message's value
  // wins.
  event.update(message);
  SDKSendGameEvent(eventId, ToJson(event));
}

void SDKManager::RecvPaySuccessMsg(const std::string& str) {
  auto message = ReadRecord<PaySuccessMessage>("RecvPaySuccessMsg", str);
  // The two platforms send different records, but both end in the same event name; only the fields
  // added to the order differ.
  if (message) TrackPayment("startCallPaySuccess", *message);
}

void SDKManager::onSDKPaySuccess(const std::string& str) {
  Log::Info("SDKPaySuccessNotifyMethod", str);
  auto message = ReadRecord<IosPaySuccessMessage>("onSDKPaySuccess", str);
  if (message) TrackPayment("startCallPaySuccess", *message);
}

void SDKManager::RecvPayFailMsg(const std::string& str) {
  Log::Info("startCallPayFail：：：", str);
  auto message = ReadRecord<PayFailMessage>("RecvPayFailMsg", str);
  if (message) TrackPayment("startCallPayFail", *message);
}

void SDKManager::onSDKPayFail(const std::string& str) {
  Log::Info("SDKPayFailNotifyMethod", str);
  auto message = ReadRecord<IosPayFailMessage>("onSDKPayFail", str);
  if (!message) return;
  // Named by hand to give the event keys of its own: the record's `msg` becomes ErrorMsg, while
  // its `errorMsg` serves only to find the store's code below.
  Json event{{"ErrorMsg", message->msg},
             {"StateCode", message->StateCode},
             {"sdkOrderId", message->sdkOrderId},
             {"cpOrderId", message->cpOrderId}};
  // "... [6] ...": the store's own code
  const std::string& error = message->errorMsg;
  const size_t code = error.find_first_of("0123456789");
  if (error.find('[') != error.npos && code != error.npos) {
    // Takes the first run of digits: in "Error [6] x" it starts at 7 and ends before 8, which
    // gives "6". If the digits reach the end of the text, the length becomes huge and substr cuts
    // it to what is left.
    event["GoogleErrorCode"] = error.substr(code, error.find_first_not_of("0123456789", code) - code);
  }
  TrackPayment("startCallPayFail", event);
}

void SDKManager::RecvRchargeMsg(const std::string& str) {
  // Passed on unread; making sense of the text is left to those who listen to the message.
  MsgDef::MSG_SDK_RCHARGE.Send(str);
}

void SDKManager::RecvGoodsInfo(const std::string& str) {
  auto info = ReadRecord<SDK2CGoodsInfo>("RecvGoodsInfo", str);
  if (!info) return;
  // From now on OnFrame no longer clears the list.
  isGetSkuDetailSuccess = true;
  // The first entry for a product stays; a repeated answer doesn't replace it.
  if (!currencyDic.contains(info->productId)) currencyDic[info->productId] = *info;
}

// The store has no answer: the tables' dollar prices stand in.
void SDKManager::RecvGoodsInfoFail() {
  for (const ConfPurchase::Item& row : ConfigLoader::Get<ConfPurchase>().dict) {
    if (currencyDic.contains(row.ProductId)) continue;
    SDK2CGoodsInfo& info = currencyDic[row.ProductId];
    info.productId = row.ProductId;
    info.price = Text::Format("US$ {0}", row.US);
    // Millionths of a dollar, 4.99 as "4990000". Rounding matters: 4.99 as a float is slightly
    // less, about 4989999.77 millionths, and cutting it off would give 4989999.
    info.price_currency_code = std::to_string(std::llround(double{row.US} * 1e6));
  }
}

void SDKManager::onSDKGetProductSuccess(const std::string& str) {
  Log::Info("onSDKGetProductSuccess", str);
  auto info = ReadRecord<IOSSDKProductInfo>("onSDKGetProductSuccess", str);
  if (!info) return;
  // This answer is kept whole in iOSSDKProductInfo and not in currencyDic, but it ends the
  // clearing of the list as well.
  isGetSkuDetailSuccess = true;
  iOSSDKProductInfo = *info;
}

void SDKManager::onSDKGetProductFail() {
  Log::Info("onSDKGetProductFail");
  RecvGoodsInfoFail();
}

// Until the store has told a price, what there is is kept for a while only.
void SDKManager::OnFrame() {
  if (isGetSkuDetailSuccess || TimeUtils::UnixTimeStamp() - countTime <= kPriceListSeconds) return;
  currencyDic.clear();
  // Starts the next period. Without it each later frame would clear the list again, however
  // freshly filled.
  countTime = TimeUtils::UnixTimeStamp();
}
