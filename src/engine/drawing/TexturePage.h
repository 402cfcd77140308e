// The memory that pictures are drawn from. Small pictures share pages of 2048 x 2048 pixels, large ones and
// targets have a page of their own. Only the canvas, its renderers and sprites include this.
//
// Pixels are premultiplied by their alpha: filtered edges and pictures drawn into textures stay clean.
#pragma once

#include <algorithm>
#include <atomic>
#include <memory>
#include <span>
#include <vector>

#include "engine/drawing/Canvas.h"

// In pixels, rows from the top.
struct PixelRect {
  int x = 0, y = 0, width = 0, height = 0;
  int Right() const { return x + width; }
  int Bottom() const { return y + height; }
  bool IsEmpty() const { return width <= 0 || height <= 0; }
  PixelRect Cut(const PixelRect& other) const {
    const int left = std::max(x, other.x), top = std::max(y, other.y);
    return {left, top, std::max(std::min(Right(), other.Right()) - left, 0),
            std::max(std::min(Bottom(), other.Bottom()) - top, 0)};
  }
  PixelRect Around(const PixelRect& other) const {
    if (IsEmpty()) return other;
    if (other.IsEmpty()) return *this;
    const int left = std::min(x, other.x), top = std::min(y, other.y);
    return {left, top, std::max(Right(), other.Right()) - left, std::max(Bottom(), other.Bottom()) - top};
  }
  bool operator==(const PixelRect&) const = default;
};

// What a renderer keeps for a page; freed with it.
struct DevicePage {
  virtual ~DevicePage() = default;
};

void Premultiply(const uint32_t* from, uint32_t* to, size_t count);

struct TexturePage : std::enable_shared_from_this<TexturePage> {
  static constexpr int kSize = 2048;
  static constexpr int kWhite = 4;  // shared pages start with a white square, so that shapes join any of them

  TexturePage(int width, int height, bool isTarget);

  int width, height;
  bool isTarget;                      // drawn into; the newest pixels are the renderer's
  bool isRead = false;                // a target that the processor draws into, whoever draws the others
  bool isShared = false;              // holds many pictures
  std::span<uint32_t> pixels;         // and four more, as rows are drawn four pixels at a time
  std::vector<PixelRect> changed;     // newer than what the renderer has
  PixelRect used;                     // has been written at all
  std::atomic<uint32_t> version = 0;  // grows with every change, on any thread
  std::unique_ptr<DevicePage> device;

  void MarkChanged(PixelRect part);

  // The free places of a shared page.
  bool Take(int takenWidth, int takenHeight, PixelRect& place);
  void Free(const PixelRect& place);
  bool HasRoom(int side) const;  // for a square picture

 private:
  struct Release {
    size_t size;
    bool isTarget;
    void operator()(uint32_t* pixels) const;
  };
  std::unique_ptr<uint32_t[], Release> memory;
  std::vector<PixelRect> holes;
};

class PageTexture : public Texture {
 public:
  PageTexture(std::shared_ptr<TexturePage> page, const PixelRect& region, bool hasBorder);
  ~PageTexture() override;
  static std::shared_ptr<PageTexture> Create(int width, int height);
  static constexpr int kLargestShared = 512;
  // Whether a picture of this size gets a page of its own. Any thread can make such a one.
  static bool IsAlone(int width, int height) { return width > kLargestShared || height > kLargestShared; }

  int Width() const override { return region.width; }
  int Height() const override { return region.height; }
  void Update(int x, int y, int width, int height, const uint32_t* pixels) override;
  void UpdatePremultiplied(const PixelRect& part, const uint32_t* pixels);
  std::vector<uint32_t> Pixels() const override;
  // It has a page of its own, which goes to the graphics processor in spare time, before it is drawn from.
  void SendAhead() const;
  // A copy with so much of its colours, 0 to 100; the rest of them is grey.
  std::shared_ptr<Texture> Faded(int percent) const;

  std::shared_ptr<TexturePage> page;
  PixelRect region;

 private:
  // The outermost pixels are repeated around a picture on a shared page, or its neighbours would shine in.
  void RepeatEdges();
  void Changed(const PixelRect& part);
  bool hasBorder;
};
