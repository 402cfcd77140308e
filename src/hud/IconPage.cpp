/*
 * Fills the page from fixed ids on OnShow. The five grids are cleared first, so that a page shown
 * twice doesn't hold its entries double. The model's texture is asked for under one name and given
 * back under the same name in OnDestroy.
 */
#include "hud/IconPage.h"

#include "features/hero/UserHeroMsg.h"
#include "ui/RTUtils.h"

REGISTER_COMPONENT(IconPage)

namespace {
constexpr char kModel[] = "boss_01";
}

void IconPage::OnShow(const Args&) {
  items->Clear();
  for (int id : {1000000, 1000001, 1020101, 1030003, 1040006, 1050010, 1131011, 1140002, 1200103, 1300001,
                 1310011, 1410001, 1530100, 1620001, 1731011, 1780101, 1990000}) {
    // Only 1131011 in this list divides by 7 and gets the long count; the others get small ones,
    // such as 1020101 % 100 + 1 = 2.
    items->AddItem<ItemCommon>()->InitItem(id, id % 7 == 0 ? 1234567 : id % 100 + 1);
  }
  photos->Clear();
  for (int hero : {-1, 1030001, 1030005}) photos->AddItem<GeneralPhoto>()->Init(hero, "", hero > 0 ? 6 : 0);
  heroes->Clear();
  for (int id : {0, -1, 1030003, 1030007}) {
    // The remainder keeps its sign, so -1 gives 0 here, while 0 gives 1 and 1030003 gives 4.
    const UserHeroMsg hero(id, 24, id % 5 + 1);
    heroes->AddItem<WorldMapHeroItem>()->Init(&hero, true);
  }
  points->Clear();
  points->AddItem<WorldPointIcon>()->InitCastleIcon(7, 0);
  points->AddItem<WorldPointIcon>()->InitResIcon(2);
  points->AddItem<WorldPointIcon>()->InitBanditIcon();
  points->AddItem<WorldPointIcon>()->InitWorldBuildingIcon(595, 595);
  costs->Clear();
  costs->AddItem<CostResItemMore>()->Init(1000001, 500);
  costs->AddItem<CostResItemMore>()->Init(1000004, 99000000);
  costs->AddItem<CostResItemMore>()->Init(1040006, 5);
  buff->Init(1050010, 500);
  figure->Init(1030003, 230);
  model->SetTexture(RTUtils::instance().GetModelTexture(kModel, {}, {0, 150, 0}, 300, 300));
}

void IconPage::OnDestroy() {
  RTUtils::instance().ReleaseTexture(kModel);
}
