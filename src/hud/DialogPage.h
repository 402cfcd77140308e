// Opens every shared dialog, toast and indicator with made-up contents: ./run --panel DialogPage.
#pragma once

#include "engine/widgets/Boxes.h"
#include "ui/BaseUI.h"

class DialogPage : public BasePanel {
  COMPONENT(DialogPage, BasePanel, grid, button, bag, Open)
 public:
  void OnShow(const Args& args) override;
  void Open(const std::string& name);

 private:
  Grid* grid = nullptr;
  SceneObject* button = nullptr;
  SceneObject* bag = nullptr;  // rewards fly there, as they do to the main screen's
};
