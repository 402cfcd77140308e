// A tower of the little war: who holds it, and what that is good for.
#pragma once

#include "engine/widgets/Label.h"
#include "player/widgets/WorldPointIcon.h"

namespace pb {
class KingWarActivityUIResp;
class KingWarTowerOccupy;
}  // namespace pb

class LittleWarItem : public Component {
  COMPONENT(LittleWarItem, Component, icon, label_name, label_alliance_name, label_bonus, OnClickGoTo)
 public:
  void SetData(const pb::KingWarTowerOccupy& tower);
  // One row for each tower; rows without one are hidden.
  static void Fill(const std::vector<LittleWarItem*>& rows, const pb::KingWarActivityUIResp& round);

 private:
  void OnClickGoTo();
  WorldPointIcon* icon = nullptr;
  Label *label_name = nullptr, *label_alliance_name = nullptr, *label_bonus = nullptr;
  int x = 0, y = 0;
};
