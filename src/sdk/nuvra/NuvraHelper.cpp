#include "sdk/nuvra/NuvraHelper.h"

#include "engine/device/Device.h"
#include "engine/network/Http.h"
#include "engine/values/Log.h"
#include "sdk/nuvra/JObjectEx.h"
#include "sdk/nuvra/NuvraFormatUtils.h"
#include "sdk/nuvra/NuvraManager.h"
#include "sdk/nuvra/NuvraNative.h"
#include "sdk/nuvra/NuvraNetUtils.h"
#include "sdk/nuvra/NuvraSettings.h"

namespace {

using State = NuvraConsts::State;
using Request = NuvraConsts::Request;
using Settings = NuvraSettings;

std::string TextOf(const Json& message, const char* key) {
  return JObjectEx::OptString(message, key);
}

struct NativeMessage {
  int action;
  void (*call)(NuvraManager& manager, State state, const Json& message);
};
constexpr NativeMessage kNativeMessages[] = {
    {1000, [](auto& m, State state, auto& json) { m.OnSdkInitCallback(state, TextOf(json, "message")); }},
    {1001,
     [](auto& m, State state, auto& json) {
       m.OnSdkLoginCallback(state, TextOf(json, "token"), TextOf(json, "uid"), TextOf(json, "accountType"),
                            TextOf(json, "nickName"), TextOf(json, "message"));
     }},
    {1002, [](auto& m, State state, auto&) { m.OnSdkLogoutCallback(state); }},
    {1003, [](auto& m, State state, auto&) { m.OnSdkUserCenterCallback(state); }},
    {1004, [](auto& m, State state, auto&) { m.OnSdkSwitchCallback(state); }},
    {1005, [](auto& m, State state,
              auto& json) { m.OnSdkFloateEnableCallback(state, JObjectEx::OptBool(json, "isShow", true)); }},
    {1006, [](auto& m, State state, auto& json) { m.OnSdkPurchaseCallback(state, TextOf(json, "message")); }},
    {1007, [](auto& m, State state, auto&) { m.OnSdkCustomerServiceCallback(state); }},
    {1008,
     [](auto& m, State state, auto& json) {
       m.OnSdkBindCallback(state, TextOf(json, "accountType"), TextOf(json, "nickName"));
     }},
    {1009, [](auto& m, State state, auto& json) { m.OnSdkGetExtraCallback(state, TextOf(json, "extra")); }},
    {1012, [](auto& m, State state, auto& json) { m.OnSdkShowAdCallback(state, TextOf(json, "message")); }},
    {1013,
     [](auto& m, State state, auto& json) { m.OnSdkCheckRealnameCallback(state, TextOf(json, "message")); }},
    {1014,
     [](auto& m, State state, auto& json) { m.OnSdkAuthRealnameCallback(state, TextOf(json, "message")); }},
    {1015,
     [](auto& m, State state, auto& json) { m.OnSdkReturnToLoginCallback(state, TextOf(json, "message")); }},
    {2001,
     [](auto& m, State state, auto& json) { m.OnClientResetLocaleCallback(state, TextOf(json, "message")); }},
    {9000,
     [](auto&, State, auto& json) {
       Settings::passportUrl = JObjectEx::OptString(json, "passportUrl", Settings::passportUrl);
     }},
};

template<class T>
struct Setting {
  const char* key;
  T* value;
};
constexpr Setting<std::string> kInitTexts[] = {
    {"vornAppId", &Settings::vornAppId},
    {"channelAppId", &Settings::channelAppId},
    {"package", &Settings::package},
    {"clientVersion", &Settings::clientVersion},
    {"sdkVersion", &Settings::sdkVersion},
    {"mac", &Settings::mac},
    {"udid", &Settings::udid},
    {"device", &Settings::device},
    {"brand", &Settings::brand},
    {"chip", &Settings::chip},
    {"platform", &Settings::platform},
    {"platformVersion", &Settings::platformVersion},
    {"adid", &Settings::adid},
};
constexpr Setting<std::string> kProfileTexts[] = {
    {"checkurl", &Settings::checkUrl},
    {"updateurl", &Settings::updateUrl},
    {"notifyurl", &Settings::notifyUrl},
    {"passporturl", &Settings::passportUrl},
    {"downloadurl", &Settings::downloadUrl},
    {"appGame", &Settings::game},
    {"appChannel", &Settings::channel},
    {"downloadDesc", &Settings::downloadDesc},
    {"notice", &Settings::notice},
    {"dataFormat", &Settings::dataFormat},
    {"clientVersionStatus", &Settings::clientVersionStatus},
    {"shareTip", &Settings::shareTip},
    {"loginURI", &Settings::loginUri},
    {"tradeURI", &Settings::tradeUri},
    {"priceURI", &Settings::priceUri},
    {"policyURI", &Settings::policyUri},
    {"agreementURI", &Settings::agreementUri},
    {"portalURL", &Settings::portalUrl},
    {"vendorType", &Settings::vendorType},
};
constexpr Setting<bool> kProfileFlags[] = {
    {"isNeedDownload", &Settings::isNeedDownload},
    {"helperForce", &Settings::helperForce},
    {"directDown", &Settings::directDown},
    {"maintain", &Settings::maintain},
};

// Only a whole profile is taken over.
bool TakeProfile(const Json& profile) {
  auto isThere = [&](auto& setting) { return profile.contains(setting.key); };
  auto isFlag = [&](auto& flag) {
    return JObjectEx::OptBool(profile, flag.key, false) == JObjectEx::OptBool(profile, flag.key, true);
  };
  if (!std::ranges::all_of(kProfileTexts, isThere) || !std::ranges::all_of(kProfileFlags, isFlag))
    return false;
  for (auto& [key, value] : kProfileTexts) *value = TextOf(profile, key);
  for (auto& [key, value] : kProfileFlags) *value = JObjectEx::OptBool(profile, key, false);
  return true;
}

// A member that is an object or list, or a text that holds one.
Json Inner(const Json& object, const char* key) {
  return Json::parse(TextOf(object, key), nullptr, false);
}

std::vector<VornPurchaseProduct> ProductsOf(const Json& reply, const char* key, bool isSubscription) {
  std::vector<VornPurchaseProduct> products;
  const Json list = Inner(reply, key);
  if (!list.is_array()) return products;
  for (const Json& product : list) products.push_back(VornPurchaseProduct::Of(product, isSubscription));
  return products;
}

}  // namespace

