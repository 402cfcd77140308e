/*
 * Asks the server for the tower buffs on each opening and lists them once the answer comes. The
 * rows follow the DailyTrainBuffList parameter, not the answer, so their number and order stay the
 * same whatever the towers give.
 */
#include "features/throne/war/KingBattleBuffsPanel.h"

#include <algorithm>

#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "player/UserBuff.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/CommonMsg.pb.h"

REGISTER_COMPONENT(KingBattleBuffsGridItem)
REGISTER_COMPONENT(KingBattleBuffsPanel)

void KingBattleBuffsGridItem::Show(const KingBattleBuffsVO& buff) {
  constexpr double kHundredths = 100;
  _name->SetText(UserBuff::GetBuffContent(buff.id, buff.value, true, true).name);
  // The cast comes before the division to keep the fraction: 250 becomes +2.5%, where whole
  // numbers would give 2.
  _value->SetText(Text::Format("+{0}%", static_cast<double>(buff.value) / kHundredths));
}

void KingBattleBuffsPanel::OnCreate() {
  loopGrid->CreateScrollView<KingBattleBuffsGridItem>(&itemVo);
}

void KingBattleBuffsPanel::OnShow(const Args&) {
  desLabel->SetText("");
  KingBattleManager::instance().SendOpenBuffPanel(
      {this, [this](const pb::KingCityTowerRatioResp& buffs) { ShowBuffs(buffs); }});
}

// One row for each buff that towers can give.
void KingBattleBuffsPanel::ShowBuffs(const pb::KingCityTowerRatioResp& buffs) {
  itemVo.clear();
  for (int id : Parameters::Ints("DailyTrainBuffList")) {
    const auto& given = buffs.buffratio();
    // A buff that is missing from the answer is still listed, with 0.
    auto buff = std::ranges::find(given, id, &pb::BuffMsg::buffid);
    itemVo.push_back({id, buff == given.end() ? 0 : buff->val()});
  }
  // Level 1 is shown as 0; from 2 on the level is shown as it is.
  const int level = buffs.bufflevel() < 2 ? 0 : buffs.bufflevel();
  desLabel->SetText(Text::Format(Language::GetLang("king_battle_buff_panel_1"), level));
  loopGrid->RefreshData();
}
