// What the king rules with: the kingdom's record, its offices, boxes and skills.
#include <algorithm>

#include "data/tables/Cells.h"
#include "data/tables/EventWarTables.h"
#include "net/ProtoDef.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Roles.h"
#include "standin/Rules.h"
#include "standin/rules/ItemRules.h"
#include "standin/throne/Throne.h"
#include "standin/world/Exiles.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"

namespace {

using Person = Throne::Person;

constexpr int kGift = 1681001, kPipe = 1681003, kExile = 1681004, kCall = 1681005;

// Times in the messages have 32 bits. `later` may be negative, for moments that have passed.
int32_t Moment(const Player& player, int64_t later = 0) {
  return static_cast<int32_t>(player.now + later);
}

// This and the two below hand out the kept messages themselves, so what is set through them
// changes the reign.
pb::KingdomInfoResp& Info(Player& player) {
  return player.Kept<pb::KingdomInfoResp>();
}
auto& Offices(Player& player) {
  return *player.Kept<pb::KingdomOfficialInfoResp>().mutable_officiallist();
}
auto& Boxes(Player& player) {
  return *player.Kept<pb::KingdomBoxInfoResp>().mutable_infolist();
}

pb::KingdomOfficial& Office(Player& player, int id) {
  for (pb::KingdomOfficial& office : Offices(player)) {
    if (office.id() == id) return office;
  }
  // Callers get a reference they needn't check, because an unknown id ends the request here.
  throw Refusal("no such office");
}

pb::KingdomOfficial* OfficeOf(Player& player, int64_t uid) {
  for (pb::KingdomOfficial& office : Offices(player)) {
    // An unset player would read as uid 0, so a vacant office is passed over before the uids are
    // compared.
    if (office.has_player() && office.player().uid() == uid) return &office;
  }
  return nullptr;
}

// Copies the player's own office from the list into his login state, where NeedKing, Ready and
// OfOffice read it; 0 means none. The client is told only when it has changed. Appoint and Dismiss
// can do without this call, since the king who makes them keeps his own office.
void TellOwnOffice(Player& player) {
  const pb::KingdomOfficial* office = OfficeOf(player, player.state.gameuid());
  pb::LoginKingActInfo& state = *player.state.mutable_loginkingactinfo();
  const int id = office ? office->id() : 0;
  if (state.owneroffical() == id) return;
  state.set_owneroffical(id);
  pb::Int32Resp told;
  told.set_param(id);
  player.Push(ProtoDef::PUSH_MY_OFFICIAL, told);
}

void NeedKing(Player& player) {
  // Comes first because it may have to crown somebody, and that sets the office which the next
  // line checks.
  Throne::Kingdom(player);
  if (player.state.loginkingactinfo().owneroffical() != Throne::kKing)
    throw Refusal("only the king can do it");
}

// Also the lords of cities far away on the map, whom no list has.
Person Find(Player& player, auto&& fits) {
  // Those known by name are tried first, and the map is walked grid by grid only when none of them
  // fits. The first match wins. No match ends the request, so callers always hold a real person.
  for (Person& person : Throne::Everybody(player)) {
    if (fits(person.profile)) return std::move(person);
  }
  for (int x = 0; x < WorldMapRules::kTiles; x += WorldMapRules::kGrid) {
    for (int y = 0; y < WorldMapRules::kTiles; y += WorldMapRules::kGrid) {
      for (const auto& point : WorldMapRules::Grid(player, player.state.serverid(), x, y)) {
        const bool isCity = point.pointtype() == pb::WorldPointMsg::PLAYER_CITY;
        // A lord found on the map comes without his alliance's flag, and his rank stays 0.
        if (isCity && fits(point.owner())) return {.profile = point.owner(), .flag = ""};
      }
    }
  }
  constexpr int16_t kNobody = 2103;  // has a text of its own
  throw Refusal("there is no such player", kNobody);
}
Person Find(Player& player, int64_t uid) {
  return Find(player, [uid](const pb::SimpleUserProfileResp& one) { return one.uid() == uid; });
}

pb::SimpleUserProfileResp Self(Player& player) {
  return Find(player, player.state.gameuid()).profile;
}

// The latest stands first.
template<class History, class Entry>
void Note(Player& player, Entry entry) {
  constexpr int kMost = 50;
  entry.set_time(Moment(player));
  auto& list = *player.Kept<History>().mutable_historylist();
  *list.Add() = std::move(entry);
  // Moves the new last entry to the front and the others back by one: b, a with c added becomes c,
  // b, a. As one entry comes with each call, removing one is enough to stay at 50.
  std::rotate(list.begin(), list.end() - 1, list.end());
  if (list.size() > kMost) list.RemoveLast();
}

void NoteBox(Player& player, int id, const pb::SimpleUserProfileResp& king,
             const pb::SimpleUserProfileResp& receiver) {
  pb::KingdomBoxHistory entry;
  entry.set_id(id);
  entry.set_kingname(king.name());
  entry.set_alliancetag(king.tag());
  entry.set_recipientname(receiver.name());
  entry.set_recipienttag(receiver.tag());
  Note<pb::KingdomBoxHistoryResp>(player, std::move(entry));
}

void NoteSkill(Player& player, int id, int office, const pb::SimpleUserProfileResp& user,
               const pb::SimpleUserProfileResp& target) {
  pb::KingdomSkillHistory entry;
  entry.set_id(id);
  entry.set_official(office);
  entry.set_name(user.name());
  entry.set_alliancetag(user.tag());
  entry.set_targetname(target.name());
  entry.set_targetalliancetag(target.tag());
  Note<pb::KingdomSkillHistoryResp>(player, std::move(entry));
}

// Another king has done all that when the player comes to see it.
void ReignAwhile(Player& player, const pb::SimpleUserProfileResp& king) {
  // Needs the offices and boxes that Crown has just laid out, and cleared histories, since it
  // writes into all of them.
  Info(player).set_notice("Trade in peace. Whoever robs a caravan answers to me.");
  Info(player).set_flag(5);
  std::vector<Person> friends = Throne::MembersOf(player, king.aid());
  auto leaveOut = [&](int64_t uid) {
    std::erase_if(friends, [uid](const Person& one) { return one.profile.uid() == uid; });
  };
  leaveOut(king.uid());
  // Runs on from the offices to the boxes, so no friend gets both. With five friends and the
  // player not among them, the first three get offices and the other two a box each.
  size_t next = 0;
  for (pb::KingdomOfficial& office : Offices(player)) {
    // The king's office is filled already and is left as it is; the offices end after three
    // friends, or sooner when there are fewer.
    if (office.has_player() || next >= 3 || next >= friends.size()) continue;
    *office.mutable_player() = friends[next++].profile;
    office.set_time(Moment(player, 600));
  }
  leaveOut(player.state.gameuid());  // he would know of a chest or an exile of his own
  for (pb::KingdomBoxInfo& box : Boxes(player)) {
    if (next >= friends.size()) break;
    const pb::SimpleUserProfileResp& receiver = friends[next++].profile;
    box.add_users(receiver.uid());
    // Here the receiver is just put on record; no reward is handed out for it.
    NoteBox(player, box.id(), king, receiver);
  }
  // The gift has no target, so an empty profile leaves the target's names in the history empty.
  NoteSkill(player, kGift, Throne::kKing, king, {});
  if (!friends.empty()) NoteSkill(player, kExile, Throne::kKing, king, friends.back().profile);
}

// ---- the record

// Another kingdom's isn't known further.
pb::KingdomInfoResp Abroad(const Player& player, int server) {
  const pb::SeverInfo known = Roles::Kingdom(player, server);
  pb::KingdomInfoResp info;
  pb::SimpleUserProfileResp& king = *info.mutable_kinginfo()->mutable_kinginfo();
  king = known.king();
  // Has to follow the copy of the profile, which would overwrite it.
  king.set_k(server);
  info.set_name(known.name());
  info.set_flag(known.flag());
  info.set_icon(1);
  info.set_notice("Strangers are welcome as long as they behave.");
  return info;
}

// A server of 0 or less stands for the player's own kingdom, as does its own number.
bool IsAbroad(const Player& player, int server) {
  return server > 0 && server != player.state.serverid();
}

pb::KingdomInfoResp TellInfo(Player& player, const pb::Int32Req& request) {
  if (IsAbroad(player, request.param())) return Abroad(player, request.param());
  // A copy, so the name filled in below is for this reply alone; the record's name stays empty
  // until a king chooses one.
  pb::KingdomInfoResp own = Throne::Kingdom(player);
  if (own.name().empty()) own.set_name(Roles::Kingdom(player, player.state.serverid()).name());
  return own;
}

pb::EmptyResp SetNotice(Player& player, const pb::StringPairMsg& request) {
  // Here and in the setters below, a player who isn't king is refused before anything changes.
  NeedKing(player);
  Info(player).set_notice(request.key());
  return {};
}
pb::EmptyResp SetName(Player& player, const pb::StringPairMsg& request) {
  NeedKing(player);
  Info(player).set_name(request.key());
  return {};
}
pb::EmptyResp SetFlag(Player& player, const pb::Int32Req& request) {
  NeedKing(player);
  Info(player).set_flag(request.param());
  return {};
}
pb::EmptyResp SetIcon(Player& player, const pb::Int32Req& request) {
  NeedKing(player);
  Info(player).set_icon(request.param());
  return {};
}

// ---- offices

pb::KingdomOfficialInfoResp TellOffices(Player& player, const pb::Int32Req& request) {
  // Makes sure that somebody reigns, which fills the kept offices returned below.
  Throne::Kingdom(player);
  if (!IsAbroad(player, request.param())) return player.Kept<pb::KingdomOfficialInfoResp>();
  pb::KingdomOfficialInfoResp offices;
  pb::KingdomOfficial& king = *offices.add_officiallist();
  // Of a foreign kingdom the king's office is the only one told.
  king.set_id(Throne::kKing);
  *king.mutable_player() = Abroad(player, request.param()).kinginfo().kinginfo();
  return offices;
}

pb::KingCityGetAllyInfoResp Candidates(Player& player, const pb::Int32Req&) {
  NeedKing(player);
  return Throne::ToChoose(player, Throne::Everybody(player));
}

// All that can refuse, the search for the person included, comes before the first change, so a
// refused request leaves the offices as they were.
pb::KingdomOfficial Appoint(Player& player, const pb::LongPairMsg& request) {
  NeedKing(player);
  pb::KingdomOfficial& office = Office(player, static_cast<int>(request.id()));
  if (office.id() == Throne::kKing || request.val() == player.state.gameuid()) throw Refusal("he stays king");
  // The office's time is the moment from which it can be given again, not the moment it was given.
  if (office.time() > player.now) throw Refusal("it has changed a moment ago");
  const Person person = Find(player, request.val());
  // Nobody holds two offices, so he leaves his former one. This has to come before the next line:
  // when he is named again for the office he has, both are the same entry, and clearing it
  // afterwards would leave it vacant.
  if (pb::KingdomOfficial* former = OfficeOf(player, request.val())) former->clear_player();
  *office.mutable_player() = person.profile;
  // With 3600 seconds, an office given at 10000 can't be given again before 13600.
  office.set_time(Moment(player, ParameterNumber("KingBattleOfficialTime", 3600)));
  return office;
}

pb::EmptyResp Dismiss(Player& player, const pb::Int32Req& request) {
  NeedKing(player);
  if (request.param() == Throne::kKing) throw Refusal("he stays king");
  // The time stays, so an office that was given a moment ago is vacant but can't be filled until
  // its wait is over.
  Office(player, request.param()).clear_player();
  return {};
}

// ---- boxes

pb::KingdomBoxInfoResp TellBoxes(Player& player, const pb::Int32Req& request) {
  // The kept boxes exist only once a king has been crowned.
  Throne::Kingdom(player);
  return IsAbroad(player, request.param()) ? pb::KingdomBoxInfoResp() : player.Kept<pb::KingdomBoxInfoResp>();
}

pb::KingCityGetAllyInfoResp Receivers(Player& player, const pb::EmptyReq&) {
  NeedKing(player);
  return Throne::ToChoose(player, Throne::Everybody(player));
}

pb::EmptyResp GiveBox(Player& player, const pb::LongPairMsg& request) {
  NeedKing(player);
  // Looks through all boxes, not just the one asked for: a person gets one box in a reign,
  // whatever its kind.
  for (const pb::KingdomBoxInfo& box : Boxes(player)) {
    if (std::ranges::count(box.users(), request.val()) > 0) throw Refusal("he has got one");
  }
  // A receiver who can't be found is refused before his uid gets into a box.
  const Person receiver = Find(player, request.val());
  for (pb::KingdomBoxInfo& box : Boxes(player)) {
    if (box.id() != request.id()) continue;
    auto* row = ServerTable<ConfEventKingBattleBundle>().dict.TryGetValue(box.id());
    // The table's number limits the receivers: with 3, the third is let in while two are listed,
    // and the fourth is refused.
    if (!row || box.users_size() >= row->Num) throw Refusal("none is left");
    box.add_users(request.val());
    NoteBox(player, box.id(), Self(player), receiver.profile);
    // Only the player has belongings to add to; for others the list and the history are all that
    // changes.
    if (request.val() == player.state.gameuid()) player.Give(RewardOf(row->Reward));
    return {};
  }
  throw Refusal("no such box");
}

pb::KingdomBoxHistoryResp BoxHistory(Player& player, const pb::Int32Req&) {
  Throne::Kingdom(player);
  return player.Kept<pb::KingdomBoxHistoryResp>();
}

// ---- skills

pb::KingdomSkill& Ready(Player& player, const ConfEventKingBattleSkill::Item& row) {
  const int office = player.state.loginkingactinfo().owneroffical();
  if (std::ranges::count(NumberList(row.Condition), office) == 0) throw Refusal("not with his office");
  if (Info(player).kingdomcoin() < row.Cost) throw Refusal("the treasury hasn't enough", Refusal::TooFew);
  for (pb::KingdomSkill& skill : *Info(player).mutable_skilllist()) {
    if (skill.id() != row.Id) continue;
    if (skill.time() > player.now) throw Refusal("it recovers");
    return skill;
  }
  throw Refusal("no such skill");
}

// Checks nothing, so Ready has to come first, or the treasury could fall below 0. The skill's time
// is when it can be used again, and OfSkills counts back from it. The coins are pushed after the
// cost is taken off, so the client sees what is left.
void Pay(Player& player, const ConfEventKingBattleSkill::Item& row, pb::KingdomSkill& skill) {
  skill.set_time(Moment(player, row.CoolDown));
  skill.set_todayused(1);
  Info(player).set_kingdomcoin(Info(player).kingdomcoin() - row.Cost);
  player.Push(ProtoDef::PUSH_KING_SKILL_INFO, skill);
  pb::Int64Resp coins;
  coins.set_param(Info(player).kingdomcoin());
  player.Push(ProtoDef::PUSH_KING_MONEY, coins);
}

void Exile(Player& player, const pb::SimpleUserProfileResp& lord, int seconds) {
  if (lord.uid() == player.state.gameuid()) throw Refusal("the king's own city");
  const auto city = WorldMapRules::At(player, player.state.serverid(), lord.x(), lord.y());
  // The profile tells where the city should be; the map has to show the same owner there, or
  // somebody else's city would be sent away.
  if (!city || city->owner().uid() != lord.uid()) throw Refusal("his city isn't there", Refusal::Gone);
  Exiles::Send(player, *city, seconds);
}

// What skills for the whole kingdom still give.
Amounts OfSkills(const Player& player) {
  Amounts buffs;
  for (const pb::KingdomSkill& skill : player.Kept<pb::KingdomInfoResp>().skilllist()) {
    auto* row = ServerTable<ConfEventKingBattleSkill>().dict.TryGetValue(skill.id());
    // The four named skills do their work once, in UseSkill or at their target, so they add no
    // lasting buffs here.
    const bool isForAll =
        row && row->Id != kGift && row->Id != kPipe && row->Id != kExile && row->Id != kCall;
    if (!isForAll || skill.time() == 0) continue;
    // Pay has stored the end of the recovery, so taking the cooldown off gives the moment of use.
    // Used at 10000 with a cooldown of 3600, the skill has 13600 as its time; if it works for 600
    // seconds, its buffs end at 10600. A time of 0 means it hasn't been used in this reign.
    const int64_t usedAt = int64_t{skill.time()} - row->CoolDown;
    if (player.now >= usedAt + row->Time) continue;
    for (auto [buff, value] : row->EffectBuff) buffs.emplace_back(buff, value);
  }
  return buffs;
}
Amounts OfOffice(const Player& player) {
  const int office = player.state.loginkingactinfo().owneroffical();
  auto* row = ServerTable<ConfEventKingBattleOfficial>().dict.TryGetValue(office);
  // A player without an office has 0 here, and an id without a row brings no buffs.
  return row ? ToAmounts(row->EffectBuff) : Amounts();
}
constexpr int kOffice = 24, kSkill = 25;
const Buffs::Source office{kOffice, OfOffice}, skills{kSkill, OfSkills};

pb::KingSkillUseResp UseSkill(Player& player, const pb::KingSkillUseReq& request) {
  Throne::Kingdom(player);
  auto* row = ServerTable<ConfEventKingBattleSkill>().dict.TryGetValue(request.skillid());
  if (!row) throw Refusal("no such skill");
  pb::SimpleUserProfileResp target;
  // One skill names its target by name and two by uid; for the others the target stays empty and
  // the reply carries zeros. The search comes before Ready and Pay, so a wrong target costs
  // nothing.
  if (row->Id == kCall) {
    target = Find(player, [&](const auto& one) { return one.name() == request.targetname(); }).profile;
  } else if (row->Id == kPipe || row->Id == kExile) {
    target = Find(player, request.targetuid()).profile;
  }
  pb::KingdomSkill& skill = Ready(player, *row);
  if (row->Id == kExile) Exile(player, target, row->Time);  // not everybody can be, and then nothing is paid
  Pay(player, *row, skill);
  // The amount of gold is the value of the first pair in the skill's effect.
  if (row->Id == kGift) player.Give(Player::Gold, row->EffectBuff.begin()->second);
  if (row->Id == kPipe) Marches::LeaveAlone(player, target.uid());
  NoteSkill(player, row->Id, player.state.loginkingactinfo().owneroffical(), Self(player), target);
  pb::KingSkillUseResp reply;
  reply.set_skillid(row->Id);
  reply.set_uid(target.uid());
  reply.set_x(target.x());
  reply.set_y(target.y());
  return reply;
}

pb::KingdomSkillHistoryResp SkillHistory(Player& player, const pb::Int32Req&) {
  Throne::Kingdom(player);
  return player.Kept<pb::KingdomSkillHistoryResp>();
}

pb::KingCityGetAllyInfoResp Search(Player& player, const pb::StringPairMsg& request) {
  std::vector<Person> people = Throne::Everybody(player);
  // Keeps the names that contain the text, with upper and lower case told apart; an empty text
  // keeps everybody. Lords whom only the map knows aren't searched.
  std::erase_if(
      people, [&](const Person& one) { return one.profile.name().find(request.key()) == std::string::npos; });
  return Throne::ToChoose(player, people);
}

const Requests requests{{ProtoDef::KING_BATTLE_GET_KINGDOM_INFO, TellInfo},
                        {ProtoDef::KING_BATTLE_SET_KINGDOM_NOTICE, SetNotice},
                        {ProtoDef::KING_BATTLE_SET_KINGDOM_NAME, SetName},
                        {ProtoDef::KING_BATTLE_SET_KINGDOM_FLAG, SetFlag},
                        {ProtoDef::KING_BATTLE_SET_KINGDOM_ICON, SetIcon},
                        {ProtoDef::KING_BATTLE_GET_OFFICIAL_INFO, TellOffices},
                        {ProtoDef::KING_BATTLE_GET_OFFICIAL_LIST, Candidates},
                        {ProtoDef::KING_BATTLE_APPOINT_OFFICIAL, Appoint},
                        {ProtoDef::KING_BATTLE_CANCEL_OFFICIAL, Dismiss},
                        {ProtoDef::KING_BATTLE_GET_BOX_INFO, TellBoxes},
                        {ProtoDef::KING_BATTLE_GET_SELECT_BOX_LIST, Receivers},
                        {ProtoDef::KING_BATTLE_ALLOCATION_BOX, GiveBox},
                        {ProtoDef::KING_BATTLE_BOX_HISTROY_LIST, BoxHistory},
                        {ProtoDef::KING_BATTLE_USE_SKILL, UseSkill},
                        {ProtoDef::KING_BATTLE_SKILL_HISTORY_LIST, SkillHistory},
                        {ProtoDef::KING_BATTLE_SEARCH, Search}};

}  // namespace

