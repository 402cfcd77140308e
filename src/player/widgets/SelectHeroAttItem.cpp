/*
 * Words one effect and leaves the drawing to Show of the base class. The rows that compare two
 * levels use the same pair of colours.
 */
#include "player/widgets/SelectHeroAttItem.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/UserBuff.h"

REGISTER_COMPONENT(SelectHeroAttItem)

namespace {

constexpr const char *kNow = "D0D0D0", *kMore = "6FCA4B";

}  // namespace

void SelectHeroAttItem::Init(int key, int64_t value, int group, bool displayGray) {
  auto [icon, name, text] = UserBuff::GetBuffContent(key, value, true, true);
  // Group 2 puts "(2) " before the name.
  Show(icon, group == 0 ? name : Concat("(", group, ") ", name), text);
  SetGray(displayGray);
}

void SelectHeroAttItem::InitNext(int key, int64_t value, int64_t nextValue) {
  Init(key, value, nextValue, kNow, kMore);
}

void SelectHeroAttItem::InitPower(int64_t value, int64_t nextValue) {
  auto number = NumberUtils::GetNumberFormatComma;
  // The second number is the gain, not the next total: 100 and 150 give "100" and "+50", each
  // within its own colour tags.
  Show("icon_power", Language::GetLang("buildingUpgrade_5"),
       Concat("[", kNow, "]", number(value), "[-] [", kMore, "]+", number(nextValue - value), "[-]"));
}
