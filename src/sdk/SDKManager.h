// The game's end of the publisher's SDK: store payments and prices, analytics, reminders of events, and the
// question which game server the account plays on.
//
// The publisher's SDK calls the object "SDKManager" by name, with one text for each of the Recv and on
// methods. What goes the other way travels through the account SDK's bridge, see NuvraManager.
#pragma once

#include <functional>
#include <string>

#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"
#include "sdk/AnalyticsAttr.h"
#include "sdk/SdkHooks.h"
#include "sdk/SdkRecords.h"

namespace pb {
class GetOrderIdResp;
}

class SDKManager : public CM_Singleton<SDKManager> {
  COMPONENT(SDKManager, CM_Singleton<SDKManager>, accountType, loginState, loginGroup, SDKRcharge,
            SDKRchargeBySubs, ChangeLanguage, SDKUserProfile, SDKUserSwitch, SDKSendGameEvent,
            AnalyticsSendLoginBefore, AnalyticsSendPayment, AnalyticsSendNewuserPoint, AnalyticsSendLogin,
            SDKDelayLocalPush, SDKCancelLocalPush, SDKTrackGameEvent, GetProductInfo, SDKServerCode,
            SDKRoleLevel, SDKOpenLink, SDKReportServer, SDKCustomerServiceView, SDKPresentFAQView,
            SDKRequestGoogleSkuDetail,

            RecvLoginMsg, RecvPaySuccessMsg, RecvPayFailMsg, RecvRchargeMsg, RecvVornSDKInitSuccess,
            RecvKeshStartInit, RecvGoodsInfo, RecvGoodsInfoFail, FristBindSuccess, RecvPhoneInfo,
            onSDKPaySuccess, onSDKPayFail, onSDKGetProductSuccess, onSDKGetProductFail, onSDKSwitchSuccess,
            onSDKBindSuccess, onSDKBindFail, onSDKLogoutSuccess, onSDKLogoutFail, onVornSDKInitSuccess,
            onVornSDKInitFail)
 public:
  inline static SdkHooks hooks;

  std::string accountType = "0";     // "0": a guest, who may still bind an account
  std::string loginState = "login";  // how far the login is, for analytics
  int loginGroup = 0;                // of game servers
  SDK2CLoginInfo loginInfo;          // the publisher's account; its token logs in to the chat
  PhoneInfo phoneInfo;               // empty until the phone has told
  SDK2CBindSuccess bindSuccess;
  IOSSDKLoginInfo iOSSDKLoginInfo;
  IOSSDKProductInfo iOSSDKProductInfo;
  OrderedMap<std::string, SDK2CGoodsInfo> currencyDic;  // the store's prices by its product ids
  OrderedMap<std::string, std::string> orderDic;        // orders by talk id, so that none is paid twice

  static AnalyticsAttr& analyticsAttr() { return AnalyticsAttr::instance(); }

  // Asks the server-information service, again and again until `accept` takes a reply: at least 5 seconds lie
  // between two attempts. Whoever runs it stops it when the login begins anew.
  Routine Get(std::string url, std::function<bool(const std::string& reply)> accept);

  // The store

  // Pays an order of the game server, once or as a subscription. `productId` is the id of a ConfPurchase row.
  void SDKRcharge(const std::string& serverId, const std::string& roleId, const std::string& roleName,
                  const std::string& roleLevel, const std::string& vipLevel, const std::string& productId,
                  const std::string& orderId, const std::string& remark);
  void SDKRchargeBySubs(const std::string& serverId, const std::string& roleId, const std::string& roleName,
                        const std::string& roleLevel, const std::string& vipLevel,
                        const std::string& productId, const std::string& orderId, const std::string& remark);
  // An order's contents as a JSON text.
  std::string GetRemarkJson(const pb::GetOrderIdResp& res) const;

  // The account

  void ChangeLanguage(const std::string& LanguageId);  // "zh_CN"
  void SDKUserProfile();                               // binds an account
  void SDKUserSwitch();

  // Analytics

