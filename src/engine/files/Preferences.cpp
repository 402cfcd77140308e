/*
 * Keeps preferences in memory and writes them as one JSON file in the background. The first call
 * to TheStore loads the file; getters then read only the map. A change goes through NoteChange to
 * SaveSoon, which posts itself on the main thread until a write may start, while Save writes at
 * once and waits. The store has no lock, so calls must not overlap.
 */
#include "engine/files/Preferences.h"

#include <chrono>
#include <cmath>
#include <cstdlib>
#include <map>
#include <variant>

#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "engine/scene/MainThread.h"
#include "engine/values/Json.h"
#include "engine/values/Log.h"

namespace {

using Entry = std::variant<std::string, int32_t, float>;
using Steady = std::chrono::steady_clock;

struct Store {
  std::filesystem::path file;
  std::map<std::string, Entry, std::less<>> entries;
  bool isChanged = false;    // since the last write began
  bool isScheduled = false;  // a look at it waits on the main thread
  std::shared_ptr<FileTask> write;
  Steady::time_point lastWrite;
};

// Other kinds of values, such as null, true or a list, are skipped by Load, and so are gone after
// the next write.
std::optional<Entry> ToEntry(const Json& value) {
  if (value.is_string()) return value.get<std::string>();
  if (value.is_number_float()) return value.get<float>();
  if (value.is_number_integer()) return value.get<int32_t>();
  return std::nullopt;
}

// Adds to the entries, so they must be empty before. A missing file leaves them so.
void Load(Store& store) {
  auto bytes = Files::Read(store.file);
  if (!bytes) return;
  Json object = Json::parse(*bytes, nullptr, false);
  if (!object.is_object()) {
    // Moved aside, or the next write would replace what might still be rescued by hand.
    auto aside = store.file;
    aside += ".damaged";
    std::error_code error;
    std::filesystem::rename(store.file, aside, error);
    Log::Error(store.file.native(), " is damaged; starting without preferences, and keeping it as ",
               aside.filename().native());
    return;
  }
  for (auto& [key, value] : object.items()) {
    if (auto entry = ToEntry(value)) store.entries.emplace(key, std::move(*entry));
  }
}

std::string ToText(const Store& store) {
  Json object = Json::object();
  for (auto& [key, entry] : store.entries) {
    std::visit([&, &key = key](auto& value) { object.push_back({key, value}); }, entry);
  }
  // Text that isn't valid UTF-8 gets replacement characters; by default dump would throw.
  return object.dump(1, ' ', false, Json::error_handler_t::replace);
}

Store& TheStore() {
  // The store is never destroyed, because Save still needs it at exit.
  static Store* store = [] {
    std::atexit(&Preferences::Save);
    return new Store;
  }();
  if (store->file.empty()) {
    store->file = Files::PersistentFolder() / "preferences.json";
    Load(*store);
  }
  return *store;
}

void StartWrite(Store& store) {
  // Cleared before the write, not after: a change made while it runs sets it again and gets a
  // write of its own.
  store.isChanged = false;
  store.lastWrite = Steady::now();
  // The text is made here, so the worker never touches the store, and a later Open can't redirect
  // the write.
  store.write = FileWorker::Start(
      [file = store.file, text = ToText(store)](const FileTask&) { return Files::Write(file, text); });
}

// At most one write a second, and never two at once.
void SaveSoon() {
  Store& store = TheStore();
  store.isScheduled = false;
  if (!store.isChanged) return;
  // After a write at 0 s, a change at 0.3 s is looked at again and again until 1 s have passed and
  // that write has ended.
  bool isDue = Steady::now() - store.lastWrite >= std::chrono::seconds(1);
  if (isDue && (!store.write || store.write->IsDone())) {
    StartWrite(store);
  } else {
    store.isScheduled = true;
    MainThread::Post(&SaveSoon);
  }
}

void NoteChange(Store& store) {
  store.isChanged = true;
  // However many changes come before the next look, one post serves them all.
  if (store.isScheduled) return;
  store.isScheduled = true;
  MainThread::Post(&SaveSoon);
}

template<class T>
T Get(std::string_view key, T fallback) {
  Store& store = TheStore();
  auto found = store.entries.find(key);
  if (found == store.entries.end()) return fallback;
  // Nothing is converted: a number stored with SetInt gives GetFloat its fallback.
  const T* value = std::get_if<T>(&found->second);
  return value ? *value : fallback;
}

void Set(std::string_view key, Entry value) {
  Store& store = TheStore();
  auto found = store.entries.find(key);
  if (found == store.entries.end()) {
    store.entries.emplace(key, std::move(value));
  } else if (found->second != value) {
    found->second = std::move(value);
  } else {
    return;
  }
  NoteChange(store);
}

}  // namespace

std::string Preferences::GetString(std::string_view key, std::string_view fallback) {
  return Get(key, std::string(fallback));
}
int32_t Preferences::GetInt(std::string_view key, int32_t fallback) {
  return Get(key, fallback);
}
float Preferences::GetFloat(std::string_view key, float fallback) {
  return Get(key, fallback);
}

void Preferences::SetString(std::string_view key, std::string_view value) {
  Set(key, std::string(value));
}
void Preferences::SetInt(std::string_view key, int32_t value) {
  Set(key, value);
}
void Preferences::SetFloat(std::string_view key, float value) {
  Set(key, value);
}

bool Preferences::Has(std::string_view key) {
  return TheStore().entries.contains(key);
}

void Preferences::Delete(std::string_view key) {
  Store& store = TheStore();
  auto found = store.entries.find(key);
  if (found == store.entries.end()) return;
  store.entries.erase(found);
  NoteChange(store);
}

void Preferences::DeleteAll() {
  Store& store = TheStore();
  store.entries.clear();
  NoteChange(store);
}

void Preferences::Save() {
  Store& store = TheStore();
  // May start while another write is running: the worker keeps the order, so the newest text lands
  // last.
  if (store.isChanged) StartWrite(store);
  if (store.write && !store.write->IsDone()) FileWorker::Finish();
}

void Preferences::Open(const std::filesystem::path& file) {
  Store& store = TheStore();
  // Changes still waiting belong to the old file, so they are written before the entries and the
  // path are replaced.
  Save();
  store.entries.clear();
  store.file = file;
  Load(store);
}
