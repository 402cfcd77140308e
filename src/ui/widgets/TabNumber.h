// How many things wait behind a tab, as a badge on it; none shows at 0.
#pragma once

#include "ui/widgets/TabBars.h"

inline void ShowTabNumber(const BaseTabNew& tabs, int tab, int64_t number) {
  constexpr int64_t kMost = 99;
  SceneObject* object = tabs.GetTabByIndex(tab);
  auto* item = object ? object->Get<BaseTabNewItem>() : nullptr;
  if (item && item->redNumber) item->redNumber->SetNumber(static_cast<int>(std::min(number, kMost)));
}
