// The reign's half of the manager: what the king has said, given and done.
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "net/Ask.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/Rewards.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "world/Travel.h"

// ---- what is known

int Kingdom::GetOfficialByUser(int64_t uid) const {
  // A vacant office has to be skipped by has_player(), because player() of an office without one
  // is a default message whose uid reads 0.
  for (const auto& [id, office] : KingdomOfficialInfo) {
    if (office.has_player() && office.player().uid() == uid) return id;
  }
  return 0;
}

// The answer covers all boxes at once: with box 1 given to player 7 and box 2 to player 9, both 7
// and 9 give true. Before the lists have come it is false for everybody.
bool Kingdom::IsUserGetBox(int64_t uid) const {
  return std::ranges::any_of(KingdomBoxInfo,
                             [uid](const auto& box) { return std::ranges::count(box.second, uid) > 0; });
}

// The pointer leads into KingdomInfo, so don't keep it across a reply that replaces the record.
const pb::KingdomSkill* Kingdom::Skill(int id) const {
  if (!KingdomInfo) return nullptr;
  auto found = std::ranges::find(KingdomInfo->skilllist(), id, &pb::KingdomSkill::id);
  return found == KingdomInfo->skilllist().end() ? nullptr : &*found;
}

// For writing: makes the record if there is none. A server of 0 or less means the player's own
// kingdom, so 0 and its real number share one entry. The number is looked up at each call.
Kingdom& KingBattleManager::Known(int server) {
  auto& kingdom = kingdoms[server > 0 ? server : PlayerInfo::Kingdom()];
  // operator[] leaves a null pointer for a new server. It is filled at once, since KingdomOf
  // dereferences whatever entry it finds.
  if (!kingdom) kingdom = std::make_unique<Kingdom>();
  return *kingdom;
}

// For reading: never adds an entry. For a kingdom not known yet all callers share one empty
// record, so they need to test only KingdomInfo or the maps, not the reference.
const Kingdom& KingBattleManager::KingdomOf(int server) const {
  static const Kingdom unknown;
  auto found = kingdoms.find(server > 0 ? server : PlayerInfo::Kingdom());
  return found == kingdoms.end() ? unknown : *found->second;
}

// Each flag and the list are emptied as they are read, before the requests go out, so a second
// call asks nothing twice unless they have been filled again.
void KingBattleManager::AskAgain() {
  if (std::exchange(hadPage, false)) GetBasePageInfo();
  if (std::exchange(hadRanking, false)) GetRankInfo();
  // Here no caller waits for the replies, so each one is announced by an event on which open
  // panels refresh. The lambda keeps only a view of the event's name, whose text must outlive the
  // request.
  auto tell = [this](std::string_view event) { return Done(this, [event] { Dispatcher::Send(event); }); };
  for (int server : std::exchange(forgotten, {})) {
    GetKingdomInfoRequest(tell(MsgDef::MSG_KING_BATTLE_KINGDOM_UPDATE), server);
    GetOfficialInfoRequest(tell(MsgDef::MSG_KING_BATTLE_OFFICIAL_UPDATE), server);
    SendGetBoxInfo(tell(MsgDef::MSG_KING_BATTLE_BOX_UPDATE), server);
  }
}

// The row's Type decides, not the id itself. An id without a row is no king.
bool KingBattleManager::IsOfficialIdKing(int id) {
  auto* office = ConfigLoader::Row<ConfEventKingBattleOfficial>(id);
  return office && office->Type == KING;
}

// Rests on the office that OnMyOffice stores, not on KingdomOfficialInfo, so it works before the
// offices have been asked for.
bool KingBattleManager::IsMeKing() {
  return IsOfficialIdKing(UserGeneral::instance().MyKingOffical);
}

std::string KingBattleManager::GetKindomFlagIcon(int id) {
  constexpr int kNoFlag = 32;
  auto* flag = ConfigLoader::Row<ConfServerFlag>(id > 0 ? id : kNoFlag);
  return flag ? std::string(flag->Icon) : "";
}

