/*
 * Holds the player's quests, daily chests and chapter, and keeps them in step with the server.
 * Lists of quests from login, replies and pushes go through SetMissionData, where Merge copies
 * each quest into the record that the UI may already hold; messages then tell which lists have
 * changed. Requests only send, and their results come in through the handlers bound in OnStart.
 * The questions at the end work on the merged records, and GetDataByTypeID adds a blank one for a
 * quest that the server hasn't told of.
 */
#include "features/quests/UserMission.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "player/UserQueue.h"
#include "player/rewards/ResFly.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(UserMission)
SCRIPT_CLASS(UserMission, instance)

namespace {

constexpr int kClaimed = 1;  // of chests and chapters

void Keep(UserMission::Quests& quests, int key, const QuestInfo& info) {
  // A new key gets a null entry here, which the second branch fills at once, so that none is left
  // for CountReady to dereference.
  UserMission::Quest& kept = quests[key];
  if (kept) {
    kept->CloneFrom(info);
  } else {
    kept = std::make_shared<QuestInfo>(info);
  }
}

// Groups have records of their own: the next quest of a group takes the place of the one before, while that
// stays what it is under its id.
template<class Table>
void KeepInGroup(UserMission::Quests& groups, const QuestInfo& info) {
  // A quest without a row has no known group and is kept under its id alone.
  if (auto* row = ConfigLoader::Row<Table>(info.id)) Keep(groups, row->Group, info);
}

// Both main lines share one message. A type without a message gives an empty view, and
// SetMissionData doesn't get that far with it, since Merge has dropped it.
std::string_view MessageOf(int type) {
  switch (type) {
    case QuestInfo::Main:
    case QuestInfo::Main2:
      return MsgDef::MSG_MAINQUEST_UPDATE;
    case QuestInfo::Side:
      return MsgDef::MSG_SIDEQUEST_UPDATE;
    case QuestInfo::Daily:
      return MsgDef::MSG_DAILYQUEST_UPDATE;
    case QuestInfo::Chapter:
      return MsgDef::MSG_CHAPTERQUEST_UPDATE;
    case QuestInfo::Achieve:
      return MsgDef::MSG_ACHIEVEMENTQUEST_UPDATE;
    default:
      return {};
  }
}

int CountReady(const UserMission::Quests& quests) {
  return static_cast<int>(std::ranges::count_if(quests, [](auto& entry) { return entry.second->IsReady(); }));
}

// What its last quests gave flies to its place first, and not over the window.
Routine ShowFinished(int chapter) {
  while (ResFly::IsOverPanels()) co_await NextFrame();
  UIManager::Open(ChapterFinished{chapter});
}

}  // namespace

UserMission::UserMission() = default;
UserMission::~UserMission() = default;

// Some requests go out through Ask, but their data is still handled by these listeners; the
// callbacks given to Ask carry no quest data.
void UserMission::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserMission::OnLogin);
  Listen(Packet(ProtoDef::MISSION_GET), &UserMission::OnQuests);
  Listen(Packet(ProtoDef::MISSION_RECIEVE), &UserMission::OnFinished);
  Listen(Packet(ProtoDef::DAILYMISSION_INFO), &UserMission::OnDailyInfo);
  Listen(Packet(ProtoDef::DAILYMISSION_BOX_GETREWARD), &UserMission::OnDailyReward);
  Listen(Packet(ProtoDef::CHAPTERMISSION_INFO), &UserMission::OnChapterInfo);
  Listen(Packet(ProtoDef::CHAPTERMISSION_GET_REWARD), &UserMission::OnChapterReward);
  Listen(Packet(ProtoDef::PUSH_USERQUESTMSG), &UserMission::OnPush);
}

// The main lines keep what they have until the next login tells of them.
void UserMission::ClearData() {
  // Clearing gives up the maps' share alone. A panel that still holds a quest keeps the old
  // record, which gets no more updates, because the next Merge makes a new one.
  for (Quests* quests : {&SideMissions, &SideGroupMissions, &AchievementMissions, &AchievementGroupMissions,
                         &DailyMissions, &ChapterMissions}) {
    quests->clear();
  }
  DailyAwardInfo.clear();
  ChapterQuestInfo = nullptr;
  // With DailyTimeRefresh at 0 the next OnLogin asks for the daily info again.
  DailyTimeRefresh = TotalDailyPoint = 0;
  // Left true by a request that was still open, this would make Mission_Chapter_GetInfo return
  // without asking.
  isAskingForChapter = false;
}

// ---- requests

void UserMission::Mission_GetData(int type) {
  pb::GetMainQuestReq request;
  request.set_id(type);
  NetworkService::GameClientSend(ProtoDef::MISSION_GET, request);
}

