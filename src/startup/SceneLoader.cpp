/*
 * Works through a queue of scene switches with a single routine: the clouds close, the departure
 * is announced, the scene loads, the callers' actions run, the arrival is announced and the clouds
 * open. The front entry is the switch under way, and `isLoading` tells whether it has passed the
 * point where it can still be dropped. The first city or map after the login also opens the main
 * screen, which reports the login to the game server.
 */
#include "startup/SceneLoader.h"

#include "core/MsgDef.h"
#include "data/bundles/AssetLoader.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "startup/LoadingScenePanel.h"
#include "startup/VornSDK.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(SceneLoader)

namespace {

constexpr double kUnloadInterval = 120;
constexpr double kLongestWait = 1;  // for the clouds

// A failure is logged and the switch goes on, so that the clouds always open again.
template<class F>
void Guard(const F& step) {
  Log::Guard("entering a scene", step);
}

}  // namespace

void SceneParam::DoQuset() {
  // Runs a copy, as an action may clear or replace its own field, which would destroy the function
  // during its call.
  if (auto quest = questGoTo) quest();
  if (auto step = noviceGuidGoTo) step();
  questGoTo = nullptr;
}

void SceneLoader::OnStart() {
  BaseGameSingleton::OnStart();
  unloadAssetTime = Time::Now() + kUnloadInterval;
  Listen(Packet(ProtoDef::LOGINREQ), &SceneLoader::OnRecvLoginMsg);
}

void SceneLoader::LoadAsync(const std::string& sceneName, std::function<void()> success) {
  Log::Warning("sceneName", sceneName);
  switches.push_back({sceneName, {std::move(success)}});
  // Only an empty queue starts the routine. An entry stays in front until its switch has ended, so
  // a call from a `success` action makes the size at least 2 and the running loop picks it up.
  if (switches.size() == 1) running = StartRoutine(RunSwitches());
}

void SceneLoader::LoadOnce(const std::string& sceneName, std::function<void()> success) {
  // While the `success` actions of a scene run, Standing() already names it. A further action
  // could then no longer join, since the list has been taken, so the scene is queued again.
  const bool isComing =
      !switches.empty() && switches.back().sceneName == sceneName && Standing() != sceneName;
  if (!isComing) return LoadAsync(sceneName, std::move(success));
  switches.back().success.push_back(std::move(success));
}

void SceneLoader::DropWaiting() {
  // `isLoading` counts as 0 or 1: an entry that is loading stays, since LoadScene holds a
  // reference to it. Otherwise the routine is still at the clouds and must stop, or it would read
  // the front of an empty queue.
  switches.erase(switches.begin() + isLoading, switches.end());
  if (!isLoading) running.Stop();
}

Routine SceneLoader::RunSwitches() {
  for (; !switches.empty(); switches.pop_front()) {
    UIManager::instance().OpenUI(UIConst::loadingScenePanel);
    co_await CloseClouds();
    isLoading = true;
    co_await LoadScene(switches.front());
    isLoading = false;
  }
}

Routine SceneLoader::CloseClouds() {
  Log::Info("LoadingCloud~1");
  Ref<LoadingScenePanel> clouds = UIManager::instance().Get<LoadingScenePanel>(UIConst::loadingScenePanel);
  for (double waited = 0; clouds && !clouds->IsClosed() && waited <= kLongestWait; waited += Time::Frame()) {
    co_await NextFrame();
  }
}

void SceneLoader::PreLoad(const std::string& sceneName, const std::string& fromSceneName) {
  MsgDef::MSG_PRELOAD_SCENE.Send(sceneName);
  if (fromSceneName == WorldMapSceneName) {
    NetworkService::GameClientSend(ProtoDef::WORDLMAP_CLOSEMAP, pb::EmptyReq());
    Log::Info("退出大世界场景");
  }
  UIManager::instance().ClearUI();
}

Routine SceneLoader::LoadScene(Switch& next) {
  // A copy, since CurSceneName changes before OpenMainScreen needs the old name.
  const std::string fromSceneName = CurSceneName;
  Log::Info("LoadingCloud~2");
  PreLoad(next.sceneName, fromSceneName);
  Log::Info("LoadingCloud~3");
  auto loading = Scenes::LoadAsync(next.sceneName);
  Log::Info("LoadingCloud~4");
  if (Time::Now() > unloadAssetTime) {
    unloadAssetTime = Time::Now() + kUnloadInterval;
    AssetLoader::UnloadUnused();
  }
  while (!loading->isDone) co_await NextFrame();
  Log::Info("LoadingCloud~5");

  if (loading->hasFailed) {
    Log::Error("there is no scene ", next.sceneName);
  } else {
    arrived = next.sceneName;
    Guard([this] { sceneStands(this); });
    // Taken out first, so that the list can't grow while it is walked.
    for (auto& success : std::exchange(next.success, {})) {
      if (success) Guard(success);
    }
    Log::Info("LoadingCloud~6");
    CurSceneName = std::exchange(arrived, {});
    Guard([&] { Arrive(next.sceneName); });
    Log::Info("LoadingCloud~7");
    const bool hasMainScreen = next.sceneName == CitySceneName || next.sceneName == WorldMapSceneName;
    if (hasMainScreen && !UIManager::instance().Opening(UIConst::mainPanel)) {
      Guard([&] { OpenMainScreen(fromSceneName); });
    }
  }
  Log::Info("LoadingCloud~8");
  if (auto* clouds = UIManager::instance().Get<LoadingScenePanel>(UIConst::loadingScenePanel)) {
    Log::Info("LoadingCloud~9");
    clouds->Hide();
  }
  // After a failure the parameters stay for the next switch that succeeds.
  if (!loading->hasFailed) Guard([&] { sceneParam.DoQuset(); });
  Log::Info("LoadingCloud~10");
}

void SceneLoader::Arrive(const std::string& sceneName) {
  MsgDef::MSG_POSTLOAD_SCENE.Send(sceneName);
  if (sceneName == LoginSceneName) UIManager::instance().CleartAllUI();
}

// The main screen stays between city and map, so this is the first arrival since the login or a side scene.
void SceneLoader::OpenMainScreen(const std::string& fromSceneName) {
  UIManager::instance().OpenUI(UIConst::mainPanel);
  Log::Info("！！！！！！！！！！LoginSucess ： ", fromSceneName, "  Login");
  LoginSucess(fromSceneName == LoginSceneName);
  UIManager::instance().OpenUI(UIConst::UIResFlyPanel);
}

void SceneLoader::LoginSucess(bool isSendNoti) {
  if (isSendNoti) {
    pb::LoginFBtoken message;
    if (VornSDK* startUp = VornSDK::instance()) message.set_token(startUp->firebaseToken);
    Log::Info("sendNoti");
    NetworkService::GameClientSend(ProtoDef::LOGIN_SUCCESSFUL, message);
  }
  needsTutorial(this);
}

void SceneLoader::OnRecvLoginMsg(const Message& message) {
  // From the login scene, OpenMainScreen makes the same report later, once city or map stands, so
  // only a login elsewhere is reported here.
  if (GameBase::Packet::Of(message).Status == 0 && CurSceneName != LoginSceneName) LoginSucess(true);
}
