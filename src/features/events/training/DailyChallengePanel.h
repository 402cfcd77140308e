// The daily trainings of the week: a card for each, which leads to its stages, its ranking and its chest.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "features/events/training/DailyChallengeManage.h"
#include "ui/BaseUI.h"

// Lays out the week as cards and holds the choice of one among them. A card gets its table row
// through Init, and a click on it goes up to the panel's Select, which tells each card whether it
// is the chosen one. The card keeps no flag for this; the state lies in whether its buttons show.
class DailyChallengePanel;

class DailyChallengeGridItem : public Component {
  COMPONENT(DailyChallengeGridItem, Component, dayLabel, nameLabel, processLabel, btnLabel, itemIcon, lightBg,
            black, box, buttons, completed, Bottom, closeTips, SelItem, OpenItemsPanel, OpenDetailPanel,
            LookCurRank, OpenBoxReward)
 public:
  void Init(const ConfDailyTrain::Item& training);
  void Select(bool isSelected);
  // Needs Init first, as it follows MItem without a check.
  bool IsToday() const { return DailyChallengeManage::IsToday(*MItem); }

 protected:
  void OnCreate() override;

 private:
  bool IsClosed() const;  // on this weekday nobody trains
  void Refresh();
  void SelItem();
  void OpenItemsPanel();
  void OpenDetailPanel();
  void LookCurRank();
  void OpenBoxReward();

  Label *dayLabel = nullptr, *nameLabel = nullptr, *processLabel = nullptr, *btnLabel = nullptr;
  Image* itemIcon = nullptr;
  SceneObject *lightBg = nullptr, *black = nullptr, *box = nullptr, *completed = nullptr;
  SceneObject* buttons = nullptr;  // of the selected card
  SceneObject *Bottom = nullptr, *closeTips = nullptr;
  // Points to the row given to Init, which must outlive the card; null before.
  const ConfDailyTrain::Item* MItem = nullptr;
};

class DailyChallengePanel : public BasePanel {
  COMPONENT(DailyChallengePanel, BasePanel, cards, OpenTotalProcessPanel, OpenDesPanel, OpenTotalRankPanel,
            OpenExchangeShopPanel)
 public:
  void OnShow(const Args&) override;
  // Null unselects all cards.
  void Select(DailyChallengeGridItem* card);

 private:
  void OpenTotalProcessPanel();
  void OpenDesPanel();
  void OpenTotalRankPanel();
  void OpenExchangeShopPanel();

  std::vector<DailyChallengeGridItem*> cards;  // one for each weekday
};
