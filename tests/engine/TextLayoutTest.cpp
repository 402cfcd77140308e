/*
 * Lays out texts and checks their measures, line breaks, links, carets and drawn pixels. Most
 * tests build a layout with Make and ask it questions without drawing; those about pixels draw it
 * on the main canvas and capture that. Offsets into a text are bytes of UTF-8, and y grows
 * upwards, so a later line has a smaller y. The last tests go below the layout, to the shapes and
 * pictures that Font and FontFaces supply.
 */
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "engine/text/Font.h"
#include "engine/text/Text.h"
#include "engine/text/Writing.h"
#include "engine/values/Concat.h"

namespace {

TextLayout Make(std::string_view text, TextFit fit = TextFit::Free, int width = 0, int height = 0) {
  TextLayout layout;
  layout.SetText(text);
  layout.SetBox(fit, width, height);
  return layout;
}

// The text as its lines show it, with "|" between them.
std::string Lines(const TextLayout& layout) {
  std::string lines;
  const std::string& text = layout.GetText();
  for (size_t i = 0; i < text.size(); ++i) {
    // Bytes of the form 10xxxxxx continue a UTF-8 character, and a line can't begin within one.
    bool starts = (text[i] & 0xC0) != 0x80;
    // A caret lower than the one before it means a new line. The newline itself belongs to the
    // line it ends, so the bar comes after it.
    if (i > 0 && starts && layout.Caret(i).y < layout.Caret(i - 1).y) lines += '|';
    lines += text[i];
  }
  return lines;
}

struct Smileys : EmojiSource {
  Match MatchEmoji(std::string_view text, size_t offset) override {
    if (text.substr(offset, 5) == "[#01]") return {5, "#01"};
    return {};
  }
};

// As long play and Chinese chat do it: more different characters than all pages hold.
TEST(TextLayout, LettersStayRightHoweverManyHaveBeenDrawn) {
  Display::Open({.width = 400, .height = 60, .title = "", .isHeadless = true});
  Canvas& canvas = Canvas::Main();
  // This layout is kept through all frames, while a new one with the same text is made in each, so
  // both old and fresh ones are compared.
  TextLayout lasting = Make("城市 Castle");
  auto draw = [&](const TextLayout& layout, float y) {
    auto width = static_cast<float>(layout.Width()), height = static_cast<float>(layout.Height());
    layout.Draw(canvas, {{4, y}, {4, y + height}, {4 + width, y + height}, {4 + width, y}});
  };
  auto frame = [&](const std::vector<TextLayout>& others) {
    canvas.Begin(nullptr, {0, 0, 0});
    // At y = 200 these lie above the 60 high screen: they need their letters but leave no trace in
    // the capture. They come first, so the two visible texts are drawn after the crowd has asked
    // for room.
    for (const TextLayout& other : others) draw(other, 200);
    draw(lasting, 4);
    draw(Make("城市 Castle"), 32);
    canvas.End();
    return canvas.Capture();
  };
  const std::vector<uint32_t> first = frame({});
  char32_t next = 0x4E00;
  // Each round uses 30 * 40 = 1200 new characters, 13200 in the end, counted up from U+4E00.
  for (int i = 0; i < 11; ++i) {
    std::vector<TextLayout> others;
    for (int label = 0; label < 30; ++label) {
      std::string text;
      for (int k = 0; k < 40; ++k) Text::Append(text, next++);
      others.push_back(Make(text));
    }
    ASSERT_EQ(frame(others), first) << "after " << next - 0x4E00 << " characters";
  }
}

TEST(TextLayout, MarkupTakesNoRoom) {
  struct Case {
    const char *marked, *plain;
  } cases[] = {
      {"[FF0000]red[-] and [00ff00]green[-]", "red and green"},
      {"[ff0000]never closed", "never closed"},
      {"stray[-] ends", "stray ends"},
      {"[u]line[/u] [url=a*1*2]link[/url]", "line link"},
  };
  for (const Case& test : cases) {
    EXPECT_EQ(Make(test.marked).Width(), Make(test.plain).Width()) << test.marked;
  }
  // These only resemble markup, so they must be as wide as the same text with markup switched off.
  for (const char* text : {"[ABC]tag", "[GG0000]", "[url=open", "a[", "[]"}) {
    TextLayout plain = Make(text);
    plain.SetStyle({.markup = false});
    EXPECT_EQ(Make(text).Width(), plain.Width()) << text;
  }
}

TEST(TextLayout, BreaksLinesWhereReadersExpectIt) {
  struct Case {
    const char* text;
    int width;
    const char* lines;
  } cases[] = {
      {"one two\nthree", 1000, "one two\n|three"},
      {"send the army now", 125, "send the |army now"},
      {"Отправьте войска", 130, "Отправьте |войска"},
      {"城市正在遭受", 75, "城市正|在遭受"},
      {"城市正。在遭受", 75, "城市|正。在|遭受"},  // no full stop at the start of a line
      {"城市「正在」", 75, "城市|「正|在」"},      // brackets stay with what they enclose
      {"我が家 (1/3)", 100, "我が家 |(1/3)"},
      {"王座戦争 (決勝)", 150, "王座戦争 |(決勝)"},
      {"守ります。同盟センターへ", 240, "守ります。|同盟センターへ"},
      {"加速（1時間）", 110, "加速|（1時間）"},
      {"7日間ギフト", 125, "7日間|ギフト"},  // Japanese lines end with a phrase,
      {"商隊を送ります", 150, "商隊を|送ります"},
      {"商隊を送りました", 100, "商隊を送|りました"},  // unless the next one would be too long
      {"왕국을 지켜라", 100, "왕국을 |지켜라"},        // Korean words stay whole
      {"a 12345678", 60, "a |1234|5678"},
      {"WWWW", 1, "W|W|W|W"},
  };
  for (const Case& test : cases) {
    EXPECT_EQ(Lines(Make(test.text, TextFit::Grow, test.width)), test.lines);
  }
  // The 4 units are too few for the blank and the mark. If a line could break at that blank, the
  // mark would stand alone; instead the word before it goes down too.
  const int sentence = Make("Attaquez maintenant").Width() + 4;  // French writes a blank before its marks
  EXPECT_EQ(Lines(Make("Attaquez maintenant !", TextFit::Grow, sentence)), "Attaquez |maintenant !");

  // A soft hyphen shows where it ends a line, and only there.
  const char* word = "Truppen\u00ADbewegung";
  EXPECT_EQ(Make(word).Width(), Make("Truppenbewegung").Width());
  // The width includes a visible hyphen, since one is drawn where the word is broken.
  const int half = Make("Truppen-").Width();
  // The break comes after the soft hyphen, which takes two bytes: 7 + 2 = 9.
  EXPECT_EQ(Lines(Make(word, TextFit::Grow, half + 1)).find('|'), std::string_view("Truppen\u00AD").size());
  // The printed size has to count the hyphen that appears at the line's end, although the text
  // holds only the soft one.
  EXPECT_NEAR(Make("Wi\u00ADWi", TextFit::Grow, Make("Wi-").Width()).PrintedSize().x, Make("Wi-").Width(), 1);
  TextLayout two = Make("one two\nthree", TextFit::Grow, 300);
  EXPECT_EQ(two.Width(), 300);
  // Grow keeps the width it is given and takes its height from the lines. An empty text is one
  // line high, which serves as the measure.
  EXPECT_EQ(two.Height(), 2 * Make("").Height());
}

TEST(TextLayout, FixedBoxCutsOrShrinks) {
  const char* text = "[ffcc00]Alliance[-] members gather at the northern gate before the attack";
  for (int height : {30, 60}) {
    TextLayout cut = Make(text, TextFit::Ellipsis, 260, height);
    std::string fitted = cut.FittedText();
    EXPECT_TRUE(fitted.ends_with("…")) << fitted;
    // A line is 29 units high: a box of 30 holds one, a box of 60 holds two.
    EXPECT_EQ(cut.LineCount(), height / 29);
    EXPECT_LE(cut.PrintedSize().x, 260);
    // The fitted text can be shown in place of the whole one.
    TextLayout again = Make(fitted, TextFit::Ellipsis, 260, height);
    // Fitting must be stable: a text that has been cut already fits, so it isn't cut a second
    // time.
    EXPECT_EQ(again.FittedText(), fitted);
  }
  EXPECT_EQ(Make("short", TextFit::Ellipsis, 260, 30).FittedText(), "short");

  TextLayout small = Make("Reinforcements", TextFit::Shrink, 100, 30);
  // 24 is the size a text has unless told otherwise. Shrink goes below it just as far as the box
  // demands, and "OK" keeps it.
  EXPECT_LT(small.FinalSize(), 24);
  EXPECT_EQ(small.LineCount(), 1);
  EXPECT_LE(small.PrintedSize().x, 100);
  EXPECT_EQ(Make("OK", TextFit::Shrink, 100, 30).FinalSize(), 24);
}

TEST(TextLayout, FindsLinksAndCarets) {
  TextLayout layout = Make("go to [url=map*12*7]X:12 Y:7[/url] now\nсейчас 现在");
  const std::string& text = layout.GetText();
  auto inside = [&](std::string_view word) {
    Rect caret = layout.Caret(text.find(word));
    // A little right of the caret and halfway up, so the point is within the word's first letter
    // and not on an edge.
    return Vector2{caret.x + 2, caret.y + caret.height / 2};
  };
  EXPECT_EQ(layout.LinkAt(inside("X:12")), "map*12*7");
  EXPECT_EQ(layout.LinkAt(inside("Y:7")), "map*12*7");
  EXPECT_EQ(layout.LinkAt(inside("now") + Vector2{14, 0}), "");
  EXPECT_EQ(layout.LinkAt(inside("X:12") - Vector2{0, 23}), "map*12*7");  // some units below the line
  EXPECT_EQ(layout.LinkAt(inside("X:12") - Vector2{0, 29}), "");
  TextLayout two = Make("[url=upper]one[/url]\n[url=lower]two[/url]");
  // Links reach somewhat beyond their line, here 8 units above the top one. Between two lines the
  // nearer one wins, which the points 2 units to either side of the middle show.
  EXPECT_EQ(two.LinkAt({5, two.PrintedSize().y + 8}), "upper");
  EXPECT_EQ(two.LinkAt({5, two.PrintedSize().y / 2 + 2}), "upper");
  EXPECT_EQ(two.LinkAt({5, two.PrintedSize().y / 2 - 2}), "lower");
  for (std::string_view word : {"go", "X:12", "now", "сейчас", "在"}) {
    // The answer is a byte offset, which is why it can be compared with find even for Cyrillic and
    // Chinese.
    EXPECT_EQ(layout.PositionAt(inside(word)), text.find(word)) << word;
  }
  // A point far to the right at the height of the lowest line falls to the end of the text.
  EXPECT_EQ(layout.PositionAt({5000, 1}), text.size());
  EXPECT_GT(layout.Caret(text.size()).x, inside("在").x);
}

// The text's characters from left to right as they are drawn: each is a link of its own.
std::string AsDrawn(std::string_view text) {
  std::vector<std::string> characters;
  std::string linked;
  while (!text.empty()) {
    characters.emplace_back();
    Text::Append(characters.back(), Text::TakeCharacter(text));
    // Each character is wrapped in a link that carries its index: "ab" becomes
    // [url=0]a[/url][url=1]b[/url]. The link found at a place then tells which character was drawn
    // there.
    linked += Concat("[url=", characters.size() - 1, "]", characters.back(), "[/url]");
  }
  const TextLayout layout = Make(linked);
  std::string drawn;
  std::string_view last;
  // Walks along the line in steps of one unit. A wide character is met several times but added
  // once, when the link changes; the marks U+2068 and U+2069 take no room, so they aren't met.
  for (float x = 0.5f; x < static_cast<float>(layout.Width()); ++x) {
    const std::string_view link = layout.LinkAt({x, 10});
    if (link != last) drawn += characters[*Text::Parse<size_t>(link)];
    last = link;
  }
  return drawn;
}

TEST(TextLayout, OrdersWhatIsReadLeftwards) {
  struct Case {
    const char *text, *drawn;
  } cases[] = {
      {"שלום 25!", "!25 םולש"},
      {"דוד joined the alliance", "דוד joined the alliance"},
      {"Bob הצטרף לברית שלנו", "ונלש תירבל ףרטצה Bob"},
      {"\u2068אלכסנדר הגדול\u2069 (5) won", "לודגה רדנסכלא (5) won"},  // set apart
  };
  for (const Case& test : cases) EXPECT_EQ(AsDrawn(test.text), test.drawn);

  // The caret follows the reader, and a cut text ends at his end.
  const std::string text = "שלום לכולם";
  const TextLayout layout = Make(text);
  // Hebrew letters take two bytes and the blank at offset 8 takes one, so the step after 8 is 1
  // and the offset stays at the start of a character.
  for (size_t i = 2; i <= text.size(); i += i == 8 ? 1 : 2) {
    EXPECT_LT(layout.Caret(i).x, layout.Caret(i - 1).x) << i;
    EXPECT_EQ(layout.PositionAt({layout.Caret(i).x, 10}), i);
  }
  const TextLayout cut = Make(text, TextFit::Ellipsis, 80, 30);
  EXPECT_TRUE(cut.FittedText().ends_with("…"));
  // The reader begins at the right, so the first caret is near the right edge of the 80 units.
  EXPECT_GT(cut.Caret(0).x, 70);
  // "…" is three bytes long, so this is the caret where it begins. Reading leftwards it still
  // needs room on its left, at least 10 units.
  EXPECT_GE(cut.Caret(cut.FittedText().size() - 3).x, 10);
}

TEST(TextLayout, JoinsLettersAndEmoji) {
  auto width = [](const char* text) { return Make(text).PrintedSize().x; };
  // Takes the two blanks out of the wider text, so what remains is the difference between separate
  // and joined letters.
  EXPECT_LT(width("ببب"), width("ب ب ب") - 2 * width(" ") - 5);  // joined letters are narrower
  EXPECT_LT(width("क्ष"), width("क") + width("ष") - 10);          // one letter, without a stroke below
  // Each of these consists of several code points, such as a hand and a skin colour or two flag
  // letters, yet must be as wide as one emoji.
  for (const char* one : {"👍🏽", "👨‍👩‍👧", "🇩🇪", "❤️", "1️⃣"})
    EXPECT_NEAR(width(one), width("😀"), 1) << one;
  // Thai puts no blanks between words, so the break has to be found from the words themselves.
  EXPECT_EQ(Lines(Make("กองทัพของเราจะโจมตี", TextFit::Grow, 120)), "กองทัพของ|เราจะโจมตี");
}

TEST(TextLayout, LeavesSquaresForEmoji) {
  // Declared before the layout that gets its address, so it is destroyed after it.
  Smileys smileys;
  TextLayout layout = Make("hi[#01]!");
  layout.SetEmoji(&smileys);
  ASSERT_EQ(layout.Emojis().size(), 1u);
  EXPECT_EQ(layout.Emojis()[0].sprite, "#01");
  EXPECT_EQ(layout.Emojis()[0].area.width, 24);
  EXPECT_EQ(layout.Emojis()[0].area.height, 24);
  // The five bytes of [#01] give way to one square as wide as the font size, 24.
  EXPECT_NEAR(layout.Width(), Make("hi!").Width() + 24, 1);
}

TEST(TextLayout, TakesAnyBytes) {
  // Among these are bytes that UTF-8 doesn't know, a character cut off after two of its three
  // bytes, bare newlines, a combining accent and control characters. The narrow box of 10 units
  // makes the breaking work on them too.
  for (std::string_view text : {"\xFF\xFE", "\xE4\xB8", "\xF0\x9F\x98\x80", "\n\n", "a\xCC\x81\t\r\x01"}) {
    TextLayout layout = Make(text, TextFit::Grow, 10);
    EXPECT_GT(layout.Height(), 0);
    EXPECT_LE(layout.PositionAt({3, 3}), text.size());
  }
}

// What a text drawn with its lower left corner there looks like on the screen.
std::vector<uint32_t> Draw(const TextLayout& layout, Vector2 corner, float scale = 1) {
  // The scale enlarges the box on the screen and leaves the layout's own measures alone.
  Vector2 size{static_cast<float>(layout.Width()) * scale, static_cast<float>(layout.Height()) * scale};
  Canvas& canvas = Canvas::Main();
  canvas.Begin({}, {0, 0, 0, 1});
  layout.Draw(canvas, {corner, {corner.x, corner.y + size.y}, corner + size, {corner.x + size.x, corner.y}});
  canvas.End();
  return canvas.Capture();
}

TEST(TextLayout, DrawsCrispAndInsideItsBox) {
  TextLayout layout = Make("[ff0000]gÅ[-]jЩ城");
  std::vector<uint32_t> screen = Draw(layout, {100, 50});
  // A corner between pixels must come out as if it were at 100, 50; otherwise the letters would be
  // smeared over their neighbours.
  EXPECT_TRUE(screen == Draw(layout, {100.3f, 49.8f}));
  int width = Canvas::Main().Width(), height = Canvas::Main().Height();
  int red = 0, white = 0, outside = 0;
  for (int i = 0; i < width * height; ++i) {
    // Turns the index into a place relative to the text's lower left corner. The capture starts at
    // the top, so y is turned over.
    int x = i % width - 100, y = height - 1 - i / width - 50;
    // Leaves out alpha. Red is the lowest byte, so 0x0000FF is red.
    uint32_t rgb = screen[i] & 0xFFFFFF;
    red += rgb == 0x0000FF;
    white += rgb == 0xFFFFFF;
    outside += rgb != 0 && (x < 0 || y < 0 || x >= layout.Width() || y >= layout.Height());
  }
  EXPECT_GT(red, 20);
  EXPECT_GT(white, 20);
  EXPECT_EQ(outside, 0);
}

TEST(TextLayout, MakesNewPicturesOnlyWhenItRests) {
  TextLayout layout = Make("Victory");
  Draw(layout, {});
  int made = Font::PicturesMade();
  // The scale differs in each frame, as in an animation, and the pictures already made are
  // stretched.
  for (float scale : {1.1f, 1.2f, 1.3f, 1.4f}) Draw(layout, {}, scale);
  EXPECT_EQ(Font::PicturesMade(), made);
  // The same scale twice running counts as rest, and now sharper pictures are worth making.
  Draw(layout, {}, 1.4f);
  EXPECT_GT(Font::PicturesMade(), made);
}

TEST(Font, DrawsIdeographsAsTheLanguageWritesThem) {
  auto draw = [](const char* locale) {
    Writing::Use(locale);
    const FontFaces::Shape shape = FontFaces::Draw(U'直', false, 40, 1);
    // The locale is shared by the whole program, so it is put back before other tests lay out
    // their texts.
    Writing::Use("en_US");
    return shape.cover;
  };
  const std::vector<uint8_t> mainland = draw("zh_CN");
  // Two empty shapes would be equal too, and the last comparison would show nothing.
  ASSERT_FALSE(mainland.empty());
  EXPECT_NE(draw("ja_JP"), mainland);
  EXPECT_EQ(draw("de_DE"), mainland);
}

TEST(Font, MakesEachPictureOnce) {
  float pixel = 0;
  Font::Picture first = Font::Place('g', {.size = 20}, 3.1f, pixel);
  EXPECT_EQ(pixel, 3);
  int made = Font::PicturesMade();
  // 3.1 and 57.1 have the same fraction, so the letter looks alike at both places and one picture
  // serves them. The whole pixel to draw it at comes back through the last argument.
  Font::Picture again = Font::Place('g', {.size = 20}, 57.1f, pixel);
  EXPECT_EQ(pixel, 57);
  EXPECT_EQ(Font::PicturesMade(), made);
  EXPECT_EQ(first.uv, again.uv);
  EXPECT_LT(first.bottom, -3);  // the descender is in it
}

}  // namespace
