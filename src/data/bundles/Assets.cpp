/*
 * Turns the bytes of a bundle's asset into the value the game uses. ReadAsset picks a reader by
 * kind and does everything at once. PrepareAsset splits the work: it decodes now and returns a
 * function that makes the textures later, on the main thread. A picture or sound that can't be
 * decoded gives an empty value.
 */
#include "data/bundles/Assets.h"

#include "engine/drawing/PictureFile.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"

namespace {

using Holder = std::shared_ptr<const AssetBundle>;
using Asset = AssetBundle::Asset;

template<class T>
Value ReadBytes(const Holder& bundle, const Asset& asset) {
  auto read = std::make_shared<T>();
  read->bytes = asset.bytes;
  // The view points into the bundle, so the bundle is kept with it.
  read->bundle = bundle;
  return read;
}

Value ReadLayout(const Holder&, const Asset& asset) {
  // The template is looked up by name; the bytes at hand aren't passed on.
  return Layout::Template(asset.name);
}

Value MakeSprite(const PictureFile* file, std::string_view name) {
  if (!file) return {};
  Sprite sprite;
  sprite.name = name;
  sprite.texture = file->ToTexture();
  sprite.size = {static_cast<float>(sprite.texture->Width()), static_cast<float>(sprite.texture->Height())};
  return std::make_shared<const Sprite>(std::move(sprite));
}

AssetMaker PrepareSprite(const Holder& bundle, const Asset& asset) {
  std::shared_ptr<const PictureFile> file = PictureFile::Read(asset.bytes, asset.name);
  return [bundle, file, name = asset.name] { return MakeSprite(file.get(), name); };
}

// An atlas lists its pictures, which stand in the same bundle, one a line.
AssetMaker PrepareAtlas(const Holder& bundle, const Asset& asset) {
  std::vector<std::pair<std::string_view, std::shared_ptr<const PictureFile>>> files;
  for (std::string_view name : Text::Split(asset.bytes, '\n')) {
    const Asset* picture = bundle->Find(name);
    if (picture) files.emplace_back(name, PictureFile::Read(picture->bytes, name));
  }
  // The names in files are views into the atlas's text, so the function keeps the bundle.
  return [bundle, files, name = asset.name] {
    std::vector<Sprite> sprites;
    for (const auto& [picture, file] : files) {
      // A picture that couldn't be read is left out, and the rest of the atlas still stands.
      if (auto sprite = AssetAs<Sprite>(MakeSprite(file.get(), picture))) sprites.push_back(*sprite);
    }
    auto atlas = std::make_shared<Atlas>(std::string(name));
    atlas->Replace(std::move(sprites));
    return Value(atlas);
  };
}

// Makes a reader out of a two-part one by running both parts in a row.
template<AssetMaker (*prepare)(const Holder&, const Asset&)>
Value ReadNow(const Holder& bundle, const Asset& asset) {
  return prepare(bundle, asset)();
}

Value ReadSound(const Holder&, const Asset& asset) {
  auto clip = AudioClip::FromFileBytes(asset.bytes, std::string(asset.name));
  return clip ? Value(clip) : Value();
}

// In the order of AssetBundle::Kind.
constexpr Value (*kReaders[])(const Holder& bundle, const Asset& asset) = {
    ReadLayout, ReadBytes<TextAsset>, ReadBytes<DataAsset>, ReadNow<PrepareSprite>, ReadNow<PrepareAtlas>,
    ReadSound};

}  // namespace

Value ReadPicture(std::string_view bytes, std::string_view name) {
  return MakeSprite(PictureFile::Read(bytes, name).get(), name);
}

AssetMaker PrepareAsset(const Holder& bundle, const Asset& asset) {
  // A sound is read whole in the first part; the function only hands it over.
  if (asset.kind == AssetBundle::Kind::Sound) return [sound = ReadSound(bundle, asset)] { return sound; };
  return asset.kind == AssetBundle::Kind::Atlas ? PrepareAtlas(bundle, asset) : PrepareSprite(bundle, asset);
}

Value ReadAsset(const Holder& bundle, const Asset& asset) {
  auto kind = static_cast<size_t>(asset.kind);
  // The kind is used as an index, so one past the table gives none.
  return kind < std::size(kReaders) ? kReaders[kind](bundle, asset) : Value();
}
