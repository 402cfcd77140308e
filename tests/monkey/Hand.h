// What a quick child does with a finger, two fingers and the keyboard: anything, anywhere, twice.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/values/Math.h"

class Button;
class SceneObject;

class Hand {
 public:
  static void Act();  // one deed
  static void Tap(Vector2 place, int frames = 1);
  // Where it takes a tap on the screen; none while it is out of sight or covered.
  static std::optional<Vector2> Reach(const SceneObject& object);
  // Presses the first button of a panel.
  static void PressOneOf(const SceneObject& panel);

  struct Place {
    std::string path;
    Vector2 pixel;
  };
  // The buttons that take a tap where they stand.
  static std::vector<Place> ButtonsIn(const SceneObject& panel);
  static std::string PathOf(const SceneObject& object);

 private:
  static void PressButton();
  static void TouchSomething();
  static void Drag();
  static void Pinch();
  static void Type();
  static void GoBack();
  static void Visit();
  static void OpenFeature();
  static void OpenPanel();
  static void ChangeScene();
};
