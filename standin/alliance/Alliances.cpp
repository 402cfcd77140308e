/*
 * Makes up the alliances around the player and keeps the one he belongs to. The others are put
 * together at each call from a fixed table and the cities near him, with ranks by power, so
 * changes to such a copy don't last. His own lives in messages kept with the player: Enter copies
 * record and members there, and from then on lookups by its id read those. Own and Members refuse
 * without an alliance, so Enter sets the id before it uses them. Count then brings the totals and
 * the login's copy of his rank up to date.
 */
#include "standin/alliance/Alliances.h"

#include <algorithm>
#include <array>
#include <map>

#include "data/tables/AllianceTables.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Rules.h"
#include "standin/requests/Skins.h"
#include "standin/world/Exiles.h"
#include "standin/world/Lands.h"
#include "standin/world/Map.h"

namespace {

using Record = Alliances::Record;
using Member = Alliances::Member;

constexpr int kCapacity = 50;
constexpr int kDay = 86400;

// With people above 0 the members are made up by FarAway; with 0 they are the cities that
// Neighbours finds under the id, and Known counts on Lands for tag and name.
struct Habits {
  int id, condition, power, language, level;
  const char *flag, *message;
  int leaderAway = 0;  // days
  // Those that live far away.
  const char *tag = "", *name = "";
  int people = 0;
};
constexpr std::array<Habits, 10> kHabits{{
    {9001, 0, 0, 2, 4, "3|1|0|4", "Everybody is welcome. Help each other, and donate every day!"},
    {9002, 1, 0, 2, 3, "5|4|3|9", "Ask, and an officer will answer you.", 9},
    {9003, 0, 400000, 5, 6, "8|6|6|2", "Strong riders only."},
    {9004, 1, 0, 1, 2, "1|8|8|1", ""},
    {9011, 0, 0, 2, 7, "2|3|4|7", "We are full. Look again tomorrow.", 0, "IRN", "Iron Rails", kCapacity},
    {9012, 0, 0, 1, 5, "6|5|1|6", "欢迎新朋友！每天捐献，互相帮助。", 0, "SKY", "天空之城", 41},
    {9013, 1, 20000, 3, 4, "9|2|2|5", "Wir helfen uns.", 0, "BAR", "Bärenbande", 28},
    {9014, 0, 0, 4, 2, "0|7|7|0", "", 0, "LUN", "LuneArgentée", 12},
    {9015, 1, 0, 2, 3, "7|0|9|3", "Dust, dust, dust.", 0, "DDS", "DustDevils", 33},
    {9016, 0, 1500000, 6, 8, "4|9|5|8", "", 0, "KUR", "黒船", 47},
}};

// A static inside the function exists from its first use, so AllianceBeginning objects in other
// files can register while statics are still being set up, in whatever order.
std::vector<void (*)(Player&)>& Beginnings() {
  static std::vector<void (*)(Player&)> beginnings;
  return beginnings;
}

Member Lives(const Player& player, const pb::WorldPointMsg& city) {
  const pb::SimpleUserProfileResp& owner = city.owner();
  Member member;
  member.set_uid(owner.uid());
  member.set_nickname(owner.name());
  member.set_photo(owner.head());
  member.set_headskin(owner.headskin());
  member.set_power(owner.power());
  member.set_maincitylevel(owner.buildlevel());
  member.set_x(owner.x());
  member.set_y(owner.y());
  // Language and absence follow from the uid, so they need no storage. The uid 100 has language 5,
  // is offline since 100 % 3 is 1, and was last seen 600 + 791900 % 259200 = 14900 seconds ago.
  member.set_language(1 + static_cast<int>(owner.uid() % 8));
  member.set_online(owner.uid() % 3 == 0);
  if (!member.online()) {
    member.set_lastoutline(static_cast<int>(player.now - 600 - owner.uid() * 7919 % (3 * kDay)));
  }
  return member;
}

// By alliance, 0 for those who are in none: the nearest first.
const std::map<int, std::vector<Member>>& Neighbours(Player& player) {
  // Scanned once for each kingdom and kept while the program runs, so people stay as they were at
  // that scan. An empty result leads to a new scan at the next call.
  static std::map<int, std::map<int, std::vector<Member>>> kingdoms;
  auto& people = kingdoms[player.state.serverid()];
  if (!people.empty()) return people;
  constexpr int kFar = 14;
  constexpr size_t kMost = 30;
  for (int ring = 0; ring <= kFar; ++ring) {
    for (int x = -ring; x <= ring; ++x) {
      // Only the border of the square is visited, as the inside belongs to smaller rings: in ring
      // 2 the columns -2 and 2 take each y from -2 to 2, those between only -2 and 2. Ring 0 falls
      // under the first case, so the step is never 0.
      for (int y = -ring; y <= ring; y += std::abs(x) == ring ? 1 : 2 * ring) {
        const int tileX = player.state.x() + x * WorldMapRules::kGrid;
        const int tileY = player.state.y() + y * WorldMapRules::kGrid;
        for (const auto& point : WorldMapRules::Grid(player, player.state.serverid(), tileX, tileY)) {
          if (point.pointtype() != pb::WorldPointMsg::PLAYER_CITY) continue;
          if (point.owner().uid() == player.state.gameuid()) continue;
          auto& members = people[point.allianceid()];
          // Rings grow outwards, so the cap keeps the nearest.
          if (members.size() < kMost) members.push_back(Lives(player, point));
        }
      }
    }
  }
  return people;
}

// They are like those who live near, and have names like theirs.
std::vector<Member> FarAway(Player& player, const Habits& alliance) {
  std::vector<Member> models, members;
  for (const auto& [id, people] : Neighbours(player))
    models.insert(models.end(), people.begin(), people.end());
  // The index below is taken modulo the number of models, which must not be 0.
  if (models.empty()) return members;
  for (int i = 0; i < alliance.people; ++i) {
    // Alliance 9012 with 100 models takes number 84, then 97, then 10: 63084 + i * 13, modulo 100.
    Member member = models[static_cast<size_t>(alliance.id * 7 + i * 13) % models.size()];
    member.set_uid(int64_t{alliance.id} * 1000 + i);
    member.set_nickname(member.nickname() + (i % 2 == 0 ? "II" : "III"));
    member.set_x(-1);  // nobody can visit them
    member.set_y(0);
    members.push_back(std::move(member));
  }
  return members;
}

void FindExiles(Player& player, auto& members) {
  if (Exiles::All(player).empty()) return;
  for (Member& member : members) {
    const pb::WorldPointMsg* city = Exiles::Find(player, member.uid());
    if (!city) continue;
    member.set_x(city->point().x());
    member.set_y(city->point().y());
  }
}

// The strongest lead.
void GiveRanks(std::vector<Member>& members) {
  // Stable, so members of equal power keep their order. The list itself is sorted, and MembersOf
  // counts on finding the leader in front.
  std::ranges::stable_sort(members, std::greater(), &Member::power);
  constexpr std::array<int, 5> kPosts{Alliances::Leader, Alliances::R51, Alliances::R52, Alliances::R53,
                                      Alliances::R4};
  for (size_t place = 0; place < members.size(); ++place) {
    int rank = Alliances::R1;
    // Places 0 to 4 take the posts, 5 and 6 are R4, 7 to 12 R3, 13 to 19 R2, the rest R1. Twelve
    // members make a leader, one each of R51 to R53, three R4 and five R3.
    if (place < kPosts.size()) {
      rank = kPosts[place];
    } else if (place < 7) {
      rank = Alliances::R4;
    } else if (place < 13) {
      rank = Alliances::R3;
    } else if (place < 20) {
      rank = Alliances::R2;
    }
    members[place].set_rank(rank);
  }
}

void Sum(Record& alliance, const auto& members) {
  int64_t power = 0;
  for (const Member& member : members) {
    power += member.power();
    // Without a leader among the members, the record keeps the leader it had, so ranks have to be
    // given first.
    if (member.rank() != Alliances::Leader) continue;
    alliance.set_leaderuid(member.uid());
    alliance.set_leadername(member.nickname());
  }
  alliance.set_members(static_cast<int>(members.size()));
  alliance.set_membersize(kCapacity);
  alliance.set_power(power);
}

template<class Logs, class Entry>
void Add(Player& player, Entry entry) {
  constexpr int kMost = 100;
  entry.set_time(static_cast<int32_t>(player.now));
  auto& logs = *player.Kept<Logs>().mutable_logs();
  if (logs.size() == kMost) logs.DeleteSubrange(0, 1);
  *logs.Add() = std::move(entry);
}

}  // namespace

