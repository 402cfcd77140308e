// People, horses and beasts, as carved pieces of a board game.
#include "engine/models/Models.h"

using namespace paint;

namespace {

struct Look {
  Color coat, legs, hat;
  bool isArmed = false;
  Color mask = Skin;
};

// About one unit tall.
void Person(Solids& s, const Look& look) {
  s.Block({-0.08f, 0, 0}, {0.12f, 0.3f, 0.15f}, look.legs)
      .Block({0.08f, 0, 0}, {0.12f, 0.3f, 0.15f}, look.legs);
  s.Block({0, 0.28f, 0}, {0.36f, 0.36f, 0.22f}, look.coat, 0.84f);
  s.Patch(Solids::Front, 0, 0.02f, 0.32f, 0.06f, DarkWood).Patch(Solids::Front, 0, 0.1f, 0.1f, 0.24f, Cream);
  s.Block({-0.23f, 0.32f, 0}, {0.1f, 0.3f, 0.13f}, look.coat)
      .Block({0.23f, 0.32f, 0}, {0.1f, 0.3f, 0.13f}, look.coat);
  s.Block({0, 0.64f, 0}, {0.27f, 0.25f, 0.25f}, Skin)
      .Patch(Solids::Front | Solids::Left | Solids::Right, 0, 0, 0.24f, 0.1f, look.mask);
  s.Patch(Solids::Front, -0.06f, 0.11f, 0.04f, 0.06f, Coal)
      .Patch(Solids::Front, 0.06f, 0.11f, 0.04f, 0.06f, Coal);
  s.Round({0, 0.88f, 0.02f}, 0.21f, 0.03f, look.hat, 1, 8)
      .Round({0, 0.91f, 0.02f}, 0.135f, 0.13f, look.hat, 0.8f, 7);
  if (look.isArmed) s.Block({0.25f, 0.36f, -0.2f}, {0.05f, 0.07f, 0.5f}, DarkWood);
}

void Settler(Solids& s, int, std::string_view) {
  Person(s, {Color::Rgb(0x4E7FB0), DarkWood, Straw});
}
void Merchant(Solids& s, int, std::string_view) {
  Person(s, {Color::Rgb(0x7A5A9A), DarkWood, Gold});
  s.Push({0.48f, 0, -0.05f}).Crates({}, 0.8f).Back();
}
void Soldier(Solids& s, int grade, std::string_view) {
  Person(s, {grade >= 3 ? Red : Color::Rgb(0x3F6FA5), Cream, Coal, true});
}
void Bandit(Solids& s, int, std::string_view) {
  constexpr Color kCoats[] = {Color::Rgb(0x7A4E3A), Color::Rgb(0x5F6B48), Color::Rgb(0x50606F),
                              Color::Rgb(0x8A6A3C)};
  Color coat = kCoats[static_cast<int>(s.Chance() * 4) & 3];
  Person(s, {coat, Coal, s.Chance() < 0.5f ? Coal : DarkWood, true, Red});
}
void Sheriff(Solids& s, int, std::string_view) {
  Person(s, {Color::Rgb(0xB57A3F), Color::Rgb(0x4B5C78), Cream, true});
}
void Lady(Solids& s, int, std::string_view) {
  constexpr Color kDresses[] = {Color::Rgb(0xD66A82), Color::Rgb(0x4E9FB0), Color::Rgb(0x9A6FB5),
                                Color::Rgb(0xD9943F)};
  Color dress = kDresses[static_cast<int>(s.Chance() * 4) & 3];
  s.Round({}, 0.3f, 0.42f, dress, 0.4f, 9).Block({0, 0.4f, 0}, {0.25f, 0.27f, 0.18f}, dress * 1.1f, 0.9f);
  s.Block({-0.17f, 0.38f, 0}, {0.07f, 0.27f, 0.09f}, Skin)
      .Block({0.17f, 0.38f, 0}, {0.07f, 0.27f, 0.09f}, Skin);
  s.Ball({0, 0.75f, 0.06f}, {0.16f, 0.17f, 0.14f}, Color::Rgb(0x8A4A2C), 7)
      .Block({0, 0.67f, -0.03f}, {0.18f, 0.2f, 0.18f}, Skin);
  s.Patch(Solids::Front, -0.04f, 0.1f, 0.03f, 0.045f, Coal)
      .Patch(Solids::Front, 0.04f, 0.1f, 0.03f, 0.045f, Coal);
  s.Patch(Solids::Front, 0, 0.04f, 0.05f, 0.02f, Red)
      .Round({0, 0.9f, 0.02f}, 0.2f, 0.03f, White, 1, 9)
      .Round({0, 0.93f, 0.02f}, 0.12f, 0.08f, White, 0.8f, 8);
}
void Rider(Solids& s, int grade, std::string_view) {
  s.Horse({}, grade % 2 ? Color::Rgb(0x9A6238) : Color::Rgb(0xD9C3A0));
  s.Push({0, 0.36f, 0.02f}, 0, 0.85f);
  Person(s, {Color::Rgb(0xC2603C), DarkWood, Cream, true});
  s.Back();
}
void Beast(Solids& s, Color coat, float size) {
  s.Push({}, 0, size);
  for (float x : {-0.12f, 0.12f}) {
    for (float z : {-0.22f, 0.28f}) s.Block({x, 0, z}, {0.12f, 0.3f, 0.13f}, coat * 0.85f);
  }
  s.Block({0, 0.22f, 0.04f}, {0.4f, 0.32f, 0.74f}, coat, 0.85f)
      .Block({0, 0.38f, -0.47f}, {0.36f, 0.33f, 0.34f}, coat, 0.9f);
  s.Patch(Solids::Front, -0.08f, 0.17f, 0.05f, 0.05f, Coal)
      .Patch(Solids::Front, 0.08f, 0.17f, 0.05f, 0.05f, Coal);
  s.Block({0, 0.37f, -0.71f}, {0.15f, 0.13f, 0.14f}, Lerp(coat, Cream, 0.5f))
      .Patch(Solids::Front, 0, 0.07f, 0.08f, 0.05f, Coal);
  for (float x : {-0.11f, 0.11f}) s.Block({x, 0.66f, -0.46f}, {0.08f, 0.1f, 0.06f}, coat * 0.9f);
  s.Back();
}
void Bear(Solids& s, int, std::string_view) {
  Beast(s, Color::Rgb(0x7B5236), 1.3f);
}
void Coyote(Solids& s, int, std::string_view) {
  Beast(s, Color::Rgb(0xC9A063), 0.8f);
}
void Puma(Solids& s, int, std::string_view) {
  Beast(s, Color::Rgb(0xC07F42), 1.1f);
}
void Snake(Solids& s, int, std::string_view) {
  const Color skin = Color::Rgb(0x8D8A45), dark = Color::Rgb(0x5F5A2C);
  s.Round({0, 0, 0.08f}, 0.42f, 0.16f, skin, 0.9f, 10)
      .Round({0, 0.16f, 0.08f}, 0.3f, 0.15f, dark, 0.9f, 10)
      .Round({0, 0.31f, 0.08f}, 0.12f, 0.4f, skin, 0.9f, 8)
      .Block({0, 0.66f, -0.05f}, {0.26f, 0.17f, 0.42f}, dark, 0.85f)
      .Block({0, 0.71f, -0.34f}, {0.04f, 0.02f, 0.2f}, Red);
}
void Wolf(Solids& s, int, std::string_view) {
  Beast(s, Color::Rgb(0x8C929C), 0.9f);
}
void Bison(Solids& s, int, std::string_view) {
  Beast(s, Color::Rgb(0x5E4434), 1.3f);
  s.Ball({0, 0.68f, -0.15f}, {0.3f, 0.26f, 0.34f}, Color::Rgb(0x7A5840), 6);
  for (float x : {-0.26f, 0.26f}) s.Cone({x, 0.78f, -0.6f}, 0.06f, 0.22f, Cream, 5);
}
// Beasts, and for numbers without one a giant of a man.
void Boss(Solids& s, int grade, std::string_view name) {
  constexpr Color kCoats[] = {Color::Rgb(0x7B5236), Color::Rgb(0xE6E2DA), Color::Rgb(0x6E7681)};
  const int number = name.empty() ? 0 : name.back() - '0';
  if (number >= 1 && number <= 3) return Beast(s, kCoats[number - 1], 2);
  s.Push({}, 0, 1.35f);
  Person(s, {Color::Rgb(0x7A2F3A), Coal, Coal, true, Coal});
  s.Back()
      .Block({-0.34f, 0, 0.1f}, {0.08f, 1.2f, 0.08f}, DarkWood)
      .Block({-0.34f, 0.8f, 0.16f}, {0.4f, 0.4f, 0.05f}, grade >= 3 ? Gold : Red);
}
// By the first number in the name: infantry, gunners, riders and riflemen. The second one is their rank, 1 to
// 10: each has a coat of its own, and the upper five have golden arms.
void Troop(Solids& s, int, std::string_view name) {
  constexpr Color kCoats[] = {Color::Rgb(0x8A7A5C), Color::Rgb(0x4E7FB0), Color::Rgb(0x5E9150), Red,
                              Color::Rgb(0x6A4A8C)};
  constexpr Color kHats[] = {Straw, DarkWood, Coal, Cream, Gold};
  size_t last = name.rfind('_');
  int rank = last != name.find('_') ? std::clamp(std::atoi(name.data() + last + 1), 1, 10) : 1;
  bool isHigh = rank > 5;
  const Look look{kCoats[(rank - 1) % 5],
                  isHigh      ? Coal
                  : rank >= 3 ? Cream
                              : DarkWood,
                  kHats[(rank - 1 + isHigh) % 5], true};
  size_t digit = name.find_first_of("1234");
  switch (digit == name.npos ? '1' : name[digit]) {
    case '2':
      Person(s, look);
      s.Push({0.55f, 0, -0.1f}, 10).Round({-0.13f, 0, 0}, 0.02f, 0.01f, DarkWood, 1, 4);
      s.Block({-0.14f, 0, 0}, {0.06f, 0.28f, 0.3f}, DarkWood)
          .Block({0.14f, 0, 0}, {0.06f, 0.28f, 0.3f}, DarkWood);
      s.Block({0, 0.18f, -0.12f}, {0.18f, 0.17f, 0.7f}, isHigh ? Gold : Iron).Back();
      break;
    case '3':
      s.Horse({}, rank % 2 ? Color::Rgb(0x9A6238) : Color::Rgb(0xD9C3A0)).Push({0, 0.36f, 0.02f}, 0, 0.85f);
      Person(s, look);
      s.Back();
      break;
    case '4':
      Person(s, look);
      s.Block({-0.29f, 0.1f, -0.12f}, {0.05f, 1.05f, 0.06f}, Timber)
          .Block({-0.29f, 0.9f, -0.12f}, {0.03f, 0.35f, 0.03f}, Iron);
      break;
    default:
      Person(s, {look.coat, look.legs, look.hat});
      s.Block({0.29f, 0.2f, -0.12f}, {0.05f, 0.75f, 0.05f}, Iron, 0.3f);
      s.Block({-0.3f, 0.24f, -0.1f}, {0.08f, 0.46f, 0.36f}, isHigh ? Gold : Timber, 0.85f);
  }
}
// By the last digit of the number, from 0.
void Monster(Solids& s, int grade, std::string_view name) {
  constexpr Models::Build kKinds[] = {Rider, Coyote, Snake, Wolf, Puma, Bear, Bandit, Bandit, Bandit, Bandit};
  const int number = name.empty() ? 0 : name.back() - '0';
  kKinds[number >= 0 && number < 10 ? number : 3](s, grade, name);
}

constexpr Models::Kind F = Models::Kind::Figure;
constexpr Models::Family kFigures[] = {
    {"settler", F, {1, 1}, Settler},
    {"villager", F, {1, 1}, Settler},
    {"visitor", F, {1, 1}, Settler},
    {"npc", F, {1, 1}, Settler, true, 10},
    {"general", F, {1, 1}, Sheriff},
    {"ranger", F, {1, 1}, Sheriff},
    {"sheriff", F, {1, 1}, Sheriff},
    {"gunman", F, {1, 1}, Sheriff},
    {"soldier", F, {1, 1}, Soldier},
    {"army", F, {1, 1}, Soldier, true},
    {"troop", F, {1, 1}, Troop},
    {"horseman", F, {1, 1}, Rider},
    {"march", F, {1, 1}, Rider, true},
    {"merchant", F, {1, 1}, Merchant},
    {"gang", F, {1, 1}, Bandit},
    {"bandit", F, {1, 1}, Bandit},
    {"duellist", F, {1, 1}, Bandit},
    {"outlaw", F, {1, 1}, Bandit},
    {"girl", F, {1, 1}, Lady},
    {"lady", F, {1, 1}, Lady},
    {"beauty", F, {1, 1}, Lady},
    {"bear", F, {1, 1}, Bear},
    {"wolf", F, {1, 1}, Wolf},
    {"bison", F, {1, 1}, Bison},
    {"boss", F, {2, 2}, Boss, false, 100},
    {"monster", F, {1, 1}, Monster, true, 130},
};
const bool kIsAdded = Models::Add(kFigures);

}  // namespace
