/*
 * Joins a MarchGoal and a MarchForce to the widgets of the panel. Choices change the force first;
 * then ShowChoice copies its numbers to the rows and RefreshUI reckons sums, colours and time from
 * it. Messages about buffs, army and heroes come in through the same two steps. Rows on screen and
 * rows of the force share their index, so whoever musters anew has to list the troops again unless
 * the rows are the same. The march button hands goal and force on, while the save button writes
 * the force to a formation.
 */
#include "world/panels/march/WorldMapMarchPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "features/hero/SelectHeroPanel.h"
#include "player/BuffDef.h"
#include "player/UserBuff.h"
#include "proto/WorldMsg.pb.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"
#include "world/points/PointName.h"

REGISTER_COMPONENT(WorldMapSoldierItem)
REGISTER_COMPONENT(FormationItem2)
REGISTER_COMPONENT(WorldMapMarchPanel)

void WorldMapSoldierItem::Init(const ConfArmy::Item& army, int64_t free,
                               std::function<void(int64_t)> choose) {
  soldierHead->SetSprite(ModelSprites::Of(army.Icon));
  heroName->SetText(Concat(Language::GetLang(army.Name), "  ", NumberUtils::GetNumberFormatComma(free)));
  levelLabel->SetText(NumberUtils::GetRomanNumerals(army.Level));
  baseBar->Init(0, free, 0, std::move(choose));
}

void FormationItem2::Init(bool locked) {
  isLock = locked;
  myLock->SetActive(locked);
}

bool WorldMapMarchPanel::IsFormationOpen(int formation) {
  // Formations count from 0, so a value of 2 opens 0 and 1 and leaves 2 locked.
  return UserBuff::instance().GetBuffValue(BuffDef::Buff_DEFAULT_FORMATION).GetValue() > formation;
}

void WorldMapMarchPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_BUFF_UPDATE}, &WorldMapMarchPanel::RefreshUI);
  RefreshOn({MsgDef::MSG_USERARMY_UPDATE}, &WorldMapMarchPanel::OnArmyChanged);
  RefreshOn({MsgDef::MSG_USERHERO_UPDATE}, &WorldMapMarchPanel::OnHeroesChanged);
}

void WorldMapMarchPanel::Show(const MarchGoal& chosen) {
  goal = chosen;
  isFormation = goal.formation >= 0;
  currentFormation = goal.formation;
  // Set before the troops are chosen below, so that the target's limit already holds for the quick
  // selection.
  force.room = [this](int64_t led) { return goal.Room(led); };
  // Clears the way of an earlier target, which would otherwise count in the time until the new one
  // is measured.
  way = {};
  const bool hasWay = !isFormation && !goal.IsInCity();
  if (hasWay) {
    MarchWay::Measure(goal.tile, {this, [this](const MarchWay& measured) { SetWay(measured); }});
  }

  auto close = [this] { CloseSelf(); };
  if (isFormation) {
    title1->InitTitle(
        "icon_title_vip", Language::GetLang("formation_title"), [this] { CloseSelfAndParents(); }, close);
  } else {
    title1->InitTitle("icon_title_vip", Language::GetLang("world_map_march_btn1"), close);
  }
  timeNode->SetActive(hasWay);
  BtnMarch->SetActive(!isFormation);
  BtnSave->SetActive(isFormation);
  const bool isField = goal.PointType() == pb::WorldPointMsg::RESOURCE;
  targetTypeLabel->SetText(Language::GetLang(isField ? "march_food_text" : "world_map_march_btn4"));
  for (int i = 0; i < std::ssize(formations); ++i) formations[i]->Init(!IsFormationOpen(i));
  HighlightFormation(currentFormation);
  ShowTarget();

  // The order matters: mustering makes the rows of the force, listing builds a widget for each,
  // and choosing fills both.
  force.Muster(goal.Point());
  ListTroops();
  Choose(QuickSelect);
  // Replaces the quick selection just made with the saved formation, if there is one.
  if (isFormation) UpdateFormation(currentFormation);
  WorldMap::instance().SendMarchFormationReq();
  if (force.Capacity() < 1) {
    UIManager::Tell(goal.IsFullFort() ? "alliance_building_tip1" : "march_panel_tips");
  }
}

void WorldMapMarchPanel::ShowTarget() {
  const auto* den = goal.building ? goal.building->BuildData() : nullptr;
  std::string name;
  if (den) name = Language::GetLang(den->Name);
  if (!isFormation && !goal.IsInCity()) name = PointName::WithLevel(goal.tile);
  targetName->SetText(name);
  const int64_t power = goal.FoePower();
  foePower->SetText(NumberUtils::GetNumberFormatComma(power));
  targetRow->SetActive(!name.empty());
  foeRow->SetActive(power > 0);
  targetLine->SetActive(!name.empty());
}