AllianceBeginning::AllianceBeginning(void (*begin)(Player&)) {
  Beginnings().push_back(begin);
}

void AllianceBeginning::Run(Player& player) {
  // They run as they registered; between source files that order isn't fixed, so no beginning may
  // count on another.
  for (auto* begin : Beginnings()) begin(player);
}

std::vector<Member> Alliances::MembersOf(Player& player, int id) {
  // For his own alliance the kept list counts, not the table, so that changes show.
  if (id > 0 && id == OwnId(player)) return {Members(player).begin(), Members(player).end()};
  auto habits = std::ranges::find(kHabits, id, &Habits::id);
  // Key 0 holds the people without an alliance, hence the test for id > 0 below. An unknown id
  // ends with an empty list.
  auto people = Neighbours(player).find(id);
  std::vector<Member> members;
  if (habits != kHabits.end() && habits->people > 0) {
    members = FarAway(player, *habits);
  } else if (id > 0 && people != Neighbours(player).end()) {
    members = people->second;
  }
  FindExiles(player, members);
  GiveRanks(members);
  // The leader is in front only after GiveRanks. Nine days away, as in 9002, is past the week that
  // IsLeaderGone asks for.
  if (habits != kHabits.end() && habits->leaderAway > 0 && !members.empty()) {
    members.front().set_online(false);
    members.front().set_lastoutline(static_cast<int>(player.now - habits->leaderAway * kDay));
  }
  return members;
}

