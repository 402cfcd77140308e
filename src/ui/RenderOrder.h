// Effects and models inside panels that keep their place between the panels' widgets.
//
// All of them share one scale of sorting orders with the panels: `addOrder` 1 is just above the panel. What
// lies below a clipping panel is cut off at its edge without any help.
#pragma once

#include "engine/widgets/Image.h"

// A fixed order.
class RendOrderSet : public Component {
  COMPONENT(RendOrderSet, Component, sortOrder)
 protected:
  void OnEnable() override;

 private:
  int sortOrder = 1;
};

// Follows a panel; without one, the nearest before or around it.
class RenderQueueEdit : public Component {
  COMPONENT(RenderQueueEdit, Component, targetPanel, addOrder)
 public:
  int addOrder = 1;
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnCreate() override;
  void OnEnable() override { OnLateFrame(); }
  void OnLateFrame() override;
  virtual Panel* Target();

 private:
  Panel* targetPanel = nullptr;
};

// Follows the panel that a widget is on.
class RenderQueueEditBySprite : public RenderQueueEdit {
  COMPONENT(RenderQueueEditBySprite, RenderQueueEdit, targetWidget)
 protected:
  Panel* Target() override { return targetWidget ? Panel::Of(targetWidget->object) : nullptr; }

 private:
  Widget* targetWidget = nullptr;
};

// A picture whose colours can fade to grey.
class XUISprite : public Image {
  COMPONENT(XUISprite, Image)
 public:
  void SetNormal() { SetSaturation(1); }

 protected:
  void OnCreate() override { SetSaturation(0); }
};
