// The quest line of the main screen: what the player does next, or the reward that waits. A tap claims it,
// leads to where the quest is done, or opens the chapter.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/Collider.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/quests/UserMission.h"

class QuestMain : public Component {
  COMPONENT(QuestMain, Component, des, yes, gouEffect, chapterEffect, icon, lb, rt, Click)
 public:
  const UserMission::Quest& Shown() const { return curDisplayInfo; }
  void Click();

  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnCreate() override;
  void OnEnable() override { RefreshData(); }
  void OnStart() override;
  void OnFrame() override;

 private:
  void RefreshData();
  UserMission::Quest GetMainPanelMission();
  std::string ChapterText() const;

  Label* des = nullptr;
  Image* icon = nullptr;
  SceneObject* yes = nullptr;                             // a reward waits
  Widget *gouEffect = nullptr, *chapterEffect = nullptr;  // glow then; the second one for chapters alone
  SceneObject *lb = nullptr, *rt = nullptr;               // the corners

  UserMission::Quest curDisplayInfo;
  UserMission::QuestList ChapterQuests;
  bool displayGetChapterReward = false;
  bool claims = false;  // what a tap does now; otherwise it leads away
};

// The current chapter, with the number of its quests whose rewards wait.
class QuestChapter : public Component {
  COMPONENT(QuestChapter, Component, chapterGa, num, redPoint, OpenChapterUI)
 public:
  void OpenChapterUI();

 protected:
  void OnStart() override;

 private:
  void ShowData();

  SceneObject* chapterGa = nullptr;
  Label* num = nullptr;
  SceneObject* redPoint = nullptr;
};
