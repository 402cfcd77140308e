/*
 * Builds the tab bar of the recharge panel from the pack groups that still have something to buy,
 * with the gold as the last tab, and shows the page of the chosen tab. The vector of groups is the
 * map between the two: tab i stands for groups[i], and the index groups.size() is the gold. Show
 * and OnStoreChanged therefore renew groups before they call ListTabs, whose tab callback leads to
 * ShowTab. The pack asked for on opening waits in packToShow until a pack tab is shown.
 */
#include "features/shop/store/pages/RechargePanel.h"

#include <set>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PurchaseTables.h"

REGISTER_COMPONENT(RechargePanel)

namespace {

int OrderOf(int group) {
  auto* row = ConfigLoader::Row<ConfPurchaseBundleTab>(group);
  return row ? row->Order : 0;
}

// A recommended pack is looked for under the recommended tab, although GroupsOnSale can list its
// own tab as well.
int GroupOf(const ConfPurchaseBundle::Item& row) {
  return row.Recommend == 1 ? PurchaseSpecials::kRecommended : row.Tab;
}

// Those with something left to buy, the recommended ones first.
std::vector<int> GroupsOnSale() {
  // Many packs share a tab, so a set keeps each group once. It also leaves them in ascending
  // order, which the stable sort keeps for groups of equal Order.
  std::set<int> found;
  if (!UserPurchase::IsStoreOpen()) return {};
  for (const auto& [id, pack] : UserPurchase::instance().UserPurchaseDic) {
    auto* row = pack->type() == Specials ? ConfigLoader::Row<ConfPurchaseBundle>(id) : nullptr;
    if (!row || UserPurchase::IsSoldOut(*pack)) continue;
    // A pack whose tab has no row in the table adds no tab of its own, but it can still bring up
    // the recommended one.
    if (ConfigLoader::Row<ConfPurchaseBundleTab>(row->Tab)) found.insert(row->Tab);
    if (row->Recommend == 1 && pack->limited() > 0) found.insert(PurchaseSpecials::kRecommended);
  }
  std::vector<int> groups(found.begin(), found.end());
  std::ranges::stable_sort(groups, {}, [](int group) {
    // False sorts before true, so the recommended group leads whatever its Order is.
    return std::pair(group != PurchaseSpecials::kRecommended, OrderOf(group));
  });
  return groups;
}

std::string NameOf(int group) {
  auto* row = ConfigLoader::Row<ConfPurchaseBundleTab>(group);
  return row ? Language::GetLang(row->Name) : Language::GetLang("science_tip_2");
}

}  // namespace

void RechargePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERPURCHASE_UPDATE}, &RechargePanel::OnStoreChanged);
}

// A group whose last pack is gone takes its tab along, and the next one shows.
void RechargePanel::OnStoreChanged() {
  std::vector<int> now = GroupsOnSale();
  // With the same groups the bar and the chosen tab are left alone.
  if (now == groups) return;
  const auto chosen = static_cast<size_t>(std::max(baseTab->GetTab(), 0));
  // If the chosen group is gone, its index now belongs to the group that followed it. With groups
  // A, B, C and B chosen, losing B keeps index 1, which is now C. Losing C while it is chosen
  // gives min(2, 2) = 2, the gold.
  size_t next = std::min(chosen, now.size());
  // The gold was chosen, and its index moves with the number of groups.
  if (chosen >= groups.size()) next = now.size();
  if (chosen < groups.size()) {
    const auto same = std::ranges::find(now, groups[chosen]);
    if (same != now.end()) next = same - now.begin();
  }
  groups = std::move(now);
  baseTab->PlayAni = false;  // the bar stands already
  ListTabs(next);
}

void RechargePanel::Show(const RechargePage& page) {
  UserPurchase::instance().GetPurchaseData();
  groups = GroupsOnSale();
  packToShow = page.pack;
  // Without a pack to look for, the first tab opens. If there are no groups, index 0 is the gold
  // as well.
  size_t first = page.type == Gold ? groups.size() : 0;
  if (auto* row = ConfigLoader::Row<ConfPurchaseBundle>(page.pack); row && page.type != Gold) {
    const auto found = std::ranges::find(groups, GroupOf(*row));
    if (found != groups.end()) first = found - groups.begin();
  }
  ListTabs(first);
}

void RechargePanel::ListTabs(size_t chosen) {
  std::vector<BaseTabNewData> tabs;
  for (int group : groups) tabs.push_back({NameOf(group)});
  tabs.push_back({Language::GetLang("purchase_type_2")});
  baseTab->InitTab(
      "", Language::GetLang("purchase_pay"), tabs, static_cast<int>(chosen),
      [this](int tab) { ShowTab(tab); }, [this] { CloseSelf(); });
}

void RechargePanel::ShowTab(int tab) {
  const bool isGold = tab >= static_cast<int>(groups.size());
  specials->SetActive(!isGold);
  gold->SetActive(isGold);
  // The gold has no entry in groups, so this return also keeps groups[tab] below within its range.
  if (isGold) return gold->Show(0);
  // The exchange hands the pack over once. Later changes of tab pass 0 and don't jump back to it.
  specials->ShowPack(groups[tab], std::exchange(packToShow, 0));
}
