/*
 * Shows how training battles ended, in two panels. The panel of past battles asks the server for
 * the records each time it is shown, sorts the answer and has its grid draw one line for each. A
 * click on a line opens the detail panel with that record, which it fills from the record itself,
 * the player's own data and the config tables.
 */
#include "features/events/training/DailyChallengeResults.h"

#include "core/AudioManager.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/mail/battle/BuffRows.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(DailyChallengeResultDetailPanel)
REGISTER_COMPONENT(DailyChallengeTotalResultGridItem)
REGISTER_COMPONENT(DailyChallengeTotalResultPanel)

// ---- one battle

void DailyChallengeResultDetailPanel::Show(const TrainingResult& result) {
  const pb::DailyTrainFightResultInfo& fight = result.fight;
  const bool isWon = fight.result() == TrainingResult::kWon;
  // Whatever isn't a win gets the second sound, even a result that is neither kWon nor kLost.
  AudioManager::instance().PlayEffect(isWon ? AudioManager::dailyChallenge_6
                                            : AudioManager::dailyChallenge_7);
  success->SetActive(isWon);
  // Tested by itself and not as the opposite of a win: with an unknown result neither sign is
  // shown.
  fail->SetActive(fight.result() == TrainingResult::kLost);
  const pb::UserGeneralMsg& self = UserGeneral::instance().UserGeneralMsg();
  playericon->Init(self);
  playerName->SetText(self.name());
  ShowEnemy(fight);
  playerDeath->SetText(NumberUtils::GetNumberFormatComma(fight.deadamount()));
  enemyDeath->SetText(NumberUtils::GetNumberFormatComma(fight.enemydeadamount()));
  // Rows are added below, so those of an earlier battle have to go first.
  UiUtils::Clear(buffGrid);
  for (int id : DailyChallengeManage::BuffIds()) {
    MailCompareItem::AddTo(buffGrid)->ShowBuff(id, DailyChallengeManage::ValueOf(fight.mybufflist(), id),
                                               DailyChallengeManage::ValueOf(fight.enermybufflist(), id));
  }
}

void DailyChallengeResultDetailPanel::ShowEnemy(const pb::DailyTrainFightResultInfo& fight) {
  // Emptied first, because either lookup below can fail and the name of an earlier enemy would
  // then stay.
  enemyName->SetText("");
  auto* stage = ConfigLoader::Row<ConfDailyTrainStage>(fight.id());
  if (!stage) return;
  enemyIcon->SetSprite(DailyChallengeManage::PortraitOf(*stage));
  if (auto* training = DailyChallengeManage::GetDailyTrainDataByType(fight.type())) {
    enemyName->SetText(
        Concat('[', Language::GetLang(training->Name), "] ", DailyChallengeManage::NameOf(*stage)));
  }
}

// ---- those of the past

void DailyChallengeTotalResultGridItem::Show(const pb::DailyTrainFightResultInfo& fight) {
  const bool isWon = fight.result() == TrainingResult::kWon;
  time->SetText(TimeUtils::FormatTime(fight.time()));
  auto* training = DailyChallengeManage::GetDailyTrainDataByType(fight.type());
  auto* stage = ConfigLoader::Row<ConfDailyTrainStage>(fight.id());
  const char* text = isWon ? "dailytrain_record_success" : "dailytrain_record_fail";
  // The text needs both the training's name and the stage's number; if either row is missing the
  // line has no text.
  uILabel->SetText(training && stage ? Text::Format(Language::GetLang(text),
                                                    Language::GetLang(training->Name), stage->Stage)
                                     : "");
  uILabel->SetColor(isWon ? Theme::kGood : Theme::kWarning);
}

void DailyChallengeTotalResultGridItem::ItemClick() {
  if (IsIndexExit()) UIManager::Open(TrainingResult{m_datas.At<pb::DailyTrainFightResultInfo>(m_index)});
}

void DailyChallengeTotalResultPanel::OnCreate() {
  // The grid gets the address of AllResult, so the vector is refilled in place and RefreshData
  // called afterwards.
  loopGrid->CreateScrollView<DailyChallengeTotalResultGridItem>(&AllResult);
}

void DailyChallengeTotalResultPanel::OnShow(const Args&) {
  Ask(this, ProtoDef::DailyTrainBattleRecord, pb::EmptyReq(), [this](const auto& told) {
    AllResult.assign(told.resultlist().begin(), told.resultlist().end());
    // Times 100, 300, 200 become 300, 200, 100. Records of the same time keep the server's order.
    std::ranges::stable_sort(AllResult, std::greater(), &pb::DailyTrainFightResultInfo::time);
    noneYet->SetActive(AllResult.empty());
    loopGrid->RefreshData();
  });
}
