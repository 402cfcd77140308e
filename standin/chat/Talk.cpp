/*
 * Keeps what is said around the player and brings new lines to the client. By builds a line from
 * its speaker, Tell numbers and stores it through Keep and then pushes it, and SayLater puts it
 * into a queue that SayDue empties into Tell when the time has come. Neighbours gathers everybody
 * who can speak, and Find looks people up there. Contacts hold the relation of each person to the
 * player, and Tell asks them first, so that blocked people stay unheard.
 */
#include "standin/chat/Talk.h"

#include <algorithm>

#include "data/tables/PlayerTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/chat/Phrases.h"

namespace {

using Said = pb::ChatLoginResq;             // all lines, and the player's contacts
using Session = pb::ChatLoginReq;           // the number of the last line, and whether he is there
using ToCome = pb::SendMessage2PlayerResp;  // lines that are going to be said, with their time

auto& Contacts(Player& player) {
  return *player.Kept<Said>().mutable_players();
}

int BorderOf(const Talk::Person& speaker) {
  auto* skin = ServerTable<ConfPlayerSkin>().dict.TryGetValue(speaker.headskin());
  // A headskin that isn't in the table counts as no border.
  return skin ? skin->SkinType : 0;
}

// ---- what comes by itself

bool HoldsBack(Player& player, const pb::ChatInfo& line) {
  return Talk::RelationTo(player, line.fromuid()) == Talk::Blocked;
}

void SayDue(Player& player) {
  auto& waiting = *player.Kept<ToCome>().mutable_chatinfo();
  Talk::Lines due;
  // Backwards, so that deleting a line doesn't shift those still to be looked at.
  for (int i = waiting.size() - 1; i >= 0; --i) {
    if (waiting[i].time() > player.now) continue;
    *due.Add() = std::move(waiting[i]);
    waiting.DeleteSubrange(i, 1);
  }
  // The first loop has turned the order round, and this one turns it back. If A and C of A, B, C
  // are due, they were collected as C, A and are said as A, C, while B waits on.
  for (int i = due.size() - 1; i >= 0; --i) {
    // SayLater has put the channel into the type. It is read before the line is moved away.
    const auto channel = static_cast<Talk::Channel>(due[i].type());
    Talk::Tell(player, channel, std::move(due[i]));
  }
}

// IsOnline goes by this uid, so people keep quiet until it is set again.
const Greeting goesAway{[](Player& player) { player.Kept<Session>().clear_uid(); }};
const Due talk{SayDue};

}  // namespace

Talk::Lines& Talk::Of(Player& player, Channel channel) {
  Said& said = player.Kept<Said>();
  return channel == World      ? *said.mutable_worldchatinfos()
         : channel == Alliance ? *said.mutable_alliancechatinfos()
                               : *said.mutable_playerschatinfos();
}

pb::ChatInfo& Talk::Keep(Player& player, Channel channel, pb::ChatInfo line) {
  constexpr int kMost = 500;
  Session& session = player.Kept<Session>();
  // One count runs through all channels, so numbers within a single channel may have gaps.
  session.set_topmsgid(session.topmsgid() + 1);
  line.set_msgid(session.topmsgid());
  if (line.time() == 0) line.set_time(static_cast<int>(player.now));
  Lines& lines = Of(player, channel);
  // The oldest line makes room before the new one is added, so a channel never grows beyond 500
  // this way.
  if (lines.size() >= kMost) lines.DeleteSubrange(0, 1);
  return *lines.Add() = std::move(line);
}

void Talk::Tell(Player& player, Channel channel, pb::ChatInfo line) {
  // Before Keep, so a line held back is neither stored nor given a number.
  if (HoldsBack(player, line)) return;
  // A line from the queue still carries the time it was due; without one, Keep puts in the
  // present.
  line.clear_time();
  const pb::ChatInfo& kept = Keep(player, channel, std::move(line));
  if (channel == World) {
    pb::SendMessage2WorldResp push;
    *push.add_chatinfos() = kept;
    player.Push(ProtoDef::PUSH_WORLD_MESSAGE, push);
  } else if (channel == Alliance) {
    pb::SendMessage2AllianceResp push;
    *push.add_chatinfos() = kept;
    player.Push(ProtoDef::PUSH_ALLIANCE_MESSAGE, push);
  } else {
    pb::SendMessage2PlayerResp push;
    *push.add_chatinfo() = kept;
    player.Push(ProtoDef::PUSH_PERSONAL_MESSAGE, push);
  }
}

