/*
 * Holds the latest word from the server on marches and on alliance buildings that were damaged,
 * and works out the panels' lists, the main screen's warnings and the look of the rows from it.
 * Each push is stored first and told to listeners afterwards, so that they read the new state when
 * they ask. Two classifications carry the rest: GetItemType decides in which list a march belongs,
 * and GetWatchTowerType how it looks and how early it is sorted. Lists are built anew on each
 * request.
 */
#include "world/watchtower/WatchTowerManager.h"

#include <algorithm>
#include <tuple>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/AllianceTables.h"
#include "engine/values/Log.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(WatchTowerManager)

namespace {

using March = pb::WorldMarchResp;
using Type = WatchTowerManager::WatchTowerType;
using Item = WatchTowerManager::ItemType;

bool IsMe(const pb::WatchTowerPlayer& player) {
  return player.uid() == PlayerInfo::Uid();
}
bool IsAimedAtMe(const pb::WatchTowerResp& resp) {
  // Without a target the message would hand out an empty player, so its presence is checked first.
  return resp.has_targetplayer() && IsMe(resp.targetplayer());
}
int MyAlliance() {
  return PlayerInfo::AllianceId();
}
bool IsFromMyAlliance(const pb::WatchTowerResp& resp) {
  // Players without an alliance share an id that isn't above 0; without the first check they would
  // count as allies of one another.
  return MyAlliance() > 0 && resp.has_srcplayer() && resp.srcplayer().allianceid() == MyAlliance();
}

// Gives 0 for an id that the table doesn't know. WatchTowerBuildUpdate takes that as a reason to
// drop the message.
int FullHealth(int buildId) {
  auto* row = ConfigLoader::Row<ConfAllianceBuilding>(buildId);
  return row ? row->MaxHp : 0;
}

// How each kind of march is shown, and its place among the rows: low ones first.
struct Look {
  // Kinds without a look of their own sort last.
  int priority = 99;
  // The name is a language key and the slider a sprite. Either may stay empty, which
  // GetPanel1MarchTypeName turns into an empty text for the name.
  std::string_view background = "bg_1_red", name, slider;
};
Look LookOf(Type type) {
  switch (type) {
    case Type::SCOUT:
      return {3, "bg_1_red", "tower_3", "bar_5_yellow"};
    case Type::BATTLE:
      return {3, "bg_1_red", "tower_4", "bar_5_red"};
    case Type::REINFORCE:
      return {3, "bg_1_blue", "tower_10", "bar_5_green"};
    case Type::GO_BUILDING_SIMPLE:
      return {4, "bg_1_red", "", "bar_5_yellow"};
    case Type::RALLY_JOINING:
      return {4, "bg_1_red", "", "bar_5_green"};
    case Type::ALLIANCE_BUILDING:
      return {4, "bg_1_red", "", ""};
    // A rally that gathers has the lowest number, so it stands above scouts, attacks and
    // reinforcements, which share 3.
    case Type::RALLY_WAITING_LEADER:
      return {2, "bg_1_red", "", "bar_5_yellow"};
    case Type::BARBARIAN:
      return {99, "bg_1_red", "tower_4", "bar_5_red"};
    default:
      return {};
  }
}

void Tell(std::string_view event) {
  Dispatcher::Send(event);
}

}  // namespace

WatchTowerManager::WatchTowerManager() = default;
WatchTowerManager::~WatchTowerManager() = default;

void WatchTowerManager::OnStart() {
  BaseGameSingleton::OnStart();
  // The login push and the full list carry the same message type; the list differs only in that it
  // replaces what is known.
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &WatchTowerManager::OnRecvWatchTowerRespList);
  Listen(Packet(ProtoDef::PUSH_NEW_WATCH_TOWER), &WatchTowerManager::OnRecvWatchTowerResp);
  Listen(Packet(ProtoDef::PUSH_NEW_WATCH_TOWER_BUILD), &WatchTowerManager::OnRecvWatchTowerBuild);
  Listen(Packet(ProtoDef::PUSH_NEW_WATCH_TOWER_LIST), &WatchTowerManager::OnRecvWatchTowerList);
  Listen(Packet(ProtoDef::WATCH_TOWER_HISTORY), &WatchTowerManager::OnRecvWatchTowerHistory);
}

