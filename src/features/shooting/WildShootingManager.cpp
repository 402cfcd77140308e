/*
 * Keeps the server's last report of shooting monsters and builds a MonsterBuilding for those that
 * the table knows, keyed by their cells. A new report replaces everything, so a pointer got from
 * GetBoss must not be kept beyond it. On each frame the report's update time is checked; once it
 * has passed, the server is asked for one ordinary monster on a free cell. Nothing is added
 * locally: the monster appears with the next report.
 */
#include "features/shooting/WildShootingManager.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/tables/SystemTables.h"
#include "engine/scene/Time.h"
#include "engine/script/ScriptClass.h"
#include "engine/text/Text.h"
#include "engine/values/Random.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/SwitchServerData.h"
#include "proto/CowboyMsg.pb.h"

REGISTER_COMPONENT(WildShootingManager)
SCRIPT_CLASS(WildShootingManager, instance, ShowWildShootingPanel, GetBoss)

namespace {

enum Kind { Ordinary = 1, Boss = 2 };

// An id without a row is of neither kind.
bool IsOfKind(int monsterId, Kind kind) {
  auto* row = ConfigLoader::Row<ConfCowboyShoot>(monsterId);
  return row && row->type == kind;
}

template<class T>
const T& AnyOf(const std::vector<T>& list) {
  // The list must not be empty; SendShootingRefreshMonster checks both of its lists before it
  // comes here.
  return list[Random::Shared().Int(0, static_cast<int>(list.size()))];
}

}  // namespace

// Defined here because the header only declares CowboyInfoResp, and a unique_ptr needs the
// complete type to delete it.
WildShootingManager::WildShootingManager() = default;
WildShootingManager::~WildShootingManager() = default;

void WildShootingManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::WIDE_SHOOTING_INFO), &WildShootingManager::WildShootingInfo);
}

void WildShootingManager::ClearData() {
  wildShootingInfo = nullptr;
  cityMonster.clear();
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

void WildShootingManager::WildShootingInfo(const Message& message) {
  // Monsters that are missing from the new report would otherwise stay in the map.
  ClearData();
  wildShootingInfo =
      std::make_unique<pb::CowboyInfoResp>(GameBase::Packet::Read<pb::CowboyInfoResp>(message));
  for (const pb::CowboyMonsterInfo& told : wildShootingInfo->monsterlist()) {
    // Such a monster gets no building, but it stays in the report, so its cell still counts as
    // taken when a new one is placed.
    if (!ConfigLoader::Get<ConfCowboyShoot>().dict.contains(told.monsterid())) continue;
    UserBuildingMsg den;
    den.id = MapUtil::GetPointId(told.x(), told.y());
    den.itemId = told.monsterid();
    den.x = told.x();
    den.y = told.y();
    cityMonster[static_cast<int>(den.id)] = std::make_unique<MonsterBuilding>(den);
  }
  Dispatcher::Send(MsgDef::MSG_WILD_SHOOTING_INFO_UPGRADE);
}

// The server waits to be asked for each new monster.
void WildShootingManager::OnFrame() {
  if (!wildShootingInfo || wildShootingInfo->nextupdatetime() < 1 ||
      TimeUtils::GetCurrentTimeSec() <= wildShootingInfo->nextupdatetime() || Time::Now() < nextRequest) {
    return;
  }
  // Set before the call, so an attempt that ends without a request waits as well. Server time
  // decides whether a monster is due, game time only spaces the attempts: at 50 with an interval
  // of 10 the next comes at 60 or later.
  nextRequest = Time::Now() + Parameters::Int("CowBoyShootRefresh", 0);
  SendShootingRefreshMonster();
}

void WildShootingManager::SendShootingRefreshMonster() const {
  int standing = 0;
  std::vector<int> taken;
  for (const pb::CowboyMonsterInfo& monster : wildShootingInfo->monsterlist()) {
    taken.push_back(MapUtil::GetPointId(monster.x(), monster.y()));
    // Bosses occupy a cell but do not count towards the limit.
    if (IsOfKind(monster.monsterid(), Ordinary)) ++standing;
  }
  if (standing >= Parameters::Int("CowBoyShootMonsterNum", 0)) return;

  std::vector<Cell> free;
  for (const std::vector<int>& place : NumberLists(Parameters::Text("CowBoyShootPos"))) {
    // An entry that is not exactly a pair of numbers is ignored.
    if (place.size() == 2 && std::ranges::count(taken, MapUtil::GetPointId(place[0], place[1])) == 0)
      free.push_back({place[0], place[1]});
  }
  std::vector<int> kinds;
  for (const ConfCowboyShoot::Item& row : ConfigLoader::Get<ConfCowboyShoot>().dict) {
    if (row.type == Ordinary) kinds.push_back(row.Id);
  }
  if (kinds.empty()) return;
  // With all cells taken the request still goes out, with the place of a default Cell.
  const Cell place = free.empty() ? Cell() : AnyOf(free);
  pb::CowboyMonsterInfo request;
  request.set_x(place.x);
  request.set_y(place.y);
  request.set_monsterid(AnyOf(kinds));
  NetworkService::GameClientSend(ProtoDef::WIDE_SHOOTING_REFRESH_MONSTER, request);
}