std::vector<Member> Alliances::Strangers(Player& player) {
  auto people = Neighbours(player).find(0);
  std::vector<Member> strangers;
  if (people != Neighbours(player).end()) strangers = people->second;
  FindExiles(player, strangers);
  return strangers;
}

std::optional<Record> Alliances::Known(int id) {
  auto known = std::ranges::find(Lands::Alliances(), id, &Lands::Alliance::id);
  auto habits = std::ranges::find(kHabits, id, &Habits::id);
  if (habits == kHabits.end()) return std::nullopt;
  const bool isNear = known != Lands::Alliances().end();
  Record alliance;
  alliance.set_allianceid(id);
  alliance.set_tag(isNear ? known->tag : habits->tag);
  alliance.set_name(isNear ? known->name : habits->name);
  alliance.set_condition(habits->condition);
  alliance.set_powerlimit(habits->power);
  alliance.set_language(habits->language);
  alliance.set_level(habits->level);
  alliance.set_flag(habits->flag);
  alliance.set_message(habits->message);
  alliance.set_exp(500);
  alliance.set_honnor(60000);
  return alliance;
}

std::optional<Record> Alliances::Find(Player& player, int id) {
  if (id > 0 && id == OwnId(player)) {
    Sum(Own(player), Members(player));  // the leader may have another name by now
    return Own(player);
  }
  std::optional<Record> alliance = Known(id);
  if (alliance) Sum(*alliance, MembersOf(player, id));
  return alliance;
}

std::vector<Record> Alliances::All(Player& player) {
  std::vector<Record> all;
  // Find has a value here, as Known has a record for each id of the table. If he joined one of
  // these, Find gives his kept record, and the test below doesn't add it again.
  for (const Habits& known : kHabits) all.push_back(*Find(player, known.id));
  if (std::ranges::find(all, OwnId(player), &Record::allianceid) == all.end() && OwnId(player) > 0) {
    all.push_back(Own(player));
  }
  return all;
}

Member Alliances::Self(const Player& player) {
  // No rank is set: Members merges this over his entry, and the rank there has to survive.
  Member self;
  self.set_uid(player.state.gameuid());
  self.set_nickname(player.state.general().name());
  self.set_photo(player.state.general().photo());
  self.set_headskin(Skins::Worn(player, Skins::Frame));
  self.set_power(player.state.power());
  self.set_maincitylevel(player.BuildingLevel(1));
  self.set_x(player.state.x());
  self.set_y(player.state.y());
  self.set_online(true);
  return self;
}

pb::SimpleUserProfileResp Alliances::ProfileOf(const Player& player, const Member& member,
                                               const Record& alliance) {
  pb::SimpleUserProfileResp profile;
  profile.set_uid(member.uid());
  profile.set_name(member.nickname());
  profile.set_head(member.photo());
  profile.set_headskin(member.headskin());
  profile.set_power(member.power());
  profile.set_level(member.maincitylevel());
  profile.set_buildlevel(member.maincitylevel());
  profile.set_x(member.x());
  profile.set_y(member.y());
  profile.set_k(player.state.serverid());
  profile.set_aid(alliance.allianceid());
  profile.set_tag(alliance.tag());
  profile.set_alliancename(alliance.name());
  return profile;
}

