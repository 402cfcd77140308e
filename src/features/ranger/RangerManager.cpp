/*
 * Keeps the player's ranger as the server last described him, and turns requests and answers into
 * changes of that copy. Answers about the main info, level and star replace the whole record, and
 * those about skills exchange one entry in it. Equipment answers work on rangerEquipsDic, an index
 * by group and part that UpdateRangerEquipsData builds from the record; until the main info has
 * come it is empty and PlaceOf finds nothing. Handlers change the data before they send a message,
 * because the panels that listen read it back from here.
 */
#include "features/ranger/RangerManager.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/values/Log.h"
#include "features/chat/ChatManager.h"
#include "features/ranger/equipment/RangerEquipmentTipsPanel.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/SwitchServerData.h"
#include "proto/RangerMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(RangerManager)

namespace {

// The power that one row of a table gives, or 0 without such a row. The column is called
// FightValue in some tables and FightPower in others, and the requires test picks the one that
// Table has.
template<class Table>
int64_t PowerOf(int id) {
  auto* row = ConfigLoader::Row<Table>(id);
  if (!row) return 0;
  if constexpr (requires { row->FightValue; }) {
    return row->FightValue;
  } else {
    return row->FightPower;
  }
}

int LevelOf(const RangerPiece& piece) {
  auto* row = ConfigLoader::Row<ConfRangerEquipment>(piece->modelid());
  // The -1 ranks a piece without a row below those of level 0 when the best piece is looked for.
  return row ? row->Level : -1;
}

// Gives an iterator into the list, or its end when no piece has the id, so the result has to be
// compared before use.
auto Find(auto& pieces, int64_t id) {
  return std::ranges::find(pieces, id, [](const RangerPiece& piece) { return piece->equipid(); });
}

}  // namespace

// The record exists from the start, so the getters don't test for it. Before the first answer it
// is an empty message with level 0.
RangerManager::RangerManager() : record(std::make_unique<pb::RangerBaseInfo>()) {}
RangerManager::~RangerManager() = default;

void RangerManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &RangerManager::OnLogin);
  // Renaming and melting have no listener here; their answers are handled by the callbacks given
  // to Ask.
  Listen(Packet(ProtoDef::RANGER_GET_MAIN_INFO), &RangerManager::OnInfo);
  Listen(Packet(ProtoDef::RANGER_LEVEL_UPGRADE), &RangerManager::OnLevel);
  Listen(Packet(ProtoDef::RANGER_STAR_UPGRADE), &RangerManager::OnStar);
  Listen(Packet(ProtoDef::RANGER_SKILL_LEVEL_UPGRADE), &RangerManager::OnSkillLevel);
  Listen(Packet(ProtoDef::RANGER_SKILL_STAR_UPGRADE), &RangerManager::OnSkillStar);
  // Both resets share a handler, which tells them apart by the packet's command id.
  Listen(Packet(ProtoDef::RANGER_SKILL_LEVEL_RESET), &RangerManager::OnSkillReset);
  Listen(Packet(ProtoDef::RANGER_SKILL_STAR_RESET), &RangerManager::OnSkillReset);
  Listen(Packet(ProtoDef::RANGER_EQUIP_MAKE), &RangerManager::OnMade);
  Listen(Packet(ProtoDef::RANGER_EQUIP_UPGRADE), &RangerManager::OnUpgraded);
  Listen(Packet(ProtoDef::RANGER_EQUIP_ONLINE), &RangerManager::OnWorn);
}

// ---- the ranger

std::string RangerManager::GetRangerName() const {
  return record->name().empty() ? Language::GetLang("ranger_mail_panel_2") : record->name();
}

