// A renderer that paints nothing: what is left is the program's own work, as beside a graphics processor.
#pragma once

#include "engine/drawing/Renderer.h"

class NoPixels : public Renderer {
 public:
  void Clear(TexturePage&, uint32_t) override {}
  void ClearDepth(TexturePage&) override {}
  void Draw(TexturePage&, std::span<const DeviceVertex>, std::span<const Batch>) override {}
  void Read(TexturePage&) override {}
  void Present(TexturePage&) override {}
};
