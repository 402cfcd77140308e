/*
 * Keeps one shared record per event and fills it from the server. The info reply sets the day, the
 * castle level and the claim states, while pushes bring only points and ranks; goals come from the
 * config table and are matched to what was told. Replies and pushes end in a message, on which the
 * panels read the record again. Days and thresholds count from 1, and step 0 stands for the whole
 * event.
 */
#include "features/events/points/WestOverlordManager.h"

#include <numeric>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/BeautyTables.h"
#include "data/tables/Cells.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/Rewards.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(WestOverlordManager)

namespace {

constexpr int kDays = 5, kDay = 86400;

// Index counts from 1, and one outside the list gives 0 instead of a read past its end: of the
// parts 100, 300 and 600, index 2 gives 300 and index 4 gives 0.
int Part(std::string_view list, int index) {
  const std::vector<int> parts = NumberList(list);
  return index >= 1 && index <= std::ssize(parts) ? parts[index - 1] : 0;
}

}  // namespace

// ---- records

int WestOverlordPointVO::PointCount() const {
  return static_cast<int>(NumberList(item->Condition).size());
}

int WestOverlordPointVO::point(int index) const {
  return Part(item->Condition, index);
}

int WestOverlordPointVO::Reward(int index) const {
  return Part(item->Reward, index);
}

int WestOverlordVO::LeftTime() const {
  return std::max(endTime - TimeUtils::GetCurrentTimeSec(), 0);
}

// Days before the last end a whole number of days ahead of endTime, so the remainder is what is
// left of the day: with 200000 seconds to go, 200000 % 86400 leaves 27200. This needs an event
// that spans whole days. The last day runs to endTime.
int WestOverlordVO::StepLeftTime() const {
  return currentStep < kDays ? LeftTime() % kDay : LeftTime();
}

// Goes by the day stored last, so it turns true when the clock passes that day's end and the next
// day's goals haven't been loaded yet. Day 2 ends at startTime + 172800, or at endTime if that is
// earlier.
bool WestOverlordVO::IsStepOver() const {
  const int lastsUntil = currentStep < kDays ? std::min(startTime + currentStep * kDay, endTime) : endTime;
  return TimeUtils::GetCurrentTimeSec() >= lastsUntil;
}

// Needs castleLevel and currentStep from Seed. The pointer leads into pointItemList, so don't keep
// it across a Seed, which may replace the list.
const WestOverlordPointVO* WestOverlordVO::Today() const {
  auto found = std::ranges::find_if(pointItemList, [this](const WestOverlordPointVO& goals) {
    return goals.item->Day == currentStep && goals.item->CastleLevel == castleLevel;
  });
  return found == pointItemList.end() ? nullptr : &*found;
}

void WestOverlordVO::Seed(const pb::GetWestLordActInfoResp& info) {
  // Another start time means a new run of the event: points, rankings and goals of the old one are
  // dropped and the id is carried over. A startTime of 0 counts as not seeded yet, so what a push
  // left before is kept.
  if (startTime != 0 && startTime != info.starttime()) {
    WestOverlordVO next;
    next.id = id;
    *this = std::move(next);
  }
  startTime = info.starttime();
  endTime = info.endttime();
  curPoint = info.mypoint();
  curRank = info.myrank();
  castleLevel = info.castlelevel();
  // The UI takes currentStep - 1 as an index, so a day out of range is pulled in: 0 becomes 1 and
  // 6 becomes 5.
  currentStep = std::clamp(info.day(), 1, kDays);
  // States are kept by threshold number alone, so those of the last day must go before new ones
  // come. The castle level is set earlier because the matching below reads it.
  rewardStatus.clear();
  SeedPointInfos(info.pointinfos(), true);
}

// What was claimed stays so, also when a push says nothing of it.
template<class Points>
void WestOverlordVO::SeedPointInfos(const Points& points, bool isWhole) {
  // Filled once per run with the event's rows for all days and castle levels. The entries only
  // point to rows of the config table.
  if (pointItemList.empty()) {
    for (const auto* row :
         ConfigLoader::Get<ConfEventWestlord>().dict.Where<&ConfEventWestlord::Item::EventId>(id)) {
      pointItemList.push_back({row});
    }
  }
  for (const pb::ViewPointInfo& told : points) {
    auto goals = std::ranges::find_if(pointItemList, [&](const WestOverlordPointVO& one) {
      return one.item->Id == told.id() && one.item->CastleLevel == castleLevel;
    });
    if (goals == pointItemList.end()) continue;
    goals->currentPoint = told.point();
    for (int index = 1; index <= goals->PointCount(); ++index) {
      int& state = rewardStatus[index];
      auto known = told.rewardmap().find(index);
      // A whole reply decides the state itself. In a push, or for a threshold that the reply
      // leaves out, it follows from the points: with 500 points and thresholds of 300 and 600, the
      // first becomes Claimable and the second Running.
      if (isWhole && known != told.rewardmap().end()) {
        state = known->second;
      } else if (state != Claimed) {
        state = told.point() >= goals->point(index) ? Claimable : Running;
      }
    }
    // rewardStatus holds the states of one set of goals, so the first match ends the search.
    break;
  }
  CountRewards();
}

