// Missions: which ones the player has, how far they are, and their rewards.
#include "standin/requests/Missions.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "data/tables/MissionTables.h"
#include "data/tables/PlayerTables.h"
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/ItemRules.h"
#include "standin/rules/MissionRules.h"

namespace {

// The order of the numbers matters: FinishChapter takes anything from Claimable up as done, so a
// claimed mission counts as well.
enum State { Waiting = 0, Claimable = 2, Claimed = 3 };
constexpr int Castle = 1;
constexpr int Day = 86400;
constexpr int Taken = 1;  // of chests and chapters

using Quests = google::protobuf::RepeatedPtrField<pb::QuestInfo>;

// Gives the list in the player's state itself, so changes to it are kept. A type without a list is
// refused, which also answers a client that asks for one.
Quests& ListOf(Player& player, int type) {
  pb::UserQuestInfoList& lists = *player.state.mutable_questlist();
  switch (type) {
    case MissionRule::Main:
      return *lists.mutable_mainquestlist()->mutable_quests();
    case MissionRule::Side:
      return *lists.mutable_sidequestlist()->mutable_quests();
    case MissionRule::Daily:
      return *lists.mutable_dailyquestlist()->mutable_quests();
    case MissionRule::Chapter:
      return *lists.mutable_chapterquestlist()->mutable_quests();
    case MissionRule::Achievement:
      return *lists.mutable_achievementquestlist()->mutable_quests();
    case MissionRule::Main2:
      return *lists.mutable_mainsecondquestlist()->mutable_quests();
    default:
      throw Refusal("no missions of type " + std::to_string(type));
  }
}

// Null means that the mission hasn't come open for this player, as Open is what adds it to its
// list.
pb::QuestInfo* Find(Player& player, const MissionRule& rule) {
  Quests& quests = ListOf(player, rule.type);
  auto found = std::ranges::find(quests, rule.id, &pb::QuestInfo::id);
  return found == quests.end() ? nullptr : &*found;
}

pb::DailyAwardInfoResp& Today(Player& player) {
  return player.Kept<pb::DailyAwardInfoResp>();
}

// Null if the player's current chapter has no row; then no chapter mission opens and no chapter
// can be finished.
const ConfMissionChapter::Item* Chapter(const Player& player) {
  return ServerTable<ConfMissionChapter>().dict.TryGetValue(player.state.chapterquestinfo().id());
}

// ---- progress

int CountBuildings(const Player& player, int type, int level) {
  // Buildings above the level count too, while those still under construction don't. An item
  // without a rule is passed over.
  auto& buildings = player.state.buildinglist().buildinglist();
  return static_cast<int>(std::ranges::count_if(buildings, [=](const pb::UserBuildingMsg& building) {
    const BuildingRule* rule = CityRules::Get().buildings.Find(building.itemid());
    constexpr int Constructing = 1;
    return rule && rule->type == type && rule->level >= level && building.state() != Constructing;
  }));
}

// None for what is counted as it happens.
std::optional<int> ReadFromCity(const Player& player, const MissionRule& rule) {
  // RaiseSeveral takes the level from num2, while num is how many buildings are needed. With num2
  // at 5 and num at 3, the mission is done when three buildings of the type have level 5 or more.
  enum { Build = 1, Raise = 2, RaiseSeveral = 69 };
  switch (rule.goal) {
    case Build:
      return CountBuildings(player, rule.condition, 1);
    case Raise:
      return player.BuildingLevel(rule.condition);
    case RaiseSeveral:
      return CountBuildings(player, rule.condition, rule.num2);
    default:
      return std::nullopt;
  }
}

// Missions of a chapter depend on the current chapter alone. The others need the castle's level
// and a predecessor whose reward has been claimed; one that is merely finished doesn't open the
// next. A predecessor without a rule counts as none.
bool IsOpen(Player& player, const MissionRule& rule) {
  if (rule.type == MissionRule::Chapter) {
    auto* chapter = Chapter(player);
    return chapter && chapter->Chapter == rule.chapter;
  }
  if (rule.unlock > player.BuildingLevel(Castle)) return false;
  const MissionRule* previous = MissionRules::Get().missions.Find(rule.previous);
  const pb::QuestInfo* before = previous ? Find(player, *previous) : nullptr;
  return !previous || (before && before->resutl() == Claimed);
}

pb::QuestInfo& Open(Player& player, const MissionRule& rule) {
  pb::QuestInfo& quest = *ListOf(player, rule.type).Add();
  quest.set_id(rule.id);
  quest.set_type(rule.type);
  if (rule.type == MissionRule::Daily) quest.set_dayscore(Today(player).dayscore());
  const MissionRule* previous = rule.continues ? MissionRules::Get().missions.Find(rule.previous) : nullptr;
  // Goes on from where the predecessor stands: after 30 hunts, a continuing mission for 50 begins
  // at 30.
  if (previous) quest.set_process(Find(player, *previous)->process());
  return quest;
}

// Sets the state anew from the process, so a mission can fall back from Claimable to Waiting if
// what it reads from the city shrinks. It must not be called for a claimed mission, whose reward
// would then wait again; Follow and Count both skip those first.
void Reach(pb::QuestInfo& quest, const MissionRule& rule, int64_t process) {
  // The field has 32 bits, so larger amounts stop at its maximum. The state below is decided by
  // the full amount.
  quest.set_process(static_cast<int32_t>(std::min<int64_t>(process, std::numeric_limits<int32_t>::max())));
  quest.set_resutl(process >= rule.num ? Claimable : Waiting);
}

// Opens what has come open and reads the city; gives what has changed.
pb::QuestUpdateResp Follow(Player& player) {
  // One pass is enough: a mission opens after a claimed one, and nothing is claimed in here, so
  // nothing opened in this pass can open another.
  pb::QuestUpdateResp changed;
  for (const auto& [id, rule] : MissionRules::Get().missions) {
    pb::QuestInfo* quest = Find(player, rule);
    const bool isNew = !quest;
    if (isNew && !IsOpen(player, rule)) continue;
    if (isNew) quest = &Open(player, rule);
    if (quest->resutl() == Claimed) continue;
    // What isn't read from the city keeps its count, so such a mission is reported just when it is
    // new.
    const int process = ReadFromCity(player, rule).value_or(quest->process());
    // A new mission is told even with no progress, as the client doesn't know of it yet.
    if (!isNew && process == quest->process()) continue;
    Reach(*quest, rule, process);
    *changed.add_quests() = *quest;
  }
  return changed;
}

void BeginDay(Player& player) {
  pb::DailyAwardInfoResp& today = Today(player);
  if (player.now < today.freshtime()) return;
  today.Clear();
  // The next midnight, counted in whole days of UTC: at 100000 one day is over, so the next begins
  // at 172800.
  today.set_freshtime(static_cast<int32_t>((player.now / Day + 1) * Day));
  // Each is told as shut: the client keeps what it knows of those that it hears nothing of.
  for (size_t chest = 1; chest <= MissionRules::Get().chests.size(); ++chest) {
    today.add_info()->set_id(static_cast<int32_t>(chest));
  }
  // The emptied list is filled again by Follow, which opens the daily missions afresh. That's why
  // Update begins the day before it follows.
  ListOf(player, MissionRule::Daily).Clear();
}

void Update(Player& player) {
  BeginDay(player);
  pb::QuestUpdateResp changed = Follow(player);
  if (changed.quests_size() > 0) player.Push(ProtoDef::PUSH_USERQUESTMSG, changed);
}

// ---- requests

pb::RewardMsg Give(Player& player, int reward) {
  // A reward without a row gives an empty message instead of a refusal.
  const Amounts* contents = RewardRules::Get().rewards.Find(reward);
  return contents ? player.Reward(*contents) : pb::RewardMsg();
}

pb::GetMainQuestResp List(Player& player, const pb::GetMainQuestReq& request) {
  pb::GetMainQuestResp list;
  *list.mutable_quests() = ListOf(player, request.id());
  return list;
}

pb::FinishQuestResp Finish(Player& player, const pb::FinishQuestReq& request) {
  const MissionRule* rule = MissionRules::Get().missions.Find(request.id());
  // The type has to match the rule's as well as the id; otherwise the mission is treated as not
  // found.
  pb::QuestInfo* quest = rule && rule->type == request.type() ? Find(player, *rule) : nullptr;
  if (!quest || quest->resutl() != Claimable) throw Refusal("no reward waits there");
  // Set before Follow runs below, since successors open just when this one is claimed. It also
  // keeps the reward from being given twice.
  quest->set_resutl(Claimed);
  if (rule->type == MissionRule::Daily) {
    Today(player).set_dayscore(Today(player).dayscore() + rule->score);
    // Every daily mission carries a copy of the day's score, so all of them have to be brought up
    // to date.
    for (pb::QuestInfo& daily : ListOf(player, rule->type)) daily.set_dayscore(Today(player).dayscore());
  }
  pb::FinishQuestResp reply;
  *reply.add_quests() = *quest;
  *reply.mutable_reward() = Give(player, rule->reward);
  // What has opened or changed by this claim travels in the reply, after the finished mission, and
  // isn't pushed.
  const pb::QuestUpdateResp changed = Follow(player);
  reply.mutable_quests()->MergeFrom(changed.quests());
  return reply;
}

pb::DailyAwardInfoResp DayInfo(Player& player, const pb::DailyAwardInfoReq&) {
  return Today(player);
}

pb::GetDailyAwardResp OpenChest(Player& player, const pb::GetDailyAwardReq& request) {
  const std::vector<int>& chests = MissionRules::Get().chests;
  pb::DailyAwardInfoResp& today = Today(player);
  const auto index = static_cast<size_t>(request.id() - 1);
  // Chests are numbered from 1. An id below 1 is refused here, before the index is used.
  if (request.id() < 1 || index >= chests.size()) throw Refusal("no such chest");
  auto chest = std::ranges::find(*today.mutable_info(), request.id(), &pb::InfoMsg::id);
  const bool isWaiting = chest != today.mutable_info()->end() && chest->staus() != Taken;
  // The number listed for a chest is the day's score that opens it.
  if (!isWaiting || today.dayscore() < chests[index]) throw Refusal("the chest is shut");
  chest->set_staus(Taken);
  pb::GetDailyAwardResp reply;
  *reply.mutable_info() = today.info();
  // The rewards depend on the lord's level: its row lists one for each chest. If the row or the
  // entry is missing, the chest is still marked as taken and the reply has no reward.
  auto* level = ServerTable<ConfPlayerLevel>().dict.TryGetValue(player.state.general().level());
  const std::vector<int> rewards = level ? NumberList(level->MissionDailyReward) : std::vector<int>();
  if (index < rewards.size()) *reply.mutable_reward() = Give(player, rewards[index]);
  return reply;
}

pb::ChapterQuestInfoResp ChapterInfo(Player& player, const pb::ChapterQuestInfoReq&) {
  return player.state.chapterquestinfo();
}

pb::GetChapterQuestAwardResp FinishChapter(Player& player, const pb::GetChapterQuestAwardReq& request) {
  pb::ChapterQuestInfoResp& current = *player.state.mutable_chapterquestinfo();
  // Points to the table's row and not to the player's state, so it still names the finished
  // chapter after the id changes below.
  auto* chapter = Chapter(player);
  if (!chapter || request.id() != current.id() || current.staus() == Taken) throw Refusal("not this chapter");
  for (const auto& [id, rule] : MissionRules::Get().missions) {
    if (rule.type != MissionRule::Chapter || rule.chapter != chapter->Chapter) continue;
    const pb::QuestInfo* quest = Find(player, rule);
    // The missions' own rewards needn't be claimed for the chapter to end; reaching them is
    // enough.
    if (!quest || quest->resutl() < Claimable) throw Refusal("the chapter isn't over");
  }
  pb::GetChapterQuestAwardResp reply;
  *reply.mutable_reward() = Give(player, chapter->Reward);
  // Stays so if no next chapter is found, and then the last chapter can't be claimed again.
  // Otherwise the loop below moves on, from chapter 3 to the row with chapter 4, and opens it. Its
  // missions come with the next Follow.
  current.set_staus(Taken);
  for (const auto& next : ServerTable<ConfMissionChapter>().dict) {
    if (next.Chapter != chapter->Chapter + 1) continue;
    current.set_id(next.Id);
    current.set_staus(0);
  }
  reply.set_id(current.id());
  reply.set_staus(current.staus());
  return reply;
}

std::string Do(Player& player, std::istringstream& words) {
  int goal = 0, what = 0;
  // Stays 1 if no amount is typed, so "did 52" counts a single hunt.
  int64_t amount = 1;
  words >> goal >> amount >> what;
  Missions::Count(player, static_cast<Missions::Goal>(goal), what, amount);
  return "ok";
}
const Command did{"did", "did 52 100: he has hunted a hundred times; the numbers are the missions' types",
                  Do};

const Due update(Update);

const Requests requests{
    {ProtoDef::MISSION_GET, List},
    {ProtoDef::MISSION_RECIEVE, Finish},
    {ProtoDef::DAILYMISSION_INFO, DayInfo},
    {ProtoDef::DAILYMISSION_BOX_GETREWARD, OpenChest},
    {ProtoDef::CHAPTERMISSION_INFO, ChapterInfo},
    {ProtoDef::CHAPTERMISSION_GET_REWARD, FinishChapter},
};

}  // namespace

