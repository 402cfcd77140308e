/*
 * Draws an alliance's flag from four ids: badge, pattern, cloth colour and stripe colour. The
 * shapes are added to ThemeIcons as signs, and the component picks them by sprite names that end
 * in the id. SetData reads the ids from one string and hands them to the four setters, which store
 * them; GetData writes them back in the same order.
 */
#include "features/alliance/AllianceFlag.h"

#include <array>

#include "engine/text/Text.h"
#include "engine/theme/signs/SignShapes.h"
#include "engine/values/Log.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(AllianceFlag)

namespace {

using namespace sign;

// Both tables hold the same ten colours, in orders that differ at every index, so equal ids still
// set the stripe off from the cloth. An id is an index here: reordering recolours existing flags.
constexpr uint32_t kMainColors[] = {0xD24343, 0xEFB04C, 0x63CD6A, 0x5186D6, 0xAD37FF,
                                    0xFF3838, 0xFFE641, 0x00FF7E, 0x57DFFC, 0xDF68E6},
                   kStripeColors[] = {0x00FF7E, 0xDF68E6, 0x5186D6, 0x57DFFC, 0xFF3838,
                                      0xAD37FF, 0xD24343, 0xFFE641, 0x63CD6A, 0xEFB04C};

// An id that the tables don't have takes the colour of another one.
Color ColorOf(const uint32_t (&colors)[10], int id) {
  // The second step is for negative ids, whose remainder is negative in C++: -3 gives 7, and 12
  // gives 2.
  return Color::Rgb(colors[(id % 10 + 10) % 10]);
}

Shape Cloth() {
  return Shape::Polygon({{-17, 19}, {17, 19}, {17, -14}, {0, -20}, {-17, -14}});
}

void Stripe(SignBrush& b) {
  const Shape cross = Box(-4, -20, 8, 40) | Box(-18, -2, 36, 8), slant = Path({{-20, -18}, {20, 22}}, 9);
  const std::array<Shape, 10> patterns = {Box(-5, -20, 10, 40),
                                          Box(-18, -5, 36, 10),
                                          slant,
                                          cross,
                                          Box(-18, 8, 36, 12),
                                          Box(-18, -20, 18, 40),
                                          Box(-17, -20, 6, 40) | Box(11, -20, 6, 40),
                                          slant | Path({{20, -18}, {-20, 22}}, 9),
                                          Dot(0, 1, 12),
                                          Box(-18, 8, 36, 5) | Box(-18, -4, 36, 5) | Box(-18, -16, 36, 5)};
  // Cut to the cloth shrunk by 2, so that bars drawn longer than the flag end inside its edge. The
  // white shape gets its colour in SetStripeColor.
  b.Paint(patterns[static_cast<size_t>((b.number % 10 + 10) % 10)] & Cloth().Grown(-2), 0xffffff);
}

std::string_view EmblemOf(const SignBrush& b) {
  constexpr std::string_view kEmblems[] = {"badge_star", "horse", "sword", "shield", "crown",
                                           "skull",      "sun",   "wheel", "cactus", "horseshoe"};
  return kEmblems[(b.number % 10 + 10) % 10];
}

const ThemeIcons::Sign kFlagSigns[] = {
    {"flagcloth", " flagcloth ",
     [](SignBrush& b) {
       b.Piece(Cloth(), {0xffffff, 0xd8d8d8});
     }},
    {"stripe", " stripe ", Stripe},
    {"emblem", " emblem ", [](SignBrush& b) { b.Sign(EmblemOf(b), {}, 1); }},
    {"flagbadge", " flagbadge ",
     [](SignBrush& b) {
       b.Sign(EmblemOf(b), {0, 1}, 0.55f);
     }},
};
// The constant exists for its initialiser, which adds the signs without anyone having to call for
// it.
const bool kIsAdded = ThemeIcons::Add(kFlagSigns);

}  // namespace

Color AllianceFlag::MainColor(int id) {
  return ColorOf(kMainColors, id);
}
Color AllianceFlag::StripeColor(int id) {
  return ColorOf(kStripeColors, id);
}

std::string AllianceFlag::Picture(std::string_view name) const {
  // For a large flag, badge 7 becomes "large_flagbadge_7".
  return Concat(isLarge ? "large_" : "", name);
}

void AllianceFlag::SetBadge(int id, bool showEffect) {
  BadgeId = id;
  badge->SetSprite(Concat(Picture("flagbadge_"), id));
  constexpr float kSpread = 20, kLargeSpread = 80;
  effectNode->SetLocalScale(Vector3{1, 1, 1} * (isLarge ? kLargeSpread : kSpread));
  // Called without an effect too, with an empty name, rather than skipped.
  EffectManage::ShowAlone(effectNode, showEffect ? "effect_sparkle" : "");
}
void AllianceFlag::SetPattern(int id) {
  PatternId = id;
  stripe->SetSprite(Concat(Picture("stripe_"), id));
}
void AllianceFlag::SetMainColor(int id) {
  MainColorId = id;
  background->SetSprite(Picture("flagcloth"));
  background->SetColor(MainColor(id));
}
void AllianceFlag::SetStripeColor(int id) {
  StripeColorId = id;
  stripe->SetColor(StripeColor(id));
}

std::string AllianceFlag::GetData() const {
  // The order must match the indices in SetData: "3|1|4|2" is badge 3, pattern 1, cloth colour 4
  // and stripe colour 2.
  return Concat(BadgeId, '|', PatternId, '|', MainColorId, '|', StripeColorId);
}

void AllianceFlag::SetData(const std::string& flagData, bool showEffect) {
  const std::vector<std::string_view> parts = Text::Split(flagData, '|');
  std::array<int, 4> ids{};
  bool isValid = parts.size() >= ids.size();
  // All four are parsed before any is applied, so a bad string such as "3|1|x|2" is logged and
  // leaves the flag as it was. Parts after the fourth are ignored.
  for (size_t i = 0; isValid && i < ids.size(); ++i) {
    const auto id = Text::Parse<int>(parts[i]);
    isValid = id.has_value();
    ids[i] = id.value_or(0);
  }
  if (!isValid) return Log::Error("Invalid flagData: ", flagData);
  SetBadge(ids[0], showEffect);
  SetPattern(ids[1]);
  SetMainColor(ids[2]);
  SetStripeColor(ids[3]);
}
