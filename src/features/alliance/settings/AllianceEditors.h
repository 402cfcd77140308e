// The small dialogs in which an alliance's texts and language are changed.
#pragma once

#include <functional>

#include "features/alliance/settings/AllianceNameInput.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

struct AllianceNameEditor {
  static constexpr UIDataInfo& panel = UIConst::AllianceSettingNamePanel;
  bool isTag = false;
  std::string text;
  std::function<void(const std::string&)> taken = {};  // called once the server has it
};

// Tag or name: changed on the server before anybody hears of it.
class AllianceSettingNamePanel : public PanelWith<AllianceNameEditor> {
  COMPONENT(AllianceSettingNamePanel, PanelWith<AllianceNameEditor>, basePopup, LabDes, input, LabCost,
            OnCreateButtonClick)
 protected:
  void Show(const AllianceNameEditor& editor) override;

 private:
  void OnCreateButtonClick();

  BasePopup* basePopup = nullptr;
  Label *LabDes = nullptr, *LabCost = nullptr;
  AllianceNameInput* input = nullptr;
  std::function<void(const std::string&)> action;
};

struct AllianceAnnouncementEditor {
  static constexpr UIDataInfo& panel = UIConst::AllianceSettingAnnouncemenPanel;
  std::string text;
  std::function<void(const std::string&)> taken = {};
};

// The announcement: whoever asked for it sends it.
class AllianceSettingAnnouncemenPanel : public PanelWith<AllianceAnnouncementEditor> {
  COMPONENT(AllianceSettingAnnouncemenPanel, PanelWith<AllianceAnnouncementEditor>, input, mark,
            OnCreateButtonClick)
 protected:
  void Show(const AllianceAnnouncementEditor& editor) override;
  void OnCreate() override;

 private:
  void OnValueChange(std::string typed, bool byPlayer);
  void OnCreateButtonClick();

  TextInput* input = nullptr;
  ValidMark* mark = nullptr;
  std::function<void(const std::string&)> action;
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