int64_t RangerManager::GetRangerPower() const {
  int64_t power =
      PowerOf<ConfRangerLevel>(record->levelmodelid()) + PowerOf<ConfRanger>(record->starlevelmodelid());
  for (const pb::RangerSkillInfo& skill : record->skilllist()) {
    // The skill's id and its star are row ids as they stand, so the id already stands for one
    // level of the skill.
    power += PowerOf<ConfRangerSkillLevel>(skill.skillid()) + PowerOf<ConfRangerSkillStar>(skill.star());
  }
  for (const auto& [group, parts] : rangerEquipsDic) {
    for (const auto& [part, data] : parts) {
      for (const RangerPiece& piece : data.equipInfos) {
        // The flag marks a piece that is worn; pieces that are merely owned add nothing.
        if (piece->flag()) power += PowerOf<ConfRangerEquipment>(piece->modelid());
      }
    }
  }
  return power;
}

int64_t RangerManager::GetNeedExpToLevel(int level) const {
  // A row holds the experience that leads from its level to the next. At level 5 with 30 of 100,
  // and 200 in the row of level 6, level 6 takes 70 and level 7 takes 270. For the present level
  // or a lower one the loop doesn't run and the result is 0.
  int64_t sum = 0;
  for (int step = record->levelmodelid(); step < level; ++step) {
    auto* row = ConfigLoader::Row<ConfRangerLevel>(step);
    if (!row) continue;
    // Only the present level has experience to deduct. The max keeps a surplus there from making
    // the later levels cheaper.
    sum += step == record->levelmodelid() ? std::max<int64_t>(row->Exp - record->currexp(), 0) : row->Exp;
  }
  return sum;
}

bool RangerManager::IsRangerMainSwitch() {
  return SwitchServerData::instance().GetSwitchBool(25);
}
bool RangerManager::IsRangerSkillSwitch() {
  return SwitchServerData::instance().GetSwitchBool(26);
}
bool RangerManager::IsRangerEquipmentSwitch() {
  return SwitchServerData::instance().GetSwitchBool(27);
}

std::string RangerManager::GetRangerModel() const {
  auto* star = ConfigLoader::Row<ConfRanger>(record->starlevelmodelid());
  // An empty name tells RangerMainPanel::RefreshModel to leave the model as it is.
  return star ? std::string(star->Res) : "";
}

std::string RangerManager::GetRangerModel(int rangerStarId) {
  auto* star = ConfigLoader::Row<ConfRanger>(rangerStarId);
  // This overload reads Model where the one without an argument reads Res, and an unknown star
  // gets a fixed model instead of an empty name.
  return star ? std::string(star->Model) : "WesternRanger_1";
}

bool RangerManager::HasRanger(int rangerStarId) {
  return ConfigLoader::Row<ConfRanger>(rangerStarId) != nullptr;
}

// ---- skills

RangerSkill RangerManager::GetSkillInfo(int skillId) const {
  for (const pb::RangerSkillInfo& skill : record->skilllist()) {
    // A copy is handed out, so it keeps its values when a later answer changes the record. The
    // search is by the id of one level, not by the skill's group; without a match the result is
    // null.
    if (skill.skillid() == skillId) return std::make_shared<pb::RangerSkillInfo>(skill);
  }
  return nullptr;
}

int RangerManager::GetExtraSkillLevel() const {
  return record->hasartfact() ? 1 : 0;
}

// ---- equipment

const RangerEquipParts& RangerManager::GetRangerEquipsDataByOrder(int gropId) const {
  // Lets a reference be returned for an unknown group as well; a search in it then finds no part.
  static const RangerEquipParts none;
  auto* parts = rangerEquipsDic.TryGetValue(gropId);
  return parts ? *parts : none;
}

const RangerEquipMsgData* RangerManager::GetRangerEquipsDataByOrderAddParts(int gropId, int part) const {
  // Null when the group or the part is unknown. The pointer leads into the index, so it mustn't be
  // kept beyond the next UpdateRangerEquipsData, which clears it.
  return GetRangerEquipsDataByOrder(gropId).TryGetValue(part);
}

