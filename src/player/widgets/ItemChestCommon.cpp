/*
 * InitItem draws the icon with its count and keeps a tip, which a tap opens later through
 * ShowTips.
 */
#include "player/widgets/ItemChestCommon.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ItemChestCommon)

void ItemChestCommon::OnEnable() {
  object->GetOrAdd<DragScrollView>();  // icons stand in lists
  Get<Collider>()->onClick.Add(this, &ItemChestCommon::OnTapped);
}

void ItemChestCommon::InitItem(int chestId, const std::string& name, const std::string& desc,
                               const std::string& icon, int num) {
  if (nameLabel) nameLabel->SetText(Language::GetLang(name));
  if (nameObj) nameObj->SetActive(false);
  IconItem->SetSprite(icon);
  LabNum->SetText(Text::Grouped(num));
  // The tip gets the name as the key it came as, not the text written on the label.
  chest = {.reward = chestId, .name = name, .description = desc, .icon = icon, .count = num};
}

void ItemChestCommon::ShowTips() {
  // An id of 0 or below opens nothing.
  if (chest.reward > 0) UIManager::Open(chest);
}
