#include "engine/drawing/TexturePage.h"

#include <sys/mman.h>

#include <algorithm>
#include <new>
#include <utility>

#include "engine/device/Heap.h"
#include "engine/drawing/Pixels.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/RestingPages.h"
#include "engine/scene/SpareTime.h"

namespace {

// Two channels at a time, each rounded to the nearest value.
uint32_t Premultiplied(uint32_t pixel) {
  constexpr uint32_t kPair = 0x00FF00FF;
  const uint32_t alpha = pixel >> 24;
  // What is divided by 255 has 16 bits: (x + 1 + x / 256) / 256 is exactly that.
  auto times = [alpha](uint32_t pair) {
    pair = pair * alpha + 0x007F007F;
    return ((pair + 0x00010001 + (pair >> 8 & kPair)) >> 8) & kPair;
  };
  return alpha << 24 | (times(pixel >> 8 & 0xFF) << 8) | times(pixel & kPair);
}
// And back. Colours come back exact where the alpha is full.
uint32_t Unmultiply(uint32_t pixel) {
  uint32_t alpha = pixel >> 24;
  if (alpha == 255 || alpha == 0) return pixel;
  auto over = [alpha](uint32_t value) { return std::min((value * 255 + alpha / 2) / alpha, 255u); };
  return alpha << 24 | over(pixel >> 16 & 255) << 16 | over(pixel >> 8 & 255) << 8 | over(pixel & 255);
}

std::vector<std::weak_ptr<TexturePage>>& SharedPages() {
  static auto* pages = new std::vector<std::weak_ptr<TexturePage>>;
  return *pages;
}

// Targets come and go with every window that opens and every model that is drawn, and fresh memory costs more
// than the drawing. So that of the last ones is kept. What is in it doesn't matter: a canvas clears a target
// before it draws.
struct Spare {
  uint32_t* pixels;
  size_t size;
};
constexpr size_t kMostSpares = 6, kLargestSpare = 8 << 20;
std::vector<Spare>& Spares() {
  static auto* spares = new std::vector<Spare>;
  return *spares;
}

// The smallest that is large enough, but none that would waste much. `size` becomes that of what is taken.
uint32_t* TakeSpare(size_t& size) {
  auto& spares = Spares();
  auto best = spares.end();
  for (auto spare = spares.begin(); spare != spares.end(); ++spare) {
    const bool fits = spare->size >= size && spare->size / 4 <= size;
    if (fits && (best == spares.end() || spare->size < best->size)) best = spare;
  }
  if (best == spares.end()) return nullptr;
  uint32_t* pixels = best->pixels;
  size = best->size;
  spares.erase(best);
  return pixels;
}

// What is drawn before it is needed also goes to the graphics processor before: else a whole page of it would
// in the frame that shows the first of it.
std::vector<std::weak_ptr<TexturePage>>& Sheets() {
  static auto* pages = new std::vector<std::weak_ptr<TexturePage>>;
  return *pages;
}
const bool isSentAhead = SpareTime::Add([] {
  auto send = [](auto& known) {
    const std::shared_ptr<TexturePage> page = known.lock();
    return page && Renderer::Current().Prepare(*page);
  };
  return std::ranges::any_of(Sheets(), send) || std::ranges::any_of(SharedPages(), send);
});

void Share(const std::shared_ptr<TexturePage>& page) {
  PixelRect white;
  page->Take(TexturePage::kWhite, TexturePage::kWhite, white);
  for (int y = 0; y < TexturePage::kWhite; ++y) {
    std::fill_n(page->pixels.begin() + y * page->width, TexturePage::kWhite, ~0u);
  }
  page->MarkChanged(white);
  RestingPages::Watch(page);
  SharedPages().push_back(page);
}

// Each row of a picture on a shared page lies in other memory, so that is made ready for the next page before
// the last one is full.
std::shared_ptr<TexturePage>& Next() {
  static auto* next = new std::shared_ptr<TexturePage>;
  return *next;
}

void BeginNext() {
  Next() = std::make_shared<TexturePage>(TexturePage::kSize, TexturePage::kSize, false);
  Next()->isShared = true;
  Heap::MakeReady(std::as_writable_bytes(Next()->pixels));
}

void LookAhead() {
  if (Next()) return;
  const bool hasRoom = std::ranges::any_of(SharedPages(), [](auto& known) {
    const std::shared_ptr<TexturePage> page = known.lock();
    return page && page->HasRoom(TexturePage::kSize / 2);
  });
  if (!hasRoom) BeginNext();
}

std::shared_ptr<TexturePage> TakeNext() {
  if (!Next()) BeginNext();
  Share(Next());
  return std::exchange(Next(), nullptr);
}

}  // namespace

