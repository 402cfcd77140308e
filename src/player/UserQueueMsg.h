// One line of timed work: a builder, a camp, the hospital. Panels hold it by Ref and read it live; the
// server's changes arrive in the same object. Times are the server's, durations in seconds.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Ref.h"

namespace pb {
class UserQueueMsg;
}

class UserQueueMsg : public Entity {
 public:
  enum class QueueState {
    PROCESSING = 1,
    END = 2,  // what was made waits to be collected
    DIE = 3,  // idle
  };
  static constexpr int kForever = 2147483647;

  int qid = 0;
  int type = 0;          // UserQueue::QueueType
  int itemId = 0;        // what is made; 0 while a builder is idle
  int64_t targetId = 0;  // what is worked on: a building by its id, troops by their type
  int params = 0;
  int level = 0;
  int helpFlag = 0;    // 0 until the alliance was asked for help
  int expireTime = 0;  // when a hired builder leaves; kForever for one who stays
  int startTime = 0;
  int finishTime = 0;
  int amount = 0;  // of troops
  int lastTime = 0;
  int pushState = 0;
  int endTime = 0;  // as planned at the start; tells the whole length

  explicit UserQueueMsg(const pb::UserQueueMsg& other) { CloneFrom(other); }
  void CloneFrom(const pb::UserQueueMsg& other);

  QueueState GetState() const;
  int GetEndTime() const;  // what is left of the job
  std::string GetEndTimeStr() const;
  float GetProcess() const;    // from 0 to 1, above it when the end has passed
  int GetFreeTime() const;     // a job with no more left than this is finished for free
  int GetRealEndTime() const;  // until then
  int64_t GetCost() const;     // in gold, to finish now

  bool CanHelp() const;
  bool CanCancel() const;
  bool CanGoldSpeedUp() const;
  bool CanItemSpeedUp();
  bool IsShowAllianceHelpBtn() const;
  bool IsShowFreeBtn() const { return GetRealEndTime() < 1; }
  bool IsShowSpeedUpBtn() const { return !IsShowAllianceHelpBtn() && GetRealEndTime() > 0; }
  std::string GetBuildingBarDes() const;  // what is being trained

  // Items that shorten this kind of work.
  const std::vector<int>& GetAvailableSpeedUpItem();
  // Those that the player has, then the artifacts in use that do the same.
  std::vector<int> GetOwnSpeedUpItem();

 private:
  bool IsTraining() const;

  std::optional<std::vector<int>> AvailableSpeedUpItem;  // kept, as finding them reads all items
};