void UserMission::Mission_RecieveData(int type, int configID) {
  pb::FinishQuestReq request;
  request.set_type(type);
  request.set_id(configID);
  Ask(this, ProtoDef::MISSION_RECIEVE, request, {});
}

void UserMission::Mission_Daily_GetInfo() {
  NetworkService::GameClientSend(ProtoDef::DAILYMISSION_INFO, pb::DailyAwardInfoReq());
}

void UserMission::Mission_Daily_GetReward(int id) {
  pb::GetDailyAwardReq request;
  request.set_id(id);
  NetworkService::GameClientSend(ProtoDef::DAILYMISSION_BOX_GETREWARD, request);
}

void UserMission::Mission_Chapter_GetInfo() {
  // The exchange sets the flag and returns what it was, so a second call sends nothing while the
  // first is open. Success and failure both clear it; otherwise one failed request would block the
  // later ones until ClearData.
  if (std::exchange(isAskingForChapter, true)) return;
  auto answered = [this] { isAskingForChapter = false; };
  Ask(this, ProtoDef::CHAPTERMISSION_INFO, pb::ChapterQuestInfoReq(), answered, [=](int) { answered(); });
}

void UserMission::Mission_Chapter_GetReward(int id) {
  pb::GetChapterQuestAwardReq request;
  request.set_id(id);
  NetworkService::GameClientSend(ProtoDef::CHAPTERMISSION_GET_REWARD, request);
}

// ---- what the server tells

UserMission::Quest UserMission::Merge(const QuestInfo& info) {
  // Each main line is a single record that passes from quest to quest, so its pointer stays the
  // same when the id changes. The other types have a record for each id. An unknown type gives
  // null.
  switch (info.type) {
    case QuestInfo::Main:
      MainMission->CloneFrom(info);
      return MainMission;
    case QuestInfo::Main2:
      MainMission2->CloneFrom(info);
      return MainMission2;
    case QuestInfo::Side:
      Keep(SideMissions, info.id, info);
      // With quests 11 and 12 in group 3, the map by id holds two records and the map by group
      // one, which shows whichever was merged last.
      KeepInGroup<ConfMissionSide>(SideGroupMissions, info);
      return SideMissions[info.id];
    case QuestInfo::Daily:
      Keep(DailyMissions, info.id, info);
      // Each daily quest carries the day's points, so the last one merged sets the total.
      TotalDailyPoint = info.dayScore;
      return DailyMissions[info.id];
    case QuestInfo::Chapter:
      Keep(ChapterMissions, info.id, info);
      return ChapterMissions[info.id];
    case QuestInfo::Achieve:
      Keep(AchievementMissions, info.id, info);
      KeepInGroup<ConfMissionAchievement>(AchievementGroupMissions, info);
      return AchievementMissions[info.id];
    default:
      return nullptr;
  }
}

template<class List>
void UserMission::SetMissionData(const List& quests) {
  // Everything is merged before the first message goes out, so that a listener who looks at
  // another type in the same batch finds it up to date.
  QuestList merged;
  for (const pb::QuestInfo& info : quests) {
    if (Quest quest = Merge(QuestInfo(info))) merged.push_back(std::move(quest));
  }
  // Runs from 1 to 5 and leaves out Main2, which is 6: it shares its message with Main and is
  // found by comparing messages, not types. So a batch with both main lines sends that message
  // once. Listeners get the whole batch, quests of other types included.
  for (int type = QuestInfo::Main; type <= QuestInfo::Achieve; ++type) {
    const std::string_view message = MessageOf(type);
    const bool isConcerned =
        std::ranges::any_of(merged, [&](const Quest& quest) { return MessageOf(quest->type) == message; });
    if (isConcerned) Dispatcher::Send(message, merged);
  }
}

void UserMission::OnLogin(const Message& message) {
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  if (login->has_chapterquestinfo()) {
    ChapterQuestInfo = std::make_unique<pb::ChapterQuestInfoResp>(login->chapterquestinfo());
    MsgDef::MSG_CHAPTERQUEST_INFO_UPDATE.Send(*ChapterQuestInfo, -1);
  } else {
    Log::Info("登陆未下发章节信息～～");
  }
  const pb::UserQuestInfoList& lists = login->questlist();
  for (const pb::GetMainQuestResp* list :
       {&lists.mainquestlist(), &lists.sidequestlist(), &lists.dailyquestlist(), &lists.chapterquestlist(),
        &lists.achievementquestlist(), &lists.mainsecondquestlist()}) {
    // Each list is merged and announced by itself, so a listener to an early list can't count on
    // the later ones yet.
    SetMissionData(list->quests());
  }
  // Still 0 when no daily info has come since ClearData.
  if (DailyTimeRefresh == 0) Mission_Daily_GetInfo();
}

