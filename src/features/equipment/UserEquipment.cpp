/*
 * Holds the player's pieces, gems, gem maps and artifacts, and sends the requests that change
 * them. Messages of the server are the source of nearly every change: handlers write them into the
 * maps and then send an event, on which panels read the maps again. Pieces pass through Merge and
 * PiecesChanged, which also rebuilds the index places; gems end in GemsChanged. The requests
 * mostly just send, and leave the change to the handler of the answer or push. The flag isAnswered
 * links gem requests with the gem updates that arrive around their answers.
 */
#include "features/equipment/UserEquipment.h"

#include <algorithm>
#include <array>

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "engine/text/Text.h"
#include "features/chat/ChatManager.h"
#include "features/equipment/EquipmentForgingSuccessPanel.h"
#include "features/equipment/GemPopups.h"
#include "features/hero/UserGeneral.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/GoldPrices.h"
#include "player/PlayerInfo.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "proto/ArtifactMsg.pb.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(UserEquipment)

namespace {

// The levels of a place.
const std::vector<const ConfEquipment::Item*>& Levels(int set, int slot) {
  using Item = ConfEquipment::Item;
  return ConfigLoader::Get<ConfEquipment>().dict.Where<&Item::Group, &Item::Parts>(set, slot);
}

// One message serves pieces and gems. An id of 0 means that no piece is concerned, and the flag
// depends on the opcode: at once for a build, put on for wearing and for gems.
pb::BuildingReqMsg About(int64_t id, int itemId, bool immediately) {
  pb::BuildingReqMsg request;
  request.set_id(id);
  request.set_itemid(itemId);
  request.set_isimmediately(immediately);
  return request;
}

}  // namespace

// ---- a piece

void EquipmentPiece::CloneFrom(const pb::UserEquipmentMsg& other) {
  equipId = other.equipid();
  itemId = other.itemid();
  state = other.state();
  finishTime = other.finishtime();
  gems = {other.part1(), other.part2(), other.part3()};
}

pb::UserEquipmentMsg EquipmentPiece::ToMessage() const {
  pb::UserEquipmentMsg message;
  message.set_equipid(equipId);
  message.set_itemid(itemId);
  message.set_state(state);
  message.set_finishtime(finishTime);
  message.set_part1(gems[0]);
  message.set_part2(gems[1]);
  message.set_part3(gems[2]);
  return message;
}

const ConfEquipment::Item* EquipmentPiece::ConfigData() const {
  return ConfigLoader::Row<ConfEquipment>(itemId);
}

// The next level is the row with the same set and slot and a level higher by 1; the highest level
// gives null.
const ConfEquipment::Item* EquipmentPiece::NextLevel() const {
  auto* row = ConfigData();
  return row ? UserEquipment::GetEquipByGroupLevel(row->Group, row->Parts, row->Level + 1) : nullptr;
}

bool EquipmentPiece::CanStrengthen() const {
  // Both gold prices of the next level's cost must come to 0. A piece in the forge or at its
  // highest level doesn't qualify.
  auto* next = state == Forging ? nullptr : NextLevel();
  return next && GoldPrices::CalcResource2Gold(next->CostResource, 1) == 0 &&
         GoldPrices::CalcSurplusItemGold(next->CostItem, 1) == 0;
}

// ---- what the server tells

void UserEquipment::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserEquipment::OnLogin);
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &UserEquipment::OnLoginPush);
  // EQUIP_UPDATE is heard here, where the piece is merged, and is also the opcode that
  // Equip_Update asks with, where the caller's action runs. GEM_CREATE is shared between OnGem and
  // GemCreateRequest in the same way.
  for (int opcode : std::initializer_list<int>{ProtoDef::EQUIP_UPDATE, ProtoDef::PUSH_USEREQUIPMENT}) {
    Listen(Packet(opcode), &UserEquipment::OnPiece);
  }
  for (int opcode : std::initializer_list<int>{ProtoDef::EQUIP_BUILD, ProtoDef::EQUIP_GET})
    Listen(Packet(opcode), &UserEquipment::OnForged);
  Listen(Packet(ProtoDef::PUSH_EQUIP_DEL), &UserEquipment::OnPieceGone);
  for (int opcode : std::initializer_list<int>{ProtoDef::PUSH_USERGEM, ProtoDef::GEM_CREATE})
    Listen(Packet(opcode), &UserEquipment::OnGem);
  Listen(Packet(ProtoDef::PUSH_USERGEMLIST), &UserEquipment::OnGems);
  Listen(Packet(ProtoDef::GEM_MAP_ACTIVE), &UserEquipment::OnGemMap);
  Listen(Packet(ProtoDef::PUSH_EQUIP_GETED), &UserEquipment::OnPieceGiven);
  Listen(Packet(ProtoDef::PUTON_ARTIFACT_INFO), &UserEquipment::OnArtifact);
  Listen(Packet(ProtoDef::ARTIFACT_SKILL_INFO), &UserEquipment::OnArtifactSkill);
  Listen(MsgDef::MSG_GET_GENERAL_ARTIFACT_EQUIP_INFO, &UserEquipment::OnArtifacts);
}