std::string KingBattleManager::GetKingdomName(const std::string& name) {
  return name.empty() ? Language::GetLang("general_panel_7") : name;
}

// ---- the kingdom's record

void KingBattleManager::GetKingdomInfoRequest(Done action, int server) {
  // The record is stored before action runs, because callers open panels there that read it
  // through KingdomOf. The reply replaces the whole record, skills and coins included.
  Ask(this, ProtoDef::KING_BATTLE_GET_KINGDOM_INFO, Plain::Int32(server),
      [this, server, action](const auto& info) {
        Known(server).KingdomInfo = info;
        action();
      });
}

// What the player has set is known once the server agrees, since its reply is empty.
template<class Request, class Reply>
void KingBattleManager::SetKingdom(Op<Request, Reply> opcode, const Request& request, const char* told,
                                   Done action, std::function<void(pb::KingdomInfoResp&)> change) {
  Ask(this, opcode, request, [this, told, action, change = std::move(change)] {
    // Without a record there is nothing to change, but the caller and the listeners are still
    // told. The change comes first so that they read the new value.
    if (auto& info = Known(0).KingdomInfo) change(*info);
    action();
    Dispatcher::Send(MsgDef::MSG_KING_BATTLE_KINGDOM_UPDATE);
    UIManager::Tell(told);
  });
}

// This setter and the next three differ only in opcode, text and field. Each lambda holds its own
// copy of the value, since the reply comes after the caller's reference may be gone.
void KingBattleManager::SetKingdomNoticeRequest(const std::string& notice, Done action) {
  SetKingdom(ProtoDef::KING_BATTLE_SET_KINGDOM_NOTICE, Plain::Texts(notice), "king_hall_panel_29", action,
             [notice](pb::KingdomInfoResp& info) { info.set_notice(notice); });
}

void KingBattleManager::SetKingdomNameRequest(const std::string& name, Done action) {
  SetKingdom(ProtoDef::KING_BATTLE_SET_KINGDOM_NAME, Plain::Texts(name), "king_hall_panel_30", action,
             [name](pb::KingdomInfoResp& info) { info.set_name(name); });
}

void KingBattleManager::SetKingdomFlagRequest(int id, Done action) {
  SetKingdom(ProtoDef::KING_BATTLE_SET_KINGDOM_FLAG, Plain::Int32(id), "king_hall_panel_31", action,
             [id](pb::KingdomInfoResp& info) { info.set_flag(id); });
}

void KingBattleManager::SetKingdomIconRequest(int id, Done action) {
  SetKingdom(ProtoDef::KING_BATTLE_SET_KINGDOM_ICON, Plain::Int32(id), "king_hall_panel_32", action,
             [id](pb::KingdomInfoResp& info) { info.set_icon(id); });
}

// ---- offices

void KingBattleManager::GetOfficialInfoRequest(Done action, int server) {
  // Offices are written one by one over those known, so an office that the reply leaves out keeps
  // its earlier entry.
  Ask(this, ProtoDef::KING_BATTLE_GET_OFFICIAL_INFO, Plain::Int32(server),
      [this, server, action](const auto& offices) {
        Kingdom& kingdom = Known(server);
        for (const pb::KingdomOfficial& office : offices.officiallist()) {
          kingdom.KingdomOfficialInfo[office.id()] = office;
        }
        action();
      });
}

// The reply goes straight to the caller and nothing of it is kept.
void KingBattleManager::GetOfficialListRequest(int type, People action) {
  Ask(this, ProtoDef::KING_BATTLE_GET_OFFICIAL_LIST, Plain::Int32(type), action);
}

void KingBattleManager::AppointOfficialRequest(int id, int64_t uid, Done action) {
  Ask(this, ProtoDef::KING_BATTLE_APPOINT_OFFICIAL, Plain::Pair(id, uid), [this, action](const auto& office) {
    Kingdom& kingdom = Known(0);
    // Nobody has two offices.
    if (int former = kingdom.GetOfficialByUser(office.player().uid())) {
      kingdom.KingdomOfficialInfo[former].clear_player();
    }
    // Must follow the clearing above. When player 7 moves from office 3 to 5, 3 is vacated and
    // then 5 is filled. Were 5 written first for a player without an office, the search would find
    // 5 and clear it again.
    kingdom.KingdomOfficialInfo[office.id()] = office;
    Dispatcher::Send(MsgDef::MSG_KING_BATTLE_OFFICIAL_UPDATE);
    UIManager::Tell("king_hall_panel_27");
    action();
  });
}

