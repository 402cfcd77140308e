// Shows which of several pages is open: pieces joined by lines.
#pragma once

#include "engine/widgets/Boxes.h"

class BasePage : public Component {
  COMPONENT(BasePage, Component, GridItem, GridLine, Left, Middle, Right, Line)
 public:
  void Init(int cur, int max, int width);  // counted from 1; the width is that from piece to piece

 private:
  Grid *GridItem = nullptr, *GridLine = nullptr;
  // Templates; each piece has the children "IsCur" and "NotCur".
  SceneObject *Left = nullptr, *Middle = nullptr, *Right = nullptr;
  Widget* Line = nullptr;
};
