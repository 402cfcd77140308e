/*
 * Draws the links between two tiers as straight pieces and runs a light along those that are
 * alive. Show lays out the pieces and keeps the alive links, and OnFrame moves one light for each.
 * Pieces and lights are copied from templates when they run short and hidden when there are too
 * many, so later calls reuse them.
 */
#include "ui/tree/TreeLines.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Time.h"

REGISTER_COMPONENT(TreeLines)

namespace {

constexpr int kThickness = 8;
constexpr Color kLit = Color::Rgb(0xf2b640), kDark = Color::Rgb(0x8a7654);

}  // namespace

void TreeLines::Show(std::vector<TreeLink> links) {
  used = 0;
  const float end = static_cast<float>(Width()) / 2;
  for (const TreeLink& link : links) {
    const float from = Height(link.from, lanePitch), to = Height(link.to, lanePitch);
    // Along the start lane to the middle, across to the other lane, and on to the end. With a
    // pitch of 182, lanes 1 and 3 lie at 182 and -182; a link within one lane needs no middle
    // piece.
    Add(-end, from, 0, from, link.way.isGone);
    if (from != to) Add(0, from, 0, to, link.way.isGone);
    Add(0, to, end, to, link.way.isOpen);
  }
  for (size_t i = used; i < pieces.size(); ++i) {
    if (pieces[i]) pieces[i]->SetActive(false);
  }
  // Only after the pieces are drawn, because links without a light need theirs too.
  std::erase_if(links, [](const TreeLink& link) { return !link.way.isAlive; });
  alive = std::move(links);
  while (lights.size() < alive.size()) lights.push_back(light->object->Copy(object)->Get<Image>());
  for (size_t i = 0; i < lights.size(); ++i) lights[i]->SetActive(i < alive.size());
  OnFrame();
}

void TreeLines::OnFrame() {
  constexpr double kSeconds = 1.6;  // from one end to the other
  const auto part = static_cast<float>(std::fmod(Time::Now(), kSeconds) / kSeconds);
  const float end = static_cast<float>(Width()) / 2;
  for (size_t i = 0; i < alive.size(); ++i) {
    const float from = Height(alive[i].from, lanePitch), to = Height(alive[i].to, lanePitch);
    // The whole path is covered in the same time whatever its length. With an end of 100 and lanes
    // at 182 and 0 it measures 382; halfway, at 191, the light is at x 0 and y 91.
    const float across = std::abs(to - from), way = part * (2 * end + across);
    const float x = way < end ? way - end : std::max(way - end - across, 0.0f),
                y = across > 0 ? Lerp(from, to, Clamp01((way - end) / across)) : from;
    lights[i]->object->SetLocalPosition({x, y, 0});
  }
}

void TreeLines::Add(float x, float y, float toX, float toY, bool isLit) {
  if (used == pieces.size()) pieces.push_back(piece->object->Copy(object)->Get<Image>());
  Image& line = *pieces[used++];
  line.SetActive(true);
  // The extra thickness reaches half of it past both ends, which fills the corners where pieces
  // meet.
  line.SetSize(static_cast<int>(std::abs(toX - x)) + kThickness,
               static_cast<int>(std::abs(toY - y)) + kThickness);
  line.object->SetLocalPosition({(x + toX) / 2, (y + toY) / 2, 0});
  line.SetColor(isLit ? kLit : kDark);
  line.SetDepth(isLit ? 2 : 1);  // where two share a way, the lit one is seen
}
