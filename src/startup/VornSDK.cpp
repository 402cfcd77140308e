/*
 * Leads the client from the phone's SDK to the city: account login, bundles, configuration,
 * scripts, the server-information service, the game server and the first scene. Callbacks and
 * messages carry it from step to step; handlers show their step on the loading panel, and Await
 * lets the panel complain when an answer stays out. Failed logins are repeated after a pause.
 * `waiting`, `serverInfo` and `patience` each hold one pending routine, which OnReLoginIn stops
 * before it begins again at GameBegin.
 */
#include "startup/VornSDK.h"

#include "core/AudioManager.h"
#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/settings/GameSetting.h"
#include "core/settings/LocalDataManager.h"
#include "core/time/CoroutineTool.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "data/bundles/PictureSheets.h"
#include "engine/device/Device.h"
#include "engine/device/Display.h"
#include "engine/device/Reports.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "net/GameSocketClient.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "scripts/LuaManager.h"
#include "sdk/SDKManager.h"
#include "sdk/nuvra/JObjectEx.h"
#include "sdk/nuvra/NuvraNetUtils.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "startup/AlertPanel.h"
#include "startup/Game.h"
#include "startup/Global.h"
#include "startup/SceneLoader.h"
#include "ui/UIManager.h"
#include "ui/dialogs/NetConfirmPanel.h"

REGISTER_COMPONENT(VornSDK)
SCRIPT_CLASS(VornSDK, instance)

namespace {

using Settings = NuvraSettings;

constexpr int kLoginMode = 2;      // of the account SDK: the last account logs in by itself
constexpr int kOverrunPause = 10;  // seconds between two questions whether a maintenance is over by now
constexpr float kPatience = 8;     // seconds without an answer before the player is told

// What the server-information service wants of the client.
enum { GoOn, Notice, ForcedUpgrade, Maintenance, UpgradeOnOffer };

void PassPoint(const char* point) {
  SDKManager::instance().AnalyticsSendLoginBefore(point);
}

void TrackScene(const char* event) {
  SDKManager& sdk = SDKManager::instance();
  sdk.SDKSendGameEvent(event, ToJson(LoginState{sdk.loginState}));
}

// The first login has a scene of its own behind it, later ones what the player leaves, half taken down.
void HideScene(const InitGameProcessPanel& panel) {
  AssetLoader::LoadAsset<Texture>(
      "uibg_common",
      [&](const std::shared_ptr<Texture>& texture) {
        if (!texture) return;
        SceneObject* background = SceneObject::Create("Background", panel.object);
        // Behind everything else in the panel.
        background->MoveFirst();
        auto* picture = background->Add<Picture>();
        picture->SetTexture(texture);
        picture->SetCovers(true);
        picture->SetDock(Dock::Fill);
        picture->SetDepth(-1);
      },
      false);
}

// What the account SDK knows of the player and the device.
void DescribePlayer(const VornSDK& startUp, pb::LoginReq& request) {
  request.set_uuid(startUp.uid);
  request.set_deviceid(Settings::mac);
  request.set_accountid(startUp.aid);
  request.set_packagename(Settings::package);
  request.set_deviceinfo(Settings::device);
  request.set_pfid(startUp.pfid);
  request.set_appversion(Settings::clientVersion);
  request.set_pushtoken(startUp.token);
  request.set_deviceos(Settings::platform);
  request.set_sign(startUp.token);
  request.set_osversion(Settings::platformVersion);
  request.set_country(Settings::locale);
  request.set_adid(Settings::vornAppId);
  request.set_network(Settings::wifi ? "wifi" : "4G");
}

}  // namespace

