/*
 * Keeps what the server tells of the war for the throne and passes it on as messages. OnStart ties
 * packets to handlers; some requests are answered through those, others go through Ask with the
 * caller's own action. The act, page and ranking records are replaced whole and never changed in
 * place, so whoever still holds an old one can go on reading it. CurState derives the phase from
 * the act record and the event's times, while the towers' shots are computed from parameters and
 * the clock.
 */
#include "features/throne/KingBattleManager.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Parameters.h"
#include "features/events/ActivityManager.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/Kingdom.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/SwitchServerData.h"
#include "proto/LoginMsg.pb.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(KingBattleManager)

KingBattleManager::KingBattleManager() = default;
// Defined here because the header only declares Kingdom, and destroying the map of unique_ptr
// needs the whole type.
KingBattleManager::~KingBattleManager() = default;

void KingBattleManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &KingBattleManager::OnLogin);
  Listen(Packet(ProtoDef::PUSH_KINGINFO), &KingBattleManager::OnKingInfo);
  Listen(Packet(ProtoDef::KING_BATTLE_BASEPAGE_INFO), &KingBattleManager::OnBaseInfo);
  Listen(Packet(ProtoDef::KING_BATTLE_SET_KING_INFO), &KingBattleManager::OnBaseInfo);
  Listen(Packet(ProtoDef::KING_BATTLE_RANK_PRESON_INFO), &KingBattleManager::OnRankInfo);
  Listen(Packet(ProtoDef::KING_BATTLE_OPEN_UI), &KingBattleManager::OnOpenUI);
  Listen(Packet(ProtoDef::KING_BATTLE_OPEN_RANK_UI), &KingBattleManager::OnRankList);
  Listen(Packet(ProtoDef::PUSH_LITTLE_THRONE_RANK), &KingBattleManager::OnRankList);
  Listen(Packet(ProtoDef::PUSH_KING_SKILL_INFO), &KingBattleManager::OnSkillPush);
  Listen(Packet(ProtoDef::PUSH_KING_MONEY), &KingBattleManager::OnMoneyPush);
  Listen(Packet(ProtoDef::PUSH_MY_OFFICIAL), &KingBattleManager::OnMyOffice);
}

void KingBattleManager::ClearData() {
  kingActInfo = nullptr;
  // Notes whether there was a page before dropping it, as the next lines do for the ranking and
  // the kingdoms. A second call in a row would find nothing and overwrite these notes.
  hadPage = std::exchange(baseInfo, nullptr) != nullptr;
  hadRanking = std::exchange(rankInfo, nullptr) != nullptr;
  forgotten.clear();
  for (const auto& [server, kingdom] : kingdoms) forgotten.insert(server);
  kingdoms.clear();
}

// ---- the phase

bool KingBattleManager::IsKingBattleSwitch() {
  constexpr int kSwitch = 17;
  return SwitchServerData::instance().GetSwitchBool(kSwitch);
}

KingBattleManager::KingBattleState KingBattleManager::CurState() const {
  using enum KingBattleState;
  if (!IsKingBattleSwitch()) return SmallBattle;
  // Only states above OnBigBattle are taken from the server, and higher numbers than King count as
  // King: 3 gives KingSetting, 7 gives King. Lower ones are worked out below.
  if (kingActInfo && kingActInfo->actstate() > static_cast<int>(OnBigBattle)) {
    return static_cast<KingBattleState>(std::min(kingActInfo->actstate(), static_cast<int>(King)));
  }
  // The server doesn't tell the pause between the last little battle and the great one.
  const int greatRound = Parameters::Int("KingBattleRoundBig", 0);
  const ActivityPointer event = ActivityManager::instance().GetActivityByEventID(activityEventID);
  // If the great round is 5, rounds up to 3 are little battles. From round 4 on, a start that lies
  // ahead means the pause before the great battle.
  if (greatRound == 0 || !event || event->newRound < greatRound - 1) return SmallBattle;
  return event->startTime > TimeUtils::GetCurrentTimeSec() ? OnBigBattle : SmallBattle;
}

bool KingBattleManager::IsFirstRound() {
  const ActivityPointer event = ActivityManager::instance().GetActivityByEventID(activityEventID);
  // An unknown event isn't a first round; rounds 0 and 1 both are.
  return event && event->newRound < 2;
}

int KingBattleManager::NextActOpenTime() const {
  return kingActInfo ? kingActInfo->nextactopentime() : 0;
}

void KingBattleManager::TakeActInfo(const pb::LoginKingActInfo& info) {
  kingActInfo = std::make_shared<const pb::LoginKingActInfo>(info);
  // Login and push both come through here, so the player's own office changes together with the
  // act record.
  UserGeneral::instance().MyKingOffical = info.owneroffical();
}

// Only the next update finds all managers with what the login has brought, the switches among it.
void KingBattleManager::OnLogin(const Message& message) {
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (login && login->has_loginkingactinfo()) {
    TakeActInfo(login->loginkingactinfo());
    MsgDef::MSG_KINGACTINFO_UPDATE.Send(*kingActInfo, -1);
  }
  AskAgain();
}

void KingBattleManager::OnKingInfo(const Message& message) {
  TakeActInfo(GameBase::Packet::Read<pb::LoginKingActInfo>(message));
  MsgDef::MSG_KINGACTINFO_UPDATE.Send(*kingActInfo);
}

// ---- the towers' shots

struct KingBattleManager::Shot {
  int64_t at;  // since the towers were taken
  int pause;   // before it
};

