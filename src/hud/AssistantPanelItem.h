// The rows of the assistant's list: a section's title, one thing to act on, or the line between two of them.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "hud/AssistantManager.h"
#include "ui/lists/LoopGridBaseItem.h"

// What a cell is told. Type picks the part that shows; Id names the thing to act on or, for a
// title, has the section in its thousands.
struct AssistantPanelItemData : ILoopGridItem {
  enum Kind { Title = 1, Content, Line };
  int Id = 0;
  int Type = Content;
};

class AssistantPanelItemContent : public Component {
  COMPONENT(AssistantPanelItemContent, Component, LabLeft, LeftIcon, LabCenter, Slider, LabSlider, LabRight,
            BtnGreen, LabBtnGreen, BtnBrown, LabBtnBrown, Press)
 public:
  void Init(int newId);

 protected:
  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  void RefreshUI();
  void ChangeText(const Message& message);  // to the bar's other one
  void Press();

  Label* LabLeft = nullptr;
  Image* LeftIcon = nullptr;
  Label* LabCenter = nullptr;
  ProgressBar* Slider = nullptr;
  Label *LabSlider = nullptr, *LabRight = nullptr;
  SceneObject *BtnGreen = nullptr, *BtnBrown = nullptr;
  Label *LabBtnGreen = nullptr, *LabBtnBrown = nullptr;

  // What each refresh asks AssistantManager for; Init sets it.
  int id = 0;
  float passed = 0;  // since it was asked last
  // The last answer, kept because ChangeText and Press need it between two refreshes.
  AssistantRow row;
  // The half of the text's fade that is running, out or in.
  TweenHandle tweenAlpha;
};

// One cell of the list. Show can be called again with another kind, so it sets the visibility of
// all three parts each time.
class AssistantPanelItem : public LoopGridItem<AssistantPanelItemData> {
  COMPONENT(AssistantPanelItem, LoopGridItem<AssistantPanelItemData>, Title, Icon, LabTitle, Content, Line)
 protected:
  void Show(const AssistantPanelItemData& data) override;

 private:
  SceneObject* Title = nullptr;
  Image* Icon = nullptr;
  Label* LabTitle = nullptr;
  AssistantPanelItemContent* Content = nullptr;
  SceneObject* Line = nullptr;
};
