// The level table of a building or of a research: what each level brings, with the present one marked.
//
//   infoList->Init(BaseInfoData::InitBuilding(type), level, 922, type == kWatchTower);
//
// The data has the texts of each level in the order of the columns, and the columns' titles as level 0.
#pragma once

#include <map>

#include "engine/widgets/Boxes.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"

class BaseInfoListItem : public Component {
  COMPONENT(BaseInfoListItem, Component, LabNumber, TrCur, TrOdd)
 public:
  // Returns the height of its highest text.
  int Init(int level, const std::vector<std::string>& str, int curLevel, int totalWidth, bool isWatchTower);
  void SetHeight(int height);
  std::vector<const ClassInfo*> Companions() const override { return {&Widget::StaticClass()}; }

 private:
  Label* LabNumber = nullptr;  // the template of the cells
  SceneObject *TrCur = nullptr, *TrOdd = nullptr;
  std::vector<Label*> cells;
};

class BaseInfoList : public Component {
  COMPONENT(BaseInfoList, Component, GridTitle, PrefabTitle, PrefabItem, GridItem, ScrollView)
 public:
  // The watch tower has two columns, a wide and a narrow one.
  void Init(const std::map<int, std::vector<std::string>>& data, int curLevel, int totalWidth,
            bool isWatchTower);

 private:
  void ShowLevel(int curLevel, int count, float rowHeight);

  SceneObject* GridTitle = nullptr;
  Widget* PrefabTitle = nullptr;  // with a text "LabTitle" and a separator "Line"
  BaseInfoListItem* PrefabItem = nullptr;
  Grid* GridItem = nullptr;
  ::ScrollView* ScrollView = nullptr;
};
