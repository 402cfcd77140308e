// What a march waits for at present: its arrival, a full load, the start of its rally.
//
//   const MarchClock clock = MarchClock::Of(march);
//   bar->SetValue(clock.progress);
#pragma once

namespace pb {
class WorldMarchResp;
class WorldPointMsg;
}  // namespace pb

struct MarchClock {
  bool runs = false;   // else it waits for nothing
  int left = 0;        // seconds, never below 0
  float progress = 1;  // 0 to 1

  // Who builds or tears down something is as far as that point.
  static MarchClock Of(const pb::WorldMarchResp& march, const pb::WorldPointMsg* site = nullptr);
};
