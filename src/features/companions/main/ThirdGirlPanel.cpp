/*
 * Keeps the chosen companion, the page in view and the open sections of the list, and brings the
 * display in line with them. Choose stores the companion, shows her model and turns to a page that
 * suits her. ShowPage slides the pages according to the table kPages and calls Init on the one
 * coming into view. Messages from the rows lead to Choose or, like news of a companion, to a
 * rebuild of the rows.
 */
#include "features/companions/main/ThirdGirlPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/companions/UserGirl.h"
#include "startup/SideScene.h"
#include "ui/BackKey.h"
#include "ui/WhileShown.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(ThirdGirlPanel)

// Which of the things around the page show with it.
struct ThirdGirlPanel::PageInfo {
  Page page;
  // The lambdas capture nothing, so they fit plain function pointers and one static table serves
  // any panel passed in.
  Component* (*Find)(const ThirdGirlPanel&);
  void (*Init)(ThirdGirlPanel&);
  bool hasBuffs, hasRoses, hasTokens, hasCards;
};

// Gives the first three fields of a PageInfo: PAGE(Gifts, Panel4) becomes the number, a function
// that returns Panel4 and one that calls its Init. The four flags follow by hand.
#define PAGE(number, Panel)                                                            \
  Page(number), [](const ThirdGirlPanel& girls) -> Component* { return girls.Panel; }, \
      [](ThirdGirlPanel& girls) { girls.Panel->Init(); }

const ThirdGirlPanel::PageInfo ThirdGirlPanel::kPages[] = {
    {PAGE(Overview, Panel1), true, false, false, false}, {PAGE(Profile, Panel2), true, false, false, false},
    {PAGE(Level, Panel3), false, false, true, false},    {PAGE(Gifts, Panel4), false, true, false, true},
    {PAGE(Skins, Panel5), true, false, false, false},
};

#undef PAGE

namespace {

// A page slides 700 between the two, from 469 to -231.
constexpr float kInView = -231, kAside = 469;  // of a page's middle, from the right edge

}  // namespace

void ThirdGirlPanel::OnCreate() {
  Panel4->UseCards(girlPokerGame, Poker, BtnDisplay);
  // The list is given the address of loopData, so the rows are changed in place and RefreshData is
  // called after a rebuild.
  LeftLoopGrid->CreateScrollView<ThirdGirlPanelLeftItem>(&loopData);
  WhileShown::Listen(this, MsgDef::MSG_THIRD_TITTLE_SELECT, &ThirdGirlPanel::OnTittleSelect);
  WhileShown::Listen(this, MsgDef::MSG_THIRD_PHOTO_SELECT, &ThirdGirlPanel::OnPhotoSelect);
  WhileShown::Listen(this, MsgDef::MSG_GIRL_GET_NEW_GIRL, &ThirdGirlPanel::OnNewGirl);
}

void ThirdGirlPanel::OnShow(const Args&) {
  for (const PageInfo& info : kPages) {
    SceneObject* page = info.Find(*this)->object;
    page->SetActive(true);
    // All pages start aside, so that ShowPage slides the first one in and a page left in view by
    // an earlier showing doesn't stay there.
    page->SetLocalPosition({kAside, 0, 0});
    page->Get<Widget>()->SetHeight(Pages->Height());
  }
  BaseTitle->InitTitle("", Language::GetLang("girl_panel_1"), [this] {
    CloseSelfAndParents();
    SideScene::Leave();
  });
  if (!UserGirl::instance().isGetGirlShopInfo) UserGirl::instance().GirlShopInfoRequest();
  HaveExpend = NoExpend = true;
  const std::vector<int> all = AllGirls();
  const int last = LocalDataManager::GetInt(kLastGirl);
  const bool isKnown = std::ranges::count(all, last) > 0;
  // A stored companion who isn't in the list gives way to the first: with 11 and 12 in it and 0
  // stored, 11 is chosen. If the list is empty there is no first, and the stored id goes through.
  // This comes before RefreshLeft, which marks the row of ShowGirlId.
  Choose(isKnown || all.empty() ? last : all[0]);
  RefreshLeft();
}

