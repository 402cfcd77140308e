// The lines of a tree that grows from left to right in three lanes: from the things of one tier to those of
// the next that they lead to. Lies between the two, as wide as the gap.
//
//   lines->Show({{1, 2, true}, {1, 1, false}});
//
// Talents, research and the alliance's science use it; what a lit line means is theirs to say.
#pragma once

#include <vector>

#include "engine/widgets/Image.h"

struct TreeLink {
  int from, to;  // lanes, from 1 at the top
  bool isLit;
};

class TreeLines : public Widget {
  COMPONENT(TreeLines, Widget, piece, lanePitch)
 public:
  void Show(std::vector<TreeLink> links);
  // Of a lane's middle above the middle of the tree.
  static float Height(int lane, float pitch) { return static_cast<float>(2 - lane) * pitch; }

 private:
  void Add(float x, float y, float toX, float toY, bool isLit);

  Image* piece = nullptr;  // the template of a straight line
  float lanePitch = 182;
  std::vector<Ref<Image>> pieces;
  size_t used = 0;
};
