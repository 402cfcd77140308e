// A row that tells of one condition, with a button that leads to where it can be met.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"

class PreContionItem : public Component {
  COMPONENT(PreContionItem, Component, contionLabel, icon, goButton, GoTO)
 public:
  // Without an action there is no button.
  void Init(const std::string& curvalue, const std::string& iconName, Action goTo);
  SceneObject* Button() const { return goButton ? goButton->object : object; }
  void GoTO() {
    if (GoTo) GoTo();
  }
  bool IsOptional(std::string_view field) const override { return field == "goButton"; }

 private:
  Label* contionLabel = nullptr;
  Image* icon = nullptr;
  ::Button* goButton = nullptr;
  Action GoTo;
};
