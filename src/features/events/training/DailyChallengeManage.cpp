/*
 * Keeps the player's progress in the trainings and sends the requests for their stages, chests,
 * battles and shop. Replies and pushes are written into AllTrainInfo or ShopRecord first and
 * announced by message afterwards, so that listeners read the new state. The list of trainings and
 * the stages of one training are fetched separately, and either may arrive first. A login clears
 * everything, after which the greeting fetches the list again and, if it was known before, the
 * shop record.
 */
#include "features/events/training/DailyChallengeManage.h"

#include "city/CityManager.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "net/Ask.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"

REGISTER_COMPONENT(DailyChallengeManage)

std::string DailyTraining::Progress() const {
  return Concat(info.process(), '/', info.stagemax());
}

void DailyChallengeManage::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_DAILYTRINSTAGEINFO), &DailyChallengeManage::OnStageTold);
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &DailyChallengeManage::OnGreeted);
  Listen(ActivityManager::MSG_NEW_DAY, &DailyChallengeManage::OnNewDay);
}

void DailyChallengeManage::ClearData() {
  AllTrainInfo.clear();
  // A nonzero nextRefresh shows that the record had been loaded, so this must run before the reset
  // below. The |= keeps the flag set if the data is cleared twice before a greeting uses it.
  wasShopKnown |= ShopRecord.nextRefresh != 0;
  ShopRecord = {};
}

// ---- what the tables say

int DailyChallengeManage::CastleLevelNeeded() {
  constexpr std::string_view kLevel = "UnlockDailyTrain";
  constexpr int kUnknown = 15;
  // Without the parameter the result is 15 whatever the castle's level, so IsDailyOpen stays
  // false. With a parameter of 12, a castle of level 11 gives 12 and one of level 12 gives 0.
  if (Parameters::Text(kLevel).empty()) return kUnknown;  // closed
  const int level = Parameters::Int(kLevel, kUnknown);
  return CityManager::instance().GetCastleLevel() >= level ? 0 : level;
}

const ConfDailyTrain::Item* DailyChallengeManage::GetDailyTrainDataByType(int type) {
  return ConfigLoader::Get<ConfDailyTrain>().dict.First<&ConfDailyTrain::Item::Type>(type);
}

const DailyChallengeManage::Stage* DailyChallengeManage::StageOf(int type, int stage) {
  return ConfigLoader::Get<ConfDailyTrainStage>().dict.First<&Stage::Type, &Stage::Stage>(type, stage);
}

std::string DailyChallengeManage::DayOf(const ConfDailyTrain::Item& training) {
  return Language::GetLang(Concat("common.ago.date", training.Day % 7));
}

bool DailyChallengeManage::IsToday(const ConfDailyTrain::Item& training) {
  const std::chrono::weekday today(std::chrono::floor<std::chrono::days>(TimeUtils::CurTime()));
  // c_encoding runs from 0 for Sunday to 6 for Saturday, and Day is compared with that number.
  return training.Day == static_cast<int>(today.c_encoding());
}

std::string DailyChallengeManage::NameOf(const Stage& stage) {
  return Text::Format(Language::GetLang("dailyChallengeMonsterName"), stage.Stage);
}

std::string DailyChallengeManage::PortraitOf(const Stage& stage) {
  return Concat("icon_00", stage.Res);
}

std::vector<int> DailyChallengeManage::BuffIds() {
  return Parameters::Ints("DailyTrainBuffList");
}

int64_t DailyChallengeManage::ValueOf(const google::protobuf::RepeatedPtrField<pb::BuffMsg>& buffs, int id) {
  auto found = std::ranges::find(buffs, id, &pb::BuffMsg::buffid);
  return found == buffs.end() ? 0 : found->val();
}

std::optional<int> DailyChallengeManage::Progress(int type) const {
  if (type != 0) {
    auto* training = AllTrainInfo.TryGetValue(type);
    return training ? std::optional(training->info.process()) : std::nullopt;
  }
  // Type 0 adds up all trainings, so 3 and 5 stages passed give 8. It yields 0, not none, while no
  // training is known.
  int sum = 0;
  for (auto& [each, training] : AllTrainInfo) sum += training.info.process();
  return sum;
}

// ---- trainings and stages

void DailyChallengeManage::Daily_GetInfo() {
  Ask(this, ProtoDef::DailyTrainInfo, pb::EmptyReq(), [this](const auto& told) {
    for (const pb::DailyTrainInfo& training : told.dailytrainlist())
      AllTrainInfo[training.type()].info = training;
    Dispatcher::Send(MsgDef::DAILY_TRAIN_INFO_UPDATE);
  });
}

void DailyChallengeManage::Daily_Detail_GetInfo(int type) {
  pb::DailyTrainDetailReq request;
  request.set_type(type);
  Ask(this, ProtoDef::DailyTrainDetailInfo, request, [this](const auto& told) { TakeDetails(told); });
}