void Premultiply(const uint32_t* from, uint32_t* to, size_t count) {
  std::transform(from, from + count, to, Premultiplied);
}

TexturePage::TexturePage(int width, int height, bool isTarget)
    : width(width), height(height), isTarget(isTarget), holes{{0, 0, width, height}} {
  // Straight from the system, whose memory is cleared and takes up room and time only where something is
  // written. With a graphics processor that is nowhere in a target.
  const size_t count = static_cast<size_t>(width) * height + 4;
  size_t size = count * sizeof(uint32_t);
  void* fresh = isTarget ? TakeSpare(size) : nullptr;
  if (!fresh) fresh = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
  if (fresh == MAP_FAILED) throw std::bad_alloc();
  memory = {static_cast<uint32_t*>(fresh), Release{size, isTarget}};
  pixels = {memory.get(), count};
}

void TexturePage::Release::operator()(uint32_t* pixels) const {
  if (!isTarget || size > kLargestSpare) {
    munmap(pixels, size);
    return;
  }
  auto& spares = Spares();
  if (spares.size() == kMostSpares) {
    munmap(spares.front().pixels, spares.front().size);
    spares.erase(spares.begin());
  }
  spares.push_back({pixels, size});
}

// Parts that lie together are sent in one go. Far ones aren't: between a letter above and a letter below lies
// a whole page.
void TexturePage::MarkChanged(PixelRect part) {
  constexpr int kCall = 64 * 64;  // so many pixels more cost as much as another call
  constexpr size_t kMost = 64;
  ++version;
  used = used.Around(part);
  auto area = [](const PixelRect& rect) { return rect.width * rect.height; };
  auto isNear = [&](const PixelRect& other) {
    return area(other.Around(part)) <= area(other) + area(part) + kCall || changed.size() > kMost;
  };
  for (auto near = std::ranges::find_if(changed, isNear); near != changed.end();
       near = std::ranges::find_if(changed, isNear)) {
    part = part.Around(*near);
    changed.erase(near);
  }
  changed.push_back(part);
}

bool TexturePage::Take(int takenWidth, int takenHeight, PixelRect& place) {
  // The tightest hole, cut so that the larger of the two remaining parts stays whole.
  auto best = holes.end();
  int bestSlack = INT32_MAX;
  for (auto hole = holes.begin(); hole != holes.end(); ++hole) {
    int slack = std::min(hole->width - takenWidth, hole->height - takenHeight);
    if (hole->width < takenWidth || hole->height < takenHeight || slack >= bestSlack) continue;
    best = hole;
    bestSlack = slack;
  }
  if (best == holes.end()) return false;
  PixelRect hole = *best;
  holes.erase(best);
  place = {hole.x, hole.y, takenWidth, takenHeight};
  int right = hole.width - takenWidth, below = hole.height - takenHeight;
  bool isWide = right > below;
  PixelRect beside{hole.x + takenWidth, hole.y, right, isWide ? hole.height : takenHeight};
  PixelRect under{hole.x, hole.y + takenHeight, isWide ? takenWidth : hole.width, below};
  if (!beside.IsEmpty()) holes.push_back(beside);
  if (!under.IsEmpty()) holes.push_back(under);
  return true;
}

bool TexturePage::HasRoom(int side) const {
  return std::ranges::any_of(
      holes, [side](const PixelRect& hole) { return hole.width >= side && hole.height >= side; });
}

void TexturePage::Free(const PixelRect& place) {
  PixelRect hole = place;
  for (bool hasJoined = true; hasJoined;) {
    hasJoined = false;
    for (size_t i = 0; i < holes.size(); ++i) {
      const PixelRect& other = holes[i];
      bool sameRow = other.y == hole.y && other.height == hole.height;
      bool sameColumn = other.x == hole.x && other.width == hole.width;
      bool joins = (sameRow && (other.Right() == hole.x || hole.Right() == other.x)) ||
                   (sameColumn && (other.Bottom() == hole.y || hole.Bottom() == other.y));
      if (!joins) continue;
      hole = hole.Around(other);
      holes.erase(holes.begin() + static_cast<std::ptrdiff_t>(i));
      hasJoined = true;
      break;
    }
  }
  holes.push_back(hole);
}

PageTexture::PageTexture(std::shared_ptr<TexturePage> page, const PixelRect& region, bool hasBorder)
    : page(std::move(page)), region(region), hasBorder(hasBorder) {}

PageTexture::~PageTexture() {
  if (hasBorder) page->Free({region.x - 1, region.y - 1, region.width + 2, region.height + 2});
}

