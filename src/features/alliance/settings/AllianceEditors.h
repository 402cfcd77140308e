// The small dialogs in which an alliance's texts and language are changed.
#pragma once

#include <functional>

#include "features/alliance/settings/AllianceNameInput.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

// Tag or name: changed on the server before anybody hears of it.
class AllianceSettingNamePanel : public BasePanel {
  COMPONENT(AllianceSettingNamePanel, BasePanel, basePopup, LabDes, input, LabCost, OnCreateButtonClick)
 public:
  using Taken = std::function<void(const std::string&)>;
  static void OpenUI(bool isTag, const std::string& curName, Taken action);
  void OnShow(const Args& args) override;

 private:
  void OnCreateButtonClick();

  BasePopup* basePopup = nullptr;
  Label *LabDes = nullptr, *LabCost = nullptr;
  AllianceNameInput* input = nullptr;
  Taken action;
};

// The announcement: whoever asked for it sends it.
class AllianceSettingAnnouncemenPanel : public BasePanel {
  COMPONENT(AllianceSettingAnnouncemenPanel, BasePanel, input, mark, OnCreateButtonClick)
 public:
  using Taken = std::function<void(const std::string&)>;
  static void OpenUI(const std::string& curName, Taken action);
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void OnValueChange(std::string typed, bool byPlayer);
  void OnCreateButtonClick();

  TextInput* input = nullptr;
  ValidMark* mark = nullptr;
  Taken action;
};

// The languages that an alliance can declare. The open form gets the chosen one.
class AllianceLanguageSettingPanel : public BasePanel {
  COMPONENT(AllianceLanguageSettingPanel, BasePanel, grid, OnConfirmButtonClick)
 public:
  void OnShow(const Args& args) override;

 private:
  void OnConfirmButtonClick();

  UIGrid_SLG* grid = nullptr;
};
