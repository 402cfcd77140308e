/*
 * Places list rows by their upper left corner and runs the loading row. In each late frame that
 * row either checks whether it is in sight or, once Loading, starts its spinner and calls the
 * handler. showTween holds this to one call until SetState(Normal).
 */
#include "ui/lists/ViewListItem.h"

#include "engine/widgets/Panel.h"

REGISTER_COMPONENT(ViewListItem)
REGISTER_COMPONENT(KListViewItemMoreLoading)

namespace {
constexpr float kTurnSeconds = 0.025f, kTurnDegrees = 180 * kTurnSeconds;
}

Vector3 ViewListItem::Corner() const {
  auto* widget = Get<Widget>();
  if (!widget) return {};
  Rect rect = widget->LocalRect();
  return {rect.x, rect.Top()};
}

void KListViewItemMoreLoading::SetState(State value) {
  currentState = value;
  if (value != State::Normal) return;
  showTween = false;
  StopRepeating(&KListViewItemMoreLoading::UpdateLoading);
}

void KListViewItemMoreLoading::UpdateLoading() {
  if (loading) loading->SetLocalRotation(loading->LocalRotation() * Quaternion::Euler({0, 0, kTurnDegrees}));
}

void KListViewItemMoreLoading::OnLateFrame() {
  if (currentState == State::Normal) {
    // Only the state changes here; the handler runs in a later frame.
    if (ReachLoadMore()) currentState = State::Loading;
  } else if (!showTween) {
    showTween = true;
    Repeat(&KListViewItemMoreLoading::UpdateLoading, 0, kTurnSeconds);
    if (auto ask = clickItemHandler) ask();
  }
}
