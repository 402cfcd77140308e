// Draws batches of triangles into pages: on the graphics processor, or in memory with the same picture.
#pragma once

#include "engine/drawing/TexturePage.h"

// As it goes to the graphics processor.
struct DeviceVertex {
  float x = 0, y = 0;  // pixels of the target, from the upper left corner
  float depth = 0;
  float u = 0, v = 0;  // 0 to 1 over the page
  uint32_t color = 0;  // premultiplied
};

struct Batch {
  std::shared_ptr<TexturePage> page;  // kept until it has been drawn, whatever its pictures' owners do
  PixelRect clip;
  Depth depth = Depth::None;
  PixelRect bounds;
  std::vector<uint16_t> indices;
};

class Renderer {
 public:
  static Renderer& Current();
  static void Use(std::unique_ptr<Renderer> renderer);

  virtual ~Renderer() = default;
  virtual void Clear(TexturePage& target, uint32_t color) = 0;
  virtual void ClearDepth(TexturePage& target) = 0;
  virtual void Draw(TexturePage& target, std::span<const DeviceVertex> vertices,
                    std::span<const Batch> batches) = 0;
  // Brings some of what has changed in a page to where it is drawn from, ahead of the frame that shows it;
  // false when nothing is left.
  virtual bool Prepare(TexturePage&) { return false; }
  // Whether the game waits for Read until all that was drawn before is done. See ReadTarget.h.
  virtual bool IsFar() const { return false; }
  // Brings the newest pixels of a target into `page.pixels`.
  virtual void Read(TexturePage& page) = 0;
  // Shows a page in the window, if there is one.
  virtual void Present(TexturePage& screen) = 0;
  // Whether the last frame was equal to the one before it, so that it wasn't sent.
  virtual bool IsStill() const { return false; }
  // The window has lost what it showed.
  virtual void Forget() {}
  // Whether the screen's rows run from the bottom when it is drawn as a picture.
  virtual bool IsScreenTurned() const { return false; }
  // All that the graphics processor knew is lost.
  virtual void Reset() {}
};
