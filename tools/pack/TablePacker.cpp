/*
 * Packs each loaded table from its text files, writes it to the build folder and adds it to a
 * bundle. The display texts also pass through Translations, which tells which languages are whole.
 * ConfParameter takes up that list, so ConfLanguage has to come before it in TableList::Loaded().
 */
#include "TablePacker.h"

#include "Translations.h"
#include "data/tables/TableList.h"

namespace fs = std::filesystem;

void TablePacker::Pack(const PackFolders& folders, BundleSet& bundles,
                       std::vector<std::string>& faults) const {
  fs::path content = folders.source / "content";
  for (const auto& entry : fs::directory_iterator(content / "tables")) {
    const fs::path& path = entry.path();
    // The stem serves for both forms: the file ConfArmy.tsv and the folder ConfArmy are both
    // looked up as "ConfArmy".
    if (!TableList::Find(path.stem().string())) faults.push_back(path.string() + ": there is no such table");
  }
  std::string whole;  // the languages that lack no text; known once the texts are packed
  for (const TableType* type : TableList::Loaded()) {
    const bool isTexts = type->name == "ConfLanguage";
    const fs::path folder = isTexts ? content / "texts" : content / "tables" / type->name;
    std::vector<fs::path> paths{folder.string() + ".tsv"};
    // When there is a folder, a single file of the same name isn't read.
    if (fs::is_directory(folder)) paths = FilesIn(folder, ".tsv");
    // The folders inside are those of the translations.
    if (isTexts) std::erase_if(paths, [&](const fs::path& path) { return path.parent_path() != folder; });
    std::vector<TableText::File> files;
    for (const fs::path& path : paths) {
      if (!fs::exists(path)) {
        faults.push_back(path.string() + ": the file is missing");
      } else {
        files.push_back({path.string(), ReadFile(path)});
      }
    }
    if (type->name == "ConfParameter") {
      // An additional file made in memory, with one row such as "WholeLanguages", "2,1".
      files.push_back({"the whole languages", Concat("Id\tValue\nWholeLanguages\t", whole)});
    }
    std::string bytes = TableText::Pack(*type, files, faults);
    // The loop goes on, so the faults of the other tables are found in the same run.
    if (bytes.empty()) continue;
    if (isTexts) {
      Translations translations(folders, files);
      bytes = translations.AddTo(std::move(bytes), faults);
      whole = translations.WholeLanguages();
    }
    std::string name(type->name);
    // SheetPacker loads the tables from here. It has to be written before the bytes are moved into
    // the bundle.
    WriteFile(folders.build / "content/tables" / name, bytes);
    bundles.Add(isTexts ? "texts" : "tables", {name, AssetBundle::Kind::Data, std::move(bytes), paths[0]});
  }
}
