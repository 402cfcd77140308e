/*
 * Writes numbers and fills placeholders for display, and reads, measures and converts UTF-8. A
 * number becomes a Decimal, a string of digits with the place of its mark, while its notation
 * becomes a Notation; Write then rounds the one by the other and adds the marks. Format and
 * TryFormat share Fill, which hands each placeholder to FillPlaceholder and so to the same path as
 * Number. The two marks are shared by the whole program, so changing them affects later calls. The
 * functions on characters rest on TakeCharacter, which consumes at least one byte per call.
 */
#include "engine/text/Text.h"

#include <algorithm>
#include <clocale>
#if __has_include(<langinfo.h>)
#include <langinfo.h>
#endif

#include "engine/text/Writing.h"
#include "engine/values/Log.h"

namespace {

std::string thousandsMark = ",", decimalMark = ".";

constexpr int64_t kMany = 1000;  // more than one in every language

// A number in decimal digits, without zeros at its ends.
struct Decimal {
  bool isNegative = false;
  std::string digits = {};
  // 1200 is "12" with 4 here, and 0.05 is "5" with -1.
  int whole = 0;  // how many of the digits stand before the decimal mark; below 0: zeros follow the mark

  void DropZeros() {
    digits.erase(digits.find_last_not_of('0') + 1);
    // Zero loses its sign and scale as well, so -0.001 rounded to two decimals shows no minus.
    if (digits.empty()) *this = {};
  }
  void Round(int decimals) {
    // Index of the first digit to go. 9.96 to one decimal is "996" with whole 1, so kept is 2 and
    // the 6 rounds up; both nines fall away, leaving "1" with whole 2, which is 10. Below 0, the
    // number is less than half of the last place and becomes zero.
    int kept = whole + decimals;
    if (kept >= static_cast<int>(digits.size())) return;
    bool isUp = kept >= 0 && digits[kept] >= '5';
    digits.resize(std::max(kept, 0));
    while (isUp && !digits.empty() && digits.back() == '9') digits.pop_back();
    if (isUp && !digits.empty()) {
      ++digits.back();
    } else if (isUp) {
      digits = "1";
      ++whole;
    }
    DropZeros();
  }
};

Decimal ToDecimal(int64_t value) {
  std::string text = Concat(value);
  // The minus is cut from the text instead of negating the value, as the lowest int64_t has no
  // positive counterpart.
  Decimal number{.isNegative = value < 0, .digits = text.substr(value < 0)};
  number.whole = static_cast<int>(number.digits.size());
  number.DropZeros();
  return number;
}

// Digits that a decimal number keeps on its way through the type and back. Asking for more would
// show noise such as 0.100000001 for 0.1f.
template<std::floating_point T>
constexpr int kDigits = std::is_same_v<T, float> ? 7 : 15;

template<std::floating_point T>
Decimal ToDecimal(T value) {
  // Infinities and NaN are written as zero.
  if (!std::isfinite(value)) return {};
  char buffer[40];  // "-1.23400000000000e+05"
  auto end =
      std::to_chars(buffer, std::end(buffer), value, std::chars_format::scientific, kDigits<T> - 1).ptr;
  std::string_view text(buffer, end - buffer);
  size_t exponent = text.find('e');
  Decimal number{.isNegative = value < 0};
  for (char c : text.substr(0, exponent)) {
    if (c >= '0' && c <= '9') number.digits += c;
  }
  // One digit stands before the mark in scientific form, hence the 1: 1.234e+05 gives "1234" with
  // whole 6, which is 123400. Parse accepts the plus sign of the exponent.
  number.whole = 1 + *Text::Parse<int>(text.substr(exponent + 1));
  number.DropZeros();
  return number;
}

struct Notation {
  int wholeDigits = 1;  // at least
  int decimals = 0;     // at least
  int mostDecimals = 0;
  bool isGrouped = false;
};

std::string Write(Decimal number, const Notation& notation) {
  number.Round(notation.mostDecimals);
  // Places outside the stored digits are zeros, which supplies both leading zeros and those that
  // DropZeros took away.
  auto digit = [&](int index) {
    return index >= 0 && index < static_cast<int>(number.digits.size()) ? number.digits[index] : '0';
  };
  std::string text(number.isNegative, '-');
  // Counts the whole digits still to write, so a mark follows when 3, 6 and so on remain: 1234567
  // gets one after the 1 and one after the 4. With whole 1 and three digits wanted, 5 starts at
  // index -2 and becomes 005.
  for (int left = std::max(number.whole, notation.wholeDigits); left > 0; --left) {
    text += digit(number.whole - left);
    if (notation.isGrouped && left > 1 && left % 3 == 1) text += thousandsMark;
  }
  // After rounding, the stored digits past the mark never exceed mostDecimals. For 0.05 this is 1
  // - (-1) = 2, and the digits read are 0 and 5.
  int decimals = std::max(notation.decimals, static_cast<int>(number.digits.size()) - number.whole);
  if (decimals > 0) text += decimalMark;
  for (int i = 0; i < decimals; ++i) text += digit(number.whole + i);
  return text;
}

// "#,##0.0#"
std::optional<Notation> ReadPicture(std::string_view picture) {
  // Starts at 0 so that "#.0" can write 0.5 as .5, without a leading zero.
  Notation notation{.wholeDigits = 0};
  bool isWhole = true;
  for (char c : picture) {
    if (c == '.' && isWhole) {
      isWhole = false;
    } else if (c == ',' && isWhole) {
      notation.isGrouped = true;
    } else if (c != '0' && c != '#') {
      return {};
    } else if (isWhole) {
      // After the first 0 a # counts too, so "0##" asks for three digits.
      notation.wholeDigits += c == '0' || notation.wholeDigits > 0;
    } else {
      ++notation.mostDecimals;
      // The last 0 decides, so "0.#0" asks for two decimals.
      if (c == '0') notation.decimals = notation.mostDecimals;
    }
  }
  return notation;
}

// The digits that follow the letter of a notation: "f2".
std::optional<int> ReadDigits(std::string_view notation, int fallback) {
  if (notation.size() == 1) return fallback;
  auto digits = Text::Parse<int>(notation.substr(1));
  return digits && *digits >= 0 && *digits < 100 ? digits : std::nullopt;
}

std::optional<Notation> ReadNotation(std::string_view text) {
  if (text.empty()) return Notation{.mostDecimals = 15};
  // Setting this bit makes a capital letter small and leaves # and 0 as they are.
  char kind = text[0] | 0x20;
  if (kind != 'd' && kind != 'f' && kind != 'n') return ReadPicture(text);
  auto digits = ReadDigits(text, kind == 'd' ? 1 : 2);
  if (!digits) return {};
  // At least one digit, so that zero doesn't vanish with "d0".
  if (kind == 'd') return Notation{.wholeDigits = std::max(*digits, 1)};
  return Notation{.decimals = *digits, .mostDecimals = *digits, .isGrouped = kind == 'n'};
}

std::optional<std::string> Hexadecimal(int64_t value, std::string_view notation) {
  auto digits = ReadDigits(notation, 1);
  if (!digits) return {};
  // A negative number shows the bits of the size it fits into.
  uint64_t bits = value < 0 && value >= INT32_MIN ? static_cast<uint32_t>(value) : value;
  // Sixteen digits hold all 64 bits.
  char buffer[16];
  std::string text(buffer, std::to_chars(buffer, std::end(buffer), bits, 16).ptr);
  if (notation[0] == 'X') {
    for (char& c : text) c = c >= 'a' ? c - 'a' + 'A' : c;
  }
  return std::string(std::max(*digits - static_cast<int>(text.size()), 0), '0') + text;
}

// "1.5E+07"
std::string WriteWithExponent(Decimal number) {
  // Moves the mark behind the first digit and keeps the distance as the exponent: 15000000 is "15"
  // with whole 8, so it becomes 1.5 and 7.
  int exponent = std::exchange(number.whole, 1) - 1;
  return Concat(Write(number, {.mostDecimals = 15}), exponent < 0 ? "E-" : "E+",
                Write(ToDecimal(int64_t{std::abs(exponent)}), {.wholeDigits = 2}));
}

// The form that goes with a value, of "Tag|Tage". A number may come as it is written for the player.
std::string FormFor(auto value, std::string_view forms) {
  const auto all = Text::Split(forms, '|');
  // Too few forms repeat the last one. Split returns at least one part, so size() - 1 can't wrap
  // round.
  return std::string(all[std::min<size_t>(Writing::Now().formFor(value), all.size() - 1)]);
}
std::string FormFor(std::string_view written, std::string_view forms) {
  // Without a slash rfind gives npos, and npos + 1 is 0, which takes the whole text.
  std::string digits(written.substr(written.rfind('/') + 1));  // "3/10 days"
  for (size_t at; (at = digits.find(thousandsMark)) != digits.npos;) digits.erase(at, thousandsMark.size());
  // What isn't a whole number after this counts as many. The cast selects the template above, not
  // this overload again.
  return FormFor(static_cast<double>(Text::Parse<int64_t>(digits).value_or(kMany)), forms);
}

template<class T>
std::optional<std::string> WriteNumber(T value, std::string_view notation) {
  Decimal number = ToDecimal(value);
  if constexpr (std::is_floating_point_v<T>) {
    // 0.0001 has whole -3 and is still written out; 0.00001 has -4 and becomes 1E-05.
    bool isFar = number.whole > kDigits<T> || number.whole < -3;
    if (notation.empty() && isFar) return WriteWithExponent(number);
  } else {
    if (notation.starts_with('x') || notation.starts_with('X')) return Hexadecimal(value, notation);
  }
  auto how = ReadNotation(notation);
  return how ? std::optional(Write(std::move(number), *how)) : std::nullopt;
}

}  // namespace

