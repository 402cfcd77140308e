// The login to the chat, and the lines that arrive.
#include "features/chat/ChatManager.h"

#include "core/AudioManager.h"
#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EventTables.h"
#include "data/tables/HeroTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/chat/BroadCastManager.h"
#include "features/chat/ChatDB.h"
#include "features/hero/UserGeneral.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/ChatMsg.pb.h"
#include "proto/CommonMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "sdk/SDKManager.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "ui/PlayerText.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ChatManager)

namespace {

constexpr std::string_view kLastPrivateLine = "lastSendMsgId", kBarChannel = "current_chatbar_type";
constexpr float kLoginAgainAfter = 15;  // seconds

// Gives 0 when nothing is stored or it is no number, so every line with a positive id then counts
// as newer.
int64_t LastPrivateLine() {
  return Text::Parse<int64_t>(LocalDataManager::GetString(kLastPrivateLine)).value_or(0);
}

// With whom the player talks there; 0 when it is no line of a private talk of his. The sender's client writes
// both ids, and one of a channel would put the line there.
int64_t PartnerOf(const pb::ChatInfo& info) {
  // For player 500 and a private partner 900, a line from 900 to 500 and one from 500 to 900 both
  // give 900. A line from 800 to 900 gives 0.
  const int64_t me = PlayerInfo::Uid();
  if (info.touid() != me && info.fromuid() != me) return 0;
  const int64_t partner = info.touid() == me ? info.fromuid() : info.touid();
  return IsPrivate(partner) ? partner : 0;
}

// Whether a line from the wire belongs to this conversation.
bool IsOf(int64_t typeId, const pb::ChatInfo& info) {
  if (IsPrivate(typeId)) return PartnerOf(info) == typeId;
  // An alliance line must come from the player's present alliance, so one of an alliance he has
  // left is dropped. Other channels take what comes.
  return typeId != IdOf(ChatType::ALLIANCE) || info.fromallianceid() == PlayerInfo::AllianceId();
}

// A notice of the server in the reader's language.
std::string NoticeText(const std::string& languageKey,
                       const google::protobuf::RepeatedPtrField<pb::AllianceNotifyParams>& parameters) {
  std::vector<std::string> values;
  for (const pb::AllianceNotifyParams& parameter : parameters) {
    const std::string value = parameter.params_size() > 0 ? parameter.params(0) : "";
    const int id = Text::Parse<int>(value).value_or(0);
    // Each parameter gets its place, even one of an unknown type, which stays empty. Otherwise the
    // later values would move into the wrong gaps of the text.
    std::string& text = values.emplace_back();
    switch (parameter.type()) {
      case 0:
        text = AsWritten(value);
        break;
      case 1:
      case 2:
      case 3:
        text = InItsColour(id);
        break;
      case 4: {
        auto* hero = ConfigLoader::Row<ConfHero>(id);
        // A hero that the table doesn't have is shown by taking the value itself as a language
        // key.
        text = hero ? InItsColour(hero->Quality, Language::GetLang(hero->Name)) : Language::GetLang(value);
        break;
      }
      case 5:
        for (const ConfEvent::Item& event : ConfigLoader::Get<ConfEvent>().dict) {
          if (event.EventId == id) text = Language::GetLang(event.Name);
        }
        break;
    }
  }
  const std::vector<Text::Argument> arguments(values.begin(), values.end());
  // If the text can't be formatted with these values, the notice is empty.
  return Text::TryFormat(Language::GetLang(languageKey), arguments).value_or("");
}

}  // namespace

