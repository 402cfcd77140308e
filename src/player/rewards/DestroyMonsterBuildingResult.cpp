/*
 * Shows how an attack on a monster building went. Show reads success and the building's id from
 * the reply and lays out the rewards; both values stay in fields because OnDestroy needs them to
 * play the building's follow-up guide once the panel goes.
 */
#include "player/rewards/DestroyMonsterBuildingResult.h"

#include "data/ConfigLoader.h"
#include "data/tables/BuildingTables.h"
#include "features/tutorial/NoviceGuid.h"
#include "proto/CommonMsg.pb.h"

REGISTER_COMPONENT(DestroyMonsterBuildingResult)

void DestroyMonsterBuildingResult::Show(const MonsterBuildingResult& result) {
  const pb::MultiInt32Resp& reply = result.reply;
  // A missing first parameter counts as failure.
  isSuccess = reply.params_size() > 0 && reply.params(0) != 0;
  id = reply.params_size() > 1 ? reply.params(1) : 0;
  success->SetActive(isSuccess);
  fail->SetActive(!isSuccess);

  // Above the rewards, or alone in the middle.
  bool hasRewards = !reply.itemlist().empty();
  Vector3 place = successSpr->LocalPosition();
  successSpr->SetLocalPosition({place.x, hasRewards ? 116.0f : -34.0f, place.z});
  float scale = hasRewards ? 0.8f : 1;
  successSpr->SetLocalScale({scale, scale, scale});
  scroll->SetActive(hasRewards);
  sintint rewards;
  // Entries of the same item are added up: 5 and 10 of one id become a single line of 15.
  for (const pb::ItemSpecMsg& reward : reply.itemlist()) rewards[reward.itemid()] += reward.itemcount();
  GetRewardPanelItem::Fill(*grid, rewards);
  GetRewardPanelItem::Celebrate(*grid);
}

void DestroyMonsterBuildingResult::OnDestroy() {
  auto* building = isSuccess ? ConfigLoader::Row<ConfBuildingMonster>(id) : nullptr;
  if (building && building->nextNovice != 0) NoviceGuid::instance().Play(building->nextNovice);
}
