/*
 * Makes one piece for each pair of left and right rows at creation, all invisible, and afterwards
 * shows pay lines only by changing the colour and alpha of these pieces.
 */
#include "features/minigames/slots/SlotLines.h"

REGISTER_COMPONENT(SlotConnectLineContainer)

namespace {
constexpr float kRow = 150, kGap = 64;
constexpr int kRows = 3, kThick = 8;
}  // namespace

void SlotConnectLineContainer::OnCreate() {
  for (int start = 0; start < kRows; ++start) {
    // The end row runs fastest, as GetLine counts on: row 1 to row 2 is piece 1 * 3 + 2 = 5.
    for (int end = 0; end < kRows; ++end) {
      Image* piece = lines.empty() ? line : line->object->Copy(object)->Get<Image>();
      // From row 0 to row 1 the rise is -150: the piece is 163 long, centred at y = 75 and tilted
      // by about -67 degrees.
      const float rise = static_cast<float>(start - end) * kRow;  // the first row is the top one
      piece->SetSize(static_cast<int>(std::hypot(kGap, rise)), kThick);
      piece->object->SetLocalPosition({0, (1 - static_cast<float>(start + end) / 2) * kRow, 0});
      piece->object->SetLocalEuler({0, 0, std::atan2(rise, kGap) / kDegree});
      piece->SetAlpha(0);
      lines.push_back(piece);
    }
  }
}

void SlotConnectLineContainer::ChangeLineState(bool isBlue) {
  for (Image* piece : lines) piece->SetColor(Color::Rgb(isBlue ? 0x58b8f0 : 0xffd24a));
}

void SlotConnectLineContainer::TweenLineAlpha(int startIndex, int endIndex, float alpha, float duration) {
  Image* piece = GetLine(startIndex, endIndex);
  // A fade still under way is ended first, or it would go on writing over the new alpha.
  Tween::CompleteAll(piece->object);
  if (duration <= 0) return piece->SetAlpha(alpha);
  Tween::Alpha(piece, alpha, duration).Play();
}

void SlotConnectLineContainer::ResetLinesAlpha(float alpha) {
  for (Image* piece : lines) {
    Tween::CompleteAll(piece->object);
    piece->SetAlpha(alpha);
  }
}
