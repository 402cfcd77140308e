// Marches with their soldiers: what they add to a frame over the world map.
#include <filesystem>

#include "bench/world/EnterWorld.h"
#include "core/time/TimeUtils.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "proto/WorldMsg.pb.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/marches/WorldMapMarch.h"

namespace {

// The soldiers' pictures are in the bundles.
void UseBundles() {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "marchland_bench_world";
  const std::filesystem::path packed = Folders::Bundles() + "/android/140";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  std::filesystem::create_directory_symlink(packed / "assets", folder / "assets");
  Files::SetPersistentFolder(folder);
  std::string error;
  AssetManifest::Accept(BundleManifest::Read(Files::Read(packed / "manifest.bin").value_or(""), error));
}

// Each has soldiers of all kinds, in two lines of many, and leads a hero.
void SendMarches(int count, int reach) {
  const Vector2Int focus = WorldMapCamera::Instance->GetFocusPoint();
  const int now = TimeUtils::GetCurrentTimeSec();
  for (int i = 0; i < count; ++i) {
    pb::WorldMarchResp march;
    march.set_marchid(i + 1);
    march.set_type(pb::WorldMarchResp::BATTLE);
    march.set_marchstate(pb::WorldMarchResp::MARCHING);
    march.set_starttime(now - 500);
    march.set_endtime(now + 500);
    march.set_totaltime(1000);
    march.mutable_owner()->set_k(1);
    march.add_heroes(1030001 + i % 8);
    const float angle = static_cast<float>(i) * 2.4f;
    const int x = static_cast<int>(std::cos(angle) * static_cast<float>(reach)),
              y = static_cast<int>(std::sin(angle) * static_cast<float>(reach));
    // Its middle, where it is now, lies in the view.
    const int across = i % 16 - 8, along = i / 16 * 4 - 8;
    for (auto [point, side] : {std::pair(march.mutable_startpoint(), -1), {march.mutable_targetpoint(), 1}}) {
      point->set_x(focus.x + across + along + side * x);
      point->set_y(focus.y + across - along + side * y);
      point->set_width(1);
      point->set_height(1);
    }
    for (int type = 1; type <= 4; ++type) {
      pb::WorldMarchThumbnail* troops = march.add_thumbnail();
      troops->set_type(type);
      troops->set_num(101010);
    }
    Dispatcher::Send(MsgDef::MSG_SERVER_PUSH_MARCH, march);
  }
}

class NoPixels : public Renderer {
 public:
  void Clear(TexturePage&, uint32_t) override {}
  void ClearDepth(TexturePage&) override {}
  void Draw(TexturePage&, std::span<const DeviceVertex>, std::span<const Batch>) override {}
  void Read(TexturePage&) override {}
  void Present(TexturePage&) override {}
};

double MedianFrame() {
  std::vector<double> frames;
  for (int i = 0; i < 200; ++i) frames.push_back(Seconds([] { FrameLoop::Step(0.016f); }));
  std::nth_element(frames.begin(), frames.begin() + 100, frames.end());
  return frames[100];
}

struct Frames {
  double empty, full;  // seconds
};

// The view is full of armies: 60, with 40 soldiers each.
Frames OfArmies() {
  WorldMapMarch::instance();
  WorldMapFootManager::instance();
  FrameLoop::Step(0);
  Frames frames{MedianFrame(), 0};
  SendMarches(60, 20);
  for (int i = 0; i < 100; ++i) {  // until their pictures are there, and all have left
    AssetLoader::UpdateBundle();
    FrameLoop::Step(0.05f);
  }
  frames.full = MedianFrame();
  return frames;
}

RATIO(FrameWith60ArmiesToFrameOverEmptyGround, 3) {
  UseBundles();
  EnterWorld();
  Display::Resize(1334, 750);
  const Frames frames = OfArmies();
  return frames.full / frames.empty;
}

// What is left without the drawing of pixels, which the graphics processor does.
RATIO(OwnWorkOfAFrameWith60ArmiesInMilliseconds, 2) {
  UseBundles();
  EnterWorld();
  Renderer::Use(std::make_unique<NoPixels>());
  return OfArmies().full * 1000;
}

}  // namespace