std::shared_ptr<PageTexture> PageTexture::Create(int width, int height) {
  width = std::max(width, 1);
  height = std::max(height, 1);
  if (IsAlone(width, height)) {
    auto page = std::make_shared<TexturePage>(width, height, false);
    RestingPages::Watch(page);
    return std::make_shared<PageTexture>(page, PixelRect{0, 0, width, height}, false);
  }
  std::erase_if(SharedPages(), [](auto& page) { return page.expired(); });
  LookAhead();
  PixelRect place;
  auto on = [&](std::shared_ptr<TexturePage> page) {
    PixelRect region{place.x + 1, place.y + 1, width, height};
    return std::make_shared<PageTexture>(std::move(page), region, true);
  };
  for (auto& known : SharedPages()) {
    std::shared_ptr<TexturePage> page = known.lock();
    if (page && page->Take(width + 2, height + 2, place)) return on(page);
  }
  const std::shared_ptr<TexturePage> page = TakeNext();
  page->Take(width + 2, height + 2, place);
  return on(page);
}

void PageTexture::SendAhead() const {
  if (!page->isShared) Sheets().push_back(page);
}

void PageTexture::Update(int x, int y, int width, int height, const uint32_t* source) {
  PixelRect part = PixelRect{x, y, width, height}.Cut({0, 0, region.width, region.height});
  if (part.IsEmpty()) return;
  if (page->isTarget && !page->isRead) Renderer::Current().Read(*page);
  for (int row = part.y; row < part.Bottom(); ++row) {
    const uint32_t* from = source + static_cast<size_t>(row - y) * width + (part.x - x);
    uint32_t* to = &page->pixels[static_cast<size_t>(region.y + row) * page->width + region.x + part.x];
    Premultiply(from, to, static_cast<size_t>(part.width));
  }
  Changed(part);
}

void PageTexture::UpdatePremultiplied(const PixelRect& part, const uint32_t* from) {
  for (int row = part.y; row < part.Bottom(); ++row, from += part.width) {
    std::copy_n(from, part.width,
                &page->pixels[static_cast<size_t>(region.y + row) * page->width + region.x + part.x]);
  }
  Changed(part);
}

void PageTexture::Changed(const PixelRect& part) {
  PixelRect changed{region.x + part.x, region.y + part.y, part.width, part.height};
  if (hasBorder) {
    bool isInner = part.x > 0 && part.y > 0 && part.Right() < region.width && part.Bottom() < region.height;
    if (!isInner) RepeatEdges();
    changed = {changed.x - 1, changed.y - 1, changed.width + 2, changed.height + 2};
  }
  page->MarkChanged(changed);
}

void PageTexture::RepeatEdges() {
  auto at = [this](int x, int y) -> uint32_t& {
    return page->pixels[static_cast<size_t>(y) * page->width + x];
  };
  for (int y = region.y; y < region.Bottom(); ++y) {
    at(region.x - 1, y) = at(region.x, y);
    at(region.Right(), y) = at(region.Right() - 1, y);
  }
  for (int x = region.x - 1; x <= region.Right(); ++x) {
    at(x, region.y - 1) = at(x, region.y);
    at(x, region.Bottom()) = at(x, region.Bottom() - 1);
  }
}

std::vector<uint32_t> PageTexture::Pixels() const {
  if (page->isTarget && !page->isRead) Renderer::Current().Read(*page);
  std::vector<uint32_t> result;
  result.reserve(static_cast<size_t>(region.width) * region.height);
  for (int y = region.y; y < region.Bottom(); ++y) {
    const uint32_t* row = &page->pixels[static_cast<size_t>(y) * page->width + region.x];
    std::transform(row, row + region.width, std::back_inserter(result), Unmultiply);
  }
  return result;
}

// Grey is a sum of the channels, so it needs no way back from premultiplied pixels.
std::shared_ptr<Texture> PageTexture::Faded(int percent) const {
  if (page->isTarget && !page->isRead) Renderer::Current().Read(*page);
  std::shared_ptr<PageTexture> copy = Create(region.width, region.height);
  const auto kept = static_cast<uint16_t>(percent * 256 / 100);
  for (int y = 0; y < region.height; ++y) {
    const uint32_t* from = &page->pixels[static_cast<size_t>(region.y + y) * page->width + region.x];
    uint32_t* to =
        &copy->page->pixels[static_cast<size_t>(copy->region.y + y) * copy->page->width + copy->region.x];
    pixels::FadeRow(to, from, kept, region.width);
  }
  copy->Changed({0, 0, region.width, region.height});
  return copy;
}
