/*
 * Fills a quest's row and carries out its two actions, the claim and the way to the quest. Init
 * stores the quest, and both actions work on the one stored last. A claim only sends the request;
 * the row looks different once Init runs again.
 */
#include "features/quests/panels/MissionItem.h"

#include "core/AudioManager.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(MissionItem)
REGISTER_COMPONENT(MissionCell)

void MissionItem::Init(const UserMission::Quest& quest) {
  // Stored even when the return below leaves the old texts standing, so the actions test the quest
  // again for themselves.
  mQuest = quest;
  if (!quest || !quest->IsValid()) return;
  const QuestInfo::Row row = *quest->FindRow();
  const QuestInfo::Texts texts = quest->GetDes();
  const bool isChapter = quest->type == QuestInfo::Chapter,
             isPlain = isChapter || quest->type == QuestInfo::Achieve;
  const std::string_view more = texts.des == texts.name ? std::string_view() : texts.des;
  mis_Name->SetText(isChapter ? texts.des : texts.name);
  mis_Des->SetText(isChapter ? quest->GetProcessStr()
                   : isPlain ? std::string(more)
                             : Text::Format("({0}) {1}", quest->GetProcessStr(), more));
  if (icon) icon->SetSprite(std::string(row.icon));
  RewardAmount::Fill(*rewardTable, row.reward, !isPlain);
  if (quest->type == QuestInfo::Daily) {
    if (auto* points = rewardTable->AddItem<RewardAmount>())
      points->InitSprite("Icon_small_027", Concat(row.score));
  }
  // A quest that is over loses the way there; then either the claim or the claimed mark takes its
  // place.
  btnGo->SetActive(!quest->IsOver());
  btnGet->SetActive(quest->IsReady());
  btn_geted->SetActive(quest->resutl == QuestInfo::Claimed);
  // By these names the tutorial finds them.
  btnGo->SetName(Concat(quest->id, "_go"));
  btnGet->SetName(Concat(quest->id, "_get"));
}

void MissionItem::RecieveData() {
  if (!mQuest || !mQuest->IsValid() || !mQuest->IsReady()) return;
  AudioManager::instance().PlayEffect(AudioManager::recieveReward);
  UserMission::instance().Mission_RecieveData(mQuest->type, mQuest->id);
}

void MissionItem::Goto() {
  if (mQuest && mQuest->IsValid()) mQuest->GoTo();
}
