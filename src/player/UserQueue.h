// The player's timed work: two builders, research, the camps, the hospital, the forge and the wall's repair.
//
//   auto* queue = UserQueue::instance().GetUserQueueMsgByBaseBuilding(building);
//   if (queue) label->SetText(queue->GetEndTimeStr());
//
// The server starts, moves and ends every job. Each change is told by "MSG_QUEUE_UPDATE", which carries the
// queue; after a login it carries none, as all have changed.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "core/Singleton.h"
#include "data/tables/PlayerTables.h"
#include "player/UserQueueMsg.h"

class BaseBuilding;

class UserQueue : public BaseGameSingleton<UserQueue> {
  COMPONENT(UserQueue, BaseGameSingleton<UserQueue>)
 public:
  enum QueueType : int {
    ALL,  // in questions: every queue
    BUILDING,
    SCIENCE,
    MOB_TRAINING,  // the camps, in the order of their building types
    GUNNER_TRAINING,
    RIDER_TRAINING,
    RIFLEMAN_TRAINING,
    HOSPITAL,
    EQUIP,
    WALL_REPAIR,
  };

  // A queue stays the same object, also after a new login that tells of it again. Where one is asked for, it
  // may be none.
  std::vector<UserQueueMsg*> QueueList(int type) const;
  UserQueueMsg* GetQueueByType(int type) const;
  UserQueueMsg* GetQueueByType(int type, int64_t targetID) const;
  UserQueueMsg* GetQueueById(int queueId) const;
  // The first that works on one of these troops.
  UserQueueMsg* GetUserQueueMsgByTargetId(const std::vector<const ConfArmy::Item*>& armys) const;
  // What goes on in a building: its own construction before what it does for the player.
  UserQueueMsg* GetUserQueueMsgByBaseBuilding(const BaseBuilding* building) const;

  // The builder who stays, and the second one, who may be hired for a time. Either may be none.
  std::array<UserQueueMsg*, 2> GetBuildingQueue() const;
  bool HaveFreeBuildingQueue() const;
  bool IsSecondQueueAlive() const;
  bool IsHaveFirstRecharge() const;  // the second builder stays for good
  // Asks for a builder who has so many seconds. The action learns whether there is one; if not, a panel
  // offers to hire him.
  void UseBuildingQueue(const std::function<void(bool)>& action, int needTime, BaseBuilding* baseBuilding,
                        int buildingType);

  void CancelRequest(int queueId);
  void SpeedUpRequestByItem(int queueId, int itemId, int amount);
  void SpeedUpRequestByGold(int queueId);
  void FreeRequest(int queueId);                         // finishes a job that is nearly done
  void QueueBuyRequest(int itemId, bool isImmediately);  // hires the second builder for an item or gold
  void AllianceHelpRequest(int queueId);

  // Takes over what the server tells of a queue.
  void QueueUpdate(const pb::UserQueueMsg& queueMsg);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnRecvLogin(const Message& message);
  void OnRecvQueueMsg(const Message& message);
  void OnRecvAllianceHelp(const Message& message);
  template<class Condition>
  UserQueueMsg* First(Condition condition) const;

  using QueueObjects = std::vector<std::unique_ptr<UserQueueMsg>>;
  QueueObjects queueList;  // in the order in which the server told of them
  QueueObjects former;     // kept from a new login's reply until it tells of the queues
};
