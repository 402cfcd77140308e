#include "sdk/nuvra/NuvraManager.h"

#include "core/time/TimeUtils.h"
#include "engine/device/Device.h"
#include "engine/device/PhoneChannel.h"
#include "engine/device/Reports.h"
#include "engine/input/Input.h"
#include "engine/values/Log.h"
#include "sdk/nuvra/ChannelRecords.h"
#include "sdk/nuvra/JObjectEx.h"
#include "sdk/nuvra/NuvraHelper.h"
#include "sdk/nuvra/NuvraSettings.h"

REGISTER_COMPONENT(NuvraManager)

namespace {

constexpr char kActivity[] = "currentActivity";  // the phone's screen that the game runs in

VornPlayer& Player() {
  return NuvraHelper::GetInstance().GetCurrentPlayer();
}

// Names and values in turn: "NuvraManager -> OnSdkBindCallback():state = 0".
void Trace(std::string_view) {}
template<class Value, class... Rest>
void Trace(std::string_view method, std::string_view name, const Value& value, const Rest&... rest) {
  Log::Info("NuvraManager -> ", method, "():", name, " = ", value);
  Trace(method, rest...);
}

}  // namespace

void NuvraManager::OnCreate() {
  _instance = this;
  Trace("OnCreate", "SDK_VERSION", SDK_VERSION);
  NuvraHelper::GetInstance().SetManager(*this);
}

void NuvraManager::OnFrame() {
  if (Device::ThisPlatform() == Device::Platform::Android && Input::WasPressed(Key::Back)) OnBackPressed();
}

void NuvraManager::OnBackPressed() {
  PhoneChannel::Send(kActivity, "onBackPressed");
}

void NuvraManager::OnHandleNativeMessage(const std::string& data) {
  NuvraHelper::GetInstance().HandleNativeMessage(data);
}

void NuvraManager::SendAction(int action, const Json& keys) {
  Json message{{"action", action}};
  message.update(keys);
  PhoneChannel::Send(kActivity, "onHandleGameMessage", JObjectEx::ToText(message));
}

void NuvraManager::ClientRequestProfile() {
  NuvraHelper::GetInstance().RequestVornClientProfile();
}

void NuvraManager::ClientPayBuildChannel() {
  NuvraHelper::GetInstance().RequestVornClientPayBuildChannel();
}

void NuvraManager::SdkLoginClassic(int loginMode) {
  SendAction(1001, {{"loginType", "classic"}, {"loginMode", loginMode}, {"accountType", ""}});
}

void NuvraManager::SdkLoginLightly(const std::string& accountType) {
  SendAction(1001, {{"loginType", "lightly"}, {"loginMode", ""}, {"accountType", accountType}});
}

void NuvraManager::SdkLogout() {
  SendAction(1002);
}

void NuvraManager::SdkUserCenter() {
  SendAction(1003);
}

void NuvraManager::SdkSwitch() {
  SendAction(1004);
}

void NuvraManager::SdkFloateEnable(bool isEnable) {
  SendAction(1005, {{"isEnable", isEnable}});
}

void NuvraManager::SdkBindClassic() {
  SendAction(1008, {{"bindType", "classic"}, {"accountType", ""}});
}

void NuvraManager::SdkBindLightly(const std::string& accountType) {
  SendAction(1008, {{"bindType", "lightly"}, {"accountType", accountType}});
}

void NuvraManager::SdkGetExtra() {
  SendAction(1009);
}

void NuvraManager::SdkTrackEventCustom(const std::string& trackEvent, const std::string& trackData) {
  std::string data = trackData;
  if (trackEvent == "CHANNEL_UPDATE_ROLE_DATA") makeChannelTrackData(data);
  SendAction(1011, {{"trackEvent", trackEvent}, {"trackData", data}});
}

void NuvraManager::makeChannelTrackData(std::string& trackData) const {
  auto role = JObjectEx::Parse(trackData);
  if (!role || role->empty()) return;
  std::string own = ChannelRecords::TrackData(NuvraSettings::sdkType, *role);
  if (!own.empty()) trackData = own;
}

void NuvraManager::SdkShowAd(const std::string& adType, const std::string& adData) {
  SendAction(1012, {{"adType", adType}, {"adData", adData}});
}

