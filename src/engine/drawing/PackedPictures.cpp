/*
 * Hands out pictures by name, from a sheet if one has them, or else by running the code that draws
 * them. Add fills the table from a sheet and its list, and Of looks there first. What Of has to
 * draw isn't kept here: it goes to the caller, and to the taker if one is set, so a second call
 * draws it again.
 */
#include "engine/drawing/PackedPictures.h"

#include <map>
#include <string>
#include <vector>

#include "engine/drawing/TexturePage.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"

namespace {

struct State {
  std::map<std::string, PackedPicture, std::less<>> packed;
  std::vector<std::shared_ptr<Texture>> sheets;  // a part doesn't keep its sheet's place
  PackedPictures::Taker taker;
};
// Made at the first use and never destroyed, so it doesn't depend on the order in which statics
// are set up and torn down.
State& The() {
  static auto* state = new State;
  return *state;
}

// None for a line that makes no sense.
std::optional<PackedPicture> Read(const PageTexture& sheet, std::string_view line) {
  std::vector<std::string_view> words = Text::Split(line, ' ');
  if (words.size() != 8) return std::nullopt;
  float numbers[8];
  for (size_t i = 0; i < words.size(); ++i) {
    const std::optional<float> number = Text::Parse<float>(words[i]);
    if (!number) return std::nullopt;
    numbers[i] = *number;
  }
  const auto width = static_cast<float>(sheet.Width()), height = static_cast<float>(sheet.Height());
  const bool isWithin = numbers[0] >= 0 && numbers[1] >= 0 && numbers[2] >= 1 && numbers[3] >= 1 &&
                        numbers[0] + numbers[2] <= width && numbers[1] + numbers[3] <= height;
  if (!isWithin) return std::nullopt;
  // The sheet can be a part of a page itself, so its corner is added: 16 on a sheet that begins at
  // 100 is 116 on the page.
  const PixelRect region{sheet.region.x + static_cast<int>(numbers[0]),
                         sheet.region.y + static_cast<int>(numbers[1]), static_cast<int>(numbers[2]),
                         static_cast<int>(numbers[3])};
  return PackedPicture{std::make_shared<PageTexture>(sheet.page, region, false),
                       {numbers[4], numbers[5]},
                       {numbers[6], numbers[7]}};
}

}  // namespace

PackedPicture PackedPictures::Of(std::string_view name, const Make& draw) {
  const State& state = The();
  if (auto found = state.packed.find(name); found != state.packed.end()) return found->second;
  // Above 1 while one picture draws another, so that only the outermost is told of.
  static int depth = 0;
  ++depth;
  PackedPicture drawn = draw();
  if (--depth == 0 && state.taker) state.taker(name, drawn);
  return drawn;
}

bool PackedPictures::Has(std::string_view name) {
  return The().packed.contains(name);
}

void PackedPictures::Add(const std::shared_ptr<Texture>& sheet, std::string_view list) {
  auto& whole = static_cast<PageTexture&>(*sheet);
  whole.SendAhead();
  The().sheets.push_back(sheet);
  for (std::string_view line : Text::Split(list, '\n')) {
    if (line.empty()) continue;
    // The name ends at the tab and may contain blanks. Without a tab the rest is empty, which Read
    // refuses, and the line is logged and skipped.
    const size_t end = std::min(line.find('\t'), line.size());
    std::optional<PackedPicture> picture = Read(whole, line.substr(std::min(end + 1, line.size())));
    if (picture) {
      The().packed.insert_or_assign(std::string(line.substr(0, end)), std::move(*picture));
    } else {
      Log::Warning("a sheet of pictures has no place for ", line);
    }
  }
}

void PackedPictures::TellOfDrawn(Taker taker) {
  The().taker = std::move(taker);
}
