/*
 * Turns an id into a name, description, icon or quality. GetRewardTypeByID takes the kind from the
 * leading digits, and KindOf finds the entry of kKinds whose functions read the right table; texts
 * then pass through Language. Items and resources have functions of their own, which the list
 * refers to. Frames and colours depend on the quality alone and come from kQualities.
 */
#include "data/RewardIds.h"

#include <array>

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/BeautyTables.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/EquipmentTables.h"
#include "data/tables/EventTables.h"
#include "data/tables/HeroTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "engine/widgets/Image.h"

namespace {

using RewardType = RewardIds::RewardType;

// The smallest id of seven digits; GetCommonItemName gives no name below it.
constexpr int kFirstId = 1000000;
constexpr int kNoQuality = 1;

template<class Table>
const typename Table::Item* Row(int id) {
  return ConfigLoader::Get<Table>().dict.TryGetValue(id);
}

// The text whose key stands in this column.
template<class Table, auto column>
std::string TextOf(int id) {
  auto* row = Row<Table>(id);
  return row ? Language::GetLang(row->*column) : std::string();
}

template<class Table>
int QualityOf(int id) {
  auto* row = Row<Table>(id);
  return row ? row->Quality : kNoQuality;
}

// A skin has no quality of its own: its SkinType leads to the group row, which has one. If either
// row is missing, the result is 1.
int QualityOfSkin(int id) {
  auto* skin = Row<ConfPlayerSkin>(id);
  return skin ? QualityOf<ConfPlayerSkinGroup>(skin->SkinType) : kNoQuality;
}

std::string DescribeResource(int id) {
  if (auto* row = Row<ConfProperty>(id)) return Language::GetLang(row->Desc);
  Log::Error("Property表找不到", id);
  return {};
}

// How one kind of id is read. A null quality means that the kind has none, and
// GetQualityByCommonID then answers 1.
struct Kind {
  RewardType type;
  std::string (*name)(int id);
  std::string (*description)(int id);
  int (*quality)(int id) = nullptr;
};

// The columns are template arguments, so each pair of table and column gives a plain function that
// fits the pointers in Kind.
template<class Table, auto name, auto description>
constexpr Kind TextsOf(RewardType type, int (*quality)(int id) = nullptr) {
  return {type, TextOf<Table, name>, TextOf<Table, description>, quality};
}

// Stops before the argument list, so the parentheses after each use hold the kind and, where there
// is one, the quality function.
#define TEXTS(Table, name, description) TextsOf<Table, &Table::Item::name, &Table::Item::description>

// A kind that isn't listed here has no common name or description, and quality 1. Where Name
// stands twice, the name also serves as the description.
const Kind kKinds[] = {
    {RewardType::RESOURCE, RewardIds::GetResourceNameByType, DescribeResource, QualityOf<ConfProperty>},
    TEXTS(ConfBuilding, Name, Desc)(RewardType::BUILDING),
    TEXTS(ConfArmy, Name, Desc)(RewardType::ARMY),
    TEXTS(ConfHero, Name, Desc)(RewardType::HERO),
    {RewardType::ITEM, RewardIds::GetItemNameById, RewardIds::GetItemDesByID, QualityOf<ConfItem>},
    TEXTS(ConfEffectBuff, Name, Desc)(RewardType::BUFF),
    TEXTS(ConfResearch, Name, Desc)(RewardType::SCIENCE),
    TEXTS(ConfEquipment, Name, Name)(RewardType::EQUIPMENT, QualityOf<ConfEquipment>),
    TEXTS(ConfHeroShard, Name, Desc)(RewardType::HEROSHARD, QualityOf<ConfHeroShard>),
    TEXTS(ConfGem, Name, Name)(RewardType::GEM, QualityOf<ConfGem>),
    TEXTS(ConfBeautyEquipment, Name, Desc)(RewardType::GIRL_EQUIP),
    TEXTS(ConfBeautySkin, Name, Des)(RewardType::GIRL_SKIN),
    TEXTS(ConfEventItem, Name, Desc)(RewardType::ACTIVITY),
    TEXTS(ConfArtifact, Name, Desc)(RewardType::ARTIFACT),
    TEXTS(ConfPlayerSkin, Name, Desc)(RewardType::GENERAL_SKIN, QualityOfSkin),
    TEXTS(ConfRangerEquipment, Name, Name)(RewardType::RANGER_EQUIPMENT, QualityOf<ConfRangerEquipment>),
    TEXTS(ConfWallDecor, Name, Name)(RewardType::STATUE),
};

#undef TEXTS

// Null for a kind without an entry, which includes the NONE of ids below 1000.
const Kind* KindOf(int id) {
  RewardType type = RewardIds::GetRewardTypeByID(id);
  auto found = std::ranges::find(kKinds, type, &Kind::type);
  return found == std::end(kKinds) ? nullptr : found;
}

// An item's text with the one or two numbers that its row holds for it.
std::string WithNumbers(std::string text, std::string_view numbers) {
  std::vector<std::string> parts;
  // Parts that are numbers are formatted by NumberUtils, and others go in as they stand. "1000,20"
  // fills two places of the text, "1000" one; three parts or an empty cell leave the text
  // unchanged.
  for (std::string_view part : Text::Split(numbers, ',')) {
    auto number = Text::Parse<int64_t>(part);
    parts.push_back(number ? NumberUtils::GetNumberFormatComma(*number) : std::string(part));
  }
  if (numbers.empty() || parts.size() > 2) return text;
  return parts.size() == 2 ? Text::Format(text, parts[0], parts[1]) : Text::Format(text, parts[0]);
}

struct Quality {
  const char* frame;
  const char* color;
};
// The index is the quality, so the order matters.
constexpr std::array<Quality, 6> kQualities{{{"props_gray", "d0d0d0"},
                                             {"props_green", "6fca4b"},
                                             {"props_blue", "438ae3"},
                                             {"props_purple", "ce47da"},
                                             {"props_orange", "e08918"},
                                             {"props_red", "ca4b4b"}}};

// Null outside 0 to 5; the callers each choose their own substitute.
const Quality* FindQuality(int quality) {
  return quality >= 0 && quality < std::ssize(kQualities) ? &kQualities[quality] : nullptr;
}

}  // namespace

