/*
 * Draws small headless scenes and checks the colours of single pixels, then goes on to models,
 * layouts, colliders and effects. Objects hang under root, which the fixture destroys with all
 * below it, the camera on eye included. Frame draws the cameras onto the main canvas and captures
 * it, and At draws a whole frame anew for each pixel asked, so a change shows in the next call.
 */
#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "engine/drawing/Effects.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/input/Physics.h"
#include "engine/models/Models.h"
#include "engine/motion/Animator.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"

namespace {

// A view from above along (0, -1, 1), 10 pixels a unit, its middle on the origin.
class Scene3DTest : public testing::Test {
 protected:
  void SetUp() override {
    Display::Open({.width = 100, .height = 100, .title = "", .isHeadless = true});
    eye->Add<Camera>()->orthographicSize = 5;
    eye->SetLocalEuler({45, 0, 0});
    // Steps back 50 units along its own view; the rotation has to be set first, since World().z
    // depends on it.
    eye->SetLocalPosition(eye->World().z * -50.0f);
  }
  ~Scene3DTest() override { root->DestroyNow(); }

  // The foot is the middle of the underside: with foot (0, 0, 1) the cube runs from 0 to 2 in both
  // y and z.
  MeshRenderer* Cube(Vector3 foot, Color color, int order = 0) {
    SceneObject* object = SceneObject::Create("cube", root);
    object->SetLocalPosition(foot);
    auto* renderer = object->Add<MeshRenderer>();
    renderer->SetMesh(Solids().Block({}, {2, 2, 2}, color).Finish());
    renderer->SetSortingOrder(order);
    return renderer;
  }
  std::vector<uint32_t> Frame() {
    Canvas& canvas = Canvas::Main();
    canvas.Begin(nullptr, {0, 0, 0});
    Camera::DrawAll();
    canvas.End();
    return canvas.Capture();
  }
  Color At(int x, int y) {
    // Callers count y from the bottom, the capture from its top row: (50, 55) is index 44 * 100 +
    // 50 = 4450.
    uint32_t pixel = Frame()[(99 - y) * 100 + x];
    return {(pixel & 255) / 255.0f, (pixel >> 8 & 255) / 255.0f, (pixel >> 16 & 255) / 255.0f};
  }

