/*
 * Keeps the single record of the battle pass and tells the pages when it changes. The record is
 * built whole from the server's info reply, and later pushes and replies patch it in place. Each
 * path that alters it ends in one notice, which sets the event's red point and sends the message
 * the pages redraw on. The handlers that patch the record check that it exists, since it is empty
 * until the first info reply and again after the data is cleared. The helpers that fill it take it
 * for granted, so they may run only behind such a check or after it was built.
 */
#include "features/events/pass/BattlePassManager.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/Cells.h"
#include "data/tables/ItemTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/events/ActivityManager.h"
#include "features/quests/QuestInfo.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BattlePassManager)

namespace {

constexpr int kEvent = ActivityManager::BATTLE_PASS;

// A place beyond the end gives 0, so a short or missing config column reads as no price, no buff
// and no product instead of failing.
int At(const std::vector<int>& numbers, size_t place) {
  return place < numbers.size() ? numbers[place] : 0;
}

}  // namespace

// ---- records

sintint BattleBassRewardVO::GoodsOf(PassTrack track) const {
  const int reward = track == PassTrack::Silver ? item->SilverReward
                     : track == PassTrack::Gold ? item->GoldReward
                                                : item->DiamondReward;
  // The config number has two meanings: a row of ConfReward if there is one, otherwise the id of
  // an item given once.
  if (!ConfigLoader::Row<ConfReward>(reward)) return {{reward, 1}};  // a single item
  return Rewards::GetRewardMsgToDictionary(reward);
}

// Goods without an entry give the pair 0, 0, so callers need not test for it.
std::pair<int, int> BattleBassRewardVO::FirstOf(PassTrack track) const {
  const sintint goods = GoodsOf(track);
  return goods.empty() ? std::pair(0, 0) : std::pair(goods.begin()->first, goods.begin()->second);
}

std::string BattlePassEventVO::eventDesc() const {
  const int quest = type == 1 ? QuestInfo::BattlePassDaily : QuestInfo::BattlePassGlory;
  return QuestInfo(quest, item->Id).DesWithCount(process);
}

void BattlePassEventVO::Goto() const {
  UIManager::instance().CloseUI(UIConst::activityMainPanel);
  std::make_shared<QuestInfo>(type == 1 ? QuestInfo::BattlePassDaily : QuestInfo::BattlePassGlory, item->Id)
      ->GoTo();
}

// Reads the row of the level after the current one. At the top there is no such row and the answer
// is 1. It is never below 1, because the page divides by it.
int BattlePassVO::currentLevelTotalExp() const {
  auto* next = ConfigLoader::Row<ConfEventBattlePassRank>(currentLevel + 1);
  return next ? std::max(next->Exp, 1) : 1;
}

// Turns negative once the event has ended, so callers compare with zero.
int BattlePassVO::LeftTime() const {
  return endTime - TimeUtils::GetCurrentTimeSec();
}

// The column is chosen by member pointer, so one reader serves several parameters. An event
// without a row gives an empty list, which At then reads as zeros.
std::vector<int> BattlePassVO::Numbers(std::string_view ConfEvent::Item::*column) const {
  auto* row = ActivityManager::RowOf(id);
  return row ? NumberList(row->*column) : std::vector<int>();
}

int BattlePassVO::LevelDiamond() const {
  return At(Numbers(&ConfEvent::Item::Param5), 1);
}

// Only the first level is looked at: a track counts as enabled when its state there is anything
// but Locked. Before the levels are filled in, no track is enabled.
bool BattlePassVO::IsEnabled(PassTrack track) const {
  return !rewardList.empty() &&
         rewardList.front().states[static_cast<int>(track) - 1] != BattleBassRewardVO::Locked;
}

// The column lists only the two tracks that are sold: Gold (2) reads place 0 and Diamond (3) place
// 1. Silver would give place -1, so it is answered beforehand.
int BattlePassVO::BuffOf(PassTrack track) const {
  return track == PassTrack::Silver ? 0 : At(Numbers(&ConfEvent::Item::Param4), static_cast<int>(track) - 2);
}

int BattlePassVO::ProductOf(PassTrack track) const {
  return track == PassTrack::Silver ? 0 : At(Numbers(&ConfEvent::Item::Param3), static_cast<int>(track) - 2);
}

