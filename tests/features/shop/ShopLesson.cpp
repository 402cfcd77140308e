/*
 * Opens the VIP, shop and seven days panels as a lesson, with commands that make a player of
 * middling or rich means and events that may happen in between. What it holds is the lord's VIP
 * state and the state of the daily gift.
 */
#include "features/events/sevenday/SevenDayReward.h"
#include "features/hero/UserGeneral.h"
#include "features/shop/vip/VipShopRecord.h"
#include "proto/GeneralMsg.pb.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// The panel is a template argument, so each one gives a plain function that fits into the list
// below without a capture.
template<UIDataInfo& panel>
void Open() {
  UIManager::instance().OpenUI(panel);
}

const Lesson shops{{
    .open = {Open<UIConst::VipPanel>, Open<UIConst::vipShopPanel>, Open<UIConst::itemShopPanel>,
             Open<UIConst::eventItemShopPanel>, Open<UIConst::sevenDayRewadPanel>},
    .middling = "vip 2 3600",
    .rich = "vip 9 90000; add gold 100000; add 1000018 5000; train 1 3",
    .events = {"vip 5 20", "skip 86400"},
    .held =
        [](Held& held) {
          const pb::UserGeneralMsg& lord = UserGeneral::instance().UserGeneralMsg();
          held("vip", lord.viplevel(), lord.vippoints(), lord.vipexpiretime());
          held("seven days", SevenDayReward::instance().CanGetRewardDay,
               SevenDayReward::instance().CanGetReward());
        },
}};

}  // namespace
