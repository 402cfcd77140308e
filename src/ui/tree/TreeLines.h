// The lines of a tree that grows from left to right in three lanes: from the things of one tier to those of
// the next that they lead to. Lies between the two, as wide as the gap.
//
//   lines->Show({{1, 2, {.isGone = true}}, {1, 1, {}}});
//
// Talents, research and the alliance's science use it; what a lit line means is theirs to say.
#pragma once

#include <vector>

#include "engine/widgets/Image.h"

// What is lit of a line.
struct TreeWay {
  bool isGone = false;   // from its start until it reaches the other's lane
  bool isOpen = false;   // the last piece, into the other
  bool isAlive = false;  // a light runs along it
};
struct TreeLink {
  int from, to;  // lanes, from 1 at the top
  TreeWay way;
};

class TreeLines : public Widget {
  COMPONENT(TreeLines, Widget, piece, light, lanePitch)
 public:
  void Show(std::vector<TreeLink> links);
  // Of a lane's middle above the middle of the tree.
  static float Height(int lane, float pitch) { return static_cast<float>(2 - lane) * pitch; }

 protected:
  void OnFrame() override;

 private:
  void Add(float x, float y, float toX, float toY, bool isLit);

  Image *piece = nullptr, *light = nullptr;  // the templates of a straight line and of what runs along it
  float lanePitch = 182;
  std::vector<Ref<Image>> pieces, lights;
  size_t used = 0;
  std::vector<TreeLink> alive;  // a light each
};
