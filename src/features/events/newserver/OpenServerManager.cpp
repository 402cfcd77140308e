/*
 * Keeps the record of the new server event: its tasks, boxes, badges and offers. ReqOpenServerInfo
 * builds the record, pushes and replies then change it, and views are told by messages, one for
 * tasks and boxes and another for the exchange. Replies come later than their requests, so each
 * handler that needs an existing record checks for it first. Tasks and offers point to config rows
 * and add to them what the server tells.
 */
#include "features/events/newserver/OpenServerManager.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/Cells.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/hero/UserGeneral.h"
#include "features/quests/QuestInfo.h"
#include "net/Ask.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(OpenServerManager)

std::string OpenServerEventVO::Desc() const {
  return QuestInfo(QuestInfo::Activity, item->Id).DesWithCount(process);
}

bool OpenServerEventVO::HasGoTo() const {
  constexpr int kSignIn = 61;
  return item->MissionType != kSignIn;
}

void OpenServerEventVO::GoTo() const {
  UIManager::instance().CloseUI(UIConst::activityMainPanel);
  std::make_shared<QuestInfo>(QuestInfo::Activity, item->Id)->GoTo();
}

int OpenExchangeItemVO::Price() const {
  const std::vector<int> cost = NumberList(item->Cost);
  // The price is the second number, so a cost of 7 and 30 gives 30. A shorter list makes the offer
  // cost 0.
  return cost.size() < 2 ? 0 : cost[1];
}

bool OpenExchangeItemVO::IsReachVIPLevel() const {
  return UserGeneral::instance().UserGeneralMsg().viplevel() >= item->Vip;
}

int OpenServerVO::unlockIndex() const {
  constexpr int kDay = 86400;
  // Counts from 0: two and a half days after the start are 216000 seconds, which gives 2, the
  // third day. The clamp keeps times before the start at 0 and late ones at the last day.
  return std::clamp((TimeUtils::GetCurrentTimeSec() - startTime) / kDay, 0, OpenServerManager::kDays - 1);
}

int OpenServerVO::leftTime() const {
  return std::max(endTime - TimeUtils::GetCurrentTimeSec(), 0);
}

std::vector<OpenServerEventVO> OpenServerVO::TasksOf(int day, int tab) const {
  std::vector<OpenServerEventVO> tasks;
  std::ranges::copy_if(eventList, std::back_inserter(tasks), [=](const OpenServerEventVO& task) {
    return task.item->Day == day && task.item->Tab == tab;
  });
  std::ranges::stable_sort(tasks, {}, [](const OpenServerEventVO& task) {
    // Tasks whose reward can be fetched come first by sorting as -1; the others follow by their
    // state's number, and tasks of equal state by id.
    const int order = task.state == OpenServerEventVO::CAN ? -1 : task.state;
    return std::pair(order, task.item->Id);
  });
  return tasks;
}

bool OpenServerVO::HaveReward(int day, int tab) const {
  return std::ranges::any_of(eventList, [=](const OpenServerEventVO& task) {
    // Tab 0 stands for every tab of the day.
    return task.item->Day == day && (tab == 0 || task.item->Tab == tab) &&
           task.state == OpenServerEventVO::CAN;
  });
}

OpenServerVO::Box OpenServerVO::StateOf(int box) const {
  // Tested first, as a box may be in both lists, and then both of its parts are taken.
  if (std::ranges::count(info.boxids(), box) > 0) return AllTaken;
  return std::ranges::count(info.freeboxids(), box) > 0 ? FreeTaken : Nothing;
}

// ---- the manager

void OpenServerManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_ACTIVITY_OPEN_INFO), &OpenServerManager::RespActivityOpenServerInfo);
  Listen(ActivityManager::MSG_NEW_DAY, &OpenServerManager::OnNewDay);
}

// It has tasks of its own, some of which may be done.
void OpenServerManager::OnNewDay(const Message&) {
  if (ActivityManager::instance().IsActivityOpen(kEvent)) ReqOpenServerInfo();
}

void OpenServerManager::ReqOpenServerInfo() {
  Ask(this, ProtoDef::GET_USERSERVER_INFO, pb::GetUserServerActInfoReq(), [this](const auto& info) {
    // An equal start time means the same round. Its offers are carried over with their counts;
    // those of another round are dropped.
    const bool isSameRound = record && record->startTime == info.starttime();
    auto offers = isSameRound ? record->exchangeList : std::vector<OpenExchangeItemVO>();
    record = std::make_shared<OpenServerVO>();
    record->id = kEvent;
    record->startTime = info.starttime();
    record->endTime = info.endttime();
    record->info = info;
    record->badgePoint = info.point();
    // Takes what was already spent off the points told. With 500 points, three purchases at 30 and
    // one at 100 leave 310. With no offers carried over nothing is taken off here, and
    // ReqOpenExchangeInfo sets the number later.
    for (const OpenExchangeItemVO& offer : offers) record->badgePoint -= offer.Price() * offer.exchangeCount;
    record->exchangeList = std::move(offers);
    // Every task of the table is listed first, because SeedEventList only updates tasks that are
    // already there.
    for (const auto& row : ConfigLoader::Get<ConfEventSevenDay>().dict) {
      record->eventList.push_back({&row});
    }
    SeedEventList(info.useracttemps());
  });
}

