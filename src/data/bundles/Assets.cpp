#include "data/bundles/Assets.h"

#include "engine/scene/Layout.h"
#include "engine/text/Text.h"

namespace {

using Holder = std::shared_ptr<const AssetBundle>;
using Asset = AssetBundle::Asset;

template<class T>
Value ReadBytes(const Holder& bundle, const Asset& asset) {
  auto read = std::make_shared<T>();
  read->bytes = asset.bytes;
  read->bundle = bundle;
  return read;
}

Value ReadLayout(const Holder&, const Asset& asset) {
  return Layout::Template(asset.name);
}

Value ReadSprite(const Holder&, const Asset& asset) {
  return ReadPicture(asset.bytes, asset.name);
}

// An atlas lists its pictures, which stand in the same bundle, one a line.
Value ReadAtlas(const Holder& bundle, const Asset& asset) {
  std::vector<Sprite> sprites;
  for (std::string_view name : Text::Split(asset.bytes, '\n')) {
    const Asset* picture = bundle->Find(name);
    if (!picture) continue;
    if (auto sprite = AssetAs<Sprite>(ReadPicture(picture->bytes, name))) sprites.push_back(*sprite);
  }
  auto atlas = std::make_shared<Atlas>(std::string(asset.name));
  atlas->Replace(std::move(sprites));
  return atlas;
}

Value ReadSound(const Holder&, const Asset& asset) {
  auto clip = AudioClip::FromFileBytes(asset.bytes, std::string(asset.name));
  return clip ? Value(clip) : Value();
}

// In the order of AssetBundle::Kind.
constexpr Value (*kReaders[])(const Holder& bundle, const Asset& asset) = {
    ReadLayout, ReadBytes<TextAsset>, ReadBytes<DataAsset>, ReadSprite, ReadAtlas, ReadSound};

}  // namespace

Value ReadPicture(std::string_view bytes, std::string_view name) {
  std::shared_ptr<Texture> texture = Texture::FromFileBytes(bytes, name);
  if (!texture) return {};
  Sprite sprite;
  sprite.name = name;
  sprite.size = {static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
  sprite.texture = std::move(texture);
  return std::make_shared<const Sprite>(std::move(sprite));
}

Value ReadAsset(const Holder& bundle, const Asset& asset) {
  auto kind = static_cast<size_t>(asset.kind);
  return kind < std::size(kReaders) ? kReaders[kind](bundle, asset) : Value();
}
