// The build that runs, and where its files lie.
#pragma once

#include <filesystem>
#include <string>

class Platform {
 public:
  static std::string GetBuildTargetString() { return "android"; }  // in the addresses of bundles
  static std::filesystem::path GetStreamingAssetsPath();
  static std::filesystem::path GetPersistentAssetsPath();

  // An internal edition, which offers the developers' tools to everybody.
  static bool IsTrunk();
};