std::optional<std::string> Text::Write(const Argument& argument, std::string_view notation) {
  return std::visit(
      [&](auto value) -> std::optional<std::string> {
        // Comes before the split by type, so texts can choose a form as well as numbers.
        if (notation.starts_with('?')) return FormFor(value, notation.substr(1));
        if constexpr (std::is_same_v<decltype(value), std::string_view>) {
          return std::string(value);
        } else {
          return WriteNumber(value, notation);
        }
      },
      argument.value);
}

// "0,-10:f2", without its braces.
std::optional<std::string> Text::FillPlaceholder(std::string_view placeholder,
                                                 std::span<const Argument> args) {
  // The notation is cut off before the comma is sought, or the comma in "0:#,##0" would be taken
  // for the start of a width.
  size_t colon = std::min(placeholder.find(':'), placeholder.size());
  std::string_view notation = placeholder.substr(std::min(colon + 1, placeholder.size()));
  placeholder = placeholder.substr(0, colon);
  size_t comma = std::min(placeholder.find(','), placeholder.size());
  auto index = Parse<size_t>(placeholder.substr(0, comma));
  auto width = comma < placeholder.size() ? Parse<int>(placeholder.substr(comma + 1)) : 0;
  if (!index || *index >= args.size() || !width || *width < -1000 || *width > 1000) return {};

  const Argument& argument = args[*index];
  // Whole numbers in placeholders are grouped by default, unlike those from Number without a
  // notation.
  if (notation.empty() && std::holds_alternative<int64_t>(argument.value)) notation = "n0";
  auto text = Write(argument, notation);
  // Width counts UTF-16 units, as Length does. A text that is already wider stays uncut.
  if (text) text->insert(*width < 0 ? text->size() : 0, std::max(std::abs(*width) - Length(*text), 0), ' ');
  return text;
}