NuvraHelper& NuvraHelper::GetInstance() {
  static NuvraHelper instance;
  return instance;
}

void NuvraHelper::SetManager(NuvraManager& value) {
  manager = &value;
}

void NuvraHelper::HandleNativeMessage(const std::string& data) {
  auto message = JObjectEx::Parse(data);
  const int action = message ? JObjectEx::OptInt(*message, "action", 0) : 0;
  if (action == 0) return Log::Error("the phone sent a message that can't be read");
  const auto state = static_cast<State>(JObjectEx::OptInt(*message, "state", static_cast<int>(State::ERROR)));
  // The rest of a message may hold tickets.
  Log::Info("NuvraHelper -> HandleNativeMessage():action = ", action, ", state = ", state);
  if (action == 1001 && state == State::SUCCESS) loginData = *message;
  for (const NativeMessage& native : kNativeMessages) {
    if (native.action == action && manager) native.call(*manager, state, *message);
  }
}

void NuvraHelper::HandleSdkInitCallback(State state, const std::string& data) {
  if (state != State::SUCCESS) return;
  if (!isReady && !InitOnMobilePlatform(data)) {
    return Log::Error("the phone's settings can't be read");
  }
  RequestVornClientProfile();
}

bool NuvraHelper::InitOnMobilePlatform(const std::string& data) {
  auto settings = JObjectEx::Parse(data);
  if (!settings) return false;
  Log::Info("NuvraHelper -> InitOnMobilePlatform():data = ", data);
  for (auto& [key, value] : kInitTexts) *value = TextOf(*settings, key);
  Settings::serverType = static_cast<NuvraConsts::ServerType>(JObjectEx::OptInt(*settings, "serverType", 0));
  Settings::sdkType = static_cast<NuvraConsts::SdkType>(JObjectEx::OptInt(*settings, "sdkType", 0));
  Settings::platformIsRoot = JObjectEx::OptBool(*settings, "platformIsRoot", false);
  Settings::wifi = Device::Reachability() == Device::Network::Local;
  Settings::locale = NuvraFormatUtils::GetGameLocale(JObjectEx::OptString(*settings, "locale", "en_US"));
  Settings::androidVersionCode = JObjectEx::OptInt(*settings, "versionCode", 1);
  Settings::androidVersionName = JObjectEx::OptString(*settings, "versionName", "1.00.00");
  Settings::crashReportEnable = JObjectEx::OptBool(*settings, "crashReportEnable", false);
  Settings::crashReportDebug = JObjectEx::OptBool(*settings, "crashReportDebug", false);
  return isReady = true;
}