// Leaves ignoreList alone, so marches that the player has dismissed stay quiet when a full list
// comes in.
void WatchTowerManager::ClearData() {
  watchTowerData.clear();
  watchTowerBuildingData.clear();
}

void WatchTowerManager::OpenWatchTowerPanelRequest(int tab) {
  UIManager::instance().OpenUI(UIConst::watchTowerPanel, {tab});
}
void WatchTowerManager::WatchTowerHistoryRequest() {
  // The answer arrives in OnRecvWatchTowerHistory, which opens the history panel with it.
  NetworkService::GameClientSend(ProtoDef::WATCH_TOWER_HISTORY, pb::EmptyReq());
}

// ---- what the server tells

void WatchTowerManager::OnRecvWatchTowerRespList(const Message& message) {
  const auto push = GameBase::Packet::Read<pb::LoginPushMsg>(message);
  // With true the single updates send no events; one round for all panels follows below instead of
  // one for each entry.
  for (const pb::WatchTowerResp& resp : push.watchtowerlist()) WatchTowerRespUpdate(resp, true);
  Tell(MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE);
  for (const pb::WatchTowerBuild& build : push.watchbuildlist()) WatchTowerBuildUpdate(build, true);
  Tell(MsgDef::MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE);
  Tell(MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE);
  Tell(MsgDef::MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE);
}

void WatchTowerManager::OnRecvWatchTowerList(const Message& message) {
  // Has to come before the reading, or marches that the new list no longer holds would stay.
  ClearData();
  OnRecvWatchTowerRespList(message);
}

void WatchTowerManager::OnRecvWatchTowerResp(const Message& message) {
  const auto resp = GameBase::Packet::Read<pb::WatchTowerResp>(message);
  WatchTowerRespUpdate(resp, false);
  // Sent for every march message, whatever it changed, since the warnings are worked out from the
  // marches.
  Tell(MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE);
  UpdateRally(resp);
}

// The panel of the rally that the player looks at follows its marches.
void WatchTowerManager::UpdateRally(const Resp& msg) {
  const WorldMapMarch::Record& leader = WorldMapMarch::instance().curLeader;
  if (!leader || !UIManager::instance().Opening(UIConst::rallyDetailPanel)) return;
  // Goes on only if the message is about the leader's own march or one that follows it.
  if (leader->marchid() != msg.leaderid() && leader->marchid() != msg.marchid()) return;
  MsgDef::MSG_RALLY_UPDATE.Send(msg.marchstate());
}

void WatchTowerManager::OnRecvWatchTowerBuild(const Message& message) {
  WatchTowerBuildUpdate(GameBase::Packet::Read<pb::WatchTowerBuild>(message), false);
}

void WatchTowerManager::OnRecvWatchTowerHistory(const Message& message) {
  UIManager::Open(UIConst::WatchTowerHistoryPanel,
                  GameBase::Packet::Read<pb::AllianceCampHistoriesResp>(message));
}

// ---- marches

void WatchTowerManager::WatchTowerRespUpdate(const Resp& msg, bool isLoginPush) {
  Resp* known = watchTowerData.TryGetValue(msg.marchid());
  if (!known) {
    // Stored before TellNew, so that listeners find the march in the lists.
    watchTowerData[msg.marchid()] = msg;
    if (!isLoginPush) TellNew(msg);
    return;
  }
  // The old state is kept aside because TellChanged needs both. Writing through known is fine
  // here, as nothing has touched the map since the lookup.
  const Resp old = std::exchange(*known, msg);
  if (isLoginPush) return;
  TellChanged(old, msg);
  // Listeners have already run by now, but didn't see the march in a list: GetItemType gives OTHER
  // for this state. The erasing comes after TellChanged and only clears the entry away.
  if (msg.marchstate() == March::ARRIVED_HOME) watchTowerData.erase(msg.marchid());
}