RangerPiece RangerManager::GetRangerEquipsEquipInfo(const RangerEquipMsgData& datas) {
  // With no piece owned, a made-up one stands in: it has the model of the part's level 0 and the
  // id -1, by which a caller can tell it from a real piece.
  if (datas.equipInfos.empty()) {
    auto none = std::make_shared<pb::RangerEquipInfo>();
    none->set_equipid(-1);
    none->set_modelid(datas.commonEquipId);
    return none;
  }
  auto worn = std::ranges::find_if(datas.equipInfos, [](const RangerPiece& piece) { return piece->flag(); });
  // A worn piece comes before a better one that isn't worn: with level 3 worn and level 5 in
  // store, the result is the piece of level 3. Only when none is worn does the highest level
  // decide.
  return worn != datas.equipInfos.end() ? *worn : *std::ranges::max_element(datas.equipInfos, {}, LevelOf);
}

bool RangerManager::RangerEquipPartHasOnLine(int part) const {
  for (const auto& [group, parts] : rangerEquipsDic) {
    // A group may lack the part, so the pointer is tested before its pieces are.
    auto* data = parts.TryGetValue(part);
    if (data && std::ranges::any_of(data->equipInfos, [](auto& piece) { return piece->flag(); })) return true;
  }
  return false;
}

std::vector<RangerPiece> RangerManager::GetEquipMeltingInfos() const {
  std::vector<RangerPiece> pieces;
  for (const auto& [group, parts] : rangerEquipsDic) {
    for (const auto& [part, data] : parts) {
      // Worn pieces are left out. The others are shared with the index, not copied.
      std::ranges::copy_if(data.equipInfos, std::back_inserter(pieces),
                           [](const RangerPiece& piece) { return !piece->flag(); });
    }
  }
  return pieces;
}

void RangerManager::UpdateRangerEquipsData() {
  rangerEquipsDic.clear();
  using Row = ConfRangerEquipment::Item;
  const auto& rows = ConfigLoader::Get<ConfRangerEquipment>().dict;
  for (const ConfRangerEquipmentGroup::Item& group : ConfigLoader::Get<ConfRangerEquipmentGroup>().dict) {
    // The places are laid out first, a group at a time, from the rows of level 0. They have to be
    // there before the pieces are sorted in below, because PlaceOf only looks places up and never
    // adds one.
    RangerEquipParts& parts = rangerEquipsDic[group.Id];
    for (const Row* row : rows.Where<&Row::Group, &Row::Level>(group.Id, 0)) {
      parts[row->Parts].commonEquipId = row->Id;
    }
  }
  for (const pb::RangerEquipInfo& piece : record->equipalllist()) {
    if (auto* place = PlaceOf(piece)) {
      place->equipInfos.push_back(std::make_shared<pb::RangerEquipInfo>(piece));
    }
  }
}

RangerEquipMsgData* RangerManager::PlaceOf(const pb::RangerEquipInfo& piece) {
  // Each search depends on the one before, and a null is carried through to the end. Callers have
  // to test the result, which is null for a model without a row and for a group or part without a
  // place.
  auto* row = ConfigLoader::Row<ConfRangerEquipment>(piece.modelid());
  auto* parts = row ? rangerEquipsDic.TryGetValue(row->Group) : nullptr;
  auto* place = parts ? parts->TryGetValue(row->Parts) : nullptr;
  if (!place) Log::Warning("no place is known for the ranger's equipment ", piece.modelid());
  return place;
}

void RangerManager::Replace(const RangerPiece& piece) {
  RangerEquipMsgData* place = PlaceOf(*piece);
  if (!place) return;
  auto known = Find(place->equipInfos, piece->equipid());
  // A piece whose id isn't in its place yet is ignored; adding new ones is left to OnMade.
  if (known != place->equipInfos.end()) *known = piece;
}

// ---- requests

void RangerManager::TakeRecord(const Message& message) {
  *record = GameBase::Packet::Read<pb::RangerBaseInfo>(message);
}

void RangerManager::RangerMainInfoRequest(Granted<> action) {
  // The data of the answer goes to OnInfo through its listener; the action only tells the caller
  // that the request was granted.
  Ask(this, ProtoDef::RANGER_GET_MAIN_INFO, pb::EmptyReq(), action);
}

