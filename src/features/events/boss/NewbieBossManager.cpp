/*
 * Asks the server about the newcomers' boss, keeps the answer and sends the player's call. The
 * answer fills both info and damage before a message tells the views to read them again. Asking
 * for a place and calling the boss change nothing that is stored here.
 */
#include "features/events/boss/NewbieBossManager.h"

#include "core/Login.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "features/events/ActivityManager.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"

REGISTER_COMPONENT(NewbieBossManager)

namespace {

// The tiers are a function, so the config table is read when they are needed and not while this
// constant is built.
const BossDamage::Kind damages{
    .eventId = ActivityManager::NEWBIE_BOSS,
    .list = {ProtoDef::NEWBIEBOSS_ACTIVITY_REWARD_LIST},
    .claim = {ProtoDef::NEWBIEBOSS_ACTIVITY_GET_REWARD},
    .changed = MsgDef::MSG_ACTIVITY_NEW_BOSS_DAMAGE_REWARD,
    .redPoint = MsgDef::MSG_ACTIVITY_NEW_BOSS_DAMAGE_REWARD_UPDATE_RED,
    .tiers = [] { return BossDamage::TiersOf(ConfigLoader::Get<ConfEventNewPlayerDamageReward>()); }};

}  // namespace

NewbieBossManager::NewbieBossManager() : damage(this, damages) {}

void NewbieBossManager::ClearData() {
  info.Clear();
  damage.Clear();
}

void NewbieBossManager::RequestNewBossActivityInfo() {
  Ask(this, ProtoDef::NEWBIEBOSS_ACTIVITY_UI_INFO, pb::EmptyReq(), [this](const auto& told) {
    // Stored before the message goes out, because NewbieBossUI::UpdateUI reads both values in
    // response to it.
    info = told.personal();
    damage.haveDamageReward = told.isallowhurtreward();
    Dispatcher::Send(MsgDef::MSG_ACTIVITY_NEW_BOSS_UI_INFO);
  });
}

void NewbieBossManager::RequestNewBossPos(BossActivityManager::Place then) {
  Ask(this, ProtoDef::NEWBIEBOSS_ACTIVITY_BOSS_POS, pb::EmptyReq(), then);
}

void NewbieBossManager::CallNewBoss(int xPos, int yPos) {
  pb::PointMsg place;
  place.set_x(xPos);
  place.set_y(yPos);
  place.set_k(PlayerInfo::Zone());
  NetworkService::GameClientSend(ProtoDef::NEWBIEBOSS_ACTIVITY_CALL_BOSS, place);
}

int NewbieBossManager::newbieBossMaxScore() {
  return Parameters::Int("EventBossNewPlayer", 100);
}

const ConfEventBossNewPlayer::Item* NewbieBossManager::GetNewbieBossItem() {
  const auto& rows = ConfigLoader::Get<ConfEventBossNewPlayer>().dict;
  // Only the first row counts. Callers have to check for null.
  return rows.empty() ? nullptr : &*rows.begin();
}
