// A picture file on its way to a texture. Any thread can read it, which is nearly all of the work; only the
// main thread makes the texture.
//
//   auto file = PictureFile::Read(bytes, name);  // none, with one log line, when it can't be read
//   std::shared_ptr<Texture> texture = file->ToTexture();
#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

class Texture;

class PictureFile {
 public:
  PictureFile(int width, int height, const uint32_t* pixels);  // as in Texture
  static std::unique_ptr<PictureFile> Read(std::string_view bytes, std::string_view name);
  std::shared_ptr<Texture> ToTexture() const;

 private:
  int width = 0, height = 0;
  std::vector<uint32_t> pixels;      // premultiplied; those of a small picture
  std::shared_ptr<Texture> texture;  // a large one has its own page from the start
};
