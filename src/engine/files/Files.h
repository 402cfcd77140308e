// The device's files: the player's own data, and what came with the app.
//
// Nothing here throws. What fails is logged in one line that names the file, and the return value tells.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

class Files {
 public:
  using Path = std::filesystem::path;

  // Where the game keeps its own files; by default in the user's data folder.
  static Path PersistentFolder();
  static void SetPersistentFolder(Path folder);
  // Whether files can be written into a folder, which is created if need be.
  static bool IsWritable(const Path& folder);
  // What was shipped with the app, read only; by default "packaged" beside the program.
  static Path PackagedFolder();
  static void SetPackagedFolder(Path folder);
  // Where the phone's store leaves files that were too large for the app. Empty where there is no such place.
  static Path ExternalFolder();
  static void SetExternalFolder(Path folder);

  // The whole file; none, without a log line, when there is no such file.
  static std::optional<std::string> Read(const Path& file);
  // Replaces the whole file, creating its folder. It is written beside itself and renamed, so that a reader,
  // or the next start after a power cut, finds either the old file or the new one.
  static bool Write(const Path& file, std::string_view bytes);

  static bool Exists(const Path& path);
  static bool CreateFolder(const Path& folder);  // with its parents
  // A file, or a folder with all it holds. What doesn't exist counts as deleted.
  static bool Delete(const Path& path);

  // A name from outside (a manifest, a reply) inside a folder; none when the name is empty or points out of
  // the folder.
  static std::optional<Path> Join(const Path& folder, std::string_view name);
};
