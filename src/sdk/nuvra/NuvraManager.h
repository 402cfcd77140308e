// The game's end of the account SDK. Logins, bindings, purchases and track events go to the phone as numbered
// actions; its answers come back later, through the callbacks below, which the start-up overrides.
//
// The component stands on the object "VornSDK", because the phone's side calls that one by name.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/values/Json.h"
#include "sdk/nuvra/NuvraConsts.h"
#include "sdk/nuvra/VornPlayer.h"

class NuvraManager : public Component {
  COMPONENT(NuvraManager, Component, OnHandleNativeMessage, ClientRequestProfile, ClientPayBuildChannel,
            ClientResetLocale, SdkLoginClassic, SdkLoginLightly, SdkLogout, SdkUserCenter, SdkSwitch,
            SdkFloateEnable, SdkBindClassic, SdkBindLightly, SdkGetExtra, SdkShowAd, SdkTrackEventCustom,
            SdkPurchase, SdkSubscribe, IsHavePlayerRecord, IsNewPlayerSignIn, TestSendNotification,
            TestCrashReportException)
 public:
  using State = NuvraConsts::State;

  static constexpr std::string_view GAME_OBJECT = "VornSDK";
  static constexpr std::string_view SDK_VERSION = "2.6.1";

  // None before the start-up has created it.
  static NuvraManager* Instance() { return _instance; }

  // The phone's side calls this with each answer.
  void OnHandleNativeMessage(const std::string& data);

  // Answered by OnClientInitCallback
  void ClientRequestProfile();
  // Answered by OnClientPayBuildChannelCallback
  void ClientPayBuildChannel();
  // Answered by the callback of the same name
  void ClientResetLocale(const std::string& locale);  // "zh_CN"
  void SdkLoginClassic(int loginMode);
  void SdkLoginLightly(const std::string& accountType);
  void SdkLogout();
  void SdkUserCenter();
  void SdkSwitch();
  void SdkFloateEnable(bool isEnable);
  void SdkBindClassic();
  void SdkBindLightly(const std::string& accountType);
  void SdkGetExtra();
  void SdkShowAd(const std::string& adType, const std::string& adData);
  void SdkCheckRealname();  // these two in China only
  void SdkAuthRealname();
  void SdkTrackEventCustom(const std::string& trackEvent, const std::string& trackData);  // never answered

  // Buys what a JSON text describes: "amount", "productId", "productName", "orderInfo", "serverId", "roleId",
  // "roleLevel", "vipLevel", and what the store's own SDK wants besides. Most stores first need an order of
  // the account service. Answered by OnSdkPurchaseCallback.
  void SdkPurchase(const std::string& purchaseData);
  void SdkSubscribe(const std::string& purchaseData);

  bool IsHavePlayerRecord() const;
  bool IsNewPlayerSignIn() const;

  // At the given Unix time. A later one under the same number replaces it.
  void SendNotification(int notificationId, const std::string& mainTitle, const std::string& text,
                        int64_t fireTime);
  // Takes back what waits under this number and what is shown.
  void RemoveNotification(int notificationId);

  // For trying out a phone
  void TestSendNotification();
  void TestCrashReportException();

  void OnSdkInitCallback(State state, const std::string& message);
  virtual void OnClientInitCallback(State state, const std::string& message);
  virtual void OnClientLoginServerCallback(State state, int code, const std::string& message,
                                           const std::string& data);
  virtual void OnClientPayBuildChannelCallback(State state, const std::vector<VornPurchaseProduct>& common,
                                               const std::vector<VornPurchaseProduct>& direct,
                                               const std::vector<VornPurchaseProduct>& subscription);
  virtual void OnClientPayTradeCallback(State state, const std::string& data);
  virtual void OnClientResetLocaleCallback(State state, const std::string& message);
  virtual void OnSdkLoginCallback(State state, const std::string& token, const std::string& uid,
                                  const std::string& accountType, const std::string& nickname,
                                  const std::string& message);
  virtual void OnSdkLogoutCallback(State state);
  virtual void OnSdkUserCenterCallback(State state);
  virtual void OnSdkSwitchCallback(State state);
  virtual void OnSdkFloateEnableCallback(State state, bool isShow);
  virtual void OnSdkPurchaseCallback(State state, const std::string& message);
  virtual void OnSdkCustomerServiceCallback(State state);
  virtual void OnSdkBindCallback(State state, const std::string& accountType, const std::string& nickname);
  virtual void OnSdkGetExtraCallback(State state, const std::string& extra);         // a JSON text
  virtual void OnSdkShowAdCallback(State state, const std::string& message);         // a JSON text
  virtual void OnSdkCheckRealnameCallback(State state, const std::string& message);  // a JSON text
  virtual void OnSdkAuthRealnameCallback(State state, const std::string& message);
  virtual void OnSdkReturnToLoginCallback(State state, const std::string& message);

 protected:
  void OnCreate() override;
  void OnFrame() override;

 private:
  void SendAction(int action, const Json& keys = Json::object());
  void makeChannelTrackData(std::string& trackData) const;
  void StartPurchase(Json purchase);
  void DoSdkPurchase();
  void OnBackPressed();

  inline static Ref<NuvraManager> _instance;
};
