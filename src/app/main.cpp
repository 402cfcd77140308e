#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <optional>
#include <sstream>
#include <string>

#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/device/Display.h"
#include "engine/device/Heap.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/PictureTime.h"
#include "engine/files/Files.h"
#include "engine/input/InputDevice.h"
#include "engine/input/InputScript.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpareTime.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "hud/tools/CMDPanel.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "standin/Commands.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "standin/Standin.h"
#include "startup/SceneLoader.h"
#include "ui/UIManager.h"

namespace {

struct Options {
  DisplayOptions display{.title = "Marchland"};
  std::string screenshot, script, panel;
  int frames = 0;  // 0: until the window is closed
  bool widgets = false, isTester = false, tutorial = false;
  std::string accounts, info, bundles, game;  // real services; empty: a stand-in serves
};

// One row of the table that serves both the parser and the help text. `apply` stores the value and
// returns false to refuse it.
struct Option {
  const char* name;
  const char* value;  // what it takes; none for a switch
  const char* help;
  bool (*apply)(Options&, const std::string&);
};

// Takes "1334x750", with both sides from 100 to 8000. Nothing is stored unless both numbers are
// good, so the default size never gets half replaced.
bool ReadSize(Options& options, const std::string& value) {
  size_t x = value.find('x');
  auto width = Text::Parse<int>(value.substr(0, x));
  // Without an x the width would still be read from the whole text, so the missing height is what
  // refuses it.
  auto height = x == std::string::npos ? std::nullopt : Text::Parse<int>(value.substr(x + 1));
  if (!width || !height || *width < 100 || *height < 100 || *width > 8000 || *height > 8000) return false;
  options.display.width = *width;
  options.display.height = *height;
  return true;
}

// Refuses 0, which inside Options means endless. On failure `out` may have been changed, but the
// program then ends anyway.
bool ReadCount(int& out, const std::string& value) {
  auto count = Text::Parse<int>(value);
  out = count.value_or(0);
  return count && *count > 0;
}

// Switches return the true they have just assigned. Texts are assigned first and refused when
// empty. For the game server, find gives the largest possible number when there is no colon, which
// is never less than the size, so a colon is required.
constexpr Option kOptions[] = {
    {"--size", "WxH", "the window's size, 1334x750 unless given", ReadSize},
    {"--headless", nullptr, "draw into memory instead of a window",
     [](Options& o, const std::string&) { return o.display.isHeadless = true; }},
    {"--screenshot", "FILE", "save a picture of the screen at the end",
     [](Options& o, const std::string& value) { return !(o.screenshot = value).empty(); }},
    {"--frames", "N", "end after so many frames",
     [](Options& o, const std::string& value) { return ReadCount(o.frames, value); }},
    {"--script", "FILE", "drive the game from a text file of taps and waits, then end",
     [](Options& o, const std::string& value) { return !(o.script = value).empty(); }},
    {"--widgets", nullptr, "show every widget on one page",
     [](Options& o, const std::string&) { return o.widgets = true; }},
    {"--tester", nullptr, "an internal edition, with log console and command panel",
     [](Options& o, const std::string&) { return o.isTester = true; }},
    {"--tutorial", nullptr, "a new player is led by the hand, as he always is in a window",
     [](Options& o, const std::string&) { return o.tutorial = true; }},
    {"--panel", "NAME[:ARGS]", "open a panel in the city, such as DialogPage or MissionPanel:1",
     [](Options& o, const std::string& value) { return !(o.panel = value).empty(); }},
    {"--accounts", "HOST", "the account service; a real one names the others itself",
     [](Options& o, const std::string& value) { return !(o.accounts = value).empty(); }},
    {"--server-info", "HOST", "the server-information service",
     [](Options& o, const std::string& value) { return !(o.info = value).empty(); }},
    {"--bundles", "HOST", "the bundle server",
     [](Options& o, const std::string& value) { return !(o.bundles = value).empty(); }},
    {"--game-server", "HOST:PORT", "the game server",
     [](Options& o, const std::string& value) { return value.find(':') < (o.game = value).size(); }},
};

void PrintHelp() {
  std::puts("Usage: ./run [options]\n");
  for (const Option& option : kOptions) {
    std::string left = std::string(option.name) + (option.value ? std::string(" ") + option.value : "");
    std::printf("  %-24s %s\n", left.c_str(), option.help);
  }
  std::puts("\nServices that no option names are played by stand-ins on this machine.");
}

// None when the program should end, with its status in `status`.
std::optional<Options> ReadOptions(int count, char** arguments, int& status) {
  Options options;
  for (int i = 1; i < count; ++i) {
    std::string name = arguments[i];
    if (name == "--help" || name == "-h") {
      PrintHelp();
      return std::nullopt;
    }
    const Option* found = nullptr;
    for (const Option& option : kOptions) {
      if (name == option.name) found = &option;
    }
    std::string value;
    // The next argument is taken as it is, even if it starts with dashes. At the end of the line
    // the value stays empty, which options that take text refuse.
    if (found && found->value && i + 1 < count) value = arguments[++i];
    // Only an option with a value can refuse, so found->value isn't null in the message below.
    if (!found || !found->apply(options, value)) {
      std::fprintf(stderr, "%s\n",
                   found ? ("option " + name + " wants " + found->value).c_str()
                         : ("there is no option " + name + "; see ./run --help").c_str());
      status = 2;
      return std::nullopt;
    }
  }
  return options;
}

// Shows one panel as soon as the city stands. "MissionPanel:1" is opened with a number.
struct PanelToShow {
  std::string name;
  // Belongs to the panel object, which is static in main, so it outlives the call that opens it.
  UIDataInfo own;  // for one that no descriptor names

