/*
 * Fills the bar with her share of the greatest affection and sets a heart at each amount that
 * brings a dress. Hearts are copied from the template when needed and reused for the next
 * companion.
 */
#include "features/companions/shared/GirlLoveBar.h"

#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "features/companions/UserGirl.h"

REGISTER_COMPONENT(GirlHeart)
REGISTER_COMPONENT(GirlLoveBar)

void GirlLoveBar::Show(int girl) {
  auto* row = ConfigLoader::Row<ConfBeauty>(girl);
  // A maximum below 1 would make the divisions below meaningless.
  if (!row || row->MaxAffection < 1) return;
  const int love = UserGirl::instance().GetGirlLove(girl);
  const auto whole = static_cast<float>(row->MaxAffection);
  const float filled = static_cast<float>(love) / whole;
  Slider->SetValue(filled);
  if (EffectSlider) EffectSlider->SetLocalScale({filled, 1, 1});
  LabSlider->SetText(PartOf(love, row->MaxAffection));

  const std::vector<int> needs = NumberList(row->SkinPhase);
  // The pool only grows; hearts beyond the present need are hidden in the loop below.
  while (hearts.size() < needs.size()) {
    hearts.emplace_back(Heart->object->Copy(HeartNode)->Get<GirlHeart>());
  }
  for (size_t i = 0; i < hearts.size(); ++i) {
    GirlHeart& heart = *hearts[i];
    heart.SetActive(i < needs.size());
    if (i >= needs.size()) continue;
    heart.Label->SetText(NumberUtils::GetNumberFormatComma(needs[i]));
    heart.Shadow->SetActive(love >= needs[i]);
    // Measured from the middle: with length 396 and a maximum of 1000, a need of 250 lies at 99 -
    // 198 = -99.
    heart.object->SetLocalPosition({length / whole * static_cast<float>(needs[i]) - length / 2, 0, 0});
  }
}