void UserMission::OnQuests(const Message& message) {
  SetMissionData(GameBase::Packet::Read<pb::GetMainQuestResp>(message).quests());
}

void UserMission::OnFinished(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::FinishQuestResp>(message);
  // Merging comes first, so the quests are up to date by the time the reward shows.
  SetMissionData(reply.quests());
  Rewards::ShowRewardMsg(reply.reward());
}

void UserMission::OnPush(const Message& message) {
  auto push = GameBase::Packet::Read<pb::QuestUpdateResp>(message);
  // One daily quest brings the whole day's list.
  if (std::ranges::any_of(push.quests(), [](auto& quest) { return quest.type() == QuestInfo::Daily; })) {
    // Called for its side effect: each daily row gets a record before the merge. Those that the
    // push doesn't name keep their state, or stand as Waiting with no progress if they are new.
    for (const auto& row : ConfigLoader::Get<ConfMissionDaily>().dict)
      GetDataByTypeID(QuestInfo::Daily, row.Id);
  }
  SetMissionData(push.quests());
}

template<class List>
void UserMission::SetAwardInfo(const List& chests) {
  // Only the chests named in the reply change; the others keep their status.
  for (const pb::InfoMsg& chest : chests) DailyAwardInfo[chest.id()] = chest.staus();
}

void UserMission::OnDailyInfo(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::DailyAwardInfoResp>(message);
  SetAwardInfo(reply.info());
  TotalDailyPoint = reply.dayscore();
  DailyTimeRefresh = reply.freshtime();
  // This message goes out with different payloads: the merged list from SetMissionData, this
  // reply, or the one in OnDailyReward. A listener has to check which of them it got.
  Dispatcher::Send(MsgDef::MSG_DAILYQUEST_UPDATE, reply);
}

void UserMission::OnDailyReward(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::GetDailyAwardResp>(message);
  SetAwardInfo(reply.info());
  Rewards::ShowRewardMsg(reply.reward());
  Dispatcher::Send(MsgDef::MSG_DAILYQUEST_UPDATE, reply);
}

void UserMission::OnChapterInfo(const Message& message) {
  ChapterQuestInfo =
      std::make_unique<pb::ChapterQuestInfoResp>(GameBase::Packet::Read<pb::ChapterQuestInfoResp>(message));
  MsgDef::MSG_CHAPTERQUEST_INFO_UPDATE.Send(*ChapterQuestInfo);
}

void UserMission::OnChapterReward(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::GetChapterQuestAwardResp>(message);
  if (!ChapterQuestInfo) ChapterQuestInfo = std::make_unique<pb::ChapterQuestInfoResp>();
  // Read before set_id overwrites it, because a change of id is what tells that a chapter is
  // finished: going from 3 to 4 shows the window for 3. If the id stays, only the status is
  // updated and no window opens.
  const int finished = ChapterQuestInfo->id();
  ChapterQuestInfo->set_id(reply.id());
  ChapterQuestInfo->set_staus(reply.staus());
  if (finished != reply.id()) StartRoutine(ShowFinished(finished));
  UIManager::Tell("mission_rewardsucess");
  MsgDef::MSG_CHAPTERQUEST_INFO_UPDATE.Send(*ChapterQuestInfo);
}

// ---- questions

UserMission::Quest UserMission::GetDataByTypeID(int type, int id) {
  Quests* quests = type == QuestInfo::Side      ? &SideMissions
                   : type == QuestInfo::Daily   ? &DailyMissions
                   : type == QuestInfo::Chapter ? &ChapterMissions
                   : type == QuestInfo::Achieve ? &AchievementMissions
                                                : nullptr;
  // The main line has one record, so the id asked for plays no part. Other types without a map
  // give null.
  if (!quests) return type == QuestInfo::Main ? MainMission : nullptr;
  Quest& quest = (*quests)[id];
  // The blank record is stored and not just returned, so that a later Merge updates the very one
  // that the caller holds.
  if (!quest) quest = std::make_shared<QuestInfo>(type, id);
  return quest;
}

bool UserMission::IsSecondLineOpen() const {
  return UserQueue::instance().IsSecondQueueAlive() && MainMission2->CanDisplay();
}

