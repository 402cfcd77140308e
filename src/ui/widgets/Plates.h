// Texts over the scene or a picture, each on a plate of its own width.
//
//   <Caption field="caption" anchor="bottom" width="92"/>      one line, shrunk to the width if it must
//   <Plate height="46"><Label .../><Label .../></Plate>        a name plate, as long as what stands on it
#pragma once

#include "engine/widgets/Boxes.h"
#include "engine/widgets/Label.h"

class Caption : public Label {
  COMPONENT(Caption, Label)
 public:
  void Draw(Painter& painter) override;
};

class Plate : public Row {
  COMPONENT(Plate, Row, sprite)
 public:
  Plate() { fit = true; }
  void Draw(Painter& painter) override;

 private:
  std::string sprite = "tooltip";
};
