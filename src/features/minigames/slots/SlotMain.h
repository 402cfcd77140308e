// The slot machine. A spin is settled with the server as it starts; what turns afterwards only shows it.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/minigames/slots/SlotLines.h"
#include "features/minigames/slots/SlotReel.h"
#include "features/minigames/slots/SlotUtils.h"
#include "ui/BaseUI.h"
#include "ui/widgets/UILableWithCtrButton.h"

class SlotMain : public BasePanel {
  COMPONENT(SlotMain, BasePanel, chipNum, costValue, winLineChip, winLineNode, totalWinChip, totalWinChipNode,
            totalWinEffect, lostNode, mag, line, startBtn, pickers, reels, connectLineContainers, OnSlotStart,
            OnClickLineTableButton, OnClickWinListButton, OnClickRankButton, OnClickChipButton,
            OnClickLabelWithBtn)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void OnSlotStart();
  void OnClickLineTableButton();
  void OnClickWinListButton();
  void OnClickRankButton();
  void OnClickChipButton();
  void OnClickLabelWithBtn();
  bool IsAwaiting(SceneObject& button) const;  // chips of the last spin or purchase

  void OnUpdateChip(const Message&) { ShowChips(); }
  void ShowChips();
  void UpdateCostValue();
  void OnUpdatLineValue();
  void UpdateRollerID();
  void Rest();  // with the reels where they would have stopped
  void ResetSlotState();
  void SwitchButtonState(bool state);
  void OnReelStopped();

  Routine Launch();
  Routine ShowWinLines();
  void ShowBoughtLines();  // between the reels, the last one brightest
  // For each piece of a pay line.
  template<class F>
  void ForPieces(int payLine, F&& function);

  int Lines() const { return static_cast<int>(line->Value()); }
  int64_t Bet() const { return static_cast<int64_t>(mag->Value()); }

  Label *chipNum = nullptr, *costValue = nullptr, *winLineChip = nullptr, *totalWinChip = nullptr;
  SceneObject *winLineNode = nullptr, *totalWinChipNode = nullptr, *lostNode = nullptr;
  Particles* totalWinEffect = nullptr;
  UILableWithCtrButton *mag = nullptr, *line = nullptr;  // the chips on a line, and how many lines
  Button* startBtn = nullptr;
  SceneObject* pickers = nullptr;
  std::vector<SlotReel*> reels;
  std::vector<SlotConnectLineContainer*> connectLineContainers;

  SlotUtils::WinLines winLines;
  SlotStops linesStopIndex{};
  SlotTable linesStopTable{};
  int64_t curTurnTotalWin = 0, curMag = 0;
  int rollerID = 0;
  int runningReels = 0;
};
