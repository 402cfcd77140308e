// The log console's button and panels.
#pragma once

#include "engine/widgets/TextInput.h"
#include "hud/tools/LogConsole.h"
#include "ui/BaseUI.h"
#include "ui/UIConst.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

class ConsoleButton : public BaseUI {
  COMPONENT(ConsoleButton, BaseUI, OnClickConsoleButton)
 public:
  void OnShow(const Args&) override {}

 private:
  void OnClickConsoleButton();
};

// Shows the first line of a log message, with a count from the second time on.
class VornConsoleItem : public LoopGridItem<ConsoleLine> {
  COMPONENT(VornConsoleItem, LoopGridItem<ConsoleLine>, logText, count, OnClickItem)
 protected:
  void Show(const ConsoleLine& line) override;

 private:
  void OnClickItem();
  Label *logText = nullptr, *count = nullptr;
  // A copy, as the line may have dropped out of the console's deques by the time of the click.
  ConsoleLine itemData;
};

// Without a VornConsoleData, Bind and Refresh return early and the grid stays as it is.
class VornConsolePanel : public BasePanel {
  COMPONENT(VornConsolePanel, BasePanel, loopGrid, detailScroll, detailLabel, collapseToggle, autoMoveToggle,
            btnGM, btnAccount, btnSlots, OnCollapseValueChange, OnAutoMoveValueChange, OnClickGMButton,
            OnClickChangeAccountButton, OnClickSlotSimulatorButton, OnClickMonsterResearchButton)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  // Points the grid at the deque that collapse selects, then refreshes.
  void Bind();
  void Refresh();
  void OnClickItem(const Message& message);
  void OnCollapseValueChange();
  void OnAutoMoveValueChange();
  // These three go through GoTo, so its tester check holds even apart from the hiding of their
  // buttons.
  void OnClickGMButton() { GoTo(UIConst::cmdPanel); }
  void OnClickChangeAccountButton() { GoTo(UIConst::vornChangeAccountPanel); }
  void OnClickSlotSimulatorButton() { GoTo(UIConst::SlotSimulatorPanel); }
  void OnClickMonsterResearchButton();
  void GoTo(UIDataInfo& panel);  // for testers only

  UILoopGrid* loopGrid = nullptr;
  SceneObject* detailScroll = nullptr;
  Label* detailLabel = nullptr;
  Toggle *collapseToggle = nullptr, *autoMoveToggle = nullptr;
  SceneObject *btnGM = nullptr, *btnAccount = nullptr, *btnSlots = nullptr;
  // Written only by the toggles' change handlers, so both begin as off in a new panel.
  bool collapse = false, autoMove = false;
};

// Logs in as the player of another account, by the game server's own ids.
class VornChangeAccountPanel : public BasePanel {
  COMPONENT(VornChangeAccountPanel, BasePanel, aidInput, pidInput, OnClickConfirm)
 public:
  void OnShow(const Args&) override {}

 private:
  void OnClickConfirm();
  // The aid must parse as a 64-bit whole number, while the pid is passed on as text.
  TextInput *aidInput = nullptr, *pidInput = nullptr;
};
