/*
 * Keeps the list of timed jobs in step with the server. A login rebuilds the whole list, while
 * later packets go through QueueUpdate, which rewrites one queue in place or appends it, and then
 * tells the listeners. The lookups scan that list in order and return pointers to objects it owns.
 * Requests only send: the local queue changes when a packet with the same opcode comes back. For
 * objects to outlive a new login, ClearData has to park them in former before OnRecvLogin runs.
 */
#include "player/UserQueue.h"

#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "city/panels/BuildingWorkerPanel.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(UserQueue)

namespace {

using QueueState = UserQueueMsg::QueueState;

bool IsIdle(const UserQueueMsg& builder) {
  return builder.itemId == 0;
}

// The second of expiry still counts as hired, and kForever passes the same comparison. A missing
// builder gives false, so callers may hand over the second slot unchecked.
bool IsHired(const UserQueueMsg* builder) {
  return builder && builder->expireTime >= TimeUtils::GetCurrentTimeSec();
}

// The queue's id travels in the request's itemid field; an item to pay with goes into item1
// instead.
pb::BuildingReqMsg About(int queueId) {
  pb::BuildingReqMsg request;
  request.set_itemid(queueId);
  return request;
}

}  // namespace

void UserQueue::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserQueue::OnRecvLogin);
  for (int opcode :
       std::initializer_list<int>{ProtoDef::PUSH_QUEUE_MSG, ProtoDef::QUEUE_Cancel, ProtoDef::QUEUE_SpeedUp,
                                  ProtoDef::QUEUE_ReqMsg, ProtoDef::QUEUE_BUY}) {
    Listen(Packet(opcode), &UserQueue::OnRecvQueueMsg);
  }
  Listen(Packet(ProtoDef::QUEUE_ALLIANCE_HELP_REQUEST), &UserQueue::OnRecvAllianceHelp);
}

void UserQueue::ClearData() {
  // Without this test, a second call before the login reply would overwrite the parked objects
  // with an empty list, and OnRecvLogin would find none to reuse.
  if (!queueList.empty()) former = std::exchange(queueList, {});
}

// Queues that the player had before stay the same objects, so that who speeds one up goes on with it.
void UserQueue::OnRecvLogin(const Message& message) {
  // Only parked objects can be matched below. Those that the reply doesn't name are destroyed when
  // this function returns.
  QueueObjects known = std::exchange(former, {});
  queueList.clear();
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  for (const pb::UserQueueMsg& told : login->queuelist().queuelist()) {
    // A match needs both id and type. The null test skips entries already moved out by an earlier
    // match, so an id told twice gets a fresh object the second time.
    auto same = std::ranges::find_if(known, [&](const auto& queue) {
      return queue && queue->qid == told.qid() && queue->type == told.type();
    });
    if (same == known.end()) {
      queueList.push_back(std::make_unique<UserQueueMsg>(told));
    } else {
      queueList.emplace_back(std::move(*same))->CloneFrom(told);
    }
  }
  // What shows a queue of the old login takes the new one, once all managers have their part of the reply.
  MsgDef::MSG_QUEUE_UPDATE.Send(nullptr, -1);
}

void UserQueue::OnRecvQueueMsg(const Message& message) {
  QueueUpdate(GameBase::Packet::Read<pb::UserQueueMsg>(message));
}

void UserQueue::OnRecvAllianceHelp(const Message& message) {
  UIManager::Tell("alliance_help_tip_4");
  OnRecvQueueMsg(message);
}

void UserQueue::QueueUpdate(const pb::UserQueueMsg& queueMsg) {
  UserQueueMsg* queue = GetQueueById(queueMsg.qid());
  if (queue) {
    queue->CloneFrom(queueMsg);
  } else {
    // The list owns its queues through pointers, so growing it doesn't move the objects that
    // others already point to.
    queue = queueList.emplace_back(std::make_unique<UserQueueMsg>(queueMsg)).get();
  }
  MsgDef::MSG_QUEUE_UPDATE.Send(queue);
}

template<class Condition>
UserQueueMsg* UserQueue::First(Condition condition) const {
  auto found = std::ranges::find_if(queueList, [&](auto& queue) { return condition(*queue); });
  return found == queueList.end() ? nullptr : found->get();
}

std::vector<UserQueueMsg*> UserQueue::QueueList(int type) const {
  std::vector<UserQueueMsg*> list;
  for (auto& queue : queueList) {
    if (type == ALL || queue->type == type) list.push_back(queue.get());
  }
  return list;
}

UserQueueMsg* UserQueue::GetQueueByType(int type) const {
  return First([=](auto& queue) { return queue.type == type; });
}

UserQueueMsg* UserQueue::GetQueueByType(int type, int64_t targetID) const {
  return First([=](auto& queue) { return queue.type == type && queue.targetId == targetID; });
}

UserQueueMsg* UserQueue::GetQueueById(int queueId) const {
  return First([=](auto& queue) { return queue.qid == queueId; });
}

UserQueueMsg* UserQueue::GetUserQueueMsgByTargetId(const std::vector<const ConfArmy::Item*>& armys) const {
  // The order of the queues decides which one is found, not the order of the troops. An empty list
  // of troops matches nothing.
  return First([&](auto& queue) {
    return std::ranges::any_of(armys, [&](auto* army) { return army->Id == queue.targetId; });
  });
}

