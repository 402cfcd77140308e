// Short tips that stack up: the newest stands at one place, older ones a step higher each, and every one
// fades away a second after it came. At most `MaxNum` tips are ever made.
#pragma once

#include <deque>
#include <vector>

#include "engine/motion/Tween.h"

class LogItemsPool {
 public:
  struct Place {
    int MaxNum;
    Vector3 InitPos;  // of the newest tip
    float Height;     // between two tips
    float InitLargeScale;
  };
  LogItemsPool() = default;
  LogItemsPool(SceneObject* prefab, SceneObject* parent, const Place& place)
      : Prefab(prefab), Parent(parent), place(place) {}

  // A new tip, to be filled by the caller right away.
  SceneObject* ShowOneItem();
  int ActiveCount() const { return static_cast<int>(ActiveObjects.size()); }

 private:
  struct LogItem {
    SceneObject* go;
    TweenHandle life, fade;
  };
  LogItem GetOneItem();
  void FadeOut(size_t index);
  void PlayItemsAnim();

  Ref<SceneObject> Prefab, Parent;
  Place place{};
  std::vector<LogItem> ActiveObjects;  // on the screen, oldest first
  std::deque<LogItem> DespawnObjects;  // fading or hidden, to be used again, oldest first
};