// When the player comes, somebody reigns already.
const pb::KingdomInfoResp& Throne::Kingdom(Player& player) {
  // The king's entry marks that a reign exists, and Crown sets it, so what follows runs once and
  // later calls return the kept record.
  if (Info(player).has_kinginfo()) return Info(player);
  const std::vector<Person> members = MembersOf(player, HolderOf(player, 0));
  // The holder of the throne may have no members, and then each request that needs the reign is
  // refused here.
  if (members.empty()) throw Refusal("there is no king");
  pb::KingCityStateInfoResp& page = player.Kept<pb::KingCityStateInfoResp>();
  auto reigned = [&](pb::KingInfo& king, const Person& person, int hours) {
    *king.mutable_kinginfo() = person.profile;
    king.set_allianceflag(person.flag);
    king.set_timestamp(Moment(player, -int64_t{hours} * 3600));
  };
  // Lists the former kings with the oldest first: the third member began 3 hours ago, the second 2
  // hours ago, and the leader, who reigns now, 1 hour ago. An alliance with fewer members has
  // fewer former kings.
  for (size_t former = 2; former > 0; --former) {
    if (former < members.size()) reigned(*page.add_kinglist(), members[former], static_cast<int>(former) + 1);
  }
  reigned(*page.mutable_currkinginfo(), members.front(), 1);
  Crown(player, page.currkinginfo());
  return Info(player);
}

