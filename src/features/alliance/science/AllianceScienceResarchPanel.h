// One science of the alliance: members donate to the level that it is at, and an officer starts its research
// once enough has come together.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ProgressBar.h"
#include "features/alliance/science/AllianceScienceManage.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

struct AllianceScienceDonations {
  // Lets UIManager::Open find the window from the struct alone.
  static constexpr UIDataInfo& panel = UIConst::AllianceScienceResarchPanel;
  int id = 0;  // any row of the science
};

// Holds just the row it shows; records, donations and the recommendation stay in
// AllianceScienceManage, so closing the window loses nothing.
class AllianceScienceResarchPanel : public PanelWith<AllianceScienceDonations> {
  COMPONENT(AllianceScienceResarchPanel, PanelWith<AllianceScienceDonations>, titleLabel, scienceIcon,
            scienceDesLabel, recommendIcon, detailInfoButton, levelLabel, addLevelLabel, researchProgressBar,
            reserachProgressLabel, buffNameLabel, buffValueLabel, part2GO, donateProgressBar,
            donateProgressLabel, donateBonus1Icon, donateBonus2Icon, donateBonus3Icon,
            donateBonus1AmountLabel, donateBonus2AmountLabel, donateBonus3AmountLabel, donateButtons,
            goldDonateButton, goldDonateConsumeLabel, resDonateButton, resDonateIcon, resDonateConsumeLabel,
            bottomRightPart, donateTimesLabel, nextDnoteTimeLabel, researchButton, researchTimeLabel,
            bottomRightPart2, researchingProgressBar, reserachingProgressLabel, labelCriticalEffect,
            labelExpNumberEffect, OnGoldDonateButtonClick, OnResDonateButtonClick, OnResearchButtonClick,
            OnRecommendButtonClick, OnDetailInfoButtonClick)
 protected:
  // Sets what stays the same for all levels and leaves the rest to RefreshData.
  void Show(const AllianceScienceDonations& science) override;
  void OnCreate() override;
  void OnDisable() override;
  // Touches only the countdowns, but ends in a full RefreshData when research runs out.
  void SecUpdate() override;

 private:
  using Row = ConfAllianceResearch::Item;

  // Safe to call at any time after Show; without a row it does nothing.
  void RefreshData();
  void ShowLevel(const Row& row);
  void ShowDonations(const Row& row);
  void UpdateNextDonateTime();
  void UpdateResearchingRemainTime();
  void OnGoldDonateButtonClick();
  void OnResDonateButtonClick();
  void OnResearchButtonClick();
  void OnRecommendButtonClick();
  void OnDetailInfoButtonClick();
  // Sends the donation without checking or taking payment, so it is called only from the callbacks
  // of GoldPrices.
  void Donate(AllianceScienceManage::Gift type);
  // Takes the multiplier that Research hands to its callback, at least 1.
  void ShowGain(int criticalStrike);

  BasePopup* titleLabel = nullptr;
  Image *scienceIcon = nullptr, *donateBonus1Icon = nullptr, *donateBonus2Icon = nullptr,
        *donateBonus3Icon = nullptr, *resDonateIcon = nullptr;
  // The last two, labelCriticalEffect and labelExpNumberEffect, are hidden except while ShowGain
  // animates them.
  Label *scienceDesLabel = nullptr, *levelLabel = nullptr, *addLevelLabel = nullptr, *buffNameLabel = nullptr,
        *buffValueLabel = nullptr, *donateBonus1AmountLabel = nullptr, *donateBonus2AmountLabel = nullptr,
        *donateBonus3AmountLabel = nullptr, *goldDonateConsumeLabel = nullptr,
        *resDonateConsumeLabel = nullptr, *donateTimesLabel = nullptr, *nextDnoteTimeLabel = nullptr,
        *researchTimeLabel = nullptr, *reserachProgressLabel = nullptr, *donateProgressLabel = nullptr,
        *reserachingProgressLabel = nullptr, *labelCriticalEffect = nullptr, *labelExpNumberEffect = nullptr;
  // bottomRightPart shows while donations are taken and bottomRightPart2 while research runs,
  // never both. Whether bottomRightPart2 is active also tells UpdateResearchingRemainTime if there
  // is a countdown to draw.
  SceneObject *recommendIcon = nullptr, *detailInfoButton = nullptr, *part2GO = nullptr,
              *donateButtons = nullptr, *bottomRightPart = nullptr, *bottomRightPart2 = nullptr;
  ProgressBar *researchProgressBar = nullptr, *donateProgressBar = nullptr, *researchingProgressBar = nullptr;
  // The two donate buttons sit under different rules: gold is hidden for the last science,
  // resources become unusable when no donations are left.
  Button *goldDonateButton = nullptr, *resDonateButton = nullptr, *researchButton = nullptr;
  // Points into the research table and is replaced as the line moves up a level. Null before Show
  // and when the id has no row, which is why the button handlers test it.
  const Row* m_ScienceInfoItem = nullptr;
};
