/*
 * Picks one quest for the strip and lets a tap act on it by its kind and state. RefreshData gets
 * the quest from GetMainPanelMission, which also fills ChapterQuests and displayGetChapterReward,
 * so whatever reads those two has to come after it. Click works with the quest chosen last: it
 * opens the chapter's panel, leads to the task or claims the reward. QuestChapter separately
 * counts the chapter's quests that are ready.
 */
#include "hud/QuestMain.h"

#include "city/ring/BuildingFunctionPanel.h"
#include "city/view/HomeMap.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "hud/MainBtnCityGuid.h"
#include "ui/Refresher.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(QuestMain)
REGISTER_COMPONENT(QuestChapter)

namespace {

// Gives the first match in the order of the list, or null when no quest is in that state.
UserMission::Quest FirstIn(const UserMission::QuestList& quests, int state) {
  auto found = std::ranges::find(quests, state, [](auto& quest) { return quest->resutl; });
  return found == quests.end() ? nullptr : *found;
}

void OpenChapterPanel() {
  UIManager::instance().OpenUI(UIConst::chapterMissionPanel);
}

}  // namespace

void QuestMain::OnCreate() {
  Refresher::On(this,
                {MsgDef::MSG_MAINQUEST_UPDATE, MsgDef::MSG_CHAPTERQUEST_UPDATE,
                 MsgDef::MSG_CHAPTERQUEST_INFO_UPDATE, MsgDef::MSG_QUEUE_UPDATE, MsgDef::MSG_LANGUAGE_CHANGE},
                &QuestMain::RefreshData);
}

void QuestMain::OnStart() {
  constexpr float kDim = 0.6f, kSeconds = 0.7f;
  // Each glow goes to 0.6 and back to 1 in 1.4 seconds, without end. The loops are started once
  // here; RefreshData only switches the widgets on and off.
  for (Widget* glow : {gouEffect, chapterEffect}) {
    Sequence()
        .Append(Tween::Alpha(glow, kDim, kSeconds))
        .Append(Tween::Alpha(glow, 1, kSeconds))
        .Loops(-1)
        .Play();
  }
}

// Rewards come first, those of the chapter before all others.
UserMission::Quest QuestMain::GetMainPanelMission() {
  UserMission& missions = UserMission::instance();
  // Both are reset before the early returns, so nothing of an earlier chapter is left when there
  // is no quest.
  displayGetChapterReward = false;
  ChapterQuests.clear();
  // Asks for the chapter's info and gives no quest for now; a message named in OnCreate has to
  // bring the next try.
  if (!missions.ChapterQuestInfo) return missions.Mission_Chapter_GetInfo(), nullptr;
  if (!missions.CurrentChapter()) return nullptr;
  ChapterQuests = missions.CurrentChapterQuests();
  // all_of is true for an empty list, so without the test for empty, front() below would be called
  // on a list with no quests.
  displayGetChapterReward = !missions.IsChapterLineOver() && !ChapterQuests.empty() &&
                            std::ranges::all_of(ChapterQuests, [](auto& quest) { return quest->IsOver(); });
  if (displayGetChapterReward) return ChapterQuests.front();
  if (auto ready = FirstIn(ChapterQuests, QuestInfo::Claimable)) return ready;
  const UserMission::Quest main = missions.GetMainDisplayMission();
  if (main && main->IsReady()) return main;
  // A waiting quest of the chapter goes before a main quest that isn't ready, but after one that
  // is. Without either, the result is null.
  const UserMission::Quest next = FirstIn(ChapterQuests, QuestInfo::Waiting);
  return next ? next : main;
}

std::string QuestMain::ChapterText() const {
  auto* chapter = UserMission::instance().CurrentChapter();
  // Needs a quest in curDisplayInfo; RefreshData calls this only for one of the chapter kind. With
  // two of five quests over, the text ends in (2/5).
  auto* row = ConfigLoader::Row<ConfMissionChapterCondition>(curDisplayInfo->id);
  if (!chapter || !row) return "";
  const auto over = std::ranges::count_if(ChapterQuests, [](auto& quest) { return quest->IsOver(); });
  return Text::Format(
      "[{0}] {1} ({2}/{3})",
      Text::Format(Language::GetLang("chapter_index"), NumberUtils::GetRomanNumerals(row->Chapter)),
      Language::GetLang(chapter->Name), over, ChapterQuests.size());
}

