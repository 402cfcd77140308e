/*
 * Fills the two bandit camp panels and starts rallies from them. The list panel keeps one flat
 * vector of rows: Show puts in a head per bandit, and Pull adds or removes the details right
 * behind a head. The grid reads that vector, so RefreshData follows a change to it. A tap on the
 * arrow goes from the head through its grid item to the panel as an index, a tap on the rally
 * button as a bandit's id. Both panels copy the tile first, because the countdown and the rally
 * read the copy later.
 */
#include "world/panels/monsters/NewWorldMapCampPanel.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "core/text/NameAndLevel.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/HuntingEnergy.h"
#include "world/panels/march/AssemblyChooseTimePanel.h"

REGISTER_COMPONENT(CampHeadItem)
REGISTER_COMPONENT(CampSoldierItem)
REGISTER_COMPONENT(CampDetailItem)
REGISTER_COMPONENT(CampGridItem)
REGISTER_COMPONENT(NewWorldMapCampPanel)
REGISTER_COMPONENT(WorldMapCampPanel)

namespace {

const ConfMapBandit::Item* BanditOf(int id) {
  return ConfigLoader::Row<ConfMapBandit>(id);
}

float EnergyOf(int bandit) {
  auto* row = BanditOf(bandit);
  return row ? static_cast<float>(row->EnergyCost) : 0;
}

// 0 for a tile without a message and for a camp whose time is over: with an expiry of 1000 and a
// clock at 1003 the difference of -3 becomes 0.
int SecondsLeft(const GridClickInfo& tile) {
  return tile.pointMsg ? std::max(tile.pointMsg->expiretime() - TimeUtils::GetCurrentTimeSec(), 0) : 0;
}

// Returns false so that a check can tell the player and fail in one expression.
bool Refuse(const char* key) {
  UIManager::Tell(key);
  return false;
}

// If not, the player is told what he lacks.
bool CanRally() {
  if (!PlayerInfo::HasAlliance()) return Refuse("camp_panel_tips1");
  const bool hasTower = CityManager::instance().GetMaxBuildByType(BuildingType::HORN_TOWER);
  // The message goes out only if there is no tower, as || stops at a true left side.
  return hasTower || Refuse("camp_panel_tips2");
}

}  // namespace

// ---- the lines

void CampHeadItem::Init(const CampUIItem& campUIItem, std::function<void()> pull) {
  // The id and the callback are kept before the row is looked up, so both buttons belong to this
  // line even if the table lacks the bandit.
  curBossId = campUIItem.curBossId;
  action = std::move(pull);
  pullBtn->object->SetLocalEuler({0, 0, campUIItem.isPull ? -90.0f : 0});
  auto* bandit = BanditOf(curBossId);
  if (!bandit) return;
  upLabel->SetText(NameAndLevel(Language::GetLang(bandit->Name), bandit->Level));
  downLabel->SetText(Text::Format(Language::GetLang("common_caption"),
                                  Language::GetLang("world_map_march_btn3"),
                                  NumberUtils::GetNumberFormatComma(bandit->TroopsNum)));
  HuntingEnergy::Show(*energyLabel, EnergyOf(curBossId));
  changeBg->SetSprite(std::string(bandit->Icon));
}

void CampHeadItem::OnBtnMassClick() {
  if (auto* panel = object->InParents<NewWorldMapCampPanel>()) panel->Rally(curBossId);
}

void CampSoldierItem::Init(std::string_view entry) {
  // By the numbers of the kinds of troops.
  constexpr std::string_view kSigns[] = {"", "A-baotu", "A-qiangbing", "A-qibing", "A-changqiang"};
  std::vector<std::string_view> parts = Text::Split(entry, ',');
  // Pads an entry without a count, so parts[1] exists and the number shown is 0.
  parts.resize(2);
  numLabel->SetText(NumberUtils::GetNumberFormatComma(Text::Parse<int64_t>(parts[1]).value_or(0)));
  auto* army = ConfigLoader::Row<ConfArmy>(Text::Parse<int>(parts[0]).value_or(0));
  if (!army) return;
  levelLabel->SetText(NumberUtils::GetRomanNumerals(army->Level));
  headIcon->SetSprite(ModelSprites::Of(army->Icon));
  // Kinds 1 to 4 have a sign. Slot 0 is only a filler that lets the kind be the index; for other
  // kinds the sprite stays as it is.
  const bool isKnown = army->ArmyType >= 1 && army->ArmyType < std::ssize(kSigns);
  if (isKnown) sign->SetSprite(std::string(kSigns[army->ArmyType]));
}

void CampDetailItem::Init(const CampUIItem& campUIItem) {
  auto* bandit = BanditOf(campUIItem.curBossId);
  // Without a row the empty list still goes to Fill, which clears what the grid held before.
  WorldMapResourceItem::Fill(*rewardGrid, bandit ? bandit->RewardIconList : "");
  headGrid->Clear();
  auto* troop = bandit ? ConfigLoader::Row<ConfTroop>(bandit->Troop) : nullptr;
  for (std::string_view entry : Text::Split(troop ? troop->ArmyList : "", ';')) {
    if (!entry.empty()) headGrid->AddItem<CampSoldierItem>(false)->Init(entry);
  }
  headGrid->Reposition();
}

