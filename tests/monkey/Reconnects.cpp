/*
 * Opens the window panels in turn, records how each one looks, has Trouble drop the connection and
 * log in anew, and compares. Where a panel has tabs, the same is done again on the last one. A
 * panel that has closed, or a login that fails, counts as a fault; changed looks and new panels
 * are merely printed. The server's time stands still meanwhile, so that a difference comes from
 * the login and not from the passing of time.
 */
#include "tests/monkey/Reconnects.h"

#include <algorithm>

#include "tests/monkey/Look.h"
#include "tests/monkey/Play.h"
#include "tests/monkey/Trouble.h"
#include "tests/ui/PanelSamples.h"
#include "ui/UIManager.h"
#include "ui/widgets/TabBars.h"

namespace {

UIManager& Ui() {
  return UIManager::instance();
}

std::vector<std::string> Shown() {
  std::vector<std::string> names;
  for (BaseUI* panel : Ui().CurUIs()) {
    if (panel && panel->object->IsActive()) names.push_back(panel->info->uIName);
  }
  return names;
}

void BreakUnder(UIDataInfo& info, const std::string& where) {
  BaseUI* panel = Ui().GetUI(info);
  if (!panel || !panel->object->IsActive()) return;
  const Look before = Look::Of(*panel, Look::kWithoutNumbers);
  const std::vector<std::string> open = Shown();
  Play::Note(Concat("the connection breaks under ", info.uIName, where));
  if (!Trouble::LogInAnew()) return Play::Report(Concat("STUCK: no new login under ", info.uIName, where));
  // Looked up again, as the login may have closed the panel or built another one, and the old
  // pointer would then be stale.
  panel = Ui().GetUI(info);
  if (!panel || !panel->object->IsActive()) {
    std::printf("CLOSED: %s%s\n", info.uIName.c_str(), where.c_str());
    ++Play::faults;
    return;
  }
  const Look after = Look::Of(*panel, Look::kWithoutNumbers);
  const std::string differences = Look::Differences(before, after, after);
  if (!differences.empty())
    std::printf("CHANGED: %s%s%s\n", info.uIName.c_str(), where.c_str(), differences.c_str());
  // Compared with the list from before the break, so that panels which were already open aren't
  // told as new.
  for (const std::string& other : Shown()) {
    if (std::ranges::count(open, other) == 0) {
      std::printf("NEW: %s over %s%s\n", other.c_str(), info.uIName.c_str(), where.c_str());
    }
  }
  std::fflush(stdout);
}

bool Open(UIDataInfo& info) {
  Ui().ClearPopUI();
  Play::For(0.3);
  // What the sample would prepare, the server knows nothing of.
  const PanelSample::Opening sample = PanelSample::Of(info);
  // A sample either builds its arguments at this moment or has them ready.
  Ui().OpenUI(info, sample.make ? sample.make() : sample.args);
  Play::For(1.5);
  return Ui().Opening(info);
}

}  // namespace

void Reconnects::Try(const std::string& only) {
  Play::isTimeStill = true;
  // One login goes ahead, so that the first panel, like the later ones, is opened in a game that
  // has been through it.
  Trouble::LogInAnew();
  for (UIDataInfo* info : UIConst::All()) {
    const bool isWindow = info->UI_LayType == UILayType::GAME || info->UI_LayType == UILayType::CHAT;
    if (!isWindow || info->staysInScene || info == &UIConst::loginPanel || !UIManager::HasPanel(*info))
      continue;
    if (info->uIName.find(only) == std::string::npos) continue;
    if (!Open(*info)) {
      std::printf("not open: %s\n", info->uIName.c_str());
      continue;
    }
    BreakUnder(*info, "");
    // The break may have closed the panel; the tabs still deserve their try, so it is opened once
    // more.
    if (!Ui().Opening(*info)) Open(*info);
    if (!Ui().Opening(*info)) continue;
    // The last tab of each bar, where a list scrolls too.
    bool isElsewhere = false;
    for (Ref<TabBar> bar : Ui().GetUI(*info)->object->AllInChildren<TabBar>()) {
      // Tabs count from 0, so a bar without a tab 1 has nothing to switch to. With three tabs,
      // last goes from 1 to 2 and stops.
      if (!bar || !bar->object->IsActive() || !bar->GetTabByIndex(1)) continue;
      int last = 1;
      while (bar->GetTabByIndex(last + 1)) ++last;
      bar->SetTab(last);
      Play::For(1);
      isElsewhere = true;
      // Switching can close the panel, and its other bars are of no use then.
      if (!Ui().Opening(*info)) break;
    }
    if (isElsewhere) BreakUnder(*info, ", last tab");
    Ui().CloseUI(*info);
  }
  Ui().ClearPopUI();
}
