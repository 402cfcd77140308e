/*
 * Keeps the lord's talents and skills as the server tells of them, and sends his requests to it.
 * Data comes in at login and through Take; SetTalentValues and TakeSkill store it and announce it
 * through Dispatcher. The requests themselves change nothing here: new levels arrive later as
 * packets. Whether a skill may be used is worked out from the talents each time it is asked, while
 * mySkills holds only what the server has sent about it.
 */
#include "features/hero/LordTalents.h"

#include <cmath>

#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"
#include "world/Travel.h"

namespace {

// What a skill does beside its buff.
constexpr int kHarvest = 1051054;
// Keys of EffectBuff, as kHarvest is. A used skill that has either one takes the player to his own
// tile.
constexpr int kOnTheMap[] = {1051047, 1051057};

// The reward of a harvest, shared among the buildings that produced it.
void ShowHarvest(const sintint& reward) {
  OrderedMap<int, std::vector<ResourceBuilding*>> producers;
  for (auto& [id, building] : CityManager::instance().MyAllBuildings()) {
    if (auto* resource = dynamic_cast<ResourceBuilding*>(building.get())) {
      producers[resource->ResType()].push_back(resource);
    }
  }
  for (auto& [resource, buildings] : producers) {
    // Whole division, so 100 shared by 3 buildings gives 33 each. The divisor can't be 0, as a
    // resource gets its entry only along with its first building.
    int64_t share = reward.ValueOr(resource, 0) / static_cast<int64_t>(buildings.size());
    for (ResourceBuilding* building : buildings) building->ReapResource(nullptr, share);
  }
}

}  // namespace

LordTalents::LordTalents() = default;
LordTalents::~LordTalents() = default;

void LordTalents::TakeLogin(const pb::LoginResponseMsg& login) {
  if (login.has_talentlist()) {
    CurTalentIndex = login.talentlist().currentindex();
    SetTalentValues(login.talentlist().generaltalent());
  }
  // Emptied first, so that no skill from an earlier login stays. Ids that the table doesn't know
  // are dropped, as in TakeSkill.
  mySkills.clear();
  for (const pb::UserSkillMsg& skill : login.playerskills()) {
    if (ConfigLoader::Get<ConfPlayerSkill>().dict.contains(skill.skillid())) {
      mySkills[skill.skillid()] = std::make_shared<pb::UserSkillMsg>(skill);
    }
  }
}

// ---- talents

int LordTalents::CurTalentPoint() const {
  auto* row = ConfigLoader::Row<ConfPlayerLevel>(Level());
  if (!row) return 0;
  int64_t left = row->Talent;
  // Each level costs one point: with 10 points and two lines at 3 and 4, 3 are left. If more is
  // learnt than the lord's level gives, the answer is 0.
  for (auto [group, level] : Talents) left -= level;
  return static_cast<int>(std::max<int64_t>(left, 0));
}

const std::vector<const ConfPlayerTalent::Item*>& LordTalents::GetByTag(int talentTag) {
  return ConfigLoader::Get<ConfPlayerTalent>().dict.Where<&ConfPlayerTalent::Item::Tag>(talentTag);
}

const std::vector<const ConfPlayerTalent::Item*>& LordTalents::GetByType(int talentType) {
  return ConfigLoader::Get<ConfPlayerTalent>().dict.Where<&ConfPlayerTalent::Item::Type>(talentType);
}

LordTalents::Line LordTalents::GetDatasByTalentType(int talentType) const {
  Line line{.items = GetByType(talentType)};
  std::stable_sort(line.items.begin(), line.items.end(),
                   [](auto* a, auto* b) { return a->Level < b->Level; });
  const int level = GetTalentLevelByType(talentType);
  // Stops at the first level above the learnt one: at level 2 that is the row of level 3. On a
  // finished line curItem stays on the last row, and without rows it stays null.
  for (auto* item : line.items) {
    line.curItem = item;
    if (item->Level > level) break;
  }
  return line;
}

bool LordTalents::CanDrawLineEffect(const ConfPlayerTalent::Item& curItem) const {
  return GetTalentLevelByType(curItem.Type) > 0;
}

bool LordTalents::CanDrawPreLine(const ConfPlayerTalent::Item& curItem) const {
  if (CanDrawLineEffect(curItem)) return true;
  // Limit lists row ids between commas, and a single one that has been reached is enough.
  for (std::string_view id : Text::Split(curItem.Limit, ',')) {
    auto* needed = ConfigLoader::Row<ConfPlayerTalent>(Text::Parse<int>(id).value_or(0));
    if (needed && GetTalentLevelByType(needed->Type) >= needed->Level) return true;
  }
  return false;
}

void LordTalents::SetTalentValues(const google::protobuf::RepeatedPtrField<pb::GeneralTalentMsg>& list) {
  // Lines not in the list keep their levels, so Take empties Talents first when a packet replaces
  // them.
  for (const pb::GeneralTalentMsg& talent : list) Talents[talent.talentgroupid()] = talent.talentlevel();
  Dispatcher::Send(MsgDef::MSG_GENERAL_TALENT_UPDATE, Talents);
  Dispatcher::Send(MsgDef::MSG_USERSKILL_UPDATE);
}

