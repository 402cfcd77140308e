// A piece that the companion on display wears for her next star, and the ways to give it to her. And what a
// piece is made of: each part that is missing leads to its own recipe, and closing that leads back.
#pragma once

#include "engine/widgets/Button.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

struct GirlPart {
  static constexpr UIDataInfo& panel = UIConst::GirlEquipPanel;
  static GirlPart From(const Args& args) { return {static_cast<int>(args[0].ToInt())}; }
  int index = 0;  // 0 to 3
};

class GirlEquipPanel : public PanelWith<GirlPart> {
  COMPONENT(GirlEquipPanel, PanelWith<GirlPart>, EquipItemCommon, SuccedaneumItemCommon, LabName, LabDes,
            BtnEquipSuccedaneum, BtnGetMore, BtnEquipNormal, BtnSynthesize, BtnEquipSuccedaneumClick,
            BtnGetMoreClick, BtnEquipNormalClick, BtnSynthesizeClick)
 protected:
  void OnCreate() override;
  void Show(const GirlPart& part) override;

 private:
  void RefreshUI();
  void BtnEquipSuccedaneumClick();
  void BtnGetMoreClick();
  void BtnEquipNormalClick();
  void BtnSynthesizeClick();
  void OnWorn(const Message&) { CloseSelf(); }

  ItemCommon *EquipItemCommon = nullptr, *SuccedaneumItemCommon = nullptr;
  Label *LabName = nullptr, *LabDes = nullptr;
  Button *BtnEquipSuccedaneum = nullptr, *BtnGetMore = nullptr, *BtnEquipNormal = nullptr,
         *BtnSynthesize = nullptr;
  int index = 0, girlId = 0, equipId = 0;
};

struct GirlRecipe {
  static constexpr UIDataInfo& panel = UIConst::GirlEquipSynthesizePanel;
  static GirlRecipe From(const Args& args) { return {static_cast<int>(args[0].ToInt()), {}}; }
  int equipId = 0;
  std::vector<int> preList;  // the pieces that it is wanted for, the last one directly
};

class GirlEquipSynthesizePanelItem : public Component {
  COMPONENT(GirlEquipSynthesizePanelItem, Component, ItemCommon, LabCount, ItemClick)
 public:
  static constexpr int NEED_COUNT = 1;
  void Init(const GirlRecipe& recipe, int newEquipId, int haveCount);

 private:
  void ItemClick();

  ::ItemCommon* ItemCommon = nullptr;
  Label* LabCount = nullptr;
  GirlRecipe itsOwn;  // recipe, if it is missing and can be combined
};

class GirlEquipSynthesizePanel : public PanelWith<GirlRecipe> {
  COMPONENT(GirlEquipSynthesizePanel, PanelWith<GirlRecipe>, Popup, ItemCommon, LabName, LabDes, Grid,
            BtnSynthesize, BtnCloseClick, BtnGetMoreClick, BtnSynthesizeClick)
 protected:
  void OnCreate() override;
  void Show(const GirlRecipe& newRecipe) override;

 private:
  void RefreshUI();
  void BtnCloseClick();
  void BtnGetMoreClick();
  void BtnSynthesizeClick();
  void OnCombined(const Message&) { BtnCloseClick(); }

  BasePopup* Popup = nullptr;
  ::ItemCommon* ItemCommon = nullptr;
  Label *LabName = nullptr, *LabDes = nullptr;
  UIGrid_SLG* Grid = nullptr;
  Button* BtnSynthesize = nullptr;
  GirlRecipe recipe;
};
