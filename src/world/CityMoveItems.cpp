// The items that move the player's city, as the bag uses them.
#include "data/Language.h"
#include "player/UserResource.h"
#include "player/bag/BagUse.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"

namespace {

constexpr int kToAlliance = 1042501, kAnywhere = 1042401;

const BagUse toAlliance{{.isFor = [](const ConfItem::Item& item, int) { return item.Id == kToAlliance; },
                         .use =
                             [](const ConfItem::Item& item, int) {
                               WorldMap::instance().SendCityMoveGetPoint(item.Id);  // and shows it
                             }}};

void AskToMove(const ConfItem::Item& item, int count) {
  auto move = [id = item.Id, count] {
    UserResource::instance().UseItem(id, count);
    UIManager::instance().ClearPopUI();  // the map shows where the city stands now
  };
  ConfirmPanel::OpenConfirmPanel(move, Language::GetLang("move_city_title"),
                                 Language::GetLang("move_city_des"));
}
const BagUse anywhere{
    {.isFor = [](const ConfItem::Item& item, int) { return item.Id == kAnywhere; }, .use = AskToMove}};

}  // namespace