void WestOverlordVO::CountRewards() const {
  const auto count = std::ranges::count_if(
      rewardStatus, [](auto& entry) { return entry.second == WestOverlordVO::Claimable; });
  ActivityManager::instance().UpdateEventRedPoint(id, static_cast<int>(count));
}

// Pushes tell it too, but only when points come in.
void WestOverlordVO::FindOwnPlace() {
  const auto& places = dashBoardDic[0];
  const auto own = std::ranges::find(places, PlayerInfo::Uid(), &pb::PlayerRankInfo::uid);
  // The sum of the days serves a player who isn't in the list; totalRank then keeps its last
  // value. So the points must be filled before this runs.
  totalPoint = std::accumulate(points.begin(), points.end(), 0);
  if (own == places.end()) return;
  totalPoint = static_cast<int>(own->score());
  totalRank = own->rank();
}

// A day without rewards of its own has those of the whole event.
std::vector<RankReward> WestOverlordVO::GetRewardList(int step) const {
  const auto& rows = ConfigLoader::Get<ConfEventRank>().dict;
  const auto& own = rows.Where<&ConfEventRank::Item::EventId, &ConfEventRank::Item::Day>(id, step);
  return RankReward::From(
      !own.empty() ? own : rows.Where<&ConfEventRank::Item::EventId, &ConfEventRank::Item::Day>(id, 0));
}

// ---- the manager

void WestOverlordManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_WESTLORD_RANK), &WestOverlordManager::PushWestOverLordRank);
  Listen(ActivityManager::MSG_NEW_DAY, &WestOverlordManager::OnNewDay);
}

// It has goals of its own.
void WestOverlordManager::OnNewDay(const Message&) {
  // Only events that already have a record are asked for again. Their keys exist, so the Find
  // inside the request adds nothing to the map during the loop.
  for (const auto& [event, record] : WestOverLordDic) {
    if (ActivityManager::instance().IsActivityOpen(event)) ReqWestOverLordInfo(event);
  }
}

// Panels and pending replies hold the same record, which is filled in place, so they see new data
// without fetching it again.
WestOverlordManager::Record WestOverlordManager::Find(int activityId) {
  Record& record = WestOverLordDic[activityId];
  if (!record) {
    record = std::make_shared<WestOverlordVO>();
    record->id = activityId;
  }
  return record;
}

void WestOverlordManager::ReqWestOverLordInfo(int activityId) {
  pb::GetWestLordActInfoReq request;
  request.set_activityid(activityId);
  Ask(this, ProtoDef::GET_WESTLORD_INFO, request, [record = Find(activityId)](const auto& info) {
    record->Seed(info);
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_LOAD_WEST_SERVER);
  });
}

void WestOverlordManager::PushWestOverLordRank(const Message& message) {
  const auto push = GameBase::Packet::Read<pb::WestlordInfoResp>(message);
  const Record record = Find(push.activityid());
  record->totalPoint = push.mypoint();
  record->totalRank = push.myrank();
  record->curPoint = push.curpoint();
  record->curRank = push.currank();
  record->SeedPointInfos(push.pointinfos(), false);
  Dispatcher::Send(MsgDef::MSG_ACTIVITY_LOAD_WEST_SERVER);
}

void WestOverlordManager::ReqWestOverLordRank(int activityId, int step) {
  pb::GetWestLordActRankReq request;
  request.set_activityid(activityId);
  // The step goes out as the rank type unchanged: 0 for the whole event, otherwise the day.
  request.set_ranktype(static_cast<pb::GetWestLordActRankReq::RankType>(step));
  Ask(this, ProtoDef::GET_WESTLORD_RANK, request, [record = Find(activityId), step](const auto& reply) {
    auto& places = record->dashBoardDic[step];
    places.clear();
    for (const pb::WestLordRankInfo& told : reply.rankinfos()) {
      pb::PlayerRankInfo& place = places.emplace_back();
      place.set_rank(told.rank());
      place.set_uid(told.uid());
      place.set_name(told.playername());
      place.set_alliancetag(told.alliancetag());
      place.set_score(told.point());
    }
    // Bounded by the array and by the reply: with three entries only the first three days are
    // written, and the others keep their values.
    for (int day = 0; day < std::min(kDays, reply.ranks_size()); ++day)
      record->points[day] = reply.ranks(day).rank();
    if (step == 0) record->FindOwnPlace();
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_LOAD_WEST_RANK);
  });
}

