// Tables from texts, for tests: LoadTables({{"ConfItem", "Id\tName\n5\t1001\n"}}) loads these rows and leaves
// all other tables empty.
#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/TableList.h"
#include "data/tables/TableText.h"
#include "engine/files/Preferences.h"
#include "tests/TestFolder.h"

inline std::string PackText(const std::string& table, const std::string& text) {
  std::vector<std::string> faults;
  std::string packed = TableText::Pack(*TableList::Find(table), {{table + ".tsv", text}}, faults);
  for (const std::string& fault : faults) ADD_FAILURE() << fault;
  return packed;
}

inline void LoadTables(const std::map<std::string, std::string>& texts) {
  ConfigLoader::source = [texts](const std::string& table, const std::function<void(std::string)>& done) {
    auto text = texts.find(table);
    done(PackText(table, text == texts.end() ? "Id\n" : text->second));
  };
  ConfigLoader::instance().Clear();
  ConfigLoader::instance().LoadAllConfig();
  ConfigLoader::instance().LoadConfigList();
}

// As the player chooses it in the settings; the texts come from the tables loaded now.
inline void UseLanguage(LanguageType type) {
  Preferences::Open(TestFolder().string() + "/preferences.json");
  Preferences::SetString("LanguageType", Concat(type));
  Language::instance().RefreshMyDict();
}
