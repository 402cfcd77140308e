/*
 * Searches the game's panels for deeds whose loss leaves the client showing something wrong. Try
 * turns every way into the game into a path and works through a queue; TapAll walks each path and
 * taps what it finds while the server loses the deeds. A tap that only opens something new yields
 * a longer path. A tap that asks for a deed goes to TellDeed, where Compare sets the panels
 * against the same ones opened anew, and then Past restores the player. What was tried, planned
 * and seen is kept for the whole run, so that the search doesn't go in circles.
 */
#include "tests/monkey/LostDeeds.h"

#include <algorithm>
#include <deque>

#include "engine/files/Files.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "startup/SceneLoader.h"
#include "startup/SideScene.h"
#include "tests/monkey/Hand.h"
#include "tests/monkey/Lesson.h"
#include "tests/monkey/Look.h"
#include "tests/monkey/Play.h"
#include "tests/monkey/Trouble.h"
#include "tests/ui/PanelSamples.h"
#include "ui/UIManager.h"
#include "ui/widgets/TabBars.h"
#include "world/Travel.h"

namespace {

struct Way {
  std::string name;
  std::function<void()> open;
};

// A way into the game, and the taps from there on, by the names of what is tapped.
struct Path {
  // Points into the list that Try holds, which must neither grow nor go away while there are
  // paths.
  const Way* way;
  std::vector<std::string> taps;
  std::string lastKind;
};

struct Spot {
  std::string name;  // the same one again
  std::string kind;  // shared by what does the same, such as the rows of a list
  Vector2 pixel;
};

std::map<std::string, int> tried;  // by kinds of spots
std::set<std::string> planned;     // kinds of spots that a path leads to
std::set<std::string> seen;        // panels
std::set<int> lost;                // opcodes of deeds
int differences = 0;

UIManager& Ui() {
  return UIManager::instance();
}

void Wait(double seconds = 0.7) {
  constexpr double kPatience = 5;
  Play::For(seconds);
  // Gives up after five more seconds without a word, so callers can't take it that all is quiet.
  Play::StepUntil(Trouble::IsQuiet, kPatience);
}

std::vector<BaseUI*> Shown() {
  std::vector<BaseUI*> shown;
  for (BaseUI* panel : Ui().CurUIs()) {
    const bool isNotice = !panel || panel->info == &UIConst::uiLogPanel;
    if (!isNotice && panel->object->IsActive()) shown.push_back(panel);
  }
  return shown;
}

// What a button says. A row that tells of much says something else each time.
std::string Caption(const SceneObject& object) {
  const std::vector<Label*> labels = object.AllInChildren<Label>();
  return labels.size() == 1 ? " " + Look::WithoutDigits(labels[0]->Text()) : "";
}

// What he can tap in the topmost panel that takes taps.
std::vector<Spot> Spots(const std::string& lastKind = "") {
  constexpr size_t kDialog = 4;  // it asks about what was tapped before, so each time is another one
  std::vector<BaseUI*> panels = Shown();
  // Highest layer first, then greatest depth, so the first panel with spots is the one on top.
  std::ranges::stable_sort(panels, std::greater(), [](BaseUI* panel) {
    return std::pair(panel->info->UI_LayType, panel->BaseDepth());
  });
  for (BaseUI* panel : panels) {
    // There he would become somebody else.
    if (panel->info == &UIConst::serverListPanel || panel->info == &UIConst::roleManagerPanel ||
        panel->info == &UIConst::accountSettingPanel) {
      // Nothing is offered at all, rather than what lies beneath.
      return {};
    }
    std::vector<Spot> spots;
    std::map<std::string, int> namesakes;
    bool hasButton = false;  // a tip has none
    const auto* tabs = panel->object->InChildren<TabBar>();
    for (Collider* area : panel->object->AllInChildren<Collider>()) {
      const std::string path = Look::PathBelow(*area->object, *panel->object);
      // Counted before anything is skipped, so a spot keeps its number when a namesake before it
      // is covered.
      const int number = namesakes[path]++;
      if (area->onClick.IsEmpty() || area->Get<TextInput>()) continue;
      const auto pixel = Hand::Reach(*area->object);
      if (!pixel) continue;
      hasButton |= area->Get<Button>() != nullptr;
      // With tab 2 chosen, "/List/Row3/Btn" is named by the panel, this path and "#0", while its
      // kind is the panel, "2" and "/List/Row/Btn". So the rows of a list share a kind, but the
      // tabs don't.
      spots.push_back({Concat(panel->info->uIName, path, "#", number),
                       Concat(panel->info->uIName, tabs ? tabs->GetTab() : 0, Look::WithoutDigits(path),
                              Caption(*area->object)),
                       *pixel});
    }
    // A panel without spots lets the one beneath it have its turn.
    if (spots.empty()) continue;
    if (hasButton && spots.size() <= kDialog) {
      for (Spot& spot : spots) spot.kind += " after " + lastKind;
    }
    return spots;
  }
  return {};
}

// Fields that must be filled for a button to work.
void Type() {
  for (BaseUI* panel : Shown()) {
    for (TextInput* field : panel->object->AllInChildren<TextInput>()) {
      // Filled fields are left alone, and the text is handed over directly, without finger or
      // keyboard.
      if (field->Text().empty()) field->OnText(field->digitsOnly ? "7" : "Bob");
    }
  }
}

bool Tap(const std::string& name) {
  // The spots are sought anew, since the same name may have moved or gone since the path was
  // found.
  const std::vector<Spot> spots = Spots();
  const auto spot = std::ranges::find(spots, name, &Spot::name);
  if (spot == spots.end()) return false;
  Hand::Tap(spot->pixel);
  return true;
}

constexpr double kLoading = 30;

bool HasWindow() {
  return std::ranges::any_of(Shown(), [](const BaseUI* panel) {
    return panel->info->UI_LayType == UILayType::GAME && !panel->info->staysInScene;
  });
}

void GoHome() {
  // A scene that is still loading must finish first, or the check of the current scene would come
  // too early.
  Play::StepUntil([] { return !Ui().Opening(UIConst::loadingScenePanel); }, kLoading);
  if (Scenes::Current() != SceneLoader::CitySceneName) {
    SideScene::IsStanding() ? SideScene::Leave() : Travel::Home();
    Play::StepUntil([] { return Scenes::Current() == SceneLoader::CitySceneName; }, kLoading);
    Wait(2);
  }
  Ui().ClearPopUI();
  // Shown returns a list of its own, so closing panels doesn't disturb the loop.
  for (BaseUI* panel : Shown()) {
    if (!panel->info->staysInScene && panel->info->UI_LayType != UILayType::Main) Ui().CloseUI(*panel->info);
  }
  Wait(0.3);
}

// As far as it leads; false when that isn't to its end.
bool Walk(const Path& path) {
  // Each walk starts from the same bare city, or the same taps would not lead to the same place.
  GoHome();
  path.way->open();
  Play::StepUntil(HasWindow, kLoading);  // some stand in a scene of their own
  Wait();
  for (const std::string& tap : path.taps) {
    // Before every tap, as each panel on the way may have fields that its button needs.
    Type();
    if (!Tap(tap)) return false;
    Wait();
  }
  for (BaseUI* panel : Shown()) seen.insert(panel->info->uIName);
  return true;
}

std::vector<int> DeedsSince(size_t count) {
  std::vector<int> deeds;
  // The count was taken from the same list before the tap, so what follows it was asked since.
  const std::vector<int> asked = Play::standin->game.Seen();
  for (size_t i = count; i < asked.size(); ++i) {
    if (Trouble::IsDeed(asked[i])) deeds.push_back(asked[i]);
  }
  return deeds;
}

// The panels as they stand, and after the same taps anew.
void Compare(const Path& path, const std::string& deed) {
  std::map<std::string, Look> before;
  for (BaseUI* panel : Shown()) {
    // Only windows are compared, not what leaves the map beneath free to be dragged.
    const bool isWindow = panel->info->canback || !panel->info->CanDragMap;
    if (isWindow) before[panel->info->uIName] = Look::Of(*panel, Look::kWithNumbers);
  }
  if (before.empty()) return;
  // The path ends before the tap that was lost, so it opens the panels as they are without the
  // deed.
  Walk(path);
  std::map<std::string, Look> anew;
  for (BaseUI* panel : Shown()) anew[panel->info->uIName] = Look::Of(*panel, Look::kWithNumbers);
  // Time for a third look, which shows what changes by itself.
  Wait(1.5);
  for (BaseUI* panel : Shown()) {
    const std::string& name = panel->info->uIName;
    if (!before.contains(name) || !anew.contains(name)) continue;
    const std::string difference =
        Look::Differences(before[name], anew[name], Look::Of(*panel, Look::kWithNumbers));
    // What remains at the end are panels that stood open after the lost deed but not after the
    // walk.
    before.erase(name);
    if (difference.empty()) continue;
    ++differences;
    std::printf("OLD: %s after %s%s\n", name.c_str(), deed.c_str(), difference.c_str());
  }
  for (const auto& [name, look] : before) {
    std::printf("STILL OPEN: %s after %s\n", name.c_str(), deed.c_str());
  }
}

// Each deed meets the same player.
class Past {
 public:
  Past() {
    Play::standin->game.WithPlayer([this](Player& player) { return player.Save(file), true; });
  }
  void Return() const {
    Play::standin->game.WithPlayer([this](Player& player) {
      Player former;
      former.Load(file);
      // The clock and the port stay those of the present, so time doesn't run backwards for the
      // player who returns.
      former.now = player.now;
      former.port = player.port;
      player = std::move(former);
      return true;
    });
    // The client still holds the later state, so it has to log in again.
    Trouble::LogInAnew();
  }

