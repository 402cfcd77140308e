/*
 * Collects triangles into batches and hands them to a renderer in as few calls as the drawing
 * order allows. Begin pushes a layer, which is a target page with its stack of clips; Add and Draw
 * turn shapes into device vertices with 16-bit indices, and BatchFor picks the batch they join.
 * Pending batches belong to the top layer, so Begin, End and ClearDepth flush before they change
 * anything. Canvas positions count upwards from the lower left, device positions downwards from
 * the top, and the flip happens as vertices are stored. The texture factories at the end make the
 * pages and regions that this drawing reads.
 */
#include "engine/drawing/Canvas.h"

#include <SDL.h>
#include <SDL_image.h>

#include <cstring>
#include <tuple>
#include <utility>

#include "engine/device/Display.h"
#include "engine/drawing/PictureFile.h"
#include "engine/drawing/ReadTarget.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SoftwareRenderer.h"
#include "engine/drawing/SolidStamp.h"
#include "engine/values/Log.h"

namespace {

constexpr size_t kMostVertices = 65535;  // what a 16-bit index reaches

// Packs a colour as 0xAABBGGRR with the channels already multiplied by alpha. Red at half opacity
// becomes 0x80000080: 0.5 * 255 + 0.5 is 128 for both alpha and red.
uint32_t ToDevice(const Color& color) {
  float alpha = Clamp01(color.a);
  auto channel = [](float value) { return static_cast<uint32_t>(Clamp01(value) * 255 + 0.5f); };
  return channel(alpha) << 24 | channel(Clamp01(color.b) * alpha) << 16 |
         channel(Clamp01(color.g) * alpha) << 8 | channel(Clamp01(color.r) * alpha);
}

Vertex Between(const Vertex& a, const Vertex& b, float t) {
  return {Lerp(a.position, b.position, t), Lerp(a.uv, b.uv, t), Lerp(a.color, b.color, t),
          Lerp(a.depth, b.depth, t)};
}

// The part of a convex shape where sign * (uv - limit) >= 0 on one axis.
void CutAt(std::vector<Vertex>& shape, float Vector2::*axis, float limit, float sign) {
  std::vector<Vertex> kept;
  // Walks the edges from each corner to the next; the modulo closes the shape from the last corner
  // back to the first.
  for (size_t i = 0; i < shape.size(); ++i) {
    const Vertex &a = shape[i], &b = shape[(i + 1) % shape.size()];
    float sideA = sign * (a.uv.*axis - limit), sideB = sign * (b.uv.*axis - limit);
    if (sideA >= 0) kept.push_back(a);
    // Strict on both sides: a corner exactly on the limit was kept above and must not be added
    // again as a crossing. With sideA = 0.25 and sideB = -0.75 the crossing lies at t = 0.25.
    if ((sideA > 0 && sideB < 0) || (sideA < 0 && sideB > 0)) {
      kept.push_back(Between(a, b, sideA / (sideA - sideB)));
    }
  }
  shape = std::move(kept);
}

// The parts of a convex shape in each repetition of its picture along one axis, with coordinates from 0 to 1.
std::vector<std::vector<Vertex>> CutIntoCells(std::vector<Vertex> shape, float Vector2::*axis) {
  constexpr float kMostCells = 256, kSlack = 1e-4f;
  if (shape.empty()) return {};
  auto [low, high] =
      std::minmax_element(shape.begin(), shape.end(),
                          [axis](const Vertex& a, const Vertex& b) { return a.uv.*axis < b.uv.*axis; });
  // Counted from the first repetition, however far the picture has scrolled.
  float start = std::floor(low->uv.*axis + kSlack), length = high->uv.*axis - start;
  // Written as a negation so that a NaN length is refused too. The limit bounds the work for a
  // shape that repeats its picture very often; such a shape yields no cells and isn't drawn.
  if (!(length < kMostCells)) return {};
  for (Vertex& vertex : shape) vertex.uv.*axis -= start;
  std::vector<std::vector<Vertex>> cells;
  // The first cell is cut even when the length is 0, as for a shape with one coordinate
  // throughout. Coordinates from 1.5 to 3.2 give start 1 and length 2.2, hence the cells 0, 1 and
  // 2. The slack avoids an extra sliver when the length is just above a whole number.
  for (float cell = 0; cell == 0 || cell < length - kSlack; ++cell) {
    std::vector<Vertex> part = shape;
    CutAt(part, axis, cell, 1);
    CutAt(part, axis, cell + 1, -1);
    // The clamp removes rounding errors, so that the parts pass IsBeyondPicture when AddRepeating
    // hands them back to Add, which would otherwise cut them again.
    for (Vertex& vertex : part) vertex.uv.*axis = Clamp01(vertex.uv.*axis - cell);
    cells.push_back(std::move(part));
  }
  return cells;
}

// The slack lets coordinates that miss 0 or 1 by a rounding error take the direct way instead of
// being cut.
bool IsBeyondPicture(const Vertex& vertex) {
  constexpr float kSlack = 1e-4f;
  return std::min(vertex.uv.x, vertex.uv.y) < -kSlack || std::max(vertex.uv.x, vertex.uv.y) > 1 + kSlack;
}

// Puts an upright quad on whole pixels.
void SnapUpright(std::span<Vertex, 4> quad) {
  constexpr float kSlack = 0.01f;
  auto isNear = [](float a, float b) { return std::abs(a - b) < kSlack; };
  const Vector2 a = quad[0].position, b = quad[1].position, c = quad[2].position, d = quad[3].position;
  // Expects the corners as lower left, upper left, upper right, lower right. A rotated or slanted
  // quad fails one of these tests and stays as it is, since rounding would distort it.
  if (!isNear(a.x, b.x) || !isNear(c.x, d.x) || !isNear(a.y, d.y) || !isNear(b.y, c.y)) return;
  // The slack keeps two quads together whose common edge differs by a rounding error.
  auto snap = [](float value) { return std::floor(value + 0.5f + 1e-3f); };
  // Changes the caller's vertices in place. 10.4995 and 10.5 both go to 11, whereas plain rounding
  // would part them.
  for (Vertex& vertex : quad) vertex.position = {snap(vertex.position.x), snap(vertex.position.y)};
}

// A shape whose colours and page coordinates are already converted, so that drawing it only adds a
// place. low and high are its limits relative to that place, with y still counting upwards, unlike
// in corners.
struct PageStamp : Stamp {
  std::shared_ptr<PageTexture> texture;
  std::vector<DeviceVertex> corners;  // rows count upwards from where it is drawn, as -y
  std::vector<uint16_t> triangles;    // none: the corners are those of quads
  Depth depth = Depth::None;
  Vector2 low, high;
};

// Chooses who works on a page: one marked isRead goes to the software renderer while the current
// one says it is far. Clearing, depth and drawing of a target all ask here, so they reach the same
// renderer.
Renderer& RendererOf(const TexturePage& target) {
  static SoftwareRenderer processor(nullptr);
  return target.isRead && Renderer::Current().IsFar() ? processor : Renderer::Current();
}

// Compares identity, not content: another texture of one white pixel doesn't count.
bool IsWhite(const PageTexture& texture) {
  return &texture == Texture::White().get();
}

// On its page, or on any shared one.
PixelRect RegionOf(const PageTexture& texture) {
  // The region has no width or height, so whatever the uv, each corner reads the same point. That
  // is why Add needn't cut white shapes where their coordinates go beyond 0 to 1.
  return IsWhite(texture) ? PixelRect{TexturePage::kWhite / 2, TexturePage::kWhite / 2, 0, 0}
                          : texture.region;
}

class BatchingCanvas : public Canvas {
 public:
  int Width() const override { return Screen().width; }
  int Height() const override { return Screen().height; }

