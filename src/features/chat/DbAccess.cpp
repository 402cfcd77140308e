/*
 * Wraps one SQLite connection. Execute prepares a statement, binds its parameters, steps through
 * the rows and finalizes it; Transaction builds on it. A file that can't be opened leaves `db`
 * null, and every later Execute then returns false.
 */
#include "features/chat/DbAccess.h"

#include <sqlite3.h>

#include "engine/values/Log.h"

DbAccess::DbAccess(const std::filesystem::path& file) {
  constexpr int kBusyMilliseconds = 1000;
  if (sqlite3_open(file.c_str(), &db) != SQLITE_OK) {
    // SQLite usually hands out a handle even when opening fails. It holds the error text, so it is
    // logged first and closed afterwards.
    Failed("opening the chat's database");
    sqlite3_close(db);
    db = nullptr;
    return;
  }
  sqlite3_busy_timeout(db, kBusyMilliseconds);
  Execute("PRAGMA journal_mode = WAL");  // a commit then waits for no disk
  Execute("PRAGMA synchronous = NORMAL");
}

DbAccess::~DbAccess() {
  sqlite3_close(db);
}

bool DbAccess::Failed(const char* what) const {
  Log::Error(what, " failed: ", sqlite3_errmsg(db));
  return false;
}

int64_t DbAccess::Row::Number(int column) const {
  return sqlite3_column_int64(statement, column);
}

std::string DbAccess::Row::Text(int column) const {
  auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
  // A NULL column gives an empty string. The explicit length keeps zero bytes inside the text.
  return text ? std::string(text, sqlite3_column_bytes(statement, column)) : std::string();
}

bool DbAccess::Execute(const char* sql, std::initializer_list<Parameter> parameters,
                       const std::function<void(const Row&)>& row) {
  if (!db) return false;
  sqlite3_stmt* prepared = nullptr;
  if (sqlite3_prepare_v2(db, sql, -1, &prepared, nullptr) != SQLITE_OK) return Failed(sql);
  const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, sqlite3_finalize);
  int place = 0;
  for (const Parameter& parameter : parameters) {
    // SQLite counts parameters from 1.
    ++place;
    if (auto* number = std::get_if<int64_t>(&parameter)) {
      sqlite3_bind_int64(prepared, place, *number);
    } else {
      const auto& text = std::get<std::string>(parameter);
      // SQLITE_STATIC makes no copy, so the parameters must outlive the stepping below, as the
      // caller's list does.
      sqlite3_bind_text(prepared, place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
    }
  }
  int step;
  while ((step = sqlite3_step(prepared)) == SQLITE_ROW) {
    if (row) row({prepared});
  }
  return step == SQLITE_DONE || Failed(sql);
}

bool DbAccess::Transaction(const std::function<bool()>& statements) {
  // SQLite refuses a BEGIN inside an open transaction, so a nested call returns false without
  // running its statements.
  if (!Execute("BEGIN")) return false;
  if (statements() && Execute("COMMIT")) return true;
  Execute("ROLLBACK");
  return false;
}
