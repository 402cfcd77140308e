// The companions: all of them at the left, the chosen one in her garden, and pages about her that slide in
// from the right.
#pragma once

#include "features/companions/main/GirlList.h"
#include "features/companions/main/ThirdGirlPages.h"
#include "features/companions/shared/GirlMainPanel.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

class ThirdGirlPanel : public GirlMainPanel {
  COMPONENT(ThirdGirlPanel, GirlMainPanel, BaseTitle, Pages, Panel1, Panel2, Panel3, Panel4, Panel5,
            LeftLoopGrid, LabLock, BtnBuff, ResFlower, ResStar, Poker, girlPokerGame, BtnDisplay, BtnQuestion,
            ShowOrHidePoker)
 public:
  enum Page { Overview = 1, Profile, Level, Gifts, Skins };
  void OnShow(const Args& args) override;
  int GetShowGirl() const override { return ShowGirlId; }

  void ShowPage(Page page);
  int ShowPanel() const { return showPanel; }
  void ShowWorn();  // the first page, with the dress that she wears

 protected:
  void OnCreate() override;
  void OnWon() override;
  void OnDressing(bool isDressing) override;

 private:
  struct PageInfo;
  static const PageInfo kPages[];
  void Choose(int girl);
  void RefreshLabLock();
  void RefreshLeft();
  void OnTittleSelect(const Message& message);
  void OnPhotoSelect(const Message& message);
  void OnNewGirl(const Message& message);
  void BtnQuestion();
  void ShowOrHidePoker() { girlPokerGame->ShowOrHidePoker(); }

  ::BaseTitle* BaseTitle = nullptr;
  Widget* Pages = nullptr;  // at the right edge, as high as they may be
  ThirdGirlPanelPanel1* Panel1 = nullptr;
  ThirdGirlPanelPanel2* Panel2 = nullptr;
  ThirdGirlPanelPanel3* Panel3 = nullptr;
  ThirdGirlPanelPanel4* Panel4 = nullptr;
  ThirdGirlPanelPanel5* Panel5 = nullptr;
  UILoopGrid* LeftLoopGrid = nullptr;
  Label* LabLock = nullptr;
  SceneObject *BtnBuff = nullptr, *ResFlower = nullptr, *ResStar = nullptr, *Poker = nullptr;
  GirlPokerGame* girlPokerGame = nullptr;
  SceneObject* BtnDisplay = nullptr;  // the arrow that hides the cards

  std::vector<ThirdGirlPanelLeftData> loopData;
  int ShowGirlId = 0;
  int showPanel = 0;
  bool HaveExpend = true, NoExpend = true;  // the sections of the list are open
};
