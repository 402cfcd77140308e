/*
 * Writes and reads the marked-up strings that travel with chat lines. Writing and reading must
 * agree on separators and positions: "&" joins the facts of a ChatSource, "*" the parts of a link.
 * A ChatSystemMessage is packed as JSON and then stands as one part of a ChatSource, so it must
 * hold no "&" itself. Reading gives defaults or an empty optional where something doesn't fit, and
 * the Shown methods build the visible text afresh from the values that were read.
 */
#include "features/chat/ChatMarkup.h"

#include <algorithm>
#include <span>

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/AllianceTables.h"
#include "engine/text/Text.h"
#include "features/mail/MailKind.h"
#include "ui/PlayerText.h"
#include "ui/UiUtils.h"

namespace {

constexpr std::string_view kNoticeMark = "<JSON>";
constexpr std::string_view kPlaceLink = "Vornish_bookmark";
constexpr int kMapTiles = 1200;

// Names and texts stand between marks that they must not hold themselves: their like takes their place.
std::string Between(std::string_view text) {
  // Going byte by byte is right for UTF-8 too, since an ASCII mark never occurs inside a longer
  // character. "[A]*b" becomes "［A］＊b"; a raw "*" would add a part to the link, and
  // SharedReport::Read would refuse it.
  static constexpr std::pair<char, std::string_view> kLike[] = {
      {'*', "＊"}, {'[', "［"}, {']', "］"}, {',', "，"}, {';', "；"}};
  std::string written;
  for (char letter : text) {
    auto like = std::ranges::find(kLike, letter, &std::pair<char, std::string_view>::first);
    like == std::end(kLike) ? written += letter : written += like->second;
  }
  return written;
}

// The key of a title that members of an alliance can have.
bool IsPost(int text) {
  return std::ranges::any_of(ConfigLoader::Get<ConfAllianceOfficial>().dict,
                             [=](const auto& post) { return post.ShortName == text; });
}

// Fills it when the part is there and reads as a number.
template<class T>
void Take(const std::vector<std::string_view>& parts, size_t index, T& value) {
  // A missing or unreadable part leaves the value as the caller set it, so the caller's default
  // decides what that means.
  if (index >= parts.size()) return;
  if (auto number = Text::Parse<T>(parts[index])) value = *number;
}

}  // namespace

std::string InItsColour(int quality, std::string_view name) {
  // The closing "[-]" keeps the colour from running on into the text after the name.
  return Concat(RewardIds::GetItemHexColorByQuality(quality), name, "[-]");
}

std::string InItsColour(int itemId) {
  return InItsColour(RewardIds::GetQualityByCommonID(itemId), RewardIds::GetCommonItemName(itemId));
}

// ---- facts about the sender

ChatSource ChatSource::Read(std::string_view text) {
  ChatSource source;
  // Without any "&" the whole text is the language, and the border group becomes 0 instead of the
  // default -1.
  if (text.find('&') == text.npos) {
    source.language = text;
    source.skinGroup = 0;
    return source;
  }
  const auto parts = Text::Split(text, '&');
  source.language = parts[0];
  int broadCast = 0, bookMark = 0;
  // Positions follow Write: "en&3&1500&2&0&1&&12" gives VIP level 3, power 1500, border group 2,
  // no broadcast, a bookmark, an empty notice and player level 12. A shorter text keeps the
  // defaults for what it lacks.
  Take(parts, 1, source.vipLevel);
  Take(parts, 2, source.power);
  Take(parts, 3, source.skinGroup);
  Take(parts, 4, broadCast);
  Take(parts, 5, bookMark);
  if (parts.size() > 6) source.notice = parts[6];
  Take(parts, 7, source.playerLevel);
  source.isBroadCast = broadCast == 1;
  source.isBookMark = bookMark == 1;
  return source;
}

std::string ChatSource::Write() const {
  // Read finds each fact by its position, so a new one belongs at the end.
  return Concat(language, '&', vipLevel, '&', power, '&', skinGroup, '&', isBroadCast ? 1 : 0, '&',
                isBookMark ? 1 : 0, '&', notice, '&', playerLevel);
}

// ---- notices of the game

std::string ChatSystemMessage::Pack() const {
  std::string json;
  // A raw "&" would cut the notice in two when ChatSource::Read splits the source. In JSON it can
  // stand only inside a string, where the escape means the same letter and parsing brings it back.
  for (char letter : ToJson(*this)) letter == '&' ? json += "\\u0026" : json += letter;
  return Concat(kNoticeMark, json, kNoticeMark);
}

std::optional<ChatSystemMessage> ChatSystemMessage::Unpack(const std::string& notice) {
  if (!notice.starts_with(kNoticeMark)) return {};
  // Both searches take the mark as a set of characters, not as a word. They skip those from either
  // end and stop at the braces of the JSON.
  const size_t first = notice.find_first_not_of(kNoticeMark), last = notice.find_last_not_of(kNoticeMark);
  if (first == notice.npos) return {};
  return FromJson<ChatSystemMessage>(std::string_view(notice).substr(first, last + 1 - first));
}

