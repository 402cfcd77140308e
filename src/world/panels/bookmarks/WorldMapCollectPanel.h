// Bookmarks a tile of the world map under a name and a kind, or changes a bookmark.
#pragma once

#include <array>
#include <memory>

#include "core/RectPoint.h"
#include "engine/widgets/TextInput.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"
#include "world/GridClickInfo.h"

namespace pb {
class PBPointCollect;
}

struct PlaceToKeep {
  static constexpr UIDataInfo& panel = UIConst::worldMapCollectPanel;
  GridClickInfo tile = {};
  std::shared_ptr<const pb::PBPointCollect> bookmark = nullptr;  // of it, that is to be changed
};

class WorldMapCollectPanel : public PanelWith<PlaceToKeep> {
  COMPONENT(WorldMapCollectPanel, PanelWith<PlaceToKeep>, popup, infoLabel, btnLabel, inputLabel, toggles,
            SetCurrentKind, OnBtnCollectClick)
 public:
  void Show(const PlaceToKeep& asked) override;

 protected:
  void OnCreate() override;

 private:
  void SetCurrentKind(const std::string& kind);
  void OnBtnCollectClick();
  void ShowKind();
  void ShowWhetherKept();

  BasePopup* popup = nullptr;
  Label *infoLabel = nullptr, *btnLabel = nullptr;
  TextInput* inputLabel = nullptr;
  std::vector<Toggle*> toggles;  // by kind, from 1

  int kingdom = 0;
  Vector2Int place;  // in its kingdom
  int curType = 1;
};
