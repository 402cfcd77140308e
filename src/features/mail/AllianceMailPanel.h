// An officer writes to every member of the alliance.
#pragma once

#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"

class AllianceMailPanel : public BasePanel {
  COMPONENT(AllianceMailPanel, BasePanel, Title, Content, LabTitle, LabContent, BtnClick)
 public:
  void OnShow(const Args& args) override;

 private:
  void BtnClick();

  TextInput *Title = nullptr, *Content = nullptr;
  Label *LabTitle = nullptr, *LabContent = nullptr;  // how much there is room for
};