void QuestMain::RefreshData() {
  curDisplayInfo = GetMainPanelMission();
  const bool isChapter = curDisplayInfo && curDisplayInfo->type == QuestInfo::Chapter;
  // When the whole chapter is over, its first quest stands for it and counts as ready here
  // whatever its own IsReady says.
  const bool isReady = curDisplayInfo && (curDisplayInfo->IsReady() || displayGetChapterReward);
  // claims tells whether a tap would claim a reward, which it doesn't for a chapter. Input::Drop
  // is called only when that ends; going from one such reward straight to the next leaves it out.
  const bool claimed = std::exchange(claims, isReady && !isChapter);
  if (claimed && !claims) Input::Drop(object);
  gouEffect->SetActive(isReady);
  chapterEffect->SetActive(isReady && isChapter);
  if (curDisplayInfo) {
    des->SetText(isChapter ? ChapterText() : curDisplayInfo->GetDes().des);
    yes->SetActive(isReady);
    if (auto row = curDisplayInfo->FindRow()) icon->SetSprite(std::string(row->icon));
    // Asks at once instead of waiting for the guide's pause to run out.
    if (auto* guide = Get<QuestGuid>()) guide->PointIfNeeded();
  }
  icon->SetActive(!UserMission::instance().IsChapterLineOver());
}

void QuestMain::Click() {
  if (HomeMap::instance) HomeMap::instance->ClearOnBuilding();
  // The local goes on naming the quest that was tapped, even if a call below leads to a refresh of
  // curDisplayInfo.
  const UserMission::Quest quest = curDisplayInfo;
  if (!quest || !quest->IsValid()) return;
  // Tested before IsReady, so a chapter's quest opens the panel even when its reward is ready.
  if (quest->type == QuestInfo::Chapter) return OpenChapterPanel();
  if (!quest->IsReady()) return quest->GoTo();
  AudioManager::instance().PlayEffect(AudioManager::recieveReward);
  UserMission::instance().Mission_RecieveData(quest->type, quest->id);
}

// Buttons of a building's ring that lie over the strip get their taps.
void QuestMain::OnFrame() {
  auto* ring = UIManager::instance().Get<BuildingFunctionPanel>(UIConst::buildingFunctionPanel);
  const bool isCovered = ring && ring->IsRunning() && ring->IsInWidget(*lb, *rt);
  // Equal values mean that the collider is in the wrong state: enabled while covered, or disabled
  // while free. It is set only then, not on every frame.
  if (Get<Collider>()->IsEnabled() == isCovered) Get<Collider>()->SetEnabled(!isCovered);
}

// ---- the chapter

void QuestChapter::OnStart() {
  Refresher::On(this, {MsgDef::MSG_CHAPTERQUEST_INFO_UPDATE, MsgDef::MSG_CHAPTERQUEST_UPDATE},
                &QuestChapter::ShowData);
  ShowData();
}

void QuestChapter::ShowData() {
  UserMission& missions = UserMission::instance();
  // Without the info the widgets stay as they are until a message calls this again.
  if (!missions.ChapterQuestInfo) return missions.Mission_Chapter_GetInfo();
  chapterGa->SetActive(!missions.IsChapterLineOver());
  const UserMission::QuestList quests = missions.CurrentChapterQuests();
  const auto ready = std::ranges::count_if(quests, [](auto& quest) { return quest->IsReady(); });
  num->SetText(Concat(ready));
  redPoint->SetActive(ready > 0);
}

void QuestChapter::OpenChapterUI() {
  if (HomeMap::instance) HomeMap::instance->ClearOnBuilding();
  if (!UserMission::instance().IsChapterLineOver()) OpenChapterPanel();
}
