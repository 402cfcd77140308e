/*
 * Keeps bundle files in one folder and answers from a table of hashes whether a file there is the
 * one that the manifest has. Open fills the table from disk, Has compares a bundle with it, and
 * SetHash and Save bring it up to date after a Store or Recover has succeeded. Reading, checking
 * and writing whole bundles goes to the file worker, except for small files, which Has reads on
 * the spot. The table itself stays with the callers; the tasks get copies of what they need.
 */
#include "data/bundles/BundleCache.h"

#include <array>

#include "data/bundles/Version.h"
#include "data/bundles/VornStream.h"
#include "engine/files/AssetBundle.h"
#include "engine/files/Files.h"

namespace fs = std::filesystem;
using KUtils::FileUtils;
using KUtils::VornStream;

namespace {

constexpr char kVersion[] = "version";
constexpr char kHashFile[] = "hash.json";
// In bytes: a file of 65536 is still read and hashed by Has, one of 65537 is judged by its size
// alone.
constexpr int64_t kSmall = 64 << 10;

// A file that is missing or can't be asked gives -1, which keeps it apart from an empty one of
// size 0.
int64_t SizeOf(const fs::path& file) {
  std::error_code error;
  auto size = fs::file_size(file, error);
  return error ? -1 : static_cast<int64_t>(size);
}

// What a killed game was writing.
void DeleteUnfinished(const fs::path& folder) {
  std::error_code error;
  fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error);
  for (; !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
    if (entry->path().extension() == ".new") Files::Delete(entry->path());
  }
}

}  // namespace

fs::path BundleCache::Folder() {
  return Files::PersistentFolder() / "assets";
}
fs::path BundleCache::HashFile() {
  return Folder() / kHashFile;
}
fs::path BundleCache::FileOf(const std::string& bundle) {
  return Folder() / bundle;
}

// The hashes of the bundles share one JSON object with the entry "version", so a bundle of that
// name would overwrite it. One called "hash.json" would overwrite the table's own file.
bool BundleCache::CanHold(const std::string& bundle) {
  auto file = Files::Join(Folder(), bundle);
  if (!file) return false;
  bool isTaken = *file == HashFile() || bundle == kVersion;
  if (isTaken) Log::Warning("refused a bundle called ", bundle);
  return !isTaken;
}

bool BundleCache::Open() {
  static bool isTidy = false;
  // Once in a run: Open is called again by later attempts, when a ".new" file may belong to a
  // write still under way.
  if (!std::exchange(isTidy, true)) DeleteUnfinished(Folder());
  // Emptied first, so that after any return of false no hash from an earlier reading is left.
  hashes = Json::object();
  std::optional<std::string> text = Files::Read(HashFile());
  if (!text) return false;
  Json read = Json::parse(*text, nullptr, false);
  if (!read.is_object()) {
    Log::Warning(HashFile().native(), " is damaged; the bundles are looked through anew");
    return false;
  }
  if (JsonValue(read, kVersion, 0) < Version::BUNDLE_VERSION) return false;
  hashes = std::move(read);
  return true;
}

bool BundleCache::Has(const AssetBundleMeta& bundle) {
  if (JsonValue(hashes, bundle.name, 0) != bundle.hashValue) return false;
  if (!hashes.contains(bundle.name)) return true;  // a bundle of hash 0 is one that nobody has to fetch
  const fs::path file = FileOf(bundle.name);
  const int64_t size = SizeOf(file);
  // A manifest size of 0 or less means that the size isn't known; then it is enough that the file
  // exists.
  if (bundle.size > 0 ? size != bundle.size : size < 0) return false;
  return size > kSmall || IsGood(file, bundle);
}

bool BundleCache::IsGood(const fs::path& file, const AssetBundleMeta& bundle) {
  std::error_code none;
  // Taken before the bytes are read. If the file is replaced in between, the older time is noted,
  // and the next look reads it again.
  const Time written = fs::last_write_time(file, none);
  if (Checked(bundle.name) == written) return true;
  std::optional<std::string> bytes = Files::Read(file);
  if (!bytes || HashOf(*bytes) != bundle.hashValue) return false;
  SetChecked(bundle.name, written);
  return true;
}

std::shared_ptr<FileTask> BundleCache::Recover(const AssetBundleMeta& bundle) {
  fs::path file = FileOf(bundle.name);
  if (SizeOf(file) != bundle.size) return nullptr;
  return FileWorker::Start([file, sha256 = bundle.sha256](auto&) {
    return FileUtils::ComputeSha256(Files::Read(file).value_or("")) == sha256;
  });
}

std::shared_ptr<BundleCache::Storing> BundleCache::Store(const AssetBundleMeta& bundle, Source source) {
  auto storing = std::make_shared<Storing>();
  // The task owns copies of the name, size and SHA-256, since the manifest's entry may be gone
  // when it runs. The cheap test of the size comes before the SHA-256, and nothing is written
  // until both have passed. The fields of `storing` are filled in by the worker, so they are to be
  // read after its task is done.
  auto work = [file = FileOf(bundle.name), sha256 = bundle.sha256, size = bundle.size,
               source = std::move(source), storing](auto&) {
    std::optional<std::string> bytes = source();
    if (!bytes) {
      storing->error = "there is no such file";
    } else if (size > 0 && static_cast<int64_t>(bytes->size()) != size) {
      storing->error = Concat("size not right: ", bytes->size(), " bytes instead of ", size);
    } else if (FileUtils::ComputeSha256(*bytes) != sha256) {
      storing->error = "it isn't what the manifest tells";
    } else if (!Files::Write(file, *bytes)) {
      storing->error = "it can't be stored";
      storing->isWritable = false;
    } else {
      std::error_code none;
      storing->written = fs::last_write_time(file, none);
    }
    return storing->error.empty();
  };
  storing->task = FileWorker::Start(std::move(work));
  return storing;
}

std::optional<BundleCache::Time> BundleCache::Checked(const std::string& bundle) {
  auto found = checked.find(bundle);
  return found == checked.end() ? std::nullopt : std::optional(found->second);
}

void BundleCache::Save() {
  hashes[kVersion] = Version::BUNDLE_VERSION;
  // The table becomes text here, before the task starts, so later calls of SetHash don't touch
  // what the worker writes.
  FileWorker::Start([file = HashFile(), text = ToJson(hashes)](auto&) { return Files::Write(file, text); });
}

int32_t BundleCache::HashOf(std::string_view stored) {
  std::string_view signature = AssetBundle::kSignature;
  // Bytes that begin like the plain signature, or are too short to hold one, are hashed as they
  // stand.
  if (stored.size() < signature.size() || stored.substr(0, 2) == signature.substr(0, 2)) {
    return FileUtils::GetHash(stored);
  }
  int32_t key = VornStream::ReadHeadHash(stored, 4);
  // The stored signature differs from the plain one, so the constant is hashed in its place, and
  // only what follows is decoded. The hash is carried from part to part: 150000 remaining bytes go
  // through as 65536, 65536 and 18928.
  int32_t hash = FileUtils::GetHash(signature);
  stored.remove_prefix(signature.size());
  std::array<char, 1 << 16> part;
  while (!stored.empty()) {
    size_t size = stored.copy(part.data(), part.size());
    FileUtils::Decode(part.data(), size, key);
    hash = FileUtils::GetHash({part.data(), size}, hash);
    stored.remove_prefix(size);
  }
  return hash;
}
