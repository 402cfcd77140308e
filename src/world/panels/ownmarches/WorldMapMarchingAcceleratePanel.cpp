/*
 * Lists the items that can speed up one march and keeps its remaining time up to date. Show copies
 * the march into `res` and builds one row per item, with the march id and rally flag that Use
 * later sends along. MarchHandler replaces `res` with a pushed copy of the same march, and
 * SecUpdate draws from it. The panel closes when the march changes its state or has less than two
 * seconds left.
 */
#include "world/panels/ownmarches/WorldMapMarchingAcceleratePanel.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/BuffDef.h"
#include "player/UserResource.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/marches/MarchClock.h"
#include "world/marches/MarchItems.h"

REGISTER_COMPONENT(WorldMapMarchAccelerateItem)
REGISTER_COMPONENT(WorldMapMarchingAccPanel)

namespace {

using March = pb::WorldMarchResp;

// Its members march together, and have items of their own.
bool MarchesAsRally(const March& march) {
  return (march.type() == March::ALLIANCE_RALLY_BATTLE || march.type() == March::RALLY_BOSS) &&
         (march.marchstate() == March::MARCHING || march.marchstate() == March::RETURNING) &&
         march.strokes() == 0;
}

}  // namespace

void WorldMapMarchAccelerateItem::Show(const MarchSpeedItem& row) {
  const int owned = UserResource::instance().GetItemAmout(row.item->Id);
  // With none owned the brown button shows, from one on the green one, so the two are never active
  // together.
  btnGreen->SetActive(owned > 0);
  btnBrown->SetActive(owned < 1);
  const UserItem one{.ItemID = row.item->Id, .ItemAmout = 1};
  nameLabel->SetText(one.GetItemName());
  desLabel->SetText(one.GetItemDes());
  itemCommon->InitItem(row.item->Id, owned);
  priceLabel->SetText(Text::Grouped(row.item->Price));
}

void WorldMapMarchAccelerateItem::Use() {
  if (!IsIndexExit()) return;
  // Copied into the callback, so that the request doesn't depend on the list or the index still
  // being the same when it runs.
  const MarchSpeedItem row = m_datas.At<MarchSpeedItem>(m_index);
  MarchItems::UseItem(*row.item, [row](const pb::EffectCostReq& cost) {
    WorldMap::instance().SendWorldMarchSpeedup(cost, row.marchId, row.isRally);
  });
}

void WorldMapMarchingAccPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERITEM_UPDATE}, &WorldMapMarchingAccPanel::RefreshItems);
  for (auto event : {MsgDef::MSG_SERVER_PUSH_MARCH, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH}) {
    Listen(event, &WorldMapMarchingAccPanel::MarchHandler);
  }
}

void WorldMapMarchingAccPanel::Show(const March& march) {
  res = std::make_shared<const March>(march);
  const bool isRally = MarchesAsRally(*res);
  items.clear();
  for (auto* item :
       MarchItems::ItemsThatDo(isRally ? BuffDef::RALLY_MARCH_SPEED_UP : BuffDef::MARCH_SPEED_UP)) {
    items.push_back({item, res->marchid(), isRally});
  }
  // The grid gets the address of `items`, so the list has to stay a member that lives as long as
  // the grid shows it.
  grid->CreateScrollView<WorldMapMarchAccelerateItem>(&items);
  SecUpdate();
}

// With a moment left nothing is worth an item any more.
void WorldMapMarchingAccPanel::SecUpdate() {
  constexpr int kLeast = 2;
  if (!res) return;
  const MarchClock clock = MarchClock::Of(*res);
  marchAccelerateSlider->SetValue(clock.progress);
  timeLabel->SetText(TimeUtils::GetDDHHMMSS(clock.left));
  if (clock.left >= kLeast) return;
  UIManager::instance().CloseUI(UIConst::spendGoldPanel);
  CloseSelf();
}

void WorldMapMarchingAccPanel::MarchHandler(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_MARCH.In(message);
  if (!res || !march || march->marchid() != res->marchid()) return;
  // Compared before `res` is replaced; afterwards the two states would be equal and a change could
  // no longer close the panel.
  const bool goesOn = march->marchstate() == res->marchstate();
  res = std::make_shared<const March>(*march);
  goesOn ? SecUpdate() : CloseSelf();
}
