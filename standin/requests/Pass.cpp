// The battle pass: experience for what the player does, levels with their rewards, and chests.
#include <algorithm>

#include "data/tables/Cells.h"
#include "data/tables/EventTables.h"
#include "net/ProtoDef.h"
#include "standin/DayCounts.h"
#include "standin/Events.h"
#include "standin/Payment.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/mail/Mails.h"
#include "standin/requests/Missions.h"
#include "standin/rules/ItemRules.h"

namespace {

// Keeps one pass per player and round, which Pass creates when it is first needed. Deeds reported
// by Missions fill the tasks, a claimed task gives experience through GiveExp, and each level
// reached turns the awards of the opened tracks claimable. Tracks are opened by a sale, levels can
// also be bought, and opened chests are counted towards milestones of their own. EndRound claims
// what the player left lying and mails it to him.
constexpr int kEvent = 1400005, kDaily = 1, kTracks = 3, kChest = 1044162, kKey = 1044163;
// Awards and tasks share these values. Locked is an award on a track that isn't bought, Open one
// whose level isn't reached yet. Open has to stay 0, because a task just added has state 0 and the
// listener below takes that as unfinished.
enum State : int { Locked = -1, Open, Claimable, Claimed };

// Declared here because the event below needs both before they are defined.
int CountRewards(Player& player);
void EndRound(Player& player);
const TimedEvent event{{.id = kEvent, .seconds = 28 * 86400, .waiting = CountRewards, .over = EndRound}};

auto& Levels() {
  return ServerTable<ConfEventBattlePassRank>().dict;
}

pb::MedalAwardInfo* AwardOf(pb::GetBattlePassInfoResp& pass, int track, int level) {
  for (pb::MedalAwardInfo& award : *pass.mutable_awardinfos()) {
    if (award.medalid() == track && award.awardlv() == level) return &award;
  }
  return nullptr;
}

// Clears the list first, so progress and states of the old tasks are gone; whoever calls it for a
// running pass must settle finished tasks before.
void AddTasks(google::protobuf::RepeatedPtrField<pb::TaskInfo>& tasks, bool ofDay) {
  tasks.Clear();
  for (const auto& row : ServerTable<ConfEventBattlePassMission>().dict) {
    if ((row.ResetType == kDaily) == ofDay) tasks.Add()->set_taskid(row.Id);
  }
}

// Marks what can be claimed of a level, or of all when none is named, and returns what it holds.
Amounts TakeAwards(pb::GetBattlePassInfoResp& pass, const pb::GetBattlePassMedalAwardReq& request) {
  Amounts all;
  for (pb::MedalAwardInfo& award : *pass.mutable_awardinfos()) {
    // A named level is claimed on one track only, the one in medalid; level 0 takes all levels of
    // all tracks.
    const bool isMeant = request.awardlv() == 0 ||
                         (award.awardlv() == request.awardlv() && award.medalid() == request.medalid());
    if (!isMeant || award.awardstate() != Claimable) continue;
    award.set_awardstate(Claimed);
    auto* level = Levels().TryGetValue(award.awardlv());
    const int reward = award.medalid() == 1   ? level->SilverReward
                       : award.medalid() == 2 ? level->GoldReward
                                              : level->DiamondReward;
    // The number in the table can name a reward or, when no reward has it, a single item that is
    // given once.
    auto* goods = RewardRules::Get().rewards.Find(reward);
    AddTo(all, goods ? *goods : Amounts{{reward, 1}});
  }
  return all;
}

pb::GetBattlePassInfoResp& Pass(Player& player) {
  pb::GetBattlePassInfoResp& pass = player.Kept<pb::GetBattlePassInfoResp>();
  const TimedEvent::Window window = TimedEvent::WindowOf(player, kEvent);
  if (!window.IsOpen(player.now)) throw Refusal("the battle pass is over");
  // A start time of 0 marks a pass that isn't set up yet. EndRound leaves such a pass behind, so
  // the next round begins from nothing.
  if (pass.starttime() != 0) return pass;
  pass.set_starttime(static_cast<int32_t>(window.start));
  pass.set_endttime(static_cast<int32_t>(window.end));
  pass.set_lv(1);
  for (const auto& level : Levels()) {
    for (int track = 1; track <= kTracks; ++track) {
      pb::MedalAwardInfo& award = *pass.add_awardinfos();
      award.set_medalid(track);
      award.set_awardlv(level.Id);
      // Needs the level set above: on the first track level 1 can be claimed at once and higher
      // ones wait, while the other two tracks stay locked until they are bought.
      award.set_awardstate(track > 1 ? Locked : level.Id <= pass.lv() ? Claimable : Open);
    }
  }
  AddTasks(*pass.mutable_dailytasks(), true);
  AddTasks(*pass.mutable_challengetasks(), false);
  return pass;
}

int CountRewards(Player& player) {
  pb::GetBattlePassInfoResp& pass = Pass(player);
  return static_cast<int>(std::ranges::count(pass.awardinfos(), Claimable, &pb::MedalAwardInfo::awardstate) +
                          std::ranges::count(pass.dailytasks(), Claimable, &pb::TaskInfo::taskstate) +
                          std::ranges::count(pass.challengetasks(), Claimable, &pb::TaskInfo::taskstate));
}

void GiveExp(pb::GetBattlePassInfoResp& pass, int exp) {
  pass.set_exp(pass.exp() + exp);
  // The experience kept is only what lies above the present level. With 80 at level 1, 150 more
  // and 100 needed for each level, 230 becomes 130 at level 2 and 30 at level 3. After the last
  // level it just adds up.
  while (auto* next = Levels().TryGetValue(pass.lv() + 1)) {
    if (pass.exp() < next->Exp) break;
    pass.set_exp(pass.exp() - next->Exp);
    pass.set_lv(next->Id);
    for (int track = 1; track <= kTracks; ++track) {
      pb::MedalAwardInfo* award = AwardOf(pass, track, next->Id);
      // Locked awards stay locked here; the sale of their track looks at the level reached by
      // then.
      if (award && award->awardstate() == Open) award->set_awardstate(Claimable);
    }
  }
}

// Each track that was bought brings more of it, by so many in a hundred.
int WithBonus(pb::GetBattlePassInfoResp& pass, int exp) {
  const auto* row = ServerTable<ConfEvent>().dict.First<&ConfEvent::Item::EventId>(kEvent);
  const std::vector<int> bonus = NumberList(row->Param4);
  int percent = 100;
  for (int track = 2; track <= kTracks; ++track) {
    // The award of level 1 tells whether a track was bought, since it leaves Locked only by the
    // sale. With bonuses of 10 and 20 and both tracks bought, 25 experience becomes 25 * 130 / 100
    // = 32, rounded down.
    const pb::MedalAwardInfo* first = AwardOf(pass, track, 1);
    if (first && first->awardstate() != Locked) percent += bonus.at(static_cast<size_t>(track) - 2);
  }
  return exp * percent / 100;
}

const Missions::Listener deeds{[](Player& player, Missions::Goal goal, int what, int64_t amount) {
  // Asked first because Pass throws outside the event, and a deed must not fail for that.
  if (!TimedEvent::IsOpen(player, kEvent)) return;
  pb::GetBattlePassInfoResp& pass = Pass(player);
  pb::BattlePassTaskInfos changed;
  for (auto* tasks : {pass.mutable_dailytasks(), pass.mutable_challengetasks()}) {
    for (pb::TaskInfo& task : *tasks) {
      auto* row = ServerTable<ConfEventBattlePassMission>().dict.TryGetValue(task.taskid());
      // A condition of 0 takes any object of the goal, otherwise it has to be the one named. Tasks
      // without a row in the table are passed over.
      const bool isMeant = row && row->Type == goal && (row->Condition == 0 || row->Condition == what);
      if (!isMeant || task.taskstate() != 0) continue;
      // Added in 64 bits and cut to the number needed before the cast: 3 done of 5 and 10 more
      // gives 5, which makes the task claimable.
      task.set_process(static_cast<int32_t>(std::min<int64_t>(task.process() + amount, row->Num)));
      if (task.process() >= row->Num) task.set_taskstate(Claimable);
      *changed.add_infos() = task;
    }
  }
  if (changed.infos_size() > 0) player.Push(ProtoDef::PUSH_BATTLE_PASS_TASK, changed);
}};

// A track opens on all levels at once, also on those that are reached.
const Sale medal{9, [](Player& player, int track) {
                   pb::GetBattlePassInfoResp& pass = Pass(player);
                   pb::BattlePassUpMedalInfo changed;
                   for (pb::MedalAwardInfo& award : *pass.mutable_awardinfos()) {
                     if (award.medalid() != track || award.awardstate() != Locked) continue;
                     award.set_awardstate(award.awardlv() <= pass.lv() ? Claimable : Open);
                     *changed.add_awardinfos() = award;
                   }
                   // Nothing was locked, so the track was bought before or doesn't exist; a second
                   // sale ends here.
                   if (changed.awardinfos().empty()) throw Refusal("the track is open");
                   changed.set_lv(pass.lv());
                   changed.set_exp(pass.exp());
                   player.Push(ProtoDef::PUSH_BATTLE_PASS_UPGRADE, changed);
                   return Amounts();
                 }};

pb::GetBattlePassInfoResp Info(Player& player, const pb::GetBattlePassInfoReq&) {
  return Pass(player);
}

// What one of them has earned, or all when none is named. False if there is nothing.
bool FinishTasks(pb::GetBattlePassInfoResp& pass, google::protobuf::RepeatedPtrField<pb::TaskInfo>& tasks,
                 int id = 0) {
  bool hasAny = false;
  for (pb::TaskInfo& task : tasks) {
    if ((id != 0 && id != task.taskid()) || task.taskstate() != Claimable) continue;
    // Marked before the experience is given, so a task pays once. GiveExp changes the level and
    // the awards but not the tasks, so the loop over them stays valid.
    task.set_taskstate(Claimed);
    GiveExp(pass,
            WithBonus(pass, ServerTable<ConfEventBattlePassMission>().dict.TryGetValue(task.taskid())->Exp));
    hasAny = true;
  }
  return hasAny;
}

const DayCounts::Midnight midnight{[](Player& player) {
  // Reads the kept pass directly, because Pass would throw outside the event and would create a
  // pass for a player who has none yet.
  pb::GetBattlePassInfoResp& pass = player.Kept<pb::GetBattlePassInfoResp>();
  if (pass.starttime() == 0) return;
  // Finished tasks that weren't claimed give their experience now, before the next line throws the
  // list away.
  FinishTasks(pass, *pass.mutable_dailytasks());
  AddTasks(*pass.mutable_dailytasks(), true);
}};

pb::GetBattlePassTaskAwardResp ClaimTask(Player& player, const pb::GetBattlePassTaskAwardReq& request) {
  pb::GetBattlePassInfoResp& pass = Pass(player);
  auto& tasks = request.type() == kDaily ? *pass.mutable_dailytasks() : *pass.mutable_challengetasks();
  // A task id of 0 claims all finished tasks of the chosen list.
  if (!FinishTasks(pass, tasks, request.taskid())) throw Refusal("no task is done");
  pb::GetBattlePassTaskAwardResp reply;
  reply.set_taskid(request.taskid());
  reply.set_type(request.type());
  reply.set_lv(pass.lv());
  reply.set_exp(pass.exp());
  *reply.mutable_dailytasks() = pass.dailytasks();
  *reply.mutable_challengetasks() = pass.challengetasks();
  *reply.mutable_awardinfos() = pass.awardinfos();
  return reply;
}

pb::GetBattlePassMedalAwardResp ClaimAward(Player& player, const pb::GetBattlePassMedalAwardReq& request) {
  pb::GetBattlePassMedalAwardResp reply;
  reply.set_medalid(request.medalid());
  reply.set_awardlv(request.awardlv());
  // The awards are marked as claimed here, before they are given below; an empty result means that
  // none was claimable.
  const Amounts all = TakeAwards(Pass(player), request);
  if (all.empty()) throw Refusal("there is nothing to claim");
  *reply.mutable_reward() = player.Reward(all);
  return reply;
}

pb::BattlePassBuyLevelResp BuyLevel(Player& player, const pb::BattlePassBuyLevelReq& request) {
  pb::GetBattlePassInfoResp& pass = Pass(player);
  const int target = request.targetlv() > 0 ? request.targetlv() : pass.lv() + 1;
  if (target <= pass.lv() || !Levels().TryGetValue(target)) throw Refusal("there is no such level");
  // The next level is paid by what is missing to it, several by their number.
  int exp = -pass.exp();
  // Adds up to exactly what brings him to the target with nothing left over. At level 4 with 30,
  // and 100 and 120 needed for the next two, level 6 takes -30 + 100 + 120 = 190.
  for (int level = pass.lv() + 1; level <= target; ++level) exp += Levels().TryGetValue(level)->Exp;
  const auto* row = ServerTable<ConfEvent>().dict.First<&ConfEvent::Item::EventId>(kEvent);
  // A named target costs the price times the levels, 2 in that case. Without one the price is
  // multiplied by the missing experience, 100 - 30 = 70 for level 5.
  const int paid = request.targetlv() > 0 ? target - pass.lv() : exp;
  player.Pay({{Player::Gold, int64_t{paid} * NumberList(row->Param5).at(1)}});
  // Given without WithBonus, which would carry him past the level that he paid for.
  GiveExp(pass, exp);
  pb::BattlePassBuyLevelResp reply;
  reply.set_lv(pass.lv());
  reply.set_exp(pass.exp());
  *reply.mutable_awardinfos() = pass.awardinfos();
  return reply;
}

std::vector<int> ContentsOf() {
  return NumberList(ServerTable<ConfEvent>().dict.First<&ConfEvent::Item::EventId>(kEvent)->Param1);
}

pb::BattlePassOpenBoxResp OpenBox(Player& player, const pb::BattlePassOpenBoxReq& request) {
  pb::GetBattlePassInfoResp& pass = Pass(player);
  const bool withKey = request.opentype() == 1;
  // The number multiplies the payment below, so zero and negative numbers have to end here.
  if (request.opennum() < 1) throw Refusal("no chest was named");
  player.Pay(withKey ? Amounts{{kChest, 1}, {kKey, 1}} : Amounts{{kChest, 1}}, request.opennum());
  pb::BattlePassOpenBoxResp reply;
  for (int i = 0; i < request.opennum(); ++i) {
    pass.set_openboxtimes(pass.openboxtimes() + 1);
    const std::vector<int> contents = ContentsOf();
    // Without a key it is the first reward of the list. With one, the second and third take turns
    // by the count just raised: the 4th chest gives place 1, the 5th place 2. Chests opened
    // without a key move the count too.
    const size_t place = withKey ? 1 + pass.openboxtimes() % 2 : 0;
    *reply.add_rewards() = player.Reward(*RewardRules::Get().rewards.Find(contents.at(place)));
  }
  reply.set_openboxtimes(pass.openboxtimes());
  return reply;
}

// For so many opened chests each.
std::vector<std::vector<int>> Milestones() {
  return NumberLists(ServerTable<ConfEvent>().dict.First<&ConfEvent::Item::EventId>(kEvent)->Param2);
}

// Counted from 1. Nothing if it isn't reached, or claimed already.
Amounts TakeMilestone(pb::GetBattlePassInfoResp& pass, int id) {
  const auto milestones = Milestones();
  // Each milestone is a pair, the chests needed and the reward. The id is checked before it serves
  // as an index, id 1 being entry 0.
  if (id < 1 || id > std::ssize(milestones) || pass.openboxtimes() < milestones[id - 1].at(0)) return {};
  if (std::ranges::count(pass.boxtimesinfo(), id, &pb::BoxTimesInfo::id) > 0) return {};
  // The entry itself is the mark of a claim: the check above looks for its id and not for its
  // state.
  pb::BoxTimesInfo& info = *pass.add_boxtimesinfo();
  info.set_id(id);
  info.set_state(Claimed);
  return RewardOf(milestones[id - 1].at(1));
}

pb::BattlePassOpenTimesAwardResp ClaimTimes(Player& player, const pb::BattlePassOpenTimesAwardReq& request) {
  const Amounts reward = TakeMilestone(Pass(player), request.id());
  if (reward.empty()) throw Refusal("there is nothing to claim");
  pb::BattlePassOpenTimesAwardResp reply;
  reply.set_id(request.id());
  *reply.mutable_reward() = player.Reward(reward);
  return reply;
}

void EndRound(Player& player) {
  // Takes the pass out and leaves an empty one, so the rest works on a copy and the next round
  // can't meet old levels or tasks.
  pb::GetBattlePassInfoResp pass = std::exchange(player.Kept<pb::GetBattlePassInfoResp>(), {});
  FinishTasks(pass, *pass.mutable_dailytasks());
  FinishTasks(pass, *pass.mutable_challengetasks());
  // Has to follow the tasks, as their experience can reach levels whose awards only then become
  // claimable.
  Amounts left = TakeAwards(pass, {});
  for (int id = 1; id <= std::ssize(Milestones()); ++id) AddTo(left, TakeMilestone(pass, id));
  Mails::SendRewards(player, kEvent, left);
}

const Requests requests{
    {ProtoDef::GET_ACTIVITY_BATTLE_PASS, Info},    {ProtoDef::GET_ACTIVITY_BATTLE_PASS_REWARD, ClaimTask},
    {ProtoDef::GET_BATTLE_PASS_AWARD, ClaimAward}, {ProtoDef::BUY_BATTLE_PASS_LEVEL, BuyLevel},
    {ProtoDef::OPEN_BATTLE_PASS_BOX, OpenBox},     {ProtoDef::OPEN_BATTLE_PASS_TIMES, ClaimTimes}};

}  // namespace
