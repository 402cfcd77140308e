// One kind of content: reads its files under content/ and writes what the game loads.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

class ContentPacker {
 public:
  virtual ~ContentPacker() = default;

  // Faults name the file, the line and what is wrong. With any of them the packing fails as a whole.
  virtual void Pack(const std::filesystem::path& content, const std::filesystem::path& packed,
                    std::vector<std::string>& faults) const = 0;

 protected:
  static std::string ReadFile(const std::filesystem::path& path);
  // Leaves a file alone that holds this already.
  static void WriteFile(const std::filesystem::path& path, std::string_view bytes);
};
