// The daily trainings: one a weekday, with stages to be fought in their order; and the shop that takes their
// coins. The troops are lent, so that buffs, heroes and the castle decide.
#include <algorithm>
#include <cmath>

#include "data/tables/MissionTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "proto/DailyTrain.pb.h"
#include "standin/Buffs.h"
#include "standin/Commands.h"
#include "standin/DayCounts.h"
#include "standin/LimitedShop.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/alliance/Lords.h"
#include "standin/rules/ItemRules.h"

namespace {

using Shop = LimitedShop<ConfShopDailyTrain, pb::DailyTrainShopRecordRsp>;
using Stage = ConfDailyTrainStage::Item;
// These numbers are stored in the messages, for the daily chests and the stages' chests alike.
// None has to stay 0, which is what a status never set reads.
enum Reward { None, Claimable, Claimed };

constexpr int kDay = 86400;

// ---- trainings and stages

const Stage* StageOf(int type, int number) {
  // The number counts within one training and isn't the row's Id. Null if there is no such stage,
  // which the callers test.
  return ServerTable<ConfDailyTrainStage>().dict.First<&Stage::Type, &Stage::Stage>(type, number);
}

// Each day the player may open the chest of that day's training, if he has passed a stage of it.
pb::DailyTrainRsp& Trainings(Player& player) {
  // More than a getter: each call brings the kept list in line with the tables, the day and the
  // player's buffs. What he has reached, and a chest claimed today, stay as they are.
  pb::DailyTrainRsp& all = player.Kept<pb::DailyTrainRsp>();
  auto& trainings = *all.mutable_dailytrainlist();
  for (const ConfDailyTrain::Item& row : ServerTable<ConfDailyTrain>().dict) {
    auto known = std::ranges::find(trainings, row.Type, &pb::DailyTrainInfo::type);
    pb::DailyTrainInfo& training = known == trainings.end() ? *trainings.Add() : *known;
    training.set_trainid(row.Id);
    training.set_type(row.Type);
    int highest = 0;
    for (const Stage* stage : ServerTable<ConfDailyTrainStage>().dict.Where<&Stage::Type>(row.Type)) {
      highest = std::max(highest, stage->Stage);
    }
    training.set_stagemax(highest);
    constexpr int kFirstDay = 4;  // a Thursday
    // Days are counted from a Thursday, with Sunday as 0: day 0 gives 4, and day 3 gives (3 + 4) %
    // 7 = 0.
    const bool isToday = (player.now / kDay + kFirstDay) % 7 == row.Day;
    // A chest not opened on its day is lost. On the day itself None alone becomes Claimable, so a
    // claimed chest doesn't come back with the next call.
    if (!isToday) {
      training.set_rewardstatus(None);
    } else if (training.process() > 0 && training.rewardstatus() == None) {
      training.set_rewardstatus(Claimable);
    }
    // 2 is the mark that the train command sets for a training open each day, so it must not be
    // overwritten here.
    if (training.isopen() != 2) training.set_isopen(isToday && highest > 0);  // on one day nobody trains
    // Built anew, or the list would grow with every call.
    training.clear_mybufflist();
    for (int id : NumberList(Parameter("DailyTrainBuffList"))) {
      constexpr int kWhole = 10000;
      pb::BuffMsg& buff = *training.add_mybufflist();
      buff.set_buffid(id);
      // The gain alone is kept, in ten-thousandths: if More makes 11500 of the 10000, this is
      // 1500. StrengthOf divides it by 10000 again.
      buff.set_val(Buffs::More(player, kWhole, id) - kWhole);
    }
  }
  return all;
}

// Trainings clears the status too, but just when it is called. Without this, a chest claimed a
// week ago would still count as claimed if nobody had asked in between.
const DayCounts::Midnight midnight{[](Player& player) {
  for (pb::DailyTrainInfo& training : *player.Kept<pb::DailyTrainRsp>().mutable_dailytrainlist()) {
    training.set_rewardstatus(None);
  }
}};

// Refreshes the list first, so status and buffs are those of this moment. The reference leads into
// the kept list, and what is set through it stays.
pb::DailyTrainInfo& Find(Player& player, int type) {
  auto& all = *Trainings(player).mutable_dailytrainlist();
  auto found = std::ranges::find(all, type, &pb::DailyTrainInfo::type);
  if (found == all.end()) throw Refusal("there is no such training");
  return *found;
}

// Of all trainings.
pb::DailyTrainStageInfo& Find(Player& player, const Stage& stage) {
  auto& all = *player.Kept<pb::DailyTrainDetailRsp>().mutable_detaillist();
  auto found = std::ranges::find(all, stage.Id, &pb::DailyTrainStageInfo::id);
  // A stage not asked for before gets an entry on the spot, unpassed and without a chest, so even
  // Details adds to what is kept.
  if (found != all.end()) return *found;
  pb::DailyTrainStageInfo& info = *all.Add();
  info.set_id(stage.Id);
  return info;
}

void Pass(Player& player, const Stage& stage) {
  pb::DailyTrainStageInfo& info = Find(player, stage);
  // The chest comes with the first pass alone, so this test must stand before ispass is set.
  // Otherwise a stage won again would refill a claimed chest.
  if (info.ispass() == 0) info.set_rewardstatus(Claimable);
  info.set_ispass(1);
  pb::DailyTrainInfo& training = Find(player, stage.Type);
  // The highest stage passed; winning stage 2 again after stage 5 leaves it at 5.
  training.set_process(std::max(training.process(), stage.Stage));
}

pb::DailyTrainDetailRsp Details(Player& player, const pb::DailyTrainDetailReq& request) {
  pb::DailyTrainDetailRsp reply;
  reply.set_type(request.type());
  for (const Stage* stage : ServerTable<ConfDailyTrainStage>().dict.Where<&Stage::Type>(request.type())) {
    *reply.add_detaillist() = Find(player, *stage);
  }
  return reply;
}

// A reward id without a row gives an empty reward instead of a refusal.
pb::RewardMsg Give(Player& player, int reward) {
  auto* goods = RewardRules::Get().rewards.Find(reward);
  return goods ? player.Reward(*goods) : pb::RewardMsg();
}

pb::RewardMsg OpenDaily(Player& player, const pb::Int32Req& request) {
  pb::DailyTrainInfo& training = Find(player, request.param());
  // The chest is that of the highest stage passed so far, so he who passes another stage before
  // opening it gets that stage's reward.
  const Stage* stage = StageOf(training.type(), training.process());
  if (training.rewardstatus() != Claimable || !stage) throw Refusal("there is no chest today");
  training.set_rewardstatus(Claimed);
  return Give(player, stage->RewardDaily);
}

pb::RewardMsg OpenChest(Player& player, const pb::DailyTrainChallengeReq& request) {
  // Here the request's stage is the row's Id, while Fight reads the same field as the number
  // within the training.
  auto* stage = ServerTable<ConfDailyTrainStage>().dict.TryGetValue(request.stage());
  if (!stage || Find(player, *stage).rewardstatus() != Claimable) throw Refusal("there is no chest");
  Find(player, *stage).set_rewardstatus(Claimed);
  return Give(player, stage->RewardFirst);
}

// ---- battles

double StrengthOf(const Player& player, const pb::DailyTrainInfo& training) {
  // A castle at 10 gives 0.5, a buff of 1500 gives 0.15 and four heroes at level 20 give 0.8,
  // together 1.45. That beats stage 12, whose foe has 1.44, but not stage 13 with 1.56.
  constexpr int kCastle = 1;
  constexpr size_t kHeroes = 4;
  double strength = 0.05 * player.BuildingLevel(kCastle);
  for (const pb::BuffMsg& buff : training.mybufflist()) strength += static_cast<double>(buff.val()) / 10000;
  std::vector<int> levels;
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist())
    levels.push_back(hero.level());
  // The highest levels come first, as just the best four heroes count. With fewer heroes, those
  // that he has are taken.
  std::ranges::sort(levels, std::greater());
  for (size_t i = 0; i < std::min(levels.size(), kHeroes); ++i) strength += 0.01 * levels[i];
  return strength;
}

