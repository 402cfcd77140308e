/*
 * Turns coordinate pairs in message text into link markup and, when the player touches such a
 * link, hands the point to the world map. Writing and reading share one address form: CoordLink
 * puts a '*' before each number and OpenUrl splits the address at the '*' again, so the two must
 * change together. The jump itself is left to focusWorldPoint; until that is set, OpenUrl returns
 * false.
 */
#include "ui/MapLinks.h"

#include <regex>

#include "engine/text/Text.h"

std::function<void(int, int, std::optional<int>)> Utils::focusWorldPoint;

namespace {
constexpr std::string_view kCoordinate = "http://map.marchland.example/", kBookmark = "Vornish_bookmark";

const std::regex& CoordinatePattern() {
  static const auto* pattern = [] {
    // Four digits match only when the first two are each 0 or 1, so up to 1199; other numbers have
    // at most three.
    const std::string number = "([0-1][0-1]\\d{2}|[0-9][0-9]\\d{0,1}|[0-9]\\d{0,1})";
    return new std::regex(number + "(:|,|;)" + number, std::regex::optimize);
  }();
  return *pattern;
}

// Most texts don't, and the pattern takes its time.
bool MayHoldCoordinates(std::string_view text) {
  auto isDigit = [](char letter) { return letter >= '0' && letter <= '9'; };
  for (size_t at = text.find_first_of(":,;"); at != text.npos; at = text.find_first_of(":,;", at + 1)) {
    if (at > 0 && at + 1 < text.size() && isDigit(text[at - 1]) && isDigit(text[at + 1])) return true;
  }
  return false;
}

}  // namespace

std::string Utils::CoordLink(const std::string& x, const std::string& y, const std::string& text) {
  return Concat("[url=", kCoordinate, '*', x, '*', y, "][u][00519d]", text, "[-][/u][/url]");
}

std::string Utils::WithCoordLinks(const std::string& content) {
  std::string shown;
  auto rest = content.cbegin();
  if (MayHoldCoordinates(content)) {
    for (std::sregex_iterator found(content.begin(), content.end(), CoordinatePattern()), end; found != end;
         ++found) {
      shown.append(rest, (*found)[0].first);
      // Group 2 is the separator, so the second number is group 3.
      shown += CoordLink(found->str(1), found->str(3), found->str());
      rest = (*found)[0].second;
    }
  }
  const bool hasLink = rest != content.cbegin();
  shown.append(rest, content.cend());
  return hasLink ? shown : shown + "[-]";
}

bool Utils::OpenUrl(const Label* label) {
  std::string address = label->UrlAtLastTouch();
  bool isPoint = address.find(kCoordinate) != std::string::npos;
  if (!isPoint && address.find(kBookmark) == std::string::npos) return false;
  std::vector<std::string_view> parts = Text::Split(std::string_view(address), '*');
  auto number = [&](size_t i) { return i < parts.size() ? Text::Parse<int>(parts[i]) : std::nullopt; };
  // Split at '*', a point is prefix, x, y and a bookmark is prefix, kingdom, x, y. A missing part
  // gives no number, and then nothing is opened.
  std::optional<int> kingdom = isPoint ? std::nullopt : number(1);
  std::optional<int> x = number(isPoint ? 1 : 2), y = number(isPoint ? 2 : 3);
  if (!x || !y || (!isPoint && !kingdom) || !focusWorldPoint) return false;
  focusWorldPoint(*x, *y, kingdom);
  return true;
}
