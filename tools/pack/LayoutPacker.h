// The layouts, which stand beside their classes in src/ and beside their scripts: a bundle for each folder.
// Each is built once, so that a name its classes lack is found here and not in the game.
#pragma once

#include "ContentPacker.h"

class LayoutPacker : public ContentPacker {
 public:
  void Pack(const PackFolders& folders, BundleSet& bundles, std::vector<std::string>& faults) const override;
};
