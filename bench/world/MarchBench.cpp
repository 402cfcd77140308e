// What the server's news of one march costs while many are known.
#include "bench/world/EnterWorld.h"
#include "core/time/TimeUtils.h"
#include "proto/WorldMsg.pb.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/marches/WorldMapMarch.h"

namespace {

// Times and row follow from the id: march 7 began 10 seconds ago, ends 1007 seconds after its
// start and lies on row 107. Rows repeat after 1000 ids.
pb::WorldMarchResp MarchOf(int id) {
  pb::WorldMarchResp march;
  march.set_marchid(id);
  march.set_type(pb::WorldMarchResp::GATHER_RESOURCE);
  march.set_marchstate(pb::WorldMarchResp::MARCHING);
  march.set_starttime(TimeUtils::GetCurrentTimeSec() - 10);
  march.set_endtime(march.starttime() + 1000 + id);
  march.set_totaltime(1000 + id);
  march.mutable_owner()->set_k(1);
  for (auto [point, x] : {std::pair(march.mutable_startpoint(), 100), {march.mutable_targetpoint(), 200}}) {
    point->set_x(x);
    point->set_y(100 + id % 1000);
  }
  return march;
}

void Know(int from, int to) {
  for (int id = from; id <= to; ++id) MsgDef::MSG_SERVER_PUSH_MARCH.Send(MarchOf(id));
  FrameLoop::Step(0.016f);
}

// The best of many rounds, since other programs may interrupt any single one.
double SecondsOfAPush() {
  // Id 7 is among the first 50, so these pushes repeat a known march and the list keeps its size.
  const pb::WorldMarchResp march = MarchOf(7);
  double best = 1;
  for (int round = 0; round < 60; ++round) {
    best = std::min(best, Seconds([&] {
                      for (int i = 0; i < 100; ++i) MsgDef::MSG_SERVER_PUSH_MARCH.Send(march);
                    }));
  }
  // This is the time of 100 pushes, not of one; the factor cancels out in the ratio.
  return best;
}

RATIO(PushOfOneMarchAmong2000InsteadOf50, 1.3) {
  EnterWorld();
  WorldMapMarch::instance();
  WorldMapFootManager::instance();
  FrameLoop::Step(0.016f);
  Know(1, 50);
  const double few = SecondsOfAPush();
  Know(51, 2000);
  // Ids 1 to 2000 must be known, each once, or the comparison would be with another number of
  // marches.
  if (WorldMapMarch::instance().GetMarchList().size() != 2000) return -1;
  return SecondsOfAPush() / few;
}

}  // namespace
