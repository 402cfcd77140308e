// The city's wall: how sound it is, whether it burns, and the requests that mend it. Changes are told by
// "MSG_WALL_UPDATE"; when the wall is down, "MSG_WALL_DESTORY" follows.
#pragma once

#include <array>
#include <optional>

#include "core/Singleton.h"

namespace pb {
class UserWallMsg;
}

// Times are the server's.
struct UserWallMsg {
  int health = 0;               // of UserEnergy's CityWall
  int repairTime = 0;           // when the next repair is allowed
  int fireTime = 0;             // when the fire ends
  std::array<int, 4> heroes{};  // who defend it; 0 for an empty place
  int destoy = 0;               // 1 when it is down
  int fireSpeed = 0;
};

class UserWall : public BaseGameSingleton<UserWall> {
  COMPONENT(UserWall, BaseGameSingleton<UserWall>)
 public:
  // None until the server has told.
  const std::optional<UserWallMsg>& WallData() const { return wallData; }
  bool CanRepairWall() const;

  // For an item, or for gold instead.
  void RepairWall(int itemID, bool isImmediately);
  void ExtinguishingWall(int itemID, bool isImmediately);
  void GetWallInfo();

  void SetWall(const pb::UserWallMsg* userWall);
  void SetHero(int armyType, int heroId);  // who guards the place for this kind of troops, from 1

 protected:
  void OnStart() override;
  void ClearData() override { wallData.reset(); }

 private:
  void OnRecvLoginMsg(const Message& message);
  void OnGetWallInfoMsg(const Message& message);
  void OnGetEXTINGUISHINGMsg(const Message& message);

  std::optional<UserWallMsg> wallData;
};
