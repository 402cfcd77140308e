/*
 * Keeps the list of tabs and the page beside it in step. Opening the store, choosing a tab and
 * news from the server each lead to ListTabs, which rebuilds the rows from what is listed just
 * then and settles curType. ShowDetailData relies on both, so it runs afterwards. Pages are loaded
 * when first needed and kept by type in AllDetails.
 */
#include "features/shop/store/PurchasePanel.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "features/events/ActivityManager.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(PurchaseLeftItem)
REGISTER_COMPONENT(PurchasePanel)

// ---- tabs

void PurchaseLeftItem::Show(const PurchaseTabRow& tab) {
  type = tab.kind->type;
  isChosen = tab.isChosen;
  chosen->SetActive(isChosen);
  const std::string title =
      tab.kind->title ? tab.kind->title() : Language::GetLang(Concat("purchase_type_", type));
  for (Label* label : labels) label->SetText(title);
  redPoint->InitType(type);
}

void PurchaseLeftItem::SelTrue() {
  // A tap on the chosen tab sends nothing, so its page isn't shown from the start again.
  if (!isChosen) MsgDef::MSG_PURCHASETAB_CHANGE.Send(type);
}

// ---- the panel

namespace {

// What the player sees when he hasn't asked for a page, or for one that isn't on offer.
int BestTab() {
  // The order here is the preference: the first type that is listed wins. Each type named must
  // have a tab, since the result of Of is used at once.
  for (PurchaseType type : {FIRSTRECHARGE, RECOMMEND, TESCO, MonthCard, FOUND}) {
    if (PurchaseTab::Of(type)->isListed()) return type;
  }
  // With no tab marked as chosen, ListTabs falls back to the first one listed.
  return 0;
}

}  // namespace

void PurchasePanel::OnCreate() {
  loopGrid->CreateScrollView<PurchaseLeftItem>(&Tabs);
  Listen(MsgDef::MSG_PURCHASETAB_CHANGE, &PurchasePanel::OnTab);
  RefreshOn({MsgDef::MSG_USERPURCHASE_UPDATE, MsgDef::MSG_FIRSTCHAGE_UPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST},
            &PurchasePanel::OnStoreChanged);
}

void PurchasePanel::Show(const StorePage& page) {
  UserPurchase::instance().GetPurchaseData();
  const PurchaseTab::Kind* wanted = PurchaseTab::Of(page.type);
  const bool isOffered = wanted && wanted->isListed();
  curType = isOffered ? page.type : BestTab();
  curDetailId = isOffered ? page.detail : 0;
  // Without old rows, ListTabs counts the previous place as 0 and so falls back to the first tab.
  // Without the old line, the marquee starts anew even if its text is the same as last time.
  Tabs.clear();
  marquee.clear();
  ListTabs();
  ShowDetailData();
  const auto found = std::ranges::find(Tabs, true, &PurchaseTabRow::isChosen);
  if (found != Tabs.end()) loopGrid->MoveToIndex(static_cast<int>(found - Tabs.begin()), 8);
}

// Where an offer is over, the tab that followed it is chosen.
void PurchasePanel::ListTabs() {
  // The place must be taken before the rows are cleared. With tabs A, B, C and B chosen it is 1;
  // if B is over, A and C remain and C is chosen. If C was chosen and is over, 2 is cut to 1 and B
  // is chosen.
  const auto before = std::ranges::find(Tabs, true, &PurchaseTabRow::isChosen) - Tabs.begin();
  Tabs.clear();
  for (const PurchaseTab::Kind& kind : PurchaseTab::All()) {
    if (kind.isListed()) Tabs.push_back({&kind, kind.type == curType});
  }
  labNo->SetActive(Tabs.empty());
  const bool isListed = std::ranges::any_of(Tabs, &PurchaseTabRow::isChosen);
  if (!isListed && !Tabs.empty()) {
    PurchaseTabRow& next = Tabs[std::min(before, std::ssize(Tabs) - 1)];
    next.isChosen = true;
    curType = next.kind->type;
    // The detail was meant for the page that is gone and would mean something else to its
    // neighbour.
    curDetailId = 0;
  }
  loopGrid->RefreshData();
}

void PurchasePanel::OnTab(const Message& message) {
  curType = MsgDef::MSG_PURCHASETAB_CHANGE.In(message);
  ListTabs();
  ShowDetailData();
}

// An offer that is over takes its tab along, unless its next round begins at once.
void PurchasePanel::OnStoreChanged() {
  // Between two rounds the rows stay as they are, so a tab doesn't vanish only to come back.
  if (ActivityManager::instance().AwaitsRound()) return;
  const int before = curType;
  ListTabs();
  // A page that is kept hears of changes by its own RefreshOn, so only the marquee is left to do
  // here. ShowDetailData enters the type into AllDetails even before the page has arrived, so news
  // that comes during loading doesn't load it again.
  if (curType != before || !AllDetails.contains(curType)) return ShowDetailData();
  ShowMarquee();
}

// Another line begins anew.
void PurchasePanel::ShowMarquee() {
  const PurchaseTab::Kind* kind = PurchaseTab::Of(curType);
  std::string line;
  if (kind && !Tabs.empty()) {
    line = kind->currentMarquee    ? kind->currentMarquee()
           : kind->marquee.empty() ? ""
                                   : Language::GetLang(kind->marquee);
  }
  runLight->SetActive(!line.empty());
  // A line that hasn't changed keeps running from where it is.
  if (line != marquee && !line.empty()) runLight->InitLight(line);
  marquee = std::move(line);
}

void PurchasePanel::ShowDetailData() {
  for (auto& [type, page] : AllDetails) {
    // An entry is empty while its page is loading or after loading has failed.
    if (page) page->SetActive(false);
  }
  const PurchaseTab::Kind* kind = PurchaseTab::Of(curType);
  BtnInfo->SetActive(kind && kind->hasRules);
  ShowMarquee();
  if (!kind || Tabs.empty()) return;
  // The detail counts for one showing; choosing the tab again later passes 0.
  const int detail = std::exchange(curDetailId, 0);
  if (PurchaseDetailPanel* page = AllDetails[curType]) {
    page->SetActive(true);
    return page->Show(detail);
  }
  const std::string name(kind->page);
  AssetLoader::LoadAsset<SceneObject>(
      name,
      [this, name, detail](SceneObject* stored) {
        SceneObject* made = stored ? stored->Copy(detailTr) : nullptr;
        auto* page = made ? made->Get<PurchaseDetailPanel>() : nullptr;
        // The entry stays empty, so the next choice of the tab tries to load the page again.
        if (!page) return;
        made->GetOrAdd<BundleRequire>()->Init(name);
        AllDetails[curType] = page;
        page->purchasePanel = this;
        page->Show(detail);
        ResetPanelDepth();
      },
      false);
}

void PurchasePanel::BtnInfoClick() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang(Concat("purchase_type_", curType)),
                                     Language::GetLang(Concat("purchase_des_", curType)));
}
