// The timed queues that builders, camps and the hospital work in.
#pragma once

#include "standin/Player.h"

namespace Work {

enum Type { Building = 1, Science = 2, FirstCamp = 3, LastCamp = 6, Hospital = 7, Equipment = 8 };

inline bool Idle(const pb::UserQueueMsg& queue) {
  return queue.itemid() == 0;
}

// An idle queue of this type that lasts long enough, or a refusal.
pb::UserQueueMsg& FreeQueue(Player& player, int type, int64_t seconds);

// Both tell the client of the queue.
void Start(Player& player, pb::UserQueueMsg& queue, int itemId, int64_t targetId, int64_t seconds,
           int amount = 0);
void End(Player& player, pb::UserQueueMsg& queue);

}  // namespace Work

namespace City {
// What the cancelling of a builder's job does to its building.
void CancelWork(Player& player, const pb::UserQueueMsg& queue);
}  // namespace City

namespace Research {
void CancelWork(Player& player, const pb::UserQueueMsg& queue);
}  // namespace Research

namespace Troops {
void CancelWork(Player& player, const pb::UserQueueMsg& queue);
// After the end of a camp's or the hospital's job has moved.
void FollowQueue(Player& player, const pb::UserQueueMsg& queue);
}  // namespace Troops
