/*
 * Lists the places of one caravan trip, each with its state and, once visited, a foldable grid of
 * goods. Show takes the trip that the panel was opened with; while that trip is under way, caravan
 * marches and logins make Follow ask again and ShowPlaces rebuild the table. Each rebuild carries
 * over by position which places were open. A click on a title changes the height of its place
 * first and then has the table lay all places out again.
 */
#include "features/alliance/market/MarketInfoPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "features/alliance/market/MarketManager.h"
#include "net/Ask.h"
#include "net/Packet.h"
#include "proto/CommonMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(MarketInfoPanelItemReward)
REGISTER_COMPONENT(MarketInfoPanelItem)
REGISTER_COMPONENT(MarketInfoPanel)

void MarketInfoPanelItemReward::Init(int key, int64_t value) {
  // The sign decides what key means: a merchant's id below 0, a reward's id otherwise. The two
  // can't be confused, because goods are added only with a count of at least 1 and merchants with
  // -1.
  if (value < 0) {
    auto* row = MarketManager::MerchantOf(key);
    if (!row) return;
    keyLabel->SetText(Language::GetLang("market_9"));
    valueLabel->SetText(Language::GetLang(row->Name));
  } else {
    keyLabel->SetText(RewardIds::GetCommonItemName(key));
    valueLabel->SetText(NumberUtils::GetNumberFormatComma(value));
  }
  // The sign is tested first, so that a merchant's id is not looked up as a reward. Merchants and
  // goods that aren't resources share one general icon.
  const bool isResource = value >= 0 && RewardIds::GetRewardTypeByID(key) == RewardIds::RewardType::RESOURCE;
  icon->SetSprite(isResource ? RewardIds::GetResourceIconByType(key) : "PVE_icon_tips");
}

// ---- a place

void MarketInfoPanelItem::Init(const pb::MarketDetail& detail, bool isOpen, Action onFold) {
  enum State { OnItsWay, Visited, Missed };
  constexpr const char* kTexts[] = {"market_21", "market_22", "market_23"};
  foldAction = std::move(onFold);
  const int state = detail.state();
  for (size_t i = 0; i < states.size(); ++i) states[i]->SetActive(static_cast<int>(i) == state);
  // A state outside the three known ones gets an empty label instead of reading past kTexts. It
  // also gets no arrow below, as only a visited place can be opened.
  stateLabel->SetText(state >= OnItsWay && state <= Missed ? Language::GetLang(kTexts[state]) : "");
  nameLabel->SetText(detail.type() == 1 ? Language::GetLang("alliance_fort_name")
                                        : Text::Format(Language::GetLang("market_24"), detail.info().name()));
  // isOpen counts only for a visited place; for the others the wish to be open is dropped.
  arrowState = state != Visited ? NONE : isOpen ? DOWN : RIGHT;
  rewards->Clear();
  count = 0;
  auto add = [this](int key, int64_t value) {
    rewards->AddItem<MarketInfoPanelItemReward>(false)->Init(key, value);
    ++count;
  };
  if (state == Visited) {
    std::vector<pb::ItemSpecMsg> goods(detail.reward().itemlist().begin(), detail.reward().itemlist().end());
    // Sorting by item id gives the goods the same order at each rebuild. The merchant is added
    // after them and so comes last.
    std::ranges::stable_sort(goods, {}, &pb::ItemSpecMsg::itemid);
    for (const pb::ItemSpecMsg& good : goods) {
      if (good.itemcount() >= 1) add(good.itemid(), good.itemcount());
    }
    if (detail.marketid() > 0) add(detail.marketid(), -1);
  }
  rewards->Reposition();
  ShowFold();
}

void MarketInfoPanelItem::ShowFold() {
  constexpr int kTitle = 76, kGap = 10;
  // Rounds up to whole lines: 5 rewards at 2 per line give (5 + 1) / 2 = 3. With cells 40 high an
  // open place is then 76 + 120 + 10 = 206 high, and a closed or empty one 76. The max prevents a
  // division by zero.
  const int lines = (count + rewards->maxPerLine - 1) / std::max(rewards->maxPerLine, 1);
  const float goods = rewards->cellHeight * static_cast<float>(lines);
  const bool isOpen = arrowState == DOWN;
  arrowRight->SetActive(arrowState == RIGHT);
  arrowDown->SetActive(isOpen);
  rewards->SetActive(isOpen);
  Get<Widget>()->SetHeight(isOpen && lines > 0 ? kTitle + goods + kGap : kTitle);
}

void MarketInfoPanelItem::TitleClick() {
  if (arrowState != NONE) arrowState = arrowState == DOWN ? RIGHT : DOWN;
  // The new height has to be set before foldAction, which lays out the table by it.
  ShowFold();
  if (foldAction) foldAction();
}

// ---- the trip

void MarketInfoPanel::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH, &MarketInfoPanel::OnMarch);
  WhileShown::Listen(this, Packet(ProtoDef::PUSH_LOGIN_PUSH), &MarketInfoPanel::Follow);
}

void MarketInfoPanel::Show(const MarketTrip& trip) {
  isUnderWay = trip.isUnderWay;
  // Emptied first, so that ShowPlaces finds no open places to carry over from a trip shown
  // earlier.
  places.clear();
  ShowPlaces(trip.rewards);
  table->object->InParents<ScrollView>()->ResetPosition();
}

// From each place the caravan sets out anew.
void MarketInfoPanel::OnMarch(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH.In(message);
  if (march && march->type() == pb::WorldMarchResp::ALLIANCE_MARKETER) Follow(message);
}

// After a login too: it has gone on while the connection was lost.
void MarketInfoPanel::Follow(const Message&) {
  if (!isUnderWay) return;
  Ask(this, ProtoDef::MARKET_GET_INFO, pb::EmptyReq(), [this](const auto& trip) {
    // Asked again on arrival, because the panel may have been shown with a finished trip since the
    // request was sent.
    if (isUnderWay) ShowPlaces(trip);
  });
}

// Places that were open stay so.
void MarketInfoPanel::ShowPlaces(const pb::WorldMarketDetailResp& trip) {
  // The open flags are read before the table is cleared and its items are set up anew. Resizing
  // fits them to the new trip: flags {true, false} for three places become {true, false, false},
  // and surplus ones are dropped.
  std::vector<bool> open;
  for (const MarketInfoPanelItem* place : places) open.push_back(place->IsOpen());
  open.resize(static_cast<size_t>(trip.details_size()));
  table->Clear();
  places.clear();
  for (const pb::MarketDetail& detail : trip.details()) {
    auto* place = table->AddItem<MarketInfoPanelItem>(false);
    // places.size() is the index of the place being added, since it is pushed only afterwards. The
    // callback holds the table by Ref and tests it before use.
    place->Init(detail, open[places.size()], [table = Ref<UITable_SLG>(table)] {
      if (table) table->Reposition();
    });
    places.push_back(place);
  }
  table->Reposition();
  none->SetActive(trip.details().empty());
}