void WorldMapMarchPanel::ListTroops() {
  UiUtils::Clear(soldierGrid);
  rows.clear();
  for (size_t i = 0; i < force.rows.size(); ++i) {
    SceneObject* added = soldierTemplate->object->Copy(soldierGrid);
    added->SetActive(true);
    auto* row = added->Get<WorldMapSoldierItem>();
    rows.push_back(row);
    // The index is captured, not the row's address, because mustering may replace the rows of the
    // force.
    row->Init(*force.rows[i].army, force.rows[i].free, [this, i](int64_t num) {
      if (isShowing) return;
      force.Set(force.rows[i], num);
      // The force may grant less than was asked for, and then the bar has to go back to the
      // granted number.
      if (force.rows[i].num != num) ShowChoice();
      RefreshSoon();
    });
  }
  soldierScroll->SetActive(!rows.empty());
  noSoldier->SetActive(rows.empty());
}

// Who came home can be chosen too; the choice so far stays, as far as its troops do.
void WorldMapMarchPanel::OnArmyChanged() {
  // Muster forgets what was chosen, so the old rows are kept to restore it from.
  const std::vector<MarchForce::Row> before = force.rows;
  force.Muster(goal.Point());
  auto isSame = [](const MarchForce::Row& one, const MarchForce::Row& other) {
    return one.army == other.army && one.free == other.free;
  };
  // With the same kinds in the same order and as many at home, the widgets can stay, and only the
  // chosen numbers need to be put back.
  if (std::ranges::equal(before, force.rows, isSame)) {
    force.rows = before;
    return;
  }
  ListTroops();
  if (before.empty()) return Choose(QuickSelect);
  for (MarchForce::Row& row : force.rows) {
    auto known = std::ranges::find(before, row.army, &MarchForce::Row::army);
    // If 500 of 800 were chosen and 300 are left at home, 300 stay chosen. A kind that is new here
    // keeps 0.
    if (known != before.end()) force.Set(row, std::min(known->num, row.free));
  }
  ShowChoice();
  RefreshUI();
}

// Who opens this right after another march was sent out still finds its heroes here.
void WorldMapMarchPanel::OnHeroesChanged() {
  if (!force.DropHeroes()) return;
  ShowChoice();
  RefreshUI();
}

// ---- the choice of troops and heroes

void WorldMapMarchPanel::Choose(CurrentSelectSate way) {
  // Inside this method `way` is the parameter and hides the member of that name, which holds the
  // route.
  curState = way;
  if (way == QuickSelect) force.QuickSelect();
  if (way == AverageSelect) force.Average();
  if (way == Clear) force.Clear();
  // Each button names what it does next.
  auto name = [](Button* button, const char* key) {
    button->object->InChildren<Label>()->SetText(Language::GetLang(key));
  };
  constexpr const char *kAverage = "world_map_march_btn5", *kQuick = "world_map_march_btn6",
                       *kClear = "world_map_march_btn7";
  // These names must match what BtnTopClick and BtnButtomClick do. After the quick choice the top
  // button offers the average and the bottom one clears; after clearing, the top one offers the
  // quick choice and the bottom one the average.
  name(topLabel, way == QuickSelect ? kAverage : kQuick);
  name(buttomLabel, way == Clear ? kAverage : kClear);
  ShowChoice();
  RefreshUI();
}

void WorldMapMarchPanel::BtnTopClick() {
  // Outside the editor the troops no longer follow a formation, so -1 takes the mark off all of
  // them. The editor keeps it, since saving still goes to that formation.
  HighlightFormation(isFormation ? currentFormation : -1);
  Choose(curState == QuickSelect ? AverageSelect : QuickSelect);
}

void WorldMapMarchPanel::BtnButtomClick() {
  HighlightFormation(isFormation ? currentFormation : -1);
  Choose(curState == Clear ? AverageSelect : Clear);
}

void WorldMapMarchPanel::ShowChoice() {
  // Moving a bar can call back into the row's handler. The flag keeps that from setting the force
  // while its own numbers are being shown.
  isShowing = true;
  for (size_t i = 0; i < rows.size(); ++i) {
    if (rows[i]) rows[i]->Select(force.rows[i].num);
  }
  isShowing = false;
}

void WorldMapMarchPanel::SelHero(const std::string& place) {
  const int armyType = Text::Parse<int>(place).value_or(0);
  // Text that is no number becomes 0 and is turned away here. Kinds count from 1, the heroes'
  // array from 0.
  if (armyType < 1 || armyType > std::ssize(force.heroes)) return;
  const HeroRecords heroes = MarchForce::Candidates(armyType);
  if (heroes.empty()) return UIManager::Tell("hero_get_tips_1");
  const auto leader = std::ranges::find(heroes, force.heroes[armyType - 1]);
  // The hero may be picked after this panel is gone, so the reference is tested before use.
  UIManager::Open(HeroChoice{[panel = Ref<WorldMapMarchPanel>(this), armyType](const HeroRecord& chosen) {
                               if (!panel) return;
                               panel->force.heroes[armyType - 1] = chosen;
                               panel->RefreshUI();
                             },
                             heroes,
                             leader == heroes.end() ? -1 : static_cast<int>(leader - heroes.begin())});
}

