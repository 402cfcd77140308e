/*
 * Converts tables between tab-separated text and their packed form. Pack sends the files of one
 * table through a single Reader, which takes the column names from the first line that is neither
 * empty nor a comment and hands the cells of later rows to a TableBuilder. Faults are collected
 * with file and line instead of stopping at the first, and a single new one makes Pack return an
 * empty string. Write goes the other way, from packed rows to text, and TakesSameValues checks
 * translations by the placeholders and tags they hold.
 */
#include "data/tables/TableText.h"

#include <algorithm>
#include <set>
#include <unordered_map>

#include "engine/text/Text.h"
#include "engine/values/Concat.h"

namespace {

// Leaves value untouched when the text does not parse.
template<class T>
bool Parse(std::string_view text, T& value) {
  auto parsed = Text::Parse<T>(text);
  if (parsed) value = *parsed;
  return parsed.has_value();
}

// Reads "1000001:50 1000002:20" as two entries. On failure the map may already hold the entries
// before the bad one, so callers must drop it.
bool ParseMap(std::string_view text, std::vector<sintint::Entry>& map) {
  for (std::string_view part : Text::Split(text, ' ')) {
    size_t colon = part.find(':');
    sintint::Entry entry;
    if (colon == part.npos || !Parse(part.substr(0, colon), entry.first) ||
        !Parse(part.substr(colon + 1), entry.second)) {
      return false;
    }
    // An id may stand only once: "5:1 5:2" is refused.
    for (const auto& [id, amount] : map) {
      if (id == entry.first) return false;
    }
    map.push_back(entry);
  }
  return true;
}

// A colour, an underline or a link (TextLayout.h); other brackets are text.
bool IsTag(std::string_view inside) {
  constexpr std::string_view kHexadecimal = "0123456789abcdefABCDEF";
  // Six hexadecimal digits are a colour, so "[ff0000]" is a tag while "[12]" stays text.
  return inside == "-" || inside == "u" || inside == "/u" || inside == "/url" || inside.starts_with("url=") ||
         (inside.size() == 6 && inside.find_first_not_of(kHexadecimal) == inside.npos);
}

// The places for values in a text, "{0" or "#{name", and its tags.
std::set<std::string_view> Marks(std::string_view text) {
  // A set, so neither order nor repetition counts. The views point into the text given, which must
  // outlive them.
  std::set<std::string_view> marks;
  // Only the part up to the bracket is dropped, so a "{0}" inside a link tag is found as well.
  for (size_t at; (at = text.find_first_of("{[")) != text.npos; text.remove_prefix(at + 1)) {
    std::string_view inside = text.substr(at + 1);
    if (text[at] == '{') {
      // The name ends at a format or the closing brace, so "{0:N2}" and "{0}" both give "{0".
      // Without an end it runs to the end of the text.
      const size_t length = std::min(inside.find_first_of(",:}"), inside.size());
      // A "#" belongs to the mark only before a name: "#{name}" gives "#{name", but "#{0}" gives
      // "{0" because the "#" is plain text there.
      const bool isNamed = at > 0 && text[at - 1] == '#' && !Text::Parse<int>(inside.substr(0, length));
      marks.insert(text.substr(at - isNamed, length + 1 + isNamed));
    } else if (inside = inside.substr(0, inside.find(']')); IsTag(inside)) {
      marks.insert(inside);
    }
  }
  return marks;
}

// Reads the files of one table, one line after the other.
class Reader {
 public:
  Reader(const TableType& type, std::vector<std::string>& faults)
      : type(type), builder(type), faults(faults) {}

  // Each file names its own columns, while ids and the builder carry on from file to file.
  void Read(const TableText::File& file) {
    fileName = file.name;
    columns.clear();
    std::string_view text = file.text;
    // A byte order mark would otherwise become part of the first column's name.
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    line = 0;
    for (std::string_view content : Text::Split(text, '\n')) {
      ++line;
      if (content.ends_with('\r')) content.remove_suffix(1);
      if (content.empty() || content.starts_with('#')) continue;
      if (columns.empty()) {
        ReadColumns(content);
        // Without sound columns the cells cannot be assigned, so the rest of the file is skipped.
        if (columns.empty()) return;
      } else {
        ReadRow(content);
      }
    }
    if (columns.empty()) Fault("", "there is no line that names the columns");
  }

  std::string Finish() const { return builder.Finish(); }

 private:
  void Fault(std::string_view column, std::string_view what) {
    faults.push_back(Concat(fileName, ":", line, ": ", column, column.empty() ? "" : ": ", what));
  }

  // Columns may stand in any order, and some may be left out, but not the first of the type, which
  // is the id. All faults of the line are reported before it is rejected.
  void ReadColumns(std::string_view content) {
    std::vector<const TableColumn*> found;
    bool isSound = true;
    for (std::string_view name : Text::Split(content, '\t')) {
      const TableColumn* column = type.Find(name);
      if (column == nullptr) {
        Fault(name, Concat(type.name, " has no such column"));
      } else if (std::find(found.begin(), found.end(), column) != found.end()) {
        Fault(name, "the column stands twice");
      } else {
        found.push_back(column);
        // Skips the line below the branches, which only the two faults may reach.
        continue;
      }
      isSound = false;
    }
    if (std::find(found.begin(), found.end(), &type.columns[0]) == found.end()) {
      Fault(type.columns[0].name, "the column is missing");
      isSound = false;
    }
    if (isSound) columns = found;
  }

