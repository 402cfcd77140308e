/*
 * Turns amounts of the four kinds into weight and keeps a resource's slider and its number field
 * in step. The bar counts in steps of kStep and the field in single units, so every value is
 * converted on its way between them. The bar's value is the one that counts: typing sets the bar,
 * and the bar's callback writes the field and then tells the owner.
 */
#include "features/alliance/buildings/WarehouseGoods.h"

#include "core/text/NumberUtils.h"
#include "data/Parameters.h"
#include "data/tables/SystemTables.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "world/FieldLevels.h"

REGISTER_COMPONENT(WarehouseSlider)

std::array<int64_t, 4> WarehouseGoods::Loads() {
  std::array<int64_t, 4> loads{};
  const std::vector<int> numbers = Parameters::Ints("ResLoad");
  // A kind without a configured number keeps the weight 0, surplus numbers are ignored, and a
  // negative one counts as 0.
  for (size_t i = 0; i < std::min(loads.size(), numbers.size()); ++i) loads[i] = std::max(numbers[i], 0);
  return loads;
}

int64_t WarehouseGoods::WeightOf(const pb::RewardMsg& goods) {
  const std::array<int64_t, 4> loads = Loads();
  int64_t weight = 0;
  for (const pb::ItemSpecMsg& item : goods.itemlist()) {
    for (size_t i = 0; i < kKinds.size(); ++i) {
      // An id outside kKinds adds nothing, while an id listed twice is added twice.
      if (kKinds[i].id == item.itemid()) weight += loads[i] * item.itemcount();
    }
  }
  return weight;
}

// Goes by the place in the list and doesn't compare ids; a place beyond the end gives 0.
int64_t WarehouseGoods::AmountOf(const pb::RewardMsg& goods, size_t kind) {
  const int place = static_cast<int>(kind);
  return place < goods.itemlist_size() ? goods.itemlist(place).itemcount() : 0;
}

bool WarehouseGoods::IsOpen(size_t kind) {
  return FieldLevels::IsOpen(kKinds[kind].id);
}

// A part of a thousand counts as a whole one. What doesn't fit is told, since the field shows less than
// typed.
void WarehouseSlider::OnTyped(int64_t amount) {
  // 2500 typed gives 2 + 1 = 3 steps, 2000 gives exactly 2.
  const int64_t wanted = amount / WarehouseGoods::kStep + (amount % WarehouseGoods::kStep > 0 ? 1 : 0);
  bar->SetValue(wanted);
  if (Value() >= wanted) return;
  UIManager::Tell("alliance_warehouse_most",
                  NumberUtils::GetNumberFormatComma(Value() * WarehouseGoods::kStep));
}

void WarehouseSlider::Init(int64_t max, int64_t value, std::function<void(int64_t)> changed) {
  const int64_t most = std::max<int64_t>(max, 0);
  input->Init(0, most * WarehouseGoods::kStep, value * WarehouseGoods::kStep);
  input->valueChanged.Add(this, &WarehouseSlider::OnTyped);
  bar->Init(0, most, std::min(value, most), [this, changed = std::move(changed)](int64_t chosen) {
    input->SetValue(chosen * WarehouseGoods::kStep);
    changed(chosen);
  });
}
