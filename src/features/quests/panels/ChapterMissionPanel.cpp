/*
 * Shows the quests of the current chapter, claims its reward and leads over to the next chapter.
 * The list panel rebuilds itself from UserMission when it is shown and when one of its messages
 * comes, so a claim changes nothing here by itself. The reward panel opens the full-screen page as
 * it closes, and that page ends either in a tutorial group or in the list again.
 */
#include "features/quests/panels/ChapterMissionPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "features/tutorial/GuidePanel.h"
#include "features/tutorial/NoviceGuid.h"
#include "player/widgets/ShowGoods.h"
#include "proto/QuestMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ChapterMissionPanel)
REGISTER_COMPONENT(ChapterMissionRewardPanel)
REGISTER_COMPONENT(ChapterMissionFullScreenPanel)

namespace {

UserMission& Missions() {
  return UserMission::instance();
}

}  // namespace

void ChapterMissionPanel::OnCreate() {
  // With the tutorial its finger goes, and the one for this list may show.
  RefreshOn({MsgDef::MSG_CHAPTERQUEST_INFO_UPDATE, MsgDef::MSG_CHAPTERQUEST_UPDATE, MsgDef::ROLEGUIDCHANGE},
            &ChapterMissionPanel::QuestUpdateHandler);
  chaptersGrid->CreateScrollView<MissionCell>(&Quests);
}

void ChapterMissionPanel::OnShow(const Args&) {
  chaptersGrid->ResetToBegin();
  QuestUpdateHandler();
}

void ChapterMissionPanel::QuestUpdateHandler() {
  auto* chapter = Missions().CurrentChapter();
  if (!Missions().ChapterQuestInfo) Missions().Mission_Chapter_GetInfo();  // its answer comes back here
  basePopup->SetTitle(chapter ? Language::GetLang(chapter->Name) : "");
  Quests = Missions().CurrentChapterQuests();
  UserMission::Sort(Quests);
  chaptersGrid->RefreshData();
  ShowGoods(*chapterResGrid, chapter ? chapter->Reward : 0);
  // GetCanRecieve reads Quests, and PointAtNext takes row 0 of the grid for Quests.front(), so
  // both have to come after the sort and the refresh.
  btn_getchapterRewan->SetUsable(GetCanRecieve());
  PointAtNext();
}

bool ChapterMissionPanel::GetCanRecieve() const {
  // A quest can be over and still hold its reward, so unclaimed ones don't block the chapter;
  // GetReward claims them. For an empty list all_of is true, and the first two conditions decide
  // alone.
  return Missions().ChapterQuestInfo && !Missions().IsChapterLineOver() &&
         std::ranges::all_of(Quests, [](auto& quest) { return quest->IsOver(); });
}

void ChapterMissionPanel::GetReward() {
  if (!GetCanRecieve()) return;
  // With the chapter its quests leave the list, so what they still hold is claimed first.
  for (const UserMission::Quest& quest : Quests) {
    if (quest->IsReady()) Missions().Mission_RecieveData(quest->type, quest->id);
  }
  Missions().Mission_Chapter_GetReward(Missions().ChapterQuestInfo->id());
  CloseSelf();
}

// What can be claimed comes first in the list, then what there is to do.
void ChapterMissionPanel::PointAtNext() {
  if (Quests.empty()) return;
  SceneObject* first = chaptersGrid->GetIndexTr(0);
  // Without a row for the first quest only the chapter's button can be pointed at. A first quest
  // that is already claimed gets no finger either.
  auto* row = first ? first->Get<MissionCell>() : nullptr;
  if (row && Quests.front()->IsReady()) return GuidePanel::ShowGuid(row->missionItem->btnGet, true);
  if (GetCanRecieve()) return GuidePanel::ShowGuid(btn_getchapterRewan->object, true);
  if (row && !Quests.front()->IsOver()) GuidePanel::ShowGuid(row->missionItem->btnGo, true);
}

// ---- from one chapter to the next

void ChapterMissionRewardPanel::Show(const ChapterFinished& chapter) {
  auto* row = ConfigLoader::Row<ConfMissionChapter>(chapter.id);
  ShowGoods(*ItemGrid, row ? row->Reward : 0);
}

void ChapterMissionRewardPanel::CloseSelf() {
  PanelWith::CloseSelf();
  UIManager::instance().OpenUI(UIConst::chapterMissionFullScreenPanel);
}

void ChapterMissionFullScreenPanel::OnShow(const Args&) {
  constexpr float kAppears = 0.8f, kStays = 2.2f;
  if (auto* chapter = Missions().CurrentChapter()) {
    label_name->SetText(Language::GetLang(chapter->Name));
    label_index->SetText(
        Text::Format(Language::GetLang("chapter_index"), NumberUtils::GetRomanNumerals(chapter->Chapter)));
    nextNovice = chapter->nextNovice;
  }
  content->SetAlpha(0);
  // The page closes by itself after 0.8 + 2.2 = 3 seconds. The Ref is tested because the panel may
  // be gone by then.
  Sequence()
      .Append(Tween::Alpha(content, 1, kAppears))
      .Pause(kStays)
      .OnComplete([self = Ref<ChapterMissionFullScreenPanel>(this)] {
        if (self) self->CloseSelf_ToOpenPanel();
      })
      .Play();
}

void ChapterMissionFullScreenPanel::CloseSelf_ToOpenPanel() {
  Tween::KillAll(content->object);
  // The exchange empties CloseCallBack before the call, so a second run can't call it again, and
  // one that the callback itself sets is kept.
  if (auto callBack = std::exchange(CloseCallBack, nullptr)) callBack();
  CloseSelf();
  if (nextNovice != 0) return NoviceGuid::instance().Play(nextNovice);
  UIManager::instance().OpenUI(UIConst::chapterMissionPanel);
}
