// What has happened in the player's alliance. It has a past when he comes to it.
#include "data/tables/AllianceTables.h"
#include "net/ProtoDef.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"

namespace {

constexpr int kHour = 3600;

// One body serves all three logs: the message type chooses which kept log is returned.
template<class Logs>
Logs Kept(Player& player, const pb::EmptyReq&) {
  Alliances::Own(player);
  return player.Kept<Logs>();
}

// So many hours ago.
template<class Logs>
auto& Past(Player& player, int type, int hours) {
  auto& entry = *player.Kept<Logs>().add_logs();
  entry.set_type(type);
  // The second term scatters the entries within the hour before: for 30 hours it is 29310 % 3600 =
  // 510 seconds, so the entry is 30 hours, 8 minutes and 30 seconds old.
  entry.set_time(static_cast<int32_t>(player.now - hours * kHour - hours * 977 % kHour));
  return entry;
}

// Needs at least two names, which Remember makes sure of. The first one plays the founder who
// promotes, demotes and expels.
void RememberMembers(Player& player, const std::vector<std::string>& names) {
  // The values are written into the entries as their type, so the order of the names here matters.
  enum { Joined = 1, Left, NewRank, Expelled, Founded };
  using Logs = pb::GetAllianceMemberLogResp;
  const auto count = static_cast<int>(names.size());
  Past<Logs>(player, Founded, 24 * 40).set_whoname(names[0]);
  for (int i = 1; i < count; ++i) {
    // Spreads the arrivals over the 40 days since the founding, later names more recently. With 4
    // names they joined 725, 485 and 245 hours ago.
    Past<Logs>(player, Joined, 24 * 40 * (count - i) / count + 5).set_whoname(names[static_cast<size_t>(i)]);
  }
  auto& promotion = Past<Logs>(player, NewRank, 30);
  promotion.set_whoname(names[0]);
  promotion.set_toname(names[1]);
  promotion.set_oldrank(Alliances::R4);
  promotion.set_newrank(Alliances::R51);
  auto& demotion = Past<Logs>(player, NewRank, 52);
  demotion.set_whoname(names[0]);
  demotion.set_toname(names.back());
  demotion.set_oldrank(Alliances::R2);
  demotion.set_newrank(Alliances::R1);
  Past<Logs>(player, Left, 70).set_whoname("Drifter");
  auto& expulsion = Past<Logs>(player, Expelled, 95);
  expulsion.set_whoname(names[0]);
  expulsion.set_toname("LazyBones");
}

void RememberEvents(Player& player, const std::vector<std::string>& names) {
  enum { Research = 1, Researched, Restocked, Placed, Built, Bought };
  using Logs = pb::GetAllianceEventLogResp;
  // The first row of each table serves as the example, so neither table may be empty.
  const int science = ServerTable<ConfAllianceResearch>().dict.begin()->Id;
  const int fort = ServerTable<ConfAllianceBuilding>().dict.begin()->Id;
  constexpr int kGoods = 1540001;
  auto& research = Past<Logs>(player, Research, 9);
  research.set_whoname(names[0]);
  research.set_scienceid(science);
  // An hour after the research began, as the completed building below comes a day after it was
  // placed.
  Past<Logs>(player, Researched, 8).set_scienceid(science);
  auto& stock = Past<Logs>(player, Restocked, 20);
  stock.set_whoname(names[1]);
  stock.set_shopitemid(kGoods);
  // Later than the restocking of the same goods, which was 20 hours ago.
  auto& purchase = Past<Logs>(player, Bought, 6);
  purchase.set_whoname(names.back());
  purchase.set_shopitemid(kGoods);
  purchase.set_shopnum(3);
  auto& building = Past<Logs>(player, Placed, 24 * 30);
  building.set_whoname(names[0]);
  building.set_buildeid(fort);
  // The place is reckoned from where the player's city stands at this moment, and is kept as a
  // fixed point.
  building.set_buildex(player.state.x() + 12);
  building.set_buildey(player.state.y() + 8);
  Past<Logs>(player, Built, 24 * 29).set_buildeid(fort);
}

void RememberBattles(Player& player, const std::vector<std::string>& names) {
  using Logs = pb::GetAllianceBattleLogResp;
  // Ten battles, 7 hours apart: the newest is 3 hours old and the oldest 3 + 9 * 7 = 66, each plus
  // the scatter that Past adds.
  constexpr int kTypes = 4, kCount = 10, kApart = 7;
  const std::vector<Alliances::Member> strangers = Alliances::Strangers(player);
  const int fort = ServerTable<ConfAllianceBuilding>().dict.begin()->Id;
  std::string enemy;
  // There is no break, so the last alliance in the list other than the player's becomes the enemy.
  // If there is no other, the tag stays empty.
  for (const Alliances::Record& other : Alliances::All(player)) {
    if (other.allianceid() != Alliances::OwnId(player)) enemy = other.tag();
  }
  // The check for strangers also protects the remainder below from a division by zero.
  for (int i = 0; i < kCount && !strangers.empty(); ++i) {
    // The types go round 1, 2, 3, 4. In 1 and 2 a member attacks a stranger, in 3 and 4 it is the
    // other way round, and the even ones concern a building.
    const int type = 1 + i % kTypes;
    const bool isAttack = type <= 2;
    const auto place = static_cast<size_t>(i);
    // The remainder starts again from the front when there are fewer strangers or names than
    // battles.
    const Alliances::Member& stranger = strangers[place % strangers.size()];
    const std::string& friendly = names[place % names.size()];
    pb::AllianceBattleLog& battle = Past<Logs>(player, type, 3 + i * kApart);
    battle.set_whoname(isAttack ? friendly : stranger.nickname());
    battle.set_toname(isAttack ? stranger.nickname() : friendly);
    // Battles 0, 1, 3, 5, 6 and 9 get the tag; the rest are fought against somebody without an
    // alliance.
    if (type == 2 || i % 3 == 0) battle.set_toalliancetag(enemy);
    if (type % 2 == 0) battle.set_buildeid(fort);
    battle.set_buildex(stranger.x());
    battle.set_buildey(stranger.y());
    battle.set_frombuildx(stranger.x());
    battle.set_frombuildy(stranger.y());
  }
}

// The player himself is left out, so he doesn't appear in events from before he came.
void Remember(Player& player) {
  std::vector<std::string> names;
  for (const Alliances::Member& member : Alliances::Members(player)) {
    if (member.uid() != player.state.gameuid()) names.push_back(member.nickname());
  }
  // The entries use names[0] and names[1], so with fewer than two there is no past to tell.
  if (names.size() < 2) return;  // he has founded it
  RememberMembers(player, names);
  RememberEvents(player, names);
  RememberBattles(player, names);
}

const AllianceBeginning past{Remember};
const Requests requests{
    {ProtoDef::ALLIANCE_OBTAIN_MEMBER_LOG_LIST, Kept<pb::GetAllianceMemberLogResp>},
    {ProtoDef::ALLIANCE_OBTAIN_EVENT_LOG_LIST, Kept<pb::GetAllianceEventLogResp>},
    {ProtoDef::ALLIANCE_OBTAIN_BATTLE_LOG_LIST, Kept<pb::GetAllianceBattleLogResp>},
};

}  // namespace

