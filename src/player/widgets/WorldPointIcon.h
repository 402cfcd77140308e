// What stands on a point of the world map, as a picture in a panel.
#pragma once

#include "engine/widgets/Image.h"

class WorldPointIcon : public Component {
  COMPONENT(WorldPointIcon, Component, Sprite, sprite2D)
 public:
  void InitCastleIcon(int castleLevel, int skinGroupId);
  void InitResIcon(int mapResourceType);
  void InitSign(std::string_view sign);
  void InitBanditIcon() { InitSign("bandit"); }
  void InitAllianceBuildingIcon(int allianceBuildingId);
  void InitWorldBuildingIcon(int x, int y);
  void InitKingBattle();
  void InitBarbarian(int id);
  void InitAllianceBoss(int id);
  void InitRookieBoss(int id);

 private:
  // No name leaves the picture as it was.
  void Show(Image& shown, std::string_view name);

  Image* Sprite = nullptr;
  Image* sprite2D = nullptr;  // cities without a look of their own
};

// Turns its object into a link to a point of the world map.
class WorldPosSkip : public Component {
  COMPONENT(WorldPosSkip, Component, SkipPos)
 public:
  void SetPos(int x, int y);
  // Closes the topmost panel and goes there.
  void SkipPos();

 private:
  void OnTapped(class Collider*) { SkipPos(); }
  int mX = 0, mY = 0;
};
