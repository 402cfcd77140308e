/*
 * Checks how Text writes numbers, fills placeholders, picks word forms, parses and converts
 * between encodings. Expected results stand beside their inputs, mostly in tables. The digit marks
 * and the locale are shared settings, so a test that changes one puts it back before it ends.
 */
#include "engine/text/Text.h"

#include <gtest/gtest.h>

#include "engine/text/Writing.h"

namespace {

TEST(TextTest, NumbersInEveryNotation) {
  // Some rows show rules that are easily broken: 0.125 rounds away from zero to 0.13, and -0.001
  // loses its sign once it rounds to zero. -1 in hexadecimal has the eight digits of a 32 bit int.
  // A float of seven digits is written out, while 12345678.0f goes over to an exponent.
  struct {
    Text::Argument value;
    std::string_view notation, expected;
  } cases[] = {
      {1234567, "", "1234567"},
      {int64_t{-1234}, "n0", "-1,234"},
      {123, "n0", "123"},
      {7, "d2", "07"},
      {-7, "d2", "-07"},
      {255, "x", "ff"},
      {10, "X000", "A"},
      {-1, "X", "FFFFFFFF"},
      {12.3f, "", "12.3"},
      {1.0f, "", "1"},
      {0.1 + 0.2, "", "0.3"},
      {0.00012, "", "0.00012"},
      {1e6, "", "1000000"},
      {3.5, "f2", "3.50"},
      {0.125, "f2", "0.13"},
      {9.996, "f2", "10.00"},
      {-0.001, "f2", "0.00"},
      {0.05f, "#0.0", "0.1"},
      {0.04f, "#0.0", "0.0"},
      {1234.5, "#,##0.##", "1,234.5"},
      {0.5, "#.#", ".5"},
      {9999999.0f, "", "9999999"},
      {12345678.0f, "", "1.234568E+07"},
      {-1e15, "", "-1E+15"},
      {0.000015, "", "1.5E-05"},
      {0, "", "0"},
  };
  for (auto& c : cases) EXPECT_EQ(Text::Number(c.value, c.notation), c.expected) << c.notation;

  Text::SetMarks(".", ",");
  EXPECT_EQ(Text::Number(1234.5, "n1"), "1.234,5");
  // The marks apply to later calls as well, and other tests expect a comma between thousands.
  Text::SetMarks(",", ".");
}

TEST(TextTest, PlaceholdersThatCantBeFilledAreReportedAndStay) {
  // Doubled braces stand for one: {{{0}}} gives {7}. A width of -4 puts the blanks after the 7, a
  // width of 4 before it.
  EXPECT_EQ(Text::TryFormat("{1}{{{0}}} {0,-4}|{0,4}|{2:d2}", 7, "a", 3), "a{7} 7   |   7|03");
  EXPECT_EQ(Text::TryFormat("plain"), "plain");
  // Format groups a bare number, 3500 to 3,500, but leaves a string as it is; with "d" the number
  // 1004 stays ungrouped.
  EXPECT_EQ(Text::Format("{0}/{1} at {2:d}", 3500, "5800", 1004), "3,500/5800 at 1004");
  for (std::string_view bad :
       {"{0} {1}", "{0", "0}", "{}", "{x}", "{-1}", "{0:q}", "{0:f1000}", "{0,x}", "{0,-2147483648}", "{"}) {
    EXPECT_EQ(Text::TryFormat(bad, 5), std::nullopt) << bad;
  }
  EXPECT_EQ(Text::Format("{0} of {1} {", 5), "5 of {1} {");
}

// The forms are told apart by number and by language; numbers may come as they are written for the player.
TEST(TextTest, WordsTakeTheFormOfTheirNumber) {
  auto forms = [](const char* locale, std::string_view words, std::initializer_list<Text::Argument> values) {
    Writing::Use(locale);
    std::string all;
    // Each value fills the words by itself, so the result has one letter per value, in order.
    for (const Text::Argument& value : values) all += Text::Format(words, std::span(&value, 1));
    Writing::Use("en_US");
    return all;
  };
  // "1,001" is read as a thousand and one and takes b; in "3/1" the 1 decides, which gives a.
  EXPECT_EQ(forms("en_US", "{0:?a|b}", {0, 1, 2, 1.5, "1", "1,001", "3/1", "2M"}), "babbabab");
  EXPECT_EQ(forms("fr_FR", "{0:?a|b}", {0, 1, 1.5, 2, "1\u00A0001"}), "aaabb");
  // 11 and 12 take c in spite of their last digit, while 21 takes a like 1 and 22 takes b like 2.
  EXPECT_EQ(forms("ru_RU", "{0:?a|b|c}", {1, 2, 5, 11, 12, 21, 22, 100, 101, 1.5}),
            "abccca"
            "bcab");
  EXPECT_EQ(forms("ru_RU", "{0:?a|b}", {1, 2, 5}), "abb") << "of a text that is English still";
  EXPECT_EQ(forms("ja_JP", "{0}{0:?a|b}", {2}), "2a");
}

TEST(TextTest, ParsingTakesTheWholeTextOrNothing) {
  EXPECT_EQ(Text::Parse<int>(" +12 "), 12);
  EXPECT_EQ(Text::Parse<int64_t>("-9223372036854775808"), INT64_MIN);
  EXPECT_EQ(Text::Parse<float>("0.5"), 0.5f);
  // 2147483648 is one more than an int holds. Grouped digits are refused too, though Format writes
  // them.
  for (std::string_view bad : {"", " ", "3,000", "1.5", "12a", "2147483648", "+-1", "1 2"}) {
    EXPECT_EQ(Text::Parse<int>(bad), std::nullopt) << bad;
  }
  EXPECT_EQ(Text::Parse<double>("inf"), std::nullopt);
  EXPECT_EQ(Text::Split("a,,b,", ','), (std::vector<std::string_view>{"a", "", "b", ""}));
  EXPECT_EQ(Text::Split("", ',').size(), 1u);
  // Halves go to the even neighbour: 2 + 4 = 6, where rounding up would give 3 + 4 = 7.
  EXPECT_EQ(RoundToEven(2.5) + RoundToEven(3.5), 6);
}

TEST(TextTest, CharactersStayWhole) {
  std::string text = "aé中😀b";
  // Length counts UTF-16 units: the emoji takes two, the other four characters one each.
  EXPECT_EQ(Text::Length(text), 6);
  // The fourth unit would be half of the emoji, so Start stops after three.
  EXPECT_EQ(Text::Start(text, 4), "aé中");
  EXPECT_EQ(Text::Start(text, 5), "aé中😀");
  EXPECT_EQ(Text::Start(text, 50), text);
  EXPECT_EQ(Text::ToUtf16(text), u"aé中😀b");
  EXPECT_EQ(Text::FromUtf16(u"aé中😀b"), text);

  // Cut off, overlong, and a lone surrogate: one replacement a byte.
  EXPECT_EQ(Text::ToUtf16("\xE4\xB8"), u"\xFFFD\xFFFD");
  EXPECT_EQ(Text::ToUtf16("\xC0\x80"), u"\xFFFD\xFFFD");
  EXPECT_EQ(Text::ToUtf16("\xED\xA0\x80z"), u"\xFFFD\xFFFD\xFFFDz");
}

}  // namespace