  void Begin(const std::shared_ptr<Texture>& target, Color clear) override;
  void End() override;
  void Triangles(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                 std::span<const int> indices) override {
    Add(texture, vertices, indices, Depth::None);
  }
  void Solids(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
              std::span<const int> indices, Depth depth) override {
    Add(texture, vertices, indices, depth);
  }
  void ClearDepth() override;
  void Quad(const std::shared_ptr<Texture>& texture, const Vector2 (&corners)[4], const Rect& uv,
            const Color& top, const Color& bottom) override;
  void Quads(const std::shared_ptr<Texture>& texture, std::span<Vertex> corners) override;
  std::unique_ptr<Stamp> MakeStamp(const std::shared_ptr<Texture>& texture,
                                   std::span<const Vertex> corners) override;
  void Draw(const Stamp& stamp, Vector2 place) override;
  void PushClip(const Rect& region) override;
  void PopClip() override;

  int DrawCalls() const override { return finishedCalls; }
  std::vector<uint32_t> Capture() const override;
  std::shared_ptr<Texture> CaptureTexture(int reduction) override;
  bool SavePicture(const std::string& path) override;

 private:
  // An open target. The first clip is the whole target and PopClip leaves it there, so
  // clips.back() always exists. Holding the page keeps the target alive until End.
  struct Layer {
    std::shared_ptr<TexturePage> page;
    std::vector<PixelRect> clips;
  };
  static TexturePage& Screen() { return *Display::Screen(); }

