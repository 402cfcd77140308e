// A soft, smaller copy of a picture, for what lies behind a window:
//
//   background = BlurredScreen();
#pragma once

#include <memory>

#include "engine/drawing/Canvas.h"

// A quarter as wide and high as the source; drawn over the same area it looks the same, out of focus. The
// strength counts passes, each of which spreads further than the one after it.
constexpr int kBlurStrength = 4;
std::shared_ptr<Texture> Blur(const std::shared_ptr<Texture>& source, int strength = kBlurStrength);
std::shared_ptr<Texture> BlurredScreen(int strength = kBlurStrength);  // as last shown