// A lost connection leaves panels open that tell of the ranger.
void RangerManager::OnLogin(const Message&) {
  // Level 0 means that no record has come yet, as at a first login, so nothing on the screen needs
  // to be brought up to date.
  if (record->levelmodelid() == 0) return;
  auto tell = [this] {
    for (auto changed : {MsgDef::MSG_RANGER_NAME_UPDATE, MsgDef::MSG_RANGER_EXP_UPDATE,
                         MsgDef::MSG_RANGER_MODEL_UPDATE, MsgDef::MSG_RANGER_EQUIP_HAS_CHANGE}) {
      Dispatcher::Send(changed);
    }
    // A quick upgrade from before the login no longer counts. Left set, the flag would make the
    // next OnSkillLevel close the upgrade panel.
    isQuickUpgrade = false;
    // Copied, so that the loop stays valid if a listener changes the record's list.
    const auto skills = record->skilllist();
    for (const pb::RangerSkillInfo& skill : skills) MsgDef::MSG_RANGER_SKILL_UPGRADE.Send(skill);
  };
  RangerMainInfoRequest({this, tell});
}

void RangerManager::OnInfo(const Message& message) {
  TakeRecord(message);
  // Has to follow TakeRecord, since the index is built from the record's list of equipment.
  UpdateRangerEquipsData();
}

void RangerManager::RangerChangeNameRequest(const std::string& name, int itemId, bool isUseGold,
                                            Granted<> action) {
  pb::RangeRenameReq request;
  request.set_newname(name);
  request.set_itemid(itemId);
  request.set_immediately(isUseGold);
  // The name is captured and stored here once the request is granted, as no record is read from
  // this answer. It is set before the action and the message, so that both find the new name.
  Ask(this, ProtoDef::RANGER_CHANGE_NAME, request, [this, name, action] {
    record->set_name(name);
    action();
    UIManager::Tell("ranger_mail_panel_15");
    Dispatcher::Send(MsgDef::MSG_RANGER_NAME_UPDATE);
  });
}

void RangerManager::RangerLevelUpgradeRequest(const sintint& cost, Granted<> action) {
  pb::RangerUpGradeReq request;
  for (auto [item, count] : cost) {
    // The popup lists owned kinds even with a count of 0; those aren't sent.
    if (count < 1) continue;
    pb::Key2ValueInt32& entry = *request.add_cost();
    entry.set_key(item);
    entry.set_value(count);
  }
  // The refusal handler goes along as well, which a held cell needs in order to take its items
  // back.
  Ask(this, ProtoDef::RANGER_LEVEL_UPGRADE, request, action, action.Refused());
}

void RangerManager::OnLevel(const Message& message) {
  // The equipment index isn't rebuilt here; its own answers keep it up to date.
  TakeRecord(message);
  Dispatcher::Send(MsgDef::MSG_RANGER_EXP_UPDATE);
}

void RangerManager::RangerStarUpgradeRequest() {
  Ask(this, ProtoDef::RANGER_STAR_UPGRADE, pb::EmptyReq(), {});
}

void RangerManager::OnStar(const Message& message) {
  TakeRecord(message);
  UIManager::Tell("ranger_mail_panel_16");
  Dispatcher::Send(MsgDef::MSG_RANGER_MODEL_UPDATE);
}

// ---- requests about skills

void RangerManager::RangerSkillUpgradeRequest(int skillType, const std::vector<pb::ItemSpecMsg>& itemList,
                                              Granted<> action) {
  // Logs the count of the first item only, while the request below carries them all.
  if (!itemList.empty()) Log::Warning("使用了", itemList[0].itemcount(), "个");
  pb::RangerSkillOperateReq request;
  request.set_skillgroupid(skillType);
  for (const pb::ItemSpecMsg& item : itemList) *request.add_costitemlist() = item;
  Ask(this, ProtoDef::RANGER_SKILL_LEVEL_UPGRADE, request, action, action.Refused());
}

