// Something that is done when the server's clock shows a time:
//
//   AtServerTime renewal;
//   renewal.Set(refreshTime, [this] { Renew(); });
//
// Game time stands still while the app is in the background, so a countdown of the seconds that are left
// would come late by as long as the player was away. This one comes as soon as he is back.
#pragma once

#include "core/time/Timer.h"

class AtServerTime {
 public:
  AtServerTime() = default;
  AtServerTime(const AtServerTime&) = delete;
  ~AtServerTime() { Cancel(); }

  // In place of what was set before. A time that has passed counts as now.
  void Set(int time, std::function<void()> then);
  void Cancel() { timer.Destroy(); }

 private:
  Timer timer;
};
