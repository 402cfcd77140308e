// Every widget on one page, alive: ./run --widgets
#pragma once

#include "engine/DropDown.h"
#include "engine/ScrollView.h"
#include "engine/TextInput.h"
#include "ui/BaseUI.h"

class WidgetPage : public BasePanel {
  COMPONENT(WidgetPage, BasePanel, status, bar, choice, OnButton, OnToggle, OnSlide)
 public:
  void OnShow(const Args& args) override;

 private:
  void OnButton(const std::string& name);
  void OnToggle();
  void OnSlide();

  Label* status = nullptr;
  ProgressBar* bar = nullptr;
  DropDown* choice = nullptr;
  int taps = 0;
};
