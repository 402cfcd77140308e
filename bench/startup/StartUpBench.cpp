// From the first frame to the city.
#include "bench/Ratio.h"
#include "engine/device/Display.h"
#include "engine/files/Files.h"
#include "engine/network/Http.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/values/Log.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "standin/Folders.h"
#include "standin/Standin.h"
#include "startup/VornSDK.h"
#include "tests/engine/BlankRenderer.h"

namespace {

constexpr double kLogin = 0.8;   // before the account SDK logs in
constexpr double kClouds = 0.7;  // until they have closed

}  // namespace

// The time beyond the chain's own delays, against the one second that it may take. The bundles are here
// already, and a graphics processor fills the pixels.
RATIO(FromTheFirstFrameToTheCityBeyondItsDelays, 1.0) {
  using Clock = std::chrono::steady_clock;
  Log::SetLevel(Log::Level::Error);
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "marchland-start-up-bench";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directory(folder);
  std::filesystem::copy(Folders::Bundles() + "/android/140/assets", folder / "assets");
  Files::SetPersistentFolder(folder);
  Display::Open({.title = "", .isHeadless = true});
  Renderer::Use(std::make_unique<BlankRenderer>());
  Standin standin(Folders::Bundles(), "");
  standin.Start(0);
  NuvraSettings::accountHosts.fill(standin.account.Address());

  auto start = Clock::now(), last = start;
  auto step = [&] {
    HttpRequest::UpdateAll(std::chrono::milliseconds(5));
    auto now = Clock::now();
    FrameLoop::Step(std::chrono::duration<float>(now - last).count());
    last = now;
  };
  auto login = Scenes::LoadAsync("Login");
  while (!login->isDone) step();
  standin.phone.Start();
  while (Scenes::Current() != "City" && Clock::now() - start < std::chrono::seconds(30)) step();
  std::chrono::duration<double> taken = Clock::now() - start;
  std::filesystem::remove_all(folder);
  return taken.count() - kLogin - kClouds;
}