void NuvraManager::SdkCheckRealname() {
  if (NuvraSettings::serverType != NuvraConsts::ServerType::CN) return;
  Trace("SdkCheckRealname", "uid", Player().uid);
  if (NuvraSettings::sdkType != NuvraConsts::SdkType::XiaoMi) {
    return SendAction(1013, {{"channelUid", Player().uid}});
  }
  // This store told the player's age at the login.
  const std::string& adult = Player().adult;
  const bool isAdult = adult == "406" || adult == "407";
  const bool isAuth = isAdult || adult == "408";
  const Json answer{{"isAuth", isAuth ? "true" : "false"}, {"isAdult", isAdult ? "true" : "false"}};
  OnSdkCheckRealnameCallback(State::SUCCESS, JObjectEx::ToText(answer));
}

void NuvraManager::SdkAuthRealname() {
  if (NuvraSettings::serverType != NuvraConsts::ServerType::CN) return;
  SendAction(1014, {{"channelUid", Player().uid}});
}

void NuvraManager::ClientResetLocale(const std::string& locale) {
  SendAction(2001, {{"locale", locale}});
}

bool NuvraManager::IsHavePlayerRecord() const {
  return !Player().uid.empty() && !Player().token.empty();
}

bool NuvraManager::IsNewPlayerSignIn() const {
  return Player().isNew == "0";
}

void NuvraManager::SdkPurchase(const std::string& purchaseData) {
  if (!purchaseData.empty()) StartPurchase(JObjectEx::Parse(purchaseData).value_or(Json()));
}

void NuvraManager::SdkSubscribe(const std::string& purchaseData) {
  if (purchaseData.empty()) return;
  Json purchase = JObjectEx::Parse(purchaseData).value_or(Json());
  if (purchase.is_object()) purchase["isSubscription"] = true;
  StartPurchase(std::move(purchase));
}

void NuvraManager::StartPurchase(Json purchase) {
  auto roleLevel = Text::Parse<int>(JObjectEx::OptString(purchase, "roleLevel", "1"));
  auto vipLevel = Text::Parse<int>(JObjectEx::OptString(purchase, "vipLevel", "0"));
  if (!purchase.is_object() || !roleLevel || !vipLevel) {
    return Log::Error("a purchase was given up: what it should buy can't be read");
  }
  NuvraHelper& helper = NuvraHelper::GetInstance();
  VornPlayer& player = Player();
  player.productCost = JObjectEx::OptString(purchase, "amount", "0");
  player.productId = JObjectEx::OptString(purchase, "productId", "0");
  player.productName = JObjectEx::OptString(purchase, "productName", "game_coin");
  player.serverId = JObjectEx::OptString(purchase, "serverId", "0");
  player.roleId = JObjectEx::OptString(purchase, "roleId", "0");
  player.roleLevel = *roleLevel;
  player.vipLevel = *vipLevel;
  player.purchaseOrder = JObjectEx::OptString(purchase, "orderInfo");
  player.isSubscription =
      JObjectEx::OptBool(purchase, "isSubscription", helper.IsSubscriptionProduct(player.productId));
  purchase["channelUid"] = player.uid;
  player.purchaseExtra = ChannelRecords::PurchaseExtra(NuvraSettings::sdkType, purchase);
  Trace("SdkPurchase", "productId", player.productId, "amount", player.productCost, "orderInfo",
        player.purchaseOrder);

  if (NuvraSettings::sdkType == NuvraConsts::SdkType::VORN) {
    DoSdkPurchase();
  } else {
    helper.RequestVornClientPayTrade(player.purchaseOrder);
  }
}

void NuvraManager::DoSdkPurchase() {
  const VornPurchase& purchase = Player();
  SendAction(1006, {{"amount", purchase.productCost},
                    {"productId", purchase.productId},
                    {"productName", purchase.productName},
                    {"orderInfo", purchase.purchaseOrder},
                    {"serverId", purchase.serverId},
                    {"roleId", purchase.roleId},
                    {"roleLevel", purchase.roleLevel},
                    {"vipLevel", purchase.vipLevel},
                    {"isSubscription", purchase.isSubscription},
                    {"extra", purchase.purchaseExtra}});
}

void NuvraManager::SendNotification(int notificationId, const std::string& mainTitle, const std::string& text,
                                    int64_t fireTime) {
  LocalNotification notification{notificationId, mainTitle, "", text, fireTime};
  notification.smallIcon = "icon_notification_default_small";
  notification.largeIcon = "icon_notification_default_large";
  notification.channel = {"default_id", "default_name", "default_description", 4};
  Device::Notify(notification);
}

void NuvraManager::RemoveNotification(int notificationId) {
  Device::RemoveNotification(notificationId);
}

