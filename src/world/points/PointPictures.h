// The pictures of what most views of the map show, for the packing.
#pragma once

struct PointPictures {
  static void Draw();
};
