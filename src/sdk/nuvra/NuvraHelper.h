// What the account SDK and the account service know, and what they answer: reads the phone's messages and the
// service's replies, and calls the callbacks of the NuvraManager.
#pragma once

#include <string>
#include <vector>

#include "engine/motion/Routine.h"
#include "engine/scene/Ref.h"
#include "engine/values/Json.h"
#include "sdk/nuvra/NuvraConsts.h"
#include "sdk/nuvra/VornPlayer.h"

class NuvraManager;

class NuvraHelper {
 public:
  using State = NuvraConsts::State;
  using Request = NuvraConsts::Request;

  static NuvraHelper& GetInstance();
  // Whose callbacks are called from now on.
  void SetManager(NuvraManager& value);

  // One JSON text of the phone's side. What can't be read is dropped.
  void HandleNativeMessage(const std::string& data);
  // The SDK is up: takes its settings, the first time, and asks for the client's profile.
  void HandleSdkInitCallback(State state, const std::string& data);
  // The SDK has logged in: the account service is next.
  void HandleSdkLoginCallback(State state, const std::string& token, const std::string& uid,
                              const std::string& accountType, const std::string& nickname,
                              const std::string& message);

  // Requests to the account service. Until the SDK is up they are dropped, and nothing answers them.
  void RequestVornClientProfile();
  void RequestVornClientLoginServer();
  void RequestVornClientPayBuildChannel();
  void RequestVornClientPayTrade(const std::string& cpOrder);
  void RequestVornAccountLogin();
  // Takes a reply as the answer to this request. The status is 0 when none came.
  void HandlePlatformResult(Request request, int status, const std::string& result);

  VornPlayer& GetCurrentPlayer() { return mVornPlayer; }
  bool IsSubscriptionProduct(const std::string& productId) const;

  // For the login with the service's own accounts
  std::string tempUserAccount, tempPassword;

 private:
  using Products = std::vector<VornPurchaseProduct>;

  bool InitOnMobilePlatform(const std::string& data);
  void Send(Request request, const std::string& url);
  Routine HttpGet(Request request, std::string url, VornPurchase purchase);
  void OnFailure(Request request, int status);
  void OnProfile(Request request, const std::string& result);
  void OnLoginServer(const std::string& result);
  void OnPriceList(const std::string& result);
  void OnAccountLogin(Request request, const std::string& result);

  Ref<NuvraManager> manager;
  bool isReady = false;
  VornPlayer mVornPlayer;
  Json loginData;  // the phone's whole message of the last login
  Products commonPurchaseProductList, directPurchaseProductList, subscriptionProductList;
};