void OpenServerManager::RespActivityOpenServerInfo(const Message& message) {
  const auto push = GameBase::Packet::Read<pb::UserServerActInfoResp>(message);
  // A push brings progress but cannot build a record, so one that comes before the first
  // ReqOpenServerInfo answer is ignored.
  if (record) SeedEventList(push.useracttemps());
}

// Updates the tasks that are named and leaves the rest as they were; ids without a task are
// skipped. The record must exist. Views are told once, after the last task.
template<class Tasks>
void OpenServerManager::SeedEventList(const Tasks& tasks) {
  for (const pb::UserActivityTemp& told : tasks) {
    for (OpenServerEventVO& task : record->eventList) {
      if (task.item->Id != told.tempid()) continue;
      task.process = told.process();
      task.state = told.state();
    }
  }
  Changed();
}

void OpenServerManager::Changed() const {
  bool waits = false;
  // Task days count from 1 and unlockIndex from 0, so index 2 checks days 1 to 3. Rewards of days
  // still locked do not light the red point.
  for (int day = 1; day <= record->unlockIndex() + 1; ++day) waits |= record->HaveReward(day);
  ActivityManager::instance().UpdateEventRedPoint(kEvent, waits);
  Dispatcher::Send(MsgDef::MSG_ACTIVITY_LOAD_OPEN_SERVER);
}

void OpenServerManager::ReqOpenServerReward(int taskId) {
  pb::GetUserServerActRewardReq request;
  request.set_tempid(taskId);
  Ask(this, ProtoDef::SEND_USERSERVER_REWARD, request, [this, taskId](const auto& reply) {
    Rewards::ShowRewardMsg(reply.reward());
    // The reward is shown in any case; just the bookkeeping needs a record.
    if (!record) return;
    record->info.set_point(reply.point());
    for (OpenServerEventVO& task : record->eventList) {
      // Marked here, so the task's button and the red point change without waiting for a push.
      if (task.item->Id == taskId) task.state = OpenServerEventVO::GOT;
    }
    Changed();
  });
}

// The parts are bit flags and may be combined: with Free and Vip both set, the id joins both lists
// and StateOf gives AllTaken; with Free alone it gives FreeTaken.
void OpenServerManager::OpenBoxRequest(int id, int parts) {
  Ask(this, ProtoDef::OPEN_SERVER_BOX, Plain::Int32(id), [this, id, parts](const auto& reward) {
    Rewards::ShowRewardMsg(reward);
    UIManager::instance().CloseUI(UIConst::openServerExchagePanel);
    if (!record) return;
    if (parts & Free) record->info.add_freeboxids(id);
    if (parts & Vip) record->info.add_boxids(id);
    Changed();
  });
}

// ---- the exchange

void OpenServerManager::SeedExchange(const pb::GetServerActExchangeInfoResp& told) {
  // Rebuilt from the config table, so offers the server does not mention still appear, with a
  // count of 0. The record must exist.
  record->exchangeList.clear();
  for (const auto* row :
       ConfigLoader::Get<ConfEventExchange>().dict.Where<&ConfEventExchange::Item::EventId>(kEvent)) {
    auto known = std::ranges::find(told.infos(), row->Id, &pb::ExchangeInfo::exchangeid);
    record->exchangeList.push_back({row, known == told.infos().end() ? 0 : known->exchangednum()});
  }
  Dispatcher::Send(MsgDef::MSG_ACTIVITY_LOAD_OPEN_EXCHANGE);
}

void OpenServerManager::ReqOpenExchangeInfo() {
  Ask(this, ProtoDef::GET_USERSERVER_EXCHANGE, pb::GetServerActExchangeInfoReq(), [this](const auto& told) {
    if (record) SeedExchange(told);
  });
  // Offers and badges come in two separate answers. Each changes its own part of the record and
  // sends the message, so their order does not matter.
  Ask(this, ProtoDef::GET_USERSERVER_CHEST, pb::GetServerActPointReq(), [this](const auto& told) {
    if (!record) return;
    record->badgePoint = told.point();
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_LOAD_OPEN_EXCHANGE);
  });
}

void OpenServerManager::ReqOpenServerExchange(int id) {
  pb::ServerActExchangeReq request;
  request.set_exchangeid(id);
  Ask(this, ProtoDef::SEND_USERSERVER_EXCHANGE, request, [this](const auto& reply) {
    Rewards::ShowRewardWindow(reply.reward());
    if (!record) return;
    auto offer = std::ranges::find(record->exchangeList, reply.exchangeid(),
                                   [](const OpenExchangeItemVO& one) { return one.item->Id; });
    // The list may have been replaced since the request, so the offer may be gone; then no badges
    // are taken off.
    if (offer == record->exchangeList.end()) return;
    // The price of one purchase is taken off here, so 310 badges become 280 at a price of 30,
    // while the count is the server's own total and simply replaces the old one.
    record->badgePoint -= offer->Price();
    offer->exchangeCount = reply.exchangednum();
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_LOAD_OPEN_EXCHANGE);
  });
}
