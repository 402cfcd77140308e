// The page of such an event in the event centre, how its points are earned, and its rankings.
#pragma once

#include "engine/widgets/ProgressBar.h"
#include "features/events/ActivityTemplate.h"
#include "features/events/points/WestOverlordManager.h"
#include "player/widgets/RewardAmount.h"
#include "ui/PanelWith.h"

// One threshold of the day, with its progress, its rewards and one of three marks for running,
// claimable or claimed. SetData must come before a click, since it stores what GetReward sends.
class WestOverlordItem : public Component {
  COMPONENT(WestOverlordItem, Component, lblTitle, process, rewards, btn_getReward, running, btn_getRewarded,
            GetReward)
 public:
  void SetData(const WestOverlordVO& event, const WestOverlordPointVO& goals, int newIndex);

 private:
  // Needs no checks of its own: Claim looks at the state and at the end of the day, and the new
  // state comes back through the page's redraw.
  void GetReward() { WestOverlordManager::instance().Claim(eventId, index); }
  Label* lblTitle = nullptr;
  ProgressBar* process = nullptr;
  UIGrid_SLG* rewards = nullptr;
  SceneObject *btn_getReward = nullptr, *running = nullptr, *btn_getRewarded = nullptr;
  // Which threshold the row stands for, counted from 1 as in rewardStatus.
  int eventId = 0, index = 0;
};

// The page redraws as a whole when the manager reports new data, while SecUpdate renews only the
// two clocks.
class WestOverlordUI : public ActivityTemplate {
  COMPONENT(WestOverlordUI, ActivityTemplate, way, stepList, lblStepDesc, stepTime, endTime, itemList,
            myPoint, myRank, rewardGrid, OnClickPoint, OnClickRank)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override { UpdateTime(); }

 private:
  void ShowUI();
  void UpdateTime();
  void OnClickPoint();
  void OnClickRank();

  ProgressBar* way = nullptr;  // from the first stage to the last
  // One mark per day, in order; their number also sets the length of `way`.
  std::vector<Image*> stepList;
  Label *lblStepDesc = nullptr, *stepTime = nullptr, *endTime = nullptr, *myPoint = nullptr,
        *myRank = nullptr;
  // Entry i shows threshold i + 1.
  std::vector<WestOverlordItem*> itemList;
  UIGrid_SLG* rewardGrid = nullptr;
  // Shared with the manager, which fills it in place; null until Show.
  WestOverlordManager::Record loardVO;
};

// Opens the panel below: UIManager::Open takes the struct, and `panel` names what it belongs to.
struct WestRankRules {
  static constexpr UIDataInfo& panel = UIConst::westRankDescUI;
  int type = 0;  // of points
};

class WestRankDescUIItem : public LoopGridItem<WestRankDesc> {
  COMPONENT(WestRankDescUIItem, LoopGridItem<WestRankDesc>, lblContent, lblPoint)
 protected:
  void Show(const WestRankDesc& line) override {
    lblContent->SetText(line.Content);
    lblPoint->SetText(line.Point);
  }

 private:
  Label *lblContent = nullptr, *lblPoint = nullptr;
};

class WestRankDescUI : public PanelWith<WestRankRules> {
  COMPONENT(WestRankDescUI, PanelWith<WestRankRules>, list)
 protected:
  void Show(const WestRankRules& rules) override;

 private:
  UILoopGrid* list = nullptr;
};

struct WestRanking {
  static constexpr UIDataInfo& panel = UIConst::WestOverlordRankUI;
  int eventId = 0;
};

// Shows one board for two rankings. Choose picks the ranking and asks for it, UpdateUI draws what
// is stored, and OnStage chooses again when the day has changed.
class WestOverlordRankUI : public PanelWith<WestRanking> {
  COMPONENT(WestOverlordRankUI, PanelWith<WestRanking>, boards, board, dayPoints, lblStepPoints, rewarddes,
            rewardUnlock)
 protected:
  void OnCreate() override;
  void Show(const WestRanking& ranking) override;

 private:
  void Choose(int newTab);
  void OnStage();
  void UpdateUI();
  BaseSimpleTab* boards = nullptr;  // the day, and the whole event
  EventRankBoard* board = nullptr;
  SceneObject* dayPoints = nullptr;
  std::vector<Label*> lblStepPoints;    // of each day
  Label* rewarddes = nullptr;           // whose rewards they are
  SceneObject* rewardUnlock = nullptr;  // the player's place brings none yet
  WestOverlordManager::Record vo;
  // Tab 0 is the day and any other the whole event. `stage` is the day at the last Choose, which
  // OnStage compares with the record's.
  int tab = 0, stage = 0;
};
