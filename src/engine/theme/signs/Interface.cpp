// What buttons, bars and badges show.
#include "engine/theme/signs/SignShapes.h"

using namespace sign;

namespace {

// Points left, with its tip at x = -16. The sign "arrow" therefore turns it by 180 to point right,
// while "mark_back" uses it as it stands.
Shape Arrow() {
  return Area({{-16, 0}, {2, 18}, {2, 8}, {17, 8}, {17, -8}, {2, -8}, {2, -18}});
}
// Points left like Arrow, and the signs get the other directions by turning it: -90 brings the tip
// from the left to the top, 90 brings it to the bottom. With y pointing upwards, a positive angle
// thus turns anticlockwise.
Shape Chevron() {
  return Path({{6, 14}, {-8, 0}, {6, -14}}, 8);
}
Shape Gear() {
  Shape wheel = Dot(0, 0, 13);
  // Each bar is 38 long and runs through the centre, so one bar makes two opposite teeth, and four
  // bars at 0, 45, 90 and 135 degrees make eight.
  for (int i = 0; i < 4; ++i) wheel = wheel | Box(-4, -19, 8, 38, 1.5f).Turned(45.0f * static_cast<float>(i));
  // The hole has to be cut last, because the bars cross the centre and would fill it again.
  return wheel - Dot(0, 0, 6);
}
Shape Castle() {
  Shape wall = Box(-17, -17, 34, 24) | Box(-19, -17, 9, 32) | Box(10, -17, 9, 32) | Box(-5, -17, 10, 30);
  // The notches start 4 below the top they cut and end above it, so that they stay open upwards:
  // the side towers end at y = 15 and their notches run from 11 to 17, the middle one ends at 13
  // and its notch runs from 9 to 15.
  Shape gaps = Box(-16, 11, 3, 6) | Box(13, 11, 3, 6) | Box(-1.5f, 9, 3, 6);
  // The gate is a box with a circle as its arch. It begins at y = -20, below the wall's foot at
  // -17, so no sill is left. Its parentheses are needed because "-" binds tighter than "|".
  return wall - gaps - (Dot(0, -8, 5) | Box(-5, -20, 10, 12));
}
Shape Circular() {  // an arrow that turns back
  // Edge keeps a band centred on the outline, here from radius 12 to 18. The polygon takes away
  // the upper right quarter, and the head fills the start of that gap: it is centred on y = 15,
  // the middle of the band, and begins at x = -1 to overlap the ring's cut end.
  Shape ring = Dot(0, 0, 15).Edge(6) - Area({{0, 0}, {0, 30}, {30, 30}, {30, 0}});
  return ring | Area({{-1, 23}, {-1, 7}, {11, 15}});
}
Shape Flame() {
  Shape outer = Area(
      {{-12, -8}, {-13, 2}, {-6, 9}, {-5, 3}, {1, 20}, {9, 9}, {13, -2}, {11, -11}, {0, -19}, {-8, -15}});
  return outer.Grown(-1).Grown(1) - Area({{-5, -13}, {0, -2}, {5, -12}, {0, -16}});
}

// One call gives one chevron pointing right, with its tip at x + 5. The doubling is done by the
// caller: "mark_fast" joins Double(-7) and Double(9), whose tips lie at -2 and 14.
Shape Double(float x) {
  return Path({{x - 6, 12}, {x + 5, 0}, {x - 6, -12}}, 7);
}

// Each row holds a sign's name, its words and the function that draws it. Keep the space at both
// ends of a word list and between words: with it " up " can be found as a whole word in " up
// upgrade levelup level ", without hitting "upgrade".
const ThemeIcons::Sign kInterface[] = {
    {"arrow_left", " left return quit exit back recall ", [](SignBrush& b) { b.Piece(Chevron(), kPale); }},
    {"arrow_right", " right next go ", [](SignBrush& b) { b.Piece(Chevron().Turned(180), kPale); }},
    {"arrow_up", " up upgrade levelup level ", [](SignBrush& b) { b.Piece(Chevron().Turned(-90), kPale); }},
    {"arrow_down", " down ", [](SignBrush& b) { b.Piece(Chevron().Turned(90), kPale); }},
    {"arrow", " arrow ", [](SignBrush& b) { b.Piece(Arrow().Turned(180), kGold); }},
    {"close", " close cancel delete ",
     [](SignBrush& b) {
       b.Piece(Path({{-12, -12}, {12, 12}}, 7) | Path({{-12, 12}, {12, -12}}, 7), kPale);
     }},
    {"check", " check ok select selected gou confirm finish geted got received ",
     [](SignBrush& b) {
       b.Piece(Path({{-14, 0}, {-4, -11}, {14, 12}}, 7), SignColor{0xc8f59a, 0x6fb33c});
     }},
    {"plus", " plus add ",
     [](SignBrush& b) { b.Piece(Box(-15, -3.5f, 30, 7, 2) | Box(-3.5f, -15, 7, 30, 2), kPale); }},
    {"minus", " minus reduce ", [](SignBrush& b) { b.Piece(Box(-15, -3.5f, 30, 7, 2), kPale); }},
    {"search", " search find scout detect lost ",
     [](SignBrush& b) {
       b.Piece(Path({{5, -5}, {15, -15}}, 7), kWood);
       b.Piece(Dot(-4, 4, 13), kGold);
       b.Piece(Dot(-4, 4, 9), {0xd8f0f8, 0x88b4c8});
     }},
    {"gear", " gear setting settings set ", [](SignBrush& b) { b.Piece(Gear(), kPale); }},
    {"lock", " lock locked unlock ",
     [](SignBrush& b) {
       // The bow is the upper part of a ring, cut off at y = 3, with two straight legs below. The
       // band of 4.5 around radius 9 spans 6.75 to 11.25, and the legs stand at 6.7 to 11.2 on
       // either side to continue it. A new radius or width means moving the legs too.
       Shape bow = (Dot(0, 5, 9).Edge(4.5f) & Box(-20, 3, 40, 20)) | Box(-11.2f, -2, 4.5f, 7) |
                   Box(6.7f, -2, 4.5f, 7);
       // The legs reach down to y = -2 and the body up to 1, so they join without a gap. The
       // keyhole is cut from the joined shape, hence the parentheses around the union.
       b.Piece((bow | Box(-14, -18, 28, 19, 4)) - Dot(0, -6, 3) - Box(-1.3f, -13, 2.6f, 7), kGold);
     }},
    {"info", " info tip tips detail details notice ",
     [](SignBrush& b) {
       b.Piece(Dot(0, 13, 4.5f) | Box(-3.7f, -16, 7.4f, 23, 2) | Box(-7, -17, 14, 5, 2) | Box(-7, 3, 8, 5, 2),
               kPale);
     }},
    {"question", " question ask tutorial ",
     [](SignBrush& b) {
       // Removing the box takes the lower left part of the ring, up to y = 7. What is left ends at
       // the ring's lowest point (0, 0), where the stem begins.
       Shape bow = Dot(0, 8, 8).Edge(5.5f) - Box(-20, -4, 20, 11);
       b.Piece(bow | Path({{0, 0}, {0, -5}}, 5.5f) | Dot(0, -14, 3.6f), kPale);
     }},
    {"refresh", " refresh change reset replace again turn rotate ",
     [](SignBrush& b) { b.Piece(Circular(), kPale); }},
    {"menu", " menu list more sort ",
     [](SignBrush& b) {
       // Three bars 6 high at a distance of 11, which leaves gaps of 5.
       b.Piece(Box(-15, 8, 30, 6, 2) | Box(-15, -3, 30, 6, 2) | Box(-15, -14, 30, 6, 2), kPale);
     }},
    {"corners", " sel frame ",
     [](SignBrush& b) {
       // An upright and a level strip, both 14 wide and longer than the frame, cut the middle out
       // of its four sides, so that only the corners remain.
       b.Piece(Box(-17, -17, 34, 34, 4).Edge(5) - Box(-7, -25, 14, 50) - Box(-25, -7, 50, 14), kPale);
       b.Piece(Dot(0, 0, 4), kGold);
     }},
    {"star", " star collect favorite rate activity event ",
     [](SignBrush& b) {
       b.Piece(Shape::Star({0, -1}, 5, 19, 8.5f), b.number == 1 ? kCoal : kGold);  // "star1": not won yet
     }},
    {"crown", " crown king lord title tiara leader ",
     [](SignBrush& b) {
       b.Piece(Area({{-18, 11}, {-8, 1}, {0, 16}, {8, 1}, {18, 11}, {13, -13}, {-13, -13}}) |
                   Dot(-18, 12, 3) | Dot(0, 17, 3.4f) | Dot(18, 12, 3),
               b.Material(kGold));
       b.Paint(Box(-12, -10, 24, 2), 0x8a5a16, 0.7f);
       b.Piece(Dot(0, -3, 3), kRed);
     }},
    {"flag", " flag alliance union guild banner team rally ",
     [](SignBrush& b) {
       b.Piece(Path({{-12, -19}, {-12, 18}}, 4), kWood);
       b.Piece(Area({{-10, 17}, {17, 13}, {10, 5}, {17, -4}, {-10, 0}}), b.Material(kRed));
       b.Paint(Shape::Star({-1, 8}, 5, 5, 2.2f), 0xffe6a0);
     }},
    {"clock", " clock time timer cd ",
     [](SignBrush& b) {
       b.Piece(Dot(0, 0, 18), kGold);
       // The dial goes over the larger disc and leaves a gold rim 5 wide. Both hands are a single
       // bent stroke from twelve over the centre to about four o'clock.
       b.Piece(Dot(0, 0, 13), kPale);
       b.Paint(Path({{0, 9}, {0, 0}, {6, -4}}, 3.4f), 0x4a2a12);
     }},
    {"hourglass", " hourglass wait queue ",
     [](SignBrush& b) {
       b.Piece(Area({{-11, 16}, {11, 16}, {2.5f, 0}, {11, -16}, {-11, -16}, {-2.5f, 0}}),
               {0xe8f4f8, 0x9cb8c4});
       b.Paint(
           Area({{-7, 8}, {7, 8}, {0, 0}}) | Area({{-9, -15}, {9, -15}, {0, -6}}) | Box(-0.8f, -14, 1.6f, 14),
           0xd89430);
       // The caps come last to hide the ends of the glass: it reaches y = 16, and the upper cap
       // covers 14 to 19. The lower one mirrors this and also covers the foot of the sand.
       b.Piece(Box(-15, 14, 30, 5, 2) | Box(-15, -19, 30, 5, 2), kGold);
     }},
    {"mail", " mail letter email message ",
     [](SignBrush& b) {
       b.Piece(Box(-18, -13, 36, 26, 3), kPale);
       b.Paint(Path({{-16, 11}, {0, -2}, {16, 11}}, 2), 0x7a5632);
       // The seal goes on after the flap's lines to cover the point where they meet, at (0, -2).
       b.Piece(Dot(0, -1, 4.6f), kRed);
     }},
    {"chat", " chat talk speak say ",
     [](SignBrush& b) {
       Shape bubble = Box(-18, -9, 36, 25, 10) | Area({{-12, -4}, {-12, -18}, {2, -8}});
       b.Piece(bubble - Dot(-8, 4, 2.4f) - Dot(0, 4, 2.4f) - Dot(8, 4, 2.4f), kPale);
     }},
    {"person", " person self user officer ", [](SignBrush& b) { b.Piece(Person(0, 0, 1.1f), kPale); }},
    {"people", " people member members friend friends friendly population social troops ",
     [](SignBrush& b) {
       // The two at the back are drawn first and smaller, so that the one in front overlaps their
       // shoulders.
       b.Piece(Person(-10, 2, 0.75f), kPale);
       b.Piece(Person(10, 2, 0.75f), kPale);
       b.Piece(Person(0, -3, 0.95f), kPale);
     }},
    {"castle", " castle city fort home capital ", [](SignBrush& b) { b.Piece(Castle(), b.Material(kPale)); }},
    {"house", " house buildings ",
     [](SignBrush& b) {
       b.Piece(Box(-14, -17, 28, 22), kPale);
       // The roof overlaps the walls, which go up to y = 5 while the eaves lie at 0. It must
       // therefore follow them.
       b.Piece(Area({{-20, 0}, {0, 19}, {20, 0}}), {0xf0a070, 0xa85030});
       b.Paint(Box(-4.5f, -17, 9, 13), 0x5a3420);
     }},
    {"map", " map coordinate position point location ",
     [](SignBrush& b) {
       // At y = 2 the circle is about 11.3 wide to each side, so the triangle's upper corners at
       // 11 lie just inside it and the outline runs on into the tip without a step.
       b.Piece((Dot(0, 6, 12) | Area({{-11, 2}, {11, 2}, {0, -20}})) - Dot(0, 6, 5),
               SignColor{0xf08a6a, 0xa83a2a});
     }},
    {"globe", " globe world global language ",
     [](SignBrush& b) {
       b.Piece(Dot(0, 0, 17.5f), {0x9cd4f4, 0x2f6ca8});
       Shape sea = Dot(0, 0, 16.5f);
       // The land is clipped to a disc one unit smaller than the globe, or it would spill over the
       // rim: the point (17, 4) is about 17.5 from the centre, beyond 16.5. The parentheses are
       // needed because "&" binds tighter than "|".
       b.Paint((Curve({{-15, 8}, {-6, 14}, {0, 11}, {-2, 4}, {-7, 1}, {-6, -8}, {-12, -4}}) |
                Curve({{3, 4}, {10, 9}, {17, 4}, {14, -6}, {8, -13}, {3, -5}})) &
                   sea,
               0x7cb850);
       b.Paint(Oval(-7, 9, 3.6f, 2.4f), 0xffffff, 0.5f);
     }},
    {"play", " play start begin ",
     [](SignBrush& b) {
       b.Piece(Area({{-10, 16}, {16, 0}, {-10, -16}}), kPale);
     }},
    {"sun", " sun light ", [](SignBrush& b) { b.Piece(Shape::Star({}, 10, 19, 12), kGold); }},
    {"moon", " moon night ",
     [](SignBrush& b) {
       b.Piece(Dot(0, 0, 16) - Dot(8, 5, 14), SignColor{0xd8e4ff, 0x7d93c8});
     }},
    {"heart", " heart life hp health love charm ",
     [](SignBrush& b) {
       b.Piece(Curve({{0, 10},
                      {6, 16},
                      {15, 14},
                      {18, 5},
                      {11, -7},
                      {0, -17},
                      {-11, -7},
                      {-18, 5},
                      {-15, 14},
                      {-6, 16}}),
               b.Material({0xff9a8a, 0xc0302a}));
       b.Paint(Oval(-9, 8, 3.5f, 2.5f), 0xffffff, 0.55f);
     }},
    {"flame", " fire flame burn hot rage campfire melt melting ",
     [](SignBrush& b) {
       // The logs belong to the campfire alone and go first, so that the flame stands in front of
       // them.
       if (b.Has("campfire"))
         b.Piece(Path({{-15, -17}, {15, -12}}, 5) | Path({{-15, -12}, {15, -17}}, 5), kWood);
       b.Piece(Flame(), {0xffc060, 0xd04418});
       b.Paint(Curve({{-5, -12}, {-4, -5}, {0, 3}, {5, -4}, {5, -11}, {0, -15}}), 0xffe890);
     }},
    {"bolt", " energy bolt stamina vit ",
     [](SignBrush& b) {
       b.Piece(Area({{3, 20}, {-12, -3}, {-2, -3}, {-5, -20}, {12, 5}, {2, 5}}), kGold);
     }},
    {"bell", " bell alarm warning notify remind notification ",
     [](SignBrush& b) {
       // The clapper and the knob are drawn before the bell, which then covers their inner halves.
       b.Piece(Dot(0, -14, 4.5f) | Dot(0, 16, 3.2f), kGold);
       b.Piece(
           Curve(
               {{-5, 14}, {5, 14}, {11, 7}, {12, -5}, {17, -11}, {0, -13}, {-17, -11}, {-12, -5}, {-11, 7}}),
           kGold);
     }},
    {"sound", " sound music voice audio ",
     [](SignBrush& b) {
       // Two whole rings are clipped by a wedge opening to the right, which leaves the two arcs of
       // sound. The speaker stays outside the clipped part, so the wedge doesn't touch it.
       b.Piece(Area({{-17, 6}, {-9, 6}, {1, 15}, {1, -15}, {-9, -6}, {-17, -6}}) |
                   (((Dot(0, 0, 9).Edge(3.6f)) | (Dot(0, 0, 16).Edge(3.6f))) &
                    Area({{3, 0}, {24, 17}, {24, -17}})),
               kPale);
     }},
    {"eye", " eye view look watch ",
     [](SignBrush& b) {
       // Two circles of radius 22, shifted 11 down and up, share an almond 11 high to each side of
       // the middle and about 19 wide to each side, from the root of 22 * 22 - 11 * 11.
       b.Piece(Dot(0, -11, 22) & Dot(0, 11, 22), {0xffffff, 0xd8ccb4});
       b.Piece(Dot(0, 0, 7), kBlue);
       b.Paint(Dot(0, 0, 3.2f), 0x241913);
     }},
    {"skull", " skull death dead die monster kill ",
     [](SignBrush& b) {
       b.Piece(Dot(0, 4, 14) | Box(-8, -17, 16, 14, 3), kBone);
       b.Paint(Dot(-5.5f, 2, 4) | Dot(5.5f, 2, 4) | Area({{-2, -5}, {2, -5}, {0, -1}}), 0x3a2418);
       b.Paint(Box(-4, -17, 1.3f, 6) | Box(-0.6f, -17, 1.3f, 6) | Box(2.8f, -17, 1.3f, 6), 0x3a2418, 0.7f);
     }},
    {"mark_up", "",
     [](SignBrush& b) {
       b.Piece(Area({{-19, 0}, {0, 20}, {19, 0}, {8, 0}, {8, -19}, {-8, -19}, {-8, 0}}),
               {0xc8f58a, 0x4f9a2a});
     }},
    {"mark_down", "",
     [](SignBrush& b) {
       b.Piece(Area({{-19, 0}, {0, -20}, {19, 0}, {8, 0}, {8, 19}, {-8, 19}, {-8, 0}}), {0xb0e4ff, 0x2f7cb8});
     }},
    {"mark_fast", "",
     [](SignBrush& b) {
       b.Piece(Double(-7) | Double(9), {0xfff0a0, 0xe08a1c});
     }},
    {"mark_back", "",
     [](SignBrush& b) {
       b.Piece(Arrow(), {0xfff0a0, 0xe08a1c});
     }},
    {"mark_again", "",
     [](SignBrush& b) {
       b.Piece(Circular().Scaled(1.1f), {0xb0e4ff, 0x2f7cb8});
     }},
};
// Adding happens while the program's statics are set up, after kInterface, which stands above it.
// The language fixes no such order between source files, so don't let one table count on another
// being there already. Nothing outside refers to this file's contents, so a linker may drop it if
// it comes from a static library.
const bool kIsAdded = ThemeIcons::Add(kInterface);

}  // namespace
