/*
 * Finds the game's folders and reads, replaces and deletes files. Each folder is worked out at its
 * first use unless a setter came before, and one mutex guards all three. Write goes through
 * CreateFolder and WriteAll and ends with a rename; Join checks names before they become paths.
 */
#include "engine/files/Files.h"

#include <SDL_filesystem.h>
#include <SDL_rwops.h>
#include <SDL_stdinc.h>
#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <mutex>

#include "engine/values/Log.h"

namespace {

std::mutex folderMutex;
// Without a value until asked for or set. An empty path is a value too, so a folder that wasn't
// found isn't looked for again.
std::optional<Files::Path> persistentFolder, packagedFolder, externalFolder;

// Takes over the text and frees it; null becomes an empty path.
Files::Path FromSdl(char* text) {
  Files::Path path = text ? text : "";
  SDL_free(text);
  return path;
}

// One write may take only part of the bytes or be interrupted by a signal, so it goes on until
// none are left. The fsync puts the contents on the disk before Write renames the file.
bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    ssize_t written = write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) return false;
    bytes.remove_prefix(static_cast<size_t>(written));
  }
  return fsync(file) == 0;
}

}  // namespace

Files::Path Files::PersistentFolder() {
  std::lock_guard lock(folderMutex);
  if (!persistentFolder) persistentFolder = FromSdl(SDL_GetPrefPath("", "Marchland"));
  return *persistentFolder;
}

void Files::SetPersistentFolder(Path folder) {
  std::lock_guard lock(folderMutex);
  persistentFolder = std::move(folder);
}

bool Files::IsWritable(const Path& folder) {
  // CreateFolder accepts an empty path, so that is ruled out first.
  return !folder.empty() && CreateFolder(folder) && access(folder.c_str(), W_OK) == 0;
}

Files::Path Files::PackagedFolder() {
  std::lock_guard lock(folderMutex);
  // On Android there is no such folder: a path without a root is looked up inside the app package.
  if (!packagedFolder) packagedFolder = FromSdl(SDL_GetBasePath()) / "packaged";
  return *packagedFolder;
}

void Files::SetPackagedFolder(Path folder) {
  std::lock_guard lock(folderMutex);
  packagedFolder = std::move(folder);
}

Files::Path Files::ExternalFolder() {
  std::lock_guard lock(folderMutex);
  // Set on every Android device.
  const char* external = std::getenv("EXTERNAL_STORAGE");
  if (!externalFolder) externalFolder = external ? external : "";
  return *externalFolder;
}

void Files::SetExternalFolder(Path folder) {
  std::lock_guard lock(folderMutex);
  externalFolder = std::move(folder);
}

std::optional<std::string> Files::Read(const Path& file) {
  std::error_code error;
  // Opening a folder for reading can succeed on some systems, so it is turned away here.
  if (std::filesystem::is_directory(file, error)) return std::nullopt;
  SDL_RWops* stream = SDL_RWFromFile(file.c_str(), "rb");
  if (!stream) return std::nullopt;
  std::string bytes(static_cast<size_t>(std::max<Sint64>(SDL_RWsize(stream), 0)), '\0');
  size_t read = SDL_RWread(stream, bytes.data(), 1, bytes.size());
  SDL_RWclose(stream);
  if (read != bytes.size()) {
    Log::Error(file.native(), " can't be read to its end");
    return std::nullopt;
  }
  return bytes;
}

bool Files::Write(const Path& file, std::string_view bytes) {
  static std::atomic<int> writes{0};
  if (!CreateFolder(file.parent_path())) return false;
  Path beside = file;
  // The counter gives each call a file of its own, even when two threads write the same one:
  // "a.json" goes through "a.json.1.new", then "a.json.2.new".
  beside += Concat(".", ++writes, ".new");
  int out = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0644);
  bool isWritten = out >= 0 && WriteAll(out, bytes);
  // Kept at once, as close and unlink may change errno.
  int reason = errno;
  // An error can show up as late as in close; then the old file must stay.
  if (out >= 0 && close(out) != 0 && isWritten) isWritten = false, reason = errno;
  if (isWritten && rename(beside.c_str(), file.c_str()) != 0) isWritten = false, reason = errno;
  if (!isWritten) {
    Log::Error(file.native(), " can't be written: ", std::strerror(reason));
    unlink(beside.c_str());
  }
  return isWritten;
}

bool Files::Exists(const Path& path) {
  std::error_code error;
  return std::filesystem::exists(path, error);
}

bool Files::CreateFolder(const Path& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  // A bare file name has an empty parent path, which means the current folder and needs no
  // creating.
  if (error && !folder.empty()) {
    Log::Error("the folder ", folder.native(), " can't be created: ", error.message());
    return false;
  }
  return true;
}

bool Files::Delete(const Path& path) {
  std::error_code error;
  std::filesystem::remove_all(path, error);
  if (error) Log::Error(path.native(), " can't be deleted: ", error.message());
  return !error;
}

std::optional<Files::Path> Files::Join(const Path& folder, std::string_view name) {
  // Normalised first, so that only a leading ".." can still lead out: "a/../b" becomes "b" and
  // passes, "a/../../b" becomes "../b" and is refused. A root would replace the folder in `folder
  // / inner`, and a zero byte would cut the path short in system calls.
  Path inner = Path(name).lexically_normal();
  bool isInside = !inner.empty() && inner != "." && *inner.begin() != ".." && !inner.has_root_path() &&
                  name.find('\0') == std::string_view::npos;
  if (!isInside) {
    Log::Warning("refused a file name that points out of its folder: \"", name, "\"");
    return std::nullopt;
  }
  return folder / inner;
}
