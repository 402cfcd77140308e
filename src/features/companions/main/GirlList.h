// The list of all companions: those who have joined the lord, and the others, each section under a title that
// folds it.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/lists/UILoopGrid.h"

struct ThirdGirlPanelLeftData : ILoopGridItem {
  static ThirdGirlPanelLeftData Title(bool have, bool isOpen) { return {{0, 44}, 0, have, isOpen}; }
  static ThirdGirlPanelLeftData Girl(int id, bool have, bool isChosen) {
    return {{0, have ? 178 : 168}, id, have, isChosen};
  }
  int Id = 0;         // 0: a title
  bool Have = false;  // of those who have joined
  bool isOn = false;  // the section is open, or she is the chosen one
};

class ThirdGirlPanelLeftTittleItem : public Component {
  COMPONENT(ThirdGirlPanelLeftTittleItem, Component, LabTitle, Expend, Collect, ItemClick)
 public:
  void Init(bool newHave, bool isOpen);
  void ItemClick();

 private:
  Label* LabTitle = nullptr;
  SceneObject *Expend = nullptr, *Collect = nullptr;
  bool have = false;
};

class ThirdGirlPanelLeftPhotoItem : public Component {
  COMPONENT(ThirdGirlPanelLeftPhotoItem, Component, Bg, Icon, Select, LabName, ItemClick)
 public:
  void Init(int newId, bool have, bool isChosen);
  void ItemClick();

 protected:
  void OnCreate() override;

 private:
  void ShowName();
  void OnSelect(const Message& message);
  void OnRenamed(const Message&) { ShowName(); }

  Image *Bg = nullptr, *Icon = nullptr;
  SceneObject* Select = nullptr;
  Label* LabName = nullptr;
  int id = 0;
  bool select = false;
};

class ThirdGirlPanelLeftItem : public LoopGridItem<ThirdGirlPanelLeftData> {
  COMPONENT(ThirdGirlPanelLeftItem, LoopGridItem<ThirdGirlPanelLeftData>, TittleCache, PhotoCache)
 public:
  static int64_t KeyOf(const ThirdGirlPanelLeftData& row) {
    return row.Id != 0 ? row.Id : row.Have ? -1 : -2;
  }

 protected:
  void Show(const ThirdGirlPanelLeftData& row) override;

 private:
  ThirdGirlPanelLeftTittleItem* TittleCache = nullptr;
  ThirdGirlPanelLeftPhotoItem* PhotoCache = nullptr;
};
