// The troops of a march with all who have joined it, or those who help to defend a city.
#pragma once

#include "net/Granted.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"
#include "world/panels/troops/RallyGridItem.h"

namespace pb {
class ScoutReprot;
}

class WorldMapTroopsDetailsPanel : public PanelWith<MarchArmyDetailParam> {
  COMPONENT(WorldMapTroopsDetailsPanel, PanelWith<MarchArmyDetailParam>, popup, players, total, none)
 public:
  void Show(const MarchArmyDetailParam& asked) override;

 protected:
  void OnCreate() override;

 private:
  Granted<pb::ScoutReprot> ShowAnswer();
  void OnRallyMarch(const Message& message);
  void OnMarch(const Message& message);

  BasePopup* popup = nullptr;
  RallyRows* players = nullptr;
  Label *total = nullptr, *none = nullptr;
  MarchArmyDetailParam param;
};
