// Buffs of the whole city that run for a time, such as its shield: which ones do, and for each the goods that
// start it. Opened with a row of ConfBuildingCityBuff it shows that one's goods at once.
#pragma once

#include "data/tables/BuildingTables.h"
#include "features/shop/QuickShopPanel.h"

class CityEffectItem : public LoopGridItem<const ConfBuildingCityBuff::Item*> {
  COMPONENT(CityEffectItem, LoopGridItem<const ConfBuildingCityBuff::Item*>, sprite_icon, label_name,
            label_des, slider_process, label_process, ShowEffect)
 protected:
  void Show(const ConfBuildingCityBuff::Item* const& effect) override;

 private:
  void ShowEffect();

  Image* sprite_icon = nullptr;
  Label *label_name = nullptr, *label_des = nullptr;
  ProgressBar* slider_process = nullptr;  // the time that is left
  Label* label_process = nullptr;
};

class MainCityEffectPanel : public BasePanel {
  COMPONENT(MainCityEffectPanel, BasePanel, panel_effect, loopGrid_effect, shop)
 public:
  void OnShow(const Args& args) override;
  void SelectEffect(const ConfBuildingCityBuff::Item& effect, bool canReturn);

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void ReturnPanel();
  void RefreshShop();

  BasePopup* panel_effect = nullptr;
  UILoopGrid* loopGrid_effect = nullptr;
  QuickShop* shop = nullptr;
  std::vector<const ConfBuildingCityBuff::Item*> effectItems;
};
