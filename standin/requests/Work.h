// The timed queues that builders, camps and the hospital work in.
#pragma once

#include <initializer_list>

#include "standin/Player.h"

namespace Work {

enum Type { Building = 1, Science = 2, Hospital = 7, Equipment = 8 };

inline bool Idle(const pb::UserQueueMsg& queue) {
  return queue.itemid() == 0;
}

// An idle queue of this type that lasts long enough, or a refusal.
pb::UserQueueMsg& FreeQueue(Player& player, int type, int64_t seconds);

// Both tell the client of the queue.
void Start(Player& player, pb::UserQueueMsg& queue, int itemId, int64_t targetId, int64_t seconds,
           int amount = 0);
void End(Player& player, pb::UserQueueMsg& queue);
// By so many seconds, at most to its end.
void Shorten(Player& player, pb::UserQueueMsg& queue, int64_t seconds);

int64_t FreeBuildingSeconds(const Player& player);  // that a builder finishes for nothing
void KeepSecondBuilder(Player& player);             // who never leaves again

// What cancelling and shortening mean to the jobs of a feature, by their queues' types:
//
//   const Work::Jobs jobs{{Work::Science}, CancelResearch};
class Jobs {
 public:
  using Function = void (*)(Player& player, const pb::UserQueueMsg& queue);
  // Shortened: after the job's end has moved.
  Jobs(std::initializer_list<int> types, Function cancel, Function shortened = nullptr);
};

}  // namespace Work