void UserEquipment::OnPieceGiven(const Message& message) {
  if (GameBase::Packet::Of(message).Status == 0) UIManager::Tell("push_equip_tip");
}

void UserEquipment::ClearData() {
  UserEquipments.clear();
  places.clear();
  UserGems.clear();
  UserGemMaps.clear();
  // UserArtifacts isn't emptied here; OnLogin does that before it fills the map.
  isAnswered = false;
}

void UserEquipment::OnLogin(const Message& message) {
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  UserArtifacts.clear();
  for (const pb::ArtifactInfo& artifact : login->general().commonartifact().artifactlist()) {
    UserArtifacts[artifact.itemid()] = std::make_shared<pb::ArtifactInfo>(artifact);
  }
  Merge(login->equipmentlist().userequipmentlist());
}

void UserEquipment::OnLoginPush(const Message& message) {
  const auto push = GameBase::Packet::Read<pb::LoginPushMsg>(message);
  // Amounts are set, not added, so hearing the same push twice does no harm to the counts. Gems
  // that it doesn't list keep theirs.
  for (const auto& gem : push.gemlist()) UserGems[gem.itemid()] = gem.itemaount();
  for (const auto& map : push.blueprintlist()) UserGemMaps.insert(map.itemid());
  if (push.gemlist_size() > 0) GemsChanged();
  if (push.blueprintlist_size() > 0) Dispatcher::Send(MsgDef::MSG_USERGEMMAP_UPDATE);
}

// Takes a protobuf list as well as an array of one message. Pieces that aren't named stay as they
// are, and an empty list sends no event.
template<class List>
void UserEquipment::Merge(const List& pieces) {
  if (pieces.empty()) return;
  for (const pb::UserEquipmentMsg& told : pieces) {
    PieceRecord& known = UserEquipments[told.equipid()];
    if (known) {
      // A known record is overwritten in place, so whoever holds its shared pointer sees the new
      // state too. A new pointer would leave them with the old one.
      known->CloneFrom(told);
    } else {
      known = std::make_shared<EquipmentPiece>(told);
    }
  }
  PiecesChanged();
}

void UserEquipment::PiecesChanged() {
  // The index is rebuilt from scratch before the event goes out, because listeners may call
  // GetGroupPos at once. Any change to UserEquipments must be followed by this method, or places
  // would still lead to pieces that are gone.
  places.clear();
  for (auto& [id, piece] : UserEquipments) {
    auto* row = piece->ConfigData();
    // Pieces without a row are skipped here, since rank reads the row without testing it.
    if (!row) continue;
    // Pairs compare by their first part first: a worn piece of level 3 beats one of level 7 that
    // isn't worn. If neither is worn, the level decides.
    auto rank = [](const EquipmentPiece& one) {
      return std::pair(one.state == EquipmentPiece::Worn, one.ConfigData()->Level);
    };
    PieceRecord& best = places[{row->Group, row->Parts}];
    // On a tie the piece with the lower id stays, as the map runs by ascending id and the
    // comparison is strict.
    if (!best || rank(*piece) > rank(*best)) best = piece;
  }
  Dispatcher::Send(MsgDef::MSG_USEREQUIP_UPDATE);
}

void UserEquipment::OnPiece(const Message& message) {
  Merge(std::array{GameBase::Packet::Read<pb::UserEquipmentMsg>(message)});
}

