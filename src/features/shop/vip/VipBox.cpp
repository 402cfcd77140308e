/*
 * Decides whether a VIP box can be taken, is locked or is already taken, and draws the button or
 * label that fits. VipLevelBox holds just a level and a kind, and works out its state, reward and
 * price anew from the player's data and the tables at each call. VipBox keeps a copy of one, set
 * by Init, and Refresh can then be called again and again to follow the clock.
 */
#include "features/shop/vip/VipBox.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/ShopTables.h"
#include "engine/widgets/Button.h"
#include "features/hero/UserGeneral.h"
#include "features/shop/store/UserPurchase.h"
#include "proto/GeneralMsg.pb.h"
#include "sdk/StorePrices.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(VipBox)

namespace {

const ConfVipBundle::Item* BundleOf(int level) {
  auto* row = ConfigLoader::Row<ConfVip>(level);
  return row ? ConfigLoader::Row<ConfVipBundle>(row->Exchange) : nullptr;
}

// Negative once the time has passed. At exactly 0 the free box still counts as taken.
int SecondsToNext() {
  return UserGeneral::instance().UserGeneralMsg().vipnextrewardtime() - TimeUtils::GetCurrentTimeSec();
}

}  // namespace

VipLevelBox::State VipLevelBox::GetState() const {
  const UserGeneral& lord = UserGeneral::instance();
  const int own = lord.UserGeneralMsg().viplevel();
  // Asked first, so that a bought box stays Taken even when the VIP time has run out.
  if (!isFree && lord.IsVipRechargeBoxHaveBuy(level)) return Taken;
  // With an own level of 5, the free box of level 4 is locked while the paid one of level 4 can be
  // bought. At level 6 both are locked.
  if (!lord.IsVipActive() || (isFree ? own != level : own < level)) return Locked;
  return isFree && SecondsToNext() >= 0 ? Taken : Ready;
}

// The two kinds take their reward from different tables: the free one from the level's own row,
// the paid one from the bundle that row points to. A missing row gives 0.
int VipLevelBox::Reward() const {
  auto* row = ConfigLoader::Row<ConfVip>(level);
  auto* bundle = BundleOf(level);
  if (isFree) return row ? row->Reward : 0;
  return bundle ? bundle->Reward : 0;
}

std::string VipLevelBox::Price() const {
  auto* bundle = BundleOf(level);
  return bundle ? StorePrices::GetPrice(bundle->Price) : "";
}

void VipLevelBox::Take() const {
  if (isFree) return UserGeneral::instance().VipGetFreeRequest();
  auto* bundle = BundleOf(level);
  // A level without a bundle has nothing to order, so the call does nothing.
  if (bundle) UserPurchase::instance().BuyTmpPurchaseData(PurchaseType::VIP, bundle->Id, bundle->Price);
}

void VipLevelBox::TellLock() const {
  const int own = UserGeneral::instance().UserGeneralMsg().viplevel();
  // For a locked box of the player's own level, the level can't be the reason, so the VIP time is
  // what is missing. Otherwise the message names the level needed. The paid box below follows the
  // same thought with all levels up to his.
  if (isFree) return own == level ? UIManager::Tell("vip_panel_6") : UIManager::Tell("vip_panel_7", level);
  own >= level ? UIManager::Tell("vip_panel_8") : UIManager::Tell("vip_panel_9", level);
}

// ---- as it is shown

void VipBox::Init(const VipLevelBox& shown) {
  box = shown;
  const std::string offer = box.isFree ? Language::GetLang("general_upgrade_panel_5") : box.Price();
  // Both buttons get the same text, since Refresh shows at most one of them.
  labReady->SetText(offer);
  labLocked->SetText(offer);
  auto* ready = btnReady->Get<Button>();
  ready->lookTime = box.isFree ? 0.3f : 1.5f;
  ready->SetSprites(box.isFree ? "button_confirm" : "button_gold");
  Refresh();
}

void VipBox::Refresh() {
  const VipLevelBox::State state = box.GetState();
  // A paid box without a price hides both buttons, so nothing without a price can be pressed. The
  // label for a taken box doesn't depend on this.
  const bool isOffered = box.isFree || !box.Price().empty();
  btnReady->SetActive(isOffered && state == VipLevelBox::Ready);
  btnLocked->SetActive(isOffered && state == VipLevelBox::Locked);
  labTaken->SetActive(state == VipLevelBox::Taken);
  if (state != VipLevelBox::Taken) return;
  // The free box counts down to the next one, while the bought one has a fixed text.
  labTaken->SetText(box.isFree ? TimeUtils::GetDDHHMMSS(std::max(SecondsToNext(), 0))
                               : Language::GetLang("vip_box_bought"));
}

void VipBox::Take() {
  box.Take();
  // Called right after the request is made, without waiting for its outcome. The callback may be
  // empty.
  if (onTaken) onTaken();
}
