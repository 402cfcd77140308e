#include "bench/Ratio.h"
#include "city/CityManager.h"
#include "city/view/CityGarden.h"
#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/tables/TableList.h"
#include "data/tables/TableText.h"
#include "engine/device/Display.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scenes.h"
#include "engine/values/Log.h"
#include "net/ProtoDef.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Folders.h"
#include "tests/engine/BlankRenderer.h"

namespace {

constexpr int kTypes = 30;

void LoadCityTables() {
  std::string buildings = "Id\tBuildingType\tLevel\tGridX\tGridY\n", menu;
  for (int type = 1; type <= kTypes; ++type) {
    buildings += Concat(type, '\t', type, "\t1\t1\t1\n");
    menu += Concat(type > 1 ? "," : "", type);
  }
  const std::map<std::string, std::string> texts{
      {"ConfBuilding", buildings}, {"ConfParameter", Concat("Id\tValue\nBuildingList1\t", menu, "\n")}};
  ConfigLoader::source = [=](const std::string& table, auto done) {
    auto text = texts.find(table);
    std::vector<std::string> faults;
    done(TableText::Pack(*TableList::Find(table), {{"", text == texts.end() ? "Id\n" : text->second}},
                         faults));
  };
  ConfigLoader::instance().Clear();
  ConfigLoader::instance().LoadAllConfig();
  ConfigLoader::instance().LoadConfigList();
}

// One of each type, and roads; so many cells apart.
void BuildCity(int count, int apart = 2) {
  const int row = 60 / apart;
  pb::LoginResponseMsg login;
  for (int i = 0; i < count; ++i) {
    pb::UserBuildingMsg& building = *login.mutable_buildinglist()->add_buildinglist();
    building.set_id(i + 2);
    building.set_itemid(i < kTypes ? i + 1 : static_cast<int>(BuildingType::ROAD_1));
    building.set_x((1 + i % row) * apart);
    building.set_y((1 + i / row) * apart);
  }
  MsgDef::MSG_LOGIN_SUCCESS_DATA.Send(login);
}

void StartCity() {
  LoadCityTables();
  CityManager::instance();
  UserQueue::instance();
  UserResource::instance();
  FrameLoop::Step(0);
}

void Receive(int opcode, const google::protobuf::Message& message) {
  GameBase::Packet packet;
  packet.PacketCmdID = static_cast<int16_t>(opcode);
  packet.data = GameBase::Bytes(message.SerializeAsString());
  Dispatcher::Send(Packet(opcode), packet);
}

// Queues, resources and troops change in a city on the screen, and the main screen asks anew what can be
// built.
double SecondsOfEvents(int buildings) {
  BuildCity(buildings);
  while (HomeMap::instance->CurMapBuildings().size() < static_cast<size_t>(buildings))
    FrameLoop::Step(0.001f);
  pb::UserQueueMsg queue;
  queue.set_qid(11);
  pb::UserResourceMsg resources;
  pb::UserArmyMsg army;
  return Seconds([&] {
    for (int i = 0; i < 300; ++i) {
      Receive(ProtoDef::PUSH_QUEUE_MSG, queue);
      Receive(ProtoDef::PUSH_USERRESOURCE_MSG, resources);
      Receive(ProtoDef::PUSH_USERARMYMSG, army);
      benchmark::DoNotOptimize(CityManager::instance().GetBuildingCountByType(1 + i % kTypes));
      benchmark::DoNotOptimize(CityManager::instance().GetCastleLevel());
    }
  });
}

// 300 buildings against 30.
RATIO(EventsInALargeCity, 2) {
  Display::Resize(64, 36);
  StartCity();
  Layout::ReadFrom(Folders::Source() + "/src");
  Scenes::LoadAsync("City");
  while (!HomeMap::instance) FrameLoop::Step(0.001f);
  Log::SetLevel(Log::Level::Warning);
  std::vector<double> ratios;
  for (int i = 0; i < 15; ++i) ratios.push_back(SecondsOfEvents(300) / SecondsOfEvents(30));
  Log::SetLevel(Log::Level::Info);
  std::nth_element(ratios.begin(), ratios.begin() + ratios.size() / 2, ratios.end());
  return ratios[ratios.size() / 2];
}

// Shows a city of 30 buildings without painting it, until everything in it has come up.
CityGarden* ShowCity() {
  StartCity();
  BuildCity(kTypes, 5);
  Layout::ReadFrom(Folders::Source() + "/src");
  Scenes::LoadAsync("City");
  while (!HomeMap::instance) FrameLoop::Step(0.001f);
  Log::SetLevel(Log::Level::Warning);
  for (int i = 0; i < 300; ++i) FrameLoop::Step(0.016f);
  return HomeMap::instance->object->InChildren<CityGarden>();
}

// The program's own work for what grows and who walks between the buildings, all of it in sight.
RATIO(CityGardenInMillisecondsAFrame, 0.5) {
  CityGarden* garden = ShowCity();
  Renderer::Use(std::make_unique<BlankRenderer>());
  Camera::Main()->orthographicSize = 24;
  auto frame = [&](bool isShown) {
    garden->SetEnabled(isShown);
    std::vector<double> frames;
    for (int i = 0; i < 100; ++i) frames.push_back(Seconds([] { FrameLoop::Step(0.016f); }));
    std::nth_element(frames.begin(), frames.begin() + 50, frames.end());
    return frames[50] * 1000;
  };
  std::vector<double> costs;
  for (int i = 0; i < 7; ++i) costs.push_back(frame(true) - frame(false));
  std::nth_element(costs.begin(), costs.begin() + 3, costs.end());
  return std::max(costs[3], 0.0);
}

// Drawing a person of the street for the first time, of which a frame does one.
RATIO(PictureOfAPasserByInMilliseconds, 2) {
  std::vector<double> costs;
  for (int look = 1; look <= 4; ++look) {
    for (int step = 1; step <= 6; ++step)
      costs.push_back(Seconds([&] { MapPicture::Of(Concat("stroller_", look, "_", step)); }));
  }
  std::nth_element(costs.begin(), costs.begin() + 12, costs.end());
  return costs[12] * 1000;
}

RATIO(DrawCallsOfTheCityGarden, 12) {
  CityGarden* garden = ShowCity();
  FrameLoop::Step(0.016f);
  const int with = Canvas::Main().DrawCalls();
  garden->SetEnabled(false);
  FrameLoop::Step(0.016f);
  return std::max(with - Canvas::Main().DrawCalls(), 0);
}

// The longest frame, in milliseconds, of a search for ground in a city where each place lacks one cell. Other
// programs may interrupt any single search, so the best of several counts.
RATIO(FrameOfASearchForGround, 5) {
  StartCity();
  constexpr int kSize = 5;
  BuildCity(144, kSize);
  CityManager& city = CityManager::instance();
  double best = 1;
  for (int i = 0; i < 9; ++i) {
    bool isOver = false;
    double longest = Seconds([&] {
      city.StartRoutine(city.FindPutDown(30, 30, kSize, kSize, [&](int, bool) { isOver = true; }));
    });
    while (!isOver) longest = std::max(longest, Seconds([] { FrameLoop::Step(0.016f); }));
    best = std::min(best, longest);
  }
  return best * 1000;
}

}  // namespace
