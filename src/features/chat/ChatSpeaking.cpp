// What the player says, what the game says to his alliance in his place, and what he shares.
#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/text/WordFilter.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/chat/ChatManager.h"
#include "features/chat/TranslatorManager.h"
#include "features/chat/ui/ReportShareConfirmPanel.h"
#include "features/hero/UserGeneral.h"
#include "features/skins/UserSkin.h"
#include "net/Ask.h"
#include "net/Messages.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/UserResource.h"
#include "proto/ChatMsg.pb.h"
#include "proto/CommonMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "proto/MailMsg.pb.h"
#include "proto/Report.pb.h"
#include "proto/WorldMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"

namespace {

std::string LanguageCode() {
  return std::string(TranslatorManager::ConvetLangToISO(Language::instance().Type()));
}

// Links come from buttons alone: what is typed like one stays text for every reader.
std::string WithoutLinks(std::string text) {
  constexpr std::string_view kLink = "[url=", kJoiner = "\u2060";
  // The word joiner goes in right after the bracket and has no width, so the text looks the same
  // but no longer matches. The search goes on behind that bracket and handles each further one.
  for (size_t at = text.find(kLink); at != text.npos; at = text.find(kLink, at + 1)) {
    text.insert(at + 1, kJoiner);
  }
  return text;
}

std::string ForOthers(const std::string& typed) {
  // Links are broken last, so that one which only arises from the filter's replacements is caught
  // as well.
  return WithoutLinks(WordFilter::Instance().replaceSensitive(typed, 0));
}

// The server expects the lower half of the partner's id there. Where that reads as a channel, readers would
// take the line for something else.
int PrivateType(int64_t partner) {
  // Partner 4294967396 (2^32 + 100) gives 100. Partner 4294967301 gives 5, which reads as a
  // channel, so PERSONAL goes instead. A lower half from 2^31 up turns negative and is sent like
  // that: 3000000000 becomes -1294967296.
  const auto type = static_cast<int32_t>(static_cast<uint32_t>(partner));
  return type >= 0 && type <= 10 ? static_cast<int>(ChatType::PERSONAL) : type;
}

}  // namespace

// Facts about the player as he is now. The broadcast and bookmark flags and the notice keep their
// defaults, and callers set those they need before the source goes to Speak.
ChatSource ChatManager::PackSource() {
  const UserGeneral& lord = UserGeneral::instance();
  ChatSource source;
  source.language = LanguageCode();
  source.vipLevel = lord.IsVipActive() ? lord.UserGeneralMsg().viplevel() : -1;
  source.power = lord.Power;
  source.skinGroup = UserSkin::instance().GetCurSkinGroupByType(UserSkin::BORDER);
  source.playerLevel = lord.UserGeneralMsg().level();
  return source;
}

// Fills in what every line has in common, with the player as the sender. The receiver and the time
// are left to the callers that need them. The text is taken as it is, so typed text must have gone
// through ForOthers before.
pb::ChatInfo ChatManager::Speak(ChatType type, std::string text, ChatSource source) {
  const pb::UserGeneralMsg& lord = UserGeneral::instance().UserGeneralMsg();
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  pb::ChatInfo info;
  info.set_type(static_cast<int>(type));
  info.set_fromuid(PlayerInfo::Uid());
  info.set_fromname(lord.name());
  info.set_fromico(std::to_string(lord.photo()));
  info.set_fromserverid(PlayerInfo::Kingdom());
  info.set_toserverid(PlayerInfo::Kingdom());
  info.set_fromallianceid(alliance.AllianceId);
  // Lines to the alliance go without the tag.
  if (type != ChatType::ALLIANCE) info.set_fromalliancetag(alliance.AllianceTag);
  info.set_message(std::move(text));
  info.set_source(source.Write());
  return info;
}

