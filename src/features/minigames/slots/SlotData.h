// The player's chips, and the ranking of those who won most.
#pragma once

#include <memory>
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
  void AskForRanking();  // answered by "MSG_SLOT_RANK_INFO_UPDATEs"

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnReceiveSlotInfo(const Message& message);
  int64_t owner = 0;  // whose chips they are
};
