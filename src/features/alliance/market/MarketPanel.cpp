/*
 * Holds the selection for the next trip and switches between three pages, of which one is active
 * at a time. The pages find this panel among their parents and call back into it to change page or
 * store a selection. Messages about the alliance, a started trade or new data close the panel or
 * bring it back to the trip page.
 */
#include "features/alliance/market/MarketPanel.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "ui/WhileShown.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/Travel.h"

REGISTER_COMPONENT(MarketPanel)

void MarketPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_MARKET_NEW_MERCHANT}, &MarketPanel::ShowMerchant);
  WhileShown::Listen(this, MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, &MarketPanel::OnAllianceChanged);
  WhileShown::Listen(this, MsgDef::MSG_MARKET_TRADE_START, &MarketPanel::OnTradeStarted);
  WhileShown::Listen(this, MsgDef::MSG_ALL_UPDATE, &MarketPanel::OnNewList);
}

void MarketPanel::OnShow(const Args&) {
  ShowMerchant();
  ShowPanel1();
}

void MarketPanel::SecUpdate() {
  if (Panel3->object->IsActive()) Panel3->ShowTime();
}

// ---- what happens meanwhile

void MarketPanel::OnAllianceChanged(const Message& message) {
  const bool hasAlliance = MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE.In(message) > 0;
  // What the first page shows stands for the last known state. If it shows no places and an id
  // above 0 arrives, the members are requested; if it shows places and the id is 0, the panel
  // closes.
  if (hasAlliance == Panel1->HasPlaces()) return;  // a new login tells the same
  hasAlliance ? MarketManager::instance().GetMemberRequest() : CloseSelf();
}

void MarketPanel::OnTradeStarted(const Message&) {
  CloseSelf();
  Travel::ToOwnTile();
}

void MarketPanel::OnNewList(const Message&) {
  // The selection goes before ShowPanel1, which would otherwise fill the trip page with places
  // from the former list.
  Select.clear();
  ShowMerchant();
  ShowPanel1();
}

// ---- pages

void MarketPanel::Show(Component* page) {
  const bool isFirst = page == Panel1;
  // The first page gets an empty function for the way back, and the other two return to it.
  Title->InitTitle(
      "icon_title_general", Language::GetLang("2011400"), [this] { CloseSelf(); },
      isFirst ? std::function<void()>() : [this] { ShowPanel1(); });
  BtnBuyMerchant->SetActive(page != Panel3);
  for (Component* one : std::initializer_list<Component*>{Panel1, Panel2, Panel3}) {
    one->SetActive(one == page);
  }
}

void MarketPanel::ShowPanel1() {
  Show(Panel1);
  Panel1->Init(Select);
}
void MarketPanel::ShowPanel2() {
  Show(Panel2);
  Panel2->Init(Select);
}
void MarketPanel::ShowPanel3() {
  Show(Panel3);
  Panel3->Init();
}

void MarketPanel::SetSelect(MarketManager::Members select) {
  Select = std::move(select);
  MarketManager::instance().AllianceMemberListSort(Select);
}

void MarketPanel::ShowMerchant() {
  const int id = MarketManager::instance().GetFreeMerchant();
  auto* row = id != 0 ? MarketManager::MerchantOf(id) : nullptr;
  // With no merchant on offer, or none in the table, the picture and texts stay as they were.
  if (!row) return;
  merchantName->SetText(Language::GetLang(row->Name));
  merchantDes->SetText(Language::GetLang(row->Desc));
  merchantIcon->SetSprite(std::string(row->Model));
}

void MarketPanel::BtnQuestionClick() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang("2011400"), Language::GetLang("market_13"));
}
