/*
 * Shows the wall's durability, fire and guards, and sends the player's orders about them. Show
 * finds the two items and asks for the wall's state; RefreshData then draws whatever UserWall
 * holds, and again on each of the listed messages. SecUpdate moves the countdowns on and decides
 * which buttons can be used, relying on canExtinguish, which ShowPrice has to set first. The
 * orders themselves go through UserWall and UserHero, and the panel changes none of their data
 * itself.
 */
#include "city/panels/WallPanel.h"

#include "core/MsgDef.h"
#include "core/text/NameAndLevel.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/scene/Time.h"
#include "engine/text/Text.h"
#include "features/hero/SelectHeroPanel.h"
#include "features/hero/UserHero.h"
#include "player/BuffDef.h"
#include "player/GoldPrices.h"
#include "player/UserEnergy.h"
#include "player/UserResource.h"
#include "player/UserWall.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(WallPanel)

namespace {

// The last one in the table.
const ConfItem::Item* ItemThatDoes(int effect) {
  const ConfItem::Item* found = nullptr;
  for (const ConfItem::Item& item : ConfigLoader::Get<ConfItem>().dict) {
    const std::vector<int> does = NumberList(item.EffectBuff);
    // The first number of the list is taken as the effect. Items with an empty list are passed
    // over, since does[0] would not exist.
    if (!does.empty() && does[0] == effect) found = &item;
  }
  return found;
}

int MostDurability() {
  return UserEnergy::instance().GetMaxEnergy(UserEnergy::CityWall);
}

}  // namespace

void WallPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_WALL_UPDATE, MsgDef::MSG_USERITEM_UPDATE, MsgDef::MSG_ENERGY_UPDATE,
             MsgDef::MSG_BUILD_UPDATEBYSERVER, MsgDef::MSG_BUFF_UPDATE},
            &WallPanel::RefreshData);
}

void WallPanel::Show(BaseBuilding& chosen) {
  building = &chosen;
  auto* row = building->BuildData();
  if (!row) return CloseSelf();
  baseTitle->SetTitle(Language::GetLang(row->Name));
  // Both items must be known before RefreshData, because ShowPrice reads the first of them.
  ExtinguishingItem = ItemThatDoes(BuffDef::FIRE_EXTINGUISHER);
  RepairItem = ItemThatDoes(BuffDef::REPAIR_WALL);
  UserWall::instance().GetWallInfo();
  RefreshData();
}

void WallPanel::RefreshData() {
  if (auto* row = building ? building->BuildData() : nullptr) {
    wallInfo->SetText(NameAndLevel(Language::GetLang(row->Name), row->Level));
    Icon->SetSprite(ModelSprites::Of(row->Model));
  }
  const auto& wall = UserWall::instance().WallData();
  // Until the wall's data is there, just the name and the picture are filled in. The rest follows
  // with MSG_WALL_UPDATE.
  if (!wall) return;
  ShowPrice();
  const int most = MostDurability();
  // The 1 guards against dividing by zero while no maximum is known. A wall with 600 of 1000 has
  // ratio 0.6 and gets wall_status_2; at 499 it gets wall_status_3. The slider alone needs the
  // ratio clamped.
  const float ratio = static_cast<float>(wall->health) / static_cast<float>(std::max(1, most));
  slider_health->SetValue(Clamp01(ratio));
  Label_cityStatus->SetText(Language::GetLang(ratio >= 1      ? "wall_status_1"
                                              : ratio >= 0.5f ? "wall_status_2"
                                                              : "wall_status_3"));
  Label_Durability->SetText(PartOf(wall->health, most));
  // Stops at the shorter of the two lists, so neither too few places nor too few heroes read past
  // an end.
  for (size_t i = 0; i < heroTable.size() && i < wall->heroes.size(); ++i) {
    heroTable[i]->Init(UserHero::instance().GetData(wall->heroes[i]).get());
  }
  // Comes last because the button for the fire depends on what ShowPrice has just found.
  SecUpdate();
}