void KingBattleManager::CancelOfficialRequest(int id, Done action) {
  Ask(this, ProtoDef::KING_BATTLE_CANCEL_OFFICIAL, Plain::Int32(id), [this, id, action] {
    // The entry stays and loses only its player, which is how a vacant office is stored.
    if (auto* office = Known(0).KingdomOfficialInfo.TryGetValue(id)) office->clear_player();
    Dispatcher::Send(MsgDef::MSG_KING_BATTLE_OFFICIAL_UPDATE);
    action();
    UIManager::Tell("king_hall_panel_37");
  });
}

// ---- boxes

void KingBattleManager::SendGetBoxInfo(Done action, int server) {
  Ask(this, ProtoDef::KING_BATTLE_GET_BOX_INFO, Plain::Int32(server),
      [this, server, action](const auto& boxes) {
        Kingdom& kingdom = Known(server);
        for (const pb::KingdomBoxInfo& box : boxes.infolist()) {
          // The list is replaced, not extended, so asking again doesn't count a player twice.
          kingdom.KingdomBoxInfo[box.id()] = {box.users().begin(), box.users().end()};
        }
        action();
      });
}

void KingBattleManager::SendGetSelectBoxList(People action) {
  Ask(this, ProtoDef::KING_BATTLE_GET_SELECT_BOX_LIST, pb::EmptyReq(), action);
}

void KingBattleManager::SendAllocationBox(int id, int64_t uid, Done action) {
  Ask(this, ProtoDef::KING_BATTLE_ALLOCATION_BOX, Plain::Pair(id, uid), [this, id, uid, action] {
    // operator[] starts an empty list if nothing is known of this box yet.
    std::vector<int64_t>& players = Known(0).KingdomBoxInfo[id];
    // The uid may be there already if the box lists were asked for meanwhile. A duplicate would
    // matter, since the allocation panel takes the list's size from the number of chests.
    if (std::ranges::count(players, uid) == 0) players.push_back(uid);
    Dispatcher::Send(MsgDef::MSG_KING_BATTLE_BOX_UPDATE);
    UIManager::Tell("king_battle_allocation_box_panel_4");
    action();
  });
}

void KingBattleManager::SendGetAllocationBoxHistoryList(Granted<pb::KingdomBoxHistoryResp> action,
                                                        int server) {
  Ask(this, ProtoDef::KING_BATTLE_BOX_HISTROY_LIST, Plain::Int32(server), action);
}

// ---- skills

void KingBattleManager::SendUseSkill(int id, int64_t uid, const std::string& name, Done action) {
  pb::KingSkillUseReq request;
  request.set_skillid(id);
  request.set_targetuid(uid);
  request.set_targetname(name);
  Ask(this, ProtoDef::KING_BATTLE_USE_SKILL, request, [this, action](const auto& used) {
    action();
    UIManager::Tell("king_battle_use_skill_panel_14");
    // The reply to a used skill isn't stored, so the whole record is fetched again for the
    // player's own kingdom.
    GetKingdomInfoRequest({}, 0);
    if (used.skillid() == GIFT) {
      // This message is built only to show the reward. Its amount comes from the skill's config
      // row, not from the reply.
      pb::RewardMsg gold;
      pb::ItemSpecMsg& item = *gold.add_itemlist();
      item.set_itemid(RewardIds::GOLD);
      item.set_itemcount(SkillValue(GIFT));
      Rewards::ShowRewardMsg(gold);
    } else if (used.skillid() == CALL_PLAYER) {
      // The screens are closed before the journey to the tile that the reply names.
      UIManager::instance().ClearUI();
      Travel::ToTile(used.x(), used.y());
    }
  });
}

