// What the rows of the watch tower are made of: who is on his way, whom he meets, where and when.
#pragma once

#include <string>
#include <vector>

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "player/widgets/GeneralPhoto.h"
#include "player/widgets/WorldPointIcon.h"

namespace pb {
class WatchTowerPlayer;
class WatchTowerResp;
}  // namespace pb

namespace WatchTowerTexts {

// With the tag of his alliance and his level.
std::string PlayerName(const pb::WatchTowerPlayer& player);
// The player himself, or one of his alliance.
bool IsMeOrFriend(const pb::WatchTowerPlayer& player);
// From a certain level on the tower tells which troops an enemy has.
bool CanShowArmyInfo();
void OpenArmyInfo(int64_t marchId);

}  // namespace WatchTowerTexts

// A label that tells a place on the map and leads there.
class WatchTowerPlace : public Component {
  COMPONENT(WatchTowerPlace, Component, GoThere)
 public:
  void Show(int newX, int newY);
  void GoThere();
  std::vector<const ClassInfo*> Companions() const override { return {&Label::StaticClass()}; }

 private:
  int x = -1, y = -1;  // below 0: nobody knows
};

// A bar that runs to the end of a march's way or of a rally's wait, with the time that is left.
class WatchTowerClock : public Component {
  COMPONENT(WatchTowerClock, Component)
 public:
  // The text stands before the time. Hidden when there is no end.
  void Show(int64_t length, int64_t end, std::string text);
  void SetSprite(std::string_view sprite);  // of the bar
  std::vector<const ClassInfo*> Companions() const override { return {&ProgressBar::StaticClass()}; }

 private:
  void Tick();
  int64_t length = 0, end = 0;
  std::string text;
};

// One side of a march: who comes, or whom he meets.
class WatchTowerSide : public Component {
  COMPONENT(WatchTowerSide, Component, Bg, Photo, Icon, LabName, Place)
 public:
  // False when the tables don't know him.
  bool ShowSource(const pb::WatchTowerResp& march);
  bool ShowTarget(const pb::WatchTowerResp& march);
  // For a group of marches, which shows the faces by itself: a city is shown in place of its lord, and a camp
  // by its name in the tables.
  bool ShowTargetOfRally(const pb::WatchTowerResp& march);
  void GoThere() { Place->GoThere(); }
  bool IsOptional(std::string_view) const override { return true; }

 private:
  bool ShowRaider(const pb::WatchTowerPlayer& raider);
  bool ShowPoint(const pb::WatchTowerResp& march, bool isRally);
  void ShowFace(bool isPhoto);

  Image* Bg = nullptr;
  GeneralPhoto* Photo = nullptr;
  WorldPointIcon* Icon = nullptr;
  Label* LabName = nullptr;
  WatchTowerPlace* Place = nullptr;
};

// A place in a group: somebody's face, or free.
class WatchTowerPhoto : public Component {
  COMPONENT(WatchTowerPhoto, Component, Photo, Icon, No)
 public:
  void Show(const pb::WatchTowerPlayer& player);
  void ShowFree();
  // Whom a rally is against, who may be a boss.
  void ShowTarget(const pb::WatchTowerResp& rally);
  bool IsOptional(std::string_view) const override { return true; }

  // The members, so many free places, and nothing in the others.
  static void ShowGroup(const std::vector<WatchTowerPhoto*>& places,
                        const std::vector<pb::WatchTowerResp>& members, int free);

 private:
  void Choose(const Component* shown);

  GeneralPhoto* Photo = nullptr;
  WorldPointIcon* Icon = nullptr;
  Image* No = nullptr;
};
