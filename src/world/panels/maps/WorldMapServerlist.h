// All kingdoms as a chart, laid out in the spiral in which they lie side by side. A tap on one brings the
// camera to its throne.
#pragma once

#include <map>
#include <utility>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"
#include "world/panels/maps/TouchMap.h"

class WorldMapServerItem;

class WorldMapServerlist : public BasePanel {
  COMPONENT(WorldMapServerlist, BasePanel, chart, serverGoRoot, tempThrone, OnClickListPanel)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void Rebuild();
  void ShowSeen();
  void OnClickListPanel();

  TouchMap* chart = nullptr;
  SceneObject* serverGoRoot = nullptr;
  WorldMapServerItem* tempThrone = nullptr;

  using Cell = std::pair<int, int>;               // of the kingdoms' matrix
  std::map<Cell, Ref<WorldMapServerItem>> shown;  // those in sight
  std::vector<Ref<WorldMapServerItem>> spare;
};

class WorldMapServerItem : public Component {
  COMPONENT(WorldMapServerItem, Component, picture, state, nameLb, own, roadRight, roadBelow, OnClick)
 public:
  void SetData(int id);
  // To the kingdoms beside it.
  void SetRoads(bool isRight, bool isBelow);

 private:
  void OnClick();

  Image* picture = nullptr;
  Label *state = nullptr, *nameLb = nullptr;
  SceneObject* own = nullptr;  // marks the player's kingdom
  SceneObject *roadRight = nullptr, *roadBelow = nullptr;
  int serverId = 0;
};