// Binds the events and packets to their handlers. Answers that are handled here, such as those to
// AddFriend, are sent for with GameClientSend; requests made with Ask bring their own handler.
void ChatManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::LOGIN_CONNECTION_SUCCESS, &ChatManager::OnLoginSuccess);
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &ChatManager::OnRecvLoginPush);
  Listen(MsgDef::CHAT_CONNECT_SUCCESS, &ChatManager::OnConnectChatSuccess);
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &ChatManager::OnLanguage);
  // Who writes gets his line back as the answer, and with everybody else as a push.
  for (int opcode : std::initializer_list<int>{ProtoDef::SEND_WORLD_MESSAGE, ProtoDef::PUSH_WORLD_MESSAGE}) {
    Listen(Packet(opcode), &ChatManager::OnReceiveWorldChatList);
  }
  for (int opcode :
       std::initializer_list<int>{ProtoDef::SEND_ALLIANCE_MESSAGE, ProtoDef::PUSH_ALLIANCE_MESSAGE}) {
    Listen(Packet(opcode), &ChatManager::OnReceiveAllianceChatList);
  }
  Listen(Packet(ProtoDef::PUSH_PERSONAL_MESSAGE), &ChatManager::OnReceivePersonalChatList);
  Listen(Packet(ProtoDef::PUSH_BROADCAST_MESSAGE), &ChatManager::OnReceiveBroadCastChatList);
  Listen(Packet(ProtoDef::PUSH_BROADCAST_MESSAGE), &ChatManager::OnPushFriendCount);
  Listen(MsgDef::MSG_RALLY_START, &ChatManager::StartRally);

  Listen(Packet(ProtoDef::CHAT_GET_FRIENDS_LIST), &ChatManager::OnFriendList);
  Listen(Packet(ProtoDef::CHAT_ADD_FRIEND), &ChatManager::OnAddPlayerRecv);
  Listen(Packet(ProtoDef::CHAT_ACCEPT_FRIEND), &ChatManager::AcceptFriendRecv);
  Listen(Packet(ProtoDef::CHAT_DELETE_FRIEND), &ChatManager::OnDeletePlayerRecv);
  Listen(Packet(ProtoDef::PUSH_ADD_FRIEND), &ChatManager::OnPushAddFriend);
  Listen(Packet(ProtoDef::PUSH_ACCEPT_FRIEND), &ChatManager::OnPushAcceptFriend);
  Listen(Packet(ProtoDef::PUSH_DELETE_FRIEND), &ChatManager::OnDeletePlayerRecv);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_INVITE), &ChatManager::OnReceiveAllianceInvite);
  Listen(Packet(ProtoDef::GENERAL_CHANGE_NAME), &ChatManager::OnChangeName);
  Listen(Packet(ProtoDef::GENERAL_CHANGE_PHOTO), &ChatManager::OnChangeIco);
  Listen(MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, &ChatManager::OnChangeAlliance);
}

// ChatDB holds changes back for some seconds; without this call, and the same one in OnQuit, the
// last of them would be lost.
void ChatManager::OnDestroy() {
  ChatDB::instance().Flush();
}

void ChatManager::OnQuit() {
  ChatDB::instance().Flush();
}

// Forgets what belongs to one login. Both flags have to fall, or OnRecvLoginPush would ignore the
// next one.
void ChatManager::ClearData() {
  isConnect = isLoggingIn = false;
  chatTimeDic.clear();
  borders.clear();
  // No count is ever -1, so the first SendFriendCount reports even a player without friends.
  sendFriendCount = -1;
  hasSend = false;
}

// ---- the login

void ChatManager::OnLoginSuccess(const Message&) {
  // The path of the database is made of kingdom and player id, so it can't be opened earlier.
  ChatDB::instance().InitDB();
}

// What was translated before was for a reader of another language.
void ChatManager::OnLanguage(const Message&) {
  ChatDB::instance().ReadTranslations();
  ChatCache::instance().TakeLanguage();
}

// The request goes out once everybody has taken his part of the game's login.
void ChatManager::OnRecvLoginPush(const Message&) {
  if (isConnect || isLoggingIn) return;
  ChatCache::instance().InitCache();
  Dispatcher::Send(MsgDef::CHAT_CONNECTING);
  Dispatcher::Send(MsgDef::CHAT_CONNECT_SUCCESS, {}, -1);
}

// Used for the login and for older lines alike. The uid is the player's own; ReqChatListByType
// moves it to another field for a private talk.
void ChatManager::Introduce(pb::ChatLoginReq& request) const {
  const pb::UserGeneralMsg& lord = UserGeneral::instance().UserGeneralMsg();
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  request.set_uid(PlayerInfo::Uid());
  request.set_serverid(PlayerInfo::Kingdom());
  request.set_allianceid(alliance.AllianceId);
  request.set_name(lord.name());
  request.set_ico(std::to_string(lord.photo()));
  request.set_servername(std::to_string(PlayerInfo::Kingdom()));
  request.set_alliancetag(alliance.AllianceTag);
  request.set_pftoken(SDKManager::instance().loginInfo.token);
}

