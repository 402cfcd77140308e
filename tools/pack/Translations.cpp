/*
 * Extends the packed table of English and Chinese texts by the other languages. AddTo first reads
 * and checks each language and lists what it lacks, then builds a new table with one row for each
 * English text. Where a translation can't be shown, another language's text fills its column, so
 * the game needs no such choice of its own.
 */
#include "Translations.h"

#include <algorithm>

#include "data/tables/TableList.h"
#include "engine/text/Text.h"
#include "engine/text/Writing.h"

namespace fs = std::filesystem;

namespace {

const TableType& Type() {
  return *TableList::Find("ConfLanguage");
}

// "content/texts/DE/bag.tsv:12"
std::string PlaceOf(std::string_view id, const std::vector<TableText::File>& files) {
  // Searches the source files again for the line on which a text stands. The place is empty if no
  // row has this id.
  for (const TableText::File& file : files) {
    int line = 0;
    for (std::string_view row : Text::Split(std::string_view(file.text), '\n')) {
      ++line;
      // The tab has to follow at once, or "bag" would be found in the row of "bag_full".
      if (row.starts_with(id) && row.substr(id.size()).starts_with('\t')) return Concat(file.name, ":", line);
    }
  }
  return "";
}

// "{0:?day|days}" names as many forms of a word as the language has.
bool HasAllForms(std::string_view text, const Writing& writing) {
  for (size_t at; (at = text.find(":?")) != text.npos;) {
    text.remove_prefix(at);
    // The bars up to the closing brace separate the forms: "day|days" has one bar and so two
    // forms.
    if (std::ranges::count(text.substr(0, text.find('}')), '|') + 1 != writing.forms) return false;
    // Steps past this ":?", or the next search would find it again.
    text.remove_prefix(2);
  }
  return true;
}

}  // namespace

// AddTo matches these with the translations by index, and the whole languages are listed in this
// order.
const Translations::Column Translations::kColumns[] = {
    {LanguageType::CN, "CN", &Item::CN}, {LanguageType::DE, "DE", &Item::DE},
    {LanguageType::FR, "FR", &Item::FR}, {LanguageType::RU, "RU", &Item::RU},
    {LanguageType::JA, "JA", &Item::JA}, {LanguageType::KO, "KO", &Item::KO},
    {LanguageType::TW, "TW", &Item::TW},
};

// Packing gives no bytes when it fails or there is nothing, and that becomes a set without texts.
Translations::Texts Translations::Read(std::string table) {
  return table.empty() ? Texts() : Texts(std::make_shared<PackedTable>(Type(), std::move(table)));
}

std::string Translations::AddTo(std::string table, std::vector<std::string>& faults) {
  const Texts english = Read(std::move(table));
  std::vector<Texts> translated;
  for (const Column& column : kColumns) {
    // Chinese stands in the same files as English, so it has no files of its own to read.
    const bool isBesideEnglish = column.type == LanguageType::CN;
    const std::vector<TableText::File> own = isBesideEnglish ? files : FilesOf(column);
    // The reference holds until the next emplace_back, which is long enough for this round.
    const Texts& texts =
        translated.emplace_back(isBesideEnglish ? english : Read(TableText::Pack(Type(), own, faults)));
    for (const Item& item : texts) {
      auto fault = [&](const auto&... what) {
        faults.push_back(Concat(PlaceOf(item.Id, own), ": ", item.Id, ": ", what...));
      };
      if (!english.contains(item.Id)) fault("there is no such text in English");
      const Writing& writing = Writing::Of(Language::LocaleOf(column.type));
      if (!HasAllForms(item.*column.text, writing))
        fault("a word beside a number has ", writing.forms, " forms in ", column.name);
      // English is checked along with Chinese, and so just once.
      if (isBesideEnglish && !HasAllForms(item.EN, Writing::Of(""))) fault("a word has 2 forms in English");
    }
    // Of files with a fault in them nothing is known: their texts aren't missing.
    const bool isRead = own.empty() || !texts.empty();
    if (isRead && !ListMissing(column, texts)) whole += Concat(',', column.type);
  }
  TableBuilder all(Type());
  // Only ids of the English table get a row. Others were reported as faults above.
  for (const Item& item : english) {
    all.AddRow();
    auto set = [&](std::string_view column, std::string_view text) {
      all.SetText(*Type().Find(column), text);
    };
    set("Id", item.Id);
    set("EN", item.EN);
    for (size_t i = 0; i < translated.size(); ++i) {
      const Column& column = kColumns[i];
      const Item* own = translated[i].TryGetValue(item.Id);
      // An outdated translation still passes here if it takes the same values as the present
      // English text.
      const bool isShown = own != nullptr && !(own->*column.text).empty() &&
                           TableText::TakesSameValues(own->*column.text, item.EN);
      // A missing TW text is replaced by the Chinese one if there is one, a missing DE text by the
      // English one.
      const bool isNearChinese = column.type == LanguageType::TW && !item.CN.empty();
      set(column.name, isShown ? own->*column.text : isNearChinese ? item.CN : item.EN);
    }
  }
  return all.Finish();
}

std::vector<TableText::File> Translations::FilesOf(const Column& column) const {
  std::vector<TableText::File> own;
  for (const fs::path& path :
       ContentPacker::FilesIn(folders.source / "content/texts" / column.name, ".tsv")) {
    own.push_back({path.string(), ContentPacker::ReadFile(path)});
  }
  return own;
}

bool Translations::ListMissing(const Column& column, const Texts& own) const {
  const fs::path folder = folders.build / "content/missing";
  const std::string head = Concat("Id\tEN\t", column.name, '\n');
  std::string list = head;
  for (const TableText::File& file : files) {
    const std::string name = fs::path(file.name).filename();
    // Faults in these files were already reported when the whole table was packed, so they are
    // dropped here.
    std::vector<std::string> none;
    // `all` gets each text of the file, `lacking` only those still to be translated.
    std::string all = head, lacking;
    for (const Item& item : Read(TableText::Pack(Type(), {file}, none))) {
      const Item* known = own.TryGetValue(item.Id);
      std::string_view text = known ? known->*column.text : "";
      std::string row;
      // If "Bag full" has since become "Your bag is full", a comment line keeps the old English
      // and its translation, and the row below it has an empty last column. `known` can't be null
      // here, as `text` would then be empty.
      if (!text.empty() && known->EN != item.EN) {
        row = Concat("# Outdated: ", known->EN, " = ", text, '\n');
        text = "";
      }
      row += Concat(item.Id, '\t', item.EN, '\t', text, '\n');
      all += row;
      if (text.empty()) lacking += row;
    }
    const fs::path whole = folder / column.name / name;
    // A file left from an earlier run goes once nothing in it is missing.
    if (lacking.empty()) {
      fs::remove(whole);
    } else {
      list += Concat("# ", name, '\n', lacking);
      ContentPacker::WriteFile(whole, all);
    }
  }
  // Written even with nothing but its head, so it replaces a longer list from before.
  ContentPacker::WriteFile(folder / Concat(column.name, ".tsv"), list);
  return list != head;
}
