/*
 * Fills the week's cards from the ConfDailyTrain table and lets the player pick one, whose buttons
 * lead on to stages, details, ranking or chest. OnShow first draws the cards from what the manager
 * already holds and selects today's, then calls Daily_GetInfo for news. Each card listens for the
 * updates itself and redraws, so the panel doesn't pass them on.
 */
#include "features/events/training/DailyChallengePanel.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "features/events/center/PopUpActivityDesc.h"
#include "features/events/training/DailyChallengeMonstersPanel.h"
#include "features/events/training/DailyChallengePopups.h"
#include "features/events/training/DailyChallengeRankingPanel.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(DailyChallengeGridItem)
REGISTER_COMPONENT(DailyChallengePanel)

// ---- a training's card

void DailyChallengeGridItem::OnCreate() {
  Refresher::On(this, {MsgDef::DAILY_TRAIN_INFO_UPDATE, MsgDef::DAILY_TRAIN_BOX},
                &DailyChallengeGridItem::Refresh);
}

void DailyChallengeGridItem::Init(const ConfDailyTrain::Item& training) {
  MItem = &training;
  dayLabel->SetText(DailyChallengeManage::DayOf(training));
  nameLabel->SetText(Language::GetLang(training.Name));
  itemIcon->SetSprite(std::string(training.Icon));
  Select(false);
  Refresh();
}

bool DailyChallengeGridItem::IsClosed() const {
  constexpr int kRestDay = 6;
  return MItem->Day == kRestDay;
}

void DailyChallengeGridItem::Refresh() {
  // An update can reach a card that has had no Init, such as one beyond the end of the table.
  if (!MItem) return;
  const DailyTraining* training = DailyChallengeManage::instance().Find(MItem->Type);
  const bool isOpen = training && training->IsOpen();
  black->SetActive(IsClosed());
  closeTips->SetActive(IsClosed());
  // Hidden on a closed card, unless the training is open all the same.
  Bottom->SetActive(!IsClosed() || isOpen);
  lightBg->SetActive(isOpen);
  btnLabel->SetText(Language::GetLang(isOpen ? "dailyChallengeAttack" : "dailyChallengeLook"));
  processLabel->SetText(training ? training->Progress() : "0/0");
  box->SetActive(training && training->HasBox());
  const int stages = training ? training->info.stagemax() : 0;
  // stages is above 0 only if training was found, so the test also guards the pointer. It keeps a
  // training without stages from counting as completed, since 0 >= 0 would hold.
  completed->SetActive(stages > 0 && training->info.process() >= stages);
}

void DailyChallengeGridItem::Select(bool isSelected) {
  buttons->SetActive(isSelected);
}

void DailyChallengeGridItem::SelItem() {
  // A click doesn't select a closed card; OnShow still can, if it is today's.
  if (IsClosed()) return UIManager::Tell("daily_challenge_Item_Close_Tips");
  object->InParents<DailyChallengePanel>()->Select(this);
}

void DailyChallengeGridItem::OpenItemsPanel() {
  UIManager::Open(TrainingStages{MItem});
}
void DailyChallengeGridItem::OpenDetailPanel() {
  UIManager::Open(TrainingDetails{MItem});
}
void DailyChallengeGridItem::LookCurRank() {
  UIManager::Open(TrainingRanking{MItem->Type});
}
void DailyChallengeGridItem::OpenBoxReward() {
  UIManager::Open(TrainingChest{MItem});
}

// ---- the week

void DailyChallengePanel::OnShow(const Args&) {
  auto& trainings = ConfigLoader::Get<ConfDailyTrain>().dict;
  DailyChallengeGridItem* today = nullptr;
  for (size_t i = 0; i < cards.size(); ++i) {
    // With more cards than rows the rest stay hidden and get no Init; with more rows than cards
    // the surplus rows are left out.
    cards[i]->SetActive(i < trainings.size());
    if (i >= trainings.size()) continue;
    cards[i]->Init(trainings.begin()[i]);
    if (cards[i]->IsToday()) today = cards[i];
  }
  // today is null if no card is today's; no card equals null, so all end up unselected.
  Select(today);
  DailyChallengeManage::instance().Daily_GetInfo();
  AudioManager::instance().PlayEffect(AudioManager::dailyChallenge_1);
}

void DailyChallengePanel::Select(DailyChallengeGridItem* card) {
  for (DailyChallengeGridItem* each : cards) each->Select(each == card);
}

void DailyChallengePanel::OpenTotalProcessPanel() {
  UIManager::instance().OpenUI(UIConst::dailyChallengeTotalProcessPanel);
}

void DailyChallengePanel::OpenDesPanel() {
  ActivityRules rules;
  rules.title = Language::GetLang("dailyChallengeName");
  rules.subTitle = Language::GetLang("common.activity.infotitle");
  rules.text = Language::GetLang("dailyChallengeDesTittle");
  UIManager::Open(rules);
}

void DailyChallengePanel::OpenTotalRankPanel() {
  UIManager::Open(TrainingRanking{});
}

void DailyChallengePanel::OpenExchangeShopPanel() {
  UIManager::instance().OpenUI(UIConst::eventItemShopPanel);
}