void ChatManager::LoginChatServer() {
  if (isConnect || isLoggingIn) return;
  isLoggingIn = true;
  // The same id that Introduce puts into the request. TellAlliance compares with it and stays
  // silent until the alliance really changes.
  toldAllianceId = NewAllianceManager::instance().AllianceId;
  pb::ChatLoginReq request;
  Introduce(request);
  request.set_world(TimeUtils::ServerTime());
  request.set_alliance(TimeUtils::ServerTime());
  request.set_version("0&" + NuvraSettings::clientVersion);
  request.set_lastsendmsgid(LastPrivateLine());
  Ask(
      this, ProtoDef::CHAT_LOGIN, request, [this](const auto& reply) { OnChatLoginSuccess(reply); },
      [this](int) {
        // Must fall before the next attempt, which would otherwise return at the check on top.
        isLoggingIn = false;
        Repeat(&ChatManager::LoginChatServer, kLoginAgainAfter, 0);
      });
}

// Fills the cache from one reply: both channels, private talks and contacts. Only then does it set
// isConnect and send the event, so listeners find the lines in place, and one that comes to
// LoginChatServer again is turned away.
void ChatManager::OnChatLoginSuccess(const pb::ChatLoginResq& reply) {
  isLoggingIn = false;
  if (isConnect) return;
  ChatCache& cache = ChatCache::instance();
  auto take = [&](ChatType channel, const Infos& infos) {
    if (infos.empty()) return;
    // Remembers where the next request for older lines has to go on. A channel without lines gets
    // no entry, and GetChatTimeId then starts from the present.
    GetChatTimeId(IdOf(channel)) = infos[0].time();
    cache.AppendLoginChatList(IdOf(channel), ParseChatInfo(infos, IdOf(channel)));
  };
  take(ChatType::WORLD, reply.worldchatinfos());
  if (PlayerInfo::HasAlliance()) take(ChatType::ALLIANCE, reply.alliancechatinfos());
  AppendPersonal(reply.playerschatinfos(), true);
  std::vector<ChatPlayer> players;
  for (const pb::ChatPlayerInfo& info : reply.players())
    players.push_back(std::make_shared<ChatPlayerVO>(info));
  AppendChatPlayerList(players);
  AddAllianceMembers();
  isConnect = true;
  Dispatcher::Send(MsgDef::CHAT_CONNECT_SUCCESS);
  // Only who has no alliance needs invitations; TellAlliance makes the same choice later.
  if (!PlayerInfo::HasAlliance()) GetAllianceInviteList();
}

// ---- lines

std::vector<ChatLine> ChatManager::ParseChatInfo(const Infos& infos, int64_t typeId,
                                                 const ChatVO::Wording& notice) {
  std::vector<ChatLine> lines;
  for (const pb::ChatInfo& info : infos) {
    // Lines of other talks are left out, so the result may be shorter than the input or empty, and
    // callers have to allow for that.
    if (!IsOf(typeId, info)) continue;
    auto line = std::make_shared<ChatVO>(info, typeId);
    // Comes before IsForged, so that the check sees the line with its notice already set.
    if (notice) line->Announce(notice);
    if (line->IsForged()) {
      Log::Warning("a line that claims to be the game's is left out");
      continue;
    }
    lines.push_back(std::move(line));
  }
  return lines;
}

// A notice to who may not write for a while comes in the place of his line.
bool ChatManager::ForbidMessage(const Infos& infos) {
  // True means that there is nothing left to show, which holds for an empty list too. Of a ban
  // only the first line is looked at: a source of "0&3600" tells the player of 3600 seconds.
  // Without a readable number no tip appears, but the line is still kept back.
  if (infos.empty()) return true;
  if (infos[0].type() != static_cast<int>(ChatType::FORBID_MSG)) return false;
  const auto parts = Text::Split(std::string_view(infos[0].source()), '&');
  const auto seconds = parts.size() > 1 ? Text::Parse<int>(parts[1]) : std::nullopt;
  if (seconds) UIManager::Tell("chat.forbid.tip", TimeUtils::FormatTimeWithDay(*seconds));
  return true;
}

