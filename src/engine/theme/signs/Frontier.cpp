// Tools, places and what happens there: what researches, tasks and events show.
#include "engine/theme/signs/SignShapes.h"

using namespace sign;

namespace {

void Hammer(SignBrush& b) {
  // The hammer is built upright and each part is turned by the same angle around (0, 0), so head
  // and handle stay joined. A change to one angle needs the other too.
  b.Piece(Box(-2.8f, -20, 5.6f, 30, 2).Turned(-35), kWood);
  b.Piece((Box(-13, 5, 20, 12, 2) | Area({{7, 7}, {17, 10}, {17, 12}, {7, 15}})).Turned(-35), kSteel);
}
void Book(SignBrush& b) {
  // The cover alone takes the material, so a "blue_book" keeps its pale pages, leather spine and
  // gold star.
  b.Piece(Box(-15, -18, 29, 35, 3), b.Material(kRed));
  b.Piece(Box(-11, -17, 25, 6, 1), kPale);
  // The spine follows the pages because it overlaps their left end by one unit.
  b.Piece(Box(-15, -18, 5, 35, 2), kLeather);
  b.Piece(Shape::Star({2.5f, 3}, 5, 7, 3), kGold);
}
void Flask(SignBrush& b) {
  b.Piece(Area({{-4, 17}, {4, 17}, {4, 5}, {16, -14}, {13, -18}, {-13, -18}, {-16, -14}, {-4, 5}}),
          {0xf0f8fa, 0xa4bcc6});
  // The liquid keeps about 2 units away from the outline of the glass, which leaves the glass
  // showing as a wall around it.
  b.Piece(Area({{-8, -3}, {8, -3}, {14, -13}, {12, -16}, {-12, -16}, {-14, -13}}), {0x90e8a0, 0x2c9458});
  b.Piece(Box(-6, 15, 12, 4, 1.5f), kWood);
  b.Paint(Dot(-3, -8, 1.8f) | Dot(4, -11, 1.4f) | Dot(2, -6, 1), 0xe8ffe0, 0.9f);
}
void Target(SignBrush& b) {
  b.Piece(Dot(0, 0, 18), kPale);
  // Subtracting the inner disc gives a red ring from 10 to 14.5; the pale disc shows between it
  // and the red middle of 5.5.
  b.Paint(Dot(0, 0, 14.5f) - Dot(0, 0, 10), 0xb83a2a);
  b.Paint(Dot(0, 0, 5.5f), 0xb83a2a);
  // The arrow needs one of these two words in the name; "train", "drill" or "aim" alone find the
  // same sign but get the bare disc.
  if (b.Has("bullseye") || b.Has("training")) {
    b.Piece(Path({{1, 1}, {16, 16}}, 2.8f) | Path({{13, 19}, {13, 13}, {19, 13}}, 2.6f), kSteel);
  }
}
void Wheel(SignBrush& b) {
  // Four bars through the centre make eight spokes. The rim comes afterwards and covers their
  // ends, which reach 15 units out.
  for (float turn : {0.0f, 45.0f, 90.0f, 135.0f}) b.Piece(Box(-1.6f, -15, 3.2f, 30).Turned(turn), kWood);
  b.Piece(Dot(0, 0, 15.5f).Edge(5), kWood);
  b.Piece(Dot(0, 0, 5), kIron);
}
void Wagon(SignBrush& b) {
  b.Piece(Curve({{-17, -2}, {-17, 12}, {-8, 17}, {8, 17}, {17, 12}, {17, -2}}), kPale);
  b.Paint(Path({{-6, 16}, {-7, -2}}, 1.3f) | Path({{6, 16}, {7, -2}}, 1.3f), 0x7a5632, 0.7f);
  // A material in the name colours the box of the wagon, while canvas and wheels stay as they are.
  b.Piece(Area({{-19, 0}, {19, 0}, {16, -8}, {-16, -8}}), b.Material(kWood));
  for (float x : {-10.0f, 10.0f}) {
    b.Piece(Dot(x, -11, 7.5f), kWood);
    // The pale disc leaves a wooden rim from 4.6 to 7.5, and the crossed spokes reach 5 units out,
    // so they run slightly into it.
    b.Piece(Dot(x, -11, 4.6f), kPale);
    b.Paint(Path({{x - 5, -11}, {x + 5, -11}}, 1.4f) | Path({{x, -16}, {x, -6}}, 1.4f), 0x6e3e20);
  }
}
void Cactus(SignBrush& b) {
  // Trunk and arms are joined into one shape before drawing; as separate pieces each would have
  // its own rim across the joints.
  b.Piece(Path({{0, -17}, {0, 14}}, 10) | Path({{0, -6}, {-12, -6}, {-12, 4}}, 6.5f) |
              Path({{0, -1}, {12, -1}, {12, 9}}, 6.5f),
          kGreen);
  b.Paint(Path({{-1.5f, -15}, {-1.5f, 14}}, 1) | Path({{2, -15}, {2, 14}}, 1), 0x2c4c1c, 0.6f);
  b.Piece(Dot(0, 18, 2.6f), kRed);
}
void Wanted(SignBrush& b) {
  b.Piece(Box(-15, -19, 30, 38, 1), {0xf8e8bc, 0xc8a868});
  b.Paint(Box(-11, 11.5f, 22, 4.5f), 0x4a2a12);
  // A head, shoulders, a hat's brim and its crown make one silhouette. The shoulders are the part
  // of a disc between y = -9 and y = -1.
  b.Paint(
      Dot(0, 1, 5) | (Dot(0, -10, 9) & Box(-9, -9, 18, 8)) | Box(-9, 3.5f, 18, 2) | Box(-5, 4, 10, 4.5f, 1),
      0x4a2a12);
  b.Paint(Box(-9, -15.5f, 18, 2.6f), 0xa83a2a);
  b.Piece(Dot(0, 18, 2), kRed);
}
void Scroll(SignBrush& b) {
  // "piece" is asked first and returns, so a torn scroll shows no rollers or seal, whatever other
  // words its name has.
  if (b.Has("piece")) {  // torn off
    b.Piece(Area({{-15, 16},
                  {3, 17},
                  {0, 10},
                  {6, 5},
                  {2, -1},
                  {10, -5},
                  {7, -12},
                  {-2, -10},
                  {-6, -17},
                  {-16, -14}}),
            {0xf8e8bc, 0xd0b070});
    b.Paint(
        Path({{-11, 10}, {-7, 6}}, 1.8f) | Path({{-5, 3}, {-4, -2}}, 1.8f) | Path({{-5, -5}, {-9, -9}}, 1.8f),
        0xc03020);
    return;
  }
  b.Piece(Box(-13, -15, 26, 30), {0xf8e8bc, 0xd0b070});
  // A treasure map gets a dashed trail and a cross in place of the four lines of writing; the seal
  // further down does not depend on this choice.
  if (b.Has("treasure")) {
    b.Paint(Path({{-9, 8}, {-4, 4}}, 1.8f) | Path({{-1, 1}, {2, -2}}, 1.8f), 0x6e3e20);
    b.Paint(Path({{2, -4}, {8, -10}}, 2.4f) | Path({{8, -4}, {2, -10}}, 2.4f), 0xc03020);
  } else {
    for (int i = 0; i < 4; ++i) b.Paint(Box(-9, 8 - 4.5f * static_cast<float>(i), 18, 1.7f), 0x7a5632, 0.8f);
  }
  // The rollers are drawn over the sheet, which reaches from -15 to 15, and hide both of its ends.
  b.Piece(Box(-17, 13, 34, 6, 3) | Box(-17, -19, 34, 6, 3), {0xf0d898, 0xb48c4c});
  // With both words in the name, "mandate" decides and the seal is blue.
  if (b.Has("charter") || b.Has("mandate")) b.Piece(Dot(8, -11, 5.5f), b.Has("mandate") ? kBlue : kRed);
}

// A word belongs to one row across all sign files, so a new one has to be free everywhere.
// "repair" is a mark as well: "item_wall_repair" shows the wall with a small hammer, while
// "item_repair" has no thing between and shows the hammer itself.
const ThemeIcons::Sign kTools[] = {
    {"hammer", " hammer build building make repair craft ", Hammer},
    {"anvil", " anvil forge blacksmith equipment ",
     [](SignBrush& b) {
       b.Piece(Area({{-7, 0}, {7, 0}, {5, -8}, {11, -17}, {-11, -17}, {-5, -8}}), kIron);
       b.Piece(Area({{-19, 10}, {-12, 1}, {10, 0}, {13, 4}, {16, 4}, {16, 11}, {-8, 11}}), kSteel);
       // "anvil_3" gets three stars. Without a number it is -1 and there are none; above five
       // there are five.
       b.Stars(b.number);
     }},
    {"builder", " builder foreman worker helmet ",
     [](SignBrush& b) {
       // The box keeps the part of the disc above y = -6 as the dome, and the brim is joined to it
       // so that one rim surrounds both.
       b.Piece((Dot(0, -6, 16) & Box(-17, -6, 34, 24)) | Box(-19.5f, -10, 39, 6, 3), {0xffd860, 0xd88a1c});
       b.Piece(Box(-3, -4, 6, 16, 2.5f), {0xffe890, 0xe09a2c});
     }},
    {"pickaxe", " pickaxe mine mining dig del clear ",
     [](SignBrush& b) {
       // Handle and head take the same turn, and the head follows so that it lies across the
       // handle.
       b.Piece(Box(-2.6f, -20, 5.2f, 34, 2).Turned(-35), kWood);
       b.Piece(Curve({{-19, 2}, {-10, 11}, {0, 14}, {10, 11}, {19, 2}, {9, 7}, {0, 8}, {-9, 7}}).Turned(-35),
               kSteel);
     }},
    {"saw", " saw sawmill ",
     [](SignBrush& b) {
       // The points from (7, -7) to (-17, -1) are the teeth; they climb to the left because the
       // blade narrows there.
       b.Piece(Area({{-19, 8},
                     {7, 10},
                     {7, -7},
                     {4, -4},
                     {1, -7},
                     {-2, -3.5f},
                     {-5, -6},
                     {-8, -2},
                     {-11, -4.5f},
                     {-14, 0},
                     {-17, -1}}),
               kSteel);
       // The grip is drawn over the blade's end, and its hole is cut out beforehand so that the
       // rim runs around it too.
       b.Piece(Area({{5, 11}, {16, 9}, {19, -2}, {13, -11}, {5, -8}}) - Dot(11, -0.5f, 3.6f), kWood);
     }},
    {"sickle", " sickle gather gathering harvest ",
     [](SignBrush& b) {
       // The second disc is shifted by (-3, -3), about 4.2 units, so the blade is 14 + 4.2 - 12 =
       // 6.2 thick at the upper right and open at the lower left, where the handle joins.
       b.Piece((Dot(2, 5, 14) - Dot(-1, 2, 12)) | Path({{-8, -4}, {-5, -7}}, 4), kSteel);
       b.Piece(Path({{-7, -7}, {-14, -17}}, 5.5f), kWood);
     }},
    {"plough", " plough plow field farm ",
     [](SignBrush& b) {
       b.Piece(Path({{-19, 10}, {-8, 0}, {14, 1}}, 4) | Path({{-16, 15}, {-4, 0}}, 4), kWood);
       b.Piece(Area({{-6, 1}, {10, 2}, {17, -13}, {2, -15}}), kSteel);
       b.Paint(Path({{-18, -17}, {18, -17}}, 3), 0x8a5226);
     }},
    {"ladder", " ladder scaffolding ",
     [](SignBrush& b) {
       b.Piece(Path({{-12, -18}, {-5, 18}}, 4.4f) | Path({{6, -18}, {11, 18}}, 4.4f), kWood);
       // The rungs stand 8 units apart, and each is 1.6 further right to follow the left rail,
       // which leans 7 units over a height of 36.
       for (int i = 0; i < 4; ++i)
         b.Piece(Box(-11 + 1.6f * static_cast<float>(i), -13 + 8 * static_cast<float>(i), 18, 3.4f, 1),
                 kWood);
     }},
    {"dynamite", " dynamite blast blasting ",
     [](SignBrush& b) {
       // The middle stick comes last so that its rim lies in front of both neighbours.
       for (float x : {-10.0f, 10.0f, 0.0f}) b.Piece(Box(x - 5, -18, 10, 25, 2), kRed);
       b.Piece(Box(-15.5f, -9, 31, 5), kCoal);
       b.Piece(Path({{0, 8}, {4, 13}, {9, 13}}, 2), kPale);
       b.Piece(Shape::Star({12, 14}, 6, 6.5f, 2.8f), {0xfff0a0, 0xf08a20});
     }},
    {"flask", " flask research science tech technology study academy ", Flask},
    {"medkit", " medkit heal healing hospital cure doctor surgeon wounded auxiliary ",
     [](SignBrush& b) {
       // The handle goes first, as its ends at y = 8 have to vanish behind the case, whose top is
       // at y = 10.
       b.Piece(Path({{-6, 8}, {-6, 15}, {6, 15}, {6, 8}}, 3.6f), kLeather);
       b.Piece(Box(-18, -16, 36, 26, 4), kPale);
       // Both bars of the cross are centred on (0, -3), the middle of the case.
       b.Piece(Box(-3.6f, -13, 7.2f, 20, 1) | Box(-10, -6.6f, 20, 7.2f, 1), {0xff7a68, 0xb8281e});
     }},
    {"bed", " bed beds ",
     [](SignBrush& b) {
       // Frame, mattress, blanket and pillow follow from back to front, each partly covering the
       // one before.
       b.Piece(Box(-19, -15, 4.5f, 27, 1) | Box(14.5f, -15, 4.5f, 19, 1) | Box(-17, -10, 34, 5), kWood);
       b.Piece(Box(-15, -6, 30, 8, 3), kPale);
       b.Piece(Box(-4, -6, 19, 8.5f, 3), kRed);
       b.Piece(Box(-14, 0, 10, 6, 3), {0xffffff, 0xd0ccc0});
     }},
    {"wall", " wall bricks gate ",
     [](SignBrush& b) {
       for (int row = 0; row < 4; ++row) {
         // Odd rows shift by half a brick so that the joints do not line up.
         float y = -18 + 8.5f * static_cast<float>(row), shift = row % 2 ? -6.0f : 0.0f;
         for (int i = 0; i < 3; ++i) {
           // The clamp cuts a shifted row at the wall's edge: in row 1 the first brick would run
           // from -24 to -12 and becomes -18 to -12. Half a unit off each side leaves the joint.
           float left = std::max(-18 + 12 * static_cast<float>(i) + shift, -18.0f),
                 right = std::min(-6 + 12 * static_cast<float>(i) + shift, 18.0f);
           b.Piece(Box(left + 0.5f, y, right - left - 1, 7.5f, 1), {0xe09a70, 0xa05838});
         }
         // Shifted rows end at x = 12, so half a brick fills the gap up to the right edge.
         if (row % 2) b.Piece(Box(12.5f, y, 5, 7.5f, 1), {0xe09a70, 0xa05838});
       }
     }},
    {"target", " target training train drill bullseye aim ", Target},
    {"tent", " tent camp barracks barrack shelter cover ",
     [](SignBrush& b) {
       // The poles cross above the peak and come first, so the cloth hides the rest of them.
       b.Piece(Path({{-3, 19}, {3, 13}}, 2.4f) | Path({{3, 19}, {-3, 13}}, 2.4f), kWood);
       b.Piece(Area({{0, 16}, {19, -16}, {-19, -16}}), b.Material({0xf0dcae, 0xb08a54}));
       b.Paint(Area({{0, 7}, {7, -16}, {-7, -16}}), 0x3a2418);
       // The flap lies over the left part of the dark opening and makes it look pulled aside.
       b.Piece(Area({{0, 9}, {-7, -16}, {-12, -16}}), kPale);
     }},
    {"wheel", " wheel gunner siege qiangbing ", Wheel},
    {"wagon", " wagon wagons move settle frontier trade caravan ", Wagon},
    {"train", " locomotive railway railroad ",
     [](SignBrush& b) {
       // The row's name is not among its words: "train" as a word belongs to the target. A sprite
       // name reaches this picture by locomotive, railway or railroad, and Draw reaches it by the
       // name "train".
       b.Piece(Area({{9, 4}, {16, 4}, {17, 15}, {8, 15}}) | Dot(3, 6, 3.5f), kIron);
       b.Piece(Box(-17, -9, 13, 24, 1), kRed);
       b.Piece(Box(-5, -8, 23, 14, 4), kCoal);
       b.Piece(Box(-19, 13, 17, 4, 1), kCoal);
       b.Paint(Box(-14, 2, 7, 8), 0xffe49a);
       // The wheels come last, in front of cab and boiler, and the rear one is larger.
       b.Piece(Dot(-11, -12, 6.5f), kGold);
       b.Piece(Dot(2, -13, 5), kGold);
       b.Piece(Dot(13, -13, 5), kGold);
     }},
    {"book", " book skill page ", Book},
    {"pen", " pen quill write rename name ",
     [](SignBrush& b) {
       b.Piece(Box(-17, -19, 28, 25, 1), kPale);
       b.Paint(Path({{-13, -8}, {-2, -8}}, 1.5f) | Path({{-13, -13}, {5, -13}}, 1.5f) |
                   Path({{-13, -3}, {-7, -3}}, 1.5f),
               0x7a5632);
       // The quill lies over the sheet with its tip at (-4, -9), near the end of the middle line,
       // as if it were writing it.
       b.Piece(Curve({{-4, -9}, {0, 4}, {8, 14}, {19, 19}, {17, 7}, {9, -3}, {0, -6}}), kBlue);
       b.Paint(Path({{-4, -9}, {14, 14}}, 1.4f), 0xffffff, 0.8f);
     }},
    {"scroll", " scroll charter mandate piece quest task mission ", Scroll},
    {"compass", " compass guide guides explore ",
     [](SignBrush& b) {
       b.Piece(Dot(0, 0, 18.5f), kGold);
       b.Piece(Dot(0, 0, 14), kPale);
       // The two halves of the needle share the base at y = 0 and the same turn, so they stay in
       // one line.
       b.Piece(Area({{0, 12}, {3.6f, 0}, {-3.6f, 0}}).Turned(-30), kRed);
       b.Piece(Area({{0, -12}, {3.6f, 0}, {-3.6f, 0}}).Turned(-30), kIron);
     }},
    {"signpost", " signpost road roads way ",
     [](SignBrush& b) {
       b.Piece(Box(-2.6f, -19, 5.2f, 38, 1), kWood);
       // The boards mirror each other, one with its point at x = 18 and one at x = -18, and both
       // cover the post.
       b.Piece(Area({{-11, 16}, {12, 16}, {18, 11}, {12, 6}, {-11, 6}}), {0xf0c890, 0xb07c44});
       b.Piece(Area({{11, 3}, {-12, 3}, {-18, -2}, {-12, -7}, {11, -7}}), {0xf0c890, 0xb07c44});
     }},
    {"horn", " horn trumpet ",
     [](SignBrush& b) {
       b.Piece(
           Curve({{-18, 10}, {-14, 14}, {-6, 2}, {4, -2}, {12, 6}, {19, -3}, {12, -16}, {0, -15}, {-12, -5}}),
           {0xf8e0b0, 0xa8743c});
       // The gold bands go over the finished horn to cover its two ends.
       b.Piece(Path({{11, 7}, {19, -4}}, 4) | Path({{-18, 8}, {-13, 14}}, 4), kGold);
       b.Piece(Path({{-7, -8}, {-3, -1}}, 3), kGold);
     }},
    {"megaphone", " megaphone speaker announce cry ",
     [](SignBrush& b) {
       b.Piece(Box(-10, -15, 6, 12, 2), kWood);
       b.Piece(Area({{-16, 5}, {12, 17}, {12, -15}, {-16, -5}}), kRed);
       b.Piece(Box(9, -17, 5, 36, 2.5f) | Box(-19, -6, 5, 12, 2), kGold);
     }},
    {"drum", " drum ",
     [](SignBrush& b) {
       b.Piece(Area({{-16, 4}, {16, 4}, {14, -15}, {-14, -15}}), kRed);
       // The cords are painted flat on the body before the skin, whose oval covers the drum's
       // upper edge.
       b.Paint(Path({{-15, 2}, {-8, -14}, {0, 2}, {8, -14}, {15, 2}}, 1.6f), 0xffe8b0);
       b.Piece(Oval(0, 5, 17.5f, 6), kPale);
       b.Piece(Path({{-4, 7}, {-16, 18}}, 2.8f) | Path({{4, 7}, {16, 18}}, 2.8f), kWood);
     }},
    {"pipe", " pipe peace smoke amnesty ",
     [](SignBrush& b) {
       b.Piece(Path({{-18, 13}, {11, -11}}, 4.4f), kWood);
       b.Piece(Area({{6, 0}, {18, 0}, {17, -15}, {8, -15}}), {0xd07858, 0x7c2c1c});
       b.Piece(Oval(12, 0, 6.5f, 2.4f), kCoal);
       // Each feather is turned around its own upper end, so it swings there and stays close to
       // the stem.
       b.Piece(Oval(-11, -5, 3, 8).Turned(-16, {-11, 3}) | Oval(-4, -11, 3, 8).Turned(-8, {-4, -3}), kPale);
       b.Paint(Dot(-13, -11, 2) | Dot(-5.5f, -17, 2), 0xb8281e);
       b.Piece(Dot(9, 8, 3.2f) | Dot(13, 14, 4.4f), {0xffffff, 0xd0ccc4});
     }},
    {"bucket", " bucket water wish wishing well ",
     [](SignBrush& b) {
       // The box keeps the ring above y = 3 alone. The pail drawn next starts at y = 4 and hides
       // the cut ends.
       b.Piece(Dot(0, 2, 13).Edge(2.6f) & Box(-20, 3, 40, 20), kIron);
       b.Piece(Area({{-15, 4}, {15, 4}, {11, -18}, {-11, -18}}), kWood);
       // The hoops are slightly wider than the pail: at y = 0 its half width is about 14.3, and
       // the hoop has 14.5.
       b.Piece(Area({{-14.5f, 0}, {14.5f, 0}, {14, -4}, {-14, -4}}) |
                   Area({{-12.5f, -11}, {12.5f, -11}, {12, -15}, {-12, -15}}),
               kIron);
       b.Piece(Oval(0, 4, 15, 4.6f), {0xb0e4ff, 0x3c8cc8});
     }},
    {"extinguisher", " extinguisher extinguish ",
     [](SignBrush& b) {
       // The flame is a sign of its own, found through the registry while drawing. If none fits
       // that name nothing is drawn for it, and the drop stands alone.
       b.Sign("flame", {-4, 1}, 0.95f);
       b.Piece(Curve({{8, 10}, {14, 0}, {16, -8}, {11, -15}, {4, -15}, {0, -8}, {2, 0}}),
               {0xc0ecff, 0x2878c0});
       b.Paint(Oval(4.5f, -8, 1.8f, 3.4f), 0xffffff, 0.8f);
     }},
    {"lasso", " lasso rope ",
     [](SignBrush& b) {
       // Loop and rope share the width of 4 and the colours, so that they read as one cord.
       b.Piece(Oval(2, 7, 14, 8).Edge(4), {0xf0d090, 0xa87c3c});
       b.Piece(Path({{-8, 1}, {-11, -5}, {-5, -10}, {-12, -18}}, 4), {0xf0d090, 0xa87c3c});
     }},
    {"binoculars", " binoculars lookout ",
     [](SignBrush& b) {
       b.Piece(Box(-4, -2, 8, 9, 1), kGold);
       // Each side is a tube that widens downwards, with a gold oval and a smaller blue one over
       // its end, which leaves a gold ring around the glass.
       for (float x : {-9.5f, 9.5f}) {
         b.Piece(Area({{x - 5, 17}, {x + 5, 17}, {x + 8, -10}, {x - 8, -10}}), kCoal);
         b.Piece(Oval(x, -11, 8.5f, 5.5f), kGold);
         b.Piece(Oval(x, -11, 6, 3.4f), kBlue);
       }
     }},
    {"cactus", " cactus desert land soil ", Cactus},
    {"sprout", " sprout growth grow production develop ",
     [](SignBrush& b) {
       b.Piece(Oval(0, -15, 15, 4.5f), {0xa87044, 0x5c3418});
       b.Piece(Path({{0, -14}, {0, 2}}, 3.4f), kGreen);
       // The leaves are given separately, not mirrored, and start at different heights of the
       // stem.
       b.Piece(Curve({{0, 0}, {4, 12}, {17, 16}, {15, 3}}), kGreen);
       b.Piece(Curve({{0, -3}, {-3, 8}, {-16, 11}, {-13, -1}}), kGreen);
     }},
    {"camouflage", " camouflage hide hidden ",
     [](SignBrush& b) {
       Shape hat = Hat().Scaled(1.05f).Moved({0, -1});
       b.Piece(hat, kGreen);
       // Cutting the patches with a hat shrunk by 1 keeps them off its rim. They use the same hat
       // shape, so they follow it if it is scaled or moved.
       b.Paint((Dot(-14, -7, 4) | Dot(-3, 6, 5) | Dot(7, -4, 4) | Dot(15, -6, 3)) & hat.Grown(-1), 0x3c5424,
               0.9f);
       b.Paint((Dot(-7, -3, 3) | Dot(5, 9, 3.5f) | Dot(11, -9, 3)) & hat.Grown(-1), 0xc8a868, 0.9f);
       b.Piece(Oval(-10, 6, 2.6f, 7).Turned(30, {-10, 1}) | Oval(-13, 3, 2.4f, 6).Turned(60, {-10, 1}),
               {0xd0e890, 0x6c9c40});
     }},
    {"wanted", " wanted poster police bounty ", Wanted},
    {"cornucopia", " cornucopia plenty ",
     [](SignBrush& b) {
       b.Piece(Curve({{-19, 14}, {-11, 15}, {-2, 8}, {8, 8}, {9, -11}, {-4, -10}, {-13, -1}, {-15, 9}}),
               kLeather);
       // The fruits are separate pieces so that each has its own rim, and later ones lie in front
       // of earlier ones.
       b.Piece(Dot(8, 6, 5.5f), kRed);
       b.Piece(Dot(14, -1, 5.5f), kGreen);
       b.Piece(Dot(7, -4, 5.5f), kGold);
       b.Piece(Dot(13, -11, 5.5f), kPurple);
       b.Piece(Dot(4, -13, 5), kRed);
       b.Stars(b.number);
     }},
    {"scales", " scales trader exchange tax ",
     [](SignBrush& b) {
       b.Piece(Box(-1.8f, -15, 3.6f, 32, 1) | Box(-9, -18, 18, 4.5f, 2) | Box(-17, 10, 34, 3.4f, 1.5f),
               kGold);
       // Both pans hang from the beam at x = -13 and x = 13. The box keeps the lower half of each
       // disc, below y = -2, where the strings end.
       for (float x : {-13.0f, 13.0f}) {
         b.Paint(Path({{x, 11}, {x - 5.5f, -2}}, 1.2f) | Path({{x, 11}, {x + 5.5f, -2}}, 1.2f), 0xf8e0a0);
         b.Piece(Dot(x, -2, 6.5f) & Box(x - 7, -9, 14, 7), kGold);
       }
     }},
    {"stopwatch", " stopwatch speed speedup fast quick common ",
     [](SignBrush& b) {
       b.Piece(Box(-3, 13, 6, 6, 1) | Path({{11, 12}, {14, 15}}, 4), kSteel);
       b.Piece(Dot(0, -2, 16), kGold);
       b.Piece(Dot(0, -2, 12), kPale);
       // The wedge spans the quarter between the two hands, from straight up to the right; moving
       // a hand means moving the wedge.
       b.Paint(Area({{0, -2}, {0, 8}, {8, 4}, {10, -2}}), 0xe08a1c, 0.85f);
       b.Paint(Path({{0, 6}, {0, -2}, {7, -2}}, 2.2f), 0x4a2a12);
     }},
    {"calendar", " calendar day days daily week month seven ",
     [](SignBrush& b) {
       b.Piece(Box(-16, -18, 32, 33, 3), kPale);
       b.Piece(Box(-16, 6, 32, 10, 3), kRed);
       b.Piece(Box(-10, 11, 4, 8, 2) | Box(6, 11, 4, 8, 2), kSteel);
       for (int i = 0; i < 9; ++i) {
         // i % 3 is the column and i / 3 the row, counted from the bottom. The integer division
         // has to happen before the cast. Field 4 is column 1, row 1, the middle one, and stands
         // out in red.
         b.Paint(Box(-11.5f + 8.5f * static_cast<float>(i % 3), -14.5f + 6.5f * static_cast<float>(i / 3), 6,
                     4.5f, 1),
                 i == 4 ? 0xd04a2c : 0x9a7c54);
       }
     }},
    {"ticket", " ticket pass lottery ",
     [](SignBrush& b) {
       // The round notches are cut before the turn, so they stay at the ends of the card; the
       // dividing line below needs the same 18 degrees.
       Shape card = (Box(-19, -11, 38, 22, 2) - Dot(-19, 0, 4) - Dot(19, 0, 4)).Turned(18);
       b.Piece(card, b.Material(kPurple));
       b.Piece(Shape::Star({3, 1}, 5, 7.5f, 3.4f), kGold);
       b.Paint(Path({{-9, -10}, {-9, 10}}, 1.4f).Turned(18), 0xffffff, 0.6f);
     }},
    {"ball", " ball oracle uranai teller ",
     [](SignBrush& b) {
       b.Piece(Area({{-12, -9}, {12, -9}, {15, -18}, {-15, -18}}), kGold);
       b.Piece(Dot(0, 3, 15), {0xd0c0ff, 0x5c38b0});
       b.Paint(Oval(-6, 9, 3, 4), 0xffffff, 0.75f);
       b.Paint(Shape::Star({4, 0}, 4, 6, 1.8f), 0xfff4c0, 0.9f);
     }},
    {"wheel_of_fortune", " spin roulette slot ",
     [](SignBrush& b) {
       // This row is found by spin, roulette or slot. In a sprite's name "wheel" leads to the
       // wagon wheel instead.
       b.Piece(Dot(0, -1, 17.5f), kGold);
       // Every second field is pale, so no two neighbours share a colour, even where the last
       // meets the first.
       constexpr uint32_t kFields[] = {0xc83a2a, 0xf4dca4, 0x3c74b0, 0xf4dca4,
                                       0x58903a, 0xf4dca4, 0x8a44b8, 0xf4dca4};
       for (int i = 0; i < 8; ++i) {
         // A slice reaches about 22.4 degrees to each side, so eight of them fill the circle. Its
         // corners lie beyond 14 units from the centre, and the disc trims them to a round edge.
         b.Paint(Area({{0, -1}, {-5.6f, 12.6f}, {0, 14}, {5.6f, 12.6f}})
                         .Turned(45 * static_cast<float>(i), {0, -1}) &
                     Dot(0, -1, 14),
                 kFields[i]);
       }
       b.Piece(Dot(0, -1, 4), kGold);
       // The pointer comes last because it overlaps the rim, and it does not turn with the fields.
       b.Piece(Area({{-4, 20}, {4, 20}, {0, 11}}), kRed);
     }},
    {"dice", " dice random chance luckless choose ",
     [](SignBrush& b) {
       Shape cube = Box(-13, -13, 26, 26, 5).Turned(14);
       b.Piece(cube, {0xffffff, 0xd0c8b4});
       // The pips are turned together with the same 14 degrees as the cube, which keeps them
       // square to its sides.
       b.Paint((Dot(-6, 6, 2.7f) | Dot(6, 6, 2.7f) | Dot(0, 0, 2.7f) | Dot(-6, -6, 2.7f) | Dot(6, -6, 2.7f))
                   .Turned(14),
               0xa82a20);
     }},
    {"card", " card cards cardback poker pokers ",
     [](SignBrush& b) {
       // Each card is turned around (0, 0) first and moved afterwards, so it tilts around its own
       // middle.
       b.Piece(Box(-10, -14, 20, 29, 3).Turned(18).Moved({-5, 0}), kRed);
       b.Piece(Box(-10, -14, 20, 29, 3).Turned(-10).Moved({5, 0}), {0xffffff, 0xe0d8c4});
       // The spade is built for an upright card in the middle, then gets the front card's turn and
       // move; these have to stay the same as in the piece above.
       b.Paint((Dot(-3, -1, 3.8f) | Dot(3, -1, 3.8f) | Area({{-6.4f, 0.5f}, {0, 8}, {6.4f, 0.5f}}) |
                Area({{0, 0}, {-3, -8}, {3, -8}}))
                   .Turned(-10)
                   .Moved({5, 0}),
               0x241913);
     }},
    {"handshake", " handshake help helps donate ally allies hand ",
     [](SignBrush& b) {
       b.Piece(Area({{-20, 9}, {-12, 13}, {-7, -3}, {-15, -7}}), kBlue);
       b.Piece(Area({{20, 9}, {12, 13}, {7, -3}, {15, -7}}), kRed);
       // The hands follow the sleeves and cover their inner ends, and the second hand closes over
       // the first.
       b.Piece(Curve({{-11, 8}, {0, 9}, {10, 1}, {7, -8}, {0, -12}, {-9, -5}}), {0xf8d0a8, 0xc48a5c});
       b.Piece(Curve({{11, 8}, {3, 10}, {-5, 4}, {-2, 1}, {4, 3}, {11, -3}}), {0xe0a878, 0x9c6440});
     }},
    {"throne", " throne ",
     [](SignBrush& b) {
       // Built from back to front: back, cushion, jewel, seat, arms and knobs. The seat hides the
       // lower edge of the back.
       b.Piece(Area({{-11, -8}, {-11, 14}, {-5, 11}, {0, 19}, {5, 11}, {11, 14}, {11, -8}}), kGold);
       b.Piece(Box(-7, -6, 14, 16, 3), kRed);
       b.Piece(Dot(0, 14, 2.2f), kRed);
       b.Piece(Box(-14, -9, 28, 7, 2), kRed);
       b.Piece(Box(-17, -19, 6, 20, 2) | Box(11, -19, 6, 20, 2), kGold);
       b.Piece(Dot(-14, 1, 3.6f) | Dot(14, 1, 3.6f), kGold);
     }},
    {"tower", " tower watchtower ",
     [](SignBrush& b) {
       b.Piece(Area({{-10, -19}, {10, -19}, {7, 3}, {-7, 3}}), kWood);
       b.Paint(Path({{-8, -16}, {6, 0}}, 1.8f) | Path({{8, -16}, {-6, 0}}, 1.8f), 0x4a2a12, 0.7f);
       b.Piece(Box(-12, 1, 24, 7, 1), kWood);
       constexpr SignColor kRoofs[] = {kRed, kBlue, kGreen, kPurple};
       // Ranks 1 to 4 give red, blue, green and purple, and 5 starts over with red. A missing
       // number is -1, which max turns into 0, so the roof is red; without it the index would be
       // negative.
       b.Piece(Area({{-14, 8}, {0, 19}, {14, 8}}), kRoofs[std::max(b.number - 1, 0) % 4]);
     }},
    {"banned", " ban banned exile forbidden ",
     [](SignBrush& b) {
       // Ring and bar are one shape, so no rim shows where they cross.
       b.Piece((Dot(0, 0, 16).Edge(6)) | Path({{-10, 10}, {10, -10}}, 6), {0xff8a78, 0xb0241c});
     }},
};
// Runs at start-up like the other sign files, in no fixed order among them, so no row here may
// count on another file's signs being there before drawing begins.
const bool kIsAdded = ThemeIcons::Add(kTools);

}  // namespace