pb::DailyTrainChallengeRsp Fight(Player& player, const pb::DailyTrainChallengeReq& request) {
  const pb::DailyTrainInfo training = Find(player, request.type());
  const Stage* stage = StageOf(request.type(), request.stage());
  if (training.isopen() == 0 || !stage) throw Refusal("nobody trains there today");
  // Stages already passed may be fought again: with 3 passed, 1 to 4 are open and 5 is refused.
  if (stage->Stage > training.process() + 1) throw Refusal("the stage before it comes first");
  const double own = StrengthOf(player, training), foe = 0.12 * stage->Stage;
  const bool isWon = own >= foe;
  int64_t soldiers = 0;
  if (auto* troop = ServerTable<ConfTroop>().dict.TryGetValue(stage->Troop)) {
    // The last number of each army entry is its count. These are the lent troops, so the player's
    // own army isn't touched by the losses below.
    for (const std::vector<int>& army : NumberLists(troop->ArmyList)) soldiers += army.back();
  }
  // The loser loses all, the winner at most 30 percent. With 1.45 against 1.2 and 1000 soldiers,
  // 1000 * 1.2 / 2.65 * 0.6 gives 272 fallen.
  auto fallen = [&](double against) { return std::llround(static_cast<double>(soldiers) * against * 0.6); };

  pb::DailyTrainChallengeRsp reply;
  reply.set_type(request.type());
  pb::DailyTrainFightResultInfo& fight = *reply.mutable_fightresult();
  fight.set_id(stage->Id);
  fight.set_stage(stage->Stage);
  fight.set_type(stage->Type);
  fight.set_result(isWon ? 1 : 2);
  fight.set_time(Player::Moment(player.now));
  *fight.mutable_mybufflist() = training.mybufflist();
  for (const pb::BuffMsg& buff : training.mybufflist()) {
    // The foe shows the same buffs with values of his stage. They are for the report; the outcome
    // is already decided by the strengths.
    pb::BuffMsg& his = *fight.add_enermybufflist();
    his.set_buffid(buff.buffid());
    his.set_val(300 * stage->Stage);
  }
  fight.set_deadamount(isWon ? fallen(foe / (own + foe)) : soldiers);
  fight.set_enemydeadamount(isWon ? soldiers : fallen(own / (own + foe)));
  // Before the stage is copied into the reply, so that the reply already shows the chest that was
  // won.
  if (isWon) Pass(player, *stage);
  *reply.mutable_stageinfo() = Find(player, *stage);

  constexpr int kRemembered = 30;
  auto& past = *player.Kept<pb::DailyTrainChallengeRecordRsp>().mutable_resultlist();
  *past.Add() = fight;
  // New fights go to the end, so the oldest are dropped from the front.
  if (past.size() > kRemembered) past.DeleteSubrange(0, past.size() - kRemembered);
  return reply;
}

