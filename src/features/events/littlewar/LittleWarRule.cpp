/*
 * Fills the rules panel: the event's text, a scrolling list of the chest tiers and the alliance's
 * awards, with a tab for each page. The scroll view gets a pointer to the tiers, which is why they
 * are a member and not a local of OnShow.
 */
#include "features/events/littlewar/LittleWarRule.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "features/alliance/members/AllianceAwardAllocationPanel.h"
#include "features/events/ActivityManager.h"
#include "player/widgets/ShowGoods.h"

REGISTER_COMPONENT(LittleWarRuleItem)
REGISTER_COMPONENT(LittleWarRule)

void LittleWarRuleItem::Show(const LittleWarManager::Tier& tier) {
  number->SetText(NumberUtils::GetNumberFormatComma(tier.score));
  ground->SetActive(m_index % 2 == 0);
  ShowGoods(*grid, tier.rewardId);
}

void LittleWarRule::OnShow(const Args&) {
  description->SetText(ActivityManager::GetEventDescByEventId(ActivityManager::KING_BATTLE));
  tiers = LittleWarManager::Tiers();
  tierGrid->CreateScrollView<LittleWarRuleItem>(&tiers);
  tabs->InitTab({{Language::GetLang("little_war_ui_lab3")},
                 {Language::GetLang("little_war_chests")},
                 {Language::GetLang("little_war_alliance_chests")}},
                0, [this](int tab) { UpdateLabel(tab); });
  // Brings the pages in line with the first tab without waiting for a click.
  UpdateLabel(0);
}

void LittleWarRule::UpdateLabel(int tab) {
  for (int i = 0; i < std::ssize(pages); ++i) pages[i]->SetActive(i == tab);
  // The alliance's awards are filled in when their page is the one shown. That page has to stay
  // last in pages, and pages must not be empty.
  if (pages.back()->IsActive()) AllianceAwardPanel::ShowTiers(grids, awardNums);
}