  SceneObject* root = SceneObject::Create("root");
  SceneObject* eye = SceneObject::Create("eye", root);
};

TEST_F(Scene3DTest, NearerSolidsHideFartherOnesUnlessTheirOrderIsHigher) {
  Cube({0, 0, -1}, {1, 0, 0});
  MeshRenderer* far = Cube({0, 0, 1.2f}, {0, 0, 1});
  // The view is tilted by 45 degrees, so a point shows (y + z) * 0.707 units above the middle. The
  // red cube covers rows 36 to 64 and the blue one 51 to 80, hence both at 55 and the blue alone
  // at 70.
  EXPECT_GT(At(50, 55).r, 0.4f);
  EXPECT_GT(At(50, 70).b, 0.4f);
  far->SetSortingOrder(1);
  EXPECT_GT(At(50, 55).b, 0.4f);
}

TEST_F(Scene3DTest, AFieldOfViewShrinksWhatIsFarAndLeavesOutWhatIsBehind) {
  auto* camera = eye->Get<Camera>();
  camera->fieldOfView = 90;
  eye->SetLocalEuler({});
  eye->SetLocalPosition({0, 1, -4});
  Cube({0, 0, 1}, {1, 0, 0});    // its front is 4 away: 25 pixels to each side of the middle
  Cube({0, 0, 11}, {0, 0, 1});   // hidden
  Cube({4, 0, 11}, {0, 1, 0});   // from 3 to 5 to the side, 14 away
  Cube({0, 0, -6}, {1, 1, 1});   // behind the viewer
  Cube({-2, 0, -4}, {1, 1, 0});  // beside him, in part behind
  // At 90 degrees the half height of 50 pixels spans 4 units at distance 4, that is 12.5 pixels a
  // unit. The red front ends at 62.5, so 62 is red and 64 isn't.
  EXPECT_GT(At(50, 50).r, 0.4f);
  EXPECT_GT(At(62, 38).r, 0.4f);
  EXPECT_EQ(At(64, 38).r, 0);
  // At distance 14 a unit is 50 / 14 = 3.6 pixels: the green cube reaches from 61 to 68 across.
  EXPECT_GT(At(64, 50).g, 0.4f);
  const Vector3 corner = camera->WorldToScreen({1, 2, 0});
  EXPECT_NEAR(corner.x, 62.5f, 0.01f);
  EXPECT_NEAR(corner.y, 62.5f, 0.01f);
  // A pixel alone stands for a whole line of points, so the corner has to bring its depth along.
  EXPECT_NEAR(camera->ScreenToWorld(corner).x, 1, 0.001f);
  const Ray ray = camera->ScreenRay({62.5f, 62.5f});
  EXPECT_NEAR((ray.origin + ray.direction * (4 / ray.direction.z)).x, 1, 0.001f);
}

TEST_F(Scene3DTest, WhatAFullScreenHidesIsLeftOutButNotWhatStandsOnTopOfIt) {
  Cube({0, 0, 0}, {1, 0, 0});
  // The camera is at the limit itself, so the cube's order 0 is held against 5 and the cube is
  // left out. With the camera one order higher the second limit no longer counts.
  Camera::lowestDrawn = eye->Get<Camera>()->order;
  Camera::lowestSorting = 5;
  EXPECT_EQ(At(50, 55).r, 0);
  eye->Get<Camera>()->order += 1;
  EXPECT_GT(At(50, 55).r, 0.4f);
  // Both are static and would go on hiding things in the tests that follow.
  Camera::lowestDrawn = Camera::lowestSorting = Camera::kDrawAll;
}

TEST_F(Scene3DTest, ARewrittenMeshIsTheObjectsOwn) {
  MeshRenderer* one = Cube({-3, 0, 0}, {1, 0, 0});
  // The copy shares the mesh until OwnMesh gives it one of its own; rewriting the shared one would
  // recolour both cubes.
  MeshRenderer* copy = one->object->Copy(root)->Get<MeshRenderer>();
  copy->object->SetLocalPosition({3, 0, 0});
  EXPECT_EQ(one->GetMesh(), copy->GetMesh());
  EXPECT_GT(At(80, 55).r, 0.4f);
  Mesh& own = copy->OwnMesh();
  for (Color& color : own.colors) color = {0, 1, 0};
  // The mesh can't notice writes through these references, so it has to be told.
  own.ColorsChanged();
  EXPECT_GT(At(80, 55).g, 0.4f);
  EXPECT_GT(At(20, 55).r, 0.4f);
  for (Vector3& vertex : own.vertices) vertex.x -= 3;
  own.ShapeChanged();
  EXPECT_EQ(At(80, 55).g, 0);
  EXPECT_GT(At(50, 55).g, 0.4f);
}

TEST_F(Scene3DTest, WhatStandsStillKeepsItsLookUntilSomethingChanges) {
  auto* camera = eye->Get<Camera>();
  MeshRenderer* cube = Cube({0, 0, 0}, {1, 0.5f, 0.2f});
  Cube({-4.5f, 0, 1}, {0, 1, 0});  // in part beyond the screen
  MeshRenderer* ground = Cube({0, -1, 0}, {0.3f, 0.3f, 0.3f}, -1);
  ground->SetMesh(Solids().Block({}, {90, 0, 90}, {0.3f, 0.3f, 0.3f}).Finish());
  MeshRenderer* walker = Cube({2, 0, -1}, {0, 0, 1});
  // Each change stays in force for the ones after it.
  const std::pair<const char*, std::function<void()>> kChanges[] = {
      {"nothing", [] {}},
      {"it moves",
       [&] {
         cube->object->SetLocalPosition({0.5f, 0, 0});
       }},
      {"its colour",
       [&] {
         cube->color = {0.5f, 1, 1};
       }},
      {"another mesh",
       [&] {
         cube->SetMesh(Solids().Block({}, {1, 3, 1}, {1, 1, 1}).Finish());
       }},
      {"the view moves", [&] { eye->SetLocalPosition(eye->LocalPosition() + Vector3(1, 0, 0)); }},
      {"it comes nearer", [&] { camera->orthographicSize = 4; }},
      {"a field of view", [&] { camera->fieldOfView = 12; }},
      {"another size", [&] { Display::Resize(100, 80); }},
  };
  std::vector<uint32_t> before;
  for (const auto& [what, change] : kChanges) {
    SCOPED_TRACE(what);
    change();
    const std::vector<uint32_t> first = Frame();
    // The first round compares with an empty vector, so even "nothing" passes here.
    EXPECT_NE(first, before);
    for (int i = 0; i < 3; ++i) {
      // Only the walker moves, away and back, and the picture must come out equal to the last bit.
      // Whole frames are compared because At counts on 100 rows, which the last change takes away.
      walker->object->SetLocalPosition({2, 0, -1.1f});
      Frame();
      walker->object->SetLocalPosition({2, 0, -1});
      EXPECT_EQ(Frame(), first);
    }
    before = first;
  }
}

TEST_F(Scene3DTest, LinesRunBetweenTheirPoints) {
  auto* line = SceneObject::Create("line", root)->Add<LineRenderer>();
  line->points = {{-4, 0, 0}, {0, 0, 0}, {0, 4, 0}};
  line->width = 0.6f;
  line->SetColor({1, 0, 0});
  // On the screen the line goes from (10, 50) to (50, 50) and up to (50, 78), 6 pixels wide. Its
  // colour arrives unshaded, as an exact 1.
  EXPECT_EQ(At(20, 50).r, 1);
  EXPECT_EQ(At(50, 65).r, 1);
  EXPECT_EQ(At(20, 60).r, 0);
  EXPECT_EQ(At(80, 50).r, 0);
}

TEST_F(Scene3DTest, EveryNameHasAModelThatFits) {
  // Both names of a row must give the same cells. A name that isn't known still gets 2 by 2 cells
  // and a solid with triangles.
  struct {
    const char *name, *like;  // the same family, another level
    Vector2 cells;
  } const kCases[] = {
      {"building_castle_3", "castle", {6, 6}},
      {"gunner_camp", "siege", {4, 4}},
      {"building_mob_camp_1", "infantry", {4, 4}},
      {"alliance_farm_1", "farm", {3, 3}},
      {"stone_wall", "wall", {4, 2}},
      {"iron_mine", "mine", {3, 3}},
      {"road_2_5", "road_paved_4", {1, 1}},
      {"never_heard_of", "nor_of_this", {2, 2}},
  };
  for (const auto& [name, like, cells] : kCases) {
    SCOPED_TRACE(name);
    EXPECT_EQ(Models::Footprint(name), cells);
    EXPECT_EQ(Models::Footprint(like), cells);
    EXPECT_FALSE(Models::Solid(name)->triangles.empty());
  }
  EXPECT_FALSE(Models::IsKnown("never_heard_of"));
  // Castles grow; map figures come in the size the map scales down.
  EXPECT_GT(Models::Solid("castle_30")->Bounds().half.y, Models::Solid("castle_1")->Bounds().half.y);
  EXPECT_GT(Models::Solid("monster_1")->Bounds().half.y, 20);
  std::vector<uint32_t> picture = Models::Picture("castle_1", 16)->Pixels();
  EXPECT_EQ(picture[0] >> 24, 0u);
  EXPECT_EQ(picture[8 * 16 + 8] >> 24, 255u);
}

TEST_F(Scene3DTest, ModelsCarryTheNodesTheirUsersLookFor) {
  SceneObject* castle = Models::Create("building_castle_3", root);
  EXPECT_TRUE(castle->Child("building_castle_3")->IsActive());
  EXPECT_FALSE(castle->Child("building")->IsActive());
  EXPECT_FALSE(castle->Child("feixu")->IsActive());
  for (const char* name : {"up", "muban", "zhong", "zuo", "you"}) {
    EXPECT_NE(castle->Child("grade")->Child(name), nullptr) << name;
  }
  auto* animator = Models::Create("bandit_1", root)->InChildren<Animator>();
  ASSERT_NE(animator, nullptr);
  for (const char* state : {"idle", "walk", "lookaround", "attack", "death"}) {
    EXPECT_NE(AnimationSet::Figure()->Find(state), nullptr) << state;
  }
  auto* model = SceneObject::Create("tree_1", root)->Add<Model>();
  SceneObject* copy = model->object->Copy(root);
  // A Model keeps its solid in one child. A copy takes that child along and mustn't build a
  // second, and SetModel replaces it instead of adding.
  EXPECT_EQ(copy->ChildCount(), 1);
  model->SetModel("rock_1");
  EXPECT_EQ(model->object->ChildCount(), 1);
  EXPECT_NE(model->Shown()->Child("rock_1"), nullptr);
}

TEST_F(Scene3DTest, LayoutsHoldModelsSpritesEffectsAndTweeners) {
  std::vector<std::string> faults;
  SceneObject* stored = Layout::Build(R"(<Object>
    <Model name="castle_1"/>
    <Particles effect="smoke" duration="3"/>
    <SpriteRenderer sprite="castle_1" size="6,6" also="TweenScale" to="2,2,2" duration="0.2" ease="OutQuad"/>
  </Object>)",
                                      "scene", faults);
  EXPECT_EQ(faults, std::vector<std::string>());
  SceneObject* shown = stored->Copy(root);
  // The elements become children in their order: 0 is the model, 1 the particles, 2 the sprite,
  // whose TweenScale sits on the same object. So the outer object has no Particles itself.
  EXPECT_NE(shown->Descendant("castle_1/Model/castle_1"), nullptr);
  EXPECT_EQ(shown->Get<Particles>(), nullptr);
  EXPECT_EQ(shown->InChildren<Particles>()->Duration(), 3);
  shown->Child(0)->SetActive(false);
  EXPECT_GT(At(50, 50).r, 0.3f);  // the sprite is a picture of the solid
  // 0.3 seconds are more than the tween's 0.2, so the scale is at its end.
  FrameLoop::Step(0.3f);
  EXPECT_EQ(shown->Child(2)->LocalScale().x, 2);
  // It isn't under root, so the fixture wouldn't destroy it.
  stored->DestroyNow();
}

