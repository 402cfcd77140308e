/*
 * Fills three popups: the daily chest of one training, a training with its buffs and arrows to its
 * neighbours, and a list of progress in all of them. Each draws from the table row and adds the
 * player's own numbers from the manager, with a fallback where the manager has no entry. The chest
 * also listens after it is shown: BtnClick just asks for the reward, and the popup closes when a
 * message tells that it has been claimed.
 */
#include "features/events/training/DailyChallengePopups.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "player/Rewards.h"
#include "player/widgets/BuffCommon.h"

REGISTER_COMPONENT(DailyChallengePanelBoxPanel)
REGISTER_COMPONENT(DailyChallengeItemDetailPanel)
REGISTER_COMPONENT(DailyChallengeTotalProcessGridItem)
REGISTER_COMPONENT(DailyChallengeTotalProcessPanel)

// ---- the chest of the day

void DailyChallengePanelBoxPanel::OnCreate() {
  Listen(MsgDef::DAILY_TRAIN_BOX, &DailyChallengePanelBoxPanel::OnClaimed);
  RefreshOn({MsgDef::DAILY_TRAIN_INFO_UPDATE}, &DailyChallengePanelBoxPanel::CloseIfClaimed);
}

void DailyChallengePanelBoxPanel::Show(const TrainingChest& chest) {
  item = chest.training;
  ItemGrid->Clear();
  const DailyTraining* training = DailyChallengeManage::instance().Find(item->Type);
  const int passed = training ? training->info.process() : 0;
  Label1->SetText(Text::Format(Language::GetLang("dailyChallengeBoxPanel_2"),
                               DailyChallengeManage::DayOf(*item), Language::GetLang(item->Name),
                               NumberUtils::GetNumberFormatComma(passed)));
  Label2->SetText(Language::GetLang("dailyChallengeBoxPanel_3"));
  // The reward is that of the last stage passed: with process 4 it is stage 4's RewardDaily.
  // Without such a stage the grid stays as empty as Clear left it.
  if (auto* stage = DailyChallengeManage::StageOf(item->Type, passed)) {
    GetRewardPanelItem::Fill(*ItemGrid, Rewards::GetRewardMsgToDictionary(stage->RewardDaily));
  }
}

void DailyChallengePanelBoxPanel::BtnClick() {
  const DailyTraining* training = DailyChallengeManage::instance().Find(item->Type);
  // HasBox is asked at the click, as the popup can be open with no chest to claim.
  if (training && training->HasBox()) DailyChallengeManage::instance().Daily_GetTypeReward(item->Type);
}

// He may have claimed it without hearing of it.
void DailyChallengePanelBoxPanel::CloseIfClaimed() {
  // item is null until Show, and an update may come before that. A training that the manager
  // doesn't know leaves the popup open.
  const DailyTraining* training = item ? DailyChallengeManage::instance().Find(item->Type) : nullptr;
  if (training && !training->HasBox()) CloseSelf();
}

void DailyChallengePanelBoxPanel::OnClaimed(const Message& message) {
  if (item && MsgDef::DAILY_TRAIN_BOX.In(message) == item->Type) CloseSelf();
}

// ---- a training and the buffs that count in it

void DailyChallengeItemDetailPanel::Show(const TrainingDetails& details) {
  // The distance from the start of the table, so the third row gives 2. This holds only for a
  // pointer into the table itself, not for a copied row.
  shown = static_cast<int>(details.training - ConfigLoader::Get<ConfDailyTrain>().dict.begin());
  Refresh();
}

void DailyChallengeItemDetailPanel::Go(int step) {
  const int last = static_cast<int>(ConfigLoader::Get<ConfDailyTrain>().dict.size()) - 1;
  // With seven rows last is 6, so a step on from 6 stays there.
  shown = std::clamp(shown + step, 0, last);
  Refresh();
}

void DailyChallengeItemDetailPanel::Refresh() {
  auto& trainings = ConfigLoader::Get<ConfDailyTrain>().dict;
  const ConfDailyTrain::Item& row = trainings.begin()[shown];
  dayLabel->SetText(DailyChallengeManage::DayOf(row));
  nameLabel->SetText(Language::GetLang(row.Name));
  itemIcon->SetSprite(std::string(row.Icon));
  stateLabel->SetText(Language::GetLang(DailyChallengeManage::IsToday(row) ? "mission_processing"
                                                                           : "dailyChallengetimeoncoming"));
  btnPre->SetActive(shown > 0);
  btnNext->SetActive(shown + 1 < static_cast<int>(trainings.size()));
  buffGrid->Clear();
  const DailyTraining* training = DailyChallengeManage::instance().Find(row.Type);
  // By now the grid is cleared, so an unknown training shows no buffs instead of those of the row
  // before.
  if (!training) return;
  for (int id : DailyChallengeManage::BuffIds()) {
    buffGrid->AddItem<BuffCommon>()->Init(id, DailyChallengeManage::ValueOf(training->info.mybufflist(), id));
  }
}

// ---- all trainings

void DailyChallengeTotalProcessGridItem::Init(const ConfDailyTrain::Item& row) {
  itemIcon->SetSprite(Concat(row.Icon, "_small"));
  itemName->SetText(Language::GetLang(row.Name));
  const std::string rankName = Language::GetLang("common.myrank");
  const DailyTraining* training = DailyChallengeManage::instance().Find(row.Type);
  if (!training) {
    myLevel->SetText(rankName);
    processValue->SetText("--");
    process->SetValue(0);
    return;
  }
  const int rank = training->info.currentranking().rank();
  // Ranks count from 1; anything lower is shown as a dash.
  myLevel->SetText(rank < 1 ? Concat(rankName, " -") : Concat(rankName, ' ', rank));
  processValue->SetText(training->Progress());
  process->SetPart(training->info.process(), training->info.stagemax());
}

void DailyChallengeTotalProcessPanel::OnShow(const Args&) {
  processGrid->Clear();
  for (const ConfDailyTrain::Item& row : ConfigLoader::Get<ConfDailyTrain>().dict) {
    processGrid->AddItem<DailyChallengeTotalProcessGridItem>()->Init(row);
  }
}