void VornSDK::Init() {
  // GameBegin calls this at every new start, but listeners, hooks and the lasting object are set
  // up just once. A second round would handle each message twice.
  if (current) return;
  Analytics::Current().Identify(Settings::mac);
  PassPoint("start_sdk");
  // Freed from its parent and kept across changes of scenes, as the listeners and hooks below go
  // on using this object.
  object->SetParent(nullptr);
  object->isLasting = true;
  current = this;
  FillHooks();
  ShowLoadingPanel();

  Listen(MsgDef::MSG_ASSET_INITSUCCESS, &VornSDK::On<&VornSDK::InitAssetSucces>);
  Listen(MsgDef::MSG_SDK_AUTOLOGIN, &VornSDK::On<&VornSDK::SDKLoginSuccess>);
  Listen(MsgDef::MSG_BUNDLE_INITSUCCESS, &VornSDK::On<&VornSDK::InitBundleSucces>);
  Listen(MsgDef::MSG_BUNDLE_INITFAIL, &VornSDK::InitBundleFail);
  Listen(MsgDef::MSG_CONFIG_LOAD_COMPLETE, &VornSDK::On<&VornSDK::OnConfigLoadComplete>);
  Listen(MsgDef::MSG_LOAD_LUA_COMPLETE, &VornSDK::On<&VornSDK::LoadLuaComplete>);
  Listen(MsgDef::MSG_LOADING_OK, &VornSDK::On<&VornSDK::OnLoadingOK>);
  Listen(MsgDef::MSG_LOAD_CITY_SCENE, &VornSDK::On<&VornSDK::LoadCityScene>);
  Listen(MsgDef::MSG_PRELOAD_SCENE, &VornSDK::On<&VornSDK::OnLoadScene>);
  Listen(MsgDef::MSG_RELOGIN_CLIENT, &VornSDK::OnReLogin);

  PlayLoginBGMusic();
  Show(LoadingProgress::INIT_SDK);
  Await();
}

void VornSDK::FillHooks() {
  auto showStep = [this](LoadingProgress step) { Show(step); };
  GameSocketClient::hooks.describePlayer = [this](pb::LoginReq& request) { DescribePlayer(*this, request); };
  GameSocketClient::hooks.showLoginStep = [this] {
    Show(LoadingProgress::CONNECT_LOGINACCOUNT);
    Await();
  };
  AssetManifest::hooks.needed = {"CityScene", "level_0", "ConfLanguage", "ConfParameter",
                                 "frameworks@luamain"};
  AssetManifest::hooks.showStep = showStep;
  AssetManifest::hooks.passPoint = PassPoint;
  AssetManifest::hooks.setLoginState = [this](const char* state) {
    SDKManager::instance().loginState = state;
    Await();  // an attempt has failed
  };
  SDKManager::hooks.loggedIn = &AssetLoader::BootStrap;
}

void VornSDK::ShowLoadingPanel() {
  SceneObject* stored = AssetLoader::LoadBuiltIn<SceneObject>("loading/InitGameProcessPanel");
  // Without the stored panel the login goes on unseen, which is why `loadingProcessGa` is tested
  // before each use.
  if (stored) loadingProcessGa = stored->Copy(UIManager::instance()._2DParent())->Get<InitGameProcessPanel>();
}

void VornSDK::Show(LoadingProgress step) {
  // A new step ends the wait for the last one. Await therefore has to follow Show: the other way
  // round its timer would be stopped at once.
  patience.Stop();
  if (loadingProcessGa) loadingProcessGa->SetLoadingProgress(step);
}

void VornSDK::Await() {
  // A timer that runs already isn't renewed, so repeated calls can't put off the complaint, and a
  // trouble that is shown already isn't replaced by the general one.
  if (patience.IsRunning() || !loadingProcessGa || loadingProcessGa->HasTrouble()) return;
  // The panel is a parameter and not a capture: the lambda is gone after this statement, while
  // parameters live on in the routine. It is tested again after the wait, as the panel may have
  // been destroyed meanwhile.
  patience = StartRoutine([](Ref<InitGameProcessPanel> panel) -> Routine {
    co_await Seconds(kPatience);
    if (panel && !panel->HasTrouble()) {
      panel->SetTrouble(InitGameProcessPanel::GetProcessStr("server.silent"));
    }
  }(loadingProcessGa));
}

// Without a text the connection is to blame, which Await tells.
void VornSDK::TellRefusal(const std::string& text) {
  if (!text.empty() && loadingProcessGa) loadingProcessGa->SetTrouble(text);
}

