// A text laid out into lines, ready to be drawn.
//
// Sizes are right as soon as they are asked for, also without a display. The work is done once after a
// change; setting equal values changes nothing, and drawing only hands over the finished triangles. Sizes and
// places are in units from the lower left corner of the text's box, y up; text positions are bytes.
//
// Markup: [RRGGBB] colours what follows and [-] ends that, [u] and [/u] underline, [url=address] and [/url]
// make a link. Tags needn't be closed. Other brackets are text.
//
// Texts that are read leftwards or join their letters, such as Arabic and Hindi, take some steps more; a
// glyph may then stand for several characters.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Canvas.h"
#include "engine/text/FontFaces.h"
#include "engine/theme/Theme.h"

// Tells which parts of a text stand for pictures. It is asked at each character, from first to last.
class EmojiSource {
 public:
  struct Match {
    size_t length = 0;  // in bytes; 0 is no picture
    std::string sprite;
  };
  virtual ~EmojiSource() = default;
  virtual Match MatchEmoji(std::string_view text, size_t offset) = 0;
};

// How the box and the text come together.
enum class TextFit {
  Free,      // the box is as large as the text; only "\n" ends a line
  Grow,      // lines are as wide as the box, which grows downwards
  Ellipsis,  // the box is fixed, and what doesn't fit is cut off
  Shrink,    // the box is fixed, and the letters become smaller until all fits
};

// What decides where the characters stand.
struct TextStyle {
  int size = 24;
  bool bold = false;
  bool markup = true;
  float spacing = 0;    // more room between lines
  Vector2 align{0, 1};  // 0 to 1 from the lower left, as a widget's pivot
  bool operator==(const TextStyle&) const = default;
};

struct TextPaint {
  Color color;
  Color outline{0, 0, 0, 0};                      // none while its alpha is 0
  Color top, bottom;                              // a gradient over each line, multiplied with the colour
  Theme::Ground ground = Theme::Ground::Unknown;  // all colours are made readable on it
  bool operator==(const TextPaint&) const = default;
};

class TextLayout {
 public:
  void SetText(std::string_view value);
  void SetStyle(const TextStyle& value);
  void SetPaint(const TextPaint& value);
  void SetBox(TextFit value, int width = 0, int height = 0);
  void SetEmoji(EmojiSource* value);  // must outlive the layout, or be taken away
  void Refresh();                     // the emoji source answers differently now

  const std::string& GetText() const { return text; }
  EmojiSource* GetEmoji() const { return emoji; }
  const TextStyle& Style() const { return style; }
  const TextPaint& Paint() const { return paint; }
  TextFit Fit() const { return fit; }

  // Of the box. An empty text is one line high.
  int Width() const;
  int Height() const;
  Vector2 PrintedSize() const;  // of the text itself
  int LineCount() const;
  int FinalSize() const;           // of the letters, after shrinking
  std::string FittedText() const;  // with its markup, and the ellipsis if it was cut

  // The address of the link there, or a finger's width beside it; empty when there is none.
  std::string_view LinkAt(Vector2 point) const;

  struct Emoji {
    std::string sprite;
    Rect area;
  };
  const std::vector<Emoji>& Emojis() const;

  // Where an input's caret stands before the character at `position`: a line high and without width.
  Rect Caret(size_t position) const;
  size_t PositionAt(Vector2 point) const;

  // The pixels of the box's corners: lower left, upper left, upper right, lower right. Letters of an upright
  // text stand on whole pixels.
  void Draw(Canvas& canvas, const Vector2 (&corners)[4], const Color& tint = {}) const;

 private:
  struct Glyph {
    char32_t character = 0;
    uint32_t start = 0, end = 0;  // in the text
    float advance = 0;            // in ems, with the kerning to the next one
    float x = 0;                  // in units from the start of the line
    int16_t color = -1, link = -1, emoji = -1;
    bool underlined = false;
  };
  struct Line {
    uint32_t first = 0, end = 0;
    float width = 0;
    float x = 0, baseline = 0;
    bool cut = false;    // an ellipsis follows
    float ellipsis = 0;  // where it stands, from the start of the line
  };
  // What a glyph has in addition when its text is ordered and joined.
  struct Joint {
    uint32_t firstSign = 0;
    uint16_t signs = 0;        // none: the character is drawn as it is
    uint8_t level = 0;         // odd where letters are read leftwards
    bool isLeftwards = false;  // so is its paragraph as a whole
    bool startsWord = false;   // in a language without blanks
  };
  struct Link {
    uint32_t start, length;
  };
  struct Batch {
    std::shared_ptr<Texture> page;
    uint32_t first, count;         // vertices
    std::shared_ptr<Stamp> stamp;  // as last drawn
  };
  enum class Stale : uint8_t { Text, Lines, Pictures, Nothing };
  struct Parser;
  static constexpr char32_t kEllipsis = 0x2026;
  static bool IsBlank(char32_t c) { return c == ' ' || c == 0x200B || c == 0x3000; }

  void Mark(Stale from);
  const TextLayout& Ready() const;  // lays out what has changed
  void Parse();
  void Join();
  void AddJoined(const FontFaces::Run& run, const std::vector<FontFaces::Joined>& joined,
                 const std::vector<Glyph>& letters, const Joint& joint);
  void BreakLines();
  void Break(float ems);
  uint32_t LineEnd(uint32_t first, float ems) const;
  bool MayBreakBefore(uint32_t index) const;
  void CutLines(float ems, size_t most);
  void Align();
  void PlaceGlyphs(Line& line, bool isWrapped);
  void PlaceInOrder(Line& line, bool isWrapped);
  bool IsLeftwards(const Line& line) const;
  float RightOf(const Glyph& glyph) const;
  float PartOf(uint32_t glyph, float part) const;
  size_t LineAt(float y) const;
  void BuildPictures(float pixelsPerUnit) const;
  void AddPictures(const Line& line, float outline) const;
  void AddUnderlines(const Line& line, float outline) const;
  void AddQuad(const std::shared_ptr<Texture>& page, const Rect& area, const Rect& uv, const Color& color,
               float baseline, bool isShaded) const;
  Color GlyphColor(const Glyph& glyph, bool outline) const;

  std::string text;
  TextStyle style;
  TextPaint paint;
  TextFit fit = TextFit::Free;
  int boxWidth = 0, boxHeight = 0;
  EmojiSource* emoji = nullptr;

  std::vector<Glyph> glyphs;
  std::vector<Joint> joints;  // none for a plain text
  std::vector<FontFaces::Joined> signs;
  std::vector<Line> lines;
  std::vector<Color> colors;
  std::vector<Link> links;
  std::vector<Emoji> emojis;
  Vector2 printed;
  int width = 0, height = 0;
  int finalSize = 0;
  mutable Stale stale = Stale::Text;

  mutable std::vector<Vertex> vertices;  // in pixels from the lower left corner
  mutable std::vector<Batch> batches;
  mutable float askedScale = 0;  // pixels per unit that the pictures were made for
  mutable float builtScale = 0;  // and the ones they have; less for huge letters
  mutable float lastScale = 0;
  // Of the stamps: where a pixel to the right and one up lead.
  mutable Vector2 stampedRight, stampedUp;
  mutable Color stampedTint;
};
