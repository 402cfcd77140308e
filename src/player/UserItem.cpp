/*
 * Answers questions about one bag entry by looking its ItemID up in the item table anew at each
 * call, so nothing here needs refreshing when the amount changes.
 */
#include "player/UserItem.h"

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/bundles/Version.h"
#include "engine/text/Text.h"

const ConfItem::Item* UserItem::ItemData() const {
  return ConfigLoader::Row<ConfItem>(ItemID);
}

std::string UserItem::GetItemName() const {
  return RewardIds::GetItemNameById(ItemID);
}

std::string UserItem::GetItemDes() const {
  return RewardIds::GetItemDesByID(ItemID);
}

// Two numbers in Param go into the text as they stand, and num plays no part. A single one is
// multiplied by num in 64 bits: "500" with num 3 gives 1500, named after the first id in
// EffectBuff.
std::string UserItem::GetItemUseFutureTips(int num) const {
  auto* item = ItemData();
  if (!item || item->Param.empty()) return {};
  const std::string text = Language::GetLang("item_use_get");
  std::vector<std::string_view> numbers = Text::Split(item->Param, ',');
  if (numbers.size() == 2) return Text::Format(text, numbers[0], numbers[1]);
  if (numbers.size() != 1) return {};
  std::vector<std::string_view> effect = Text::Split(item->EffectBuff, ',');
  int target = effect.size() > 1 ? Text::Parse<int>(effect[0]).value_or(0) : 0;
  int64_t each = Text::Parse<int64_t>(numbers[0]).value_or(0);
  return Text::Format(text, NumberUtils::GetNumberFormatComma(each * num),
                      RewardIds::GetCommonItemName(target));
}

bool UserItem::CanUseInBagByVersion() const {
  auto* item = ItemData();
  return item && Version::IsMyVersionGreaterOrEqualTarget(item->Version);
}
