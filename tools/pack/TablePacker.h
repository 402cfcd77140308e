// The data tables: content/tables/<Table>.tsv, one file each. The display texts (ConfLanguage) are the files
// of content/texts/ together, one for each area of the game.
#pragma once

#include "ContentPacker.h"

class TablePacker : public ContentPacker {
 public:
  void Pack(const std::filesystem::path& content, const std::filesystem::path& packed,
            std::vector<std::string>& faults) const override;
};
