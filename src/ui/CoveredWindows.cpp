/*
 * Finds the lowest shown panel that the caller's test accepts and closes the windows from its base
 * depth upwards. With windows at 100, 200 and 300 and a match at 200, the last two go.
 */
#include "ui/CoveredWindows.h"

#include <algorithm>
#include <limits>

#include "ui/UIManager.h"

namespace {

bool IsWindow(const UIDataInfo& info) {
  return (info.canback || !info.backPNGName.empty()) && !info.staysInScene &&
         info.UI_LayType <= UILayType::LOG;
}

}  // namespace

bool CoveredWindows::Close(const std::function<bool(const UIDataInfo&)>& isOne) {
  constexpr int kNone = std::numeric_limits<int>::max();
  UIManager& panels = UIManager::instance();
  int lowest = kNone;
  for (const Ref<BaseUI>& panel : panels.CurUIs()) {
    if (panel && panel->object->IsActive() && isOne(*panel->info))
      lowest = std::min(lowest, panel->BaseDepth());
  }
  if (lowest == kNone) return false;
  // Gathered before any is closed, so that the walk doesn't depend on what CloseUI does to the
  // list.
  std::vector<UIDataInfo*> closed;
  for (const Ref<BaseUI>& panel : panels.CurUIs()) {
    if (panel && panel->object->IsActive() && panel->BaseDepth() >= lowest && IsWindow(*panel->info))
      closed.push_back(panel->info);
  }
  std::ranges::for_each(closed, [&](UIDataInfo* info) { panels.CloseUI(*info); });
  return true;
}
