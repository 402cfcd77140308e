// Bookmarks a tile of the world map under a name and a kind, or changes a bookmark.
#pragma once

#include <array>

#include "core/RectPoint.h"
#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"
#include "world/GridClickInfo.h"

class WorldMapCollectPanel : public BasePanel {
  COMPONENT(WorldMapCollectPanel, BasePanel, popup, infoLabel, btnLabel, inputLabel, toggles, SetCurrentKind,
            OnBtnCollectClick)
 public:
  // The tile (GridClickInfo) and, to change one, its bookmark (pb::PBPointCollect).
  void OnShow(const Args& args) override;

 private:
  void SetCurrentKind(const std::string& kind);
  void OnBtnCollectClick();
  void ShowKind();
  void SuggestTitle(const GridClickInfo& tile);

  BasePopup* popup = nullptr;
  Label *infoLabel = nullptr, *btnLabel = nullptr;
  TextInput* inputLabel = nullptr;
  std::vector<Toggle*> toggles;  // by kind, from 1

  int kingdom = 0;
  Vector2Int place;  // in its kingdom
  int curType = 1;
};