  void Add(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
           std::span<const int> indices, Depth depth);
  void AddRepeating(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                    std::span<const int> indices, Depth depth);
  TexturePage* PageOf(const PageTexture& texture) const;
  Batch& BatchFor(TexturePage* page, const PixelRect& bounds, Depth depth);
  DeviceVertex* Extend(size_t count);
  void Flush();

  std::vector<Layer> layers;
  // Those behind `filled` are kept for their memory. The first frame of a scene needs many at once.
  std::vector<DeviceVertex> vertices = std::vector<DeviceVertex>(1 << 16);
  size_t filled = 0;
  std::vector<Batch> batches;  // those behind `used` are kept for their memory
  size_t used = 0;
  int calls = 0, finishedCalls = 0;
  std::shared_ptr<PageTexture> white = PageTexture::Create(1, 1);  // keeps a shared page alive
};

void BatchingCanvas::Begin(const std::shared_ptr<Texture>& target, Color clear) {
  // What is pending was meant for the layer below, and Flush draws into the top one, so this must
  // come before the push.
  if (!layers.empty()) Flush();
  auto* texture = static_cast<PageTexture*>(target.get());
  if (texture && !texture->page->isTarget) {
    Log::Error("a plain texture can't be drawn into");
    texture = nullptr;
  }
  std::shared_ptr<TexturePage> page = texture ? texture->page : Display::Screen();
  layers.push_back({page, {{0, 0, page->width, page->height}}});
  // The screen is always cleared opaque; the same goes for a refused texture, whose drawing lands
  // on the screen instead.
  if (!texture) clear.a = 1;
  RendererOf(*page).Clear(*page, ToDevice(clear));
}

void BatchingCanvas::End() {
  if (layers.empty()) return;
  // Must come before the pop, since Flush draws into the layer on top.
  Flush();
  layers.pop_back();
  if (!layers.empty()) return;
  // Only the end of the outermost layer publishes the count, so calls into nested targets are
  // included.
  finishedCalls = calls;
  calls = 0;
}

void BatchingCanvas::ClearDepth() {
  if (layers.empty()) return;
  // Solids gathered so far have to be tested against the old depths before those are gone.
  Flush();
  RendererOf(*layers.back().page).ClearDepth(*layers.back().page);
}

void BatchingCanvas::PushClip(const Rect& region) {
  if (layers.empty()) return;
  Layer& layer = layers.back();
  // Rounds the edges rather than the size, so that regions with a common edge still share it. On a
  // target 100 high, a region from y = 10 to 30 becomes the rows from 70 to 90.
  int left = static_cast<int>(std::lround(region.x)), right = static_cast<int>(std::lround(region.Right()));
  int top = layer.page->height - static_cast<int>(std::lround(region.Top()));
  int bottom = layer.page->height - static_cast<int>(std::lround(region.y));
  layer.clips.push_back(layer.clips.back().Cut({left, top, right - left, bottom - top}));
}

void BatchingCanvas::PopClip() {
  if (!layers.empty() && layers.back().clips.size() > 1) layers.back().clips.pop_back();
}

// Shapes without a picture join the shared page that was drawn from last.
TexturePage* BatchingCanvas::PageOf(const PageTexture& texture) const {
  // The answer depends on the latest batch, so it doesn't outlast a Flush: callers must ask again
  // afterwards.
  const bool joins = IsWhite(texture) && used > 0 && batches[used - 1].page->isShared;
  return joins ? batches[used - 1].page.get() : texture.page.get();
}

// Looks back past batches that don't touch the new shape, since drawing it before them changes nothing.
Batch& BatchingCanvas::BatchFor(TexturePage* page, const PixelRect& bounds, Depth depth) {
  constexpr size_t kLookBack = 12;
  const PixelRect& clip = layers.back().clips.back();
  // A batch fits if page, clip and depth mode are equal. Say A and C share a page and B between
  // them has another: C joins A if it doesn't touch B. If it does, the search stops, because C has
  // to lie above B. Bounds are those after clipping, so only visible overlap counts.
  for (size_t i = used; i > 0 && i + kLookBack > used; --i) {
    Batch& batch = batches[i - 1];
    if (batch.page.get() == page && batch.clip == clip && batch.depth == depth) {
      batch.bounds = batch.bounds.Around(bounds);
      return batch;
    }
    if (!batch.bounds.Cut(bounds).IsEmpty()) break;
  }
  if (used == batches.size()) batches.emplace_back();
  Batch& batch = batches[used++];
  // Owns the page until Flush, even if the texture is released before the batch is drawn.
  batch.page = page->shared_from_this();
  batch.clip = clip;
  batch.depth = depth;
  batch.bounds = bounds;
  batch.indices.clear();
  return batch;
}

// Reads the first vertex unasked, so the shape must not be empty.
std::pair<Vector2, Vector2> LimitsOf(std::span<const Vertex> shape) {
  Vector2 low = shape[0].position, high = low;
  for (const Vertex& vertex : shape) {
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  return {low, high};
}

// Empty for a shape outside the target.
PixelRect BoundsIn(const TexturePage& target, Vector2 low, Vector2 high) {
  float width = static_cast<float>(target.width), height = static_cast<float>(target.height);
  if (!(high.x >= 0 && high.y >= 0 && low.x <= width && low.y <= height)) return {};  // nor for a NaN
  // Limits are clamped before the conversion, because a float too large for an int has no defined
  // result. Edges round outwards so that partly covered pixels count: on a target 100 high, y from
  // 10.5 to 20.2 gives the rows 79 to 90.
  int left = static_cast<int>(std::max(low.x, 0.0f)),
      right = static_cast<int>(std::ceil(std::min(high.x, width)));
  int top = static_cast<int>(height - std::min(high.y, height));
  int bottom = static_cast<int>(std::ceil(height - std::max(low.y, 0.0f)));
  return {left, top, right - left, bottom - top};
}

// Room for so many more vertices, which must fit.
DeviceVertex* BatchingCanvas::Extend(size_t count) {
  if (filled + count > vertices.size()) vertices.resize(std::max(filled + count, vertices.size() * 2));
  // Returns the old end and moves it on. The pointer holds only until the next call, which may
  // move the memory.
  return &vertices[std::exchange(filled, filled + count)];
}

void BatchingCanvas::Add(const std::shared_ptr<Texture>& picture, std::span<const Vertex> shape,
                         std::span<const int> indices, Depth depth) {
  if (layers.empty() || shape.empty() || indices.empty()) return;
  auto* texture = static_cast<PageTexture*>(picture ? picture.get() : Texture::White().get());
  const bool isWhite = IsWhite(*texture);
  TexturePage* page = PageOf(*texture);
  TexturePage& target = *layers.back().page;
  // Compares pages, not textures, so any texture that lies on the target's page is refused.
  if (page == &target) {
    Log::Error("a texture can't be drawn into itself");
    return;
  }

  if (!isWhite && std::any_of(shape.begin(), shape.end(), IsBeyondPicture)) {
    AddRepeating(picture, shape, indices, depth);
    return;
  }
  if (shape.size() > kMostVertices) {
    // Indices into so large a shape don't fit 16 bits, so each triangle goes in alone with its own
    // three corners. BatchFor can still join them into common batches.
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      Vertex corners[3] = {shape[indices[i]], shape[indices[i + 1]], shape[indices[i + 2]]};
      constexpr int kCorners[3] = {0, 1, 2};
      Add(picture, corners, kCorners, depth);
    }
    return;
  }
  if (filled + shape.size() > kMostVertices) {
    // Has to precede BatchFor, since it drops all batches. White may have borrowed the page of one
    // of them, so the page is looked up anew.
    Flush();
    page = PageOf(*texture);
  }

  auto [low, high] = LimitsOf(shape);
  PixelRect bounds = BoundsIn(target, low, high).Cut(layers.back().clips.back());
  if (bounds.IsEmpty()) return;
  Batch& batch = BatchFor(page, bounds, depth);
  // Taken before Extend moves filled on. The shape's indices count from its own first vertex: with
  // 100 vertices stored, its index 2 becomes 102.
  auto first = static_cast<uint16_t>(filled);
  size_t before = batch.indices.size();
  batch.indices.resize(before + indices.size());
  uint16_t* order = &batch.indices[before];
  for (int index : indices) *order++ = static_cast<uint16_t>(first + index);

  const PixelRect region = RegionOf(*texture);
  float pageWidth = static_cast<float>(page->width), pageHeight = static_cast<float>(page->height);
  // Maps 0 to 1 over the picture onto its place on the page. A picture 32 wide at x = 64 on a page
  // 256 wide has u0 = 0.25 and du = 0.125, so its middle is at 0.3125.
  float u0 = region.x / pageWidth, v0 = region.y / pageHeight;
  float du = region.width / pageWidth, dv = region.height / pageHeight;
  // Most corners have the colour of the one before.
  Color known = shape[0].color;
  uint32_t color = ToDevice(known);
  DeviceVertex* to = Extend(shape.size());
  // y is flipped here: 30 above the lower edge of a target 100 high becomes 70 from the top.
  for (const Vertex& vertex : shape) {
    if (!(vertex.color == known)) color = ToDevice(known = vertex.color);
    *to++ = {vertex.position.x,     static_cast<float>(target.height) - vertex.position.y,
             vertex.depth,          u0 + vertex.uv.x * du,
             v0 + vertex.uv.y * dv, color};
  }
}

// Cuts the triangles where the picture ends and draws each part from the picture's inside.
void BatchingCanvas::AddRepeating(const std::shared_ptr<Texture>& texture, std::span<const Vertex> shape,
                                  std::span<const int> indices, Depth depth) {
  std::vector<Vertex> vertices;
  std::vector<int> order;
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    std::vector<Vertex> triangle{shape[indices[i]], shape[indices[i + 1]], shape[indices[i + 2]]};
    // Each triangle is cut into columns first and each column into rows, so a part lies within one
    // repetition in both directions.
    for (const std::vector<Vertex>& column : CutIntoCells(std::move(triangle), &Vector2::x)) {
      for (const std::vector<Vertex>& part : CutIntoCells(column, &Vector2::y)) {
        int first = static_cast<int>(vertices.size());
        vertices.insert(vertices.end(), part.begin(), part.end());
        // Cutting leaves a convex shape, which a fan from its first corner fills: five corners
        // give 0 1 2, 0 2 3 and 0 3 4. Parts with fewer than three corners add no triangle.
        for (int k = 2; k < static_cast<int>(part.size()); ++k) {
          order.insert(order.end(), {first, first + k - 1, first + k});
        }
      }
    }
  }
  // Coordinates now lie within 0 to 1, so this doesn't come back here. Should the cutting have
  // made too many vertices, Add splits them.
  Add(texture, vertices, order, depth);
}

