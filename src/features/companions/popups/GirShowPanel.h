// Introduces a companion: her figure walks in from the side, and then her name and work appear. The tutorial
// opens it.
#pragma once

#include "engine/motion/Routine.h"
#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"
#include "world/panels/monsters/FigureView.h"

class GirShowPanel : public BaseUI {
  COMPONENT(GirShowPanel, BaseUI, girlName, nianling, zhiwu, model, textureback, nameGa, levelGa, jobGa,
            closeGa)
 public:
  void OnShow(const Args& args) override;

 private:
  Routine ShowGirl();

  Label *girlName = nullptr, *nianling = nullptr, *zhiwu = nullptr;  // and her age and work
  FigureView* model = nullptr;
  SceneObject* textureback = nullptr;
  Widget *nameGa = nullptr, *levelGa = nullptr, *jobGa = nullptr;
  SceneObject* closeGa = nullptr;
  RoutineHandle showing;
};
