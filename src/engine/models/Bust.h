// Figures from the waist up, for those who speak to the player.
#pragma once

#include <memory>
#include <string_view>

class Texture;

// A square picture on clear ground, turned a little aside: below 0 to the left. Drawn once and kept.
const std::shared_ptr<Texture>& BustOf(std::string_view model, int pixels, float degrees = 30);
