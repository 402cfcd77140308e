/*
 * Runs the tabbed panel around a single index into allGirl, which decides who is on display.
 * OnShow sets that index and builds the tabs, Browse moves it and tells the pages by message, and
 * TabClick shows one page and has it refresh itself. The name, the lock and the numbers on the
 * tabs belong to the panel and have refreshes of their own.
 */
#include "features/companions/tabbed/NewGirlPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/companions/UserGirl.h"
#include "player/UserResource.h"
#include "startup/SideScene.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(NewGirlPanel)

#define PAGE(Panel)                                                    \
  [](const NewGirlPanel& girls) -> Component* { return girls.Panel; }, \
      [](NewGirlPanel& girls) { girls.Panel->Init(); }

const NewGirlPanel::Tab NewGirlPanel::kTabs[] = {{"girl_tab_1", "girl_panel_66", PAGE(Panel1)},
                                                 {"girl_tab_2", "girl_panel_67", PAGE(Panel2)},
                                                 {"girl_panel_20", "girl_panel_68", PAGE(Panel3)},
                                                 {"girl_tab_4", "girl_panel_69", PAGE(Panel4)}};

#undef PAGE

void NewGirlPanel::OnCreate() {
  allGirl = AllGirls();  // the pages ask for her as soon as they come up
  // Given here because the page needs the game in its own OnCreate.
  Panel1->UseCards(girlPokerGame, Poker, BtnDisplay);
  RefreshOn({MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE, MsgDef::MSG_GIRL_GET_NEW_GIRL},
            &NewGirlPanel::RefreshRight);
  RefreshOn({MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_DAY_COUNT_UPDATE}, &NewGirlPanel::RefreshTips);
}

void NewGirlPanel::OnShow(const Args&) {
  const auto last = std::ranges::find(allGirl, LocalDataManager::GetInt(kLastGirl));
  // A companion that isn't in the list, or none remembered, falls back to the first.
  showGirlIndex = last == allGirl.end() ? 0 : static_cast<int>(last - allGirl.begin());
  std::vector<BaseTabNewData> tabs;
  // The order of kTabs is the order of the tabs, and other code counts on it: ShowPanel1 opens 0,
  // and RefreshTips marks 0 and 3.
  for (const Tab& tab : kTabs) tabs.push_back({Language::GetLang(tab.title)});
  BaseTabNew->InitTab(
      "icon_title_general", Language::GetLang("girl_panel_1"), tabs, 0,
      [this](int index) { TabClick(index); },
      [this] {
        CloseSelf();
        SideScene::Leave();
      });
  // Asked for only as long as the shop's data hasn't come.
  if (!UserGirl::instance().isGetGirlShopInfo) UserGirl::instance().GirlShopInfoRequest();
  RefreshPage();
  RefreshModel(0);
  RefreshRight();
  RefreshTips();
}

int NewGirlPanel::GetShowGirl() const {
  // With an empty list even index 0 is past the end, so callers get 0 and the error is logged.
  if (showGirlIndex < static_cast<int>(allGirl.size())) return allGirl[showGirlIndex];
  Log::Error(showGirlIndex, "???", allGirl.size());
  return 0;
}

void NewGirlPanel::TabClick(int index) {
  for (const Tab& tab : kTabs) {
    const bool isShown = &tab == kTabs + index;
    // Each page is visited, so the one shown before is hidden. The chosen page is switched on
    // before its Init.
    tab.Find(*this)->SetActive(isShown);
    if (isShown) tab.Init(*this);
  }
  RefreshModel(0);
}

void NewGirlPanel::BtnQuestionClick() {
  const int index = BaseTabNew->GetTab();
  // Without a chosen tab there is no entry of kTabs to read.
  if (index < 0) return;
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang(kTabs[index].title),
                                     Language::GetLang(kTabs[index].help));
}

// Round in a circle.
void NewGirlPanel::Browse(int step) {
  const int count = static_cast<int>(allGirl.size());
  if (count == 0) return;
  // Adding count keeps the sum from going below zero. With 5 companions, a step left from 0 gives
  // (0 - 1 + 5) % 5 = 4, and a step right from 4 gives 0.
  showGirlIndex = (showGirlIndex + step + count) % count;
  RefreshPage();
  RefreshModel(0);
  RefreshRight();
  // Sent only after the index has moved, because the pages answer by asking who is on display.
  Dispatcher::Send(this, MsgDef::MSG_GIRL_SHOW_GIRL_CHANGE, {}, 0);
}

void NewGirlPanel::RefreshPage() {
  constexpr int kBetween = 54;
  // The index counts from 0, the page number from 1.
  Page->Init(showGirlIndex + 1, static_cast<int>(allGirl.size()), kBetween);
}

void NewGirlPanel::RefreshRight() {
  const int girl = GetShowGirl();
  const bool isHere = UserGirl::instance().IsHaveGirl(girl);
  LabName->SetText(UserGirl::instance().GetGirlName(girl));
  LabLock->SetActive(!isHere);
  BtnLock->SetActive(!isHere);
  // For a companion the player has, the lock is hidden and needs no text, so the row isn't looked
  // up.
  auto* row = isHere ? nullptr : ConfigLoader::Row<ConfBeauty>(girl);
  if (!row) return;
  LabLock->SetText(row->Unlock < 1 ? Language::GetLang("girl_panel_58")
                                   : Text::Format(Language::GetLang("girl_panel_6"), row->Unlock));
}

// What waits behind the tabs: roses to give, and meetings.
void NewGirlPanel::RefreshTips() {
  // Roses show as 1 however many there are; the other tab shows the true number of meetings left.
  BaseTabNew->ShowNumber(0, UserResource::instance().GetResourceByType(UserGirl::kRose) > 0 ? 1 : 0);
  BaseTabNew->ShowNumber(3, UserGirl::GetGirlPaCount());
}

void NewGirlPanel::OnDressing(bool isDressing) {
  // The cards make way while dressing goes on and come back afterwards.
  girlPokerGame->ShowHidePoker(!isDressing);
}
