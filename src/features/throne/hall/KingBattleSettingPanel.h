// The king gives his kingdom its name, flag and icon.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/TextInput.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// A flag or an icon to choose.
struct KingdomSign {
  // A row id of ConfServerFlag or of ConfServerIcon; curTab tells which.
  int Id;
  std::string Icon;
};

// A cell keeps no selection of its own: it asks the panel's Select() when drawn and reports a tap
// to Choose().
class KingBattleSettingPanelItem : public LoopGridItem<KingdomSign> {
  COMPONENT(KingBattleSettingPanelItem, LoopGridItem<KingdomSign>, Icon, Select, ItemClick)
 protected:
  void Show(const KingdomSign& sign) override;

 private:
  void ItemClick();
  Image* Icon = nullptr;
  SceneObject* Select = nullptr;
};

class KingBattleSettingPanel : public BasePanel {
  COMPONENT(KingBattleSettingPanel, BasePanel, photo, LabName, tabs, Panel1, Panel2, Input, TipIconsYes,
            TipIconsNo, LoopGrid, BtnConfirm, OnValueChange, OnCreateButtonClick)
 public:
  void OnShow(const Args& args) override;
  // Public for the cells. Only marks the sign; nothing is sent before the confirm button is
  // tapped. The id has to belong to the current tab.
  void Choose(int id);
  int Select() const { return select; }

  static bool IsValid(std::string_view name, std::string_view current);

 protected:
  void OnCreate() override;

 private:
  // The values are positions in the list given to InitTab, so both must keep the same order.
  enum Tab : int { Name, Flag, KingdomIcon };
  void ShowTab(int tab);
  void ShowSigns();
  void CheckChoice();
  void OnValueChange();
  void OnCreateButtonClick();

  GeneralPhoto* photo = nullptr;
  Label* LabName = nullptr;  // the king's
  BaseSimpleTab* tabs = nullptr;
  SceneObject *Panel1 = nullptr, *Panel2 = nullptr;  // the name; what is chosen from a list
  TextInput* Input = nullptr;
  SceneObject *TipIconsYes = nullptr, *TipIconsNo = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  Button* BtnConfirm = nullptr;
  // select has a meaning on the two sign tabs only; ShowSigns sets it anew whenever one of them
  // opens.
  int curTab = Name, select = 0;
  std::vector<KingdomSign> loopData;
};
