/*
 * Holds the server's last list of monsters and turns it into buildings by cell, asks for new
 * ordinary monsters when one is due, and carries players into a duel and its result back.
 * WildShootingInfo replaces the whole list with each message, then tells the listeners, then
 * reports a victory whose answer never came. OnFrame runs the timer between requests and rests
 * until a first message has come. ClearData brings back that state but leaves lostVictory alone,
 * since the report is made after the next login.
 */
#include "features/minigames/shooting/WildShootingManager.h"

#include "city/WildPoint.h"
#include "city/view/CityCameraController.h"
#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/bundles/FigureAsset.h"
#include "data/tables/SystemTables.h"
#include "engine/scene/Time.h"
#include "engine/script/ScriptClass.h"
#include "engine/text/Text.h"
#include "engine/values/Random.h"
#include "features/minigames/shooting/WildShootingMainPanel.h"
#include "features/tutorial/NoviceGuid.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/SwitchServerData.h"
#include "proto/CowboyMsg.pb.h"
#include "startup/SceneLoader.h"
#include "startup/SideScene.h"

REGISTER_COMPONENT(WildShootingManager)
REGISTER_COMPONENT(WildShootingOpen)
SCRIPT_CLASS(WildShootingManager, instance, ShowWildShootingPanel, MonsterAt, GetBoss, GetBridgePos,
             AddSelfModelAtMainPanel, SendShootingRefreshMonster, SendShootingResult, OpenShooting,
             WildShootingGuldOpen)

namespace {

enum Kind { Ordinary = 1, Boss = 2 };

// An id without a row in the table is of neither kind, so such a monster counts neither as
// ordinary nor as a boss.
bool IsOfKind(int monsterId, Kind kind) {
  auto* row = ConfigLoader::Row<ConfCowboyShoot>(monsterId);
  return row && row->type == kind;
}

// The list must hold something, as an empty one has no index to choose; callers check that first.
template<class T>
const T& AnyOf(const std::vector<T>& list) {
  return list[Random::Shared().Int(0, static_cast<int>(list.size()))];
}

}  // namespace

// Both are defined here because the header only declares CowboyInfoResp, and the unique_ptr needs
// the whole type to delete it.
WildShootingManager::WildShootingManager() = default;
WildShootingManager::~WildShootingManager() = default;

void WildShootingManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::WIDE_SHOOTING_INFO), &WildShootingManager::WildShootingInfo);
}

void WildShootingManager::ClearData() {
  // Without a message OnFrame stands still, and the next one counts as the first again, which sets
  // CDTime anew.
  wildShootingInfo = nullptr;
  cityMonster.clear();
  CDTime = 0;
}

const pb::CowboyInfoResp& WildShootingManager::Info() const {
  return wildShootingInfo ? *wildShootingInfo : pb::CowboyInfoResp::default_instance();
}

// The map owns the building. The pointer is good until the next message or ClearData, so callers
// shouldn't keep it.
MonsterBuilding* WildShootingManager::MonsterAt(int x, int y) const {
  auto found = cityMonster.find(MapUtil::GetPointId(x, y));
  return found == cityMonster.end() ? nullptr : found->second.get();
}

bool WildShootingManager::ShowWildShootingPanel() {
  constexpr int kShooting = 29;
  return SwitchServerData::instance().GetSwitchBool(kShooting);
}

MonsterBuilding* WildShootingManager::GetBoss() const {
  for (auto& [place, monster] : cityMonster) {
    if (IsOfKind(monster->monsterId, Boss)) return monster.get();
  }
  return nullptr;
}

// ---- what the server tells

void WildShootingManager::WildShootingInfo(const Message& message) {
  CDNeedWaitTime = Parameters::Int("CowBoyShootRefresh", 0);
  // OnFrame asks once CDTime has passed the wait. With a wait of 30 it starts at 30, the first
  // overdue frame lifts it to a little over 30, and the next one sends; from 0 it would take 30
  // seconds.
  if (!wildShootingInfo) CDTime = static_cast<float>(CDNeedWaitTime);  // what is overdue comes at once
  wildShootingInfo =
      std::make_unique<pb::CowboyInfoResp>(GameBase::Packet::Read<pb::CowboyInfoResp>(message));
  cityMonster.clear();
  for (const pb::CowboyMonsterInfo& told : wildShootingInfo->monsterlist()) {
    // A monster without a row gets no building, but it stays in wildShootingInfo, so its cell
    // still counts as taken when a new one is requested.
    if (!ConfigLoader::Get<ConfCowboyShoot>().dict.contains(told.monsterid())) continue;
    UserBuildingMsg den;
    den.id = MapUtil::GetPointId(told.x(), told.y());
    den.itemId = told.monsterid();
    den.x = told.x();
    den.y = told.y();
    // If two are told for one cell, the later replaces the earlier.
    cityMonster[static_cast<int>(den.id)] = std::make_unique<MonsterBuilding>(den);
  }
  Dispatcher::Send(MsgDef::MSG_WILD_SHOOTING_INFO_UPGRADE);
  // This has to follow the loop, as it looks for the beaten monster among the new buildings.
  TellLostVictory();
}

