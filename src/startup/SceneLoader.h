// Switches between the game's scenes, behind a curtain of clouds.
//
//   SceneLoader::instance().LoadAsync(SceneLoader::WorldMapSceneName);
//
// "MSG_PRELOAD_SCENE" tells that the old scene goes, "MSG_POSTLOAD_SCENE" that the new one stands; both carry
// the new one's name and are heard at once.
#pragma once

#include <deque>
#include <functional>
#include <string>

#include "core/RectPoint.h"
#include "core/Singleton.h"
#include "engine/scene/Event.h"

// What to show and do once the next scene stands.
struct SceneParam {
  Vector2Int focusPoint{-1, -1};  // a tile of the world map; (-1, -1): the player's city
  int serverId = 0;               // the kingdom of that tile
  bool focusCity = false;         // a city stands there, which is larger than a tile

  std::function<void()> questGoTo;       // leads on to a quest's target, once
  std::function<void()> noviceGuidGoTo;  // the tutorial's current step; the tutorial takes it away

  void DoQuset();
};

class SceneLoader : public BaseGameSingleton<SceneLoader> {
  COMPONENT(SceneLoader, BaseGameSingleton<SceneLoader>, CurSceneName)
 public:
  static constexpr char CitySceneName[] = "City";
  static constexpr char WorldMapSceneName[] = "WorldMap";
  static constexpr char LoginSceneName[] = "Login";
  static constexpr char GirlSceneName[] = "Girl";
  static constexpr char WildShootingName[] = "dj";

  // The tutorial shall ask for its records of the player and of the account.
  inline static Event<> needsTutorial;

  // A new scene stands, and nobody's `success` has run yet.
  inline static Event<> sceneStands;

  // Scenes asked for during a switch follow one another. `success` runs before the new scene is announced,
  // and not at all when it can't be loaded: the old one then stays.
  void LoadAsync(const std::string& sceneName, std::function<void()> success = nullptr);
  // The same, but a scene that is on its way already isn't loaded again.
  void LoadOnce(const std::string& sceneName, std::function<void()> success = nullptr);
  // Drops the switches that haven't left the old scene yet.
  void DropWaiting();
  // Leaves the old scene as a switch does, without loading another.
  void PreLoad(const std::string& sceneName, const std::string& fromSceneName);
  // The game server hears where to send notifications, and tells the tutorial's records.
  void LoginSucess(bool isSendNoti);

  std::string CurSceneName = LoginSceneName;  // the old one until the new one is loaded
  // The same, but right also while the actions of a switch run.
  const std::string& Standing() const { return arrived.empty() ? CurSceneName : arrived; }
  SceneParam sceneParam;

 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  struct Switch {
    std::string sceneName;
    std::vector<std::function<void()>> success;
  };
  Routine RunSwitches();
  Routine CloseClouds();
  Routine LoadScene(Switch& next);
  void Arrive(const std::string& sceneName);
  void OpenMainScreen(const std::string& fromSceneName);
  void OnRecvLoginMsg(const Message& message);

  std::deque<Switch> switches;  // the first is going on
  RoutineHandle running;
  bool isLoading = false;      // the first has left the old scene
  std::string arrived;         // its scene, until the name changes
  double unloadAssetTime = 0;  // no earlier than this are unused assets dropped again
};
