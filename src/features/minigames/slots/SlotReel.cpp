/*
 * Turns one reel along a strip that is treated as a ring. Turn fixes the way and the time, OnFrame
 * works out the place for the time gone, and Show sets the cells for it; Stand jumps to the end.
 * Places are wrapped only for showing, so from and to may lie many rounds along the strip.
 */
#include "features/minigames/slots/SlotReel.h"

#include "engine/scene/Time.h"
#include "features/minigames/slots/SlotUtils.h"

REGISTER_COMPONENT(SlotReel)

namespace {

constexpr float kCell = 150;             // units from one symbol to the next
constexpr float kSpeed = 4000 / 165.0f;  // symbols a second
constexpr float kRamp = 2;               // seconds to reach it, and as many to stop

}  // namespace

void SlotReel::SetStrip(const std::vector<int>& patterns) {
  strip = patterns;
  from = to = 0;
  isTurning = false;
  Show(0);
}

void SlotReel::Turn(int64_t stop, Action stopped) {
  Stand();
  to = static_cast<double>(stop);
  onStopped = std::move(stopped);
  time = 0;
  // A short way leaves no time at full speed.
  const auto way = static_cast<float>(to - from);
  // 97 symbols take 4 s at full speed plus a ramp of 2 s, 6 s in all; 12 symbols have a ramp of
  // 0.5 s and take 1 s. A stop that isn't beyond from is reached on the next frame.
  ramp = std::min(kRamp, way / kSpeed);
  total = way / kSpeed + ramp;
  isTurning = true;
}

void SlotReel::Stand() {
  // At least 1, since fmod by 0 gives no number.
  const auto length = static_cast<double>(std::max<size_t>(strip.size(), 1));
  isTurning = false;
  from = to;
  Show(std::fmod(to, length));
}

void SlotReel::OnFrame() {
  if (!isTurning) return;
  time += Time::Frame();
  if (time >= total) {
    Stand();
    // Taken out before the call, so that a callback which starts another turn keeps its new one.
    if (auto stopped = std::exchange(onStopped, {})) stopped();
    return;
  }
  const float top = kSpeed, left = total - time;
  // The three parts meet: at time = ramp = 2 the first and the last both give 24.2 symbols.
  const double way = time < ramp   ? top * time * time / (2 * ramp)
                     : left < ramp ? to - from - top * left * left / (2 * ramp)
                                   : top * (time - ramp / 2);
  Show(from + way);
}

void SlotReel::Show(double place) {
  if (strip.empty()) return;
  const double base = std::floor(place);
  const auto length = static_cast<int64_t>(strip.size());
  // Cell 0 lies one row above the place: at 7.25 of 30 symbols first is 6, cell 1 shows strip[7]
  // in the middle row, and all cells are 37.5 units higher. Adding length keeps place 0 from
  // giving -1.
  const auto first = static_cast<int>((static_cast<int64_t>(base) - 1 + length) % length);
  const bool isSame = first == std::exchange(shownFirst, first);
  for (size_t i = 0; i < cells.size(); ++i) {
    const auto row = static_cast<float>(1 - static_cast<int>(i));
    cells[i]->object->SetLocalPosition({0, (row + static_cast<float>(place - base)) * kCell, 0});
    if (!isSame)
      cells[i]->SetSprite(SlotUtils::GetPatternName(strip[(static_cast<size_t>(first) + i) % strip.size()]));
  }
}