void WatchTowerManager::TellNew(const Resp& msg) const {
  // Asked without isSpecial, so a building's leader is always ALLIANCE_BUILDING_LEADER here and
  // needs no case for the super encampment.
  switch (GetItemType(msg, false)) {
    case ItemType::MY_INFO:
      return Tell(MsgDef::MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE);
    case ItemType::WITHOUT_MY_INFO:
    case ItemType::RALLY_WAITING_LEADER:
    case ItemType::ALLIANCE_BUILDING_LEADER:
      return Tell(MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE);
    case ItemType::RALLY_WAITING_MEMBER:
    case ItemType::ALLIANCE_BUILDING_MEMBER:
      // A member has no row of its own in the lists, so the message names its leader's march.
      return MsgDef::MSG_WATCH_TOWER_CHANGE.Send(msg.leaderid());
    case ItemType::BARBARIAN:
      // Such a march stands in panel 4 and, when it heads for the player, in panel 1 as well.
      if (IsAimedAtMe(msg)) Tell(MsgDef::MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE);
      return Tell(MsgDef::MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE);
    default:
      return;
  }
}

// By the row that it had until now.
void WatchTowerManager::TellChanged(const Resp& old, const Resp& msg) const {
  // Tells a mere change of values, such as a new end time, from one that can move the march to
  // another list.
  const bool isSame = msg.marchtype() == old.marchtype() && msg.marchstate() == old.marchstate();
  // The old kind says which lists held the march, and those are the ones that must let go of it.
  const ItemType type = GetItemType(old, false);
  if (type == ItemType::OTHER) return;
  if (type == ItemType::RALLY_WAITING_MEMBER || type == ItemType::ALLIANCE_BUILDING_MEMBER) {
    return Tell(MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE);
  }
  // The row stays where it is, so only this march is named and no list is rebuilt.
  if (isSame) return MsgDef::MSG_WATCH_TOWER_CHANGE.Send(msg.marchid());
  if (type == ItemType::BARBARIAN) {
    // The new message may come without a target; then the old one tells whether panel 1 had the
    // row.
    if (IsAimedAtMe(msg.has_targetplayer() ? msg : old)) Tell(MsgDef::MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE);
    return Tell(MsgDef::MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE);
  }
  // Panel 1 is told for other kinds too, since it also lists marches on others that have
  // isattacked set. An attack on somebody else that turns home thus reaches panels 1 and 2, one on
  // the player only panel 1.
  Tell(MsgDef::MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE);
  if (type != ItemType::MY_INFO) Tell(MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE);
}

// ---- buildings

void WatchTowerManager::WatchTowerBuildUpdate(const pb::WatchTowerBuild& msg, bool isLoginPush) {
  const int full = FullHealth(msg.buildid());
  if (full < 1) return;  // no such building
  // Buildings are told apart by their place; the id may change and is updated below.
  auto known = std::ranges::find_if(watchTowerBuildingData, [&](const pb::WatchTowerBuild& build) {
    return build.x() == msg.x() && build.y() == msg.y();
  });
  if (known == watchTowerBuildingData.end()) {
    // Unknown buildings are taken in only while damaged. With a full health of 1000, a first
    // message with 1000 is passed over and one with 400 is added; a later 1000 keeps the entry,
    // and 0 erases it.
    if (msg.buildhp() > 0 && msg.buildhp() < full) watchTowerBuildingData.push_back(msg);
  } else if (msg.buildhp() < 1) {
    watchTowerBuildingData.erase(known);
  } else {
    known->set_buildfinish(msg.buildfinish());
    known->set_buildhp(msg.buildhp());
    known->set_buildid(msg.buildid());
  }
  if (!isLoginPush) Tell(MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE);
}

std::vector<pb::WatchTowerBuild> WatchTowerManager::GetBuildingData() const {
  std::vector<pb::WatchTowerBuild> listed;
  for (const pb::WatchTowerBuild& build : watchTowerBuildingData) {
    // A building that has been repaired stays in the data, so the damage is judged anew here.
    const bool isMine = build.allianceid() == MyAlliance(),
               isDamaged = build.buildhp() < FullHealth(build.buildid());
    const Resp* leader = GetAllianceBuildingLeader(build.x(), build.y());
    const bool isOurs =
        leader && ((leader->has_srcplayer() && IsMe(leader->srcplayer())) || IsFromMyAlliance(*leader));
    // Without a leader there, only damaged buildings of the player's alliance are listed. With a
    // leader from the player's side, a building of the alliance must be damaged, while a foreign
    // one is listed in any state. With a foreign leader, the alliance's own building is listed
    // even at full health.
    if (!leader ? isMine && isDamaged : isOurs ? isDamaged || !isMine : isMine) listed.push_back(build);
  }
  // A fixed order by id and place, so rows don't jump about as buildings come and go in the data.
  std::ranges::stable_sort(listed, {}, [](const pb::WatchTowerBuild& build) {
    return std::tuple(build.buildid(), build.x(), build.y());
  });
  return listed;
}