void WestOverlordManager::Claim(int activityId, int index) {
  const Record record = Find(activityId);
  const WestOverlordPointVO* goals = record->Today();
  // An index without a state gets a new one of 0, which is Running, and is turned away like any
  // other that isn't Claimable.
  if (!goals || record->rewardStatus[index] != WestOverlordVO::Claimable) return;
  if (record->IsStepOver()) return UIManager::Tell("activity.westreward.desc");  // it has been sent
  pb::GetWestLordRewardReq request;
  request.set_activityid(activityId);
  request.set_conditionid(goals->item->Id);
  request.set_rank(index);
  Ask(this, ProtoDef::GET_WESTLORD_REWARD, request, [record, index](const auto& reply) {
    Rewards::ShowRewardMsg(reply.reward());
    // Changed only once the server has answered, and before the count, so that this reward no
    // longer adds to the red point.
    record->rewardStatus[index] = WestOverlordVO::Claimed;
    record->CountRewards();
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_LOAD_WEST_SERVER);
  });
}

// ---- how points are earned

std::vector<WestRankDesc> WestOverlordManager::GetRankDayDesc(int type) {
  std::vector<WestRankDesc> lines;
  // Adds one line, unless the score isn't above 0, as such a source earns nothing. The number
  // picks the text: 4 gives the key new.rank.4.desc.
  auto add = [&](int text, const auto& what, const auto& score) {
    if (!(score > 0)) return;
    lines.push_back({Text::Format(Language::GetLang(Concat("new.rank.", text, ".desc")), what),
                     Text::Format(Language::GetLang("new.rank.point"), score)});
  };
  auto addResources = [&](std::initializer_list<int> ids) {
    for (int id : ids) {
      auto* row = ConfigLoader::Row<ConfProperty>(id);
      if (row)
        add(type == 10001              ? 1
            : id == RewardIds::HEROEXP ? 7
                                       : 8,
            Language::GetLang(row->Name), row->EventScore);
    }
  };
  auto addItem = [&](int id) {
    if (auto* row = ConfigLoader::Row<ConfItem>(id)) add(8, Language::GetLang(row->Name), row->EventScore);
  };
  // Walks the ten ids from 1020101 to 1020110, skipping those without a row. The member pointer
  // picks the score column, so training and killing share the loop.
  auto addTroops = [&](int text, int ConfArmy::Item::*score) {
    constexpr int kFirst = 1020101, kTiers = 10;
    for (int id = kFirst; id < kFirst + kTiers; ++id) {
      if (auto* row = ConfigLoader::Row<ConfArmy>(id)) add(text, row->Level, row->*score);
    }
  };
  constexpr int kMaterial = 1040019;
  switch (type) {
    case 10001:
      addResources({1000001, 1000002, 1000003, 1000004});
      break;
    case 10002:
      add(2, "", 1);
      break;
    case 10003:
      for (const auto& row : ConfigLoader::Get<ConfMapMonster>().dict) add(3, row.Level, row.EventScore);
      break;
    case 10004:
      addTroops(4, &ConfArmy::Item::TrainScore);
      break;
    case 10005:
      addTroops(5, &ConfArmy::Item::KillScore);
      break;
    case 10006:
      addResources({1000006, 1000007});
      break;
    case 10007:
      addResources({1000008, 1000017});
      addItem(kMaterial);
      break;
    case 10008:
      addResources({1000016, 1000019});
      for (const auto& row : ConfigLoader::Get<ConfBeautyEquipment>().dict) {
        add(8, Language::GetLang(row.Name), row.EventScore);
      }
      break;
    case 10009:
      addResources({1000009});
      break;
    case 10010:
      addResources({1000006, 1000007, 1000009, 1000008, 1000017});
      // Read from the item table, so the resources are added in two calls around it to keep the
      // order of the lines.
      addItem(kMaterial);
      addResources({1000019, 1000016, 1000024, 1000025});
      break;
    default:
      break;
  }
  return lines;
}
