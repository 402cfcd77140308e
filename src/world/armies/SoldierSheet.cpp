/*
 * Turns the loaded texture of a soldier into a sheet that knows where the figure lies in each
 * picture. Load fetches the texture, Of finds its sheet or begins one, Measure does the slow work
 * on a worker, and Keep builds the sheet on the main thread and answers those who wait. These
 * steps share two lists: finished sheets, and those still being measured. The lists have no lock,
 * and the worker touches neither. A job for spare time loads a fixed set of sheets ahead and holds
 * on to them.
 */
#include "world/armies/SoldierSheet.h"

#include "data/ConfigLoader.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "data/tables/PlayerTables.h"
#include "engine/drawing/PictureFile.h"
#include "engine/files/FileWorker.h"
#include "engine/scene/MainThread.h"
#include "engine/scene/SpareTime.h"

namespace {

// Loads the next sheet of those that any view of the map may need: troops, their banner and carts. False when
// all are there or none can be loaded yet.
bool LoadNext() {
  constexpr const char* kSheets[] = {"Army1_walk", "Army2_walk", "Army3_walk", "Army4_walk",
                                     "ArmyBanner", "Army5_walk", "Army6_walk"};
  static std::vector<std::shared_ptr<const SoldierSheet>> sheets;
  static bool isLoading = false;
  // A sheet is added after a successful load alone, so their number is also the index of the next
  // name, and a name that failed is tried again.
  if (sheets.size() >= std::size(kSheets) || isLoading) return false;
  const std::string name = kSheets[sheets.size()];
  // The tables are read when all bundles are here.
  if (ConfigLoader::Get<ConfArmy>().dict.empty() || !AssetManifest::IsInBundle(name)) return false;
  isLoading = true;
  SoldierSheet::Load(name, [](const std::shared_ptr<const SoldierSheet>& sheet) {
    isLoading = false;
    if (sheet) sheets.push_back(sheet);
  });
  return true;
}
const bool isAdded = SpareTime::Add(LoadNext);

// Weak, so that a sheet goes away with its last user; Of sweeps out the expired entries.
std::vector<std::weak_ptr<const SoldierSheet>> known;
// Sheets that are being measured, and who waits for them.
struct Begun {
  std::shared_ptr<Texture> texture;
  std::vector<SoldierSheet::Handler> handlers;
};
std::vector<Begun> begun;

// The rows and columns of a picture that aren't clear.
Rect Used(const std::vector<uint32_t>& pixels, int stride, const Rect& cell) {
  constexpr uint32_t kFaint = 8;
  const int left = static_cast<int>(cell.x), top = static_cast<int>(cell.y),
            right = static_cast<int>(cell.Right()), bottom = static_cast<int>(cell.Top());
  // The limits begin the wrong way round, so a cell without a visible pixel ends with lowX >=
  // highX. The high ones lie one past the last pixel: columns 10 to 12 give 10 and 13, a width of
  // 3.
  int lowX = right, highX = left, lowY = bottom, highY = top;
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x) {
      if (pixels[static_cast<size_t>(y) * stride + x] >> 24 < kFaint) continue;
      lowX = std::min(lowX, x);
      highX = std::max(highX, x + 1);
      lowY = std::min(lowY, y);
      highY = std::max(highY, y + 1);
    }
  }
  if (lowX >= highX) return {cell.x, cell.y, 1, 1};
  return {static_cast<float>(lowX), static_cast<float>(lowY), static_cast<float>(highX - lowX),
          static_cast<float>(highY - lowY)};
}

// Each pixel from four, which count by their opacity.
PictureFile HalfOf(const std::vector<uint32_t>& pixels, int width, int height) {
  const int halfWidth = width / 2, halfHeight = height / 2;
  std::vector<uint32_t> half;
  half.reserve(static_cast<size_t>(halfWidth) * halfHeight);
  for (int y = 0; y < halfHeight; ++y) {
    const uint32_t* from = &pixels[static_cast<size_t>(2 * y) * width];
    for (int x = 0; x < halfWidth; ++x, from += 2) {
      // A plain average would let clear pixels darken the edges. One opaque pixel with a channel
      // of 200 beside three clear black ones gives 200 * 255 / 255 = 200 at an alpha of 63, not
      // 50.
      uint32_t alpha = 0, sums[3]{};
      for (uint32_t pixel : {from[0], from[1], from[width], from[width + 1]}) {
        alpha += pixel >> 24;
        for (int channel = 0; channel < 3; ++channel) {
          sums[channel] += (pixel >> 8 * channel & 255) * (pixel >> 24);
        }
      }
      uint32_t mixed = alpha / 4 << 24;
      // Without any opacity the pixel stays 0, which also avoids a division by zero.
      for (int channel = 0; alpha > 0 && channel < 3; ++channel)
        mixed |= sums[channel] / alpha << 8 * channel;
      half.push_back(mixed);
    }
  }
  return {halfWidth, halfHeight, half.data()};
}

}  // namespace