// The count is compared as well as the state, because opening chests updates only OpenBoxTimes
// here. A milestone still at NONE thus becomes claimable as soon as the count reaches it, while
// one at GOT stays claimed.
bool BattlePassVO::CanGet(const BattlePassTimesVO& milestone) const {
  return milestone.state == BattlePassEventVO::CAN ||
         (milestone.state == BattlePassEventVO::NONE && OpenBoxTimes >= milestone.point);
}

// Each gap between milestones takes an equal share of the bar, however many chests it spans. With
// milestones at 10, 20 and 50 and 35 chests opened, the first gap is passed and the second is half
// done: (1 + 0.5) / 2 = 0.75. The points must ascend. A lone milestone gives 0 before it is
// reached and 1 after.
float BattlePassVO::MilestonesPassed() const {
  const int last = static_cast<int>(std::ssize(openBoxTimeStates)) - 1;
  if (last < 0 || OpenBoxTimes < openBoxTimeStates.front().point) return 0;
  for (int i = 0; i < last; ++i) {
    const int from = openBoxTimeStates[i].point, to = openBoxTimeStates[i + 1].point;
    if (OpenBoxTimes >= to) continue;
    const float part = static_cast<float>(OpenBoxTimes - from) / static_cast<float>(std::max(to - from, 1));
    return (static_cast<float>(i) + part) / static_cast<float>(last);
  }
  return 1;
}

int64_t BattlePassVO::chestBoxCount() {
  return UserResource::instance().GetItemAmout(BOX_ITEM_ID);
}
int64_t BattlePassVO::keyCount() {
  return UserResource::instance().GetItemAmout(KEY_ITEM_ID);
}

bool BattlePassVO::HaveReward() const {
  return std::ranges::any_of(rewardList, [](const BattleBassRewardVO& level) {
    return std::ranges::count(level.states, BattleBassRewardVO::Claimable) > 0;
  });
}

bool BattlePassVO::HaveTaskReward(const std::vector<BattlePassEventVO>& tasks) {
  return std::ranges::count(tasks, BattlePassEventVO::CAN, &BattlePassEventVO::state) > 0;
}

// ---- what the server tells

void BattlePassManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_BATTLE_PASS_TASK), &BattlePassManager::pushBattlePassTask);
  Listen(Packet(ProtoDef::PUSH_BATTLE_PASS_UPGRADE), &BattlePassManager::PushBattlePassUpgrade);
  Listen(ActivityManager::MSG_NEW_DAY, &BattlePassManager::OnNewDay);
}

// Needs a record. The red point follows level rewards and both task lists; chest milestones do not
// light it. It is set before the message goes out.
void BattlePassManager::Changed() const {
  const bool waits = pass->HaveReward() || BattlePassVO::HaveTaskReward(pass->dailyTaskList) ||
                     BattlePassVO::HaveTaskReward(pass->gloryTaskList);
  ActivityManager::instance().UpdateEventRedPoint(kEvent, waits);
  Dispatcher::Send(MsgDef::MSG_ACTIVITY_LOAD_BATTLEPASS);
}

// Starts from a new record, so levels and milestones are appended without clearing old ones.
// Without the event it returns early and leaves the record as it was, possibly empty.
void BattlePassManager::Seed(const pb::GetBattlePassInfoResp& info) {
  const ActivityPointer event = ActivityManager::instance().GetActivityByEventID(kEvent);
  if (!event) return;
  pass = std::make_shared<BattlePassVO>();
  pass->id = kEvent;
  pass->startTime = event->startTime;
  pass->endTime = event->endTime;
  pass->currentLevel = info.lv();
  pass->currentLevelExp = info.exp();
  pass->OpenBoxTimes = info.openboxtimes();
  // Every configured level gets an entry with all tracks Locked. This has to come before
  // SeedAwards, which only updates entries it finds.
  for (const auto& row : ConfigLoader::Get<ConfEventBattlePassRank>().dict)
    pass->rewardList.push_back({&row});
  auto* row = ActivityManager::RowOf(kEvent);
  // Each list holds the chest count and then the reward id. A milestone's id is its position
  // counted from 1, so the third list becomes id 3.
  for (const std::vector<int>& milestone : NumberLists(row ? row->Param2 : "")) {
    const int id = static_cast<int>(pass->openBoxTimeStates.size()) + 1;
    pass->openBoxTimeStates.push_back({id, At(milestone, 0), At(milestone, 1)});
  }
  // The server uses the same ids, so id 3 lands at place 2. Ids outside the configured milestones
  // are ignored.
  for (const pb::BoxTimesInfo& told : info.boxtimesinfo()) {
    const int place = told.id() - 1;
    if (place >= 0 && place < std::ssize(pass->openBoxTimeStates))
      pass->openBoxTimeStates[place].state = told.state();
  }
  SeedAwards(info.awardinfos());
  SeedTasks(info.dailytasks(), 1);
  SeedTasks(info.challengetasks(), 2);
  Changed();
}

