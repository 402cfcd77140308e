// The city's wall: how sound it is, whether it burns, and who defends it. It can be repaired from time to
// time, and its fire be put out with an item or for gold.
#pragma once

#include "city/BaseBuilding.h"
#include "data/tables/ItemTables.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

class WallPanel : public PanelWith<BaseBuilding> {
  COMPONENT(WallPanel, PanelWith<BaseBuilding>, baseTitle, Icon, wallInfo, Label_cityStatus, slider_health,
            Label_Durability, btn_repair, btn_repairCD, Label_repairTime, Label_fireTime, Label_fireSpeed,
            btn_Extinguishing, ItemIcon_Extinguishing, Label_ExtinguishingGold, heroTable, RepairWall,
            ExtinguishingWall, SelHero)
 public:
  void Show(BaseBuilding& chosen) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void RefreshData();
  void ShowPrice();

  void RepairWall();
  void ExtinguishingWall();
  void SelHero(const std::string& place);  // "1" to "4": the kind of troops

  BaseTitle* baseTitle = nullptr;
  Image* Icon = nullptr;
  Label *wallInfo = nullptr, *Label_cityStatus = nullptr;
  ProgressBar* slider_health = nullptr;
  Label* Label_Durability = nullptr;
  Button* btn_repair = nullptr;
  SceneObject* btn_repairCD = nullptr;  // in the button's place until the next repair is allowed
  Label* Label_repairTime = nullptr;
  Label *Label_fireTime = nullptr, *Label_fireSpeed = nullptr;
  Button* btn_Extinguishing = nullptr;
  Image* ItemIcon_Extinguishing = nullptr;
  Label* Label_ExtinguishingGold = nullptr;
  std::vector<WorldMapHeroItem*> heroTable;

  Ref<BaseBuilding> building;
  const ConfItem::Item *ExtinguishingItem = nullptr, *RepairItem = nullptr;
  bool canExtinguish = false;  // with an item or for gold
  double sendWallTime = 0;     // game time from which the burning wall may be asked for again
};
