// Drawing in two dimensions: pictures, triangles and clipping, gathered into few draw calls.
//
// Positions are pixels from the lower left corner of the target, y up. What is drawn later lies above.
// Calls that share a texture page and a clip region join one draw call, also across calls between them that
// lie elsewhere on the screen.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values/Math.h"

// A picture that can be drawn. Small ones are kept together on shared pages, so that a screen of many
// sprites needs few draw calls.
class Texture {
 public:
  // Pixels are 0xAABBGGRR (bytes r, g, b, a), rows from the top.
  static std::shared_ptr<Texture> FromPixels(int width, int height, const uint32_t* pixels);
  // A clear one, for pixels that come later.
  static std::shared_ptr<Texture> Clear(int width, int height);
  // The bytes of a picture file. None, with one log line that names the picture, when they can't be read.
  static std::shared_ptr<Texture> FromFileBytes(std::string_view bytes, std::string_view name);
  // An empty texture that a canvas can draw into.
  static std::shared_ptr<Texture> Target(int width, int height);
  // One white pixel; plain shapes are drawn with it.
  static const std::shared_ptr<Texture>& White();

  virtual ~Texture() = default;
  virtual int Width() const = 0;
  virtual int Height() const = 0;
  virtual void Update(int x, int y, int width, int height, const uint32_t* pixels) = 0;
  virtual std::vector<uint32_t> Pixels() const = 0;
};

struct Vertex {
  Vector2 position;
  Vector2 uv;  // 0 to 1 over the texture, (0, 0) its upper left corner
  Color color;
  float depth = 0;  // distance from the viewer, up to 4000 either way; only Solids reads it
};

// How a triangle minds what was drawn before it.
enum class Depth : uint8_t {
  None,   // lies above
  Test,   // hidden by nearer solids, hides nothing: shadows, marks on the ground, glass
  Write,  // hidden by nearer solids and hides farther ones
};

// Quads of one picture that are made ready once and drawn often, such as the letters of a text.
class Stamp {
 public:
  virtual ~Stamp() = default;
};

class Canvas {
 public:
  virtual ~Canvas() = default;
  static Canvas& Main();  // the window's canvas, or the picture in memory that stands for it when headless

  // Of the screen, in pixels.
  virtual int Width() const = 0;
  virtual int Height() const = 0;

  // Everything until End goes into the target (none: the screen). Targets nest.
  virtual void Begin(const std::shared_ptr<Texture>& target, Color clear) = 0;
  virtual void End() = 0;

  // Coordinates beyond 0 to 1 repeat the picture.
  virtual void Triangles(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                         std::span<const int> indices) = 0;
  // Solids hide each other by their depth, in any order of drawing. ClearDepth starts anew: what follows lies
  // above all solids so far.
  virtual void Solids(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                      std::span<const int> indices, Depth depth = Depth::Write) = 0;
  virtual void ClearDepth() = 0;
  // Corners run lower left, upper left, upper right, lower right. An upright quad lands on whole pixels, so
  // that text and frames stay crisp.
  virtual void Quad(const std::shared_ptr<Texture>& texture, const Vector2 (&corners)[4], const Rect& uv,
                    const Color& top, const Color& bottom) = 0;
  // Several of one picture. The corners of each follow one another, in that order.
  virtual void Quads(const std::shared_ptr<Texture>& texture, std::span<Vertex> corners) = 0;

  // The corners of each quad, in turn around it, from where it will be drawn.
  virtual std::unique_ptr<Stamp> MakeStamp(const std::shared_ptr<Texture>& texture,
                                           std::span<const Vertex> corners) = 0;
  virtual void Draw(const Stamp& stamp, Vector2 place) = 0;

  // Clip regions nest: the one in force is the intersection of all pushed.
  virtual void PushClip(const Rect& region) = 0;
  virtual void PopClip() = 0;

  virtual int DrawCalls() const = 0;                  // of the last finished frame
  virtual std::vector<uint32_t> Capture() const = 0;  // the screen as last shown, rows from the top
  // The same as a picture that can be drawn, with one pixel for so many in each direction.
  virtual std::shared_ptr<Texture> CaptureTexture(int reduction = 1) = 0;
  virtual bool SavePicture(const std::string& path) = 0;  // as PNG
};
