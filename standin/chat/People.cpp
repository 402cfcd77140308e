/*
 * Lets the neighbours act as living people in the chat. While the player is online, Live goes
 * through a table of habits at most once a second, and each habit whose interval divides the
 * present second acts. What they do goes out at once through Talk::Tell or Player::Push, or waits
 * in Talk::SayLater. Apart from that, Remember fills empty channels with older lines, Answer and
 * AnswerAlliance queue replies, and Invite prepares letters from alliances. Speakers and phrases
 * are chosen from the time, not by a random generator.
 */
#include "standin/chat/People.h"

#include <algorithm>

#include "net/Messages.h"
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/chat/Fights.h"
#include "standin/chat/Phrases.h"
#include "standin/chat/Talk.h"
#include "standin/world/Lookout.h"

namespace {

constexpr int kMinute = 60;

// Somebody else each time, and the same for every start.
size_t Choice(int64_t number, size_t of) {
  // The unsigned product wraps around, and the shift keeps its upper 24 bits, so that numbers next
  // to each other land far apart. The remainder needs an \"of\" above 0.
  return static_cast<size_t>(static_cast<uint64_t>(number) * 0x9E3779B97F4A7C15u >> 40) % of;
}

// The reference points into the given list, which must not be empty and must live as long as the
// speaker is used.
const Talk::Person& Speaker(const std::vector<Talk::Neighbour>& people, int64_t number) {
  return people[Choice(number, people.size())].person;
}

std::vector<Talk::Neighbour> Members(Player& player) {
  std::vector<Talk::Neighbour> members = Talk::Neighbours(player);
  const int own = Alliances::OwnId(player);
  // Without an alliance everybody is erased, so callers see an empty list and stay silent.
  std::erase_if(members, [&](auto& one) { return own < 1 || one.alliance != own; });
  return members;
}

pb::ChatInfo Say(Player& player, const Talk::Person& speaker, Talk::Channel channel,
                 Phrases::Occasion occasion, int64_t number) {
  return Talk::By(player, speaker, channel,
                  std::string(Phrases::Say(
                      occasion, number, Phrases::LanguageOf(speaker.uid(), player.state.profile().lang()))));
}

void Chatter(Player& player, Talk::Channel channel, const std::vector<Talk::Neighbour>& people) {
  if (people.empty()) return;
  // The phrase number grows by 10 every 70 seconds in the alliance. With its seven phrases that is
  // a step of 3 (place 2 at second 700, place 5 at 770), so all of them get their turn.
  Talk::Tell(player, channel,
             Say(player, Speaker(people, player.now), channel,
                 channel == Talk::World ? Phrases::World : Phrases::Alliance, player.now / 7));
}

// ---- rallies: a member calls the others when one begins

void CallToRallies(Player& player) {
  constexpr int kNew = 20;
  for (const pb::WorldMarchResp& march : Lookout::All(player)) {
    // The habit comes every 10 seconds, so a rally is seen twice at most: one begun at 1005 is new
    // at 1010 and 1020, but no longer at 1030.
    const bool isNew = march.marchstate() == pb::WorldMarchResp::RALLY_ASSEMBLED && march.teamid() == 0 &&
                       player.now - march.rallystarttime() < kNew;
    if (!isNew || march.owneruid() == player.state.gameuid() ||
        march.allianceid() != Alliances::OwnId(player))
      continue;
    const auto leader = Talk::Find(player, march.owneruid());
    if (!leader) continue;
    // The march itself, as JSON, is the text of the line.
    pb::ChatInfo line = Talk::By(player, leader->person, Talk::Alliance, Messages::ToJson(march));
    line.set_touid(-1);
    const auto& said = Talk::Of(player, Talk::Alliance);
    // The second look at the same rally yields the same text while the march is unchanged, and is
    // dropped here.
    if (std::ranges::count(said, line.message(), &pb::ChatInfo::message) == 0)
      Talk::Tell(player, Talk::Alliance, line);
  }
}

void ShareFight(Player& player) {
  // The number grows by 4 from one habit to the next, which moves the attacker four cities on.
  // Within one minute it stays the same fight.
  if (const auto line = Fights::Shared(player, player.now / kMinute)) Talk::Tell(player, Talk::World, *line);
}

// ---- friends

void AskForFriendship(Player& player) {
  for (const Talk::Neighbour& neighbour : Talk::Neighbours(player)) {
    const int64_t uid = neighbour.person.uid();
    // Anybody who already has a relation is passed over, blocked people and open requests
    // included.
    if (!neighbour.person.online() || Talk::RelationTo(player, uid) != Talk::Nobody) continue;
    // Noted before the push, so the next round finds this neighbour taken and goes on to another.
    Talk::SetRelation(player, uid, Talk::AskedPlayer);
    pb::AddFriendsResp push;
    push.set_uid(uid);
    push.set_name(neighbour.person.nickname());
    push.set_ico(std::to_string(neighbour.person.photo()));
    player.Push(ProtoDef::PUSH_ADD_FRIEND, push);
    // One request a call is enough, so the loop ends here; the greeting follows five seconds
    // later.
    return Talk::SayLater(player, Talk::Private,
                          Say(player, neighbour.person, Talk::Private, Phrases::Greeting, 0), 5);
  }
}

void AcceptFriendships(Player& player) {
  // A copy on purpose: SetRelation erases from and adds to the kept list, which would upset a loop
  // over it.
  const auto contacts = player.Kept<pb::ChatLoginResq>().players();
  for (const pb::ChatPlayerInfo& contact : contacts) {
    if (contact.type() != Talk::AskedByPlayer) continue;
    Talk::SetRelation(player, contact.id(), Talk::Friend);
    pb::AddFriendsResp push;
    push.set_uid(contact.id());
    push.set_name(contact.name());
    push.set_ico(contact.ico(0));
    player.Push(ProtoDef::PUSH_ACCEPT_FRIEND, push);
  }
}

// ---- notices of the server to everybody

void Announce(Player& player, const Talk::Person& person) {
  constexpr int kText = 0, kItem = 1;
  constexpr const char* kHat = "1131014";
  pb::SendMessage2ScreenResp push;
  push.add_chatinfos()->set_time(static_cast<int>(player.now));
  push.set_languagekey("common.broadcast.equipment");
  auto add = [&](int type, const std::string& value) {
    pb::AllianceNotifyParams& parameter = *push.add_alliancenotifyparams();
    parameter.set_type(type);
    parameter.add_params(value);
  };
  add(kText, person.nickname());
  add(kItem, kHat);
  player.Push(ProtoDef::PUSH_BROADCAST_MESSAGE, push);
}

// What people do now and then while the player is there.
struct Habit {
  int seconds;
  void (*act)(Player& player);
};
// Habits due in the same second act from top to bottom. At second 1400, for example, the first
// four are due together, and friendships are accepted before anybody talks.
constexpr Habit kHabits[] = {
    {8, AcceptFriendships},
    {10,
     [](Player& player) {
       if (Alliances::OwnId(player) > 0) CallToRallies(player);
     }},
    {25, [](Player& player) { Chatter(player, Talk::World, Talk::Neighbours(player)); }},
    {70, [](Player& player) { Chatter(player, Talk::Alliance, Members(player)); }},
    {4 * kMinute, ShareFight},
    {5 * kMinute, [](Player& player) { Announce(player, Speaker(Talk::Neighbours(player), player.now)); }},
    {7 * kMinute,
     [](Player& player) {
       const auto& contacts = player.Kept<pb::ChatLoginResq>().players();
       constexpr int kWaiting = 2;  // for his answer, at most
       // Requests the player leaves open stay AskedPlayer, so after two of them nobody else asks.
       if (std::ranges::count(contacts, Talk::AskedPlayer, &pb::ChatPlayerInfo::type) < kWaiting)
         AskForFriendship(player);
     }},
};

void Live(Player& player) {
  static int64_t last = 0;
  // The exchange stores the present second and returns the one before, so further calls within a
  // second do nothing. It is not reached while the player is offline.
  if (!Talk::IsOnline(player) || std::exchange(last, player.now) == player.now) return;
  for (const Habit& habit : kHabits) {
    // Only exact multiples count: if no call falls into that second, the habit waits for its next
    // multiple.
    if (player.now % habit.seconds == 0) habit.act(player);
  }
}
const Due live{Live};

// ---- for testers

std::string ChatterNow(Player& player, std::istringstream& words) {
  int count = 1;
  words >> count;
  const auto people = Talk::Neighbours(player);
  // A missing or unreadable count ends up as 1, and a huge one as 500.
  for (int i = 0; i < std::clamp(count, 1, 500); ++i) {
    Talk::Tell(player, Talk::World,
               Say(player, Speaker(people, player.now + i), Talk::World, Phrases::World, i));
  }
  return "they talk";
}
std::string Boast(Player& player, std::istringstream&) {
  ShareFight(player);
  return "somebody shares a report";
}
std::string Befriend(Player& player, std::istringstream&) {
  AskForFriendship(player);
  return "somebody asks";
}
std::string Shout(Player& player, std::istringstream&) {
  Announce(player, Speaker(Talk::Neighbours(player), player.now));
  return "everybody hears it";
}
const Command chatter{"chatter", "chatter COUNT: people write so many lines to the kingdom", ChatterNow};
const Command boast{"boast", "boast: somebody shares the report of a fight", Boast};
const Command befriend{"befriend", "befriend: somebody wants to be the player's friend", Befriend};
const Command shout{"shout", "shout: a notice runs over the screen", Shout};

}  // namespace

