/*
 * Registers one Lesson that opens the daily challenge and the stages of training 4, and reports
 * the progress of the trainings.
 */
#include "features/events/training/DailyChallengeMonstersPanel.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

void OpenStages() {
  // Without a row for this type nothing is opened.
  if (auto* training = DailyChallengeManage::GetDailyTrainDataByType(4)) {
    UIManager::Open(TrainingStages{training});
  }
}

void Hold(Held& held) {
  // While the challenge is closed nothing is reported, even if AllTrainInfo still holds entries.
  if (!DailyChallengeManage::instance().IsDailyOpen()) return;
  for (auto& [type, training] : DailyChallengeManage::instance().AllTrainInfo)
    held(Concat("training ", type), training.Progress());
}

const Lesson training{
    {.open = {[] { UIManager::instance().OpenUI(UIConst::dailyChallengePanel); }, OpenStages},
     .middling = "train 4",
     .rich = "train 4 3; train 4",
     .held = Hold}};

}  // namespace
