// Friends, blocked players and alliance members, and invitations to alliances.
#include <algorithm>

#include "core/AudioManager.h"
#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Looks.h"
#include "data/tables/PlayerTables.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/chat/ChatManager.h"
#include "features/chat/ui/ChatFrame.h"
#include "features/hero/UserGeneral.h"
#include "features/skins/UserSkin.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/ChatMsg.pb.h"
#include "proto/CommonMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "proto/SkinMsg.pb.h"
#include "ui/UIManager.h"

namespace {

constexpr int64_t kInvitations = IdOf(ChatType::ALLIANCE_INVITE);

// Works for any message type that has set_uid. The request comes back by value, so a caller that
// needs more than the id fills in the rest itself, as AcceptFriend does with its flag.
template<class Request>
Request About(int64_t uid) {
  Request request;
  request.set_uid(uid);
  return request;
}

// One event serves friends, blocked players and alliance members alike. Send it after the cache
// has been changed, since it carries no data and whoever listens has to read the lists again.
void TellContacts() {
  Dispatcher::Send(MsgDef::MSG_FRIEND_APPEND);
}

}  // namespace

// ---- friends

void ChatManager::ReqChatFriendsList() {
  // Nothing waits for the answer here; OnStart has registered OnFriendList for this opcode.
  NetworkService::GameClientSend(ProtoDef::CHAT_GET_FRIENDS_LIST, About<pb::ChatLoginReq>(PlayerInfo::Uid()));
}

// The lists stay as they are until the answer comes to OnAddPlayerRecv, which puts the player
// among the REQUEST_FRIEND ones.
void ChatManager::AddFriend(int64_t uid) {
  NetworkService::GameClientSend(ProtoDef::CHAT_ADD_FRIEND, About<pb::AddFriendsReq>(uid));
}

void ChatManager::AcceptFriend(int64_t uid) {
  auto request = About<pb::AcceptReq>(uid);
  request.set_accept(true);
  NetworkService::GameClientSend(ProtoDef::CHAT_ACCEPT_FRIEND, request);
}

// The answer goes to OnDeletePlayerRecv, which takes him out of the list.
void ChatManager::DeleteFriend(int64_t uid) {
  NetworkService::GameClientSend(ProtoDef::CHAT_DELETE_FRIEND, About<pb::DeleteFriendReq>(uid));
}

// The lists change only when the server has answered. The player is captured by value, as the
// caller's reference may be gone by then. Lifting a block only takes him off the blocked list; it
// doesn't make him a friend again.
void ChatManager::BlockFriend(const ChatPlayerVO& player, bool isOn) {
  auto request = About<pb::BlockFriendReq>(player.id);
  request.set_addorremove(isOn);
  Ask(this, ProtoDef::CHAT_BLOCK_FRIEND, request, [this, player, isOn] {
    ChatCache& cache = ChatCache::instance();
    if (!isOn) cache.RemovePlayerByType(player.id, ChatPlayerType::BLACK_FRIEND);
    if (isOn) {
      // He may be in several of these lists at once, so he is taken out of each. ALLIANCE is left
      // alone: a blocked member still shows among the members.
      for (auto type :
           {ChatPlayerType::MY_FRIEND, ChatPlayerType::NEW_FRIEND, ChatPlayerType::REQUEST_FRIEND})
        cache.RemovePlayerByType(player.id, type);
      // A copy carries the new type, because the caller's object is const. Adding it through
      // AppendChatPlayerList also reports the friend count, which drops when a friend is blocked.
      auto blocked = std::make_shared<ChatPlayerVO>(player);
      blocked->type = ChatPlayerType::BLACK_FRIEND;
      AppendChatPlayerList({blocked});
    }
    TellContacts();
  });
}

void ChatManager::ClearChatPlayerRequestById(int64_t uid) {
  // Not before the answer, as a list of contacts that is still on its way has him too.
  Ask(this, ProtoDef::CHAT_CLEAR_NEW_FRIEND, Plain::Int64(uid), [uid] {
    ChatCache::instance().RemovePlayerByType(uid, ChatPlayerType::NEW_FRIEND);
    TellContacts();
  });
}