  // A point of the start-up that the player has passed. An unknown one throws.
  void AnalyticsSendLoginBefore(const std::string& point_id);
  // A step of a purchase. The last steps report the order of the step before them instead of their own.
  void AnalyticsSendPayment(int gold_get_amount, float pay_amount, const std::string& payment_id,
                            const std::string& order_id, const std::string& point_id, int payment_event_ok,
                            const std::string& fail_cause);
  void AnalyticsSendNewuserPoint(int point_sort, const std::string& point_id, const std::string& point_name);
  void AnalyticsSendLogin();
  // A track event, through the account SDK.
  void SDKSendGameEvent(const std::string& eventId, const std::string& param);

  // Reminders

  // A notification after so many seconds, also while the game is closed.
  void SDKDelayLocalPush(const std::string& notifyType, const std::string& notifyTitle,
                         const std::string& notifyText, int delay, int gamePushId);
  void SDKCancelLocalPush(int gamePushId);

  // What this edition doesn't offer; panels and scripts ask for it all the same

  static constexpr char TRACK_EVENT_TYPE_PAY[] = "custom_recharge_check";
  static constexpr char TRACK_EVENT_TYPE_SOCIAL[] = "custom_social";
  static constexpr char TRACK_EVENT_TYPE_BATTLE[] = "custom_battle";
  void SDKTrackGameEvent(const std::string& /*eventName*/, const std::string& /*eventKey*/,
                         const std::string& /*eventValue*/) {}
  void GetProductInfo() {}
  void SDKServerCode() {}
  void SDKRoleLevel() {}
  void SDKOpenLink(const std::string& /*url*/) {}
  void SDKReportServer(const std::string& /*serverId*/, const std::string& /*roleId*/,
                       const std::string& /*roleName*/, const std::string& /*roleLevel*/,
                       const std::string& /*roleVIPLevel*/, const std::string& /*roleDiamonds*/) {}
  static bool HasCustomerService() { return hooks.openCustomerService != nullptr; }
  void SDKCustomerServiceView() {
    if (HasCustomerService()) hooks.openCustomerService();
  }
  void SDKPresentFAQView() {}
  void SDKRequestGoogleSkuDetail() {}

 protected:
  void OnCreate() override;
  void OnFrame() override;

 private:
  void RecvLoginMsg(const std::string& str);
  void RecvPaySuccessMsg(const std::string& str);
  void RecvPayFailMsg(const std::string& str);
  void RecvRchargeMsg(const std::string& str);
  void RecvVornSDKInitSuccess();
  void RecvKeshStartInit();
  void RecvGoodsInfo(const std::string& str);
  void RecvGoodsInfoFail();
  void FristBindSuccess(const std::string& str);
  void RecvPhoneInfo(const std::string& str);
  void onSDKPaySuccess(const std::string& str);
  void onSDKPayFail(const std::string& str);
  void onSDKGetProductSuccess(const std::string& str);
  void onSDKGetProductFail();
  void onSDKSwitchSuccess(const std::string& str);
  void onSDKBindSuccess(const std::string& str);
  void onSDKBindFail(const std::string& str);
  void onSDKLogoutSuccess(const std::string& str);
  void onSDKLogoutFail(const std::string& str);
  void onVornSDKInitSuccess();
  void onVornSDKInitFail();

  // What the account SDK shall buy, as its JSON text. Empty when there is no such product.
  std::string BeginPurchase(const std::string& serverId, const std::string& roleId,
                            const std::string& roleLevel, const std::string& vipLevel,
                            const std::string& productId, const std::string& orderId, const char* cause);
  void ChangeRole();
  void TrackLoginState(const std::string& eventId);
  void TrackPayment(const std::string& eventId, const Json& message);
  void ActivityNotification(const Message& message);
  void UpdateActivity(const Message& message);

  bool isGetSkuDetailSuccess = false;  // the store has told a price
  int countTime = 0;                   // since when the current list of prices is kept
  bool isFristUpdateActivity = true;   // reminders are set once a run

  // The order that the last steps of a purchase report
  std::string beforeOrderId, beforePayment_id;
  float beforePay_amount = 0;
};
