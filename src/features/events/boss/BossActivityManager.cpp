/*
 * Keeps the server's last answers about the called bosses and sends the players' orders. Each
 * request that stores an answer replaces the old one whole and then sends its own message, so
 * panels read the fields here instead of getting data with the message. Rewards for damage are
 * left to BossDamage, which this file only sets up with ids, messages and tiers. The lower part
 * looks up rows of the bosses' table and needs no answer from the server.
 */
#include "features/events/boss/BossActivityManager.h"

#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/tables/WorldTables.h"
#include "features/events/ActivityManager.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"

REGISTER_COMPONENT(BossActivityManager)

namespace {

using Row = ConfEventBossAlliance::Item;

const BossDamage::Kind damages{
    .eventId = ActivityManager::BOSS,
    .list = ProtoDef::BOSS_ACTIVITY_REWARD_LIST,
    .claim = ProtoDef::BOSS_ACTIVITY_GET_REWARD,
    .changed = MsgDef::MSG_ACTIVITY_BOSS_DAMAGE_REWARD,
    .redPoint = MsgDef::MSG_ACTIVITY_BOSS_DAMAGE_REWARD_UPDATE_RED,
    .tiers = [] { return BossDamage::TiersOf(ConfigLoader::Get<ConfEventBossAllianceDamageReward>()); }};

const auto& Rows() {
  return ConfigLoader::Get<ConfEventBossAlliance>().dict;
}

}  // namespace

BossActivityManager::BossActivityManager() : damage(this, damages) {}

// Empties all that came from the server, so one account's bosses and rankings don't show for the
// next.
void BossActivityManager::ClearData() {
  info.Clear();
  ranking.Clear();
  distribution.Clear();
  damage.Clear();
}

void BossActivityManager::RequestBossActivityInfo() {
  Ask(this, ProtoDef::BOSS_ACTIVITY_UI_INFO, pb::EmptyReq(), [this](const auto& told) {
    info = told;
    // The flag comes with the general info but belongs to damage, so it is handed on before the
    // message goes out.
    damage.haveDamageReward = told.isallowhurtreward();
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_BOSS_UI_INFO);
  });
}

// Nothing is stored here; the place goes straight to the caller.
void BossActivityManager::RequestBossPos(BossType type, Place then) {
  Ask(this, ProtoDef::BOSS_ACTIVITY_BOSS_POS, Plain::Int32(static_cast<int>(type)), then);
}

void BossActivityManager::CallBoss(BossType type, int level, int xPos, int yPos) {
  pb::CallBossCallBossReq order;
  order.set_type(static_cast<int>(type));
  order.set_level(level);
  order.mutable_point()->set_x(xPos);
  order.mutable_point()->set_y(yPos);
  // The boss is called in the zone that PlayerInfo names; callers choose only x and y.
  order.mutable_point()->set_k(PlayerInfo::Zone());
  // Sent without a handler, so a caller learns nothing here of whether the boss was called.
  NetworkService::GameClientSend(ProtoDef::BOSS_ACTIVITY_CALL_BOSS, order);
}

void BossActivityManager::RequestRankList(int start, int end) {
  pb::CakkBossRankListReq request;
  request.set_starat(start);
  request.set_end(end);
  Ask(this, ProtoDef::BOSS_ACTIVITY_RANK_LIST, request, [this](const auto& told) {
    ranking = told;
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_BOSS_ALLIANCE_RANKLIST);
  });
}

void BossActivityManager::RequestRewardAllocation() {
  Ask(this, ProtoDef::BOSS_ACTIVITY_REWARD_ALLOCATION, pb::EmptyReq(), [this](const auto& told) {
    distribution = told;
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_BOSS_REWARD_ALLOCATION);
  });
}

void BossActivityManager::AllocateReward(int64_t uid, int32_t rewardId) {
  pb::AllianceBossDistributionReq request;
  request.set_rewardid(rewardId);
  request.set_targetuid(uid);
  // The answer brings the whole distribution after the change, so it replaces the stored one and
  // nothing is reckoned here. Its message differs from that of a plain request, which lets a panel
  // tell a success from a mere load.
  Ask(this, ProtoDef::BOSS_ACTIVITY_REWARD_ALLOCATION_SET, request, [this](const auto& told) {
    distribution = told;
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_BOSS_REWARD_ALLOCATION_SUCCESS);
  });
}

bool BossActivityManager::bossActivityRewarding() const {
  const int now = TimeUtils::ServerTime();
  // The end is exclusive. With a start of 100, a reward time of 300 and an end of 400, this holds
  // from 300 to 399. Before the first answer all times are 0, so it is false.
  return info.starttime() <= now && now < info.endtime() && now >= info.rewardtime();
}

// ---- the tables

int BossActivityManager::personalBossMaxScore() {
  return Parameters::Int("EventBossPlayer", 100);
}
int BossActivityManager::allianceBossMaxScore() {
  return Parameters::Int("EventBossAlliance", 100);
}

const Row* BossActivityManager::GetPersonalBossItem() {
  // Takes the first row whose Type is 1, the value of Personal.
  return Rows().First<&Row::Type>(static_cast<int>(BossType::Personal));
}

// The personal one has no difficulty.
const Row* BossActivityManager::GetAllianceBossItemByDifficult(int difficult) {
  return Rows().First<&Row::Level>(difficult);
}

const Row* BossActivityManager::GetConfAllianceBossItemByBossId(int bossId) {
  return Rows().First<&Row::BossId>(bossId);
}

int BossActivityManager::GetAllianceBossMaxDifficult() {
  // One row less than the table has, as the personal boss takes a row too: 8 rows give 7. The cast
  // comes before the subtraction, so an empty table gives -1 and not a huge unsigned number.
  return static_cast<int>(Rows().size()) - 1;
}

int64_t BossActivityManager::HpOf(int bossId) {
  auto* row = ConfigLoader::Row<ConfTroopBoss>(bossId);
  // An unknown boss has 0, so check before dividing by it.
  return row ? row->Hp : 0;
}
