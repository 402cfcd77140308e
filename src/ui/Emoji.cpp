/*
 * Finds emoji marks in a label's text and hands the label a provider that matches them. The
 * filtering provider asks another one first and can only turn its matches down.
 */
#include "ui/Emoji.h"

#include "engine/theme/ThemeFaces.h"

REGISTER_COMPONENT(AddFilter)

DefaultEmojiProvider& DefaultEmojiProvider::instance() {
  static auto* provider = new DefaultEmojiProvider;
  return *provider;
}

const std::vector<std::string>& DefaultEmojiProvider::GetAllEmojis() const {
  return ThemeFaces::Names();
}

// A length of 0 means no match, and offset must not lie beyond the text's end. For "[#007]" at 0
// the bracket is found at 5, the name is "#007" and the length 6, both brackets included.
EmojiSource::Match DefaultEmojiProvider::MatchEmoji(std::string_view text, size_t offset) {
  if (!text.substr(offset).starts_with("[#")) return {};
  // Filled once, with views into the theme's own strings: these must stay in place, and names
  // added later aren't found.
  static const std::unordered_set<std::string_view> known(GetAllEmojis().begin(), GetAllEmojis().end());
  size_t end = text.find(']', offset);
  if (end == std::string_view::npos) return {};
  std::string_view name = text.substr(offset + 1, end - offset - 1);
  return known.count(name) ? Match{name.size() + 2, std::string(name)} : Match{};
}

EmojiSource::Match FilterEmojiProvider::MatchEmoji(std::string_view text, size_t offset) {
  Match match = provider.MatchEmoji(text, offset);
  return match.length == 0 || !filter || filter(text, match) ? match : Match{};
}

void EmojiManager::ProcessEmoji(Label* label) {
  label->SetEmoji(ContainsEmoji(label->Text()) ? &DefaultEmojiProvider::instance() : nullptr);
}

void AddFilter::OnStart() {
  static auto* shown = new FilterEmojiProvider(DefaultEmojiProvider::instance(),
                                               [](std::string_view, const EmojiSource::Match& emoji) {
                                                 return emoji.sprite.find("xxx") == std::string::npos;
                                               });
  if (auto* label = Get<Label>()) label->SetEmoji(shown);
}
