// The finger that features lend the player: it shows where to tap, and is gone at the next touch.
//
//   GuidePanel::ShowGuid(button->object, true);   // false: for a moment only
#pragma once

#include "features/tutorial/GuidePointer.h"
#include "ui/PanelWith.h"

struct Hint {
  static constexpr UIDataInfo& panel = UIConst::guidePanel;
  Ref<SceneObject> target;
  bool stays = true;
};

class GuidePanel : public PanelWith<Hint> {
  COMPONENT(GuidePanel, PanelWith<Hint>, pointer)
 public:
  // Nothing while the tutorial speaks.
  static void ShowGuid(SceneObject* target, bool stays);
  // At a building or its sign, and at no button of a panel.
  static bool PointsIntoScene();

 protected:
  void Show(const Hint& hint) override;
  void OnFrame() override;

 private:
  GuidePointer* pointer = nullptr;
  bool permanent = false;
  float time_display = 0;  // seconds left
};