void NuvraManager::TestSendNotification() {
  SendNotification(123456, "推送主标题", "推送内容", TimeUtils::UnixTimeStamp() + 5);
}

void NuvraManager::TestCrashReportException() {
  throw std::logic_error("TestCrashReportException");
}

void NuvraManager::OnSdkInitCallback(State state, const std::string& message) {
  Trace("OnSdkInitCallback", "state", state);
  NuvraHelper::GetInstance().HandleSdkInitCallback(state, message);
  Trace("OnSdkInitCallback", "crashReportEnable", NuvraSettings::crashReportEnable, "crashReportDebug",
        NuvraSettings::crashReportDebug);
  if (NuvraSettings::crashReportEnable) CrashReports::Current().Start(NuvraSettings::crashReportDebug);
}

void NuvraManager::OnClientInitCallback(State state, const std::string& message) {
  Trace("OnClientInitCallback", "state", state, "message", message);
}

void NuvraManager::OnClientLoginServerCallback(State state, int code, const std::string& message,
                                               const std::string& /*data*/) {
  Trace("OnClientLoginServerCallback", "state", state, "code", code, "message", message);
  if (state == State::SUCCESS && code == 0) SdkCheckRealname();
}

void NuvraManager::OnClientPayBuildChannelCallback(State state, const std::vector<VornPurchaseProduct>&,
                                                   const std::vector<VornPurchaseProduct>&,
                                                   const std::vector<VornPurchaseProduct>&) {
  Trace("OnClientPayBuildChannelCallback", "state", state);
}

void NuvraManager::OnClientPayTradeCallback(State state, const std::string& data) {
  Trace("OnClientPayTradeCallback", "state", state, "data", data);
  if (state == State::ERROR) return OnSdkPurchaseCallback(State::ERROR, "Trade Error From Nuvra");
  if (state != State::SUCCESS) return;
  Player().purchaseOrder = data;
  DoSdkPurchase();
}

void NuvraManager::OnClientResetLocaleCallback(State state, const std::string& message) {
  Trace("OnClientResetLocaleCallback", "state", state, "message", message);
}

void NuvraManager::OnSdkLoginCallback(State state, const std::string& token, const std::string& uid,
                                      const std::string& accountType, const std::string& nickname,
                                      const std::string& message) {
  NuvraHelper::GetInstance().HandleSdkLoginCallback(state, token, uid, accountType, nickname, message);
}

void NuvraManager::OnSdkLogoutCallback(State state) {
  Trace("OnSdkLogoutCallback", "state", state);
}

void NuvraManager::OnSdkUserCenterCallback(State state) {
  Trace("OnSdkUserCenterCallback", "state", state);
}

void NuvraManager::OnSdkSwitchCallback(State state) {
  Trace("OnSdkSwitchCallback", "state", state);
}

void NuvraManager::OnSdkFloateEnableCallback(State state, bool isShow) {
  Trace("OnSdkFloateEnableCallback", "state", state, "isShow", isShow);
}

void NuvraManager::OnSdkPurchaseCallback(State state, const std::string& message) {
  Trace("OnSdkPurchaseCallback", "state", state, "message", message);
}

void NuvraManager::OnSdkCustomerServiceCallback(State state) {
  Trace("OnSdkCustomerServiceCallback", "state", state);
}

void NuvraManager::OnSdkBindCallback(State state, const std::string& accountType,
                                     const std::string& nickname) {
  Trace("OnSdkBindCallback", "state", state, "accountType", accountType, "nickname", nickname);
}

// The extra data holds the push token.
void NuvraManager::OnSdkGetExtraCallback(State state, const std::string& /*extra*/) {
  Trace("OnSdkGetExtraCallback", "state", state);
}

void NuvraManager::OnSdkShowAdCallback(State state, const std::string& message) {
  Trace("OnSdkShowAdCallback", "state", state, "message", message);
}

void NuvraManager::OnSdkCheckRealnameCallback(State state, const std::string& message) {
  Trace("OnSdkCheckRealnameCallback", "state", state, "message", message);
  const Json answer = JObjectEx::Parse(message).value_or(Json());
  if (state == State::SUCCESS && !JObjectEx::OptBool(answer, "isAdult", false)) SdkAuthRealname();
}

void NuvraManager::OnSdkAuthRealnameCallback(State state, const std::string& message) {
  Trace("OnSdkAuthRealnameCallback", "state", state, "message", message);
}

void NuvraManager::OnSdkReturnToLoginCallback(State state, const std::string& message) {
  Trace("OnSdkReturnToLoginCallback", "state", state, "message", message);
}