const std::vector<int>& LordTalents::Packets() {
  // Take reads these, except PUSH_PLAYER_SKILL, as a GeneralTalentList, so an opcode with another
  // message needs its own branch there.
  static const std::vector<int> opcodes = {ProtoDef::PUSH_PLAYER_SKILL, ProtoDef::GENERAL_TALENT_RESET,
                                           ProtoDef::GENERAL_TABLENT_EXCHANGE,
                                           ProtoDef::GENERAL_TALENT_ACTIVE};
  return opcodes;
}

void LordTalents::Take(const GameBase::Packet& packet) {
  const int opcode = packet.PacketCmdID;
  if (opcode == ProtoDef::PUSH_PLAYER_SKILL) return TakeSkill(packet.Read<pb::UserSkillMsg>());
  auto list = packet.Read<pb::GeneralTalentList>();
  CurTalentIndex = list.currentindex();
  // What was learnt is added; a change of pages brings all levels, and a reset leaves none.
  if (opcode != ProtoDef::GENERAL_TALENT_ACTIVE) Talents = {};
  if (opcode == ProtoDef::GENERAL_TALENT_RESET) list.clear_generaltalent();
  SetTalentValues(list.generaltalent());
}

void LordTalents::ActiveTalent(int groupID, int level) {
  pb::ItemSpecMsg request;
  // The message is a general one: itemid carries the line and itemcount the level.
  request.set_itemid(groupID);
  request.set_itemcount(level);
  NetworkService::GameClientSend(ProtoDef::GENERAL_TALENT_ACTIVE, request);
}

void LordTalents::ExchangeTalent(int indexID) {
  NetworkService::GameClientSend(ProtoDef::GENERAL_TABLENT_EXCHANGE, Plain::Int32(indexID));
}

void LordTalents::ResetTalent(int itemID, bool im) {
  pb::BuildingReqMsg request;
  request.set_itemid(itemID);
  request.set_isimmediately(im);
  Ask(&UserGeneral::instance(), ProtoDef::GENERAL_TALENT_RESET, request,
      [] { UIManager::Tell("talent_reset_tip_2"); });
}

// ---- skills

const ConfPlayerTalent::Item* LordTalents::TalentOf(const ConfPlayerSkill::Item& skill) {
  return ConfigLoader::Get<ConfPlayerTalent>().dict.First<&ConfPlayerTalent::Item::PlayerSkill>(skill.Id);
}

bool LordTalents::IsActive(const ConfPlayerSkill::Item& skill) const {
  auto* talent = TalentOf(skill);
  // A skill that no talent brings is never active.
  return talent && GetTalentLevelByType(talent->Type) >= talent->Level;
}

std::vector<const ConfPlayerSkill::Item*> LordTalents::MySkill() const {
  std::vector<const ConfPlayerSkill::Item*> usable;
  for (const ConfPlayerSkill::Item& skill : ConfigLoader::Get<ConfPlayerSkill>().dict) {
    if (IsActive(skill)) usable.push_back(&skill);
  }
  return usable;
}

void LordTalents::TakeSkill(const pb::UserSkillMsg& skill) {
  if (!ConfigLoader::Get<ConfPlayerSkill>().dict.contains(skill.skillid())) return;
  // Asked before the skill is stored, as afterwards it would always be found. The count sent for
  // tracking already includes the new one.
  const bool isNew = !mySkills.contains(skill.skillid());
  mySkills[skill.skillid()] = std::make_shared<pb::UserSkillMsg>(skill);
  if (isNew) {
    SDKManager::instance().SDKTrackGameEvent("custom_battle", "skill_activate", Concat(mySkills.size()));
  }
  Dispatcher::Send(MsgDef::MSG_USERSKILL_UPDATE);
}

void LordTalents::UseSkill(int skillID) {
  pb::BuildingReqMsg request;
  request.set_itemid(skillID);
  auto answered = [skillID](const pb::RewardMsg& rewards) {
    auto* skill = ConfigLoader::Row<ConfPlayerSkill>(skillID);
    if (!skill) return;
    // Skills without a duration say nothing here. A Time of 7200 is told as 120.
    if (skill->Time > 0) {
      UIManager::Tell("skill_works", Language::GetLang(skill->Name), skill->Time / 60);
    }
    if (skill->EffectBuff.contains(kHarvest)) {
      ShowHarvest(Rewards::GetRewardMsgToDictionary(rewards));
    }
    const bool isOnTheMap =
        std::ranges::any_of(kOnTheMap, [&](int key) { return skill->EffectBuff.contains(key); });
    if (isOnTheMap) Travel::ToOwnTile();
  };
  Ask(&UserGeneral::instance(), ProtoDef::USE_SKILL, request, answered);
}