 private:
  const std::filesystem::path file = Files::PersistentFolder() / "player-before";
};

// Whether there is anything to tap that no path has led to yet.
bool Plan(const std::vector<Spot>& spots) {
  bool isNew = false;
  // The insertion comes first in each round, so all spots are marked, not only those up to the
  // first new one.
  for (const Spot& spot : spots) isNew |= planned.insert(spot.kind).second;
  return isNew;
}

bool IsMainScreen(const std::vector<Spot>& spots) {
  // Nothing to tap counts as the main screen too, so such a path isn't followed further.
  return spots.empty() || spots[0].name.starts_with(UIConst::mainPanel.uIName);
}

// Shortens each tap to its panel and last name: "BagPanel/List/Row3/Btn#0" becomes
// "BagPanel:Btn#0".
std::string Describe(const Path& path) {
  std::string text = path.way->name;
  for (const std::string& tap : path.taps)
    text += Concat(" > ", tap.substr(0, tap.find('/')), ":", tap.substr(tap.rfind('/') + 1));
  return text;
}

// After the last tap of a path, which is the deeds'.
void TellDeed(const Path& before, const Path& path, const std::vector<int>& deeds) {
  constexpr double kPatience = 60;
  std::string deed;
  for (int opcode : deeds) {
    lost.insert(opcode);
    deed += Concat(ProtoDef::Find(opcode)->name, " ");
  }
  deed += Concat("(", Describe(path), ")");
  Play::Note(deed);
  // Only once the client has logged in again can its panels be compared; if it doesn't within 60
  // seconds, that itself is the finding.
  if (Trouble::Settle(kPatience)) {
    Compare(before, deed);
  } else {
    Play::Report("STUCK: no new login after " + deed);
  }
  std::printf("%.0f s: %s\n", Play::time, deed.c_str());
}

void TapAll(const Path& path, std::deque<Path>& further, const Past& past) {
  // Two of a kind are tapped in the whole run, so a long list costs no more than a short one.
  constexpr int kAlike = 2;
  if (!Walk(path)) return;
  const std::vector<Spot> spots = Spots(path.lastKind);
  // The main screen has a way of its own; paths that fall back to it would repeat it.
  if (!path.taps.empty() && IsMainScreen(spots)) return;
  Plan(spots);
  bool isHere = true;
  for (const Spot& spot : spots) {
    if (tried[spot.kind] >= kAlike) continue;
    // The last tap led elsewhere, so the path is walked again before the next spot.
    if (!isHere && !Walk(path)) return;
    isHere = true;
    ++tried[spot.kind];
    GameServer& server = Play::standin->game;
    server.SpoilNothing();
    // Set before the tap, and lifted once its deeds have been read, so that later walks and logins
    // reach the server undisturbed.
    server.SpoilNext(GameServer::AnyDeed, {.lost = true, .isLast = true});
    const size_t before = server.Seen().size();
    Type();
    if (!Tap(spot.name)) continue;
    Wait();
    const std::vector<int> deeds = DeedsSince(before);
    server.SpoilNothing();
    Path next = path;
    next.taps.push_back(spot.name);
    // Without the cut, each dialog after a dialog would add to the kind, and none would ever count
    // as known.
    next.lastKind = spot.kind.substr(0, spot.kind.find(" after "));
    if (deeds.empty()) {
      const std::vector<Spot> now = Spots(next.lastKind);
      // The same names in the same order mean that the tap led nowhere, which saves another walk.
      isHere = std::ranges::equal(now, spots, {}, &Spot::name, &Spot::name);
      // Put in front, so a new panel is explored before the next way begins.
      if (!isHere && !IsMainScreen(now) && Plan(now)) further.push_front(next);
      continue;
    }
    TellDeed(path, next, deeds);
    past.Return();
    isHere = false;
  }
}

// Half of what can happen to a player has, so that there is something to do on most panels. Each seed has
// another half.
void LiveALittle(const std::string& happened) {
  Play::standin->game.WithPlayer([&](Player& player) {
    if (!happened.empty()) {
      std::printf("%s\n", Command::Run(player, happened).c_str());
      return true;
    }
    for (const Lesson::Content& lesson : Lesson::All()) {
      for (const std::string& event : lesson.events) {
        // A coin decides for each event, while the command that settles a lesson always runs.
        if (Play::Dice(2)) Command::Run(player, event);
      }
      if (!lesson.settle.empty()) Command::Run(player, lesson.settle);
    }
    return true;
  });
}

std::vector<Way> Ways() {
  std::vector<Way> ways;
  for (const Lesson::Content& lesson : Lesson::All()) {
    for (const auto& open : lesson.open) ways.push_back({Concat("way ", ways.size()), open});
  }
  ways.push_back({"the main screen", [] {}});
  // Whatever else can be opened without telling the server first.
  for (UIDataInfo* info : UIConst::All()) {
    const PanelSample::Opening sample = PanelSample::Of(*info);
    const bool isWindow = info->UI_LayType == UILayType::GAME && !info->staysInScene;
    // Left out are panels that need the server prepared or have no sample to open them with.
    if (!isWindow || info == &UIConst::loginPanel || sample.prepare || sample.isAbsent) continue;
    ways.push_back({info->uIName, [info, sample] {
                      if (UIManager::HasPanel(*info)) Ui().OpenUI(*info, sample.Parameters());
                    }});
  }
  return ways;
}

}  // namespace

