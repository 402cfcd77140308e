/*
 * Keeps the player's chip count between the spins and the server's messages. A spin changes the
 * count here at once and stays in unheard until its answer comes, so that an older count from the
 * server can be corrected and a refused spin taken back. Whoever shows chips or ranking is told by
 * a message and reads the fields anew.
 */
#include "features/minigames/slots/SlotData.h"

#include "core/Login.h"
#include "core/MsgDef.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/GameSocketClient.h"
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

// With 1000 chips, a stake of 100 and 250 won, told is 1150 and change is 150: a message of 1000
// becomes 1150, one of 1150 stays as it is.
void SlotData::OnReceiveSlotInfo(const Message& message) {
  chip = GameBase::Packet::Read<pb::SlotMachineChipResp>(message).chip();
  // What the server counted before it heard of the spin lacks it.
  if (unheard && chip != unheard->told) chip += unheard->change;
  Dispatcher::Send(MsgDef::MSG_SLOT_INFO_UPDATE);
}

int SlotData::Awaited() {
  for (int request : {int{ProtoDef::SLOT_GAME_OVER}, int{ProtoDef::RESOURCE_BUY}, int{ProtoDef::C2S_ITEM_BUY},
                      int{ProtoDef::C2S_ITEM_USE}}) {
    if (GameSocketClient::instance().ContainCMD(request)) return request;
  }
  return 0;
}

// Ask Awaited first: the request carries the whole count, and unheard has room for a single spin.
void SlotData::Settle(int64_t stake, int64_t won) {
  chip += won - stake;
  Log::Info("老虎机发送：", chip, "   ", won);
  pb::SlotMachineReq request;
  request.set_newchip(chip);
  request.set_magnification(won);
  unheard = Spin{chip, won - stake};
  Ask(
      this, ProtoDef::SLOT_GAME_OVER, request, [this] { unheard.reset(); },
      [this](int status) {
        // Emptied whatever the status is, so that later counts from the server are taken as they
        // come.
        const auto spin = std::exchange(unheard, {});
        if (status == kUnanswered || !spin) return;  // the next login tells whether it counts
        chip -= spin->change;                        // a refused spin never was
        Dispatcher::Send(MsgDef::MSG_SLOT_INFO_UPDATE);
      });
}

void SlotData::AskForRanking() {
  Ask(this, ProtoDef::SLOT_RANK_INFO, pb::EmptyReq(), [this](const auto& ranking) {
    slotRankInfoList.clear();
    for (const pb::SlotRankInfoData& entry : ranking.slotranklist()) {
      slotRankInfoList.push_back(std::make_shared<const pb::SlotRankInfoData>(entry));
    }
    Dispatcher::Send(MsgDef::MSG_SLOT_RANK_INFO_UPDATE);
  });
}
