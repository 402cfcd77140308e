/*
 * Shows what a new lord level brings, and sends the rewards flying when the window is destroyed.
 * Show fills it while it is almost transparent, and Played makes it visible, either after the
 * delay or at the first attempt to close.
 */
#include "features/hero/GeneralUpgradePanel.h"

#include "core/AudioManager.h"
#include "core/text/NumberUtils.h"
#include "core/time/CoroutineTool.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "player/Rewards.h"
#include "player/rewards/ResFly.h"
#include "player/widgets/ShowGoods.h"

REGISTER_COMPONENT(GeneralUpgradePanel)

void GeneralUpgradePanel::Show(const ReachedLordLevel& told) {
  AudioManager::instance().PlayEffect("U_018");
  const pb::GeneralUpgradeMsg& reached = told.reached;
  const auto& levels = ConfigLoader::Get<ConfPlayerLevel>().dict;
  auto *now = levels.TryGetValue(reached.level()),
       *before = levels.TryGetValue(reached.level() - told.levels);
  figure->Init(UserGeneral::instance().UserGeneralMsg().photo(), BaseDepth() + 3);
  LabTitle->SetText(Text::Format(Language::GetLang("mail_detect_lv"), reached.level()));
  const int power = now ? now->FightValue - (before ? before->FightValue : 0) : 0;
  LabPower->SetText("+" + NumberUtils::GetNumberFormatComma(power));
  LabTalent->SetText(Concat("+", now ? now->Talent - (before ? before->Talent : 0) : 0));
  ShowGoods(*ItemCommonGrid, Rewards::GetRewardMsgToDictionary(reached.reward()));

  // Its first frame only lays it out.
  played = false;
  constexpr float kBarely = 0.01f;
  Get<Panel>()->SetAlpha(kBarely);
  // The window may be gone before the action runs, so it holds a Ref and checks it.
  CoroutineTool::DoActionDelay(-1, [panel = Ref<GeneralUpgradePanel>(this)] {
    if (panel) panel->Played();
  });
}

void GeneralUpgradePanel::Played() {
  played = true;
  Get<Panel>()->SetAlpha(1);
}

void GeneralUpgradePanel::CloseSelf() {
  played ? BaseUI::CloseSelf() : Played();
}

void GeneralUpgradePanel::OnDestroy() {
  std::vector<FlyData> rewards;
  // The icons are read before the base class takes the window down, as they give the starting
  // points.
  for (ItemCommon* icon : ItemCommonGrid->object->AllInChildren<ItemCommon>()) {
    rewards.push_back({.from = icon->object, .targetID = icon->itemKey, .num = icon->itemValue});
  }
  ResFly::AddFlyItems(rewards);
  BasePanel::OnDestroy();
}