namespace {
// Kept inside a function, so that the list exists as soon as the first listener asks for it.
// Listeners are globals of several source files, and the order in which those are set up isn't
// fixed.
auto& Listeners() {
  static std::vector<void (*)(Player&, Missions::Goal, int, int64_t)> listeners;
  return listeners;
}
}  // namespace

Missions::Listener::Listener(void (*function)(Player&, Goal, int, int64_t)) {
  Listeners().push_back(function);
}

// Listeners hear of everything, whether or not a mission waits for it. A mission that isn't open
// yet gains nothing from what is done now.
void Missions::Count(Player& player, Goal goal, int what, int64_t amount) {
  for (auto listener : Listeners()) listener(player, goal, what, amount);
  pb::QuestUpdateResp changed;
  for (const auto& [id, rule] : MissionRules::Get().missions) {
    // A condition of 0 takes anything, such as any monster; otherwise it has to be the very thing
    // that was done.
    if (rule.goal != goal || (rule.condition != 0 && rule.condition != what)) continue;
    pb::QuestInfo* quest = Find(player, rule);
    if (!quest || quest->resutl() == Claimed) continue;
    // A mission that is already claimable goes on counting, which matters to a successor that
    // continues from its process.
    Reach(*quest, rule, quest->process() + amount);
    *changed.add_quests() = *quest;
  }
  if (changed.quests_size() > 0) player.Push(ProtoDef::PUSH_USERQUESTMSG, changed);
}