void VornSDK::PlayLoginBGMusic() {
  if (GameSetting::instance().Music()) {
    AudioManager::instance().PlayBG(AssetLoader::LoadBuiltIn<AudioClip>(AudioManager::music_login));
  }
  Log::Info("PlayLoginBGMusic end");
}

void VornSDK::After(float seconds, std::function<void()> step) {
  // There is one slot for all delayed steps, so a new one replaces whatever was pending. As in
  // Await, the routine takes its values as parameters to outlive the lambda.
  waiting.Stop();
  waiting = StartRoutine([](float seconds, std::function<void()> step) -> Routine {
    co_await Seconds(seconds);
    step();
  }(seconds, std::move(step)));
}

// ---- the phone's SDK

void VornSDK::OnClientInitCallback(State state, const std::string& message) {
  if (state != State::SUCCESS) {
    Log::Error("SDK初始化失败,尝试从新初始化");
    // Asks again every second for as long as the SDK refuses; nothing later has begun by then.
    return After(1, [this] { ClientRequestProfile(); });
  }
  AnalyticsAttr& attr = SDKManager::analyticsAttr();
  attr.channel = Settings::channel;
  attr.platform = Settings::platform;
  attr.cpDeviceId = Settings::device;
  NuvraManager::OnClientInitCallback(state, message);
  if (Settings::isNeedDownload) {
    Show(LoadingProgress::INIT_SDK);  // nothing is awaited any more
    OfferDownload();
  } else {
    // Goes on in OnSdkGetExtraCallback, which calls GameBegin.
    SdkGetExtra();
  }
}

// This client is too old for any server. Who comes back without the new one finds the way once more.
void VornSDK::OfferDownload() {
  Device::OpenAddress(Settings::downloadUrl);
  auto text = &InitGameProcessPanel::GetProcessStr;
  // Confirming opens the address and shows the same question again. GameBegin isn't called from
  // here, so the start goes no further.
  NetConfirmPanel::OpenConfirmPanel([this] { OfferDownload(); }, text("client.old"), text("client.old.tip"),
                                    text("button.update"));
}

// The text holds tokens, so it stays out of the log.
void VornSDK::OnSdkGetExtraCallback(State state, const std::string& extra) {
  Log::Info("NuvraManager -> OnSdkGetExtraCallback():state = ", state);
  // An unreadable text leaves the token as it was and doesn't hold up the start. SceneLoader sends
  // the token to the game server after the login.
  if (auto values = JObjectEx::Parse(extra)) firebaseToken = JObjectEx::OptString(*values, "firebaseToken");
  PassPoint("get_firebase_token");
  GameBegin();
}

void VornSDK::GameBegin() {
  // Until now OnReLoginIn ignores every wish for a new start, as the SDK's answers are still to
  // come.
  hasBegun = true;
  Init();
  AssetLoader::BootStrap();
  Log::Info("BootStrap end");
  Language::instance().ReadType();
}

void VornSDK::InitAssetSucces() {
  Log::Info("InitAssetSucces要打开登录界面了", Game::IsDev() ? "True" : "False");
  Global::instance();
  GameSetting::instance().SavePowerOptionChange();
  Display::SetNeverSleep(true);
  // A new start comes through here too, and InitBundleSucces loads the configuration again
  // afterwards.
  ConfigLoader::instance().Clear();
  if (loadingProcessGa) loadingProcessGa->SetActive(true);
  // Goes through After, so that a new start within these 0.8 seconds cancels the login. The
  // message comes back to SDKLoginSuccess, which only begins the login despite its name.
  After(0.8f, [] {
    Log::Info("InitSDK");
    Dispatcher::Send(MsgDef::MSG_SDK_AUTOLOGIN);
  });
}

// ---- the account

void VornSDK::SDKLoginSuccess() {
  Show(LoadingProgress::CONNECT_SERVERLIST);
  SdkLoginClassic(kLoginMode);
}

