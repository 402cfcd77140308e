// A full view of the world map: points with their names and levels, and marches with their soldiers.
#include <filesystem>

#include "bench/world/EnterWorld.h"
#include "core/time/TimeUtils.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "proto/WorldMsg.pb.h"
#include "tests/engine/BlankRenderer.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/marches/WorldMapMarch.h"
#include "world/points/WorldMapPoints.h"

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
    MsgDef::MSG_SERVER_PUSH_MARCH.Send(march);
  }
}

// As many points as the view holds, with their names and levels: cities, monsters and fields.
void ShowPoints(size_t count) {
  auto& points = WorldMapPoints::instance();
  const std::vector<Vector2Int> grids = WorldMapCamera::Instance->View().Grids(0);
  for (size_t i = 0; i < count; ++i) {
    const Vector2Int grid = grids[i % grids.size()];
    const int place = static_cast<int>(i / grids.size());
    pb::WorldPointMsg point;
    point.mutable_point()->set_x(grid.x * 10 + place % 4 * 2);
    point.mutable_point()->set_y(grid.y * 10 + place / 4 * 3);
    point.mutable_point()->set_k(1);
    constexpr pb::WorldPointMsg::WorldPointType kTypes[] = {
        pb::WorldPointMsg::PLAYER_CITY, pb::WorldPointMsg::MONSTER, pb::WorldPointMsg::RESOURCE};
    point.set_pointtype(kTypes[i % 3]);
    point.set_width(i % 3 == 0 ? 2 : 1);
    point.set_height(point.width());
    point.set_level(7);
    point.set_monsterid(1230001 + static_cast<int>(i % 30));
    point.set_resourceid(1210101 + static_cast<int>(i % 10));
    point.mutable_owner()->set_name("Abigail");
    point.mutable_owner()->set_uid(100 + static_cast<int>(i));
    points.LoadWorldOnePoint(point);
  }
  while (points.ShownCount() < count) FrameLoop::Step(0.02f);
  for (int i = 0; i < 300; ++i) FrameLoop::Step(0.02f);
}

double MedianFrame() {
  std::vector<double> frames;
  for (int i = 0; i < 200; ++i) frames.push_back(Seconds([] { FrameLoop::Step(0.016f); }));
  std::nth_element(frames.begin(), frames.begin() + 100, frames.end());
  return frames[100];
}

struct Frames {
  double empty, full;  // seconds
};

// 400 points, or 60 armies with 40 soldiers each.
Frames OfAView(bool hasPoints, bool hasArmies) {
  WorldMapMarch::instance();
  WorldMapFootManager::instance();
  FrameLoop::Step(0);
  Frames frames{MedianFrame(), 0};
  if (hasPoints) ShowPoints(400);
  if (hasArmies) SendMarches(60, 20);
  for (int i = 0; i < 100; ++i) {  // until their pictures are there, and all have left
    AssetLoader::UpdateBundle();
    FileWorker::Finish();
    FrameLoop::Step(0.05f);
  }
  frames.full = MedianFrame();
  return frames;
}

double ToEmptyGround(bool hasPoints, bool hasArmies) {
  UseBundles();
  EnterWorld();
  Display::Resize(1334, 750);
  const Frames frames = OfAView(hasPoints, hasArmies);
  return frames.full / frames.empty;
}
RATIO(FrameWith400PointsToFrameOverEmptyGround, 3) {
  return ToEmptyGround(true, false);
}
RATIO(FrameWith60ArmiesToFrameOverEmptyGround, 5) {
  return ToEmptyGround(false, true);
}

// Of both, without the drawing of pixels, which the graphics processor does.
RATIO(OwnWorkOfAFrameOverAFullViewInMilliseconds, 2) {
  UseBundles();
  EnterWorld();
  Renderer::Use(std::make_unique<BlankRenderer>());
  return OfAView(true, true).full * 1000;
}

// The longest frame while troops of four new kinds come into view, to decoding four sheets of pictures at
// once.
RATIO(FrameAsNewTroopsComeIntoViewToDecodingTheirPictures, 0.5) {
  UseBundles();
  EnterWorld();
  Renderer::Use(std::make_unique<BlankRenderer>());
  WorldMapMarch::instance();
  WorldMapFootManager::instance();
  FrameLoop::Step(0);
  double longest = 0;
  for (int frame = 0; frame < 30; ++frame) {
    longest = std::max(longest, Seconds([&] {
                         if (frame == 0) SendMarches(1, 20);
                         AssetLoader::UpdateBundle();
                         FrameLoop::Step(0.05f);
                       }));
    FileWorker::Finish();
  }
  return longest / Seconds([] {
           for (const char* sheet : {"Army5_walk", "Army6_walk", "Army7_walk", "Army8_walk"})
             AssetLoader::LoadAsset<Texture>(sheet, nullptr, false);
         });
}

}  // namespace