// Whatever isn't for the alliance goes to the world of the player's own kingdom. Private lines
// must therefore not come here; SendMessage sends them itself.
void ChatManager::Post(ChatType channel, pb::ChatInfo info, std::function<void(int status)> refused) {
  if (channel == ChatType::ALLIANCE) {
    pb::SendMessage2AllianceReq request;
    request.set_allianceid(NewAllianceManager::instance().AllianceId);
    *request.mutable_chatinfo() = std::move(info);
    Ask(this, ProtoDef::SEND_ALLIANCE_MESSAGE, request, nullptr, std::move(refused));
  } else {
    pb::SendMessage2WorldReq request;
    request.set_serverid(PlayerInfo::Kingdom());
    *request.mutable_chatinfo() = std::move(info);
    Ask(this, ProtoDef::SEND_WORLD_MESSAGE, request, nullptr, std::move(refused));
  }
}

std::function<void(int status)> ChatManager::TakeBack(const std::string& text) {
  // The place is fixed when the line is sent, because he may have opened another conversation, or
  // logged in as somebody else, by the time the refusal arrives. The text is kept as typed,
  // without the filter's changes, so that he can send it again.
  return [this, text, place = std::pair(PlayerInfo::Uid(), CurrentTypeId)](int) {
    std::string& kept = unsaid[place];
    // Several refused lines for one place are joined: "hi" and then "there" become "hi there".
    kept += kept.empty() ? text : ' ' + text;
    Dispatcher::Send(CHAT_UNSAID);
  };
}

std::string ChatManager::TakeUnsaid(int64_t conversation) {
  // Extracting removes the entry, so the text is handed out once and a second call gives an empty
  // string.
  auto found = unsaid.extract({PlayerInfo::Uid(), conversation});
  return found ? found.mapped() : "";
}

// ---- what he types

bool ChatManager::CheckChat() {
  // The wait depends on the conversation open now, but the last moment is shared by all of them.
  // After a private line at 100, the world is closed until 105 and open from 106.
  const int wait = CurrentTypeId == IdOf(ChatType::WORLD) ? CHAT_WAIT_TIME_WORLD : CHAT_WAIT_TIME_OTHER;
  const int now = TimeUtils::ServerTime();
  if (now - lastChatTime <= wait) {
    UIManager::Tell("chat.input.cd");
    return false;
  }
  // Only an accepted line moves the moment, so trying too early doesn't lengthen the wait.
  // SendMessage doesn't check this itself; whoever calls it has to ask first.
  lastChatTime = now;
  return true;
}

std::string ChatManager::FilterEmoji(std::string_view text) {
  constexpr char32_t kBasicPlane = 0xFFFF;
  std::string kept;
  while (!text.empty()) {
    // TakeCharacter also removes the character from the front of the text, which is what ends the
    // loop. Characters above U+FFFF are dropped, such as U+1F600, while U+2764 stays.
    const char32_t letter = Text::TakeCharacter(text);
    if (letter <= kBasicPlane) Text::Append(kept, letter);
  }
  return kept;
}

// Picks the route by the kind of the current conversation: a private line gets its own request,
// others go through Post. Both hand over TakeBack with the text as typed, so a refused line can be
// given back to him.
void ChatManager::SendMessage(const std::string& text) {
  const ChatTypeVO* conversation = ChatCache::instance().GetChatTypeById(CurrentTypeId);
  if (!conversation) return;
  SDKManager::instance().SDKTrackGameEvent(SDKManager::TRACK_EVENT_TYPE_SOCIAL, "chat_behavior", "1");
  pb::ChatInfo info = Speak(conversation->type, ForOthers(text), PackSource());
  if (conversation->type == ChatType::PERSONAL) {
    // For a private conversation typeId is the partner's id. This replaces the type that Speak has
    // set, while the full id travels in touid and in the request.
    info.set_type(PrivateType(conversation->typeId));
    info.set_touid(conversation->typeId);
    info.set_toname(conversation->partner.name);
    info.set_toico(conversation->partner.icon);
    info.set_time(TimeUtils::ServerTime());
    pb::SendMessage2PlayerReq request;
    request.set_uid(conversation->typeId);
    *request.mutable_chatinfo() = std::move(info);
    Ask(this, ProtoDef::SEND_PERSONAL, request, nullptr, TakeBack(text));
  } else {
    Post(conversation->type, std::move(info), TakeBack(text));
  }
  // Tells the game server only which kind of channel was used, not the text, and doesn't wait for
  // the answer to the line.
  NetworkService::GameClientSend(ProtoDef::SEND_MESSAGE_RECORD,
                                 Plain::Int32(static_cast<int>(conversation->type)));
}