void BatchingCanvas::Quad(const std::shared_ptr<Texture>& texture, const Vector2 (&corners)[4],
                          const Rect& uv, const Color& top, const Color& bottom) {
  // Texture coordinates count downwards, so the lower corners take uv.Top() and the upper ones
  // uv.y.
  Vertex vertices[4] = {{corners[0], {uv.x, uv.Top()}, bottom},
                        {corners[1], {uv.x, uv.y}, top},
                        {corners[2], {uv.Right(), uv.y}, top},
                        {corners[3], {uv.Right(), uv.Top()}, bottom}};
  Quads(texture, vertices);
}

void BatchingCanvas::Quads(const std::shared_ptr<Texture>& texture, std::span<Vertex> corners) {
  static std::vector<int> order;  // of as many quads as were ever drawn at once
  const size_t count = corners.size() / 4;
  while (order.size() < count * 6) {
    // Six indices stand for four corners: with 12 in the list, the next quad starts at corner 8.
    // The list only grows, and each call uses as much of its front as it needs.
    const auto first = static_cast<int>(order.size() / 6 * 4);
    order.insert(order.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
  }
  // Snapping writes into the caller's corners, so they hold whole pixels afterwards.
  for (size_t i = 0; i < count; ++i) SnapUpright(corners.subspan(i * 4).first<4>());
  Add(texture, corners, std::span(order).first(count * 6), Depth::None);
}

std::unique_ptr<Stamp> BatchingCanvas::MakeStamp(const std::shared_ptr<Texture>& texture,
                                                 std::span<const Vertex> corners) {
  // Without indices the corners count as quads, and in that case SolidStamp never returns null,
  // however many there are.
  return SolidStamp(texture, corners, {}, Depth::None);
}

void BatchingCanvas::Draw(const Stamp& drawn, Vector2 place) {
  constexpr size_t kMostCorners = kMostVertices / 4 * 4;
  // Unchecked: the stamp must come from MakeStamp or SolidStamp.
  const auto& stamp = static_cast<const PageStamp&>(drawn);
  if (layers.empty() || stamp.corners.empty()) return;
  const TexturePage& target = *layers.back().page;
  PixelRect bounds = BoundsIn(target, place + stamp.low, place + stamp.high).Cut(layers.back().clips.back());
  if (bounds.IsEmpty()) return;
  const bool isWhole = !stamp.triangles.empty();
  const float top = static_cast<float>(target.height) - place.y;
  for (std::span<const DeviceVertex> rest = stamp.corners; !rest.empty();) {
    // Indexed triangles may refer to any corner, so they go in one piece, which SolidStamp keeps
    // small enough. Quads may be split, at most 65532 corners at a time, so that none is torn
    // apart.
    auto part = rest.first(isWhole ? rest.size() : std::min(rest.size(), kMostCorners));
    rest = rest.subspan(part.size());
    if (filled + part.size() > kMostVertices) Flush();
    // Looked up in each round and after the Flush, which may have dropped the batch whose page a
    // white stamp would join. Each part uses the bounds of the whole stamp.
    Batch& batch = BatchFor(PageOf(*stamp.texture), bounds, stamp.depth);
    auto first = static_cast<uint16_t>(filled);
    size_t before = batch.indices.size();
    batch.indices.resize(before + (isWhole ? stamp.triangles.size() : part.size() / 4 * 6));
    uint16_t* order = &batch.indices[before];
    for (uint16_t corner : stamp.triangles) *order++ = static_cast<uint16_t>(first + corner);
    // Runs for quads only, just as the loop above does nothing for them. Each quad moves first on
    // by its four corners.
    for (size_t i = 0; !isWhole && i < part.size(); i += 4, first += 4) {
      for (int corner : {0, 1, 2, 0, 2, 3}) *order++ = static_cast<uint16_t>(first + corner);
    }
    DeviceVertex* to = Extend(part.size());
    // The stored y is already negated: a corner 5 above its place has -5, and with place.y = 30 on
    // a target 100 high it lands at 65.
    for (const DeviceVertex& corner : part) {
      *to++ = {corner.x + place.x, corner.y + top, corner.depth, corner.u, corner.v, corner.color};
    }
  }
}

void BatchingCanvas::Flush() {
  if (used > 0) {
    TexturePage& target = *layers.back().page;
    RendererOf(target).Draw(target, {vertices.data(), filled}, {batches.data(), used});
    calls += static_cast<int>(used);
  }
  // Lets the pages go but leaves the batches and their index memory for reuse. Afterwards indices
  // count from 0 again.
  for (size_t i = 0; i < used; ++i) batches[i].page.reset();
  used = filled = 0;
}

std::vector<uint32_t> BatchingCanvas::Capture() const {
  TexturePage& screen = Screen();
  Renderer::Current().Read(screen);
  // The last four entries of the page's pixels are left out of the copy.
  return {screen.pixels.begin(), screen.pixels.end() - 4};
}

std::shared_ptr<Texture> BatchingCanvas::CaptureTexture(int reduction) {
  auto screen = std::make_shared<PageTexture>(Display::Screen(), PixelRect{0, 0, Width(), Height()}, false);
  std::shared_ptr<Texture> copy =
      Texture::Target((Width() + reduction - 1) / reduction, (Height() + reduction - 1) / reduction);
  float width = static_cast<float>(copy->Width()), height = static_cast<float>(copy->Height());
  Begin(copy, {0, 0, 0, 1});
  // With the negative height, uv.y is 1 and the upper edge reads the last row, which turns the
  // picture over.
  Rect all = Renderer::Current().IsScreenTurned() ? Rect{0, 1, 1, -1} : Rect{0, 0, 1, 1};
  Quad(screen, {{0, 0}, {0, height}, {width, height}, {width, 0}}, all, {}, {});
  End();
  return copy;
}

bool BatchingCanvas::SavePicture(const std::string& path) {
  std::vector<uint32_t> pixels = Capture();
  // The surface uses the vector's memory without copying it, so pixels has to live until the
  // surface is freed.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), Width(), Height(), 32, Width() * 4,
                                                            SDL_PIXELFORMAT_RGBA32);
  bool isSaved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  if (!isSaved) Log::Error("the picture ", path, " can't be written: ", SDL_GetError());
  SDL_FreeSurface(surface);
  return isSaved;
}

}  // namespace

