// Draws on the processor: for machines without a display, or without a graphics driver.
#pragma once

#include "engine/drawing/Renderer.h"

struct SDL_Window;

class SoftwareRenderer : public Renderer {
 public:
  explicit SoftwareRenderer(SDL_Window* window) : window(window) {}

  void Clear(TexturePage& target, uint32_t color) override;
  void ClearDepth(TexturePage& target) override;
  void Draw(TexturePage& target, std::span<const DeviceVertex> vertices,
            std::span<const Batch> batches) override;
  void Read(TexturePage&) override {}
  void Present(TexturePage& screen) override;

 private:
  SDL_Window* window;
};
