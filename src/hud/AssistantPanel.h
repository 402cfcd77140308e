// The assistant at the lower left of the city: a figure with a speech bubble that says what is worth doing
// next, and a list of everything that the player can act on.
//
// What both tell comes from the features: AssistantHint.h.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "hud/AssistantPanelItem.h"
#include "ui/lists/UILoopGrid.h"

class AssistantPanel : public Component {
  COMPONENT(AssistantPanel, Component, OpenNode, BtnShow, BtnHide, Bg, LoopGrid, Bubble, LabBubble, Show,
            Hide, BtnShowClick, BtnHideClick)
 public:
  inline static Ref<AssistantPanel> instance;

  void Show();  // closes the list, if it is open
  void Hide();  // and keeps the bubble silent for a while

  int showText = 1;  // which of their two texts the rows show: 1 or 2

 protected:
  void OnCreate() override;
  void OnStart() override;

 private:
  void BtnShowClick() { Show(); }
  void BtnHideClick() { Hide(); }
  void RefreshOpenNode();  // he comes once the castle has grown
  void RefreshBubble();
  void RefreshUI();
  void TurnTexts();
  void HideUI();
  void ShowParts(bool isOpen);

  SceneObject* OpenNode = nullptr;  // all of him
  SceneObject *BtnShow = nullptr, *BtnHide = nullptr;
  SceneObject* Bg = nullptr;  // the list
  UILoopGrid* LoopGrid = nullptr;
  Widget* Bubble = nullptr;
  Label* LabBubble = nullptr;

  std::vector<AssistantPanelItemData> loopData;
};