void RangerManager::AskAboutSkill(Op<pb::RangerSkillOperateReq, pb::RangerSkillInfo> opcode, int skillType,
                                  int itemId, bool isCost) {
  pb::RangerSkillOperateReq request;
  request.set_skillgroupid(skillType);
  request.set_itemid(itemId);
  request.set_immediately(isCost);
  // Sent without a callback: OnSkillStar and OnSkillReset receive the answers through the
  // listeners set in OnStart.
  NetworkService::GameClientSend(opcode, request);
}

void RangerManager::RangerSkillStarUpgradeRequest(int skillType) {
  AskAboutSkill(ProtoDef::RANGER_SKILL_STAR_UPGRADE, skillType);
}

void RangerManager::RangerSkillLevelRestRequest(int skillType, int itemId, bool isCost) {
  AskAboutSkill(ProtoDef::RANGER_SKILL_LEVEL_RESET, skillType, itemId, isCost);
}

void RangerManager::RangerSkillStarRestRequest(int skillType, int itemId, bool isCost) {
  AskAboutSkill(ProtoDef::RANGER_SKILL_STAR_RESET, skillType, itemId, isCost);
}

// Puts it last. True when the ranger had the skill with another level.
bool RangerManager::TakeSkill(const pb::RangerSkillInfo& skill) {
  auto& skills = *record->mutable_skilllist();
  // Searched by group, because the skill's id changes with its level. A search by id would miss
  // the old entry and leave the skill in the list twice.
  auto known = std::ranges::find(skills, skill.skillgroupid(), [](auto& one) { return one.skillgroupid(); });
  // Compared before the erase, which makes the iterator invalid. A skill that the ranger didn't
  // have before gives false.
  const bool isOther = known != skills.end() && known->skillid() != skill.skillid();
  if (known != skills.end()) skills.erase(known);
  *skills.Add() = skill;
  return isOther;
}

void RangerManager::OnSkillLevel(const Message& message) {
  const auto skill = GameBase::Packet::Read<pb::RangerSkillInfo>(message);
  UIManager::instance().CloseUI(UIConst::rangerSkillQuickUpgradePanel);
  if (isQuickUpgrade) UIManager::instance().CloseUI(UIConst::rangerSkillUpgradePanel);
  // An answer with the same skill id leaves the level as it was, so the player isn't told of a
  // rise; listeners get the skill either way.
  if (TakeSkill(skill)) UIManager::Tell("ranger_skill_panel_18");
  MsgDef::MSG_RANGER_SKILL_UPGRADE.Send(skill);
}

void RangerManager::OnSkillStar(const Message& message) {
  const auto skill = GameBase::Packet::Read<pb::RangerSkillInfo>(message);
  UIManager::instance().CloseUI(UIConst::rangerSkillUpgradePanel);
  UIManager::Tell("ranger_skill_panel_19");
  // The result isn't needed, since the player has been told of the star whatever the level is.
  TakeSkill(skill);
  MsgDef::MSG_RANGER_SKILL_STAR_UPGRADE.Send(skill);
}

void RangerManager::OnSkillReset(const Message& message) {
  // The packet itself is kept at hand, not just its content, because its command id decides below
  // which message is sent.
  const GameBase::Packet& packet = GameBase::Packet::Of(message);
  const auto skill = packet.Read<pb::RangerSkillInfo>();
  UIManager::instance().CloseUI(UIConst::rangerSkillRestPanel);
  UIManager::instance().CloseUI(UIConst::rangerSkillUpgradePanel);
  TakeSkill(skill);
  const bool isStar = packet.PacketCmdID == ProtoDef::RANGER_SKILL_STAR_RESET;
  (isStar ? MsgDef::MSG_RANGER_SKILL_STAR_RESET : MsgDef::MSG_RANGER_SKILL_RESET).Send(skill);
}

// ---- requests about equipment

void RangerManager::SendMakeEquipMsg(int ModelId) {
  NetworkService::GameClientSend(ProtoDef::RANGER_EQUIP_MAKE, Plain::Int32(ModelId));
}

