/*
 * Checks that letters and sprites for which a frame has no time are made in later frames, and that
 * old pictures stay visible meanwhile. Each FrameLoop::Step opens a new frame with its own
 * allowance. The limit is shared, so both tests set it back to -1 at their end.
 */
#include "engine/drawing/PictureTime.h"

#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "engine/drawing/TexturePage.h"
#include "engine/scene/FrameLoop.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"
#include "engine/theme/Sprites.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/UiRoot.h"

TEST(PictureTime, WhatAFrameHasNoTimeForComesUpInTheNextOnes) {
  Display::Open({.width = 200, .height = 60, .title = "", .isHeadless = true});
  Canvas& canvas = Canvas::Main();
  TextLayout text;
  text.SetText("ἀβγδ");
  text.SetBox(TextFit::Free);
  const auto width = static_cast<float>(text.Width()), height = static_cast<float>(text.Height());
  PictureTime::Limit(0);
  // The -1 equals no count, so the loop runs at least once. Even with a limit of 0 a frame makes
  // one letter: four frames for four letters, and a fifth that finds nothing new. The cap of 20
  // ends the loop if that never happens.
  int frames = 0, made = -1;
  // One new letter a frame, until all are there.
  for (; made != Font::PicturesMade() && frames < 20; ++frames) {
    made = Font::PicturesMade();
    FrameLoop::Step(0.01f);
    canvas.Begin(nullptr, {0, 0, 0});
    text.Draw(canvas, {{4, 4}, {4, 4 + height}, {4 + width, 4 + height}, {4 + width, 4}});
    canvas.End();
    EXPECT_LE(Font::PicturesMade(), made + 1);
  }
  EXPECT_EQ(frames, 5);

  // The answer is taken before the wait, so it tells what was there at the moment of asking, and
  // the painting is done by the next call.
  auto paint = [](std::string_view name) {
    const bool isThere = SpriteLibrary::FindInTime(name) != nullptr;
    SpriteLibrary::AwaitPainter();
    return isThere;
  };
  FrameLoop::Step(0.01f);
  EXPECT_FALSE(paint("qxz_first")) << "another thread paints it";
  FrameLoop::Step(0.01f);
  EXPECT_FALSE(paint("qxz_second"));
  EXPECT_FALSE(paint("qxz_first")) << "the frame has no time to finish it";
  // Find ignores the limit and returns the picture in the same frame.
  EXPECT_NE(SpriteLibrary::Find("qxz_third"), nullptr) << "who needs it now gets it";
  FrameLoop::Step(0.01f);
  EXPECT_TRUE(paint("qxz_first"));
  // The frame's time went to finishing the first, so the second waits although it is painted.
  EXPECT_FALSE(paint("qxz_second"));
  EXPECT_TRUE(paint("qxz_first")) << "it is there already";
  PictureTime::Limit(-1);
}

TEST(PictureTime, PicturesStayWhileTheyArePaintedForAnotherSizeOfTheWindow) {
  Display::Open({.width = 667, .height = 375, .title = "", .isHeadless = true});
  auto* image = SceneObject::Create("sign", UiRoot::Create("UI", LayerUI, 10).object)->Add<Image>();
  image->SetSize(300, 300);
  image->SetSprite("icon_res_food");
  // The image covers the middle but not the corner, so different pixels mean that it is drawn. At
  // 667 by 375 the middle is index 187 * 667 + 333 = 125062.
  auto isShown = [] {
    FrameLoop::Step(0.01f);
    const TexturePage& screen = *Display::Screen();
    return screen.pixels[screen.height / 2 * screen.width + screen.width / 2] != screen.pixels[0];
  };
  EXPECT_TRUE(isShown());
  PictureTime::Limit(0.001f);
  // Twice the size calls for a new picture, which the tiny limit leaves hardly any time for;
  // something must still be shown.
  Display::Resize(1334, 750);
  EXPECT_TRUE(isShown());
  PictureTime::Limit(-1);
}