void VornSDK::LoginAgain(const char* reason) {
  // `reason` is kept as a bare pointer until the step runs, so callers have to pass text that
  // lasts, such as the literals they use now.
  After(1, [this, reason] {
    Log::Error(reason);
    SdkLoginClassic(kLoginMode);
  });
}

void VornSDK::OnSdkLoginCallback(State state, const std::string& newToken, const std::string& newUid,
                                 const std::string& accountType, const std::string& nickname,
                                 const std::string& message) {
  // Comes before anything is stored, so a cancelled login leaves the present account and token in
  // place.
  if (state == State::CANCEL) return;  // the player goes on in the SDK's own panels
  Await();
  SDKManager& sdk = SDKManager::instance();
  // `tempAccount` goes into the question to the server-information service. `Account`, which the
  // connection uses, follows only in LoginIn.
  tempAccount = uid = newUid;
  token = newToken;
  SDKManager::analyticsAttr().cpAccountUuid = newUid;
  sdk.accountType = accountType;
  Log::Info("OnSDKLoginCallback ----- state = ", state);

  // A login during play, for instance with another account. OnReLoginIn clears the flag, so the
  // login of the new start takes the way below and doesn't begin yet another one.
  if (Login::instance().havedLogin) {
    // The new start logs this account in once more, so its login at the account service can wait for that.
    sdk.loginState = "OnSdkLoginCallback";
    GameSocketClient::GameSocketConnectForPT = GameSocketClient::FirstConnect;
    return GameSocketClient::instance().ReLogin("OnSdkLoginCallback");
  }
  NuvraManager::OnSdkLoginCallback(state, newToken, newUid, accountType, nickname, message);
  // On success the way goes on in OnClientLoginServerCallback.
  if (state == State::SUCCESS) return;
  TellRefusal(message);
  Log::Error("SDK登录失败2,尝试从新登录");
  LoginAgain("SDK登录失败3,尝试从新登录");
}

void VornSDK::OnClientLoginServerCallback(State state, int code, const std::string& message,
                                          const std::string& /*data*/) {
  if (waiting.IsRunning()) return;  // from before a new start, which is about to ask again
  // The service tells a refusal by its code alone.
  if (state != State::SUCCESS || code != 0) {
    TellRefusal(message);
    return LoginAgain("Client登录失败,尝试从新登录");
  }
  // Ends the wait for the account and begins a fresh one of 8 seconds for what comes next.
  Show(LoadingProgress::CONNECT_SERVERLIST);
  Await();
  PassPoint("get_sdk_account_complete");
  AssetLoader::SetBundlesServerUrl(1);
}

// ---- content

void VornSDK::InitBundleSucces() {
  Show(LoadingProgress::LOAD_CONFIG);
  PassPoint("load_game_configuration_start");
  ConfigLoader::instance().LoadAllConfig();
  ConfigLoader::instance().LoadConfigList();
  // All effects lie in one bundle, too large to be read when a sound is due: one that stays in use keeps it.
  AssetLoader::LoadAsset<AudioClip>(AudioManager::ui_button_click, {}, true);
}

void VornSDK::InitBundleFail(const Message& message) {
  auto text = &InitGameProcessPanel::GetProcessStr;
  // The message carries whether the storage is full; otherwise the network is blamed. In both
  // cases the only way on is a complete new start.
  const bool isStorageFull = MsgDef::MSG_BUNDLE_INITFAIL.In(message);
  NetConfirmPanel::OpenConfirmPanel(
      [this] { OnReLoginIn("InitBundleFail"); }, text(isStorageFull ? "storagefull" : "neterror"),
      text(isStorageFull ? "check.storage" : "check.network"), text("button_confirm"));
}

void VornSDK::OnConfigLoadComplete() {
  PassPoint("load_game_configuration_complete");
  PictureSheets::Load();
  // The dictionary is refreshed only from a complete configuration; the start goes on either way.
  if (ConfigLoader::instance().IsConfigLoadComplete()) Language::instance().RefreshMyDict();
  PassPoint("lua_vm_start");
  Show(LoadingProgress::LOAD_LUA);
  StartRoutine(LoadLua());
}