pb::DailyTrainChallengeRecordRsp Past(Player& player, const pb::EmptyReq&) {
  return player.Kept<pb::DailyTrainChallengeRecordRsp>();
}

// ---- the ranking

pb::DailyTrainRankItemData Place(Player& player, const Lord& lord, int stages) {
  pb::DailyTrainRankItemData place;
  *place.mutable_info() = Alliances::ProfileOf(player, lord.member, lord.alliance);
  place.set_stagepass(stages);
  // Made up from stages and uid, so it is the same at each call: 5 stages and uid 1000 give 3700 +
  // 300 = 4000.
  place.set_deadsoldier(int64_t{stages} * 740 + lord.member.uid() % 700);
  place.set_serverid(player.state.serverid());
  return place;
}

pb::DailyTrainRankDataRsp Ranking(Player& player, const pb::DailyTrainRankingReq& request) {
  const bool isOfAll = request.type() == 1;
  int own = 0, most = 0;
  for (const pb::DailyTrainInfo& training : Trainings(player).dailytrainlist()) {
    if (!isOfAll && training.type() != request.dailytraintype()) continue;
    own += training.process();
    most += training.stagemax();
  }
  using Item = pb::DailyTrainRankItemData;
  std::vector<Item> places;
  pb::DailyTrainRankDataRsp reply;
  for (const Lord& lord : Lord::All(player)) {
    // The other lords' progress is a percentage drawn from castle level and uid: level 20 and uid
    // 5 give 65, so of 30 stages they have passed 19.
    const int64_t skill = lord.member.maincitylevel() * 3 + lord.member.uid() % 7;
    const auto reached = static_cast<int>(std::clamp<int64_t>(most * skill / 100, 1, most));
    const Item place = Place(player, lord, lord.isPlayer ? own : reached);
    // Set before the ranking, so that a player without a passed stage, who gets no place in the
    // list, still finds his own data.
    if (lord.isPlayer) *reply.mutable_mydata() = place;
    if (place.stagepass() > 0) places.push_back(place);
  }
  PutInOrder(places, &Item::stagepass, &Item::set_rank);
  for (const Item& place : places) {
    if (place.info().uid() == player.state.gameuid()) *reply.mutable_mydata() = place;
    // Ranks begin at 1: a start of 10 and an amount of 10 give ranks 11 to 20. With an amount of 0
    // the reply holds just the player's own place.
    const int index = place.rank() - 1 - request.start();
    if (index >= 0 && index < request.amount()) *reply.add_list() = place;
  }
  return reply;
}

