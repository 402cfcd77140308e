/*
 * Turns a chat line from the server into one that can be shown, and sums up conversations for a
 * list. The constructors copy the sender, the receiver and the details sent along, then pass the
 * message to Invite, Read or ReadNotice. Text that the game words itself goes through Write, which
 * keeps a closure in `wording` and its result in src_msg. Whether `wording` is set then decides
 * how Shown treats the text, whether it can be translated and whether a system line counts as
 * forged. TakeLanguage runs the closure again after a change of language.
 */
#include "features/chat/ChatVO.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EventWarTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/chat/ChatDB.h"
#include "features/chat/TranslatorManager.h"
#include "features/hero/UserGeneral.h"
#include "net/Messages.h"
#include "player/PlayerInfo.h"
#include "proto/ChatMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/MapLinks.h"
#include "ui/PlayerText.h"
#include "ui/UiUtils.h"
#include "world/marches/WorldMapMarch.h"

namespace {

ChatPerson Sender(const pb::ChatInfo& info) {
  return {.id = info.fromuid(),
          .name = info.fromname(),
          .icon = info.fromico(),
          .server = info.fromserverid(),
          .allianceId = info.fromallianceid(),
          .allianceTag = info.fromalliancetag()};
}

ChatPerson Receiver(const pb::ChatInfo& info) {
  return {.id = info.touid(),
          .name = info.toname(),
          .icon = info.toico(),
          .server = info.toserverid(),
          .allianceId = info.toallianceid(),
          .allianceTag = info.toallianceidtag()};
}

// Ids from 0 to 10 are channels and are cast as they are, so 2 gives ALLIANCE. Anything else is
// the other player's id, so 5000 gives PERSONAL.
ChatType TypeOf(int64_t typeId) {
  return IsPrivate(typeId) ? ChatType::PERSONAL : static_cast<ChatType>(typeId);
}

// An id that the table lacks gives an empty name, and the rally's title then falls back to
// coordinates alone.
template<class Table>
std::string BossName(int bossId) {
  for (const auto& boss : ConfigLoader::Get<Table>().dict) {
    if (boss.BossId == bossId) return Language::GetLang(boss.Name);
  }
  return {};
}

// Whom a rally goes against; empty for what has no name.
std::string TargetName(const pb::WorldPointMsg& target) {
  using Point = pb::WorldPointMsg;
  switch (target.pointtype()) {
    case Point::PLAYER_CITY:
      // The tag counts only together with an alliance id above 0; otherwise the name stands
      // without one.
      return UiUtils::GetUserNameWithAllianceTag(target.owner().name(),
                                                 target.owner().aid() > 0 ? target.owner().tag() : "");
    case Point::DARKNESS:
      return WorldMapMarch::GetWorldPointName_WorldBuilding(target.point().x(), target.point().y());
    case Point::RALLY_BOSS:
      return Language::GetLang("worldmap_collect_camp_name");
    case Point::ALLIANCE_TOWER:
      return UiUtils::GetUserNameWithAllianceTag(Language::GetLang("alliance_fort_name"), target.atag());
    case Point::ALLIANCE_BOSS:
      return BossName<ConfEventBossAlliance>(target.expandinfo().allianceboss().bossid());
    case Point::ROOKIE_BOSS:
      return BossName<ConfEventBossNewPlayer>(target.expandinfo().rookieboss().bossid());
    default:
      return {};
  }
}

}  // namespace

int ChatPerson::Photo() const {
  return Text::Parse<int>(icon).value_or(1);
}

std::string ChatPerson::FullName() const {
  return UiUtils::GetUserNameWithAllianceTag(name, allianceTag);
}

ChatVO::ChatVO(const pb::ChatInfo& info, int64_t typeId)
    : type(TypeOf(typeId)),
      typeId(typeId),
      msgId(info.msgid()),
      send_time(info.time()),
      from(Sender(info)),
      to(Receiver(info)) {
  const ChatSource source = ChatSource::Read(info.source());
  language = source.language;
  playerLevel = source.playerLevel;
  power = source.power;
  from.skinGroup = source.skinGroup;
  _vipLevel = source.vipLevel;
  // The raw message is the default. Write replaces it when one of the branches below recognises
  // something the game words itself.
  src_msg = info.message();
  constexpr int kInvitation = 1;  // among private lines
  // The system check comes first, so a line under the game's id never reaches Read. If ReadNotice
  // finds nothing to tell, `wording` stays empty and IsForged becomes true.
  if (IsSystem()) {
    ReadNotice(source);
  } else if (type == ChatType::PERSONAL && info.msgtype() == kInvitation) {
    Invite();
  } else {
    Read(info.message(), source);
  }
  // Stored translations exist for players' own words, so this must follow the branches that may
  // set `wording`.
  if (!wording) trans_msg = ChatDB::instance().Translation(Key());
}

