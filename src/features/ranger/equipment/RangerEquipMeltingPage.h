// The page on which the ranger's pieces are melted.
#pragma once

#include "features/equipment/MeltingPage.h"
#include "features/ranger/equipment/RangerEquipDetailTips.h"

// Adapts the shared MeltingPage to the ranger's pieces: the overrides supply the grid entries, the
// costs by item id, the question and the melting of the given equipIds, while Rebuild goes through
// Display(true).
class RangerEquipMeltingPage : public MeltingPage {
  COMPONENT(RangerEquipMeltingPage, MeltingPage, detail)
 protected:
  void OnCreate() override;
  std::vector<EquipmentMetingGridItemData> Pieces() const override;
  std::vector<Cost> CostsOf(int itemId) const override;
  void Select(const EquipmentMetingGridItemData* entry) override;
  void Melt(const std::vector<int64_t>& equipIds) override;
  std::string Question() const override;

 private:
  void Rebuild() { Display(true); }

  RangerEquipDetailTips* detail = nullptr;
};
