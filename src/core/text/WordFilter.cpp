/*
 * Finds listed words in a text and covers them with asterisks. The words are grouped by first
 * letter, so a scan only searches for words whose first letter it meets in the text. Work is done
 * in UTF-16, and each replacement keeps the length, so positions stay valid throughout.
 */
#include "core/text/WordFilter.h"

#include <cwctype>

#include "data/ConfigLoader.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"

namespace {

// Letter by letter, so that the length stays the same.
std::u16string ToLower(std::u16string text) {
  // Made once and kept for the whole run. If the system lacks this locale, only A to Z are
  // lowered.
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  for (char16_t& unit : text) {
    if (unit < 0x80 || !unicode) {
      if (unit >= 'A' && unit <= 'Z') unit += 'a' - 'A';
    } else if (unit >> 11 != 0x1B) {
      // Halves of surrogate pairs, 0xD800 to 0xDFFF, don't get here, since a half is no character
      // by itself.
      unit = static_cast<char16_t>(towlower_l(unit, unicode));
    }
  }
  return text;
}

}  // namespace

WordFilter& WordFilter::Instance() {
  static WordFilter filter;
  static bool isFilled = false;
  auto& rows = ConfigLoader::Get<ConfFilterChar>().dict;
  // While the table is still empty, each call looks again; the words are taken once, at the first
  // call that finds rows.
  if (!isFilled && !rows.empty()) {
    isFilled = true;
    for (auto& row : rows) filter.AddWord(row.Str_Content);
  }
  return filter;
}

void WordFilter::AddWord(std::string_view words) {
  std::u16string word = Text::ToUtf16(words);
  if (!word.empty()) wordDict[word[0]].push_back(std::move(word));
}

void WordFilter::Scan(std::u16string& text, int end, int start) const {
  std::u16string done;  // first letters whose words were looked for since the text last changed
  end = std::min<int>(end, text.size());
  for (int i = std::max(start, 0); i < end;) {
    int next = i + 1;
    char16_t letter = text[i];
    auto words = wordDict.find(letter);
    if (letter != '*' && words != wordDict.end() && done.find(letter) == done.npos) {
      int found = 0;
      for (const std::u16string& word : words->second) {
        size_t at = text.find(word);
        if (at == text.npos) continue;
        found += word.size();
        // Covers every occurrence in the whole text, also those before start. With the word "bad",
        // "a bad bad" becomes "a *** ***" as soon as the scan reaches the first b.
        for (; at != text.npos; at = text.find(word, at + word.size()))
          text.replace(at, word.size(), word.size(), '*');
      }
      if (found > 0) {
        next = i + found;
        // The text has changed, so letters whose words were not found before may be searched
        // again.
        done.clear();
      } else {
        done += letter;
      }
    }
    i = next;
  }
}

std::string WordFilter::replaceSensitive(std::string_view words, int lastIndex) const {
  // The search runs on the lowered copy, and the asterisks are then carried over by index. This
  // needs both strings to have the same length, and it leaves the case of the other letters alone.
  std::u16string text = Text::ToUtf16(words), masked = ToLower(text);
  Scan(masked, static_cast<int>(masked.size()), lastIndex);
  if (masked.find('*') == masked.npos) return std::string(words);
  for (size_t i = 0; i < text.size(); ++i) {
    if (masked[i] == '*') text[i] = '*';
  }
  return Text::FromUtf16(text);
}

std::string WordFilter::replaceSensitive(std::string_view words, int totalLen, int lastIndex) const {
  std::u16string text = Text::ToUtf16(words);
  Scan(text, totalLen, lastIndex);
  return Text::FromUtf16(text);
}

bool WordFilter::isSensitive(std::string_view words, int totalLen, int lastIndex) const {
  std::u16string text = Text::ToUtf16(words);
  // The limits apply to the first letter that starts a search; the word itself may stand anywhere
  // in the text. Case is not changed here.
  for (int i = std::max(lastIndex, 0); i < std::min<int>(totalLen, text.size()); ++i) {
    auto list = wordDict.find(text[i]);
    if (list == wordDict.end()) continue;
    for (const std::u16string& word : list->second) {
      if (text.find(word) != text.npos) return true;
    }
  }
  return false;
}
