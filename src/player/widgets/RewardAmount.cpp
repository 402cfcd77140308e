/*
 * Writes rewards as an icon with a short amount. Fill empties the table, adds an entry for each
 * reward of the id and words its amount by Worth, which puts an item's tag in front of the count
 * if it has one.
 */
#include "player/widgets/RewardAmount.h"

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/ItemTables.h"
#include "engine/text/Text.h"
#include "engine/text/Writing.h"
#include "player/Rewards.h"

REGISTER_COMPONENT(RewardAmount)

namespace {

// Sacks and the like tell what is in them: "1K x3" rather than 3.
std::string Worth(int id, int64_t count, bool isShort) {
  std::string number = isShort ? NumberUtils::GetNumberFormatKMBT(count) : Concat(count);
  const bool isItem = RewardIds::GetRewardTypeByID(id) == RewardIds::RewardType::ITEM;
  const auto* item = isItem ? ConfigLoader::Row<ConfItem>(id) : nullptr;
  if (!item || item->Tag.empty()) return number;
  const std::string tag = RewardAmount::Written(item->Tag);
  // With the tag "1K", a count of 1 gives "1K" and a count of 3 gives "1K x3".
  return count == 1 ? tag : Concat(tag, " x", number);
}

}  // namespace

std::string RewardAmount::Written(std::string_view tag) {
  std::string text(tag);
  // Comes before the unit is split off, so a tag such as "2.5h" gets both the decimal sign and the
  // unit of the language.
  if (size_t dot = text.find('.'); dot != text.npos) text.replace(dot, 1, Writing::Now().decimal);
  constexpr std::string_view kUnits = "mhd";
  // Only a small m, h or d at the end is translated: "2d" puts "2" into the text of item_tag_d,
  // while "1K" is returned as it is.
  if (text.empty() || kUnits.find(text.back()) == kUnits.npos) return text;
  return Text::Format(Language::GetLang(Concat("item_tag_", text.back())), text.substr(0, text.size() - 1));
}

void RewardAmount::Init(int id, const std::string& text) {
  RewardIds::SetIconByID(id, *icon);
  amount->SetText(text);
}

void RewardAmount::InitSprite(const std::string& sprite, const std::string& text) {
  icon->SetSprite(sprite);
  amount->SetText(text);
}

void RewardAmount::Fill(UITable_SLG& table, int rewardId, bool isShort) {
  table.Clear();
  for (auto [id, count] : Rewards::GetRewardMsgToDictionary(rewardId)) {
    auto* entry = table.AddItem<RewardAmount>();
    if (!entry) return;
    entry->Init(id, Worth(id, count, isShort));
  }
  table.Reposition();
}
