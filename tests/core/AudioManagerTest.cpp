/*
 * Plays effects, loops and music from real bundles and looks at the audio sources that result.
 * Clips arrive some frames after a sound is asked for, so the tests run frames until a source has
 * its clip or plays. The switches for music and sound reach the manager as a stored setting
 * followed by an event.
 */
#include "core/AudioManager.h"

#include <gtest/gtest.h>

#include "core/MsgDef.h"
#include "core/settings/GameSetting.h"
#include "core/settings/LocalDataManager.h"
#include "engine/scene/FrameLoop.h"
#include "standin/Folders.h"
#include "tests/data/BundleFixture.h"

namespace {

struct AudioManagerTest : BundleFixture {
  AudioManagerTest() : BundleFixture(Folders::Bundles()) { EXPECT_EQ(Update(), "msg_bundle_initsuccess"); }
  static void Turn(int option, bool isOn, std::string_view event) {
    // The value is stored before the event goes out, so a listener that reads the setting finds
    // the new one.
    LocalDataManager::SetCurBool(GameSetting::CommonSetting[option], isOn);
    Dispatcher::Send(event);
  }
  AudioManager& audio = AudioManager::instance();
};

}  // namespace

TEST_F(AudioManagerTest, EffectsTakeTurnsAndFollowTheSetting) {
  AudioSource* first = audio.PlayEffect(AudioManager::ui_button_click);
  ASSERT_TRUE(first);
  RunUntil([&] { return first->IsPlaying(); });
  EXPECT_EQ(first->Clip()->Name(), "U_001");
  audio.PlayEffect("no such sound");
  // Sources are handed out in turn, so asking until the first comes back counts the others. The
  // limit of 100 ends the loop if it does not come back.
  int others = 0;
  while (audio.PlayEffect(AudioManager::ui_button_back) != first && others < 100) ++others;
  EXPECT_GT(others, 2);
  EXPECT_LT(others, 100);

  SceneObject* building = SceneObject::Create("building");
  AudioSource* own = audio.PlayEffect(*building, AudioManager::building_finished);
  EXPECT_EQ(own, building->Get<AudioSource>());
  RunUntil([&] { return own->IsPlaying(); });
  EXPECT_TRUE(own->IsPlaying());
  EXPECT_EQ(audio.PlayEffect(""), nullptr);
  Turn(1, false, MsgDef::MSG_SOUND_SETTING_CHANGE);
  EXPECT_EQ(audio.PlayEffect(AudioManager::ui_button_click), nullptr);
}

TEST_F(AudioManagerTest, LoopsPlayOnceEachUntilTheyAreStopped) {
  LogLines log;
  auto playing = [&] {
    int count = 0;
    for (AudioSource* source : audio.object->AllInChildren<AudioSource>())
      count += source->Clip() && source->isLooping;
    return count;
  };
  audio.PlayLoopEffect("U_001");
  audio.PlayLoopEffect("U_001");
  EXPECT_EQ(playing(), 1);
  for (const char* name : {"U_002", "U_003", "U_004", "U_005"}) audio.PlayLoopEffect(name);
  // Four loops fit at once: U_005 is turned away with a log line, and gets its place once U_002
  // has been stopped.
  EXPECT_EQ(playing(), 4);
  EXPECT_EQ(log.Count("U_005"), 1);
  audio.StopLoopEffect("U_002");
  audio.PlayLoopEffect("U_005");
  EXPECT_EQ(playing(), 4);
}

TEST_F(AudioManagerTest, TheLastMusicAskedForPlays) {
  AudioSource* music = audio.object->InChildren<AudioSource>();
  audio.PlayBG(AudioManager::music_city);
  audio.PlayBG(AudioManager::music_world);
  RunUntil([&] { return music->Clip() != nullptr; });
  // The condition is never met, so this just lets time pass, in which a late music_city could
  // still replace music_world.
  RunUntil([] { return false; }, 20);
  EXPECT_EQ(music->Clip()->Name(), "music_world");
  EXPECT_TRUE(music->isLooping);
  Turn(0, false, MsgDef::MSG_MUSIC_SETTING_CHANGE);
  EXPECT_FALSE(music->IsRunning());
  // Switching the music on again resumes it without another PlayBG.
  Turn(0, true, MsgDef::MSG_MUSIC_SETTING_CHANGE);
  EXPECT_TRUE(music->IsRunning() && music->IsPlaying());
}