void ChatManager::SearchFriends(const std::string& name) {
  pb::SearchFriends request;
  request.set_name(name);
  Ask(this, ProtoDef::CHAT_SEARCH_FRIEND, request, [this](const auto& found) {
    // What is found is kept apart from the contacts in ChatCache, so strangers don't turn up in
    // the friend lists. A search without a match empties the list as well, and the event still
    // goes out.
    searchPlayers.clear();
    for (const pb::ChatPlayerInfo& info : found.infos())
      searchPlayers.push_back(std::make_shared<ChatPlayerVO>(info));
    Dispatcher::Send(MsgDef::CHAT_SEARCH_RESULT);
  });
}

// Takes the answer to ReqChatFriendsList, which is asked for again after a new friendship and
// after a change of alliance or name.
void ChatManager::OnFriendList(const Message& message) {
  const auto reply = GameBase::Packet::Read<pb::ChatLoginResq>(message);
  std::vector<ChatPlayer> players;
  for (const pb::ChatPlayerInfo& info : reply.players())
    players.push_back(std::make_shared<ChatPlayerVO>(info));
  AppendChatPlayerList(players);
  TellContacts();
}

// Players are added through here rather than in the cache directly, so that the server hears of a
// changed number of friends.
void ChatManager::AppendChatPlayerList(const std::vector<ChatPlayer>& players) {
  ChatCache::instance().AppendPlayerList(players);
  SendFriendCount();
}

// The other player of the message leaves these lists for another.
void ChatManager::MoveFriend(const Message& message, std::initializer_list<ChatPlayerType> from,
                             ChatPlayerType to) {
  const auto told = GameBase::Packet::Read<pb::AddFriendsResp>(message);
  // The lookup has to come before the removals below, which may take out the very entry it finds.
  // Copying that entry keeps what this code doesn't set from the message, such as his power or
  // alliance tag; the cached object itself isn't altered.
  const ChatPlayer known = ChatCache::instance().GetChatPlayerById(told.uid());
  auto player = known ? std::make_shared<ChatPlayerVO>(*known) : std::make_shared<ChatPlayerVO>();
  player->id = told.uid();
  player->type = to;
  player->name = told.name();
  player->ico = told.ico();
  for (ChatPlayerType left : from) ChatCache::instance().RemovePlayerByType(told.uid(), left);
  AppendChatPlayerList({player});
  TellContacts();
  if (to == ChatPlayerType::MY_FRIEND) ReqChatFriendsList();  // tells his alliance, and that he is there
}

// What the player himself asks for after he has blocked somebody lifts that; what the other one does,
// doesn't.
void ChatManager::OnAddPlayerRecv(const Message& message) {
  MoveFriend(message, {ChatPlayerType::BLACK_FRIEND}, ChatPlayerType::REQUEST_FRIEND);
}
void ChatManager::AcceptFriendRecv(const Message& message) {
  MoveFriend(message, {ChatPlayerType::NEW_FRIEND, ChatPlayerType::BLACK_FRIEND}, ChatPlayerType::MY_FRIEND);
}
void ChatManager::OnPushAddFriend(const Message& message) {
  MoveFriend(message, {}, ChatPlayerType::NEW_FRIEND);
}
void ChatManager::OnPushAcceptFriend(const Message& message) {
  MoveFriend(message, {ChatPlayerType::REQUEST_FRIEND}, ChatPlayerType::MY_FRIEND);
}

// Serves both the answer to DeleteFriend and the push that arrives when the other player ends the
// friendship; in both, param is the id to take out.
void ChatManager::OnDeletePlayerRecv(const Message& message) {
  const auto told = GameBase::Packet::Read<pb::Int64Resp>(message);
  ChatCache::instance().RemovePlayerByType(told.param(), ChatPlayerType::MY_FRIEND);
  TellContacts();
}

