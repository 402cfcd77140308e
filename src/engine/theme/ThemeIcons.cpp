/*
 * Keeps a registry of signs and finds the one that suits a sprite's name. Add fills it with
 * pointers to rows that other files own, along with a map from each word to its row. Draw looks a
 * sign up by its own name, while DrawFor and NameFor split a sprite's name into words and let Find
 * choose. Either way the row's function draws through a SignBrush, which places and scales shapes
 * and answers questions about the name, so one row can vary by colour, rank or word. A brush can
 * also draw other signs, which leads back into Draw and DrawFor.
 */
#include "engine/theme/ThemeIcons.h"

#include <algorithm>
#include <map>

#include "engine/text/Text.h"
#include "engine/values/Log.h"

namespace {

using Sign = ThemeIcons::Sign;

struct Known {
  std::vector<const Sign*> signs;
  std::map<std::string_view, const Sign*> byWord;
};
Known& The() {
  // Made on the first call, because Add runs from the initializers of other files, whose order
  // against this one is not fixed. It is never deleted, so it outlasts them too.
  static auto* known = new Known;
  return *known;
}

const Sign* Named(std::string_view name) {
  for (const Sign* sign : The().signs) {
    // The first row added wins if two share a name; unlike doubled words, that is not logged.
    if (sign->name == name) return sign;
  }
  return nullptr;
}

// "BtnHero_level2" gives btn, hero and level.
std::vector<std::string> WordsOf(std::string_view name) {
  std::vector<std::string> words;
  auto isUpper = [](char letter) { return std::isupper(static_cast<unsigned char>(letter)) != 0; };
  auto isLetter = [](char letter) { return std::isalpha(static_cast<unsigned char>(letter)) != 0; };
  for (size_t i = 0; i < name.size(); ++i) {
    if (!isLetter(name[i])) continue;
    // A word starts after anything that is no letter, at a capital after a small letter, and at
    // the last capital of a run before a small letter: "HTTPServer" gives http and server. The
    // first letter found meets the second condition or stands at 0, so words.back() has a word to
    // add to.
    bool isStart =
        i == 0 || !isLetter(name[i - 1]) || (isUpper(name[i]) && !isUpper(name[i - 1])) ||
        (isUpper(name[i]) && i + 1 < name.size() && isLetter(name[i + 1]) && !isUpper(name[i + 1]));
    if (isStart) words.emplace_back();
    words.back() += static_cast<char>(std::tolower(static_cast<unsigned char>(name[i])));
  }
  return words;
}

int LastNumber(std::string_view name) {
  size_t end = name.find_last_of("0123456789");
  if (end == std::string_view::npos) return -1;
  // Walks back over the digits before the last one: "hat12_x" has end 4 and start 3, which gives
  // 12.
  size_t start = end;
  while (start > 0 && std::isdigit(static_cast<unsigned char>(name[start - 1]))) --start;
  return Text::Parse<int>(name.substr(start, end + 1 - start)).value_or(-1);
}

// What happens to a thing, by the last word of its name.
constexpr std::pair<std::string_view, std::string_view> kMarks[] = {
    {"up", "mark_up"},       {"boost", "mark_up"},     {"down", "mark_down"},  {"less", "mark_down"},
    {"fast", "mark_fast"},   {"speedup", "mark_fast"}, {"speed", "mark_fast"}, {"back", "mark_back"},
    {"recall", "mark_back"}, {"reset", "mark_again"},  {"time", "clock"},      {"repair", "hammer"},
    {"rename", "pen"},       {"alliance", "flag"},     {"random", "dice"},     {"wish", "bucket"},
};

struct Material {
  std::string_view word;
  SignColor color;
};
// The order counts: SignBrush::Material takes the first row whose word is in the name, wherever it
// stands there, so "white_black_hat" comes out black.
constexpr Material kMaterials[] = {
    {"gold", {0xffe487, 0xc98a26}},         {"golden", {0xffe487, 0xc98a26}},
    {"silver", {0xf2f6fa, 0x8c9aa8}},       {"diamond", {0xd8f6ff, 0x5aa8cc}},
    {"wooden", {0xd09458, 0x7c4a26}},       {"iron", {0xb4c2cc, 0x5a6872}},
    {"red", {0xf08a6a, 0xa83a2a}},          {"blue", {0x9accf0, 0x3c6ea4}},
    {"green", {0xb4d878, 0x55823a}},        {"purple", {0xe0b0f8, 0x7c3cb0}},
    {"black", {0x74665e, 0x2c2420}},        {"white", {0xffffff, 0xc8c4bc}},
    {"grey", {0xa8a49c, 0x5c5852}},         {"trapper", {0xa88868, 0x4c3424}},
    {"sharpshooter", {0x90dcd0, 0x2f6c74}}, {"marshal", {0x8cb4e0, 0x2c4c84}},
    {"legend", {0xffe487, 0xc98a26}},       {"prospector", {0xf0b070, 0xa8602c}},
    {"baron", {0xd07080, 0x6c1c34}},        {"amber", {0xffc860, 0xc06810}},
    {"garnet", {0xe06878, 0x701428}},       {"moonstone", {0xd8e8ff, 0x6c88bc}},
    {"onyx", {0x74707c, 0x1c1820}},         {"opal", {0xc8f8dc, 0x58b89c}},
    {"pearl", {0xffffff, 0xd0c0c8}},        {"quartz", {0xffd8e8, 0xd888a8}},
    {"topaz", {0xfff080, 0xd8a020}},        {"turquoise", {0x90f0e0, 0x20908c}},
    {"steel", {0xe8eef2, 0x8796a2}},        {"brown", {0xc08048, 0x6e3e20}},
    {"sand", {0xe8cc94, 0xa67c44}},         {"pink", {0xffc0d0, 0xd0607c}},
    {"orange", {0xffc070, 0xd06a20}},       {"teal", {0x90dcd0, 0x2f7c78}},
};

void Paint(const Sign& sign, std::string_view sprite, Sketch& sketch, Vector2 center, float scale) {
  SignBrush brush(sketch, center, scale, sprite);
  sign.draw(brush);
}

struct Found {
  const Sign* sign = nullptr;
  std::string_view mark;  // in its corner
};

// Chooses the sign by the last word that has one, and a mark if the very last word is in kMarks
// and a thing stands before it. "buff_food_up" looks for food alone and adds mark_up; "item_time"
// has nothing between its first and last word, so all its words are searched again without a mark.
Found Find(std::string_view sprite) {
  std::vector<std::string> words = WordsOf(sprite);
  auto signIn = [&](size_t start, size_t end) -> const Sign* {
    // Runs from end - 1 down to start. For a single word that is a mark, signIn(1, 0) ends at
    // once, as 0 > 1 fails.
    for (size_t i = end; i-- > start;) {
      if (auto found = The().byWord.find(words[i]); found != The().byWord.end()) return found->second;
    }
    return nullptr;
  };
  auto mark = std::find_if(std::begin(kMarks), std::end(kMarks),
                           [&](auto& known) { return !words.empty() && known.first == words.back(); });
  // The first word mostly tells the kind of picture: "item_time" has no thing.
  const Sign* thing = mark != std::end(kMarks) ? signIn(1, words.size() - 1) : nullptr;
  if (thing) return {thing, mark->second};
  return {signIn(0, words.size()), {}};
}

}  // namespace

