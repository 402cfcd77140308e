// The pictures that the game would draw for itself while it runs (engine/drawing/PackedPictures.h).
#pragma once

#include "ContentPacker.h"

// Runs the game's own drawing with the tables that were packed before.
class SheetPacker : public ContentPacker {
 public:
  void Pack(const PackFolders& folders, BundleSet& bundles, std::vector<std::string>& faults) const override;
};
