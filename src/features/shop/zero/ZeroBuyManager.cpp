/*
 * Keeps the server's last word on the offer in ZeroBuyVO and adds purchases and claims to it as
 * they are confirmed, so that StateOf and IsClaimed can answer without a new request. Every reply
 * changes this copy first and sends its message last, so listeners may read the new state at once.
 * The HUD entry and the event page registered here lead to the same request for the whole state.
 */
#include "features/shop/zero/ZeroBuyManager.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/tables/PurchaseTables.h"
#include "features/events/ActivityManager.h"
#include "features/events/ActivityTemplate.h"
#include "hud/HudEntry.h"
#include "net/Ask.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "player/SwitchServerData.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ZeroBuyManager)

namespace {

const HudEntry entry{{.name = "BtnZeroBuy",
                      .place = HudPlace::Events,
                      .order = 47,
                      .icon = "ticket",
                      .caption = "zero_buy_1",
                      .open = [] { ZeroBuyManager::instance().OpenPanel(); },
                      .isShown = ZeroBuyManager::IsZeroBuyOpen,
                      .badge = [] { return int64_t{ActivityManager::instance().ShowZeroBuyRed}; },
                      .daily = PurchaseEveryDayTip::ZERO_BUY,
                      .changedBy = {MsgDef::MSG_LOAD_ACTIVITYLIST, MsgDef::MSG_ZEROBUY_REDPOINT_PUSH}}};

const EventPage events{{.templateId = ZeroBuyManager::EVENT_TYPE,
                        .ask = [](const ActivityPointer&) { ZeroBuyManager::instance().SendOpenUI(); }}};

}  // namespace

bool ZeroBuyManager::IsZeroBuyOpen() {
  constexpr int kOffer = 21;
  return SwitchServerData::instance().GetSwitchBool(kOffer) &&
         ActivityManager::instance().GetActivityOpen(EVENT_TYPE) > 0;
}

void ZeroBuyManager::Ask(const std::function<void()>& then) {
  ::Ask(this, ProtoDef::ZERO_BUY_OPEN_UI, pb::EmptyReq(), [this, then](const auto& told) {
    ZeroBuyVO = told;
    // Runs between the storing and the message, so the panel that OpenPanel opens finds ZeroBuyVO
    // filled.
    if (then) then();
    Dispatcher::Send(MsgDef::MSG_ZERO_BUY_OPEN_UI);
  });
}

void ZeroBuyManager::OpenPanel() {
  Ask([] { UIManager::instance().OpenUI(UIConst::zeroBuyPanel); });
}

void ZeroBuyManager::SendOpenUI() {
  Ask(nullptr);
}

void ZeroBuyManager::SendBuyHero(int id) {
  ::Ask(this, ProtoDef::ZERO_BUY_GET_HERO, Plain::Int32(id), [this](const auto& bought) {
    // Counts on the list having no entry with this id yet, since StateOf takes the first match.
    pb::ZeroBuyBuyItem& item = *ZeroBuyVO.add_buyitems();
    item.set_id(bought.param());
    item.set_state(1);
    // Without a row no reward is shown, but the purchase is still recorded and announced.
    if (auto* row = ConfigLoader::Row<ConfPurchaseReturn>(bought.param())) {
      Rewards::ShowRewardMsg(row->Reward);
    }
    Dispatcher::Send(MsgDef::MSG_ZERO_BUY_GET_HERO);
  });
}

void ZeroBuyManager::SendGetReward(int id) {
  ::Ask(this, ProtoDef::ZERO_BUY_GET_REWARD, Plain::Int32(id), [this](const auto& claimed) {
    // The id is enough, as IsClaimed looks for nothing else.
    ZeroBuyVO.add_charges()->set_id(claimed.param());
    if (auto* row = ConfigLoader::Row<ConfPurchaseTotal>(claimed.param())) {
      Rewards::ShowRewardMsg(row->Reward);
    }
    Dispatcher::Send(MsgDef::MSG_ZERO_BUY_GET_REWARD);
  });
}

int ZeroBuyManager::StateOf(int offer) const {
  const auto& bought = ZeroBuyVO.buyitems();
  auto found = std::ranges::find_if(bought, [offer](const auto& item) { return item.id() == offer; });
  // A pack that the server does not list counts as not bought.
  return found == bought.end() ? 0 : found->state();
}

bool ZeroBuyManager::IsClaimed(int reward) const {
  return std::ranges::any_of(ZeroBuyVO.charges(),
                             [reward](const auto& claimed) { return claimed.id() == reward; });
}
