// Portraits: a cast of people of whom a sprite's number picks one, so that "hero_1" to "hero_16" are sixteen.
// Unlike other signs they fill their picture, with a background of their own.
#include "engine/theme/signs/SignShapes.h"

using namespace sign;

namespace {

enum class Hair { None, Short, Long, Braids, Bun, Curls };
// Within this namespace the enum hides the drawing function of the same name, which is why OnHead
// has to write sign::Hat() for the shape.
enum class Hat { None, Cowboy, Bowler, Cavalry, Feathers, Flower, Bandana };
enum class Beard { None, Moustache, Full, Stubble, Goatee };
enum class Extra { None, Glasses, Badge, Patch, Scarf, Mask };

// The tables fill this by position, so a field put in the middle shifts all values behind it. A
// hat colour has to be given even with Hat::None, where it has no effect, because the fields after
// it could not be reached otherwise.
struct Look {
  SignColor skin;
  uint32_t hairColor;
  Hair hair;
  Hat hat;
  SignColor hatColor, coat;
  Beard beard = Beard::None;
  Extra extra = Extra::None;
  bool isWoman = false;
  SignColor back = {0xd8b888, 0x8a6238};
};

constexpr SignColor kFair{0xfcdcb8, 0xd09a70}, kTanned{0xecb488, 0xb0744a}, kBrown{0xc08458, 0x7c4a2c},
    kDark{0x98623e, 0x5a3420};
constexpr SignColor kGrey{0xc8ccd0, 0x6c7680}, kNavy{0x6888b0, 0x243c60}, kOlive{0xa8a468, 0x585830},
    kWine{0xb05468, 0x581c30}, kCream{0xfff4dc, 0xd0b88c};
constexpr SignColor kDusk{0xf0b078, 0x9c5438}, kSky{0xb8d4dc, 0x5c8490}, kSage{0xc4cc98, 0x6c7c4c},
    kLilac{0xd4bcd0, 0x805c80};

// There are seventeen entries. The first serves portraits without a positive number, and the other
// sixteen serve numbers 1 to 16. The signs below have 16 written into their arithmetic, so a
// longer or shorter cast means changing them too.
constexpr Look kCast[] = {
    {kTanned, 0x6a4024, Hair::Short, Hat::Cowboy, kLeather, kBlue, Beard::Stubble, Extra::Scarf, false, kSky},
    {kTanned, 0x4a2c1a, Hair::Short, Hat::Cowboy, kLeather, kCoal, Beard::Moustache, Extra::Badge, false,
     kDusk},
    {kFair, 0xe8b450, Hair::Braids, Hat::Cowboy, kCream, kRed, Beard::None, Extra::Scarf, true, kSky},
    {kBrown, 0x1c1414, Hair::Long, Hat::Bandana, kBlue, kLeather, Beard::None, Extra::None, false, kSage},
    {kFair, 0xf0ece4, Hair::Short, Hat::Cavalry, kNavy, kNavy, Beard::Goatee, Extra::None, false, kDusk},
    {kTanned, 0xa8502a, Hair::None, Hat::None, kCoal, kOlive, Beard::Full, Extra::None, false, kSky},
    {kFair, 0xc8ccd0, Hair::Short, Hat::Bowler, kCoal, kWine, Beard::Moustache, Extra::Glasses, false, kSage},
    {kTanned, 0x2c1814, Hair::Long, Hat::Flower, kRed, kPurple, Beard::None, Extra::None, true, kDusk},
    {kDark, 0x1c1414, Hair::Short, Hat::Cowboy, kGrey, kRed, Beard::Goatee, Extra::Scarf, false, kSky},
    {kFair, 0xc05428, Hair::Bun, Hat::None, kCoal, kGreen, Beard::None, Extra::Glasses, true, kLilac},
    {kTanned, 0x2c2018, Hair::Long, Hat::Bandana, kRed, kLeather, Beard::Stubble, Extra::Patch, false, kSage},
    {kDark,
     0x241814,
     Hair::Curls,
     Hat::None,
     kCoal,
     {0xffd070, 0xc07820},
     Beard::None,
     Extra::None,
     true,
     kSky},
    {kFair, 0xe0c070, Hair::Long, Hat::Cowboy, kCoal, kOlive, Beard::Moustache, Extra::None, false, kLilac},
    {kBrown,
     0x1c1414,
     Hair::Short,
     Hat::Cowboy,
     {0xe8cc94, 0xa67c44},
     kWine,
     Beard::Moustache,
     Extra::None,
     false,
     kDusk},
    {kFair, 0x703c1c, Hair::Curls, Hat::Bowler, kGreen, kLeather, Beard::Full, Extra::None, false, kSage},
    {kTanned, 0x5a3018, Hair::Braids, Hat::Feathers, kBlue, kCream, Beard::None, Extra::None, true, kDusk},
    {kFair, 0xe8e8e8, Hair::Long, Hat::Cowboy, kGrey, kNavy, Beard::Full, Extra::Badge, false, kLilac},
};
// The companions and the duellists look like their figures (models/Ladies.cpp, models/Duellists.cpp).
constexpr Look kLadies[] = {
    {kFair,
     0xe2ae4c,
     Hair::Long,
     Hat::None,
     kBlue,
     {0x8cbce4, 0x3c6c9c},
     Beard::None,
     Extra::None,
     true,
     kSky},
    {kTanned, 0x2e1c18, Hair::Bun, Hat::Flower, kRed, kGreen, Beard::None, Extra::None, true, kDusk},
    {kFair,
     0xb8502a,
     Hair::Curls,
     Hat::None,
     kGreen,
     {0xf0d8a4, 0xb08c54},
     Beard::None,
     Extra::None,
     true,
     kSage},
    {kDark,
     0x2a1c18,
     Hair::Curls,
     Hat::None,
     kGold,
     {0x5cb0b4, 0x286468},
     Beard::None,
     Extra::None,
     true,
     kLilac},
    {kFair,
     0x1e1a20,
     Hair::Bun,
     Hat::Flower,
     kRed,
     {0xa4d4b0, 0x4c8460},
     Beard::None,
     Extra::None,
     true,
     kSky},
    {kBrown,
     0x4a2a1c,
     Hair::Braids,
     Hat::None,
     kGold,
     {0xf0a070, 0xac5428},
     Beard::None,
     Extra::None,
     true,
     kDusk},
};
// The sign "duellist" takes the number modulo 5, the length of this table, so both have to change
// together.
constexpr Look kDuellists[] = {
    {kTanned,
     0xb0622c,
     Hair::Short,
     Hat::Cowboy,
     {0xd0a468, 0x7c5c30},
     kLeather,
     Beard::Full,
     Extra::None,
     false,
     kSage},
    {kFair, 0x2e2624, Hair::Short, Hat::Bowler, kOlive, kGreen, Beard::None, Extra::Patch, false, kLilac},
    {kTanned, 0x2a2020, Hair::Short, Hat::Cowboy, kLeather, kCoal, Beard::None, Extra::Mask, false, kDusk},
    {kBrown,
     0x3a2820,
     Hair::Long,
     Hat::Cowboy,
     {0xb08c5c, 0x64482c},
     kCream,
     Beard::Goatee,
     Extra::Badge,
     false,
     kSky},
    {kFair, 0x1e1a1e, Hair::Short, Hat::Bowler, kCoal, kCoal, Beard::Goatee, Extra::None, false, kDusk},
};

// The drawn hair needs a lighter and a darker shade, and the second is 60 percent of the first in
// each channel. For 0x6a4024 the channels 106, 64 and 36 become 63, 38 and 21, which gives
// 0x3f2615. Multiplying before dividing keeps the whole-number division from giving zero.
SignColor HairColor(const Look& look) {
  auto part = [&](int shift, int percent) {
    return static_cast<uint32_t>(static_cast<int>(look.hairColor >> shift & 255) * percent / 100) << shift;
  };
  return {look.hairColor, part(16, 60) | part(8, 60) | part(0, 60)};
}

// Draws only the hair that falls behind the neck and ears, so it must run before Body and Face.
// Short hair and braids have nothing here: OnHead draws them, since braids hang in front of the
// coat.
void BehindHead(SignBrush& b, const Look& look, const SignColor& hair) {
  if (look.hair == Hair::Long)
    b.Piece(Curve({{-9, 10}, {9, 10}, {12, -2}, {12, -14}, {-12, -14}, {-12, -2}}), hair);
  if (look.hair == Hair::Curls) {
    b.Piece(Dot(-9, 4, 5.5f) | Dot(9, 4, 5.5f) | Dot(-8, 10, 6) | Dot(8, 10, 6) | Dot(0, 13, 6.5f) |
                Dot(-9, -3, 4.5f) | Dot(9, -3, 4.5f),
            hair);
  }
  if (look.hair == Hair::Bun) b.Piece(Dot(0, 16, 5), hair);
}

void Body(SignBrush& b, const Look& look) {
  // The shoulders run down to y = -23 to keep their curve out of sight. The box cuts them half a
  // unit outside the background, which ends at -20.
  b.Piece(
      Curve({{-8, -8}, {8, -8}, {16, -12}, {20, -23}, {-20, -23}, {-16, -12}}) & Box(-20.5f, -20.5f, 41, 41),
      look.coat);
  // The neck reaches up to y = -3, well behind the chin at about -8.6, so that no gap shows once
  // Face has drawn over it.
  b.Piece(Area({{-4.5f, -3}, {4.5f, -3}, {5, -9}, {0, -15}, {-5, -9}}), look.skin);
  b.Paint(Path({{-6, -8}, {0, -16}, {6, -8}}, 1.8f), 0xfff4dc, 0.9f);
  if (look.extra == Extra::Scarf)
    b.Piece(Curve({{-8, -7}, {8, -7}, {6, -12}, {0, -17}, {-6, -12}}), look.isWoman ? kBlue : kRed);
  if (look.extra == Extra::Badge) b.Piece(Shape::Star({10.5f, -15.5f}, 5, 4.2f, 1.9f), kGold);
}

void Face(SignBrush& b, const Look& look, const SignColor& hair) {
  // The ears come first and stick out, for the face covers their inner parts.
  b.Piece(Dot(-8.6f, 2, 2.4f) | Dot(8.6f, 2, 2.4f), look.skin);
  b.Piece(Curve({{-8, 9}, {0, 12.5f}, {8, 9}, {8.4f, 1}, {5.5f, -6}, {0, -8.6f}, {-5.5f, -6}, {-8.4f, 1}}),
          look.skin);
  constexpr uint32_t kInk = 0x2c1810;
  b.Paint(Oval(-3.6f, 2.2f, 1.9f, 1.3f) | Oval(3.6f, 2.2f, 1.9f, 1.3f), 0xffffff, 0.85f);
  // The pupils sit at -3.5 and 3.7 while the whites are centred on -3.6 and 3.6. Both are thus
  // shifted by 0.1 to the same side, which gives the glance a direction.
  b.Paint(Dot(-3.5f, 2.2f, 1.25f) | Dot(3.7f, 2.2f, 1.25f), kInk);
  if (look.isWoman) {
    b.Paint(Path({{-6, 3}, {-3.6f, 3.9f}, {-1.6f, 3}}, 0.9f) | Path({{6, 3}, {3.6f, 3.9f}, {1.6f, 3}}, 0.9f),
            kInk);
    b.Paint(Oval(0, -4.4f, 2.3f, 1), 0xc03038);
    b.Paint(Dot(-5.4f, -1.4f, 1.8f) | Dot(5.4f, -1.4f, 1.8f), 0xe85848, 0.25f);
  } else {
    // The brows take the darker hair shade, so they follow the look's hair without a colour of
    // their own.
    b.Paint(Path({{-6, 4.6f}, {-1.8f, 4.9f}}, 1.4f) | Path({{6, 4.6f}, {1.8f, 4.9f}}, 1.4f), hair.bottom);
    b.Paint(Path({{-2.2f, -4.8f}, {2.2f, -4.8f}}, 1), 0x7c3424, 0.9f);
  }
  b.Paint(Path({{0.3f, 2}, {1, -1.2f}, {-0.7f, -1.4f}}, 0.8f), 0x7c4428, 0.6f);
}

// Comes after Face, as beards, glasses and the patch cover parts of it, and before OnHead, so that
// hat brims and the mask lie over them.
void OnFace(SignBrush& b, const Look& look, const SignColor& hair) {
  switch (look.beard) {
    case Beard::None:
      break;
    case Beard::Stubble:
      b.Paint(Curve({{-7.6f, -1}, {0, -3}, {7.6f, -1}, {5, -6.2f}, {0, -8.4f}, {-5, -6.2f}}), hair.bottom,
              0.3f);
      break;
    case Beard::Full:
      b.Piece(Curve({{-8.5f, 1}, {-4, -2}, {0, -2.4f}, {4, -2}, {8.5f, 1}, {8, -8}, {0, -15}, {-8, -8}}),
              hair);
      // The full beard has covered the mouth that Face painted at y = -4.8, so another is painted
      // in the same place.
      b.Paint(Oval(0, -4.8f, 2.4f, 0.9f), 0x6c2418);
      break;
    case Beard::Goatee:
      b.Piece(Curve({{-2.8f, -5.4f}, {2.8f, -5.4f}, {2, -10}, {0, -12.5f}, {-2, -10}}), hair);
      // A goatee always comes with a moustache, so the missing break is wanted.
      [[fallthrough]];
    case Beard::Moustache:
      b.Piece(
          Curve({{0, -2}, {3, -2.2f}, {7, -5.8f}, {3, -4.8f}, {0, -4}, {-3, -4.8f}, {-7, -5.8f}, {-3, -2.2f}})
              .Scaled(1.05f),
          hair);
  }
  if (look.extra == Extra::Glasses) {
    b.Paint(Dot(-3.7f, 2, 3.1f).Edge(0.9f) | Dot(3.7f, 2, 3.1f).Edge(0.9f) |
                Path({{-8, 2.6f}, {-6.8f, 2.2f}}, 0.9f) | Path({{8, 2.6f}, {6.8f, 2.2f}}, 0.9f),
            0xd8a020);
  }
  // The patch is centred on the pupil at x = 3.7, and its strap slants across the forehead to the
  // other side.
  if (look.extra == Extra::Patch) b.Paint(Dot(3.7f, 2, 3) | Path({{-8, 8}, {8, -1}}, 1), 0x1c1210);
}

void OnHead(SignBrush& b, const Look& look, const SignColor& hair) {
  if (look.hair != Hair::None) {
    // A cap of hair from the crown down to the hairline at y = 7.5 to 9.5. It is drawn under hats
    // as well, so that hair shows wherever a hat leaves room.
    b.Piece(
        Curve(
            {{-9, 2}, {-10, 9}, {-5, 14.5f}, {5, 14.5f}, {10, 9}, {9, 2}, {7, 7.5f}, {0, 9.5f}, {-7, 7.5f}}),
        hair);
  }
  if (look.hair == Hair::Braids) {
    for (float side : {-1.0f, 1.0f}) {
      // Five beads, 3.8 apart, overlap into a braid: their centres go from y = 0 down to -15.2.
      // The last one ends at -17.9, inside the tie that spans -18.6 to -16.6.
      for (int i = 0; i < 5; ++i)
        b.Piece(Oval(side * 10.5f, 0 - 3.8f * static_cast<float>(i), 2.7f, 2.7f), hair);
      b.Piece(Box(side * 10.5f - 2.2f, -18.6f, 4.4f, 2), kRed);
    }
  }
  SignColor band{look.hatColor.bottom, 0x2c1a10};
  switch (look.hat) {
    case Hat::None:
      break;
    case Hat::Cowboy:
      // Raised to the head, the crown would reach about y = 26 (13 * 0.96 + 13.5), far out of the
      // picture, so the box cuts it at 20.5. The band below is placed by hand and doesn't follow a
      // change of these numbers.
      b.Piece(sign::Hat().Scaled(0.96f).Moved({0, 13.5f}) & Box(-20.5f, -20.5f, 41, 41), look.hatColor);
      b.Paint(Area({{-8.9f, 12.4f}, {8.9f, 12.4f}, {9.3f, 9.8f}, {0, 8.6f}, {-9.3f, 9.8f}}), band.top);
      break;
    case Hat::Bowler:
      // The box keeps the part of the circle above y = 9 as a dome, and the brim from 7.5 to 10.5
      // closes it below.
      b.Piece((Dot(0, 10, 9) & Box(-10, 9, 20, 12)) | Box(-13, 7.5f, 26, 3, 1.5f), look.hatColor);
      b.Paint(Box(-8.6f, 10.5f, 17.2f, 2.4f), 0x8a2c24);
      break;
    case Hat::Cavalry:
      b.Piece(Curve({{-18, 8}, {0, 6}, {18, 8}, {10, 11}, {8, 19}, {-8, 19}, {-10, 11}}), look.hatColor);
      b.Paint(Box(-9, 10.5f, 18, 2), 0xffd060);
      b.Piece(Shape::Star({0, 14.5f}, 5, 3.4f, 1.5f), kGold);
      break;
    case Hat::Feathers:
      // The outer feathers turn around points near their lower ends, so they spread at the top but
      // stay together at the bottom. The headband is drawn after them and hides the quills.
      b.Piece(Oval(-4, 16, 2.2f, 6).Turned(18, {-4, 12}) | Oval(4, 16, 2.2f, 6).Turned(-18, {4, 12}), kCream);
      b.Piece(Oval(0, 16, 2.4f, 6), look.hatColor);
      b.Piece(Area({{-9.5f, 10}, {0, 12}, {9.5f, 10}, {9.3f, 6.5f}, {0, 8.5f}, {-9.3f, 6.5f}}),
              look.hatColor);
      break;
    case Hat::Flower:
      b.Piece(Dot(7.5f, 11, 2.6f) | Dot(11, 9, 2.6f) | Dot(10.4f, 12.8f, 2.6f), look.hatColor);
      b.Paint(Dot(9.6f, 11, 1.3f), 0xffe080);
      break;
    case Hat::Bandana:
      b.Piece(Curve({{-9.5f, 6}, {-8, 13}, {0, 16}, {8, 13}, {9.5f, 6}, {0, 8.6f}}), look.hatColor);
      b.Paint(Dot(-5, 10.5f, 0.9f) | Dot(0, 12, 0.9f) | Dot(5, 10.5f, 0.9f), 0xffe8c8);
  }
  // The mask goes on last and covers nose, mouth and beard. Its upper edge at about y = 0.5 stays
  // below the eyes.
  if (look.extra == Extra::Mask)
    b.Piece(Area({{-9, 0.5f}, {0, -0.5f}, {9, 0.5f}, {6, -8}, {0, -15}, {-6, -8}}), kRed);
}

// Paints from back to front, and each step relies on covering the one before: background, hair
// behind the head, body, face, then what lies on the face and on the head. Look is taken by value,
// so callers can hand in a table entry or a changed copy.
void Portrait(SignBrush& b, Look look) {
  SignColor hair = HairColor(look);
  b.Piece(Box(-20, -20, 40, 40, 3), look.back);
  BehindHead(b, look, hair);
  Body(b, look);
  Face(b, look, hair);
  OnFace(b, look, hair);
  OnHead(b, look, hair);
}

const ThemeIcons::Sign kPeople[] = {
    {"portrait", " portrait face hero player head avatar role photo ",
     [](SignBrush& b) { Portrait(b, kCast[b.number > 0 ? (b.number - 1) % 16 + 1 : 0]); }},
    {"merchant", " merchant visitor ",
     [](SignBrush& b) {
       // Steps of 3 share no factor with 16, so sixteen numbers in a row give sixteen different
       // faces: 0 gives entry 4, 1 gives 7, and 4 gives 16 % 16 = 0. The copy lets the hat change
       // without touching the cast.
       Look look = kCast[(std::max(b.number, 0) * 3 + 4) % 16];
       constexpr SignColor kHats[] = {kCoal, {0xe8cc94, 0xa67c44}, kGreen, kGrey, kLeather, kWine};
       constexpr std::string_view kWares[] = {"sack", "food", "wood", "stone", "ore", "gold"};
       // The ware is clamped while the face goes on changing: number 9 still shows "gold", the
       // last of the six, but with entry 31 % 16 = 15. Both arrays need an entry for each index
       // from 0 to 5.
       int ware = std::clamp(b.number, 0, 5);
       look.hat = Hat::Bowler;
       look.hatColor = kHats[ware];
       Portrait(b, look);
       b.Sign(kWares[ware], {12, -12}, 0.4f);
     }},
    {"outlaw", " outlaw bandit bandits gang robber barbarian ",
     [](SignBrush& b) {
       // As with the merchant, a step without a common factor runs through sixteen entries. Number
       // 3 gives 18 % 16 = 2, a woman with braids. The lines below remove the lashes and lips, but
       // she keeps her hair, coat and hat colour.
       Look look = kCast[(std::max(b.number, 0) * 5 + 3) % 16];
       look.isWoman = false;
       look.hat = b.number % 2 ? Hat::Cowboy : Hat::Bowler;
       look.beard = Beard::None;
       look.extra = Extra::Mask;
       look.back = kDusk;
       Portrait(b, look);
     }},
    {"duellist", " duellist cowboy opponent ",
     [](SignBrush& b) { Portrait(b, kDuellists[std::max(b.number - 1, 0) % 5]); }},
    {"lady", " lady girl beauty woman ",
     [](SignBrush& b) { Portrait(b, kLadies[std::max(b.number - 1, 0) % 6]); }},
};
// kPeople has to stay above this line, as statics of one file are set up in the order they are
// written.
const bool kIsAdded = ThemeIcons::Add(kPeople);

}  // namespace