UserQueueMsg* UserQueue::GetUserQueueMsgByBaseBuilding(const BaseBuilding* building) const {
  if (!building) return nullptr;
  // The time left is part of the condition, so a construction job that has run out no longer hides
  // what the building does for the player.
  UserQueueMsg* builder = First([&](auto& queue) {
    return queue.type == BUILDING && queue.targetId == building->id && queue.GetEndTime() > 0;
  });
  if (builder || building->level < 1) return builder;  // a ruin takes no part in what its like do
  if (dynamic_cast<const ArmyBuilding*>(building)) {
    return GetUserQueueMsgByTargetId(CityManager::GetBuildTrainArmys(building));
  }
  // With untilCollected a finished job still counts while its result waits. A hospital whose time
  // is up but which has healed troops to hand over is in state END and is returned; research has
  // no such state and gives null as soon as its time is up.
  auto working = [this](int type, bool untilCollected) {
    return First([=](auto& queue) {
      if (queue.type != type) return false;
      QueueState state = queue.GetState();
      return state == QueueState::PROCESSING || (untilCollected && state == QueueState::END);
    });
  };
  if (building->IsType(BuildingType::HOSPITAL)) return working(HOSPITAL, true);
  if (building->IsType(BuildingType::RESEARCH_INSTITUTE)) return working(SCIENCE, false);
  if (building->IsType(BuildingType::BLACKSMITH)) return working(EQUIP, true);
  return nullptr;
}

std::array<UserQueueMsg*, 2> UserQueue::GetBuildingQueue() const {
  std::array<UserQueueMsg*, 2> builders{};
  std::vector<UserQueueMsg*> all = QueueList(BUILDING);
  // Sorting by id makes the slots independent of the order in which the server told of the
  // builders.
  std::ranges::sort(all, {}, &UserQueueMsg::qid);
  for (UserQueueMsg* queue : all) {
    bool stays = queue->expireTime == UserQueueMsg::kForever;
    // The first permanent builder takes slot 0 and any other goes to slot 1. With ids 1 (hired)
    // and 2 (permanent), slot 0 holds 2 and slot 1 holds 1; if both are permanent, slot 0 holds 1
    // and slot 1 holds 2.
    builders[stays && !builders[0] ? 0 : 1] = queue;
  }
  return builders;
}

bool UserQueue::HaveFreeBuildingQueue() const {
  auto [first, second] = GetBuildingQueue();
  // A missing first builder counts as free, while a missing second one doesn't. UseBuildingQueue
  // follows the same rule.
  return !first || IsIdle(*first) || (IsHired(second) && IsIdle(*second));
}

bool UserQueue::IsSecondQueueAlive() const {
  return IsHired(GetBuildingQueue()[1]);
}

bool UserQueue::IsHaveFirstRecharge() const {
  UserQueueMsg* second = GetBuildingQueue()[1];
  return second && second->expireTime == UserQueueMsg::kForever;
}

// The first builder is preferred and needs no check of his time. The action is called exactly
// once, before this returns, and a refusal reaches it before the panel opens.
void UserQueue::UseBuildingQueue(const std::function<void(bool)>& action, int needTime,
                                 BaseBuilding* baseBuilding, int buildingType) {
  auto answer = [&](bool isFree) {
    if (action) action(isFree);
  };
  auto [first, second] = GetBuildingQueue();
  if (!first || IsIdle(*first)) return answer(true);
  if (!IsHired(second) || !IsIdle(*second)) {
    answer(false);
    // Reached when the second builder is missing, expired or busy.
    UIManager::Open(BuilderWanted{baseBuilding, buildingType});
  } else if (second->expireTime - TimeUtils::GetCurrentTimeSec() < needTime) {
    answer(false);
    UIManager::Open(LongJob{needTime});
  } else {
    answer(true);
  }
}

void UserQueue::CancelRequest(int queueId) {
  pb::ItemSpecMsg request;
  request.set_itemid(queueId);
  NetworkService::GameClientSend(ProtoDef::QUEUE_Cancel, request);
}

// Shares its opcode with SpeedUpRequestByGold. This one fills item1, while the other sets the
// immediate flag and names no item.
void UserQueue::SpeedUpRequestByItem(int queueId, int itemId, int amount) {
  pb::BuildingReqMsg request = About(queueId);
  request.mutable_item1()->set_itemid(itemId);
  request.mutable_item1()->set_itemcount(amount);
  NetworkService::GameClientSend(ProtoDef::QUEUE_SpeedUp, request);
}

void UserQueue::SpeedUpRequestByGold(int queueId) {
  pb::BuildingReqMsg request = About(queueId);
  request.set_isimmediately(true);
  NetworkService::GameClientSend(ProtoDef::QUEUE_SpeedUp, request);
}

void UserQueue::FreeRequest(int queueId) {
  NetworkService::GameClientSend(ProtoDef::QUEUE_ReqMsg, About(queueId));
}

void UserQueue::QueueBuyRequest(int itemId, bool isImmediately) {
  constexpr int kSecondBuilder = 1;
  // The request always names queue 1, whichever queues the list holds at the time.
  pb::BuildingReqMsg request = About(kSecondBuilder);
  request.mutable_item1()->set_itemid(itemId);
  request.set_isimmediately(isImmediately);
  NetworkService::GameClientSend(ProtoDef::QUEUE_BUY, request);
}

void UserQueue::AllianceHelpRequest(int queueId) {
  NetworkService::GameClientSend(ProtoDef::QUEUE_ALLIANCE_HELP_REQUEST, About(queueId));
}
