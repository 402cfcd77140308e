/*
 * Shows a running gathering and works out its progress on the client between messages. Show finds
 * the march for the tile; Init draws the speeds and ends in SecUpdate, which computes the amounts.
 * Pushed marches and points replace res or gridInfo.pointMsg, the two records that all the figures
 * come from.
 */
#include "world/panels/details/WorldMapResourceDetailsPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(WorldMapResourceDetailsPanel)

using March = pb::WorldMarchResp;

void WorldMapResourceDetailsPanel::OnCreate() {
  Listen(MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH, &WorldMapResourceDetailsPanel::OnRecvMarchState);
  Listen(MsgDef::MSG_SERVER_PUSH_MARCH, &WorldMapResourceDetailsPanel::OnRecvMarch);
  Listen(MsgDef::MSG_SERVER_PUSH_POINT, &WorldMapResourceDetailsPanel::OnRecvLoadOnePoint);
}

void WorldMapResourceDetailsPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  res = gridInfo.pointMsg ? WorldMapMarch::instance().GetGatherMarchResp(*gridInfo.pointMsg) : nullptr;
  btnArmy->SetActive(res != nullptr);
  Init();
}

void WorldMapResourceDetailsPanel::Init() {
  // Both records are needed: the field gives the base speed and the amount, the march what has
  // been gathered.
  if (!res || !gridInfo.pointMsg) return;
  auto* field = ConfigLoader::Row<ConfMapResource>(gridInfo.pointMsg->resourceid());
  const int base = field ? field->Speed : 0;
  // On an alliance building the progress runs at the speed that WorldMapMarch works out for the
  // point; elsewhere the march's own speed counts.
  gatherSpeed = res->type() == March::ALLIANCE_BUILDING
                    ? WorldMapMarch::instance().GetAllianceGatherSpeed(*gridInfo.pointMsg)
                    : res->gatherspeed();
  auto number = NumberUtils::GetNumberFormatComma;
  speedLabel->SetText(Concat(number(base), "/h"));
  // Compares the march's own speed with the base, also on an alliance building. Without a config
  // row the base is 0, and the whole speed appears as the bonus.
  const int more = res->gatherspeed() - base;
  speedUpLabel->SetText(more != 0 ? Text::Format("[AEE75C]+{0}/h", number(more)) : "");
  const std::string icon = field ? RewardIds::GetResourceIconByType(field->Resource) : "";
  for (Image* image : icons) image->SetSprite(icon);
  SecUpdate();
}

void WorldMapResourceDetailsPanel::SecUpdate() {
  if (!res || !gridInfo.pointMsg) return;
  constexpr int kHour = 3600;
  // Kept from going below 0 in case the start time lies ahead of the current time.
  const int64_t seconds = std::max(TimeUtils::GetCurrentTimeSec() - res->gatherstarttime(), 0);
  // Multiplies before dividing, as whole numbers would lose the part of an hour: 90 / 3600 is 0.
  // With 500 counted and 7200 an hour, 90 seconds give 500 + 180 = 680.
  const int64_t gathered = res->resourcecount() + gatherSpeed * seconds / kHour;
  if (gathered < 1) return CloseSelf();
  gatherLabel->SetText(NumberUtils::GetNumberFormatComma(gathered));
  // The count cancels out, so the field's amount is lowered only by what came in since the start
  // time: 10000 + 500 - 680 = 9820.
  resourceLabel->SetText(NumberUtils::GetNumberFormatComma(
      std::max<int64_t>(gridInfo.pointMsg->amount() + res->resourcecount() - gathered, 0)));
}

// ---- what the server tells

void WorldMapResourceDetailsPanel::OnRecvMarchState(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH.In(message);
  if (!march || march->owneruid() != PlayerInfo::Uid() || !gridInfo.pointMsg) return;
  // The field's march id is compared as well, so a march can be recognised while res is still
  // empty.
  const bool isHere =
      march->marchid() == gridInfo.pointMsg->marchid() || (res && march->marchid() == res->marchid());
  if (!isHere) return;
  res = std::make_shared<March>(*march);
  Init();
  const int state = march->marchstate();
  const bool isOver = state == March::ARRIVED || state == March::RETURNING || state == March::ARRIVED_HOME ||
                      state == March::ENCAMPING;
  // In these states the march no longer gathers, so there is nothing left to follow.
  if (isOver) CloseSelf();
}

void WorldMapResourceDetailsPanel::OnRecvMarch(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_MARCH.In(message);
  // Nothing is drawn here; the next SecUpdate takes the count and start time from the new record.
  if (march && res && march->marchid() == res->marchid()) res = std::make_shared<March>(*march);
}

void WorldMapResourceDetailsPanel::OnRecvLoadOnePoint(const Message& message) {
  auto* point = MsgDef::MSG_SERVER_PUSH_POINT.In(message);
  if (!point || !gridInfo.pointMsg || point->pointid() != gridInfo.pointMsg->pointid()) return;
  // Brings the field's new amount; the march record stays the one already held.
  gridInfo.pointMsg = std::make_shared<pb::WorldPointMsg>(*point);
  Init();
}

// ---- the buttons

void WorldMapResourceDetailsPanel::BtnArmyClick() {
  if (!res) return;
  UIManager::Open(UIConst::worldMapTroopsDetailsPanel, {.marchId = res->marchid()});
}

void WorldMapResourceDetailsPanel::OnBtnGatherSpeedClick() {
  constexpr int kGatheringSpeed = 1260008;
  UIManager::instance().OpenUI(UIConst::mainCityEffectPanel,
                               {ConfigLoader::Row<ConfBuildingCityBuff>(kGatheringSpeed)});
}
