#include "TablePacker.h"

#include "data/tables/TableList.h"
#include "data/tables/TableText.h"

namespace fs = std::filesystem;

namespace {

// The game shows an empty cell as an empty text. So a language that a text isn't written in yet gets it in
// the nearest one that has it.
std::string FillLanguages(const TableType& type, const std::string& bytes) {
  PackedTable texts(type, bytes);
  TableBuilder filled(type);
  for (size_t number = 0; number < texts.Count(); ++number) {
    auto text = [&, row = texts.Row(number)](const TableColumn& column) {
      return *reinterpret_cast<const std::string_view*>(row + column.offset);
    };
    filled.AddRow();
    for (const TableColumn& column : type.columns) {
      std::string_view cell = text(column);
      if (cell.empty() && column.name == "TW") cell = text(*type.Find("CN"));
      filled.SetText(column, cell.empty() ? text(*type.Find("EN")) : cell);
    }
  }
  return filled.Finish();
}

}  // namespace

void TablePacker::Pack(const PackFolders& folders, BundleSet& bundles,
                       std::vector<std::string>& faults) const {
  fs::path content = folders.source / "content";
  for (const auto& entry : fs::directory_iterator(content / "tables")) {
    const fs::path& path = entry.path();
    if (!TableList::Find(path.stem().string())) faults.push_back(path.string() + ": there is no such table");
  }
  for (const TableType* type : TableList::Loaded()) {
    const bool isTexts = type->name == "ConfLanguage";
    const fs::path folder = isTexts ? content / "texts" : content / "tables" / type->name;
    std::vector<fs::path> paths{folder.string() + ".tsv"};
    if (fs::is_directory(folder)) paths = FilesIn(folder, ".tsv");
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
    if (isTexts) bytes = FillLanguages(*type, bytes);
    std::string name(type->name);
    WriteFile(folders.build / "content/tables" / name, bytes);
    bundles.Add(isTexts ? "texts" : "tables", {name, AssetBundle::Kind::Data, std::move(bytes), paths[0]});
  }
}