void LostDeeds::Try(double minutes, const std::string& only, const std::string& happened) {
  // Each line appears as soon as it is complete, also when the output goes to a file.
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  LiveALittle(happened);
  // The order matters: the player's life is changed first, the login brings it to the client, and
  // only then is he saved as the one to return to.
  Play::isTimeStill = true;
  Trouble::LogInAnew();
  const Past past;
  const std::vector<Way> ways = Ways();
  std::deque<Path> paths;
  // Each way goes to a random place among those already there, which shuffles them.
  for (const Way& way : ways)
    paths.insert(paths.begin() + Play::Dice(static_cast<int>(paths.size()) + 1), {&way, {}, way.name});
  while (!paths.empty() && Play::time < 60 * minutes) {
    const Path path = std::move(paths.front());
    paths.pop_front();
    // Ways made from a panel bear its name, so those that a walk has already shown are skipped.
    // Ways of the lessons have numbers and are walked regardless.
    if (path.taps.empty() && seen.contains(path.way->name)) continue;  // the player got there by himself
    if (path.taps.empty() && !only.empty()) {
      // Where a way leads is known only after walking it. Longer paths aren't checked again, as
      // they began at a way that passed.
      Walk(path);
      if (std::ranges::none_of(
              Shown(), [&](BaseUI* panel) { return panel->info->uIName.find(only) != std::string::npos; })) {
        continue;
      }
    }
    TapAll(path, paths, past);
  }
  std::printf("%.0f s played, %zu paths left, %zu panels seen, %zu kinds of deeds lost, %d differences\n",
              Play::time, paths.size(), seen.size(), lost.size(), differences);
  std::printf("not seen:");
  for (UIDataInfo* info : UIConst::All()) {
    if (UIManager::HasPanel(*info) && !seen.contains(info->uIName)) std::printf(" %s", info->uIName.c_str());
  }
  std::printf("\nnot lost:");
  for (const Opcode& opcode : ProtoDef::All()) {
    if (opcode.kind == Opcode::Kind::Acts && !lost.contains(opcode.number))
      std::printf(" %s", std::string(opcode.name).c_str());
  }
  std::printf("\n");
}