void ChatManager::Append(int64_t typeId, std::vector<ChatLine> lines, bool isFilter) {
  // This and isNew are found out before AppendChatList, which takes the lines away and may create
  // the conversation. An empty list counts as own and so makes no sound.
  const bool isOwn = std::ranges::all_of(lines, [](auto& line) { return line->IsSelf(); });
  const bool isNew = !ChatCache::instance().GetChatTypeById(typeId);
  // When the cache takes none of the lines, nothing is marked, played or announced.
  if (ChatCache::instance().AppendChatList(typeId, std::move(lines), isFilter) == 0) return;
  if (!isOwn) {
    ChatCache::instance().MarkUnread(typeId);
    AudioManager::instance().PlayEffect(AudioManager::NEW_CHAT);
  }
  if (isNew) Dispatcher::Send(MsgDef::MSG_CHAT_TYPE_APPEND);
  Dispatcher::Send(MsgDef::MSG_APPEND);
}

void ChatManager::OnReceiveWorldChatList(const Message& message) {
  const auto reply = GameBase::Packet::Read<pb::SendMessage2WorldResp>(message);
  if (ForbidMessage(reply.chatinfos())) return;
  const auto notice = ParseMessage(reply.languagekey(), reply.alliancenotifyparams());
  // The last argument is false for a notice of the server and true for lines of players, so just
  // the latter are filtered.
  Append(IdOf(ChatType::WORLD), ParseChatInfo(reply.chatinfos(), IdOf(ChatType::WORLD), notice), !notice);
}

void ChatManager::OnReceiveAllianceChatList(const Message& message) {
  const auto reply = GameBase::Packet::Read<pb::SendMessage2AllianceResp>(message);
  // A push may still arrive after the player has left; it is dropped before anything else is
  // looked at.
  if (!PlayerInfo::HasAlliance() || ForbidMessage(reply.chatinfos())) return;
  Append(IdOf(ChatType::ALLIANCE), ParseChatInfo(reply.chatinfos(), IdOf(ChatType::ALLIANCE)));
}

void ChatManager::OnReceivePersonalChatList(const Message& message) {
  const auto push = GameBase::Packet::Read<pb::SendMessage2PlayerResp>(message);
  if (!ForbidMessage(push.chatinfo())) AppendPersonal(push.chatinfo(), false);
}

// At the login those count as unread that have come since the last one he got.
void ChatManager::AppendPersonal(const Infos& infos, bool isLogin) {
  // With 40 stored, a login that brings 38, 41 and 45 marks the partners of 41 and 45 as unread,
  // unless the player wrote those himself, and stores 45.
  const int64_t lastKnown = LastPrivateLine();
  int64_t last = lastKnown;
  for (const pb::ChatInfo& info : infos) {
    // Moves on before the checks below, so a line that is left out doesn't count as new at the
    // next login. At the login the highest id wins, whatever the order.
    last = isLogin ? std::max(last, info.msgid()) : info.msgid();
    const int64_t partner = PartnerOf(info);
    std::vector<ChatLine> lines;
    // Each line is parsed alone, because one list may hold talks with different partners.
    if (partner != 0) lines = ParseChatInfo(Infos(&info, &info + 1), partner);
    if (lines.empty()) continue;
    if (!isLogin) {
      Append(partner, std::move(lines));
      continue;
    }
    if (info.msgid() > lastKnown && !lines[0]->IsSelf()) ChatCache::instance().MarkUnread(partner);
    // Goes past Append, so the lines of a login cause neither a sound nor an event each.
    ChatCache::instance().AppendLoginChatList(partner, std::move(lines));
  }
  if (last != lastKnown) LocalDataManager::SetString(kLastPrivateLine, std::to_string(last));
}

void ChatManager::OnReceiveBroadCastChatList(const Message& message) {
  const auto push = GameBase::Packet::Read<pb::SendMessage2ScreenResp>(message);
  const auto notice = ParseMessage(push.languagekey(), push.alliancenotifyparams());
  // These go to BroadCastManager and not into ChatCache.
  for (ChatLine& line : ParseChatInfo(push.chatinfos(), IdOf(ChatType::BROAD_CAST), notice))
    BroadCastManager::AddBroadCast(std::move(line));
}

// ---- notices of the server

ChatVO::Wording ChatManager::ParseMessage(const std::string& languageKey, const Parameters& parameters) {
  if (languageKey.empty()) return {};
  return [languageKey, parameters] { return NoticeText(languageKey, parameters); };
}

// ---- older lines

int& ChatManager::GetChatTimeId(int64_t typeId) {
  return chatTimeDic.try_emplace(typeId, TimeUtils::ServerTime()).first->second;
}

