/*
 * Holds what the server last told of the invasion and of its two rankings, and sends the requests
 * about them. GetInfo stores its answer in Data and then announces it; the rankings are asked for
 * with a plain send and arrive as a push, which OnStart listens for. Each answer is stored before
 * its message goes out, so listeners read the new values.
 */
#include "features/events/barbarian/BarbarianManage.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/tables/EventWarTables.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"

REGISTER_COMPONENT(BarbarianManage)

void BarbarianManage::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_RALLY_BOSS_ATTACK_RANKLIST), &BarbarianManage::RespSavageRanks);
}

void BarbarianManage::ClearData() {
  Data.reset();
  RankPersonInfo.clear();
  RankAllianceInfo.clear();
  MyRank = MyRankAlliance = 0;
}

// There is no break, so the last row within maxscore wins and the rows must run from easy to hard.
// With requirements of 0, 100 and 300 and a maxscore of 150, the second row's Id is returned.
int BarbarianManage::MaxLevel() const {
  int level = 0;
  for (const ConfEventGangDifficulty::Item& row : ConfigLoader::Get<ConfEventGangDifficulty>().dict) {
    if (Data && row.ScoreRequire <= Data->maxscore()) level = row.Id;
  }
  return level;
}

void BarbarianManage::GetInfo() {
  Ask(this, ProtoDef::C2S_GetSavageInfo, pb::EmptyReq(), [this](const auto& told) {
    Data = told;
    Dispatcher::Send(MsgDef::MSG_BARBARIANINFO_UPDATE);
  });
}

// Answered by a push.
void BarbarianManage::GetRankInfo(Ranking ranking) {
  constexpr int kListed = 100;
  pb::RallyBossAttackRankListReq request;
  request.set_ranktype(ranking);
  request.set_step(kListed);
  NetworkService::GameClientSend(ProtoDef::C2S_GetSavageRankListInfo, request);
}

void BarbarianManage::RespSavageRanks(const Message& message) {
  const auto told = GameBase::Packet::Read<pb::RallyBossAttackRankListResp>(message);
  // The push names its ranking, so an answer replaces only that one's list and points and leaves
  // the other's alone.
  const bool isOfPlayers = told.ranktype() == Players;
  (isOfPlayers ? MyRank : MyRankAlliance) = told.myscore();
  (isOfPlayers ? RankPersonInfo : RankAllianceInfo).assign(told.ranks().begin(), told.ranks().end());
  Dispatcher::Send(MsgDef::MSG_BARBARIANRANK_UPDATE);
}

void BarbarianManage::StartActivity(int level, Granted<pb::PointMsg> then) {
  Ask(this, ProtoDef::C2S_StartSavage, Plain::Int32(level), then);
}
