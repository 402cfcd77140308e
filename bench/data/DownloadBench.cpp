// How long the bundles of a first start take over a long way.
#include <thread>

#include "bench/Ratio.h"
#include "core/MsgDef.h"
#include "data/bundles/AssetLoader.h"
#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "engine/scene/Dispatcher.h"
#include "engine/scene/FrameLoop.h"
#include "engine/values/Log.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "standin/Folders.h"
#include "standin/WebServices.h"

namespace {

using Clock = std::chrono::steady_clock;
constexpr std::chrono::milliseconds kWay{50};  // to the server and back

struct Ending {
  bool isOver = false;
  void OnEnd(const Message&) { isOver = true; }
};

class FarServer : public HttpServer {
 public:
  using HttpServer::HttpServer;
  ~FarServer() override { Stop(); }

 protected:
  void OnData(Connection& connection) override {
    auto way = std::make_shared<asio::steady_timer>(io, kWay);
    way->async_wait([this, way, from = connection.shared_from_this()](auto) { HttpServer::OnData(*from); });
  }
};

}  // namespace

// All bundles in frames of 60 a second, beside one way to the server for each.
RATIO(FetchingAllBundlesToOneWayForEach, 1) {
  Log::SetLevel(Log::Level::Error);
  const Files::Path folder = std::filesystem::temp_directory_path() / "marchland-download-bench";
  std::filesystem::remove_all(folder);
  Files::SetPersistentFolder(folder);
  FarServer server("bundle server", BundleRoutes(Folders::Bundles()));
  server.Start();
  NuvraSettings::updateUrl = "http://" + server.Address();
  Ending ending;
  Dispatcher::Add(MsgDef::MSG_BUNDLE_INITSUCCESS, &ending, &Ending::OnEnd);
  AssetLoader::BootStrap();
  AssetLoader::SetBundlesServerUrl(1);

  const auto start = Clock::now();
  auto next = start;
  while (!ending.isOver && Clock::now() - start < std::chrono::minutes(1)) {
    FrameLoop::Step(1 / 60.f);
    AssetLoader::UpdateBundle();
    std::this_thread::sleep_until(next += std::chrono::microseconds(16667));
  }
  const std::chrono::duration<double> taken = Clock::now() - start;
  const auto count = static_cast<double>(server.Seen().size() - 2);  // the list and its signature lead
  server.Stop();
  std::filesystem::remove_all(folder);
  return taken / (kWay * count);
}
