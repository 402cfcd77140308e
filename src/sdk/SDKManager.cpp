/*
 * Takes in what the publisher's SDK reports of login, binding and start-up and turns it into kept
 * records, track events or a new login, while the game's own requests go out through NuvraManager.
 * OnCreate ties in the socket client, whose hooks write loginState and pass start-up points; login
 * events and failed server queries quote that state. A login goes on through hooks.loggedIn or,
 * outside the login scene, through ChangeRole. When the list of events arrives, their reminders
 * are worked out from hooks.calendar and given to SDKDelayLocalPush as delays.
 */
#include "sdk/SDKManager.h"

#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/device/Device.h"
#include "engine/network/Http.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "net/GameSocketClient.h"
#include "proto/LoginMsg.pb.h"
#include "sdk/nuvra/NuvraManager.h"

REGISTER_COMPONENT(SDKManager)
SCRIPT_CLASS(SDKManager, instance)

namespace {

constexpr double kServerInfoInterval = 5;  // seconds

}  // namespace

void SDKManager::OnCreate() {
  CM_Singleton::OnCreate();
  countTime = TimeUtils::UnixTimeStamp();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &SDKManager::ActivityNotification);
  Listen(MsgDef::MSG_LOAD_ACTIVITYLIST, &SDKManager::UpdateActivity);
  // The lambdas capture nothing and ask for instance() at each call. The text behind the pointer
  // is copied into loginState, so the socket client needn't keep it.
  GameSocketClient::hooks.setLoginState = [](const char* state) { instance().loginState = state; };
  GameSocketClient::hooks.passPoint = [](const char* point) { instance().AnalyticsSendLoginBefore(point); };
}

void SDKManager::RecvLoginMsg(const std::string& str) {
  auto info = ReadRecord<SDK2CLoginInfo>("RecvLoginMsg", str);
  if (!info) return;
  // Kept even when the status isn't "1", so a filled loginInfo alone doesn't prove a login.
  loginInfo = *info;
  if (loginInfo.statusCode != "1") return;
  // Here the account changes during play: the connection counts as a first one again before
  // ChangeRole logs in anew. This way neither sends KeshsdkLoginSuccess nor calls hooks.loggedIn.
  if (Scenes::Current() != "Login") {
    GameSocketClient::GameSocketConnectForPT = GameSocketClient::FirstConnect;
    return ChangeRole();
  }
  TrackLoginState("KeshsdkLoginSuccess");
  Log::Info("KeshSDK登录成功");
  hooks.loggedIn();
}

void SDKManager::onSDKSwitchSuccess(const std::string& str) {
  auto info = ReadRecord<IOSSDKLoginInfo>("onSDKSwitchSuccess", str);
  if (!info) return;
  Log::Info("onSDKSwitchSuccess");
  iOSSDKLoginInfo = *info;
  ChangeRole();
}

void SDKManager::ChangeRole() {
  LocalDataManager::SetCurInt("AccountID", 0);
  // Set before ReLogin, because the socket client may report newer states through its hook during
  // that call, and they must not be overwritten.
  loginState = "ChangeRole";
  GameSocketClient::instance().ReLogin("ChangeRole");
}

void SDKManager::FristBindSuccess(const std::string& str) {
  if (auto info = ReadRecord<SDK2CBindSuccess>("FristBindSuccess", str)) bindSuccess = *info;
}

void SDKManager::onSDKBindSuccess(const std::string& str) {
  Log::Info("onSDKBindSuccess");
  if (auto info = ReadRecord<IOSSDKLoginInfo>("onSDKBindSuccess", str)) iOSSDKLoginInfo = *info;
}

void SDKManager::onSDKBindFail(const std::string& str) {
  Log::Info("onSDKBindFail", str);
}

void SDKManager::onSDKLogoutSuccess(const std::string& str) {
  Log::Info("onSDKLogoutSuccess", str);
}

void SDKManager::onSDKLogoutFail(const std::string& str) {
  Log::Info("onSDKLogoutFail", str);
}

void SDKManager::SDKUserProfile() {
  // Without a bridge Instance() is null and the request is dropped in silence.
  if (auto* sdk = NuvraManager::Instance()) sdk->SdkBindClassic();
}

void SDKManager::SDKUserSwitch() {
  if (auto* sdk = NuvraManager::Instance()) sdk->SdkSwitch();
}

void SDKManager::ChangeLanguage(const std::string& LanguageId) {
  if (auto* sdk = NuvraManager::Instance()) sdk->ClientResetLocale(LanguageId);
}

