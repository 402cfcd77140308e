/*
 * Shows an alliance's buildings in three tabs, where a player can travel to a standing building or
 * start a new one. The panel keeps the server's list and turns it into rows for the chosen tab
 * whenever the tab, the alliance level or the list changes. The grid's cells draw themselves from
 * those rows and find their own row again when a button is pressed. Show must hand over a list
 * before there is anything to draw.
 */
#include "features/alliance/buildings/AllianceFortBuildPanel.h"

#include "core/MsgDef.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/WorldMapTerrain.h"

REGISTER_COMPONENT(AllianceFortBuildPanelItem)
REGISTER_COMPONENT(AllianceFortBuildPanel)

namespace {

using Entry = AllianceBuildingPanelData;

// A place still to be built shows the kind's initial strength. A finished building above level 0
// that takes no garrison is shown at full strength; in other cases the server's amount is used.
std::string GetHp(const Entry& row, const ConfAllianceBuilding::Item& kind) {
  constexpr int kComplete = 2;
  int64_t hp = kind.InitialHp;
  if (const auto& building = row.AllianceBuildInfo) {
    const bool isWhole = building->state() == kComplete && building->level() > 0 &&
                         !AllianceBuildingLooks::IsCanGarrison(kind.Id);
    hp = isWhole ? kind.MaxHp : building->amount();
  }
  return PartOf(hp, kind.MaxHp);
}

std::string ReasonFor(const Entry& row, const ConfAllianceBuilding::Item& kind) {
  // The missing fort is named first because it bars every kind but the fort itself, whatever level
  // the alliance has.
  if (row.needsFort) return Language::GetLang("alliance_panel_12");
  if (kind.Group > 0 && row.HaveCount > 0) return Language::GetLang("alliance_build_unlcok_group1");
  return Text::Format(
      Language::GetLang("alliance_build_unlcok_require"),
      NewAllianceManager::instance().GetAllowLevelByAllianceBuildingIndex(kind.Id, row.Index));
}

// The server proposes a place, and the map shows the building there.
void CreateAllianceBuild(int buildId) {
  // Without the terrain there is no map to show the place on, so no request is sent and the popups
  // stay.
  if (!WorldMapTerrain::Instance) return;
  WorldMap::instance().SendAllianceDefaultPosReq(buildId);
  UIManager::instance().ClearPopUI();
}

}  // namespace

// ---- a row

void AllianceFortBuildPanelItem::Show(const Entry& row) {
  auto* kind = ConfigLoader::Row<ConfAllianceBuilding>(row.AllianceBuildingId);
  if (!kind) return;
  const bool isLocked = row.Type == Entry::Locked;
  constexpr Color kGrey{0.8f, 0.8f, 0.8f, 1};
  icon->SetSprite(std::string(kind->Icon));
  for (Image* image : {back, icon}) image->SetColor(isLocked ? kGrey : Color());
  nameLabel->SetText(Language::GetLang(kind->Name));
  // Each part is set for both cases, so a cell that showed another kind of row before keeps
  // nothing of it.
  unlocked->SetActive(!isLocked);
  lock->SetActive(isLocked);
  btnGo->SetActive(row.Type == Entry::Standing);
  btnBuild->SetActive(row.Type == Entry::Buildable);
  if (isLocked) return lockLabel->SetText(ReasonFor(row, *kind));

  constexpr int kBuilding = 4;
  const auto* info = row.AllianceBuildInfo.get();
  // A buildable row has no building, and the null pointer gives it the label for a free place.
  const AllianceBuildingLooks state = AllianceBuildingLooks::GetState(info);
  const bool isKnown = *state.label != '\0';
  stateBack->SetActive(isKnown);
  if (isKnown) {
    stateBack->SetSprite(state.background);
    stateLabel->SetText(Language::GetLang(state.label));
  }
  building->SetActive(info && info->state() == kBuilding);
  hpLabel->SetText(GetHp(row, *kind));
  if (info) posLabel->SetText(Concat("[u]X:", info->x(), " Y:", info->y()));
}

void AllianceFortBuildPanelItem::Go() {
  if (!IsIndexExit()) return;
  // This copy of the pointer keeps the building alive even if closing the popups clears the rows.
  const auto building = m_datas.At<Entry>(m_index).AllianceBuildInfo;
  if (!building) return;
  Travel::ToTile(building->x(), building->y());
  UIManager::instance().ClearPopUI();
}

void AllianceFortBuildPanelItem::Build() {
  if (!IsIndexExit()) return;
  // Building needs rank R4 or above, and it is checked before the player is taken to the map.
  if (!NewAllianceManager::instance().IsAtLeastR4()) {
    return UIManager::Tell("alliance_common_permission_denied");
  }
  // Only the id is captured, so the callback needs neither this cell nor its row, which may have
  // changed by the time it runs.
  Travel::OnMap([buildId = m_datas.At<Entry>(m_index).AllianceBuildingId] { CreateAllianceBuild(buildId); });
}

// ---- the panel

void AllianceFortBuildPanel::OnCreate() {
  // A new level changes how many buildings are allowed, so the rows are worked out again from the
  // list already held.
  RefreshOn({MsgDef::MSG_ALLIANCE_ALLIANCE_LEVEL_UPDATE}, &AllianceFortBuildPanel::RefreshUI);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_BUILDING_LIST_UPDATE), &AllianceFortBuildPanel::OnListChanged);
}

void AllianceFortBuildPanel::Show(const AllianceTerritory& territory) {
  worldAllianceBuildListResp = territory.buildings;
  loopData.clear();
  // The grid gets the address of loopData, so later refreshes fill this same vector instead of
  // handing over another.
  LoopGrid->CreateScrollView<AllianceFortBuildPanelItem>(&loopData);
  BaseTabNew->InitTab(
      "", Language::GetLang("main_btn_2"),
      {{Language::GetLang("alliance_fort_btn1")},
       {Language::GetLang("alliance_fort_btn2")},
       {Language::GetLang("alliance_fort_btn3")}},
      0, [this](int) { RefreshUI(); }, [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
  RefreshUI();  // the first tab may have been chosen before
}

void AllianceFortBuildPanel::RefreshUI() {
  // A level update can arrive before Show has supplied a list.
  if (!worldAllianceBuildListResp) return;
  // A negative tab means none is chosen yet, and the first is used.
  loopData = AllianceBuildingRows(*worldAllianceBuildListResp, std::max(BaseTabNew->GetTab(), 0)).rows;
  LoopGrid->ResetToBegin();
}

void AllianceFortBuildPanel::OnListChanged(const Message&) {
  // The message only signals a change; its content is not read. The old rows stay until the full
  // list has come, which then replaces the one held.
  NewAllianceManager::instance().GetAllianceBuildingListRequest({this, [this](const auto& list) {
                                                                   worldAllianceBuildListResp = list;
                                                                   RefreshUI();
                                                                 }});
}
