// The window of quests: the main lines with side quests, the quests of the day, and achievements.
#pragma once

#include "engine/widgets/ProgressBar.h"
#include "features/quests/panels/MissionItem.h"
#include "ui/PanelWith.h"
#include "ui/widgets/TabBars.h"

enum class MissionTab : int { Main, Daily, Achievements };

struct MissionsToShow {
  static constexpr UIDataInfo& panel = UIConst::missionPanel;
  MissionTab tab = MissionTab::Main;
  static MissionsToShow From(const Args& args) { return {static_cast<MissionTab>(args[0].ToInt())}; }
};

// A page follows its quests while it is shown, and is shown from the top each time.
class MissionPage : public Component {
  COMPONENT(MissionPage, Component, grid)
 protected:
  MissionPage() = default;
  void OnEnable() override;
  virtual void QuestUpdateHandler() = 0;
  UILoopGrid* grid = nullptr;
  UserMission::QuestList quests;
};

class MainMissionPanel : public MissionPage {
  COMPONENT(MainMissionPanel, MissionPage, main_Miss)
 protected:
  void OnCreate() override;

 private:
  void QuestUpdateHandler() override;
  void GetMainDatas();
  MissionItem* main_Miss = nullptr;
};

// A chest that opens with so many points of the day.
class DailyMissionChest : public Component {
  COMPONENT(DailyMissionChest, Component, icon, effect, points, Tap)
 public:
  void Init(int newIndex, int threshold);
  void Tap();

 private:
  Image* icon = nullptr;
  SceneObject* effect = nullptr;
  Label* points = nullptr;
  int index = 0;
};

class DailyMissionPanel : public MissionPage {
  COMPONENT(DailyMissionPanel, MissionPage, darly_process, curPoint, time_refresh, rewardBoxs)
 public:
  static void GetReward(int chest);  // counted from 0; one that isn't reached yet shows what is in it

 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  void QuestUpdateHandler() override;
  void GetDailyDatas();
  void ShowTime();

  ProgressBar* darly_process = nullptr;
  Label *curPoint = nullptr, *time_refresh = nullptr;
  std::vector<DailyMissionChest*> rewardBoxs;
  int askedAt = 0;  // for the next day
};

class AchieveMissionItem : public MissionCell {
  COMPONENT(AchieveMissionItem, MissionCell, starTable, process, processLabel)
 protected:
  void Show(const UserMission::Quest& quest) override;

 private:
  UITable_SLG* starTable = nullptr;
  ProgressBar* process = nullptr;
  Label* processLabel = nullptr;
};

class AchievementMissionPanel : public MissionPage {
  COMPONENT(AchievementMissionPanel, MissionPage)
 protected:
  void OnCreate() override;

 private:
  void QuestUpdateHandler() override;
};

class MissionPanel : public PanelWith<MissionsToShow> {
  COMPONENT(MissionPanel, PanelWith<MissionsToShow>, baseTab, pages)
 protected:
  void OnCreate() override;
  void Show(const MissionsToShow& wanted) override;

 private:
  void ShowNumbers();
  BaseTabNew* baseTab = nullptr;
  std::vector<SceneObject*> pages;
};