std::optional<std::string> ChatSystemMessage::Shown() const {
  static constexpr const char* kTexts[] = {nullptr,
                                           "chat.system.joinalliance",
                                           "chat.system.promote",
                                           "chat.system.demote",
                                           "chat.system.transfer",
                                           "chat.system.replace",
                                           "common.broadcast.equipment"};
  constexpr int kLongestName = 30;
  // The type is whatever the sender wrote, so this must come before it indexes kTexts.
  if (type <= NONE || type > EQUIPMENT) return {};
  const bool namesPost = type == ALLIANCE_PROMOTE || type == ALLIANCE_DEMOTE, namesItem = type == EQUIPMENT;
  // A promotion arrives with player, leader and title in pars, but the title is in the sender's
  // language. Only the first two are used, and the title is made again from otherPars[0].
  const size_t names = namesItem || type == ALLIANCE_JOIN ? 1 : 2;
  if (pars.size() < names) return {};
  std::vector<std::string> values;
  for (const std::string& name : std::span(pars).first(names)) {
    if (Text::Length(name) > kLongestName) return {};
    values.push_back(AsWritten(name));
  }
  if (namesPost || namesItem) {
    const int id = otherPars.empty() ? 0 : Text::Parse<int>(otherPars[0]).value_or(0);
    // The number must be the key of an alliance title, or an item that has a name. Otherwise a
    // sender could have any text of the game shown here.
    if (namesPost ? !IsPost(id) : RewardIds::GetCommonItemName(id).empty()) return {};
    values.push_back(namesPost ? Language::GetLang(id) : InItsColour(id));
  }
  const std::vector<Text::Argument> arguments(values.begin(), values.end());
  return Text::TryFormat(Language::GetLang(kTexts[type]), arguments);
}

// ---- what players share

std::string SharedReport::Link() const {
  std::string values;
  for (auto& [key, value] : pars) values += Concat(Between(key), ',', Between(value), ';');
  // With the closing "$" these are eleven parts, the number that Read insists on. The pairs fill a
  // single part, as "key,value;" one after another.
  return Concat("[url=", id, '*', isAttacker ? "True" : "False", '*', Between(opponent), '*', result, '*',
                mailType, '*', Between(title), '*', Between(subTitle), '*', sendTime, '*', Between(content),
                '*', values, "*$] [/url]");
}

std::optional<SharedReport> SharedReport::Read(std::string_view message) {
  constexpr size_t kParts = 11;
  const auto address = UiUtils::GetUrlFromText(message);
  if (!address) return {};
  const auto parts = Text::Split(std::string_view(*address), '*');
  if (parts.size() != kParts) return {};
  const auto id = Text::Parse<int64_t>(parts[0]);
  const auto result = Text::Parse<int>(parts[3]), type = Text::Parse<int>(parts[4]);
  const auto time = Text::Parse<int>(parts[7]);
  const bool isAttacker = parts[1] == "True" || parts[1] == "true";
  if (!id || !result || !type || !time || (!isAttacker && parts[1] != "False" && parts[1] != "false"))
    return {};
  const MailKind* kind = MailKind::Find(*type);
  if (!kind || !kind->canShare) return {};
  // The mail's texts and pairs are left empty, as Shown needs only the side, the result and the
  // opponent.
  return SharedReport{.id = *id,
                      .isAttacker = isAttacker,
                      .opponent = std::string(parts[2]),
                      .result = *result,
                      .mailType = *type,
                      .sendTime = *time};
}

std::string SharedReport::Shown() const {
  // The result is told from the attacker's side and has to be turned for a defender: result 2
  // shared by the defender reads as "chat.report.defender.fail". Any other result counts as the
  // defender's success.
  const bool attackerWon = result == kAttackerWon;
  const char* key = isAttacker    ? attackerWon ? "chat.report.attack.success" : "chat.report.attack.fail"
                    : attackerWon ? "chat.report.defender.fail"
                                  : "chat.report.defender.success";
  return Text::Format(Language::GetLang(key), AsWritten(opponent));
}

std::string SharedPlace::Message() const {
  return Written("[u]", "[/u]");
}

std::string SharedPlace::Shown() const {
  return Written("[u][00519d]", "[-][/u]");
}

std::string SharedPlace::Plain() const {
  return Text::Format(Language::GetLang("chat.bookmark.message"), Name());
}

std::string SharedPlace::Name() const {
  return Text::Format(Language::GetLang("collect_pos_k_x_y"), kingdom, x, y);
}

std::string SharedPlace::Written(std::string_view before, std::string_view after) const {
  return Text::Format(
      Language::GetLang("chat.bookmark.message"),
      Concat("[url=", kPlaceLink, '*', kingdom, '*', x, '*', y, "*$]", before, Name(), after, "[/url]"));
}

std::optional<SharedPlace> SharedPlace::Read(std::string_view message) {
  const auto address = UiUtils::GetUrlFromText(message);
  if (!address || !address->starts_with(kPlaceLink)) return {};
  const auto parts = Text::Split(std::string_view(*address), '*');
  // Tile 0 is valid, so -1 marks a coordinate that was missing or unreadable. For the kingdom the
  // default 0 does that.
  SharedPlace place{.x = -1, .y = -1};
  Take(parts, 1, place.kingdom);
  Take(parts, 2, place.x);
  Take(parts, 3, place.y);
  auto isOnMap = [](int tile) { return tile >= 0 && tile < kMapTiles; };
  // Tiles run from 0 to 1199; 1200 is already off the map.
  if (place.kingdom < 1 || !isOnMap(place.x) || !isOnMap(place.y)) return {};
  return place;
}
