// Moves the content of a clipping panel under the finger. It stands on the panel's object: scrolling moves
// that object and shifts the panel's clip offset by the opposite, so that the window stays where it is.
// Edges with more behind them are shaded, and a thin thumb shows the place while the content moves. Let go,
// it glides on as fast as the finger was at last.
#pragma once

#include "engine/widgets/Collider.h"
#include "engine/widgets/ProgressBar.h"

enum class Movement { Horizontal, Vertical, Unrestricted, Custom };
std::span<const std::string_view> EnumNames(Movement);

class ScrollView : public Component {
  COMPONENT(ScrollView, Component, movement, contentPivot, customMovement, disableDragIfFits,
            restrictWithinPanel, horizontalBar, verticalBar, momentumAmount)
 public:
  Movement movement = Movement::Vertical;
  Pivot contentPivot = Pivot::TopLeft;  // where content that is smaller than the view rests
  Vector2 customMovement{1, 0};
  bool disableDragIfFits = false;
  bool restrictWithinPanel = true;
  float momentumAmount = 35;
  ProgressBar* horizontalBar = nullptr;
  ProgressBar* verticalBar = nullptr;

  bool IsDragging() const { return dragging; }
  bool IsPressed() const { return pressed; }
  // It moves by itself, by momentum, spring or code, and fast enough to be seen.
  bool IsGliding() const;
  Panel& View() const { return *Get<Panel>(); }

  // Of the content, in this object's units: measured from the widgets below, unless set.
  Rect ContentBounds();
  void SetContentBounds(const Rect& bounds);
  void ForgetContentBounds() { hasBounds = false; }  // measured anew when next needed

  void ResetPosition();
  void MoveRelative(Vector3 relative);
  void Reveal(const SceneObject* part);  // moves no further than it takes to show that
  // Brings the content back into the view. True when it had to move.
  bool RestrictWithinBounds(bool instant);
  void SetMomentum(Vector3 value) { momentum = value; }
  Vector3 GlideLeft() const;        // how far the momentum still carries
  void SetGlide(Vector3 distance);  // the momentum that carries that far
  void StopSpring();
  void UpdateScrollbars(bool recalculateBounds);

  void Press(bool isPressed);
  void Drag(Vector2 delta);

  // For the panel: widgets have come or gone, and the signs over its content.
  void MarkContent();
  void DrawSigns(Painter& painter);

  // One handler each, assigned and not added. `onMoving` hears every movement: drags, momentum, springs and
  // code alike.
  std::function<void(Vector3 relative)> onMoving;
  std::function<void()> onMomentumMove, onDragStarted, onDragFinished, onStoppedMoving;

  bool IsOptional(std::string_view) const override { return true; }
  std::vector<const ClassInfo*> Companions() const override { return {&Panel::StaticClass()}; }

 protected:
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  Vector2 ConstrainOffset();
  bool ShouldMove();
  Vector2 Allowed(Vector2 delta) const;

  Rect bounds;
  bool hasBounds = false, boundsAreSet = false;
  bool pressed = false, dragging = false, springing = false, moving = false;
  Vector3 momentum;
  struct Pull {
    double at;
    Vector2 way;
  };
  std::vector<Pull> pulls;              // of the finger, in the last moment
  double movedAt = -1;                  // the last time
  Vector3 movedInFrame;                 // in the frame of that time
  int movedFrame = 0, movedFrames = 0;  // that frame, and how many in a row
  Vector2 springTarget;                 // what is left of the way back
};

// A finger on something inside scroll views: its drag moves the nearest one that goes that way. The input
// does so for every tap area that takes no drags itself.
class ScrollDrag {
 public:
  bool Press(const SceneObject* from);  // true when it has stopped one that was gliding
  void Drag(Vector2 delta);
  void Release();

 private:
  std::vector<Ref<ScrollView>> around;  // the nearest first
  Ref<ScrollView> dragged;
  bool isDragging = false;
};

// Sends the drags of its object to a scroll view: its own, or the nearest around it.
class DragScrollView : public Component {
  COMPONENT(DragScrollView, Component, scrollView)
 public:
  ScrollView* scrollView = nullptr;

  bool IsOptional(std::string_view) const override { return true; }
  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  ScrollView* Target() const;
  void OnPressed(Collider*);
  void OnReleased(Collider*);
  void OnDragged(Collider*, Vector2 delta);
  bool isPressing = false;
};