void DailyChallengeManage::TakeDetails(const pb::DailyTrainDetailRsp& told) {
  // Creates the training if its details arrive before the list does; its info then holds default
  // values until Daily_GetInfo is answered.
  auto& stages = AllTrainInfo[told.type()].AllInfo;
  stages.clear();
  for (const pb::DailyTrainStageInfo& stage : told.detaillist()) stages[stage.id()] = stage;
  Dispatcher::Send(MsgDef::DAILY_TRAIN_DETAIL_INFO_UPDATE);
}

void DailyChallengeManage::OnStageTold(const Message& message) {
  const auto told = GameBase::Packet::Read<pb::DailyTrainStageInfo>(message);
  // The push names just the stage's row, so the type has to come from the table. A stage without a
  // row is not stored.
  if (auto* row = ConfigLoader::Row<ConfDailyTrainStage>(told.id())) {
    AllTrainInfo[row->Type].AllInfo[told.id()] = told;
  }
  Dispatcher::Send(MsgDef::DAILY_TRAIN_DETAIL_INFO_UPDATE);
}

// The bubble over the training ground calls for chests that wait, also after a new login.
void DailyChallengeManage::OnGreeted(const Message&) {
  if (IsDailyOpen()) Daily_GetInfo();
  // The exchange resets the flag as it reads it, so the shop record is asked for once per login
  // and not at each later greeting.
  if (std::exchange(wasShopKnown, false)) Daily_GetShopRecord();  // it may be open
}

// Another training is open.
void DailyChallengeManage::OnNewDay(const Message&) {
  if (IsDailyOpen()) Daily_GetInfo();
}

// ---- chests

void DailyChallengeManage::Daily_GetTypeReward(int type) {
  Ask(this, ProtoDef::DailyTrainDailyReward, Plain::Int32(type), [=, this](const auto& reward) {
    AudioManager::instance().PlayEffect(AudioManager::dailyChallenge_8);
    // Looked up again by type, since a login may have cleared AllTrainInfo while the request was
    // under way. The reward is shown even then.
    if (DailyTraining* training = Find(type)) training->info.set_rewardstatus(DailyTraining::Claimed);
    MsgDef::DAILY_TRAIN_BOX.Send(type);
    Rewards::ShowRewardMsg(reward);
  });
}

void DailyChallengeManage::Daily_GetBoxReward(const Stage& stage) {
  pb::DailyTrainChallengeReq request;
  request.set_type(stage.Type);
  // This request carries the row's Id as its stage, the same key that AllInfo uses, while
  // StartBattle puts the stage's number on the ladder into that field.
  request.set_stage(stage.Id);
  const int type = stage.Type, id = stage.Id;
  Ask(this, ProtoDef::DailyTrainBoxReward, request, [=, this](const auto& reward) {
    AudioManager::instance().PlayEffect(AudioManager::dailyChallenge_9);
    DailyTraining* training = Find(type);
    auto* told = training ? training->AllInfo.TryGetValue(id) : nullptr;
    if (told) told->set_rewardstatus(DailyTraining::Claimed);
    Dispatcher::Send(MsgDef::DAILY_TRAIN_DETAIL_INFO_UPDATE);
    Rewards::ShowRewardMsg(reward);
  });
}

// ---- battles

void DailyChallengeManage::StartBattle(const Stage& stage, Granted<pb::DailyTrainChallengeRsp> then) {
  pb::DailyTrainChallengeReq request;
  request.set_type(stage.Type);
  request.set_stage(stage.Stage);
  Ask(
      this, ProtoDef::DailyTrainBattle, request,
      [this, row = &stage, then](const pb::DailyTrainChallengeRsp& result) {
        // Stored before the caller hears of it, so that the callback already finds the new
        // progress in AllTrainInfo.
        TakeResult(*row, result);
        then(result);
      },
      then.Refused());
}

void DailyChallengeManage::TakeResult(const Stage& stage, const pb::DailyTrainChallengeRsp& result) {
  DailyTraining& training = AllTrainInfo[stage.Type];
  training.AllInfo[result.stageinfo().id()] = result.stageinfo();
  if (result.stageinfo().ispass() == 1) {
    // The maximum keeps a repeated lower stage from lowering the progress: at 5, winning stage 3
    // leaves 5. Winning stage 6 makes it 6, and IsLocked then lets stage 7 through.
    training.info.set_process(std::max(training.info.process(), stage.Stage));
    Dispatcher::Send(MsgDef::DAILY_TRAIN_INFO_UPDATE);
  }
  Dispatcher::Send(MsgDef::DAILY_TRAIN_DETAIL_INFO_UPDATE);
  // Just the progress was worked out here; the training's other fields, such as the state of its
  // chest, come with a fresh list.
  Daily_GetInfo();
}

// ---- the shop

void DailyChallengeManage::Daily_GetShopRecord() {
  Ask(this, ProtoDef::DailyTrainShopRecord, pb::EmptyReq(), [this](const auto& told) {
    ShopRecord.Take(told);
    Dispatcher::Send(MsgDef::DAILY_TRAIN_SHOPRECORD_UPDATE);
  });
}

void DailyChallengeManage::CountPurchase(int shopId, int num) {
  // Counted on the client, without asking the server for the record again.
  ShopRecord.bought[shopId] += num;
  Dispatcher::Send(MsgDef::DAILY_TRAIN_SHOPRECORD_UPDATE);
}
