/*
 * Plays a clip of one second, built in memory, and moves the time on by frames to see when its
 * source falls silent.
 */
#include "engine/device/Audio.h"

#include <gtest/gtest.h>

#include "engine/scene/FrameLoop.h"

namespace {

// One second of silence, mono, 8 bit, 8000 samples a second.
std::string Wav() {
  // The length is given because the header holds zeros. Its sizes fit the samples: 0x1f40 is 8000,
  // and 0x1f64 is 8000 + 36.
  std::string header(
      "RIFF\x64\x1f\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x08\0data\x40\x1f\0\0", 44);
  return header + std::string(8000, '\x80');
}

}  // namespace

TEST(Audio, ASourceFallsSilentWithItsObjectAndGoesOnWithIt) {
  auto clip = AudioClip::FromFileBytes(Wav(), "U_001");
  ASSERT_TRUE(clip);
  EXPECT_EQ(clip->Name(), "U_001");
  EXPECT_NEAR(clip->Length(), 1, 0.01);

  auto* source = SceneObject::Create("sound")->Add<AudioSource>();
  source->Play();
  EXPECT_FALSE(source->IsPlaying()) << "there is no clip yet";
  source->SetClip(clip);
  source->Play();
  FrameLoop::Step(0.6f);
  EXPECT_TRUE(source->IsPlaying());
  source->SetActive(false);
  // Time doesn't count while the object is inactive: the clip has played 0.6 s before and after,
  // and ends at 1.2 s, not within these 5.
  FrameLoop::Step(5);
  EXPECT_TRUE(source->IsPlaying());
  source->SetActive(true);
  EXPECT_EQ(source->Clip(), clip);
  FrameLoop::Step(0.6f);
  EXPECT_FALSE(source->IsPlaying());

  source->isLooping = true;
  source->Play();
  FrameLoop::Step(5);
  EXPECT_TRUE(source->IsPlaying());
  source->Stop();
  EXPECT_FALSE(source->IsPlaying());
}

TEST(Audio, UnreadableBytesGiveNone) {
  EXPECT_FALSE(AudioClip::FromFileBytes("no sound", "x"));
  EXPECT_FALSE(AudioClip::FromFileBytes("", "x"));
}
