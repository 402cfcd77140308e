// The player's city: the requests that change it, and what the server says of it.
//
//   CityManager::instance().BuildingUpgradeRequest(building->id, false);
//
// Buildings change only when the server says so, except for their place while the player drags them. The
// buildings themselves and what the tables know of them are in CityBuildings, the ground in CityGrid.
//
// "MSG_BUILD_NEW" and "MSG_BUILD_UPDATEBYSERVER" carry the building; the second carries none when it was
// removed.
#pragma once

#include <span>

#include "city/CityGrid.h"
#include "core/Singleton.h"
#include "net/Granted.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"

class CityManager : public BaseGameSingleton<CityManager>, public CityGrid {
  COMPONENT(CityManager, BaseGameSingleton<CityManager>)
 public:
  // Once the server has agreed; otherwise the player is told why not.
  using Callback = Granted<>;

  // Sends nothing, and says so, when the ground has been taken meanwhile.
  void BuildingBuildRequest(const BaseBuilding& building, Callback callback = {});
  void BuildingUpgradeRequest(int64_t id, bool isImmediately, Callback callback = {});
  void BuildingCancelRequest(int64_t id);
  void BuildingMoveRequest(int64_t id, int pos);
  // To where they were dragged. Those that are where they were stay there.
  void BuildingsMoveRequest(const std::vector<BaseBuilding*>& list);
  // Boosts production for an item, or for gold.
  void BuildingResAddEffectRequest(int64_t id, int itemID, bool useGold);

  // Buildings that are not the player's yet, or no longer: clears them away, opens them, takes them back,
  // builds them up again.
  void BuildingRecoverRequest(std::span<const int64_t> ids, Callback callback = {});
  void BuildingUnlockRequest(int64_t id, Callback callback = {});
  void BuildingRecaptureRequest(int64_t id);
  void BuildingRestoreRequest(int64_t id);

  bool IsReinforceActice = false;  // allies' troops stand in the city
  bool WorldPointReBuild = false;  // the city had to move on the world map while the player was away

 protected:
  void OnStart() override;
  void OnLateFrame() override { removed.clear(); }
  void OnDestroy() override;
  void ClearData() override { IsReinforceActice = false; }

 private:
  void OnLoginMsg(const Message& message);
  void TakeIn(UserBuildingMsg entry);
  int64_t owner = 0;  // the player whose city this is
  void OnRecvBuildingBuildMsg(const Message& message);
  void OnRecvBuildingUpgradeMsg(const Message& message);
  void OnRecvBuildingMoveMsg(const Message& message);
  void OnBuildsMoveMsg(const Message& message);
  void BuildingResAddEffectResponse(const Message& message);
  void OnPushBuildingMsg(const Message& message);
  void AskForBuilding(Op<pb::Int64Req, pb::UserBuildingMsg> opcode, int64_t id);
  void UpdateBuilding(const pb::UserBuildingMsg& told);
  void OnRecvBuildingsMsg(const Message& message);
  void OnReinforceInfo(const Message& message);
  void OnWallDestroyed(const Message& message);
  void OnReapResource(const Message& message);
  void OnReapResources(const Message& message);
  void ClearBuilding();
};