TEST_F(Scene3DTest, RaysMeetTheNearestColliderOfTheirLayers) {
  auto box = [&](const char* name, Vector3 at, int layer) {
    SceneObject* object = SceneObject::Create(name, root);
    object->SetLocalPosition(at);
    object->SetLayer(layer);
    object->tag = name;
    return object->Add<SolidCollider>();
  };
  box("near", {0, 0, 5}, LayerWorldItem);
  SolidCollider* far = box("far", {0, 0, 20}, LayerWorldPoint);
  far->object->SetLocalScale({1, 4, 2});
  far->object->SetLocalEuler({0, 45, 0});
  SceneObject* floor = SceneObject::Create("floor", root);
  floor->SetLayer(LayerCityFloor);
  floor->Add<FloorCollider>();

  Ray ahead{{0, 0.2f, 0}, {0, 0, 1}};
  auto hit = Physics::Raycast(ahead);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->Tag(), "near");
  EXPECT_NEAR(hit->point.z, 4.5f, 1e-4f);
  hit = Physics::Raycast(ahead, LayerMask(LayerWorldPoint));
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->object, far->object);
  // The sides are 1 across and 2 along, turned by 45 degrees. The ray meets the side half a unit
  // from the middle 0.5 / cos 45 = 0.707 before that middle, at 19.293, which is also beyond the
  // limit of 15 below.
  EXPECT_NEAR(hit->distance, 20 - std::sqrt(2.0f) / 2, 0.01f);  // its corner
  EXPECT_FALSE(Physics::Raycast(ahead, LayerMask(LayerWorldPoint), 15));
  // The direction has length 2, yet the point is exact: the floor is the plane y = 0.
  hit = Physics::Raycast({{3, 10, 3}, {0, -2, 0}}, LayerMask(LayerCityFloor), 1000);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->point, Vector3(3, 0, 3));
  EXPECT_FALSE(Physics::Raycast({{3, 10, 3}, {0, 1, 0}}, LayerMask(LayerCityFloor)));
  far->object->SetActive(false);
  EXPECT_FALSE(Physics::Raycast(ahead, LayerMask(LayerWorldPoint)));
}

