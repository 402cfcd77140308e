/*
 * Picks, by a march's state, the two times that frame its present wait, and turns them into
 * seconds left and a share done.
 */
#include "world/marches/MarchClock.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "proto/WorldMsg.pb.h"

namespace {

MarchClock Between(int64_t start, int64_t end) {
  const int64_t now = TimeUtils::GetCurrentTimeSec();
  MarchClock clock{.runs = true};
  clock.left = static_cast<int>(std::max<int64_t>(end - now, 0));
  // An empty or reversed span keeps the default progress of 1, which also avoids a division by
  // zero. From 100 to 200, at 130, progress is 0.3 with 70 seconds left.
  if (end > start) {
    clock.progress =
        std::clamp(static_cast<float>(now - start) / static_cast<float>(end - start), 0.0f, 1.0f);
  }
  return clock;
}

}  // namespace

MarchClock MarchClock::Of(const pb::WorldMarchResp& march, const pb::WorldPointMsg* site) {
  constexpr int kNever = 2147483647;
  switch (march.marchstate()) {
    case pb::WorldMarchResp::MARCHING:
    case pb::WorldMarchResp::RETURNING:
      // The start is counted back from the end, in 64 bits so that the subtraction can't overflow
      // an int.
      return Between(int64_t{march.endtime()} - march.totaltime(), march.endtime());
    case pb::WorldMarchResp::GATHERING:
      return Between(march.initgatherstarttime(), march.gatherendtime());
    case pb::WorldMarchResp::RALLY_ASSEMBLING:
    case pb::WorldMarchResp::RALLY_ASSEMBLED:
      return Between(march.rallystarttime(), march.rallyendtime());
    case pb::WorldMarchResp::ENCAMPING:
      return site && site->flushtime() != kNever ? Between(site->buildtime(), site->flushtime())
                                                 : MarchClock();
    default:
      return {};
  }
}
