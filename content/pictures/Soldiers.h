// Draws the sheets of the small figures that march over the world map (engine/models/FigureSheet.h).
#pragma once

#include <filesystem>

// False, with a message, when a file can't be written.
bool DrawSoldiers(const std::filesystem::path& folder);
