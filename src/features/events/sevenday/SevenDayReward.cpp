/*
 * Keeps the list of sign-in rewards and works out which day is the current one. A successful login
 * asks the server for the list, and a push may bring it again; both end in SetInfo, which rebuilds
 * the whole state and announces it, so that the HUD button can update. A claim changes that same
 * state when its reply arrives and announces it too.
 */
#include "features/events/sevenday/SevenDayReward.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "features/events/sevenday/SevenDayRewadPanel.h"
#include "hud/HudEntry.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(SevenDayReward)

namespace {

const HudEntry button{{
    .name = "BtnSevenReward",
    .place = HudPlace::Events,
    .order = 20,
    .icon = "chest_3",
    .caption = "sevenday_hud",
    .open = [] { UIManager::instance().OpenUI(UIConst::sevenDayRewadPanel); },
    .isShown = [] { return SevenDayReward::instance().CanGetReward(); },
    .daily = PurchaseEveryDayTip::SEVEN_REWARD,
    .changedBy = {MsgDef::MSG_SEVENDAY_REWARD},
}};

}  // namespace

void SevenDayReward::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &SevenDayReward::OnLogin);
  Listen(Packet(ProtoDef::PUSH_SEVENDAYLOGININFO), &SevenDayReward::OnInfo);
}

void SevenDayReward::OnLogin(const Message&) {
  GetSevenDayRewardInfo();
}

void SevenDayReward::GetSevenDayRewardInfo() {
  Ask(this, ProtoDef::GETSEVENLOGININFOREQ, pb::GetSevenLoginInfoReq(),
      [this](const auto& told) { SetInfo(told); });
}

void SevenDayReward::OnInfo(const Message& message) {
  const GameBase::Packet& packet = GameBase::Packet::Of(message);
  // A push with a Status other than 0 is dropped unread, so the list known so far stays.
  if (packet.Status == 0) SetInfo(packet.Read<pb::GetSevenLoginInfoResp>());
}

void SevenDayReward::SetInfo(const pb::GetSevenLoginInfoResp& told) {
  Datas.clear();
  CanGetRewardDay = 0;
  int lastGot = 0;
  for (const pb::SevenLoginInfo& day : told.infos()) {
    Datas[day.day()] = day;
    if (day.state() == pb::SevenLoginInfo::CAN) CanGetRewardDay = day.day();
    if (day.state() == pb::SevenLoginInfo::GOT) lastGot = std::max(lastGot, day.day());
  }
  // With days 1 and 2 claimed and day 3 not yet claimable, this gives 2. A nonzero CanGetRewardDay
  // is therefore no proof that something waits, which is why CanGetReward looks at the day's state
  // as well.
  if (CanGetRewardDay == 0) CanGetRewardDay = lastGot;
  Dispatcher::Send(MsgDef::MSG_SEVENDAY_REWARD);
}

bool SevenDayReward::CanGetReward() const {
  auto* day = Datas.TryGetValue(CanGetRewardDay);
  return day && day->state() == pb::SevenLoginInfo::CAN;
}

void SevenDayReward::GetReward() {
  if (!CanGetReward()) return;
  // The day is captured by value, because SetInfo may move CanGetRewardDay or rebuild Datas before
  // the reply arrives.
  Ask(this, ProtoDef::GETSEVENLOGINREWARDREQ, pb::GetSevenLoginRewardReq(), [this, day = CanGetRewardDay] {
    if (auto* claimed = Datas.TryGetValue(day)) claimed->set_state(pb::SevenLoginInfo::GOT);
    if (auto* panel = UIManager::instance().Get<SevenDayRewadPanel>(UIConst::sevenDayRewadPanel)) {
      panel->ShowGetReward(day);
    }
    Dispatcher::Send(MsgDef::MSG_SEVENDAY_REWARD);
  });
}