void WallPanel::ShowPrice() {
  const auto* item = ExtinguishingItem;
  const bool isOwned = item && UserResource::instance().GetItemAmout(item->Id) > 0;
  ItemIcon_Extinguishing->SetSprite(isOwned ? std::string(item->Icon) : "icon_res_gold");
  // An owned item goes before gold. Without one, a price of 0 or more allows buying, while a
  // negative price leaves the label empty and the button unusable.
  canExtinguish = isOwned || (item && item->Price >= 0);
  Label_ExtinguishingGold->SetText(isOwned ? "1" : canExtinguish ? Text::Grouped(item->Price) : "");
}

void WallPanel::SecUpdate() {
  const auto& wall = UserWall::instance().WallData();
  if (!wall) return;
  const int now = TimeUtils::GetCurrentTimeSec();
  // Both are seconds still to go. Zero or less means that the repair is allowed again, or that
  // nothing burns.
  const int rest = wall->repairTime - now, fire = wall->fireTime - now;
  btn_repairCD->SetActive(rest > 0);
  btn_repair->SetActive(rest <= 0);
  btn_repair->SetUsable(wall->health < MostDurability());
  if (rest > 0) Label_repairTime->SetText(TimeUtils::GetDDHHMMSS(rest));

  btn_Extinguishing->SetUsable(fire > 0 && canExtinguish);
  Label_fireTime->SetText(fire > 0 ? TimeUtils::GetDDHHMMSS(fire) : "0");
  Label_fireSpeed->SetText(std::to_string(fire > 0 ? wall->fireSpeed : 0));
  // What the fire has taken is told only when asked for.
  if (fire > 0 && fire % 60 == 0 && Time::Now() >= sendWallTime) {
    sendWallTime = Time::Now() + 60;
    UserWall::instance().GetWallInfo();
  }
}

void WallPanel::RepairWall() {
  if (RepairItem) UserWall::instance().RepairWall(RepairItem->Id, false);
}

void WallPanel::ExtinguishingWall() {
  if (!ExtinguishingItem) return;
  const int id = ExtinguishingItem->Id;
  // Counted anew at the press, as the stock may have changed since the price was drawn. The flag
  // passed on is true when gold pays and false when the item is used up.
  if (UserResource::instance().GetItemAmout(id) < 1) {
    return GoldPrices::SpendGold([id] { UserWall::instance().ExtinguishingWall(id, true); },
                                 ExtinguishingItem->Price);
  }
  const sintint cost{{id, 1}};
  GoldPrices::SpendResourceAndItem([id] { UserWall::instance().ExtinguishingWall(id, false); }, nullptr,
                                   &cost);
}

void WallPanel::SelHero(const std::string& place) {
  // Text that is no number becomes 0 and is refused with the other values out of range. A place of
  // "2" means heroes whose ArmyType is 2 and the widget at index 1.
  const int armyType = Text::Parse<int>(place).value_or(0);
  if (armyType < 1 || armyType > std::ssize(heroTable)) return;
  HeroRecords heroes;
  for (auto& [id, hero] : UserHero::instance().MyHeros) {
    const bool isFree = hero->state == 0 || hero->state == 1;
    if (isFree && *hero && hero->ConfigData()->ArmyType == armyType) heroes.push_back(hero);
  }
  if (heroes.empty()) return UIManager::Tell("hero_get_tips_1");
  UserHero::SortHeroList(heroes);
  const int guard = heroTable[armyType - 1]->HeroId();
  // Searched after sorting, because the dialog is given the guard's index in the sorted list; -1
  // says that the guard isn't in it.
  const auto defender = std::ranges::find(heroes, guard, [](auto& hero) { return hero->heroId; });
  UIManager::Open(HeroChoice{[guard](const HeroRecord& chosen) {
                               // A chosen hero takes the place. No choice relieves the present
                               // guard, if there is one.
                               if (chosen) return UserHero::instance().HeroWallControl(chosen->heroId);
                               if (guard > 0) UserHero::instance().HeroWallDown(guard);
                             },
                             heroes,
                             defender == heroes.end() ? -1 : static_cast<int>(defender - heroes.begin()),
                             "hero_select_guard", "hero_select_relieve"});
}