// ---- kinds

bool WatchTowerManager::IsTypeRallyBattle(int marchType) {
  constexpr int kTypes[] = {March::ALLIANCE_RALLY_BATTLE,  March::RALLY_BOSS,
                            March::RALLY_KING_WAR,         March::BOSS_CALL_PERSONAL_WAR,
                            March::BOSS_CALL_ALLIANCE_WAR, March::ROOKIE_BOSS_PERSONAL_WAR,
                            March::KING_CITY_LEADER_MARCH, March::KING_JOIN_MARCH};
  return std::ranges::count(kTypes, marchType) > 0;
}

// The counterpart for those who join: members while they assemble, RALLY_JOINING while they are on
// their way.
bool WatchTowerManager::IsTypeRallyAssembly(int marchType) {
  constexpr int kTypes[] = {March::ALLIANCE_RALLY_ASSEMBLY,       March::RALLY_BOSS_JOINER,
                            March::RALLY_KING_WAR_JOINER,         March::BOSS_CALL_PERSONAL_WAR_JOINER,
                            March::BOSS_CALL_ALLIANCE_WAR_JOINER, March::ROOKIE_BOSS_PERSONAL_WAR_JOINER};
  return std::ranges::count(kTypes, marchType) > 0;
}

WatchTowerManager::ItemType WatchTowerManager::GetItemType(const Resp& resp, bool isSpecial) const {
  const int type = resp.marchtype(), state = resp.marchstate();
  // Marches under way are sorted mostly by whom they are aimed at; the other states, further down,
  // by their part in a rally or at a building.
  if (state == March::MARCHING) {
    switch (type) {
      case March::SCOUT:
      case March::BATTLE:
      case March::ENCAMPMENT:
      case March::KING_CITY_ATTACK_MARCH:
        if (!IsAimedAtMe(resp)) return ItemType::WITHOUT_MY_INFO;
        // A march from the player's own alliance isn't a threat to show, so it becomes OTHER and
        // enters no list.
        return IsFromMyAlliance(resp) ? ItemType::OTHER : ItemType::MY_INFO;
      case March::GATHER_RESOURCE:
      case March::ALLIANCE_REINFORCE:
      case March::ALLIANCE_RALLY_BATTLE:
      case March::KING_REINFORCE:
        // No look at the sender here: a reinforcement from an ally is meant to be seen by the
        // player it goes to.
        return IsAimedAtMe(resp) ? ItemType::MY_INFO : ItemType::WITHOUT_MY_INFO;
      case March::RALLY_BOSS_ATTACK:
        return ItemType::BARBARIAN;
      default:
        return ItemType::WITHOUT_MY_INFO;
    }
  }
  if (IsTypeRallyBattle(type) && state == March::RALLY_ASSEMBLED) return ItemType::RALLY_WAITING_LEADER;
  if ((IsTypeRallyAssembly(type) && state == March::RALLY_ASSEMBLING) || state == March::ARRIVED) {
    return ItemType::RALLY_WAITING_MEMBER;
  }
  if (type != March::ALLIANCE_BUILDING || state != March::ENCAMPING) return ItemType::OTHER;
  // The leader is the march whose own id is its leaderid; the others at the building follow it.
  if (resp.marchid() != resp.leaderid()) return ItemType::ALLIANCE_BUILDING_MEMBER;
  // Only GetPanel2Data passes true for isSpecial. Other callers get ALLIANCE_BUILDING_LEADER for
  // the same march, before and after superendtime alike.
  const bool isAllOut = isSpecial && TimeUtils::GetCurrentTimeSec() < resp.superendtime();
  return isAllOut ? ItemType::ALLIANCE_BUILDING_SUPER_ENCAMP : ItemType::ALLIANCE_BUILDING_LEADER;
}

