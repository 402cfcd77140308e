// The VIP shop stands in the store.
#include "city/ring/RingButtons.h"
#include "features/hero/UserGeneral.h"
#include "ui/UIConst.h"

namespace {

const RingButtons vipShop{
    {.name = "BtnShop_VIP",
     .icon = "vip",
     .caption = "shop_btn_2",
     .isOffered =
         [](const RingState& state) { return state.Is(BuildingType::STORE) && UserGeneral::IsVipOpen(); },
     .panel = &UIConst::vipShopPanel}};

}  // namespace