void RangerManager::OnMade(const Message& message) {
  auto piece =
      std::make_shared<const pb::RangerEquipInfo>(GameBase::Packet::Read<pb::RangerEquipInfo>(message));
  RangerEquipMsgData* place = PlaceOf(*piece);
  // Without a place the piece is neither stored nor announced, to the player or to the alliance.
  if (!place) return;
  place->equipInfos.push_back(piece);
  Dispatcher::Send(MsgDef::MSG_RANGER_EQUIP_HAS_CHANGE);
  UIManager::Open(FinishedRangerPiece{piece});
  ChatManager::instance().SendEquipmentToAlliance(piece->modelid());
}

void RangerManager::SendUpgradeEquipMsg(int64_t equipId) {
  NetworkService::GameClientSend(ProtoDef::RANGER_EQUIP_UPGRADE, Plain::Int64(equipId));
}

void RangerManager::OnUpgraded(const Message& message) {
  auto piece =
      std::make_shared<const pb::RangerEquipInfo>(GameBase::Packet::Read<pb::RangerEquipInfo>(message));
  // Replace would look for the place too, but the message and the window have to be left out as
  // well when there is none.
  if (!PlaceOf(*piece)) return;
  Replace(piece);
  Dispatcher::Send(MsgDef::MSG_RANGER_EQUIP_HAS_CHANGE);
  UIManager::Open(FinishedRangerPiece{piece, false});
}

void RangerManager::SendEquipOneLineOutLineMsg(int64_t equipId) {
  // The same request puts a piece on and takes it off; the flag in the answer says which of the
  // two happened.
  NetworkService::GameClientSend(ProtoDef::RANGER_EQUIP_ONLINE, Plain::Int64(equipId));
}

// At most one piece is worn in a part of the body, of whichever group it is.
void RangerManager::OnWorn(const Message& message) {
  auto piece =
      std::make_shared<const pb::RangerEquipInfo>(GameBase::Packet::Read<pb::RangerEquipInfo>(message));
  auto* row = ConfigLoader::Row<ConfRangerEquipment>(piece->modelid());
  // The row is needed for the part and the name below, so an unknown model ends here before
  // anything is taken off.
  if (!row || !PlaceOf(*piece)) return;
  for (auto& [group, parts] : rangerEquipsDic) {
    auto* place = parts.TryGetValue(row->Parts);
    if (!place) continue;
    for (RangerPiece& other : place->equipInfos) {
      if (!other->flag()) continue;
      // The pieces are shared with whoever got them from the getters, so a changed copy takes the
      // place of the old object and theirs keeps its values.
      auto takenOff = std::make_shared<pb::RangerEquipInfo>(*other);
      takenOff->set_flag(false);
      other = std::move(takenOff);
    }
  }
  // Has to come after the loop, which would otherwise clear the new flag again. With piece 7 worn
  // and 9 put on, the loop clears 7 and then 9 is stored with its flag set; when 7 is taken off,
  // it is stored without one.
  Replace(piece);
  UIManager::Tell(piece->flag() ? "ranger_equip_tips_16" : "ranger_equip_tips_17",
                  Language::GetLang(row->Name));
  Dispatcher::Send(MsgDef::MSG_RANGER_EQUIP_HAS_CHANGE);
}

// The answer doesn't name them.
void RangerManager::RangerEquip_Melting(const std::vector<int64_t>& items) {
  pb::RangerEquipResolveReq request;
  for (int64_t item : items) request.add_equipids(item);
  // The ids are captured by value, because the caller's list may be gone by the time the answer
  // comes.
  Ask(this, ProtoDef::RANGER_EQUIP_METLING, request, [items] {
    for (auto& [group, parts] : instance().rangerEquipsDic) {
      for (auto& [part, data] : parts) {
        // Each place is searched, as an id alone doesn't tell the group or the part. An id that
        // isn't found changes nothing.
        std::erase_if(data.equipInfos, [&](const RangerPiece& piece) {
          return std::ranges::count(items, piece->equipid()) > 0;
        });
      }
    }
    Dispatcher::Send(MsgDef::MSG_RANGER_EQUIP_MELTING_UPDATE);
  });
}
