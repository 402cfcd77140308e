// The looks of the player's castle, name and troops: the copies that he owns, and the one that he wears in
// each place.
//
//   UserSkin::instance().GetCurSkinGroupByType(UserSkin::CASTLE)
//
// A skin is something to own, by its row of ConfPlayerSkin: for ever, or for a time that begins when a copy
// is activated. Its group, a row of ConfPlayerSkinGroup, is the look that it gives. Group 0 is the usual
// look.
//
// Changes are told by "MSG_SKIN_STATE_UPDATE".
#pragma once

#include <vector>

#include "core/Singleton.h"
#include "data/tables/PlayerTables.h"
#include "engine/values/OrderedMap.h"

class UserSkin : public BaseGameSingleton<UserSkin> {
  COMPONENT(UserSkin, BaseGameSingleton<UserSkin>)
 public:
  enum Type { NONE, CASTLE, BORDER, TROOPS };  // BORDER: around the portrait, the name and what is said
  enum State { NotOwned = 1, Waiting, Usable, Worn };  // Waiting: owned, but not activated
  static constexpr int kForEver = 2147483647;

  void ActivateAndTakeOnRequest(int skinId);
  void TakeOnRequest(int skinGroupId);
  void TakeOffRequest(Type type);
  void BuySkinByResourceRequest(int skinId);

  // Of a skin or a group, and of what it is in this place.
  State GetSkinState(Type type, int skinId) const;
  State GetSkinGroupState(Type type, int skinGroupId) const;
  int GetSkinCount(int skinId) const;                 // of the copies that aren't active
  int GetSkinGroupRemainTime(int skinGroupId) const;  // in seconds; 0 without an active copy, or kForEver
  // What is worn; 0: the usual look.
  int GetCurSkinByType(Type type) const;
  int GetCurSkinGroupByType(Type type) const;

  // None, with a line in the log, for a skin that the tables don't know.
  static const ConfPlayerSkinGroup::Item* GetSkinGroupExcel(int skinId);
  static Type GetTypeByExcelId(int skinId);
  static std::vector<int> GetSkinGroupListByType(Type type);  // in the order in which they are shown
  static std::vector<int> GetSkinListByGroupId(int skinGroupId);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  struct Copy {
    int64_t id = 0;
    int skinId = 0, activationTime = 0, endTime = 0;

    int RemainTime() const;
    bool IsActive() const { return RemainTime() > 0; }
  };
  struct Equip {
    int64_t id = 0;
    int skinId = 0;
  };
  template<class Record>
  void Own(const Record& record);
  void Wear(const Copy& copy);
  const Copy* First(int skinId, bool isWaiting) const;

  void OnRecvLoginPush(const Message& message);
  void OnRecvActivateAndTakeOn(const Message& message);
  void OnRecvTakeOn(const Message& message);
  void OnRecvTakeOff(const Message& message);
  void OnRecvPushDead(const Message& message);
  void OnRecvPushAdd(const Message& message);

  OrderedMap<int64_t, Copy> copies;
  OrderedMap<int, Equip> worn;  // by place
};