void SDKManager::RecvVornSDKInitSuccess() {
  TrackLoginState("VornSdkInitSuccess");
  Log::Info("VornSDK初始化完成");
}

void SDKManager::onVornSDKInitSuccess() {
  RecvVornSDKInitSuccess();
  Log::Info("IOS_VornSDK初始化完成");
}

void SDKManager::onVornSDKInitFail() {
  Log::Error("VornSDK初始化失败");
}

void SDKManager::RecvKeshStartInit() {
  TrackLoginState("KeshsdkInitStart");
  Log::Info("KeshSDK初始化开始");
}

void SDKManager::RecvPhoneInfo(const std::string& str) {
  Log::Info("手机信息：", str);
  if (auto info = ReadRecord<PhoneInfo>("RecvPhoneInfo", str)) phoneInfo = *info;
}

// The url and the function are taken by value because the coroutine outlives the call that starts
// it. An empty url ends it at once, and `accept` is never asked.
Routine SDKManager::Get(std::string url, std::function<bool(const std::string& reply)> accept) {
  while (!url.empty()) {
    Log::Info("ServerListUrl:", url);
    AnalyticsSendLoginBefore("get_server_info_start");
    // Counted from the start of the attempt: one that fails after 2 seconds waits 3 more, one that
    // fails after 7 is followed by the next without a pause.
    const double next = Time::UnscaledNow() + kServerInfoInterval;
    HttpRequest request = HttpRequest::Get(url);
    while (!request.IsDone()) co_await NextFrame();
    if (request.IsSuccess() && accept(request.Body())) {
      TrackLoginState("serverListSuccess");
      Log::Info("serverList请求成功打点");
      co_return;
    }
    // A successful request that gets here was turned down by `accept`, which is asked only after a
    // success.
    const std::string error = request.IsSuccess() ? "the reply can't be read" : request.Error();
    Log::Warning("错误", error);
    SDKSendGameEvent("serverListFail", ToJson(GameserverConnectFailEvent1{error, loginState}));
    while (Time::UnscaledNow() < next) co_await NextFrame();
    Log::Info("serverList000请求失败打点", TimeUtils::GetCurrentTimeSec());
  }
}

void SDKManager::ActivityNotification(const Message& message) {
  auto* reply = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!reply || !reply->activitydatainfo().has_allactinfos() || Device::IsDevelopmentBuild()) return;
  hooks.seedEvents(reply->activitydatainfo().allactinfos());
}

void SDKManager::UpdateActivity(const Message&) {
  if (Device::IsDevelopmentBuild() || !isFristUpdateActivity) return;
  isFristUpdateActivity = false;
  const std::vector<int> leads = Parameters::Ints("EventPushTime");
  if (leads.size() < 2) return Log::Error("EventPushTime names no two times, so no event is announced");

  const int now = TimeUtils::GetCurrentTimeSec();
  for (const SdkHooks::Event& event : hooks.calendar()) {
    // The two reminders of an event need numbers of their own, or the second would replace the first.
    const int startId = event.id, endId = -event.id;
    // Both go first, whatever is set below: an event that was moved or is over may get no new
    // reminder, and its old one would still fire.
    SDKCancelLocalPush(startId);
    SDKCancelLocalPush(endId);
    auto remind = [&](const char* text, int delay, int id) {
      auto fill = [&](const std::string& key) { return Text::Format(Language::GetLang(key), event.name); };
      SDKDelayLocalPush("", fill(Concat(text, "_title")), fill(text), delay, id);
    };
    // With leads of 600 and 300, now 1000 and an event from 2000 to 5000, the delays are 400 and
    // 3700: the reminders come at 1400 and 4700.
    const int untilStart = event.startTime - now - leads[0], untilEnd = event.endTime - now - leads[1];
    if (now < event.startTime) {
      if (untilStart <= 0) continue;
      remind("fb_push_act_start", untilStart, startId);
    }
    if (now != event.startTime && untilEnd > 0) remind("fb_push_act_end", untilEnd, endId);
  }
}

void SDKManager::SDKDelayLocalPush(const std::string& /*notifyType*/, const std::string& notifyTitle,
                                   const std::string& notifyText, int delay, int gamePushId) {
  auto* sdk = NuvraManager::Instance();
  // Widened before the addition, so that a long delay can't overflow an int.
  const int64_t fireTime = int64_t{TimeUtils::UnixTimeStamp()} + delay;
  if (sdk) sdk->SendNotification(gamePushId, notifyTitle, notifyText, fireTime);
}

void SDKManager::SDKCancelLocalPush(int gamePushId) {
  if (auto* sdk = NuvraManager::Instance()) sdk->RemoveNotification(gamePushId);
}