// Whoever still stands after the connection broke hasn't been reported beaten.
void WildShootingManager::TellLostVictory() {
  // Emptied before anything is sent, so one message leads to one report at most; if that goes
  // unanswered too, SendShootingResult stores it again. The uid keeps a victory from being
  // reported for another player.
  const auto [player, cell] = std::exchange(lostVictory, {});
  if (player != 0 && player == PlayerInfo::Uid() && MonsterAt(cell.x, cell.y)) {
    SendShootingResult(cell.x, cell.y, true);
  }
}

// The server waits to be asked for each new monster.
void WildShootingManager::OnFrame() {
  if (!wildShootingInfo) return;
  const int64_t due = wildShootingInfo->nextupdatetime();
  if (due < 1 || TimeUtils::GetCurrentTimeSec() <= due) {
    // While nothing is due the timer is held at the full wait, so that a request follows within a
    // frame or two once the time has passed.
    CDTime = static_cast<float>(CDNeedWaitTime);
    return;
  }
  if (CDTime > static_cast<float>(CDNeedWaitTime)) {
    SendShootingRefreshMonster();
    // If the server's time stays overdue, the next request comes only after the full wait.
    CDTime = 0;
  }
  CDTime += Time::Frame();
}

void WildShootingManager::SendShootingRefreshMonster() const {
  if (!wildShootingInfo) return;
  // Only ordinary monsters count towards the limit, while the cells of all of them, the boss's
  // too, are barred for the new one.
  int standing = 0;
  std::vector<int> taken;
  for (const pb::CowboyMonsterInfo& monster : wildShootingInfo->monsterlist()) {
    taken.push_back(MapUtil::GetPointId(monster.x(), monster.y()));
    if (IsOfKind(monster.monsterid(), Ordinary)) ++standing;
  }
  if (standing >= Parameters::Int("CowBoyShootMonsterNum", 0)) return;

  std::vector<Cell> free;
  for (const std::vector<int>& place : NumberLists(Parameters::Text("CowBoyShootPos"))) {
    // Entries that aren't a pair of numbers are passed over.
    if (place.size() == 2 && std::ranges::count(taken, MapUtil::GetPointId(place[0], place[1])) == 0)
      free.push_back({place[0], place[1]});
  }
  std::vector<int> kinds;
  for (const ConfCowboyShoot::Item& row : ConfigLoader::Get<ConfCowboyShoot>().dict) {
    if (row.type == Ordinary) kinds.push_back(row.Id);
  }
  if (kinds.empty()) return;
  // When every place is taken, a default Cell goes out instead; the request is still made.
  const Cell place = free.empty() ? Cell() : AnyOf(free);
  pb::CowboyMonsterInfo request;
  request.set_x(place.x);
  request.set_y(place.y);
  request.set_monsterid(AnyOf(kinds));
  NetworkService::GameClientSend(ProtoDef::WIDE_SHOOTING_REFRESH_MONSTER, request);
}

// ---- the duel

void WildShootingManager::SendShootingResult(int x, int y, bool result) {
  pb::CowboyResultReq request;
  request.set_result(result);
  request.set_x(x);
  request.set_y(y);
  WildShootingManager& self = instance();
  Ask(&self, ProtoDef::WIDE_SHOOTING_RESULT, request, nullptr,
      [&self, victory = Victory{PlayerInfo::Uid(), {x, y}}, result](int status) {
        if (result && status == kUnanswered) self.lostVictory = victory;
      });
}

void WildShootingManager::OpenShooting(int x, int y, int monsterConfigId) {
  if (x < 0) SendShootingResult(x, y, true);
  // The duel is copied into the callback, which begins it when the loader calls back.
  SceneLoader::instance().LoadOnce(SceneLoader::WildShootingName,
                                   [duel = Duel{x, y, monsterConfigId}] { duel.Begin(); });
}

void WildShootingManager::BackToCity() {
  SideScene::Leave([] {
    constexpr float kSeconds = 0.2f;
    if (CityCameraController* camera = CityCameraController::Instance) {
      camera->ResetPosSize();  // it begins farther away, and couldn't go as far to the side
      camera->MoveToTransCenter(GetBridgePos(), true, kSeconds);
    }
  });
}

// ---- for the tutorial

Vector3 WildShootingManager::GetBridgePos() {
  return WildPoint::instance ? WildPoint::instance->object->Position() : Vector3();
}

void WildShootingManager::AddSelfModelAtMainPanel() {
  constexpr char kGunman[] = "kaihuo_ting";
  constexpr Vector3 kPlace{28, 0, 53};
  SceneObject* buildings = HomeMap::instance ? HomeMap::instance->object->Child("buildings") : nullptr;
  // A gunman already standing under the buildings is left as he is, so repeated calls add no
  // second one.
  if (!buildings || buildings->Child(kGunman)) return;
  if (SceneObject* gunman = FigureAsset::Place(kGunman, buildings)) gunman->SetLocalPosition(kPlace);
}

void WildShootingManager::WildShootingGuldOpen() {
  NoviceGuid::instance().GoOn();
}
