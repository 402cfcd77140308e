// Masks sensitive words in what players write. Positions and lengths count UTF-16 units.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class WordFilter {
 public:
  // Holds the words of the table `ConfFilterChar`.
  static WordFilter& Instance();

  // Words are compared as they stand here with the text in lower case.
  void AddWord(std::string_view words);
  void Clear() { wordDict.clear(); }

  // The text with "*" in place of every sensitive letter. A word is looked for, in the whole text, once the
  // scan meets its first letter at or behind lastIndex.
  std::string replaceSensitive(std::string_view words, int lastIndex) const;
  // The same scan over the text as it is, in the given case, for first letters before totalLen.
  std::string replaceSensitive(std::string_view words, int totalLen, int lastIndex) const;

  bool isSensitive(std::string_view words, int totalLen, int lastIndex) const;
  bool isSensitive(std::string_view, int) const { return false; }

  static std::string make_sensitive(int N) { return std::string(N > 0 ? N : 0, '*'); }

 private:
  void Scan(std::u16string& text, int end, int start) const;

  std::unordered_map<char16_t, std::vector<std::u16string>> wordDict;  // by first letter
};
