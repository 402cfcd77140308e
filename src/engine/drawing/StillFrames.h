// Sends a frame to the window only when it differs from the last one, so that a phone rests while nothing
// moves.
//
// What is drawn on the screen waits until the frame is shown, or until somebody asks for its pixels. What is
// drawn into textures goes on at once. While frame after frame differs, most of them aren't compared and
// don't wait either: keeping them costs more than noticing a little later that all has come to rest.
#pragma once

#include "engine/drawing/Renderer.h"

class StillFrames : public Renderer {
 public:
  explicit StillFrames(std::unique_ptr<Renderer> renderer) : renderer(std::move(renderer)) {}

  void Clear(TexturePage& target, uint32_t color) override;
  void ClearDepth(TexturePage& target) override;
  void Draw(TexturePage& target, std::span<const DeviceVertex> vertices,
            std::span<const Batch> batches) override;
  bool Prepare(TexturePage& page) override { return renderer->Prepare(page); }
  bool IsFar() const override { return renderer->IsFar(); }
  void Read(TexturePage& page) override;
  void Present(TexturePage& screen) override;
  bool IsStill() const override { return isStill; }
  bool IsScreenTurned() const override { return renderer->IsScreenTurned(); }
  void Forget() override { shown = {}; }
  void Reset() override;

 private:
  struct Step {
    enum Kind { Clear, ClearDepth, Draw } kind;
    uint32_t color = 0;
    size_t vertices = 0, batches = 0;  // how many of the frame's next ones
    bool operator==(const Step&) const = default;
  };
  struct Frame {
    std::shared_ptr<TexturePage> screen;
    std::vector<Step> steps;
    // Those behind `filled` and `used` are kept for their memory.
    std::vector<DeviceVertex> vertices;
    size_t filled = 0;
    std::vector<Batch> batches;
    size_t used = 0;
    std::vector<uint32_t> versions;  // of the batches' pages as they were shown
  };

  static bool IsScreen(const TexturePage& page);
  bool IsUsed(const TexturePage& page) const;  // by what waits
  bool EqualsShown();
  void Send();

  std::unique_ptr<Renderer> renderer;
  Frame shown, next;
  size_t sent = 0;   // steps of the next frame
  size_t moved = 0;  // the first vertex that the last frame moved; it mostly moves on
  bool isStill = false;
  bool isCompared = true;  // the next frame
  int differing = 0;       // frames in a row
};
