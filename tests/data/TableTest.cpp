/*
 * Turns small tab-separated texts into packed tables and checks what comes out: rows, lookups and
 * the wording of a refusal. A text goes through TableText::Pack, either directly, where the test
 * reads the faults itself, or by PackText and LoadTables, where each fault fails the test.
 * LoadTables replaces the shared source of ConfigLoader and loads anew, so lookups have to come
 * after it.
 */
#include <gmock/gmock.h>

#include "data/tables/BuildingTables.h"
#include "data/tables/SystemTables.h"
#include "tests/data/TableFixture.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// A text that suits a cell, different for each column and row.
std::string SampleCell(const TableColumn& column, int number) {
  // The values strain their types: Long goes beyond 32 bits, 0.1 has no exact binary form, and the
  // text holds a backslash and an n as two characters. For number 3 the map is "3:5 -3:3", with
  // two different keys.
  switch (column.type) {
    case ColumnType::Int:
      return Concat(-number);
    case ColumnType::Long:
      return Concat(5'000'000'000 + number);
    case ColumnType::Float:
      return Concat(number + 0.25f);
    case ColumnType::Double:
      return Concat(number + 0.1);
    case ColumnType::Text:
      return Concat("text \\n ", number);
    case ColumnType::Map:
      return Concat(number, ":5 ", -number, ":", number);
  }
  return "";
}

TEST(TableTest, EveryColumnOfEveryTableSurvivesPacking) {
  EXPECT_EQ(TableList::All().size(), 161u);
  EXPECT_EQ(TableList::Loaded().size(), 156u);
  for (const TableType* type : TableList::All()) {
    SCOPED_TRACE(std::string(type->name));
    ASSERT_EQ(type->columns[0].name, "Id");
    std::string text;
    for (const TableColumn& column : type->columns) text += Concat(text.empty() ? "" : "\t", column.name);
    // Runs on through the rows, which keeps the ids apart: with six columns and an Int id, the
    // rows start with -1, -7 and -13.
    int number = 1;
    for (int row = 0; row < 3; ++row) {
      for (const TableColumn& column : type->columns)
        text += Concat(number == 1 || &column == &type->columns[0] ? "\n" : "\t", SampleCell(column, number)),
            ++number;
    }
    text += '\n';
    PackedTable table(*type, PackText(std::string(type->name), text));
    EXPECT_EQ(TableText::Write(table), text);
  }
}

TEST(TableTest, RowsAreFoundByIdAndByColumns) {
  LoadTables({{"ConfBuilding",
               "Id\tBuildingType\tLevel\tLimit\tOutput\tCostResource\n"
               "# a comment\n\n"
               "30\t1\t2\t10; ;x;20\t1000001,50,900\t1000001:5 1000002:7\n"
               "-10\t1\t1\r\n"
               "20\t2\t1\t\t5,x\n"}});
  auto& buildings = ConfigLoader::Get<ConfBuilding>().dict;
  std::vector<int> ids;
  for (auto& row : buildings) ids.push_back(row.Id);
  // Rows keep the order of the text, not that of their ids; the comment and the blank line leave
  // no row.
  EXPECT_THAT(ids, ElementsAre(30, -10, 20));
  EXPECT_EQ(buildings.TryGetValue(11), nullptr);
  EXPECT_THROW(buildings.at(11), std::out_of_range);

  using Item = ConfBuilding::Item;
  const Item* row = buildings.First<&Item::BuildingType, &Item::Level>(1, 2);
  ASSERT_EQ(row, &buildings.at(30));
  EXPECT_EQ((buildings.First<&Item::BuildingType, &Item::Level>(2, 2)), nullptr);
  EXPECT_EQ(buildings.Where<&Item::BuildingType>(1).size(), 2u);
  // "10; ;x;20" gives 10 and 20, as parts that are no number are passed over. OutputSaved is
  // stricter and throws at "5,x", but not until it is called: loading let that cell through.
  EXPECT_THAT(row->Limits(), ElementsAre(10, 20));
  EXPECT_THAT(row->OutputSaved(), ElementsAre(1000001, 50, 900));
  EXPECT_THROW(buildings.at(20).OutputSaved(), std::invalid_argument);
  EXPECT_EQ(row->CostResource.ValueOr(1000002, 0), 7);
  // This row ends after Level, so its missing cells count as empty.
  EXPECT_TRUE(buildings.at(-10).CostResource.empty());
}

TEST(TableTest, FaultyTextsAreRefusedWithTheirPlace) {
  struct Case {
    const char *text, *fault;
  } cases[] = {
      {"Id\tGridX\n5\t1\n6\t2x\n", "x.tsv:3: GridX: \"2x\" is not a whole number"},
      {"Id\tGridX\n5\t99999999999\n", "x.tsv:2: GridX: "},
      {"Id\tCostItem\n5\t1:2 1:3\n", "x.tsv:2: CostItem: \"1:2 1:3\" is not a map"},
      {"Id\tCostItem\n5\t1:2,2:3\n", "x.tsv:2: CostItem: "},
      {"Id\n5\n6\n5\n", "x.tsv:4: Id: 5 stands already in x.tsv:2"},
      {"Id\n5\n005\n", "x.tsv:3: Id: "},
      {"Id\tGrid\n5\t1\n", "x.tsv:1: Grid: ConfBuilding has no such column"},
      {"Id\tGridX\tGridX\n", "x.tsv:1: GridX: the column stands twice"},
      {"GridX\n5\n", "x.tsv:1: Id: the column is missing"},
      {"Id\tGridX\n\t5\n", "x.tsv:2: Id: the row has no id"},
      {"Id\n5\t6\n", "x.tsv:2: the row has more cells"},
      {"# nothing\n", "no line that names the columns"},
  };
  for (auto& [text, fault] : cases) {
    std::vector<std::string> faults;
    EXPECT_EQ(TableText::Pack(*TableList::Find("ConfBuilding"), {{"x.tsv", text}}, faults), "");
    ASSERT_EQ(faults.size(), 1u) << text;
    EXPECT_THAT(faults[0], HasSubstr(fault));
  }
}

TEST(TableTest, TranslationsTakeTheSameValues) {
  std::vector<std::string> faults;
  const TableType& texts = *TableList::Find("ConfLanguage");
  std::string sound = "Id\tEN\tDE\tCN\na\t{0} of {1:n0}\t{1} und {0}\t\n";
  // Translations may change the order of the places, drop the format after the colon, or be empty.
  EXPECT_NE(TableText::Pack(texts, {{"x.tsv", sound}}, faults), "");
  EXPECT_EQ(TableText::Pack(texts, {{"x.tsv", sound + "b\t{0} left\t{0}\t{1}\n"}}, faults), "");
  EXPECT_THAT(faults, ElementsAre("x.tsv:3: CN: \"{1}\" takes other values than \"{0} left\""));
}

TEST(TableTest, DamagedDataIsRefused) {
  const TableType& type = *TableList::Find("ConfParameter");
  std::string good = PackText("ConfParameter", "Id\tValue\nResBoost\t5\nResLoad\t1,2\n");
  for (size_t at = 0; at < good.size(); ++at) {
    std::string bad = good;
    // One flipped bit in any byte, or a cut at any length down to nothing, must already stop the
    // constructor.
    bad[at] ^= 1;
    EXPECT_THROW(PackedTable(type, bad), std::runtime_error) << at;
    EXPECT_THROW(PackedTable(type, good.substr(0, at)), std::runtime_error) << at;
  }
  EXPECT_THROW(PackedTable(*TableList::Find("ConfLanguageType"), good), std::runtime_error);
}

TEST(TableTest, MapsOfCellsAddAndSubtract) {
  sintint own{{1, 10}};
  sintint copy = own;
  own.Add({{1, 5}, {2, 3}});
  EXPECT_EQ(own, (sintint{{1, 15}, {2, 3}}));
  EXPECT_EQ(copy, (sintint{{1, 10}}));
  // 10 - 4 gives 6, while key 3, which the left map lacks, is passed over and doesn't become -9.
  EXPECT_EQ((sintint{{1, 10}, {2, 7}}.Sub({{1, 4}, {3, 9}})), (sintint{{1, 6}, {2, 7}}));
}

}  // namespace