// Unlike GetItemType it never asks about the target: an attack is BATTLE whether it heads for the
// player or for somebody else.
WatchTowerManager::WatchTowerType WatchTowerManager::GetWatchTowerType(const Resp& resp) {
  const int type = resp.marchtype(), state = resp.marchstate();
  if (state != March::MARCHING) {
    if (IsTypeRallyBattle(type) && state == March::RALLY_ASSEMBLED) return Type::RALLY_WAITING_LEADER;
    if (IsTypeRallyAssembly(type) && (state == March::ARRIVED || state == March::RALLY_ASSEMBLING)) {
      return Type::RALLY_WAITING_MEMBER;
    }
    return type == March::ALLIANCE_BUILDING && state == March::ENCAMPING ? Type::ALLIANCE_BUILDING
                                                                         : Type::OTHER;
  }
  // The rally types are settled before the switch, which therefore has no cases for them.
  if (IsTypeRallyBattle(type)) return Type::BATTLE;
  if (IsTypeRallyAssembly(type)) return Type::RALLY_JOINING;
  switch (type) {
    case March::SCOUT:
      return Type::SCOUT;
    case March::BATTLE:
    case March::GATHER_RESOURCE:
    case March::ENCAMPMENT:
    case March::KING_CITY_ATTACK_MARCH:
      return Type::BATTLE;
    case March::ALLIANCE_REINFORCE:
    case March::KING_REINFORCE:
      return Type::REINFORCE;
    case March::ALLIANCE_BUILDING:
      return Type::GO_BUILDING_SIMPLE;
    case March::RALLY_BOSS_ATTACK:
      return Type::BARBARIAN;
    default:
      return Type::OTHER;
  }
}

// ---- lists

template<class Is>
std::vector<int64_t> WatchTowerManager::Sorted(Is isListed) const {
  std::vector<std::tuple<int, int, int64_t>> rows;
  for (const auto& [id, resp] : watchTowerData) {
    // Tuples compare from left to right: priority, then start, then id. A gathering rally (2)
    // comes before an attack (3), and of two attacks the one that set out first. Ids differ, so
    // the order never hangs on chance.
    if (isListed(resp)) rows.emplace_back(LookOf(GetWatchTowerType(resp)).priority, resp.starttime(), id);
  }
  std::ranges::sort(rows);
  std::vector<int64_t> ids;
  for (const auto& row : rows) ids.push_back(std::get<2>(row));
  return ids;
}

std::vector<int64_t> WatchTowerManager::GetPanel1Data() const {
  return Sorted([this](const Resp& resp) {
    const ItemType type = GetItemType(resp, false);
    // A march on somebody else still gets in when the server has set isattacked to 1.
    return type == ItemType::MY_INFO || (type == ItemType::WITHOUT_MY_INFO && resp.isattacked() == 1) ||
           (type == ItemType::BARBARIAN && IsAimedAtMe(resp));
  });
}

std::vector<int64_t> WatchTowerManager::GetPanel2Data() const {
  return Sorted([this](const Resp& resp) {
    // With true, a leader at a building comes in only until its superendtime. Ordinary building
    // leaders are left out here; GetBuildingData looks them up by place.
    const ItemType type = GetItemType(resp, true);
    return type == ItemType::WITHOUT_MY_INFO || type == ItemType::RALLY_WAITING_LEADER ||
           type == ItemType::ALLIANCE_BUILDING_SUPER_ENCAMP;
  });
}

std::vector<int64_t> WatchTowerManager::GetPanel4Data() const {
  return Sorted([this](const Resp& resp) { return GetItemType(resp, false) == ItemType::BARBARIAN; });
}

// Goes by the place of the march's target and takes the first match. The pointer leads into
// watchTowerData, so it mustn't be kept beyond the next update; null means that nobody leads
// there.
const pb::WatchTowerResp* WatchTowerManager::GetAllianceBuildingLeader(int x, int y) const {
  for (const auto& [id, resp] : watchTowerData) {
    if (resp.has_targetplayer() && resp.targetplayer().x() == x && resp.targetplayer().y() == y &&
        GetItemType(resp, false) == ItemType::ALLIANCE_BUILDING_LEADER) {
      return &resp;
    }
  }
  return nullptr;
}

