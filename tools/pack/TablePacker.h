// The data tables: content/tables/<Table>.tsv, one file each. The display texts (ConfLanguage) are the files
// of content/texts/ together, one for each area of the game.
#pragma once

#include "ContentPacker.h"

class TablePacker : public ContentPacker {
 public:
  void Pack(const PackFolders& folders, BundleSet& bundles, std::vector<std::string>& faults) const override;
};
