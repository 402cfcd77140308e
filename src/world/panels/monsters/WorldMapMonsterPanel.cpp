/*
 * Shows one monster from its table row and offers either the attack or the search for another.
 * Show copies the tile, and the energy cost and the march order are later worked out from that
 * copy. An attack opens the march by way of MarchGoal, a search goes straight to WorldMap.
 */
#include "world/panels/monsters/WorldMapMonsterPanel.h"

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "player/UserBuff.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/HuntingEnergy.h"
#include "world/panels/march/MarchGoal.h"
#include "world/panels/monsters/WorldMapMonsterSearchPanel.h"

REGISTER_COMPONENT(WorldMapMonsterPanel)

namespace {

const ConfMapMonster::Item* MonsterAt(const GridClickInfo& tile) {
  return tile.pointMsg ? ConfigLoader::Row<ConfMapMonster>(tile.pointMsg->monsterid()) : nullptr;
}

}  // namespace

void WorldMapMonsterPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  const ConfMapMonster::Item* monster = MonsterAt(gridInfo);
  if (!monster) return CloseSelf();
  popup->SetTitle(Language::GetLang(monster->Name));
  powerLabel->SetText(NumberUtils::GetNumberFormatComma(monster->FightValue));
  monsterDesLabel->SetText(Language::GetLang(monster->Desc));
  labelLevel->SetText(Text::Format(Language::GetLang("search_des"), monster->Level));
  const auto& place = gridInfo.pointMsg->point();
  labelXY->SetText(Text::Format(Language::GetLang("monster_x_y"), place.x(), place.y()));
  HuntingEnergy::Show(*costLabel, EnergyCost());
  modelTexture->Show(std::string(monster->Model));
  constexpr int kMostRewards = 5;
  WorldMapResourceItem::Fill(*rewardGrid, monster->RewardIconList, kMostRewards);

  const bool isOwnKingdom = WorldServerList::IsMyMap(gridInfo.k);
  const int64_t highest = WorldMapMonsterSearchPanel::HighestMonster();
  // Only counts in the player's own kingdom. With a highest level of 12, a monster of level 15
  // hides the attack and shows the search and the hint. In another kingdom the attack button stays
  // visible but can't be used.
  const bool isTooHigh = isOwnKingdom && monster->Level > highest;
  btnAttack->SetActive(!isTooHigh);
  btnAttack->SetUsable(isOwnKingdom);
  btnSearch->SetActive(isTooHigh);
  desLabel->SetActive(isTooHigh);
  desLabel->SetText(Text::Format(Language::GetLang("monster_level_tip"), highest));
}

// The buff is a share that is taken off: a rate of 0.1 turns a cost of 10 into 9. Show and the
// attack both ask here, so the price shown and the one checked follow the same rule.
float WorldMapMonsterPanel::EnergyCost() const {
  const ConfMapMonster::Item* monster = MonsterAt(gridInfo);
  const float saved = UserBuff::instance().GetBuffValue(BuffDef::BUFF_CONSUME_MONSTER_ENERGY).GetRate();
  return monster ? (1 - saved) * static_cast<float>(monster->EnergyCost) : 0;
}

void WorldMapMonsterPanel::OnBtnAttackClick() {
  // A true answer stops the attack and leaves the panel open, whereas a lack of energy closes it.
  if (WorldMapMarch::instance().CheckMarchCount()) return;
  if (!HuntingEnergy::IsShort(EnergyCost())) {
    UIManager::Open(MarchGoal{.marchType = pb::WorldMarchReq::ATTACK_MONSTER, .tile = gridInfo});
  }
  CloseSelf();
}

void WorldMapMonsterPanel::OnBtnSearchClick() {
  WorldMap::instance().SendMonsterSearch(WorldMapMonsterSearchPanel::Monster,
                                         WorldMapMonsterSearchPanel::HighestMonster());
  CloseSelf();
}
