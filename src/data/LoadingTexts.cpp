/*
 * Packs the built-in table text into rows on the first call and keeps them for the rest of the
 * run, without needing ConfigLoader.
 */
#include "data/LoadingTexts.h"

#include "data/tables/TableList.h"
#include "data/tables/TableText.h"
#include "engine/values/Log.h"

// Written by the build.
extern const char kLoadingTexts[];

const TableRows<ConfLanguageLoad::Item>& LoadingTexts() {
  static const TableRows<ConfLanguageLoad::Item> rows = [] {
    const TableType& type = *TableList::Find("ConfLanguageLoad");
    std::vector<std::string> faults;
    std::string packed = TableText::Pack(type, {{"ConfLanguageLoad.tsv", kLoadingTexts}}, faults);
    for (const std::string& fault : faults) Log::Error(fault);
    // Faults are logged, and if nothing could be packed the rows are empty, so lookups find
    // nothing.
    return packed.empty() ? TableRows<ConfLanguageLoad::Item>()
                          : TableRows<ConfLanguageLoad::Item>(std::make_shared<PackedTable>(type, packed));
  }();
  return rows;
}