Routine VornSDK::LoadLua() {
  co_await EndOfFrame();  // the step shows first
  Log::Info("加载Lua脚本");
  LuaManager::instance().LoadLua();
}

void VornSDK::LoadLuaComplete() {
  PassPoint("lua_vm_complete");
  GetServerLogin();
  Await();
}

// ---- the game server

void VornSDK::GetServerLogin() {
  std::string url;
  if (!Settings::checkUrl.empty()) {
    // Ticks of 100 nanoseconds since the first day of year 1, in local time. The year 1970 began
    // at tick 621,355,968,000,000,000.
    const auto ticks = std::chrono::duration_cast<std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>>(
        Clock::LocalNow() - DateTime(std::chrono::local_days(std::chrono::year(1) / 1 / 1)));
    // The language that the player chose comes first, and the device's locale is only the default.
    // The locale itself is sent too, as `dLanguage`.
    const int64_t language = LocalDataManager::GetCurInt(
        "LanguageType", static_cast<int>(Language::GetLanguageTypeWithString(Settings::locale)));
    url = Concat(
        NuvraNetUtils::ServiceUrl(Settings::checkUrl), "/server/info?uuid=", PercentEncode(tempAccount),
        "&country=", PercentEncode(Settings::channel), "&language=", language,
        "&appversion=", PercentEncode(Settings::clientVersion), "&pf=", PercentEncode(Settings::platform),
        "&dLanguage=", PercentEncode(Settings::locale), "&time=", ticks.count());
  }
  // A late reply to an earlier question would otherwise replace the server that the new one names.
  serverInfo.Stop();
  serverInfo = StartRoutine(
      SDKManager::instance().Get(url, [this](const std::string& reply) { return SendLoginSuccess(reply); }));
}

bool VornSDK::SendLoginSuccess(const std::string& reply) {
  auto info = FromJson<S2CLoginInfo>(reply);
  // Every test comes before the first assignment, so a refused reply changes nothing. The result
  // tells the request whether the reply could be used.
  if (!info) return false;
  auto serverId = Text::Parse<int>(info->server_id), port = Text::Parse<int>(info->server_port);
  if (!serverId || !port) return false;
  // Number and port have to be readable in any case, but a usable address is needed only by who
  // may connect. A port of "0" is thus accepted with Maintenance or ForcedUpgrade and refused with
  // GoOn.
  const bool hasAddress = !info->server_ip.empty() && *port > 0 && *port <= 0xFFFF;
  if (!hasAddress && info->isUpgrade != ForcedUpgrade && info->isUpgrade != Maintenance) return false;

  account_id = info->account_id;
  PassPoint("get_server_info_complete");
  SDKManager::analyticsAttr().server = info->server_id;
  SDKManager::instance().loginGroup = info->group;
  // A server that is set already stays, also across new starts. `tempServerId` takes the reply's
  // number regardless, and LoginIn stores that one on the device.
  if (ServerID == 0) ServerID = *serverId;
  // Address and port wait here until LoginIn, since a notice may have to be confirmed first.
  tempIP = info->server_ip;
  tempPort = *port;
  tempServerId = *serverId;
  CheckUpgrade(*info);
  return true;
}

