// What a frame costs without the filling of pixels, which is the graphics processor's work.
#pragma once

#include "bench/Ratio.h"
#include "engine/drawing/SoftwareRenderer.h"

// Draws in software like its base class, but runs each clearing and drawing call through Seconds
// and adds the time to one static sum. Own takes the whole time of some work and subtracts what
// that sum grew by meanwhile. The sum is static, so Own needs no renderer at hand.
class TimedRenderer : public SoftwareRenderer {
 public:
  TimedRenderer() : SoftwareRenderer(nullptr) {}
  void Clear(TexturePage& target, uint32_t color) override {
    drawing += Seconds([&] { SoftwareRenderer::Clear(target, color); });
  }
  void ClearDepth(TexturePage& target) override {
    drawing += Seconds([&] { SoftwareRenderer::ClearDepth(target); });
  }
  void Draw(TexturePage& target, std::span<const DeviceVertex> vertices,
            std::span<const Batch> batches) override {
    drawing += Seconds([&] { SoftwareRenderer::Draw(target, vertices, batches); });
  }

  // In milliseconds.
  static double Own(const std::function<void()>& work) {
    // The sum must be noted before the work runs. If it goes from 2.0 to 2.5 s while the work
    // takes 0.6 s, 100 ms are its own.
    const double drawn = drawing, all = Seconds(work);
    return (all - (drawing - drawn)) * 1000;
  }

 private:
  inline static double drawing = 0;
};