pb::ChatInfo Talk::By(Player& player, const Person& speaker, Channel channel, std::string text) {
  const auto neighbour = Find(player, speaker.uid());
  // Of the uids that 3 divides, the remainder by 9 is 0, 3 or 6, so the level is 1, 4 or 7: uid 12
  // gets 4. All others get -1.
  const int vip = speaker.uid() % 3 == 0 ? static_cast<int>(speaker.uid() % 9) + 1 : -1;
  pb::ChatInfo line;
  line.set_type(channel);
  line.set_fromuid(speaker.uid());
  line.set_fromname(speaker.nickname());
  line.set_fromico(std::to_string(speaker.photo()));
  line.set_fromserverid(player.state.serverid());
  line.set_toserverid(player.state.serverid());
  if (neighbour) {
    line.set_fromallianceid(neighbour->alliance);
    // In the alliance's own channel the tag is left out.
    if (channel != Alliance) line.set_fromalliancetag(neighbour->tag);
  }
  if (channel == Private) line.set_touid(player.state.gameuid());
  line.set_message(std::move(text));
  // The parts are told apart by their place alone, so the fixed zeros and the empty part must
  // stay: for instance en&4&50000&0&0&0&&12, with the castle level last and at least 1.
  line.set_source(std::string(Phrases::LanguageOf(speaker.uid(), player.state.profile().lang())) + '&' +
                  std::to_string(vip) + '&' + std::to_string(speaker.power()) + '&' +
                  std::to_string(BorderOf(speaker)) + "&0&0&&" +
                  std::to_string(std::max(speaker.maincitylevel(), 1)));
  return line;
}

std::vector<Talk::Neighbour> Talk::Neighbours(Player& player) {
  constexpr int kNear[] = {9001, 9002, 9003, 9004};
  std::vector<Neighbour> all;
  const int own = Alliances::OwnId(player);
  if (own > 0) {
    for (const Person& member : Alliances::Others(player))
      all.push_back({member, own, Alliances::Own(player).tag()});
  }
  for (int id : kNear) {
    // The player's alliance has been added above; a second time would list its people twice.
    const auto alliance = id == own ? std::nullopt : Alliances::Known(id);
    if (!alliance) continue;
    for (const Person& member : Alliances::MembersOf(player, id))
      all.push_back({member, id, alliance->tag()});
  }
  // Strangers keep the defaults, alliance 0 and no tag.
  for (const Person& stranger : Alliances::Strangers(player)) all.push_back({stranger});
  return all;
}

std::optional<Talk::Neighbour> Talk::Find(Player& player, int64_t uid) {
  // The whole list is built anew for each search, so a loop over many uids had better call
  // Neighbours once.
  for (Neighbour& neighbour : Neighbours(player)) {
    if (neighbour.person.uid() == uid) return std::move(neighbour);
  }
  return {};
}

Talk::Relation Talk::RelationTo(Player& player, int64_t uid) {
  auto& contacts = Contacts(player);
  auto known = std::ranges::find(contacts, uid, &pb::ChatPlayerInfo::id);
  return known == contacts.end() ? Nobody : static_cast<Relation>(known->type());
}

void Talk::SetRelation(Player& player, int64_t uid, Relation relation) {
  auto& contacts = Contacts(player);
  // The old entry goes first, so there is at most one for each uid. For Nobody, or for somebody
  // who isn't near, it stays removed.
  contacts.erase(std::remove_if(contacts.begin(), contacts.end(), [&](auto& one) { return one.id() == uid; }),
                 contacts.end());
  const auto neighbour = relation == Nobody ? std::nullopt : Find(player, uid);
  if (neighbour) *contacts.Add() = Describe(player, *neighbour, relation);
}

pb::ChatPlayerInfo Talk::Describe(Player& player, const Neighbour& neighbour, Relation relation) {
  pb::ChatPlayerInfo info;
  info.set_id(neighbour.person.uid());
  info.set_type(relation);
  info.add_ico(std::to_string(neighbour.person.photo()));
  info.set_name(neighbour.person.nickname());
  info.set_serverid(player.state.serverid());
  info.set_alliancetag(neighbour.tag);
  // As it is at this moment; the entry doesn't follow later changes.
  info.set_isonline(neighbour.person.online());
  return info;
}

void Talk::SayLater(Player& player, Channel channel, pb::ChatInfo line, int seconds) {
  line.set_type(channel);
  line.set_time(static_cast<int>(player.now) + seconds);
  *player.Kept<ToCome>().add_chatinfo() = std::move(line);
}

bool Talk::IsOnline(Player& player) {
  return player.Kept<Session>().uid() != 0;
}
