/*
 * Implements small trials of the engine and the game's foundation, each a component whose results
 * go to the log. DeveloperTests::Run finds one by its class name and adds it to a fresh child
 * object, where OnStart and OnFrame carry it on. Callbacks that touch a component or scene object
 * after a wait capture a Ref and test it, since the target may be gone by then. Test, TestTCP and
 * ObjectHandler give up their timers, connection and pools in OnDestroy.
 */
#include "hud/tools/DeveloperTests.h"

#include <chrono>
#include <cmath>

#include "core/GameUtils.h"
#include "core/time/CoroutineTool.h"
#include "data/bundles/AssetLoader.h"
#include "engine/input/RawInput.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/text/Text.h"
#include "net/Network.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/UserBuff.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "startup/Global.h"
#include "world/WorldMapDef.h"

REGISTER_COMPONENT(TestTCP)
REGISTER_COMPONENT(TestMsg)
REGISTER_COMPONENT(TestGame)
REGISTER_COMPONENT(TestFootPrint)
REGISTER_COMPONENT(TestCo)
REGISTER_COMPONENT(Test)
REGISTER_COMPONENT(PoolObject)
REGISTER_COMPONENT(ObjectHandler)
REGISTER_COMPONENT(Temp)
REGISTER_COMPONENT(DeveloperTests)

// ---- the connection

void TestTCP::OnStart() {
  constexpr int kPort = 9939;
  net = std::make_shared<GameBase::Network>();
  // Handlers go in before Connect, so an early packet or error already finds them.
  net->Register(
      [](const GameBase::Packet& packet) {
        Log::Info("serverCmd:", packet.PacketCmdID, " ", packet.data.size());
        pb::LoginResponseMsg reply;
        const bool isRead = reply.ParseFromArray(packet.data.data(), static_cast<int>(packet.data.size()));
        Log::Info("loginRes:", isRead ? reply.gameuid() : 0);
      },
      [](const std::string& text) { Log::Error("socket error:", text); });
  net->Connect(address, kPort, [] { Log::Info("connection ok"); });
}

void TestTCP::OnFrame() {
  if (net) net->Update();
}

void TestTCP::OnDestroy() {
  if (net) net->OnDestroy();
}

void TestTCP::Test2() {
  pb::LoginReq request;
  Log::Info(request.ParseFromString(pb::LoginReq().SerializeAsString()) ? request.ShortDebugString()
                                                                        : "can't be read");
}

// ---- messages

static constexpr std::string_view kStarted = "STARTED";
static constexpr const char* kData = "Whoo Hoo!";

void TestMsg::OnStarted(const Message& message) {
  Log::Info(message.data.ToText());
}
void TestMsg::OnOwn(const Message& message) {
  // Logs only a message whose sender is this object, as TestGO sends it.
  if (message.sender.Get() == object) Log::Info(object->Name(), ": ", message.data.ToText());
}

void TestMsg::TestGO() {
  Listen(kStarted, &TestMsg::OnOwn);
  Dispatcher::Send(object, kStarted, kData, 0);
}
void TestMsg::TestSync() {
  Listen(kStarted, &TestMsg::OnStarted);
  Dispatcher::Send(kStarted, kData);
}
void TestMsg::TestASync() {
  Listen(kStarted, &TestMsg::OnStarted);
  Dispatcher::Send(kStarted, kData, 5);
}
void TestMsg::TestSyncAll() {
  Listen(kStarted, &TestMsg::OnStarted);
  // TestSync registers the same handler again before it sends, so a single line in the log shows
  // that the second registration added nothing.
  TestSync();
}

// ---- the world's blocks, directions, buffs

static int FloorOf(int value, int size) {
  // Rounds down, where integer division would cut towards zero: -1 belongs to block -1, not to
  // block 0.
  return static_cast<int>(std::floor(static_cast<double>(value) / size));
}

int TestGame::GetBlockNo(int x, int y) {
  constexpr int kSize = WorldMapDef::BlockSize.x;
  // 1000100 adds 100 to each index, so blocks down to -100 still give a number that GetMapIndex
  // can take apart. Point (-1, 0) gives -10000 + 0 + 1000100 = 990100. The y index must stay below
  // 9900 or it runs into x.
  return FloorOf(x, kSize) * 10000 + FloorOf(y, kSize) + 1000100;
}

Vector2Int TestGame::GetMapIndex(int blockNo) {
  // For 990100 this gives 99 - 100 = -1 and 100 - 100 = 0.
  return {blockNo / 10000 - 100, blockNo % 10000 - 100};
}

