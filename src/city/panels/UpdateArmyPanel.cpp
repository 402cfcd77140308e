/*
 * Offers to turn one kind of troops into a better one, or follows the upgrade already going on.
 * ShowUI picks the target, fills both halves and then either shows the progress or prepares the
 * order form. The form's callback sends the order and notes in imTraining how it was placed, and
 * OnUpgraded reads that note when the answer comes.
 */
#include "city/panels/UpdateArmyPanel.h"

#include "city/BaseBuilding.h"
#include "city/CityManager.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "ui/BaseUI.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(UpdateArmyPanel)

void UpdateArmyPanel::OnCreate() {
  WhileShown::Listen(this, Packet(ProtoDef::C2S_PROMOTION_ARMY), &UpdateArmyPanel::OnUpgraded);
}

void UpdateArmyPanel::ShowUI(const ConfArmy::Item& item, BaseBuilding& building, UserQueueMsg* upgrading) {
  // With no kind unlocked, the item stands as its own target. Otherwise the last match in the list
  // wins: limits 1, 4 and 7 at building level 5 give the second.
  const ConfArmy::Item* next = &item;
  for (const ConfArmy::Item* army : CityManager::GetBuildTrainArmys(&building)) {
    if (army->UnLockLimit <= building.level) next = army;
  }
  auto show = [](const ConfArmy::Item& army, Label* name, Image* icon, Label* level) {
    name->SetText(Language::GetLang(army.Name));
    icon->SetSprite(ModelSprites::Of(army.Icon));
    level->SetText(NumberUtils::GetRomanNumerals(army.Level));
  };
  show(item, armyName, armyIcon, armyLv);
  show(*next, armyNextName, armyNextIcon, armyNextLv);
  training->Show(upgrading);
  trainGa->object->SetActive(!upgrading);
  if (upgrading) return;

  sintint difference;
  for (auto [resource, amount] : GoldPrices::GetCostResourceByString(item.TrainCost, next->TrainCost)) {
    difference[resource] = static_cast<int>(amount);
  }
  auto* held = UserResource::instance().Armys().TryGetValue(item.Id);
  const int64_t most = std::min(held ? held->freeCount : 0, TroopForm::MostAtOnce(item.ArmyType));
  trainGa->Init({.army = &item,
                 .cost = TroopForm::CostOfOne(difference),
                 .seconds = std::max(next->TrainTime - item.TrainTime, 0),
                 .send =
                     [page = Ref<UpdateArmyPanel>(this), id = item.Id](int count, bool immediately) {
                       // Set before the request goes out, because OnUpgraded depends on it. The
                       // page may be gone by then, hence the check; the order is sent all the
                       // same.
                       if (page) page->imTraining = immediately;
                       UserResource::instance().PromotionArmy(id, count, immediately);
                     }},
                most);
}

void UpdateArmyPanel::OnUpgraded(const Message&) {
  UIManager::Tell(imTraining ? "army_train_tip_4" : "army_train_tip_2");
  if (!imTraining && !UserResource::IsNewTrain()) object->InParents<BaseUI>()->CloseSelf();
}