// Changes only the awards it is given and leaves the others alone, so it serves the full info as
// well as partial updates. Medal ids 1 to 3 match the values of PassTrack and select states 0 to
// 2; an unknown level or medal is skipped.
template<class Awards>
void BattlePassManager::SeedAwards(const Awards& awards) {
  for (const pb::MedalAwardInfo& award : awards) {
    auto level = std::ranges::find(pass->rewardList, award.awardlv(), [](auto& one) { return one.item->Id; });
    if (level != pass->rewardList.end() && award.medalid() >= 1 && award.medalid() <= 3) {
      level->states[award.medalid() - 1] = award.awardstate();
    }
  }
}

// What can be claimed comes first, and what was claimed last.
template<class Tasks>
void BattlePassManager::SeedTasks(const Tasks& tasks, int type) {
  // The list is replaced as a whole, so the caller must pass all tasks of that type.
  auto& list = type == 1 ? pass->dailyTaskList : pass->gloryTaskList;
  list.clear();
  for (const pb::TaskInfo& task : tasks) {
    auto* row = ConfigLoader::Row<ConfEventBattlePassMission>(task.taskid());
    // Tasks without a config row are left out, which lets later code use item without a null
    // check.
    if (row) list.push_back({row, type, task.process(), task.taskstate()});
  }
  // CAN has the value 1 and would fall between NONE (0) and GOT (2), so it is sorted as -1. Within
  // a state the task id decides.
  std::ranges::stable_sort(list, {}, [](const BattlePassEventVO& task) {
    const int order = task.state == BattlePassEventVO::CAN ? -1 : task.state;
    return std::pair(order, task.item->Id);
  });
}

// Updates progress and state in place without sorting again, so tasks keep their places until the
// next full list. An unknown task is logged and the rest of the push still counts.
void BattlePassManager::pushBattlePassTask(const Message& message) {
  if (!pass) return;
  const auto push = GameBase::Packet::Read<pb::BattlePassTaskInfos>(message);
  for (const pb::TaskInfo& told : push.infos()) {
    BattlePassEventVO* known = nullptr;
    for (auto* list : {&pass->dailyTaskList, &pass->gloryTaskList}) {
      for (BattlePassEventVO& task : *list) {
        if (task.item->Id == told.taskid()) known = &task;
      }
    }
    if (!known) {
      Log::Error("没有找到 task::", told.taskid());
      continue;
    }
    known->process = told.process();
    known->state = told.taskstate();
  }
  Changed();
}

void BattlePassManager::PushBattlePassUpgrade(const Message& message) {
  if (!pass) return;
  const auto push = GameBase::Packet::Read<pb::BattlePassUpMedalInfo>(message);
  pass->currentLevel = push.lv();
  pass->currentLevelExp = push.exp();
  SeedAwards(push.awardinfos());
  Changed();
}

// It has missions of its own.
void BattlePassManager::OnNewDay(const Message&) {
  if (ActivityManager::instance().IsActivityOpen(kEvent)) ReqBattlePassInfo();
}

// ---- requests

void BattlePassManager::OpenBattlePassChest() {
  // The record is tested again because the info reply may arrive without the event, and then Seed
  // leaves nothing to show.
  auto open = [this] {
    if (pass) UIManager::instance().OpenUI(UIConst::battlePassChestBox);
  };
  pass ? open() : ReqBattlePassInfo({this, open});
}

void BattlePassManager::ReqBattlePassInfo(Granted<> then) {
  // The continuation runs after Seed, also when Seed returned early, so it must check for the
  // record itself.
  Ask(this, ProtoDef::GET_ACTIVITY_BATTLE_PASS, pb::GetBattlePassInfoReq(), [this, then](const auto& info) {
    Seed(info);
    then();
  });
}

