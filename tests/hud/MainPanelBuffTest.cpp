/*
 * Checks that an effect leaves the strip of icons by itself when its end is reached, that the next
 * one moves up, and that the strip is empty after the last. Effects come in as pushes, and the
 * strip is built from a layout written in the test.
 */
#include "hud/MainPanelBuff.h"

#include "proto/CommonMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

class MainPanelBuffTest : public PlayerTest {
 protected:
  static void Push(int effect, int seconds) {
    pb::UserStateMsg state;
    state.set_effectid(effect);
    state.set_endtime(kNow + seconds);
    Receive(ProtoDef::PUSH_USERSTATE, state);
  }
  // Seconds count from kNow, not from the last call. The twelve frames make 1.2 seconds, time for
  // the strip to notice.
  static void Pass(int seconds) {
    SetTime(kNow + seconds);
    for (int i = 0; i < 12; ++i) FrameLoop::Step(0.1f);
  }
};

TEST_F(MainPanelBuffTest, WhatIsOverGoesByItself) {
  LoadTables({{"ConfEffectBuff", "Id\tItemIcon\n5\tshield\n6\tsword\n"}});
  Layout::SetSource([](std::string_view) { return std::nullopt; });
  Start<UserState>();
  std::vector<std::string> faults;
  SceneObject* strip = Layout::Build(
                           "<MainPanelBuff width='180'><Image field='Node'><Image field='Icon'/>"
                           "<Label field='LabTime'/></Image></MainPanelBuff>",
                           "strip", faults)
                           ->Copy(UIManager::instance()._2DParent());
  Push(5, 60);
  Push(6, 90);
  auto icon = [&] { return strip->Descendant("Node/Icon")->Get<Image>()->SpriteName(); };
  EXPECT_EQ(icon(), "shield");
  Pass(60);
  EXPECT_EQ(icon(), "sword");
  Pass(90);
  EXPECT_FALSE(strip->Child("Node")->IsActiveSelf());
}

}  // namespace
