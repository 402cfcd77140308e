#include "ui/UIBlurBg.h"

#include "engine/drawing/Blur.h"
#include "ui/BaseUI.h"
#include "ui/ScreenCover.h"

REGISTER_COMPONENT(UIBlurBg)

namespace {
constexpr int kBackgroundDepth = -100;
constexpr Color kDimmed{0.52f, 0.47f, 0.44f, 1};  // so that the panel in front stands out
}  // namespace

UIBlurBg* UIBlurBg::Create(SceneObject* parent) {
  SceneObject* object = SceneObject::Create("Blur", parent);
  auto* picture = object->Add<Picture>();
  picture->SetDepth(kBackgroundDepth);
  picture->SetDock(Dock::Fill);
  picture->SetColor(kDimmed);
  auto* blur = object->Add<UIBlurBg>();
  object->Add<Collider>()->onClick.Add(blur, [blur](Collider*) { blur->Click(); });
  return blur;
}

void UIBlurBg::OnEnable() {
  StartRoutine(Capture());
}

// The picture is hidden while the frame is drawn that it shall show.
Routine UIBlurBg::Capture() {
  auto* picture = Get<Picture>();
  auto* cover = object->GetOrAdd<ScreenCover>();
  cover->SetEnabled(false);
  picture->SetTexture(nullptr);
  co_await EndOfFrame();
  picture->SetTexture(Blur(Canvas::Main().CaptureTexture()));
  cover->SetEnabled(object->Layer() == LayerUI);
}

void UIBlurBg::Click() {
  auto* panel = object->InParents<BaseUI>();
  if (!panel || !panel->object->IsActive()) {
    object->Destroy();
  } else if (panel->info && panel->info->backCloseUI) {
    panel->CloseSelf();
  }
}
