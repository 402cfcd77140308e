// What bundles hold, as the game uses it.
//
//   SceneObject  a template: a layout, or a scene
//   Sprite, Texture, Atlas, AudioClip
//   Value        the asset as it is, whatever its type
//   TextAsset, DataAsset  bytes in the bundle, valid as long as somebody holds them
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/device/Audio.h"
#include "engine/files/AssetBundle.h"
#include "engine/scene/SceneObject.h"
#include "engine/theme/Sprites.h"
#include "engine/values/Value.h"

struct DataAsset {
  std::string_view bytes;
  std::shared_ptr<const AssetBundle> bundle;
};
struct TextAsset : DataAsset {
  std::string_view Text() const { return bytes; }
};

namespace detail {
template<class T>
struct AssetPointer {
  using Type = std::shared_ptr<T>;
};
template<>
struct AssetPointer<SceneObject> {
  using Type = SceneObject*;
};
template<>
struct AssetPointer<Sprite> {
  using Type = std::shared_ptr<const Sprite>;
};
template<>
struct AssetPointer<Value> {
  using Type = Value;
};
}  // namespace detail

// How an asset of this type is handed over; none tests as false.
template<class T>
using AssetPointer = typename detail::AssetPointer<T>::Type;

// An asset out of a bundle. None, with one log line, when its content can't be used.
Value ReadAsset(const std::shared_ptr<const AssetBundle>& bundle, const AssetBundle::Asset& asset);

// The same of a picture or an atlas in two parts: any thread can do the first one, which is nearly all of the
// work, and the main thread does what is returned.
using AssetMaker = std::function<Value()>;
AssetMaker PrepareAsset(const std::shared_ptr<const AssetBundle>& bundle, const AssetBundle::Asset& asset);
inline bool CanPrepare(AssetBundle::Kind kind) {
  return kind == AssetBundle::Kind::Picture || kind == AssetBundle::Kind::Atlas;
}

// A picture file's bytes as a sprite of its size.
Value ReadPicture(std::string_view bytes, std::string_view name);

// The asset as this type; none when it is of another.
template<class T>
AssetPointer<T> AssetAs(const Value& asset) {
  if constexpr (std::is_same_v<T, SceneObject>) {
    return asset.As<SceneObject>();
  } else if constexpr (std::is_same_v<T, Texture>) {
    auto sprite = AssetAs<Sprite>(asset);
    return sprite ? sprite->texture : nullptr;
  } else if constexpr (std::is_same_v<T, Value>) {
    return asset;
  } else {
    return asset.Or(AssetPointer<T>());
  }
}
