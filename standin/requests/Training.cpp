// The daily trainings, and the shop that takes their coins.
#include "data/tables/MissionTables.h"
#include "data/tables/ShopTables.h"
#include "net/ProtoDef.h"
#include "proto/DailyTrain.pb.h"
#include "standin/Commands.h"
#include "standin/LimitedShop.h"
#include "standin/Requests.h"

namespace {

using Shop = LimitedShop<ConfShopDailyTrain, pb::DailyTrainShopRecordRsp>;

pb::DailyTrainRsp& Trainings(Player& player) {
  pb::DailyTrainRsp& all = player.Kept<pb::DailyTrainRsp>();
  if (all.dailytrainlist().empty()) {
    for (const ConfDailyTrain::Item& row : ServerTable<ConfDailyTrain>().dict) {
      pb::DailyTrainInfo& training = *all.add_dailytrainlist();
      training.set_trainid(row.Id);
      training.set_type(row.Type);
      for (const ConfDailyTrainStage::Item& stage : ServerTable<ConfDailyTrainStage>().dict) {
        if (stage.Type == row.Type) training.set_stagemax(std::max(training.stagemax(), stage.Stage));
      }
    }
  }
  return all;
}

pb::DailyTrainRsp List(Player& player, const pb::EmptyReq&) {
  return Trainings(player);
}

pb::DailyTrainShopRecordRsp Record(Player& player, const pb::EmptyReq&) {
  return Shop::Today(player);
}

pb::RewardMsg Buy(Player& player, const pb::ItemSpecMsg& order) {
  auto* row = ServerTable<ConfShopDailyTrain>().dict.TryGetValue(order.itemid());
  int progress = 0;
  for (const pb::DailyTrainInfo& training : Trainings(player).dailytrainlist()) {
    if (row && (row->Limit == 0 || row->Limit == training.type())) progress += training.process();
  }
  if (row && progress < row->Param) throw Refusal("he hasn't trained enough");
  return Shop::Buy(player, order);
}

const Requests requests{
    {ProtoDef::DailyTrainInfo, List},
    {ProtoDef::DailyTrainShopRecord, Record},
    {ProtoDef::DailyTrainShopBuy, Buy},
};

std::string Pass(Player& player, std::istringstream& words) {
  int type = 0, stage = 0;
  words >> type >> stage;
  for (pb::DailyTrainInfo& training : *Trainings(player).mutable_dailytrainlist()) {
    if (training.type() == type) training.set_process(std::clamp(stage, 0, training.stagemax()));
  }
  return "ok";
}

const Command trainCommand{"train", "train 1 3: he has passed three stages of the first training", Pass};

}  // namespace
