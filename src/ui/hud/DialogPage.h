// Opens every shared dialog, toast and indicator with made-up contents: ./run --widgets, then "Dialogs".
#pragma once

#include "engine/Boxes.h"
#include "ui/BaseUI.h"

class DialogPage : public BasePanel {
  COMPONENT(DialogPage, BasePanel, grid, button, Open)
 public:
  void OnShow(const Args& args) override;
  void Open(const std::string& name);

 private:
  Grid* grid = nullptr;
  SceneObject* button = nullptr;
};
