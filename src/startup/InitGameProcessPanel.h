// The full-screen panel of the start-up: which of its ten steps is going on, how far it is, and a tip to
// read.
//
// The steps are set from outside, and not in the order of their numbers. The last one sends
// "MSG_LOAD_CITY_SCENE", once.
#pragma once

#include "core/LoadingProgress.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"

class InitGameProcessPanel : public Component {
  COMPONENT(InitGameProcessPanel, Component, processTip, helpTips, LabVer, ResVer, AccountId, loadingBar,
            service, ConnectGM)
 public:
  int Progress() const { return progress; }  // -1 before the first step
  void SetLoadingProgress(LoadingProgress step) {
    progress = static_cast<int>(step);
    trouble.clear();
  }
  // What keeps the step from ending: stands in place of its text, until the next one.
  void SetTrouble(std::string text) { trouble = std::move(text); }
  bool HasTrouble() const { return !trouble.empty(); }
  // A text of the player's language that is built into the program.
  static std::string GetProcessStr(const std::string& key);
  void ConnectGM();

 protected:
  void OnStart() override;
  void OnFrame() override;

 private:
  Routine ShowTips();
  void ShowNumbers();
  std::string StepText() const;

  Label *processTip = nullptr, *helpTips = nullptr, *LabVer = nullptr, *ResVer = nullptr,
        *AccountId = nullptr;
  ProgressBar* loadingBar = nullptr;
  SceneObject* service = nullptr;  // the way to the customer service, where there is one
  std::string trouble;
  int progress = -1;
  float passTime = 0;
  bool loadOk = false;
};
