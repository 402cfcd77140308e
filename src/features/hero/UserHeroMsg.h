// A hero of the player's, or one of whom he has no more than shards: the record that the server sends, and
// the rules of level, stars and power that go with it.
//
// UserHero keeps one record for each hero, and copies what the server sends into it. So whoever shares the
// record sees every change, also after a new login.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "data/tables/HeroTables.h"

namespace pb {
class UserHeroMsg;
}

struct UserHeroMsg {
  static constexpr int kNotOwned = -1;
  static constexpr int kMostStars = 20;  // more than the tables give anybody; each is an object on the screen

  int heroId = 0;
  int64_t heroExp = 0;  // inside the current level
  int heroStar = 0;
  int starProgress = 0;  // towards the next star
  int level = 0;
  int state = 0;   // kNotOwned; 0 and 1: free to march and to guard the wall
  int debris = 0;  // shards of the hero
  bool march = false;

  UserHeroMsg() = default;
  UserHeroMsg(int id, int level, int star) : heroId(id), heroStar(star), level(level) {}
  explicit UserHeroMsg(const pb::UserHeroMsg& other) { CloneFrom(other); }
  void CloneFrom(const pb::UserHeroMsg& other);

  // None for a hero that the tables don't know, of whom nothing else is known either.
  const ConfHero::Item* ConfigData() const;
  explicit operator bool() const { return ConfigData() != nullptr; }

  bool IsOwned() const { return state != kNotOwned; }
  bool CanCall() const;  // there are shards enough to summon him
  bool CanAttack() const { return IsOwned() && !march; }
  int CallCost() const;              // in shards
  std::string GetDebrisStr() const;  // shards he has and needs; empty for an owned hero
  int64_t GetMaxExp() const;         // what is missing to the highest level; below 1 there
  int MaxLevel() const;
  int MaxStar() const;
  int Power() const;
  int Troop() const;  // that he can lead

 private:
  mutable int maxStar = 0;  // once it is known
};

using HeroRecord = std::shared_ptr<UserHeroMsg>;
using HeroRecords = std::vector<HeroRecord>;