std::string ChatManager::GetFriendTypeTitle(ChatPlayerType type, std::string_view name) {
  // The value of the type is the index, so the order here must follow ChatPlayerType, and a new
  // type needs an entry.
  static constexpr const char* kTitles[] = {"", "chat.friend.newtype", "chat.friend.mytype",
                                            "chat.friend.grouptype", "chat.friend.blacktype"};
  int online = 0, all = 0;
  for (const ChatPlayer& player : ChatCache::instance().GetChatPlayerListByType(type)) {
    // An empty name is found in every name, so without a search all are counted. The comparison
    // minds case: of Anna, Hanna and Bob, "nna" leaves two, and with one of them online the title
    // ends in " (1/2)".
    if (player->name.find(name) == player->name.npos) continue;
    ++all;
    online += player->isOnline ? 1 : 0;
  }
  return Concat(Language::GetLang(kTitles[static_cast<int>(type)]), " (", online, '/', all, ')');
}

// The server counts a player's friends for his quests.
void ChatManager::SendFriendCount() {
  auto count = [] {
    return static_cast<int>(ChatCache::instance().GetChatPlayerListByType(ChatPlayerType::MY_FRIEND).size());
  };
  if (hasSend || count() == sendFriendCount) return;
  hasSend = true;
  Ask(
      this, ProtoDef::SEND_CHAT_FRIEND_COUNT, Plain::Int32(count()),
      [this, told = count()] {
        hasSend = false;
        sendFriendCount = told;
        SendFriendCount();
      },
      [this](int) { hasSend = false; });
}

// ---- the alliance

void ChatManager::AddAllianceMembers() {
  // Without an alliance the member list is just emptied; there is nobody to ask for.
  if (!PlayerInfo::HasAlliance()) {
    ChatCache::instance().RemovePlayerListByType(ChatPlayerType::ALLIANCE);
    return;
  }
  auto take = [this](const std::shared_ptr<pb::MemberListResp>& list) {
    std::vector<ChatPlayer> members;
    auto add = [&](const pb::AllianceMemberInfo& member) {
      // An officer's seat that isn't filled in the message reads as uid 0. The player himself is
      // left out, as this is a list of others.
      if (member.uid() == 0 || member.uid() == PlayerInfo::Uid()) return;
      auto player = std::make_shared<ChatPlayerVO>();
      player->id = member.uid();
      player->type = ChatPlayerType::ALLIANCE;
      player->ico = std::to_string(member.photo());
      player->name = member.nickname();
      player->allianceTag = NewAllianceManager::instance().AllianceTag;
      player->power = member.power();
      player->skinGroupId = Looks::GetSkinGroupId(member.headskin());
      player->isOnline = member.online();
      members.push_back(std::move(player));
    };
    // The leader and the three R5 members are single fields of the message, while the lower ranks
    // are lists, hence two loops.
    for (auto* member : {&list->leader(), &list->memberr51(), &list->memberr52(), &list->memberr53()})
      add(*member);
    for (auto* rank : {&list->memberr4(), &list->memberr3(), &list->memberr2(), &list->memberr1()}) {
      std::ranges::for_each(*rank, add);
    }
    // Done only now that the new list is here, so the old members stay visible while the request
    // is under way.
    ChatCache::instance().RemovePlayerListByType(ChatPlayerType::ALLIANCE);  // some may have left
    AppendChatPlayerList(members);
    TellContacts();
  };
  NewAllianceManager::instance().GetAllianceMemberInfoRequest(NewAllianceManager::instance().AllianceId,
                                                              {this, take});
}

// During a login it changes twice, from nothing to what it was.
void ChatManager::OnChangeAlliance(const Message&) {
  constexpr float kSettled = 0.1f;
  Repeat(&ChatManager::TellAlliance, kSettled, 0);
}

