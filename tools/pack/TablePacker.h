// The data tables: content/tables/<Table>.tsv, or the files of the folder content/tables/<Table>/ together,
// one for each area of the game. The display texts (ConfLanguage) are the files of content/texts/.
#pragma once

#include "ContentPacker.h"

class TablePacker : public ContentPacker {
 public:
  void Pack(const PackFolders& folders, BundleSet& bundles, std::vector<std::string>& faults) const override;
};
