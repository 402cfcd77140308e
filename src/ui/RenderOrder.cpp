/*
 * Gives renderables a place in the panels' sorting order, either a fixed one or, renewed every
 * late frame, a panel's depth plus `addOrder`: depth 10 and 1 give 11.
 */
#include "ui/RenderOrder.h"

#include "ui/CompentTool.h"

REGISTER_COMPONENT(RendOrderSet)
REGISTER_COMPONENT(RenderQueueEdit)
REGISTER_COMPONENT(RenderQueueEditBySprite)
REGISTER_COMPONENT(XUISprite)

void RendOrderSet::OnEnable() {
  if (auto* renderable = Get<Renderable>()) renderable->SetSortingOrder(sortOrder);
}

void RenderQueueEdit::OnCreate() {
  if (!Get<Renderable>()) Destroy();
}

Panel* RenderQueueEdit::Target() {
  // A panel once found is kept; while there is none, the search is repeated each frame.
  if (!targetPanel) targetPanel = CompentTool::FindCompentBySilingParent<Panel>(object);
  return targetPanel;
}

void RenderQueueEdit::OnLateFrame() {
  auto* renderable = Get<Renderable>();
  Panel* panel = renderable ? Target() : nullptr;
  if (panel) renderable->SetSortingOrder(panel->Depth() + addOrder);
}
