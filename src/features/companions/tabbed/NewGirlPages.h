// The four pages of a companion. Each is refreshed only while it shows.
#pragma once

#include "features/companions/shared/GirlPages.h"
#include "player/widgets/CostResItem.h"

class NewGirlPanelPanel1 : public GirlGiftPage {
  COMPONENT(NewGirlPanelPanel1, GirlGiftPage)
};

class NewGirlPanelPanel2Item : public Component {
  COMPONENT(NewGirlPanelPanel2Item, Component, LabName, LabValue)
 public:
  void Init(int girlId, int skillId, const GirlSkill& girlSkill);

 private:
  Label *LabName = nullptr, *LabValue = nullptr;
};

// Her stars: what each of them brings, and the next one.
class NewGirlPanelPanel2 : public Component {
  COMPONENT(NewGirlPanelPanel2, Component, Stars, GridStar, Grid, HaveGirl, Max, NoMax, CostResItemMore,
            BtnStar, LabBtnStar, BtnStarClick)
 public:
  void Init() { RefreshUI(); }

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();
  void ShowCost(int star);
  void BtnStarClick();

  std::vector<SceneObject*> Stars;
  ::Grid* GridStar = nullptr;
  UITable_SLG* Grid = nullptr;
  SceneObject *HaveGirl = nullptr, *Max = nullptr, *NoMax = nullptr;
  ::CostResItemMore* CostResItemMore = nullptr;
  Button* BtnStar = nullptr;
  Label* LabBtnStar = nullptr;
  int showGirl = 0;
};

class NewGirlPanelPanel3 : public GirlSkinPage {
  COMPONENT(NewGirlPanelPanel3, GirlSkinPage)
 protected:
  void GoToGifts() override;
};

// Who she is, and a meeting with her.
class NewGirlPanelPanel4 : public GirlProfilePage {
  COMPONENT(NewGirlPanelPanel4, GirlProfilePage, BtnPaNormal, BtnPaGray, BtnPaClick)
 public:
  void Init() { RefreshUI(); }

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();
  void BtnPaClick();

  SceneObject *BtnPaNormal = nullptr, *BtnPaGray = nullptr;
  int showGirl = 0;
};