// What the worker hands over. The half size is still plain pixels here; its texture is made in the
// constructor, which Keep calls.
struct SoldierSheet::Measured {
  PictureFile half;
  Pictures pictures;
};

void SoldierSheet::Load(const std::string& name, Handler handler) {
  auto take = [handler = std::move(handler)](const std::shared_ptr<Texture>& texture) {
    texture ? Of(texture, handler) : handler(nullptr);
  };
  AssetLoader::LoadAsset<Texture>(name, take, true);
}

void SoldierSheet::Of(const std::shared_ptr<Texture>& texture, Handler handler) {
  std::erase_if(known, [](auto& sheet) { return sheet.expired(); });
  for (auto& weak : known) {
    if (auto sheet = weak.lock(); sheet->texture == texture) return handler(sheet);
  }
  // A request that comes while the texture is being measured joins the list, so the work is done
  // once.
  const auto same = std::ranges::find(begun, texture, &Begun::texture);
  if (same != begun.end()) {
    same->handlers.push_back(std::move(handler));
    return;
  }
  begun.push_back({texture, {std::move(handler)}});  // which keeps the texture meanwhile
  // The task has a bare pointer; the entry in begun keeps the texture alive until Keep has run.
  FileWorker::Start([from = texture.get()](const FileTask&) {
    auto measured = std::make_shared<const Measured>(Measure(*from));
    MainThread::Post([from, measured] { Keep(from, *measured); });
    return true;
  });
}

void SoldierSheet::Keep(const Texture* texture, const Measured& measured) {
  const auto found = std::ranges::find(begun, texture, [](const Begun& one) { return one.texture.get(); });
  // Taken out before the handlers run, since one of them may ask for a sheet again and change
  // begun.
  const Begun done = std::move(*found);
  begun.erase(found);
  const std::shared_ptr<const SoldierSheet> sheet(new SoldierSheet(done.texture, measured));
  known.push_back(sheet);
  for (const Handler& handler : done.handlers) handler(sheet);
}

SoldierSheet::SoldierSheet(std::shared_ptr<Texture> texture, const Measured& measured)
    : texture(std::move(texture)), half(measured.half.ToTexture()), pictures(measured.pictures) {}

SoldierSheet::Measured SoldierSheet::Measure(const Texture& texture) {
  using Sheet = FigureSheet;
  const std::vector<uint32_t> pixels = texture.Pixels();
  Measured measured{HalfOf(pixels, texture.Width(), texture.Height()), {}};
  const auto width = static_cast<float>(texture.Width()), height = static_cast<float>(texture.Height());
  const float cellWidth = width / Sheet::kColumns, cellHeight = height / Sheet::kRows;
  for (int direction = 0; direction < Sheet::kDirections; ++direction) {
    for (int step = 0; step < Sheet::kSteps; ++step) {
      const Sheet::Place place = Sheet::At(direction, step);
      const Rect cell{static_cast<float>(place.column) * cellWidth,
                      static_cast<float>(place.row) * cellHeight, cellWidth, cellHeight};
      const Rect used = Used(pixels, texture.Width(), cell);
      constexpr float kUnit = 1 / Sheet::kPixelsPerUnit;
      // Pictures count y downwards but places count it upwards, so the figure's lower edge,
      // used.Top(), is subtracted from the foot line. With the foot at 100 and the lower edge at
      // 104, place.y is -4 pixels, times kUnit.
      const float footX = cell.x + cellWidth / 2, footY = cell.Top() - cellHeight * Sheet::kFoot;
      measured.pictures[static_cast<size_t>(direction * Sheet::kSteps + step)] = {
          {used.x / width, used.y / height, used.width / width, used.height / height},
          {(used.x - footX) * kUnit, (footY - used.Top()) * kUnit, used.width * kUnit, used.height * kUnit}};
    }
  }
  return measured;
}
