// One line of research: what its next level needs, costs and brings, and the ways to get there.
#pragma once

#include "city/panels/BuildingInfoRow.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "features/research/UserScience.h"
#include "player/widgets/CostResItem.h"
#include "player/widgets/PreContionItem.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BaseInfoList.h"
#include "ui/widgets/BasePopup.h"

struct ResearchToShow {
  static constexpr UIDataInfo& panel = UIConst::scienceResearchPanel;
  int id = 0;  // row of ConfResearch
  static ResearchToShow From(const Args& args) { return {static_cast<int>(args[0].ToInt())}; }
};

class ScienceResearchPanel : public PanelWith<ResearchToShow> {
  COMPONENT(ScienceResearchPanel, PanelWith<ResearchToShow>, basePopup, icon, processLabel, processSLider,
            GridNeed, NoBuilding, PrefabRes, GridInfo, PrefabInfo, needs, updateing, researchingSlider,
            researchLabel, btn_im, labNow, btn_research, btn_speedUp, costGold, costTime, Research,
            ResearchImmediately, SpeedUp, BtnInfoClick)
 public:
  // The window for it, or that of a line in which nothing is left to research.
  static void Open(const ConfResearch::Item& row);

 protected:
  void OnCreate() override;
  void Show(const ResearchToShow& research) override;
  void SecUpdate() override;

 private:
  void Refresh();
  void ShowNeeds();
  void ShowEffect();
  void AddNeed(const std::string& text, const std::string& icon, Action goTo);
  void Research();
  void ResearchImmediately();
  void SpeedUp();
  void BtnInfoClick();

  BasePopup* basePopup = nullptr;
  Image* icon = nullptr;
  Label *processLabel = nullptr, *researchLabel = nullptr, *costGold = nullptr, *costTime = nullptr,
        *labNow = nullptr;
  ProgressBar *processSLider = nullptr, *researchingSlider = nullptr;
  Grid *GridNeed = nullptr, *GridInfo = nullptr;
  PreContionItem* NoBuilding = nullptr;  // templates of the rows
  CostResItemMore* PrefabRes = nullptr;
  BuildingInfoRow* PrefabInfo = nullptr;
  SceneObject *needs = nullptr, *updateing = nullptr;
  Button *btn_im = nullptr, *btn_research = nullptr, *btn_speedUp = nullptr;

  UserScience::Row curScience = nullptr;
  sintint cost;
  int64_t costgoldNum = 0;  // -1: something of it can't be bought
};

struct ResearchLevels {
  static constexpr UIDataInfo& panel = UIConst::scienceMaxLevelPanel;
  int id = 0;  // row of ConfResearch
  static ResearchLevels From(const Args& args) { return {static_cast<int>(args[0].ToInt())}; }
};

// What each level of a line brings.
class ScienceMaxLevelPanel : public PanelWith<ResearchLevels> {
  COMPONENT(ScienceMaxLevelPanel, PanelWith<ResearchLevels>, basePopup, icon, scienceDes, labMax, InfoList)
 protected:
  void Show(const ResearchLevels& research) override;

 private:
  BasePopup* basePopup = nullptr;
  Image* icon = nullptr;
  Label* scienceDes = nullptr;
  SceneObject* labMax = nullptr;
  BaseInfoList* InfoList = nullptr;
};
