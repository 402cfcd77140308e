#include "features/events/training/DailyChallengeManage.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/Parameters.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"

REGISTER_COMPONENT(DailyChallengeManage)

void DailyChallengeManage::ClearData() {
  AllTrainInfo.clear();
  ShopRecord = {};
}

int DailyChallengeManage::CastleLevelNeeded() {
  constexpr int kUnknown = 15;
  const int level = Parameters::Int("UnlockDailyTrain", kUnknown);
  return CityManager::instance().GetCastleLevel() >= level ? 0 : level;
}

std::optional<int> DailyChallengeManage::Progress(int type) const {
  if (type != 0) {
    auto* training = AllTrainInfo.TryGetValue(type);
    return training ? std::optional(training->process()) : std::nullopt;
  }
  int sum = 0;
  for (auto& [each, training] : AllTrainInfo) sum += training.process();
  return sum;
}

void DailyChallengeManage::Daily_GetInfo() {
  Ask<pb::DailyTrainRsp>(this, ProtoDef::DailyTrainInfo, pb::EmptyReq(),
                         [this](const pb::DailyTrainRsp& told) {
                           for (const pb::DailyTrainInfo& training : told.dailytrainlist())
                             AllTrainInfo[training.type()] = training;
                           Dispatcher::Send(MsgDef::DAILY_TRAIN_INFO_UPDATE);
                         });
}

void DailyChallengeManage::Daily_GetShopRecord() {
  Ask<pb::DailyTrainShopRecordRsp>(this, ProtoDef::DailyTrainShopRecord, pb::EmptyReq(),
                                   [this](const pb::DailyTrainShopRecordRsp& told) {
                                     ShopRecord.Take(told);
                                     Dispatcher::Send(MsgDef::DAILY_TRAIN_SHOPRECORD_UPDATE);
                                   });
}

void DailyChallengeManage::CountPurchase(int shopId, int num) {
  ShopRecord.bought[shopId] += num;
  Dispatcher::Send(MsgDef::DAILY_TRAIN_SHOPRECORD_UPDATE);
}
