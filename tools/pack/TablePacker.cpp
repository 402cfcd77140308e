#include "TablePacker.h"

#include <algorithm>

#include "data/tables/TableList.h"
#include "data/tables/TableText.h"

namespace fs = std::filesystem;

namespace {

std::vector<fs::path> TextFilesIn(const fs::path& folder) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (entry.path().extension() == ".tsv") files.push_back(entry.path());
  }
  std::sort(files.begin(), files.end());
  return files;
}

}  // namespace

void TablePacker::Pack(const fs::path& content, const fs::path& packed,
                       std::vector<std::string>& faults) const {
  for (const fs::path& path : TextFilesIn(content / "tables")) {
    if (!TableList::Find(path.stem().string())) faults.push_back(path.string() + ": there is no such table");
  }
  for (const TableType* type : TableList::Loaded()) {
    std::vector<fs::path> paths{content / "tables" / (std::string(type->name) + ".tsv")};
    if (type->name == "ConfLanguage") paths = TextFilesIn(content / "texts");
    std::vector<TableText::File> files;
    for (const fs::path& path : paths) {
      if (!fs::exists(path)) {
        faults.push_back(path.string() + ": the file is missing");
      } else {
        files.push_back({path.string(), ReadFile(path)});
      }
    }
    std::string bytes = TableText::Pack(*type, files, faults);
    if (!bytes.empty()) WriteFile(packed / "tables" / type->name, bytes);
  }
}