// The alliance comes from its own message and must be in `from` before Invite, whose closure
// copies the tag.
ChatVO::ChatVO(const pb::ChatInfo& info, const pb::ChatAllianceInfo& alliance)
    : type(ChatType::ALLIANCE_INVITE),
      typeId(IdOf(ChatType::ALLIANCE_INVITE)),
      msgId(info.msgid()),
      send_time(info.time()),
      from(Sender(info)),
      to(Receiver(info)) {
  from.allianceId = alliance.allianceid();
  from.allianceTag = alliance.tag();
  Invite();
}

// A fresh person drops the former name, portrait and alliance. The system id together with a
// wording is what keeps IsForged false.
void ChatVO::Announce(Wording words) {
  from = ChatPerson();
  from.id = kSystem;
  Write(std::move(words), {ChatSignVO::WORLD_BROADCAST});
}

// Runs the closure at once, so `own` must hold a callable. It must also own what it uses, since
// TakeLanguage calls it again much later.
void ChatVO::Write(Wording own, ChatSignVO sign) {
  wording = std::move(own);
  src_msg = wording();
  signVo = std::move(sign);
}

// The text may have another length now, so both row heights go back to 0, the translated one
// through SetTranslation.
void ChatVO::TakeLanguage() {
  if (wording) src_msg = wording();
  ItemHeight = 0;
  SetTranslation(wording ? "" : ChatDB::instance().Translation(Key()));
}

void ChatVO::Invite() {
  Write(
      [name = AsWritten(from.name), tag = AsWritten(from.allianceTag)] {
        return Text::Format(Language::GetLang("chat.alliance.invite.msg"), name, tag);
      },
      {ChatSignVO::ALLIANCE});
}

// Tries the rally first, known by its receiver, then a shared report, then the flags of the
// source. A message that fits none of them keeps its raw text and has no `wording`.
void ChatVO::Read(const std::string& message, const ChatSource& source) {
  if (type == ChatType::ALLIANCE && to.id == kRally) return ReadRally(message);
  if (auto report = SharedReport::Read(message)) {
    return Write([shared = *report] { return shared.Shown(); }, {ChatSignVO::REPORT, *report});
  }
  // Sets the sign without Write, so the text remains the player's own and can still be translated.
  // A bookmark that can be read replaces this sign below.
  if (source.isBroadCast && type == ChatType::WORLD) signVo = {ChatSignVO::WORLD_BROADCAST};
  if (source.isBookMark) {
    if (auto place = SharedPlace::Read(message))
      Write([shared = *place] { return shared.Shown(); }, {ChatSignVO::BOOKMARK});
  }
}

// Only the alliance's notices come this way.
void ChatVO::ReadNotice(const ChatSource& source) {
  // On other channels the line is left without `wording`, and so counts as forged.
  if (type != ChatType::ALLIANCE) return;
  const auto notice = ChatSystemMessage::Unpack(source.notice);
  // A notice without a text now is not written at all. The fallback to "" covers a later call of
  // the closure that yields none.
  if (notice && notice->Shown())
    Write([told = *notice] { return told.Shown().value_or(""); }, {ChatSignVO::ALLIANCE_BEHAVIOUR});
}

void ChatVO::ReadRally(const std::string& message) {
  // The closure and the sign share this one message, which lives as long as either of them.
  auto march = std::make_shared<pb::WorldMarchResp>();
  if (!Messages::FromJson(message, *march)) {
    Log::Error("a rally in the chat can't be read");
    src_msg = Text::Format(Language::GetLang("chat.alliancerally.title"), "", "");
    return;
  }
  // Looks the target's name up on each call, so that it follows the reader's language. Without a
  // name, a target at 120, 340 gets the title that has just these two numbers.
  auto call = [march] {
    const pb::MarchPoint& place = march->targetpoint();
    const std::string name = TargetName(march->targetpointinfo());
    return name.empty() ? Text::Format(Language::GetLang("chat.alliancerally.title"), place.x(), place.y())
                        : Text::Format(Language::GetLang("chat.alliancerally.titlewithname"), place.x(),
                                       place.y(), AsWritten(name));
  };
  Write(call, {.type = ChatSignVO::RALLY, .march = march});
}

