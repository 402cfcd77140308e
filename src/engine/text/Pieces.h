// What a player takes for one character: a letter with its marks, or an emoji, of however many characters it
// is made. Places in texts are bytes.
#pragma once

#include "engine/text/TextLayout.h"

class Pieces {
 public:
  // The source tells which parts of the text stand for pictures, if any do.
  explicit Pieces(std::string_view text, EmojiSource* pictures = nullptr) : text(text), pictures(pictures) {}

  size_t Next(size_t place) const;
  size_t Previous(size_t place) const;
  // Where the key for it deletes back to: an emoji goes as a whole, of a letter first the last mark.
  size_t ErasedTo(size_t place) const;

  // Limits of fields count UTF-16 units, and one for an emoji.
  int Length() const;
  std::string_view Start(int length) const;

 private:
  bool IsEmoji(size_t from, size_t to) const;
  int LengthOf(size_t from, size_t to) const;

  std::string_view text;
  EmojiSource* pictures;
};
