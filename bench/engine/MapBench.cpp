#include "bench/Ratio.h"
#include "engine/device/Display.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/models/Models.h"
#include "engine/motion/Tween.h"
#include "engine/scene/FrameLoop.h"
#include "engine/widgets/Label.h"

namespace {

class Visitor : public Component {
  COMPONENT(Visitor, Component)
 public:
  void OnMessage(const Message&) {}
  Routine Wander() {
    for (;;) co_await NextFrame();
  }
};
REGISTER_COMPONENT(Visitor)

// What the world map does as it is dragged: objects come, hear messages, move, and go.
void ComeAndGo(SceneObject* root, int count) {
  std::vector<SceneObject*> objects;
  for (int i = 0; i < count; ++i) {
    SceneObject* object = objects.emplace_back(SceneObject::Create("visitor", root));
    auto* visitor = object->Add<Visitor>();
    object->Add<ShadowRenderer>();
    visitor->Listen("MSG_BENCH", &Visitor::OnMessage);
    visitor->Listen("MSG_BENCH_TOO", &Visitor::OnMessage);
    visitor->StartRoutine(visitor->Wander());
    Tween::MoveLocal(object, {1, 1, 1}, 10).Play();
  }
  FrameLoop::Step(0.016f);
  for (size_t i = 0; i < objects.size(); ++i) {
    auto* visitor = objects[i]->Get<Visitor>();
    visitor->Unlisten("MSG_BENCH", &Visitor::OnMessage);
    Tween::KillAll(objects[i]);
    if (i % 2) {
      objects[i]->DestroyNow();
    } else {
      objects[i]->Destroy();
    }
  }
  FrameLoop::Step(0.016f);
}

// 4,000 objects that come and go at once, against ten times 400.
RATIO(ManyObjectsAtOnce, 2) {
  Display::Open({.width = 16, .height = 16, .title = "", .isHeadless = true});
  SceneObject* root = SceneObject::Create("root");
  return MeasureRatio([&] { ComeAndGo(root, 4000); },
                      [&] {
                        for (int i = 0; i < 10; ++i) ComeAndGo(root, 400);
                      },
                      7);
}

// 400 points with a picture and a name each, and 60 marches of a dozen soldiers with their routes. The screen
// is tiny, since filling one in memory would cost more than all the rest.
struct WorldMap {
  WorldMap() {
    Display::Open({.width = 320, .height = 180, .title = "", .isHeadless = true});
    SceneObject* eye = SceneObject::Create("eye", root);
    camera = eye->Add<Camera>();
    camera->orthographicSize = 20;
    eye->SetLocalEuler({45, 0, 0});
    eye->SetLocalPosition(eye->World().z * -100.0f);
    points->Add<Panel>();
    for (int i = 0; i < 400; ++i) AddPoint(i);
    for (int i = 0; i < 60; ++i) AddMarch(i);
  }
  ~WorldMap() { root->DestroyNow(); }

  static Vector3 Place(int i) { return Vector3(i % 25 * 2.4f - 30, 0, i / 25 * 2.4f - 20); }

  void AddPoint(int i) {
    SceneObject* point = SceneObject::Create("point", points);
    point->SetLocalPosition(Place(i));
    auto* sprite = point->Add<SpriteRenderer>();
    sprite->SetSprite("building_castle_3");
    sprite->size = {2, 2};
    sprite->facesCamera = true;
    SceneObject* name = SceneObject::Create("name", point);
    name->SetLocalScale({0.02f, 0.02f, 0.02f});
    name->SetLocalEuler({45, 0, 0});
    name->Add<Label>()->SetText("Lv. 12 Marshal");
  }

  void AddMarch(int i) {
    SceneObject* march = SceneObject::Create("march", marches);
    march->SetLocalPosition(Place(i * 7 % 400));
    auto* route = march->Add<LineRenderer>();
    route->isFlat = true;
    route->points = {{0, 0, 0}, {5, 0, 3}};
    for (int soldier = 0; soldier < 12; ++soldier) {
      SceneObject* object = SceneObject::Create("soldier", march);
      object->SetLocalPosition(Vector3(soldier % 4 * 0.5f, 0, soldier / 4 * 0.5f));
      object->Add<MeshRenderer>()->SetMesh(Models::Solid("soldier"));
      object->Add<ShadowRenderer>();
    }
  }

  SceneObject* root = SceneObject::Create("world");
  SceneObject* points = SceneObject::Create("points", root);
  SceneObject* marches = SceneObject::Create("marches", root);
  Camera* camera;
};

// The map with all of this outside the view, against the same within it.
RATIO(HiddenMapToShownMap, 0.15) {
  WorldMap map;
  auto frames = [&](float x) {
    map.points->SetLocalPosition({x, 0, 0});
    map.marches->SetLocalPosition({x, 0, 0});
    for (int i = 0; i < 10; ++i) FrameLoop::Step(0.016f);
  };
  return MeasureRatio([&] { frames(4000); }, [&] { frames(0); });
}

// A frame in which 40 of the points are replaced, as dragging does, against one in which the map rests.
RATIO(DraggedMapToRestingMap, 2) {
  WorldMap map;
  int next = 0;
  return MeasureRatio(
      [&] {
        for (int frame = 0; frame < 10; ++frame) {
          for (int i = 0; i < 40; ++i) {
            map.points->Child(0)->DestroyNow();
            map.AddPoint(next++ % 400);
          }
          FrameLoop::Step(0.016f);
        }
      },
      [] {
        for (int frame = 0; frame < 10; ++frame) FrameLoop::Step(0.016f);
      });
}

}  // namespace
