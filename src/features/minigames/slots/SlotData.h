// The player's chips, and the ranking of those who won most.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "core/Singleton.h"
#include "features/minigames/slots/SlotUtils.h"

namespace pb {
class SlotRankInfoData;
}

class SlotData : public BaseGameSingleton<SlotData> {
  COMPONENT(SlotData, BaseGameSingleton<SlotData>)
 public:
  int64_t chip = 0;
  SlotDefines::GameState gameState = SlotDefines::Idle;
  std::vector<std::shared_ptr<const pb::SlotRankInfoData>> slotRankInfoList;

  // Takes the stake, adds what was won and tells the server. The chips won are a part of the new count.
  void Settle(int64_t stake, int64_t won);
  // The request whose answer has to be heard first, since each spin tells the server of all chips; 0: none.
  static int Awaited();
  void AskForRanking();  // answered by "MSG_SLOT_RANK_INFO_UPDATEs"

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnReceiveSlotInfo(const Message& message);

  struct Spin {
    int64_t told, change;  // the chips after it, and what it brought
  };
  std::optional<Spin> unheard;  // the spin that the server hasn't answered yet
  int64_t owner = 0;            // whose chips they are
};
