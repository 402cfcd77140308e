// Sizes and places that follow the real screen, for what isn't docked: each edge stands at an edge of the
// screen, of the design area in its middle, or at its centre, plus a fixed offset.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/ScrollView.h"

class ScreenEdges : public Component {
  COMPONENT(ScreenEdges, Component, LeftTarget, RightTarget, BottomTarget, TopTarget, LeftAdd, RightAdd,
            BottomAdd, TopAdd)
 public:
  enum class WidthTarget { LeftScreen, LeftUIRoot, Center, RightScreen, RightUIRoot };
  enum class HeightTarget { BottomScreen, Center, TopScreen };
  friend std::span<const std::string_view> EnumNames(WidthTarget);
  friend std::span<const std::string_view> EnumNames(HeightTarget);

  WidthTarget LeftTarget = WidthTarget::LeftScreen, RightTarget = WidthTarget::RightScreen;
  HeightTarget BottomTarget = HeightTarget::BottomScreen, TopTarget = HeightTarget::TopScreen;
  int LeftAdd = 0, RightAdd = 0, BottomAdd = 0, TopAdd = 0;

 protected:
  ScreenEdges() = default;
  // Along one axis, from the screen's centre. Edges that can't go together give none, with a log line.
  struct Span {
    float low = 0, length = 0;
    float Center() const { return length > 0 ? low + length / 2 : 0; }
  };
  Span Horizontal() const;
  Span Vertical() const;
  bool IsFree() const;  // nobody else places the widget
};

// Gives a scroll view's window its place, once.
class FitScrollView : public ScreenEdges {
  COMPONENT(FitScrollView, ScreenEdges)
 protected:
  void OnCreate() override;
};

class FitWidget : public ScreenEdges {
  COMPONENT(FitWidget, ScreenEdges, RefreshUI)
 public:
  void RefreshUI();

 protected:
  void OnCreate() override { RefreshUI(); }
};

// Phones whose screen is cut out at one side.
class ScreenInfo {
 public:
  static constexpr int DESIGN_WIDTH = 1334, DESIGN_HEIGHT = 750;
  static bool IsIphoneX();
  static int NOTCH_HEIGHT();
  static int DESIGN_IPHONE_X_HEIGHT();
};

// Stands at the lower edge of the screen, whatever its height.
class ScreenAdapter : public Component {
  COMPONENT(ScreenAdapter, Component)
 protected:
  void OnCreate() override;
};

// Makes a 16:9 picture cover the screen.
class ScreenMatchedTexture : public Component {
  COMPONENT(ScreenMatchedTexture, Component, addCollider)
 public:
  bool addCollider = false;

 protected:
  void OnCreate() override;
};