void Throne::Crown(Player& player, const pb::KingInfo& king) {
  constexpr int kTreasure = 60000, kKingdomBox = 2;
  const pb::SimpleUserProfileResp& profile = king.kinginfo();
  // `king` must not refer into this record, which is emptied before the king is copied; Kingdom
  // passes the one on the throne's page.
  Info(player).Clear();
  *Info(player).mutable_kinginfo() = king;
  Info(player).set_icon(1);
  Info(player).set_kingdomcoin(kTreasure);
  for (const auto& row : ServerTable<ConfEventKingBattleSkill>().dict) {
    // Ready finds skills in this list alone, so each row needs its entry. The time starts at 0,
    // which makes all of them usable at once.
    Info(player).add_skilllist()->set_id(row.Id);
  }
  Offices(player).Clear();
  for (const auto& row : ServerTable<ConfEventKingBattleOfficial>().dict) {
    pb::KingdomOfficial& office = *Offices(player).Add();
    office.set_id(row.Id);
    // The other offices start vacant, with no wait before they can be given.
    if (row.Id == kKing) *office.mutable_player() = profile;
  }
  Boxes(player).Clear();
  for (const auto& row : ServerTable<ConfEventKingBattleBundle>().dict) {
    // The bundle table has rows of other types too; those don't become boxes of the kingdom.
    if (row.Type == kKingdomBox) Boxes(player).Add()->set_id(row.Id);
  }
  // Cleared before ReignAwhile, which writes the first entries of the new reign.
  player.Kept<pb::KingdomBoxHistoryResp>().Clear();
  player.Kept<pb::KingdomSkillHistoryResp>().Clear();
  if (profile.uid() != player.state.gameuid()) ReignAwhile(player, profile);
  // Comes last, as ReignAwhile may have given the player an office when he is in the king's
  // alliance.
  TellOwnOffice(player);
}
