/*
 * Answers questions about statues and their slots from the config tables, and adds the signs for
 * the four kinds. PlaceOf reads a slot's Pos, and both TypeOf and the order of Slots rest on it.
 * The pointers that Slots returns lead into the loaded table, so callers don't own them.
 */
#include "features/statues/StatueManager.h"

#include "data/ConfigLoader.h"
#include "engine/theme/ThemeIcons.h"
#include "engine/theme/signs/SignShapes.h"

REGISTER_COMPONENT(StatueManager)

namespace {

// Where a slot is listed, and the kind of statue that it takes.
std::pair<int, int> PlaceOf(const StatueManager::Slot& slot) {
  const std::vector<int> place = NumberList(slot.Pos);
  // A Pos of 2 and 3 is place 2, kind 3. Anything but two numbers gives kind 0, which only a call
  // for all slots lists.
  return place.size() == 2 ? std::pair(place[0], place[1]) : std::pair(0, 0);
}

// A pedestal, with what its statues are for.
void Pedestal(SignBrush& b, const char* purpose) {
  b.Piece(sign::Box(-12, -19, 24, 5, 1), {0xe8e2d4, 0x9a9284});
  b.Piece(sign::Box(-9, -15, 18, 6, 1), {0xf4efe2, 0xaaa294});
  b.Sign(purpose, {0, 5}, 0.72f);
}

const ThemeIcons::Sign kSigns[] = {
    {"sprite_4", "", [](SignBrush& b) { Pedestal(b, "sword"); }},
    {"sprite_3", "", [](SignBrush& b) { Pedestal(b, "shield"); }},
    {"sprite_5", "", [](SignBrush& b) { Pedestal(b, "compass"); }},
    {"sprite_6", "", [](SignBrush& b) { Pedestal(b, "hammer"); }},
};
const bool kIsAdded = ThemeIcons::Add(kSigns);

}  // namespace

std::vector<int> StatueManager::GetStatueByStatueGroup(int groupId) {
  auto* group = ConfigLoader::Row<ConfWallDecorGroup>(groupId);
  return group ? NumberList(group->Show) : std::vector<int>();
}

std::string StatueManager::GetStatueIconByType(int type) {
  constexpr const char* kIcons[] = {"sprite_4", "sprite_3", "sprite_5", "sprite_6"};
  return type >= 1 && type <= static_cast<int>(std::size(kIcons)) ? kIcons[type - 1] : "";
}

int StatueManager::TypeOf(const Slot& slot) {
  return PlaceOf(slot).second;
}

std::vector<const StatueManager::Slot*> StatueManager::Slots(int type) {
  std::vector<const Slot*> slots;
  for (const Slot& slot : ConfigLoader::Get<ConfWallDecorBuildingType>().dict) {
    if (type == 0 || TypeOf(slot) == type) slots.push_back(&slot);
  }
  // Pairs compare by place, then by kind: (1, 2), (1, 3), (2, 1). Equal ones keep the table's
  // order.
  std::ranges::stable_sort(slots, {}, [](const Slot* slot) { return PlaceOf(*slot); });
  return slots;
}
