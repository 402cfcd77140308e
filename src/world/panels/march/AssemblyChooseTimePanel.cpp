/*
 * Lets the player choose how long a rally waits, and against players whether it is a super rally,
 * then hands both on to the march screen. Show resets the choice, and each tap on a duration or on
 * the toggle ends in Refresh, which brings the marks, the price and the button in line with
 * curTimeValue. ConfirmFunc checks time and gold again, derives the kind of march from the target
 * and opens MarchGoal.
 */
#include "world/panels/march/AssemblyChooseTimePanel.h"

#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/shop/store/StorePage.h"
#include "features/shop/store/UserPurchase.h"
#include "features/throne/KingBattleManager.h"
#include "player/UserResource.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/panels/march/MarchGoal.h"

REGISTER_COMPONENT(AssemblyChooseTimePanel)

void AssemblyChooseTimePanel::Show(const RallyTarget& chosen) {
  target = chosen;
  // -1 stands for no choice. Refresh then also switches off a toggle left on from an earlier
  // showing.
  curTimeValue = -1;
  costGoldValue = Parameters::Int("RallySuperPrice", 0);
  goldLabel->SetText(Text::Grouped(costGoldValue));
  const bool hasGold = UserResource::instance().GetResourceByType(RewardIds::GOLD) >= costGoldValue;
  goldLabel->SetColor(hasGold ? Theme::kText : Theme::kWarning);
  constexpr int kAgainstPlayers = 1;
  superRow->SetActive(target.tile.pointMsg && target.tile.pointMsg->pvptype() == kAgainstPlayers);
  Refresh();
}

// Without a time there is no rally, so the other choices wait for it.
void AssemblyChooseTimePanel::Refresh() {
  // The chosen value doubles as an index into grid, so the numbers passed to GetBtnValue have to
  // follow the order of the marks, from 0.
  for (int i = 0; i < std::ssize(grid); ++i) grid[i]->SetActive(i == curTimeValue);
  if (curTimeValue < 0) toggle->SetValue(false);
  goldLabel->object->Parent()->SetActive(toggle->Value());
  configBtn->SetUsable(curTimeValue >= 0);
}

void AssemblyChooseTimePanel::GetBtnValue(const std::string& number) {
  const int value = Text::Parse<int>(number).value_or(-1);
  // A second tap on the same duration takes the choice back: "2" gives 2, and "2" again gives -1.
  // Text that is no number also ends as no choice.
  curTimeValue = value == curTimeValue ? -1 : value;
  Refresh();
}

void AssemblyChooseTimePanel::ToggleFunc() {
  Refresh();
}

void AssemblyChooseTimePanel::InfoFunc() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang("rally_super_panel_btn1"),
                                     Language::GetLang("rally_super_panel_des"));
}

int AssemblyChooseTimePanel::RallyType() const {
  using Point = pb::WorldPointMsg;
  using March = pb::WorldMarchReq;
  // A tile without a point message counts as NONE and so falls through to the ordinary alliance
  // rally.
  switch (target.tile.pointMsg ? target.tile.pointMsg->pointtype() : Point::NONE) {
    case Point::DARKNESS:
      return KingBattleManager::instance().IsKingBattle() ? March::KING_CITY_LEADER_MARCH
                                                          : March::RALLY_KING_WAR;
    case Point::THRONE:
      return March::KING_CITY_LEADER_MARCH;
    case Point::RALLY_BOSS:
      return March::RALLY_BOSS;
    case Point::ALLIANCE_BOSS:
      return target.tile.pointMsg->expandinfo().allianceboss().type() == 1 ? March::BOSS_CALL_PERSONAL_WAR
                                                                           : March::BOSS_CALL_ALLIANCE_WAR;
    case Point::ROOKIE_BOSS:
      return March::ROOKIE_BOSS_PERSONAL_WAR;
    default:
      return March::ALLIANCE_RALLY_BATTLE;
  }
}

void AssemblyChooseTimePanel::ConfirmFunc() {
  if (curTimeValue < 0) return;
  // The row has to be visible too, so that the toggle has no say where super rallies aren't
  // offered.
  const bool isSuper = superRow->IsActiveSelf() && toggle->Value();
  if (isSuper && UserResource::instance().GetResourceByType(RewardIds::GOLD) < costGoldValue) {
    ConfirmPanel::OpenConfirmPanel(
        [panel = Ref<AssemblyChooseTimePanel>(this)] {
          UIManager::Open(RechargePage{Gold});
          // The answer comes later, when the panel may already be gone. The Ref tells whether it
          // still exists.
          if (panel) panel->CloseSelf();
        },
        Language::GetLang("rally_super_panel_btn1"), Language::GetLang("gold_not_enough"));
    return;
  }
  UIManager::Open(MarchGoal{.marchType = RallyType(),
                            .tile = target.tile,
                            .rallyType = isSuper ? 1 : 0,
                            .rallyTime = curTimeValue,
                            .rallyBossId = target.bossId});
  CloseSelf();
}
