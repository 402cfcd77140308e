// Triangles that are made ready once and drawn often: what stands still on the screen.
#pragma once

#include "engine/drawing/Canvas.h"

// For `Canvas::Draw` at {0, 0}. None when there are too many for one call.
std::unique_ptr<Stamp> SolidStamp(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                                  std::span<const int> indices, Depth depth);
