// A file of many assets, as the build packs it: layouts, pictures, sounds, tables, scripts.
//
// The bytes stay as they were read; an asset is a view into them, valid as long as the bundle.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AssetBundle {
 public:
  // Every bundle file begins with it.
  static constexpr std::string_view kSignature{"MARCHBF", 8};

  enum class Kind : uint32_t { Layout, Text, Data, Picture, Atlas, Sound };
  struct Asset {
    std::string_view name;
    Kind kind = Kind::Data;
    std::string_view bytes;
  };

  // None, with the reason in `error`, for bytes that are no whole bundle.
  static std::shared_ptr<const AssetBundle> Open(std::unique_ptr<char[]> bytes, size_t size,
                                                 std::string& error);
  // The file's bytes. No two assets may share a name.
  static std::string Pack(std::vector<Asset> assets);

  const Asset* Find(std::string_view name) const;              // none when there is no such asset
  const std::vector<Asset>& Assets() const { return assets; }  // by name

 private:
  void MakeIndex();

  std::unique_ptr<char[]> bytes;
  std::vector<Asset> assets;
  // The number of each asset + 1, where the hash of its name leads or behind it; 0 is free.
  std::vector<uint32_t> places{0};
};