void KingBattleManager::SendGetSkillHistoryList(Granted<pb::KingdomSkillHistoryResp> action, int server) {
  Ask(this, ProtoDef::KING_BATTLE_SKILL_HISTORY_LIST, Plain::Int32(server), action);
}

void KingBattleManager::SearchRequest(const std::string& name, People action) {
  Ask(this, ProtoDef::KING_BATTLE_SEARCH, Plain::Texts(name), action);
}

// Only the first entry of EffectBuff counts. The test for an empty one must come before begin() is
// read; a missing row or an empty list gives 0.
int64_t KingBattleManager::SkillValue(int id) {
  auto* skill = ConfigLoader::Row<ConfEventKingBattleSkill>(id);
  return skill && !skill->EffectBuff.empty() ? skill->EffectBuff.begin()->second : 0;
}

// Ids run in tens from kFirst: 1682011 and 1682021 give 1, 1682012 gives 2, 1682013 to 1682020
// give 3. A smaller id would leave a negative remainder, which also passes place < 2, so it is
// ruled out first and gives 3. The result ends a sprite's name, "mission_panel1" to
// "mission_panel3".
int KingBattleManager::GetBoxRank(int id) {
  constexpr int kFirst = 1682011, kKinds = 10;
  const int place = (id - kFirst) % kKinds;
  return id >= kFirst && place < 2 ? place + 1 : 3;
}

std::string KingBattleManager::GetSkillDes(int id) {
  auto* skill = ConfigLoader::Row<ConfEventKingBattleSkill>(id);
  if (!skill) return "";
  constexpr int kHour = 3600, kDay = 86400;
  const std::string text = Language::GetLang(skill->Desc);
  // Whole division drops the rest: 1500 and 1550 both give 15%.
  const std::string percent = Concat(SkillValue(id) / 100, '%');
  // Counts the skills from GIFT as 1, so the cases below hold only while the ids follow GIFT
  // without a gap. Each case must pass the values that its text has places for.
  const int kind = id - GIFT + 1;
  if (kind == 1) {
    return Text::Format(text, NumberUtils::GetNumberFormatComma(skill->Cost),
                        NumberUtils::GetNumberFormatComma(SkillValue(id)));
  }
  // Time is in seconds: 7200 shows as 2 hours here, and 172800 as 2 days for kinds 8 to 13.
  if (kind == 2 || kind == 6 || kind == 7) return Text::Format(text, percent, skill->Time / kHour);
  if (kind == 4) return Text::Format(text, skill->Time / kHour);
  if (kind >= 8 && kind <= 13) return Text::Format(text, percent, skill->Time / kDay);
  // Kinds 3 and 5, and those outside 1 to 13, show their text as it stands.
  return text;
}

// ---- pushes

void KingBattleManager::OnSkillPush(const Message& message) {
  // Pushes concern the player's own kingdom. A skill is overwritten in place where its id is
  // listed and isn't added otherwise; the event carries it to listeners either way.
  const auto skill = GameBase::Packet::Read<pb::KingdomSkill>(message);
  if (auto& info = Known(0).KingdomInfo) {
    for (pb::KingdomSkill& known : *info->mutable_skilllist()) {
      if (known.id() == skill.id()) known = skill;
    }
  }
  MsgDef::MSG_KING_UPDATE_SKILL.Send(skill);
}

void KingBattleManager::OnMoneyPush(const Message& message) {
  const auto coins = GameBase::Packet::Read<pb::Int64Resp>(message);
  // Only the coins change in the record; without one, the amount reaches just the listeners of the
  // event.
  if (auto& info = Known(0).KingdomInfo) info->set_kingdomcoin(coins.param());
  MsgDef::MSG_KING_PUSH_MONEY.Send(coins);
}

// This is the value that IsMeKing reads.
void KingBattleManager::OnMyOffice(const Message& message) {
  UserGeneral::instance().MyKingOffical = GameBase::Packet::Read<pb::Int32Resp>(message).param();
}