Canvas& Canvas::Main() {
  // Never destroyed, so drawing and releasing textures during program exit still find it.
  static auto* canvas = new BatchingCanvas;
  return *canvas;
}

std::shared_ptr<Texture> Texture::FromPixels(int width, int height, const uint32_t* pixels) {
  std::shared_ptr<PageTexture> texture = PageTexture::Create(width, height);
  texture->Update(0, 0, width, height, pixels);
  return texture;
}

std::shared_ptr<Texture> Texture::Clear(int width, int height) {
  // A picture with a page of its own needs no upload, just the mark that its region changed. On a
  // shared page, zeros are written over its place.
  if (PageTexture::IsAlone(width, height)) {  // fresh memory is clear
    std::shared_ptr<PageTexture> texture = PageTexture::Create(width, height);
    texture->page->MarkChanged(texture->region);
    return texture;
  }
  return FromPixels(width, height, std::vector<uint32_t>(static_cast<size_t>(width) * height).data());
}

std::shared_ptr<Texture> Texture::FromFileBytes(std::string_view bytes, std::string_view name) {
  const std::unique_ptr<PictureFile> file = PictureFile::Read(bytes, name);
  return file ? file->ToTexture() : nullptr;
}

std::shared_ptr<Texture> Texture::Target(int width, int height) {
  // Sizes below 1 become 1, so the result can be larger than asked for.
  auto page = std::make_shared<TexturePage>(std::max(width, 1), std::max(height, 1), true);
  return std::make_shared<PageTexture>(page, PixelRect{0, 0, page->width, page->height}, false);
}