int Alliances::OwnId(Player& player) {
  // The login message decides: 0 means no alliance, whatever is left in the other kept messages.
  return player.Kept<pb::LoginPushMsg>().allianceinfo().allianceid();
}

Record& Alliances::Own(Player& player) {
  if (OwnId(player) < 1) throw Refusal("the player has no alliance");
  return player.Kept<Record>();
}

Alliances::People& Alliances::Members(Player& player) {
  // Called for its refusal, since Leave doesn't clear the kept list and former members may still
  // be in it.
  Own(player);
  People& members = *player.Kept<pb::InviteMemberListResp>().mutable_members();
  for (Member& member : members) {
    if (member.uid() != player.state.gameuid()) continue;
    // MergeFrom can pass over a field at its default value, so the old frame would stay after he
    // takes it off.
    member.clear_headskin();
    member.MergeFrom(Self(player));  // he may have another name, portrait or frame by now
  }
  FindExiles(player, members);
  return members;
}

std::vector<Member> Alliances::Others(Player& player) {
  // Copies, so changes to them don't reach the alliance.
  std::vector<Member> others(Members(player).begin(), Members(player).end());
  std::erase_if(others, [&](const Member& member) { return member.uid() == player.state.gameuid(); });
  return others;
}

Member& Alliances::Find(Player& player, int64_t uid) {
  for (Member& member : Members(player)) {
    if (member.uid() == uid) return member;
  }
  throw Refusal("he is no member");
}

int Alliances::RankOf(Player& player) {
  return player.Kept<pb::LoginPushMsg>().allianceinfo().rank();
}

void Alliances::NeedManager(Player& player) {
  // Ranks compare as numbers: R4 = 40 lets in 51 to 53 and the leader's 60, and keeps out R3 = 30.
  if (RankOf(player) < R4) throw Refusal("his rank doesn't allow it");
}

bool Alliances::IsLeaderGone(Player& player) {
  constexpr int kWeek = 7 * kDay;
  return std::ranges::any_of(Members(player), [&](const Member& member) {
    // A week is 604800 seconds: nine days, 777600, are enough, exactly seven aren't.
    return member.rank() == Leader && !member.online() && player.now - member.lastoutline() > kWeek;
  });
}

// Brings the alliance's record, and what the login tells of it, up to its members.
void Alliances::Count(Player& player) {
  Record& own = player.Kept<Record>();
  Sum(own, Members(player));
  pb::LoginPushAllianceMsg& told = *player.Kept<pb::LoginPushMsg>().mutable_allianceinfo();
  told.set_name(own.name());
  told.set_tag(own.tag());
  told.set_level(own.level());
  told.set_rank(Find(player, player.state.gameuid()).rank());
}

void Alliances::TellMembers(Player& player) {
  // The figures come first, so the pushes speak of the new state.
  Count(player);
  player.Push(ProtoDef::PUSH_ALLIANCE_MEMBERSIZE_CHANGE, pb::EmptyResp());
  pb::Int32Resp count;
  count.set_param(Members(player).size());
  player.Push(ProtoDef::PUSH_ALLIANCE_PANEL2_DATA_CHANGE, count);
}

void Alliances::Enter(Player& player, const Record& alliance, int rank) {
  // Has to come before the new id is set: after that, MembersOf would return the kept list, which
  // is still the former alliance's.
  std::vector<Member> others = MembersOf(player, alliance.allianceid());
  std::erase_if(others, [&](const Member& member) { return member.uid() == player.state.gameuid(); });
  player.Kept<pb::LoginPushMsg>().mutable_allianceinfo()->set_allianceid(alliance.allianceid());
  player.Kept<Record>() = alliance;
  People& members = Members(player);
  members.Assign(others.begin(), others.end());
  for (Member& member : members) {
    if (member.rank() == rank && rank > R4) member.set_rank(R4);  // whose post he takes
  }
  // He may have led it himself until now.
  const bool isLed = rank == Leader || std::ranges::count(members, +Leader, &Member::rank) > 0;
  if (!isLed && !members.empty()) members.begin()->set_rank(Leader);
  // The former logs and applications go before Note writes the first entry of the new one.
  player.Kept<pb::GetAllianceMemberLogResp>().Clear();
  player.Kept<pb::GetAllianceEventLogResp>().Clear();
  player.Kept<pb::GetAllianceBattleLogResp>().Clear();
  player.Kept<pb::ApplyMemberListResp>().Clear();
  *members.Add() = Self(player);
  // Self brings no rank, and Count copies this one into the login.
  members.rbegin()->set_rank(rank);
  Count(player);
  constexpr int kJoined = 1, kFounded = 5;
  Note(player, others.empty() ? kFounded : kJoined, player.state.general().name());
  AllianceBeginning::Run(player);
}