TEST_F(Scene3DTest, EffectsLastTheirTimeAndStartAnewWithTheirObject) {
  auto frames = [](int count) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
  };
  SceneObject* unknown = Effects::Create("effect_never_heard_of", root);
  auto* particles = unknown->Get<Particles>();
  // An unknown name still gives an effect, of 2 seconds.
  EXPECT_EQ(particles->Duration(), 2);
  // 1.9 seconds, then 2.1: the steps keep off the exact 2.0, where rounding of the summed floats
  // would decide.
  frames(19);
  EXPECT_TRUE(particles->IsPlaying());
  frames(2);
  EXPECT_FALSE(particles->IsPlaying());
  unknown->SetActive(false);
  unknown->SetActive(true);
  EXPECT_TRUE(particles->IsPlaying());
  particles->Pause();
  // 3 seconds in a pause don't count against the 2 that the effect lasts.
  frames(30);
  particles->Play();
  EXPECT_TRUE(particles->IsPlaying());

  auto* child = Effects::Create("effect_world_fire", unknown)->Get<Particles>();
  // Ends this object's particles only; Stop below reaches the child as well.
  particles->StopAlone();
  EXPECT_TRUE(child->IsPlaying());
  particles->Stop();
  EXPECT_FALSE(child->IsPlaying());
}

}  // namespace
