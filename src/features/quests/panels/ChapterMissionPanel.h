// The chapters of the story: the quests of the present one with its reward, what a finished one gave, and the
// page that begins the next.
#pragma once

#include "engine/widgets/Button.h"
#include "features/quests/panels/MissionItem.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

class ChapterMissionPanel : public BasePanel {
  COMPONENT(ChapterMissionPanel, BasePanel, basePopup, chaptersGrid, chapterResGrid, btn_getchapterRewan,
            GetReward)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void QuestUpdateHandler();
  bool GetCanRecieve() const;
  void GetReward();
  void PointAtNext();

  BasePopup* basePopup = nullptr;
  UILoopGrid* chaptersGrid = nullptr;
  UIGrid_SLG* chapterResGrid = nullptr;
  Button* btn_getchapterRewan = nullptr;
  UserMission::QuestList Quests;
};

class ChapterMissionRewardPanel : public PanelWith<ChapterFinished> {
  COMPONENT(ChapterMissionRewardPanel, PanelWith<ChapterFinished>, ItemGrid)
 public:
  void CloseSelf() override;  // the next chapter begins

 protected:
  void Show(const ChapterFinished& chapter) override;

 private:
  UIGrid_SLG* ItemGrid = nullptr;
};

class ChapterMissionFullScreenPanel : public BasePanel {
  COMPONENT(ChapterMissionFullScreenPanel, BasePanel, label_name, label_index, content, CloseSelf_ToOpenPanel)
 public:
  void OnShow(const Args& args) override;
  std::function<void()> CloseCallBack;  // for the tutorial, which waits for it

 private:
  void CloseSelf_ToOpenPanel();
  Label *label_name = nullptr, *label_index = nullptr;
  Widget* content = nullptr;
  int nextNovice = 0;  // the tutorial's group that follows; 0: none
};