void Alliances::Leave(Player& player) {
  // From here on OwnId is 0 and Own refuses. Members and logs stay behind until Enter replaces
  // them.
  player.Kept<pb::LoginPushMsg>().clear_allianceinfo();
  player.Kept<Record>().Clear();
}

bool Alliances::Invite(Player& player, int id) {
  const std::optional<Record> alliance = Find(player, id);
  if (!alliance || OwnId(player) > 0) return false;
  pb::AllianceCreateResp& invitation = player.Kept<pb::AllianceCreateResp>();
  *invitation.mutable_info() = *alliance;
  player.Push(ProtoDef::PUSH_ALLIANCE_BE_INVITED, invitation);
  return true;
}

void Alliances::Add(Player& player, Member member) {
  if (Members(player).size() >= kCapacity) throw Refusal("the alliance is full", 2011);
  member.set_rank(R1);
  constexpr int kJoined = 1;
  Note(player, kJoined, member.nickname());
  *Members(player).Add() = std::move(member);
  TellMembers(player);
}

void Alliances::Remove(Player& player, int64_t uid) {
  // An unknown uid changes nothing and pushes nothing. The player himself goes through Leave:
  // Count, called by TellMembers, would no longer find him and refuse.
  People& members = Members(player);
  auto gone = std::ranges::find(members, uid, [](const Member& member) { return member.uid(); });
  if (gone == members.end()) return;
  members.erase(gone);
  TellMembers(player);
}

void Alliances::SetRank(Player& player, int64_t uid, int rank) {
  // Refuses an unknown uid. Nobody else's rank moves, so whoever held a post before needs a call
  // of his own.
  Find(player, uid).set_rank(rank);
  if (uid == player.state.gameuid()) {
    pb::Int32Resp told;
    told.set_param(rank);
    player.Push(ProtoDef::PUSH_ALLIANCE_MY_RANK_CHANGE, told);
  }
  TellMembers(player);
}

void Alliances::GiveExp(Player& player, int64_t exp) {
  Record& own = Own(player);
  const auto& levels = ServerTable<ConfAllianceLevel>().dict;
  own.set_exp(own.exp() + exp);
  const int before = own.level();
  // Each level is paid for out of exp, and the rest counts towards the next. If levels 4, 5 and 6
  // cost 1000, 1500 and 2000, then 500 + 3000 at level 4 pays twice and ends at level 6 with 1000.
  for (auto* row = levels.TryGetValue(own.level()); row && own.exp() >= row->Exp;
       row = levels.TryGetValue(own.level())) {
    // At the top level exp isn't spent and goes on growing.
    if (!levels.TryGetValue(own.level() + 1)) break;
    own.set_exp(own.exp() - row->Exp);
    own.set_level(own.level() + 1);
  }
  if (own.level() != before) {
    pb::ItemLongSpecMsg level;
    level.set_itemid(own.level());
    player.Push(ProtoDef::PUSH_ALLIANCE_EXP_CHANGE, level);
  }
  TellMembers(player);
}

void Alliances::Note(Player& player, int type, const std::string& who, const std::string& to, int oldRank,
                     int newRank) {
  // The ::Add below is the template in this file, which also sets the time; plain Add would mean
  // Alliances::Add.
  pb::AllianceMemberLog entry;
  entry.set_type(type);
  entry.set_whoname(who);
  entry.set_toname(to);
  entry.set_oldrank(oldRank);
  entry.set_newrank(newRank);
  ::Add<pb::GetAllianceMemberLogResp>(player, std::move(entry));
}

void Alliances::Note(Player& player, pb::AllianceEventLog event) {
  ::Add<pb::GetAllianceEventLogResp>(player, std::move(event));
}

void Alliances::Note(Player& player, pb::AllianceBattleLog battle) {
  ::Add<pb::GetAllianceBattleLogResp>(player, std::move(battle));
}

bool Pace::IsDue(Player& player) {
  // With 20 seconds it is due at 1000 and 1020 but not at 1010, and last turns away a second call
  // within the same second. A multiple at which nobody asks is not made up for.
  if (Alliances::OwnId(player) < 1 || player.now % seconds != 0 || player.now == last) return false;
  last = player.now;
  return true;
}
