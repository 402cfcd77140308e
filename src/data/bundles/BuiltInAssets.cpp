/*
 * Serves assets from the one bundle packaged with the app. TheBundle reads and opens it at the
 * first call and keeps the outcome, even a failure, so the file is tried and an error logged once.
 * Load and LayoutText then look names up in it.
 */
#include "data/bundles/BuiltInAssets.h"

#include <map>

#include "data/bundles/Assets.h"
#include "engine/files/Files.h"
#include "engine/values/Log.h"

static const std::shared_ptr<const AssetBundle>& TheBundle() {
  static const auto bundle = [] {
    Files::Path file = Files::PackagedFolder() / "built-in";
    std::string bytes = Files::Read(file).value_or("");
    auto copy = std::make_unique_for_overwrite<char[]>(bytes.size());
    bytes.copy(copy.get(), bytes.size());
    std::string error;
    auto opened = AssetBundle::Open(std::move(copy), bytes.size(), error);
    if (!opened) Log::Error(file.native(), " can't be used: ", error);
    return opened;
  }();
  return bundle;
}

Value BuiltInAssets::Load(std::string_view name) {
  static auto* loaded = new std::map<std::string, Value, std::less<>>;
  if (auto known = loaded->find(name); known != loaded->end()) return known->second;
  const AssetBundle::Asset* asset = TheBundle() ? TheBundle()->Find(name) : nullptr;
  if (!asset) return {};
  // Even a value that couldn't be read is remembered, so it isn't tried again; unknown names
  // aren't stored.
  return loaded->emplace(name, ReadAsset(TheBundle(), *asset)).first->second;
}

std::optional<std::string> BuiltInAssets::LayoutText(std::string_view name) {
  const AssetBundle::Asset* asset = TheBundle() ? TheBundle()->Find(name) : nullptr;
  if (!asset || asset->kind != AssetBundle::Kind::Layout) return std::nullopt;
  return std::string(asset->bytes);
}