void VornSDK::CheckUpgrade(const S2CLoginInfo& info) {
  CloseAlert();
  Show(LoadingProgress::LOAD_LUA);  // the service has answered
  // Remembers this reply and yields the one before. The flag outlives a new start, which is how a
  // maintenance that goes on is recognised below.
  const bool wasMaintenance = std::exchange(isMaintenance, info.isUpgrade == Maintenance);
  auto login = [this] { LoginIn(); };
  AlertVO alert;
  alert.title = info.title.empty() ? "no title" : info.title;
  alert.content = info.message.empty() ? "no message" : info.message;
  alert.confirm = Language::GetLang("button_confirm");
  switch (info.isUpgrade) {
    case GoOn:
      // No alert is shown, and the connection begins at once.
      return LoginIn();
    case Notice:
      alert.displayClose = false;
      alert.onConfirm = login;
      break;
    case ForcedUpgrade:
      alert.displayClose = false;
      // The notice stays for who comes back without the new client.
      alert.onConfirm = [this, url = info.upgrade_url] {
        Device::OpenAddress(url);
        if (alertPanel) alertPanel->SetActive(true);
      };
      break;
    case Maintenance:
      // It may overrun, and every player waits for its end.
      alert.time = std::max(info.maintaince_time, wasMaintenance ? kOverrunPause : 0);
      alert.onTimeHandler = [this] {
        if (alertPanel) alertPanel->SetActive(false);
        // Starts over, so that GetServerLogin asks the service again. The alert is only hidden
        // here, and CloseAlert destroys it on the way.
        GameSocketClient::instance().ReLogin("SendLoginSuccess-case-3");
      };
      break;
    case UpgradeOnOffer:
      alert.displayCancel = true;
      alert.cancel = Language::GetLang("button_cancel");
      alert.onClose = alert.onConfirm = alert.onCancel = login;
      break;
    default:
      return Log::Info("VornSDK_SendLoginSuccess_case_default");
  }
  ShowAlert(std::move(alert));
}

// Its countdown and its buttons speak of an earlier reply, also while it is hidden.
void VornSDK::CloseAlert() {
  // Destroyed and not just hidden: an old countdown that runs out would start the login over in
  // the middle of a newer one.
  if (alertPanel) alertPanel->object->Destroy();
  alertPanel = nullptr;
}

void VornSDK::ShowAlert(AlertVO alert) {
  // The callback moves from the local `alert`, so it has to run before LoadAsset returns. A loader
  // that answers later would find it gone.
  AssetLoader::LoadAsset<SceneObject>(
      "AlertPanel",
      [&](SceneObject* stored) {
        if (!stored) return;
        SceneObject* shown = stored->Copy(UIManager::instance()._2DParent());
        shown->GetOrAdd<BundleRequire>()->Init("AlertPanel");
        alertPanel = shown->Get<AlertPanel>();
        if (alertPanel) alertPanel->Show(std::move(alert));
      },
      false);
}

void VornSDK::LoginIn() {
  Show(LoadingProgress::CONNECT_GAMESERVER);
  Await();
  LocalDataManager::SetCurString("account", tempAccount);
  LocalDataManager::SetCurInt("serverID", tempServerId);
  // Only now do the values from the service become those of the connection.
  IP = tempIP;
  Port = tempPort;
  Account = tempAccount;
  if (ServerID == 0) ServerID = tempServerId;

  using Client = GameSocketClient;
  Client& client = Client::instance();
  client.connectLogin = true;
  // While an address for a new role is set, the connection goes there with that server's number.
  // The account is the same, and IP and Port still hold what the service named.
  if (Client::CreateRoleIP.empty()) {
    Log::Info(Text::Format("连接参数:{0}:{1:d} id:{2:d} account:{3}", IP, Port, ServerID, Account));
    client.Connect(IP, Port, Account, ServerID);
  } else {
    Log::Info(Text::Format("连接创建角色参数:{0}:{1:d} id:{2:d} account:{3}", Client::CreateRoleIP,
                           Client::CreateRolePort, Client::CreateRoleServerId, Account));
    client.Connect(Client::CreateRoleIP, Client::CreateRolePort, Account, Client::CreateRoleServerId);
  }
}

// ---- the city

void VornSDK::OnLoadingOK() {
  // No Await follows: the scene is loaded on the device, and Show has ended the wait for a server.
  Show(LoadingProgress::LOAD_SCENE);
}

void VornSDK::LoadCityScene() {
  PassPoint("loading_game_scene_start");
  TrackScene("loadcityscene");
  Log::Info("加载主场景");
  // SceneLoader announces the switch with MSG_PRELOAD_SCENE, which brings OnLoadScene into play
  // once the clouds are closed.
  SceneLoader::instance().LoadAsync(SceneLoader::CitySceneName);
}