// The first one at or after a moment.
KingBattleManager::Shot KingBattleManager::NextShot(int64_t passed) {
  // Filled on first use and kept. With a longest pause of 60 and a shortest of 20 it holds 60, 30
  // and 20. Both are raised to at least 1, which keeps the divisions from dividing by zero.
  if (IntervalTime.empty()) {
    const int longest = std::max(Parameters::Int("KingBattleTowerTimeMax", 0), 1),
              shortest = std::max(Parameters::Int("KingBattleTowerTimeMin", 0), 1);
    for (int i = 1; i <= std::max(longest / shortest, 1); ++i) {
      IntervalTime.push_back(std::max(longest / i, 1));
    }
  }
  int64_t at = 0;
  for (int pause : IntervalTime) {
    at += pause;
    // With pauses of 60, 30 and 20 the shots fall at 60, 90 and 110: after 70 seconds the next is
    // at 90, with a pause of 30.
    if (at >= passed) return {at, pause};
  }
  const int last = IntervalTime.back();
  // Past the list the last pause repeats, rounded up to whole pauses: after 115 seconds, (115 -
  // 110 + 19) / 20 is 1, so the shot is at 130.
  return {at + (passed - at + last - 1) / last * last, last};
}

int KingBattleManager::TimeInterval(int occupyTimes) {
  const int64_t passed = int64_t{TimeUtils::GetCurrentTimeSec()} - occupyTimes;
  // The moment of the capture counts as a shot; NextShot(0) would give the first one after it.
  if (passed == 0) return 0;
  // For a capture still to come, counts down in steps of the first pause: 130 seconds ahead with a
  // pause of 60 gives 10.
  if (passed < 0) return static_cast<int>(-passed % NextShot(0).pause);
  return static_cast<int>(NextShot(passed).at - passed);
}

// At the moment of a shot the next pause has begun.
int KingBattleManager::getTimeInterValCdTime(int occupyTimes) {
  // With the first pause at 60, exactly 60 seconds would still find that shot; 61 finds the next,
  // with its pause of 30. A capture in the future counts as one just made.
  return NextShot(std::max<int64_t>(int64_t{TimeUtils::GetCurrentTimeSec()} - occupyTimes, 0) + 1).pause;
}

// ---- the great battle

void KingBattleManager::GetBasePageInfo() {
  NetworkService::GameClientSend(ProtoDef::KING_BATTLE_BASEPAGE_INFO, pb::EmptyReq());
}

void KingBattleManager::OnBaseInfo(const Message& message) {
  baseInfo = std::make_shared<const pb::KingCityStateInfoResp>(
      GameBase::Packet::Read<pb::KingCityStateInfoResp>(message));
  MsgDef::MSG_KINGBASEPAGEINFOUPDATE.Send(*baseInfo);
}

void KingBattleManager::GetRankInfo() {
  NetworkService::GameClientSend(ProtoDef::KING_BATTLE_RANK_PRESON_INFO, pb::EmptyReq());
}

void KingBattleManager::OnRankInfo(const Message& message) {
  rankInfo =
      std::make_shared<const pb::KingCityRankResp>(GameBase::Packet::Read<pb::KingCityRankResp>(message));
  MsgDef::MSG_KINGRANKINFOUPDATE.Send(*rankInfo);
}

int64_t KingBattleManager::Sum(const pb::KingCityIntegral& points) {
  return points.integral2type1() + points.integral2type2() + points.integral2type3();
}

void KingBattleManager::SendOpenBuffPanel(Granted<pb::KingCityTowerRatioResp> action) {
  Ask(this, ProtoDef::KING_BATTLE_OPEN_BUFF_PANEL, pb::Int32Req(), action);
}

void KingBattleManager::SendSetLeader(const pb::PointMsg& pointMsg, int64_t uid, int64_t marchId) {
  pb::KingSetLeaderParamReq request;
  *request.mutable_point() = pointMsg;
  request.set_nowleaderuid(uid);
  request.set_nowleadermarchid(marchId);
  // The march id is captured by value, as the answer arrives after this call has returned.
  Ask(this, ProtoDef::KING_BATTLE_SET_LEADER, request,
      [marchId] { WorldMap::instance().SendScoutRally(marchId); });
}

void KingBattleManager::SendKingBattleOpenUI() {
  NetworkService::GameClientSend(ProtoDef::KING_BATTLE_OPEN_UI, pb::EmptyReq());
}

void KingBattleManager::OnOpenUI(const Message& message) {
  MsgDef::MSG_KING_BATTLE_OPEN_UI.Send(GameBase::Packet::Read<pb::KingCityNewActInfoResp>(message));
}

void KingBattleManager::SendKingBattleOpenRankUI(int x, int y) {
  pb::PointMsg place;
  place.set_x(x);
  place.set_y(y);
  NetworkService::GameClientSend(ProtoDef::KING_BATTLE_OPEN_RANK_UI, place);
}

// Takes both the answer to SendKingBattleOpenRankUI and the push of the little throne's ranking,
// so listeners may get a list that they didn't ask for.
void KingBattleManager::OnRankList(const Message& message) {
  MsgDef::MSG_KING_BATTLE_OPEN_RANK_UI.Send(GameBase::Packet::Read<pb::KingWarRankListResp>(message));
}

void KingBattleManager::GetKingCandidates(People action) {
  Ask(this, ProtoDef::KING_BATTLE_GET_PRESON_INFO, pb::EmptyReq(), action);
}

// The answer has the same opcode and carries the whole page, so OnBaseInfo stores it just like one
// that was asked for.
void KingBattleManager::SetKing(int64_t uid) {
  NetworkService::GameClientSend(ProtoDef::KING_BATTLE_SET_KING_INFO, Plain::Int64(uid));
}
