/*
 * Loads the packed sheets one by one: LoadNext asks for a sheet, and Take adds it with its list,
 * unloads both and calls LoadNext again, until a number is in no bundle. `next` is the sheet in
 * progress.
 */
#include "data/bundles/PictureSheets.h"

#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "engine/drawing/PackedPictures.h"

namespace {

int next = 1;

void Take(const std::shared_ptr<Texture>& sheet);

void LoadNext() {
  const std::string name = PictureSheets::NameOf(next);
  PackedPictures::isComing = AssetManifest::IsInBundle(name);
  if (PackedPictures::isComing) AssetLoader::LoadAsset<Texture>(name, Take, true);
}

void Take(const std::shared_ptr<Texture>& sheet) {
  const std::string list = PictureSheets::ListOf(next);
  AssetLoader::LoadAsset<TextAsset>(
      list,
      [&](const std::shared_ptr<TextAsset>& text) {
        // A sheet or list that failed to load is skipped, and the chain goes on.
        if (sheet && text) PackedPictures::Add(sheet, text->Text());
      },
      false);
  AssetLoader::UnloadAsset(list);
  AssetLoader::UnloadAsset(PictureSheets::NameOf(next));
  ++next;
  LoadNext();
}

}  // namespace

void PictureSheets::Load() {
  // Later calls do nothing once sheet 1 is under way or done; if it wasn't in a bundle, they try
  // again.
  if (next == 1 && !PackedPictures::isComing) LoadNext();
}
