#include "ContentPacker.h"

#include <fstream>
#include <iterator>
#include <system_error>

std::string ContentPacker::ReadFile(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

void ContentPacker::WriteFile(const std::filesystem::path& path, std::string_view bytes) {
  if (std::filesystem::exists(path) && ReadFile(path) == bytes) return;
  std::filesystem::create_directories(path.parent_path());
  std::ofstream file(path, std::ios::binary);
  if (!file.write(bytes.data(), bytes.size()).flush()) {
    throw std::filesystem::filesystem_error("can't write", path, std::make_error_code(std::errc::io_error));
  }
}
