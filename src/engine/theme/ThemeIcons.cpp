#include "engine/theme/ThemeIcons.h"

#include "engine/theme/Theme.h"

namespace {

// Shapes lie around (0, 0) and reach some 20 units from it.
using Build = Shape (*)();

Shape Dot(float x, float y, float radius) {
  return Shape::Circle({x, y}, radius);
}
Shape Box(float x, float y, float width, float height, float radius = 0) {
  return Shape::Box({x, y, width, height}, radius);
}
Shape Path(std::initializer_list<Vector2> points, float width = 6) {
  return Shape::Line(points, width);
}
Shape Area(std::vector<Vector2> points) {
  return Shape::Polygon(std::move(points));
}

Shape Arrow() {
  return Area({{-16, 0}, {2, 18}, {2, 8}, {17, 8}, {17, -8}, {2, -8}, {2, -18}});
}
Shape Chevron() {
  return Path({{6, 14}, {-8, 0}, {6, -14}}, 8);
}
Shape Gear() {
  Shape wheel = Dot(0, 0, 13);
  for (int i = 0; i < 4; ++i) wheel = wheel | Box(-4, -19, 8, 38, 1.5f).Turned(45.0f * static_cast<float>(i));
  return wheel - Dot(0, 0, 6);
}
Shape Person(float x, float y, float size) {
  Shape body = (Dot(0, -15, 15) & Box(-20, -18, 40, 20)) | Dot(0, 8, 8.5f);
  return body.Scaled(size).Moved({x, y});
}
Shape Sword() {
  Shape blade = Area({{-2.8f, -8}, {2.8f, -8}, {2.8f, 16}, {0, 21}, {-2.8f, 16}});
  return blade | Box(-9, -11, 18, 4, 2) | Box(-1.8f, -19, 3.6f, 10) | Dot(0, -19, 3);
}
Shape ShieldShape() {
  return (Dot(-12, 6, 30) & Dot(12, 6, 30) & Box(-17, -22, 34, 39, 3));
}
Shape Castle() {
  Shape wall = Box(-17, -17, 34, 24) | Box(-19, -17, 9, 32) | Box(10, -17, 9, 32) | Box(-5, -17, 10, 30);
  Shape gaps = Box(-16, 11, 3, 6) | Box(13, 11, 3, 6) | Box(-1.5f, 9, 3, 6);
  return wall - gaps - (Dot(0, -8, 5) | Box(-5, -20, 10, 12));
}
Shape Wheat() {
  Shape stalk = Path({{-6, -19}, {3, 14}}, 2.6f);
  for (int i = 0; i < 4; ++i) {
    Vector2 at = Vector2{-4, -9} + Vector2{1.9f, 6.6f} * static_cast<float>(i);
    stalk = stalk | Path({at, at + Vector2{-6, 6}}, 5.4f) | Path({at, at + Vector2{8, 3.5f}}, 5.4f);
  }
  return stalk | Path({{3, 14}, {4.2f, 19}}, 5);
}
Shape Circular() {  // an arrow that turns back
  Shape ring = Dot(0, 0, 15).Edge(6) - Area({{0, 0}, {0, 30}, {30, 30}, {30, 0}});
  return ring | Area({{-1, 23}, {-1, 7}, {11, 15}});
}
Shape Cup() {
  Shape bowl = (Dot(0, 12, 14) & Box(-14, -6, 28, 22)) | Box(-2.5f, -14, 5, 14) | Box(-9, -19, 18, 5, 1.5f);
  return bowl | Dot(-12, 8, 6).Edge(3) | Dot(12, 8, 6).Edge(3);
}
Shape Hourglass() {
  return Area({{-12, 16}, {12, 16}, {2, 0}, {12, -16}, {-12, -16}, {-2, 0}}) | Box(-15, 15, 30, 5, 1.5f) |
         Box(-15, -20, 30, 5, 1.5f);
}
Shape Flame() {
  Shape outer = Area(
      {{-12, -8}, {-13, 2}, {-6, 9}, {-5, 3}, {1, 20}, {9, 9}, {13, -2}, {11, -11}, {0, -19}, {-8, -15}});
  return outer.Grown(-1).Grown(1) - Area({{-5, -13}, {0, -2}, {5, -12}, {0, -16}});
}

struct Icon {
  std::string_view name;
  std::string_view words;  // parts of sprite names it fits, each between spaces
  uint32_t top, bottom;
  Build build;
};

constexpr uint32_t kPale = 0xfbf0d2, kSand = 0xd0b682;   // signs
constexpr uint32_t kGold = 0xffe08a, kAmber = 0xc88a2c;  // valuables
constexpr uint32_t kSteel = 0xe8eef2, kIron = 0x8796a2;  // arms and tools

const Icon kIcons[] = {
    {"arrow_left", " left back return quit exit ", kPale, kSand, [] { return Chevron(); }},
    {"arrow_right", " right next go arrow ", kPale, kSand, [] { return Chevron().Turned(180); }},
    {"arrow_up", " up upgrade levelup ", kPale, kSand, [] { return Chevron().Turned(-90); }},
    {"arrow_down", " down ", kPale, kSand, [] { return Chevron().Turned(90); }},
    {"arrow", " march move ", kGold, kAmber, [] { return Arrow().Turned(180); }},
    {"close", " close cancel delete ", kPale, kSand,
     [] {
       return Path({{-12, -12}, {12, 12}}, 7) | Path({{-12, 12}, {12, -12}}, 7);
     }},
    {"check", " check ok select selected gou confirm finish ", 0xc8f59a, 0x6fb33c,
     [] {
       return Path({{-14, 0}, {-4, -11}, {14, 12}}, 7);
     }},
    {"plus", " plus add ", kPale, kSand,
     [] { return Box(-15, -3.5f, 30, 7, 2) | Box(-3.5f, -15, 7, 30, 2); }},
    {"minus", " minus reduce ", kPale, kSand, [] { return Box(-15, -3.5f, 30, 7, 2); }},
    {"search", " search find scout detect ", kPale, kSand,
     [] {
       return Dot(-4, 4, 11).Edge(5) | Path({{5, -5}, {15, -15}}, 7);
     }},
    {"gear", " gear setting settings set ", kPale, kSand, Gear},
    {"lock", " lock locked unlock ", kGold, kAmber,
     [] {
       Shape bow = (Dot(0, 5, 9).Edge(4.5f) & Box(-20, 3, 40, 20)) | Box(-11.2f, -2, 4.5f, 7) |
                   Box(6.7f, -2, 4.5f, 7);
       return (bow | Box(-14, -18, 28, 19, 4)) - Dot(0, -6, 3) - Box(-1.3f, -13, 2.6f, 7);
     }},
    {"info", " info tip tips detail details notice ", kPale, kSand,
     [] {
       return Dot(0, 13, 4.5f) | Box(-3.7f, -16, 7.4f, 23, 2) | Box(-7, -17, 14, 5, 2) | Box(-7, 3, 8, 5, 2);
     }},
    {"question", " help question ask ", kPale, kSand,
     [] {
       Shape bow = Dot(0, 8, 8).Edge(5.5f) - Box(-20, -4, 20, 11);
       return bow | Path({{0, 0}, {0, -5}}, 5.5f) | Dot(0, -14, 3.6f);
     }},
    {"refresh", " refresh change reset replace speed ", kPale, kSand, Circular},
    {"menu", " menu list more sort ", kPale, kSand,
     [] { return Box(-15, 8, 30, 6, 2) | Box(-15, -3, 30, 6, 2) | Box(-15, -14, 30, 6, 2); }},
    {"star", " star collect favorite rate activity event ", kGold, kAmber,
     [] {
       return Shape::Star({0, -1}, 5, 19, 8.5f);
     }},
    {"crown", " crown king vip throne lord rank ranking title ", kGold, kAmber,
     [] {
       return Area({{-17, 12}, {-8, 0}, {0, 16}, {8, 0}, {17, 12}, {13, -13}, {-13, -13}}) | Dot(-17, 13, 3) |
              Dot(0, 17, 3.4f) | Dot(17, 13, 3);
     }},
    {"sword", " sword attack battle fight war power army troops troop weapon kill monster general ", kSteel,
     kIron, [] { return Sword().Turned(40) | Sword().Turned(-40); }},
    {"shield", " shield defense defence protect armor wall def ", kSteel, kIron,
     [] { return ShieldShape() - (Box(-1.8f, -30, 3.6f, 60) | Box(-30, 0, 60, 3.6f)); }},
    {"bow", " bow archer range arrows ", kGold, kAmber,
     [] {
       Shape wood = Dot(-9, 0, 19).Edge(4.5f) & Box(0, -20, 30, 40);
       return wood | Path({{1, 16}, {-7, 0}, {1, -16}}, 1.8f) | Path({{-14, 0}, {15, 0}}, 2.8f) |
              Area({{12, 5}, {20, 0}, {12, -5}});
     }},
    {"flag", " flag alliance union guild banner team ", 0xf08a6a, 0xa83a2a,
     [] {
       return Path({{-11, -19}, {-11, 18}}, 4) | Area({{-9, 17}, {16, 12}, {9, 5}, {16, -3}, {-9, 1}});
     }},
    {"hammer", " hammer build building builder forge craft make equip repair ", kSteel, kIron,
     [] { return (Box(-13, 5, 26, 12, 2) | Box(-2.7f, -20, 5.4f, 27, 2)).Turned(-35); }},
    {"clock", " clock time timer day daily cd ", kPale, kSand,
     [] {
       return Dot(0, 0, 16).Edge(4.5f) | Path({{0, 9}, {0, 0}, {7, -4}}, 3.8f);
     }},
    {"hourglass", " hourglass wait queue train ", kGold, kAmber, Hourglass},
    {"mail", " mail letter email message ", kPale, kSand,
     [] {
       return Box(-18, -13, 36, 26, 3) - Path({{-16, 11}, {0, -2}, {16, 11}}, 3);
     }},
    {"chat", " chat talk speak say ", kPale, kSand,
     [] {
       Shape bubble = Box(-18, -9, 36, 25, 10) | Area({{-12, -4}, {-12, -18}, {2, -8}});
       return bubble - Dot(-8, 4, 2.4f) - Dot(0, 4, 2.4f) - Dot(8, 4, 2.4f);
     }},
    {"book", " book science tech technology research study academy skill quest task mission ", kPale, kSand,
     [] {
       Shape page = Area({{-19, 12},
                          {-9, 15},
                          {0, 11},
                          {9, 15},
                          {19, 12},
                          {19, -13},
                          {9, -10},
                          {0, -14},
                          {-9, -10},
                          {-19, -13}});
       return page - Box(-0.9f, -20, 1.8f, 40);
     }},
    {"person", " person player hero self head avatar role user officer ", kPale, kSand,
     [] { return Person(0, 0, 1.1f); }},
    {"people", " people member members friend friends friendly population social ", kPale, kSand,
     [] { return Person(-10, 1, 0.72f) | Person(10, 1, 0.72f) | Person(0, -3, 0.95f); }},
    {"castle", " castle city fort home main tower capital ", kPale, kSand, Castle},
    {"house", " house camp farm barrack barracks ", 0xf0a070, 0xa85030,
     [] {
       return Area({{-20, 1}, {0, 19}, {20, 1}, {14, 1}, {14, -16}, {-14, -16}, {-14, 1}}) -
              Box(-4.5f, -17, 9, 13);
     }},
    {"map", " map world coordinate position point location ", 0xf08a6a, 0xa83a2a,
     [] {
       return (Dot(0, 6, 12) | Area({{-11, 2}, {11, 2}, {0, -20}})) - Dot(0, 6, 5);
     }},
    {"sun", " sun light ", kGold, kAmber, [] { return Shape::Star({}, 10, 19, 12); }},
    {"moon", " moon night ", 0xd8e4ff, 0x7d93c8, [] { return Dot(0, 0, 16) - Dot(8, 5, 14); }},
    {"coin", " coin gold money silver pay purchase recharge ", kGold, kAmber,
     [] {
       return Dot(0, 0, 17) - Dot(0, 0, 12.5f).Edge(1.8f) - (Dot(0, 0, 7) & Box(-3, -8, 6, 16)).Edge(1.6f);
     }},
    {"gem", " gem diamond crystal jewel ", 0xf0b8ff, 0x8a3ac0,
     [] {
       Shape stone = Area({{-17, 5}, {-9, 15}, {9, 15}, {17, 5}, {0, -18}});
       return stone - Path({{-17, 4.5f}, {17, 4.5f}}, 1.6f) - Path({{-6, 4.5f}, {0, -17}, {6, 4.5f}}, 1.4f);
     }},
    {"food", " food grain wheat corn ", 0xffe07a, 0xc98a24, Wheat},
    {"wood", " wood log timber lumber ", 0xd89a5c, 0x84502a,
     [] {
       auto log = [](float x, float y) { return Dot(x, y, 9) - Dot(x, y, 5).Edge(1.5f); };
       return log(-9.5f, -8) | log(9.5f, -8) | log(0, 8.5f);
     }},
    {"stone", " stone rock ", 0xd8d8d2, 0x84847e,
     [] {
       Shape rock = Area({{-18, -12}, {-15, 3}, {-5, 14}, {7, 12}, {17, 0}, {18, -12}});
       return rock - Path({{-5, 14}, {-1, 1}, {17, 0}}, 1.5f) - Path({{-1, 1}, {-6, -12}}, 1.5f);
     }},
    {"ore", " ore iron steel metal mine ", 0xc4d6e6, 0x5d7890,
     [] {
       auto bar = [](float x, float y) {
         return Area({{x - 9, y - 5}, {x - 6, y + 5}, {x + 6, y + 5}, {x + 9, y - 5}});
       };
       return bar(-9.5f, -8) | bar(9.5f, -8) | bar(0, 5);
     }},
    {"heart", " heart life hp health love heal hospital cure ", 0xff9a8a, 0xc0302a,
     [] {
       return Dot(-7.5f, 6, 8.8f) | Dot(7.5f, 6, 8.8f) | Area({{-15.2f, 2}, {0, 8}, {15.2f, 2}, {0, -17}});
     }},
    {"flame", " fire flame burn hot rage ", 0xffd070, 0xd04a1c, Flame},
    {"bolt", " energy bolt stamina vit quick fast strength speedup ", kGold, kAmber,
     [] {
       return Area({{3, 20}, {-12, -3}, {-2, -3}, {-5, -20}, {12, 5}, {2, 5}});
     }},
    {"gift", " gift reward box chest award present prize ", 0xf08a6a, 0xa83a2a,
     [] {
       Shape box =
           Box(-16, -17, 32, 20, 2) | Box(-18, 4, 36, 8, 2) | Dot(-6, 15, 5).Edge(3) | Dot(6, 15, 5).Edge(3);
       return box - Box(-2.3f, -18, 4.6f, 20);
     }},
    {"shop", " shop store market bag buy item sell trade goods ", 0xe0a468, 0x8a5226,
     [] {
       Shape sack = Dot(0, -5, 14.5f) | Area({{-6, 7}, {6, 7}, {9, 17}, {-9, 17}});
       return sack - Path({{-7, 8.2f}, {7, 8.2f}}, 2.2f);
     }},
    {"cup", " cup trophy achievement medal honor win ", kGold, kAmber, Cup},
    {"bell", " bell alarm warning notify remind ", kGold, kAmber,
     [] {
       return Dot(0, 5, 11) | Area({{-11, 5}, {11, 5}, {16, -10}, {-16, -10}}) | Dot(0, -13, 4.5f) |
              Dot(0, 16, 3);
     }},
    {"sound", " sound music voice audio ", kPale, kSand,
     [] {
       return Area({{-17, 6}, {-9, 6}, {1, 15}, {1, -15}, {-9, -6}, {-17, -6}}) |
              (((Dot(0, 0, 9).Edge(3.6f)) | (Dot(0, 0, 16).Edge(3.6f))) &
               Area({{3, 0}, {24, 17}, {24, -17}}));
     }},
    {"eye", " eye view look watch ", kPale, kSand,
     [] { return ((Dot(0, -11, 21) & Dot(0, 11, 21)) - Dot(0, 0, 7)) | Dot(0, 0, 4); }},
    {"skull", " skull death dead die lost bandit ", kPale, kSand,
     [] {
       return (Dot(0, 4, 14) | Box(-8, -17, 16, 14, 3)) - Dot(-5.5f, 2, 3.8f) - Dot(5.5f, 2, 3.8f) -
              Box(-1, -18, 2, 6);
     }},
    {"horse", " horse cavalry rider ride ", kPale, kSand,
     [] {
       return (Dot(0, 2, 13).Edge(7) - Box(-7.5f, -22, 15, 22)) | Box(-16.5f, -16, 7, 14, 1) |
              Box(9.5f, -16, 7, 14, 1);
     }},
};

void Paint(const Icon& icon, Sketch& sketch, Vector2 center, float scale) {
  Shape shape = icon.build().Scaled(scale).Moved(center);
  Rect area{0, center.y - 20 * scale, sketch.Width(), 40 * scale};
  sketch.Shadow(shape.Moved({0, -1.5f * scale}), 5 * scale, {0, 0, 0, 0.45f});
  sketch.Fill(shape.Grown(1.7f * scale), Theme::kDeepWood);
  sketch.Fill(shape, Color::Rgb(icon.top), Color::Rgb(icon.bottom), area);
}

}  // namespace

