// All content as the build packs it, for tests of panels and rules: after this call layouts, tables, texts,
// pictures and scripts are found by their names, without a server.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "data/bundles/AssetManifest.h"
#include "engine/files/Files.h"
#include "standin/Folders.h"
#include "tests/TestFolder.h"

inline void UsePackedBundles() {
  const std::filesystem::path packed = Folders::Bundles() + "/android/140";
  std::filesystem::create_directory_symlink(packed / "assets", TestFolder() / "assets");
  std::string error;
  auto manifest = BundleManifest::Read(Files::Read(packed / "manifest.bin").value_or(""), error);
  ASSERT_TRUE(manifest) << error;
  AssetManifest::Accept(manifest);
}
