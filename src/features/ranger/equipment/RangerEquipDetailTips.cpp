/*
 * Fills the view of one equipment row: Init sets picture, star, name and quality, and leaves the
 * picture to ShowIcon and the list to ShowBuffs. Both also work alone: ShowIcon needs only an
 * icon, and ShowBuffs exchanges the list for another level's while the rest stays. The star signs
 * that Init names by quality are registered here at start-up.
 */
#include "features/ranger/equipment/RangerEquipDetailTips.h"

#include <algorithm>

#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "engine/theme/ThemeIcons.h"
#include "player/UserBuff.h"

REGISTER_COMPONENT(RangerEquipLevelAddItem)
REGISTER_COMPONENT(RangerEquipDetailTips)

namespace {

// "quality_3": a star in the colour of the quality.
constexpr SignColor kQualities[] = {{0xE6E6E6, 0x9C9C9C}, {0xA6E67C, 0x4F9A35}, {0x8CBEF5, 0x2F68B4},
                                    {0xE895F0, 0x9A2FA8}, {0xF7BD62, 0xB8660C}, {0xF28C84, 0x9E2B2B}};
// A negative number becomes 0 before the conversion to size_t, which would otherwise make it huge
// and give it the last colour. So quality_3 takes the fourth pair, and a number above 5 the sixth.
const ThemeIcons::Sign kSigns[] = {{"", " quality ", [](SignBrush& b) {
                                      const auto color =
                                          std::clamp<size_t>(b.number < 0 ? 0 : b.number, 0, 5);
                                      b.Piece(Shape::Star({0, -1}, 5, 19, 8.5f), kQualities[color]);
                                    }}};
const bool kIsAdded = ThemeIcons::Add(kSigns);

}  // namespace

void RangerEquipLevelAddItem::Init(int buff, int64_t value) {
  const auto content = UserBuff::GetBuffContent(buff, value, true, true);
  nameLabel->SetText(content.name);
  cntLabel->SetText(content.value);
}

void RangerEquipDetailTips::ShowIcon(ItemCommon& icon, const ConfRangerEquipment::Item& row, bool isOwned) {
  icon.InitOther(std::string(row.Icon), row.Id, row.Quality);
  // Level 0 gets no number; level 4 gets "+4".
  if (row.Level > 0) icon.SetNumber(Concat("+", row.Level));
  // Set in both cases, as is the alpha below, so an icon that is used again loses its grey once
  // the piece is owned.
  for (Image* picture : icon.object->AllInChildren<Image>(true)) picture->SetGrey(!isOwned);
  icon.Get<Widget>()->SetAlpha(isOwned ? 1 : 0.6f);
}

void RangerEquipDetailTips::Init(const ConfRangerEquipment::Item& row, bool isOwned) {
  ShowIcon(*icon, row, isOwned);
  star->SetSprite(Concat("quality_", row.Quality));
  nameLabel->SetText(Language::GetLang(row.Name));
  desLabel->SetText(Text::Format(Language::GetLang("ranger_equip_level_tips"), row.Quality));
  for (Label* label : {nameLabel, desLabel}) label->SetColor(RewardIds::GetItemColorByQuality(row.Quality));
  ShowBuffs(row);
}

void RangerEquipDetailTips::ShowBuffs(const ConfRangerEquipment::Item& row) {
  // The old rows must go first, because this may run again for another level; the grid is laid out
  // once the new ones are in.
  buffs->Clear();
  for (auto [buff, value] : row.EffectBuff) buffs->AddItem<RangerEquipLevelAddItem>(false)->Init(buff, value);
  buffs->Reposition();
}
