// Ranks, medals and coats of arms, which are told apart by their numbers.
#include "engine/theme/signs/SignShapes.h"

using namespace sign;

namespace {

// Draws signs of honour and origin: cups, medals, rank stripes, placings, kingdom arms and country
// flags. The draw functions read the brush's number or words, turn them into an index into small
// tables of colours or sign names, and lay shapes from back to front. Several signs draw nothing
// themselves and only pass on to another sign by name, so those names must exist among the
// registered signs. Rank hands over to Place when the name gives no size. As the numbers index
// arrays directly, each is clamped, wrapped or checked first.
constexpr SignColor kMetals[] = {{0xe0a070, 0x8a4c28}, {0xe0a070, 0x8a4c28}, {0xf2f6fa, 0x8c9aa8},
                                 {0xf2f6fa, 0x8c9aa8}, {0xffe487, 0xc98a26}, {0xffe487, 0xc98a26}};
constexpr SignColor kColors[] = {kRed,  kBlue, kGreen, kPurple, {0xffd070, 0xd07a18}, {0x90e0d0, 0x28807a},
                                 kCoal, kPale};
// Goes with kColors by index for the kingdom sign, so both arrays need the same length, which is
// also the 8 in that sign's remainder.
constexpr std::string_view kEmblems[] = {"horseshoe", "star",   "cactus", "horse",
                                         "sun",       "trophy", "skull",  "sword"};

void Place(SignBrush& b, int place) {
  constexpr SignColor kPlaces[] = {{0xffe487, 0xc98a26}, {0xf2f6fa, 0x8c9aa8}, {0xe0a070, 0x8a4c28}};
  // Places 1, 2 and 3 get gold, silver and bronze tones. The clamp gives bronze to later places
  // and gold to 0, which the "place" sign passes when the brush has no number.
  const SignColor& metal = kPlaces[std::clamp(place - 1, 0, 2)];
  b.Piece(Area({{-13, -19}, {-5, -15}, {0, -4}, {5, -15}, {13, -19}, {9, 2}, {-9, 2}}), kRed);
  b.Piece(Shape::Star({0, 4}, 14, 15.5f, 13), metal);
  b.Piece(Dot(0, 4, 10), metal);
  // Only the last digit fits on the rosette: place 12 shows a 2.
  b.Paint(Digit(place % 10).Scaled(0.8f).Moved({0, 4}), 0x4a2a12);
}

// Stripes on an upper arm; the highest ranks have a star above them.
void Rank(SignBrush& b) {
  if (b.number < 1) return b.Sign("cup", {}, 1);
  // Stripes are drawn only for names with "small" or "big"; other numbered ranks are shown as a
  // placing.
  if (!b.Has("small") && !b.Has("big")) return Place(b, b.number);
  // Two ranks share a metal: 1 and 2, 3 and 4, then 5 and above, where the clamp holds the index
  // at 4 or 5, both the same gold.
  const SignColor& metal = kMetals[std::clamp(b.number - 1, 0, 5)];
  b.Piece(Shield(), {0x5c7c9c, 0x24384c});
  // Within a pair the second rank has one stripe more, and from 5 on another is added: 1 to 6 give
  // 1, 2, 1, 2, 2 and 3 stripes.
  int stripes = (b.number - 1) % 2 + 1 + (b.number > 4 ? 1 : 0);
  for (int i = 0; i < stripes; ++i) {
    float y = -14 + 6.5f * static_cast<float>(i);
    b.Piece(Area({{-11, y}, {0, y + 7}, {11, y}, {11, y + 4}, {0, y + 11}, {-11, y + 4}}), metal);
  }
  if (b.number > 2) b.Piece(Shape::Star({0, 9}, 5, 6.5f, 2.8f), metal);
}

struct Country {
  std::string_view code;
  bool isUpright;  // its stripes
  // From top to bottom, or from left to right if upright. Three equal colours make a plain cloth
  // for the details painted afterwards.
  uint32_t colors[3];
};
constexpr Country kCountries[] = {
    {"de", false, {0x1c1c1c, 0xd01c1c, 0xf8cc20}}, {"fr", true, {0x1c3c9c, 0xffffff, 0xd8243c}},
    {"ru", false, {0xffffff, 0x1c4cb0, 0xd02020}}, {"us", false, {0xc02030, 0xffffff, 0xc02030}},
    {"gb", false, {0x1c2c70, 0x1c2c70, 0x1c2c70}}, {"jp", false, {0xffffff, 0xffffff, 0xffffff}},
    {"kr", false, {0xffffff, 0xffffff, 0xffffff}}, {"cn", false, {0xd82418, 0xd82418, 0xd82418}},
    {"tw", false, {0xd02020, 0xd02020, 0xd02020}}, {"br", false, {0x1c9040, 0x1c9040, 0x1c9040}}};

void CountryFlag(SignBrush& b) {
  Rect cloth{-19, -13, 38, 26};
  for (const Country& country : kCountries) {
    // The first country in the table whose code the name has is drawn, and the return after its
    // details ends the search.
    if (!b.Has(country.code)) continue;
    b.Piece(Shape::Box(cloth, 2), kPale);
    for (int i = 0; i < 3; ++i) {
      float part = static_cast<float>(i);
      b.Paint(country.isUpright ? Box(-19 + part * 12.67f, -13, 12.67f, 26)
                                : Box(-19, 4.33f - part * 8.67f, 38, 8.67f),
              country.colors[i]);
    }
    if (b.Has("us")) {
      // Each strip lies inside a red band, splitting it in two, so three broad stripes become
      // seven. The blue corner has to follow, as it covers their left ends.
      b.Paint(Box(-19, -8, 38, 2.6f) | Box(-19, 6.5f, 38, 2.6f), 0xffffff);
      b.Paint(Box(-19, 0, 17, 13), 0x24408c);
      // Two rows of three: i % 3 gives the column, 5 apart, and i < 3 the upper row.
      for (int i = 0; i < 6; ++i)
        b.Paint(Shape::Star({-15.5f + 5 * static_cast<float>(i % 3), i < 3 ? 9.5f : 4.0f}, 5, 2, 0.9f),
                0xffffff);
    } else if (b.Has("gb")) {
      Shape cross = Path({{-19, -13}, {19, 13}}, 5) | Path({{-19, 13}, {19, -13}}, 5) | Box(-4, -13, 8, 26) |
                    Box(-19, -4, 38, 8);
      // The diagonals have width and would stick out at the corners, so the crosses are cut to the
      // cloth. The narrower red ones go over the white, which stays visible as a border.
      b.Paint(cross & Shape::Box(cloth), 0xffffff);
      b.Paint((Path({{-19, -13}, {19, 13}}, 1.6f) | Path({{-19, 13}, {19, -13}}, 1.6f) |
               Box(-2.2f, -13, 4.4f, 26) | Box(-19, -2.2f, 38, 4.4f)) &
                  Shape::Box(cloth),
              0xc8102e);
    } else if (b.Has("jp")) {
      b.Paint(Dot(0, 0, 7.5f), 0xc01830);
    } else if (b.Has("kr")) {
      b.Paint(Dot(0, 0, 7), 0x1c4890);
      // Order shapes the curved divide: red covers the upper half and a small disc on the left,
      // then a blue disc of the same size, half the large radius, bites into the right.
      b.Paint((Dot(0, 0, 7) & Box(-8, 0, 16, 8)) | Dot(-3.5f, 0, 3.5f), 0xc8283c);
      b.Paint(Dot(3.5f, 0, 3.5f), 0x1c4890);
      for (Vector2 at : {Vector2{-13, 8}, Vector2{13, 8}, Vector2{-13, -8}, Vector2{13, -8}})
        b.Paint(Box(at.x - 2.5f, at.y - 2, 5, 1.2f) | Box(at.x - 2.5f, at.y + 0.6f, 5, 1.2f), 0x1c1c1c);
    } else if (b.Has("cn")) {
      b.Paint(Shape::Star({-12, 6}, 5, 5, 2), 0xffdc20);
      for (Vector2 at : {Vector2{-5, 10}, Vector2{-3, 6.5f}, Vector2{-3, 2.5f}, Vector2{-5, -1}})
        b.Paint(Shape::Star(at, 5, 1.8f, 0.8f), 0xffdc20);
    } else if (b.Has("tw")) {
      b.Paint(Box(-19, 0, 19, 13), 0x1c2c90);
      b.Paint(Shape::Star({-9.5f, 6.5f}, 12, 5, 3), 0xffffff);
    } else if (b.Has("br")) {
      b.Paint(Area({{-16, 0}, {0, 10.5f}, {16, 0}, {0, -10.5f}}), 0xffd820);
      b.Paint(Dot(0, 0, 5.8f), 0x1c3080);
    }
    return;
  }
  // Reached when no code matched: a plain globe instead of a flag.
  b.Piece(Shape::Box(cloth, 2), kBlue);
  b.Paint(Dot(0, 0, 9).Edge(1.6f) | Box(-9, -0.8f, 18, 1.6f) | Oval(0, 0, 4, 9).Edge(1.5f), 0xffffff);
}

const ThemeIcons::Sign kHonours[] = {
    {"cup", " cup achievement win winner ranking ",
     [](SignBrush& b) {
       b.Piece(Dot(-12, 8, 6).Edge(3.4f) | Dot(12, 8, 6).Edge(3.4f) | Box(-2.5f, -14, 5, 14), kGold);
       // The disc reaches up to y = 26; intersecting it with the box cuts it flat at y = 16 and
       // leaves a bowl.
       b.Piece(Dot(0, 12, 14) & Box(-14, -6, 28, 22), kGold);
       b.Piece(Box(-10, -19, 20, 6, 1.5f), kWood);
       b.Paint(Shape::Star({0, 7}, 5, 6, 2.6f), 0x8a5a16, 0.75f);
     }},
    {"medal", " medal order decoration ",
     [](SignBrush& b) {
       b.Piece(Area({{-12, 19}, {-4, 19}, {4, 2}, {-3, 0}}), kBlue);
       b.Piece(Area({{12, 19}, {4, 19}, {-4, 2}, {3, 0}}), kRed);
       b.Piece(Dot(0, -7, 11.5f), b.Material(kGold));
       b.Piece(Shape::Star({0, -7}, 5, 7.5f, 3.2f), kPale);
     }},
    {"badge_star", " sheriff marshal artifact ranger ",
     [](SignBrush& b) {
       Shape star = Shape::Star({0, -1}, 5, 17, 8);
       // Every knob starts above the centre and turns about {0, -1}, the star's own centre, by 72
       // degrees, which puts one on each of the five points.
       for (int i = 0; i < 5; ++i) star = star | Dot(0, 15, 3.2f).Turned(72 * static_cast<float>(i), {0, -1});
       b.Piece(star, kGold);
       b.Paint(Dot(0, -1, 6).Edge(1.3f), 0x7a4a10, 0.7f);
     }},
    {"rank", " rank rankings ", Rank},
    {"place", " badge place ", [](SignBrush& b) { Place(b, b.number + 1); }},
    {"digit", " number digit ",
     [](SignBrush& b) { b.Piece(Digit(std::max(b.number, 0) % 10).Scaled(2), kPale); }},
    {"dot", " dot ", [](SignBrush& b) { b.Piece(Dot(0, 0, 9), b.number == 2 ? kGold : kCoal); }},
    // What an empty place for equipment waits for.
    {"missing", " equip ",
     [](SignBrush& b) {
       constexpr std::string_view kParts[] = {"anvil",      "grey hat",    "grey coat",    "grey trousers",
                                              "grey boots", "grey gloves", "grey revolver"};
       // A part is chosen only with the word "no" and a number from 1 to 6, such as 5 for the
       // gloves; otherwise the anvil appears.
       b.Sign(kParts[b.Has("no") && b.number > 0 && b.number < 7 ? b.number : 0], {}, 1);
     }},
    {"kingdom", " kingdom server ",
     [](SignBrush& b) {
       // Adding 7 acts like subtracting 1 but keeps -1 from giving a negative index: 1 gives 0, 8
       // gives 7, 9 starts again at 0, and -1 gives 6.
       int kind = (b.number + 7) % 8;
       b.Piece(Shield(), kGold);
       b.Piece(Shield().Grown(-3.2f), kColors[kind]);
       b.Sign(kEmblems[kind], {0, 0}, 0.56f);
     }},
    {"country", " us cn de fr ru jp kr tw gb br ", CountryFlag},
    {"game", " game symbol ",
     [](SignBrush& b) {
       constexpr std::string_view kSymbols[] = {"dice",   "revolver", "hat",  "horseshoe", "badge_star",
                                                "cactus", "boots",    "coin", "skull",     "gold"};
       b.Sign(kSymbols[b.number > 0 && b.number < 10 ? b.number : 0], {}, 1);
     }},
    // By the numbers of the kinds of troops: infantry, gunners, riders, riflemen.
    {"army_kind", " army ",
     [](SignBrush& b) {
       constexpr std::string_view kKinds[] = {"sword", "shield", "wheel", "horse", "rifle"};
       // Entry 0 serves for a missing number as well as for numbers above 4.
       b.Sign(kKinds[b.number > 0 && b.number < 5 ? b.number : 0], {}, 1);
     }},
    {"fool", " fool jester ",
     [](SignBrush& b) {
       b.Piece(Curve({{-12, -10}, {-10, 6}, {-18, 14}, {-6, 14}, {0, 2}, {0, -10}}), kPurple);
       b.Piece(Curve({{12, -10}, {10, 6}, {18, 14}, {6, 14}, {0, 2}, {0, -10}}), kGreen);
       b.Piece(Area({{-6, -8}, {0, 18}, {6, -8}}), kRed);
       // The band comes after the three points of the cap to cover their lower ends.
       b.Piece(Box(-14, -16, 28, 7, 3), kGold);
       b.Piece(Dot(-18, 13, 2.8f) | Dot(18, 13, 2.8f) | Dot(0, 17, 2.8f), kGold);
     }},
};
const bool kIsAdded = ThemeIcons::Add(kHonours);

}  // namespace