// ---- what it amounts to

void WorldMapMarchPanel::RefreshUI() {
  auto number = NumberUtils::GetNumberFormatComma;
  const int64_t count = force.Count(), capacity = force.Capacity();
  for (size_t i = 0; i < heroTable.size(); ++i) heroTable[i]->Init(force.heroes[i].get());
  troopsLabel->SetText(PartOf(count, capacity));
  // Too many troops only change the colour here; the button stays usable, and MarchGoal refuses
  // the march when it is pressed.
  troopsLabel->SetColor(count > capacity ? Theme::kWarning : Theme::kText);
  powerLabel->SetText(number(force.Power()));
  troopLoadLabel->SetText(number(force.Load()));
  BtnMarch->SetUsable(count > 0);
  BtnSave->SetUsable(count > 0);
  ShowTime();
}

void WorldMapMarchPanel::ShowTime() {
  // The pace is a percentage: a speed of 2 at 150 gives 3.
  const double speed = force.Speed(goal.marchType) * goal.Pace() / 100;
  seconds = force.Count() > 0 ? WorldMapMarch::CalcMarchTime(way.one, way.two, way.blackLand, speed) : 0;
  timeLabel->SetText(TimeUtils::GetDDHHMMSS(seconds));
}

bool WorldMapMarchPanel::ComesTooLate() const {
  const auto& leader = WorldMapMarch::instance().curLeader;
  constexpr int kSuper = 1;  // takes in troops on its way
  // Relies on the seconds that ShowTime reckoned last. With 120 seconds to go and 100 until the
  // gathering ends it is too late; arriving in the very last second still counts as in time.
  return goal.leaderMarchId != 0 && leader && leader->marchid() == goal.leaderMarchId &&
         leader->rallytype() != kSuper && TimeUtils::GetCurrentTimeSec() + seconds > leader->gatherendtime();
}

// Black land doesn't slow down who goes to a field or a monster that nobody has reached.
void WorldMapMarchPanel::SetWay(const MarchWay& measured) {
  way = measured;
  const int type = goal.PointType();
  const bool isWild = type == pb::WorldPointMsg::RESOURCE || type == pb::WorldPointMsg::MONSTER;
  // The three lengths become one: 10, 5 and 3 turn into a single stretch of 18. A wild type
  // implies a point, so Point() can be used here.
  if (isWild && goal.Point()->marchid() < 1 && way.blackLand > 0) way = {way.one + way.two + way.blackLand};
  ShowTime();
}

// ---- formations

void WorldMapMarchPanel::HighlightFormation(int formation) {
  for (int i = 0; i < std::ssize(formations); ++i) formations[i]->Select(i == formation);
}

void WorldMapMarchPanel::OnClickFormationBtn(const std::string& name) {
  // The button "1" means formation 0. Text that is no number ends up as -1 and is dropped below.
  const int formation = Text::Parse<int>(name).value_or(0) - 1;
  if (formation < 0 || formation >= std::ssize(formations)) return;
  if (formations[formation]->GetIsLock()) return UIManager::Tell("formation_des");
  currentFormation = formation;
  HighlightFormation(formation);
  UpdateFormation(formation);
}

void WorldMapMarchPanel::UpdateFormation(int formation) {
  auto* saved = WorldMapMarch::instance().formationLib.TryGetValue(formation);
  // A formation that was never saved starts from the quick selection.
  if (!saved) return Choose(QuickSelect);
  force.Apply(**saved);
  ShowChoice();
  RefreshUI();
}

void WorldMapMarchPanel::BtnMarchClick() {
  if (!isFormation) {
    // This may run from the confirmation, after the panel has closed, and so may the inner
    // callback; each tests the reference for itself.
    auto march = [panel = Ref<WorldMapMarchPanel>(this)] {
      if (!panel) return;
      panel->goal.March(panel->force, [panel] {
        if (panel) panel->CloseSelf();
      });
    };
    if (!ComesTooLate()) return march();
    return ConfirmPanel::OpenConfirmPanel(march, Language::GetLang("corfirm_1"),
                                          Language::GetLang("march_too_late"),
                                          Language::GetLang("march_begin"));
  }
  // In the editor the button saves under the formation's number and leaves the panel open.
  pb::CampTemplate formation;
  formation.set_id(currentFormation);
  force.Write(formation);
  WorldMap::instance().SendMarchFormationReq(formation);
}