void UserEquipment::OnForged(const Message& message) {
  const auto told = GameBase::Packet::Read<pb::UserEquipmentMsg>(message);
  // Merging comes first, because the popup below takes its record from UserEquipments. A piece
  // still in state Forging has just been started, so it is neither presented nor told to the
  // alliance.
  Merge(std::array{told});
  if (told.state() == EquipmentPiece::Forging) return;
  UIManager::Open(FinishedPiece{UserEquipments[told.equipid()]});
  ChatManager::instance().SendEquipmentToAlliance(told.itemid());
}

void UserEquipment::OnPieceGone(const Message& message) {
  UserEquipments.erase(GameBase::Packet::Read<pb::UserEquipmentMsg>(message).equipid());
  PiecesChanged();
}

void UserEquipment::OnGem(const Message& message) {
  const auto gem = GameBase::Packet::Read<pb::UserEquipmentGemMsg>(message);
  // The amount replaces the old one. At 0 the entry stays in the map, which is why GetUserGemAll
  // filters by count.
  UserGems[gem.itemid()] = gem.itemaount();
  GemsChanged();
}

void UserEquipment::OnGems(const Message& message) {
  const auto told = GameBase::Packet::Read<pb::UserEquipmentGemList>(message);
  for (const auto& gem : told.gemlist()) {
    UserGems[gem.itemid()] = gem.itemaount();
  }
  GemsChanged();
}

void UserEquipment::GemsChanged() {
  // The flag is sent and reset in one step. If two gem updates follow one request, the first
  // carries true and the second false, so the second isn't taken for part of the request.
  MsgDef::MSG_USERGEM_UPDATE.Send(std::exchange(isAnswered, false));
}

void UserEquipment::OnGemMap(const Message& message) {
  UserGemMaps.insert(GameBase::Packet::Read<pb::UserEquipmentGemBlueprintMsg>(message).itemid());
  Dispatcher::Send(MsgDef::MSG_USERGEMMAP_UPDATE);
  UIManager::Tell("gem_panel_28");
}

void UserEquipment::OnArtifact(const Message& message) {
  auto told = std::make_shared<pb::ArtifactInfo>(GameBase::Packet::Read<pb::ArtifactInfo>(message));
  auto known = UserArtifacts.find(told->itemid());
  // An artifact that isn't in the map already is ignored; new ones come in through OnLogin and
  // OnArtifacts.
  if (known == UserArtifacts.end()) return;
  known->second = std::move(told);
  WorldMap::instance().SendGetArtifactInfo();
}

// All of the kingdom's, of which his may have changed hands.
void UserEquipment::OnArtifacts(const Message& message) {
  auto* all = MsgDef::MSG_GET_GENERAL_ARTIFACT_EQUIP_INFO.In(message);
  if (!all) return;
  // The map is built anew from those whose owner is this player, so an artifact that went to
  // somebody else drops out.
  UserArtifacts.clear();
  for (const pb::ArtifactInfo& artifact : all->artifactlist()) {
    if (artifact.owneruid() != PlayerInfo::Uid()) continue;
    UserArtifacts[artifact.itemid()] = std::make_shared<pb::ArtifactInfo>(artifact);
  }
}

void UserEquipment::OnArtifactSkill(const Message& message) {
  const auto told = GameBase::Packet::Read<pb::ArtifactSkillRsp>(message);
  auto known = UserArtifacts.find(told.atifact().itemid());
  // An answer without an artifact would be looked up by a default id, so its presence is tested
  // before the record is replaced. The queue is handled apart from that, as either part can come
  // alone.
  if (told.has_atifact() && known != UserArtifacts.end()) {
    known->second = std::make_shared<pb::ArtifactInfo>(told.atifact());
  }
  if (told.has_queue()) UserQueue::instance().QueueUpdate(told.queue());
}

// ---- questions about equipment

namespace {

// The filter gets the piece and its row, and pieces without a row are left out before it runs. The
// result is ordered by ascending equipId.
template<class Filter>
std::vector<PieceRecord> PiecesOf(const std::map<int64_t, PieceRecord>& all, Filter filter) {
  std::vector<PieceRecord> found;
  for (auto& [id, piece] : all) {
    auto* row = piece->ConfigData();
    if (row && filter(*piece, *row)) found.push_back(piece);
  }
  return found;
}

}  // namespace