bool Text::Fill(std::string& out, std::string_view format, std::span<const Argument> args) {
  bool isWhole = true;
  while (!format.empty()) {
    size_t plain = std::min(format.find_first_of("{}"), format.size());
    out += format.substr(0, plain);
    format.remove_prefix(plain);
    if (format.empty()) break;

    size_t taken = 1;
    // "{{0}}" comes out as "{0}": each doubled brace is taken as a pair before any placeholder is
    // looked for.
    if (format.size() > 1 && format[1] == format[0]) {
      out += format[0];
      taken = 2;
    } else {
      size_t end = format[0] == '{' ? format.find('}') : format.npos;
      auto text = end != format.npos ? FillPlaceholder(format.substr(1, end - 1), args) : std::nullopt;
      // When filling fails, just the brace is copied and the scan goes on behind it. "{x} {0}"
      // with Bob gives "{x} Bob" and false, so later placeholders are still filled.
      if (text) taken = end + 1;
      out += text ? std::string_view(*text) : format.substr(0, 1);
      isWhole = isWhole && text;
    }
    format.remove_prefix(taken);
  }
  return isWhole;
}

std::string Text::Format(std::string_view format, std::span<const Argument> args) {
  std::string text;
  if (!Fill(text, format, args)) {
    Log::Warning("Can't fill the text \"", format, "\" with ", args.size(), " values");
  }
  return text;
}

std::optional<std::string> Text::TryFormat(std::string_view format, std::span<const Argument> args) {
  std::string text;
  return Fill(text, format, args) ? std::optional(std::move(text)) : std::nullopt;
}

std::string Text::Number(const Argument& value, std::string_view notation) {
  auto text = Write(value, notation);
  // The second call has a value for every type, because an empty notation is known for numbers and
  // texts are returned as they are.
  return text ? *text : *Write(value, {});
}

void Text::SetMarks(std::string thousands, std::string decimal) {
  thousandsMark = std::move(thousands);
  decimalMark = std::move(decimal);
}