template<class Is>
std::vector<pb::WatchTowerResp> WatchTowerManager::Members(Is isMember) const {
  std::vector<Resp> members;
  for (const auto& [id, resp] : watchTowerData) {
    if (isMember(resp)) members.push_back(resp);
  }
  // By arrival, the earliest first, with the id to settle equal times. The result holds copies, so
  // it outlasts changes to watchTowerData.
  std::ranges::sort(members, {}, [](const Resp& resp) { return std::tuple(resp.endtime(), resp.marchid()); });
  return members;
}

std::vector<pb::WatchTowerResp> WatchTowerManager::GetAllianceBuildingMember(int64_t leaderId) const {
  return Members([&](const Resp& resp) {
    return resp.leaderid() == leaderId && GetItemType(resp, false) == ItemType::ALLIANCE_BUILDING_MEMBER;
  });
}

std::vector<pb::WatchTowerResp> WatchTowerManager::GetRallyWaitingMember(int64_t leaderId) const {
  return Members([&](const Resp& resp) {
    return resp.leaderid() == leaderId && GetItemType(resp, false) == ItemType::RALLY_WAITING_MEMBER;
  });
}

std::vector<pb::WatchTowerResp> WatchTowerManager::GetRallyDefenseMember(int64_t targetUid) const {
  return Members([&](const Resp& resp) {
    const bool isHelp =
        resp.marchtype() == March::ALLIANCE_REINFORCE || resp.marchtype() == March::KING_REINFORCE;
    // Counts help that has already settled at the target; reinforcements still marching are left
    // out.
    return isHelp && resp.marchstate() == March::ENCAMPING && resp.has_targetplayer() &&
           resp.targetplayer().uid() == targetUid;
  });
}

// ---- warnings

bool WatchTowerManager::IsMainPanelFlash() const {
  // The ids come straight from watchTowerData, so at() finds each of them. Reinforcements are left
  // to IsMainPanelReinforceFlash.
  return std::ranges::any_of(GetPanel1Data(), [this](int64_t id) {
    return std::ranges::count(ignoreList, id) == 0 &&
           GetWatchTowerType(watchTowerData.at(id)) != WatchTowerType::REINFORCE;
  });
}

bool WatchTowerManager::IsMainPanelReinforceFlash() const {
  return std::ranges::any_of(watchTowerData, [this](const auto& entry) {
    const auto& [id, resp] = entry;
    // Asks for MY_INFO, so help on its way to another player doesn't light the warning.
    return std::ranges::count(ignoreList, id) == 0 && GetItemType(resp, false) == ItemType::MY_INFO &&
           GetWatchTowerType(resp) == WatchTowerType::REINFORCE;
  });
}

// Silences both warnings, since each march that can light either of them stands in panel 1. It
// works by march id, so marches that turn up later warn again.
void WatchTowerManager::IgnoreAll() {
  for (int64_t id : GetPanel1Data()) {
    if (std::ranges::count(ignoreList, id) == 0) ignoreList.push_back(id);
  }
  Tell(MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE);
}

// ---- how rows look

int WatchTowerManager::GetItemHeight(int64_t marchId) const {
  // A row may ask for a march that has been erased meanwhile; it gets height 0.
  const Resp* resp = watchTowerData.TryGetValue(marchId);
  if (!resp) {
    Log::Error("???");
    return 0;
  }
  switch (GetItemType(*resp, false)) {
    case ItemType::MY_INFO:
      return 139;
    case ItemType::WITHOUT_MY_INFO:
      return 178;
    case ItemType::RALLY_WAITING_LEADER:
      return 253;
    // The remaining kinds have no height of their own here.
    default:
      return 0;
  }
}

std::string_view WatchTowerManager::GetPanel1BgSprite(const Resp& resp) {
  return LookOf(GetWatchTowerType(resp)).background;
}
std::string WatchTowerManager::GetPanel1MarchTypeName(const Resp& resp) {
  const std::string_view key = LookOf(GetWatchTowerType(resp)).name;
  // An empty key doesn't go to Language; kinds without a name show no text.
  return key.empty() ? "" : Language::GetLang(key);
}
// The views returned here and by GetPanel1BgSprite refer to literals in LookOf, so they stay valid
// though the Look itself is gone.
std::string_view WatchTowerManager::GetMarchSliderSprite(const Resp& resp) {
  return LookOf(GetWatchTowerType(resp)).slider;
}
