// The bundles that the packing fills, and the manifest that lists them.
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "SigningKey.h"
#include "engine/files/AssetBundle.h"

class BundleSet {
 public:
  // The key is the name by which the game loads the asset; in its bundle it has the part after the last "@".
  struct Asset {
    std::string key;
    AssetBundle::Kind kind;
    std::string bytes;
    std::filesystem::path file;  // that it comes from
  };
  void Add(const std::string& bundle, Asset asset) { bundles[bundle].assets.push_back(std::move(asset)); }
  // The first needs what the second holds.
  void Connect(const std::string& bundle, const std::string& needed);
  // Also part of the app itself.
  void BuildIn(const std::string& bundle, const std::string& key);

  // Two assets of one key are a fault.
  void Check(std::vector<std::string>& faults) const;
  // The server's folder, and what is built into the app.
  void Write(const std::filesystem::path& served, const std::filesystem::path& packaged,
             const SigningKey& key) const;

 private:
  struct Bundle {
    std::vector<Asset> assets;
    std::vector<std::string> deps;
  };
  static std::string Pack(const std::vector<Asset>& assets);
  bool Needs(const std::string& bundle, const std::string& other) const;

  std::map<std::string, Bundle> bundles;
  std::vector<Asset> builtIn;
};
