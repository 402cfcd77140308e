// Animals, mostly by their heads.
#include "engine/theme/signs/SignShapes.h"

using namespace sign;

namespace {

constexpr uint32_t kInk = 0x1f130c;

void Bear(SignBrush& b) {
  // "beast" changes the fallback colour alone; a material in the name wins over both.
  SignColor fur = b.Material(b.Has("beast") ? SignColor{0x7c5c78, 0x34203c} : SignColor{0xb07c50, 0x5e3a20});
  // The horns come first so that the head, drawn later, covers their roots. The ears below rely on
  // the same order.
  if (b.Has("beast"))
    b.Piece(Curve({{-8, 10}, {-17, 11}, {-20, 19}, {-12, 18}, {-4, 14}}) |
                Curve({{8, 10}, {17, 11}, {20, 19}, {12, 18}, {4, 14}}),
            kBone);
  b.Piece(Dot(-12, 11, 5.5f) | Dot(12, 11, 5.5f), fur);
  b.Piece(Curve({{-13, 9}, {0, 15}, {13, 9}, {16, -3}, {9, -15}, {0, -18}, {-9, -15}, {-16, -3}}), fur);
  b.Piece(Oval(0, -8, 8, 7), {0xf0d4ac, 0xb48858});
  b.Paint(Oval(0, -4.5f, 3.6f, 2.4f) | Path({{0, -5}, {0, -10}}, 1.2f) |
              Path({{-4, -11}, {0, -10}, {4, -11}}, 1.3f),
          kInk);
  // The eyes do not follow the material: they glow red for a beast and are dark otherwise.
  b.Paint(Dot(-6, 3, 2) | Dot(6, 3, 2), b.Has("beast") ? 0xff4a20 : kInk);
}
void Wolf(SignBrush& b) {
  // A coyote keeps its sandy colour whatever else the name says; for other names a material
  // replaces the grey.
  SignColor fur = b.Has("coyote") ? SignColor{0xe0b478, 0x94663a} : b.Material({0xb8bec4, 0x59626a});
  b.Piece(Area({{-15, 18}, {-3, 10}, {-13, 2}}) | Area({{15, 18}, {3, 10}, {13, 2}}), fur);
  b.Piece(Area({{-10, 11}, {0, 9}, {10, 11}, {17, -4}, {8, -8}, {0, -19}, {-8, -8}, {-17, -4}}), fur);
  b.Piece(Area({{-6, -2}, {0, 2}, {6, -2}, {4, -11}, {0, -18}, {-4, -11}}), kPale);
  b.Paint(Oval(0, -14.5f, 3, 2.2f), kInk);
  b.Paint(Area({{-8.5f, 3.5f}, {-3, 0.5f}, {-7, 0}}) | Area({{8.5f, 3.5f}, {3, 0.5f}, {7, 0}}), kInk);
}
void Puma(SignBrush& b) {
  SignColor fur = b.Material({0xf0c080, 0xa86c34});
  b.Piece(Dot(-11, 12, 5) | Dot(11, 12, 5), fur);
  b.Piece(Curve({{-10, 12}, {0, 14}, {10, 12}, {16, 1}, {11, -11}, {0, -16}, {-11, -11}, {-16, 1}}), fur);
  b.Piece(Dot(-4.5f, -8, 5.5f) | Dot(4.5f, -8, 5.5f) | Dot(0, -12, 4), kPale);
  b.Paint(Area({{-3.4f, -3}, {3.4f, -3}, {0, -7}}), 0xb85040);
  b.Paint(Path({{0, -7}, {0, -11}}, 1.1f) | Path({{-8, -8}, {-18, -6}}, 0.9f) |
              Path({{-8, -10}, {-17, -11}}, 0.9f) | Path({{8, -8}, {18, -6}}, 0.9f) |
              Path({{8, -10}, {17, -11}}, 0.9f),
          kInk);
  // The pupils in the next step have the same height of 2 but a width of 0.9 instead of 2.6, which
  // makes them slits.
  b.Paint(Oval(-6.5f, 3, 2.6f, 2) | Oval(6.5f, 3, 2.6f, 2), 0xd8f070);
  b.Paint(Oval(-6.5f, 3, 0.9f, 2) | Oval(6.5f, 3, 0.9f, 2), kInk);
}
void Snake(SignBrush& b) {
  SignColor skin = b.Material({0xd0c070, 0x7c6a2c});
  // Drawn from back to front: rattle, lower coil, upper coil, neck, head. Each piece brings its
  // own rim, so another order would put the coils over the neck.
  b.Piece(Path({{13, -9}, {18, 1}}, 4), kBone);
  b.Piece(Oval(0, -12, 15, 4).Edge(6.5f), skin);
  b.Piece(Oval(-1, -5, 10.5f, 3).Edge(6.5f), skin);
  b.Piece(Path({{6, -4}, {6, 3}, {-5, 6}, {-5, 12}}, 6.5f), skin);
  b.Piece(Curve({{-13, 10}, {-9, 17}, {-1, 18}, {3, 13}, {-2, 9}, {-9, 7}}), skin);
  // The first dot is the eye; the others are spots on the two coils.
  b.Paint(Dot(-5, 14, 1.5f) | Dot(-9, -13, 1.4f) | Dot(0, -16, 1.4f) | Dot(9, -13, 1.4f) | Dot(0, -8, 1.4f),
          kInk);
  // The second path starts at the bend of the first, which forks the tongue.
  b.Paint(Path({{-12, 9}, {-17, 7}, {-19, 9}}, 1.3f) | Path({{-17, 7}, {-19, 5}}, 1.3f), 0xe03828);
}
void Worm(SignBrush& b) {
  SignColor skin = b.Material({0xf0b088, 0x9c5844});
  // Goes from the tail up to the head, so that each ring overlaps the one before it.
  for (Vector2 at : {Vector2{13, -13}, Vector2{14, -6}, Vector2{11, 1}, Vector2{5, 5}})
    b.Piece(Dot(at.x, at.y, 6.5f), skin);
  b.Piece(Dot(-4, 5, 12), skin);
  b.Paint(Dot(-5, 4, 8), 0x4c1414);
  // One tooth is turned around the mouth's centre in steps of 45 degrees. Its base lies 8.2 units
  // from that centre, just past the mouth's radius of 8, and its tip 3 units from it, so the teeth
  // point inwards.
  for (int i = 0; i < 8; ++i)
    b.Paint(Area({{-7, 12.2f}, {-3, 12.2f}, {-5, 7}}).Turned(45 * static_cast<float>(i), {-5, 4}), 0xfff4dc);
  // The ground comes last and hides the lower end of the body, which then seems to rise out of it.
  b.Piece(Curve({{-19, -19}, {-14, -12}, {-2, -14}, {8, -10}, {19, -13}, {19, -19}}), {0xf0d490, 0xb08848});
}
void Eagle(SignBrush& b) {
  b.Piece(Curve({{-15, -19}, {-14, -6}, {-8, 2}, {4, -2}, {7, -10}, {9, -19}}), {0x9c6840, 0x4c2c18});
  // The points from (6, -1) to (-10, -10) make the ragged edge of the white feathers, which must
  // lie over the dark body.
  b.Piece(Curve({{-13, -4},
                 {-14, 8},
                 {-6, 17},
                 {5, 16},
                 {9, 8},
                 {6, -1},
                 {8, -8},
                 {1, -5},
                 {-2, -10},
                 {-6, -5},
                 {-10, -10}}),
          kBone);
  b.Piece(Curve({{5, 12}, {13, 11}, {18, 4}, {16, -5}, {13, 0}, {6, 2}}), {0xffd860, 0xd08418});
  b.Paint(Dot(1, 8, 2.4f), 0xd08418);
  // The pupil sits 0.4 to the right of the eye's middle, so the bird looks along its beak.
  b.Paint(Dot(1.4f, 8, 1.4f) | Path({{-4, 11}, {5, 10}}, 1.5f) | Path({{8, 4}, {14, 4}}, 0.9f), kInk);
}

// Each word needs a space on both sides, as Add cuts at the spaces, and small letters, as WordsOf
// gives the sprite's words in small letters.
const ThemeIcons::Sign kBeasts[] = {
    {"horse", " horse cavalry rider race gallop march qibing ",
     [](SignBrush& b) {
       b.Piece(HorseHead(), b.Material({0xc88a58, 0x6e3e22}));
       // The mane follows the head so that it covers the back of the neck.
       b.Piece(Curve({{-5, 17}, {-13, 9}, {-18, -4}, {-19, -18}, {-13, -18}, {-12, -5}, {-6, 8}}), kCoal);
       b.Paint(Dot(4, 4, 1.8f) | Dot(14, -6, 1), kInk);
       b.Paint(Path({{9, 5}, {7, -6}}, 1.6f) | Path({{7, -2}, {-8, -6}}, 1.6f), 0xffd878);
     }},
    {"bear", " bear grizzly beast ", Bear},
    {"wolf", " wolf coyote dog ", Wolf},
    {"puma", " puma cat lion ", Puma},
    {"snake", " snake rattlesnake ", Snake},
    {"worm", " worm ", Worm},
    {"eagle", " eagle bird ", Eagle},
    {"feather", " feather ",
     [](SignBrush& b) {
       // Two wedges are cut from the edges before anything is drawn, so the rim follows the
       // notches and the dark tip below leaves them free.
       Shape vane = Curve({{-12, -12}, {-13, 0}, {-4, 12}, {16, 18}, {12, 2}, {1, -9}}) -
                    Area({{-14, 3}, {-9, 6}, {-3, 1}}) - Area({{14, 1}, {8, 0}, {3, 4}});
       b.Piece(vane, b.Material(kBone));
       // Shrinking the vane by 0.8 leaves its light rim visible around the tip, and the circle
       // limits the dark part to the upper right.
       b.Paint(vane.Grown(-0.8f) & Dot(16, 18, 14), 0x6e3e20, 0.85f);
       b.Paint(Path({{-18, -18}, {14, 16}}, 1.8f), 0x4a2a12);
     }},
    {"trophy", " trophy hunting bull boss bison ",
     [](SignBrush& b) {
       // "bull" turns the bare skull into a hide-coloured head, unless the name tells a material.
       SignColor skull = b.Material(b.Has("bull") ? kLeather : kBone);
       b.Piece(Curve({{-5, 7}, {-12, 8}, {-17, 17}, {-20, 8}, {-14, 0}, {-6, 1}}) |
                   Curve({{5, 7}, {12, 8}, {17, 17}, {20, 8}, {14, 0}, {6, 1}}),
               kPale);
       b.Piece(Curve({{-9, 9}, {0, 11}, {9, 9}, {9, 0}, {5, -9}, {4, -18}, {-4, -18}, {-5, -9}, {-9, 0}}),
               skull);
       b.Paint(Oval(-5, 2, 2, 2.8f) | Oval(5, 2, 2, 2.8f) | Dot(-1.8f, -14, 1) | Dot(1.8f, -14, 1), 0x3a2418);
     }},
};
// Initializing this constant is what registers the rows, before anything asks for them by name at
// run time. Add keeps pointers into kBeasts, which lasts as long as the program.
const bool kIsAdded = ThemeIcons::Add(kBeasts);

}  // namespace
