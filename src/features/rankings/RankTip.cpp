// Over the hall of fame: a bubble while there is a leader to praise today.
#include "city/tips/TipKinds.h"
#include "features/rankings/RankManager.h"
#include "features/tutorial/NoviceGuid.h"
#include "ui/UIManager.h"

class Tip_Rank : public BuildingTips {
  COMPONENT(Tip_Rank, BuildingTips, RankTips, OpenRankPanel)
 protected:
  void SecUpdate() override {
    BuildingTips::SecUpdate();
    RankTips->SetActive(Level() > 0 && !IsWorking() && RankManager::CanGiveLikeTotal() &&
                        !NoviceGuid::IsRunning());
  }

 private:
  void OpenRankPanel() { UIManager::instance().OpenUI(UIConst::RankPanel); }
  SceneObject* RankTips = nullptr;
};

REGISTER_COMPONENT(Tip_Rank)

namespace {

const TipKind tip{"Tip_Rank",
                  [](const BaseBuilding& building) { return building.IsType(BuildingType::RANKING); }};

}  // namespace
