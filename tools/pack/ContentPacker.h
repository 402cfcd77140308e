// One kind of content: reads its files and adds what the game loads to the bundles.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "BundleSet.h"

struct PackFolders {
  std::filesystem::path source;  // of the whole project
  std::filesystem::path build;
};

class ContentPacker {
 public:
  virtual ~ContentPacker() = default;

  // Faults name the file, the line and what is wrong. With any of them the packing fails as a whole.
  virtual void Pack(const PackFolders& folders, BundleSet& bundles,
                    std::vector<std::string>& faults) const = 0;

  static std::string ReadFile(const std::filesystem::path& path);
  // Leaves a file alone that holds this already.
  static void WriteFile(const std::filesystem::path& path, std::string_view bytes);
  // The files with this extension in a folder and those below it, in order. None when there is no such
  // folder.
  static std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder,
                                                    std::string_view extension);

 protected:
  // "layouts_ui_hud" for the folder "hud".
  static std::string BundleOf(std::string_view kind, const std::filesystem::path& folder);
};
