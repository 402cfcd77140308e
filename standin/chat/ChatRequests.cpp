// The chat: the login to it, lines and their history, contacts, invitations and translations.
#include <algorithm>

#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/chat/People.h"
#include "standin/chat/Phrases.h"
#include "standin/chat/Talk.h"

namespace {

constexpr int kPage = 20;
constexpr int kMegaphone = 1042701;

// The other side of a private line, whether the player has received it or written it.
int64_t PartnerOf(const Player& player, const pb::ChatInfo& line) {
  return line.touid() == player.state.gameuid() ? line.fromuid() : line.touid();
}

// The newest that come before a line (0: of all), the newest first.
void TakePage(const Talk::Lines& lines, int64_t before, int count,
              const std::function<bool(const pb::ChatInfo&)>& isWanted, Talk::Lines& page) {
  // Goes from the back, where the newest lines are, and stops when the page is full. The line with
  // the id before isn't repeated: with ids 1 to 50, before 31 and count 20, the page holds 30 down
  // to 11.
  for (int i = lines.size() - 1; i >= 0 && page.size() < count; --i) {
    if ((before == 0 || lines[i].msgid() < before) && isWanted(lines[i])) *page.Add() = lines[i];
  }
}

bool IsAny(const pb::ChatInfo&) {
  return true;
}

// Lines of a former alliance stay there.
auto IsOfAlliance(Player& player) {
  // The id is captured by value when the filter is made, so the filter doesn't depend on the
  // player afterwards.
  return [own = Alliances::OwnId(player)](const pb::ChatInfo& line) { return line.fromallianceid() == own; };
}

pb::ChatLoginResq Login(Player& player, const pb::ChatLoginReq& request) {
  player.Kept<pb::ChatLoginReq>().set_uid(request.uid());
  People::Remember(player);
  pb::ChatLoginResq reply;
  TakePage(Talk::Of(player, Talk::World), 0, kPage, IsAny, *reply.mutable_worldchatinfos());
  // Without this check the filter would look for lines of alliance 0.
  if (Alliances::OwnId(player) > 0) {
    TakePage(Talk::Of(player, Talk::Alliance), 0, kPage, IsOfAlliance(player),
             *reply.mutable_alliancechatinfos());
  }
  *reply.mutable_players() = player.Kept<pb::ChatLoginResq>().players();
  std::set<int64_t> partners;
  constexpr int kMany = 1000;
  // The filter remembers the partners it has seen and accepts a line only for a new one. As
  // TakePage goes from the newest back, this leaves the latest line of each conversation: lines
  // with A, B and A again give the last one with A, then the one with B. It relies on being asked
  // once for each line, in that order.
  TakePage(
      Talk::Of(player, Talk::Private), 0, kMany,
      [&](const pb::ChatInfo& line) { return partners.insert(PartnerOf(player, line)).second; },
      *reply.mutable_playerschatinfos());
  return reply;
}

pb::ChatLoginResq Contacts(Player& player, const pb::ChatLoginReq&) {
  pb::ChatLoginResq reply;
  *reply.mutable_players() = player.Kept<pb::ChatLoginResq>().players();
  return reply;
}

pb::ChatLoginResq WorldPage(Player& player, const pb::ChatLoginReq& request) {
  pb::ChatLoginResq reply;
  // The client passes the id of the oldest line it has to get the ones before it; 0 gives the
  // newest page.
  TakePage(Talk::Of(player, Talk::World), request.topmsgid(), kPage, IsAny, *reply.mutable_worldchatinfos());
  return reply;
}

pb::ChatLoginResq AlliancePage(Player& player, const pb::ChatLoginReq& request) {
  Alliances::Own(player);
  People::Remember(player);
  pb::ChatLoginResq reply;
  TakePage(Talk::Of(player, Talk::Alliance), request.topmsgid(), kPage, IsOfAlliance(player),
           *reply.mutable_alliancechatinfos());
  return reply;
}

// Here the uid in the request is the partner's, whereas Login keeps the uid of the same message
// type as its own.
pb::ChatLoginResq PrivatePage(Player& player, const pb::ChatLoginReq& request) {
  pb::ChatLoginResq reply;
  TakePage(
      Talk::Of(player, Talk::Private), request.topmsgid(), kPage,
      [&](const pb::ChatInfo& line) { return PartnerOf(player, line) == request.uid(); },
      *reply.mutable_playerschatinfos());
  return reply;
}

// ---- what the player says. He hears it as the answer and, like everybody, as a push.

pb::SendMessage2WorldResp ToWorld(Player& player, const pb::SendMessage2WorldReq& request) {
  // The line is kept first, and the push and the answer both carry what Keep returned rather than
  // what the client sent.
  pb::SendMessage2WorldResp reply;
  *reply.add_chatinfos() = Talk::Keep(player, Talk::World, request.chatinfo());
  player.Push(ProtoDef::PUSH_WORLD_MESSAGE, reply);
  return reply;
}

pb::SendMessage2AllianceResp ToAlliance(Player& player, const pb::SendMessage2AllianceReq& request) {
  Alliances::Own(player);
  pb::SendMessage2AllianceResp reply;
  *reply.add_chatinfos() = Talk::Keep(player, Talk::Alliance, request.chatinfo());
  player.Push(ProtoDef::PUSH_ALLIANCE_MESSAGE, reply);
  // Members answer only a line that has the player as its sender.
  if (request.chatinfo().fromuid() == player.state.gameuid()) People::AnswerAlliance(player);
  return reply;
}

pb::EmptyResp ToPlayer(Player& player, const pb::SendMessage2PlayerReq& request) {
  // Checked before anything is kept or pushed.
  if (request.uid() == player.state.gameuid()) throw Refusal("nobody writes to himself");
  pb::SendMessage2PlayerResp push;
  *push.add_chatinfo() = Talk::Keep(player, Talk::Private, request.chatinfo());
  // The player's line is pushed before anybody is asked to answer it, so it comes ahead of the
  // reply. The answer to the request is empty; the line reaches him by this push alone.
  player.Push(ProtoDef::PUSH_PERSONAL_MESSAGE, push);
  People::Answer(player, request.uid());
  return {};
}

pb::TrumpetResp ToEverybody(Player& player, const pb::TrumpetReq& request) {
  // Paid before anything is pushed or kept.
  player.PayItem(kMegaphone, request.isimmediately());
  pb::SendMessage2ScreenResp push;
  // A reference into the push, so the time set below is part of what is broadcast. The same line
  // is then kept in the world channel and pushed a second time as an ordinary message there.
  pb::ChatInfo& line = *push.add_chatinfos();
  line = request.message().chatinfo();
  line.set_time(static_cast<int>(player.now));
  player.Push(ProtoDef::PUSH_BROADCAST_MESSAGE, push);
  pb::SendMessage2WorldResp inWorld;
  *inWorld.add_chatinfos() = Talk::Keep(player, Talk::World, line);
  player.Push(ProtoDef::PUSH_WORLD_MESSAGE, inWorld);
  return {};
}

// Accepts a request and does nothing with it. It is a template so that the table below can use it
// for several message types.
template<class Request>
pb::EmptyResp Note(Player&, const Request&) {
  return {};
}

// Only the text is changed; the languages, the type and the sequence number go back as they came.
pb::TranslateResp Translate(Player&, const pb::TranslateReq& request) {
  pb::TranslateResp reply;
  reply.set_source(request.source());
  reply.set_target(request.target());
  reply.set_texttype(request.texttype());
  reply.set_idseq(request.idseq());
  reply.set_q(Phrases::Translate(request.q(), request.target()));
  return reply;
}

// ---- contacts

Talk::Neighbour Known(Player& player, int64_t uid) {
  // Turns an unknown uid into a refusal, so the callers can use the result without checking it.
  auto neighbour = Talk::Find(player, uid);
  if (!neighbour) throw Refusal("nobody has this number");
  return *neighbour;
}

pb::AddFriendsResp Name(const Talk::Person& person) {
  pb::AddFriendsResp reply;
  reply.set_uid(person.uid());
  reply.set_name(person.nickname());
  reply.set_ico(std::to_string(person.photo()));
  return reply;
}

pb::AddFriendsResp AskFriend(Player& player, const pb::AddFriendsReq& request) {
  // Asked first, so that no relation is set for a uid that nobody has.
  const Talk::Neighbour other = Known(player, request.uid());
  if (Talk::RelationTo(player, request.uid()) == Talk::Friend) throw Refusal("they are friends");
  Talk::SetRelation(player, request.uid(), Talk::AskedByPlayer);
  return Name(other.person);
}

pb::AddFriendsResp AcceptFriend(Player& player, const pb::AcceptReq& request) {
  const Talk::Neighbour other = Known(player, request.uid());
  // Declining sets the relation to Nobody, the same as if nothing had been asked.
  Talk::SetRelation(player, request.uid(), request.accept() ? Talk::Friend : Talk::Nobody);
  return Name(other.person);
}

// Doesn't ask Known, so a contact can be removed even if no neighbour has this uid any more.
pb::Int64Resp DeleteFriend(Player& player, const pb::DeleteFriendReq& request) {
  Talk::SetRelation(player, request.uid(), Talk::Nobody);
  pb::Int64Resp reply;
  reply.set_param(request.uid());
  return reply;
}

pb::ChatPlayerInfo Block(Player& player, const pb::BlockFriendReq& request) {
  const Talk::Neighbour other = Known(player, request.uid());
  // Lifting a block leads to Nobody, so a friendship from before it doesn't come back.
  const Talk::Relation relation = request.addorremove() ? Talk::Blocked : Talk::Nobody;
  Talk::SetRelation(player, request.uid(), relation);
  return Talk::Describe(player, other, relation);
}

pb::EmptyResp IgnoreRequest(Player& player, const pb::Int64Req& request) {
  // Only a request that the other has made is dropped. Friends, blocked ones and the player's own
  // requests stay as they are.
  const bool hasAsked = Talk::RelationTo(player, request.param()) == Talk::AskedPlayer;
  if (hasAsked) Talk::SetRelation(player, request.param(), Talk::Nobody);
  return {};
}

pb::SearchFriendsResp Search(Player& player, const pb::SearchFriends& request) {
  constexpr int kMost = 30;
  auto lower = [](std::string text) {
    // The parameter is an unsigned char because std::tolower is undefined for negative values,
    // which a plain char can have in UTF-8 text. The letters are lowered byte by byte.
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
  };
  pb::SearchFriendsResp reply;
  const std::string wanted = lower(request.name());
  for (const Talk::Neighbour& neighbour : Talk::Neighbours(player)) {
    // Part of a name is enough, in upper or lower case, but a uid has to match as a whole.
    const bool isHe = lower(neighbour.person.nickname()).find(wanted) != std::string::npos ||
                      std::to_string(neighbour.person.uid()) == request.name();
    if (isHe && reply.infos_size() < kMost) {
      *reply.add_infos() =
          Talk::Describe(player, neighbour, Talk::RelationTo(player, neighbour.person.uid()));
    }
  }
  return reply;
}

pb::EmptyResp ClearPrivate(Player& player, const pb::Int64Req& request) {
  auto& lines = Talk::Of(player, Talk::Private);
  // The remaining lines keep their order, which TakePage needs to find the newest at the back.
  lines.erase(std::remove_if(lines.begin(), lines.end(),
                             [&](auto& line) { return PartnerOf(player, line) == request.param(); }),
              lines.end());
  return {};
}

pb::LongPairMsg Power(Player& player, const pb::LongPairMsg& request) {
  pb::LongPairMsg reply = request;
  // The player's own power comes from his state; for anybody else an unknown uid is refused by
  // Known. The id in the answer is the one from the request.
  reply.set_val(request.id() == player.state.gameuid() ? player.state.power()
                                                       : Known(player, request.id()).person.power());
  return reply;
}

// ---- invitations

auto& Invitations(Player& player) {
  return *player.Kept<pb::InvatePlayerAllianceResp>().mutable_sendmessage2playerallianceresp();
}

pb::InvatePlayerAllianceResp Invited(Player& player, const pb::ChatLoginReq&) {
  // Comes before the list is read, so that an invitation made now is already in the answer.
  People::Invite(player);
  return player.Kept<pb::InvatePlayerAllianceResp>();
}

// Only hands the line and the alliance back; no invitation is stored here.
pb::SendMessage2PlayerAllianceResp Invite(Player& player, const pb::SendMessage2PlayerAllianceReq& request) {
  Alliances::Own(player);
  pb::SendMessage2PlayerAllianceResp reply;
  *reply.mutable_chatinfo() = request.chatinfo();
  *reply.mutable_allianceinfo() = request.allianceinfo();
  return reply;
}

// They are good for a day.
pb::Int32Resp AcceptInvitation(Player& player, const pb::ChatInfo& request) {
  constexpr int kDay = 86400, kExpired = -1;
  pb::Int32Resp reply;
  // The answer unless a valid invitation is found, so an unknown id and an expired invitation look
  // the same to the client.
  reply.set_param(kExpired);
  for (const auto& invitation : Invitations(player)) {
    if (invitation.chatinfo().msgid() != request.msgid()) continue;
    // Good for up to 86399 seconds; at exactly 86400 it has expired. The answer is the id of the
    // alliance, and the player doesn't join it here.
    if (player.now - invitation.chatinfo().time() < kDay)
      reply.set_param(invitation.allianceinfo().allianceid());
  }
  return reply;
}

const Requests requests{
    {ProtoDef::CHAT_LOGIN, Login},
    {ProtoDef::CHAT_GET_FRIENDS_LIST, Contacts},
    {ProtoDef::CHAT_GET_WORLD_LIST, WorldPage},
    {ProtoDef::CHAT_GET_ALLIANCE_LIST, AlliancePage},
    {ProtoDef::CHAT_GET_PRIVATE_LIST, PrivatePage},
    {ProtoDef::SEND_WORLD_MESSAGE, ToWorld},
    {ProtoDef::SEND_ALLIANCE_MESSAGE, ToAlliance},
    {ProtoDef::SEND_PERSONAL, ToPlayer},
    {ProtoDef::USE_BROAD_CAST, ToEverybody},
    {ProtoDef::SEND_MESSAGE_RECORD, Note<pb::Int32Req>},
    {ProtoDef::SEND_CHAT_FRIEND_COUNT, Note<pb::Int32Req>},
    {ProtoDef::CHAT_CHANGE_PLAYER, Note<pb::ChangeNameReq>},
    {ProtoDef::CHAT_CHANGE_ALLIANCE, Note<pb::ChangeAllianceReq>},
    {ProtoDef::CHAT_CHANGE_AVATAR, Note<pb::ChangeHeadReq>},
    {ProtoDef::CHAT_REPORT, Note<pb::ChatReportReq>},
    {ProtoDef::TRANSLATOR_API, Translate},
    {ProtoDef::CHAT_ADD_FRIEND, AskFriend},
    {ProtoDef::CHAT_ACCEPT_FRIEND, AcceptFriend},
    {ProtoDef::CHAT_DELETE_FRIEND, DeleteFriend},
    {ProtoDef::CHAT_BLOCK_FRIEND, Block},
    {ProtoDef::CHAT_CLEAR_NEW_FRIEND, IgnoreRequest},
    {ProtoDef::CHAT_SEARCH_FRIEND, Search},
    {ProtoDef::CHAT_CLEAR_PRIVATE_LIST, ClearPrivate},
    {ProtoDef::CHAT_GET_PLAYER_POWER, Power},
    {ProtoDef::CHAT_GET_ALLIANCE_INVITE_LIST, Invited},
    {ProtoDef::CHAT_ALLIANCE_INVITE, Invite},
    {ProtoDef::CHAT_CLEAR_ALLIANCE_INVITE, AcceptInvitation},
};

}  // namespace