bool ThemeIcons::Draw(std::string_view name, Sketch& sketch, Vector2 center, float scale) {
  for (const Icon& icon : kIcons) {
    if (icon.name != name) continue;
    Paint(icon, sketch, center, scale);
    return true;
  }
  return false;
}

bool ThemeIcons::DrawFor(std::string_view sprite, Sketch& sketch, Vector2 center, float scale) {
  // The last word that says something decides: "btn_alliance_gift" is a gift.
  for (size_t end = sprite.size(); end > 0;) {
    while (end > 0 && !std::isalpha(static_cast<unsigned char>(sprite[end - 1]))) --end;
    size_t start = end;
    while (start > 0 && std::isalpha(static_cast<unsigned char>(sprite[start - 1]))) --start;
    std::string word = " ";
    for (char letter : sprite.substr(start, end - start)) {
      word += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    }
    word += ' ';
    for (const Icon& icon : kIcons) {
      if (word.size() <= 2 || icon.words.find(word) == std::string_view::npos) continue;
      Paint(icon, sketch, center, scale);
      return true;
    }
    end = start;
  }
  return false;
}

std::vector<std::string_view> ThemeIcons::Names() {
  std::vector<std::string_view> names;
  for (const Icon& icon : kIcons) names.push_back(icon.name);
  return names;
}
