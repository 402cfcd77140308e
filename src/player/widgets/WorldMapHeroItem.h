// A hero's place in a troop or formation: the hero, or an empty place to fill.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/lists/PooledLayouts.h"

namespace pb {
class HeroMsg;
}  // namespace pb
struct UserHeroMsg;

class WorldMapHeroItem : public Component {
  COMPONENT(WorldMapHeroItem, Component, sprite_heroType, sprite_heroIcon, sprite_heroQuality,
            sprite_heroQualityLeveBack, starTable, bianduiTable, label_heroName, label_heroName_sel,
            label_heroLevel, seled, addObject, haveHeroObject, delObject)
 public:
  static constexpr int kRemove = -1;  // a hero of this id is the sign to take one away

  // None, or one that nothing is known of, leaves an empty place. With `displayFormation` it shows the
  // numbers of the formations that the hero belongs to.
  void Init(const UserHeroMsg* heroData, bool displayFormation = false);
  void InitHero(const pb::HeroMsg& heroData);
  void InitAdd(bool isAdd);
  // In the place of his level: how many of the shards that summon him there are.
  void ShowShards(const std::string& shards, bool isEnough);
  void Sel(bool isseled) { seled->SetActive(isseled); }
  int HeroId() const { return heroId; }  // 0 while the place is empty
  bool IsOptional(std::string_view) const override { return true; }

 private:
  void ShowHero(int id, int stars, int level);

  Image* sprite_heroType = nullptr;
  Image* sprite_heroIcon = nullptr;
  Image* sprite_heroQuality = nullptr;
  Image* sprite_heroQualityLeveBack = nullptr;
  UITable_SLG* starTable = nullptr;
  UITable_SLG* bianduiTable = nullptr;
  Label* label_heroName = nullptr;
  Label* label_heroName_sel = nullptr;
  Label* label_heroLevel = nullptr;
  SceneObject* seled = nullptr;
  SceneObject* addObject = nullptr;
  SceneObject* haveHeroObject = nullptr;
  SceneObject* delObject = nullptr;
  int heroId = 0;
};
