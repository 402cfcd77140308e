// The territory of the player's alliance as a list: what stands where, what its officers can build now, and
// what it takes for the rest.
#pragma once

#include "features/alliance/buildings/AllianceBuildingRows.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// One row of the alliance's territory list, typed on AllianceBuildingPanelData, the same type
// AllianceFortBuildPanel keeps in loopData. The row gets its data through Show, and its Go and
// Build handlers take no arguments, so they must work from what the row was last shown with.
class AllianceFortBuildPanelItem : public LoopGridItem<AllianceBuildingPanelData> {
  COMPONENT(AllianceFortBuildPanelItem, LoopGridItem<AllianceBuildingPanelData>, back, icon, nameLabel,
            unlocked, stateBack, stateLabel, building, hpLabel, lock, lockLabel, posLabel, btnGo, btnBuild,
            Go, Build)
 protected:
  void Show(const AllianceBuildingPanelData& row) override;

 private:
  void Go();
  void Build();

  Image *back = nullptr, *icon = nullptr;
  Label* nameLabel = nullptr;
  SceneObject* unlocked = nullptr;
  Image* stateBack = nullptr;
  Label* stateLabel = nullptr;
  SceneObject* building = nullptr;  // the mark of a site
  Label* hpLabel = nullptr;
  SceneObject* lock = nullptr;
  Label *lockLabel = nullptr, *posLabel = nullptr;
  SceneObject *btnGo = nullptr, *btnBuild = nullptr;
};

// What the panel is opened with; the static panel member ties this type to its UI entry. The list
// is shared rather than copied and is null by default.
struct AllianceTerritory {
  static constexpr UIDataInfo& panel = UIConst::allianceFortBuildPanel;
  std::shared_ptr<pb::WorldAllianceBuildListResp> buildings;
};

// The member BaseTabNew has the same name as its type, so inside this class the type must be
// written with a leading "::".
class AllianceFortBuildPanel : public PanelWith<AllianceTerritory> {
  COMPONENT(AllianceFortBuildPanel, PanelWith<AllianceTerritory>, BaseTabNew, LoopGrid)
 protected:
  void Show(const AllianceTerritory& territory) override;
  void OnCreate() override;

 private:
  void RefreshUI();
  void OnListChanged(const Message&);

  ::BaseTabNew* BaseTabNew = nullptr;
  UILoopGrid* LoopGrid = nullptr;

  std::shared_ptr<pb::WorldAllianceBuildListResp> worldAllianceBuildListResp;
  // The element type must stay the one that AllianceFortBuildPanelItem is a LoopGridItem of.
  std::vector<AllianceBuildingPanelData> loopData;
};