void NuvraHelper::HandleSdkLoginCallback(State state, const std::string& token, const std::string& uid,
                                         const std::string& accountType, const std::string& nickname,
                                         const std::string& message) {
  Log::Info("NuvraHelper -> HandleSdkLoginCallback():state = ", state, ", uid = ", uid,
            ", accountType = ", accountType, ", nickname = ", nickname, ", message = ", message);
  if (state != State::SUCCESS) return;
  mVornPlayer = {};
  mVornPlayer.token = token;
  mVornPlayer.uid = uid;
  mVornPlayer.type = accountType;
  mVornPlayer.nickname = nickname;
  RequestVornClientLoginServer();
}

bool NuvraHelper::IsSubscriptionProduct(const std::string& productId) const {
  return !productId.empty() && std::ranges::any_of(subscriptionProductList, [&](auto& product) {
    return product.priceCode == productId;
  });
}

void NuvraHelper::RequestVornClientProfile() {
  Send(Request::CLIENT_REQUEST_POLICY, NuvraNetUtils::GetVornClientProfileUrl());
}

void NuvraHelper::RequestVornClientLoginServer() {
  Send(Request::CLIENT_LOGIN_SERVER, NuvraNetUtils::GetVornClientLoginServerUrl(mVornPlayer, loginData));
}

void NuvraHelper::RequestVornClientPayBuildChannel() {
  Send(Request::CLIENT_PAY_BUILD_CHANNEL, NuvraNetUtils::GetVornClientPayBuildChannelUrl(mVornPlayer));
}

void NuvraHelper::RequestVornClientPayTrade(const std::string& cpOrder) {
  Send(Request::CLIENT_PAY_TRADE, NuvraNetUtils::GetVornClientPayTradeUrl(mVornPlayer, cpOrder));
}

void NuvraHelper::RequestVornAccountLogin() {
  auto password = NuvraNative::MyDesEncrypt(tempPassword);
  if (!password) return;
  Send(Request::SDK_AUTH_VORN, NuvraNetUtils::GetVornAccountLoginUrl(tempUserAccount, *password));
}

void NuvraHelper::Send(Request request, const std::string& url) {
  if (!isReady || !manager) return;
  // The query holds the ticket.
  Log::Info("NuvraHelper -> Send():request = ", request, ", url = ", url.substr(0, url.find('?')));
  manager->StartRoutine(HttpGet(request, url, mVornPlayer));
}

Routine NuvraHelper::HttpGet(Request request, std::string url, VornPurchase purchase) {
  HttpRequest http = HttpRequest::Get(url);
  while (!http.IsDone()) co_await NextFrame();
  if (!http.IsSuccess()) Log::Error("account service, request ", request, ": ", http.Error());
  // The order belongs to the purchase that asked for it, though another may have begun since.
  if (request == Request::CLIENT_PAY_TRADE) static_cast<VornPurchase&>(mVornPlayer) = purchase;
  HandlePlatformResult(request, http.IsNetworkError() ? 0 : http.Status(), http.Body());
}

void NuvraHelper::HandlePlatformResult(Request request, int status, const std::string& result) {
  if (!manager) return;
  if (status != 200) return OnFailure(request, status);
  switch (request) {
    case Request::SDK_REQUEST_POLICY:
    case Request::CLIENT_REQUEST_POLICY:
      return OnProfile(request, result);
    case Request::CLIENT_LOGIN_SERVER:
      return OnLoginServer(result);
    case Request::CLIENT_PAY_BUILD_CHANNEL:
      return OnPriceList(result);
    case Request::CLIENT_PAY_TRADE:
      // The whole body is the order.
      return manager->OnClientPayTradeCallback(result.empty() ? State::ERROR : State::SUCCESS, result);
    case Request::SDK_REGISTER_MAIL:
      return RequestVornAccountLogin();
    case Request::SDK_AUTH_VORN:
    case Request::SDK_AUTH_GUEST:
    case Request::SDK_AUTH_STEAM:
      return OnAccountLogin(request, result);
    default:
      return;
  }
}

