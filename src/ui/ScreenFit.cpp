/*
 * Sizes and places widgets and scroll views by the real screen instead of the design area.
 * ScreenEdges turns the chosen edges into a start and a length, measured from the middle of the
 * screen; FitScrollView makes a clip region of them, FitWidget a size and a position. The rest
 * answers questions about wide screens with a notch, and adapts single objects once, when they are
 * created.
 */
#include "ui/ScreenFit.h"

#include "engine/drawing/Canvas.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(ScreenEdges)
REGISTER_COMPONENT(FitScrollView)
REGISTER_COMPONENT(FitWidget)
REGISTER_COMPONENT(ScreenAdapter)
REGISTER_COMPONENT(ScreenMatchedTexture)

std::span<const std::string_view> EnumNames(ScreenEdges::WidthTarget) {
  // The order has to match the enum and the `edges` in Horizontal, which are picked by the enum's
  // value.
  static constexpr std::string_view names[] = {"leftScreen", "leftUIRoot", "center", "rightScreen",
                                               "rightUIRoot"};
  return names;
}

std::span<const std::string_view> EnumNames(ScreenEdges::HeightTarget) {
  static constexpr std::string_view names[] = {"bottomScreen", "center", "topScreen"};
  return names;
}

ScreenEdges::Span ScreenEdges::Horizontal() const {
  float screen = static_cast<float>(UiUtils::screenWidth()), design = ScreenInfo::DESIGN_WIDTH;
  const float edges[] = {-screen / 2, -design / 2, 0, screen / 2, design / 2};
  float from = edges[static_cast<int>(LeftTarget)], to = edges[static_cast<int>(RightTarget)];
  // The one pair without a screen edge that is let through.
  bool isLeftHalf = LeftTarget == WidthTarget::LeftUIRoot && RightTarget == WidthTarget::Center;
  bool areScreens =
      LeftTarget == WidthTarget::LeftScreen || RightTarget == WidthTarget::RightScreen || isLeftHalf;
  if (from > to) {
    Log::Error("编辑不合理，不予处理");
    return {};
  }
  if (!areScreens) {
    Log::Error(Name(), ": edges inside the design area are for dock and anchor, not for fitting");
    return {};
  }
  // The margins beside the design area are whole units.
  float length = to - from, rest = screen - length;
  // Only the margin is rounded up, so that neighbours meet. With a screen of 1401 and a design
  // width of 1000, the left margin of 200.5 becomes 201, and the span from there to the right
  // screen edge, 1200.5 long, becomes 1401 - 201 = 1200.
  length = length > screen / 2 ? screen - std::ceil(rest) : std::ceil(length);
  // Each addition moves its own edge: from 0 with length 100, LeftAdd 10 and RightAdd -10 give 10
  // and 80, which ends at 90.
  return {from + static_cast<float>(LeftAdd), length + static_cast<float>(RightAdd - LeftAdd)};
}

ScreenEdges::Span ScreenEdges::Vertical() const {
  float screen = static_cast<float>(UiUtils::screenHeight());
  const float edges[] = {-screen / 2, 0, screen / 2};
  float from = edges[static_cast<int>(BottomTarget)], to = edges[static_cast<int>(TopTarget)];
  if (from > to) {
    Log::Error("编辑不合理，不予处理");
    return {};
  }
  return {from + static_cast<float>(BottomAdd),
          std::ceil(to - from) + static_cast<float>(TopAdd - BottomAdd)};
}

bool ScreenEdges::IsFree() const {
  auto* widget = Get<Widget>();
  // An object without a widget counts as free.
  if (!widget || !widget->IsAnchored()) return true;
  Log::Error(Name(), " is docked or anchored and can't be fitted to the screen as well");
  return false;
}

void FitScrollView::OnCreate() {
  auto* view = Get<ScrollView>();
  if (!view || !IsFree()) return;
  // The spans are measured from the middle of the screen, and an offset of the view would shift
  // the clip region away from it.
  if (object->LocalPosition() != Vector3()) return Log::Error("使用自定义脚本适配时，ScrollView坐标需要归零");
  Span x = Horizontal(), y = Vertical();
  view->View().SetBaseClipRegion({{x.Center(), y.Center()}, {x.length, y.length}});
}

void FitWidget::RefreshUI() {
  auto* widget = Get<Widget>();
  if (!widget || !IsFree()) return;
  // The position set below is the middle of the span, which is right only for a centred pivot.
  if (widget->GetPivot() != Pivot::Center) return Log::Error("Pivot必须在中心，否则不予处理");
  Span x = Horizontal(), y = Vertical();
  // A rejected pair of edges has length 0 and leaves that side of the widget as it is.
  widget->SetSize(x.length > 0 ? static_cast<int>(x.length) : widget->Width(),
                  y.length > 0 ? static_cast<int>(y.length) : widget->Height());
  // The spans start from the root's middle, so that point is first brought into the parent's
  // space.
  Vector3 middle = UiUtils::root().object->Position();
  if (object->Parent()) middle = object->Parent()->ToLocal(middle);
  object->SetLocalPosition({middle.x + x.Center(), middle.y + y.Center()});
}

namespace {
struct Notch {
  bool isCut;
  int notch = 261, height = 665;
};
const Notch& TheNotch() {
  // Worked out at the first call and kept, even if the canvas changes its size later.
  static const Notch notch = [] {
    int width = Canvas::Main().Width(), height = Canvas::Main().Height();
    // A canvas of 1920 x 1080 is below 1.9 * 1080 = 2052 and keeps the default numbers; 2436 x
    // 1125 is above 2137.5 and counts as cut.
    if (width <= 1.9f * height) return Notch{false};
    // The height that the canvas has once the width left beside the 180 is scaled to the design
    // width.
    return Notch{true, 180, height * ScreenInfo::DESIGN_WIDTH / (width - 180)};
  }();
  return notch;
}
}  // namespace

bool ScreenInfo::IsIphoneX() {
  return TheNotch().isCut;
}
int ScreenInfo::NOTCH_HEIGHT() {
  return TheNotch().notch;
}
int ScreenInfo::DESIGN_IPHONE_X_HEIGHT() {
  return TheNotch().height;
}

void ScreenAdapter::OnCreate() {
  Vector3 place = object->Position();
  // Only y changes; it becomes the world height of the screen's zero point.
  place.y = UiUtils::root().GetCamera().ScreenToWorld({}).y;
  object->SetPosition(place);
}

void ScreenMatchedTexture::OnCreate() {
  auto* widget = Get<Widget>();
  if (!widget) return;
  float aspect = static_cast<float>(Canvas::Main().Width()) / std::max(Canvas::Main().Height(), 1);
  constexpr float kWide = 16.0f / 9;
  float height = ScreenInfo::DESIGN_WIDTH / aspect;
  // Both branches keep 16:9 and cover the screen. At 2:1 the width is twice the design height and
  // the height 1.125 times it, so some hangs over; on narrower screens the width does.
  if (aspect >= kWide) {
    float width = aspect * ScreenInfo::DESIGN_HEIGHT;
    widget->SetSize(static_cast<int>(std::ceil(width)), static_cast<int>(std::ceil(width * 9 * 0.0625f)));
  } else {
    widget->SetSize(static_cast<int>(std::ceil(height * 16 / 9)), static_cast<int>(std::ceil(height)));
  }
  // Follows SetSize, since the collider takes its measure from the widget.
  if (addCollider) object->GetOrAdd<Collider>()->FitWidget();
}
