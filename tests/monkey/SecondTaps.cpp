/*
 * Opens a page, picks a button that hasn't had its turn, taps that spot several times and notes
 * after each tap what the server was asked for and how much gold has gone. The taps may change or
 * close anything, so the page is opened afresh for each button, and buttons are known by path and
 * place rather than by pointer. Pages come from the list of panels and from the lessons, and each
 * is gone through tab by tab.
 */
#include "tests/monkey/SecondTaps.h"

#include <algorithm>
#include <map>

#include "core/settings/LocalDataManager.h"
#include "data/RewardIds.h"
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "net/ProtoDef.h"
#include "player/UserResource.h"
#include "tests/monkey/Hand.h"
#include "tests/monkey/Lesson.h"
#include "tests/monkey/Play.h"
#include "tests/ui/PanelSamples.h"
#include "ui/UIManager.h"
#include "ui/widgets/TabBars.h"

namespace {

constexpr int kTaps = 4;
constexpr int kAlike = 2;  // rows of a list that are tried

UIManager& Ui() {
  return UIManager::instance();
}

// What a player sees there. Numbers beside words are left out: "Wish" for 4 gold is the same button as for 2.
std::string SeenAt(Vector2 place) {
  Collider* area = Input::At(place);
  if (!area) return "-";
  std::string seen = Hand::PathOf(*area->object);
  const std::vector<Label*> captions = area->object->AllInChildren<Label>();
  for (Label* caption : captions) {
    std::string text = caption->Text();
    if (captions.size() > 1) std::erase_if(text, [](unsigned char letter) { return std::isdigit(letter); });
    // A caption with a colon is left out. A countdown such as 01:59 would otherwise turn the same
    // button into another one each second.
    if (text.find(':') == std::string::npos) seen += Concat(" \"", text, '"');
  }
  return seen;
}

// Creating one takes the snapshot, through these initializers; so it has to be created right
// before the tap that it measures.
struct State {
  size_t deeds = Play::standin->game.Seen().size();
  int64_t gold = UserResource::instance().GetResourceByType(RewardIds::GOLD);
};

// What was asked for since then, and the gold that it has taken.
std::string Taken(const State& before) {
  const std::vector<int> seen = Play::standin->game.Seen();
  std::string taken;
  // A request 5012 that took 20 gold gives " 5012 (20 gold)", and gold alone gives " (20 gold)".
  // TapOn reads these very forms, so the two must change together. Gold gained leaves no trace.
  for (size_t i = before.deeds; i < seen.size(); ++i) {
    if (!ProtoDef::MerelyAsks(seen[i])) taken += Concat(' ', seen[i]);
  }
  const int64_t gold = before.gold - UserResource::instance().GetResourceByType(RewardIds::GOLD);
  return gold > 0 ? Concat(taken, " (", gold, " gold)") : taken;
}

bool IsPayment(const std::string& taken) {
  return taken.find(std::to_string(ProtoDef::KESHOV_PAY)) != std::string::npos;
}

void TapOn(const std::string& where, Vector2 place, double pause) {
  const std::string meant = SeenAt(place);
  std::string told;
  bool isFault = false, isPaid = false, isElse = false;
  for (int i = 0; i < kTaps; ++i) {
    const std::string seen = SeenAt(place);
    const State before;
    Hand::Tap(place);
    Play::For(pause);
    const std::string taken = Taken(before);
    told += Concat("\n    ", i + 1, ": ", seen, taken.empty() ? "" : " ->", taken);
    const bool isGold = taken.ends_with(" gold)"), isDeed = !taken.empty() && !taken.starts_with(" (");
    isElse = isElse || (seen != meant && isDeed);  // gold alone is for the tap before
    // isPaid still speaks of the earlier taps here, and is brought up to date only afterwards. If
    // the first tap takes 20 gold, that is fine; if the second takes 20 more, it is a fault. Gold
    // is also a fault once a tap has done a deed on something other than what was first seen
    // there.
    isFault = isFault || (isPaid && IsPayment(taken)) || ((isElse || isPaid) && isGold);
    isPaid = isPaid || isGold || IsPayment(taken);
  }
  if (!isFault) return;
  std::printf("TAKEN: %s%s\n", where.c_str(), told.c_str());
  std::fflush(stdout);
  ++Play::faults;
}

// A page, and how to come to it.
struct Page {
  std::string name;
  std::function<void()> open;
  int tab = 0;  // of its first tab bar
};

// None when it doesn't come up.
BaseUI* Open(const Page& page) {
  Ui().ClearPopUI();
  Play::For(0.7);
  // Whatever is active later and not in this list was brought up by the page. If there are
  // several, the last one counts.
  const std::vector<Ref<BaseUI>> before = Ui().CurUIs();
  page.open();
  Play::For(1.2);
  BaseUI* opened = nullptr;
  for (const Ref<BaseUI>& panel : Ui().CurUIs()) {
    if (panel && panel->object->IsActive() && std::ranges::count(before, panel) == 0) opened = panel.Get();
  }
  if (!opened || page.tab == 0) return opened;
  for (TabBar* bar : opened->object->AllInChildren<TabBar>()) {
    if (!bar->object->IsActive()) continue;
    // No such tab, so the page is through. Only the first active bar is looked at.
    if (!bar->GetTabByIndex(page.tab)) return nullptr;
    // The switch may close the panel, so a Ref is kept and asked again before the pointer is given
    // out.
    Ref<BaseUI> panel = opened;
    bar->SetTab(page.tab);
    Play::For(1);
    return panel && panel->object->IsActive() ? panel.Get() : nullptr;
  }
  return nullptr;
}

bool TryPage(const Page& page, double pause) {
  // Counts under two keys: the path alone, up to kAlike, and the path with its place, once. Of
  // five rows with the same path, two are tapped at their different places and three are passed
  // over.
  std::map<std::string, int> tried;
  for (int count = 0;; ++count) {
    BaseUI* panel = Open(page);
    // False only if the page didn't open even once. When it stops opening after some taps, the
    // next tab still gets its try.
    if (!panel) return count > 0;
    Hand::Place next;
    for (const Hand::Place& button : Hand::ButtonsIn(*panel->object)) {
      if (tried[Concat(button.path, button.pixel.x, ',', button.pixel.y)] > 0) continue;
      if (tried[button.path] >= kAlike) continue;
      next = button;
      break;
    }
    if (next.path.empty()) {
      std::printf("%s, tab %d: %d buttons\n", page.name.c_str(), page.tab, count);
      return true;
    }
    ++tried[next.path];
    ++tried[Concat(next.path, next.pixel.x, ',', next.pixel.y)];
    TapOn(Concat(page.name, ", tab ", page.tab), next.pixel, pause);
  }
}

std::vector<Page> Pages() {
  std::vector<Page> pages;
  for (UIDataInfo* info : UIConst::All()) {
    const bool isWindow = info->UI_LayType == UILayType::GAME || info->UI_LayType == UILayType::CHAT;
    if (!isWindow || info->staysInScene || info == &UIConst::loginPanel || !UIManager::HasPanel(*info))
      continue;
    const PanelSample::Opening sample = PanelSample::Of(*info);
    // The arguments are made within the lambda, so that each opening of the page gets fresh ones.
    pages.push_back({info->uIName, [=] { Ui().OpenUI(*info, sample.make ? sample.make() : sample.args); }});
  }
  for (size_t i = 0; i < Lesson::All().size(); ++i) {
    // A lesson can know several ways into its feature, and each becomes a page of its own.
    const auto& ways = Lesson::All()[i].open;
    for (size_t way = 0; way < ways.size(); ++way) {
      pages.push_back({Concat("feature ", i, ", way ", way), ways[way]});
    }
  }
  return pages;
}

}  // namespace

void SecondTaps::Try(const std::string& only, double pause) {
  LocalDataManager::SetBool("SpendGold", true);  // "Don't ask again"
  // The tab goes up from 0 until the page can't be opened on it. A page without a tab bar is tried
  // at tab 0 and given up at tab 1.
  for (Page& page : Pages()) {
    if (page.name.find(only) == std::string::npos) continue;
    while (TryPage(page, pause)) ++page.tab;
  }
  Ui().ClearPopUI();
}