// The number and words come from the whole name given, so a sign drawn by its own name sees that
// name alone and no sprite's colour or rank. The sketch is held by reference and must outlive the
// brush.
SignBrush::SignBrush(Sketch& sketch, Vector2 center, float scale, std::string_view name)
    : number(LastNumber(name)), sketch(sketch), center(center), scale(scale), words(WordsOf(name)) {}

bool SignBrush::Has(std::string_view word) const {
  return std::find(words.begin(), words.end(), word) != words.end();
}

SignColor SignBrush::Material(const SignColor& otherwise) const {
  for (const auto& [word, color] : kMaterials) {
    if (Has(word)) return color;
  }
  return otherwise;
}

void SignBrush::Piece(const Shape& shape, const SignColor& color) const {
  // Scaling comes before moving, since it works around (0, 0) and would otherwise stretch the
  // offset to the centre as well.
  sketch.Relief(shape.Scaled(scale).Moved(center), Color::Rgb(color.top), Color::Rgb(color.bottom), scale);
}

void SignBrush::Paint(const Shape& shape, uint32_t rgb, float alpha) const {
  sketch.Fill(shape.Scaled(scale).Moved(center), Color::Rgb(rgb, alpha));
}

void SignBrush::Sign(std::string_view sign, Vector2 at, float size) const {
  // Place and size are in the units of the sign being drawn: at a scale of 2, {-4, 1} with size
  // 0.95 lands 8 left and 2 up at a scale of 1.9. A sign that leads back to itself this way would
  // never end.
  Vector2 place = center + at * scale;
  if (!ThemeIcons::Draw(sign, sketch, place, size * scale)) {
    ThemeIcons::DrawFor(sign, sketch, place, size * scale);
  }
}

