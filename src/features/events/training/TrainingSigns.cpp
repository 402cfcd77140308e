// The faces of those who hold the stages: one for each number, "icon_001" and so on.
#include "engine/theme/ThemeIcons.h"
#include "engine/values/Concat.h"

namespace {

constexpr ThemeIcons::Sign Foe(std::string_view name) {
  return {name, "", [](SignBrush& b) { b.Sign(Concat("outlaw_", b.number), {}, 1); }};
}
const ThemeIcons::Sign kFoes[] = {Foe("icon_001"), Foe("icon_002"), Foe("icon_003"), Foe("icon_004"),
                                  Foe("icon_005"), Foe("icon_006"), Foe("icon_007"), Foe("icon_008"),
                                  Foe("icon_009"), Foe("icon_0010")};
const bool kAreAdded = ThemeIcons::Add(kFoes);

}  // namespace
