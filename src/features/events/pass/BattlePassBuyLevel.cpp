/*
 * Lets the player choose a number of levels on a bar and buys them for gold. UpdateUI sets the
 * bar's range, the bar reports a choice to ShowLevels, and that stores the target in buyLevel and
 * shows goods and price; OnBuyLevel then sends the target. The panel closes itself when there is
 * no pass or the pass is at its last level.
 */
#include "features/events/pass/BattlePassBuyLevel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "player/GoldPrices.h"
#include "player/widgets/ShowGoods.h"

REGISTER_COMPONENT(BattlePassBuyLevel)

void BattlePassBuyLevel::OnCreate() {
  RefreshOn({MsgDef::MSG_ACTIVITY_LOAD_BATTLEPASS}, &BattlePassBuyLevel::UpdateUI);
}

void BattlePassBuyLevel::OnShow(const Args&) {
  SetNeedGold(true);
  buyLevel = 0;
  UpdateUI();
}

// It proposes the levels up to the next full ten, unless the player has chosen.
void BattlePassBuyLevel::UpdateUI() {
  constexpr int MULTIPLER = 10;
  const auto& pass = BattlePassManager::instance().Pass();
  if (!pass || pass->IsMaxLevel()) return CloseSelf();
  const int left = static_cast<int>(std::ssize(pass->rewardList)) - pass->currentLevel;
  // buyLevel is the target level, so what was chosen shrinks as the pass rises. At 0 or less a
  // proposal is made: level 23 gives 7, level 20 gives 10, each capped at left.
  const int chosen = buyLevel - pass->currentLevel;
  const int proposed = chosen > 0 ? chosen : MULTIPLER - pass->currentLevel % MULTIPLER;
  bar->Init(1, left, std::min(proposed, left),
            [this](int64_t levels) { ShowLevels(static_cast<int>(levels)); });
}

BattlePassBuyLevel::Gain BattlePassBuyLevel::GainOf(const BattlePassVO& pass, int from, int to) {
  Gain gain;
  for (const BattleBassRewardVO& level : pass.rewardList) {
    if (level.item->Id < from || level.item->Id > to) continue;
    for (PassTrack track : {PassTrack::Silver, PassTrack::Gold, PassTrack::Diamond}) {
      if (track != PassTrack::Silver && !pass.IsEnabled(track)) continue;
      for (auto [id, count] : level.GoodsOf(track)) {
        gain.goods[id] += count;
        // Counts entries, not amounts: two entries of 5 of the same item add 10 to goods and 2 to
        // count.
        ++gain.count;
      }
    }
  }
  return gain;
}

void BattlePassBuyLevel::ShowLevels(int levels) {
  const auto& pass = BattlePassManager::instance().Pass();
  if (!pass) return;
  buyLevel = pass->currentLevel + levels;
  const Gain gain = GainOf(*pass, pass->currentLevel, buyLevel);
  lblLevelDesc->SetText(
      Text::Format(Language::GetLang("common.battlepass.buylevel.desc"), buyLevel, gain.count));
  lblSliderDesc->SetText(
      Text::Format(Language::GetLang("common.battlepoass.buylevel.tip"), levels, buyLevel));
  ShowGoods(*grid, gain.goods);
  // Widened before multiplying, so a large price does not overflow int.
  lblDiamond->SetText(NumberUtils::GetNumberFormatComma(int64_t{levels} * pass->LevelDiamond()));
}

void BattlePassBuyLevel::OnBuyLevel() {
  const auto& pass = BattlePassManager::instance().Pass();
  if (!pass || pass->IsMaxLevel()) return;
  const int64_t price = bar->GetValue() * pass->LevelDiamond();
  // The level is copied, so the purchase keeps the target of the click even if the bar moves
  // before it runs.
  auto buy = [level = buyLevel] { BattlePassManager::instance().ReqBuyBattlePass(level); };
  GoldPrices::SpendGold(ActivityManager::DuringRound(pass->id, buy), price);
}