// Uses the same type numbers as RememberBattles: 1 for an attack by the player, 3 in NoteDefence
// for one against him. Outside an alliance nothing is noted.
void Alliances::NoteRaid(Player& player, const pb::WorldPointMsg& city) {
  if (OwnId(player) < 1) return;
  constexpr int kAttack = 1;
  pb::AllianceBattleLog battle;
  battle.set_type(kAttack);
  battle.set_whoname(player.state.general().name());
  battle.set_toname(city.owner().name());
  battle.set_toalliancetag(city.owner().tag());
  battle.set_buildex(city.point().x());
  battle.set_buildey(city.point().y());
  Note(player, std::move(battle));
}

// The attacker is named first here too, so the two names change sides compared with NoteRaid. The
// tag still belongs to the other party, and the coordinates go into the fields for where the
// attack came from.
void Alliances::NoteDefence(Player& player, const pb::WorldMarchResp& enemy) {
  if (OwnId(player) < 1) return;
  constexpr int kAttacked = 3;
  pb::AllianceBattleLog battle;
  battle.set_type(kAttacked);
  battle.set_whoname(enemy.ownername());
  battle.set_toname(player.state.general().name());
  battle.set_toalliancetag(enemy.owner().tag());
  battle.set_frombuildx(enemy.owner().x());
  battle.set_frombuildy(enemy.owner().y());
  Note(player, std::move(battle));
}
