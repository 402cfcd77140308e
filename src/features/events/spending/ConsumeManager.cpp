/*
 * Holds one record per running spending event and talks to the server about it. Records arrive
 * with the login push, with a later push or as the reply to a request, and the latter two go
 * through Take, which swaps the old record of that event type for a new one. Claims and rankings
 * instead change the existing record in place. Pages hold shared pointers to the records and learn
 * of changes through messages, so a replaced record lives on until its last holder lets go.
 */
#include "features/events/spending/ConsumeManager.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/Cells.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/ActivityTemplate.h"
#include "features/quests/QuestInfo.h"
#include "features/shop/store/UserPurchase.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "player/SwitchServerData.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIConst.h"

REGISTER_COMPONENT(ConsumeManager)

namespace {

// The request goes by event type, while the event itself is known by id, so the id is translated
// first.
void AskFor(const ActivityPointer& event) {
  ConsumeManager::instance().ReqConsumeActivity(ActivityManager::GetEventType(event->id));
}

const EventPage events[]{
    EventPage(
        {.templateId = ConsumeManager::CONSUME_TYPE, .ask = AskFor, .panels = {&UIConst::consumeRankUI}}),
    EventPage({.templateId = UserPurchase::RebateCostGold, .ask = AskFor})};

}  // namespace

// ---- records

std::string ConsumePointVO::eventDesc() const {
  return QuestInfo(QuestInfo::ConsumeActivity, item->Id).DesWithCount(currentPoint);
}

ConsumeVO::ConsumeVO(const pb::CostActivityInfoResp& info)
    : curRank(info.rank()), curPoint(info.score()), costInfo(info) {
  id = info.activityid();
  startTime = info.starttimesec();
  endTime = info.endtimesec();
  // The table decides which tasks exist, and the server's numbers are laid over them. A row the
  // server doesn't mention stays Running with 0 points, and an entry without a row is found in
  // costInfo alone.
  for (const auto* row : ConfigLoader::Get<ConfEventCost>().dict.Where<&ConfEventCost::Item::EventId>(id)) {
    ConsumePointVO& task = pointItemList.emplace_back();
    task.item = row;
    auto told = std::ranges::find(info.datainfos(), row->Id, &pb::DataInfo::id);
    if (told == info.datainfos().end()) continue;
    task.currentPoint = told->num();
    task.state = told->state();
  }
}

// What can be claimed comes first then, and what was claimed last.
void ConsumeVO::Claim(int questId) {
  // The task exists twice, in costInfo and in pointItemList, and both copies must change or pages
  // that read different ones would disagree.
  for (pb::DataInfo& told : *costInfo.mutable_datainfos()) {
    if (told.id() == questId) told.set_state(ConsumePointVO::Claimed);
  }
  for (ConsumePointVO& task : pointItemList) {
    if (task.item->Id == questId) task.state = ConsumePointVO::Claimed;
  }
  std::ranges::stable_sort(pointItemList, {}, [](const ConsumePointVO& task) {
    // The states are Running 0, Claimable 1 and Claimed 2, so Claimable is moved to -1 to come
    // before Running. Equal states go by row id: with task 1 claimed, 2 running and 3 claimable,
    // the order becomes 3, 2, 1.
    const int order = task.state == ConsumePointVO::Claimable ? -1 : task.state;
    return std::pair(order, task.item->Id);
  });
}

// Seconds until the end, negative once the event is over; callers compare with 0 or clamp it.
int ConsumeVO::LeftTime() const {
  return endTime - TimeUtils::GetCurrentTimeSec();
}

// Looked up in the activity table at each call, as the record stores just the id. It is -1 if the
// table has no such row.
int ConsumeVO::eventType() const {
  auto* row = ActivityManager::RowOf(id);
  return row ? row->Type : -1;
}

bool ConsumeVO::HaveRedPoint() const {
  return std::ranges::count(pointItemList, ConsumePointVO::Claimable, &ConsumePointVO::state) > 0;
}

std::string ConsumeVO::formatRank() const {
  constexpr int kLast = 100;
  return curRank < 1 ? "~" : curRank > kLast ? "999+" : Concat(curRank);
}

std::vector<RankReward> ConsumeVO::GetRewardList() const {
  return RankReward::From(
      ConfigLoader::Get<ConfEventCostRank>().dict.Where<&ConfEventCostRank::Item::EventId>(id));
}

std::string ConsumeVO::Desc() const {
  int last = 0;
  for (const auto* row :
       ConfigLoader::Get<ConfEventCostRank>().dict.Where<&ConfEventCostRank::Item::EventId>(id)) {
    const std::vector<int> ranks = NumberList(row->Rank);
    // The last row that names ranks decides. Rows that read as {1, 1}, {2, 10} and {11, 100} put
    // 100 into the text.
    if (!ranks.empty()) last = ranks.back();
  }
  return Text::Format(ActivityManager::GetEventDescByEventId(id), last);
}

// ---- the manager

void ConsumeManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &ConsumeManager::OnRecvLoginPush);
  Listen(Packet(ProtoDef::PUSH_CONSUM_ACTIVITY), &ConsumeManager::RespConsumeActivity);
  Listen(MsgDef::MSG_LOAD_ACTIVITYLIST, &ConsumeManager::OnEvents);
}

bool ConsumeManager::IsConsumeSwitchOpen() {
  constexpr int kSpending = 20;
  return SwitchServerData::instance().GetSwitchBool(kSpending);
}

bool ConsumeManager::IsSwitchOpen() {
  constexpr int kRebate = 23;
  // Either switch is enough for the records to be loaded, whereas the HUD button needs the first
  // one.
  return IsConsumeSwitchOpen() || SwitchServerData::instance().GetSwitchBool(kRebate);
}

void ConsumeManager::OnRecvLoginPush(const Message& message) {
  // Cleared before the switches are looked at, so that no record from an earlier login survives
  // when both are off.
  consumeList.clear();
  if (!IsSwitchOpen()) return;
  const auto push = GameBase::Packet::Read<pb::LoginPushMsg>(message);
  for (const auto& info : push.costactivityinforesp()) {
    // An activityid of 0 means that there is no event, so it makes no record.
    if (info.activityid() != 0) consumeList.push_back(std::make_shared<ConsumeVO>(info));
  }
  Dispatcher::Send(MsgDef::MSG_CONSUME_MESSAGE);
}

// An event that is over takes its record along. That of its next round follows.
void ConsumeManager::OnEvents(const Message&) {
  const auto isGone = [](const Record& record) { return ActivityManager::instance().IsGone(record->id); };
  if (std::erase_if(consumeList, isGone) > 0) Dispatcher::Send(MsgDef::MSG_CONSUME_MESSAGE);
}

void ConsumeManager::RespConsumeActivity(const Message& message) {
  Take(GameBase::Packet::Read<pb::CostActivityInfoResp>(message));
}

void ConsumeManager::Take(const pb::CostActivityInfoResp& info) {
  // The old record is matched by type, not by id, because a new round of the event may come under
  // another id. If the reply's activityid is 0, the old record goes and nothing takes its place.
  std::erase_if(consumeList,
                [&](const Record& record) { return record->eventType() == info.eventsubtype(); });
  if (info.activityid() != 0) consumeList.push_back(std::make_shared<ConsumeVO>(info));
  Dispatcher::Send(MsgDef::MSG_CONSUME_MESSAGE);
}

void ConsumeManager::ReqConsumeActivity(int eventType) {
  if (!IsSwitchOpen()) return;
  pb::CostActivityInfoReq request;
  request.set_eventsubtype(eventType);
  Ask(this, ProtoDef::GET_CONSUME_ACTIVITY, request, [this](const auto& info) { Take(info); });
}

void ConsumeManager::ReqConsumeReward(int questId, int activityId) {
  pb::GetCostActivityRewardReq request;
  request.set_activityid(activityId);
  request.set_questid(questId);
  Ask(this, ProtoDef::GET_CONSUME_REWARD, request, [this](const auto& reply) {
    Rewards::ShowRewardMsg(reply.reward());
    // The ids come from the reply, and the record is looked up afresh, since it may have been
    // replaced or removed while the request was under way. The reward is shown either way.
    if (Record record = Find(reply.activityid())) record->Claim(reply.questid());
    MsgDef::MSG_CONSUME_UPDATE_POINT.Send(reply.questid());
  });
}

void ConsumeManager::ReqConsumeRank(int activityId) {
  pb::GetCostActivityRankReq request;
  request.set_activityid(activityId);
  Ask(this, ProtoDef::GET_CONSUME_RANK, request, [this](const auto& reply) {
    if (Record record = Find(reply.activityid())) {
      // The ranking lives in the record, so a record that replaces this one starts with an empty
      // ranking until it is asked for again.
      record->dashBoardList.assign(reply.playerrankinfos().begin(), reply.playerrankinfos().end());
    }
    Dispatcher::Send(MsgDef::MSG_CONSUME_LOAD_RANK);
  });
}

ConsumeManager::Record ConsumeManager::Find(int activityId) const {
  auto found = std::ranges::find(consumeList, activityId, [](auto& record) { return record->id; });
  return found == consumeList.end() ? nullptr : *found;
}

ConsumeManager::Record ConsumeManager::GetConsumeByEventType(int eventType) const {
  auto found = std::ranges::find(consumeList, eventType, [](auto& record) { return record->eventType(); });
  return found == consumeList.end() ? nullptr : *found;
}

bool ConsumeManager::IsOpen(int eventType) const {
  const Record record = GetConsumeByEventType(eventType);
  // A record can outlast its event until the next activity list arrives, so its existence alone
  // doesn't mean open.
  return record && record->LeftTime() > 0;
}

bool ConsumeManager::HaveRedPoint(int eventType) const {
  const Record record = GetConsumeByEventType(eventType);
  return record && record->HaveRedPoint();
}
