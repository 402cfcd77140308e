#include "ui/tree/TreeLines.h"

#include <algorithm>
#include <cmath>

REGISTER_COMPONENT(TreeLines)

namespace {

constexpr int kThickness = 8;
constexpr Color kLit = Color::Rgb(0xf2b640), kDark = Color::Rgb(0x8a7654);

}  // namespace

// Lit ones lie above the others where they share a way.
void TreeLines::Show(std::vector<TreeLink> links) {
  std::ranges::stable_sort(links, {}, &TreeLink::isLit);
  used = 0;
  const float end = static_cast<float>(Width()) / 2;
  for (const TreeLink& link : links) {
    const float from = Height(link.from, lanePitch), to = Height(link.to, lanePitch);
    Add(-end, from, 0, from, link.isLit);
    if (from != to) Add(0, from, 0, to, link.isLit);
    Add(0, to, end, to, link.isLit);
  }
  for (size_t i = used; i < pieces.size(); ++i) {
    if (pieces[i]) pieces[i]->SetActive(false);
  }
}

void TreeLines::Add(float x, float y, float toX, float toY, bool isLit) {
  if (used == pieces.size()) pieces.push_back(piece->object->Copy(object)->Get<Image>());
  Image& line = *pieces[used++];
  line.SetActive(true);
  line.SetSize(static_cast<int>(std::abs(toX - x)) + kThickness,
               static_cast<int>(std::abs(toY - y)) + kThickness);
  line.object->SetLocalPosition({(x + toX) / 2, (y + toY) / 2, 0});
  line.SetColor(isLit ? kLit : kDark);
  line.SetDepth(isLit ? 2 : 1);
}
