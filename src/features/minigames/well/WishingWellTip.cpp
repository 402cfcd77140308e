// Over the wishing well: a bubble while there are free wishes.
#include "city/tips/TipKinds.h"
#include "features/minigames/well/WishingWellManager.h"
#include "ui/UIManager.h"

class Tip_Wish : public BuildingTips {
  COMPONENT(Tip_Wish, BuildingTips, iconWish, OpenWell)
 protected:
  void SecUpdate() override {
    BuildingTips::SecUpdate();
    // Hidden while the building is at level 0 or has work going on, even if free wishes are left.
    iconWish->SetActive(Level() > 0 && !IsWorking() && WishingWellManager::GetFreeCount() > 0);
  }

 private:
  void OpenWell() { UIManager::instance().OpenUI(UIConst::WishingWellPanel); }
  SceneObject* iconWish = nullptr;
};

REGISTER_COMPONENT(Tip_Wish)

namespace {

// Ties the component registered above, by its name, to the buildings that get it: those of the
// wishing well's type.
const TipKind tip{"Tip_Wish",
                  [](const BaseBuilding& building) { return building.IsType(BuildingType::WISHING_WELL); }};

}  // namespace
