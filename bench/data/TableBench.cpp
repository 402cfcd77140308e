/*
 * Writes a folder of packed tables filled with made-up rows, then times loading them all and
 * finding single rows and texts in them. Folder builds the files on its first call in a process,
 * and both ReadAll and LoadAll read them back through ConfigLoader's folder source. The look-up
 * benchmarks load the tables, copy the rows into a standard hash map and ask both for the same ids
 * in the same shuffled order.
 */
#include <zlib.h>

#include <filesystem>
#include <fstream>
#include <random>

#include "bench/Ratio.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TableList.h"
#include "data/tables/TableText.h"

namespace {

constexpr int kTexts = 60'000;
constexpr int kRows = 150'000;

// Every table filled in every column, in all as many rows as the game has.
std::string FilledTable(const TableType& type, int rows) {
  std::string text;
  for (const TableColumn& column : type.columns) text += Concat(text.empty() ? "" : "\t", column.name);
  for (int row = 0; row < rows; ++row) {
    // The id is written first and skipped among the columns below, which fits the header only if
    // Id is the first column. Ids rise by 7, so they are unique but leave gaps: row 2 gets
    // 1000014.
    text += Concat('\n', 1000000 + row * 7);
    for (const TableColumn& column : type.columns) {
      if (column.name == "Id") continue;
      switch (column.type) {
        case ColumnType::Text:
          // Row and column name make each text different.
          text += Concat("\ta text as long as most, ", row, column.name);
          break;
        case ColumnType::Map:
          text += Concat("\t1000001:", row, " 1000002:", row * 2);
          break;
        default:
          // Stays within 0 to 4999: row 200 gives 6200 % 5000 = 1200.
          text += Concat('\t', row * 31 % 5000);
      }
    }
  }
  std::vector<std::string> faults;
  return TableText::Pack(type, {{"", text + "\n"}}, faults);
}

const std::string& Folder() {
  static const std::string folder = [] {
    auto path = std::filesystem::temp_directory_path() / "marchland_bench_tables";
    std::filesystem::create_directories(path);
    // ConfLanguage takes 60,000 rows and the other tables share the remaining 90,000 evenly,
    // rounded down. This needs at least two loaded tables.
    int others = (kRows - kTexts) / (TableList::Loaded().size() - 1);
    for (const TableType* type : TableList::Loaded()) {
      std::string packed = FilledTable(*type, type->name == "ConfLanguage" ? kTexts : others);
      // The stream is a temporary, so the file is flushed and closed at the end of this statement.
      std::ofstream(path / type->name, std::ios::binary) << packed;
    }
    return path.string();
  }();
  return folder;
}

void ReadAll(const std::function<void(const TableType&, std::string)>& take) {
  auto source = ConfigLoader::FromFolder(Folder());
  for (const TableType* type : TableList::Loaded()) {
    source(std::string(type->name), [&](std::string bytes) { take(*type, std::move(bytes)); });
  }
}

void LoadAll() {
  // The source must be set before the loading calls, which read through it.
  ConfigLoader::source = ConfigLoader::FromFolder(Folder());
  ConfigLoader::instance().Clear();
  ConfigLoader::instance().LoadAllConfig();
  ConfigLoader::instance().LoadConfigList();
}

// Loading all tables, against reading their files and checking their sums.
RATIO(LoadAllTables, 2) {
  // The untimed first call also builds the folder, so writing the tables is not measured. Fewer
  // rounds than usual, as each one reads every file twice.
  return MeasureRatio(
      [] {
        std::vector<std::unique_ptr<PackedTable>> tables;
        ReadAll([&](const TableType& type, std::string bytes) {
          tables.push_back(std::make_unique<PackedTable>(type, std::move(bytes)));
        });
      },
      [] {
        std::vector<std::string> tables;
        uLong sum = 0;
        ReadAll([&](const TableType&, std::string bytes) {
          sum += crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
          // Kept until the end, so that both sides hold all tables in memory at once.
          tables.push_back(std::move(bytes));
        });
        benchmark::DoNotOptimize(sum);
      },
      11);
}

// Asking in row order would let neighbouring rows help each other through the processor's cache.
// The fixed seed repeats the same order from run to run.
template<class Row>
std::vector<decltype(Row::Id)> ShuffledIds(const TableRows<Row>& rows) {
  std::vector<decltype(Row::Id)> ids;
  for (const Row& row : rows) ids.push_back(row.Id);
  std::shuffle(ids.begin(), ids.end(), std::mt19937(5));
  return ids;
}

// A row by its id, against the standard library's hash map of the same rows.
RATIO(FindRow, 1.5) {
  LoadAll();
  auto& items = ConfigLoader::Get<ConfItem>().dict;
  std::unordered_map<int, ConfItem::Item> map;
  for (auto& item : items) map.emplace(item.Id, item);
  auto ids = ShuffledIds(items);
  int64_t sum = 0;
  double ratio = MeasureRatio(
      [&] {
        for (int i = 0; i < 100; ++i) {
          // Used without a check for a missing row, since every id comes from these same rows.
          for (int id : ids) sum += items.TryGetValue(id)->Price;
        }
      },
      [&] {
        for (int i = 0; i < 100; ++i) {
          for (int id : ids) sum += map.find(id)->second.Price;
        }
      });
  // Makes the sum count as used, so that the compiler can't drop the look-ups.
  benchmark::DoNotOptimize(sum);
  return ratio;
}

// The text of a key, against a look-up in a map of texts and a copy of what it finds.
RATIO(GetText, 1.5) {
  LoadAll();
  Language::instance().RefreshMyDict();
  auto& rows = ConfigLoader::Get<ConfLanguage>().dict;
  // The keys are views that own no characters, so the loaded rows must outlive the map.
  std::unordered_map<std::string_view, std::string> map;
  for (auto& row : rows) map.emplace(row.Id, row.EN);
  auto ids = ShuffledIds(rows);
  size_t sum = 0;
  double ratio = MeasureRatio(
      [&] {
        for (auto id : ids) sum += Language::GetLang(id).size();
      },
      [&] {
        for (auto id : ids) sum += std::string(map.find(id)->second).size();
      });
  benchmark::DoNotOptimize(sum);
  return ratio;
}

}  // namespace