void BattlePassManager::ReqBattlePassReward(int type, int taskId) {
  pb::GetBattlePassTaskAwardReq request;
  request.set_type(type);
  request.set_taskid(taskId);
  Ask(this, ProtoDef::GET_ACTIVITY_BATTLE_PASS_REWARD, request, [this](const auto& reply) {
    if (!pass) return;
    pass->currentLevel = reply.lv();
    pass->currentLevelExp = reply.exp();
    // The type in the reply picks the list to replace. The experience gained may also have raised
    // the level, so the awards are updated too.
    reply.type() == 1 ? SeedTasks(reply.dailytasks(), 1) : SeedTasks(reply.challengetasks(), 2);
    SeedAwards(reply.awardinfos());
    UIManager::Tell("mission_rewardsucess");
    Changed();
  });
}

void BattlePassManager::ReqGetBattlePassAward(int medalId, int level) {
  pb::GetBattlePassMedalAwardReq request;
  request.set_medalid(medalId);
  request.set_awardlv(level);
  Ask(this, ProtoDef::GET_BATTLE_PASS_AWARD, request, [this](const auto& reply) {
    if (pass) {
      for (BattleBassRewardVO& row : pass->rewardList) {
        for (int track = 1; track <= 3; ++track) {
          int& state = row.states[track - 1];
          // Level 0 in the reply stands for claiming everything, and then each Claimable state
          // becomes Claimed. Otherwise a single one does: level 5 with medal 2 changes only
          // states[1] of level 5.
          const bool isMeant = reply.awardlv() == 0
                                   ? state == BattleBassRewardVO::Claimable
                                   : row.item->Id == reply.awardlv() && track == reply.medalid();
          if (isMeant) state = BattleBassRewardVO::Claimed;
        }
      }
      Changed();
    }
    // Stands outside the check, so the player sees the prizes even if the record was cleared
    // meanwhile.
    Rewards::ShowRewardWindow(reply.reward());
  });
}

void BattlePassManager::ReqBuyBattlePass(int toLevel) {
  pb::BattlePassBuyLevelReq request;
  request.set_targetlv(toLevel);
  Ask(this, ProtoDef::BUY_BATTLE_PASS_LEVEL, request, [this](const auto& reply) {
    if (!pass) return;
    pass->currentLevel = reply.lv();
    pass->currentLevelExp = reply.exp();
    SeedAwards(reply.awardinfos());
    Changed();
    UIManager::Tell("activity.battlepass.lvup.tips");
  });
}

void BattlePassManager::ReqBattlePassOpenBox(int times, bool withKey) {
  pb::BattlePassOpenBoxReq request;
  request.set_opentype(withKey);
  request.set_opennum(times);
  Ask(this, ProtoDef::OPEN_BATTLE_PASS_BOX, request, [this](const auto& reply) {
    if (pass) {
      // Only the count is taken over. Milestone states stay as they are, and CanGet works out from
      // the count which of them are now due.
      pass->OpenBoxTimes = reply.openboxtimes();
      Changed();
    }
    // The panel lets the chest open. Without it they are told all the same.
    const std::vector<pb::RewardMsg> parts(reply.rewards().begin(), reply.rewards().end());
    // Opening several chests brings several reward messages, which are joined so that they are
    // shown as one.
    const pb::RewardMsg rewards = Rewards::RewardMsgMerge(parts);
    if (!UIManager::instance().Opening(UIConst::battlePassChestBox)) {
      return Rewards::ShowRewardWindow(rewards);
    }
    MsgDef::MSG_BATTLEPASS_OPEN_BOX.Send(rewards);
  });
}

void BattlePassManager::ReqBattlePassTimes(int id) {
  pb::BattlePassOpenTimesAwardReq request;
  request.set_id(id);
  Ask(this, ProtoDef::OPEN_BATTLE_PASS_TIMES, request, [this](const auto& reply) {
    if (pass) {
      for (BattlePassTimesVO& milestone : pass->openBoxTimeStates) {
        // GOT is what keeps the milestone from being offered again, as the count stays above its
        // point.
        if (milestone.id == reply.id()) milestone.state = BattlePassEventVO::GOT;
      }
      Changed();
    }
    Rewards::ShowRewardWindow(reply.reward());
  });
}