void Text::UseDeviceMarks() {
#if __has_include(<langinfo.h>)
  // A locale object of its own leaves the program's global locale alone, which other C functions
  // read.
  locale_t device = newlocale(LC_NUMERIC_MASK, "", nullptr);
  if (!device) return;
  // Copied into strings because the returned pointers may not outlive the locale.
  std::string thousands = nl_langinfo_l(THOUSEP, device), decimal = nl_langinfo_l(RADIXCHAR, device);
  freelocale(device);
  // Both or neither: a locale without a thousands mark, such as "C", leaves the present marks in
  // place.
  if (!thousands.empty() && !decimal.empty()) SetMarks(thousands, decimal);
#endif
}

std::string_view Text::Trim(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\r\n";
  text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
  // For a text of blanks, npos + 1 is 0 and the result is empty.
  return text.substr(0, text.find_last_not_of(kBlanks) + 1);
}

std::vector<std::string_view> Text::Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1)) {
    parts.push_back(text.substr(0, end));
  }
  // Added even when empty, so an empty text gives one part, which FormFor relies on.
  parts.push_back(text);
  return parts;
}

int Text::Length(std::string_view text) {
  int units = 0;
  while (!text.empty()) units += TakeCharacter(text) > 0xFFFF ? 2 : 1;
  return units;
}

std::string_view Text::Start(std::string_view text, int units) {
  std::string_view rest = text;
  while (!rest.empty()) {
    std::string_view next = rest;
    units -= TakeCharacter(next) > 0xFFFF ? 2 : 1;
    // A character of two units with one unit left is dropped whole.
    if (units < 0) break;
    rest = next;
  }
  return text.substr(0, text.size() - rest.size());
}

char32_t Text::TakeCharacter(std::string_view& rest) {
  auto byte = [&](size_t i) { return static_cast<unsigned char>(rest[i]); };
  // The leading bits of the first byte tell the length; 0 marks a byte that can't start a
  // character.
  size_t length = byte(0) < 0x80       ? 1
                  : byte(0) >> 5 == 6  ? 2
                  : byte(0) >> 4 == 14 ? 3
                  : byte(0) >> 3 == 30 ? 4
                                       : 0;
  char32_t character = length == 1 ? byte(0) : length > 0 ? byte(0) & (0x7F >> length) : 0;
  bool isWhole = length > 0 && length <= rest.size();
  for (size_t i = 1; isWhole && i < length; ++i) {
    isWhole = byte(i) >> 6 == 2;
    character = character << 6 | (byte(i) & 0x3F);
  }
  constexpr char32_t kLowest[] = {0, 0, 0x80, 0x800, 0x10000};
  // Refuses characters written longer than needed, such as C0 80 for zero, values past Unicode's
  // end, and surrogates, which are D800 to DFFF and so give 0x1B when shifted by 11.
  isWhole = isWhole && character >= kLowest[length] && character <= 0x10FFFF && character >> 11 != 0x1B;
  // A broken sequence costs one byte, so reading resumes at the next: C3 28 gives U+FFFD and then
  // "(". This also lets loops over a text end.
  rest.remove_prefix(isWhole ? length : 1);
  return isWhole ? character : 0xFFFD;
}

void Text::Append(std::string& text, char32_t character) {
  int more = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  constexpr unsigned char kFirst[] = {0, 0xC0, 0xE0, 0xF0};
  // The first byte holds the length mark and the top bits, each later one six bits: U+20AC becomes
  // E2 82 AC. Surrogates aren't checked here, so FromUtf16 replaces them beforehand.
  text += static_cast<char>(kFirst[more] | character >> (6 * more));
  while (more-- > 0) text += static_cast<char>(0x80 | (character >> (6 * more) & 0x3F));
}

std::u16string Text::ToUtf16(std::string_view text) {
  std::u16string units;
  while (!text.empty()) {
    char32_t character = TakeCharacter(text);
    if (character > 0xFFFF) {
      // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 that pairs leave out. U+1F600
      // gives D83D and DE00.
      units += static_cast<char16_t>(0xD7C0 + (character >> 10));
      character = 0xDC00 | (character & 0x3FF);
    }
    units += static_cast<char16_t>(character);
  }
  return units;
}

std::string Text::FromUtf16(std::u16string_view units) {
  std::string text;
  for (size_t i = 0; i < units.size(); ++i) {
    char32_t character = units[i];
    // 0x36 marks the first half of a pair and 0x37 the second. A half without its partner becomes
    // U+FFFD below.
    bool isPair = character >> 10 == 0x36 && i + 1 < units.size() && units[i + 1] >> 10 == 0x37;
    if (isPair) character = 0x10000 + ((character & 0x3FF) << 10) + (units[++i] & 0x3FF);
    Append(text, character >> 11 == 0x1B ? 0xFFFD : character);
  }
  return text;
}