std::shared_ptr<Texture> ReadTarget(int width, int height) {
  std::shared_ptr<Texture> target = Texture::Target(width, height);
  // Set before anything is drawn, because RendererOf picks the renderer by it from the first Clear
  // on.
  static_cast<PageTexture&>(*target).page->isRead = true;
  return target;
}

std::unique_ptr<Stamp> SolidStamp(const std::shared_ptr<Texture>& texture, std::span<const Vertex> corners,
                                  std::span<const int> indices, Depth depth) {
  // Null when the indices could reach past 16 bits; callers that pass indices have to check. Quads
  // have no such limit, since Draw splits them.
  if (!indices.empty() && corners.size() > kMostVertices) return nullptr;
  auto stamp = std::make_unique<PageStamp>();
  stamp->texture = std::static_pointer_cast<PageTexture>(texture);
  stamp->triangles.assign(indices.begin(), indices.end());
  stamp->depth = depth;
  // An empty stamp is valid and Draw skips it. Going on would let LimitsOf read a first corner
  // that isn't there.
  if (corners.empty()) return stamp;
  std::tie(stamp->low, stamp->high) = LimitsOf(corners);
  const PixelRect region = RegionOf(*stamp->texture);
  float pageWidth = static_cast<float>(stamp->texture->page->width);
  float pageHeight = static_cast<float>(stamp->texture->page->height);
  for (const Vertex& corner : corners) {
    // Page coordinates and colour are settled here once, and y is negated so that Draw has only to
    // add the place.
    stamp->corners.push_back({corner.position.x, -corner.position.y, corner.depth,
                              (region.x + corner.uv.x * region.width) / pageWidth,
                              (region.y + corner.uv.y * region.height) / pageHeight, ToDevice(corner.color)});
  }
  return stamp;
}

const std::shared_ptr<Texture>& Texture::White() {
  constexpr uint32_t kWhite = ~0u;
  // Made once and never freed, which lets IsWhite recognise it by address for as long as the
  // program runs.
  static auto* white = new std::shared_ptr<Texture>(FromPixels(1, 1, &kWhite));
  return *white;
}
