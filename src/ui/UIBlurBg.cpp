#include "ui/UIBlurBg.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/Blur.h"
#include "engine/widgets/Dimmed.h"
#include "engine/widgets/UiRoot.h"
#include "ui/ScreenCover.h"
#include "ui/TapBeside.h"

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
  object->Add<TapBeside>();
  return object->Add<UIBlurBg>();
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
  Dimmed::widget = nullptr;  // a button that rests now won't for long
  co_await EndOfFrame();
  // Each pass spreads twice as far: letters are as large in pixels as the screen is fine.
  const int finer = static_cast<int>(std::lround(std::log2(UiRoot::PixelsPerUnit())));
  picture->SetTexture(BlurredScreen(kBlurStrength + std::max(finer, 0)));
  cover->SetEnabled(object->Layer() == LayerUI);
}
