#include "tests/monkey/Play.h"

#include <execinfo.h>
#include <signal.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

#include "engine/device/Display.h"
#include "engine/files/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpareTime.h"
#include "engine/text/Text.h"
#include "engine/values/Clock.h"
#include "engine/values/Log.h"
#include "engine/values/Random.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "standin/Commands.h"
#include "standin/Folders.h"
#include "tests/engine/BlankRenderer.h"
#include "tests/monkey/Lesson.h"

namespace {

constexpr float kFrame = 1 / 30.f;
constexpr int kPatience = 40;  // real seconds that one frame may take

std::deque<std::string> deeds;
std::mutex deedsMutex;  // the watch prints them too
// Raised by Step and read by the watch's thread, hence atomic.
std::atomic<int> frame = 0;

void PrintDeeds() {
  // Gives up rather than waits: after a crash within Note the lock would never be released, and
  // the handler would hang.
  if (!deedsMutex.try_lock()) return;
  for (const std::string& deed : deeds) std::printf("      %s\n", deed.c_str());
  deedsMutex.unlock();
  std::fflush(stdout);
}

void OnCrash(int signal) {
  std::printf("CRASH: signal %d at %.2f s\n", signal, Play::time);
  PrintDeeds();
  void* calls[60];
  backtrace_symbols_fd(calls, backtrace(calls, 60), STDOUT_FILENO);
  // Ends the process at once, with no destructors or exit handlers, which might fail again in its
  // broken state. Returning would run the faulty instruction again.
  _exit(70);
}

// Has to be called on the thread that plays, as pthread_self is taken here. After 40 looks, a
// second apart, at the same frame number, that thread gets SIGABRT, so OnCrash prints its stack
// and not the watch's.
void WatchForHangs() {
  std::thread([player = pthread_self()] {
    for (int last = -1, still = 0;; last = frame) {
      std::this_thread::sleep_for(std::chrono::seconds(1));
      still = frame == last ? still + 1 : 0;
      if (still < kPatience) continue;
      std::printf("HANG: a frame doesn't end\n");
      pthread_kill(player, SIGABRT);  // it prints where it is
      return;
    }
  }).detach();
}

// Each new line once, whatever the numbers in it.
void PrintLog() {
  Log::SetLevel(Log::Level::Warning);
  Log::Subscribe([](auto& text, auto&, Log::Level level) {
    static std::mutex mutex;
    static std::map<std::string, int> seen;
    if (level == Log::Level::Info) return;
    std::string words;
    // Only the first 160 characters make the key, so lines that differ further on count as the
    // same.
    for (char c : std::string_view(text).substr(0, 160)) {
      if (!std::isdigit(static_cast<unsigned char>(c))) words += c;
    }
    std::lock_guard lock(mutex);
    if (seen[words]++ > 0) return;
    const char* kind = level == Log::Level::Error ? "ERROR" : "warning";
    std::printf("%s at %.2f s: %.400s\n", kind, Play::time, std::string(text).c_str());
  });
}

void GiveBelongings(Player& player, Play::Player kind) {
  if (kind == Play::New && Random::Shared().Int(0, 2) == 0) Command::Run(player, "guide 1");
  if (kind == Play::New) return;
  for (const Lesson::Content& lesson : Lesson::All()) {
    // Where a lesson has nothing special for the rich, they get what the middling get.
    const std::string& commands = kind == Play::Rich && !lesson.rich.empty() ? lesson.rich : lesson.middling;
    if (!commands.empty()) Command::Run(player, commands);
  }
}

}  // namespace

void Play::Begin(unsigned seed, Player player) {
  for (int signal : {SIGSEGV, SIGABRT, SIGFPE, SIGBUS, SIGILL}) ::signal(signal, OnCrash);
  PrintLog();
  // Both generators are seeded before anything is drawn from them, so that a seed brings back the
  // same choices.
  random.seed(seed);
  Random::Shared().Seed(seed);
  Text::UseDeviceMarks();
  Display::Open({.width = 1334, .height = 750, .title = "", .isHeadless = true});
  Renderer::Use(std::make_unique<BlankRenderer>());
  standin = std::make_unique<Standin>(Folders::Bundles(), Files::PersistentFolder() / "monkey-player");
  standin->Start(0);
  // Done before the login, so that the client finds these belongings when it first asks.
  standin->game.WithPlayer([player](::Player& state) {
    GiveBelongings(state, player);
    return true;
  });
  // Has to precede the login scene, which would otherwise start with other hosts.
  NuvraSettings::accountHosts.fill(standin->account.Address());
  for (auto loading = Scenes::LoadAsync("Login"); !loading->isDone;) FrameLoop::Step(0);
  standin->phone.Start();
  for (int i = 0; i < 60'000 && Scenes::Current() != "City"; ++i) {
    FrameLoop::Step(kFrame);
    SpareTime::Use(0.002f);
    // Real time for the sockets. With 60,000 frames of at least 2 ms, the login has two minutes or
    // more.
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  // Both ends start from the same moment here; from now on their time moves only when it is told
  // to.
  const int64_t now = standin->game.Now();
  standin->game.SetClock(now, 0);
  Clock::Freeze(now);
  WatchForHangs();
}

void Play::Step() {
  FrameLoop::Step(kFrame);
  Display::Present();
  SpareTime::Use(0.001f);
  ++frame;
  const int before = static_cast<int>(time);
  time += kFrame;
  Clock::Advance(std::chrono::microseconds(static_cast<int64_t>(kFrame * 1e6)));
  // The server moves in whole seconds: a frame from 4.98 to 5.01 gives it one, the next gives
  // none. isTimeStill holds back the server alone, while the client's clock goes on.
  if (!isTimeStill && static_cast<int>(time) > before) standin->game.Advance(1);
}

bool Play::StepUntil(const std::function<bool()>& done, double seconds) {
  for (const double end = time + seconds; time < end;) {
    if (done()) return true;
    Step();
    std::this_thread::sleep_for(std::chrono::microseconds(300));  // for the sockets
  }
  // Asked once more, so that what came true in the very last frame still counts.
  return done();
}

void Play::Note(std::string deed) {
  constexpr size_t kKept = 150;
  std::lock_guard lock(deedsMutex);
  deeds.push_back(Concat(static_cast<int>(time), " s: ", deed));
  if (deeds.size() > kKept) deeds.pop_front();
}

void Play::Report(const std::string& fault) {
  ++faults;
  std::printf("%s at %.0f s\n", fault.c_str(), time);
  PrintDeeds();
}
