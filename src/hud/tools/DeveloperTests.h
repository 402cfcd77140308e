// Small trials of the foundation, for whoever changes it: the connection, messages, timers, routines, pools,
// buffs and the numbering of the world's blocks. Each is a component that runs when a developer puts it into
// a scene; what comes out stands in the log. `./run --panel DeveloperTests` starts them by buttons.
#pragma once

#include <any>
#include <map>
#include <memory>
#include <typeindex>

#include "core/ObjectPool.h"
#include "core/RectPoint.h"
#include "core/time/Timer.h"
#include "engine/scene/Component.h"
#include "engine/values/Log.h"
#include "engine/values/Math.h"
#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"

namespace GameBase {
class Network;
}

// Logs in at the developers' server, as `address` names it.
class TestTCP : public Component {
  COMPONENT(TestTCP, Component, address, Test2)
 public:
  std::string address = "127.0.0.1";
  void Test2();  // a login request there and back through its bytes

 protected:
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  std::shared_ptr<GameBase::Network> net;
};

class TestMsg : public Component {
  COMPONENT(TestMsg, Component, TestGO, TestSync, TestASync, TestSyncAll)
 public:
  void TestGO();       // to this object alone
  void TestSync();     // at once
  void TestASync();    // after 5 seconds
  void TestSyncAll();  // heard once, though registered twice

 protected:
  void OnStart() override { TestGO(); }

 private:
  void OnStarted(const Message& message);
  void OnOwn(const Message& message);
};

class TestGame : public Component {
  COMPONENT(TestGame, Component, dir, Test, TestNet, TestBuff, TestAbLoaderUnload, TestAssetLoader)
 public:
  Vector3 dir{0, 0, 1};
  static int GetBlockNo(int x, int y);
  static Vector2Int GetMapIndex(int blockNo);
  static int Rotate(Vector3 direction);  // which of five sectors from +z on, 1 to 5
  void Test() { Rotate(dir); }
  void TestNet();
  void TestBuff();
  void TestAbLoaderUnload();  // one load given back twice
  void TestAssetLoader();     // the text "1"

 protected:
  void OnStart() override;
  // By the keys u: a building, d: drop what nobody uses, r: this scene anew, j and k: the asset "123"
  void OnFrame() override;

 private:
  std::string keysDown;
};

// A pool of footprints, one of them in the scene.
class TestFootPrint : public Component {
  COMPONENT(TestFootPrint, Component)
 protected:
  void OnStart() override;

 private:
  std::unique_ptr<ObjectPool> objectPool;
};

// Two routines, one after the other.
class TestCo : public Component {
  COMPONENT(TestCo, Component)
 protected:
  void OnStart() override;
  void OnDestroy() override { Log::Info("~TestCo"); }

 private:
  Routine PrintStringAfterDelay(std::string text, float delay);
  Routine RunBoth();
};

class Test : public Component {
  COMPONENT(Test, Component, Draw, SpawnTimers)
 public:
  void Draw();  // an object that goes up and down
  void SpawnTimers();

 protected:
  void OnStart() override;
  void OnDestroy() override;

 private:
  void Reposition();
  Ref<SceneObject> sphere;
  Timer sphereRepeater, repeater;
};

// Goes back to its pool once it has fallen far enough.
class PoolObject : public Component, public ISpawnEvent {
  COMPONENT(PoolObject, Component)
 public:
  void OnSpawned(SceneObject*, ObjectPool& from) override { pool = &from; }

 protected:
  void OnFrame() override;

 private:
  ObjectPool* pool = nullptr;
};

// Fills the pools "squares" and "spheres", one object of each a frame.
class ObjectHandler : public Component {
  COMPONENT(ObjectHandler, Component, gos, numberstospawn)
 public:
  std::vector<SceneObject*> gos;
  int numberstospawn = 1000;
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;
};

// One object for each type; the first one stays.
class G {
 public:
  template<class T>
  static void Add(std::shared_ptr<T> object) {
    if (!dic.try_emplace(typeid(T), object).second) Log::Error("duplicated ", typeid(T).name());
  }
  template<class T>
  static T* Get() {
    auto found = dic.find(typeid(T));
    return found == dic.end() ? nullptr : std::any_cast<std::shared_ptr<T>&>(found->second).get();
  }
  static void Clear() { dic.clear(); }

 private:
  inline static std::map<std::type_index, std::any> dic;
};

// Objects that register themselves; the second one is refused.
class Temp : public Component {
  COMPONENT(Temp, Component)
 protected:
  void OnStart() override;
};

// Starts each of them, and measures how fast a pool makes and drops objects.
class DeveloperTests : public BasePanel {
  COMPONENT(DeveloperTests, BasePanel, go, _input, _spawn, _despawn, Run, Benchmark)
 public:
  void OnShow(const Args& args) override;
  void Run(const std::string& test);

 private:
  void Benchmark();

  SceneObject* go = nullptr;
  TextInput* _input = nullptr;
  Label *_spawn = nullptr, *_despawn = nullptr;
};