void ChatManager::ReqChatListByType(int64_t typeId, Granted<bool> then) {
  const ChatCache::Lines& lines = ChatCache::instance().GetChatListByType(typeId);
  const bool isPrivate = IsPrivate(typeId);
  pb::ChatLoginReq request;
  Introduce(request);
  if (isPrivate) {
    // In a private request, fromuid is the player and uid the partner. The own id must be copied
    // before uid is overwritten.
    request.set_fromuid(request.uid());
    request.set_uid(typeId);
  }
  // Both times are filled in each time; a private talk puts its own into both.
  request.set_world(GetChatTimeId(isPrivate ? typeId : IdOf(ChatType::WORLD)));
  request.set_alliance(GetChatTimeId(isPrivate ? typeId : IdOf(ChatType::ALLIANCE)));
  request.set_topmsgid(lines.empty() ? 0 : lines.back()->msgId);
  // What is neither private nor the world goes out as a request for the alliance's lines, so no
  // other channel may be passed in.
  const auto opcode = isPrivate                         ? ProtoDef::CHAT_GET_PRIVATE_LIST
                      : typeId == IdOf(ChatType::WORLD) ? ProtoDef::CHAT_GET_WORLD_LIST
                                                        : ProtoDef::CHAT_GET_ALLIANCE_LIST;
  // The caller hears of the outcome either way: true after the page is in the cache, false on
  // failure.
  Ask(
      this, opcode, request,
      [this, typeId, then](const auto& page) {
        TakePage(typeId, page);
        then(true);
      },
      [then](int) { then(false); });
}

void ChatManager::TakePage(int64_t typeId, const pb::ChatLoginResq& page) {
  ChatCache& cache = ChatCache::instance();
  const Infos& infos = IsPrivate(typeId)                 ? page.playerschatinfos()
                       : typeId == IdOf(ChatType::WORLD) ? page.worldchatinfos()
                                                         : page.alliancechatinfos();
  const ChatCache::Lines& lines = cache.GetChatListByType(typeId);
  // lines is a reference into the cache, so its size after the appending tells whether the page
  // brought anything.
  const size_t before = lines.size();
  if (!infos.empty()) {
    GetChatTimeId(typeId) = infos[0].time();
    // The player may have left while the page was on its way. Returning here also leaves the count
    // alone, so the channel isn't marked as ended.
    if (typeId == IdOf(ChatType::ALLIANCE) && !PlayerInfo::HasAlliance()) return;
    cache.AppendHistoryChatList(typeId, ParseChatInfo(infos, typeId));
  }
  // With 60 lines before and still 60 after, because the page was empty or held nothing new, the
  // count is set to 60.
  if (lines.size() == before) cache.SetCountByType(typeId, static_cast<int>(before));  // that was all
}

// ---- for the windows

void ChatManager::ReadChatType(int64_t typeId) {
  if (ChatCache::instance().ReadChatType(typeId)) Dispatcher::Send(MsgDef::CHAT_READ_SUCCESS);
}

// The talk disappears here at once, without waiting for the server.
void ChatManager::ClearChatById(int64_t typeId) {
  ChatCache::instance().ClearChatById(typeId);
  NetworkService::GameClientSend(ProtoDef::CHAT_CLEAR_PRIVATE_LIST, Plain::Int64(typeId));
  Dispatcher::Send(MsgDef::MSG_APPEND);
}

void ChatManager::AppendTempPersonalChatType(const ChatPlayerVO& partner) {
  // Set before the event, so that who listens already finds the new talk as the current one.
  CurrentTypeId = partner.id;
  if (ChatCache::instance().AppendTempChatType(partner)) Dispatcher::Send(MsgDef::MSG_CHAT_TYPE_APPEND);
}

ChatType ChatManager::CurrentChatBarType() {
  // 0 stands for no choice yet. The default is then stored and read back by a second call, which
  // ends only because neither channel has the value 0. Once stored, it stays when the player joins
  // or leaves an alliance.
  if (int saved = LocalDataManager::GetInt(kBarChannel); saved != 0) return static_cast<ChatType>(saved);
  SetCurrentChatBarType(PlayerInfo::HasAlliance() ? ChatType::ALLIANCE : ChatType::WORLD);
  return CurrentChatBarType();
}

void ChatManager::SetCurrentChatBarType(ChatType type) {
  LocalDataManager::SetInt(kBarChannel, static_cast<int>(type));
}
