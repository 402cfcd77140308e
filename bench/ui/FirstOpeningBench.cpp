// How long the frame takes in which a panel opens for the first time, without the filling of pixels, which is
// the graphics processor's work.
#include "bench/Ratio.h"
#include "bench/TimedRenderer.h"
#include "city/CityManager.h"
#include "city/panels/BuildingListPanel.h"
#include "city/panels/TrainingArmyPanel.h"
#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "data/bundles/PictureSheets.h"
#include "engine/drawing/PackedPictures.h"
#include "engine/drawing/PictureTime.h"
#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpareTime.h"
#include "engine/theme/Sprites.h"
#include "engine/values/Log.h"
#include "features/statues/StatueMainPanel.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "tests/engine/BlankRenderer.h"
#include "ui/UIManager.h"

namespace {

constexpr float kSpare = 0.002f;  // seconds of each frame, as the program has it

// Pictures that were drawn when the game was built are there, as they are for a player.
void LoadBundles() {
  const std::filesystem::path packed = Folders::Bundles() + "/android/140",
                              own = Folders::Build() + "/bench-files";
  std::error_code isKnown;
  std::filesystem::create_directories(own);
  std::filesystem::create_directory_symlink(packed / "assets", own / "assets", isKnown);
  Files::SetPersistentFolder(own);
  std::string error;
  AssetManifest::Accept(BundleManifest::Read(Files::Read(packed / "manifest.bin").value_or(""), error));
  for (PictureSheets::Load(); PackedPictures::isComing; AssetLoader::UpdateBundle()) FileWorker::Finish();
}

void ShowCity() {
  Log::SetLevel(Log::Level::Warning);
  Layout::ReadFrom(Folders::Source() + "/src");
  LoadBundles();
  LoadGameTables();
  CityManager::instance();
  FrameLoop::Step(0);
  pb::LoginResponseMsg login;
  for (int type = 1; type <= BuildingType::HOSPITAL; ++type) {
    pb::UserBuildingMsg& building = *login.mutable_buildinglist()->add_buildinglist();
    building.set_id(type + 1);
    building.set_itemid(CityManager::GetBuildDataByType(type)->Id);
    building.set_x(2 + type % 8 * 6);
    building.set_y(2 + type / 8 * 6);
  }
  MsgDef::MSG_LOGIN_SUCCESS_DATA.Send(login);
  UIManager& ui = UIManager::instance();
  ui.CreateBaseUI();
  Scenes::LoadAsync("City");
  while (!HomeMap::instance || HomeMap::instance->CurMapBuildings().size() < 10) FrameLoop::Step(0.01f);
  ui.OpenUI(UIConst::mainPanel);
  for (int i = 0; i < 30; ++i) FrameLoop::Step(0.016f);
}

struct Opening {
  UIDataInfo* info;
  int building;                                    // a type that it is opened with, or 0
  void (*open)(BaseBuilding* building) = nullptr;  // with parameters of its own
};

// The longest of the frames in which it opens, in milliseconds. What spare time prepares is there.
double Measure(const Opening& opening) {
  ShowCity();
  FrameLoop::Step(2);  // it rests at first
  // Some of it asks for more, or for the file worker, which reads one background after another, and a frame
  // frees what that was made with.
  for (int i = 0; i < 100; ++i) {
    SpareTime::Use(60);
    FileWorker::Finish();
    SpriteLibrary::AwaitPainter();
    FrameLoop::Step(0.016f);
  }
  PictureTime::Limit(0.001f);
  Renderer::Use(std::make_unique<TimedRenderer>());
  BaseBuilding* building = CityManager::instance().GetMaxBuildByType(opening.building);
  double longest = 0;
  for (int frame = 0; frame < 10; ++frame) {
    const double own = TimedRenderer::Own([&] {
      if (frame == 0 && opening.open) {
        opening.open(building);
      } else if (frame == 0) {
        UIManager::instance().OpenUI(*opening.info, building ? Args{building} : Args{1, 0});
      }
      FrameLoop::Step(0.016f);
      SpareTime::Use(kSpare);
    });
    longest = std::max(longest, own);
  }
  if (!UIManager::instance().Opening(*opening.info)) Log::Error(opening.info->uIName, " didn't open");
  return longest;
}

// Each should stay under 6 on the machine of a developer, 2 of them for spare time.
void FirstOpening(benchmark::State& state) {
  static const Opening openings[] = {
      {&UIConst::buildingListPanel, 0, [](BaseBuilding*) { UIManager::Open(BuildMenu{}); }},
      {&UIConst::bagPanel, 0},
      {&UIConst::trainingArmyPanel, BuildingType::MOB_CAMP,
       [](BaseBuilding* camp) { UIManager::Open(ArmyTraining{.camp = camp}); }},
      {&UIConst::buildingInfoPanel, BuildingType::CASTLE},
      {&UIConst::buildingUpgradePanel, BuildingType::CASTLE},
      {&UIConst::hospitalPanel, 0},
      {&UIConst::BankPanel, 0},
      {&UIConst::GameSettingPanel, 0},
      {&UIConst::StatueMainPanel, 0, [](BaseBuilding*) { UIManager::Open(StatueSlots{}); }},
      {&UIConst::miniMapPanel, 0},
      {&UIConst::heroPanel, 0},
      {&UIConst::equipmentPanel, 0},
      {&UIConst::missionPanel, 0},
      {&UIConst::mailPanel, 0},
      {&UIConst::ChatFrame, 0},
      {&UIConst::itemShopPanel, 0},
      {&UIConst::GeneralSkinPanel, 0},
      {&UIConst::ThirdGirlPanel, 0},
  };
  static const Opening* opening;
  for (auto _ : state) {
    for (const Opening& next : openings) {
      opening = &next;
      state.counters[next.info->uIName] = InOwnProcess([] { return Measure(*opening); });
    }
  }
}
BENCHMARK(FirstOpening)->Iterations(1);

// The longest that spare time takes from a frame of the city, beside what it may, until all is prepared.
RATIO(SpareTimeOfAFrameToItsLimit, 3) {
  ShowCity();
  FrameLoop::Step(2);
  Renderer::Use(std::make_unique<BlankRenderer>());
  double longest = 0;
  for (int frame = 0; frame < 1500; ++frame) {
    longest = std::max(longest, TimedRenderer::Own([] { SpareTime::Use(kSpare); }));
    FrameLoop::Step(0.016f);
  }
  return longest / (kSpare * 1000);
}

}  // namespace
