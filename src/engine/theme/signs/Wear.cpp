// What people and horses wear and carry: clothes, arms, jewellery.
#include "engine/theme/signs/SignShapes.h"

using namespace sign;

namespace {

// A garment's trim is darker than its cloth.
SignColor Darker(const SignColor& color) {
  // Half plus an eighth makes five eighths of each channel. The masks drop the bits that a shift
  // pushes in from the channel above, and the sum stays at or below 127 + 31, so nothing carries
  // over. 0xc08048 becomes 0x78502d.
  auto half = [](uint32_t rgb) { return (rgb >> 1 & 0x7f7f7f) + (rgb >> 3 & 0x1f1f1f); };
  return {half(color.top), half(color.bottom)};
}

// The band takes the lower, darker shade of the darkened felt, so it stands out whatever colour
// Material returns.
void DrawHat(SignBrush& b) {
  SignColor felt = b.Material(kLeather);
  b.Piece(Hat(), felt);
  b.Paint(Area({{-9.4f, 1}, {9.4f, 1}, {9.8f, -3.5f}, {0, -5}, {-9.8f, -3.5f}}), Darker(felt).bottom);
  b.Piece(Dot(6, -1.4f, 1.8f), kGold);
}
void DrawCoat(SignBrush& b) {
  SignColor cloth = b.Material(kLeather);
  // The sleeves go first, since the body drawn after them hides their inner edges.
  b.Piece(Area({{-9, 15}, {-19, 6}, {-16, -9}, {-10, -7}}), cloth);
  b.Piece(Area({{9, 15}, {19, 6}, {16, -9}, {10, -7}}), cloth);
  b.Piece(Area({{-10, 17}, {10, 17}, {11, -18}, {-11, -18}}), cloth);
  b.Paint(Area({{-5, 17}, {5, 17}, {0, 4}}), 0xf4e4c4);
  // The lapels are laid over the light shirt front and leave a narrow V of it open.
  b.Piece(Area({{-10, 17}, {-4, 17}, {-0.5f, 4}, {-7, 8}}) | Area({{10, 17}, {4, 17}, {0.5f, 4}, {7, 8}}),
          Darker(cloth));
  // The seam ends at y = 4, just where the V of the shirt has its point.
  b.Paint(Box(-0.6f, -18, 1.2f, 22), 0x1f130c, 0.8f);
  b.Paint(Dot(3.5f, 0, 1.4f) | Dot(3.5f, -6, 1.4f) | Dot(3.5f, -12, 1.4f), 0xffd878);
}
void DrawTrousers(SignBrush& b) {
  SignColor cloth = b.Material(kBlue);
  // A single outline holds both legs. The point (0, 4) between them is the crotch, and the belt
  // and its buckle are then laid over the top.
  b.Piece(Area({{-11, 17}, {11, 17}, {14, -18}, {4, -18}, {0, 4}, {-4, -18}, {-14, -18}}), cloth);
  b.Piece(Box(-12, 12, 24, 5.5f, 1), Darker(cloth));
  b.Piece(Box(-3, 12, 6, 5.5f, 1), kGold);
}
void DrawBoots(SignBrush& b) {
  SignColor leather = b.Material(b.Has("girl") ? kRed : kLeather);
  Shape boot = Curve(
      {{-8, 17}, {0, 15}, {4, 18}, {4, 4}, {6, -5}, {15, -9}, {16, -14}, {4, -14}, {-6, -15}, {-7, -2}});
  // The far boot is drawn first, darker and slightly smaller, so that the near one overlaps it.
  // Here the shrinking follows the move and shortens it as well: -7 becomes about -6.6.
  b.Piece(boot.Moved({-7, 2}).Scaled(0.94f), Darker(leather));
  b.Piece(boot.Moved({2, -1}), leather);
  // Heel and sole are placed for the near boot, after its shift by (2, -1), and have to move along
  // with it.
  b.Piece(Box(-5, -19, 7, 5, 1) | Box(4, -18, 14, 3, 1), kCoal);
  b.Paint(Path({{-4, 8}, {0, 4}, {4, 8}}, 1.6f), 0xf4d8a0, 0.8f);
}
void DrawGloves(SignBrush& b) {
  SignColor leather = b.Material(b.Has("girl") ? kPale : kLeather);
  // Four fingers, the thumb and the palm are joined into one shape before drawing, so that no
  // borders show between them.
  Shape hand = Path({{-8, 0}, {-9, 13}}, 5.4f) | Path({{-3, 0}, {-3, 17}}, 5.4f) |
               Path({{2.5f, 0}, {3, 16}}, 5.4f) | Path({{7.5f, -2}, {9, 11}}, 5) |
               Path({{6, -9}, {15, 0}}, 5.4f) | Box(-11, -10, 20, 14, 4);
  b.Piece(hand, leather);
  // The cuff starts at y = -7, above the palm's lower edge at -10, and so covers the wrist.
  b.Piece(Area({{-11, -7}, {9, -7}, {12, -19}, {-14, -19}}), Darker(leather));
  b.Paint(Path({{-11, -13}, {10, -13}}, 1.4f), 0xf4d8a0, 0.8f);
}
void DrawRevolver(SignBrush& b) {
  // The word "black" changes only the metal. The grip has its own colour, which comes from
  // Material.
  SignColor metal = b.Has("black") ? kIron : kSteel;
  b.Piece(Curve({{-10, 3}, {-4, 3}, {-7, -8}, {-9, -17}, {-18, -15}, {-15, -5}}), b.Material(kWood));
  b.Piece(Dot(0, -4, 5).Edge(2.4f), metal);
  b.Piece(Box(0, 4, 20, 6, 1) | Area({{-14, 3}, {4, 2}, {4, 11}, {-8, 12}, {-15, 8}}) |
              Path({{-12, 10}, {-16, 14}}, 3),
          metal);
  // The cylinder lies over the frame and stays dark in both cases, so it can be told from the
  // steel around it.
  b.Piece(Box(-5, 1.5f, 10, 9.5f, 2), kIron);
  b.Paint(Box(-5, 4, 10, 1.2f) | Box(-5, 7.4f, 10, 1.2f), 0xffffff, 0.35f);
}
void DrawRifle(SignBrush& b) {
  // The rifle is laid out level along the x axis and each piece is then turned by 28 degrees,
  // which lifts the muzzle at the right. A new piece needs the same angle, or it won't line up
  // with the rest.
  b.Piece(Area({{-20, -4}, {-8, 2}, {2, 2}, {2, -2}, {-7, -3}, {-18, -12}}).Turned(28), kWood);
  b.Piece((Box(-6, 0, 27, 3.6f, 1) | Box(-6, -2, 9, 6, 1)).Turned(28), kSteel);
  if (b.Has("scope")) b.Piece(Box(-5, 6, 14, 4, 2).Turned(28), kGold);
}

// The drawing functions capture nothing, so whatever varies from sprite to sprite has to come
// through the brush: its number, its words by Has, and its colour by Material.
const ThemeIcons::Sign kWear[] = {
    {"hat", " hat cap ", DrawHat},
    {"coat", " coat jacket vest clothes ", DrawCoat},
    {"trousers", " trousers pants ", DrawTrousers},
    {"boots", " boots boot shoes shoe ", DrawBoots},
    {"gloves", " gloves glove ", DrawGloves},
    {"outfit", " outfit suit skin ",
     [](SignBrush& b) {
       constexpr std::string_view kDresses[] = {"blue dress", "purple dress", "red dress"};
       // With "girl" the sign hands over to a dress and returns before the suit is drawn. Numbers
       // 0 and 1 give blue, 2 purple, 3 red, and 4 starts again with blue.
       if (b.Has("girl")) return b.Sign(kDresses[std::max(b.number - 1, 0) % 3], {}, 1);
       SignColor cloth = b.Material(kLeather);
       b.Piece(
           Area({{-7, 3}, {-17, -4}, {-14, -17}, {-9, -15}}) | Area({{7, 3}, {17, -4}, {14, -17}, {9, -15}}),
           cloth);
       b.Piece(Area({{-8, 4}, {8, 4}, {9, -19}, {-9, -19}}), cloth);
       b.Paint(Area({{-4, 4}, {4, 4}, {0, -7}}), 0xf4e4c4);
       b.Paint(Box(-0.5f, -19, 1, 12), 0x1f130c, 0.8f);
       b.Paint(Dot(3, -10, 1.2f) | Dot(3, -15, 1.2f), 0xffd878);
       // The hat is shrunk to fit above the collar: it spans about y = 4.7 to 20.3, and the coat
       // ends at 4.
       b.Piece(Hat().Scaled(0.68f).Moved({0, 11.5f}), cloth);
     }},
    {"revolver", " revolver gun pistol weapon shoot duel ", DrawRevolver},
    {"rifle", " rifle scope bayonet changqiang ", DrawRifle},
    {"sword", " sword sabre attack battle enemies fight war troop general ",
     [](SignBrush& b) {
       // One upright sword is drawn twice, leaning 40 degrees to the left and then to the right,
       // so the second crosses over the first. Blade and hilt must share the angle.
       for (float side : {40.0f, -40.0f}) {
         // The blade begins at y = -8, inside the guard that is drawn over it from -11 to -7.
         b.Piece(Area({{-2.8f, -8}, {2.8f, -8}, {2.8f, 16}, {0, 21}, {-2.8f, 16}}).Turned(side), kSteel);
         b.Piece((Box(-1.8f, -19, 3.6f, 10) | Box(-7, -11, 14, 4, 2) | Dot(0, -19, 3)).Turned(side), kGold);
       }
     }},
    {"power", " power strength might ",
     [](SignBrush& b) {
       b.Piece(Shape::Star({0, 0}, 10, 19, 12.5f), kGold);
       // The disc covers the middle of the star, so only its ten points show as rays around it.
       b.Piece(Dot(0, 0, 10.5f), kRed);
       b.Piece(Box(-1.8f, -19, 3.6f, 10) | Box(-7, -11, 14, 4, 2) | Dot(0, -18, 2.6f), kGold);
       b.Piece(Area({{-3.2f, -7}, {3.2f, -7}, {3.2f, 15}, {0, 20}, {-3.2f, 15}}), kSteel);
     }},
    {"shield", " shield defense protect def guard baotu ",
     [](SignBrush& b) {
       b.Piece(Shield(), kGold);
       // The same outline, shrunk by 3.5, goes over the gold one and leaves a rim of that width.
       b.Piece(Shield().Grown(-3.5f), b.Material(kBlue));
       b.Piece(Shape::Star({0, 0}, 5, 8, 3.6f), kPale);
     }},
    {"armour", " armour armor breastplate defence ",
     [](SignBrush& b) {
       b.Piece(Curve({{-8, 16},
                      {-4, 11},
                      {4, 11},
                      {8, 16},
                      {14, 12},
                      {11, 4},
                      {13, -12},
                      {0, -18},
                      {-13, -12},
                      {-11, 4},
                      {-14, 12}}),
               kSteel);
       b.Paint(Path({{0, 10}, {0, -16}}, 1.4f) | Path({{-10, -5}, {0, -9}, {10, -5}}, 1.4f), 0x3a4650, 0.7f);
       b.Paint(Dot(-9, 10, 1.5f) | Dot(9, 10, 1.5f), 0xffd878);
     }},
    {"bow", " bow archer arrows ",
     [](SignBrush& b) {
       b.Paint(Path({{1, 16}, {-7, 0}, {1, -16}}, 1.6f), 0xf4e4c4);
       // Of the ring around (-9, 0) only the part right of x = 0 is kept. It ends at about y =
       // 16.7 and -16.7, which is where the string, already drawn and pulled back to x = -7, is
       // tied.
       b.Piece(Dot(-9, 0, 19).Edge(4.5f) & Box(0, -20, 30, 40), kWood);
       b.Piece(Path({{-14, 0}, {15, 0}}, 2.6f) | Area({{12, 5}, {20, 0}, {12, -5}}), kSteel);
     }},
    {"saddle", " saddle ride riding mount ",
     [](SignBrush& b) {
       // Strap and stirrup come before the seat, which hides the strap's upper end.
       b.Piece(Area({{-9, 0}, {0, 0}, {-1, -12}, {-8, -12}}), kCoal);
       b.Piece(Dot(-4, -15, 4.5f).Edge(2.4f), kSteel);
       b.Piece(Curve({{-16, 12},
                      {-9, 6},
                      {2, 5},
                      {8, 9},
                      {11, 17},
                      {16, 16},
                      {14, 4},
                      {9, -5},
                      {-2, -7},
                      {-13, -4},
                      {-19, 5}}),
               kLeather);
       b.Paint(Path({{-13, 1}, {-3, -3}, {9, -1}}, 1.4f), 0xf4d8a0, 0.8f);
     }},
    {"horseshoe", " horseshoe luck lucky talent ",
     [](SignBrush& b) {
       // The band of 7.5 around radius 13.5 spans 9.75 to 17.25, and the two upright boxes repeat
       // these limits as the arms. The box taken away opens the shoe below, 16 wide.
       b.Piece((Dot(0, 2, 13.5f).Edge(7.5f) - Box(-8, -22, 16, 22)) | Box(-17.3f, -16, 7.5f, 16, 1) |
                   Box(9.8f, -16, 7.5f, 16, 1),
               b.Material(kSteel));
       b.Paint(Dot(-13.5f, -9, 1.2f) | Dot(13.5f, -9, 1.2f) | Dot(-12.5f, 4, 1.2f) | Dot(12.5f, 4, 1.2f) |
                   Dot(0, 15.5f, 1.2f),
               0x1f130c);
     }},
    {"spur", " spur spurs ",
     [](SignBrush& b) {
       SignColor metal = b.Material(kSteel);
       b.Piece(Shape::Star({11, -9}, 8, 9, 4.5f), metal);
       // The wedge has its point in the ring's centre and opens the heel band towards the upper
       // left. The shank then joins it to the middle of the rowel at (11, -9), where the pin
       // follows.
       b.Piece(
           (Dot(-6, 4, 11).Edge(4) - Area({{-6, 4}, {-30, 10}, {-12, 30}})) | Path({{2, -4}, {11, -9}}, 4),
           metal);
       b.Piece(Dot(11, -9, 2), kGold);
     }},
    {"ring", " ring jewellery ",
     [](SignBrush& b) {
       b.Piece(Dot(0, -5, 11).Edge(5), b.Material(kGold));
       // The stone's lower point at y = 4 reaches into the band, whose upper part spans 3.5 to
       // 8.5, so the stone looks set rather than floating.
       b.Piece(Area({{-8, 12}, {-4, 18}, {4, 18}, {8, 12}, {0, 4}}), kRed);
     }},
    {"necklace", " necklace ",
     [](SignBrush& b) {
       for (int i = -5; i <= 5; ++i) {
         // Eleven beads hang on a circle around (0, 8), with the angle in radians counted from its
         // lowest point. Bead 0 lies at (0, -7) and bead 5, at 1.8, near (14.6, 11.4), so the
         // chain stays open at the top. A step is 5.4 long, less than a bead's width of 5.8, so
         // neighbours touch.
         float angle = static_cast<float>(i) * 0.36f;
         b.Piece(Dot(15 * std::sin(angle), 8 - 15 * std::cos(angle), 2.9f), kGold);
       }
       b.Piece(Area({{-5, -8}, {5, -8}, {0, -19}}), kRed);
     }},
    {"earrings", " earrings pearl ",
     [](SignBrush& b) {
       for (float x : {-9.0f, 9.0f}) {
         b.Piece(Dot(x, 11, 4).Edge(2.2f) | Path({{x, 8}, {x, 0}}, 2.2f), kGold);
         b.Piece(Dot(x, -7, 7.5f), {0xffffff, 0xc8b8c4});
       }
     }},
    {"ribbon", " ribbon ",
     [](SignBrush& b) {
       SignColor silk = b.Material({0xff9ab0, 0xb83058});
       b.Piece(Area({{-2, 2}, {-13, -18}, {-5, -15}, {1, 0}}) | Area({{2, 2}, {13, -18}, {5, -15}, {-1, 0}}),
               silk);
       b.Piece(Curve({{0, 4}, {-10, 14}, {-19, 11}, {-17, 0}, {-9, -2}}), silk);
       b.Piece(Curve({{0, 4}, {10, 14}, {19, 11}, {17, 0}, {9, -2}}), silk);
       // The knot comes last because it hides the place where the loops and tails meet.
       b.Piece(Dot(0, 4, 4.5f), silk);
     }},
    {"fan", " fan ",
     [](SignBrush& b) {
       // The leaf is the zone between radius 9 and 28 around (0, -12), clipped to a wedge. The
       // ribs start from that same centre, and the middle one ends at y = 16, exactly on the outer
       // edge.
       b.Piece(
           (Dot(0, -12, 28) - Dot(0, -12, 9)) & Area({{0, -16}, {-24, 12}, {-12, 24}, {12, 24}, {24, 12}}),
           {0xffc0d0, 0xc84870});
       b.Paint(Path({{0, -12}, {-8, 14}}, 1.2f) | Path({{0, -12}, {0, 16}}, 1.2f) |
                   Path({{0, -12}, {8, 14}}, 1.2f) | Path({{0, -12}, {-14, 8}}, 1.2f) |
                   Path({{0, -12}, {14, 8}}, 1.2f),
               0x7a2038, 0.6f);
       // The handle covers the centre, where the ribs would otherwise be seen running together.
       b.Piece(Area({{0, -17}, {-7, -3}, {7, -3}}), kWood);
     }},
    {"dress", " dress gown ",
     [](SignBrush& b) {
       constexpr SignColor kSilks[] = {kBlue, kPurple, kRed, kGreen, {0xffe08a, 0xc88a2c}};
       // Numbers 0 and 1 give blue, 5 gives gold, and 6 starts again. The 5 is the length of
       // kSilks and has to change with it.
       SignColor silk = b.Material(kSilks[std::max(b.number - 1, 0) % 5]);
       b.Piece(Curve({{-4, 1}, {4, 1}, {12, -8}, {17, -18}, {0, -19}, {-17, -18}, {-12, -8}}), silk);
       b.Piece(Area({{-8, 17}, {-4, 17}, {0, 12}, {4, 17}, {8, 17}, {6, 1}, {-6, 1}}), silk);
       // The belt hides the seam at y = 1, where skirt and bodice meet.
       b.Piece(Box(-6.5f, -1, 13, 4, 1.5f), kGold);
       b.Paint(Path({{-4, -4}, {-8, -17}}, 1.2f) | Path({{4, -4}, {8, -17}}, 1.2f) |
                   Path({{0, -4}, {0, -18}}, 1.2f),
               0x1f130c, 0.35f);
     }},
    {"mask", " mask thief ",
     [](SignBrush& b) {
       // The hat makes him higher than the square.
       auto fit = [](const Shape& shape) { return shape.Scaled(0.84f).Moved({0, -2.5f}); };
       b.Piece(fit(Dot(0, 0, 13)), {0xf0c49a, 0xb87a50});
       b.Paint(fit(Dot(-5, 2.5f, 2) | Dot(5, 2.5f, 2)), 0x1f130c);
       b.Piece(fit(Area({{-14, -1}, {0, -3}, {14, -1}, {9, -11}, {0, -20}, {-9, -11}})), kRed);
       b.Paint(fit(Dot(-6, -6, 1.2f) | Dot(0, -7.5f, 1.2f) | Dot(6, -6, 1.2f) | Dot(-3, -12, 1.2f) |
                   Dot(3, -12, 1.2f)),
               0xffe8c8);
       // Unscaled, the hat would reach about y = 26. After fit it ends near 26 * 0.84 - 2.5 =
       // 19.3. Each piece goes through fit, as one left out would no longer sit on the head.
       b.Piece(fit(Hat().Scaled(0.92f).Moved({0, 14})), kCoal);
     }},
};
// The unnamed namespace lets each file of signs have a kIsAdded of its own without a clash.
const bool kIsAdded = ThemeIcons::Add(kWear);

}  // namespace
