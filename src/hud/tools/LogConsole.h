// What testers have on the phone instead of a terminal: the log of this run.
//
// Testers are all players of an internal edition, and those whom the game server marks. Nothing of the
// console exists for anybody else.
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <unordered_map>

#include "engine/scene/Component.h"
#include "engine/values/Log.h"

// Stands in the first scene and lasts.
class VornConsoleConfig : public Component {
  COMPONENT(VornConsoleConfig, Component, toggleKey, shakeToOpen, shakeAcceleration, restrictLogCount,
            maxLogs)
 public:
  static VornConsoleConfig* instance() { return current; }
  static bool IsTester();

  // Of the window that a scene may hold: see VornConsole.h.
  std::string toggleKey = "`";
  bool shakeToOpen = true;
  float shakeAcceleration = 3;    // squared, in g
  bool restrictLogCount = false;  // to maxLogs
  int maxLogs = 1000;

 protected:
  void OnStart() override;

 private:
  void BeginCreate(const Message&);  // each time the start-up begins
  void OnUpdateUserGeneral(const Message& message);
  void Offer();

  inline static Ref<VornConsoleConfig> current;
};

struct ConsoleLine {
  std::string message, stackTrace;
  Log::Level type = Log::Level::Info;
  int num = 1;  // how often it came
};

// Keeps the newest lines, as they came and with repeated ones counted.
class VornConsoleData : public Component {
  COMPONENT(VornConsoleData, Component)
 public:
  static VornConsoleData* instance() { return current; }

  std::deque<ConsoleLine> logs, collapseLogs;
  std::function<void(const ConsoleLine&)> onHandleLog;

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void HandleLog(const ConsoleLine& line);
  static std::string KeyOf(const ConsoleLine& line);

  std::unordered_map<std::string, int64_t> places;  // in collapseLogs, counted from the first line ever
  int64_t dropped = 0;                              // of collapseLogs
  int subscription = 0;
  inline static Ref<VornConsoleData> current;
};
