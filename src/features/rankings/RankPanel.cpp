/*
 * Shows the leaders' cards, and one ranking's list in their place once a card is clicked. A tab
 * asks the server for the leaders and ShowLeaders makes a card for each ranking of that view. A
 * card's click goes up to OpenList, which gets the list through RankManager and passes it to
 * ShowPanel2. That sets the type first, because each row reads it back from the panel when it is
 * drawn, then fills the rows and the player's own place below them.
 */
#include "features/rankings/RankPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/hero/UserGeneral.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/widgets/ShowRank.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(RankFace)
REGISTER_COMPONENT(RankPanelPanel1Item)
REGISTER_COMPONENT(RankPanelPanel2Item)
REGISTER_COMPONENT(RankPanel)

void RankFace::Init(const pb::RankData* data, RankManager::RankType type) {
  const bool isAlliance = RankManager::IsAllianceRank(type);
  AllianceFlag->SetActive(data && isAlliance);
  GeneralPhoto->SetActive(data && !isAlliance);
  if (data && isAlliance) AllianceFlag->SetData(data->alliance().flag());
  if (data && !isAlliance) GeneralPhoto->Init(data->info());
}

std::string RankFace::NameOf(const pb::RankData& data, RankManager::RankType type) {
  if (RankManager::IsAllianceRank(type)) return UiUtils::NameOf(data.alliance());
  return UiUtils::NameOf(data.info());
}

// ---- a leader's card

void RankPanelPanel1Item::OnCreate() {
  // After a like, this message is what turns the button gray; the click itself changes nothing on
  // the card.
  Refresher::On(this, {MsgDef::MSG_DAY_COUNT_UPDATE}, &RankPanelPanel1Item::RefreshGiveLike);
}

void RankPanelPanel1Item::Init(const pb::RankData& data, RankManager::RankType newType) {
  type = newType;
  LabTitle->SetText(RankManager::GetRankTitle(type));
  LabName->SetText(RankFace::NameOf(data, type));
  face->Init(&data, type);
  RefreshGiveLike();
}

void RankPanelPanel1Item::RefreshGiveLike() {
  const bool canGive = RankManager::CanGiveLike(type);
  BtnLikeNormal->SetActive(canGive);
  BtnLikeGray->SetActive(!canGive);
}

void RankPanelPanel1Item::BtnLikeGrayClick() {
  UIManager::Tell("rank_panel_5");
}

void RankPanelPanel1Item::ItemClick() {
  // The card has to stand somewhere below a RankPanel in the scene.
  object->InParents<RankPanel>()->OpenList(type);
}

// ---- a place in a list

void RankPanelPanel2Item::OnCreate() {
  // Only the player's own place gets other colors and loses its background; rows of the list keep
  // their layout's look.
  if (!isMyRank) return;
  Bg->SetActive(false);
  for (Label* label : {LabRank, Lab2, LabServer, LabValue, LabSecond}) label->SetColor(Color::Rgb(0xd2c4ab));
  Lab1->SetColor(Color::Rgb(0xffa63e));
}

void RankPanelPanel2Item::Show(const pb::RankData& row) {
  Init(&row, handleUI<RankPanel>()->ShownType());
}

void RankPanelPanel2Item::Init(const pb::RankData* newData, RankManager::RankType newType) {
  // Without data an empty message is kept, whose member id is 0, so that ItemClick ignores the
  // row.
  data = newData ? *newData : pb::RankData();
  type = newType;
  LabServer->SetActive(RankManager::IsShowGlobal(type));
  LabSecond->SetActive(!RankManager::IsShow2Tab(type));
  face->Init(newData, type);
  // A positive flag shows the arrow up, a negative one the arrow down, and 0 neither.
  ArrowUp->SetActive(data.flag() > 0);
  ArrowDown->SetActive(data.flag() < 0);
  if (!newData) {
    RankIcon->SetActive(false);
    for (Label* label : {LabRank, Lab1, Lab2, LabServer, LabValue, LabSecond}) label->SetText("-");
    return;
  }
  LabServer->SetText(Concat(data.serverid()));
  Lab1->SetText(RankFace::NameOf(data, type));
  if (RankManager::IsAllianceRank(type)) {
    Lab2->SetText(Text::Format(Language::GetLang("rank_panel_6"), data.alliance().leadername()));
  } else {
    Lab2->SetText(data.info().tag().empty()
                      ? "-"
                      : Text::Format(Language::GetLang("rank_panel_7"), data.info().alliancename()));
  }
  ShowRank(*RankIcon, *LabRank, data.rank(), data.score() > 0);
  ShowValues();
}

// A level and the experience in it share one number, unless they come apart.
void RankPanelPanel2Item::ShowValues() {
  auto show = [this](int level, int64_t second) {
    LabValue->SetText(Text::Format(Language::GetLang("mail_detect_lv"), level));
    LabSecond->SetText(NumberUtils::GetNumberFormatComma(second));
  };
  if (RankManager::IsShow2Tab(type)) {
    LabValue->SetText(NumberUtils::GetNumberFormatComma(data.score()));
  } else if (type != pb::RankListReq::CASTLE_LEVEL && type != pb::RankListReq::FULL_CASTLE_LEVEL) {
    const auto level = static_cast<int>(data.score() >> 32);
    level < 1 ? show(1, 0) : show(level, data.score() & INT32_MAX);
  } else if (data.param1() < 1 || data.param2() < 1) {
    LabValue->SetText("-");
    LabSecond->SetText("-");
  } else {
    show(data.param1(), data.param2());
  }
}

