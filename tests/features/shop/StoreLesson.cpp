/*
 * Opens the store, its pages and the shops close to it as a lesson, and reports what the store
 * knows of packs, goals, the daily chest and the subscription. The events let payments be refused
 * or come late and recharge the account, so the purchases take different ways. The report is read
 * from UserPurchase alone.
 */
#include "data/RewardIds.h"
#include "features/shop/QuickShopPanel.h"
#include "features/shop/store/PurchasePanel.h"
#include "features/shop/store/pages/RechargePanel.h"
#include "features/shop/zero/ZeroBuyManager.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// What he has bought and what waits is the same here and at the server.
void Hold(Held& held) {
  const UserPurchase& store = UserPurchase::instance();
  for (const auto& [id, pack] : store.UserPurchaseDic) {
    held(Concat("pack ", id), pack->state(), pack->currenttimes(), pack->firstcharge());
  }
  // The records lie under their event, but are reported by their own id.
  for (const auto& [event, records] : store.RechargeActionDic) {
    for (const auto& [id, record] : records) held(Concat("goal ", id), record.num(), record.state());
  }
  held("daily chest", store.Purchase_DailySpe_RewardState);
  // Reported only once an answer about it has come.
  if (store.subscriptionInfoResp) held("subscription", store.subscriptionInfoResp->state());
}

// One plain function for each type of page, so that the list below needs no lambdas for them.
template<PurchaseType type>
void OpenPage() {
  UIManager::Open(StorePage{.type = type});
}

// Late payments may still be open when the events are over, so payments are set to come now for
// the settling.
const Lesson store{
    {.open = {[] { UIManager::Open(StorePage{}); }, [] { UIManager::Open(RechargePage{}); },
              [] { ZeroBuyManager::instance().OpenPanel(); },
              [] { QuickShop::OpenForResource(RewardIds::WOOD, 100'000'000); }, OpenPage<MonthCard>,
              OpenPage<OPTIONAL>, OpenPage<REBATE_2>, OpenPage<CONTINUOUS>, OpenPage<RECOMMEND>,
              OpenPage<FIRSTRECHARGE>, OpenPage<BUILDINGQUEUE>, OpenPage<TESCO>, OpenPage<Gold>,
              OpenPage<FOUND>, OpenPage<SUBSCRIPTION>, OpenPage<SMALL>, OpenPage<REBATE_1>},
     .events = {"payment refuse", "payment late", "recharge 100", "recharge 600"},
     .held = Hold,
     .settle = "payment now"}};

}  // namespace
