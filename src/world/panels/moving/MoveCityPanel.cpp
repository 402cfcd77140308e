/*
 * Moves the player's city to where the ghost stands, paid with an item, with gold or with the
 * alliance's item. Show picks the button, and its click builds the order through OrderTo and then
 * leaves.
 */
#include "world/panels/moving/MoveCityPanel.h"

#include "core/text/NumberUtils.h"
#include "player/BuffDef.h"
#include "player/PlayerInfo.h"
#include "player/UserResource.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/marches/MarchItems.h"

REGISTER_COMPONENT(MoveCityPanel)

void MoveCityPanel::Show(const CityToMove& city) {
  GoWith(city.ghost);
  isAlliance = city.isAlliance;
  const ConfItem::Item* item = MarchItems::ItemThatDoes(BuffDef::TELEPORT_CITY);
  const bool isOwned = item && UserResource::instance().GetItemAmout(item->Id) > 0;
  // At most one of the three buttons is shown. An alliance move has its own; otherwise it depends
  // on whether the item is owned, and without a table row neither of the other two appears.
  confirmBtn->SetActive(isAlliance);
  useItemBtn->SetActive(!isAlliance && isOwned);
  useGlodBtn->SetActive(!isAlliance && item && !isOwned);
  // The price if the item must be bought, else the single item that is used up.
  const std::string count = item && !isOwned ? NumberUtils::GetNumberFormatComma(item->Price) : "1";
  for (Label* label : countLabel) label->SetText(count);
}

bool MoveCityPanel::IsBlocked() const {
  auto* city = dynamic_cast<WorldCityMoving*>(ghost.Get());
  // An alliance move asks the city's ghost by another rule; other moves keep the common one.
  return isAlliance && city ? city->IsOccupiedByMove() : GhostPanel::IsBlocked();
}

// The order takes its place along: with gold it leaves later, when the player has agreed.
MarchItems::Order MoveCityPanel::OrderTo(int moveType) const {
  pb::WorldPointMoveReq order;
  order.set_k(PlayerInfo::Kingdom());
  order.mutable_point()->set_x(ghost->curX);
  order.mutable_point()->set_y(ghost->curY);
  order.set_citymovetype(moveType);
  // Holds a copy of the order, because Leave hides the ghost right after the click while the cost
  // may come later.
  return [order](const pb::EffectCostReq& cost) mutable {
    *order.mutable_costreq() = cost;
    WorldMap::instance().SendWorldPointMoveReq(order);
  };
}

void MoveCityPanel::OnUseGoldOrItemBtnClick() {
  const ConfItem::Item* item = MarchItems::ItemThatDoes(BuffDef::TELEPORT_CITY);
  if (ghost && item) MarchItems::UseItem(*item, OrderTo(BuffDef::TELEPORT_CITY));
  Leave();
}

// This item can't be bought on the way.
void MoveCityPanel::OnConfirmBtnClick() {
  const ConfItem::Item* item = MarchItems::ItemThatDoes(BuffDef::ALLIANCE_TELEPORT_CITY);
  if (ghost && item) {
    pb::EffectCostReq cost;
    cost.set_itemid(item->Id);
    cost.set_amount(1);
    // Sent at once with a cost of one item, without going through UseItem.
    OrderTo(BuffDef::ALLIANCE_TELEPORT_CITY)(cost);
  }
  Leave();
}

void MoveCityPanel::Leave() {
  UIManager& panels = UIManager::instance();
  // The panel for going back to the city is closed too, if it is open.
  if (panels.Opening(UIConst::worldMapBackCityPanel)) panels.CloseUI(UIConst::worldMapBackCityPanel);
  OnCancelBtnClick();
}
