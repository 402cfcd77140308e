/*
 * Runs the game's drawing functions while packing, catches each picture they report and lays the
 * pictures out on sheets. Each sheet goes into the "sheets" bundle as a PNG, together with a text
 * that lists where its pictures lie. The tables are read from the build folder, so they have to be
 * written there before.
 */
#include "SheetPacker.h"

#include <SDL_image.h>

#include <algorithm>

#include "city/view/CityGarden.h"
#include "data/ConfigLoader.h"
#include "data/bundles/PictureSheets.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/drawing/PackedPictures.h"
#include "engine/models/Models.h"
#include "engine/scene/Layout.h"
#include "engine/values/Log.h"
#include "ui/ModelSprites.h"
#include "world/points/PointPictures.h"
#include "world/terrain/WorldMapGridPiece.h"

namespace fs = std::filesystem;

namespace {

// The width of each sheet and the greatest height it may have, in pixels.
constexpr int kSide = 2048;

struct Drawn {
  std::string name;
  PackedPicture picture;
  int x = 0, y = 0;
};

// Takes the first ones that fit a sheet, in rows, each with room for its edges around it.
std::vector<Drawn> TakeSheet(std::vector<Drawn>& rest, int& height) {
  // `x` and `y` are the corner of the next free place, `row` is the height of the tallest picture
  // in the current row.
  int x = 0, y = 0, row = 0;
  auto next = rest.begin();
  for (; next != rest.end(); ++next) {
    const int width = next->picture.texture->Width() + 2, tall = next->picture.texture->Height() + 2;
    // Starts a new row below the tallest of the last one. Pictures 1000 wide take 1002 each: two
    // reach 2004, and the third moves down.
    if (x + width > kSide) {
      y += std::exchange(row, 0);
      x = 0;
    }
    // Ends at the first picture that doesn't fit, even if a smaller one further on would. So what
    // is taken is always the front part of `rest`, which can be erased in one go.
    if (y + tall > kSide) break;
    // The position is that of the picture itself, inside its edge of one pixel.
    next->x = x + 1;
    next->y = y + 1;
    x += width;
    row = std::max(row, tall);
  }
  // Only as high as the rows need, so a sheet can be lower than it is wide.
  height = y + row;
  std::vector<Drawn> taken(std::move_iterator(rest.begin()), std::move_iterator(next));
  rest.erase(rest.begin(), next);
  return taken;
}

// The outermost pixels are repeated around it, or its neighbours would shine in.
void Copy(const Drawn& drawn, std::vector<uint32_t>& sheet) {
  const int width = drawn.picture.texture->Width(), height = drawn.picture.texture->Height();
  const std::vector<uint32_t> pixels = drawn.picture.texture->Pixels();
  for (int y = -1; y <= height; ++y) {
    for (int x = -1; x <= width; ++x) {
      // For a width of 10, column -1 takes its colour from column 0 and column 10 from column 9.
      // These are the two extra pixels that TakeSheet reserved.
      const int fromX = std::clamp(x, 0, width - 1), fromY = std::clamp(y, 0, height - 1);
      sheet[static_cast<size_t>(drawn.y + y) * kSide + drawn.x + x] =
          pixels[static_cast<size_t>(fromY) * width + fromX];
    }
  }
}

void DrawCity() {
  // The results aren't used here: the pictures arrive through the callback that Pack sets before
  // it calls this.
  for (const auto& row : ConfigLoader::Get<ConfBuilding>().dict) {
    const Models::Kind kind = Models::KindOf(row.Model);
    if (kind == Models::Kind::Building || kind == Models::Kind::Land) Models::ShadowOf(row.Model);
  }
  CityGarden::DrawPictures();
}

// Panels show many of them at once.
void DrawTroops() {
  for (const auto& row : ConfigLoader::Get<ConfArmy>().dict) ModelSprites::Of(row.Icon);
}

bool Save(std::vector<uint32_t>& pixels, int height, const fs::path& file) {
  fs::create_directories(file.parent_path());
  // The surface uses the memory of `pixels` without a copy, so they have to live until it is
  // saved. Freeing it leaves them alone.
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), kSide, height, 32, kSide * 4, SDL_PIXELFORMAT_RGBA32);
  const bool isSaved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
  SDL_FreeSurface(surface);
  return isSaved;
}

// With what fits of the pictures, which leave `rest`.
bool WriteSheet(std::vector<Drawn>& rest, const fs::path& file, std::string& list) {
  int height = 0;
  const std::vector<Drawn> taken = TakeSheet(rest, height);
  std::vector<uint32_t> pixels(static_cast<size_t>(kSide) * height);
  for (const Drawn& drawn : taken) {
    Copy(drawn, pixels);
    const auto& [texture, low, high] = drawn.picture;
    // A line holds the name, a tab, then the position, the size and the two corners `low` and
    // `high`. The first picture of a sheet, 100 by 50, begins with "1 1 100 50".
    list += Concat(drawn.name, '\t', drawn.x, ' ', drawn.y, ' ', texture->Width(), ' ', texture->Height(),
                   ' ', low.x, ' ', low.y, ' ', high.x, ' ', high.y, '\n');
  }
  // Nothing is taken when the first picture is too tall even for an empty sheet. That must count
  // as a failure, or the loop in Pack would go on forever with the same pictures.
  return !taken.empty() && Save(pixels, height, file);
}

}  // namespace

void SheetPacker::Pack(const PackFolders& folders, BundleSet& bundles,
                       std::vector<std::string>& faults) const {
  if (!faults.empty()) return;  // the tables may lack something
  // With the tables' loader come all services of the game, and some have layouts.
  Log::SetLevel(Log::Level::Warning);
  Layout::ReadFrom((folders.source / "src").string());
  ConfigLoader::source = ConfigLoader::FromFolder((folders.build / "content/tables").string());
  ConfigLoader::instance().LoadAllConfig();
  ConfigLoader::instance().LoadConfigList();
  // In the order in which the game needs them.
  constexpr void (*kScenes[])() = {DrawCity, WorldMapGridPiece::DrawPictures, PointPictures::Draw,
                                   DrawTroops};
  // Counts on through all scenes, so no two sheets share a name. Each scene begins a new sheet.
  int number = 0;
  for (auto draw : kScenes) {
    std::vector<Drawn> all;
    // The callback refers to the `all` of this round, so each round sets its own before it draws.
    PackedPictures::TellOfDrawn([&](std::string_view name, const PackedPicture& picture) {
      all.push_back({std::string(name), picture});
    });
    draw();
    // With the tallest first, a row holds pictures of similar height and wastes little room. Equal
    // heights keep the order in which they were drawn.
    std::stable_sort(all.begin(), all.end(), [](const Drawn& a, const Drawn& b) {
      return a.picture.texture->Height() > b.picture.texture->Height();
    });
    while (!all.empty()) {
      const std::string name = PictureSheets::NameOf(++number);
      const fs::path file = folders.build / "content/pictures/sheets" / (name + ".png");
      std::string list;
      if (!WriteSheet(all, file, list)) {
        faults.push_back(file.string() + ": it can't be written");
        return;
      }
      bundles.Add("sheets", {name, AssetBundle::Kind::Picture, ReadFile(file), file});
      bundles.Add("sheets", {PictureSheets::ListOf(number), AssetBundle::Kind::Text, std::move(list), file});
    }
  }
  PackedPictures::TellOfDrawn(nullptr);
}