// Cuts digits off the end until three are left: 1040012 becomes 104001, 10400, 1040 and then 104,
// ITEM. Shorter ids are cut the same way, so 1040 is ITEM too. The result may be a number that
// RewardType doesn't name, which KindOf answers with null.
RewardType RewardIds::GetRewardTypeByID(int id) {
  if (id < 1000) return RewardType::NONE;
  while (id > 999) id /= 10;
  return static_cast<RewardType>(id);
}

std::string RewardIds::GetCommonItemName(int id) {
  // Small numbers are turned away before the kind is looked up, since 1040 would otherwise count
  // as an item.
  const Kind* kind = id < kFirstId ? nullptr : KindOf(id);
  return kind ? kind->name(id) : std::string();
}

std::string RewardIds::GetCommonItemDes(int id) {
  const Kind* kind = KindOf(id);
  return kind ? kind->description(id) : std::string();
}

// An unknown item gives the empty text silently, whereas GetItemDesByID also logs it.
std::string RewardIds::GetItemNameById(int id) {
  auto* item = Row<ConfItem>(id);
  return item ? WithNumbers(Language::GetLang(item->Name), item->Param) : std::string();
}

std::string RewardIds::GetItemDesByID(int id) {
  if (auto* item = Row<ConfItem>(id)) return WithNumbers(Language::GetLang(item->Description), item->Param);
  Log::Error("这不是道具！", id);
  return {};
}

std::string RewardIds::GetResourceNameByType(int type) {
  RewardType kind = GetRewardTypeByID(type);
  // Items are passed on, so a price can be named whether it is paid in a resource or an item.
  // Other kinds give the empty text without a log.
  if (kind == RewardType::ITEM) return GetItemNameById(type);
  if (kind != RewardType::RESOURCE) return {};
  if (auto* row = Row<ConfProperty>(type)) return Language::GetLang(row->Name);
  Log::Error("Property表找不到", type);
  return {};
}

std::string RewardIds::GetResourceIconByType(int type) {
  if (auto* row = Row<ConfProperty>(type)) return std::string(row->Icon);
  Log::Warning("类型错误", type);
  return {};
}

// An item without a row leaves the icon as it is; a resource without one is logged and hands
// SetSprite the empty name.
void RewardIds::SetIconByID(int id, Image& icon) {
  RewardType kind = GetRewardTypeByID(id);
  if (kind == RewardType::RESOURCE) icon.SetSprite(GetResourceIconByType(id));
  auto* item = kind == RewardType::ITEM ? Row<ConfItem>(id) : nullptr;
  if (item) icon.SetSprite(std::string(item->Icon));
}

int RewardIds::GetQualityByCommonID(int id) {
  const Kind* kind = KindOf(id);
  return kind && kind->quality ? kind->quality(id) : kNoQuality;
}

std::string RewardIds::GetItemBgNameByQuality(int quality) {
  const Quality* known = FindQuality(quality);
  // An unknown quality still gives a name, such as "bg_7" for 7.
  return known ? known->frame : Concat("bg_", quality);
}

// The colour of the same entry that gives the frame; transparent for an unknown quality.
Color RewardIds::GetItemColorByQuality(int quality) {
  constexpr Color kTransparent{0, 0, 0, 0};
  const Quality* known = FindQuality(quality);
  return known ? Color::Parse(known->color, kTransparent) : kTransparent;
}

std::string RewardIds::GetItemHexColorByQuality(int quality) {
  const Quality* known = FindQuality(quality);
  // Quality 1 gives "[6fca4b]"; an unknown one opens no colour run.
  return known ? Concat("[", known->color, "]") : std::string();
}

// The key for 3 is "quality_3". GetLang gives back the key itself if it has no text, so the result
// isn't empty.
std::string RewardIds::GetItemStrByQuality(int quality) {
  return Language::GetLang(Concat("quality_", quality));
}
