/*
 * Covers the text helpers: short and grouped numbers, reused buffers, widths and symbols of typed
 * names, masking of listed words and random strings. Most checks are on plain functions. The
 * shared word filter is the exception, as it takes its words from a table loaded during the test.
 */
#include <gtest/gtest.h>

#include "core/GameUtils.h"
#include "core/text/ConstString.h"
#include "core/text/NumberConvertCache.h"
#include "core/text/NumberUtils.h"
#include "core/text/TextValidateUtility.h"
#include "core/text/WordFilter.h"
#include "tests/data/TableFixture.h"

namespace {

TEST(TextHelpersTest, AmountsWithSuffixes) {
  struct {
    int64_t num;
    std::string_view expected;
  } cases[] = {{999, "999"},
               {1000, "1K"},
               {1050, "1K"},
               {1999, "1.9K"},
               {12345, "12.3K"},
               {999999, "999.9K"},
               {1000000, "1M"},
               {1234567890, "1.2B"},
               {1234567890123, "1.2T"},
               {-5000, "-5000"},
               {1234567890123456, "1.2aa"},
               {INT64_MAX, "9.2ab"}};
  // Amounts are cut, not rounded, to one decimal, and a zero decimal is dropped: 1999 gives 1.9K
  // and 1050 gives 1K. After T come letter pairs, aa for 10^15 and ab for 10^18. Negative amounts
  // stay as they are.
  for (auto& c : cases) EXPECT_EQ(NumberUtils::GetNumberFormatKMBT(c.num), c.expected);
  EXPECT_EQ(NumberUtils::GetRomanNumerals(9), "IX");
  EXPECT_EQ(NumberUtils::GetRomanNumerals(12), "XII");
  // Numbers out of range give an empty text.
  EXPECT_EQ(NumberUtils::GetRomanNumerals(13) + NumberUtils::GetRomanNumerals(-1), "");
}

TEST(TextHelpersTest, BuffersAreReused) {
  // The smallest value has no positive counterpart, so it cannot simply be negated before its
  // digits are written.
  EXPECT_EQ(NumberConvertCache::ToString(INT64_MIN, true), "-9,223,372,036,854,775,808");
  std::string text = NumberConvertCache::ToString(-123456789012345678, false);
  const char* buffer = text.data();
  NumberConvertCache::Free(std::move(text));
  // Both texts have 19 characters, too many to be held inside the string object itself, so an
  // equal data pointer proves that the freed buffer was used again.
  text = NumberConvertCache::ToString(1234567890123456789, false);
  EXPECT_EQ(text, "1234567890123456789");
  EXPECT_EQ(text.data(), buffer);

  ConstString label(8);
  // A text shorter than the capacity is ended by a zero and filled up with spaces to 8. The longer
  // one below outgrows it and has no filling.
  EXPECT_EQ(label.Append(12).AppendFormat("/{0}", 3.5).ToString(), std::string("12/3.5\0 ", 8));
  EXPECT_EQ(label.Clear().AppendLine("longer text").ToString(), "longer text\n");
}

TEST(TextHelpersTest, NamesAsTyped) {
  // The question mark counts as two, like a Chinese character: 1 + 1 + 2 = 4.
  EXPECT_EQ(StringUtils::StrLength("ab?"), 4);
  EXPECT_EQ(StringUtils::StrLength("中文"), 4);
  EXPECT_TRUE(TextValidateUtility::IsCommonSymbol(U'。'));
  EXPECT_FALSE(TextValidateUtility::IsCommonSymbol(U'a'));
  // A family of joined pictures, a keycap, a flag, and a heart as a picture and as a letter.
  EXPECT_EQ(TextValidateUtility::FilterEmoticons("a👨‍👩‍👧b1️⃣c🇩🇪d❤️e❤f★"),
            "abcde❤f★");
}

TEST(TextHelpersTest, SensitiveWordsAreMaskedInAnyCase) {
  WordFilter filter;
  for (const char* word : {"bad", "badword", "", "плохо", "Never"}) filter.AddWord(word);
  // The shortest listed word wins, so bad is masked before badword can match.
  EXPECT_EQ(filter.replaceSensitive("BadWord here", 0), "***Word here");
  EXPECT_EQ(filter.replaceSensitive("Это ПЛОХО, bad", 0), "Это *****, ***");
  // The text is compared in lower case but the listed words are taken as written, so Never does
  // not match.
  EXPECT_EQ(filter.replaceSensitive("never 😀", 0), "never 😀");
  // With a position, just the word that ends there is looked at: the second bad at 7, and none at
  // 3.
  EXPECT_EQ(filter.replaceSensitive("Bad bad", 7, 0), "Bad ***");
  EXPECT_TRUE(filter.isSensitive("so bad", 6, 0));
  EXPECT_FALSE(filter.isSensitive("so bad", 3, 0));

  // Used before the table is there, the shared filter masks nothing, yet it must still pick the
  // words up later.
  EXPECT_EQ(WordFilter::Instance().replaceSensitive("bad", 0), "bad");
  LoadTables({{"ConfFilterChar", "Id\tStr_Content\n1\tbad\n"}});
  EXPECT_EQ(WordFilter::Instance().replaceSensitive("bad", 0), "***");
}

TEST(TextHelpersTest, RandomTextsUseTheirWholeAlphabet) {
  std::string text = GameUtils::GetRandomString(5000, true, false, true, false, "_");
  // These are the extra character and both ends of the two ranges. With 37 characters and 5000
  // draws, missing one by chance is practically impossible.
  for (char c : std::string_view("_09AZ")) EXPECT_NE(text.find(c), text.npos) << c;
  EXPECT_EQ(text.find_first_not_of("_0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ"), text.npos);
  EXPECT_EQ(GameUtils::GetRandomString(3, false, false, false, false, ""), "");
}

}  // namespace
