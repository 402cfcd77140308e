// Shows a piece of layout with the shared widgets, and touches it as a player does.
#pragma once

#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "ui/UIManager.h"

class UiFixture : public testing::Test {
 protected:
  ~UiFixture() override {
    for (const Ref<SceneObject>& object : shown) {
      if (object) object->DestroyNow();
    }
    Steps(1);
  }
  // The panel that the layout's root stands for.
  template<class T>
  T* Show(std::string_view xml) {
    std::vector<std::string> faults;
    SceneObject* stored = Layout::Build(xml, "sample", faults);
    for (const std::string& fault : faults) ADD_FAILURE() << fault;
    shown.emplace_back(stored->Copy(UIManager::instance()._2DParent()));
    Widget::ArrangePending();
    return shown.back()->Get<T>();
  }
  static void Steps(int count, float seconds = 1 / 60.0f) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(seconds);
  }
  static Vector2 PixelOf(const SceneObject* object) {
    Widget::ArrangePending();
    auto* area = object->Get<Collider>();
    Vector3 place = area ? object->ToWorld(area->Center()) : object->Position();
    return UIManager::instance().Camera_2D().WorldToScreen(place);
  }
  // What has just come up under the last tap takes no other.
  static void Look() { Steps(1, 0.3f); }
  static void Tap(const SceneObject* object) {
    Vector2 pixel = PixelOf(object);
    Input::FingerDown(0, pixel);
    Input::FingerUp(0, pixel);
    Steps(1);
  }
  static void Drag(const SceneObject* object, Vector2 pixels, int frames = 4) {
    Vector2 from = PixelOf(object);
    Input::FingerDown(0, from);
    for (int i = 1; i <= frames; ++i) {
      Input::FingerMove(0, from + pixels * (static_cast<float>(i) / static_cast<float>(frames)));
      Steps(1);
    }
    Input::FingerUp(0, from + pixels);
    Steps(1);
  }

 private:
  std::vector<Ref<SceneObject>> shown;
};