void ThirdGirlPanel::Choose(int girl) {
  // Set first, because the model, the page's Init and the lock's text all go by the shown
  // companion.
  ShowGirlId = girl;
  RefreshModel(0);
  ShowPage(UserGirl::instance().IsHaveGirl(girl) ? Overview : Profile);
  RefreshLabLock();
}

void ThirdGirlPanel::ShowPage(Page page) {
  // Set before any Init, since pages ask for it to learn whether they are in view; RefreshUI of
  // the level page would otherwise leave at once.
  showPanel = page;
  for (const PageInfo& info : kPages) {
    const bool isShown = info.page == page;
    BackArrow::Use(*info.Find(*this), isShown && page != Overview);
    Tween::MoveLocalAxis(info.Find(*this)->object, Tween::X, isShown ? kInView : kAside, 0.26f).Play();
    // The things around the pages follow the shown page alone; without this, later entries of the
    // table would overwrite its flags.
    if (!isShown) continue;
    BtnBuff->SetActive(info.hasBuffs);
    ResFlower->SetActive(info.hasRoses);
    ResStar->SetActive(info.hasTokens);
    Poker->SetActive(info.hasCards);
    info.Init(*this);
  }
}

void ThirdGirlPanel::ShowWorn() {
  ShowPage(Overview);
  RefreshModel(0);
}

// How she can be won.
void ThirdGirlPanel::RefreshLabLock() {
  // Stays empty for a companion who has joined, which clears the label. For the others an Unlock
  // of 5 is put into the text, while one below 1 takes a text without a number.
  std::string text;
  if (!UserGirl::instance().IsHaveGirl(ShowGirlId)) {
    auto* row = ConfigLoader::Row<ConfBeauty>(ShowGirlId);
    if (!row) return;
    text = row->Unlock < 1 ? Language::GetLang("girl_panel_58")
                           : Text::Format(Language::GetLang("girl_panel_6"), row->Unlock);
  }
  LabLock->SetText(text);
}

void ThirdGirlPanel::OnWon() {
  // A win on the dresses page stays there, and ShowPage fills it anew through Init.
  ShowPage(showPanel == Skins ? Skins : Overview);
}

void ThirdGirlPanel::OnDressing(bool isDressing) {
  if (isDressing) girlPokerGame->ShowHidePoker(false);
}

// ---- the list

void ThirdGirlPanel::RefreshLeft() {
  loopData.clear();
  // A section with nobody in it gets no title, and a folded one just its title. Two who have
  // joined, open, and three others, folded, make four rows.
  auto add = [&](const std::vector<int>& girls, bool have, bool isOpen) {
    if (girls.empty()) return;
    loopData.push_back(ThirdGirlPanelLeftData::Title(have, isOpen));
    if (!isOpen) return;
    for (int girl : girls) loopData.push_back(ThirdGirlPanelLeftData::Girl(girl, have, girl == ShowGirlId));
  };
  add(UserGirl::instance().GetHaveGirl(), true, HaveExpend);
  add(UserGirl::instance().GetNoGirl(), false, NoExpend);
  LeftLoopGrid->RefreshData();
}

void ThirdGirlPanel::OnTittleSelect(const Message& message) {
  // A reference, so that the flip below changes the member itself.
  bool& isOpen = MsgDef::MSG_THIRD_TITTLE_SELECT.In(message) ? HaveExpend : NoExpend;
  isOpen = !isOpen;
  RefreshLeft();
}

void ThirdGirlPanel::OnPhotoSelect(const Message& message) {
  Choose(MsgDef::MSG_THIRD_PHOTO_SELECT.In(message));
  // The rows in view mark themselves by the same message. The data is kept in step for rows that
  // are shown later, and titles are passed over because their isOn means that the section is open.
  for (ThirdGirlPanelLeftData& row : loopData) {
    if (row.Id != 0) row.isOn = row.Id == ShowGirlId;
  }
}

// Someone has joined, or the server has told more of someone.
void ThirdGirlPanel::OnNewGirl(const Message&) {
  RefreshLeft();
  RefreshLabLock();
}

void ThirdGirlPanel::BtnQuestion() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang("girl_panel_1"), Language::GetLang("girl_panel_72"));
}