// ---- the shop

pb::DailyTrainRsp List(Player& player, const pb::EmptyReq&) {
  // A copy, since the client gets 1 for the mark 2, and the kept list must not lose that mark.
  pb::DailyTrainRsp all = Trainings(player);
  for (pb::DailyTrainInfo& training : *all.mutable_dailytrainlist()) {
    training.set_isopen(training.isopen() != 0);
    pb::DailyTrainRankingReq request;
    request.set_dailytraintype(training.type());
    *training.mutable_currentranking() = Ranking(player, request).mydata();
  }
  return all;
}

pb::DailyTrainShopRecordRsp Record(Player& player, const pb::EmptyReq&) {
  return Shop::Today(player);
}

pb::RewardMsg Buy(Player& player, const pb::ItemSpecMsg& order) {
  auto* row = ServerTable<ConfShopDailyTrain>().dict.TryGetValue(order.itemid());
  int progress = 0;
  for (const pb::DailyTrainInfo& training : Trainings(player).dailytrainlist()) {
    // A Limit of 0 counts the stages passed in all trainings, any other value those of that one
    // training.
    if (row && (row->Limit == 0 || row->Limit == training.type())) progress += training.process();
  }
  if (row && progress < row->Param) throw Refusal("he hasn't trained enough");
  return Shop::Buy(player, order);
}

const Requests requests{
    {ProtoDef::DailyTrainInfo, List},           {ProtoDef::DailyTrainDetailInfo, Details},
    {ProtoDef::DailyTrainBattleRecord, Past},   {ProtoDef::DailyTrainRank, Ranking},
    {ProtoDef::DailyTrainBattle, Fight},        {ProtoDef::DailyTrainDailyReward, OpenDaily},
    {ProtoDef::DailyTrainBoxReward, OpenChest}, {ProtoDef::DailyTrainShopRecord, Record},
    {ProtoDef::DailyTrainShopBuy, Buy},
};

std::string Train(Player& player, std::istringstream& words) {
  int type = 0, stage = 0;
  words >> type >> stage;
  // Without a second number the stage stays 0, and the training is marked as open each day instead
  // of passing stages.
  if (stage == 0) Find(player, type).set_isopen(2);
  for (int number = 1; number <= stage; ++number) {
    // The stages are passed in order by the same Pass as after a won fight, chests included, and
    // the loop ends at the last one that exists.
    const Stage* row = StageOf(type, number);
    if (!row) break;
    Pass(player, *row);
    player.Push(ProtoDef::PUSH_DAILYTRINSTAGEINFO, Find(player, *row));
  }
  return "ok";
}

const Command trainCommand{
    "train", "train 1 3: he has passed three stages of the first training; train 1: it is open each day",
    Train};

}  // namespace
