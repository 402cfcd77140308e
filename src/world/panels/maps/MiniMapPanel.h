// One kingdom as a whole, with the player's city and his alliance on it: a tap brings the camera there. Steps
// lead to the kingdoms beside it.
#pragma once

#include "core/RectPoint.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"
#include "world/panels/maps/TouchMap.h"

namespace pb {
class PointMsg;
}

class MiniMapSignItem;

class MiniMapPanel : public BasePanel {
  COMPONENT(MiniMapPanel, BasePanel, bg, land, tilted, throne, center, selfPos, sign, Items, btns, areaLabs,
            areaLabel, kingLabel, kingFlag, labs, belts, resGrid, resArrow, allianceGroup, allianceArrow,
            OnbgClick, OnBtnKingCityClick, OnServerBtnClick, Step, OnResBtnClick, OnAllianceBtnClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void OnRecvMinimapList(const Message& message);
  MiniMapSignItem* AddSign(const pb::PointMsg& point, SceneObject* layer, const char* icon, float size);
  void RefreshMap();
  void ShowSigns();
  void ShowLegend();

  void OnbgClick();
  void OnBtnKingCityClick();
  void OnServerBtnClick();
  void Step(const std::string& neighbour);
  void OnResBtnClick();
  void OnAllianceBtnClick();

  TouchMap* bg = nullptr;
  Picture* land = nullptr;
  std::vector<SceneObject*> tilted;  // squares that show as the rhombus of the kingdom
  SceneObject* throne = nullptr;
  SceneObject *center = nullptr, *selfPos = nullptr;  // hold the signs of the alliance and of the own city
  MiniMapSignItem* sign = nullptr;
  std::vector<Image*> Items;  // the shown kingdom, and around it the eight beside it
  std::vector<SceneObject*> btns;
  std::vector<Label*> areaLabs;
  Label *areaLabel = nullptr, *kingLabel = nullptr;
  Image* kingFlag = nullptr;
  std::vector<Label*> labs;  // the legend's belts of land, the richest first
  std::vector<Image*> belts;
  SceneObject *resGrid = nullptr, *allianceGroup = nullptr;
  Image *resArrow = nullptr, *allianceArrow = nullptr;

  int64_t currentK = 0;
  float shownZoom = 0;  // for which the signs have their size
};

// A place on the mini map that the player can go to.
class MiniMapSignItem : public Component {
  COMPONENT(MiniMapSignItem, Component, face, icon, OnClick)
 public:
  SceneObject* face = nullptr;
  Image* icon = nullptr;
  Vector2Int vec;  // its tile
  int kingdom = 0;
  float size = 1;

 private:
  void OnClick();
};