int TestGame::Rotate(Vector3 direction) {
  constexpr float kStep = 0.7853982f;
  const float length = std::hypot(direction.x, direction.y, direction.z);
  // The clamp keeps rounding errors out of acos, which gives NaN beyond -1 to 1. A zero vector
  // counts as angle 0.
  const float angle = length > 0 ? std::acos(std::clamp(direction.z / length, -1.0f, 1.0f)) : 0;
  // The half step centres each sector on a multiple of 45 degrees. {1, 0, 0} lies at 90 degrees:
  // (1.571 + 0.393) / 0.785 is 2.5, cut to 2, so sector 3. The angle has no sign, so {-1, 0, 0}
  // gives 3 as well.
  const int sector = 1 + std::min(static_cast<int>((angle + kStep / 2) / kStep), 4);
  Log::Info(sector);
  return sector;
}

void TestGame::OnStart() {
  Log::Info(std::floor(-0.01));
  Log::Info(GetBlockNo(-1, 0));
}

void TestGame::TestNet() {
  pb::LoginResponseMsg reply;
  Log::Info("login reply: ", reply.ParseFromString(pb::LoginResponseMsg().SerializeAsString()));
}

void TestGame::TestBuff() {
  const UserBuff& buffs = UserBuff::instance();
  auto feed = [](int id, int value) {
    pb::BuffMsg buff;
    buff.set_buffid(id);
    buff.set_val(value);
    GameBase::Packet packet;
    packet.PacketCmdID = ProtoDef::PUSH_BUFF_MSG;
    packet.data = GameBase::Bytes(buff.SerializeAsString());
    Dispatcher::Send(Packet(ProtoDef::PUSH_BUFF_MSG), packet);
  };
  feed(1050145, 10000);
  feed(1050146, 10000);
  Log::Info(buffs.GetBuffValue(1050140).GetRate({1000001}));
  feed(1050300, 100);
  Log::Info(buffs.GetBuffValue(1050300).GetRate({}));
}

// ---- assets

static void LoadInto(SceneObject* parent, const char* asset) {
  // The load may end after the parent is gone, so the copy is made only if both objects are there.
  AssetLoader::LoadAsset<SceneObject>(
      asset,
      [parent = Ref<SceneObject>(parent)](SceneObject* stored) {
        if (stored && parent) stored->Copy(parent);
      },
      true);
}

void TestGame::OnFrame() {
  const std::pair<char, std::function<void()>> actions[] = {
      {'u', [this] { LoadInto(object, "Building_001"); }}, {'d', [] { AssetLoader::UnloadUnused(); }},
      {'r', [] { Scenes::LoadAsync("testgame"); }},        {'j', [this] { LoadInto(object, "123"); }},
      {'k', [] { AssetLoader::UnloadAsset("123"); }},
  };
  // Acts on release: a key that was down in the last frame and isn't now runs its action once,
  // however long it was held.
  std::string down;
  for (auto& [key, action] : actions) {
    if (RawInput::IsDown(key)) {
      down += key;
    } else if (keysDown.find(key) != keysDown.npos) {
      action();
    }
  }
  keysDown = down;
}

void TestGame::TestAbLoaderUnload() {
  LoadInto(object, "FootPrint");
  // Captures nothing, so it can still run when this component is gone.
  CoroutineTool::DoActionDelay(1, [] {
    for (int i = 0; i < 2; ++i) AssetLoader::UnloadAsset("FootPrint");
  });
}

void TestGame::TestAssetLoader() {
  AssetLoader::LoadAsset<TextAsset>(
      "1", [](const auto& text) { Log::Info("test:", text ? text->Text() : std::string_view("none")); },
      true);
}

void TestFootPrint::OnStart() {
  AssetLoader::LoadAsset<SceneObject>(
      "FootPrint",
      [self = Ref<TestFootPrint>(this)](SceneObject* stored) {
        if (!stored || !self) return;
        self->objectPool = std::make_unique<ObjectPool>(stored, self->object);
        self->objectPool->Spawn();
      },
      true);
}

// ---- routines and timers

Routine TestCo::PrintStringAfterDelay(std::string text, float delay) {
  // text is taken by value because it has to live in the routine's frame over the wait.
  co_await Seconds(delay);
  Log::Info(text);
}

Routine TestCo::RunBoth() {
  // The second wait starts when the first is over, so the lines come after about 5 and 25 seconds.
  co_await PrintStringAfterDelay("Simple job test running", 5);
  co_await PrintStringAfterDelay("Simple job test running2", 20);
}