  void OnScene(const Message& message) {
    // Other scenes, such as the login, pass by without effect.
    if (name.empty() || MsgDef::MSG_POSTLOAD_SCENE.In(message) != SceneLoader::CitySceneName) return;
    Args args;
    if (size_t colon = name.find(':'); colon != std::string::npos) {
      for (std::string_view part : Text::Split(std::string_view(name).substr(colon + 1), ',')) {
        // What reads as a whole number is passed as one, the rest as text: "X:1,ab" gives the
        // number 1 and the text "ab".
        auto number = Text::Parse<int>(part);
        args.Add(number ? Value(*number) : Value(part));
      }
      // Cut only after the loop, because the parts are views into this very string.
      name.resize(colon);
    }
    own = UIDataInfo(name, true);
    own.backPNGName = "uibg_common";
    auto all = UIConst::All();
    // A descriptor of that name is preferred, as it holds the panel's own settings; `own` is the
    // fallback.
    auto found = std::find_if(all.begin(), all.end(), [&](UIDataInfo* info) { return info->uIName == name; });
    UIManager::instance().OpenUI(found == all.end() ? own : **found, std::move(args));
  }
};

// The first scene holds the object that the phone speaks to.
void StartGame(PhoneSdk& phone) {
  // Loading advances only while frames are stepped, so they run here with no time passing until
  // the scene is there.
  for (auto loading = Scenes::LoadAsync("Login"); !loading->isDone;) FrameLoop::Step(0);
  SpareTime::Rest(0);  // there is hardly anything in it
  phone.Start();
}

}  // namespace

// Ends with 2 for bad options or an unreadable script, with 1 when there is no folder to write to
// or the script failed, and otherwise with 0. Help also ends with 0.
int main(int count, char** arguments) {
  int status = 0;
  std::optional<Options> options = ReadOptions(count, arguments, status);
  if (!options) return status;
  Heap::KeepFreed();

  InputScript script;
  if (!options->script.empty()) {
    // Read before the display opens, so that a wrong name ends the program without a window
    // flashing up.
    std::ifstream file(options->script);
    if (!file) {
      std::fprintf(stderr, "script %s can't be read\n", options->script.c_str());
      return 2;
    }
    std::stringstream text;
    text << file.rdbuf();
    script.Start(text.str(), options->script);
  }

  if (!Files::IsWritable(Files::PersistentFolder())) {
    std::fprintf(stderr,
                 "the game has no folder to keep its files in: HOME or XDG_DATA_HOME can't be written to\n");
    return 1;
  }

  Text::UseDeviceMarks();
  Display::Open(options->display);
  // Without a window the picture is the only thing to see, so one is saved by default. Nobody can
  // close such a run either, so it gets 600 frames unless a count or a script ends it.
  if (Display::IsHeadless() && options->screenshot.empty()) options->screenshot = "screenshot.png";
  if (Display::IsHeadless() && options->frames == 0 && options->script.empty()) options->frames = 600;

  const auto player = Files::PersistentFolder() / "local-player";
  const bool isNew = !std::filesystem::exists(player);
  Standin standin(Folders::Bundles(), player);
  // In a window a new player always gets the guide; without one only when asked, so that scripts
  // and pictures start in a plain city.
  if (isNew && (options->tutorial || !options->display.isHeadless)) {
    standin.game.WithPlayer([](Player& newcomer) { Command::Run(newcomer, "guide 1"); });
  }
  standin.elsewhere = {options->info, options->bundles, options->game};
  if (options->isTester) standin.phone.settings["vornAppId"] = "marchland-trunk";
  standin.Start();
  // The port and the address are read after Start, once the services are running.
  CMDPanel::port = standin.commands.Port();
  NuvraSettings::accountHosts.fill(options->accounts.empty() ? standin.account.Address() : options->accounts);
  // Static, because the dispatcher is given its address below.
  static PanelToShow panel{options->panel, {}};
  if (options->widgets) {
    // This page goes without the login and the city, so the tables and texts are loaded here by
    // hand.
    LoadGameTables();
    Language::instance().RefreshMyDict();
    static UIDataInfo page("WidgetPage", false);
    UIManager::instance().OpenUI(page);
  } else {
    StartGame(standin.phone);
    Dispatcher::Add(MsgDef::MSG_POSTLOAD_SCENE, &panel, &PanelToShow::OnScene);
  }

  PictureTime::Limit(0.001f);
  for (int frame = 0; !FrameLoop::IsQuitting(); ++frame) {
    // Checked before the frame runs: with 600, frames 0 to 599 are played.
    if (options->frames > 0 && frame >= options->frames) break;
    if (!options->script.empty() && script.IsOver()) break;
    InputDevice::Deliver(InputDevice::Poll());
    const float seconds = Display::WaitForFrame();
    // Measures the step alone, without the wait before it or the presenting after it.
    const auto begun = std::chrono::steady_clock::now();
    FrameLoop::Step(seconds);
    const std::chrono::duration<float> spent = std::chrono::steady_clock::now() - begun;
    Display::Present();
    Heap::GrowAhead();
    // Gives spare work at most 2 ms. At 60 frames a second a step of 10 ms leaves 6.7, so 2 are
    // given; a step of 16 ms leaves only about .7.
    SpareTime::Use(std::min(0.002f, 1 / static_cast<float>(Display::FrameRate()) - spent.count()));
  }
  if (!options->screenshot.empty()) Camera::DrawAll();  // the window has taken the last frame
  if (!options->screenshot.empty() && Canvas::Main().SavePicture(options->screenshot)) {
    std::printf("The screen at the end: %s\n", options->screenshot.c_str());
  }
  // Sent while the display is still open, so that whatever reacts to it can still rely on that.
  FrameLoop::SendQuit();
  Display::Close();
  return script.HasFailed() ? 1 : 0;
}
