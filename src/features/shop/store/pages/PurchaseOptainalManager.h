// Boxes whose contents the player picks himself: what he has picked for each kind of box, and the free one.
#pragma once

#include <array>

#include "core/Singleton.h"
#include "data/tables/PurchaseTables.h"
#include "proto/ActivityMsg.pb.h"

class PurchaseOptainalManager : public BaseGameSingleton<PurchaseOptainalManager> {
  COMPONENT(PurchaseOptainalManager, BaseGameSingleton<PurchaseOptainalManager>)
 public:
  static constexpr size_t kPicks = 5;  // for one box
  using Picks = std::vector<const ConfPurchaseOptionalShop::Item*>;

  static Picks SavedPicks(int boxType);  // kept on the device for each player
  static void SavePicks(int boxType, const Picks& picks);
  void ClaimFreeBox();

 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  void OnLoginPush(const Message& message);
  void OnInfo(const Message& message);
  void Take(const pb::ChooseActivityInfoResp& told);
  void OnOrdered(const Message& message);
  void SendPicks(const std::string& orderId);
  void SendWaiting(const Message&);

  pb::ChooseActivityInfoResp info;
  // What was picked for orders that the server hasn't confirmed yet, by their ids.
  struct Picked {
    int64_t player;
    pb::ChooseActivityOrderRep message;
    bool isUnderWay = false;
  };
  std::map<std::string, Picked> waiting;
};