void People::Remember(Player& player) {
  constexpr int kWorldLines = 90, kAllianceLines = 50, kApart = 7 * kMinute;
  auto fill = [&](Talk::Channel channel, Phrases::Occasion occasion, int count,
                  const std::vector<Talk::Neighbour>& people) {
    // Channels with lines are left alone, so calling this again adds nothing.
    if (!Talk::Of(player, channel).empty() || people.empty()) return;
    // From the oldest to the newest, because Keep appends and numbers the lines as they come.
    for (int ago = count; ago > 0; --ago) {
      pb::ChatInfo line = Say(player, Speaker(people, player.now - ago), channel, occasion, ago);
      // 90 lines, seven minutes apart, reach back ten and a half hours.
      line.set_time(static_cast<int>(player.now) - ago * kApart);
      // Keep leaves a time that is set as it is and pushes nothing. Tell would replace it with the
      // present and send every old line as news.
      Talk::Keep(player, channel, std::move(line));
    }
  };
  fill(Talk::World, Phrases::World, kWorldLines, Talk::Neighbours(player));
  fill(Talk::Alliance, Phrases::Alliance, kAllianceLines, Members(player));
}

void People::Answer(Player& player, int64_t uid) {
  const auto other = Talk::Find(player, uid);
  if (!other) return;
  // Between 3 and 6 seconds, and the same for one person each time: a uid of 1000007 leaves 3, so
  // he takes 6.
  const int wait = 3 + static_cast<int>(uid % 4);
  Talk::SayLater(player, Talk::Private,
                 Say(player, other->person, Talk::Private, Phrases::Answer, player.now), wait);
}