void TestCo::OnStart() {
  StartRoutine(RunBoth());
}

void Test::OnStart() {
  repeater = Timer::Repeater(1, [] { Log::Info("Repeater test"); });
  repeater.Pause();
  // Holds the repeater back for the countdown. This relies on copies of a Timer steering the same
  // timer; mutable allows Unpause on the captured copy.
  Timer::Countdown(5, [timer = repeater]() mutable { timer.Unpause(); });
}

void Test::OnDestroy() {
  repeater.Destroy();
  sphereRepeater.Destroy();
}

void Test::Draw() {
  // Without this, a second call would put a new timer in sphereRepeater and leave OnDestroy no
  // hold on the first.
  if (sphere) return;
  sphere = SceneObject::Create("Sphere", object);
  Log::Info("Started RepositioningSphere");
  sphereRepeater = Timer::Repeater(0.1f, [self = Ref<Test>(this)] {
    if (self) self->Reposition();
  });
}

void Test::Reposition() {
  if (sphere) sphere->SetLocalPosition({0, std::sin(static_cast<float>(Time::Now())) * 2.5f, 0});
}

void Test::SpawnTimers() {
  Timer::Countdown(5, {}).SetCallbacks([] { Log::Info("Countdown test"); });
}

// ---- pools

void PoolObject::OnFrame() {
  constexpr float kLowest = -20;
  // pool is null for an object that no pool has spawned, which is then left alone.
  if (pool && object->Position().y < kLowest) pool->Despawn(object);
}

static constexpr const char* kPools[] = {"squares", "spheres"};

void ObjectHandler::OnStart() {
  // Names and objects pair up by index: gos[0] fills "squares", gos[1] "spheres". With fewer
  // objects the later names get no pool here.
  for (size_t i = 0; i < gos.size() && i < std::size(kPools); ++i) {
    ObjectPoolManager::AddObjectPool(kPools[i], gos[i], object, 100);
  }
}

void ObjectHandler::OnFrame() {
  for (const char* name : kPools) {
    ObjectPool* pool = ObjectPoolManager::Get(name);
    if (pool && pool->Count() < numberstospawn) pool->Spawn()->SetPosition(object->Position());
  }
}

void ObjectHandler::OnDestroy() {
  for (const char* name : kPools) ObjectPoolManager::RemoveObjectPool(name, true);
}

// ---- one object for each type

namespace {
// The derived class passes itself as T, so Create makes that class and enters it in G under its
// own type.
template<class T>
struct AA {
  static std::shared_ptr<T> Create() {
    Log::Info("AA");
    auto made = std::make_shared<T>();
    G::Add(made);
    return made;
  }
};
struct BB : AA<BB> {
  int a = 9;
};
}  // namespace

void Temp::OnStart() {
  // The first BB stays in G with a = 10. The second is refused and freed at the end of its
  // statement, so the log shows 10, not 9.
  BB::Create()->a = 10;
  BB::Create();
  Log::Info(G::Get<BB>()->a);
  Global::instance();
}

// ---- all of them

void DeveloperTests::OnShow(const Args&) {
  if (_input->Text().empty()) _input->SetText("1000");
}

void DeveloperTests::Run(const std::string& test) {
  const ClassInfo* type = ClassInfo::Find(test);
  // An unknown name ends here, before the last run's object is destroyed.
  if (!type) return;
  if (SceneObject* last = GameUtils::GetTranformChildByName(object, test, true)) last->Destroy();
  SceneObject::Create(test, object)->Add(*type);
}

void DeveloperTests::Benchmark() {
  // Text that isn't a number counts as 0, and 250000 is cut to 100000.
  const int amount = std::clamp(Text::Parse<int>(_input->Text()).value_or(0), 0, 100000);
  ObjectPool pool(go, object);
  auto measure = [&](const char* verb, Label& label, void (ObjectPool::*work)(int)) {
    const auto start = std::chrono::steady_clock::now();
    (pool.*work)(amount);
    const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
    label.SetText(Concat(verb, amount, " objects in: ", taken.count(), " Seconds, (",
                         static_cast<int64_t>(taken.count() * 1000), " ms)."));
  };
  // Comes first, so that the second call has objects to drop.
  measure("Allocated ", *_spawn, &ObjectPool::Allocate);
  measure("Deallocated ", *_despawn, &ObjectPool::DeAllocate);
}