void ChatManager::SendBroadCast(bool buyAndUse, const std::string& text) {
  ChatSource source = PackSource();
  source.isBroadCast = true;
  pb::TrumpetReq request;
  request.set_itemid(ChatVO::ITEM_BROADCAST_ID);
  request.set_isimmediately(buyAndUse);
  request.mutable_message()->set_serverid(PlayerInfo::Kingdom());
  *request.mutable_message()->mutable_chatinfo() = Speak(ChatType::WORLD, ForOthers(text), source);
  // TakeBack goes by the current conversation, so a refused broadcast returns to the one that was
  // open when it was sent, even if that isn't the world.
  Ask(this, ProtoDef::USE_BROAD_CAST, request, nullptr, TakeBack(text));
}

void ChatManager::ChatReport(const ChatVO& line) {
  pb::ChatReportReq request;
  request.set_uid(line.from.id);
  request.set_chatcontent(line.src_msg);
  // The method is static, so the singleton stands in as the owner of the request. Thanks appear
  // only when the server has accepted it.
  Ask(&instance(), ProtoDef::CHAT_REPORT, request, [] { UIManager::Tell("common.reportchat.success"); });
}

// ---- what the game says to the alliance

void ChatManager::SendSystemMessage(const ChatSystemMessage& notice) {
  ChatSource source;
  source.language = LanguageCode();
  source.power = UserGeneral::instance().Power;
  source.skinGroup = 0;
  source.notice = notice.Pack();
  const std::vector<Text::Argument> values(notice.pars.begin(), notice.pars.end());
  pb::ChatInfo info = Speak(ChatType::ALLIANCE, Text::Format(Language::GetLang(notice.key), values), source);
  // Speak has entered the player as the sender; these lines put the system in his place. They have
  // to follow it, or it would overwrite them.
  info.set_fromuid(ChatVO::kSystem);
  info.set_fromname(Language::GetLang("chat.system.playername"));
  info.set_fromico("1");
  info.set_toallianceid(NewAllianceManager::instance().AllianceId);
  // No refusal handler is given, since he typed nothing that could be handed back.
  Post(ChatType::ALLIANCE, std::move(info));
}

void ChatManager::SendAlliancePosToMessage(int type, const std::string& playerName,
                                           const std::string& leaderName, const std::string& officerName) {
  using Notice = ChatSystemMessage;
  // The officer's name is the language key of a title. The translated title goes into pars for the
  // sender's text, the key itself into otherPars, where Shown expects a number it can look up.
  const std::string post = Language::GetLang(officerName);
  switch (type) {
    case NewAllianceManager::JOIN_ALLIANCE:
      return SendSystemMessage({"chat.system.joinalliance", {playerName}, {}, Notice::ALLIANCE_JOIN});
    case NewAllianceManager::PROMOTE:
      return SendSystemMessage(
          {"chat.system.promote", {playerName, leaderName, post}, {officerName}, Notice::ALLIANCE_PROMOTE});
    case NewAllianceManager::DEMOTE:
      return SendSystemMessage(
          {"chat.system.demote", {playerName, leaderName, post}, {officerName}, Notice::ALLIANCE_DEMOTE});
    case NewAllianceManager::TRANSFER:
      // Here the leader comes first, unlike in the other notices. The order must fit the
      // placeholders of the text, because Shown fills them in the order of pars. A type without a
      // case sends nothing.
      return SendSystemMessage(
          {"chat.system.transfer", {leaderName, playerName}, {}, Notice::ALLIANCE_TRANSFER});
    case NewAllianceManager::REPLACE:
      return SendSystemMessage(
          {"chat.system.replace", {playerName, leaderName}, {}, Notice::ALLIANCE_REPLACE});
  }
}