void CampGridItem::Show(const CampUIItem& row) {
  head->SetActive(row.isHead);
  details->SetActive(!row.isHead);
  if (row.isHead) {
    // The index is read at the tap and not stored in the callback, as a row's place changes when
    // details open above it.
    head->Init(row, [this] { OnPullBtnClick(); });
  } else {
    details->Init(row);
  }
}

void CampGridItem::OnPullBtnClick() {
  if (auto* panel = handleUI<NewWorldMapCampPanel>()) panel->Pull(m_index);
}

// ---- the camp

void NewWorldMapCampPanel::OnCreate() {
  // The grid gets the address of the list, so the vector has to be changed in place.
  grid->CreateScrollView<CampGridItem>(&campItemList);
  RefreshOn({MsgDef::MSG_ENERGY_UPDATE}, &NewWorldMapCampPanel::RefreshUI);
}

void NewWorldMapCampPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  SecUpdate();
  campItemList.clear();
  if (gridInfo.pointMsg) {
    for (int bandit : gridInfo.pointMsg->rallybossidlist()) campItemList.emplace_back(bandit, true);
  }
  grid->RefreshData();
}

void NewWorldMapCampPanel::SecUpdate() {
  const int left = SecondsLeft(gridInfo);
  // Also guards the next line: without a message SecondsLeft gives 0, so from here on pointMsg is
  // set.
  if (left < 1) return;
  auto* group = ConfigLoader::Row<ConfMapBanditGroup>(gridInfo.pointMsg->monsterid());
  const int whole = group ? group->RefreshTime : 0;
  bar->SetPart(left, whole);
  timeLabel->SetText(TimeUtils::GetDDHHMMSS(left));
}

// The index counts detail rows too. With heads A, B, C, Pull(1) gives A, B, details of B, C, and C
// moves from 2 to 3; a second Pull(1) erases row 2. This relies on the details of a pulled head
// being directly behind it.
void NewWorldMapCampPanel::Pull(int index) {
  if (index < 0 || index >= std::ssize(campItemList)) return;
  CampUIItem& head = campItemList[static_cast<size_t>(index)];
  const auto below = campItemList.begin() + index + 1;
  // Has to come before the insert, which may move the vector's memory and leave the reference to
  // the head invalid.
  head.isPull = !head.isPull;
  if (head.isPull) {
    campItemList.insert(below, CampUIItem(head.curBossId, false));
  } else {
    campItemList.erase(below);
  }
  grid->RefreshData();
}

void NewWorldMapCampPanel::Rally(int bossId) {
  if (!gridInfo.pointMsg || !CanRally()) return;
  const auto& place = gridInfo.pointMsg->point();
  // Here true means that the rally is refused.
  if (WorldMapMarch::instance().CheckIsCanRally(bossId, place.x(), place.y())) {
    Refuse("assembly_tip2");
  } else if (!HuntingEnergy::IsShort(EnergyOf(bossId))) {
    UIManager::Open(RallyTarget{gridInfo, bossId});  // over the camp, until the rally is sent
  }
}

// ---- a single bandit

void WorldMapCampPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  // In this panel monsterid is a row of ConfMapBandit; in the list panel it is a row of
  // ConfMapBanditGroup.
  auto* bandit = gridInfo.pointMsg ? BanditOf(gridInfo.pointMsg->monsterid()) : nullptr;
  if (!bandit) return CloseSelf();
  popup->SetTitle(NameAndLevel(Language::GetLang(bandit->Name), bandit->Level));
  HuntingEnergy::Show(*energyLabel, EnergyOf(bandit->Id));
  constexpr int kMostRewards = 4;
  WorldMapResourceItem::Fill(*grid, bandit->RewardIconList, kMostRewards);
  const auto& place = gridInfo.pointMsg->point();
  labelXY->SetText(Concat("X:", place.x(), " Y:", place.y()));
  desLabelLeft->SetText(Language::GetLang("worldmap_camp_des1"));
  desLabelRight->SetText(Text::Format(Language::GetLang("worldmap_camp_des3"),
                                      NumberUtils::GetNumberFormatComma(bandit->TroopsNum),
                                      bandit->TroopsLevel));
  SecUpdate();
}

void WorldMapCampPanel::SecUpdate() {
  timeLabel->SetText(TimeUtils::GetDDHHMMSS(SecondsLeft(gridInfo)));
}

void WorldMapCampPanel::OnBtnMassClick() {
  // A player without alliance or tower keeps the panel open. After that it closes, whether or not
  // his energy is enough.
  if (!CanRally()) return;
  const int bandit = gridInfo.pointMsg->monsterid();
  if (!HuntingEnergy::IsShort(EnergyOf(bandit))) UIManager::Open(RallyTarget{gridInfo, bandit});
  CloseSelf();
}
