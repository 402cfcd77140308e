// The texts in other languages than English and Chinese. content/texts/DE/ holds the German ones, in files
// named like those of the English texts:
//
//   Id         EN                  DE
//   bag_full   Your bag is full    Deine Tasche ist voll
//
// The English text beside a translation is the one that it was made from. Once the game says something else,
// the translation is outdated: it counts as missing, and is shown only while it takes the same values.
//
// What is missing stands in the build folder: all of a language in content/missing/DE.tsv, and in
// content/missing/DE/ the files as they are to be filled in and copied over those in content/texts/DE/.
#pragma once

#include "ContentPacker.h"
#include "data/Language.h"
#include "data/tables/TableText.h"

class Translations {
 public:
  // The files hold the English and Chinese texts.
  Translations(const PackFolders& folders, const std::vector<TableText::File>& files)
      : folders(folders), files(files) {}

  // The packed table with all languages. A text that one lacks stands there in the nearest that has it.
  std::string AddTo(std::string table, std::vector<std::string>& faults);
  // The languages that lack nothing: "2,1" for English and Chinese.
  const std::string& WholeLanguages() const { return whole; }

 private:
  using Item = ConfLanguage::Item;
  using Texts = TableRows<Item>;
  struct Column {
    LanguageType type;
    std::string_view name;
    std::string_view Item::*text;
  };
  static const Column kColumns[];

  static Texts Read(std::string table);
  std::vector<TableText::File> FilesOf(const Column& column) const;
  // Whether there is anything.
  bool ListMissing(const Column& column, const Texts& own) const;

  const PackFolders& folders;
  const std::vector<TableText::File>& files;
  std::string whole = "2";
};
