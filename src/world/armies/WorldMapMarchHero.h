// The badge over an army: the heroes who lead the march, one after the other, or a sign for an army that
// calls its allies together.
#pragma once

#include <vector>

#include "data/tables/HeroTables.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/motion/Tween.h"

class WorldMapMarchArmyBase;

class WorldMapMarchHero : public Component {
  COMPONENT(WorldMapMarchHero, Component, heroBorder, hero, heroIco, heroQuality, rallyMarch)
 public:
  // Without `update` it only comes back after Hide.
  void Show(const std::vector<const ConfHero::Item*>& heros, WorldMapMarchArmyBase* army, bool update);
  void Hide();

 private:
  void Place();
  void ShowHero();
  void ShowFace();
  void ShowSign();
  void updateHeroIco();
  void SetAlpha(float alpha);
  void Fade(float from, float to, std::function<void()> then);

  SceneObject* heroBorder = nullptr;  // what is placed over the column
  SceneObject* hero = nullptr;        // the portrait with its frame
  SpriteRenderer *heroIco = nullptr, *heroQuality = nullptr;
  SceneObject* rallyMarch = nullptr;

  Ref<WorldMapMarchArmyBase> army;
  std::vector<const ConfHero::Item*> heros;
  size_t currentIndex = 0;  // counts on; the hero shown is this one in the round
  std::string icon;         // of the hero shown
  bool isShown = false;     // it has been set up
  TweenHandle fade;
};