bool UserEquipment::IsForging() const {
  return std::ranges::any_of(UserEquipments,
                             [](auto& one) { return one.second->state == EquipmentPiece::Forging; });
}

std::vector<PieceRecord> UserEquipment::GetGroups(int groupID) const {
  return PiecesOf(UserEquipments, [=](auto&, auto& row) { return row.Group == groupID; });
}

PieceRecord UserEquipment::Find(int64_t equipId) const {
  auto piece = UserEquipments.find(equipId);
  return piece == UserEquipments.end() ? nullptr : piece->second;
}

int UserEquipment::CountToStrengthen() const {
  return static_cast<int>(
      std::ranges::count_if(UserEquipments, [](auto& one) { return one.second->CanStrengthen(); }));
}

PieceRecord UserEquipment::GetGroupPos(int groupID, int pos) const {
  auto place = places.find({groupID, pos});
  return place == places.end() ? nullptr : place->second;
}

const ConfEquipment::Item* UserEquipment::RowAt(int groupID, int pos) const {
  const PieceRecord piece = GetGroupPos(groupID, pos);
  // Without a piece, the row of level 0 stands for the place; it is null if the table has none.
  return piece ? piece->ConfigData() : GetEquipByGroupLevel(groupID, pos, 0);
}

// Each key of places is one slot, so three pieces for the same slot count once.
int UserEquipment::GetCountByGroup(int groupID) const {
  return static_cast<int>(
      std::ranges::count_if(places, [=](auto& place) { return place.first.first == groupID; }));
}

// A piece that lies in the bag doesn't count, as the state must be Worn.
bool UserEquipment::HaveEquip(int type, int pos) const {
  return !PiecesOf(UserEquipments, [=](auto& piece, auto& row) {
            return piece.state == EquipmentPiece::Worn && row.Type == type && row.Parts == pos;
          }).empty();
}

int UserEquipment::EquipGroupCount(const ConfEquipment::Item& item) const {
  return static_cast<int>(PiecesOf(UserEquipments, [&](auto& piece, auto& row) {
                            return piece.state == EquipmentPiece::Worn && row.Type == item.Type &&
                                   row.Group == item.Group;
                          }).size());
}

// Worn pieces are included; just those in the forge are left out.
std::vector<PieceRecord> UserEquipment::GetCompleteEquipment() const {
  return PiecesOf(UserEquipments, [](auto& piece, auto&) { return piece.state != EquipmentPiece::Forging; });
}

std::vector<PieceRecord> UserEquipment::GetCompleteEquipmentByTypeAndPart(int type, int part) const {
  return PiecesOf(UserEquipments, [=](auto& piece, auto& row) {
    return piece.state != EquipmentPiece::Forging && row.Type == type && row.Parts == part;
  });
}

const ConfEquipment::Item* UserEquipment::GetEquipByGroupLevel(int groupID, int parts, int level) {
  using Item = ConfEquipment::Item;
  return ConfigLoader::Get<ConfEquipment>().dict.First<&Item::Group, &Item::Parts, &Item::Level>(
      groupID, parts, level);
}

int UserEquipment::MaxLevel(const ConfEquipment::Item& item) {
  // Starting from the item's own level keeps the result from falling below it, even if no rows are
  // found.
  int highest = item.Level;
  for (auto* row : Levels(item.Group, item.Parts)) highest = std::max(highest, row->Level);
  return highest;
}

std::vector<const ConfEquipment::Item*> UserEquipment::GetEquipByGroupMinLevel(int groupID, int parts,
                                                                               int level) {
  // Levels returns a reference to a shared list, so it is copied before rows are erased. The given
  // level is the upper bound: with 2, the rows of levels 0, 1 and 2 remain.
  std::vector<const ConfEquipment::Item*> rows = Levels(groupID, parts);
  std::erase_if(rows, [=](auto* row) { return row->Level > level; });
  return rows;
}

// ---- requests about equipment

void UserEquipment::Equip_Build(int itemID, bool immediately) {
  // The id is 0 because the piece doesn't exist yet. The answer goes to OnForged, which either
  // records the start or presents the finished piece.
  NetworkService::GameClientSend(ProtoDef::EQUIP_BUILD, About(0, itemID, immediately));
}

