// The buttons over a tapped tile of the world map, with its coordinates and its bookmark.
#pragma once

#include "core/RectPoint.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/pinned/BasePanel_3D.h"
#include "world/panels/PointActions.h"

class WorldMapCamera;

class WorldMapInfoPanel : public BasePanel_3D {
  COMPONENT(WorldMapInfoPanel, BasePanel_3D, MoveNode, BtnNode, Shadows, CommonLabel, LabelXY, CollectIcon,
            OnBtnCollectClick)
 public:
  // The tile (GridClickInfo).
  void OnShow(const Args& args) override;
  // Takes the marks off the map and closes.
  void ResetTapMarkers();

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void OnRecvLoadOnePoints(const Message& message);
  Vector3 Anchor() const;
  Vector2Int Corner() const;  // the tile that names the point
  void BringIntoView(WorldMapCamera& camera, Vector3 place);
  void ShowButtons();
  void ClearPlaceFor(const std::vector<SceneObject*>& buttons) const;
  void RefreshIcon();
  void OnBookmarks(const Message&) { RefreshIcon(); }
  void Press(const PointAction& action);
  void OnBtnCollectClick();

  SceneObject *MoveNode = nullptr, *BtnNode = nullptr, *Shadows = nullptr;
  Label *CommonLabel = nullptr, *LabelXY = nullptr;
  Image* CollectIcon = nullptr;

  GridClickInfo gridInfo;
};
