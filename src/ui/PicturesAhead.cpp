// What panels show is made before they are opened, since a panelful of pictures takes longer than a frame:
// the pictures that the tables name, and the panels' layouts with all that they name.
#include <cmath>
#include <unordered_set>
#include <vector>

#include "data/ConfigLoader.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/drawing/PackedPictures.h"
#include "engine/scene/Layout.h"
#include "engine/scene/SpareTime.h"
#include "engine/text/Font.h"
#include "engine/theme/Sprites.h"
#include "engine/theme/Theme.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/UiRoot.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"

namespace {

// Draws the next picture of a table's column; false when all are there.
template<class Table, auto column>
bool DrawNext(void (*draw)(std::string_view name)) {
  static size_t next = 0;
  static std::unordered_set<std::string> drawn;
  const auto& rows = ConfigLoader::Get<Table>().dict;
  while (next < rows.size()) {
    std::string name(rows.begin()[next++].*column);
    if (name.empty() || !drawn.insert(name).second) continue;
    draw(name);
    return true;
  }
  return false;
}

void DrawModel(std::string_view name) {
  ModelSprites::Of(name);
}
// Most troops are locked for long, and grey.
void DrawTroops(std::string_view name) {
  SpriteLibrary::Find(ModelSprites::Of(name))->WithSaturation(0);
}
void DrawSprite(std::string_view name) {
  SpriteLibrary::Prepare(name);
}

void DrawLetters() {
  for (int size : {Theme::kPlainText, Theme::kSmallText, Theme::kButtonText, Theme::kTitleText}) {
    const auto pixels = static_cast<int>(std::lround(static_cast<float>(size) * UiRoot::PixelsPerUnit()));
    for (bool isBold : {false, true}) Font::DrawAhead({isBold, pixels});
  }
}

// The main screen comes up with the city, a moment after the tables.
bool DrawMainScreen() {
  static bool isRead = false;
  if (isRead || ConfigLoader::Get<ConfBuilding>().dict.empty()) return false;
  isRead = true;
  SceneObject* layout = Layout::Template(UIConst::mainPanel.uIName);
  if (!layout) return false;
  for (Image* image : layout->AllInChildren<Image>(true)) SpriteLibrary::Prepare(image->SpriteName());
  return true;
}

std::vector<std::string> inBundles;

// Reads the next panel's layout, and has the pictures made that it names.
bool ReadNextPanel() {
  static size_t next = 0;
  UIManager& ui = UIManager::instance();
  const auto panels = UIConst::All();
  // Not while the game starts: layouts may still be replaced.
  if (next >= panels.size() || !ui.Opening(UIConst::mainPanel)) return false;
  if (next == 0) DrawLetters();
  const UIDataInfo& panel = *panels[next++];
  if (!ui.HasPanel(panel)) return true;
  SceneObject* layout = Layout::Template(panel.uIName);
  if (!layout) return true;
  for (Image* image : layout->AllInChildren<Image>(true)) {
    const std::string& name = image->SpriteName();
    if (AssetManifest::IsInBundle(name)) {
      inBundles.push_back(name);
    } else {
      SpriteLibrary::Prepare(name);
    }
  }
  return true;
}

// Pictures out of bundles are decoded by the file worker, one after the other, and stay: first what lies
// behind panels that cover the screen, then what layouts name. Most are small, and several panels share them.
bool LoadNextPicture() {
  static size_t next = 0;
  static bool isLoading = false;
  static std::unordered_set<std::string> known;
  if (isLoading || !UIManager::instance().Opening(UIConst::mainPanel)) return false;
  const auto panels = UIConst::All();
  std::string name;
  if (next < panels.size()) {
    name = panels[next++]->backPNGName;
  } else if (!inBundles.empty()) {
    name = std::move(inBundles.back());
    inBundles.pop_back();
  } else {
    return false;
  }
  if (!AssetManifest::IsInBundle(name) || !known.insert(name).second) return true;
  isLoading = true;
  AssetLoader::LoadAsset<Texture>(
      name, [](const auto&) { isLoading = false; }, true);
  return true;
}

const bool isLoadedAhead = SpareTime::Add(LoadNextPicture);
const bool isAdded = SpareTime::Add([] {
  if (DrawMainScreen()) return true;
  if (PackedPictures::isComing) return false;
  return DrawNext<ConfBuilding, &ConfBuilding::Item::Model>(DrawModel) ||
         DrawNext<ConfArmy, &ConfArmy::Item::Icon>(DrawTroops) ||
         DrawNext<ConfItem, &ConfItem::Item::Icon>(DrawSprite) || ReadNextPanel();
});

}  // namespace
