// Texts for the player: numbers in the player's notation, texts with placeholders, and lengths and cuts that
// never split a character. Texts are UTF-8. What a machine reads is written with Concat and read with Parse,
// which know only "." as the decimal mark.
//
//   Text::Format("{0} of {1:f2}", name, 3.5)   "Bob of 3.50"
//
// Placeholders: "{index,width:notation}", with braces doubled to stand for themselves. A negative width fills
// up on the right. Notations of numbers:
//   none   the shortest form, at most 15 digits (7 for single precision); what has more digits before the
//          decimal mark, or four zeros behind it, is written as 1.5E+07
//   d3     at least three digits            x3    the same in hexadecimal, X3 with capitals
//   f2     two decimals                     n0    no decimals, grouped in thousands
//   #0.0#  a picture: 0 is always written, # only where there is a digit, "," groups
// Decimals are rounded as at school: halves away from zero.
#pragma once

#include <array>
#include <charconv>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

class Text {
 public:
  // A number or text for a placeholder. Texts must live until the call returns.
  class Argument {
   public:
    template<std::integral T>
    Argument(T value) : value(static_cast<int64_t>(value)) {
      static_assert(sizeof(T) > 1, "a truth value or a letter isn't a number");
    }
    Argument(float value) : value(value) {}
    Argument(double value) : value(value) {}
    Argument(std::string_view value) : value(value) {}
    Argument(const std::string& value) : value(std::string_view(value)) {}
    Argument(const char* value) : value(std::string_view(value)) {}

   private:
    friend class Text;
    std::variant<int64_t, float, double, std::string_view> value;
  };

  // Formats often come from tables and from the server. What can't be filled stays as it is written, and a
  // warning goes to the log.
  template<std::convertible_to<Argument>... Args>
  static std::string Format(std::string_view format, const Args&... args) {
    const std::array<Argument, sizeof...(Args)> list{Argument(args)...};
    return Format(format, std::span<const Argument>(list));
  }
  static std::string Format(std::string_view format, std::span<const Argument> args);

  // None when a placeholder has no argument or no known notation, or a brace stands alone.
  template<std::convertible_to<Argument>... Args>
  static std::optional<std::string> TryFormat(std::string_view format, const Args&... args) {
    const std::array<Argument, sizeof...(Args)> list{Argument(args)...};
    return TryFormat(format, std::span<const Argument>(list));
  }
  static std::optional<std::string> TryFormat(std::string_view format, std::span<const Argument> args);

  // A single value. An unknown notation counts as none.
  static std::string Number(const Argument& value, std::string_view notation = {});
  // 1234567 gives 1,234,567.
  static std::string Grouped(int64_t value) { return Number(value, "n0"); }

  // The marks in the player's numbers. They are "," and "." until the program takes over the device's.
  static void SetMarks(std::string thousands, std::string decimal);
  static void UseDeviceMarks();

  // The number that the whole text stands for. A sign and surrounding blanks are allowed, separators aren't.
  template<class T>
  static std::optional<T> Parse(std::string_view text) {
    text = Trim(text);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    T value;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    if constexpr (std::is_floating_point_v<T>) {
      if (!std::isfinite(value)) return {};
    }
    return value;
  }

  static std::string_view Trim(std::string_view text);
  // The parts between the separators, empty ones too. They point into the text.
  static std::vector<std::string_view> Split(std::string_view text, char separator);
  template<std::same_as<std::string> T>
  static std::vector<std::string_view> Split(T&& temporary, char separator) = delete;

  // Limits of names and messages count UTF-16 units: two for an emoji, one for nearly all else.
  static int Length(std::string_view text);
  // As much of the text as fits into so many units.
  static std::string_view Start(std::string_view text, int units);

  // Takes the first character off a text that isn't empty. A broken byte gives U+FFFD.
  static char32_t TakeCharacter(std::string_view& rest);
  static void Append(std::string& text, char32_t character);
  static std::u16string ToUtf16(std::string_view text);
  static std::string FromUtf16(std::u16string_view text);

 private:
  static std::optional<std::string> Write(const Argument& argument, std::string_view notation);
  static std::optional<std::string> FillPlaceholder(std::string_view placeholder,
                                                    std::span<const Argument> args);
  // False when something stayed as it is written.
  static bool Fill(std::string& out, std::string_view format, std::span<const Argument> args);
};

// The nearest whole number; halves go to the even neighbour.
inline int64_t RoundToEven(double value) {
  return std::llrint(value);
}
