#include "startup/SceneLoader.h"

#include "core/Logger.h"
#include "core/MsgDef.h"
#include "data/bundles/AssetLoader.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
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
  Logger::LogWarning("sceneName", sceneName);
  switches.push_back({sceneName, {std::move(success)}});
  if (switches.size() == 1) running = StartRoutine(RunSwitches());
}

void SceneLoader::LoadOnce(const std::string& sceneName, std::function<void()> success) {
  const bool isComing =
      !switches.empty() && switches.back().sceneName == sceneName && Standing() != sceneName;
  if (!isComing) return LoadAsync(sceneName, std::move(success));
  switches.back().success.push_back(std::move(success));
}

void SceneLoader::DropWaiting() {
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
  Logger::Log("LoadingCloud~1");
  Ref<LoadingScenePanel> clouds = UIManager::instance().Get<LoadingScenePanel>(UIConst::loadingScenePanel);
  for (double waited = 0; clouds && !clouds->IsClosed() && waited <= kLongestWait; waited += Time::Frame()) {
    co_await NextFrame();
  }
}

void SceneLoader::PreLoad(const std::string& sceneName, const std::string& fromSceneName) {
  MsgDef::MSG_PRELOAD_SCENE.Send(sceneName);
  if (fromSceneName == WorldMapSceneName) {
    NetworkService::GameClientSend(ProtoDef::WORDLMAP_CLOSEMAP, pb::EmptyReq());
    Logger::Log("退出大世界场景");
  }
  UIManager::instance().ClearUI();
}

Routine SceneLoader::LoadScene(Switch& next) {
  const std::string fromSceneName = CurSceneName;
  Logger::Log("LoadingCloud~2");
  PreLoad(next.sceneName, fromSceneName);
  Logger::Log("LoadingCloud~3");
  auto loading = Scenes::LoadAsync(next.sceneName);
  Logger::Log("LoadingCloud~4");
  if (Time::Now() > unloadAssetTime) {
    unloadAssetTime = Time::Now() + kUnloadInterval;
    AssetLoader::UnloadUnused();
  }
  while (!loading->isDone) co_await NextFrame();
  Logger::Log("LoadingCloud~5");

  if (loading->hasFailed) {
    Logger::LogError("there is no scene ", next.sceneName);
  } else {
    arrived = next.sceneName;
    Guard([this] { sceneStands(this); });
    for (auto& success : std::exchange(next.success, {})) {
      if (success) Guard(success);
    }
    Logger::Log("LoadingCloud~6");
    CurSceneName = std::exchange(arrived, {});
    Guard([&] { Arrive(next.sceneName); });
    Logger::Log("LoadingCloud~7");
    if (next.sceneName == CitySceneName && !UIManager::instance().Opening(UIConst::mainPanel)) {
      Guard([&] { OpenMainScreen(fromSceneName); });
    }
  }
  Logger::Log("LoadingCloud~8");
  if (auto* clouds = UIManager::instance().Get<LoadingScenePanel>(UIConst::loadingScenePanel)) {
    Logger::Log("LoadingCloud~9");
    clouds->Hide();
  }
  if (!loading->hasFailed) Guard([&] { sceneParam.DoQuset(); });
  Logger::Log("LoadingCloud~10");
}

void SceneLoader::Arrive(const std::string& sceneName) {
  MsgDef::MSG_POSTLOAD_SCENE.Send(sceneName);
  if (sceneName == LoginSceneName) UIManager::instance().CleartAllUI();
}

// The main screen stays through later switches, so this is the first arrival since the login.
void SceneLoader::OpenMainScreen(const std::string& fromSceneName) {
  UIManager::instance().OpenUI(UIConst::mainPanel);
  Logger::Log("！！！！！！！！！！LoginSucess ： ", fromSceneName, "  Login");
  LoginSucess(fromSceneName == LoginSceneName);
  UIManager::instance().OpenUI(UIConst::UIResFlyPanel);
}

void SceneLoader::LoginSucess(bool isSendNoti) {
  if (isSendNoti) {
    pb::LoginFBtoken message;
    if (VornSDK* startUp = VornSDK::instance()) message.set_token(startUp->firebaseToken);
    Logger::Log("sendNoti");
    NetworkService::GameClientSend(ProtoDef::LOGIN_SUCCESSFUL, message);
  }
  needsTutorial(this);
}

void SceneLoader::OnRecvLoginMsg(const Message& message) {
  if (GameBase::Packet::Of(message).Status == 0 && CurSceneName != LoginSceneName) LoginSucess(true);
}