  // A row may have fewer cells than there are columns; the missing ones are not set. After a bad
  // cell the reading goes on, to report the others too.
  void ReadRow(std::string_view content) {
    auto cells = Text::Split(content, '\t');
    if (cells.size() > columns.size()) return Fault("", "the row has more cells than there are columns");
    // Must come before the cells, as the setters name a column but no row.
    builder.AddRow();
    for (size_t i = 0; i < cells.size(); ++i) {
      if (columns[i] == &type.columns[0]) CheckId(cells[i]);
      if (!ReadCell(*columns[i], cells[i])) {
        // Indexed by the value of ColumnType, so the order must match that enum.
        static constexpr std::string_view kExpected[] = {
            "a whole number", "a whole number", "a number",
            "a number",       "a text",         "a map such as 1000001:50 1000002:20"};
        Fault(columns[i]->name,
              Concat('"', cells[i], "\" is not ", kExpected[static_cast<int>(columns[i]->type)]));
      }
    }
    // Catches a row that ends before its id column.
    for (size_t i = cells.size(); i < columns.size(); ++i) {
      if (columns[i] == &type.columns[0]) CheckId("");
    }
    CheckTranslations(cells);
  }

  void CheckTranslations(const std::vector<std::string_view>& cells) {
    // Without an EN column Find gives null, which is not among the columns, so the index becomes
    // their count and the next line returns.
    size_t english = std::find(columns.begin(), columns.end(), type.Find("EN")) - columns.begin();
    if (english >= cells.size()) return;
    for (size_t i = 0; i < cells.size(); ++i) {
      if (columns[i] == &type.columns[0] || cells[i].empty()) continue;
      if (!TableText::TakesSameValues(cells[i], cells[english])) {
        Fault(columns[i]->name, Concat('"', cells[i], "\" takes other values than \"", cells[english], '"'));
      }
    }
  }

  // Ids are compared across all files of the table. A numeric id is stored in its normal form, so
  // "5" and "05" clash; in a table with text keys they differ.
  void CheckId(std::string_view id) {
    if (id.empty()) return Fault(type.columns[0].name, "the row has no id");
    auto number = type.hasTextKey ? std::nullopt : Text::Parse<int>(id);  // "05" is 5
    auto [known, isNew] =
        ids.try_emplace(number ? Concat(*number) : std::string(id), Concat(fileName, ":", line));
    if (!isNew) Fault(type.columns[0].name, Concat(id, " stands already in ", known->second));
  }

  bool ReadCell(const TableColumn& column, std::string_view cell) {
    if (column.type == ColumnType::Text) {
      builder.SetText(column, cell);
      return true;
    }
    // An empty cell is no fault for a number or map; nothing is set.
    if (cell.empty()) return true;
    switch (column.type) {
      case ColumnType::Int:
        return ReadNumber<int>(column, cell);
      case ColumnType::Long:
        return ReadNumber<int64_t>(column, cell);
      case ColumnType::Float:
        return ReadNumber<float>(column, cell);
      case ColumnType::Double:
        return ReadNumber<double>(column, cell);
      // Only maps get here, since texts were handled above.
      default:
        break;
    }
    std::vector<sintint::Entry> map;
    if (!ParseMap(cell, map)) return false;
    builder.SetMap(column, map);
    return true;
  }
  template<class T>
  bool ReadNumber(const TableColumn& column, std::string_view cell) {
    T value;
    if (!Parse(cell, value)) return false;
    builder.SetNumber(column, value);
    return true;
  }

  const TableType& type;
  TableBuilder builder;
  // The caller's list, only appended to.
  std::vector<std::string>& faults;
  std::unordered_map<std::string, std::string> ids;  // to where they stand
  std::vector<const TableColumn*> columns;           // of the present file
  std::string fileName;
  // Counts skipped lines too, so it matches an editor's numbering.
  int line = 0;
};

// The cell must really hold a T; the column's type decides which.
template<class T>
const T& As(const char* cell) {
  return *reinterpret_cast<const T*>(cell);
}

}  // namespace

std::string TableText::Pack(const TableType& type, const std::vector<File>& files,
                            std::vector<std::string>& faults) {
  // The list may already hold faults of other tables; only new ones make this table fail.
  size_t before = faults.size();
  Reader reader(type, faults);
  for (const File& file : files) reader.Read(file);
  return faults.size() == before ? reader.Finish() : "";
}

// "{0} of {1}" and "{1}: {0}" agree; a translation without "{1}" does not.
bool TableText::TakesSameValues(std::string_view translation, std::string_view text) {
  return Marks(translation) == Marks(text);
}

std::string TableText::Cell(const char* row, const TableColumn& column) {
  const char* cell = row + column.offset;
  switch (column.type) {
    case ColumnType::Int:
      return Concat(As<int>(cell));
    case ColumnType::Long:
      return Concat(As<int64_t>(cell));
    case ColumnType::Float:
      return Concat(As<float>(cell));
    case ColumnType::Double:
      return Concat(As<double>(cell));
    case ColumnType::Text:
      return std::string(As<std::string_view>(cell));
    case ColumnType::Map:
      break;
  }
  // Joins the entries as ParseMap reads them; an empty map gives an empty cell.
  std::string text;
  for (auto [id, amount] : As<sintint>(cell)) text += Concat(text.empty() ? "" : " ", id, ":", amount);
  return text;
}

std::string TableText::Write(const PackedTable& table) {
  std::string text;
  for (const TableColumn& column : table.type.columns) text += Concat(text.empty() ? "" : "\t", column.name);
  text += '\n';
  for (size_t row = 0; row < table.Count(); ++row) {
    for (const TableColumn& column : table.type.columns) {
      // Compares the column's address, since the text already holds the header and cannot tell
      // which cell is first.
      if (&column != &table.type.columns[0]) text += '\t';
      text += Cell(table.Row(row), column);
    }
    text += '\n';
  }
  return text;
}