// Looks at the id as it is when this runs, not as it was when the event came. If it went from 7 to
// 0 and back to 7 in between, it equals toldAllianceId and nothing is sent.
void ChatManager::TellAlliance() {
  const int allianceId = NewAllianceManager::instance().AllianceId;
  // isConnect is tested first, so toldAllianceId isn't touched while there is no connection;
  // LoginChatServer sets it to the id that the login carries.
  if (!isConnect || std::exchange(toldAllianceId, allianceId) == allianceId) return;
  constexpr int64_t kAlliance = IdOf(ChatType::ALLIANCE);
  ChatCache::instance().RemoveLines(kAlliance,
                                    [&](const ChatVO& line) { return line.from.allianceId != allianceId; });
  // TakePage may have fixed the count at the end of the former alliance's lines; this opens the
  // channel for older lines again.
  ChatCache::instance().SetCountByType(kAlliance, ChatCache::kMany);
  // With the entry gone, GetChatTimeId starts again from the present time, so the request below
  // doesn't continue from the former alliance's page.
  chatTimeDic.erase(kAlliance);
  Dispatcher::Send(MsgDef::MSG_APPEND);
  pb::ChangeAllianceReq request;
  request.set_allianceid(allianceId);
  // What depends on the new alliance is asked for only after the chat server has answered. With an
  // alliance that is its talk; without one, the invitations.
  Ask(this, ProtoDef::CHAT_CHANGE_ALLIANCE, request, [this] {
    if (PlayerInfo::HasAlliance()) {
      ReqChatListByType(kAlliance, {this, [](bool) { Dispatcher::Send(MsgDef::MSG_APPEND); }});
    } else {
      GetAllianceInviteList();
    }
    ReqChatFriendsList();
    AddAllianceMembers();
  });
}

// The chat server got the name with the login, so a change during the connection has to be told to
// it separately.
void ChatManager::OnChangeName(const Message& message) {
  pb::ChangeNameReq request;
  request.set_name(GameBase::Packet::Read<pb::UserGeneralMsg>(message).name());
  Ask(this, ProtoDef::CHAT_CHANGE_PLAYER, request, [this] { ReqChatFriendsList(); });
}

void ChatManager::OnChangeIco(const Message& message) {
  pb::ChangeHeadReq request;
  // The field called name carries the number of the picture, as text, just as Introduce sends it
  // in ico.
  request.set_name(std::to_string(GameBase::Packet::Read<pb::UserGeneralMsg>(message).photo()));
  NetworkService::GameClientSend(ProtoDef::CHAT_CHANGE_AVATAR, request);
}

// ---- invitations

void ChatManager::SendInvitePlayer(int64_t uid, const std::string& name, int photo,
                                   const pb::AllianceBasicInfo& alliance) {
  const pb::UserGeneralMsg& lord = UserGeneral::instance().UserGeneralMsg();
  pb::SendMessage2PlayerAllianceReq request;
  request.set_uid(uid);
  pb::ChatInfo& info = *request.mutable_chatinfo();
  info.set_time(TimeUtils::ServerTime());
  info.set_fromname(lord.name());
  info.set_fromico(std::to_string(lord.photo()));
  info.set_fromserverid(lord.serverid());
  info.set_fromallianceid(alliance.allianceid());
  info.set_fromalliancetag(alliance.tag());
  info.set_touid(uid);
  info.set_toname(name);
  info.set_toico(std::to_string(photo));
  info.set_toserverid(lord.serverid());
  info.set_source(PackSource().Write());
  pb::ChatAllianceInfo& card = *request.mutable_allianceinfo();
  card.set_allianceid(alliance.allianceid());
  card.set_flag(alliance.flag());
  card.set_tag(alliance.tag());
  card.set_name(alliance.name());
  card.set_leaderuid(alliance.leaderuid());
  card.set_leadername(alliance.leadername());
  card.set_members(alliance.members());
  card.set_memberscount(alliance.membersize());
  card.set_power(alliance.power());
  NetworkService::GameClientSend(ProtoDef::CHAT_ALLIANCE_INVITE, request);
}