bool ChatVO::IsSelf() const {
  // The check against 0 keeps a line without a sender from matching a player id that is 0 too.
  return from.id == PlayerInfo::Uid() && from.id != 0;
}

// The player's own lines show the present level, even old ones. Others keep the level sent with
// the line, or -1 when none was read, which IsVIP treats like 0.
int ChatVO::vipLevel() const {
  return IsSelf() ? UserGeneral::instance().UserGeneralMsg().viplevel() : _vipLevel;
}

bool ChatVO::IsVIP() const {
  return IsSelf() ? UserGeneral::instance().IsVipActive() : _vipLevel > 0;
}

std::string ChatVO::title() const {
  if (IsSystem()) return Language::GetLang("chat.system.playername");
  if (type == ChatType::ALLIANCE_INVITE) return Language::GetLang("chat.type.invitealliance.name");
  return type == ChatType::ALLIANCE ? from.name : from.FullName();
}

std::string ChatVO::mesageTime() const {
  return TimeUtils::FormatTime(send_time);
}

std::string ChatVO::Shown(const std::string& text, bool withLinks) const {
  // Compares addresses, not contents, to tell src_msg from trans_msg. Text written by the game
  // passes unchanged, while a translation or a player's words go through AsWritten. A copy of
  // src_msg would be taken for typed text.
  std::string shown = wording && &text == &src_msg ? text : AsWritten(text);
  return withLinks ? Utils::WithCoordLinks(shown) : shown;
}

std::string ChatVO::Copied() const {
  // Typed text that happens to look like a shared place is copied as it stands, since it has no
  // `wording`.
  const auto place = wording ? SharedPlace::Read(src_msg) : std::nullopt;
  return place ? place->Plain() : src_msg;
}

bool ChatVO::CanTranslate() const {
  return !wording && language != TranslatorManager::ConvetLangToISO(Language::instance().Type());
}

// ItemHeight is kept because the original text hasn't changed; only the translated row needs
// measuring again.
void ChatVO::SetTranslation(std::string text) {
  trans_msg = std::move(text);
  isShowTranslation = false;
  ItemTransHeight = 0;
}

std::string ChatVO::messageSummary() const {
  if (type != ChatType::ALLIANCE_INVITE) return Shown(src_msg, false);
  return Text::Format(Language::GetLang("chat.allianceinvite.tips"), AsWritten(from.name));
}

std::string ChatVO::messageSummaryWithName() const {
  // Without this an empty line would show as a name with nothing after it.
  if (src_msg.empty()) return {};
  if (type == ChatType::ALLIANCE_INVITE) return messageSummary();  // names him by itself
  const std::string name = IsSystem() ? Language::GetLang("chat.system.playername") : from.FullName();
  // Only the name needs AsWritten here, as messageSummary has already prepared its own part.
  return Text::Format(Language::GetLang("common_caption"), AsWritten(name), messageSummary());
}

// ---- conversations

std::string ChatTypeVO::typeTitle() const {
  if (type == ChatType::WORLD) return Language::GetLang("chat.type.world.name");
  if (type == ChatType::ALLIANCE) {
    return Language::GetLang(PlayerInfo::HasAlliance() ? "chat.type.alliance.name"
                                                       : "chat.type.invitealliance.name");
  }
  return partner.FullName();
}

std::string ChatTypeVO::lastMessageSummary() const {
  // Without an alliance the hint takes precedence over lines that are still in the conversation.
  // lastMesageTime leaves out the time in the same case, so the hint carries none.
  const bool waitsForAlliance = type == ChatType::ALLIANCE && !PlayerInfo::HasAlliance();
  if (waitsForAlliance) return Language::GetLang("chat.tip.invitealliance");
  return lastChat() ? lastChat()->messageSummary() : Language::GetLang("chat.tip.empty");
}

std::string ChatTypeVO::lastMesageTime() const {
  const bool waitsForAlliance = type == ChatType::ALLIANCE && !PlayerInfo::HasAlliance();
  return lastChat() && !waitsForAlliance ? lastChat()->mesageTime() : "";
}
