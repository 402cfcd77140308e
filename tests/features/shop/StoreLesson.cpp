#include "features/shop/store/PurchasePanel.h"
#include "features/shop/store/pages/RechargePanel.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// What he has bought and what waits is the same here and at the server.
void Hold(Held& held) {
  const UserPurchase& store = UserPurchase::instance();
  for (const auto& [id, pack] : store.UserPurchaseDic) {
    held(Concat("pack ", id), pack->state(), pack->currenttimes(), pack->firstcharge());
  }
  for (const auto& [event, records] : store.RechargeActionDic) {
    for (const auto& [id, record] : records) held(Concat("goal ", id), record.num(), record.state());
  }
  held("daily chest", store.Purchase_DailySpe_RewardState);
  if (store.subscriptionInfoResp) held("subscription", store.subscriptionInfoResp->state());
}

const Lesson store{{.open = {[] { UIManager::Open(StorePage{}); }, [] { UIManager::Open(RechargePage{}); },
                             [] { UIManager::Open(StorePage{.type = MonthCard}); }},
                    .held = Hold}};

}  // namespace
