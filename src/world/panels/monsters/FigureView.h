// A frame in a panel in which a figure of the world map stands and moves.
#pragma once

#include "engine/widgets/Widget.h"

class FigureView : public Component {
  COMPONENT(FigureView, Component)
 public:
  // As large as the frame allows. Its model may have to be loaded first.
  void Show(const std::string& model);

  std::vector<const ClassInfo*> Companions() const override { return {&Widget::StaticClass()}; }

 protected:
  void OnDisable() override { Clear(); }

 private:
  void Place(SceneObject* stored);
  void Clear();

  std::string modelName;  // shown, or on its way
  Ref<SceneObject> figure;
};
