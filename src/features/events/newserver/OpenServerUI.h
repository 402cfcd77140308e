// The page of a kingdom's first days, and what one of its chests holds.
#pragma once

#include "data/tables/MissionTables.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "features/events/ActivityTemplate.h"
#include "features/events/newserver/OpenServerManager.h"
#include "player/widgets/GeneralImage.h"
#include "player/widgets/ItemCommon.h"
#include "player/widgets/RewardAmount.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// One row of the task list. A click looks the task up again by m_index rather than keep what Show
// was given, so it acts on the list as it stands then.
class OpenSeverItem : public LoopGridItem<OpenServerEventVO> {
  COMPONENT(OpenSeverItem, LoopGridItem<OpenServerEventVO>, lblDesc, LabPoint, rewards, btnGet, btnGo,
            claimed, OnClickReward, OnClickGOTO)
 public:
  static int64_t KeyOf(const OpenServerEventVO& task) { return task.item->Id; }

 protected:
  void Show(const OpenServerEventVO& task) override;

 private:
  void OnClickReward();
  void OnClickGOTO();
  Label *lblDesc = nullptr, *LabPoint = nullptr;
  UITable_SLG* rewards = nullptr;
  SceneObject *btnGet = nullptr, *btnGo = nullptr, *claimed = nullptr;
};

// One chest on the points bar. It keeps nothing about progress besides its row: Init redraws it
// from the record at each refresh of the page.
class OpenServerBox : public Component {
  COMPONENT(OpenServerBox, Component, icon, effect, label, OnClick)
 public:
  void Init(const ConfSevenDayReward::Item& newRow);

 private:
  void OnClick();
  Image* icon = nullptr;
  SceneObject* effect = nullptr;
  Label* label = nullptr;
  // Points into the config table and is not owned; null until Init, which OnClick allows for.
  const ConfSevenDayReward::Item* row = nullptr;
};

class OpenServerUI : public ActivityTemplate {
  COMPONENT(OpenServerUI, ActivityTemplate, progress, lblPoint, boxes, openTab, subTab, listView, heroName,
            HeroModelNode, HeroHave, HeroNo, LabHeroCount, vipLabelA, vipLabelB, OpenVipPanel, OpenHero,
            OpenExchange)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void ShowUI();
  void ShowDay(int index);
  void ShowTasks();
  void RefreshHero();
  void ShowVip();
  void OpenVipPanel();
  void OpenHero();
  void OpenExchange();

  ProgressBar* progress = nullptr;
  Label* lblPoint = nullptr;
  std::vector<OpenServerBox*> boxes;
  BaseSimpleTab *openTab = nullptr, *subTab = nullptr;  // days, and kinds of tasks
  UILoopGrid* listView = nullptr;
  Label* heroName = nullptr;  // of the event's hero
  GeneralImage* HeroModelNode = nullptr;
  SceneObject *HeroHave = nullptr, *HeroNo = nullptr;
  Label* LabHeroCount = nullptr;                     // his shards
  Image *vipLabelA = nullptr, *vipLabelB = nullptr;  // the digits of the VIP level
  // Both count from 0, while tasks and HaveReward count days and tabs from 1, hence the + 1 in the
  // calls.
  int day = 0, tab = 0;
  // ShowUI compares it with startTime and builds the day tabs anew when they differ.
  int round = 0;  // its start
  std::vector<OpenServerEventVO> tasks;
};

// Opens the chest panel. It carries the id and not the row, so the panel looks the row up itself
// and closes when there is none.
struct OpenServerChest {
  static constexpr UIDataInfo& panel = UIConst::openServerExchagePanel;
  int id = 0;  // row of ConfSevenDayReward
};

class OpenServerExchangeUI : public PanelWith<OpenServerChest> {
  COMPONENT(OpenServerExchangeUI, PanelWith<OpenServerChest>, title, freeMark, free, vipTitle, vipMark, vip,
            vipNote, btnTake, BtnCanClick, BtnCanNotClick)
 public:
  // The parts that the player can take now.
  static int PartsOf(const ConfSevenDayReward::Item& row);

 protected:
  void OnCreate() override;
  void Show(const OpenServerChest& chest) override;

 private:
  // Redraws only the marks, the note and the button; titles and goods are set in Show, as they
  // depend on the row alone.
  void ShowState();
  void BtnCanClick();
  void BtnCanNotClick();  // more VIP levels
  Label *title = nullptr, *vipTitle = nullptr;
  Image *freeMark = nullptr, *vipMark = nullptr;  // taken, or still locked
  UIGrid_SLG *free = nullptr, *vip = nullptr;
  SceneObject* vipNote = nullptr;
  Button* btnTake = nullptr;
  // Null until Show finds a row; ShowState and BtnCanClick do nothing in that case.
  const ConfSevenDayReward::Item* row = nullptr;
};
