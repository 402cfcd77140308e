/*
 * Shows one stage of a training: who waits there, with how many soldiers, and whether it is locked
 * or already passed. Its button either moves on to the next stage in the same panel or sends
 * DAILY_TRAIN_STARTBATTLE with the stage's row id. The stage map listens for that message and
 * opens the march panel, so no battle is started here.
 */
#include "features/events/training/DailyChallengeMonsterDetailPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/training/DailyChallengeMarchPanel.h"

REGISTER_COMPONENT(DailyChallengeMonsterDetailPanel)

void DailyChallengeMonsterDetailPanel::Show(const TrainingStage& shown) {
  mData = shown.stage;
  icon->SetSprite(DailyChallengeManage::PortraitOf(*mData));
  monsterNameLabel->SetText(DailyChallengeManage::NameOf(*mData));
  const DailyTraining* training = DailyChallengeManage::instance().Find(mData->Type);
  const bool isLocked = training && training->IsLocked(mData->Stage);
  unlock->SetActive(isLocked);
  Finish->SetActive(training && mData->Stage <= training->info.process());
  btnLabel->SetText(Language::GetLang(isLocked ? "mail_system_3" : "dailyChallengeAttack"));
  int64_t soldiers = 0;
  if (auto* troop = ConfigLoader::Row<ConfTroop>(mData->Troop)) {
    for (auto [army, count] : TrainingMarch::ArmiesOf(*troop)) soldiers += count;
  }
  armynumLabel->SetText(Text::Format(Language::GetLang("dailyChallengeMonsterArmyInfo"),
                                     NumberUtils::GetNumberFormatComma(soldiers)));
}

void DailyChallengeMonsterDetailPanel::AttackMonster() {
  const DailyTraining* training = DailyChallengeManage::instance().Find(mData->Type);
  if (!training) return;
  if (training->IsLocked(mData->Stage)) {
    auto* next = DailyChallengeManage::StageOf(mData->Type, training->info.process() + 1);
    if (next) Show({next});
    return;
  }
  // Taken before CloseSelf, so that the message needs nothing from a panel that has just closed.
  const int id = mData->Id;
  CloseSelf();
  MsgDef::DAILY_TRAIN_STARTBATTLE.Send(id);
}