void ChatManager::SendEquipmentToAlliance(int equipmentId) {
  if (!PlayerInfo::HasAlliance()) return;
  // The coloured item name serves only the sender's text. Shown takes just the player's name from
  // pars and makes the item's name from the id in otherPars.
  SendSystemMessage({"common.broadcast.equipment",
                     {UserGeneral::instance().UserGeneralMsg().name(), InItsColour(equipmentId)},
                     {std::to_string(equipmentId)},
                     ChatSystemMessage::EQUIPMENT});
}

// Members see it as a rally that they can join.
void ChatManager::StartRally(const Message& message) {
  auto* march = MsgDef::MSG_RALLY_START.In(message);
  if (!march || !PlayerInfo::HasAlliance()) return;
  // The exchange stores this march and compares it with the one before, so a repeated event posts
  // nothing: marches 7, 7, 8 give two lines. It comes after the alliance check, so that a march
  // seen without an alliance doesn't count as posted.
  if (std::exchange(postedRally, march->marchid()) == march->marchid()) return;
  // The message is the march itself as JSON, not readable text; the receiver id kRally below marks
  // the line as a rally.
  pb::ChatInfo info = Speak(ChatType::ALLIANCE, Messages::ToJson(*march), PackSource());
  info.set_touid(ChatVO::kRally);
  info.set_time(TimeUtils::ServerTime());
  Post(ChatType::ALLIANCE, std::move(info));
}

// ---- what he shares

// Once a minute each. The texts are those that begin with this key.
void ChatManager::Share(int& lastTime, const std::string& texts, ChatType channel,
                        const std::function<void()>& post) {
  constexpr int kMinute = 60;
  const int now = TimeUtils::ServerTime();
  if (now - lastTime < kMinute) return UIManager::Tell(texts + ".time");
  if (channel == ChatType::ALLIANCE && !PlayerInfo::HasAlliance()) return UIManager::Tell(texts + ".tip");
  post();
  lastTime = now;
  UIManager::Tell(texts + (channel == ChatType::ALLIANCE ? ".success" : ".world.success"));
}

void ChatManager::ShareReport(const pb::UserMailMsg& mail, const pb::ReportFightResp& report) {
  const pb::DBReportFight& fight = report.pvpreport();
  const pb::SimpleUserProfileResp& attacker = fight.attacker().baseinfo().owner();
  const pb::SimpleUserProfileResp& defender = fight.defender().baseinfo().owner();
  // Anyone who isn't the attacker counts as the defender, and the opponent is the other side's
  // owner.
  const bool isAttacker = attacker.uid() == PlayerInfo::Uid();
  SharedReport shared{.id = mail.reportid(),
                      .isAttacker = isAttacker,
                      .opponent = isAttacker ? defender.name() : attacker.name(),
                      .result = fight.result(),
                      .mailType = mail.mailtype(),
                      .sendTime = mail.sendtime(),
                      .title = mail.title(),
                      .subTitle = mail.subtitle(),
                      .content = mail.content()};
  for (const pb::StringPairMsg& pair : mail.paramlist().pairlist())
    shared.pars.emplace_back(pair.key(), pair.value());
  // The choice comes after this method has returned, so the callback holds its own copy of the
  // report instead of references to the mail. The inner lambda may use references, as Share runs
  // it before returning.
  UIManager::Open(
      ShareChoice{Language::GetLang("report.share.channel.title"), [this, shared](ChatType channel) {
                    Share(lastShareTime, "chat.sharemail", channel,
                          [&] { Post(channel, Speak(channel, shared.Link(), PackSource())); });
                  }});
}

void ChatManager::ShareBookMarks(int kingdom, int x, int y) {
  const SharedPlace place{kingdom, x, y};
  UIManager::Open(
      ShareChoice{Language::GetLang("bookmark.share.channel.title"), [this, place](ChatType channel) {
                    Share(lastShareBookmark, "chat.sharebookmark", channel, [&] {
                      // The source is packed when the channel is chosen, not when the panel opens,
                      // so it holds the facts of that moment. The flag tells readers that the line
                      // is a bookmark.
                      ChatSource source = PackSource();
                      source.isBookMark = true;
                      Post(channel, Speak(channel, place.Message(), source));
                    });
                  }});
}