// A claimable quest goes first, then a waiting one, then one under way, and within a state the
// first line wins. With the first line under way and the second waiting, the second is shown if
// IsSecondLineOpen. When nothing matches, say because the first line is claimed, the first is
// returned if valid, else null.
UserMission::Quest UserMission::GetMainDisplayMission() const {
  const bool hasFirst = MainMission->IsValid(), hasSecond = MainMission2->IsValid();
  if (hasFirst && MainMission->IsReady()) return MainMission;
  if (hasSecond && MainMission2->IsReady()) return MainMission2;
  for (int state : {QuestInfo::Waiting, QuestInfo::UnderWay}) {
    if (hasFirst && MainMission->resutl == state) return MainMission;
    if (hasSecond && MainMission2->resutl == state && IsSecondLineOpen()) return MainMission2;
  }
  return hasFirst ? MainMission : nullptr;
}

int UserMission::GetMainDisplayMissionCanReceiveBoxsCount() const {
  int chest = 0, count = 0;
  // Chests are numbered from 1 in the order of this list, which holds the points that each needs.
  // With 20, 40 and 60, a total of 45 and chest 1 claimed, only chest 2 counts and the result is
  // 1.
  for (int points : Parameters::Ints("DailyReward")) {
    ++chest;
    if (!IsChestClaimed(chest) && TotalDailyPoint >= points) ++count;
  }
  return count;
}

// Side has no term here because the count for Main already includes the side groups; adding it
// would count them twice.
int UserMission::GetRewardCount() const {
  return GetRewardCount(QuestInfo::Main) + GetRewardCount(QuestInfo::Daily) +
         GetRewardCount(QuestInfo::Achieve);
}

int UserMission::GetRewardCount(int type) const {
  const Quest shown = GetMainDisplayMission();
  switch (type) {
    case QuestInfo::Main:
    case QuestInfo::Side:
      // Counted by group and not by id, so that a group adds one at most, for the quest that now
      // stands in it.
      return (shown && shown->IsReady() ? 1 : 0) + CountReady(SideGroupMissions);
    case QuestInfo::Daily:
      return CountReady(DailyMissions) + GetMainDisplayMissionCanReceiveBoxsCount();
    case QuestInfo::Achieve:
      return CountReady(AchievementGroupMissions);
    default:
      return 0;
  }
}

// Claimable quests come first and claimed ones last, with the rest between, and each part follows
// the order of its rows. A quest without a row counts as order 0, and equal ones keep the order
// they came in.
void UserMission::Sort(QuestList& quests) {
  auto place = [](const Quest& quest) {
    const int state = quest->IsReady() ? 0 : quest->resutl == QuestInfo::Claimed ? 2 : 1;
    const std::optional<QuestInfo::Row> row = quest->FindRow();
    return std::pair(state, row ? row->order : 0);
  };
  std::ranges::stable_sort(quests, {}, place);
}

const ConfMissionChapter::Item* UserMission::CurrentChapter() const {
  return ChapterQuestInfo ? ConfigLoader::Row<ConfMissionChapter>(ChapterQuestInfo->id()) : nullptr;
}

bool UserMission::IsChapterLineOver() const {
  return ChapterQuestInfo && ChapterQuestInfo->staus() == kClaimed;
}

UserMission::QuestList UserMission::CurrentChapterQuests() {
  QuestList quests;
  auto* chapter = CurrentChapter();
  if (!chapter) return quests;
  for (const auto& row : ConfigLoader::Get<ConfMissionChapterCondition>().dict) {
    // Rows are matched by their Chapter column, not by id. GetDataByTypeID supplies a blank record
    // where the server has sent nothing, so the list is complete for the chapter.
    if (row.Chapter == chapter->Chapter) quests.push_back(GetDataByTypeID(QuestInfo::Chapter, row.Id));
  }
  return quests;
}

// Follows Next from row to row until one has a wanted type; the starting row itself may be the
// answer. Where the line ends, the lookup gives null and that is returned.
const ConfMissionMain::Item* UserMission::GetMainQuest(int id, std::span<const int> missionType) {
  const auto& rows = ConfigLoader::Get<ConfMissionMain>().dict;
  // No more steps than rows, should the line ever lead back to itself.
  for (size_t steps = 0; steps < rows.size(); ++steps) {
    auto* row = rows.TryGetValue(id);
    if (!row || std::ranges::count(missionType, row->Type) > 0) return row;
    id = row->Next;
  }
  return nullptr;
}

UserMission::Quest UserMission::GetMainQuesetBuildAbout() const {
  constexpr int kAboutBuildings[] = {1, 2};
  auto* row = GetMainQuest(MainMission->id, kAboutBuildings);
  // A new record that holds type and id alone. It isn't MainMission even when the ids agree, so it
  // shows no progress and later updates don't reach it.
  return row ? std::make_shared<QuestInfo>(QuestInfo::Main, row->Id) : nullptr;
}
