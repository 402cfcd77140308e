// Emoji in texts: "[#007]" is drawn as the picture "#007".
#pragma once

#include <functional>
#include <unordered_set>

#include "engine/widgets/Label.h"

// All of the game's emoji.
class DefaultEmojiProvider : public EmojiSource {
 public:
  static DefaultEmojiProvider& instance();
  const std::vector<std::string>& GetAllEmojis() const;
  Match MatchEmoji(std::string_view text, size_t offset) override;
};

// Those of another provider that a filter accepts; the rest stays text.
class FilterEmojiProvider : public EmojiSource {
 public:
  using EmojiFilter = std::function<bool(std::string_view text, const Match& emoji)>;
  FilterEmojiProvider(EmojiSource& provider, EmojiFilter filter)
      : provider(provider), filter(std::move(filter)) {}
  Match MatchEmoji(std::string_view text, size_t offset) override;

 private:
  EmojiSource& provider;
  EmojiFilter filter;
};

class EmojiManager {
 public:
  // Shows emoji in a label whose text has any. Called after each change of the text.
  static void ProcessEmoji(Label* label);
  static bool ContainsEmoji(std::string_view text) { return text.find("[#") != std::string_view::npos; }
};

// Gives the label on its object all emoji but the hidden ones, whose names contain "xxx".
class AddFilter : public Component {
  COMPONENT(AddFilter, Component)
 protected:
  void OnStart() override;
};
