// An SQLite file. Values travel as parameters, never as a part of a statement.
//
//   db.Execute("UPDATE talks SET read_at = ? WHERE id = ?", {now, id});
//
// What fails gives one line in the log, and false.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <string>
#include <variant>

struct sqlite3;
struct sqlite3_stmt;

class DbAccess {
 public:
  using Parameter = std::variant<int64_t, std::string>;

  explicit DbAccess(const std::filesystem::path& file);
  ~DbAccess();
  DbAccess(const DbAccess&) = delete;

  struct Row {
    sqlite3_stmt* statement;
    int64_t Number(int column) const;
    std::string Text(int column) const;
  };
  bool Execute(const char* sql, std::initializer_list<Parameter> parameters = {},
               const std::function<void(const Row&)>& row = {});
  // All of its statements or none.
  bool Transaction(const std::function<bool()>& statements);

 private:
  bool Failed(const char* what) const;
  sqlite3* db = nullptr;
};
