// Paints nothing. That saves most of the time of a test that opens panels and doesn't look at their pixels,
// and leaves a benchmark the program's own work, as beside a graphics processor.
#pragma once

#include "engine/drawing/Renderer.h"

class BlankRenderer : public Renderer {
 public:
  void Clear(TexturePage&, uint32_t) override {}
  void ClearDepth(TexturePage&) override {}
  void Draw(TexturePage&, std::span<const DeviceVertex>, std::span<const Batch>) override {}
  void Read(TexturePage&) override {}
  void Present(TexturePage&) override {}
};
