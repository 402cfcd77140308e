/*
 * Shows the player's wall heroes and a training's troop before a battle, adds up their strength,
 * and starts the attack through the callback that the opener supplied.
 */
#include "features/events/training/DailyChallengeMarchPanel.h"

#include <algorithm>
#include <cmath>

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/Cells.h"
#include "features/hero/UserHero.h"
#include "world/panels/monsters/NewWorldMapCampPanel.h"

REGISTER_COMPONENT(DailyChallengeMarchPanel)

std::vector<std::pair<const ConfArmy::Item*, int>> TrainingMarch::ArmiesOf(const ConfTroop::Item& troop) {
  std::vector<std::pair<const ConfArmy::Item*, int>> armies;
  for (const std::vector<int>& entry : NumberLists(troop.ArmyList)) {
    // An entry needs an army id and a count: {101, 50} is 50 soldiers of army 101. Shorter entries
    // and unknown ids are skipped.
    auto* army = entry.size() < 2 ? nullptr : ConfigLoader::Row<ConfArmy>(entry[0]);
    if (army) armies.emplace_back(army, entry[1]);
  }
  return armies;
}

void DailyChallengeMarchPanel::Show(const TrainingMarch& march) {
  CallBack = march.attack;
  int64_t power = 0, soldiers = 0, load = 0;
  const HeroRecords heroes = UserHero::instance().GetWallHero();
  for (size_t i = 0; i < heroTable.size(); ++i) {
    // The list may be shorter than the slots or hold empty places; both leave the slot hidden and
    // add no power.
    const UserHeroMsg* hero = i < heroes.size() ? heroes[i].get() : nullptr;
    heroSlots[i]->SetActive(hero != nullptr);
    if (!hero) continue;
    heroTable[i]->Init(hero);
    power += hero->Power();
  }
  noHeroes->SetActive(std::ranges::none_of(heroes, [](auto& hero) { return hero != nullptr; }));
  soldierGrid->Clear();
  for (auto [army, count] : TrainingMarch::ArmiesOf(*march.troop)) {
    soldierGrid->AddItem<CampSoldierItem>(false)->Init(Concat(army->Id, ',', count));
    // Rounded down per army, not at the end: two armies of 3 soldiers worth 1.5 each add 4 and 4,
    // not 9.
    power += static_cast<int64_t>(std::floor(double{army->FightValue} * count));
    soldiers += count;
    load += int64_t{army->Load} * count;
  }
  soldierGrid->Reposition();
  powerLabel->SetText(NumberUtils::GetNumberFormatComma(power));
  troopsLabel->SetText(NumberUtils::GetNumberFormatComma(soldiers));
  troopLoadLabel->SetText(NumberUtils::GetNumberFormatComma(load));
}

void DailyChallengeMarchPanel::Attack() {
  // Taking the callback out first means a second click finds none, and the local copy needs
  // nothing from the panel once it is closed.
  const std::function<void()> attack = std::exchange(CallBack, nullptr);
  CloseSelf();
  if (attack) attack();
}
