// What happens when items of a kind are used from the bag, unless they take effect at once. Each kind is told
// in the file of its feature:
//
//   const BagUse recipes{{.isFor = [](const ConfItem::Item&, int effect) { return effect == ...; },
//                         .use = [](const ConfItem::Item& item, int count) { ... }}};
#pragma once

#include <string>
#include <vector>

#include "data/tables/ItemTables.h"

struct BagUseRow {
  bool (*isFor)(const ConfItem::Item& item, int effect) = nullptr;  // the first effect; 0: it has none
  // Why it can't be used now; empty when it can.
  std::string (*refusal)(const ConfItem::Item& item) = nullptr;
  void (*use)(const ConfItem::Item& item, int count) = nullptr;  // none: it takes effect at once
};

class BagUse {
 public:
  explicit BagUse(BagUseRow row) { All().push_back(row); }

  // An empty row for items that are like most.
  static BagUseRow Of(const ConfItem::Item& item, int effect) {
    for (const BagUseRow& row : All()) {
      if (row.isFor(item, effect)) return row;
    }
    return {};
  }

 private:
  static std::vector<BagUseRow>& All() {
    static std::vector<BagUseRow> all;
    return all;
  }
};
