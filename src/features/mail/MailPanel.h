// The mailbox: its tabs, the mails of one of them, and the chosen mail beside them.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/mail/UserMail.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

class MailInfoBase;

struct MailToShow {
  static constexpr UIDataInfo& panel = UIConst::mailPanel;
  int64_t mailId = 0;  // 0: the newest
  MailTab tab = MailTab::BATTLE;
  static MailToShow From(const Args& args) { return {args[0].ToInt(), args[1].Or(MailTab::BATTLE)}; }
};

class MailPanelItem : public LoopGridItem<MailRow> {
  COMPONENT(MailPanelItem, LoopGridItem<MailRow>, Icon, LabTitle, LabSubTitle, LabTime, LabCount, TrRedPoint,
            TrGift, TrSelect, Choose)
 public:
  static int64_t KeyOf(const MailRow& row) { return row.mail->KeyInList(); }
  void FindItem() override { shown = 0; }
  void FillItem(const RowList& datas, int index, int newGridIndex, int newLineIndex) override;

 protected:
  void Show(const MailRow& row) override;

 private:
  void Choose();

  int64_t shown = 0;  // the key of its row
  TweenHandle slide;  // into its place, when it begins to show another row

  Image* Icon = nullptr;
  Label *LabTitle = nullptr, *LabSubTitle = nullptr, *LabTime = nullptr;
  Label* LabCount = nullptr;  // of mails that are listed together
  SceneObject *TrRedPoint = nullptr, *TrGift = nullptr, *TrSelect = nullptr;
};

class MailPanel : public PanelWith<MailToShow> {
  COMPONENT(MailPanel, PanelWith<MailToShow>, Tab, Grid, HaveMail, NoMail, BtnTranslate, BtnShare,
            FavoriteNormal, FavoriteStar, InfoPanelNode, NoReport, BtnReadAllClick, BtnDeleteAllClick,
            BtnDeleteClick, BtnFavoriteClick, BtnTranslateClick, BtnShareClick)
 public:
  void Choose(int64_t key);
  bool IsChosen(const MailRow& row) const { return row.mail->KeyInList() == chosen; }

 protected:
  void OnCreate() override;
  void Show(const MailToShow& wanted) override;

 private:
  void TabClick(int place);
  void ShowTab();
  void ShowNumbers();
  void ShowChosen(const MailRow& row);
  void ShowButtons(const UserMailMsg& mail);
  void ShowView(std::vector<MailPtr> mails, const ReportPtr& report);
  void RemoveView();
  MailPtr Chosen() const { return inView.empty() ? nullptr : inView.front(); }

  void BtnReadAllClick();
  void BtnDeleteAllClick();
  void BtnDeleteClick();
  void BtnFavoriteClick();
  void BtnTranslateClick();
  void BtnShareClick();

  BaseTabNew* Tab = nullptr;
  UILoopGrid* Grid = nullptr;
  SceneObject *HaveMail = nullptr, *NoMail = nullptr;
  SceneObject *BtnTranslate = nullptr, *BtnShare = nullptr;
  SceneObject *FavoriteNormal = nullptr, *FavoriteStar = nullptr;
  SceneObject *InfoPanelNode = nullptr, *NoReport = nullptr;

  MailTab curTab = MailTab::None;
  std::vector<MailRow> rows;
  int64_t wantedMail = 0;  // by whoever has opened the mailbox
  int64_t chosen = 0;      // the row's key; 0: none
  int place = 0;           // where it stands, so that its neighbour follows it when it goes

  Ref<MailInfoBase> view;
  std::vector<MailPtr> inView;  // the chosen mail, or all that are listed with it
};
