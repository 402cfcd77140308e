// The companions one after another, each with four pages: roses, stars, dresses, and who she is. It opens
// while the server's switch 28 is off.
#pragma once

#include "features/companions/shared/GirlMainPanel.h"
#include "features/companions/tabbed/NewGirlPages.h"
#include "ui/widgets/BasePage.h"
#include "ui/widgets/TabBars.h"

class NewGirlPanel : public GirlMainPanel {
  COMPONENT(NewGirlPanel, GirlMainPanel, BaseTabNew, Panel1, Panel2, Panel3, Panel4, Page, LabName, LabLock,
            BtnLock, Poker, girlPokerGame, BtnDisplay, BtnLeftClick, BtnRightClick, BtnChangeNameClick,
            BtnLockClick, BtnQuestionClick, ShowOrHidePoker)
 public:
  void OnShow(const Args& args) override;
  int GetShowGirl() const override;
  void ShowPanel1() { BaseTabNew->SetTab(0); }

 protected:
  void OnCreate() override;
  void OnWon() override { TabClick(BaseTabNew->GetTab()); }
  void OnDressing(bool isDressing) override;

 private:
  struct Tab {
    std::string_view title, help;
    Component* (*Find)(const NewGirlPanel&);
    void (*Init)(NewGirlPanel&);
  };
  static const Tab kTabs[];

  void TabClick(int index);
  void Browse(int step);
  void BtnLeftClick() { Browse(-1); }
  void BtnRightClick() { Browse(1); }
  void BtnChangeNameClick() { ChangeName(); }
  void BtnLockClick() { WinHer(); }
  void BtnQuestionClick();
  void ShowOrHidePoker() { girlPokerGame->ShowOrHidePoker(); }
  void RefreshPage();
  void RefreshRight();
  void RefreshTips();

  ::BaseTabNew* BaseTabNew = nullptr;
  NewGirlPanelPanel1* Panel1 = nullptr;
  NewGirlPanelPanel2* Panel2 = nullptr;
  NewGirlPanelPanel3* Panel3 = nullptr;
  NewGirlPanelPanel4* Panel4 = nullptr;
  BasePage* Page = nullptr;
  Label *LabName = nullptr, *LabLock = nullptr;  // how she can be won
  SceneObject* BtnLock = nullptr;
  GirlPokerGame* girlPokerGame = nullptr;
  SceneObject *Poker = nullptr, *BtnDisplay = nullptr;  // all of the game, and the arrow that hides it

  std::vector<int> allGirl;
  int showGirlIndex = 0;
};