void RankPanelPanel2Item::ItemClick() {
  // Neither an empty place nor the player's own place opens anything.
  if (data.memberid() == 0 || data.memberid() == RankPanel::OwnId(type)) return;
  if (RankManager::IsAllianceRank(type)) {
    NewAllianceManager::instance().OpenAllianceVisitPanel(static_cast<int>(data.memberid()));
  } else {
    UserGeneral::instance().GeneralOtherViewRequest(data.memberid());
  }
}

// ---- the panel

int64_t RankPanel::OwnId(RankManager::RankType type) {
  // A negative alliance id is turned into 0, so callers have one value to test for no alliance.
  return RankManager::IsAllianceRank(type) ? std::max(NewAllianceManager::instance().AllianceId, 0)
                                           : PlayerInfo::Uid();
}

void RankPanel::OnCreate() {
  // The list is given the address of rows, so ShowPanel2 refills this same vector instead of using
  // another.
  LoopGrid->CreateScrollView<RankPanelPanel2Item>(&rows);
}

void RankPanel::Show(const RankingsToShow& params) {
  canReturn = params.canReturn;
  view = RankManager::View::LOCAL;
  ShowPanel1();
}

// Also the way back from a list. The view is left as it was, so the player returns to the same
// tab; views count from 1 and tabs from 0, so GLOBAL is tab 1.
void RankPanel::ShowPanel1() {
  Panel1->SetActive(true);
  Panel2->SetActive(false);
  Items->Clear();
  Tabs->InitTab(
      "icon_title_general", Language::GetLang("2012300"),
      {{Language::GetLang("rank_panel_4")}, {Language::GetLang("rank_panel_3")}}, static_cast<int>(view) - 1,
      [this](int index) { TabClick(index); }, [this] { CloseSelfAndParents(); },
      canReturn ? [this] { CloseSelf(); } : std::function<void()>());
}

void RankPanel::TabClick(int index) {
  view = static_cast<RankManager::View>(index + 1);
  // The request doesn't name the view. ShowLeaders picks the rankings by the view set when the
  // reply arrives, so a late reply still fits the tab then chosen.
  Ask(this, ProtoDef::RANK_GET_FIRST_PAGE, pb::EmptyReq(),
      [this](const auto& leaders) { ShowLeaders(leaders); });
}

void RankPanel::ShowLeaders(const pb::RankMainUIResp& leaders) {
  // Clearing here as well keeps two replies in a row from doubling the cards.
  Items->Clear();
  // The cards stand in the order of the view's array, whatever the reply's order. A ranking
  // without a leader in the reply gets no card.
  for (RankManager::RankType ranking : RankManager::GetFirstPageType(view)) {
    auto leader = std::ranges::find(leaders.firsts(), ranking, &pb::RankFirstRank::type);
    if (leader == leaders.firsts().end()) continue;
    if (auto* card = Items->AddItem<RankPanelPanel1Item>(false)) card->Init(leader->first(), ranking);
  }
  Items->Reposition();
}

void RankPanel::OpenList(RankManager::RankType ranking) {
  RankManager::instance().Find(ranking, {this, [this](const RankManager::List& list) { ShowPanel2(list); }});
}

void RankPanel::ShowPanel2(const RankManager::List& list) {
  type = list->type();
  Panel1->SetActive(false);
  Panel2->SetActive(true);
  Title->InitTitle(
      "icon_title_general", RankManager::GetPanel2Title(type), [this] { CloseSelf(); },
      [this] { ShowPanel1(); });
  LabTitle_1->SetText(Language::GetLang("rank_panel_14"));
  LabTitle_2->SetText(RankManager::GetPanel2Tab2(type));
  LabTitle_3->SetText(RankManager::GetPanel2Tab3(type));
  LabTitle_4->SetText(RankManager::GetPanel2Tab4(type));
  LabTitle_4->SetActive(!RankManager::IsShow2Tab(type));
  LabTitle_Server->SetText(Language::GetLang("general_panel_7"));
  LabTitle_Server->SetActive(RankManager::IsShowGlobal(type));
  rows.assign(list->ranks().begin(), list->ranks().end());
  // Equal ranks keep the order in which the server sent them.
  std::ranges::stable_sort(rows, {}, &pb::RankData::rank);
  LoopGrid->ResetToBegin();
  const int64_t own = OwnId(type);
  auto listed = std::ranges::find(rows, own, &pb::RankData::memberid);
  // An own id of 0 gives dashes. Otherwise the player's row in the list is used, and myrank only
  // if the list doesn't have it. Init copies the data, so the pointer into rows isn't needed
  // afterwards.
  BottomItem->Init(own == 0 ? nullptr : listed != rows.end() ? &*listed : &list->myrank(), type);
}
