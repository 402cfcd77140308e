#include "TablePacker.h"

#include "data/tables/TableList.h"
#include "data/tables/TableText.h"

namespace fs = std::filesystem;

void TablePacker::Pack(const PackFolders& folders, BundleSet& bundles,
                       std::vector<std::string>& faults) const {
  fs::path content = folders.source / "content";
  for (const fs::path& path : FilesIn(content / "tables", ".tsv")) {
    if (!TableList::Find(path.stem().string())) faults.push_back(path.string() + ": there is no such table");
  }
  for (const TableType* type : TableList::Loaded()) {
    std::vector<fs::path> paths{content / "tables" / (std::string(type->name) + ".tsv")};
    bool isTexts = type->name == "ConfLanguage";
    if (isTexts) paths = FilesIn(content / "texts", ".tsv");
    std::vector<TableText::File> files;
    for (const fs::path& path : paths) {
      if (!fs::exists(path)) {
        faults.push_back(path.string() + ": the file is missing");
      } else {
        files.push_back({path.string(), ReadFile(path)});
      }
    }
    std::string bytes = TableText::Pack(*type, files, faults);
    if (bytes.empty()) continue;
    std::string name(type->name);
    WriteFile(folders.build / "content/tables" / name, bytes);
    bundles.Add(isTexts ? "texts" : "tables", {name, AssetBundle::Kind::Data, std::move(bytes), paths[0]});
  }
}