// Invitations fetched here and those pushed later both end in AddInvitations, so the same rules
// hold for them.
void ChatManager::GetAllianceInviteList() {
  auto request = About<pb::ChatLoginReq>(PlayerInfo::Uid());
  request.set_serverid(PlayerInfo::Kingdom());
  Ask(this, ProtoDef::CHAT_GET_ALLIANCE_INVITE_LIST, request, [this](const auto& reply) {
    const auto& list = reply.sendmessage2playerallianceresp();
    AddInvitations({list.begin(), list.end()});
  });
}

void ChatManager::OnReceiveAllianceInvite(const Message& message) {
  AddInvitations({GameBase::Packet::Read<pb::SendMessage2PlayerAllianceResp>(message)});
}

// An alliance's new invitation takes the place of its old one.
void ChatManager::AddInvitations(const std::vector<pb::SendMessage2PlayerAllianceResp>& invitations) {
  for (const auto& invitation : invitations) {
    if (invitation.chatinfo().fromuid() == ChatVO::kSystem) continue;  // nobody invites in the game's name
    const int alliance = invitation.allianceinfo().allianceid();
    // Removing and appending go one by one, so two invitations of one alliance in the same batch
    // also leave just the later. The count of GetAllianceInviteCount is therefore one of
    // alliances.
    ChatCache::instance().RemoveLines(kInvitations,
                                      [&](const ChatVO& line) { return line.from.allianceId == alliance; });
    Append(kInvitations, {std::make_shared<ChatVO>(invitation.chatinfo(), invitation.allianceinfo())});
  }
}

int ChatManager::GetAllianceInviteCount() {
  return static_cast<int>(ChatCache::instance().GetChatListByType(kInvitations).size());
}

// Takes two steps: the chat server first gives up the invitation, and its answer is either -1 or
// the number with which the alliance manager is asked to accept. The lines stay in the cache until
// that second step reports success.
void ChatManager::AcceptAlliance(const ChatVO& invitation) {
  constexpr int kExpired = -1;
  pb::ChatInfo request;
  request.set_msgid(invitation.msgId);
  Ask(this, ProtoDef::CHAT_CLEAR_ALLIANCE_INVITE, request, [this](const auto& reply) {
    if (reply.param() == kExpired) return UIManager::Tell("alliance_invitation_expired");
    auto joined = [] {
      // Who looks at the invitations is on the alliance's page already; any other talk stays the one that he
      // writes to.
      ChatCache::instance().ClearChatById(kInvitations);
      Dispatcher::Send(MsgDef::MSG_APPEND);
    };
    NewAllianceManager::instance().AcceptInviteRequest(reply.param(), {this, joined});
  });
}

// ---- other players

void ChatManager::SendMessageToUser(int64_t uid, const std::string& name, const std::string& photo) {
  // Nothing is sent yet; the window opens with a partner of whom just id, name and picture are
  // known.
  ChatPlayerVO partner;
  partner.id = uid;
  partner.name = name;
  partner.ico = photo;
  ChatFrame::OpenUI({.partner = partner});
}

void ChatManager::GetUserSkinInfo(int64_t uid, Granted<int> then) {
  // The entry is made with 0 before the request goes out, so a player is asked for once until
  // ClearData. A second call during the request gets that 0 at once. For a known player, then runs
  // before this method returns.
  auto [known, isNew] = borders.try_emplace(uid, 0);
  if (!isNew) return then(known->second);
  pb::UseSkinEquipInfosReq request;
  request.set_roleid(uid);
  Ask(this, ProtoDef::USERSKIN_GET_INFO, request, [this, uid, then](const auto& worn) {
    for (const pb::UserSkinEquipMsg& skin : worn.userskinequipmsg()) {
      // Other kinds of skin are passed over; without a border the 0 stays.
      if (skin.skin_type() == UserSkin::BORDER) borders[uid] = Looks::GetSkinGroupId(skin.skinid());
    }
    then(borders[uid]);
  });
}

int ChatManager::GetChatSkinID(int skinGroup) {
  auto* look = ConfigLoader::Row<ConfPlayerSkinGroup>(skinGroup);
  // Gives -1 when the table has no such skin group.
  return look ? look->ChatBorder : -1;
}
