/*
 * Reads, writes and lists files for the packing and derives bundle names from folders.
 */
#include "ContentPacker.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <system_error>

namespace fs = std::filesystem;

std::string ContentPacker::ReadFile(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

void ContentPacker::WriteFile(const fs::path& path, std::string_view bytes) {
  // A file with the same content is left untouched, so its modification time stays.
  if (fs::exists(path) && ReadFile(path) == bytes) return;
  fs::create_directories(path.parent_path());
  std::ofstream file(path, std::ios::binary);
  // Flushing brings out errors that buffering would otherwise hide until the file is closed.
  if (!file.write(bytes.data(), bytes.size()).flush()) {
    throw fs::filesystem_error("can't write", path, std::make_error_code(std::errc::io_error));
  }
}

std::vector<fs::path> ContentPacker::FilesIn(const fs::path& folder, std::string_view extension) {
  std::vector<fs::path> files;
  // With an error code, a missing folder gives an empty list instead of an exception.
  std::error_code none;
  for (const auto& entry : fs::recursive_directory_iterator(folder, none)) {
    if (entry.path().extension() == extension) files.push_back(entry.path());
  }
  // Directory order differs between systems; sorting makes the result repeatable.
  std::sort(files.begin(), files.end());
  return files;
}

std::string ContentPacker::BundleOf(std::string_view kind, const fs::path& folder) {
  std::string name(kind);
  for (const fs::path& part : folder) {
    // Kind "ui" and folder "a/b" give "ui_a_b"; "." gives just "ui".
    if (part != ".") name += "_" + part.string();
  }
  return name;
}