void People::AnswerAlliance(Player& player) {
  const auto members = Members(player);
  // Nobody answers a player without an alliance, since Members is empty then.
  if (members.empty()) return;
  Talk::SayLater(player, Talk::Alliance,
                 Say(player, Speaker(members, player.now), Talk::Alliance, Phrases::Answer, player.now), 6);
}

void People::Invite(Player& player) {
  auto& invitations = *player.Kept<pb::InvatePlayerAllianceResp>().mutable_sendmessage2playerallianceresp();
  // Letters are written once, and only for somebody without an alliance.
  if (!invitations.empty() || Alliances::OwnId(player) > 0) return;
  for (int id : {9001, 9002}) {
    const auto alliance = Alliances::Find(player, id);
    if (!alliance) continue;
    const auto leader = Talk::Find(player, alliance->leaderuid());
    if (!leader) continue;
    // Added only after alliance and leader are both found, so no half-filled letter stays in the
    // list.
    auto& invitation = *invitations.Add();
    pb::ChatInfo& line = *invitation.mutable_chatinfo();
    line = Talk::By(player, leader->person, Talk::Private, "");
    line.clear_fromuid();
    line.clear_type();
    // The letter doesn't pass through Keep, so it takes the alliance's id as its number and leaves
    // the count of chat lines untouched.
    line.set_msgid(id);
    line.set_time(static_cast<int>(player.now));
    pb::ChatAllianceInfo& card = *invitation.mutable_allianceinfo();
    card.set_allianceid(id);
    card.set_flag(alliance->flag());
    card.set_tag(alliance->tag());
    card.set_name(alliance->name());
    card.set_leaderuid(alliance->leaderuid());
    card.set_leadername(alliance->leadername());
    card.set_members(alliance->members());
    card.set_memberscount(alliance->membersize());
    card.set_power(alliance->power());
  }
}