void UserEquipment::Equip_Update(int64_t equipId, Granted<> action) {
  Ask(this, ProtoDef::EQUIP_UPDATE, About(equipId, 0, false), action, action.Refused());
}

// The answer doesn't name them.
void UserEquipment::Equip_Melting(const std::vector<int64_t>& pieces) {
  pb::MultiInt64Req request;
  for (int64_t piece : pieces) request.add_params(piece);
  // The ids are captured by value, as the caller's list may be gone when the answer comes. The
  // records are erased then and not at sending, so a refused request loses nothing, and one
  // PiecesChanged covers them all.
  Ask(this, ProtoDef::EQUIP_MELTING, request, [this, pieces] {
    for (int64_t piece : pieces) UserEquipments.erase(piece);
    PiecesChanged();
  });
}

void UserEquipment::Equip_Get() {
  NetworkService::GameClientSend(ProtoDef::EQUIP_GET, pb::EmptyReq());
}

void UserEquipment::Wear(const EquipmentPiece& piece) {
  auto* row = piece.ConfigData();
  if (!row) return;
  // A level equal to the condition is enough: for 10, a lord of level 10 may wear it and one of
  // level 9 gets the tip. Equip_UpBody itself makes no such check.
  if (row->Condition > UserGeneral::instance().UserGeneralMsg().level()) {
    return UIManager::Tell("equipment_tip_1", row->Condition);
  }
  Equip_UpBody(piece.equipId);
}

void UserEquipment::Equip_UpBody(int64_t equipId) {
  AudioManager::instance().PlayEffect("U_033");
  NetworkService::GameClientSend(ProtoDef::EQUIP_UPBODY, About(equipId, 0, true));
}

// Taking off uses the same opcode as putting on, with the flag false. The local state changes when
// a message about the piece reaches Merge.
void UserEquipment::Equip_DownBody(int64_t equipId) {
  NetworkService::GameClientSend(ProtoDef::EQUIP_UPBODY, About(equipId, 0, false));
}

// ---- gems

std::vector<int> UserEquipment::GetGemMapByTypeAndTag(int type, int tag) {
  std::vector<int> maps;
  for (const ConfGem::Item& gem : ConfigLoader::Get<ConfGem>().dict) {
    // Maps share the table with the gems and are told apart by level 0.
    if (gem.Type == type && gem.Parts == tag && gem.Level == 0) maps.push_back(gem.Id);
  }
  return maps;
}

std::vector<int> UserEquipment::GetUserGemAll() const {
  std::vector<int> gems;
  for (auto [id, count] : UserGems) {
    if (count > 0) gems.push_back(id);
  }
  return gems;
}

std::vector<int> UserEquipment::GetUserGemByTypeAndTag(int type, int tag) const {
  std::vector<int> gems = GetUserGemAll();
  std::erase_if(gems, [=](int id) {
    return !ConfigLoader::Row<ConfGem>(id) || ConfigLoader::Row<ConfGem>(id)->Type != type ||
           ConfigLoader::Row<ConfGem>(id)->Parts != tag;
  });
  return gems;
}

// Gems of another type, or without a row, are left out.
std::vector<int> UserEquipment::GetUserGemCanSmelt() const {
  std::vector<int> gems = GetUserGemAll();
  std::erase_if(gems, [](int id) {
    return !ConfigLoader::Row<ConfGem>(id) || ConfigLoader::Row<ConfGem>(id)->Type != BATTLE;
  });
  return gems;
}

bool UserEquipment::IsGemResEnough(int gemId) {
  auto* gem = ConfigLoader::Row<ConfGem>(gemId);
  if (!gem) return false;
  const UserResource& owned = UserResource::instance();
  // Each entry must be covered by itself, and exactly the needed amount is enough. Empty cost
  // lists give true.
  return std::ranges::all_of(gem->CostResource,
                             [&](auto cost) { return owned.GetResourceByType(cost.first) >= cost.second; }) &&
         std::ranges::all_of(gem->CostItem,
                             [&](auto cost) { return owned.GetItemAmout(cost.first) >= cost.second; });
}

// Counts upwards as long as the next id has a row, which relies on a gap in the ids after each
// gem's highest level. With rows 101, 102 and 103 and none at 104, starting from 101 gives 103.
int UserEquipment::GetMaxLevelGem(int gemId) {
  while (ConfigLoader::Row<ConfGem>(gemId + 1)) ++gemId;
  return gemId;
}

