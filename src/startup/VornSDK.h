// The start-up: from the first frame to the city, and again at each new login.
//
//   the phone's SDK is up, and the client's profile has come   OnClientInitCallback
//   the token for notifications                                OnSdkGetExtraCallback
//   GameBegin: the asset side, and the root services           "MSG_ASSET_INITSUCCESS"
//   the SDK's login                                            OnSdkLoginCallback
//   the account service's login                                OnClientLoginServerCallback
//   the bundles are up to date                                 "msg_bundle_initsuccess"
//   the tables are loaded                                      "msg_config_load_complete"
//   the scripts run                                            "MSG_LOAD_LUA_COMPLETE"
//   which game server it is, and is the client too old         SendLoginSuccess
//   the login at the game server                               "MSG_LOADING_OK"
//   the city                                                   "MSG_LOAD_CITY_SCENE"
//
// A new login ("MSG_RELOGIN_CLIENT") begins at GameBegin and drops whatever the chain still waits for. Before
// the first GameBegin there is none: this client may be too old to go further. What is written to the account
// SDK on the phone's side comes back to the object of this name.
#pragma once

#include <string>
#include <vector>

#include "core/LoadingProgress.h"
#include "sdk/nuvra/NuvraManager.h"
#include "startup/InitGameProcessPanel.h"

class AlertPanel;
struct AlertVO;
struct S2CLoginInfo;

class VornSDK : public NuvraManager {
  COMPONENT(VornSDK, NuvraManager, loadingProcessGa, loginPanel, IP, Port, Account, tempIP, tempPort,
            tempAccount, tempServerId, firebaseToken, account_id, ServerID, useServerList, token, uid, aid,
            pfid, OnLoadingOK, OnConfigLoadComplete, LoadLuaComplete, LoginIn, OnReLoginIn, SDKLoginSuccess,
            GetServerLogin, SendLoginSuccess, GetActiveUserAccount)
 public:
  // None before the first scene's first frame.
  static VornSDK* instance() { return current; }

  void GameBegin();
  // Sends the player back to the start of the login. The scene stays until the city is loaded anew.
  void OnReLoginIn(const std::string& message);

  Ref<InitGameProcessPanel> loadingProcessGa;  // none once a scene is being loaded
  Ref<SceneObject> loginPanel;                 // goes when a scene is being loaded

  // The last login at the account SDK
  std::string uid, token;
  std::string firebaseToken;  // to which the server sends notifications

  // The game server's own name for the player, as a developer may set it
  int64_t aid = 0;
  std::string pfid = "xx";

  // What the server-information service told last, and what the connection uses
  std::string tempAccount, tempIP;
  int tempPort = 0, tempServerId = 0;
  std::string IP, Account;
  int Port = 0;
  int ServerID = 0;  // stays the first one of the process
  int64_t account_id = 0;
  bool useServerList = false;  // the scripts' own

  // Kinds of accounts that can be bound here
  std::vector<std::string> GetActiveUserAccount() const;

  void OnClientInitCallback(State state, const std::string& message) override;
  void OnClientLoginServerCallback(State state, int code, const std::string& message,
                                   const std::string& data) override;
  void OnSdkLoginCallback(State state, const std::string& token, const std::string& uid,
                          const std::string& accountType, const std::string& nickname,
                          const std::string& message) override;
  void OnSdkPurchaseCallback(State state, const std::string& message) override;
  void OnSdkBindCallback(State state, const std::string& accountType, const std::string& nickname) override;
  void OnSdkGetExtraCallback(State state, const std::string& extra) override;
  void OnSdkShowAdCallback(State, const std::string&) override {}

  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnStart() override { Init(); }

 private:
  // Steps of the chain, in order
  void Init();
  void InitAssetSucces();
  void SDKLoginSuccess();
  void InitBundleSucces();
  void InitBundleFail(const Message& message);
  void OnConfigLoadComplete();
  Routine LoadLua();
  void LoadLuaComplete();
  void GetServerLogin();
  bool SendLoginSuccess(const std::string& reply);  // false when it can't be read
  void LoginIn();
  void OnLoadingOK();
  void LoadCityScene();
  void OnLoadScene();

  template<void (VornSDK::*step)()>
  void On(const Message&) {
    (this->*step)();
  }
  void OnReLogin(const Message& message);

  void FillHooks();
  void ShowLoadingPanel();
  void Show(LoadingProgress step);
  void PlayLoginBGMusic();
  void CheckUpgrade(const S2CLoginInfo& info);
  void ShowAlert(AlertVO alert);
  void CloseAlert();
  // A server is being asked. When it is silent or fails for long, the loading panel says so.
  void Await();
  void TellRefusal(const std::string& text);
  void OfferDownload();
  // The chain waits for one thing at a time; a new wait ends the old one.
  void After(float seconds, std::function<void()> step);
  void LoginAgain(const char* reason);

  inline static Ref<VornSDK> current;
  RoutineHandle waiting, serverInfo, patience;
  Ref<AlertPanel> alertPanel;
  bool hasBegun = false;       // GameBegin has run
  bool isMaintenance = false;  // as the server-information service told last
};