// At every change of scenes
void VornSDK::OnLoadScene() {
  if (loginPanel) loginPanel->Destroy();
  if (loadingProcessGa) loadingProcessGa->object->Destroy();
  // With no panel, Await does nothing and Show only stops the timer, until ShowLoadingPanel makes
  // a new one.
  loginPanel = nullptr;
  loadingProcessGa = nullptr;
  TrackScene("loadcityscenesuccess");
  Log::Info("加载场景成功");
  Dispatcher::Send(MsgDef::MSG_ERROR_GLOBAL_HANDLE);
  PassPoint("loading_game_scene_complete");
}

void VornSDK::OnReLogin(const Message& message) {
  OnReLoginIn(MsgDef::MSG_RELOGIN_CLIENT.In(message));
}

void VornSDK::OnReLoginIn(const std::string& message) {
  Log::Warning("OnReLoginIn:", message);
  // Before GameBegin there is nothing to start over, and the first start is still under way.
  if (!hasBegun) return;
  // A delayed login, a reply or a complaint from the old start would otherwise take effect in the
  // middle of the new one.
  waiting.Stop();
  serverInfo.Stop();
  patience.Stop();
  CloseAlert();
  UIManager::instance().CleartAllUI();
  SceneLoader& scenes = SceneLoader::instance();
  // A switch still waiting behind the clouds would change the scene during the login. One that has
  // left its old scene can't be stopped and runs to its end.
  scenes.DropWaiting();
  // Sends MSG_PRELOAD_SCENE, which OnLoadScene hears at once: it destroys the login and loading
  // panels, so a fresh one is made below. The scene itself stays, as nothing is loaded here.
  scenes.PreLoad(SceneLoader::CitySceneName, scenes.CurSceneName);
  // Has to be cleared before GameBegin, or the next answer of the account SDK would count as a
  // login during play and start everything over again.
  Login::instance().havedLogin = false;
  if (!loadingProcessGa) {
    ShowLoadingPanel();
    // The login scene brings its own background; any other scene that is left standing gets
    // covered.
    if (loadingProcessGa && scenes.CurSceneName != SceneLoader::LoginSceneName) HideScene(*loadingProcessGa);
  }
  GameBegin();
}

// ---- other answers of the account SDK

void VornSDK::OnSdkBindCallback(State state, const std::string& accountType, const std::string& nickname) {
  NuvraManager::OnSdkBindCallback(state, accountType, nickname);
  // With any other result nothing was bound, so neither the game server nor the player's account
  // type is touched.
  if (state != State::USED && state != State::SUCCESS) return;
  SDKManager::instance().accountType = accountType;
  NetworkService::GameClientSend(ProtoDef::BIND_ACCOUNT, Plain::Texts(accountType, nickname));
  if (state == State::USED) {
    // The account belongs to another player, who plays on from here.
    CoroutineTool::DoActionDelay(0.5f, [this, accountType] { SdkLoginLightly(accountType); });
  } else {
    CoroutineTool::DoActionDelay(0.3f, [] { Dispatcher::Send(MsgDef::MSG_SDK_BIND_SUCCEED); });
  }
}

void VornSDK::OnSdkPurchaseCallback(State state, const std::string& message) {
  // Reports only how the purchase ended, so amounts are 0 and the product texts empty.
  auto tell = [](bool success, const std::string& cause) {
    SDKManager::instance().AnalyticsSendPayment(0, 0, "", "", "click_buy", success, cause);
  };
  if (state == State::SUCCESS) tell(true, "succeess");
  if (state == State::CANCEL) tell(false, "cancel:" + message);
  // Only an error is told to the player, who knows of a cancellation already. States besides these
  // three are not reported.
  if (state == State::ERROR) {
    tell(false, "error:" + message);
    UIManager::Tell("purchase_refused");
  }
}

std::vector<std::string> VornSDK::GetActiveUserAccount() const {
  if (Settings::serverType == NuvraConsts::ServerType::CN) return {"5", "4"};
  return {"3", "2"};
}