void NuvraHelper::OnFailure(Request request, int status) {
  switch (request) {
    case Request::SDK_REQUEST_POLICY:
      return manager->OnSdkInitCallback(State::ERROR, "");
    case Request::CLIENT_REQUEST_POLICY:
      return manager->OnClientInitCallback(State::ERROR, "");
    case Request::CLIENT_LOGIN_SERVER:
      return manager->OnClientLoginServerCallback(State::ERROR, status, "", "");
    case Request::CLIENT_PAY_BUILD_CHANNEL:
      return manager->OnClientPayBuildChannelCallback(State::ERROR, {}, {}, {});
    case Request::CLIENT_PAY_TRADE:
      return manager->OnClientPayTradeCallback(State::ERROR, "");
    case Request::SDK_AUTH_VORN:
    case Request::SDK_AUTH_GUEST:
    case Request::SDK_AUTH_STEAM:
      return manager->OnSdkLoginCallback(State::ERROR, "", "", "", "", "");
    default:
      return;
  }
}

void NuvraHelper::OnProfile(Request request, const std::string& result) {
  auto profile = JObjectEx::Parse(result);
  const bool isWhole = profile && TakeProfile(*profile);
  if (isWhole) {
    Log::Info("NuvraHelper -> OnProfile():profile = ", result);
  } else {
    Log::Error("the account service sent a profile that can't be read");
  }
  const State state = isWhole && !Settings::passportUrl.empty() ? State::SUCCESS : State::ERROR;
  if (request == Request::CLIENT_REQUEST_POLICY) {
    manager->OnClientInitCallback(state, "");
  } else {
    manager->OnSdkInitCallback(state, "");
  }
}

void NuvraHelper::OnLoginServer(const std::string& result) {
  auto reply = JObjectEx::Parse(result);
  if (!reply) return manager->OnClientLoginServerCallback(State::ERROR, -1, "", "");
  const int code = JObjectEx::OptInt(*reply, "code", 0);
  const std::string message = TextOf(*reply, "message"), data = TextOf(*reply, "data");
  if (data.empty()) return manager->OnClientLoginServerCallback(State::ERROR, code, message, "");
  auto account = JObjectEx::Parse(data);
  if (!account) return manager->OnClientLoginServerCallback(State::ERROR, -1, "", "");

  mVornPlayer.passport = TextOf(*account, "passport");
  mVornPlayer.token = TextOf(*account, "token");
  mVornPlayer.isNew = TextOf(*account, "isNew");
  mVornPlayer.account = TextOf(*account, "account");
  if (mVornPlayer.account.empty()) mVornPlayer.account = mVornPlayer.passport;
  if (Settings::sdkType != NuvraConsts::SdkType::VORN) mVornPlayer.uid = TextOf(*account, "uid");
  mVornPlayer.adult = TextOf(*account, "adult");
  manager->OnClientLoginServerCallback(State::SUCCESS, code, message, data);
}

void NuvraHelper::OnPriceList(const std::string& result) {
  auto reply = JObjectEx::Parse(result);
  if (!reply) return manager->OnClientPayBuildChannelCallback(State::ERROR, {}, {}, {});
  commonPurchaseProductList = ProductsOf(*reply, "priceList", false);
  directPurchaseProductList = ProductsOf(*reply, "goodsPurchasePrices", false);
  subscriptionProductList = ProductsOf(*reply, "subscriptionPrices", true);
  Log::Info("NuvraHelper -> OnPriceList():", commonPurchaseProductList.size(), ", ",
            directPurchaseProductList.size(), ", ", subscriptionProductList.size());
  manager->OnClientPayBuildChannelCallback(State::SUCCESS, commonPurchaseProductList,
                                           directPurchaseProductList, subscriptionProductList);
}

void NuvraHelper::OnAccountLogin(Request request, const std::string& result) {
  auto reply = JObjectEx::Parse(result);
  if (!reply) return;
  const auto code = static_cast<size_t>(JObjectEx::OptInt(*reply, "code", 0));
  auto account = JObjectEx::Parse(TextOf(*reply, "data"));
  if (code != 0 || !account) {
    Log::Error("the account service refused a login: ", code, " ",
               code < std::size(NuvraConsts::Response) ? NuvraConsts::Response[code] : "");
    return OnFailure(request, 200);
  }
  const bool isGuest = request == Request::SDK_AUTH_GUEST;
  const char* accountType = isGuest ? "1" : request == Request::SDK_AUTH_STEAM ? "10" : "0";
  manager->OnSdkLoginCallback(State::SUCCESS, TextOf(*account, "token"), TextOf(*account, "account"),
                              accountType, isGuest ? "Guest" : "", "");
}