void SignBrush::Stars(int count) const {
  count = std::min(count, 5);
  for (int i = 0; i < count; ++i) {
    // Centres the row around x = 0: three stars stand at -7.4, 0 and 7.4. A count of 0 or -1, the
    // number of a name without digits, draws none.
    float x = 7.4f * (static_cast<float>(i) - static_cast<float>(count - 1) / 2);
    Piece(Shape::Star({x, -15}, 5, 5, 2.2f), {0xffffff, 0xffd860});
  }
}

bool ThemeIcons::Add(const Sign* rows, size_t count) {
  for (size_t i = 0; i < count; ++i) {
    The().signs.push_back(&rows[i]);
    std::string_view words = rows[i].words;
    // Starts behind the leading space and steps from one space to the next; " worm " gives start
    // 1, end 5, then start 6, which ends the loop. The closing space is therefore required.
    for (size_t start = 1; start < words.size();) {
      size_t end = words.find(' ', start);
      std::string_view word = words.substr(start, end - start);
      // emplace leaves an existing entry alone, so a doubled word stays with the row that was
      // added first. The keys point into the rows' own text.
      auto [known, isNew] = The().byWord.emplace(word, &rows[i]);
      if (!isNew)
        Log::Error("the word ", word, " has two signs, ", known->second->name, " and ", rows[i].name);
      start = end + 1;
    }
  }
  // The result lets a file call this from the initializer of a constant.
  return true;
}

bool ThemeIcons::Draw(std::string_view name, Sketch& sketch, Vector2 center, float scale) {
  const Sign* sign = Named(name);
  if (sign) Paint(*sign, name, sketch, center, scale);
  return sign;
}

std::string_view ThemeIcons::NameFor(std::string_view sprite) {
  const Sign* sign = Find(sprite).sign;
  return sign ? sign->name : std::string_view();
}

bool ThemeIcons::DrawFor(std::string_view sprite, Sketch& sketch, Vector2 center, float scale) {
  auto [sign, mark] = Find(sprite);
  if (sign && mark.empty()) {
    Paint(*sign, sprite, sketch, center, scale);
  } else if (sign) {
    // The thing shrinks and shifts down and left to make room: 20 units become 18.4, so it spans
    // about -19.9 to 16.9.
    Paint(*sign, sprite, sketch, center + Vector2{-1.5f, -1.5f} * scale, scale * 0.92f);
    // Marks are looked up by the sign's own name, not by its words. The result is not used:
    // without such a sign the thing stands alone and still counts as drawn.
    Draw(mark, sketch, center + Vector2{12.5f, 12.5f} * scale, scale * 0.46f);
  }
  return sign;
}

std::vector<std::string_view> ThemeIcons::Names() {
  std::vector<std::string_view> names;
  for (const Sign* sign : The().signs) names.push_back(sign->name);
  return names;
}
