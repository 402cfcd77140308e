// What is gathered, stored, bought and given: resources, money, boxes.
#include "engine/theme/signs/SignShapes.h"

using namespace sign;

namespace {

// Draws the signs for goods from plain shapes on a SignBrush, around {0, 0} with y pointing up.
// The table kGoods ties a sign's name and words to a draw function, and the initialiser of
// kIsAdded hands that table to ThemeIcons. A draw function takes its input from the brush: its
// number and the words it has select a variant, and its Sign call sets another sign into the
// drawing at a position and scale. Pieces are laid from back to front, so the order of calls
// decides what covers what. Coin, Stack and Sack are helpers for the draw functions.
void Coin(SignBrush& b, float x, float y, float radius, const SignColor& metal = kGold) {
  b.Piece(Dot(x, y, radius), metal);
  // Ring and star are fractions of the radius, so a coin keeps its look at any size: radius 10
  // gives a ring at 7 that is 1 wide and star points reaching 4.6.
  b.Paint(Dot(x, y, radius * 0.7f).Edge(radius * 0.1f), 0x7a4a10, 0.55f);
  b.Paint(Shape::Star({x, y}, 5, radius * 0.46f, radius * 0.2f), 0x7a4a10, 0.6f);
}
// Coins lying on each other.
void Stack(SignBrush& b, float x, float y, int count) {
  // Builds from the bottom up, so each coin covers the back of the one below. With y = -18 and
  // count 9 the top coin is centred at -18 + 8 * 3.6 = 10.8. A count of 0 draws nothing.
  for (int i = 0; i < count; ++i) {
    b.Piece(Oval(x, y + 3.6f * static_cast<float>(i), 7.5f, 3.6f), kGold);
  }
}
void Sack(SignBrush& b, const SignColor& cloth) {
  b.Piece(Area({{-5, 8}, {5, 8}, {9, 18}, {0, 15}, {-9, 18}}), cloth);
  b.Piece(Curve({{-5, 9}, {5, 9}, {13, 0}, {16, -12}, {9, -18}, {-9, -18}, {-16, -12}, {-13, 0}}), cloth);
  // The red tie comes last because it hides the seam where the neck, from y = 8, meets the body,
  // which ends at y = 9.
  b.Piece(Box(-7, 6.5f, 14, 3.6f, 1.8f), kRed);
}

// By its number: a handful, a bag, a box, a cart, a mountain.
void Gold(SignBrush& b) {
  // A brush without a number carries -1 and shares the handful with 0 and 1. Numbers above 4 all
  // end in the default branch, so a larger amount never runs out of pictures.
  switch (b.number) {
    case -1:
    case 0:
    case 1:
      Coin(b, -7, -7, 9);
      Coin(b, 8, -8, 9);
      Coin(b, 1, 6, 10);
      return;
    case 2:
      Sack(b, kLeather);
      Coin(b, 0, -6, 7.5f);
      return;
    case 3:
      // The coins go in before the box. They span y = -1.5 to 11.5 and the box front ends at y =
      // 3, so only their upper parts look out.
      for (float x : {-9.0f, 0.0f, 9.0f}) Coin(b, x, 5, 6.5f);
      b.Piece(Box(-17, -17, 34, 20, 2), kWood);
      b.Piece(Box(-17, -9, 34, 3.5f) | Box(-13, -17, 4, 20) | Box(9, -17, 4, 20), kIron);
      return;
    case 4:
      for (float x : {-11.0f, -3.0f, 5.0f, 12.0f}) Coin(b, x, 4, 6);
      Coin(b, -5, 11, 6);
      Coin(b, 5, 12, 6);
      // The cart body covers the lower coins, and the wheels follow it because they stand in front
      // of its lower edge at y = -9.
      b.Piece(Area({{-19, 3}, {19, 3}, {14, -9}, {-14, -9}}), kWood);
      b.Piece(Dot(-9, -12, 6.5f), kCoal);
      b.Piece(Dot(9, -12, 6.5f), kCoal);
      b.Piece(Dot(-9, -12, 2.5f), kGold);
      b.Piece(Dot(9, -12, 2.5f), kGold);
      return;
    default:
      // The outer stacks are drawn first and the tallest, in the middle, last, so that the heap
      // rises towards the viewer.
      Stack(b, -12, -14, 3);
      Stack(b, 12, -14, 4);
      Stack(b, -6, -16, 7);
      Stack(b, 6, -16, 5);
      Stack(b, 0, -18, 9);
  }
}

// "chest_00" to "chest_09" are five sizes, each closed and open.
void Chest(SignBrush& b) {
  // Indexed by half the number, so two neighbouring numbers share a colour. Number 7 gives 7 / 2 =
  // 3, the purple one, and is odd, hence open. The clamp sends 10 and above to the last colour,
  // while -1 / 2 is 0 and gives plain wood.
  constexpr SignColor kWoods[] = {
      kWood, {0xf2f6fa, 0x8c9aa8}, {0xffe487, 0xc98a26}, kPurple, {0xff9c86, 0xb02a28}};
  // The word "open" opens a chest whatever its number is, even an even one.
  bool isOpen = b.Has("open") || (b.number > 0 && b.number % 2 == 1);
  SignColor wood = b.Material(kWoods[std::clamp(b.number / 2, 0, 4)]),
            metal = b.Has("wooden") ? kIron : kGold;
  // Open, the order is lid, dark inside, gold, front. The front must come last, as it hides the
  // lower edge of the gold, which reaches down to y = -4.
  if (isOpen) {
    b.Piece(Curve({{-17, 4}, {-15, 14}, {-9, 19}, {9, 19}, {15, 14}, {17, 4}}), wood);
    b.Piece(Curve({{-13, 4}, {-12, 11}, {-8, 15}, {8, 15}, {12, 11}, {13, 4}}), kCoal);
    b.Piece(Curve({{-14, 0}, {-8, 7}, {0, 9}, {8, 7}, {14, 0}, {0, -4}}), kGold);
    b.Piece(Box(-17, -18, 34, 18, 2), wood);
    b.Paint(Shape::Star({4, 6}, 4, 6, 1.4f), 0xffffff, 0.9f);
  } else {
    b.Piece(Box(-17, -17, 34, 19, 2), wood);
    b.Piece(Curve({{-17, 1}, {-17, 9}, {-10, 15}, {10, 15}, {17, 9}, {17, 1}}), wood);
  }
  // The fittings below are shared by both states and hang on these two heights. The upright bands
  // start at y = -17 and end at top, so they are 31 high on a closed chest and 17 on an open one.
  // The lock and its keyhole are placed relative to rim and move with it.
  float top = isOpen ? 0.0f : 14.0f, rim = isOpen ? -4.0f : -1.0f;
  b.Piece(Box(-18, rim, 36, 4, 1) | Box(-13, -17, 4, top + 17) | Box(9, -17, 4, top + 17), metal);
  b.Piece(Box(-4, rim - 5, 8, 10, 2), metal);
  b.Paint(Dot(0, rim + 1, 1.6f) | Box(-0.8f, rim - 3, 1.6f, 4), 0x1f130c);
}

void Bottle(SignBrush& b) {
  struct Kind {
    std::string_view word, sign;
    SignColor color;
  };
  constexpr Kind kKinds[] = {
      {"lord", "crown", {0xffd070, 0xd07a18}}, {"hero", "hat", {0xff9080, 0xb02a28}},
      {"gem", "gem", {0xe0a0ff, 0x7428b0}},    {"ranger", "badge_star", {0xb8e080, 0x4a8430}},
      {"skill", "book", {0x98d0ff, 0x2c64a8}}, {"alliance", "flag", {0x90e0d0, 0x28807a}}};
  // The first kind is also the fallback for a name with none of the words. The loop does not stop
  // at a match, so with several matching words the last in the table wins: "hero" together with
  // "skill" gives the book.
  const Kind* kind = &kKinds[0];
  for (const Kind& known : kKinds) {
    if (b.Has(known.word)) kind = &known;
  }
  b.Piece(Box(-4.5f, 6, 9, 9, 1), {0xe8f4f8, 0x9cb8c4});
  b.Piece(Box(-6, 13, 12, 6, 2), kWood);
  // The round body is drawn over the glass neck, which starts at y = 6, while the body reaches up
  // to y = 9; this hides the neck's lower end.
  b.Piece(Dot(0, -5, 14), kind->color);
  b.Paint(Oval(-7, 1, 2.4f, 3.6f), 0xffffff, 0.7f);
  b.Sign(kind->sign, {0, -6}, 0.46f);
}

void Logs(SignBrush& b) {
  // The lower two logs touch at x = 0, being 9.5 from it with a radius of 9.5. The third lies
  // about 18.2 from each of them, a little under two radii, so it overlaps them slightly and no
  // gap shows.
  for (Vector2 at : {Vector2{-9.5f, -8}, Vector2{9.5f, -8}, Vector2{0, 7.5f}}) {
    b.Piece(Dot(at.x, at.y, 9.5f), {0x9a6238, 0x5c3418});
    b.Piece(Dot(at.x, at.y, 7), {0xf0c890, 0xc08a50});
    b.Paint(Dot(at.x, at.y, 4).Edge(1.2f) | Dot(at.x, at.y, 1), 0x84502a);
  }
}
void Wheat(SignBrush& b) {
  // The upright ear comes last, to lie in front of the two leaning ones.
  for (float turn : {24.0f, -24.0f, 0.0f}) {
    // Stalk and grains must turn about the same point low on the stalk, or they would come apart.
    // The point lies just under the red band, so the ears fan out from there.
    auto ear = [turn](const Shape& shape) { return shape.Turned(turn, {0, -14}); };
    b.Piece(ear(Path({{0, -18}, {0, 8}}, 2.4f)), {0xe8b850, 0xa8741c});
    // The grains are joined into one shape before drawing, so they get a single colouring as one
    // piece. Pairs sit at y = 0, 5.2 and 10.4 below the single grain at 16.
    Shape grains = Oval(0, 16, 3, 4.5f);
    for (int i = 0; i < 3; ++i) {
      float y = 0 + 5.2f * static_cast<float>(i);
      grains = grains | Oval(-3.6f, y, 2.8f, 4.2f).Turned(24, {-3.6f, y}) |
               Oval(3.6f, y, 2.8f, 4.2f).Turned(-24, {3.6f, y});
    }
    b.Piece(ear(grains), {0xffe07a, 0xd08a24});
  }
  b.Piece(Box(-6, -11, 12, 4, 2), kRed);
}

// Each entry holds a name, its words with a space on both sides of each, and a draw function. The
// lambdas capture nothing, so a drawing depends on its brush alone. Names are also used by Sign
// calls, here and in other tables, so renaming an entry means changing those calls too.
const ThemeIcons::Sign kGoods[] = {
    {"food", " food grain wheat corn ", Wheat},
    {"wood", " wood log timber lumber ", Logs},
    {"stone", " stone rock quarry ",
     [](SignBrush& b) {
       b.Piece(Area({{-4, 0}, {-1, 12}, {8, 15}, {16, 6}, {17, -6}, {2, -8}}), kStone);
       b.Piece(Area({{-18, -15}, {-17, -4}, {-9, 3}, {0, 0}, {4, -9}, {2, -16}}), kStone);
       b.Piece(Area({{0, -16}, {3, -8}, {12, -6}, {18, -12}, {17, -17}}), {0xc4c4be, 0x74746e});
       b.Paint(Path({{-9, 2}, {-7, -7}, {3, -10}}, 1.1f) | Path({{7, 14}, {8, 4}, {16, 2}}, 1.1f), 0xffffff,
               0.5f);
     }},
    {"ore", " ore iron metal ",
     [](SignBrush& b) {
       b.Piece(Curve({{-18, -14}, {-15, 0}, {-6, 9}, {2, 14}, {12, 8}, {18, -6}, {16, -16}, {0, -18}}),
               {0x8a7a70, 0x463a34});
       for (Vector2 at : {Vector2{-8, -6}, Vector2{3, 5}, Vector2{9, -7}, Vector2{-1, -12}}) {
         b.Piece(Area({{at.x - 4.5f, at.y - 2},
                       {at.x - 1, at.y + 4},
                       {at.x + 4.5f, at.y + 2},
                       {at.x + 3, at.y - 4}}),
                 {0xd8ecfa, 0x5e84a4});
       }
     }},
    {"ingot", " ingot ingots steel bar ",
     [](SignBrush& b) {
       SignColor metal = b.Has("steel") ? kSteel : b.Material({0xf0c8a0, 0xa8683c});
       // The lower bars are 20 wide at the base and centred 19 apart, so they overlap by 1. The
       // upper bar starts at y = -3, just above their tops at y = -4.
       for (Vector2 at : {Vector2{-9.5f, -10}, Vector2{9.5f, -10}, Vector2{0, 3}}) {
         b.Piece(
             Area({{at.x - 10, at.y - 6}, {at.x - 6, at.y + 6}, {at.x + 6, at.y + 6}, {at.x + 10, at.y - 6}}),
             metal);
       }
     }},
    {"gold", " gold coins money silver pay purchase recharge pack fund total bank consume ", Gold},
    {"ICON__0072", "",
     [](SignBrush& b) {
       // Gold would turn any number above 4 into stacks; -1 leads to the handful. The brush itself
       // is changed, so this has to precede the call.
       b.number = -1;  // this one is no amount
       Gold(b);
     }},
    {"coin", " coin token cash ",
     [](SignBrush& b) {
       constexpr std::string_view kKinds[][2] = {
           {"training", "target"}, {"fortune", "clover_leaf"}, {"kingdom", "crown"}};
       Coin(b, 0, 0, 18, b.Material(kGold));
       // There is no stop at the first match: a name with two of these words gets both signs on
       // top of each other.
       for (auto& [word, sign] : kKinds) {
         if (b.Has(word)) b.Sign(sign, {}, 0.52f);
       }
     }},
    {"res", " res resource resources ",
     [](SignBrush& b) {
       constexpr std::string_view kBasic[] = {"gold", "food", "wood", "stone", "ore"};
       // Numbers 1 to 4 choose food, wood, stone and ore. The check keeps the index inside the
       // array, and 0, -1 or 5 give the sack.
       b.Sign(b.number > 0 && b.number < 5 ? kBasic[b.number] : "sack", {}, 1);
     }},
    {"sack", " sack bag shop store market buy sell goods load warehouse item items ",
     [](SignBrush& b) {
       Sack(b, b.Material({0xe8c890, 0xa4743c}));
     }},
    {"purse", " purse spender rebate ",
     [](SignBrush& b) {
       Coin(b, 9, 8, 7);
       Coin(b, -2, 11, 7);
       b.Piece(Curve({{-13, 6}, {13, 6}, {18, -8}, {10, -18}, {-10, -18}, {-18, -8}}), kLeather);
       b.Piece(Box(-15, 3, 30, 5, 2), kGold);
       b.Piece(Dot(0, 5, 3.2f), kRed);
     }},
    {"chest", " chest treasure case ", Chest},
    {"crate", " crate box supply ",
     [](SignBrush& b) {
       // The contents are drawn first so that the crate's front, which ends at y = 3, covers their
       // lower halves.
       b.Sign("food", {-8, 6}, 0.55f);
       b.Sign("wood", {8, 7}, 0.5f);
       b.Piece(Box(-18, -18, 36, 21, 1), kWood);
       b.Paint(Box(-18, -8.5f, 36, 1.4f), 0x1f130c, 0.6f);
       b.Piece(Box(-14, -18, 5, 21) | Box(9, -18, 5, 21), {0xc08048, 0x6e3e20});
     }},
    {"gift", " gift reward award present prize bundle first free ",
     [](SignBrush& b) {
       constexpr SignColor kPapers[] = {kRed, kBlue, kPurple, kGreen};
       // The papers repeat every four numbers: 2 is blue, and 5 gives 4 % 4 = 0, red again. The
       // max keeps 0 and -1 from producing a negative index; both are red.
       SignColor paper = b.Material(kPapers[std::max(b.number - 1, 0) % 4]);
       b.Piece(Box(-16, -18, 32, 21, 2), paper);
       b.Piece(Box(-18.5f, 1, 37, 8, 2), paper);
       b.Piece(Box(-3, -18, 6, 27), kGold);
       b.Piece(Dot(-6, 13, 5).Edge(3.2f) | Dot(6, 13, 5).Edge(3.2f), kGold);
     }},
    {"key", " key steward unlocking ",
     [](SignBrush& b) {
       SignColor metal = b.Material(kGold);
       // The key is built upright as one shape, with the hole cut by subtracting the smaller disc,
       // and turned only then, so its parts stay aligned.
       b.Piece((Box(-2.2f, -19, 4.4f, 24, 1) | Box(0, -18, 9, 4, 1) | Box(0, -11, 7, 4, 1) |
                (Dot(0, 11, 9) - Dot(0, 11, 4)))
                   .Turned(-35),
               metal);
     }},
    {"gem", " gem diamond crystal jewel emerald sapphire ruby ",
     [](SignBrush& b) {
       // The first matching branch decides the cut, so "emerald" wins over "ruby", which is looked
       // for only in the last branch and changes just the colour there.
       if (b.Has("emerald")) {
         Shape cut =
             Area({{-8, 18}, {8, 18}, {14, 11}, {14, -11}, {8, -18}, {-8, -18}, {-14, -11}, {-14, 11}});
         b.Piece(cut, {0xa0f0b0, 0x1c8048});
         b.Piece(cut.Scaled(0.58f), {0xc8ffd0, 0x38a860});
       } else if (b.Has("sapphire")) {
         b.Piece(Curve({{0, 20}, {9, 4}, {13, -7}, {8, -16}, {0, -18}, {-8, -16}, {-13, -7}, {-9, 4}}),
                 {0xa8dcff, 0x1c50b0});
         b.Piece(Curve({{0, 9}, {5, -1}, {7, -8}, {0, -12}, {-7, -8}, {-5, -1}}), {0xd0f0ff, 0x3c7cd8});
       } else if (b.Has("pearl") || b.Has("moonstone") || b.Has("opal") || b.Has("turquoise") ||
                  b.Has("onyx")) {
         b.Piece(Dot(0, 0, 17), b.Material(kPale));  // polished round
         b.Paint(Oval(-6, 7, 5, 3.4f).Turned(30, {-6, 7}), 0xffffff, 0.65f);
         // Subtracting a disc shifted up and to the left leaves a thin crescent of light at the
         // lower right.
         b.Paint(Dot(0, 0, 14) - Dot(-2, 3, 14), 0xffffff, 0.25f);
         if (b.Has("opal")) {
           b.Paint(Dot(5, 5, 2.6f) | Dot(-6, -5, 3), 0xff8cb0, 0.7f);
           b.Paint(Dot(7, -4, 2.8f) | Dot(-1, -10, 2.2f) | Dot(-9, 2, 2), 0xffd860, 0.7f);
         }
       } else if (b.Has("topaz") || b.Has("garnet")) {
         Shape cut = Area({{0, 19}, {15, 9}, {15, -9}, {0, -19}, {-15, -9}, {-15, 9}});
         b.Piece(cut, b.Material(kGold));
         b.Paint(cut.Scaled(0.55f), 0xffffff, 0.3f);
       } else {
         SignColor color = b.Has("ruby") ? SignColor{0xff9a98, 0xb01830} : b.Material({0xf0b8ff, 0x8a3ac0});
         b.Piece(Area({{-18, 6}, {-10, 16}, {10, 16}, {18, 6}, {0, -18}}), color);
         b.Paint(Area({{-6, 6}, {0, -17}, {6, 6}}), 0xffffff, 0.28f);
         b.Paint(Path({{-17, 5.6f}, {17, 5.6f}}, 1.1f) |
                     Path({{-10, 15}, {-6, 6}, {0, 15}, {6, 6}, {10, 15}}, 1.1f),
                 0xffffff, 0.6f);
       }
     }},
    {"exp", " exp experience potion bottle ", Bottle},
    {"vip", " vip ",
     [](SignBrush& b) {
       // The remainder keeps one digit, so 12 draws a 2. Without a number the badge with the crown
       // below is drawn.
       if (b.number >= 0) return b.Piece(Digit(b.number % 10).Scaled(2), kGold);  // of a level's number
       b.Piece(Shape::Star({0, 0}, 12, 19.5f, 16), kGold);
       b.Piece(Dot(0, 0, 13), {0xc86ae0, 0x5c1e84});
       b.Sign("crown", {0, 0.5f}, 0.55f);
     }},
    {"bread", " bread ",
     [](SignBrush& b) {
       b.Piece(Curve({{-17, -10}, {-18, 0}, {-8, 10}, {6, 12}, {17, 5}, {18, -5}, {10, -12}, {-6, -14}}),
               {0xf0b868, 0xa0602a});
       b.Paint(
           Path({{-9, -3}, {-5, 7}}, 2.4f) | Path({{0, -2}, {4, 8}}, 2.4f) | Path({{9, -3}, {12, 5}}, 2.4f),
           0xffe4b0);
     }},
    {"leather", " leather ",
     [](SignBrush& b) {
       b.Piece(Curve({{-5, 18},
                      {5, 18},
                      {8, 11},
                      {18, 13},
                      {17, 5},
                      {12, 0},
                      {18, -13},
                      {9, -12},
                      {3, -19},
                      {-3, -19},
                      {-9, -12},
                      {-18, -13},
                      {-12, 0},
                      {-17, 5},
                      {-18, 13},
                      {-8, 11}}),
               kLeather);
       b.Paint(Curve({{-4, 10}, {4, 10}, {7, 0}, {4, -10}, {-4, -10}, {-7, 0}}), 0xe8b078, 0.55f);
     }},
    {"gunpowder", " gunpowder powder keg barrel ",
     [](SignBrush& b) {
       b.Piece(Curve({{-10, 16}, {10, 16}, {15, 0}, {10, -18}, {-10, -18}, {-15, 0}}), kWood);
       b.Piece(Box(-13, 8, 26, 3.5f, 1) | Box(-13, -12, 26, 3.5f, 1), kIron);
       b.Sign("flame", {0, -1}, 0.42f);
     }},
    {"drawing", " drawing blueprint plan ",
     [](SignBrush& b) {
       b.Piece(Box(-17, -14, 34, 28, 1), {0x8ab8e8, 0x2c5c9c});
       b.Paint(Path({{-9, -8}, {-9, 4}, {0, 10}, {9, 4}, {9, -8}, {-9, -8}}, 1.6f) |
                   Path({{-9, 4}, {9, 4}}, 1.4f) | Box(-2, -8, 4, 7),
               0xf0f8ff);
       b.Piece(Box(-19, -17, 38, 5, 2.5f), {0xc4e0ff, 0x5888c0});
     }},
    {"parts", " parts spare ",
     [](SignBrush& b) {
       b.Sign("gear", {-5, 4}, 0.75f);
       b.Sign("gear", {9, -9}, 0.5f);
     }},
    {"rose", " rose roses flower ",
     [](SignBrush& b) {
       b.Piece(Path({{0, 0}, {-2, -19}}, 3), kGreen);
       b.Piece(Curve({{0, -8}, {7, -6}, {13, -12}, {5, -14}}), kGreen);
       b.Piece(Curve({{-12, 8}, {-8, 16}, {0, 18}, {8, 16}, {12, 8}, {8, -1}, {0, -5}, {-8, -1}}),
               {0xff8a94, 0xb01c38});
       b.Paint(
           Dot(0, 8, 6).Edge(1.4f) | Dot(1, 8, 2.6f).Edge(1.2f) | Path({{-10, 6}, {-4, 0}, {2, -1}}, 1.3f),
           0x7a0c24, 0.75f);
     }},
    {"clover_leaf", " clover fortune ",
     [](SignBrush& b) {
       b.Piece(Path({{0, -2}, {5, -18}}, 3), kGreen);
       // The leaf is drawn once, pointing up from the centre, and repeated in quarter turns
       // starting at 45 degrees.
       for (float turn : {45.0f, 135.0f, 225.0f, 315.0f}) {
         b.Piece(Curve({{0, 0}, {8, 6}, {9, 14}, {4, 17}, {0, 14}, {-4, 17}, {-9, 14}, {-8, 6}}).Turned(turn),
                 kGreen);
       }
     }},
    {"honour", " honour honor laurel ",
     [](SignBrush& b) {
       for (float side : {-1.0f, 1.0f}) {
         for (int i = 0; i < 6; ++i) {
           // Six leaves per side sit on a circle of radius 14, from -80 to 70 degrees in steps of
           // 30. The first on the right is at about {2.4, -13.8}. Multiplying both x and the turn
           // by side mirrors the branch; mirroring only one would leave the leaves askew.
           float angle = (-80 + 30 * static_cast<float>(i)) * kDegree;
           Vector2 at{side * 14 * std::cos(angle), 14 * std::sin(angle)};
           b.Piece(Oval(at.x, at.y, 3, 5.5f).Turned(side * (static_cast<float>(i) * 26 - 55), at),
                   b.Has("alliance") ? kGreen : kGold);
         }
       }
       b.Piece(Shape::Star({0, 0}, 5, 8, 3.5f), b.Has("alliance") ? kRed : kPale);
     }},
    {"casting", " casting crucible ",
     [](SignBrush& b) {
       SignColor pot = b.Has("alliance") ? kRed : kIron;
       b.Piece(Area({{-15, 8}, {15, 8}, {10, -17}, {-10, -17}}), pot);
       b.Piece(Oval(0, 8, 16, 5.5f), pot);
       b.Piece(Oval(0, 8, 12, 3.2f), {0xfff0a0, 0xf07a20});
       b.Sign("flame", {0, -6}, 0.4f);
     }},
};
// Nothing here reads the value; the constant exists so that its initialiser runs Add at start-up.
// It stands below kGoods because the table must be initialised first.
const bool kIsAdded = ThemeIcons::Add(kGoods);

}  // namespace
