// The device that the game runs on. The screen, its frame rate and staying awake are Display's.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/scene/Event.h"

// The kind under which Android's settings list a notification.
struct NotificationChannel {
  std::string id, name, description;
  int importance = 0;  // 4: high
};

struct LocalNotification {
  int id = 0;
  std::string title, subtitle, text;
  int64_t fireTime = 0;                  // Unix seconds
  std::string smallIcon{}, largeIcon{};  // of the app's resources
  NotificationChannel channel{};
};

// Shows notifications while the game is closed. The phone's shell installs one; desktops have none.
class Notifier {
 public:
  virtual ~Notifier() = default;
  virtual void Schedule(const LocalNotification& notification) = 0;
  // Takes back what waits under this number and what is shown.
  virtual void Remove(int id) = 0;
};

class Device {
 public:
  enum class Platform { Other, Android, Ios };
  enum class Network { None, Carrier, Local };

  static Platform ThisPlatform();
  static bool IsDevelopmentBuild() { return isDevelopmentBuild; }
  static void SetDevelopmentBuild(bool value) { isDevelopmentBuild = value; }
  static std::string Model();
  static int MemoryMegabytes();
  static std::string Locale();  // language and region, such as "en_US"

  // How the device reaches the network. The phone's shell, or a test, may tell it instead.
  static Network Reachability();
  static void SetReachability(Network value);
  // What the on-screen keyboard hides, in pixels, as the phone's shell told it last.
  static int KeyboardHeight() { return keyboardHeight; }
  static void SetKeyboardHeight(int pixels) { keyboardHeight = pixels; }

  // In the system's browser. Refuses all but http and https.
  static bool OpenAddress(const std::string& address);
  static void CopyToClipboard(const std::string& text);
  static std::string Clipboard();

  static void SetNotifier(std::unique_ptr<Notifier> value);
  // False, with a log line, when nothing on this device can show it.
  static bool Notify(const LocalNotification& notification);
  static void RemoveNotification(int id);

  // The system is short of memory and asks for some.
  static Event<>& LowMemory();

 private:
  inline static bool isDevelopmentBuild = false;
  inline static int keyboardHeight = 0;
};

// One echo to an address or host name, measured in the background.
class Ping {
 public:
  explicit Ping(const std::string& address);
  bool IsDone() const;
  // The round trip; -1 while no answer has come, and for good when the address can't be reached.
  int Milliseconds() const;

 private:
  struct State;
  std::shared_ptr<State> state;
};
