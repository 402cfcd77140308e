/*
 * Works out how many units the screen shows and fits camera, area and sprite scale to it.
 * ActiveSize turns the canvas's pixels into units, and the other functions here take their numbers
 * from it. FitScreen runs in each frame, so a changed canvas size carries through to the area, and
 * its panels are laid out again.
 */
#include "engine/widgets/UiRoot.h"

#include "engine/drawing/Canvas.h"
#include "engine/theme/Sprites.h"

REGISTER_COMPONENT(UiRoot)
REGISTER_COMPONENT(SafeArea)

namespace {
Vector2 ActiveSize() {
  float width = static_cast<float>(std::max(Canvas::Main().Width(), 1));
  float height = static_cast<float>(std::max(Canvas::Main().Height(), 1));
  float aspect = width / height;
  if (aspect >= static_cast<float>(UiRoot::kDesignWidth) / UiRoot::kDesignHeight) {
    // A canvas of 2160 x 1080 has aspect 2 and gives 1500 x 750; one of 1024 x 768 gives about
    // 1334 x 1000.
    return {UiRoot::kDesignHeight * aspect, UiRoot::kDesignHeight};
  }
  return {UiRoot::kDesignWidth, UiRoot::kDesignWidth / aspect};
}
}  // namespace

UiRoot& UiRoot::Create(const std::string& name, int layer, int cameraOrder) {
  SceneObject* object = SceneObject::Create(name);
  object->isLasting = true;
  object->SetLayer(layer);
  auto* root = object->Add<UiRoot>();
  object->Add<Panel>();
  root->area = object->Add<Widget>();
  SceneObject* eye = SceneObject::Create("Camera", object);
  eye->SetLocalPosition({0, 0, -1000});
  root->camera = eye->Add<Camera>();
  root->camera->layers = LayerMask(layer);
  root->camera->order = cameraOrder;
  // Needs `camera` and `area`, so both are set before this first call.
  root->FitScreen();
  return *root;
}

float UiRoot::PixelsPerUnit() {
  return Canvas::Main().Height() / ActiveSize().y;
}

// Phones with a cut-out are longer than 1.9 : 1.
float UiRoot::SideInset() {
  Vector2 size = ActiveSize();
  return size.x > 1.9f * size.y ? 56.0f : 0.0f;
}

void SafeArea::Arrange() {
  // Must precede the base call, which reads the padding through ContentRect.
  padding.left = padding.right = UiRoot::SideInset();
  Widget::Arrange();
}

void UiRoot::FitScreen() {
  SpriteLibrary::SetPixelsPerUnit(PixelsPerUnit());
  Vector2 size = ActiveSize();
  // Whole units that leave no edge of the screen bare.
  int width = static_cast<int>(std::ceil(size.x - 0.01f)),
      height = static_cast<int>(std::ceil(size.y - 0.01f));
  SetZoom(zoom);
  if (area->Width() == width && area->Height() == height) return;
  area->SetSize(width, height);
}

void UiRoot::SetZoom(float value) {
  zoom = value;
  camera->orthographicSize = zoom * ActiveSize().y / 2;
}
