#include "features/minigames/slots/SlotData.h"

#include "core/MsgDef.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/CommonMsg.pb.h"
#include "proto/CowboyMsg.pb.h"

REGISTER_COMPONENT(SlotData)

void SlotData::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::SLOT_INFO), &SlotData::OnReceiveSlotInfo);
}

// A reconnect keeps the chips, which the server may not tell again; another player has others.
void SlotData::ClearData() {
  if (std::exchange(owner, PlayerInfo::Uid()) == PlayerInfo::Uid()) return;
  chip = 0;
  slotRankInfoList.clear();
}

void SlotData::OnReceiveSlotInfo(const Message& message) {
  chip = GameBase::Packet::Read<pb::SlotMachineChipResp>(message).chip();
  Dispatcher::Send(MsgDef::MSG_SLOT_INFO_UPDATE);
}

// A spin that the server refuses hasn't taken place.
void SlotData::Settle(int64_t stake, int64_t won) {
  chip += won - stake;
  Log::Info("老虎机发送：", chip, "   ", won);
  pb::SlotMachineReq request;
  request.set_newchip(chip);
  request.set_magnification(won);
  // A refused spin never was, unless the next one has told the server of both.
  Ask(this, ProtoDef::SLOT_GAME_OVER, request, {}, [this, told = chip, change = won - stake](int) {
    if (chip != told) return;
    chip -= change;
    Dispatcher::Send(MsgDef::MSG_SLOT_INFO_UPDATE);
  });
}

void SlotData::AskForRanking() {
  Ask<pb::SlotRankInfoResp>(
      this, ProtoDef::SLOT_RANK_INFO, pb::EmptyReq(), [this](const pb::SlotRankInfoResp& ranking) {
        slotRankInfoList.clear();
        for (const pb::SlotRankInfoData& entry : ranking.slotranklist()) {
          slotRankInfoList.push_back(std::make_shared<const pb::SlotRankInfoData>(entry));
        }
        Dispatcher::Send(MsgDef::MSG_SLOT_RANK_INFO_UPDATE);
      });
}
