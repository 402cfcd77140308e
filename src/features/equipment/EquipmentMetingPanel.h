// The page of the smithy on which the lord's pieces are melted.
#pragma once

#include "features/equipment/MeltingPage.h"

class EquipmentMetingPanel : public MeltingPage {
  COMPONENT(EquipmentMetingPanel, MeltingPage)
 protected:
  void OnCreate() override;
  std::vector<EquipmentMetingGridItemData> Pieces() const override;
  std::vector<Cost> CostsOf(int itemId) const override;
  void Select(const EquipmentMetingGridItemData* entry) override;
  void Melt(const std::vector<int64_t>& equipIds) override;
  std::string Question() const override;
};
