/*
 * Checks that a texture left alone for a while gives up its memory and still returns the same
 * pixels, also after a small update. Time passes through LetPass, which steps frames of one
 * second, grants spare time and waits for the file worker. Held is read before and after the rest
 * to see the drop.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/drawing/Canvas.h"
#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SpareTime.h"
#include "tests/TestFolder.h"

namespace {

// Megabytes that the device can't take back.
int64_t Held() {
  // A file of Linux; where it can't be opened the loop never runs and 0 comes back.
  std::ifstream file("/proc/self/smaps_rollup");
  for (std::string word; file >> word;) {
    int64_t kilobytes = 0;
    if (word == "Anonymous:" && file >> kilobytes) return kilobytes / 1024;
  }
  return 0;
}

void LetPass(int seconds) {
  for (int i = 0; i < seconds; ++i) {
    FrameLoop::Step(1);
    SpareTime::Use(1);
    FileWorker::Finish();
  }
}

}  // namespace

TEST(RestingPagesTest, PicturesThatDontChangeNeedNoMemoryAndStayAsTheyAre) {
  Files::SetPersistentFolder(TestFolder());
  constexpr int kSide = 1500;
  std::vector<uint32_t> pixels(kSide * kSide);
  for (size_t i = 0; i < pixels.size(); ++i)
    pixels[i] = 0xFF000000u | static_cast<uint32_t>(i * 2654435761u >> 8);
  const auto picture = Texture::FromPixels(kSide, kSide, pixels.data());
  LetPass(10);
  const int64_t before = Held();
  LetPass(60);
  // 1500 * 1500 pixels of 4 bytes are about 8.6 MB; the local vector counts in both readings.
  EXPECT_LE(Held(), before - 7);
  for (const auto& file : std::filesystem::directory_iterator(TestFolder())) {
    EXPECT_FALSE(file.path().filename().string().starts_with("pictures-")) << "a killed game would leave it";
  }
  EXPECT_EQ(picture->Pixels(), pixels);

  const uint32_t changed = 0xFF123456;
  picture->Update(7, 9, 1, 1, &changed);
  pixels[9 * kSide + 7] = changed;
  LetPass(100);
  EXPECT_EQ(picture->Pixels(), pixels);
}
