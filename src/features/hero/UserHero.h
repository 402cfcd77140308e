// The player's heroes, and the requests that summon them, raise their stars and put them on the wall.
//
// "MSG_USERHERO_NEW" tells of a hero who has become the player's, with his record; "MSG_USERHERO_UPDATE" of
// any other change. A hero whose level has changed shows it in a window of its own.
#pragma once

#include <initializer_list>
#include <map>

#include "core/Singleton.h"
#include "features/hero/UserHeroMsg.h"

class Image;

class UserHero : public BaseGameSingleton<UserHero> {
  COMPONENT(UserHero, BaseGameSingleton<UserHero>, ContainHeroID, GetHeroClipCount)
 public:
  std::map<int, HeroRecord> MyHeros;  // by hero; also those of whom there are only shards

  HeroRecord GetData(int heroID);          // with a new record, not owned, for a hero never heard of; or none
  HeroRecord Find(int heroID) const;       // none when nothing is known of him
  bool ContainHeroID(int heroID) const;    // whether he is the player's
  int GetHeroClipCount(int heroId) const;  // shards
  HeroRecords GetOwnedHero() const;
  HeroRecords GetOwnedIdleHero(int armyType) const;
  HeroRecords GetWallHero() const;  // four, with none for an empty place

  // Those who can be summoned first, then by quality and level.
  static void SortHeroList(HeroRecords& heroes);
  static void SetHeroQuality(Image& sprite, int quality);           // his frame
  static void SetHeroQualityLevelBack(Image& sprite, int quality);  // what lies behind his level

  // Whether stars go by hero, in ConfHeroStarV2, and not by the columns of ConfHero. The server chooses.
  static bool IsSecondHero();
  // None when there is no such row.
  static const ConfHeroStarV2::Item* GetHeroStarV2Excel(int heroId, int star);
  static const ConfHeroShard::Item* GetHeroShardExcel(int heroId);

  enum Control { Summon = 3 };
  void HeroControl(int heroID, int type, int itemID = 0, int num = 0);
  void HeroWallControl(int heroID);  // he guards the place for his kind of troops
  void HeroWallDown(int heroID);
  void BuyHeroShard(int itemID);  // a row of ConfShopQuick
  void UpHeroStar(const UserHeroMsg& hero);

 protected:
  void OnStart() override;
  void ClearData() override { MyHeros.clear(); }

 private:
  void OnLogin(const Message& message);
  void OnHero(const Message& message);
  void OnLeftWall(const Message& message);
  template<class List>
  void UpdateHero(const List& heroes);
  HeroRecord Put(const UserHeroMsg& hero);  // none for one that the tables don't know

  std::map<int, HeroRecord> records;  // all that others may share, also before the last login
};
