/*
 * Keeps whatever is drawn inside a panel in depth order, and the gold bar above the shown panels
 * that need it. Renderables that come up below a panel are gathered through a hook and placed in a
 * late stage of the frame. A panel with an info is then laid out through UIManager, one without by
 * itself. ResetPanelDepth ends in PlaceGold, because the bar's place follows from the depths just
 * given.
 */
#include "ui/BaseUI.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BaseUI)
REGISTER_COMPONENT(BasePanel)
REGISTER_COMPONENT(BaseDialog)
REGISTER_COMPONENT(UIPanelDepthEdit)

namespace {
constexpr int kNestedStep = 5;
constexpr int kGoldAbove = 5;

std::vector<Ref<Renderable>>& CameUpBelow() {
  static auto* list = new std::vector<Ref<Renderable>>;
  return *list;
}

void PlaceWhatCameUpBelow() {
  bool isInStack = false;
  // Taking the list out leaves an empty one for whatever comes up while this loop lays panels out.
  for (const Ref<Renderable>& nested : std::exchange(CameUpBelow(), {})) {
    if (!nested || !nested->IsRunning() || !nested->IsBelowPanel()) continue;
    auto* edit = nested->Get<UIPanelDepthEdit>();
    auto* panel = nested->object->InParents<BaseUI>();
    if (!panel || nested == &panel->BasePanel() || (edit && edit->ignoreAutoDepth)) continue;
    if (panel->info) {
      isInStack = true;
    } else {
      panel->ResetPanelDepth();
    }
  }
  // It may need more depth than was left to the next panel.
  if (isInStack) UIManager::instance().ResetUIPanelDepth();
}

void WatchWhatComesUpBelow() {
  if (Renderable::onBelowPanel) return;
  Renderable::onBelowPanel = [](Renderable& nested) { CameUpBelow().emplace_back(&nested); };
  FrameLoop::Add(FrameLoop::Stage::LateFrames, PlaceWhatCameUpBelow);
}
}  // namespace

Ref<Panel> BaseUI::goldContainer;

void BaseUI::OnEnable() {
  WatchWhatComesUpBelow();
  UIManager::UILog(Concat("BaseUI OnEnable", Name()));
}

void BaseUI::OnFrame() {
  dt += Time::Frame();
  if (dt < 1) return;
  // Keeps the remainder: after a frame of 2.5 seconds 1.5 are left, so the next frame calls
  // SecUpdate again.
  dt -= 1;
  SecUpdate();
}

void BaseUI::CloseSelf() {
  if (!canClose) return;
  if (info) UIManager::instance().CloseUI(*info);
}

void BaseUI::CloseSelfAndParents() {
  UIManager::instance().ClearPopUI();
}

void BaseUI::SetNeedGold(bool value) {
  needGold = value;
  PlaceGold();
}

void BaseUI::PlaceGold() {
  static Ref<Panel> lifted;
  static int ownDepth = 0;
  Panel* gold = goldContainer;
  if (!gold) return;
  int top = -1;
  for (BaseUI* panel : UIManager::instance().CurUIs()) {
    if (panel && panel->needGold && panel->object->IsActive())
      top = std::max(top, panel->BasePanel().Depth());
  }
  // The bar's own depth is read only when it is first lifted, since later calls would read the
  // lifted one. With needy panels at 200 and 300 it goes to 305.
  if (lifted != gold && top >= 0) {
    ownDepth = gold->Depth();
    lifted = gold;
  }
  if (lifted != gold) return;
  gold->SetDepth(top >= 0 ? top + kGoldAbove : ownDepth);
  if (top < 0) lifted = nullptr;
}

int BaseUI::ResetPanelDepth(int depth) {
  mBaseDepth = depth;
  BasePanel().SetDepth(depth);
  return mMaxDepth = ResetPanelDepth();
}

// Once the panel itself is counted as step 0, nested renderables follow at intervals of five: with
// own at 100 they get 105, then 110. One with an edit that resets gets own plus addDepth instead,
// but still uses up a step.
int BaseUI::ResetPanelDepth() {
  const int own = BasePanel().Depth();
  int result = own;
  int step = 0;
  object->Walk(true, [&](const SceneObject& node) {
    for (Component* component : node.Components()) {
      if (!component->Class().IsA(Renderable::StaticClass())) continue;
      auto* renderable = static_cast<Renderable*>(component);
      if (&node == object && renderable == &BasePanel()) {
        ++step;
        continue;
      }
      // The limbs of a figure hide one another by their depth, so they stay in one order.
      const bool isSolid = component->Class().IsA(MeshRenderer::StaticClass());
      const auto* trunk = isSolid && node.Parent() ? node.Parent()->InParents<MeshRenderer>() : nullptr;
      if (trunk) {
        renderable->SetSortingOrder(trunk->SortingOrder());
        continue;
      }
      bool isPanel = component->Class().IsA(Panel::StaticClass());
      auto* edit = isPanel ? node.Get<UIPanelDepthEdit>() : nullptr;
      // Leaves this object's depth as it is, uncounted in the result and without using a step.
      if (edit && edit->ignoreAutoDepth) return;
      if (!edit) renderable->SetSortingOrder(own + kNestedStep * step);
      if (edit && edit->resetDepth) renderable->SetSortingOrder(own + edit->addDepth);
      result = std::max(result, renderable->SortingOrder());
      ++step;
    }
  });
  PlaceGold();
  return result;
}
