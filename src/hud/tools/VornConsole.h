// A plain window with the log over everything, for test scenes that hold it. A key, shaking the device or the
// small button at the edge open it; button and window can be dragged out of the way.
#pragma once

#include "engine/widgets/Button.h"
#include "hud/tools/LogConsole.h"
#include "ui/lists/UILoopGrid.h"

class VornConsole : public Component {
  COMPONENT(VornConsole, Component, config, button, window, titleBar, grid, collapse, Flip, Clear, Close,
            Refresh)
 public:
  VornConsoleConfig* config = nullptr;
  bool IsVisible() const { return window->IsActive(); }
  const std::deque<ConsoleLine>& Lines() const { return shown; }

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  void Flip() { window->SetActive(!window->IsActive()); }
  void Clear();
  void Close() { window->SetActive(false); }
  void Refresh();
  void Add(const ConsoleLine& line);
  void MoveButton(Collider*, Vector2 delta);
  void MoveWindow(Collider*, Vector2 delta);

  SceneObject *button = nullptr, *window = nullptr, *titleBar = nullptr;
  UILoopGrid* grid = nullptr;
  Toggle* collapse = nullptr;

  std::deque<ConsoleLine> lines, shown;
  int subscription = 0;
  bool wasKeyDown = false;
};
