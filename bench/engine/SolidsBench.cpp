/*
 * Times the drawing of 300 solids into a canvas in memory, against one filled screen and against
 * the same view with its solids far off. A Town hangs its camera and solids below one root, which
 * its destructor destroys. Frame puts the canvas's Begin and End around whatever it is given, so
 * both sides of the first ratio bear that cost.
 */
#include "bench/Ratio.h"
#include "engine/device/Display.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"

namespace {

// A town of 300 solids of some 100 triangles each, on the screen in memory.
struct Town {
  explicit Town(Vector3 offset = {}) {
    Display::Open({.width = 1334, .height = 750, .title = "", .isHeadless = true});
    SceneObject* eye = SceneObject::Create("eye", root);
    camera = eye->Add<Camera>();
    camera->orthographicSize = 20;
    eye->SetLocalEuler({40, 45, 0});
    // The rotation has to be set first, since the step back goes along the eye's own turned z
    // axis.
    eye->SetLocalPosition(eye->World().z * -100.0f);
    constexpr const char* kNames[] = {"farm", "hospital", "quarry", "warehouse", "watch_tower", "tree"};
    for (int i = 0; i < 300; ++i) {
      SceneObject* object = SceneObject::Create("solid", root);
      // Twenty to a row, in 15 rows. Solid 47 is in column 7 of row 2: x = 7 * 2.4 - 23 = -6.2 and
      // z = 2 * 3.2 - 23 = -16.6, before the offset.
      object->SetLocalPosition(offset + Vector3(i % 20 * 2.4f - 23, 0, i / 20 * 3.2f - 23));
      solids.push_back(object->Add<MeshRenderer>());
      solids.back()->SetMesh(Models::Solid(kNames[i % 6]));
    }
  }
  ~Town() { root->DestroyNow(); }
  template<class F>
  static void Frame(F draw) {
    Canvas::Main().Begin(nullptr, {0, 0, 0});
    draw();
    Canvas::Main().End();
  }
  void Draw() const {
    Frame([&] { camera->Draw(); });
  }

  SceneObject* root = SceneObject::Create("town");
  Camera* camera;
  std::vector<MeshRenderer*> solids;
};

// The town without a graphics processor, against filling the screen once with running colours.
RATIO(TownToFilledScreen, 6) {
  Town town;
  return MeasureRatio([&] { town.Draw(); },
                      [] {
                        Town::Frame([] {
                          const Vertex corners[] = {{{0, 0}, {}, {1, 0, 0}},
                                                    {{0, 750}, {}, {0, 1, 0}},
                                                    {{1334, 750}, {}, {0, 0, 1}},
                                                    {{1334, 0}, {}, {1, 1, 0}}};
                          constexpr int kIndices[] = {0, 1, 2, 0, 2, 3};
                          Canvas::Main().Solids(Texture::White(), corners, kIndices);
                        });
                      });
}

// A town outside the view, against the same one inside.
RATIO(HiddenTownToShownTown, 0.2) {
  Town shown, hidden({4000, 0, 0});
  // Both sides draw through the camera of the shown town, so they differ only in which 300 solids
  // are active.
  hidden.camera->SetEnabled(false);
  for (MeshRenderer* solid : hidden.solids) solid->SetActive(false);
  auto show = [](Town& town, bool isShown) {
    for (MeshRenderer* solid : town.solids) solid->SetActive(isShown);
  };
  return MeasureRatio(
      [&] {
        show(shown, false);
        show(hidden, true);
        for (int i = 0; i < 20; ++i) shown.Draw();
      },
      [&] {
        show(hidden, false);
        show(shown, true);
        for (int i = 0; i < 20; ++i) shown.Draw();
      },
      7);
}

}  // namespace
