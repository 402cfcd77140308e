/*
 * Lists the ways to get one item as rows of a grid, each with the action that its button runs. The
 * use decides the rows: three searches on the map for the ranger's own items, the daily missions
 * otherwise, and a purchase where the item can be bought. A search takes two steps: its row notes
 * the kind in search and asks the map for the resource level, and the message that answers closes
 * the panel and opens the search.
 */
#include "features/ranger/RangerOriginPanel.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "features/quests/panels/MissionPanel.h"
#include "player/MissingItem.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/panels/monsters/WorldMapMonsterSearchPanel.h"

REGISTER_COMPONENT(RangerOriginPanelItem)
REGISTER_COMPONENT(RangerOriginPanel)

void RangerOriginPanelItem::Init(const std::string& title, bool isNormalBtn, Action newAction) {
  LabTitle->SetText(title);
  BtnNormal->SetActive(isNormalBtn);
  BtnRecharge->SetActive(!isNormalBtn);
  action = std::move(newAction);
}

void RangerOriginPanel::OnCreate() {
  Listen(MsgDef::MSG_RESOURCE_LEVEL, &RangerOriginPanel::OnResourceLevel);
}

void RangerOriginPanel::Show(const RangerItemOrigin& wanted) {
  // A search noted at an earlier showing would otherwise be started by the next level message.
  search = 0;
  ItemCommon->InitItem(wanted.item, -1);
  Grid->Clear();
  if (wanted.use == RangerItemOrigin::ForRanger) {
    LabDes->SetText(Language::GetLang("ranger_mail_panel_29"));
    AddSearch("2641005", WorldMapMonsterSearchPanel::Monster);
    AddSearch("2641013", WorldMapMonsterSearchPanel::BARBARIAN);
    AddSearch("2641022", WorldMapMonsterSearchPanel::FOOD);
  } else {
    LabDes->SetText(Language::GetLang("ranger_mail_panel_30"));
    AddRow("2641014", true, [this] {
      CloseSelfAndParents();
      UIManager::Open(MissionsToShow{MissionTab::Daily});
    });
  }
  auto* item = UserResource::GetItemData(wanted.item);
  // The purchase is for one item at a time and leaves this panel open.
  if (item && MissingItem::CanBuy(*item)) AddRow("2641006", false, [item] { MissingItem::Buy(*item, 1); });
  Grid->Reposition();
}

void RangerOriginPanel::AddRow(const char* title, bool isNormalBtn, Action action) {
  Grid->AddItem<RangerOriginPanelItem>(false)->Init(Language::GetLang(title), isNormalBtn, std::move(action));
}

// While this panel is open, the main screen leaves the answer to it.
void RangerOriginPanel::AddSearch(const char* title, int searchType) {
  AddRow(title, true, [this, searchType] {
    search = searchType;
    WorldMap::instance().SendGetResourceLevel();
  });
}

void RangerOriginPanel::OnResourceLevel(const Message&) {
  // At 0 no row has asked, so a level that was told for someone else's sake leaves the panel open.
  if (!search) return;
  CloseSelfAndParents();
  // The closure holds the kind itself and not the panel, which is closed by then. The exchange
  // leaves 0 behind, so a second message opens nothing.
  Travel::OnMap([searchType = std::exchange(search, 0)] {
    Travel::ToOwnTile();
    UIManager::Open(MonsterSearch{searchType, WorldMap::instance().resourceLevel});
  });
}
