// Tables as people write them: a tab-separated text whose first line names the columns.
//
//   Id       Name  CostResource             Icon
//   1010101  1001  1000001:200 1000002:150  castle
//
// Lines that begin with "#" and empty lines are skipped. Columns may stand in any order, and those left out
// are zero or empty, as are empty cells. A map is written as above. Texts stand as they are; a line break in
// a text is \n.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/tables/PackedTable.h"

class TableText {
 public:
  struct File {
    std::string name;  // for messages
    std::string text;
  };

  // The stored form of the files' rows together. Every fault is reported with file, line and column, and then
  // the result is empty: a cell of the wrong type, an unknown or doubled column, a doubled id.
  static std::string Pack(const TableType& type, const std::vector<File>& files,
                          std::vector<std::string>& faults);

  // Whether a translation has the places for values and the tags of its text, in any order. With others it
  // would show bare braces, or lack a number.
  static bool TakesSameValues(std::string_view translation, std::string_view text);

  static std::string Write(const PackedTable& table);
  // A row's cell as it is written in the text.
  static std::string Cell(const char* row, const TableColumn& column);
};