std::vector<int> UserEquipment::GetGemByGemGroup(int groupId) {
  auto* group = ConfigLoader::Row<ConfGemGroup>(groupId);
  return group ? NumberList(group->Show) : std::vector<int>();
}

void UserEquipment::GemPutOnOrOffRequest(int64_t equipId, int gemId, bool isPutOn) {
  auto* gem = ConfigLoader::Row<ConfGem>(gemId);
  // The level matters for putting on alone; a gem can be taken off at any level. A gem without a
  // row isn't held back here either.
  if (isPutOn && gem && gem->Condition > UserGeneral::instance().UserGeneralMsg().level()) {
    return UIManager::Tell("equipment_tip_1", gem->Condition);
  }
  // Set before asking, because the gem update can arrive ahead of the answer. Success and refusal
  // both reset it, or a later, unrelated update would carry true.
  isAnswered = true;
  Ask(
      this, ProtoDef::GEM_PUT_ON_OR_OFF, About(equipId, gemId, isPutOn),
      [=, this](const auto& piece) {
        isAnswered = false;
        // The piece is merged before the event, so that listeners of MSG_GEM_PUT_ON_OR_OFF already
        // find the new sockets in its record.
        Merge(std::array{piece});
        UIManager::Tell(isPutOn ? "gem_panel_26" : "gem_panel_27");
        MsgDef::MSG_GEM_PUT_ON_OR_OFF.Send(GemChange{isPutOn, gemId});
      },
      [this](int) { isAnswered = false; });
}

void UserEquipment::GemMapActiveRequest(int gemMapId) {
  NetworkService::GameClientSend(ProtoDef::GEM_MAP_ACTIVE, About(0, gemMapId, false));
}

void UserEquipment::GemCreateRequest(int gemId) {
  AudioManager::instance().PlayEffect("U_032");
  // The kind is left at its default, New, which decides the popup's title and lets it offer a
  // socket.
  Ask(this, ProtoDef::GEM_CREATE, About(0, gemId, false), [gemId] { UIManager::Open(CreatedGem{gemId}); });
}

void UserEquipment::GemUpgradeRequest(int gemId, int64_t equipId) {
  AudioManager::instance().PlayEffect("U_032");
  isAnswered = true;
  Ask(
      this, ProtoDef::GEM_UPGRADE, About(equipId, gemId, false),
      [this, gemId] {
        isAnswered = false;
        UIManager::Tell("gem_panel_22");
        // Sends the id from before the raise, and listeners rely on that: GemUpgradePanel adds 1
        // to it.
        MsgDef::MSG_GEM_UPGRADE.Send(gemId);
      },
      [this](int) { isAnswered = false; });
}

// The keys are gem ids and the values how many of each to smelt. The counts in UserGems aren't
// lowered here; they follow from gem updates.
void UserEquipment::GemSmeltRequest(const std::map<int, int>& gems) {
  pb::UserItemList request;
  for (auto [id, count] : gems) {
    pb::ItemSpecMsg& gem = *request.add_itemlist();
    gem.set_itemid(id);
    gem.set_itemcount(count);
  }
  Ask(this, ProtoDef::GEM_SMELT, request, [] { UIManager::Tell("gem_panel_29"); });
}

// ---- artifacts

bool UserEquipment::IsUseArtifact(int id) const {
  auto found = UserArtifacts.find(id);
  if (found == UserArtifacts.end()) return false;
  const pb::ArtifactInfo& artifact = *found->second;
  // The finish time must lie in the past: with a finish at second 100, the skill is ready from 101
  // on. The owner is checked as well, since OnLogin stores artifacts without that test.
  return artifact.equipped() == 1 && artifact.owneruid() == PlayerInfo::Uid() &&
         artifact.skillfinishtime() < TimeUtils::GetCurrentTimeSec();
}

// Nothing changes locally until the answer reaches OnArtifact, which replaces the record and has
// the world map ask for its artifact info.
void UserEquipment::WearArtifact(int itemID, bool isPutOn) {
  pb::PutonArtifactReqMsg request;
  request.set_itemid(itemID);
  request.set_isputon(isPutOn);
  NetworkService::GameClientSend(ProtoDef::PUTON_ARTIFACT_INFO, request);
}
