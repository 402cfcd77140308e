// What a hero brings: his effects, and below them those that count in defence.
#pragma once

#include "player/widgets/SelectHeroAttItem.h"
#include "ui/lists/PooledLayouts.h"

class HeroEffects : public Component {
  COMPONENT(HeroEffects, Component, all, skillGa, skilldefGa, defenceTitle)
 public:
  void Clear();
  SelectHeroAttItem& Add(bool isDefence);
  void ShowAll(bool fromTop);  // after the last

 private:
  Table* all = nullptr;
  UITable_SLG *skillGa = nullptr, *skilldefGa = nullptr;
  SceneObject* defenceTitle = nullptr;
};
